/*
 * Declares the red child state as static members of RedChildStore, one copy shared by the whole
 * program. Each record type named below has exactly one member, and one further member is a plain
 * map of numbers. All rows are kept, so a new login of the same player clears nothing, and only a
 * change of player empties the records and the map through their rows. A filled member is
 * therefore no proof that its data came after the latest login.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct Packet_S2C_RedChildAchivements;
struct Packet_S2C_RedChildAskForHelpEvent;
struct Packet_S2C_RedChildBuildingInfo;
struct Packet_S2C_RedChildChooseResult;
struct Packet_S2C_RedChildCityInfo;
struct Packet_S2C_RedChildEnterNextSeason;
struct Packet_S2C_RedChildEventFinish;
struct Packet_S2C_RedChildEventInfo;
struct Packet_S2C_RedChildExploreReturn;
struct Packet_S2C_RedChildGuideReturn;
struct Packet_S2C_RedChildInfoReturn;
struct Packet_S2C_RedChildLowDifficultyEventInfo;
struct Packet_S2C_RedChildOnekeyReturn;
// Policy data sits in two members: s_redchildPolicyInfo holds this record and
// s_redchildPolicyInfoMap maps one i32 to another. The table does not tie them together, so
// writing one leaves the other as it was. In the map, reading an absent key with [] inserts it
// with the value 0; use find to test for a key.
struct Packet_S2C_RedChildPolicyInfo;
struct Packet_S2C_RedChildPolicyReturn;
struct Packet_S2C_RedChildPreviewReturn;
struct Packet_S2C_RedChildSkillChooseReturn;
struct Packet_S2C_RedChildSkillInfo;
struct Packet_S2C_RedChildTreatureReturn;
struct Packet_S2C_RedChildTreatureSkillReturn;
struct Packet_S2C_RedChildUseitemReturn;
}  // namespace Protocol

// clang-format off
#define RED_CHILD_MEMBERS(M) \
  M(s_redchildCityInfo,               {},   kept,  Protocol::Packet_S2C_RedChildCityInfo) \
  M(s_redchildChooseResult,           {},   kept,  Protocol::Packet_S2C_RedChildChooseResult) \
  M(s_redchildExploreReturn,          {},   kept,  Protocol::Packet_S2C_RedChildExploreReturn) \
  M(s_redchildEventFinish,            {},   kept,  Protocol::Packet_S2C_RedChildEventFinish) \
  M(s_redchildBuildingInfo,           {},   kept,  Protocol::Packet_S2C_RedChildBuildingInfo) \
  M(s_redchildLowDifficultyEventInfo, {},   kept,  Protocol::Packet_S2C_RedChildLowDifficultyEventInfo) \
  M(s_redchildAskForHelpEvent,        {},   kept,  Protocol::Packet_S2C_RedChildAskForHelpEvent) \
  M(s_redchildPolicyInfo,             {},   kept,  Protocol::Packet_S2C_RedChildPolicyInfo) \
  M(s_redchildGuideReturn,            {},   kept,  Protocol::Packet_S2C_RedChildGuideReturn) \
  M(s_redchildEnterNextSeason,        {},   kept,  Protocol::Packet_S2C_RedChildEnterNextSeason) \
  M(s_redchildTreatureReturn,         {},   kept,  Protocol::Packet_S2C_RedChildTreatureReturn) \
  M(s_redchildTreatureSkillReturn,    {},   kept,  Protocol::Packet_S2C_RedChildTreatureSkillReturn) \
  M(s_redchildSkillInfo,              {},   kept,  Protocol::Packet_S2C_RedChildSkillInfo) \
  M(s_redchildEventInfo,              {},   kept,  Protocol::Packet_S2C_RedChildEventInfo) \
  M(s_redchildInfoReturn,             {},   kept,  Protocol::Packet_S2C_RedChildInfoReturn) \
  M(s_redchildAchivemetns,            {},   kept,  Protocol::Packet_S2C_RedChildAchivements) \
  M(s_redchildSkillChooseReturn,      {},   kept,  Protocol::Packet_S2C_RedChildSkillChooseReturn) \
  M(s_redchildPolicyReturn,           {},   kept,  Protocol::Packet_S2C_RedChildPolicyReturn) \
  M(s_redchildUseitemReturn,          {},   kept,  Protocol::Packet_S2C_RedChildUseitemReturn) \
  M(s_redchildPreviewReturn,          {},   kept,  Protocol::Packet_S2C_RedChildPreviewReturn) \
  M(s_redchildOnekeyReturn,           {},   kept,  Protocol::Packet_S2C_RedChildOnekeyReturn) \
  M(s_redchildPolicyInfoMap,          {},   kept,  std::map<i32, i32>)
// clang-format on

// The city that a child governs.
struct RedChildStore {
  // A new record type needs a forward declaration above as well as its row, or the Protocol:: name
  // is unknown here. The comma in the last row's type is harmless, as it comes out whole: `static
  // std::map<i32, i32> s_redchildPolicyInfoMap;`.
  RED_CHILD_MEMBERS(DECLARE_MEMBER)
};
