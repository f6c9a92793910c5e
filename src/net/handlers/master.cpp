#include "protocol/master.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(3697, master_load_all_info, s_loadMasterInfo)
KEEP(3698, master_alloc_skill, s_allocMasterSkill)
KEEP(3699, master_reset_skill, s_resetSkill)
KEEP(3701, load_master_other_skill, s_loadMasterOtherSkill)
KEEP(3702, send_buy_militory_order_times, s_sendBuyMilitoryOrderTimes)
KEEP(3703, load_master_head_portrait, s_loadMasterHeadPortrait)
KEEP(3705, master_title_info, s_masterTitleInfo)
KEEP(3706, master_buy_head_portrait, s_masterbuyheadportrait)
KEEP(3707, master_head_portrait_bought, s_maseterheadportraitbought)
KEEP(3708, master_select_taolue_skill, s_allocTaolvSkill)
KEEP(3709, master_headpic_chest_use, s_masterHeadpicChestUse)
KEEP(3710, master_headpic_chest_list, s_masterHeadpicChestList)
KEEP(3711, master_extra_general_skin_list, s_masterExtraGeneralSkinList)

KEEP_THEN(3704, send_master_img, s_sendMasterImg) { GlobelValue::s_changeMasterHead = true; }

ON(3700, master_load_exp, Packet_S2C_LoadMasterExp) {
  // The first message after the login only tells where the master stands: no level was gained.
  const bool first = std::exchange(GlobelValue::s_isFirstGetInfo, false);
  if (!first && GlobelValue::s_loadMasterExp.level < m.level) GlobelValue::s_isNeedShowTip = true;
  GlobelValue::s_isNeedUpdateExp = true;
  GlobelValue::s_loadMasterExp = m;
}

}  // namespace Handlers
