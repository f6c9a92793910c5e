// What the player has done is still done after another login.

#include "city/hud/first_requests.h"
#include "net/cmd_manager.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/assistant.h"
#include "protocol/bag.h"
#include "protocol/city.h"
#include "protocol/daily_rewards.h"
#include "protocol/evaluation.h"
#include "protocol/festival.h"
#include "protocol/general.h"
#include "protocol/master.h"
#include "protocol/official.h"
#include "protocol/patrol.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/player.h"
#include "protocol/requests/tasks.h"
#include "protocol/requests/world_city.h"
#include "protocol/smelting.h"
#include "protocol/world_city_battle.h"
#include "state/draft.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/robot.h"

using namespace Protocol;

namespace {

using G = GlobelValue;

struct Deed {
  const char* name;
  std::function<void()> act;
  std::function<i64()> seen;          // by the game, once it has been answered
  std::function<void()> ask = [] {};  // what it asks when the player looks
};
void PrintTo(const Deed& deed, std::ostream* out) { *out << deed.name; }

template <class Request>
void send() {
  Request().send();
}

constexpr u32 kNewFlag = 1155, kSmelting = 13;

u32 keyOf(u32 itemId) {
  const auto found = std::find_if(G::itemList.begin(), G::itemList.end(),
                                  [&](const auto* item) { return item && item->itemId == itemId; });
  return found == G::itemList.end() ? 0 : (*found)->dbId;
}

const Deed kDeeds[] = {
    {"DaysMadeUp", [] { Packet_C2S_ActivitySignIn::of(1).send(); }, [] { return G::g_loadActivitySignInfo.signedDays; },
     send<Packet_C2S_LoadActivitySignInfo>},
    {"LoginGift", [] { Packet_C2S_OnlineReward::of(0).send(); },
     [] { return G::s_ActivityNewLoginDaysInfo.days.size(); }, send<Packet_C2S_ActivityDailyNewLoginInfo>},
    {"GiftOfTheSecondDay", [] { Packet_C2S_GetSevenDaysLoginReward::of(2).send(); },
     [] { return G::g_sevenDaysLoginRewardInfo.rewards.at(1).drawn; }},
    {"LevelTarget", [] { Packet_C2S_ActivityLvTargetReward::of(0).send(); },
     [] { return G::activityUpLevelStatusInfo.status; }},
    {"VipGift", [] { Packet_C2S_BuyVipRewardGift::of(1).send(); }, [] { return G::s_buyVipRewardGift.result; }},
    {"FirstRechargeGift", send<Packet_C2S_OnlineRewardFirstPay>, [] { return G::s_firstPay.value; }},
    {"StepOfTheRing", [] { Packet_C2S_ActivityDrawReward::of(0).send(); }, [] { return G::s_everyStep.value; }},
    {"OrderBought", send<Packet_C2S_BuyMilitryOrders>, [] { return player::ordersBought(); }},
    {"LockOfTheCity", send<Packet_C2S_MainCityLock>, [] { return G::s_mainCityLock.switchTime; }},
    {"Tactic", [] { Packet_C2S_MasterSelectTaolueSkill::of(1).send(); },
     [] { return G::s_allocTaolvSkill.strategySkill; }},
    {"Portrait", [] { Packet_C2S_SetMasterHeadPortrait::of(3, 28).send(); }, [] { return G::s_sendMasterImg.headId; }},
    {"MainGeneral", [] { Packet_C2S_SetMainGeneral::of(3).send(); }, [] { return G::allGeneralInfo.mainGeneralId; },
     send<Packet_C2S_AllGeneralInfo>},
    {"VoteInTheHandbook", [] { Packet_C2S_GeneralEvaluateAdd::of(1, 2).send(); },
     [] { return G::s_generalEvaluate.generalIds.size(); }},
    {"FlagTakenOut", [] { Packet_C2S_DrawEquipment::of(keyOf(kNewFlag)).send(); },
     [] { return player::battleFlags(); }},
    {"RunsOfTheFurnaceReclaimed", [] { Packet_C2S_IncomeFind::of(kSmelting, 2).send(); },
     [] { return G::s_loadSmeltInfo.runsLeft; }, send<Packet_C2S_LoadSmeltInfo>},
    {"FreeDraft", [] { Packet_C2S_Draft::of(draft::kFree, 1, 0).send(); }, [] { return G::freeDraftTimes; }},
    {"Salary", send<Packet_C2S_DrawSalary>, [] { return G::officialPosition.salaryDrawn; }},
    {"PatrolOfTheDay", send<Packet_C2S_PatorlOK>, [] { return G::patrolInfo.leftTimes; }},
    {"LeviesThatHeCanReclaim",
     [] {
       for (int levy = 0; levy < 12; ++levy) Packet_C2S_Collection().send();
     },
     [] { return G::getInComeFindNeedShow() && G::s_findInfoShowState[0]; }},
    {"StrengthOfHisSide", [] { Packet_C2S_WorldCityMasterChoose::of(2).send(); },
     [] { return G::s_worldCityUpdateMasterPower.powers.size(); }},
    {"SettingsOfTheAssistant",
     [] {
       Packet_C2S_AssistantSetting request;
       request.settings = "1,2;;";
       request.send();
     },
     [] { return G::assistantInfo.settingInfo.size(); }},
};

class Memory : public testing::TestWithParam<Deed> {};

TEST_P(Memory, OutlivesTheLogin) {
  const Deed& deed = GetParam();
  Robot r;
  r.logIn();
  const auto look = [&] {
    deed.ask();
    r.answered();
    return deed.seen();
  };
  const auto logInAgain = [&] {
    CCCmdManager::login("veteran");
    r.answered();
    city::askWhatWindowsNeed();
    return look();
  };
  const i64 before = look();
  deed.act();
  r.answered();
  const i64 after = logInAgain();
  EXPECT_NE(after, before);
  EXPECT_EQ(logInAgain(), after);
}

INSTANTIATE_TEST_SUITE_P(, Memory, testing::ValuesIn(kDeeds),
                         [](const auto& deed) { return std::string(deed.param.name); });

}  // namespace
