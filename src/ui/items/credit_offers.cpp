/*
 * Turns the goods that city battle credit buys into offers of one shape, and handles their prices,
 * limits, requests and outcome. offerOf evens out the different records; the amounts are then
 * counted in steps, which costOf and amountOf turn into credit and goods. A purchase goes from
 * refusal and mostSteps through buy to toastOutcome, which reads the answer from GlobelValue and
 * so must wait for it.
 */
#include "ui/items/credit_offers.h"

#include "protocol/bag.h"
#include "protocol/city_defense.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/equipment.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"

using namespace Protocol;

namespace {

constexpr u32 kItemAnswer = Packet_S2C_BuyEquipment::kId,
              kResourceAnswer = Packet_S2C_CityDefenseBattleExchangeResourceRes::kId,
              kEtchAnswer = Packet_S2C_CityDefenseBattleExchangeEtchedRes::kId;
constexpr i64 kPrestigeCap = 1'000'000, kMostPrestigeToBuyMore = 999'800;

std::string pictureOf(const char* folder, XmlRecord record) {
  return record.text("icon").empty() ? "" : folder + record.text("icon");
}

CreditOffer offerOf(int kind, XmlRecord record) {
  const int refId = record.integer("refId");
  switch (kind) {
    case CreditOffer::kResource:
      return {kind,
              refId,
              record,
              record.text("label"),
              CCDataTools::getRewardInfo(refId).text("icon1"),
              record.integer("price")};
    case CreditOffer::kEtch: {
      const int quality = record.integer("quality");
      // One id holds both numbers: refId 300 with quality 4 becomes 300 + 4 * 65536 = 262444, and
      // buy takes it apart again. So refId must stay below 65536, and find needs the packed id.
      return {kind,
              refId | quality << 16,
              record,
              record.text("label"),
              pictureOf("Image/Item/", CCDataTools::getEtchXmlInfo(refId, quality)),
              record.integer("price")};
    }
    default:
      return {kind,
              record.ident(),
              record,
              record.text("name"),
              pictureOf("Image/", record),
              record.integer(kind == CreditOffer::kItem ? "cost" : "needScore")};
  }
}

bool isPrestige(const CreditOffer& offer) {
  return offer.kind == CreditOffer::kResource && offer.id == cost_type::kPrestige;
}

}  // namespace

i64 cityBattleCredit() { return GlobelValue::s_cityBattleShowCredit.credit; }

std::vector<CreditOffer> CreditOffer::all(int kind) {
  std::vector<CreditOffer> offers;
  for (XmlRecord record : CCDataTools::getCityBattleExItems(kind)) offers.push_back(offerOf(kind, record));
  return offers;
}

CreditOffer CreditOffer::find(int kind, int id) {
  for (CreditOffer& offer : all(kind)) {
    if (offer.id == id) return offer;
  }
  return {};
}

// Sold by the point, a step is one credit and brings the record's "value"; otherwise it is one
// piece at `price`. With a value of 5, 20 steps cost 20 and bring 100; at a price of 30, 4 steps
// cost 120 and bring 4.
i64 CreditOffer::costOf(i64 steps) const { return soldByThePoint() ? steps : cappedProduct(steps, price); }

i64 CreditOffer::amountOf(i64 steps) const {
  return soldByThePoint() ? cappedProduct(steps, record.integer("value")) : steps;
}

i64 CreditOffer::stepsFor(i64 credit) const { return costOf(1) > 0 ? credit / costOf(1) : 0; }

i64 CreditOffer::mostSteps() const {
  const i64 affordable = stepsFor(cityBattleCredit());
  if (!isPrestige(*this)) return affordable;
  // Prestige also stops at its cap: at 999,000 with 200 a step, 5 steps fit, however much credit
  // there is. Above the cap the quotient may be negative, and the clamp makes it 0.
  return std::clamp<i64>((kPrestigeCap - player::prestige()) / amountOf(1), 0, affordable);
}

const char* CreditOffer::refusal() const {
  if (isPrestige(*this) && player::prestige() > kMostPrestigeToBuyMore) return "cities.battle.text150";
  // Compares with `price` even for goods sold by the point, where a single step costs just 1.
  if (cityBattleCredit() < price) return "cities.battle.text87";
  if (kind == kItem && player::bagUsed() >= player::bagSize()) return "cities.battle.text89";
  return nullptr;
}

u32 CreditOffer::answerId() const {
  return kind == kItem ? kItemAnswer : kind == kEtch ? kEtchAnswer : kResourceAnswer;
}

// `cost` is credit, not steps. An item's request carries its id alone; a kFamily good shares the
// resource's request and answer, but sends the type from its record along with its id.
void CreditOffer::buy(Node* window, i64 cost, TimerId poll) const {
  const auto send = [&](const Packet& request) { ask(window, request, {answerId()}, poll, {.layer = true}); };
  switch (kind) {
    case kItem: return send(Packet_C2S_BuyEquipment::of(id));
    case kResource: return send(Packet_C2S_CityDefenseBattleExchangeResource::of(cost, id, 0));
    case kEtch: return send(Packet_C2S_CityDefenseBattleExchangeEtched::of(cost, id & 0xffff, id >> 16));
    case kFamily: return send(Packet_C2S_CityDefenseBattleExchangeResource::of(cost, record.integer("type"), id));
  }
}

// Call it on the offer that was bought: the amount of a resource is worked out from the credit
// spent with this offer's own price and value. A refused purchase gives no toast here.
void CreditOffer::toastOutcome() const {
  const auto& item = GlobelValue::buyEquipment;
  const auto& resource = GlobelValue::s_cityBattleResourceRes;
  const bool refused = kind == kItem   ? item.result != 0 || item.buyByte != 0
                       : kind == kEtch ? GlobelValue::s_cityBattleExEtchSuc.result != 0
                                       : resource.result != 0;
  if (refused) return;
  if (kind == kResource) {
    toast(gameText("cities.battle.text97", CCDataTools::getRewardInfo(resource.resourceId).text("name"),
                   amountOf(stepsFor(resource.creditSpent))),
          kToastGreen);
  } else {
    toast(gameText("cities.battle.text88", kind == kItem ? CCDataTools::getItemInfo(item.itemId).text("name") : name),
          kToastGreen);
  }
}
