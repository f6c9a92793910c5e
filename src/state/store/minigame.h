/*
 * Collects the state of several small games into MinigameStore, generated from one row list. Each
 * game has its own run of rows: packets held by value, then the flags, totals and reward tables
 * that go with them. Packet rows are marked kept, whereas the hunting totals, the jar records and
 * some reward lists are marked fresh. The two kinds therefore do not follow the same policy even
 * within one game, and code that relies on a total and a packet together must allow for that.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// Kept in spinRotaryDraw, apart from the load packet in spinRotaryDrawLoad, so storing a draw does
// not overwrite what was loaded.
struct Packet_S2C_ActivityRotaryDraw;
struct Packet_S2C_ActivityRotaryDrawLoad;
struct Packet_S2C_ArriveStage;
struct Packet_S2C_ArriveTerminal;
struct Packet_S2C_BattleRes;
struct Packet_S2C_BuyHotel;
struct Packet_S2C_EnterTravelWorld;
struct Packet_S2C_ForceFoward;
struct Packet_S2C_Gamble;
struct Packet_S2C_GetAnimalReward;
// The four hunting packets are kept, while huntingMoney, huntingZG, huntingJL and animalIds are
// fresh. The totals are i64, so sums above 2147483647 still fit; copying one into an i32 would
// lose that range.
struct Packet_S2C_HuntingCountInfo;
struct Packet_S2C_HuntingExp;
struct Packet_S2C_HuntingFinish;
struct Packet_S2C_HuntingSelectHunter;
struct Packet_S2C_MeetAdventrue;
struct Packet_S2C_MeetBuff;
struct Packet_S2C_MeetRewardOrder;
struct Packet_S2C_MeetTreasure;
struct Packet_S2C_PayTaxes;
struct Packet_S2C_PlayDice;
struct Packet_S2C_PlayJarBomb;
struct Packet_S2C_PlayJarHit;
struct Packet_S2C_PlayJarInfo;
struct Packet_S2C_PlayJarReset;
struct Packet_S2C_RedPacketsGrab;
// The three red packet members work beside s_redPacketsConfigInfo, a map from an i32 to a list of
// numbers. Indexing that map with an unknown key adds an empty list, and reading element 0 of it
// is then out of range, so check the key with find first.
struct Packet_S2C_RedPacketsInfo;
struct Packet_S2C_RedPacketsRewardInfo;
struct Packet_S2C_TravelBlackShopMsg;
struct Packet_S2C_TravelBuyTimes;
// Two rows share this type: s_travelChangeOwner and s_travel_giveup_blackinn. They are separate
// objects, so filling one leaves the other as it was. The similarly named
// s_is_travel_giveup_blackinn is a u8 flag, not a packet.
struct Packet_S2C_TravelChangeOwner;
struct Packet_S2C_WinGamble;
// jarRecords and myJarRecords are two lists of this type holding their own elements by value, so a
// record wanted in both has to be added to each. Both rows are fresh, so they are treated alike.
struct PlayJarRecord;
}  // namespace Protocol

// clang-format off
#define MINIGAME_MEMBERS(M) \
  M(huntingMoney,                {},   fresh, i64) \
  M(huntingZG,                   {},   fresh, i64) /* merit won */ \
  M(huntingJL,                   {},   fresh, i64) /* orders won */ \
  M(huntingCountInfo,            {},   kept,  Protocol::Packet_S2C_HuntingCountInfo) \
  M(huntingExp,                  {},   kept,  Protocol::Packet_S2C_HuntingExp) \
  M(huntingFinished,             {},   kept,  Protocol::Packet_S2C_HuntingFinish) \
  M(huntinghunterid,             {},   kept,  Protocol::Packet_S2C_HuntingSelectHunter) \
  M(animalIds,                   {},   fresh, std::list<i32>) \
  M(isHaveRewardSpinBox,         {},   kept,  u8) \
  M(s_isInLucyDialog,            {},   kept,  u8) \
  M(s_isAutoOpenBox,             {},   kept,  u8) \
  M(s_isAutoOpenSevenBox,        {},   kept,  u8) \
  M(s_showOpenBoxReward,         {},   kept,  u8) \
  M(costlimit,                   {},   kept,  i32) \
  M(costgolden,                  {},   kept,  i32) \
  M(costgoldenincrease,          {},   kept,  i32) \
  M(spinWinRotate,               {},   kept,  i32) /* angle of the last slot won */ \
  M(s_autoOpenBoxTimes,          {},   kept,  i32) \
  M(spinRotaryDrawLoad,          {},   kept,  Protocol::Packet_S2C_ActivityRotaryDrawLoad) \
  M(spinRotaryDraw,              {},   kept,  Protocol::Packet_S2C_ActivityRotaryDraw) \
  M(spinReward,                  {},   kept,  std::vector<std::vector<std::string>>) \
  M(spinExpendNum,               {},   kept,  std::vector<std::vector<std::string>>) \
  M(spinPayNum,                  {},   kept,  std::vector<std::vector<std::string>>) \
  M(s_getRewardExt,              {},   fresh, std::vector<std::string>) \
  M(spinRewardTextVector,        {},   fresh, std::vector<std::vector<std::string>>) \
  M(saveReword,                  {},   fresh, std::vector<std::vector<std::string>>) \
  M(s_sevenSpinReward,           {},   kept,  std::vector<std::vector<std::vector<std::string>>>) \
  M(spinStartTime,               {},   kept,  i64) \
  M(spinEndTime,                 {},   kept,  i64) \
  M(s_is_travel_giveup_blackinn, {},   kept,  u8) \
  M(s_travelPlayDice,            {},   kept,  Protocol::Packet_S2C_PlayDice) \
  M(s_enterTravelWorld,          {},   kept,  Protocol::Packet_S2C_EnterTravelWorld) \
  M(s_payTaxes,                  {},   kept,  Protocol::Packet_S2C_PayTaxes) \
  M(s_arriveTerminal,            {},   kept,  Protocol::Packet_S2C_ArriveTerminal) \
  M(s_meetBuff,                  {},   kept,  Protocol::Packet_S2C_MeetBuff) \
  M(s_arriveStage,               {},   kept,  Protocol::Packet_S2C_ArriveStage) \
  M(s_meetRewardOrder,           {},   kept,  Protocol::Packet_S2C_MeetRewardOrder) \
  M(s_meetTreasure,              {},   kept,  Protocol::Packet_S2C_MeetTreasure) \
  M(s_gamble,                    {},   kept,  Protocol::Packet_S2C_Gamble) \
  M(s_forceFoward,               {},   kept,  Protocol::Packet_S2C_ForceFoward) \
  M(s_winGamble,                 {},   kept,  Protocol::Packet_S2C_WinGamble) \
  M(s_meetAdventrue,             {},   kept,  Protocol::Packet_S2C_MeetAdventrue) \
  M(s_buyHotel,                  {},   kept,  Protocol::Packet_S2C_BuyHotel) \
  M(s_travelBlackShopMsg,        {},   kept,  Protocol::Packet_S2C_TravelBlackShopMsg) \
  M(s_travelBuyTimes,            {},   kept,  Protocol::Packet_S2C_TravelBuyTimes) \
  M(s_travelChangeOwner,         {},   kept,  Protocol::Packet_S2C_TravelChangeOwner) \
  M(s_travel_giveup_blackinn,    {},   kept,  Protocol::Packet_S2C_TravelChangeOwner) \
  M(s_battleRes,                 {},   kept,  Protocol::Packet_S2C_BattleRes) \
  M(s_getAnimalReward,           {},   kept,  Protocol::Packet_S2C_GetAnimalReward) \
  M(jarInfo,                     {},   kept,  Protocol::Packet_S2C_PlayJarInfo) \
  M(jarHit,                      {},   kept,  Protocol::Packet_S2C_PlayJarHit) \
  M(jarRecords,                  {},   fresh, std::list<Protocol::PlayJarRecord>) \
  M(myJarRecords,                {},   fresh, std::list<Protocol::PlayJarRecord>) \
  M(s_playJarBomb,               {},   kept,  Protocol::Packet_S2C_PlayJarBomb) \
  M(s_playJarReset,              {},   kept,  Protocol::Packet_S2C_PlayJarReset) \
  M(s_redPacketsInfo,            {},   kept,  Protocol::Packet_S2C_RedPacketsInfo) \
  M(s_redPacketsGrab,            {},   kept,  Protocol::Packet_S2C_RedPacketsGrab) \
  M(s_redPacketsRewardInfo,      {},   kept,  Protocol::Packet_S2C_RedPacketsRewardInfo) \
  M(s_redPacketsConfigInfo,      {},   kept,  std::map<i32, std::vector<i32>>)
// clang-format on

// Wheels, lucky boxes, hunting, jars, red packets and the travel game.
struct MinigameStore {
  // The reward tables differ in depth. spinReward[0][1] is a string, but s_sevenSpinReward[0][1]
  // is still a list of strings and needs a third index. Inner lists may have different lengths, so
  // each level needs its own size check before it is indexed.
  MINIGAME_MEMBERS(DECLARE_MEMBER)
};
