#include "generals/soul/soul_page.h"
#include "host/server/sample.h"
#include "protocol/ranking.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"
#include "ui/dialog/notice_layer.h"

TOUR_WINDOWS("src/generals/soul");

namespace {

using Page = generals::CCNewGeneralSoulDialog;
using Levels = std::vector<int>;
using Inject = Packet_C2S_GeneralSoulLevelUp;
using Reset = Packet_C2S_GeneralSoulReset;

constexpr int kTower = 19;
constexpr Vec kDragon{468, 310}, kTortoise{510, 195}, kAmountField{300, 300};
constexpr i32 kNoLock = -1, kLongAgo = 1000;

Robot& openPage(Robot& r) { return r.open("CCNewGeneralSoulDialog").answered().run(0.2); }

// Experience in the order of the wire: dragon, tiger, tortoise, bird, roc.
Robot& tellSouls(Robot& r, std::array<i32, 5> experience, i32 lockEnd = kNoLock) {
  return r.answer<Packet_S2C_GeneralSoulInfo>(experience, lockEnd).run(0.2);
}

// What the captions under the beasts read, by tag.
Levels shownLevels(Robot& r) {
  Levels levels;
  for (const std::string& text : r.texts()) {
    if (text.starts_with("LV")) levels.push_back(std::stoi(text.substr(2)));
  }
  return levels;
}

void waitOutTheLock(Robot& r) {
  ASSERT_TRUE(r.untilSees("00:00:10"));
  EXPECT_TRUE(r.snapshot("locked").tap("generalsoul.text3").toasted("generalsoul.text19"));
  ASSERT_TRUE(r.untilSees("00:00:00"));
  EXPECT_TRUE(r.run(8).sees("generalsoul.text4"));
}

}  // namespace

TEST(Soul, ThePlayerInjectsAllHeHasAndFindsHisBeastsGrown) {
  Robot r;
  foldIcons(r.enterCity()).tapBuilding(kTower).tapTag(4).answered().run(0.2);
  EXPECT_EQ(shownLevels(r), (Levels{2, 1, 3, 1, 2}));

  EXPECT_TRUE(r.tap("generalsoul.text2").tap("generalsoul.inject1").sees("消耗将魂 80000，注魂 16000 次"));
  const i64 power = player::power();
  r.snapshot("inject").tap("generalsoul.inject3").answered().run(0.3).snapshot("injected");
  EXPECT_GT(player::power(), power);
  EXPECT_TRUE(CCNoticeLayer::sharedNoticeLayer()->powerPanel);
  EXPECT_TRUE(r.sees("注入将魂 80000，获得经验：\n青龙 19200，白虎 17600，朱雀 16000\n玄武 14400，鲲鹏 12800"));
  // The page has been rebuilt under the box, whose touches it must not take.
  r.tapAt({745, 23}).run(0.1);
  ASSERT_TRUE(r.find<Page>());
  r.tap("comfirm");
  EXPECT_EQ(shownLevels(r), (Levels{6, 5, 6, 5, 5}));
  EXPECT_EQ(player::soul(), 0);

  r.press(kDragon).moveTo({100, 100}).snapshot("tooltip");
  for (const char* line : {"青龙 LV6", "当前：普通伤害 +9%", "下级：普通伤害 +10.5%", "下级：22400/28000"})
    EXPECT_TRUE(r.sees(line)) << line;
  EXPECT_FALSE(r.lift().sees("22400/28000"));
  EXPECT_TRUE(r.press(kTortoise).sees("当前：所受伤害 -5%"));
}

TEST(Soul, ThePlayerLocksWaitsResetsAndThenSkipsTheReplay) {
  Robot r;
  openPage(r.logIn()).tap("generalsoul.text4").tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSoulLock>(), 0);  // only after the animation
  waitOutTheLock(r);

  const i64 silver = player::silver(), gold = player::gold();
  r.tap("generalsoul.text3").tap("重置白虎 LV1").run(0.1).snapshot("reset");
  EXPECT_TRUE(r.sees(strf("花费银币 %d，黄金 10", 1000 * r.lord().cityLevel())));
  r.tap("generalsoul.reset8").answered().run(0.2);
  EXPECT_EQ(r.sent<Reset>().resetCode, 20u);
  EXPECT_EQ(shownLevels(r), (Levels{0, 1, 0, 0, 0}));
  EXPECT_EQ(GlobelValue::rankPowerAtriInfo.soulValue, 10 * (2 + 3 + 3 + 1)) << "the roc adds nothing";
  EXPECT_EQ(shownLevels(r.tap("comfirm").run(1).snapshot("replay")), (Levels{1, 2, 1, 1, 1}));
  EXPECT_EQ(shownLevels(r.run(5)), (Levels{2, 3, 3, 1, 2}));

  r.tapAt({460, 25}).run(0.1).tap("generalsoul.text12").tap("comfirm");
  waitOutTheLock(r);
  EXPECT_TRUE(r.tap("generalsoul.text3").sees(strf("花费银币 %d，黄金 30", 12 * 12 * 10 * r.lord().cityLevel())));
  r.tap("generalsoul.reset8").answered().run(0.2);  // the tiger is still chosen
  EXPECT_EQ(shownLevels(r), (Levels{2, 5, 3, 1, 2}));
  EXPECT_EQ(player::silver(), silver - (10 * 10 + 12 * 12) * 10 * r.lord().cityLevel());
  EXPECT_EQ(player::gold(), gold - 10 - 30);
}

TEST(Soul, ALockCountsThoughHeLeavesDuringItsAnimation) {
  Robot r;
  openPage(r.logIn()).tap("generalsoul.text4").tap("comfirm").tap("generalsoul.text1").run(2);
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSoulLock>(), 1);
}

TEST(Soul, ThePageCanBeLeftWithoutItsAnswerOrItsFiles) {
  Robot r;
  openPage(r.logIn().withhold<Packet_C2S_GeneralSoulInfo>()).tapAt(kDragon).tap("generalsoul.text1").run(0.1);
  EXPECT_FALSE(r.find<Page>());

  openPage(r).find<Page>()->onResourceLoaded(false, 0);
  EXPECT_TRUE(r.run(0.1).sees("download.texttext1"));
  EXPECT_FALSE(r.find<Page>());
}

TEST(Soul, LevelsFollowTheTableAtItsEdges) {
  Robot r;
  tables::put(XML_NAME::Souls, R"(<Souls>
      <Soul ident="1" desc="a"><Level ident="1" exp="10" value=" 0.05"/><Level ident="2" exp="20" value="0.125"/></Soul>
      <Soul ident="2" desc="b"><Level ident="1" exp="10" value="1 200"/></Soul>
      <Soul ident="4" desc="d"><Level ident="1" exp="10" value="0.02"/></Soul>
      <Soul ident="6" desc="f"><Level ident="1" exp="0" value="7"/></Soul></Souls>)");
  tellSouls(r.open("CCNewGeneralSoulDialog"), {10, 5000, 9, 77, 77}, kLongAgo);
  EXPECT_EQ(shownLevels(r), (Levels{1, 1, 0, 0, 0}));
  for (const char* bonus : {"+5%", "+1200", "-0%"}) EXPECT_TRUE(r.sees(bonus)) << bonus;
  EXPECT_EQ(r.run(10).timesSent<Packet_C2S_GeneralSoulInfo>(), 1);

  tellSouls(r, {20, 10, 10, 0, 0}, kLongAgo);
  EXPECT_EQ(shownLevels(r), (Levels{2, 1, 0, 1, 0}));
  EXPECT_TRUE(r.tap("generalsoul.text2").toasted("generalsoul.text22"));
  EXPECT_FALSE(r.tap("generalsoul.text3").sees("generalsoul.reset8"));
}

TEST(Soul, TheRocBringsEachGeneralItsSoldiers) {
  Robot r;
  r.logIn();
  const u32 before = roster::findGeneral(1)->soldierMax;
  openPage(r).tap("generalsoul.text2").tap("generalsoul.inject1").tap("generalsoul.inject3").answered().run(0.3);
  EXPECT_EQ(roster::findGeneral(1)->soldierMax, before + 600);
}

TEST(Soul, WhoJoinsLaterLeadsTheRocsSoldiersToo) {
  constexpr u32 kLater = 20;
  Robot r;
  openPage(r.logIn()).tap("generalsoul.text2").tap("generalsoul.inject1").tap("generalsoul.inject3").answered();
  Packet_C2S_RecruitGeneral::of(kLater).send();
  r.answered();
  EXPECT_EQ(roster::findGeneral(kLater)->soldierMax, Lord().addGeneral(kLater).soldierMax + 1000);
}

TEST(Soul, AtItsTopABeastPromisesNothingMore) {
  Robot r;
  tellSouls(openPage(r.logIn()), {900'000, 0, 0, 0, 0});
  EXPECT_TRUE(r.press(kDragon).sees("当前：普通伤害 +15%"));
  EXPECT_FALSE(r.sees("下级：普通伤害 +4.5%"));
}

TEST(Soul, AnAnswerUnderADialogShowsWhenThatIsGone) {
  Robot r;
  tellSouls(openPage(r.logIn()).tap("generalsoul.text20"), {6000, 6000, 6000, 6000, 6000});
  EXPECT_EQ(shownLevels(r), (Levels{2, 1, 3, 1, 2}));
  EXPECT_EQ(shownLevels(r.tap("c272_1.png").run(0.2)), (Levels{3, 3, 3, 3, 3}));
}

TEST(Soul, NoMoreIsInjectedThanTheSoulAllows) {
  const struct {
    i64 soul;
    const char* typed;
    std::vector<const char*> taps;
    u32 sent;
  } cases[] = {
      {12'000, "2000", {"d388.png"}, 2400},
      {12'000, "500", {"d386.png"}, 0},
      {12'005, "99999999999999999999999999", {}, 2401},
      {4, "7", {"generalsoul.inject1"}, 0},
      {20'000'000'000, "2147483647", {}, 2'100'000'000},
      {20'000'000'000, "", {"generalsoul.inject1", "d388.png", "d386.png"}, 2'099'999'000},
  };
  Robot r;
  openPage(r.logIn().withhold<Inject>());
  for (const auto& c : cases) {
    r.tell([&](Reply& reply) { reply.lord.character.generalSoul = c.soul; }).forgetSent();
    r.tap("generalsoul.text2").tapAt(kAmountField).type(std::string("\b") + c.typed + "\n");
    for (const char* word : c.taps) r.tap(word);
    r.tapAt({300, 150}).tap("generalsoul.inject4").run(0.1);
    ASSERT_EQ(r.timesSent<Inject>(), c.sent ? 1 : 0) << c.typed;
    if (c.sent) EXPECT_EQ(r.sent<Inject>().amount, c.sent);
    r.run(30.5, 0.5);  // it is refused without a word
  }
}

TEST(Soul, TheOutcomeNamesWhatWasInjected) {
  Robot r;
  openPage(r.logIn().withhold<Inject>()).tap("generalsoul.text2").tapAt(kAmountField).type("\b10\n");
  r.tap("generalsoul.inject3").tapAt(kAmountField).type("\b\b7\n");
  EXPECT_TRUE(answersCome<Inject>(r).sees("注入将魂 50，"));

  r.tap("comfirm").forgetSent().withhold<Inject>().tap("generalsoul.text2").tapAt(kAmountField).type("\b20\n");
  r.tap("generalsoul.inject3").run(30.5, 0.5).tap("generalsoul.inject4").run(0.1).tap("generalsoul.text2");
  EXPECT_TRUE(answersCome<Inject>(r).sees("注入将魂 100，")) << "he has come back to the dialog meanwhile";
}

TEST(Soul, AResetNeedsCoinThenGoldAndShowsAFallenLevelAtOnce) {
  Robot r;
  openPage(r.logIn().withhold<Reset>()).tap("generalsoul.text3").tap("重置朱雀 LV3").run(0.1);
  auto resetWith = [&](i64 coin, int gold) -> Robot& {
    r.tell([&](Reply& reply) { reply.lord.character.silver = coin, reply.lord.character.gold = gold; });
    return r.tap("generalsoul.reset8");
  };
  const i64 price = 1000 * r.lord().cityLevel();
  EXPECT_TRUE(resetWith(price - 1, 0).toasted("generalsoul.reset11"));
  EXPECT_TRUE(resetWith(price, 29).toasted("generalsoul.reset12"));
  EXPECT_EQ(r.timesSent<Reset>(), 0);
  EXPECT_EQ(resetWith(price, 30).sent<Reset>().resetCode, 21u);

  tellSouls(r, {3200, 1500, 1000, 1000, 3000})
      .answer<Packet_S2C_GeneralSoulEquipInfo>(std::array<u32, 6>{5, 6, 7, 8, 9, 10})
      .run(0.2);
  EXPECT_TRUE(r.sees("四象共得经验 26：\n青龙 5，白虎 6，朱雀 8\n玄武 7，鲲鹏 9"));
  EXPECT_EQ(shownLevels(r), (Levels{0, 0, 1, 0, 0}));
}

TEST(Soul, AWaitThatEndsWhileThePhoneLiesAsideIsOver) {
  Robot r;
  tellSouls(openPage(r.logIn()), {}, i32(player::serverNow() + 10)).run(1.2);
  ASSERT_TRUE(r.sees("generalsoul.text12"));
  EXPECT_FALSE(r.run(60, 30).run(8).sees("generalsoul.text12"));
}

TEST(Soul, AWaitThatEndsUnderTheRulesIsAskedForOnce) {
  Robot r;
  tellSouls(openPage(r.logIn()), {}, i32(player::serverNow() + 5)).run(1.2).tap("generalsoul.text20").forgetSent();
  r.run(30, 0.1);
  EXPECT_LE(r.timesSent<Packet_C2S_GeneralSoulInfo>(), 1);
}

TEST(Soul, AWaitThatEndsUnderTheQuestionIsNotBegunAnew) {
  Robot r;
  tellSouls(openPage(r.logIn()), {}, i32(player::serverNow() + 10)).run(1.2).tap("generalsoul.text12").run(20, 0.1);
  EXPECT_TRUE(r.tap("comfirm").sees("generalsoul.text13"));
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSoulLock>(), 0);
}

TEST(Soul, ATapRightAfterTheOutcomePaysForNoSecondReset) {
  constexpr Vec kResetButton{300, 130};
  Robot r;
  openPage(r.logIn().withhold<Reset>()).tap("generalsoul.text3").run(0.6).tapAt(kResetButton);
  r.answer<Packet_S2C_GeneralSoulEquipInfo>(std::array<u32, 6>{}).frame().press(kResetButton).run(0.05).lift();
  EXPECT_EQ(r.timesSent<Reset>(), 1);
}
