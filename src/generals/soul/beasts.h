#pragma once

#include "engine/geometry.h"
#include "protocol/general_soul.h"

namespace generals {

// A soul beast. Tags, pictures and answers each have an order of their own, so all that differs stands in one row.
struct Beast {
  using Info = Protocol::Packet_S2C_GeneralSoulInfo;
  using Outcome = Protocol::Packet_S2C_GeneralSoulEquipInfo;

  int tag;  // also its ident in the table
  const char *prefix, *animationPrefix, *name, *picture;
  Vec place;
  const char* sign;
  bool percent;
  bool inSums;  // of what a reset has brought
  int resetCode;
  int stepATag;  // of the first half of a level-up; the second half has the next tag
  i32 Info::*experience;
  u32 Outcome::*gain;

  // Its keys in the page's state.
  std::string key(const char* suffix) const { return std::string(prefix) + suffix; }
  std::string lastLevelKey() const { return "last_" + key("_level"); }
  std::string shownLevelKey() const { return std::string("anim_") + animationPrefix + "_begin"; }

  std::string bonusText(const std::string& value) const { return sign + value + (percent ? "%" : ""); }
};

// clang-format off
inline constexpr Beast kBeasts[] = {
    {1, "qing_long", "qinglong", "generalsoul.text8",  "xwh001", {468, 303}, "+", true,  true,  18, 3,
     &Beast::Info::dragonExp,   &Beast::Outcome::dragonValue},
    {2, "bai_hu",    "baihu",    "generalsoul.text10", "xwh003", {692, 303}, "+", false, true,  20, 7,
     &Beast::Info::tigerExp,    &Beast::Outcome::tigerValue},
    {3, "zhu_que",   "zhuque",   "generalsoul.text9",  "xwh002", {580, 393}, "+", false, true,  21, 5,
     &Beast::Info::suzakuExp,   &Beast::Outcome::suzakuValue},
    {4, "xuan_wu",   "xuanwu",   "generalsoul.text11", "xwh004", {510, 187}, "-", true,  true,  19, 9,
     &Beast::Info::basalticExp, &Beast::Outcome::basalticValue},
    {5, "kun_peng",  "kunpeng",  "generalsoul.text23", "xwh005", {650, 187}, "+", false, false, 54, 11,
     &Beast::Info::rocExp,      &Beast::Outcome::rocValue},
};
// clang-format on

inline constexpr int kBeastCount = std::size(kBeasts);
inline constexpr int kResetAll = 0, kNoReset = -1;  // beside the beasts' own reset codes

// Null for any other number.
constexpr const Beast* beastOf(int tag) { return tag >= 1 && tag <= kBeastCount ? &kBeasts[tag - 1] : nullptr; }

}  // namespace generals
