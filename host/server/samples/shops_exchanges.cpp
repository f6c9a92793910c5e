// Materials, points and jade for goods.

#include "config/lookups/city_defense_lookups.h"
#include "config/lookups/contest_lookups.h"
#include "config/lookups/shop_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/generals_recruit.h"
#include "protocol/arena.h"
#include "protocol/city_defense.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/arena.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/shops.h"
#include "protocol/shop.h"
#include "protocol/training.h"
#include "protocol/warehouse.h"

namespace {

using practice::stock::kArenaPoints;
constexpr int kForStones = 3;
constexpr u32 kPurpleForAnOrange = 10;

struct Exchanges {
  std::map<u16, u32> stones;
  std::map<u32, u32> itemsBought;
  u32 arenaExchangesToday = 0;
};

XmlRecords offersOf(CityDefenseLookups::ExchangeKind kind) { return CityDefenseLookups::getCityBattleExItems(kind); }

void tellStones(Reply& reply) {
  Packet_S2C_MaterialsDeityStonesInfo info;
  for (const auto& [id, count] : reply.kept<Exchanges>().stones) info.stones.push_back({id, count});
  reply.answer<Packet_S2C_MaterialsDeityStonesInfo>(info);
}

}  // namespace

VETERAN { lord.kept<Exchanges>().stones = {{301, 23}, {302, 8}, {303, 2}}; }
AT_LOGIN { tellStones(reply); }

SAMPLE(Packet_C2S_EpiphanyMaterialExchange) {
  const XmlRecord record = ShopLookups::getSingleMaterialExchangeInfo(request.recordId, true);
  if (!record) return;
  reply.pay(record.integer("displace"), i64{request.count} * record.integer("scale"));
  reply.lord.gain(record.integer("replace"), request.count);
  reply.answer<Packet_S2C_EpiphanyMaterialExchange>(request.recordId, request.count);
}

SAMPLE(Packet_C2S_Exchanges_DeityStones) {
  const XmlRecord record = ShopLookups::getSingleMaterialExchangeInfo(request.recordId, false);
  if (!record) return;
  auto& stones = reply.kept<Exchanges>().stones;
  u32& given = stones[record.integer("displace")];
  given -= std::min<i64>(given, i64{request.count} * record.integer("scale"));
  if (record.integer("exchangeType") == kForStones) {
    stones[record.integer("replace")] += request.count;
  } else {
    reply.give(record.integer("replace"), request.count);
  }
  reply.answer<Packet_S2C_Materials_DeityStones_Exchange>(request.recordId, request.count);
  tellStones(reply);
}

SAMPLE(Packet_C2S_BuyEquipment) {
  const XmlRecord kind = StoreLookups::getItemInfo(request.itemId);
  reply.pay(kind.integer("costType"), kind.integer("cost"));
  ++reply.kept<Exchanges>().itemsBought[request.itemId];
  const auto& item = reply.lord.addItem(request.itemId);
  Packet_S2C_BuyEquipment answer;
  answer.dbId = item.dbId;
  answer.itemId = item.itemId;
  answer.count = item.count;
  reply(answer);
}

SAMPLE(Packet_C2S_LoadLimitEquipmentNum) {
  Packet_S2C_LoadEquipmentNum answer;
  for (const auto& [id, count] : reply.kept<Exchanges>().itemsBought) answer.limits.push_back({id, count});
  reply.answer<Packet_S2C_LoadEquipmentNum>(answer);
}

SAMPLE(Packet_C2S_Show_jades_num) { reply.answer<Packet_S2C_ExchangeJadeInfo>(kPurpleForAnOrange, u32{0}); }

SAMPLE(Packet_C2S_ExchangeJadeOrange) {
  reply.pay(kPurple, i64{request.count} * kPurpleForAnOrange);
  reply.lord.gain(kOrange, request.count);
  reply.answer<Packet_S2C_ExchangeJadeOrange>(request.count);
}

SAMPLE(Packet_C2S_CityDefenseBattleLoadWeekCreditRank) { reply(request, u32(reply.lord.owns(kCityBattleCredit))); }

SAMPLE(Packet_C2S_CityDefenseBattleExchangeResource) {
  reply.pay(kCityBattleCredit, request.points);
  if (request.famousId != 0) {
    const XmlRecord gift = offersOf(CityDefenseLookups::kExchangeFamilies).byIdent(request.famousId);
    reply.lord.gain(practice::stock::kGift, request.points / std::max(gift.integer("needScore"), 1), request.famousId);
  } else if (const XmlRecord offer = offersOf(CityDefenseLookups::kExchangeResources).find("refId", request.kind)) {
    reply.lord.gain(request.kind, i64{request.points} * offer.integer("value") / offer.integer("price"));
  }
  reply.answer<Packet_S2C_CityDefenseBattleExchangeResourceRes>(u8{0}, request.kind, request.points);
}

SAMPLE(Packet_C2S_CityDefenseBattleExchangeEtched) {
  reply.pay(kCityBattleCredit, request.points);
  const XmlRecord offer =
      offersOf(CityDefenseLookups::kExchangeEtches).find("refId", request.etchId, "quality", request.quality);
  reply.lord.gain(request.etchId, request.points / std::max(offer.integer("price"), 1), request.quality);
  reply.answer<Packet_S2C_CityDefenseBattleExchangeEtchedRes>(u8{0}, request.etchId, request.quality, request.points);
}

SAMPLE(Packet_C2S_AthleticsGetIntegral) {
  reply.answer<Packet_S2C_AthleticsGetIntegral>(u32(reply.lord.owns(kArenaPoints)),
                                                reply.kept<Exchanges>().arenaExchangesToday);
}

SAMPLE(Packet_C2S_AthleticsGetExchangedGeneral) {
  Packet_S2C_AthleticsGetExchangedGeneral answer;
  for (XmlRecord good : ContestLookups::getAllArenaShopItem().where("resourceType", kNewGeneral)) {
    if (presentNumber(reply.lord, good.integer("value"))) answer.generalIds.push_back(good.integer("value"));
  }
  answer.count = answer.generalIds.size();
  reply(answer);
}

SAMPLE(Packet_C2S_AthleticsExchangeItem) {
  const XmlRecord good = ContestLookups::getAllArenaShopItem().byIdent(request.goodId);
  reply.pay(kArenaPoints, good.integer("buyCost"));
  reply.grant({{good.integer("resourceType"), good.integer("value"), good.integer("num")}});
  ++reply.kept<Exchanges>().arenaExchangesToday;
  reply(request, u32(reply.lord.owns(kArenaPoints)));
}
