#include "fixture.h"
#include "protocol/chat.h"
#include "protocol/medals.h"
#include "protocol/npc_teams.h"
#include "state/client_records.h"
#include "support/web_server.h"
#include "support/window_tour.h"

namespace {

void prepareTour(Robot&, const std::string&) {
  setBuildingLevel(0, 15);
  G::s_isTopWidgetShow = true;
  G::s_getMedal.medalId = 1;
  tables::put(XML_NAME::Medal, R"(<Medals><Medal ident="1" name="勇冠三军" icon="Image/xz001.png">
      <Effects><Effect effectType="11" value="0.05"/></Effects></Medal></Medals>)");
}

TOUR_WINDOWS("src/city/hud", .prepare = prepareTour, .veteran = false);

struct EachIcon : testing::TestWithParam<IconCase>, OnMap {
  bool shown() { return hud->iconSlots[GetParam().slot] && hud->iconSlots[GetParam().slot]->visible(); }
};

TEST_P(EachIcon, ShowsByItsRuleAndLeadsToItsFeature) {
  const IconCase& icon = GetParam();
  WebServer web;
  arrive(icon.level);
  if (icon.bring) {
    poll();
    EXPECT_FALSE(shown()) << "without its state";
    icon.bring();
    poll(), poll();
  }
  ASSERT_TRUE(shown());
  if (icon.level > 1) {
    arrive(icon.level - 1);
    if (icon.bring) icon.bring();
    poll(), poll();
    EXPECT_FALSE(shown()) << "below its level";
    arrive(icon.level);
    if (icon.bring) icon.bring();
    poll(), poll();
  }

  r.forgetSent().tap(hud->iconSlots[icon.slot]);
  if (r.find<CCComfirmDialog>()) r.tapTag(FramedBox::kOkTag);
  if (icon.window) EXPECT_TRUE(opened(icon.window));
  if (icon.request) EXPECT_EQ(r.timesSent(icon.request), 1);
}

INSTANTIATE_TEST_SUITE_P(Hud, EachIcon, testing::ValuesIn(kIconCases),
                         [](const auto& each) { return std::to_string(each.param.slot); });

TEST_F(HudTest, AllIconsStandInRowsInTheOrderOfTheirSlots) {
  bringAllIcons();
  arrive(170);
  G::s_crossServerCorpsBattleReward.kind = 0;
  poll(), poll();
  std::vector<Vec> places;
  for (SpriteItem* icon : hud->iconSlots) {
    if (icon && icon->visible()) places.push_back(icon->position());
  }
  ASSERT_EQ(places.size(), std::size(kIconCases));
  EXPECT_EQ(places[0], Vec(576, 459));
  EXPECT_EQ(places[3], Vec(393, 459));
  EXPECT_EQ(places[4], Vec(637, 398));
  EXPECT_EQ(places[12], Vec(149, 398));
  EXPECT_EQ(places[13], Vec(637, 337));
}

struct AtSize : testing::TestWithParam<int> {};
TEST_P(AtSize, LooksLikeAGame) {
  OnMap map({.window = GetParam() == 800 ? kDesignSize : Size{1280, 720}});
  G::charInfo.gold = 1280, G::charInfo.silver = 2500000, G::charInfo.currentInstanceId = 1;
  map.arrive(12);
  map.r.snapshot(strf("hud_few_%d", GetParam()));
  bringAllIcons();
  Packet_S2C_BroadMsg news;
  news.lifetime = 60;
  news.text = "刘备攻克了汉中，天下震动！";
  map.r.answer(news);
  map.arrive(170);
  map.r.run(5, 0.1).snapshot(strf("hud_all_%d", GetParam()));
  EXPECT_TRUE(map.r.sees("汉中"));
}
INSTANTIATE_TEST_SUITE_P(Hud, AtSize, testing::Values(800, 1280));

TEST_F(HudTest, FoldedIconsStayFoldedOnTheNextMap) {
  arrive(30);
  r.tap(hud->collapseIconsItem);
  arrive(30);
  EXPECT_FALSE(hud->iconMenu->visible());
  r.tap(hud->expandIconsItem).tap(hud->cjItem);
  EXPECT_TRUE(G::s_isTopWidgetShow);
  EXPECT_TRUE(opened("CCAchievementDialog"));
}

TEST_F(HudTest, AnActivityCountsDownOnItsLastDay) {
  runActivity(G::skillBookCamActivity, 46);
  arrive(30);
  for (auto [left, text] : {std::pair{86399, "23:59:59"}, {61, "0:1:1"}}) {
    G::skillBookCamActivity.endTime = clocks::now() + left;
    hud->rewardListener(0.5f);
    EXPECT_TRUE(r.sees(text));
  }
  G::skillBookCamActivity.endTime = clocks::now() + 86400;
  hud->rewardListener(0.5f);
  EXPECT_FALSE(r.sees("0:1:1") || r.sees("24:0:0"));
}

TEST_F(HudTest, TheOnlineRewardCountsDownAndThenGlows) {
  G::s_bOnlineRewardStatus = true;
  G::onlineRewardStatus.requiredMinutes = 2, G::onlineRewardStatus.elapsedSeconds = 115;
  G::onlineRewardStatus.receivedAt.setNow();
  const Node* glow = arrive(30).onlineRewardExtItem->childByTag(325);
  EXPECT_TRUE(r.sees("00:05"));
  EXPECT_FALSE(glow->visible());
  r.run(6, 0.1);
  EXPECT_FALSE(hud->onlineRewardExtTimeLabel->visible());
  EXPECT_TRUE(glow->visible());
}

TEST_F(HudTest, LightsComeOnceAndGoWithTheirReason) {
  G::m_mutiNpcAttackInfo.giftsEarned = 2;
  G::g_tavernActivityState = true;
  G::s_travelActivityInfo.endTime = clocks::now() + 3;
  arrive(40);
  const size_t children = hud->cropsBattleGiftItem->children().size();
  poll();
  EXPECT_EQ(hud->cropsBattleGiftItem->children().size(), children);
  for (Node* icon : {hud->cropsBattleGiftItem, hud->tavernItem}) EXPECT_TRUE(icon->childByTag(Hud::circlingLightTag));
  G::m_mutiNpcAttackInfo.giftsClaimed = 3;
  r.run(4, 0.1);
  for (Node* icon : {hud->cropsBattleGiftItem, hud->tavernItem}) EXPECT_FALSE(icon->childByTag(Hud::circlingLightTag));
  EXPECT_TRUE(hud->tavernItem->visible());
}

TEST_F(HudTest, TheSuperFirstPayEndsWhenTakenOrOutgrown) {
  G::s_supperFirstPay.type = 23;
  G::s_supperFirstPayInfo.content = R"({"lvllimit": 30})";
  EXPECT_FALSE(arrive(31).superFirstPayItem->visible());
  G::s_supperFirstPay.value = 0x102;
  EXPECT_TRUE(arrive(30).superFirstPayItem->visible());
  G::s_supperFirstPay.value = 0x202;
  EXPECT_FALSE(arrive(30).superFirstPayItem->visible());
}

TEST_F(HudTest, UnknownDialsAndCampaignsMakeNoIcon) {
  G::spinWinState = true;
  G::g_activitySpinWin.type = 99;
  runActivity(G::camActivity, 2, 4711);
  arrive(30);
  poll();
  EXPECT_FALSE(hud->spinWinItem || hud->camActivityItem);
}

TEST_F(HudTest, TheAnniversaryIconGetsItsOwnPicturesAndOpensItsPage) {
  runActivity(G::s_activityNineYear);
  G::s_activityNineYearInfo.activityType = 72;
  G::nineYearInfo = {"nine", "http://127.0.0.1/nine"};
  arrive(30);
  poll().tap("UI/a/nine_1.png");
  EXPECT_TRUE(r.sees("UI/a/nine.png"));
  EXPECT_EQ(r.java().lastTexts("toUrl"), Texts{"http://127.0.0.1/nine"});
}

TEST_F(HudTest, TheCompetitionIsDressedWhenItsStatusComesAndGlowsUntilThePlayerCheers) {
  arrive(30);
  using Competition = CompetitionStanding;
  Competition::hasStatus = Competition::isLocal = true;
  Competition::stage = 3, Competition::round = 2;
  EXPECT_TRUE(poll().sees("f216_1.png"));
  EXPECT_TRUE(hud->competitionGlow->visible());
  auto& cheer = Competition::cheerRecords.emplace_back();
  cheer.stage = 3, cheer.roundBits = 0b10;
  poll();
  EXPECT_FALSE(hud->competitionGlow->visible());
}

TEST_F(HudTest, TheSevenDayDrawGlowsForAFinishedTask) {
  tables::put(XML_NAME::SevenRegister, R"(<Seven><TaskRewards><TaskReward ident="1" taskNum="2"/></TaskRewards>
      <DayTasks><Day day="1"><Task ident="1" taskData="3"/><Task ident="2" taskData="5"/></Day></DayTasks></Seven>)");
  G::s_drawSevenTaskInfo.endTime = inTwoHours();
  const Node* glow = arrive(5).drawSevenItem->child<Sprite>(111);
  for (auto [first, second, glows] : {std::tuple{2, 4, false}, {3, 4, true}, {-1, 4, false}, {-1, -1, true}}) {
    G::s_drawSevenTaskInfo.tasks = {{1, u32(first)}, {2, u32(second)}};
    poll();
    EXPECT_EQ(glow->visible(), glows) << first << " " << second;
  }
}

TEST_F(HudTest, TheRedEnvelopeRainOpensWhileAWaveRuns) {
  G::s_activityRedEnvelopeInfo.endTime = inTwoHours();
  G::s_redPacketsConfigInfo[clocks::now() - 1] = {1, 1, 10};
  arrive(30);
  auto waves = std::exchange(G::s_redPacketsConfigInfo, {});
  r.tap(hud->redEnvelopeRainItem);
  EXPECT_TRUE(r.toasted("redEnvelopeList:text12"));
  EXPECT_FALSE(opened("RedEnvelopeLayer"));
  G::s_redPacketsConfigInfo = waves;
  poll().tap(hud->redEnvelopeRainItem);
  EXPECT_TRUE(opened("RedEnvelopeLayer"));
}

}  // namespace
