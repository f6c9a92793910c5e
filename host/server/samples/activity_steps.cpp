// The ring of rewards and the twelve battles. Their request names no activity, so both hold the same rewards.

#include "host/server/samples/items_equip.h"
#include "host/server/samples/running_activity.h"
#include "platform/log.h"
#include "protocol/activity_kinds.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "state/item_tools.h"

namespace {

constexpr u32 kStepPrice = 100;
constexpr u32 kRebuilt[] = {30, 20, 10};  // the values of a piece of equipment

struct StepReward {
  u32 type, idOrAmount;
};
constexpr StepReward kRewards[] = {{1, 8000},     {kItem, 1021}, {3, 2000}, {kItem, 202}, {4, 900}, {kItem, 1031},
                                   {kItem, 1041}, {10, 5000},    {2, 200},  {kItem, 602}, {12, 30}, {kItem, 1061}};

std::string content() {
  const std::string piece = strf("1, %u, %u, %u", kRebuilt[0], kRebuilt[1], kRebuilt[2]);
  std::string list;
  for (const auto& [type, value] : kRewards)
    list += strf("%s[%u, %u, %s]", list.empty() ? "" : ",", type, value, type == kItem ? piece.c_str() : "0");
  return strf(R"({"cost_golden": %u, "vip_limit": 3, "reward": [%s]})", kStepPrice, list.c_str());
}

struct Steps {
  u32 taken = 0;
  i32 mask = 0;  // a bit for each
};

void givePiece(Reply& reply, u32 itemId) {
  practice::Item& piece = reply.lord.addItem(itemId);
  if (rowOf(piece).integer("type") <= ItemType::kLastEquipment) {
    piece.detail.rebuildValue1 = kRebuilt[0];
    piece.detail.rebuildValue2 = kRebuilt[1];
    piece.detail.rebuildValue3 = kRebuilt[2];
  }
  reply.item(piece.dbId);
}

i32 takenSteps(Reply& reply) { return reply.kept<Steps>().mask; }

const RunningActivity kRing{ActivityKind::kEveryStep, "步步惊喜", content(), takenSteps},
    kBattles{ActivityKind::kBeaconFire, "烽火连城", content(), takenSteps};

}  // namespace

SAMPLE(Packet_C2S_ActivityDrawReward) {
  Steps& steps = reply.kept<Steps>();
  reply.pay(2, kStepPrice);
  if (steps.taken % std::size(kRewards) == 0) steps.mask = 0;  // one of the two is done; this is for the other
  const u32 step = 5 * steps.taken++ % std::size(kRewards);
  steps.mask |= 1 << step;
  const auto& [type, value] = kRewards[step];
  type == kItem ? givePiece(reply, value) : reply.grant({{int(type), 0, value}});
  reply(request, step);
}
