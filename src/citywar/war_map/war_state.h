#pragma once
// What the client knows of the world city war, and the rules that its screens share.
#include "config/xml_data.h"
#include "protocol/requests/world_city.h"
#include "protocol/world_city.h"
#include "protocol/world_city_battle.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/rules.h"

namespace citywar {

using namespace Protocol;

// Keeps these names apart from those of the city defence.
inline namespace world_war {

inline Packet_S2C_WorldCityPlayerInfo& standing() { return GlobelValue::s_worldCityPlayerInfo; }
inline u32 ownSide() { return standing().masterId; }
inline i64 warFood() { return i32(standing().battleRes); }
inline i64 warOrders() { return GlobelValue::s_worldCityBattleOrderBuy.orders; }

// ---- Cities and sides. A name is empty without a record.

WorldCityInfo* listedCity(i64 cityId);  // the first, if it is listed twice
XmlRecord cityRecord(i64 cityId);
std::string cityName(i64 cityId);
std::vector<int> neighboursOf(i64 cityId);
inline bool inBattle(const WorldCityInfo& city) { return city.battleState == 1; }
XmlRecord sideRecord(i64 side);
std::string sideName(i64 side);
std::string serverLabel(const std::string& serverId);  // "[name]", or nothing for the player's own
std::string serverAddress(const std::string& serverId);
std::vector<WorldCityMsgInfo>& sideMessages();

// The half hours at which a battle that begins at `start` is fought, as "20:30".
std::vector<std::string> battleTimes(i64 start);

// How a side's strength changes what its followers get.
struct SideStrength {
  explicit SideStrength(i64 side = ownSide());
  explicit SideStrength(const WorldCityPowerInfo& power);
  double food, troops;  // factors; below 0 for a side that is far too strong
  u32 players = 0;
  double foodFactor() const { return std::max(food, 0.0); }
  double troopFactor() const { return std::max(troops, 0.0); }
};
std::string percentText(double factor);  // "+5%"
i64 wholePart(double number);            // 0 for what is no number or beyond all reason

// ---- Bases and armies.

inline constexpr size_t kMostBases = 5, kMostArmies = 5, kMostReserves = 10;
inline constexpr i64 kArmyFood = 500;
enum ArmyState : u32 { kArmyIdle, kArmyMarching, kArmyReturning, kArmyInBattle };

inline std::vector<WorldCityBaseInfo>& ownBases() { return GlobelValue::s_worldCityBaseInfo.bases; }
inline std::vector<WorldCityArmyInfo>& ownArmies() { return GlobelValue::s_worldCityArmyInfo.armies; }
inline std::vector<WorldCityReserveArmyInfo>& ownReserves() { return GlobelValue::s_worldCityReserveArmyInfo.reserves; }
inline WorldCityBaseInfo* baseIn(u32 cityId) { return findBy(ownBases(), &WorldCityBaseInfo::cityId, cityId); }
inline WorldCityArmyInfo* armyOf(u32 generalId) { return findBy(ownArmies(), &WorldCityArmyInfo::armyId, generalId); }
inline WorldCityReserveArmyInfo* reserveOf(u32 generalId) {
  return findBy(ownReserves(), &WorldCityReserveArmyInfo::reserveId, generalId);
}
std::string healthName(i64 status);
std::string levelText(const WorldCityArmyInfo& army);  // "2", or "2(+1)"
bool baseIsGuarded(u32 cityId);                        // by a plot
// The food of a base on that place of the city, as long as no plot guards it.
i64 baseYield(const WorldCityInfo& city, u32 place, const SideStrength& side);

// None where the way is too long for the request.
std::optional<Packet_C2S_WorldCityDispatchArmy> marchOrder(const WorldCityArmyInfo& army, int cityId);
std::optional<Packet_C2S_WorldCityReserveArmyEdit> marchOrder(const WorldCityReserveArmyInfo& reserve, int cityId);

// What has been bought for an army or a reserve: its level, and two stocks.
struct ArmyStatuses {
  enum Kind { kLevel, kStock1, kStock2 };
  static constexpr i64 kMost[] = {5, 10, 10};

  static std::optional<ArmyStatuses> of(u32 generalId, bool reserve);
  static std::vector<ArmyStatuses> ofAllAtHand(bool reserves);  // not those in a battle
  static Price price(int kind, bool gold);
  static i64 purse(bool gold) { return gold ? player::gold() : warFood(); }

  i64 room(int kind) const { return std::max<i64>(0, kMost[kind] - held[kind]); }
  bool canPayOne(int kind, bool gold) const { return price(kind, gold).at(held[kind]) <= purse(gold); }
  i64 maxAffordable(int kind, bool gold) const;
  i64 foodSpent() const;  // on all this and on the army itself

  u32 generalId;
  std::array<i64, 3> held;
};

}  // namespace world_war

}  // namespace citywar
