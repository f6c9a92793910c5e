// The resource warehouse, the wallet and counted materials.

#include "protocol/warehouse.h"
#include "net/handlers/rows.h"
#include "platform/clock.h"
#include "protocol/character.h"
#include "protocol/exclusive_weapon.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(skill_Card_Info, s_skillCardInfo)
KEEP(materials_deitystones_info, s_MaterialsDeityStonesInfo)
KEEP(accelerate_warehouse_cell, s_accelerateWarehouseCell)
KEEP_THEN(unbind_warehouse_cell, s_unbindWarehouseCell) { ++GlobelValue::charInfo.bagCapacity; }
KEEP(load_resource_warehouse, s_loadResourceWarehouseMsg)
KEEP(get_wallet_reward, s_getWalletReward)
KEEP(use_super_general, s_useSuperGeneral)

FLAG(Packet_S2C_CrossBattle_UsePellet::kId, use_pellet_train)
LAYOUT(Packet_S2C_CrossBattle_UsePellet)

ON_QUIET(materials_Count, Packet_S2C_MaterialsCount) {
  GlobelValue::shipMaterialMap.clear();
  for (const MaterialCount& each : m.materials) GlobelValue::shipMaterialMap[each.materialId] = each.materialCount;
}

KEEP_THEN(load_warehouse_cell_info, s_loadWarehouseCellInfo) { m.startTime = clocks::arrival() - m.elapsedSeconds; }
KEEP_THEN(load_wallet_info, s_loadWalletInfo) { m.walletStartTime = clocks::arrival() - m.walletElapsed; }

KEEP_THEN(get_pellet_num, s_AddPelletNum) {
  constexpr size_t kQuenchStones = 7;
  GlobelValue::s_exWeaponMaterial.quenchStones = m.pelletValues[kQuenchStones];
}

}  // namespace Handlers
