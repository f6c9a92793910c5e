#include "state/sea_cargo.h"

#include "config/json_settings.h"
#include "config/lookups/ship_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/texts.h"
#include "platform/json_values.h"
#include "protocol/requests/sea.h"
#include "protocol/sea_trade.h"
#include "state/answers.h"
#include "state/events.h"

namespace {

constexpr int kCargoSlot = 1;
constexpr std::pair kUsualLoad{26, 2};

i64 unitsOf(int count) { return i64{std::max(count, 1)} * SeaTradeData::kUnitsPerCount; }

bool refuse(const char* key, const char* colour) {
  events::post(events::kToast, events::Toast{gameText(key), colour});
  return false;
}

}  // namespace

Cargo SeaTradeData::storedCargo(assistant::Copy copy) {
  const Json::Value stored = JsonSettings::getAssistantSettingConfigById(assistant::kSeaTrade, kCargoSlot, copy);
  const Json::Value& numbers = listIn(stored);
  Cargo cargo;
  for (int slot = 0; slot < kSlots && 2 * slot + 1 < int(numbers.size()); ++slot)
    cargo.emplace_back(intIn(numbers[2 * slot]), std::clamp(intIn(numbers[2 * slot + 1]), 1, kMostCount));
  return cargo;
}

Cargo SeaTradeData::editedCargo() {
  Cargo cargo = storedCargo(assistant::kWorking);
  cargo.resize(kSlots, kUsualLoad);
  return cargo;
}

void SeaTradeData::setEditedCargo(const Cargo& cargo) {
  Json::Value numbers(Json::arrayValue);
  for (auto [goods, count] : cargo) {
    numbers.append(goods);
    numbers.append(count);
  }
  JsonSettings::setAssistantSettingConfigById(assistant::kSeaTrade, kCargoSlot, numbers, assistant::kWorking);
}

std::map<int, i64> SeaTradeData::priceOf(const Cargo& cargo) {
  std::map<int, i64> totals;
  for (auto [goods, count] : cargo) {
    if (XmlRecord record = ShipLookups::getSeaTradeGoodInfo(goods))
      totals[record.integer("costType")] += unitsOf(count) * record.integer("costValue");
  }
  return totals;
}

bool SeaTradeData::StartSeaTrade(int port, char mode, const Cargo& cargo) {
  if (cargo.empty()) return refuse("seatrade.nogoods", "0xff0000");
  for (auto [costType, total] : priceOf(cargo)) {
    if (!StateLookups::getCostInfoEnough(costType, total, -1)) return refuse("seatrade.res.lack", "0x00ff00");
  }
  auto request = Protocol::Packet_C2S_SeaTradeStart::of(port, mode);
  for (auto [goods, count] : cargo) request.goods.push_back({u32(goods), u32(unitsOf(count))});
  Answers::clear(Protocol::Packet_S2C_SeaTradeStart::kId);
  return request.send();
}
