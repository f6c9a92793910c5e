#include "config/lookups/cross_server_lookups.h"
#include "crossserver/city_battle/fight_map.h"
#include "crossserver/city_battle/info_panel.h"
#include "state/globel_value.h"
#include "ui/kit/door_names.h"

namespace crossserver {
namespace {

using G = GlobelValue;
using Map = CSBattleFightLayer;

constexpr u32 kResult = Protocol::Packet_S2C_CrossServerBattleResult::kId,
              kFinalReward = Protocol::Packet_S2C_CrossServerBattleFinalReward::kId;
constexpr int kResultZ = 56;

void tell(const std::string& news) { toast(news, kToastYellow); }

std::string streakTitle(int wins) {
  switch (wins) {
    case 10: return gameText("cities.battle.text111");
    case 20: return gameText("cities.battle.text112");
    case 30: return gameText("cities.battle.text113");
    case 40: return gameText("cities.battle.text114");
    default: return gameText("cities.battle.text115");
  }
}

}  // namespace

void CSBattleFightLayer::startListening() {
  Answers::clear(Protocol::Packet_S2C_CrossServerBattleReward::kId);
  Answers::clear(Protocol::Packet_S2C_CrossServerBattleUpdateCity::kId);
  panel->updateWarLifeNum(city.id);
  panel->updateCityIcon();
  panel->updateCredit();
  for (auto poll : {&Map::updateFightRewardListenning, &Map::updateFightNoticeAndSelfAttackCityListenning,
                    &Map::updateEnemyBurnNoticeListenning, &Map::updateSelfCountryCreditListenning,
                    &Map::updateContinousBeatAndEndListenning, &Map::changeCityMasterListenning,
                    &Map::randomRewardSkillListenning, &Map::endCSBattleListenning, &Map::isCanDraftSoldier}) {
    schedule(poll);
  }
}

void CSBattleFightLayer::updateFightRewardListenning(float) {
  if (!take<Protocol::Packet_S2C_CrossServerBattleReward>(this)) return;
  const auto& gains = G::s_csBattleReward;
  toast(gameText("cs.battle.text30") + std::to_string(gains.soul), kToastGreen, {400, 240});
  toast(gameText("cs.battle.text31") + std::to_string(gains.politicalAchievement), kToastGreen, {400, 235});
  toast(gameText("cs.battle.text63") + std::to_string(gains.bonus), kToastGreen, {400, 230});
}

void CSBattleFightLayer::updateSelfCountryCreditListenning(float) {
  if (take<Protocol::Packet_S2C_CrossServerBattleCountryCredit>(this)) panel->updateCredit();
}

void CSBattleFightLayer::updateContinousBeatAndEndListenning(float) {
  if (const auto& m = G::s_csContinuousBeat; take<Protocol::Packet_S2C_CrossServerBattleContinuousBeat>(this)) {
    tell(gameText("cities.battle.text110", m.accountName, streakTitle(m.number), m.number));
  }
  if (const auto& m = G::s_csTerminateContinuousBeat;
      take<Protocol::Packet_S2C_CrossServerBattleTerminateContinuousBeat>(this)) {
    tell(gameText("cities.battle.text116", m.terminatorName, m.terminateeName, streakTitle(m.number)));
  }
  if (std::exchange(G::s_csChatTip, false)) tell(G::s_csMsgContent);
}

void CSBattleFightLayer::updateEnemyBurnNoticeListenning(float) {
  if (take<Protocol::Packet_S2C_CrossServerBattleBurnNotice>(this))
    tell(gameText("cs.battle.text47", G::s_csBurnNotice.accountName));
}

void CSBattleFightLayer::randomRewardSkillListenning(float) {
  if (!take<Protocol::Packet_S2C_CrossServerBattleSkillReward>(this)) return;
  field::setOwned(G::s_csSkillReward.skillId, true);
  panel->updateSkillStatus();
}

void CSBattleFightLayer::endCSBattleListenning(float) {
  // On his way to another map he is told there.
  if (G::s_isChangeMap || !take(this, {kResult, kFinalReward})) return;
  isOver_ = true;
  G::s_isStartCSBattleHangUp = false;
  openWindow("CSBattleResultLayer"_door, {.z = kResultZ});
}

void CSBattleFightLayer::updateFightNoticeAndSelfAttackCityListenning(float) {
  if (take<Protocol::Packet_S2C_CrossServerBattleFightNotice>(this)) {
    for (const std::string& text : field::fightTexts(G::s_csFightNotice)) tell(text);
  }
  if (!fireBurnPending_ && std::exchange(G::s_csIsSelfAttackCityCamp, false))
    tell(gameText("cs.battle.text20", city.name));
}

void CSBattleFightLayer::changeCityMasterListenning(float) {
  if (take<Protocol::Packet_S2C_CrossServerBattleUpdateCity>(this)) panel->updateWarLifeNum(city.id);
  if (!std::exchange(G::s_csIsCityChangeMaster, false)) return;
  panel->updateCityIcon();
  showChoices();
  const auto* taker = field::looksOf(G::s_csUpdateCity.updaterCountryId);
  const auto& taken = G::s_csUpdateCity;
  tell(gameText("cs.battle.text54", taker ? gameText(taker->name) : "", taken.updaterName,
                CrossServerLookups::getSmallMapInfo(taken.mapId).text("name")));
}

void CSBattleFightLayer::isCanDraftSoldier(float) { G::s_isCSDraft = isOnOwnCamp(); }

}  // namespace crossserver
