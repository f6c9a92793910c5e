#include "protocol/tavern.h"
#include "config/texts.h"
#include "engine/scroll_view.h"
#include "generals/tavern/rules.h"
#include "generals/tavern/tavern_page.h"
#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/general_soul.h"
#include "protocol/requests/account.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/catalogue.h"
#include "ui/kit/notices.h"

TOUR_WINDOWS("src/generals/tavern");

namespace {

constexpr int kSoldiers = 0, kCaptain = 2, kForce = 3;
constexpr Vec kOkButton{400, 50};

Robot& enterTavern(Robot& r) { return r.open("CCTarvernDialog").answered(); }
u32 pointsOf(u32 general, int slot) { return roster::findListed(general)->tavernAttrPoints[slot]; }

Robot& typeTurns(Robot& r, const char* turns) {
  r.drag({380, 100}, {380, 385}).run(1);
  return r.tapAt({405, 244}).type(turns).type("\n").run(0.5);
}

// Leaves a run going that talks to generals and to every attribute NPC.
void startRun(Robot& r, const char* turns) {
  auto& settings = GlobelValue::s_autoTavernConfigInfo;
  settings.generalList = {2};
  r.tap("dialog.tavern.text14").tapTag(10000).tapTag(10001);
  typeTurns(r, turns).tap("wifeandson.onekeysendgift.text4").tap("comfirm");
}

}  // namespace

TEST(Tavern, AVisitorTeachesAGeneralAndTheRunPlaysThreeTurns) {
  Robot r;
  r.enterCity().tap("f210.png").answered().run(0.2).snapshot("tavern");
  EXPECT_TRUE(r.sees("洛阳") && r.sees("37/100"));

  EXPECT_TRUE(r.tap("童渊").answered().snapshot("talk").sees("武力+1"));
  r.tap("dialog.recruit.talk.comfirm").tap("张飞").tap("dialog.tavern.ok").tap("comfirm").answered().run(1);
  EXPECT_EQ(pointsOf(3, kForce), 1u);
  EXPECT_FALSE(r.sees("童渊") || catalogue::isOpen("TavernAddAttr"));

  r.tap("dialog.tavern.text14").tapTag(10000).tapTag(10001).drag({380, 100}, {380, 200}).run(1);
  r.tap("dialog.tavern.text23").tap("张飞").snapshot("run_generals").tap("dialog.tavern.text11").snapshot("settings");
  typeTurns(r, "3").snapshot("turns").forgetSent().tap("wifeandson.onekeysendgift.text4").tap("comfirm");
  EXPECT_TRUE(r.tap("dialog.tavern.close").sees("dialog.tavern.text26"));
  ASSERT_TRUE(r.untilSees("dialog.tavern.text33"));
  EXPECT_EQ(r.timesSent<Packet_C2S_TavernTalkWithNpc>(), 3);
  EXPECT_EQ(r.timesSent<Packet_C2S_lookForOtherCity>(), 1);
  EXPECT_EQ(pointsOf(3, kCaptain), 1u);
  EXPECT_EQ(pointsOf(3, kSoldiers), 100u);
  r.tap("dialog.tavern.close");
  EXPECT_FALSE(catalogue::isOpen("CCTarvernDialog"));
}

TEST(Tavern, WhoServesAlreadyIsNoGuest) {
  Robot r;
  EXPECT_TRUE(enterTavern(r.logIn()).sees("神关羽"));
  Packet_C2S_ExWeaponMeterial().send();
  EXPECT_FALSE(enterTavern(r.answered().tap("dialog.tavern.close")).sees("神关羽"));
}

TEST(Tavern, HighCitiesGetNewVisitorsForNothingMoreOften) {
  for (auto [level, looks, invites] : {std::tuple{209, 3, 1},
                                       {210, 6, 1},
                                       {239, 6, 1},
                                       {240, 6, 2},
                                       {269, 6, 2},
                                       {270, 10, 2},
                                       {289, 10, 2},
                                       {290, 10, 3}}) {
    EXPECT_EQ(generals::freeLooksADay(level), looks) << level;
    EXPECT_EQ(generals::freeInvitesADay(level), invites) << level;
  }
}

TEST(Tavern, AsManyInvitesAreFreeAsTheBoxSays) {
  Robot r;
  enterTavern(r.logIn());
  const int free = generals::freeInvitesADay(player::cityLevel());
  for (int made = 0; made <= free; ++made) {
    const i64 gold = player::gold();
    for (r.tap("dialog.tavern.pleaseDrink"); r.asked();) r.tap("comfirm");
    r.answered().run(0.5);
    EXPECT_EQ(player::gold(), gold - (made < free ? 0 : 50)) << made;
  }
}

TEST(Tavern, TalksCostFromTheSeventhOn) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.gold = 45; });
  enterTavern(r).withhold<Packet_C2S_TavernTalkWithNpc>();
  u32& used = GlobelValue::s_tavernLoadTavernInfo.talkTimes;
  for (const auto& [talks, price] : {std::pair{6u, "5"}, {9u, "20"}, {15u, "50"}, {20u, "50"}}) {
    used = talks;
    EXPECT_TRUE(r.tap("行商").sees(price + gameText("gold"))) << talks;
    r.tap("cancel");
  }
  auto& renewals = GlobelValue::s_tavernFreeExpireTime;
  renewals.looksUsed = renewals.invitesUsed = 99;
  for (auto [discount, look, invite] : {std::tuple{100, "10", "50"}, {60, "6", "30"}}) {
    GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
    GlobelValue::s_activityIdAndDiscount[13] = {true, discount};
    EXPECT_TRUE(r.tap("dialog.tavern.findother").sees(look + gameText("gold"))) << discount;
    EXPECT_TRUE(r.tap("cancel").tap("dialog.tavern.pleaseDrink").sees(invite + gameText("gold"))) << discount;
    r.tap("cancel");
  }
  GlobelValue::activityIsOpen = false;

  EXPECT_TRUE(r.tap("行商").tap("comfirm").toasted("rider.label.goldNotEnough"));
  used = 5;
  EXPECT_FALSE(r.tap("行商").tap("童渊").asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_TavernTalkWithNpc>(), 1);
  EXPECT_EQ(r.sent<Packet_C2S_TavernTalkWithNpc>().visitorId, 11u);
}

TEST(Tavern, AFreeInviteAlwaysWarnsAndAPaidOneUntilTicked) {
  Robot r;
  enterTavern(r.logIn([](Lord& lord) { lord.levels[0] = 200; }));  // later on he has more of the free ones
  EXPECT_TRUE(r.tap("dialog.tavern.pleaseDrink").tap("comfirm").sees("dialog.recruit.teshurenwu"));
  r.tap("c206_1.png").tap("comfirm").answered();
  EXPECT_TRUE(r.toasted(gameText("dialog.tavern.text7", 20)));
  EXPECT_FALSE(r.tap("dialog.tavern.pleaseDrink").tap("comfirm").answered().asked());
  EXPECT_EQ(player::gold(), 49'950);
  EXPECT_TRUE(r.tap("dialog.tavern.findother").tap("comfirm").sees("dialog.recruit.teshurenwu"));

  r.tap("cancel").tap("dialog.tavern.text4").answered().tapTag(0).answered();
  EXPECT_TRUE(r.sees("足下屡屡相邀"));
  EXPECT_FALSE(r.sees("37/100") || r.sees("38/100"));
}

TEST(Tavern, TheRunStopsWhenThePurseIsEmpty) {
  Robot r;
  enterTavern(r.logIn([](Lord& lord) { lord.character.gold = 9; }));
  startRun(r, "50");
  ASSERT_TRUE(r.untilSees("rider.label.goldNotEnough"));
  EXPECT_TRUE(r.run(2).sees("dialog.tavern.text14"));
  EXPECT_EQ(r.timesSent<Packet_C2S_lookForOtherCity>(), 0);
}

TEST(Tavern, ARunThatHeStopsHasNotUsedUpItsTurns) {
  Robot r;
  enterTavern(r.logIn());
  startRun(r, "50");
  r.answered().tap("dialog.tavern.text26").run(1);
  EXPECT_FALSE(r.toasted("dialog.tavern.text33"));
}

TEST(Tavern, TheRunEndsWhereTheServerSaysNothing) {
  Robot r;
  enterTavern(r.logIn()).withhold<Packet_C2S_lookForOtherCity>();
  startRun(r, "50");
  ASSERT_TRUE(r.until([&] { return r.timesSent<Packet_C2S_lookForOtherCity>() > 0; }));
  EXPECT_TRUE(r.run(2).sees("dialog.tavern.text26"));
  EXPECT_TRUE(r.run(30, 0.1).sees("dialog.tavern.text14"));
  EXPECT_EQ(r.timesSent<Packet_C2S_lookForOtherCity>(), 1);
}

TEST(Tavern, TheRunStopsWhenNobodyCanTakeThePoints) {
  Robot r;
  enterTavern(r.logIn([](Lord& lord) { lord.general(2)->reincarnationTimes = 0; }));
  startRun(r, "5");
  EXPECT_TRUE(r.toasted(gameText("dialog.tavern.text35", "武力")));
  EXPECT_EQ(r.timesSent<Packet_C2S_TavernTalkWithNpc>(), 0);
}

TEST(Tavern, TheRunSparesAGeneralWhomThePointsWouldLiftOverTheCap) {
  Robot r;
  r.logIn([](Lord& lord) { lord.general(2)->reincarnationTimes = 1; });
  r.withhold<Packet_C2S_loadTavernInfo>().withhold<Packet_C2S_TavernTalkWithNpc>();
  tables::put(XML_NAME::NPCDialog150, R"(<N><Dialog ident="77" name="x" npcType="3">
      <Effect><Attr effectType="7" effectValue="200"/></Effect></Dialog></N>)");
  Packet_S2C_TavernLoadTavernInfo tavern;
  tavern.npcs = {{3, 77}};
  for (auto [points, talks] : {std::pair{3900u, 0}, {3800u, 1}}) {
    roster::findListed(2)->tavernAttrPoints[kSoldiers] = points;
    r.open("CCTarvernDialog").answer(tavern).answer<Packet_S2C_GeneralSoulTavernAttri>(0, 0, 0, 0).run(0.1);
    auto& settings = GlobelValue::s_autoTavernConfigInfo;
    settings.generalList = {2}, settings.npcList = {77}, settings.count = 1;
    r.find<generals::CCTarvernDialog>()->autoTalkWithNPCExt();
    EXPECT_EQ(r.timesSent<Packet_C2S_TavernTalkWithNpc>(), talks) << points;
  }
}

TEST(Tavern, TurnsOutOfRangeAreRefused) {
  Robot r;
  enterTavern(r.logIn()).tap("dialog.tavern.text14");
  EXPECT_TRUE(typeTurns(r, "9999999999").tap("wifeandson.onekeysendgift.text4").sees("wifeandson.timewarring"));
}

TEST(Tavern, FiveGeneralsGetThePointsOfARunInTheOrderOfTheirChoice) {
  Robot r;
  enterTavern(r.logIn());
  std::vector<i32> ids;
  for (const SGeneralInfo* general : GlobelValue::generalList) ids.push_back(general->generalId);
  auto& chosen = GlobelValue::s_autoTavernConfigInfo.generalList = {ids[9], ids[10], ids[11]};
  r.tap("dialog.tavern.text14").drag({380, 100}, {380, 200}).run(1).tap("dialog.tavern.text23");

  const auto tap = [&](int id, bool inTable) {
    const auto buttons = r.buttons();
    const auto found = std::ranges::find_if(
        buttons, [&](MenuItem* item) { return item->tag() == id && bool(item->ancestor<ScrollView>()) == inTable; });
    ASSERT_NE(found, buttons.end()) << id;
    r.tap(*found);
  };
  tap(ids[0], true), tap(ids[1], true), tap(ids[2], true);
  EXPECT_TRUE(r.toasted("dialog.tavern.text15"));
  tap(ids[10], false);
  r.tap("dialog.tavern.text12").drag({285, 140}, {285, 310}).drag({285, 140}, {285, 310}).run(2);
  tap(ids[10], true);
  r.tap("dialog.tavern.text11");
  EXPECT_EQ(chosen, (std::vector{ids[9], ids[11], ids[0], ids[1], ids[10]}));
}

TEST(Tavern, ARunThatWouldTalkToNobodyDoesNotStart) {
  Robot r;
  enterTavern(r.logIn());
  GlobelValue::s_autoTavernConfigInfo.generalList = {2};
  typeTurns(r.tap("dialog.tavern.text14"), "5").tap("wifeandson.onekeysendgift.text4");
  EXPECT_TRUE(r.toasted("dialog.tavern.text32"));
  EXPECT_FALSE(r.asked());
}

TEST(TavernBank, AHoldCountsUpToTheBankOrTheCap) {
  Robot r;
  enterTavern(r.logIn([](Lord& lord) {
    lord.general(3)->reincarnationTimes = 1;
    lord.general(3)->tavernAttrPoints[kSoldiers] = 3850;
  }));
  r.tap("d724.png").snapshot("side_panel").tap("dialog.tavern.text2").tap("张飞").tapAt(kOkButton).answered();
  EXPECT_EQ(pointsOf(3, kCaptain), 1u);

  r.tapAt({670, 405}).tap("张飞").press(kOkButton).run(2).lift().answered();
  EXPECT_EQ(pointsOf(3, kSoldiers), 4050u);
  EXPECT_FALSE(r.sees("张飞"));

  r.tap("关羽").press(kOkButton).run(3).lift().answered().run(1);
  EXPECT_EQ(r.sent<Packet_C2S_TavernAttriAdd>().amount, 1000u);
  EXPECT_EQ(r.tapAt(kOkButton).timesSent<Packet_C2S_TavernAttriAdd>(), 3);
}

TEST(TavernBank, AGeneralsCapGrowsWithEachRebirth) {
  SGeneralInfo general;
  general.reincarnationTimes = 3;
  general.tavernAttrPoints = {1000, 1, 2, 6};
  for (auto [effect, room] : {std::pair{generals::kCaptainPoints, 4},
                              {generals::kForcePoints, 0},
                              {generals::kIntelligencePoints, 5},
                              {generals::kSoldierPoints, 11'000}})
    EXPECT_EQ(generals::PointKind::of(effect)->room(general), room) << effect;
}

TEST(TavernBank, AFingerThatSlidesOffSpendsNothing) {
  Robot r;
  enterTavern(r.logIn()).tap("d724.png").tap("dialog.tavern.text2");
  r.drag(kOkButton, {600, 50}).run(3).tapAt({600, 50});
  EXPECT_EQ(r.timesSent<Packet_C2S_TavernAttriAdd>(), 0);
}

TEST(TavernActivity, RewardsOfTheWrongShapeAreSkipped) {
  const auto npcs = generals::activityNpcsIn(
      R"({"41": {"a": {"6": [{"id": 101}], "1": 5}, "b": {"7": [[28, 2]], "6": [{}], "3": [[1]]}, "c": 4}, "42": []})");
  const auto& rewards = npcs.at(41).rewards;
  ASSERT_EQ(rewards.size(), 2u);
  EXPECT_EQ(std::tuple(rewards[0].type, rewards[0].first, rewards[1].first, rewards[1].second),
            std::tuple(6, 101, 28, 2));
  EXPECT_TRUE(generals::activityNpcsIn("[1").empty());
}

TEST(TavernActivity, ItsGuestGrantsPointsUntilItEnds) {
  Robot r;
  r.logIn().withhold<Packet_C2S_loadTavernInfo>();
  GlobelValue::g_tavernActivityState = true;
  GlobelValue::s_travelActivityInfo.endTime = clocks::now() + 5;
  GlobelValue::s_travelActivityInfo.content = R"({"41": {"a": {"6": [{"id": 101}], "7": [[28, 2]]}}})";
  Packet_S2C_TavernLoadTavernInfo tavern;
  tavern.npcs = {{generals::kActivityNpc, 41}};
  r.open("CCTarvernDialog").answer(tavern).answer<Packet_S2C_GeneralSoulTavernAttri>(0, 0, 0, 0).run(0.1);
  EXPECT_TRUE(r.sees("dialog.tavern.text38"));
  EXPECT_TRUE(r.tap("杜康").answered().sees("铁剑*1  武力+2"));
  EXPECT_TRUE(r.tap("dialog.recruit.talk.comfirm").sees("武力 +2"));
  r.tap("c52_1.png").tap("dialog.tavern.findother").tap("comfirm");
  EXPECT_FALSE(r.sees("dialog.recruit.teshurenwu")) << "he has left";
  EXPECT_FALSE(r.run(6).sees("dialog.tavern.text38"));
}

TEST(Bank, WhatTheFullGeneralCantTakeGoesToNobodyElse) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.general(3)->reincarnationTimes = 2;
    lord.general(3)->tavernAttrPoints[kCaptain] = 1;
  });
  enterTavern(r).tap("d724.png").tap("dialog.tavern.text2").tap("张飞");
  for (int i = 0; i < 4; ++i) r.tapAt(kOkButton).answered().run(0.15);
  EXPECT_GT(r.timesSent<Packet_C2S_TavernAttriAdd>(), 1);
  for (const auto& each : r.allSent<Packet_C2S_TavernAttriAdd>()) EXPECT_EQ(each.generalId, 3u);
}

TEST(Tavern, TheGuestOfHonourWhoVowsToServeCanBeRecruited) {
  constexpr u8 kSpecial = 5;
  constexpr u32 kGuest = 113, kGuanYu = 601;
  Robot r;
  r.logIn();
  Packet_C2S_TavernTalkWithNpc::of(kSpecial, kGuest).send();
  r.answered().open("CCRecruitDialog").answered();
  EXPECT_EQ(std::ranges::count(GlobelValue::recruitGeneralList, kGuanYu), 1);
  r.tap("c52_1.png").open("CCTarvernDialog").answered();
  EXPECT_FALSE(r.sees("关羽")) << "he needn't be met any more";
}

TEST(Tavern, AnEmptyChairTakesNoTalk) {
  Robot r;
  r.logIn().open("CCTarvernDialog").answered().tap("行商").answered().tap("dialog.recruit.talk.comfirm");
  r.tap("dialog.tavern.close").run(0.1).open("CCTarvernDialog").answered().tapAt({90, 360});
  EXPECT_EQ(r.timesSent<Packet_C2S_TavernTalkWithNpc>(), 1);
  EXPECT_GE(r.tap("陆逊").timesSent<Packet_C2S_TavernTalkWithNpc>(), 2);
}

TEST(Tavern, NothingIsOfferedBeforeItsStateHasCome) {
  Robot r;
  r.logIn().withhold<Packet_C2S_loadTavernInfo>().open("CCTarvernDialog").run(0.2);
  for (const char* way : {"dialog.tavern.findother", "dialog.tavern.pleaseDrink"})
    EXPECT_FALSE(r.tap(way).run(31, 0.1).tap(way).asked()) << way;
  EXPECT_TRUE(answersCome<Packet_C2S_loadTavernInfo>(r).tap("dialog.tavern.findother").asked());
}

TEST(Bank, AnAnswerUnderAPressedButtonAddsNothing) {
  Robot r;
  enterTavern(r.logIn()).tap("d724.png").tap("dialog.tavern.text2").tap("张飞").withhold<Packet_C2S_TavernAttriAdd>();
  r.tapAt(kOkButton).run(5.1, 0.1).press(kOkButton);
  EXPECT_EQ(answersCome<Packet_C2S_TavernAttriAdd>(r).timesSent<Packet_C2S_TavernAttriAdd>(), 1);
}

TEST(Bank, AHeldButtonTellsOnceThatItCanGiveNoMore) {
  Robot r;
  enterTavern(r.logIn()).tap("d724.png").tap("dialog.tavern.text2").tap("张飞");
  r.press(kOkButton);
  ASSERT_TRUE(r.until([&] { return !r.toasts().empty(); }));
  EXPECT_EQ(r.run(0.5).toasts().size(), 1u);
  r.lift().answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_TavernAttriAdd>(), 1);
}

TEST(Tavern, WhomHeHasTalkedToBeforeHeLeftSaysNothingAgain) {
  Robot r;
  enterTavern(r.logIn()).withhold<Packet_C2S_TavernTalkWithNpc>().tap("行商").tap("dialog.tavern.close");
  EXPECT_FALSE(catalogue::isOpen("CCTarvernDialog"));
  answersCome<Packet_C2S_TavernTalkWithNpc>(r);
  for (enterTavern(r).tap("dialog.tavern.findother"); r.asked();) r.tap("comfirm");
  r.answered().run(0.2);
  EXPECT_FALSE(catalogue::isOpen("TalkDialogExt"));
}

TEST(Tavern, ASecondQuickTapSendsNobodyOffWhomHeHasNotSeen) {
  Robot r;
  enterTavern(r.logIn([](Lord& lord) { lord.levels[0] = 200; }));  // only one invite is free
  r.tap("dialog.tavern.pleaseDrink").tap("comfirm").tap("comfirm").answered().run(1);
  for (int question : {61, 65}) setDontAskAgain(question);
  const Vec invite{450, 30};
  r.press(invite).lift().answered().press(invite).lift().answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_InviteForDrink>(), 2);
}

TEST(TavernBank, SoldierPointsBringSoldiers) {
  Robot r;
  const u32 before = (r.logIn(), roster::findListed(1)->soldierMax);
  Packet_C2S_loadTavernInfo().send();
  Packet_C2S_TavernAttriAdd::of(1, 7, 100).send();
  r.answered();
  EXPECT_EQ(pointsOf(1, kSoldiers), 100u);
  EXPECT_EQ(roster::findListed(1)->soldierMax, before + 100);
}

TEST(Tavern, AVisitorWhoServesAlreadyIsNoCandidate) {
  constexpr u32 kVisitor = 13;
  constexpr u8 kGeneral = 2;
  Robot r;
  r.logIn([](Lord& lord) { lord.addGeneral(kVisitor); }).open("CCRecruitDialog").answered();
  Packet_C2S_TavernTalkWithNpc::of(kGeneral, kVisitor).send();
  r.answered();
  EXPECT_FALSE(holds(GlobelValue::recruitGeneralList, kVisitor));
}

TEST(Tavern, ATalkNamesItsPriceOnceAndWhenItIsPaid) {
  Robot r;
  r.logIn();
  for (int i = 0; i < 10; ++i) Packet_C2S_TavernAllocatePoints::of(2, 999, 3).send();
  enterTavern(r.answered()).tap("行商").tap("c206_1.png").tap("comfirm");
  EXPECT_FALSE(r.toasted("黄金")) << "the box has named it";
  r.answered().tap("dialog.recruit.talk.comfirm");

  const i64 gold = player::gold();
  EXPECT_FALSE(r.tap("童渊").toasted("黄金")) << "he waits to be told whom to teach";
  r.answered();
  EXPECT_EQ(player::gold(), gold);
  r.tap("dialog.recruit.talk.comfirm").tap("张飞").tap("dialog.tavern.ok").tap("comfirm");
  EXPECT_TRUE(r.toasted("-30黄金"));
  r.answered();
  EXPECT_EQ(player::gold(), gold - 30);
}

TEST(Tavern, AnInviteNamesItsPriceThoughAGuestIsLeftBehind) {
  Robot r;
  enterTavern(r.logIn([](Lord& lord) { lord.levels[0] = 200; }));
  for (int invite : {0, 1, 2}) {  // a free one, one that he ticks away, and one without a question
    const i64 gold = player::gold();
    r.tap("dialog.tavern.pleaseDrink");
    if (invite == 1) r.tap("c206_1.png");
    while (r.asked()) r.tap("comfirm");
    EXPECT_EQ(r.toasted("-50黄金"), invite == 2) << invite;
    r.answered().run(6);
    EXPECT_EQ(player::gold(), gold - (invite ? 50 : 0)) << invite;
  }
}
