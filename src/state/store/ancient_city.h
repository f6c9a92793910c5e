/*
 * Holds the answers about the ancient city, one slot for each kind of packet, next to a flag for
 * the secret room. The rows of ANCIENT_CITY_MEMBERS become the members of AncientCityStore and are
 * used again through ALL_MEMBERS. All of them start from {} and are marked kept, so a reset leaves
 * the last answers in place, and code that needs current data cannot take a filled slot as proof
 * that it belongs to the present session.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// Each of these packets is the type of exactly one row below. A new answer therefore takes two
// edits, the declaration here and its row, and a third for the include in all_members.h if its
// protocol header is not there yet.
struct Packet_S2C_AncientCityBattleRes;
struct Packet_S2C_AncientCityBuyTimes;
struct Packet_S2C_AncientCityChangeReward;
struct Packet_S2C_AncientCityExchange;
struct Packet_S2C_AncientCityFindReward;
struct Packet_S2C_AncientCityGetReward;
struct Packet_S2C_AncientCityInspire;
struct Packet_S2C_AncientCityMeetMerchant;
struct Packet_S2C_AncientCityMeetNpc;
struct Packet_S2C_AncientCityMeetPlayer;
struct Packet_S2C_AncientCityMeetSecretRoom;
struct Packet_S2C_AncientCityMeetTreasure;
struct Packet_S2C_AncientCityMove;
struct Packet_S2C_AncientCityQuestTimes;
struct Packet_S2C_DetourAncientCity;
struct Packet_S2C_EnterAncientCity;
struct Packet_S2C_EnterAncientCityScene;
struct Packet_S2C_GetFirstPassReward;
struct Packet_S2C_GetLoseJade;
struct Packet_S2C_LookUpAncientCityGuide;
struct Packet_S2C_RepairSecretRoom;
}  // namespace Protocol

// clang-format off
#define ANCIENT_CITY_MEMBERS(M) \
  M(s_isHasSecretRoom,           {},   kept,  u8) \
  M(s_enterAncientCity,          {},   kept,  Protocol::Packet_S2C_EnterAncientCity) \
  M(s_enterAncientCityScene,     {},   kept,  Protocol::Packet_S2C_EnterAncientCityScene) \
  M(s_ancientCityMove,           {},   kept,  Protocol::Packet_S2C_AncientCityMove) \
  M(s_detourAncientCity,         {},   kept,  Protocol::Packet_S2C_DetourAncientCity) \
  M(s_lookUpAncientCityGuide,    {},   kept,  Protocol::Packet_S2C_LookUpAncientCityGuide) \
  M(s_ancientCityGetReward,      {},   kept,  Protocol::Packet_S2C_AncientCityGetReward) \
  M(s_ancientCityInspire,        {},   kept,  Protocol::Packet_S2C_AncientCityInspire) \
  M(s_ancientCityMeetNpc,        {},   kept,  Protocol::Packet_S2C_AncientCityMeetNpc) \
  M(s_ancientCityMeetPlayer,     {},   kept,  Protocol::Packet_S2C_AncientCityMeetPlayer) \
  M(s_ancientCityMeetMerchant,   {},   kept,  Protocol::Packet_S2C_AncientCityMeetMerchant) \
  M(s_ancientCityMeetTreasure,   {},   kept,  Protocol::Packet_S2C_AncientCityMeetTreasure) \
  M(s_ancientCityMeetSecretRoom, {},   kept,  Protocol::Packet_S2C_AncientCityMeetSecretRoom) \
  M(s_ancientCityFindReward,     {},   kept,  Protocol::Packet_S2C_AncientCityFindReward) \
  M(s_ancientCityExchange,       {},   kept,  Protocol::Packet_S2C_AncientCityExchange) \
  M(s_ancientCityBattleRes,      {},   kept,  Protocol::Packet_S2C_AncientCityBattleRes) \
  M(s_repairSecretRoom,          {},   kept,  Protocol::Packet_S2C_RepairSecretRoom) \
  M(s_ancientCityQuestTimes,     {},   kept,  Protocol::Packet_S2C_AncientCityQuestTimes) \
  M(s_getFirstPassReward,        {},   kept,  Protocol::Packet_S2C_GetFirstPassReward) \
  M(s_getLoseJade,               {},   kept,  Protocol::Packet_S2C_GetLoseJade) \
  M(s_ancientCityBuyTimes,       {},   kept,  Protocol::Packet_S2C_AncientCityBuyTimes) \
  M(s_ancientCityChangeReward,   {},   kept,  Protocol::Packet_S2C_AncientCityChangeReward)
// clang-format on

struct AncientCityStore {
  // A slot has room for one packet, so a second answer of the same kind replaces the first, and a
  // screen that needs both has to copy the earlier one. Since these are static members, there is
  // one set for the whole program, not one for each AncientCityStore object.
  ANCIENT_CITY_MEMBERS(DECLARE_MEMBER)
};
