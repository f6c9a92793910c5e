#pragma once

// The world city war: cities, resource points, bases and armies.

#include "protocol/wire.h"

namespace Protocol {

// A city of the war.
struct WorldCityInfo {
  u16 cityId{};
  u16 defence{};
  u8 master{};       // the faction that holds it
  u8 battleState{};  // 1 while a battle is announced or runs
  u32 plot8EndTime{};
  u32 plot9EndTime{};
  u32 plot10EndTime{};
  u8 defenceDownMarks{};  // raised by each plot 5
  i8 defenceUpMarks{};    // lowered by each plot 2
  void wire(auto& io) {
    io(cityId, defence, master, battleState, plot8EndTime, plot9EndTime, plot10EndTime, defenceDownMarks,
       defenceUpMarks);
  }
};

// One of the player's bases.
struct WorldCityBaseInfo {
  u32 cityId{};
  u32 commonBaseNum{};
  u32 armyNum{};
  u32 cityDefence{};
  u32 baseExtra{};
  u32 resId{};  // the resource point it stands on
  void wire(auto& io) { io(cityId, commonBaseNum, armyNum, cityDefence, baseExtra, resId); }
};

// An occupied resource point.
struct WorldCityResInfo {
  u16 resId{};
  u32 guardSeconds{};  // protection left at guardReceivedAt
  u32 protectSeconds{};
  Stamp guardReceivedAt;
  Stamp receivedAt;
  Str<36> occupantName;
  Str<30> occupantServer;
  void wire(auto& io) {
    io(resId, guardSeconds, protectSeconds, guardReceivedAt, receivedAt, occupantName, occupantServer);
  }
};

// One of the player's armies.
struct WorldCityArmyInfo {
  Str<36> generalName;
  u32 armyId{};  // the id of its general
  u32 currentCity{};
  u32 targetCity{};
  u32 generalLevel{};
  u32 leader{};
  u32 strength{};
  u32 intellect{};
  u32 injured{};  // not 0 while he is wounded
  u32 state{};    // 0 idle, 3 held in a battle
  u32 moveSecondsLeft{};
  Stamp receivedAt;
  u32 battleNum{};
  u32 battleNumOver{};  // soldiers above battleNum at the last sync
  u32 stock1{};
  u32 stock2{};
  void wire(auto& io) {
    io(generalName, armyId, currentCity, targetCity, generalLevel, leader, strength, intellect, injured, state,
       moveSecondsLeft, receivedAt, battleNum, battleNumOver, stock1, stock2);
  }
  // Seconds that the march has left, at least 0.
  i64 getDelTimeStamp() const { return Countdown{moveSecondsLeft, receivedAt}.left(); }
};

// A reserve army, which steps in for a dismissed one.
struct WorldCityReserveArmyInfo {
  Str<36> name;
  u32 reserveId{};
  u32 city{};
  u32 injured{};
  u32 generalLevel{};
  u32 leader{};
  u32 strength{};
  u32 intellect{};
  u32 battleNum{};
  u32 stock1{};
  u32 stock2{};
  u32 targetCity{};
  void wire(auto& io) {
    io(name, reserveId, city, injured, generalLevel, leader, strength, intellect, battleNum, stock1, stock2,
       targetCity);
  }
  // Once it has been called up.
  WorldCityArmyInfo asArmy() const {
    return {.generalName = name,
            .armyId = reserveId,
            .currentCity = city,
            .targetCity = targetCity,
            .generalLevel = generalLevel,
            .leader = leader,
            .strength = strength,
            .intellect = intellect,
            .injured = injured,
            .battleNum = battleNum,
            .stock1 = stock1,
            .stock2 = stock2};
  }
};

// 3287: The masters still in the war.
struct Packet_S2C_WorldCityAliveMaster : Answer<Packet_S2C_WorldCityAliveMaster> {
  u8 aliveFlag{};
  u16 aliveHead{};
  std::vector<u32> masters;
  void wire(auto& io) { io(aliveFlag, aliveHead, list16(masters)); }
};

// 3288: More cities of the war.
struct Packet_S2C_WorldCityList : Answer<Packet_S2C_WorldCityList> {
  u16 listHead{};
  std::vector<WorldCityInfo> cities;
  void wire(auto& io) { io(listHead, list16(cities)); }
};

// 3289: The player's standing.
struct Packet_S2C_WorldCityPlayerInfo : Answer<Packet_S2C_WorldCityPlayerInfo> {
  u32 masterId{};
  u32 battleRes{};
  u32 contribution{};
  u32 freeApplyCount{};
  u32 paidApplyCount{};
  u32 plotUseCount{};
  u32 occupyCount{};
  u32 betrayals{};
  u8 applyFlag{};
  u8 messageFlag{};
  std::vector<u32> armySlots;
  std::vector<u32> valuesB;
  void wire(auto& io) {
    io(masterId, battleRes, contribution, freeApplyCount, paidApplyCount, plotUseCount, occupyCount, betrayals,
       applyFlag, messageFlag, list16(armySlots, 5), list16(valuesB, 5));
  }
};

// 3290: The player chose his master.
struct Packet_S2C_WorldCityMasterChoose : Answer<Packet_S2C_WorldCityMasterChoose> {
  u32 result{};
  u32 side{};
  u32 cityId{};
  void wire(auto& io) { io(result, side, cityId); }
};

// 3291: The number of bases in a city.
struct Packet_S2C_WorldCityCommonBaseNumNotify : Answer<Packet_S2C_WorldCityCommonBaseNumNotify> {
  u32 zoneId{};
  u32 cityId{};
  u32 count{};
  void wire(auto& io) { io(zoneId, cityId, count); }
};

// 3292: The number of armies in a city.
struct Packet_S2C_WorldCityArmyNumNotify : Answer<Packet_S2C_WorldCityArmyNumNotify> {
  u32 zoneId{};
  u32 cityId{};
  u32 count{};
  void wire(auto& io) { io(zoneId, cityId, count); }
};

// 3293: An army was raised. Only a real server can confirm the order of the numbers, here and in 3310.
struct Packet_S2C_WorldCityArmyCreate : Answer<Packet_S2C_WorldCityArmyCreate> {
  u32 armyCreateA{};
  u64 ownerKey{};
  u32 cityId{};
  u32 generalId{};
  u32 battleRes{};
  u32 battleNum{};
  u32 stock1{};
  u32 stock2{};
  u32 createG{};
  void wire(auto& io) { io(armyCreateA, ownerKey, cityId, generalId, battleRes, battleNum, stock1, stock2, createG); }
};

// 3294: The player built a base.
struct Packet_S2C_WorldCityCommonBaseCreate : Answer<Packet_S2C_WorldCityCommonBaseCreate> {
  u32 zoneId{};
  u32 cityId{};
  u32 resId{};
  u32 battleRes{};
  void wire(auto& io) { io(zoneId, cityId, resId, battleRes); }
};

// 3295: A resource point was taken.
struct Packet_S2C_WorldCityOccupyBaseNotify : Answer<Packet_S2C_WorldCityOccupyBaseNotify> {
  u32 zoneId{};
  u32 cityId{};
  u32 newResId{};
  u32 guardSeconds{};
  u32 protectSeconds{};
  u32 oldResId{};
  u32 occupyExtra{};
  Str<36> occupantName;
  Str<30> occupantServer;
  void wire(auto& io) {
    io(zoneId, cityId, newResId, guardSeconds, protectSeconds, oldResId, occupyExtra, occupantName, occupantServer);
  }
};

// 3297: A base was given up.
struct Packet_S2C_WorldCityDropBaseNotify : Answer<Packet_S2C_WorldCityDropBaseNotify> {
  u32 zoneId{};
  u32 cityId{};
  u32 resId{};
  Str<36> occupantName;
  Str<30> occupantServer;
  void wire(auto& io) { io(zoneId, cityId, resId, occupantName, occupantServer); }
};

// 3300: An army marches.
struct Packet_S2C_WorldCityArmyMove : Answer<Packet_S2C_WorldCityArmyMove> {
  u64 ownerKey{};
  u32 state{};
  u32 armyId{};
  u32 currentCity{};
  u32 targetCity{};
  u32 moveSeconds{};
  void wire(auto& io) { io(ownerKey, state, armyId, currentCity, targetCity, moveSeconds); }
};

// 3301: The player's bases.
struct Packet_S2C_WorldCityBaseInfo : Answer<Packet_S2C_WorldCityBaseInfo> {
  std::vector<WorldCityBaseInfo> bases;
  void wire(auto& io) { io(list16(bases, 5)); }
};

// 3302: The player's armies.
struct Packet_S2C_WorldCityArmyInfo : Answer<Packet_S2C_WorldCityArmyInfo> {
  u64 ownerKey{};
  Str<36> playerName;
  std::vector<WorldCityArmyInfo> armies;
  void wire(auto& io) { io(ownerKey, playerName, list16(armies, 5)); }
};

// 3304: Supplies were bought for an army.
struct Packet_S2C_WorldCityBuyArmyStatus : Answer<Packet_S2C_WorldCityBuyArmyStatus> {
  u32 result{};
  u64 ownerKey{};
  u8 buyType{};  // 0 battleNum, 1 stock1, 2 stock2
  u32 cost{};
  u32 armyId{};
  u32 amount{};
  void wire(auto& io) { io(result, ownerKey, buyType, cost, armyId, amount); }
};

// 3305: Supplies were bought for a reserve army.
struct Packet_S2C_WorldCityBuyReserveArmyStatus : Answer<Packet_S2C_WorldCityBuyReserveArmyStatus> {
  u8 buyType{};
  u32 cost{};
  u32 reserveId{};
  u32 amount{};
  void wire(auto& io) { io(buyType, cost, reserveId, amount); }
};

// 3306: One city's page.
struct Packet_S2C_WorldCityInfo : Answer<Packet_S2C_WorldCityInfo> {
  u32 cityId{};
  u32 zoneId{};
  u32 defence{};
  u32 battleState{};
  u32 armyNum{};
  u32 commonBaseNum{};
  std::vector<u32> values;
  void wire(auto& io) { io(cityId, zoneId, defence, battleState, armyNum, commonBaseNum, list16(values, 5)); }
};

// 3307: The resource map of the entered city.
struct Packet_S2C_WorldCityEnter : Answer<Packet_S2C_WorldCityEnter> {
  u32 cityId{};
  u32 zoneId{};
  u32 ownResId{};  // the player's point, 0 for none
  u32 armyNum{};
  u32 commonBaseNum{};
  std::vector<WorldCityResInfo> resources;
  void wire(auto& io) { io(cityId, zoneId, ownResId, armyNum, commonBaseNum, list16(resources)); }
};

// 3309: A general was cured.
struct Packet_S2C_WorldCityCureGeneral : Answer<Packet_S2C_WorldCityCureGeneral> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

// 3310: A reserve army was raised.
struct Packet_S2C_WorldCityReserveArmyCreate : Answer<Packet_S2C_WorldCityReserveArmyCreate> {
  u32 cityId{};
  u32 generalId{};
  u32 battleRes{};
  u32 battleNum{};
  u32 stock1{};
  u32 stock2{};
  u32 createG{};
  void wire(auto& io) { io(cityId, generalId, battleRes, battleNum, stock1, stock2, createG); }
};

// 3311: A reserve army has new orders.
struct Packet_S2C_WorldCityReserveArmyEdit : Answer<Packet_S2C_WorldCityReserveArmyEdit> {
  u32 reserveId{};
  u32 city{};
  u32 targetCity{};
  void wire(auto& io) { io(reserveId, city, targetCity); }
};

// 3312: A reserve army was dismissed.
struct Packet_S2C_WorldCityReserveArmyDismiss : Answer<Packet_S2C_WorldCityReserveArmyDismiss> {
  u32 reserveId{};
  u32 battleRes{};
  void wire(auto& io) { io(reserveId, battleRes); }
};

// 3313: The player's reserve armies.
struct Packet_S2C_WorldCityReserveArmyList : Answer<Packet_S2C_WorldCityReserveArmyList> {
  std::vector<WorldCityReserveArmyInfo> reserves;
  void wire(auto& io) { io(list16(reserves, 10)); }
};

// 3320: An army was dismissed.
struct Packet_S2C_WorldCityArmyDismiss : Answer<Packet_S2C_WorldCityArmyDismiss> {
  u64 ownerKey{};
  Str<36> generalName;
  i32 wound{};  // -1 leaves the general's as it is
  u8 hasReserve{};
  WorldCityReserveArmyInfo reserve;
  void wire(auto& io) { io(ownerKey, generalName, wound, hasReserve, reserve); }
};

// 3325: The player's war supplies.
struct Packet_S2C_WorldCityUpdateBattleRes : Answer<Packet_S2C_WorldCityUpdateBattleRes> {
  u32 battleRes{};
  u32 resExtra{};
  void wire(auto& io) { io(battleRes, resExtra); }
};

// 3330: An army's soldiers.
struct Packet_S2C_WorldCityBattleNumSync : Answer<Packet_S2C_WorldCityBattleNumSync> {
  u64 ownerKey{};
  u32 armyId{};
  u32 battleNum{};
  u32 syncExtra{};
  void wire(auto& io) { io(ownerKey, armyId, battleNum, syncExtra); }
};

// 3332: An army's march was cut short.
struct Packet_S2C_WorldCityDispatchKillCD : Answer<Packet_S2C_WorldCityDispatchKillCD> {
  u64 ownerKey{};
  u32 armyId{};
  void wire(auto& io) { io(ownerKey, armyId); }
};

// 3333: A resource point is protected.
struct Packet_S2C_WorldCityResGuardTime : Answer<Packet_S2C_WorldCityResGuardTime> {
  u32 zoneId{};
  u32 cityId{};
  u32 resId{};
  u32 guardSeconds{};
  Str<36> occupantName;
  Str<30> occupantServer;
  void wire(auto& io) { io(zoneId, cityId, resId, guardSeconds, occupantName, occupantServer); }
};

// 3341: A resource point changed.
struct Packet_S2C_WorldCityUpdateRes : Answer<Packet_S2C_WorldCityUpdateRes> {
  u32 zoneId{};
  WorldCityResInfo resource;
  void wire(auto& io) { io(zoneId, resource); }
};

}  // namespace Protocol
