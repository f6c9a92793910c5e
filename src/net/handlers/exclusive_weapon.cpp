// Exclusive weapons and their materials.

#include "protocol/exclusive_weapon.h"
#include "config/lookups/equipment_lookups.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr u32 kMaterialsAnswer = Packet_S2C_ExclusvieWeaponResourseNew::kId;

void announce(const char* key, u32 drawingId, const char* nameColour) {
  const std::string name = EquipmentLookups::getExclusiveWeaponInfo(static_cast<int>(drawingId)).text("name");
  events::post(events::kRowToast, events::RowToast{gameText(key), "*1", name, "0x48ff00", nameColour});
}

}  // namespace

KEEP(exWeaponInfo, s_exWeaponInfo)

EMPTY(Packet_S2C_AppointExWeapon_General::kId, appointWeaponGeneral)
LAYOUT(Packet_S2C_AppointExWeapon_General)

ON_QUIET(appointExWeapon, Packet_S2C_AppointExWeapon) {
  for (const AppointExWeaponInfo& line : m.appointments) events::post(events::kWeaponAppointed, line);
}

ON_QUIET(exWeaponRes, Packet_S2C_ExclusvieWeaponResourseNew) {
  // No message marks the first part: it is the one that comes on a whole list.
  auto& list = GlobelValue::s_exWeaponMaterial;
  if (list.materials.size() == list.materialCount) list.materials.clear(), list.materialCount = 0;
  list.materials.insert(list.materials.end(), m.materials.begin(), m.materials.end());
}

ON_QUIET(exWeaponResEnd, Packet_S2C_ExclusvieWeaponResourseEnd) {
  GlobelValue::s_exWeaponMaterial.quenchStones = m.quenchStones;
  GlobelValue::s_exWeaponMaterial.materialCount = static_cast<u16>(GlobelValue::s_exWeaponMaterial.materials.size());
  raiseFlag(kMaterialsAnswer);
}

ON(exWeaponCompose, Packet_S2C_ExclusvieWeaponCompose) {
  if (m.result != 0) announce("exWeapon.text40", m.drawingId, "0xf2c200");
}

ON(exWeaponDecompose, Packet_S2C_ExclusvieWeaponDecompose) {
  if (m.result != 0) announce("exWeapon.text34", m.drawingId, "0x9900ff");
}

ON_QUIET(exWeaponUpgrade, Packet_S2C_ExclusvieWeaponUpgrade) {
  if (m.result != 0) {
    auto& weapons = GlobelValue::s_exWeaponInfo.weapons;
    exclusiveWeaponInfo* weapon = findBy(weapons, &exclusiveWeaponInfo::generalId, m.generalId);
    if (!weapon) weapon = &weapons.emplace_back(exclusiveWeaponInfo{.generalId = m.generalId});
    weapon->rank = m.rank;
    weapon->stage = m.stage;
  }
  events::post(events::kWeaponUpgraded, m);
}

ON(generalSetWeapon, Packet_S2C_GeneralSetWeapon) {
  for (exclusiveWeaponInfo& weapon : GlobelValue::s_exWeaponInfo.weapons) {
    if (weapon.generalId != m.generalId) continue;
    weapon.skillId1 = m.skillIds.empty() ? 0 : m.skillIds.front();
    weapon.skillId2 = m.skillIds.size() < 2 ? 0 : m.skillIds.back();
  }
}

}  // namespace Handlers
