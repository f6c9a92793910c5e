/*
 * Gathers the state of technologies, campaigns, teams against armies and elite stages. The three
 * technology rows, isloadTech, techIdList and techMap, are all renewed by a reset, so the flag
 * does not claim a list that has gone. Most of the campaign and elite packets are kept instead.
 */
#pragma once

#include "state/store/rows.h"

// Held only as a pointer, and a kept one: a reset leaves army pointing at whatever was tapped
// last.
class CCXMLData;

namespace Protocol {
struct NpcMutiBattleTeamInfo;
struct Packet_S2C_AddPassNpcId;
struct Packet_S2C_EliteCardUse;
struct Packet_S2C_EliteCardsInfo;
struct Packet_S2C_EliteInstanceAttack;
struct Packet_S2C_EliteInstanceAutoAttack;
struct Packet_S2C_EliteInstanceInfo;
struct Packet_S2C_EliteInstanceProcess;
struct Packet_S2C_InstanceInfo;
struct Packet_S2C_InstanceNpcGuide;
struct Packet_S2C_InstanceNpcInfp;
struct Packet_S2C_InstanceNpcNum;
struct Packet_S2C_MutiNpcAttackInfo;
struct Packet_S2C_NpcMutiBattlePlayerInfo;
struct Packet_S2C_QueryNpcMutiBattle;
struct Packet_S2C_TechnologyIntersify;
struct TechnologyInfo;
}  // namespace Protocol

// clang-format off
#define CAMPAIGN_MEMBERS(M) \
  M(isloadTech,             {},   fresh, u8) \
  M(isCreateTeam,           {},   kept,  u8) \
  M(army,                   {},   kept,  CCXMLData*) /* the army tapped on the map */ \
  M(createId,               {},   fresh, i32) /* low half of the id of the player's team */ \
  M(techLvlUp,              {},   kept,  Protocol::Packet_S2C_TechnologyIntersify) \
  M(instanceinfo,           {},   kept,  Protocol::Packet_S2C_InstanceInfo) \
  M(passNpcId,              {},   kept,  Protocol::Packet_S2C_AddPassNpcId) \
  M(npcInfo,                {},   kept,  Protocol::Packet_S2C_InstanceNpcInfp) \
  M(instanceNpcGuide,       {},   kept,  Protocol::Packet_S2C_InstanceNpcGuide) \
  M(battlePlayerInfo,       {},   kept,  Protocol::Packet_S2C_NpcMutiBattlePlayerInfo) \
  M(techIdList,             {},   fresh, std::vector<u32>) \
  M(techMap,                {},   freed, std::map<u32, Protocol::TechnologyInfo*>) \
  M(isPassCampagin,         {},   kept,  std::map<i32, bool>) /* by campaign id */ \
  M(teamInfoList,           {},   fresh, std::list<Protocol::NpcMutiBattleTeamInfo>) \
  M(s_getInstanceNpcNum,    {},   kept,  Protocol::Packet_S2C_InstanceNpcNum) \
  M(m_queryNpcMutiBattle,   {},   kept,  Protocol::Packet_S2C_QueryNpcMutiBattle) \
  M(m_mutiNpcAttackInfo,    {},   kept,  Protocol::Packet_S2C_MutiNpcAttackInfo) \
  M(s_eliteInstanceInfo,    {},   only(it.clearedFlag = 0), Protocol::Packet_S2C_EliteInstanceInfo) \
  M(s_eliteInstaceInfo_id1, {},   kept,  Protocol::Packet_S2C_EliteInstanceInfo) \
  M(s_eliteInstaceInfo_id2, {},   kept,  Protocol::Packet_S2C_EliteInstanceInfo) \
  M(s_eliteInstaceInfo_id3, {},   kept,  Protocol::Packet_S2C_EliteInstanceInfo) \
  M(s_eliteInstaceInfo_id4, {},   kept,  Protocol::Packet_S2C_EliteInstanceInfo) \
  M(s_eliteInstaceInfo_id5, {},   kept,  Protocol::Packet_S2C_EliteInstanceInfo) \
  M(s_eliteCardsInfo,       {},   kept,  Protocol::Packet_S2C_EliteCardsInfo) \
  M(s_eliteInstacenProcess, {},   kept,  Protocol::Packet_S2C_EliteInstanceProcess) \
  M(s_eliteAttckRes,        {},   kept,  Protocol::Packet_S2C_EliteInstanceAttack) \
  M(s_eliteCardUse,         {},   kept,  Protocol::Packet_S2C_EliteCardUse) \
  M(s_eliteAutoAttack,      {},   kept,  Protocol::Packet_S2C_EliteInstanceAutoAttack) \
  M(s_eliteInstanceInfos,   {},   kept,  std::map<i32, Protocol::Packet_S2C_EliteInstanceInfo>) /* by id, 1 to 5 */
// clang-format on

// Technologies, campaigns and elite stages.
struct CampaignStore {
  // techMap is marked freed because its values are raw pointers. s_eliteInstanceInfo is reset by
  // clearing clearedFlag alone; its other fields survive. The five numbered slots and
  // s_eliteInstanceInfos hold separate packets by value, so a change to the packet for id 3 in one
  // place does not show in the other. createId is only the low half of a team id: ids 0x100000005
  // and 0x200000005 would both give 5, so a match is not proof of the same team.
  CAMPAIGN_MEMBERS(DECLARE_MEMBER)
};
