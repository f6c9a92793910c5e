// The warehouse, and its tokens.

#include <json/writer.h>

#include "config/lookups/general_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/xml_config.h"
#include "host/server/sample.h"
#include "host/server/samples/generals_epiphany.h"
#include "host/server/samples/generals_recruit.h"
#include "host/server/samples/recharge.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/warehouse.h"
#include "protocol/window_answers.h"

namespace {

using namespace practice::stock;

// {"15": 120, "64": [1], "80": [[1, 60], [2, 18]]}: resources with their amounts, things with their ids and counts, but
// of special generals the ids alone, until they are won.
std::string accountOf(Lord& lord) {
  Json::Value account;
  for (const auto& [place, count] : lord.stocks) {
    if (count == 0) continue;
    const auto& [kind, id] = place;
    Json::Value& entry = account[std::to_string(kind)];
    if (id == 0) {
      entry = count;
    } else if (kind == cost_type::kSpecialGeneral) {
      if (!lord.kept<SpecialGenerals>().won.contains(id)) entry.append(id);
    } else {
      Json::Value& thing = entry.append({});
      thing.append(id);
      thing.append(count);
    }
  }
  account["12"] = Json::Value::UInt64(lord.character.generalSoul);
  account["13"] = lord.character.towerPoints;
  return Json::writeString(Json::StreamWriterBuilder(), account);
}

}  // namespace

VETERAN { lord.gain(cost_type::kSpecialGeneral, 1, 1); }

SAMPLE(Packet_C2S_Load_Resourece_Warehouse) {
  Packet_S2C_LoadResourceWarehouse account;
  account.warehouseText = accountOf(reply.lord);
  reply(account);
}

SAMPLE(Packet_C2S_UseCashGift) {
  const u32 gift = std::exchange(reply.lord.stocks[{kCashGift, 0}], 0);
  reply.lord.recharge(gift);
  reply.lord.character.gold -= gift;  // it counts as a recharge, and brings no gold
  countRecharge(reply);
  reply(request, gift, u32{reply.lord.character.vipLevel});
}

// Nobody pays for a general whom he has.
SAMPLE(Packet_C2S_TokenExchangeHistory_Req) {
  Packet_S2C_TokenExchangeHistory_Ack exchanged;
  for (XmlRecord token : config::table(XML_NAME::Token).children("Token")) {
    if (presentNumber(reply.lord, token.integer("generalId"))) exchanged.generalIds.push_back(token.ident());
  }
  reply(exchanged);
}

SAMPLE(Packet_C2S_TokenExchangeGeneral_Req) {
  reply.payThing(kToken, request.tokenId, 50);
  reply.lord.addGeneral(GeneralLookups::getTokenInfo(request.tokenId).integer("generalId"));
  reply.roster();
  reply.answer<Packet_S2C_TokenExchangeGeneral_Ack>(request.tokenId, u32{0});
}

SAMPLE(Packet_C2S_TokenSell_Req) {
  reply.payThing(kToken, request.tokenId, request.amount);
  reply.lord.gain(cost_type::kOrange,
                  i64{request.amount} * GeneralLookups::getTokenInfo(request.tokenId).integer("jade"));
  reply.answer<Packet_S2C_TokenSell_Ack>(request.tokenId, request.amount);
}
