#include "pvp/arena/arena.h"

#include "engine/notifications.h"
#include "protocol/account.h"
#include "protocol/general.h"
#include "protocol/ranking.h"
#include "state/generals.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/flows/countries.h"
#include "ui/generals/general_card.h"
#include "ui/generals/heads.h"
#include "ui/kit/replay.h"

using namespace Protocol;

namespace pvp::arena {
namespace {

constexpr int kDuelEffect = 25, kStrength = 1, kHighestMarked = 5;

std::string reportHost() { return isLocal() ? "" : GlobelValue::s_athleticsStatus.getMasterServer(); }

}  // namespace

bool isFromElsewhere(const AthleticsPlayerId& player) {
  return !isLocal() && player.serverName != GlobelValue::localServerId.serverName;
}

Json::Value settings(std::string_view section) {
  return jsonMember(parseJson(GlobelValue::s_getAthleticsConfig.configJson), section);
}

i64 duelStrength(u32 generalId, i64 bonus) {
  const SGeneralInfo* general = roster::findGeneral(generalId);
  if (!general) return 0;
  const int fromLinks = FightPower::getGeneralLinkAddPower(generalId)[FightPower::kEffect28];
  logDebug("generalLinkAddVe[5]=%d", fromLinks);
  return bonus + general->strength + tavernPoints(*general, kStrength) + GlobelValue::rankPowerAtriInfo.horseEffect28 +
         fromLinks;
}

int equipmentBonus() { return CCDataTools::getGeneralEquipAddition(kDuelEffect); }
i64 duelBonus() { return info().bonus > 0 ? info().bonus : equipmentBonus(); }

Duel duelOf(const AthleticsBattleInfo& battle) {
  if (!battle.hadDuel) return Duel::None;
  switch (battle.duelResult) {
    case 3: return Duel::Won;
    case 4: return Duel::Lost;
    case 5: return Duel::None;
    default: return Duel::Unknown;
  }
}

std::string rewardItem::name() const { return CCDataTools::getRewardInfoName(type); }
i64 rewardItem::amount() const { return i64{count} * (timesLevel ? player::cityLevel() : 1); }

void playDuel(u64 challengeReport, const std::string& result, const char* whenClosed) {
  playReport({.id = reportId(challengeReport),
              .host = reportHost(),
              .kind = Replay::Challenge,
              .p = jsonOf({{"notice", result},
                           {"closeNotification", whenClosed},
                           {"noticeColour", kToastGreen},
                           {"backImagePath", "UI/a/a370.png"}})});
}

void playBattle(u64 personalReport) { playReport({reportId(personalReport), reportHost()}); }

void playBattleAfterDuel(Node* owner, const char* whenClosed, u64 challengeReport, u64 personalReport) {
  notifications::stopObserving(whenClosed, owner);
  notifications::observe(whenClosed, {owner, [=] {
                                        notifications::stopObserving(whenClosed, owner);
                                        pairReports(challengeReport, personalReport);
                                        playBattle(personalReport);
                                      }});
}

void pairReports(u64 challengeReport, u64 personalReport) {
  GlobelValue::s_athleticsReportIdMap[reportId(personalReport)] = reportId(challengeReport);
}

void askForCard(Node* owner, const AthleticsPlayerId& player, std::function<void(const Card&)> then) {
  askThen<Packet_S2C_LoadAthleticsRankPlayerInfo>(
      owner,
      request<Packet_C2S_AthleticsLoadRankPlayerInfo, Packet_C2S_CrossServerAthleticsLoadRankPlayerInfo>(
          player.playerId, player.serverName, player.playerName),
      [then] { then(GlobelValue::s_loadAthleticsRankPlayerInfo); }, {.layer = true});
}

Node* showCard(const Card& card, CardKind kind) {
  Boxed<Card> carried(card);
  return openWindow("CCAthleticsTipsDialog",
                    {.z = kPageZ,
                     .p = jsonOf({{"modal", kind != CardKind::WhileTouched}, {"own", kind == CardKind::Own}}),
                     .with = &carried});
}

void askAndShowCard(Node* owner, const AthleticsPlayerId& player) {
  askForCard(owner, player, [](const Card& card) { showCard(card, CardKind::Other); });
}

Node* portrait(XmlRecord whom, int side) {
  return generalHead(whom, {.fit = side, .mark = kHighestMarked, .name = false});
}

void addCountryFlag(Node* parent, int country, Vec at, Vec anchor) {
  const CountryLook* look = countryLook(country);
  if (!look) return;
  Sprite* flag = picture(parent, look->flag, at, anchor, 1);
  label(flag, look->name, middleOf(flag), 16, kSand);
}

}  // namespace pvp::arena
