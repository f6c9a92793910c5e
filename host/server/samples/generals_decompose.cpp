// The activity during which generals are decomposed, and decomposing by an item.

#include "host/server/sample.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/generals.h"

namespace {

constexpr u32 kRunsFor = 2 * 86400;
constexpr int kGold = 2, kPrice = 500;
constexpr char kTerms[] =
    R"({"paygold": 1000, "costgold": 500, "generallist": [{"3": [500, 80]}, {"4": [500, 80]}, {"5": [500, 100]}]})";

// He begins anew, outside the formations.
SGeneralInfo decompose(Lord& lord, u32 generalId) {
  std::erase_if(lord.generals, [&](const SGeneralInfo& general) { return general.generalId == generalId; });
  for (Formation_Info& formation : lord.formations.formationList)
    std::erase_if(formation.members, [&](const auto& member) { return member.generalId == generalId; });
  return lord.addGeneral(generalId);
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
  info.content = kTerms;
  reply.answer<Packet_TEMP_ActivityInfo>(info);
}

SAMPLE(Packet_C2S_RebuildGeneralInfo) {
  Packet_S2C_RebuildGeneralInfo info;
  info.goldRecharged = info.goldSpent = 2000;
  reply(info);
}

SAMPLE(Packet_C2S_RebuildGeneral) {
  reply.pay(kGold, kPrice);
  Packet_S2C_RebuildGeneral answer;
  answer.general = decompose(reply.lord, request.generalId);
  reply(answer);
}

SAMPLE(Packet_C2S_RebuildGeneralByItem) {
  reply.lord.removeItem(request.itemId);
  Packet_S2C_RebuildGeneralByItem answer;
  answer.dbId = request.itemId;
  answer.oldGeneralId = request.generalId;
  answer.generalImage.generalId = decompose(reply.lord, request.generalId).generalId;
  reply(answer);
}
