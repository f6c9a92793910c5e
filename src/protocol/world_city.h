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
  u32 resValue{};
  Stamp guardReceivedAt;
  Stamp receivedAt;
  Str<36> occupantName;
  Str<30> occupantServer;
  void wire(auto& io) { io(resId, guardSeconds, resValue, guardReceivedAt, receivedAt, occupantName, occupantServer); }
};

// One of the player's armies.
struct WorldCityArmyInfo {
  Str<36> generalName;
  u32 armyId{};  // the id of its general
  u32 currentCity{};
  u32 targetCity{};
  u32 armyStatA{};
  u32 armyStatB{};
  u32 armyStatC{};
  u32 armyStatD{};
  u32 injured{};  // not 0 while he is wounded
  u32 state{};    // 0 idle, 3 held in a battle
  u32 moveSecondsLeft{};
  Stamp receivedAt;
  u32 battleNum{};
  u32 battleNumOver{};  // soldiers above battleNum at the last sync
  u32 stock1{};
  u32 stock2{};
  void wire(auto& io) {
    io(generalName, armyId, currentCity, targetCity, armyStatA, armyStatB, armyStatC, armyStatD, injured, state,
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
  u32 armyStatA{};
  u32 armyStatB{};
  u32 armyStatC{};
  u32 armyStatD{};
  u32 battleNum{};
  u32 stock1{};
  u32 stock2{};
  u32 targetCity{};
  void wire(auto& io) {
    io(name, reserveId, city, injured, armyStatA, armyStatB, armyStatC, armyStatD, battleNum, stock1, stock2,
       targetCity);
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
  u32 playerExtraA{};
  u32 playerExtraB{};
  u8 flagA{};
  u8 flagB{};
  std::vector<u32> armySlots;
  std::vector<u32> valuesB;
  void wire(auto& io) {
    io(masterId, battleRes, contribution, freeApplyCount, paidApplyCount, plotUseCount, playerExtraA, playerExtraB,
       flagA, flagB, list16(armySlots, 5), list16(valuesB, 5));
  }
};

// 3290: The player chose his master.
struct Packet_S2C_WorldCityMasterChoose : Answer<Packet_S2C_WorldCityMasterChoose> {
  u32 masterChooseA{};
  u32 masterChooseB{};
  u32 masterChooseC{};
  void wire(auto& io) { io(masterChooseA, masterChooseB, masterChooseC); }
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

// 3293: An army was raised.
struct Packet_S2C_WorldCityArmyCreate : Answer<Packet_S2C_WorldCityArmyCreate> {
  u32 armyCreateA{};
  u64 ownerKey{};
  u32 createA{};
  u32 createB{};
  u32 createC{};
  u32 createD{};
  u32 createE{};
  u32 createF{};
  u32 createG{};
  void wire(auto& io) { io(armyCreateA, ownerKey, createA, createB, createC, createD, createE, createF, createG); }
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
  u32 resValue{};
  u32 oldResId{};
  u32 occupyExtra{};
  Str<36> occupantName;
  Str<30> occupantServer;
  void wire(auto& io) {
    io(zoneId, cityId, newResId, guardSeconds, resValue, oldResId, occupyExtra, occupantName, occupantServer);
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
  u32 infoA{};
  u32 infoB{};
  u32 armyNum{};
  u32 commonBaseNum{};
  std::vector<u32> values;
  void wire(auto& io) { io(cityId, zoneId, infoA, infoB, armyNum, commonBaseNum, list16(values, 5)); }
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
  u32 createA{};
  u32 createB{};
  u32 createC{};
  u32 createD{};
  u32 createE{};
  u32 createF{};
  u32 createG{};
  void wire(auto& io) { io(createA, createB, createC, createD, createE, createF, createG); }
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
