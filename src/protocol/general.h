#pragma once

// The player's generals: the roster, their soldiers, and how they come and go.

#include "protocol/wire.h"

namespace Protocol {

// One general.
struct SGeneralInfo {
  u32 generalId{};
  u16 level{};
  u16 leader{};
  u16 strength{};
  u16 intellect{};
  u32 soldierCount{};
  u32 soldierMax{};
  u32 soldierId1{};
  u32 soldierId2{};
  u32 rebuildSoldierId1{};  // offered by a soldier rebuild, 0 for none
  u32 rebuildSoldierId2{};
  u32 exp{};
  u32 trainLeftSeconds{};  // at `trainStartTime`
  u8 reincarnationTimes{};
  u16 rebirthLevel{};     // the highest level before the next reincarnation
  u32 activeSoldierId{};  // one of the two soldier types
  u8 trainIntensity{};
  u8 trainTimeType{};
  u32 navyLevel{};
  u32 navyExp{};
  u32 navyTrainLeftSeconds{};
  u8 byteA{};
  u8 byteB{};
  u8 byteC{};
  u32 skillId{};
  Str<36> customName;
  u16 woundValue{};                       // in the world city war
  std::array<u32, 4> tavernAttrPoints{};  // of the kinds 7, 29, 27, 28
  std::array<u16, 12> battleAttrs{};
  u8 transferTimes{};  // upgrades of his soldiers
  u32 skillLevel{};
  u32 soldierLimit{};  // set by the player, 0 for none
  i16 superLevel{};    // of a special general; only a real server can confirm that this is its place
  u16 shortC{};
  u32 soldierLock{};
  u32 appointmentMark{};  // not 0 while he holds an appointment
  u32 eliteForceId{};     // that he commands, 0 for none
  u32 currentSkinId{};    // 0 = none
  i64 trainStartTime{};   // device clock, 0 while not training
  i64 navyTrainStartTime{};
  u8 trainFlag{};

  int getTrainLeftTime() const;
  int getTrainNavyLeftTime() const;
  // Notes the present as the start of the trainings that run.
  void stampTraining();

  void wire(auto& io) {
    io(generalId, level, leader, strength, intellect, soldierCount, soldierMax, soldierId1, soldierId2,
       rebuildSoldierId1, rebuildSoldierId2, exp, trainLeftSeconds, reincarnationTimes, rebirthLevel, activeSoldierId,
       trainIntensity, trainTimeType, navyLevel, navyExp, navyTrainLeftSeconds, byteA, byteB, byteC, skillId,
       customName, woundValue, tavernAttrPoints, battleAttrs, transferTimes, skillLevel, soldierLimit, superLevel,
       shortC, soldierLock, appointmentMark, eliteForceId, currentSkinId);
    if (io.reading()) stampTraining();
  }
};

// A part of the roster.
struct Packet_S2C_AllGeneralInfo : Answer<Packet_S2C_AllGeneralInfo, 2207> {
  u8 freeRebuilds{};
  u32 paidRebuilds{};
  u32 breakthroughGold{};  // what the last breakthrough with gold cost
  u32 mainGeneralId{};
  u8 isOver{};  // 1 = more parts follow
  std::vector<SGeneralInfo> generals;
  void wire(auto& io) { io(freeRebuilds, paidRebuilds, breakthroughGold, mainGeneralId, isOver, list8(generals)); }
};

// A general has changed his soldier types.
struct Packet_S2C_TransferRes : Answer<Packet_S2C_TransferRes, 2208> {
  u8 result{};
  u8 transferState{};
  u32 generalId{};
  u32 soldierId1{};
  u32 soldierId2{};
  void wire(auto& io) { io(result, transferState, generalId, soldierId1, soldierId2); }
};

// The soldier types that a rebuild offers.
struct Packet_S2C_RebuildSoldierIds : Answer<Packet_S2C_RebuildSoldierIds, 2209> {
  u32 generalId{};
  u16 rebuildSoldierId1{};
  u16 rebuildSoldierId2{};
  void wire(auto& io) { io(generalId, rebuildSoldierId1, rebuildSoldierId2); }
};

// The offer of a soldier rebuild was taken.
struct Packet_S2C_RebuildRes : Answer<Packet_S2C_RebuildRes, 2210> {
  u32 generalId{};
  u8 result{};
  u16 soldierId1{};
  u16 soldierId2{};
  void wire(auto& io) { io(generalId, result, soldierId1, soldierId2); }
};

// A general was reincarnated.
struct Packet_S2C_ReincarnationRes : Answer<Packet_S2C_ReincarnationRes, 2211> {
  u32 generalId{};
  u8 reincarnationTimes{};
  u16 rebirthLevel{};
  u8 mode{};  // 0 restarts at level 1, 1 and 2 at the former `rebirthLevel`
  void wire(auto& io) { io(generalId, reincarnationTimes, rebirthLevel, mode); }
};

// Several reincarnations were done at once.
struct Packet_S2C_OneKeyReincarnationReturn : Answer<Packet_S2C_OneKeyReincarnationReturn, 2356> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// A general who can be recruited.
struct RecruitEntry {
  u16 generalId{};
  u16 spare{};
  void wire(auto& io) { io(generalId, spare); }
};

// The generals who can be recruited.
struct Packet_S2C_CruiteGeneralIds : Answer<Packet_S2C_CruiteGeneralIds, 2212> {
  std::vector<RecruitEntry> entries;
  void wire(auto& io) { io(list32(entries)); }
};

// A general was recruited.
struct Packet_S2C_CruiteGeneral_Res : Answer<Packet_S2C_CruiteGeneral_Res, 2213> {
  u8 result{};
  u32 generalId{};
  void wire(auto& io) { io(result, generalId); }
};

// A general was dismissed.
struct Packet_S2C_DismissGeneralRes : Answer<Packet_S2C_DismissGeneralRes, 2214> {
  u8 result{};
  u32 generalId{};
  void wire(auto& io) { io(result, generalId); }
};

// One general anew.
struct Packet_S2C_GeneralInfo : Answer<Packet_S2C_GeneralInfo, 2215> {
  u8 kind{};
  SGeneralInfo general;
  void wire(auto& io) { io(kind, general); }
};

// One changed number of a general.
struct GeneralUpdate {
  u32 generalId{};
  u8 updateKind{};
  u32 value{};
  void wire(auto& io) { io(generalId, updateKind, value); }
};

// Changed numbers of generals.
struct Packet_S2C_UpdateGeneralInfo : Answer<Packet_S2C_UpdateGeneralInfo, 2216> {
  std::vector<GeneralUpdate> updates;
  void wire(auto& io) { io(list8(updates)); }
};

// A general has become a higher one.
struct Packet_S2C_GeneralEpiphany : Answer<Packet_S2C_GeneralEpiphany, 2275> {
  u32 generalId{};  // the former id
  u32 mainGeneralId{};
  SGeneralInfo general;
  void wire(auto& io) { io(generalId, mainGeneralId, general); }
};

// A general as the server holds him in memory; only the id means anything here.
struct GeneralImage {
  u32 generalId{};
  Raw<196> rest{};
  void wire(auto& io) { io(generalId, rest); }
};

// An item has turned a general into another.
struct Packet_S2C_RebuildGeneralByItem : Answer<Packet_S2C_RebuildGeneralByItem, 2685> {
  u32 dbId{};
  u32 oldGeneralId{};
  u32 rebuildGeneralValue{};
  GeneralImage generalImage;
  void wire(auto& io) { io(dbId, oldGeneralId, rebuildGeneralValue, generalImage); }
};

// The reinforced soldier types of a general.
struct Packet_S2C_ReinforcedSoldierInfo : Answer<Packet_S2C_ReinforcedSoldierInfo, 2279> {
  u32 generalId{};
  std::string soldiers;  // separated by "|": two ids joined by ","
  void wire(auto& io) { io(generalId, text(soldiers, 1024)); }
};

// A soldier type was reinforced, or set back.
struct Packet_S2C_ReinforcedSoldier : Answer<Packet_S2C_ReinforcedSoldier, 2280> {
  u32 generalId{};
  u32 oldSoldierId{};
  u32 defaultSoldierId{};
  i32 newSoldierId{};  // 0 or less = back to the default
  void wire(auto& io) { io(generalId, oldSoldierId, defaultSoldierId, newSoldierId); }
};

// A general's skill was raised.
struct Packet_S2C_GeneralSkillLevelUp : Answer<Packet_S2C_GeneralSkillLevelUp, 2948> {
  u32 generalId{};
  u32 skillLevel{};
  u8 skillResult{};
  void wire(auto& io) { io(generalId, skillLevel, skillResult); }
};

// The player has limited a general's soldiers.
struct Packet_S2C_GeneralLimitSoldierNum : Answer<Packet_S2C_GeneralLimitSoldierNum, 2950> {
  u32 generalId{};
  u32 soldierLimit{};
  void wire(auto& io) { io(generalId, soldierLimit); }
};

// A general's soldier type was locked or set free.
struct Packet_S2C_GeneralSetSoldierLock : Answer<Packet_S2C_GeneralSetSoldierLock, 4023> {
  u32 generalId{};
  u32 lockValue{};
  u32 unlock{};
  void wire(auto& io) { io(generalId, lockValue, unlock); }
};

// All attributes of a general.
struct Packet_S2C_GeneralAllAttri : Answer<Packet_S2C_GeneralAllAttri, 4024> {
  std::array<f64, 16> attrs{};
  void wire(auto& io) { io(attrs); }
};

// A general was had for tokens.
struct Packet_S2C_TokenExchangeGeneral_Ack : Answer<Packet_S2C_TokenExchangeGeneral_Ack, 4026> {
  u32 generalId{};
  u32 value{};
  void wire(auto& io) { io(generalId, value); }
};

// All generals had for tokens.
struct Packet_S2C_TokenExchangeHistory_Ack : Answer<Packet_S2C_TokenExchangeHistory_Ack, 4028> {
  std::vector<u32> generalIds;
  void wire(auto& io) { io(list16(generalIds)); }
};

// How far one sworn link is.
struct SwornCondition {
  u32 linkId{};
  u32 metCount{};
  void wire(auto& io) { io(linkId, metCount); }
};

// The sworn links of a general.
struct Packet_S2C_SwornConditionInfo : Answer<Packet_S2C_SwornConditionInfo, 2374> {
  u32 generalId{};
  std::vector<SwornCondition> links;
  void wire(auto& io) { io(generalId, list32(links)); }
};

}  // namespace Protocol
