#include "host/server/sample.h"
#include "protocol/requests/account.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "protocol/warehouse.h"
#include "state/client_records.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/player.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/catalogue.h"

TOUR_WINDOWS("src/generals/epiphany");

namespace {

constexpr char kSecond[] = "CCSecondEpiphqnyDialog", kThird[] = "CCThirdEpiphqnyDialog",
               kDevelop[] = "CCSpecialGeneralDevelop";
constexpr char kRedButton[] = "c48_1.png";
constexpr Vec kEpiphanyButton{328, 348};

Robot& openStage(Robot& r, int generalId, int quality, bool owned = true) {
  GlobelValue::curEpiphqnyQualityType = quality;
  const Open how{.p = jsonOf({{"generalId", generalId}, {"owned", owned}, {"quality", quality}})};
  return r.open(quality == 3 ? kThird : kSecond, how).answered();
}

void feed(Robot& r, std::initializer_list<const char*> foods) {
  for (const char* food : foods) r.tap(food).tap("comfirm").answered();
}

TEST(Epiphany, LeadsFromStageToStageAndEndsWithTheLast) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (int food : {26, 27, 28}) lord.stocks[{food, 0}] = 300;
  });
  feed(openStage(r, 9, 2), {"包子", "烤肉", "美酒", "珍珠", "美玉"});
  EXPECT_TRUE(r.sees("60/60") && r.sees("240"));
  EXPECT_EQ(r.tapAt(kEpiphanyButton).timesSent<Packet_C2S_GeneralEpiphany>(), 0);
  feed(r, {"香炉"});
  r.snapshot("ready").tapAt(kEpiphanyButton).answered();
  ASSERT_TRUE(roster::findListed(3209) && catalogue::isOpen(kThird));
  r.tap("c204_1.png").answered();
  EXPECT_EQ(r.sent<Packet_C2S_GeneralEpiphanyInfo>().generalId, 3209u) << "the stage before is gone";

  feed(r, {"琥珀", "蓝宝石", "琅琊玉"});
  r.tapAt(kEpiphanyButton).answered();
  EXPECT_TRUE(roster::findListed(3210));
  EXPECT_FALSE(catalogue::isOpen(kThird) || catalogue::isOpen(kSecond));
}

TEST(Epiphany, LeavesHimInHisFormation) {
  Robot r;
  const i64 before = (r.logIn(), player::power());
  Packet_C2S_GeneralEpiphany::of(4).send();
  r.answered();
  EXPECT_GE(player::power(), before);
}

TEST(Epiphany, TakesThePlaceOfTheOneWhoBoreHisWeapon) {
  constexpr u32 kNext = 602, kHalberd = 179;
  Robot r;
  r.logIn([](Lord& lord) { lord.addItem(kHalberd); });
  Packet_C2S_ExWeaponMeterial().send();
  ASSERT_TRUE((r.answered(), roster::findListed(kNext)));
  const u16 level = roster::findListed(4)->level;
  const practice::Item& halberd = *r.lord().itemOfKind(kHalberd);
  Packet_C2S_EquipItem::of(kNext, halberd.dbId).send();
  ASSERT_EQ((r.answered(), halberd.generalId), kNext);
  Packet_C2S_GeneralEpiphany::of(4).send();
  EXPECT_EQ((r.answered(), halberd.generalId), 0) << "what the other one wore is in the house";
  Packet_C2S_AllGeneralInfo().send();
  r.answered();
  EXPECT_EQ(roster::findListed(kNext)->level, level);
}

TEST(Epiphany, AsksForTheWholeUnitsThatAreMissing) {
  Robot r;
  tables::put(XML_NAME::General, R"(<G><General ident="1" name="x" qualityType="3" occupationType="1" skillId="1"
              nextId="2" amber="10.5" sapphire="30" langyaJade="20"/></G>)");
  openStage(r.logIn(), 1, 3);
  GlobelValue::epiphanyInfo.progress[6] = 4;
  EXPECT_TRUE(r.tap("琥珀").sees("6琥珀"));
}

TEST(Epiphany, GivesAFullFoodBackUnasked) {
  Robot r;
  feed(openStage(r.logIn(), 1, 3), {"琥珀"});
  EXPECT_TRUE(r.sees("40/40") && r.sees("110"));
  EXPECT_FALSE(r.tap("c496_1.png").answered().asked());
  EXPECT_FALSE(r.sees("40/40") || r.sees("110") || r.sees("c496_1.png"));
}

TEST(Epiphany, HisPortraitBlazesOnlyWhileHeIsReady) {
  Robot r;
  feed(openStage(r.logIn(), 1, 3), {"琥珀", "蓝宝石", "琅琊玉"});
  EXPECT_TRUE(r.sees("DW1"));
  EXPECT_FALSE(r.tap("c496_1.png").answered().sees("DW1"));
  feed(r, {"琥珀"});
  EXPECT_TRUE(r.sees("DW1"));
}

TEST(Epiphany, SwitchesForwardsAndThenBackToTheStart) {
  Robot r;
  openStage(r.logIn(), 9, 2).tap("c204_1.png").answered();
  EXPECT_TRUE(catalogue::isOpen(kThird));
  EXPECT_FALSE(r.sees("dialog.epiphqny.text28")) << "he doesn't have that stage yet";
  r.tap("c204_1.png").answered();
  EXPECT_EQ(r.sent<Packet_C2S_GeneralEpiphanyInfo>().generalId, 9u);
  EXPECT_TRUE(r.sees("dialog.epiphqny.text28"));
}

TEST(Epiphany, SendsThePlayerWhereAShortFoodIsFound) {
  Robot r;
  r.logIn();
  for (auto [food, place] : {std::pair{"珍珠", "CCAncientCityDialog"}, {"包子", "CCPlayJarDialog"}}) {
    openStage(r, 9, 2);
    GlobelValue::epiphanyInfo.count = {};
    r.tap(food).tap("comfirm").tap("comfirm").answered();
    EXPECT_TRUE(catalogue::isOpen(place)) << place;
    EXPECT_FALSE(catalogue::isOpen(kSecond));
  }
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralEatFood>(), 0);
}

TEST(Epiphany, HerbsAreOnlyShownBelowLevel230) {
  Robot r;
  EXPECT_TRUE(openStage(r.logIn([](Lord& lord) { lord.levels[0] = 229; }), 21, 5).snapshot("herbs").sees("0/30"));
  EXPECT_FALSE(r.sees("雪莲"));
}

TEST(Epiphany, ShowsTheSuccessorsWeaponAndSkill) {
  Robot r;
  EXPECT_TRUE(openStage(r.logIn(), 4, 4).press({700, 190}).snapshot("weapon_and_tip").sees("d679.png"));
  EXPECT_FALSE(r.lift().sees("d679.png"));
  EXPECT_TRUE(r.tapAt({570, 110}).answered().snapshot("weapon").sees("c272_1.png"));
  EXPECT_FALSE(r.tap("c272_1.png").sees("c272_1.png"));
}

TEST(SpecialGeneral, IsFedLocallyAndThenComesOutOfTheWarehouseIntoHisService) {
  constexpr char kHim[] = "昭烈帝刘备";
  Robot r;
  r.logIn().open("CCResStorageDialog").answered().tap("shop.res.use").answered();
  feed(r, {"琥珀", "蓝宝石", "琅琊玉"});
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralEatFood>(), 0);
  EXPECT_TRUE(r.tap(kRedButton).answered().sees("昭烈帝刘备愿为"));
  r.tap("comfirm").answered();
  EXPECT_TRUE(catalogue::isOpen("CCRecruitDialog") && !catalogue::isOpen(kDevelop));
  r.tap("招募").answered();
  EXPECT_TRUE(roster::findListed(31));
  EXPECT_FALSE(r.tap("c52_1.png").open("CCResStorageDialog").answered().sees(kHim));
}

TEST(SpecialGeneral, WithoutARowEatsNothing) {
  Robot r;
  feed(r.logIn().open(kDevelop, {.p = jsonOf({{"generalId", 2}})}).answered(), {"琥珀"});
  EXPECT_EQ(GlobelValue::epiphanyInfo.count[6], 150u);
  EXPECT_EQ(GlobelValue::epiphanyInfo.progress[6], 0u);
}

TEST(SpecialGeneral, PaysThePriceThatWasShown) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.addGeneral(31).superLevel = 10;
    lord.stocks[{practice::stock::kTrainingPellet, 0}] = 44;
  });
  EXPECT_TRUE(r.open("CCSpeacialGeneral").sees("44/44") && r.sees("2.80") && r.sees("B"));
  EXPECT_TRUE(r.tap(kRedButton).answered().sees("60/0") && r.sees("A"));
  EXPECT_TRUE(r.tap(kRedButton).toasted("speacial.general.notEnough.qianyuandan"));
}

TEST(Epiphany, HisSuccessorIsTheChosenOneWhereverHeStands) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (int food : {26, 27, 28}) lord.stocks[{food, 0}] = 300;
  });
  r.open("CCGeneralDialog").answered().run(0.2);
  for (int i = 0; i < 2; ++i) r.drag({60, 100}, {60, 400}).run(1);
  r.tap("关平").run(0.3).tap("c242_1.png").answered();
  feed(r, {"包子", "烤肉", "美酒", "珍珠", "美玉", "香炉"});
  r.tapAt(kEpiphanyButton).answered();
  EXPECT_EQ(r.find<CCGeneralsPanel>()->selectGeneralId, 3209u);
}

TEST(SpecialGeneral, ShowsTheNextPriceThoughHisRecordComesLate) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.addGeneral(31).superLevel = 10;
    lord.stocks[{practice::stock::kTrainingPellet, 0}] = 77;
  });
  EXPECT_TRUE(r.open("CCSpeacialGeneral").sees("44/77"));
  r.tell([](Reply& reply) {
    reply.lord.general(31)->superLevel = 11;
    reply.general(31);
  });
  EXPECT_TRUE(r.run(0.1).sees("60/77"));
}

TEST(Epiphany, BringsWhatItsWindowPromises) {
  constexpr u32 kZhaoYun = 4, kRisen = 602;
  Robot r;
  r.logIn();
  const SGeneralInfo before = *roster::findGeneral(kZhaoYun);
  Packet_C2S_GeneralEpiphany::of(kZhaoYun).send();
  r.answered();
  const SGeneralInfo& after = *roster::findGeneral(kRisen);
  EXPECT_EQ(after.leader, int(105 + after.reincarnationTimes * 2.2)) << "he has grown faster all along";
  EXPECT_EQ(after.soldierMax - before.soldierMax, 200u - 160u);
}

TEST(Epiphany, LeavesHimTheSkillOfHisLook) {
  constexpr u32 kLiuBei = 1, kRisen = 3201, kGardenLook = 101, kItsSkill = 2;
  Robot r;
  r.logIn();
  Packet_C2S_ExtraGeneralSkinUse::of(kGardenLook, kLiuBei).send();
  Packet_C2S_GeneralEpiphany::of(kLiuBei).send();
  r.answered();
  EXPECT_EQ(roster::findGeneral(kRisen)->skillId, kItsSkill);
}

TEST(Epiphany, TakesNoOtherGeneralsPlace) {
  constexpr u32 kLiuBei = 1, kSpecialLiuBei = 31;
  Robot r;
  r.logIn([](Lord& lord) { lord.addGeneral(kSpecialLiuBei, 90); });
  const size_t before = GlobelValue::generalList.size();
  Packet_C2S_GeneralEpiphany::of(kLiuBei).send();
  r.answered();
  EXPECT_EQ(GlobelValue::generalList.size(), before);
  EXPECT_EQ(roster::findListed(kSpecialLiuBei)->level, 90);
}

TEST(Epiphany, TakesNothingThatHeHasEarned) {
  constexpr u32 kGuanPing = 9, kRisen = 3209, kBuns = 0;
  Robot r;
  r.logIn([](Lord& lord) { lord.mainGeneral = kGuanPing; });
  GlobelValue::s_sAllGeneralLinkData[kGuanPing].links = {{1, 1}};
  Packet_C2S_RewardGeneral::of(kGuanPing, kBuns).send();
  Packet_C2S_GeneralEpiphany::of(kGuanPing).send();
  Packet_C2S_LoadRewardGeneralInfo::of(kRisen).send();
  r.answered();
  EXPECT_EQ(GlobelValue::g_RewardGeneralInfo.level, 13u);
  EXPECT_EQ(GlobelValue::allGeneralInfo.mainGeneralId, kRisen);
  EXPECT_EQ(GlobelValue::s_sAllGeneralLinkData[kRisen].links.size(), 1u);
}

TEST(Epiphany, IsRefusedToWhoeverIsAppointed) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.generals = {*lord.general(9)};
    lord.generals.front().appointmentMark = 1;
  });
  r.open("CCGeneralDialog").answered().run(0.2);
  EXPECT_TRUE(r.tap("c242_1.png").toasted("generalAppoint.error.dunwu"));
}

TEST(Epiphany, HeGoesOnTakingTheTavernsPoints) {
  Robot r;
  r.logIn();
  GlobelValue::s_autoTavernConfigInfo.generalList = {2, 9};
  Packet_C2S_GeneralEpiphany::of(9).send();
  r.answered();
  EXPECT_EQ(GlobelValue::s_autoTavernConfigInfo.generalList, (std::vector<i32>{2, 3209}));
  EXPECT_EQ(r.timesSent<Packet_C2S_GameConfig>(), 1) << "the server keeps the list";
}

TEST(Epiphany, WhatHeHasEatenIsGoneEverywhere) {
  Robot r;
  r.logIn([](Lord& lord) { lord.stocks[{26, 0}] = 300; }).withhold<Packet_C2S_GeneralEatFood>();
  openStage(r, 9, 2).tap("包子").tap("comfirm").answer<Packet_S2C_GeneralEatFood>(9u, 0u, 60u, 240u).run(0.1);
  EXPECT_EQ(ResourcreData::getResourceNum(26), 60);
}

}  // namespace
