// Feasting the armies of generals.

#include "config/lookups/army_lookups.h"
#include "host/server/samples/pellets.h"
#include "host/server/samples/purses.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"

namespace {

constexpr u32 kSilverKind = 3, kSilverOfAPoint = 40000, kLastLevel = 300;
constexpr int kSilver = 1, kFirstSeniorStock = 4, kFirstSeniorCost = 39, kPelletCost = 60;

struct Awards {
  struct Army {
    u32 level = 12, exp = 20;
  };
  std::map<u32, Army> byGeneral{{1, {210, 0}}, {2, {40, 25}}, {3, {199, 400}}};
};

u32 spend(u32& stock, u32 count) { return stock -= std::min(stock, count); }

void tellLevel(Reply& reply, u32 generalId) {
  const Awards::Army army = reply.kept<Awards>().byGeneral[generalId];
  reply(2331, generalId, army.level, army.exp);
}

}  // namespace

AT_LOGIN { reply.kept<PelletCounters>().tell(reply); }

SAMPLE(Packet_C2S_LoadRewardResourceInfo) { reply(2336, reply.kept<FeastStocks>().counts); }
SAMPLE(Packet_C2S_LoadRewardGeneralInfo) { tellLevel(reply, request.generalId); }
SAMPLE(Packet_C2S_RewardGeneral) {
  constexpr u32 kPoints[] = {3, 9, 25, 10};
  Awards& awards = reply.kept<Awards>();
  Awards::Army& army = awards.byGeneral[request.generalId];
  const u32 missing = std::max<i64>(0, i64(ArmyLookups::getArmiesLevelXml(army.level).integer("exp")) - army.exp);
  const u32 stock = std::min(request.kind, kSilverKind);
  u32 left = 0;
  if (request.kind == kSilverKind) {
    reply.lord.pay(kSilver, i64(missing) * kSilverOfAPoint);
  } else {
    left = spend(reply.kept<FeastStocks>().counts[stock], (missing + kPoints[stock] - 1) / kPoints[stock]);
  }
  army = {army.level + 1, 0};
  reply(2335, request.generalId, army.level, army.exp, request.kind, left);
}

SAMPLE(Packet_C2S_StoreReward) {
  Awards& awards = reply.kept<Awards>();
  u32& pellets = reply.kept<PelletCounters>().counts[Packet_S2C_CrossBattle_AddPellet::kAwardPellets];
  u32& level = awards.byGeneral[request.generalId].level;
  level = std::min(level + 1, kLastLevel);
  for (XmlRecord cost : ArmyLookups::getSeniorArmiesLevelXml(level).children("Cost")) {
    const int type = cost.integer("costType");
    spend(type == kPelletCost ? pellets
                              : reply.kept<FeastStocks>().counts.at(kFirstSeniorStock + type - kFirstSeniorCost),
          cost.integer("value"));
  }
  reply(2336, reply.kept<FeastStocks>().counts);
  reply.kept<PelletCounters>().tell(reply);
  tellLevel(reply, request.generalId);
}
