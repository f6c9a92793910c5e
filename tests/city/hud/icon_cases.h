#pragma once

// Every icon that can show: the state that brings it, and what a tap on it leads to.

#include "city/hud/hud.h"
#include "protocol/account.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/assistant.h"
#include "protocol/character.h"
#include "protocol/country.h"
#include "protocol/cross_server_corps.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/daily_rewards.h"
#include "protocol/guild_war.h"
#include "protocol/plunder_war.h"
#include "protocol/world_city_battle.h"
#include "state/contest_status.h"
#include "state/entry_hints.h"
#include "state/globel_value.h"

using namespace city;

using G = GlobelValue;

inline u32 inTwoHours() { return clocks::now() + 7200; }

inline void runActivity(Protocol::Packet_S2C_ActivityDay& day, int type = 1, int value = 1) {
  day.type = type;
  day.value = value;
  day.endTime = inTwoHours();
}

struct IconCase {
  int slot;
  int level;           // the lowest at which it shows
  const char* window;  // that the tap opens, if any
  u32 request;         // that it sends, if any
  void (*bring)();     // null: the level is enough
};

// clang-format off
inline const IconCase kIconCases[] = {
    {0, 40, "CCCheckInDialog", 0, nullptr},
    {1, 60, "CCDailyMissionIcon", 0, nullptr},
    {2, 1, "CCAchievementDialog", 0, nullptr},
    {7, 170, nullptr, 569, [] { runActivity(G::s_activityCountriesJudegeBattleInfo); }},
    {8, 1, "FirstRechargeDialog", 0, [] { G::s_firstPay.value = 1; }},
    {9, 20, "CCGameCampainSence", 0, [] { runActivity(G::camActivity, 2, 2); }},
    {10, 130, "CCChallengeCupDialog", 0, [] { G::kingCupStatus = 1; }},
    {11, 20, "CCPVPBattleDialog", 0, [] { G::mutiBattleMsgs.emplace_back(); }},
    {12, 1, nullptr, 656, [] { G::kingLargess.amount = 5; }},
    {13, 1, "CCRewardDialog", 0, [] { G::offlineReward.ident = 1; }},
    {14, 1, "CCRewardDialog", 0, [] { G::onlineReward.ident = 1; G::onlineReward.secondsLeft = 90; G::onlineReward.receivedAt.setNow(); }},
    {15, 1, "CRewardDialogNew", 0, [] { G::onceReward.ident = 1; }},
    {16, 20, "CCPlunderWarDialog", 0, [] { G::plunderWars.emplace_back().plunderLastTime.start(7200); }},
    {17, 20, "CCLoginRewardDialog", 0, [] { G::g_NewLoginActivityState = true; }},
    {18, 20, "LucyDialDialog", 0, [] { G::spinWinState = true; G::g_activitySpinWin.type = 26; }},
    {19, 20, nullptr, 926, [] { G::charInfo.battleRewardFlag = 1; }},
    {20, 20, "allActivityDialog", 0, [] { G::activityIsOpen = true; }},
    {24, 20, nullptr, 833, [] { G::s_RiderState = true; }},
    {25, 20, nullptr, 1071, [] { G::s_worldCityTYReward.rewardType = 1; }},
    {26, 20, nullptr, 1071, [] { G::s_worldCityLHReward.rewardType = 0; }},
    {27, 20, nullptr, 1071, [] { G::s_worldCitySLReward.rewardType = 2; }},
    {29, 1, "CSupperFirstRechargeDialog", 0, [] { G::s_supperFirstPay.type = 23; G::s_supperFirstPayInfo.content = R"({"lvllimit": 200})"; }},
    {31, 20, "CCFindSysDialog", 0, [] { G::s_findInfoState[1] = G::s_incomeFind.kind = 1; }},
    {32, 20, "CCompetitionDlg", 0, [] { CompetitionStanding::hasStatus = true; CompetitionStanding::closeTime = inTwoHours(); }},
    {33, 20, nullptr, 838, [] { G::s_investmentState = true; }},
    {37, 20, "CCSignInDialog", 0, [] { G::g_signInActivityState = true; }},
    {40, 20, nullptr, 545, [] { G::charInfo.vipLevel = 2; }},
    {41, 20, "CCVipUpLvlInfoDlg", 91, [] { G::s_isShowVipUPLvl = true; }},
    {42, 11, "CCTarvernDialog", 0, nullptr},
    {43, 50, "CCAthleticsDialog", 0, [] { G::s_athleticsStatus.local.value = 0; }},
    {45, 130, "CCMultiBattleDialog", 0, [] { runActivity(G::s_crossServerCorpsOpenStu, 44); }},
    {46, 20, "CCMultiBattleRewardDialog", 1463, [] { G::s_crossServerCorpsBattleReward.kind = 0; }},
    {47, 80, "CCCrossPlunderDialog", 0, [] { G::s_crossServerPlunderWarState.state = 1; }},
    {48, 20, nullptr, 1509, [] { G::s_crossServerPlunderWarSendWeekReward.value = 300; }},
    {49, 40, "CCCorpsBattlesGiftDialog", 0, nullptr},
    {50, 20, "CCGameCampainSence", 0, [] { runActivity(G::skillBookCamActivity, 46); }},
    {53, 20, "RedEnvelope", 0, [] { G::s_activityRedEnvelopeInfo.endTime = inTwoHours(); }},
    {55, 20, nullptr, 93, [] { G::s_globalCompensationInfo.value = inTwoHours(); }},
    {56, 20, "CCMonthCardDialog", 0, [] { runActivity(G::g_activityMonthCard); }},
    {57, 20, "CCOnlineRewardDialog", 0, [] { G::s_bOnlineRewardStatus = true; }},
    {58, 130, "CCPlayerBackDialog", 0, [] { G::s_backActivityEventInfo.endTime = inTwoHours(); }},
    {62, 1, nullptr, 0, [] { G::s_isQuestionnareOpen = 1; }},
    {63, 1, "CDrawSevenRewardDialog", 548, [] { G::s_drawSevenTaskInfo.endTime = inTwoHours(); }},
    {64, 100, "GameAssistantDialogNew", 0, nullptr},
    {66, 1, "PassportTZDialog", 0, [] { runActivity(G::s_activityPassport, 68); }},
    {68, 20, "NewActivityDialog", 0, [] { G::s_everyStepState = true; }},
    {70, 20, nullptr, 0, [] { runActivity(G::s_activityNineYear); }},
    {72, 1, "CCEightMatrixDialog", 0, [] { runActivity(G::s_activityEightMatrix); }},
};
// clang-format on

inline void bringAllIcons() {
  for (const IconCase& icon : kIconCases) {
    if (icon.bring) icon.bring();
  }
}
