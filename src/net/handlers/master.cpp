#include "protocol/master.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr u8 kTalentPages = 5;

}  // namespace

KEEP(master_load_all_info, s_loadMasterInfo)
KEEP(master_reset_skill, s_resetSkill)
KEEP(load_master_other_skill, s_loadMasterOtherSkill)
KEEP(send_buy_militory_order_times, s_sendBuyMilitoryOrderTimes)
KEEP(load_master_head_portrait, s_loadMasterHeadPortrait)
KEEP(master_title_info, s_masterTitleInfo)
KEEP(master_buy_head_portrait, s_masterbuyheadportrait)
KEEP(master_head_portrait_bought, s_maseterheadportraitbought)
KEEP(master_select_taolue_skill, s_allocTaolvSkill)
KEEP(master_headpic_chest_use, s_masterHeadpicChestUse)
KEEP(master_headpic_chest_list, s_masterHeadpicChestList)
KEEP(master_extra_general_skin_list, s_masterExtraGeneralSkinList)

KEEP_THEN(send_master_img, s_sendMasterImg) { GlobelValue::s_changeMasterHead = true; }

// Other windows ask there what a talent is worth.
KEEP_THEN(master_alloc_skill, s_allocMasterSkill) {
  auto& master = GlobelValue::s_loadMasterInfo;
  if (m.skillKind < 1 || m.skillKind > kTalentPages) return;
  master.pointsLeft(m.skillKind) = m.leftPoints;
  const auto skill = std::find_if(master.skills.begin(), master.skills.end(), [&](const MasterSkillInfo& each) {
    return each.skillKind == m.skillKind && each.skillType == m.skillType;
  });
  if (skill == master.skills.end()) {
    master.skills.push_back({m.skillKind, m.skillType, m.skillCount});
  } else {
    skill->skillCount = m.skillCount;
  }
}

ON(master_load_exp, Packet_S2C_LoadMasterExp) {
  // The first message after the login only tells where the master stands: no level was gained.
  const bool first = std::exchange(GlobelValue::s_isFirstGetInfo, false);
  if (!first && GlobelValue::s_loadMasterExp.level < m.level) GlobelValue::s_isNeedShowTip = true;
  GlobelValue::s_isNeedUpdateExp = true;
  GlobelValue::s_loadMasterExp = m;
}

}  // namespace Handlers
