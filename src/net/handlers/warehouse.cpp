// The resource warehouse, the wallet and counted materials.

#include "protocol/warehouse.h"
#include "net/handlers/rows.h"
#include "platform/clock.h"
#include "protocol/exclusive_weapon.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(2949, skill_Card_Info, s_skillCardInfo)
KEEP(2951, materials_deitystones_info, s_MaterialsDeityStonesInfo)
KEEP(3638, accelerate_warehouse_cell, s_accelerateWarehouseCell)
KEEP(3639, unbind_warehouse_cell, s_unbindWarehouseCell)
KEEP(3640, load_resource_warehouse, s_loadResourceWarehouseMsg)
KEEP(3642, get_wallet_reward, s_getWalletReward)
KEEP(4128, use_super_general, s_useSuperGeneral)

FLAG(4129, use_pellet_train)
LAYOUT(4129, Packet_S2C_CrossBattle_UsePellet)

ON_QUIET(2947, materials_Count, Packet_S2C_MaterialsCount) {
  GlobelValue::shipMaterialMap.clear();
  for (const MaterialCount& each : m.materials) GlobelValue::shipMaterialMap[each.materialId] = each.materialCount;
}

KEEP_THEN(3637, load_warehouse_cell_info, s_loadWarehouseCellInfo) {
  m.startTime = clocks::arrival() - m.elapsedSeconds;
}
KEEP_THEN(3641, load_wallet_info, s_loadWalletInfo) { m.walletStartTime = clocks::arrival() - m.walletElapsed; }

KEEP_THEN(3643, get_pellet_num, s_AddPelletNum) {
  constexpr size_t kQuenchStones = 7;
  GlobelValue::s_exWeaponMaterial.quenchStones = m.pelletValues[kQuenchStones];
}

}  // namespace Handlers
