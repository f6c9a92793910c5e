#include "protocol/training.h"
#include "config/fight_power.h"
#include "generals/training/merit.h"
#include "host/server/sample.h"
#include "protocol/requests/account.h"
#include "protocol/requests/generals.h"
#include "state/data_utils.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/generals/general_list.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/training_panels.h"
#include "ui/kit/catalogue.h"
#include "ui/kit/notices.h"
#include "ui/widgets/text_input.h"

TOUR_WINDOWS("src/generals/training");

namespace {

constexpr Vec kMeritButton{526, 46}, kGoldButton{676, 46}, kOneKeyButton{376, 46};
constexpr u32 kLiuBei = 1, kCaoCao = 21;

// He is the lord's only general, and in training.
void withTrainee(Robot& r, u16 level, u8 reincarnations, const std::function<void(Lord&)>& change = {}) {
  r.logIn([&](Lord& lord) {
    lord.generals.resize(1);
    SGeneralInfo& general = lord.generals.front();
    general.level = level;
    general.exp = 0;
    general.reincarnationTimes = reincarnations;
    general.rebirthLevel = 5 * reincarnations + 60;
    general.trainLeftSeconds = 600;
    if (change) change(lord);
  });
  r.open("CCTrainDialog").answered().run(0.1);
}

void typeCount(Robot& r, std::string_view digits) {
  r.tap(r.find<TextFieldTTFDefaultTest>()->field()).type("\b\b").type(digits);
}

TEST(TrainingGround, RecruitsTrainsReincarnatesAndEnlightensAGeneral) {
  Robot r;
  r.logIn([](Lord& lord) { lord.generals.resize(2); });
  r.enterCity().tapBuilding(6).tapTag(3).answered();
  r.tap("曹操").answered().tap("c48_1.png").answered();
  ASSERT_TRUE(roster::findListed(kCaoCao));

  r.tapTag(14).answered().tapTag(kCaoCao);
  const i64 gold = player::gold();
  EXPECT_TRUE(r.tap("train.addslot").tap("comfirm").answered().sees("train.addslot.success"));
  EXPECT_EQ(player::gold(), gold - 100);
  EXPECT_TRUE(r.tap("train.start").answered().run(1).snapshot("training").sees(":1/5"));

  r.press(kMeritButton);
  ASSERT_TRUE(r.untilSees("曹操已达等级上限"));
  r.lift();
  EXPECT_EQ(r.timesSent<Packet_C2S_SuddenFlight>(), 59) << "the release does not go past the question";
  r.tap("comfirm").answered().run(0.1);
  EXPECT_EQ(roster::findListed(kCaoCao)->reincarnationTimes, 1);

  typeCount(r.tapAt(kOneKeyButton), "3");
  r.snapshot("one_key").tap("train.onetufei.text06").answered().run(1.1);
  EXPECT_FALSE(r.sees("train.onetufei.text02"));
  EXPECT_EQ(roster::findListed(kCaoCao)->level, 70);

  r.tapTag(13).answered().tapTag(kCaoCao).answered().tap("c242_1.png").answered();
  for (const char* herb : {"雪莲", "灵芝", "何首乌"}) r.tap(herb).tap("comfirm").answered();
  EXPECT_TRUE(r.snapshot("epiphany").tapAt({328, 350}).answered().sees("魏武帝"));
  EXPECT_FALSE(roster::findListed(kCaoCao));
}

TEST(TrainingGround, FollowsWhatTheTraineeLearns) {
  Robot r;
  withTrainee(r, 10, 0);
  constexpr u8 kExp = 0, kLevel = 1;
  Packet_S2C_UpdateGeneralInfo learnt;
  learnt.updates = {{kLiuBei, kLevel, 11}, {kLiuBei, kExp, 7}};
  r.answer(learnt).run(1.1);
  EXPECT_TRUE(r.sees("刘备11级"));
  EXPECT_TRUE(r.sees(std::to_string(CCDataUitls::getGeneralLvlUpExp(11) - 7)));
}

TEST(TrainingGround, TeachesAsFastAsItsModeSays) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.generals.resize(1);
    lord.generals.front().level = 50;
  });
  r.open("CCTrainDialog").answered().run(1);
  EXPECT_TRUE(r.sees("经验收益：300%"));
  const u32 before = roster::findGeneral(kLiuBei)->exp;
  r.tap("train.start").answered().run(605, 1);
  Packet_C2S_KeepActive().send();
  r.answered();
  const int anHour = player::buildingLevel(player::kTrainingGround) * 60 * 1.1;
  EXPECT_EQ(roster::findGeneral(kLiuBei)->exp - before, 3 * anHour / 6);
}

TEST(TrainingGround, TeachesInTheNavyToo) {
  Robot r;
  r.logIn([](Lord& lord) { lord.generals.resize(1); }).open("CCSeaTrainDialog").answered().run(1);
  r.tap("train.start").answered();
  for (int minute = 0; minute < 30; ++minute) {
    Packet_C2S_KeepActive().send();
    r.answered().run(60, 1);
  }
  const SGeneralInfo& general = *roster::findGeneral(kLiuBei);
  EXPECT_GT(general.navyLevel + general.navyExp, 1u) << "the first level, without experience";
}

TEST(TrainingSlots, AreLimitedByVipLevelAndGold) {
  struct Case {
    u8 vip, slots;
    u32 gold;
    const char* shown;
  };
  Robot r;
  withTrainee(r, 10, 0);
  for (Case c : {Case{0, 5, 9999, "VIP1 才能拥有超过 5 "},
                 {2, 8, 9999, "VIP3 才能拥有超过 8 "},
                 {4, 10, 9999, "VIP5 才能拥有超过 10 "},
                 {6, 12, 9999, "VIP7 才能拥有超过 12 "},
                 {7, 15, 9999, "VIP8 才能拥有超过 15 "},
                 {8, 20, 9999, "VIP9 才能拥有超过 20 "},
                 {9, 25, 9999, "VIP10 才能拥有超过 25 "},
                 {16, 4, 9999, "VIP0 才能拥有超过 0 "},
                 {15, 30, 9999, "train.addslot.error1.text4"},
                 {10, 29, 1349, "1350"}}) {
    auto& lord = GlobelValue::charInfo;
    std::tie(lord.vipLevel, lord.trainSlots, lord.gold) = std::tuple(c.vip, c.slots, c.gold);
    EXPECT_TRUE(r.tap("train.addslot").sees(c.shown)) << c.shown;
  }
  EXPECT_TRUE(r.tap("comfirm").sees("train.addslot.error2"));
  EXPECT_EQ(r.timesSent<Packet_C2S_AddTrainSolt>(), 0);
}

TEST(TrainingSlots, WhatIsFreeTicksNoQuestionAway) {
  Robot r;
  withTrainee(r, 10, 0);
  for (auto [slots, mayTick] : {std::pair{2, false}, {3, true}}) {
    GlobelValue::charInfo.trainSlots = slots;
    EXPECT_EQ(r.tap("train.addslot").sees("c206_1.png"), mayTick) << slots;
    r.tap("cancel");
  }
}

TEST(TrainingSlots, ASecondQuickTapBuysNoDearerOne) {
  Robot r;
  withTrainee(r, 10, 0);
  setDontAskAgain(6);
  constexpr Vec kAddPlace{670, 225};
  r.press(kAddPlace).lift().answered().press(kAddPlace).lift();
  EXPECT_EQ(r.timesSent<Packet_C2S_AddTrainSolt>(), 1);
  EXPECT_EQ(r.run(1).tapAt(kAddPlace).timesSent<Packet_C2S_AddTrainSolt>(), 2);
}

TEST(TrainingSlots, ARefusedOneIsNotShownAsBought) {
  Robot r;
  withTrainee(r, 10, 0);
  r.withhold<Packet_C2S_AddTrainSolt>().tap("train.addslot").tap("c206_1.png").tap("comfirm");
  EXPECT_FALSE(r.answer<Packet_S2C_AddTrainSoltRes>(u8{1}, u8{5}).run(0.1).sees("train.addslot.success"));
  EXPECT_TRUE(r.tap("train.addslot").toasted("sysset.notice.text18"));
  EXPECT_TRUE(r.answer<Packet_S2C_AddTrainSoltRes>(u8{0}, u8{5}).run(0.1).sees("train.addslot.success"));
}

TEST(Training, EndsWhileTheWindowIsOpen) {
  Robot r;
  withTrainee(r, 10, 0, [](Lord& lord) { lord.generals.front().trainLeftSeconds = 3; });
  EXPECT_TRUE(r.run(1).sees(":1/4") && r.sees("d470.png"));
  EXPECT_TRUE(r.run(3).sees(":0/4") && !r.sees("d470.png") && r.sees("train.start"));
  EXPECT_TRUE(r.tapAt(kMeritButton).sees("error.train.error4"));
}

TEST(Breakthrough, CostsAMeritFor120MissingExperience) {
  tables::put(XML_NAME::Types, R"(<Types><MaxLimit><Type ident="13" value="10"/></MaxLimit></Types>)");
  for (auto [level, exp, merit] : {std::tuple{50, 0, 208}, {50, 24'880, 1}, {50, 24'881, 0}, {50, 30'000, 0}}) {
    SGeneralInfo general;
    general.level = level, general.exp = exp;
    EXPECT_EQ(generals::meritNeeded(general), merit) << exp;
  }
}

TEST(Breakthrough, KeepsWhatAReincarnationHasAdded) {
  Robot r;
  withTrainee(r, 60, 0);
  r.tapAt(kMeritButton).tap("comfirm").answered().run(1.2);
  const int leadership = roster::findGeneral(kLiuBei)->leader;
  r.tapAt(kMeritButton).answered().run(1.2);
  EXPECT_EQ(roster::findGeneral(kLiuBei)->leader, leadership);
}

TEST(Breakthrough, AReincarnationCountsOnHisCardWhereverHeStandsInTheList) {
  constexpr u32 kLiuBei = 1;
  Robot r;
  r.logIn([](Lord& lord) { lord.general(kLiuBei)->level = lord.general(kLiuBei)->rebirthLevel; });
  const auto& all = GlobelValue::generalList;
  CCGeneralsPanel::index_shared = std::ranges::find(all, roster::findGeneral(kLiuBei)) - all.begin();
  r.open("CCTrainDialog").answered().run(1.2).tap("开始训练").answered().run(1.2);
  r.tap("train.tufei.labeltufei").tap("comfirm").answered().run(2);
  EXPECT_TRUE(r.sees(std::to_string(FightPower::getGeneralForce(*roster::findGeneral(kLiuBei)))));
}

TEST(Breakthrough, LevelsThatHeGainedBeforeALateReincarnationStay) {
  Robot r;
  withTrainee(r, 60, 0);
  r.tapAt(kMeritButton).tap("cancel").tapAt(kMeritButton).answered().run(1.2);
  ASSERT_EQ(roster::findGeneral(kLiuBei)->level, 61);
  Packet_C2S_Reincarnation::of(kLiuBei).send();
  r.answered();
  EXPECT_EQ(roster::findGeneral(kLiuBei)->level, 61);
}

TEST(Breakthrough, AtTheCitysLevelAReincarnationIsOfferedAgain) {
  Robot r;
  withTrainee(r, 60, 0, [](Lord& lord) { lord.levels[player::kMainBuilding] = 60; });
  for (int time = 0; time < 2; ++time) {
    ASSERT_TRUE(r.tapAt(kMeritButton).asked()) << time;
    r.tap("cancel");
  }
}

TEST(Breakthrough, HeldUntilTheMeritRunsOut) {
  Robot r;
  withTrainee(r, 50, 0, [](Lord& lord) { lord.character.merit = 0; });
  r.tapAt(kMeritButton);
  ASSERT_TRUE(r.sees("error.train.error5"));

  r.run(3.1).tell([](Reply& reply) {
    reply.lord.general(kLiuBei)->exp = 4'000'000'000;
    reply.general(kLiuBei);
  });
  r.press(kMeritButton).run(2).lift().answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_SuddenFlight>(), 1) << "experience beyond the level makes that one free";
  EXPECT_TRUE(r.sees("error.train.error5"));
}

TEST(Breakthrough, WithGoldGetsDearerUpToTen) {
  Robot r;
  withTrainee(r, 10, 0);
  GlobelValue::allGeneralInfo.breakthroughGold = 8;
  r.press(kGoldButton).run(1.5).lift();
  EXPECT_TRUE(r.sees("花费9黄金"));
  EXPECT_FALSE(r.tap("c206_1.png").tap("comfirm").answered().asked()) << "holding asks once";
  r.tapAt(kGoldButton).answered().tapAt(kGoldButton).answered();
  EXPECT_EQ(r.toasts(), (std::vector<std::string>{"突飞花费9黄金", "突飞花费10黄金", "突飞花费10黄金"}));
  EXPECT_EQ(r.sent<Packet_C2S_SuddenFlight>().gold, 1);

  GlobelValue::charInfo.gold = 9;
  EXPECT_TRUE(r.tapAt(kGoldButton).sees("error.train.error3"));
  GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
  GlobelValue::s_activityIdAndDiscount[10] = {true, 70};
  EXPECT_TRUE(r.tapAt(kGoldButton).toasted("突飞花费7黄金"));
}

TEST(Breakthrough, OffersTheNextReincarnationAfterOneOfTheOtherKind) {
  Robot r;
  withTrainee(r, 60, 0, [](Lord& lord) { lord.character.merit = 50'000'000; });
  EXPECT_TRUE(r.tapAt(kMeritButton).asked());
  typeCount(r.tap("cancel").tapAt(kOneKeyButton), "1");
  r.tap("train.onetufei.text06").answered().run(1.1);
  r.tell([](Reply& reply) {
    reply.lord.general(kLiuBei)->level = reply.lord.general(kLiuBei)->rebirthLevel;
    reply.general(kLiuBei);
  });
  EXPECT_TRUE(r.run(0.2).tapAt(kMeritButton).asked());
}

TEST(OneKeyReincarnation, PricesTheCountWithinItsLimits) {
  Robot r;
  withTrainee(r, 62, 1, [](Lord& lord) {
    lord.levels[player::kMainBuilding] = 72;
    lord.character.merit = 101'349;
  });
  EXPECT_TRUE(r.tapAt(kOneKeyButton).sees("235699")) << "the sums of squares to 64, 69 and 69, less that to 61";
  EXPECT_TRUE(r.tap("train.onetufei.text06").toasted("error.train.error5"));
  typeCount(r, "0");
  EXPECT_TRUE(r.tap("c402.png").tap("train.onetufei.text06").toasted("error.train.error10"));
  typeCount(r, "9999999999");
  EXPECT_TRUE(r.tap("c402.png").sees("101349"));
  GlobelValue::charInfo.merit = 101'348;
  EXPECT_EQ(r.tap("train.onetufei.text06").timesSent<Packet_C2S_ONEKEY_Reincarnation>(), 0);
  GlobelValue::charInfo.merit = 101'349;
  EXPECT_EQ(r.tap("train.onetufei.text06").sent<Packet_C2S_ONEKEY_Reincarnation>().targetCount, 2u);
}

TEST(OneKeyReincarnation, CostsNothingForAGeneralAboveItsTarget) {
  Robot r;
  withTrainee(r, 63, 1, [](Lord& lord) { lord.levels[player::kMainBuilding] = 64; });
  EXPECT_FALSE(r.tapAt(kOneKeyButton).sees("11165"));
  EXPECT_TRUE(r.tap("train.onetufei.text06").toasted("error.train.error10"));
}

TEST(OneKeyTraining, TrainsTheTickedAmongTheIdle) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.generals.resize(5);
    lord.general(1)->trainLeftSeconds = 600;
    lord.general(2)->level = lord.cityLevel();
    lord.character.vipLevel = 1;
    lord.character.gold = 1;  // half of what the better intensity costs
  });
  GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
  GlobelValue::s_activityIdAndDiscount[9] = {true, 50};
  r.open("CCTrainDialog").answered().run(0.1).find<TrainInfoPanel>()->menuAutoTrainCallback();
  EXPECT_TRUE(r.frame().tapAt({300, 310}).toasted("train.auto.train.plaseSelectHero"));
  for (const char* shown : {"20分钟", "2小时", "8小时", "12小时"}) r.tap(shown);
  EXPECT_TRUE(r.sees("300")) << "half of what eight hours cost";
  const Vec all{120, 309}, secondGeneral{155, 240}, intensity{303, 355};
  r.tapAt(intensity)
      .tapAt(all)
      .tapAt(secondGeneral)
      .snapshot("one_key_training")
      .tapAt({300, 310})
      .tap("comfirm")
      .answered();

  std::vector<std::array<u32, 3>> sent;
  for (const auto& start : r.allSent<Packet_C2S_AddTrainGeneral>())
    sent.push_back({start.generalId, start.timeType, start.intensity});
  std::sort(sent.begin(), sent.end());
  ASSERT_EQ(sent.size(), 2u);
  for (auto [id, timeType, kind] : sent) EXPECT_TRUE(id >= 3 && timeType == 3 && kind == 2) << id;
}

TEST(Breakthrough, LeavesTheListOfGeneralsWhereItStands) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (auto& each : lord.generals) each.trainLeftSeconds = 3600, each.level = 100, each.rebirthLevel = 190;
  });
  r.open("CCTrainDialog").answered().run(1.2);
  const auto headOf = [&](int row) {
    return r.find<GeneralList>()->container()->child<Menu>()->childByTag(int(GlobelValue::generalList[row]->generalId));
  };
  r.tap(headOf(2)).answered();
  const Vec next = r.placeOf(headOf(3));
  r.tapAt({526, 46}).answered().run(0.2).tapAt(next).answered().tapAt({526, 46}).answered();
  EXPECT_EQ(r.sent<Packet_C2S_SuddenFlight>().generalId, GlobelValue::generalList[3]->generalId);
}

}  // namespace
