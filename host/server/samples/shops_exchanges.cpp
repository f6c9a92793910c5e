// Materials, points and jade for goods.

#include "config/lookups/city_defense_lookups.h"
#include "config/lookups/contest_lookups.h"
#include "config/lookups/shop_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/jades.h"
#include "host/server/samples/purses.h"
#include "protocol/arena.h"
#include "protocol/city_defense.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/arena.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/shops.h"
#include "protocol/warehouse.h"

namespace {

constexpr int kItem = 6, kGeneral = 7, kCredit = 33, kForStones = 3;
constexpr u32 kPurpleForAnOrange = 10;

struct Exchanges {
  std::map<u16, u32> stones{{301, 23}, {302, 8}, {303, 2}};
  std::map<u32, u32> itemsBought;
};

void spend(u32& stock, i64 amount) { stock -= std::clamp<i64>(amount, 0, stock); }

void tellStones(Reply& reply) {
  Packet_S2C_MaterialsDeityStonesInfo info;
  for (const auto& [id, count] : reply.kept<Exchanges>().stones) info.stones.push_back({id, count});
  reply(2951, info);
}

void tellCredit(Reply& reply) { reply(3156, reply.lord.isVeteran ? reply.kept<CityBattleCredit>().points : 0); }

void spendCredit(Reply& reply, i64 points) {
  spend(reply.kept<CityBattleCredit>().points, points);
  reply(3156, reply.kept<CityBattleCredit>().points);
}

u32& feastStock(Reply& reply, int costType) {
  return reply.kept<FeastStocks>().counts.at(costType < 39 ? costType - 26 : costType - 39 + 4);
}

}  // namespace

AT_LOGIN {
  tellStones(reply);
  reply(2336, reply.kept<FeastStocks>().counts);
}

SAMPLE(Packet_C2S_EpiphanyMaterialExchange) {
  const XmlRecord record = ShopLookups::getSingleMaterialExchangeInfo(request.recordId, true);
  if (!record) return;
  spend(feastStock(reply, record.integer("displace")), i64{request.count} * record.integer("scale"));
  feastStock(reply, record.integer("replace")) += request.count;
  reply(3601, request.recordId, request.count);
  reply(2336, reply.kept<FeastStocks>().counts);
}

SAMPLE(Packet_C2S_Exchanges_DeityStones) {
  const XmlRecord record = ShopLookups::getSingleMaterialExchangeInfo(request.recordId, false);
  if (!record) return;
  auto& stones = reply.kept<Exchanges>().stones;
  spend(stones[record.integer("displace")], i64{request.count} * record.integer("scale"));
  if (record.integer("exchangeType") == kForStones) {
    stones[record.integer("replace")] += request.count;
  } else {
    reply.give(record.integer("replace"), request.count);
  }
  reply(3606, request.recordId, request.count);
  tellStones(reply);
}

SAMPLE(Packet_C2S_BuyEquipment) {
  const XmlRecord kind = StoreLookups::getItemInfo(request.itemId);
  const int cost = kind.integer("cost");
  switch (const int costType = kind.integer("costType")) {
    case Jades::kPurple:
    case Jades::kOrange: reply.kept<Jades>().pay(costType, cost); break;
    case kCredit: spendCredit(reply, cost); break;
    default: reply.lord.pay(costType, cost);
  }
  ++reply.kept<Exchanges>().itemsBought[request.itemId];
  const auto& item = reply.lord.addItem(request.itemId);
  Packet_S2C_BuyEquipment answer;
  answer.dbId = item.dbId;
  answer.itemId = item.itemId;
  answer.count = item.count;
  reply(2229, answer);
}

SAMPLE(Packet_C2S_LoadLimitEquipmentNum) {
  Packet_S2C_LoadEquipmentNum answer;
  for (const auto& [id, count] : reply.kept<Exchanges>().itemsBought) answer.limits.push_back({id, count});
  reply(2231, answer);
}

SAMPLE(Packet_C2S_Show_jades_num) { reply(2278, kPurpleForAnOrange, u32{0}); }

SAMPLE(Packet_C2S_ExchangeJadeOrange) {
  Jades& jades = reply.kept<Jades>();
  spend(jades.purple, i64{request.count} * kPurpleForAnOrange);
  jades.orange += request.count;
  reply(2277, request.count);
  jades.tell(reply);
}

AT_LOGIN { tellCredit(reply); }
SAMPLE(Packet_C2S_CityDefenseBattleLoadWeekCreditRank) { tellCredit(reply); }

SAMPLE(Packet_C2S_CityDefenseBattleExchangeResource) {
  const XmlRecord offer =
      CityDefenseLookups::getCityBattleExItems(CityDefenseLookups::kExchangeResources).find("refId", request.kind);
  if (offer && request.famousId == 0)
    reply.lord.gain(request.kind, i64{request.points} * offer.integer("value") / offer.integer("price"));
  spendCredit(reply, request.points);
  reply(3158, u8{0}, request.kind, request.points);
}

SAMPLE(Packet_C2S_CityDefenseBattleExchangeEtched) {
  spendCredit(reply, request.points);
  reply(3161, u8{0}, request.etchId, request.quality, request.points);
}

SAMPLE(Packet_C2S_AthleticsGetIntegral) {
  reply(3684, reply.kept<ArenaPoints>().points, reply.kept<ArenaPoints>().exchangesToday);
}

SAMPLE(Packet_C2S_AthleticsGetExchangedGeneral) {
  Packet_S2C_AthleticsGetExchangedGeneral answer;
  for (XmlRecord good : ContestLookups::getAllArenaShopItem().where("resourceType", kGeneral)) {
    if (reply.lord.general(good.integer("value"))) answer.generalIds.push_back(good.integer("value"));
  }
  answer.count = answer.generalIds.size();
  reply(3685, answer);
}

SAMPLE(Packet_C2S_AthleticsExchangeItem) {
  const XmlRecord good = ContestLookups::getAllArenaShopItem().byIdent(request.goodId);
  const int type = good.integer("resourceType"), value = good.integer("value");
  if (type == kItem) {
    reply.give(value, good.integer("num"));
  } else if (type == kGeneral) {
    reply.lord.addGeneral(value);
    reply.roster();
  } else {
    reply.lord.gain(type, good.integer("num"));
  }
  ArenaPoints& purse = reply.kept<ArenaPoints>();
  spend(purse.points, good.integer("buyCost"));
  ++purse.exchangesToday;
  reply(3678, purse.points);
}
