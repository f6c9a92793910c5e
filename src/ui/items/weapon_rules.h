#pragma once

#include "config/xml_data.h"
#include "protocol/exclusive_weapon.h"

// A general's exclusive weapon is quenched from stage to stage, and after the last broken through to the next rank.
struct WeaponStep {
  static constexpr int kLastStage = 9, kLastRank = 10;

  int rank = 0, stage = 0;

  bool needsBreak() const { return stage >= kLastStage; }
  bool isHighest() const { return needsBreak() && rank >= kLastRank; }
  WeaponStep next() const;
  WeaponStep previous() const { return stage == 0 ? WeaponStep{rank - 1, kLastStage} : WeaponStep{rank, stage - 1}; }
  bool operator==(const WeaponStep&) const = default;
  bool operator<(const WeaponStep& other) const { return std::tie(rank, stage) < std::tie(other.rank, other.stage); }
};

struct WeaponSkill {
  WeaponStep unlock;
  int slot = 0;  // 1 or 2
  int skillId = 0;
  std::string icon;

  bool lockedAt(WeaponStep step) const { return step < unlock; }
};

namespace weapon {

inline constexpr int kUniversalDrawing = 2;  // stands in for any weapon's own

const Protocol::exclusiveWeaponInfo* owned(int generalId);  // null until it is activated
std::optional<WeaponStep> stepOf(int generalId);            // likewise
Protocol::exclusiveWeaponObject* stock(int drawingId);      // null for none; gone with the next reload
i64 drawingsOwned(int drawingId);
i64 stonesOwned();
std::string drawingName(int drawingId);
std::string folderOf(int weaponNumber);  // of its pictures, with the closing slash
std::string twoDigits(int number);

std::vector<WeaponSkill> skillsOf(XmlRecord weapon);
// The first two skills, each giving way to the later ones of its slot that `reached` has unlocked.
std::vector<WeaponSkill> slotsAt(XmlRecord weapon, std::optional<WeaponStep> reached);
// The skill that a slot holds, then those still to come.
std::vector<WeaponSkill> outlookOf(XmlRecord weapon, int slot, std::optional<WeaponStep> reached);

}  // namespace weapon
