#include "ui/items/weapon_rules.h"

#include "config/lookups/equipment_lookups.h"
#include "config/texts.h"
#include "state/containers.h"
#include "state/globel_value.h"

using namespace Protocol;

WeaponStep WeaponStep::next() const {
  if (!needsBreak()) return {rank, stage + 1};
  return isHighest() ? *this : WeaponStep{rank + 1, 0};
}

namespace weapon {

const exclusiveWeaponInfo* owned(int generalId) {
  return findBy(GlobelValue::s_exWeaponInfo.weapons, &exclusiveWeaponInfo::generalId, u32(generalId));
}

std::optional<WeaponStep> stepOf(int generalId) {
  const exclusiveWeaponInfo* own = owned(generalId);
  return own ? std::optional(WeaponStep{i16(own->rank), i16(own->stage)}) : std::nullopt;
}

exclusiveWeaponObject* stock(int drawingId) {
  return findBy(GlobelValue::s_exWeaponMaterial.materials, &exclusiveWeaponObject::materialId, u32(drawingId));
}

i64 drawingsOwned(int drawingId) {
  const exclusiveWeaponObject* entry = stock(drawingId);
  return entry ? entry->materialCount : 0;
}

i64 stonesOwned() { return GlobelValue::s_exWeaponMaterial.quenchStones; }

std::string drawingName(int drawingId) { return EquipmentLookups::getExclusiveWeaponInfo(drawingId).text("name"); }

std::string twoDigits(int number) { return (number >= 0 && number < 10 ? "0" : "") + std::to_string(number); }

std::string folderOf(int weaponNumber) { return "Image/ExWeapon/SB0" + twoDigits(weaponNumber) + "/"; }

std::vector<WeaponSkill> skillsOf(XmlRecord weapon) {
  std::vector<WeaponSkill> skills;
  for (XmlRecord rank : weapon.children("Rank")) {
    const XmlRecord skill = rank.children().first();
    if (skill.integer("skillPos") == 0) continue;
    std::string icon = skill.text("skillIcon");
    TextTools::replaceStr(icon, "jpg", "png");
    skills.push_back(
        {{rank.ident(), skill.ident()}, skill.integer("skillPos"), skill.integer("skillId"), "Image/ExWeapon/" + icon});
  }
  return skills;
}

std::vector<WeaponSkill> slotsAt(XmlRecord weapon, std::optional<WeaponStep> reached) {
  std::vector<WeaponSkill> slots;
  for (const WeaponSkill& skill : skillsOf(weapon)) {
    if (slots.size() < 2) {
      slots.push_back(skill);
    } else if (reached && !skill.lockedAt(*reached) && (skill.slot == 1 || skill.slot == 2)) {
      slots[skill.slot - 1] = skill;
    }
  }
  return slots;
}

std::vector<WeaponSkill> outlookOf(XmlRecord weapon, int slot, std::optional<WeaponStep> reached) {
  std::vector<WeaponSkill> entries;
  for (const WeaponSkill& skill : skillsOf(weapon)) {
    if (skill.slot != slot) continue;
    if (!entries.empty() && reached && !skill.lockedAt(*reached)) {
      entries.front() = skill;
    } else {
      entries.push_back(skill);
    }
  }
  return entries;
}

}  // namespace weapon
