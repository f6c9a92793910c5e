// What the client forgets when the player logs in anew. The rows of state/store/ say it for each member.

#include "state/reset.h"

#include "platform/log.h"
#include "state/activity_data.h"
#include "state/activity_logs.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/red_child_data.h"
#include "state/store/all_members.h"

namespace {

constexpr u32 kSevenDaysRewardInfo = 3072;
constexpr u32 kWalletInfo = 3641;

// Each rule of a row becomes a macro that is given the member and its first value.
#define RULE_kept LEAVE
#define RULE_with(group) LEAVE
#define RULE_fresh RESTART
#define RULE_freed FREE
#define RULE_to(value) RULE_only(it = value)
#define RULE_only(code) [](auto& it) { code; } ON_MEMBER
#define LEAVE(member, first)
#define RESTART(member, first) member = first
#define FREE(member, first) clearOwned(member)
#define ON_MEMBER(member, first) (member)
#define APPLY(rule, member, first) rule(member, first);
#define RESET_MEMBER(name, first, atNewLogin, ...) APPLY(RULE_##atNewLogin, GlobelValue::name, first)

void forgetBag() {
  if (!GlobelValue::isLoadItems) return;
  GlobelValue::isLoadItems = false;
  bag::clearItems();
  clearOwned(GlobelValue::itemEquipmentInfoMap);
}

void forgetMail() {
  if (GlobelValue::mailIdTypes.empty()) return;
  logDebug("Delete Pre Mails");
  clearOwned(GlobelValue::mailIdTypes);
  clearOwned(GlobelValue::mailInfoMap);
  GlobelValue::mailIdTypesMap.clear();
}

// What has come of a list when the link broke would stand in the next one too.
void forgetHalfAList() {
  auto& drawings = GlobelValue::s_exWeaponMaterial;
  if (drawings.materials.size() != drawings.materialCount) drawings.materials.clear(), drawings.materialCount = 0;
}

}  // namespace

void forgetLastLogin() {
  forgetBag();
  forgetMail();
  forgetHalfAList();
  logDebug("清除地区缓存");
  ALL_MEMBERS(RESET_MEMBER)

  Answers::clear(kSevenDaysRewardInfo);
  Answers::clear(kWalletInfo);
  SevenStarChestLog::rewards_get.clear();
  YellowTurbanLog::rewardsGet.clear();
  SevenSpinLog::spin_logs.clear();
  RedChildData::m_rc_policydata.clear();
  RedChildData::m_rc_buildingdata.clear();
  ActivityData::getInstance()->clearData();
}

void stopAutomaticRuns() {
  using G = GlobelValue;
  G::s_isAutoOpenBox = G::s_isAutoOpenSevenBox = G::s_isAutoRider = false;
  G::s_isAutoEnterCityBattle = G::s_isAutoStartCityBattleHangUp = false;
}
