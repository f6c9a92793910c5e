// Feasting the armies of generals.

#include "config/lookups/army_lookups.h"
#include "host/server/samples/generals_upbringing.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"

namespace {

constexpr u32 kSilverOfAPoint = 40000, kLastLevel = 300;
constexpr int kAwardToken = 36;

// Each level brings him more soldiers.
void setLevel(Reply& reply, u32 generalId, u32 level) {
  Upbringing::Army& army = upbringingOf(reply.lord, generalId).army;
  const auto troopsAt = [](u32 level) { return ArmyLookups::getArmiesLevelXml(level).integer("troop"); };
  const int more = troopsAt(level) - troopsAt(army.level);
  army = {level, 0};
  SGeneralInfo* general = reply.lord.general(generalId);
  if (!general) return;
  general->soldierMax += more;
  general->soldierCount += more;
  reply.general(generalId);
}

void tellLevel(Reply& reply, u32 generalId) {
  const Upbringing::Army army = upbringingOf(reply.lord, generalId).army;
  reply.answer<Packet_S2C_LoadRewardGeneralInfo>(generalId, army.level, army.exp);
}

}  // namespace

VETERAN {
  for (const SGeneralInfo& general : lord.generals) upbringingOf(lord, general.generalId).army = {12, 20};
  upbringingOf(lord, 1).army = {210, 0};
  upbringingOf(lord, 2).army = {40, 25};
  upbringingOf(lord, 3).army = {199, 400};
}

SAMPLE(Packet_C2S_LoadRewardResourceInfo) { reply.stocks(); }
SAMPLE(Packet_C2S_LoadRewardGeneralInfo) { tellLevel(reply, request.generalId); }
SAMPLE(Packet_C2S_RewardGeneral) {
  constexpr struct {
    int kind;
    u32 points;
  } kFeedings[] = {{practice::stock::kBun, 3},
                   {practice::stock::kMeat, 9},
                   {practice::stock::kWine, 25},
                   {kSilver, 0},
                   {kAwardToken, 10}};
  if (request.kind >= std::size(kFeedings)) return;
  const auto [paidIn, points] = kFeedings[request.kind];
  const Upbringing::Army& army = upbringingOf(reply.lord, request.generalId).army;
  const u32 missing = std::max<i64>(0, i64(ArmyLookups::getArmiesLevelXml(army.level).integer("exp")) - army.exp);
  reply.pay(paidIn, points ? (missing + points - 1) / points : i64(missing) * kSilverOfAPoint);
  setLevel(reply, request.generalId, army.level + 1);
  reply(request, request.generalId, army.level, army.exp, request.kind, u32(reply.lord.owns(paidIn)));
}

SAMPLE(Packet_C2S_StoreReward) {
  const u32 next = std::min(upbringingOf(reply.lord, request.generalId).army.level + 1, kLastLevel);
  for (XmlRecord cost : ArmyLookups::getSeniorArmiesLevelXml(next).children("Cost"))
    reply.pay(cost.integer("costType"), cost.integer("value"));
  setLevel(reply, request.generalId, next);
  reply.stocks();
  tellLevel(reply, request.generalId);
}
