#include "army/office/force_list.h"
#include "army/office/force_page.h"
#include "army/office/orders.h"
#include "host/player/sight.h"
#include "host/server/sample.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/military_office.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"

TOUR_WINDOWS(
    "src/army/office", .prepare = [](Robot&, const std::string& window) {
      if (window == "CMilitaryFirstGetLayer") military().newlyGot = military().soldiers;
    });

namespace {

constexpr int kBook = 63, kCard = 83;
constexpr Vec kMainButton{731, 349}, kFirstSkillButton{723, 239};

Robot& openOffice(Robot& r) { return r.logIn().open("CMilitaryOfficeBase").answered(); }

}  // namespace

TEST(Office, LevelsAForceAndShortensTheWaitWithCards) {
  Robot r;
  r.enterCity().tapBuilding(player::kMilitaryOffice).tap("军府").answered();
  const int books = military().materialsOwned(kBook);
  EXPECT_TRUE(r.tapAt(kMainButton).snapshot("level_up").sees("兵书*60,12小时"));
  r.tap("comfirm").answered().run(0.2).snapshot("training");
  EXPECT_EQ(military().materialsOwned(kBook), books - 60);
  EXPECT_TRUE(r.sees("MilitaryOffice.text25"));
  r.forgetSent();
  military().getSoldier(1)->elapsed = 12 * 3600 - 1;
  EXPECT_EQ(r.run(3).timesSent<Packet_C2S_ExtraEliteForceSoldierList>(), 1);  // what has become of it

  EXPECT_TRUE(r.tap("c09").sees("0:00:00"));
  r.tap("d386.png").tap("button.sure").answered();
  EXPECT_NEAR(military().getCDLeftTime(1), 4 * 3600, 5);
  r.tap("c09").tap("d388.png").tap("button.sure").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ExtraTrainMilitaryMasionCd>().cards, 1u);
  EXPECT_EQ(military().getSoldier(1)->level, 4u);
  EXPECT_FALSE(r.sees("MilitaryOffice.text25"));
}

TEST(Office, UnlocksAForeignForceAndPresentsItOnce) {
  Robot r;
  EXPECT_TRUE(openOffice(r).tap("虎豹骑").tapAt(kFirstSkillButton).toasted("MilitaryOffice.text9"));
  r.tapAt(kMainButton).tap("comfirm").answered();
  EXPECT_TRUE(r.sees("MilitaryOffice.text26"));
  EXPECT_TRUE(r.sees("编制:1/2"));

  r.tap("c09").tap("button.sure").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ExtraTrainMilitaryMasionUnlockCd>().cards, 3u);
  EXPECT_TRUE(r.sees("d1356.png"));
  EXPECT_TRUE(r.tapAt(kScreenCentre).tapAt(kMainButton).sees("兵书*40,4小时"));  // twice the price of his own
  const int books = military().materialsOwned(kBook);
  r.tap("comfirm").answered();
  EXPECT_EQ(military().materialsOwned(kBook), books - 40);
  EXPECT_FALSE(r.tap("c52").open("CMilitaryOfficeBase").answered().sees("d1356.png"));
}

TEST(Office, EveryUnlockedForceMakesTheNextOneDearer) {
  Robot r;
  r.logIn([](Lord& lord) { lord.gain(practice::stock::kMaterial, 5000, kBook); }).answered();
  for (i64 price : {2000, 2200}) {
    const int id = military().getLockElite().front().soldierId;
    const i64 gold = player::gold();
    EXPECT_EQ(military().getUnlockMilitarySoldierCostGold(id), price);
    Packet_C2S_ExtraUnlockEnemyCountry::of(id).send();
    r.answered();
    EXPECT_EQ(player::gold(), gold - price);
  }
}

TEST(Office, LevelsOfForeignForcesTakeMoreMaterial) {
  for (auto [camp, count] : {std::pair{1, 3}, {2, 6}, {3, 6}, {CMilitaryMgr::kNeutralCamp, 4}})
    EXPECT_EQ(army::levelUpCount(3, camp, 1), count) << camp;
}

TEST(Office, SendsNothingThatHeCannotPayOrHasPaid) {
  Robot r;
  openOffice(r).forgetSent();
  GlobelValue::shipMaterialMap[kBook] = 59;
  GlobelValue::shipMaterialMap[kCard] = 0;
  EXPECT_TRUE(r.tapAt(kMainButton).tap("comfirm").toasted("材料兵书不足"));
  EXPECT_TRUE(r.tap("无当飞军").tap("c09").tap("button.sure").toasted("MilitarySkill.lvup.accelrateCard.lack"));
  for (auto& place : military().positions) place.soldierId = place.soldierId ? place.soldierId : 99;
  EXPECT_TRUE(r.tap("button.cancel").tap("虎豹骑").tapAt(kMainButton).toasted("MilitarySoldier.pos.empty.lack"));
  EXPECT_TRUE(r.sentIds().empty());

  GlobelValue::shipMaterialMap[kBook] = 500;
  r.withhold<Packet_C2S_ExtraTrainMilitaryMasion>().tap("陷阵营").tapAt(kMainButton).tap("comfirm").tapAt(kMainButton);
  EXPECT_FALSE(r.asked());
}

TEST(Office, NewsLeaveTheListWhereItIs) {
  Robot r;
  openOffice(r).tap("虎豹骑");
  auto* forces = r.find<army::CMilitarySoldier>();
  const int chosen = forces->getCurElite();
  r.find<ListView>()->setContentOffset({});  // the last rows
  Packet_C2S_ExtraEliteForceSoldierList().send();
  Packet_C2S_ExtraEliteForcePosList().send();
  r.answered();
  EXPECT_EQ(forces->getCurElite(), chosen);
  EXPECT_EQ(r.find<ListView>()->contentOffset(), Vec());
}

TEST(Office, TimeThatHasPassedMeanwhileTakesNoCard) {
  Robot r;
  openOffice(r).tap("无当飞军");
  EliteForceSoldier* soldier = military().getSoldier(2);
  ASSERT_EQ(soldier->state, CMilitaryMgr::kTraining);
  soldier->elapsed += u32(military().getCDLeftTime(2) % 28800) - 2;
  const i64 cards = military().getCDLeftTime(2) / 28800;
  r.tap("c09").run(4).tap("button.sure");
  EXPECT_EQ(i64(r.sent<Packet_C2S_ExtraTrainMilitaryMasionCd>().cards), cards);
}

TEST(Office, ALevelUpTakesItsMaterialThoughTheWindowHasClosed) {
  Robot r;
  openOffice(r).withhold<Packet_C2S_ExtraTrainMilitaryMasion>();
  const int books = military().materialsOwned(kBook);
  r.tapAt(kMainButton).tap("comfirm").tap("c52").answer<Packet_S2C_ExtraTrainMilitaryMasion>(u32{1}, u32{0}).run(0.1);
  EXPECT_FALSE(catalogue::isOpen("CMilitaryOfficeBase"));
  EXPECT_EQ(military().materialsOwned(kBook), books - 60);
}

TEST(Office, WhatComesLateUnderTheQuestionIsNotOrderedAgain) {
  const auto expectOnce = [](auto request, const char* force, Vec page, Vec button) {
    using Request = decltype(request);
    Robot r;
    openOffice(r).withhold<Request>().tap(force).tapAt(page).tapAt(button).tap("comfirm").run(7.2, 0.1).tapAt(button);
    EXPECT_TRUE(r.asked());
    answersCome<Request>(r).tap("comfirm");
    if (r.asked()) r.tap("comfirm");  // at another price
    EXPECT_EQ(r.timesSent<Request>(), 1) << force;
  };
  expectOnce(Packet_C2S_ExtraTrainMilitaryMasion(), "陷阵营", kScreenCentre, kMainButton);
  expectOnce(Packet_C2S_ExtraUnlockEnemyCountry(), "虎豹骑", kScreenCentre, kMainButton);
  expectOnce(Packet_C2S_ExtraMilitaryMasionSkillLevelUp(), "陷阵营", kFirstSkillButton, {400, 105});
}

TEST(Office, RaisesASkillWhileTheForceIsHighEnough) {
  Robot r;
  EXPECT_TRUE(openOffice(r).tapAt(kFirstSkillButton).sees("120/24"));
  const Vec raise{400, 105};
  r.tapAt(raise).tap("comfirm").answered();
  EXPECT_TRUE(r.sees("96/36"));
  r.tapAt({400, 190});
  EXPECT_TRUE(r.sees("锐气Lv.2") && r.sees("锐气Lv.3"));
  r.tapAt(raise).tap("comfirm").answered();
  EXPECT_TRUE(r.sees("MilitarySkill.lvup.max"));
  EXPECT_FALSE(r.sees("锐气Lv.2") || r.tapAt(raise).asked());
  EXPECT_TRUE(r.tap("c52").sees("MilitarySkill.lvup.max")) << "the office names no level for it either";
}

TEST(Office, JustTheMaterialThatASkillNeedsIsEnough) {
  constexpr int kTally = 73;
  Robot r;
  openOffice(r);
  GlobelValue::shipMaterialMap[kTally] = 24;
  r.tapAt(kFirstSkillButton);
  const auto* count = dynamic_cast<Label*>(sight::find("24/24"));
  ASSERT_TRUE(count);
  EXPECT_NE(count->colour(), (Colour{242, 0, 0}));
}

TEST(Office, AResetGivesMaterialsBackAndThenWaits) {
  Robot r;
  openOffice(r).tap("button.reset").snapshot("reset").tap("comfirm").answered();
  EXPECT_TRUE(r.sees("MilitarySkill.reset.return"));
  EXPECT_EQ(military().getSoldier(1)->level, 1u);

  military().resetCdEnd = player::serverNow() + 90100;
  r.find<army::CMilitarySkill>()->setData(2, army::CMSType::Office);
  r.find<army::CMilitarySkill>()->resetMilitaryCallback();
  EXPECT_TRUE(r.frame().tap("comfirm").toasted("1天1小时1分钟"));
  EXPECT_EQ(r.timesSent<Packet_C2S_ExtraMilitaryMansionGeneralReset>(), 1);
}

TEST(Office, AResetGivesBackWhatTheForceHasCost) {
  Robot r;
  openOffice(r);
  const auto held = [] { return std::pair(military().materialsOwned(kBook), military().materialsOwned(73)); };
  const auto [books, tallies] = held();
  r.tapAt(kMainButton).tap("comfirm").answered();
  Packet_C2S_ExtraMilitaryMasionSkillLevelUp::of(1, 0).send();
  r.answered();
  ASSERT_TRUE(held().first < books && held().second < tallies);
  r.tap("button.reset").tap("comfirm").answered();
  EXPECT_EQ(held(), std::pair(books + 20 + 40, tallies + 12)) << "also for the levels and the skill that he had";
}

TEST(Office, AGeneralTakesCommandAndLeavesIt) {
  Robot r;
  r.enterCity().tapBuilding(player::kTrainingGround).tapTag(1).answered().run(0.5).tap("张飞").answered();
  r.tap("c437").tap("MilitarySoldier.assumeCommander").answered().run(0.2);
  EXPECT_EQ(roster::findGeneral(3)->eliteForceId, 1u);
  r.tap("MilitarySoldier.assumeCommander").tap("MilitarySoldier.downCommander").answered();
  EXPECT_EQ(roster::findGeneral(3)->eliteForceId, 0u);
  EXPECT_FALSE(catalogue::isOpen("CMilitaryAssume"));
}

TEST(Office, WhoeverIsEnlightenedKeepsHisCommand) {
  Robot r;
  r.logIn().open("CMilitaryOfficeBase").answered();
  Packet_C2S_ExtraMilitaryMansionGeneral::of(1, 4).send();
  r.answered();
  ASSERT_EQ(military().getSoldier(1)->commander, 4u);
  Packet_C2S_GeneralEpiphany::of(4).send();
  for (int told : {0, 1}) {
    EXPECT_TRUE(roster::findListed((r.answered(), military().getSoldier(1)->commander))) << told;
    Packet_C2S_ExtraEliteForceSoldierList().send();
  }
}

TEST(Office, ACommandThatComesLateIsNotTakenAwayByATapOnAssume) {
  Robot r;
  const Open choice{.p = jsonOf({{"generalId", 1}})};
  r.logIn().withhold<Packet_C2S_ExtraMilitaryMansionGeneral>().open("CMilitaryAssume", choice);
  r.tap("MilitarySoldier.assumeCommander").open("CMilitaryAssume", choice);
  EXPECT_TRUE(answersCome<Packet_C2S_ExtraMilitaryMansionGeneral>(r).sees("MilitarySoldier.downCommander"));
}

TEST(Office, TheOrdersWithoutAButtonWork) {
  Robot r;
  auto* page = openOffice(r).tap("无当飞军").find<army::CMilitarySkill>();
  page->resetSkills();
  r.frame().tap("comfirm").answered();
  EXPECT_EQ(military().getSoldier(2)->freeResets, 0);
  EXPECT_EQ(military().skillLevel(2, 0), 1);
  for (auto [gold, sent] : {std::pair{199u, 1}, {200u, 2}}) {  // the next one is not free
    GlobelValue::charInfo.gold = gold;
    military().getSoldier(2)->resetTime = 0;  // the wait is over
    page->resetSkills();
    r.frame().tap("comfirm");
    EXPECT_EQ(r.timesSent<Packet_C2S_ExtraMilitaryMasionResetSkill>(), sent) << gold;
  }
  r.answered();
  EXPECT_EQ(player::gold(), 50'000 - 200);

  const i64 price = military().getClearCDCost(2);
  page->clearCDForGold();
  r.frame().tap("comfirm").answered();
  EXPECT_EQ(player::gold(), 50'000 - 200 - price);
  EXPECT_EQ(military().getSoldier(2)->level, 5u);

  army::ElementLevelUpDioalog element(page);
  element.setData(2, 4, 73, 1);
  element.onOk(false);
  r.answered();
  EXPECT_EQ(military().getSoldier(2)->elementLevels[4], 1u);
}
