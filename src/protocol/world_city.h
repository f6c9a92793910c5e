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
  u8 defenceDownMarks{};  // the uses of plot 5 on it
  u8 defenceUpMarks{};    // of plot 2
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

// The masters still in the war.
struct Packet_S2C_WorldCityAliveMaster : Answer<Packet_S2C_WorldCityAliveMaster, 3287> {
  u8 aliveFlag{};
  u16 aliveHead{};
  std::vector<u32> masters;
  void wire(auto& io) { io(aliveFlag, aliveHead, list16(masters)); }
};

// More cities of the war.
struct Packet_S2C_WorldCityList : Answer<Packet_S2C_WorldCityList, 3288> {
  u16 listHead{};
  std::vector<WorldCityInfo> cities;
  void wire(auto& io) { io(listHead, list16(cities)); }
};

// The player's standing.
struct Packet_S2C_WorldCityPlayerInfo : Answer<Packet_S2C_WorldCityPlayerInfo, 3289> {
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

// The player chose his master.
struct Packet_S2C_WorldCityMasterChoose : Answer<Packet_S2C_WorldCityMasterChoose, 3290> {
  u32 result{};
  u32 side{};
  u32 cityId{};
  void wire(auto& io) { io(result, side, cityId); }
};

// The number of bases in a city.
struct Packet_S2C_WorldCityCommonBaseNumNotify : Answer<Packet_S2C_WorldCityCommonBaseNumNotify, 3291> {
  u32 zoneId{};
  u32 cityId{};
  u32 count{};
  void wire(auto& io) { io(zoneId, cityId, count); }
};

// The number of armies in a city.
struct Packet_S2C_WorldCityArmyNumNotify : Answer<Packet_S2C_WorldCityArmyNumNotify, 3292> {
  u32 zoneId{};
  u32 cityId{};
  u32 count{};
  void wire(auto& io) { io(zoneId, cityId, count); }
};

// An army was raised. Only a real server can confirm the order of the numbers, here and in 3310.
struct Packet_S2C_WorldCityArmyCreate : Answer<Packet_S2C_WorldCityArmyCreate, 3293> {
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

// The player built a base.
struct Packet_S2C_WorldCityCommonBaseCreate : Answer<Packet_S2C_WorldCityCommonBaseCreate, 3294> {
  u32 zoneId{};
  u32 cityId{};
  u32 resId{};
  u32 battleRes{};
  void wire(auto& io) { io(zoneId, cityId, resId, battleRes); }
};

// A resource point was taken.
struct Packet_S2C_WorldCityOccupyBaseNotify : Answer<Packet_S2C_WorldCityOccupyBaseNotify, 3295> {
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

// A base was given up.
struct Packet_S2C_WorldCityDropBaseNotify : Answer<Packet_S2C_WorldCityDropBaseNotify, 3297> {
  u32 zoneId{};
  u32 cityId{};
  u32 resId{};
  Str<36> occupantName;
  Str<30> occupantServer;
  void wire(auto& io) { io(zoneId, cityId, resId, occupantName, occupantServer); }
};

// An army marches.
struct Packet_S2C_WorldCityArmyMove : Answer<Packet_S2C_WorldCityArmyMove, 3300> {
  u64 ownerKey{};
  u32 state{};
  u32 armyId{};
  u32 currentCity{};
  u32 targetCity{};
  u32 moveSeconds{};
  void wire(auto& io) { io(ownerKey, state, armyId, currentCity, targetCity, moveSeconds); }
};

// The player's bases.
struct Packet_S2C_WorldCityBaseInfo : Answer<Packet_S2C_WorldCityBaseInfo, 3301> {
  std::vector<WorldCityBaseInfo> bases;
  void wire(auto& io) { io(list16(bases, 5)); }
};

// The player's armies.
struct Packet_S2C_WorldCityArmyInfo : Answer<Packet_S2C_WorldCityArmyInfo, 3302> {
  u64 ownerKey{};
  Str<36> playerName;
  std::vector<WorldCityArmyInfo> armies;
  void wire(auto& io) { io(ownerKey, playerName, list16(armies, 5)); }
};

// Supplies were bought for an army.
struct Packet_S2C_WorldCityBuyArmyStatus : Answer<Packet_S2C_WorldCityBuyArmyStatus, 3304> {
  u32 result{};
  u64 ownerKey{};
  u8 buyType{};  // 0 battleNum, 1 stock1, 2 stock2
  u32 cost{};
  u32 armyId{};
  u32 amount{};
  void wire(auto& io) { io(result, ownerKey, buyType, cost, armyId, amount); }
};

// Supplies were bought for a reserve army.
struct Packet_S2C_WorldCityBuyReserveArmyStatus : Answer<Packet_S2C_WorldCityBuyReserveArmyStatus, 3305> {
  u8 buyType{};
  u32 cost{};
  u32 reserveId{};
  u32 amount{};
  void wire(auto& io) { io(buyType, cost, reserveId, amount); }
};

// One city's page.
struct Packet_S2C_WorldCityInfo : Answer<Packet_S2C_WorldCityInfo, 3306> {
  u32 cityId{};
  u32 zoneId{};
  u32 defence{};
  u32 battleState{};
  u32 armyNum{};
  u32 commonBaseNum{};
  std::vector<u32> values;
  void wire(auto& io) { io(cityId, zoneId, defence, battleState, armyNum, commonBaseNum, list16(values, 5)); }
};

// The resource map of the entered city.
struct Packet_S2C_WorldCityEnter : Answer<Packet_S2C_WorldCityEnter, 3307> {
  u32 cityId{};
  u32 zoneId{};
  u32 ownResId{};  // the player's point, 0 for none
  u32 armyNum{};
  u32 commonBaseNum{};
  std::vector<WorldCityResInfo> resources;
  void wire(auto& io) { io(cityId, zoneId, ownResId, armyNum, commonBaseNum, list16(resources)); }
};

// A general was cured.
struct Packet_S2C_WorldCityCureGeneral : Answer<Packet_S2C_WorldCityCureGeneral, 3309> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

// A reserve army was raised.
struct Packet_S2C_WorldCityReserveArmyCreate : Answer<Packet_S2C_WorldCityReserveArmyCreate, 3310> {
  u32 cityId{};
  u32 generalId{};
  u32 battleRes{};
  u32 battleNum{};
  u32 stock1{};
  u32 stock2{};
  u32 createG{};
  void wire(auto& io) { io(cityId, generalId, battleRes, battleNum, stock1, stock2, createG); }
};

// A reserve army has new orders.
struct Packet_S2C_WorldCityReserveArmyEdit : Answer<Packet_S2C_WorldCityReserveArmyEdit, 3311> {
  u32 reserveId{};
  u32 city{};
  u32 targetCity{};
  void wire(auto& io) { io(reserveId, city, targetCity); }
};

// A reserve army was dismissed.
struct Packet_S2C_WorldCityReserveArmyDismiss : Answer<Packet_S2C_WorldCityReserveArmyDismiss, 3312> {
  u32 reserveId{};
  u32 battleRes{};
  void wire(auto& io) { io(reserveId, battleRes); }
};

// The player's reserve armies.
struct Packet_S2C_WorldCityReserveArmyList : Answer<Packet_S2C_WorldCityReserveArmyList, 3313> {
  std::vector<WorldCityReserveArmyInfo> reserves;
  void wire(auto& io) { io(list16(reserves, 10)); }
};

// An army was dismissed.
struct Packet_S2C_WorldCityArmyDismiss : Answer<Packet_S2C_WorldCityArmyDismiss, 3320> {
  u64 ownerKey{};
  Str<36> generalName;
  i32 wound{};  // -1 leaves the general's as it is
  u8 hasReserve{};
  WorldCityReserveArmyInfo reserve;
  void wire(auto& io) { io(ownerKey, generalName, wound, hasReserve, reserve); }
};

// The player's war supplies.
struct Packet_S2C_WorldCityUpdateBattleRes : Answer<Packet_S2C_WorldCityUpdateBattleRes, 3325> {
  u32 battleRes{};
  u32 resExtra{};
  void wire(auto& io) { io(battleRes, resExtra); }
};

// An army's soldiers.
struct Packet_S2C_WorldCityBattleNumSync : Answer<Packet_S2C_WorldCityBattleNumSync, 3330> {
  u64 ownerKey{};
  u32 armyId{};
  u32 battleNum{};
  u32 syncExtra{};
  void wire(auto& io) { io(ownerKey, armyId, battleNum, syncExtra); }
};

// An army's march was cut short.
struct Packet_S2C_WorldCityDispatchKillCD : Answer<Packet_S2C_WorldCityDispatchKillCD, 3332> {
  u64 ownerKey{};
  u32 armyId{};
  void wire(auto& io) { io(ownerKey, armyId); }
};

// A resource point is protected.
struct Packet_S2C_WorldCityResGuardTime : Answer<Packet_S2C_WorldCityResGuardTime, 3333> {
  u32 zoneId{};
  u32 cityId{};
  u32 resId{};
  u32 guardSeconds{};
  Str<36> occupantName;
  Str<30> occupantServer;
  void wire(auto& io) { io(zoneId, cityId, resId, guardSeconds, occupantName, occupantServer); }
};

// A resource point changed.
struct Packet_S2C_WorldCityUpdateRes : Answer<Packet_S2C_WorldCityUpdateRes, 3341> {
  u32 zoneId{};
  WorldCityResInfo resource;
  void wire(auto& io) { io(zoneId, resource); }
};

}  // namespace Protocol
