// What the client forgets when a player logs in. The rows of state/store/ say it for each member.

#include "state/reset.h"

#include "platform/log.h"
#include "state/activity_data.h"
#include "state/activity_logs.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/for_player.h"
#include "state/raid_entry.h"
#include "state/red_child_data.h"
#include "state/store/all_members.h"

namespace {

// Each rule of a row becomes a macro that is given the member and its first value.
#define RULE_kept LEAVE
#define RULE_lasts LEAVE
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

// The same for another player: all but what lasts.
#define NEXT_kept RESTART
#define NEXT_with(group) RESTART
#define NEXT_fresh RESTART
#define NEXT_freed FREE
#define NEXT_to(value) RESTART
#define NEXT_only(code) RESTART
#define NEXT_lasts LEAVE
#define RESTART_MEMBER(name, first, atNewLogin, ...) APPLY(NEXT_##atNewLogin, GlobelValue::name, first)

std::vector<std::function<void()>>& ofThePlayer() {
  static auto& all = *new std::vector<std::function<void()>>;
  return all;
}

void freeBag() {
  GlobelValue::isLoadItems = false;
  bag::clearItems();
  clearOwned(GlobelValue::itemEquipmentInfoMap);
}

void freeMail() {
  clearOwned(GlobelValue::mailIdTypes);
  clearOwned(GlobelValue::mailInfoMap);
  GlobelValue::mailIdTypesMap.clear();
}

// What has come of a list when the link broke would stand in the next one too.
void forgetHalfAList() {
  auto& drawings = GlobelValue::s_exWeaponMaterial;
  if (drawings.materials.size() != drawings.materialCount) drawings.materials.clear(), drawings.materialCount = 0;
}

void forgetLogin() {
  if (GlobelValue::isLoadItems) freeBag();
  if (!GlobelValue::mailIdTypes.empty()) {
    logDebug("Delete Pre Mails");
    freeMail();
  }
  forgetHalfAList();
  logDebug("清除地区缓存");
  ALL_MEMBERS(RESET_MEMBER)

  Answers::clear(Protocol::Packet_S2C_SevenDaysLoginRewardInfo::kId);
  Answers::clear(Protocol::Packet_S2C_LoadWalletInfo::kId);
  SevenStarChestLog::rewards_get.clear();
  YellowTurbanLog::rewardsGet.clear();
  SevenSpinLog::spin_logs.clear();
  RedChildData::m_rc_policydata.clear();
  RedChildData::m_rc_buildingdata.clear();
  ActivityData::getInstance()->clearData();
  CBMgr::getInstance()->reset();
}

}  // namespace

void forgetLastLogin() {
  // The server may name itself and its peers before a role enters, so another player's login must not lose them.
  GlobelValue::gameServerNames.clear();
  GlobelValue::gameServerAddress.clear();
  GlobelValue::gameServerCorpsBattleAddress.clear();
  GlobelValue::localServerId = {};
  forgetLogin();
}

bool atPlayerChange(std::function<void()> forget) {
  ofThePlayer().push_back(std::move(forget));
  return true;
}

void forgetLastPlayer() {
  for (const auto& forget : ofThePlayer()) forget();
  freeBag();
  freeMail();
  clearOwned(GlobelValue::medalList);
  clearOwned(GlobelValue::followerIdNameList);
  ALL_MEMBERS(RESTART_MEMBER)
  GlobelValue::s2c_msg.clear();
  forgetLogin();
}
