#pragma once

// The player's own character: talents, experience, portraits and titles.

#include "protocol/wire.h"

namespace Protocol {

// One talent of the master.
struct MasterSkillInfo {
  u8 skillKind{};
  u16 skillType{};   // "effectType" of the master skill table
  u16 skillCount{};  // points put into it
  void wire(auto& io) { io(skillKind, skillType, skillCount); }
};

// The master's level and talents.
struct Packet_S2C_LoadMasterInfo : Answer<Packet_S2C_LoadMasterInfo, 3697> {
  u16 infoValue{};  // first figure of the player page
  u16 level{};
  u32 exp{};
  u16 openPages{};
  u16 attackPoints{};  // points left on each talent page, from here on
  u16 defensePoints{};
  u16 economyPoints{};
  u16 universalPoints{};
  u16 strategyPoints{};
  std::vector<MasterSkillInfo> skills;
  void wire(auto& io) {
    io(infoValue, level, exp, openPages, attackPoints, defensePoints, economyPoints, universalPoints, strategyPoints,
       list16(skills));
  }
  // Pages count from 1 to 5.
  u16& pointsLeft(int page) {
    return *std::array{&attackPoints, &defensePoints, &economyPoints, &universalPoints, &strategyPoints}.at(page - 1);
  }
};

// A point was put into a talent.
struct Packet_S2C_AllocMasterSkill : Answer<Packet_S2C_AllocMasterSkill, 3698> {
  u8 skillKind{};
  u16 skillType{};
  u16 skillCount{};
  u16 leftPoints{};  // 0 hides the add buttons
  void wire(auto& io) { io(skillKind, skillType, skillCount, leftPoints); }
};

// The talents were reset.
struct Packet_S2C_ResetSkill : Answer<Packet_S2C_ResetSkill, 3699> {
  u8 result{};
  u16 points{};
  void wire(auto& io) { io(result, points); }
};

// The master's level and experience.
struct Packet_S2C_LoadMasterExp : Answer<Packet_S2C_LoadMasterExp, 3700> {
  u16 level{};
  u32 exp{};
  void wire(auto& io) { io(level, exp); }
};

// Talents outside the five pages.
struct Packet_S2C_LoadMasterOtherSkill : Answer<Packet_S2C_LoadMasterOtherSkill, 3701> {
  u16 otherSkill1{};
  u16 otherSkill2{};
  u16 otherSkill3{};
  void wire(auto& io) { io(otherSkill1, otherSkill2, otherSkill3); }
};

// How often military orders were bought.
struct Packet_S2C_SendBuyMilitoryOrderTimes : Answer<Packet_S2C_SendBuyMilitoryOrderTimes, 3702> {
  u16 buyTimes{};
  void wire(auto& io) { io(buyTimes); }
};

// The portraits to choose from.
struct Packet_S2C_LoadMasterHeadPortrait : Answer<Packet_S2C_LoadMasterHeadPortrait, 3703> {
  std::vector<u16> headIds;
  void wire(auto& io) { io(list16(headIds)); }
};

// The portrait now worn.
struct Packet_S2C_SendMasterImg : Answer<Packet_S2C_SendMasterImg, 3704> {
  u16 headType{};  // 1 and 2 master head (ids 27 to 29) or general, 7 general skin, else master head
  u16 headId{};    // 0 is the default head 27
  void wire(auto& io) { io(headType, headId); }
};

// The master's titles.
struct Packet_S2C_MasterTitleInfo : Answer<Packet_S2C_MasterTitleInfo, 3705> {
  u32 selectedTitle{};  // row 1 to 3
  u32 titleGrade1{};
  u32 titleGrade2{};
  u32 titleRank{};
  void wire(auto& io) { io(selectedTitle, titleGrade1, titleGrade2, titleRank); }
};

// A portrait was bought.
struct Packet_S2C_MasterImgBuy : Answer<Packet_S2C_MasterImgBuy, 3706> {
  u32 headId{};
  void wire(auto& io) { io(headId); }
};

// All bought portraits.
struct Packet_S2C_MasterImgBuyList : Answer<Packet_S2C_MasterImgBuyList, 3707> {
  std::vector<u32> headIds;
  void wire(auto& io) { io(list32(headIds)); }
};

// The chosen strategy skill.
struct Packet_S2C_MasterSelectTaolueSkill : Answer<Packet_S2C_MasterSelectTaolueSkill, 3708> {
  u32 strategySkill{};
  void wire(auto& io) { io(strategySkill); }
};

// An avatar chest was opened.
struct Packet_S2C_MasterHeadpicChestUse : Answer<Packet_S2C_MasterHeadpicChestUse, 3709> {
  u32 result{};  // 0 when nothing happened
  i32 entry{};   // -1 = sold
  i32 headId{};  // -1 for none
  void wire(auto& io) { io(result, entry, headId); }
};

// The portraits won from chests.
struct Packet_S2C_MasterHeadpicChestList : Answer<Packet_S2C_MasterHeadpicChestList, 3710> {
  std::vector<u32> headIds;
  void wire(auto& io) { io(list32(headIds)); }
};

// The general skins owned.
struct Packet_S2C_MasterExtraGeneralSkinList : Answer<Packet_S2C_MasterExtraGeneralSkinList, 3711> {
  std::vector<u32> skinIds;
  void wire(auto& io) { io(list32(skinIds)); }
};

}  // namespace Protocol
