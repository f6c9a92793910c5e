// The activity during which generals are decomposed, and decomposing by an item.

#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "generals/decompose/returns.h"
#include "generals/soldiers/reinforced_kinds.h"
#include "host/server/samples/generals_epiphany.h"
#include "host/server/samples/generals_recruit.h"
#include "host/server/samples/generals_upbringing.h"
#include "host/server/samples/items_weapons.h"
#include "platform/log.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/generals.h"

namespace {

constexpr u32 kRunsFor = 2 * 86400;
constexpr int kPrice = 500;

// Who may be decomposed for gold, and the percentage that returns.
const std::map<u32, int> kRates{{3, 80}, {4, 80}, {5, 100}};

struct Decomposed {
  std::set<u32> generals;  // for gold: each once
};

void tellDecomposed(Reply& reply) {
  const auto& done = reply.kept<Decomposed>().generals;
  Packet_S2C_RebuildGeneralInfo info;
  info.goldRecharged = info.goldSpent = 2000;
  info.generalIds.assign(done.begin(), done.end());
  reply(info);
}

std::string terms() {
  std::string generals;
  for (const auto& [general, rate] : kRates)
    generals += strf(R"(%s{"%u": [%d, %d]})", generals.empty() ? "" : ", ", general, kPrice, rate);
  return strf(R"({"paygold": 1000, "costgold": 500, "generallist": [%s]})", generals.c_str());
}

// As he was before any epiphany, since what those have cost comes back, too.
u32 firstStageOf(Lord& lord, u32 generalId) {
  const u32 before = GeneralLookups::getGeneralInfoExt(generalId).ident();
  return before == 0 || lord.general(before) ? generalId : firstStageOf(lord, before);
}

// What he has cost, as the window that offers it reckons it. He begins anew, outside the formations.
SGeneralInfo decompose(Reply& reply, u32 generalId, int rate) {
  Lord& lord = reply.lord;
  if (const SGeneralInfo* general = lord.general(generalId)) {
    auto& weapons = reply.kept<Armoury>().weapons;
    const Upbringing past = std::exchange(upbringingOf(lord, generalId), {});
    generals::DecomposeReturns returns(rate);
    returns.getReturnExploitsById(*general);
    returns.getReturnAttInfoById(*general);
    returns.addAward(past.army.level, past.army.exp);
    returns.addSoldierMaterials(generals::reinforcedKinds(past.reinforced));
    returns.addEpiphany(generalId, past.eaten);
    if (weapons.contains(generalId)) returns.addWeapon(weapons[generalId]);
    weapons.erase(generalId);
    std::set<int> named;
    for (const auto& line : returns.lines()) {
      lord.gain(line.thing.type, line.thing.count, line.thing.id);
      named.insert(line.thing.type);
    }
    // The window names no food that none of his earlier stages has cost.
    for (size_t food = 0; food < past.eaten.size(); ++food) {
      if (!named.contains(kFoodKinds[food]))
        lord.gain(kFoodKinds[food], i64{past.eaten[food]} * (rate > 0 ? rate : 100) / 100);
    }
  }
  leaveService(lord, generalId);
  const u32 first = firstStageOf(lord, generalId);
  renumber(reply, generalId, first);
  return lord.addGeneral(first);
}

}  // namespace

AT_LOGIN {
  Packet_S2C_ActivityDay day;
  day.type = ActivityKind::kRebuilding;
  day.name = "武将重铸";
  day.endTime = reply.now() + kRunsFor;
  reply(day);
}

SAMPLE(Packet_C2S_ActivityInfo) {
  if (request.activityId != ActivityKind::kRebuilding) return;
  Packet_TEMP_ActivityInfo info;
  info.activityType = ActivityKind::kRebuilding;
  info.startTime = reply.now();
  info.endTime = reply.now() + kRunsFor;
  info.content = terms();
  reply.answer<Packet_TEMP_ActivityInfo>(info);
}

SAMPLE(Packet_C2S_RebuildGeneralInfo) { tellDecomposed(reply); }

SAMPLE(Packet_C2S_RebuildGeneral) {
  const auto rate = kRates.find(request.generalId);
  if (rate == kRates.end() || reply.kept<Decomposed>().generals.contains(request.generalId)) return;
  reply.pay(kGold, kPrice);
  Packet_S2C_RebuildGeneral answer;
  answer.general = decompose(reply, request.generalId, rate->second);
  reply.kept<Decomposed>().generals.insert(request.generalId);
  tellDecomposed(reply);  // first: the answer shows him on his card again
  reply(answer);
}

SAMPLE(Packet_C2S_RebuildGeneralByItem) {
  const practice::Item* item = reply.lord.item(request.itemId);
  const int rate = item ? StoreLookups::getItemInfo(item->itemId).integer("effectValue") : 0;
  reply.lord.removeItem(request.itemId);
  Packet_S2C_RebuildGeneralByItem answer;
  answer.dbId = request.itemId;
  answer.oldGeneralId = request.generalId;
  answer.generalImage.generalId = decompose(reply, request.generalId, rate).generalId;
  reply(answer);
}
