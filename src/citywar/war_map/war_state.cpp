#include "citywar/war_map/war_state.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "config/war_routes.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/account.h"

namespace citywar {

namespace {

constexpr u32 kPlotOnBase = 1;

double strengthFactor(double deviation, double weight) {
  return 1 - (deviation < 0 ? std::floor(deviation * weight * 100) / 100 : deviation);
}

WorldCityPowerInfo powerOf(i64 side) {
  const auto& powers = GlobelValue::s_worldCityUpdateMasterPower.powers;
  return side >= 1 && side <= std::ssize(powers) ? powers[side - 1] : WorldCityPowerInfo{};
}

template <class Order>
std::optional<Order> withPath(Order order, int from, int to) {
  const auto path = WarRoutes::getWorldBattlePath(from, to);
  if (path.size() > order.pathCityIds.size()) return {};
  for (const std::string& city : path) order.pathCityIds[order.pathCount++] = u16(config::toInt(city));
  return order;
}

ArmyStatuses statusesOf(u32 generalId, const auto& army) {
  return {generalId, {army.battleNum, army.stock1, army.stock2}};
}

}  // namespace

inline namespace world_war {

WorldCityInfo* listedCity(i64 cityId) {
  return findIf(GlobelValue::s_worldCityList.cities, [&](const auto& city) { return city.cityId == cityId; });
}

XmlRecord cityRecord(i64 cityId) { return StoreLookups::getWorldMapCityItem(int(cityId)); }
std::string cityName(i64 cityId) { return cityRecord(cityId).text("name"); }

std::vector<int> neighboursOf(i64 cityId) {
  std::vector<int> ids;
  for (const auto& id : TextTools::mySplit(cityRecord(cityId).chars("path"), ',')) ids.push_back(config::toInt(id));
  return ids;
}

XmlRecord sideRecord(i64 side) { return TypeLookups::getWorldFightType(int(side)); }
std::string sideName(i64 side) { return sideRecord(side).text("name"); }

std::string serverLabel(const std::string& serverId) {
  if (serverId == GlobelValue::localServerId.serverId) return {};
  const auto known = GlobelValue::gameServerNames.find(serverId);
  return "[" + (known != GlobelValue::gameServerNames.end() ? known->second : "") + "]";
}

std::string serverAddress(const std::string& serverId) {
  const auto known = GlobelValue::gameServerAddress.find(serverId);
  return known != GlobelValue::gameServerAddress.end() ? known->second : "";
}

std::vector<WorldCityMsgInfo>& sideMessages() { return GlobelValue::s_worldCityLeaveMsg[i32(ownSide())]; }

std::vector<std::string> battleTimes(i64 start) {
  constexpr int kRounds = 4, kRoundSeconds = 1800, kLastHour = 21;
  std::vector<std::string> times;
  for (int round = 0; round < kRounds; ++round) {
    const std::tm at = clocks::local(start + round * kRoundSeconds);
    times.push_back(strf("%02d:%02d", at.tm_hour, at.tm_min));
    if (at.tm_hour > kLastHour) break;
  }
  return times;
}

SideStrength::SideStrength(i64 side) : SideStrength(powerOf(side)) {}

SideStrength::SideStrength(const WorldCityPowerInfo& power) {
  const double deviation = std::isfinite(power.deviation) ? power.deviation : 0;
  food = strengthFactor(deviation, 0.5);
  troops = strengthFactor(deviation, 0.3);
  players = power.playerCount;
}

i64 wholePart(double number) { return std::abs(number) < 1e15 ? i64(number) : 0; }

std::string percentText(double factor) {
  const i64 percent = wholePart((factor - 1) * 100);
  return (percent > 0 ? "+" : "") + std::to_string(percent) + "%";
}

std::string healthName(i64 status) { return TypeLookups::getWorldHealthType(int(status)).text("name"); }

std::string levelText(const WorldCityArmyInfo& army) {
  return army.battleNumOver ? strf("%u(+%u)", army.battleNum, army.battleNumOver) : std::to_string(army.battleNum);
}

bool baseIsGuarded(u32 cityId) {
  return findIf(GlobelValue::s_worldCityPlotlist.plots, [&](const auto& plot) {
    return plot.kind == kPlotOnBase && plot.target == cityId && plot.endTime > clocks::now();
  });
}

i64 baseYield(const WorldCityInfo& city, u32 place, const SideStrength& side) {
  const XmlRecord record = cityRecord(city.cityId);
  if (record.real("defend") <= 0) return 0;
  const float ration = record.real("ration") * StoreLookups::getWorldMapCityResItem(place).real("ration");
  const i64 plain = wholePart(ration * (city.defence / record.real("defend") * 0.0001));
  return wholePart(plain * side.foodFactor());
}

std::optional<Packet_C2S_WorldCityDispatchArmy> marchOrder(const WorldCityArmyInfo& army, int cityId) {
  return withPath(Packet_C2S_WorldCityDispatchArmy::of(0, army.armyId), army.currentCity, cityId);
}

std::optional<Packet_C2S_WorldCityReserveArmyEdit> marchOrder(const WorldCityReserveArmyInfo& reserve, int cityId) {
  return withPath(Packet_C2S_WorldCityReserveArmyEdit::of(reserve.reserveId, reserve.city, cityId), reserve.city,
                  cityId);
}

std::optional<ArmyStatuses> ArmyStatuses::of(u32 generalId, bool reserve) {
  if (const auto* found = reserve ? reserveOf(generalId) : nullptr) return statusesOf(generalId, *found);
  if (const auto* found = reserve ? nullptr : armyOf(generalId)) return statusesOf(generalId, *found);
  return {};
}

std::vector<ArmyStatuses> ArmyStatuses::ofAllAtHand(bool reserves) {
  std::vector<ArmyStatuses> all;
  if (reserves) {
    for (const auto& reserve : ownReserves()) all.push_back(statusesOf(reserve.reserveId, reserve));
  } else {
    for (const auto& army : ownArmies()) {
      if (army.state != kArmyInBattle) all.push_back(statusesOf(army.armyId, army));
    }
  }
  return all;
}

Price ArmyStatuses::price(int kind, bool gold) {
  return kind == kLevel ? Price{.step = gold ? 3 : 150} : Price{.base = gold ? 2 : 100};
}

i64 ArmyStatuses::maxAffordable(int kind, bool gold) const {
  i64 count = 0;
  while (count < room(kind) && price(kind, gold).sum(held[kind], count + 1) <= purse(gold)) ++count;
  return count;
}

i64 ArmyStatuses::foodSpent() const {
  i64 food = kArmyFood;
  for (int kind : {kLevel, kStock1, kStock2}) food = cappedSum(food, price(kind, false).sum(0, held[kind]));
  return food;
}

}  // namespace world_war

}  // namespace citywar
