#include "platform/clock.h"
#include "protocol/account.h"
#include "protocol/ancient_city.h"
#include "protocol/assistant.h"
#include "protocol/character.h"
#include "protocol/elite_instance.h"
#include "protocol/general.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/account.h"
#include "protocol/smelting.h"
#include "protocol/tasks.h"
#include "protocol/world_city.h"
#include "state/client_records.h"
#include "state/cooldowns.h"
#include "support/own_city.h"
#include "support/robot_link.h"
#include "support/tables.h"

using namespace Protocol;
using G = GlobelValue;

namespace {

TEST(Prices, ADiscountNeedsItsActivityAndItsOwnFlag) {
  G::s_activityIdAndDiscount = G::s_acitivityFestivalAdd = {{1, {true, 85}}, {2, {false, 50}}};
  G::activityIsOpen = true;
  EXPECT_EQ(G::s_getDiscountedValue(1, 99), 99);
  G::s_isDiscountActivity = true;
  EXPECT_EQ(G::s_getDiscountedValue(1, 99), 84);
  EXPECT_EQ(G::s_getDiscountedValue(2, 99), 99);
  EXPECT_EQ(G::s_getDiscountedValue(3, 99), 99);
  EXPECT_EQ(G::s_getFestivalAddValue(1, 1'000'000'000), 850'000'000);
}

TEST(Prices, OrdersGetDearerAndAreLimitedByVip) {
  for (auto [bought, gold] :
       {std::pair{0, 0}, {1, 50}, {3, 50}, {4, 100}, {10, 200}, {27, 450}, {28, 500}, {99, 500}}) {
    G::charInfo.ordersBought = bought;
    EXPECT_EQ(G::getBuyOrderCost(), gold) << bought;
  }
  tables::put(XML_NAME::VipFunc, R"(<Vip><VipFunc ident="4">5,10,,20</VipFunc></Vip>)");
  for (auto [vip, last] : {std::pair{0, 2}, {1, 5}, {3, 20}}) {
    G::charInfo.vipLevel = vip;
    G::charInfo.ordersBought = last;
    EXPECT_TRUE(G::isCanBuyOrder()) << vip;
    ++G::charInfo.ordersBought;
    EXPECT_FALSE(G::isCanBuyOrder()) << vip;
  }
}

TEST(Waits, OneThatHoldsNothingUpIsOverUnlessItsScreenShowsItAllTheSame) {
  for (auto [slot, left] : {std::pair{Slot::Fight, 0},
                            {Slot::Levy, 0},
                            {Slot::Technology, 0},
                            {Slot::Harvest, 0},
                            {Slot::Appointment, 600},
                            {Slot::Visit, 600}}) {
    setCooldown(slot, 1u << 31 | 600);
    EXPECT_EQ(cooldownLeft(slot), left) << int(slot);
  }
}

TEST(Campaigns, OneIsPassedOnceItsSuccessorIsOpen) {
  tables::put(XML_NAME::CampaignCfg, R"(<Campaigns><Campaign ident="1"/><Campaign ident="2" parentId="1"/>
    <Campaign ident="3" parentId="2" bindObjectId="8"/><Campaign ident="4" type="4"/><Campaign ident="5"/></Campaigns>)");
  G::charInfo.openInstanceIds = {1, 2, 3, 4};
  G::isPassCampagin = {{3, true}, {5, true}};
  for (auto [id, passed] : {std::pair{1, true}, {2, false}, {3, true}, {4, true}, {5, false}})
    EXPECT_EQ(G::isPassInstance(id), passed) << id;
}

TEST(ShowingInChat, TheEleventhIn90SecondsIsBannedForThreeMinutes) {
  clocks::freeze(1000);
  for (int i = 0; i < 10; ++i) EXPECT_FALSE(G::g_isShowCd());
  clocks::advance(92);
  for (int i = 0; i < 10; ++i) EXPECT_FALSE(G::g_isShowCd());
  EXPECT_TRUE(G::g_isShowCd());
  clocks::advance(178);
  EXPECT_TRUE(G::g_isShowCd());
  clocks::advance(3);
  EXPECT_FALSE(G::g_isShowCd());
}

TEST(IncomeFind, OffersWhatIsAnsweredUsedUpAndUnclaimed) {
  tables::put(XML_NAME::EliteCfg, R"(<Elite><Layer needLevel="0"/><Layer needLevel="90"/></Elite>)");
  G::s_findInfoState[13] = 1;
  EXPECT_FALSE(G::getInComeFindNeedShow());
  G::setInComeFindState(0);
  EXPECT_TRUE(G::getInComeFindNeedShow());
  EXPECT_EQ(G::s_findInfoShowState, (std::array<u8, 14>{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 0}));
  G::s_loadSmeltInfo.runsLeft = 1;
  EXPECT_FALSE(G::getInComeFindNeedShow());
  G::s_loadSmeltInfo.runsLeft = 0;
  EXPECT_EQ(G::setInComeFindState(13), 0x2001u);

  G::s_findInfoState[3] = 1;
  G::charInfo.talkCount = 6;  // told at the login, before the tavern is opened
  EXPECT_TRUE(G::getInComeFindNeedShow() && G::s_findInfoShowState[3]);
  G::charInfo.talkCount = 0;

  G::s_findInfoState[7] = 1;
  G::charInfo.vipLevel = 10;  // four explorations a day are free
  for (const auto& [runs, offered] : {std::pair{3, false}, {4, true}}) {
    G::s_enterAncientCity.usedToday = runs;
    EXPECT_EQ(G::getInComeFindNeedShow(), offered) << runs;
  }
  G::s_enterAncientCity.usedToday = 0;

  G::s_findInfoState[9] = 1;
  for (const auto& [plots, offered] : {std::pair{2, false}, {3, true}, {4, true}}) {  // the fourth is paid for
    G::s_worldCityPlayerInfo.plotUseCount = plots;
    EXPECT_EQ(G::getInComeFindNeedShow(), offered) << plots;
  }
  G::s_worldCityPlayerInfo.plotUseCount = 0;

  auto& elite = G::s_eliteInstanceInfos[1];
  elite.clearedFlag = 1;
  EXPECT_FALSE(G::getInComeFindNeedShow());
  EXPECT_TRUE(G::s_findInfoShowState[11]);
  elite.attemptsLeft = 1;
  G::getInComeFindNeedShow();
  EXPECT_FALSE(G::s_findInfoShowState[11]);
}

TEST(IncomeFind, WhatIsReclaimedIsOfferedNoMoreAndNothingElseGoesWithIt) {
  tables::put(XML_NAME::EliteCfg, R"(<Elite/>)");
  for (int kind : {12, 13, 14}) {
    G::s_incomeFind.kind = 1;
    G::s_findInfoState.fill(1);
    G::getInComeFindNeedShow();
    auto offered = G::s_findInfoShowState;
    EXPECT_EQ(std::exchange(offered[kind - 1], 0), 1) << kind;
    G::setInComeFindState(kind);
    G::getInComeFindNeedShow();
    EXPECT_EQ(G::s_findInfoShowState, offered) << kind;
  }
}

TEST(AutoSettings, GroupsThatAreOffAreLeftOut) {
  const std::string tavern =
      R"("tavern":{"autobuyCount":"0","casualTalk":"1","count":"0","gList":[],)"
      R"("isBackNpc":"0","isDrink":"0","isGeneral":"0","isNpc":"0","isSpecialGeneral":"0","nNpc":[]}})"
      "\n";
  EXPECT_EQ(G::getGameConfigStr(), "{" + tavern);

  RobotLink link;
  G::isAutoRemind = true;
  G::s_confidantConfig = {true, 1, 0, 3, {4, 5}, {}};
  G::s_autoPatrolConfig["area"] = 2;
  G::sendGameConfig();
  EXPECT_EQ(link.sent<Packet_C2S_GameConfig>().text,
            R"({"challenge":{"tip":"1"},"confidant":{"cList":[4,5],"count":"3","isConfidant":"1","isNpc":"0"},)"
            R"("patrol":{"area":"2","count":"0","location":"0","person":"0"},)" +
                tavern);

  G::s_autoTavernConfigInfo.generalList.assign(500, 12345);
  G::sendGameConfig();
  EXPECT_EQ(link.timesSent<Packet_C2S_GameConfig>(), 1);
}

// Each entry comes before all later ones, and after none of them.
template <class T, class Order>
void expectInOrder(const std::vector<T>& list, Order before) {
  for (size_t i = 0; i < list.size(); ++i)
    for (size_t k = 0; k < list.size(); ++k) EXPECT_EQ(before(list[i], list[k]), i < k) << i << " and " << k;
}

TEST(SortOrders, SpecialGeneralsLeadThenQualityThenId) {
  tables::put(XML_NAME::GeneralSuper, R"(<Super><General generalId="1"/></Super>)");
  tables::put(XML_NAME::General, R"(<Generals><General ident="1" qualityType="1"/><General ident="2" qualityType="5"/>
    <General ident="3"/><General ident="4"/></Generals>)");
  expectInOrder<SGeneralInfo>({{1}, {2}, {4}, {3}, {99}}, [](auto& a, auto& b) { return G::generalCmp(&a, &b); });
}

TEST(SortOrders, FinishedTasksLead) { expectInOrder<TaskInfo>({{1, 1, 2}, {2, 0, 1}, {3, 0, 2}}, G::taskCmp); }

TEST(SortOrders, OwnTeamThenOwnGuildThenOwnServer) {
  const auto team = [](u64 id, u32 guild, const char* server) {
    NpcMutiBattleTeamInfo made;
    made.teamId = id;
    made.cropsId = guild;
    made.serverId = server;
    return made;
  };
  G::myCreateKnightId = 0x5'8000'0001;
  G::createId = static_cast<i32>(0x8000'0001);
  G::charInfo.guildId = 7;
  G::localServerId.serverId = "home";
  const std::vector teams = {team(0x5'8000'0001, 1, "far"), team(2, 7, "far"), team(3, 1, "home"), team(4, 1, "far")};
  expectInOrder(teams, G::battleTeamComp);
  expectInOrder(teams, G::KnightTeamComp);
}

}  // namespace
