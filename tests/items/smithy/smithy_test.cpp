#include "config/fight_power.h"
#include "host/server/sample.h"
#include "items/intensify_curve.h"
#include "items/smithy/rebuild_panel.h"
#include "items/smithy/work_list.h"
#include "items/smithy/work_window.h"
#include "protocol/general.h"
#include "protocol/rebuild.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/generals/equipment_panels.h"
#include "ui/items/item_popup.h"
#include "ui/kit/list.h"

TOUR_WINDOWS("src/items/smithy");

namespace {

constexpr u32 kSword = 151, kSabre = 152, kArmour = 251, kFlag = 1151;
constexpr int kPostStation = 11;
constexpr Vec kMainSlot{451, 270}, kMaterialSlot{561, 270}, kAppendSlot{480, 325}, kRebuildTab{496, 408},
    kAppendTab{578, 408}, kIntensifyTab{414, 408};

u32 uidOf(Robot& r, u32 kind) { return r.lord().itemOfKind(kind)->dbId; }
bag::Detail& detailOf(Robot& r, u32 kind) { return *bag::findDetail(uidOf(r, kind)); }

Vec cellOf(Robot& r, ListView* grid, u32 kind) {
  int index = 0;
  while (index < grid->count() && u32(grid->cell(index)->tag()) != uidOf(r, kind)) ++index;
  grid->scrollTo(index);
  return r.placeOf(grid->cell(index));
}

Vec cellOf(Robot& r, u32 kind) { return cellOf(r, r.find<items::IntensifyItemScroll>()->child<ListView>(), kind); }

void pull(Robot& r, Vec from, Vec to) { r.press(from).moveTo(from + Vec{-22, 0}).moveTo(to).lift().answered(); }

Robot& choose(Robot& r, u32 kind) {
  r.open("CCIntensifyDialog").answered();
  return r.tapAt(cellOf(r, kind)).answered();
}

void putOnBench(Robot& r, u32 kind) {
  r.logIn().open("CCIntensifyDialog").answered().tapAt(kRebuildTab).answered();
  pull(r, cellOf(r, kind), kMainSlot);
}

TEST(Smithy, AWeaponIsPutOnIntensifiedAndBrandedAndThePowerRises) {
  Robot r;
  r.enterCity().tapBuilding(player::kSmithy).tap("强化").answered().tap("dialog.intensify.toeq").answered();
  const u32 sword = uidOf(r, kSword);
  r.tap("诸葛亮");  // only those in the formation count
  const i64 bare = player::power();
  pull(r, r.placeOf(r.find<EqItemList>()->container()->child<Menu>()->childByTag(sword)), {400, 250});
  EXPECT_EQ(bag::findItem(sword)->generalId, 5);
  const i64 armed = player::power();
  EXPECT_GT(armed, bare);

  r.tap("c52_1.png").tapBuilding(player::kSmithy).tap("强化").answered();
  r.tapAt(cellOf(r, kSword)).answered().press(r.placeOf(r.find<items::IntensifyPanel>()->intensifyButton)).run(0.9);
  EXPECT_EQ(detailOf(r, kSword).level, 2);
  r.run(2).lift().answered().snapshot("intensified");
  EXPECT_GT(detailOf(r, kSword).level, 15);
  EXPECT_GT(player::power(), armed);
  EXPECT_EQ(r.forgetSent().run(2).timesSent<Packet_C2S_EquipmentAction>(), 0);

  const i64 intensified = player::power();
  auto* pieces = r.tap("c52_1.png").tapBuilding(kPostStation).tapTag(3).answered().all<ListView>().front();
  r.tapAt(cellOf(r, pieces, kSword)).answered().drag({617, 370}, {400, 330}).answered();
  EXPECT_EQ(detailOf(r, kSword).etchStamp1, 3u);
  EXPECT_GT(player::power(), intensified);
}

TEST(Smithy, TheWearerGainsThoughTheWindowHasClosed) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EquipmentAction>();
  const u32 worn = r.lord().itemOfKind(102)->dbId;
  const auto attack = [worn] { return roster::findGeneral(bag::findItem(worn)->generalId)->battleAttrs[0]; };
  choose(r, 102);
  const int before = attack();
  r.tap("dialog.intensify.qh").tap("c52_1.png");
  answersCome<Packet_C2S_EquipmentAction>(r);
  EXPECT_GT(attack(), before);
}

TEST(Smithy, HighLevelsCostDoubleAndJadesAndAreComparedInFull) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.levels[player::kMainBuilding] = 301;
    lord.levels[player::kSmithy] = 300;
    lord.itemOfKind(kSword)->level = 200;
    lord.character.silver = 9'000'000'000;
  });
  const auto* panel = choose(r, kSword).find<items::IntensifyPanel>();
  EXPECT_NEAR(panel->silverCost, 14 * 1.2 * 200 * (200 * 200 / 600.0 + 0.22) * 14 * 2 * 0.9025, 5);
  GlobelValue::clientOrangeNum = 200;
  EXPECT_TRUE(r.tap("dialog.intensify.qh").toasted("superbusiness.orangelack"));
  GlobelValue::clientOrangeNum = 201;
  r.tap("dialog.intensify.qh").tap("comfirm").answered();
  EXPECT_EQ(detailOf(r, kSword).level, 201);

  detailOf(r, kSword).level = 2500;
  r.tapAt(cellOf(r, kSword));
  EXPECT_GT(panel->silverCost, i64{1} << 33);
  EXPECT_TRUE(r.tap("dialog.intensify.qh").toasted("dialog.intensify.error2"));
}

TEST(Smithy, TheBestPiecesAreCheaperInALargeCityAndReturnFourFifths) {
  Robot r;
  const XmlRecords kinds = tables::put(XML_NAME::AncientTrader, R"(<T><K qualityType="5" type="1"/>
      <K qualityType="7" type="1"/></T>)")
                               .children("K");
  const struct {
    int kind, level, cityLevel;
    float ofTheCurve;
  } cases[] = {{0, 199, 400, 1},     {0, 200, 400, 2},     {1, 199, 200, 1},
               {1, 199, 201, 0.95f}, {1, 199, 300, 0.95f}, {1, 200, 301, 1.805f}};
  for (const auto& [kind, level, cityLevel, ofTheCurve] : cases) {
    const float curve = items::intensifyCurve(kinds[kind], level),
                price = items::levelCost(kinds[kind], level, cityLevel);
    ASSERT_GT(curve, 1000);
    EXPECT_NEAR(price / curve, ofTheCurve, 1e-5) << level << " " << cityLevel;
    const float returned = kind == 0 ? items::intensifyCurve(kinds[kind], level - 1) : price * 0.8f;
    EXPECT_NEAR(items::refundOf(kinds[kind], level, cityLevel), returned, 1);
  }
}

TEST(Smithy, ARefusedDegradeIsNoSuccess) {
  Robot r;
  r.logIn([](Lord& lord) { lord.itemOfKind(kSword)->level = 50; }).withhold<Packet_C2S_EquipmentAction>();
  choose(r, kSword).tap("dialog.intensify.yjjj").tap("comfirm");
  r.answer<Packet_S2C_EquipmentAction>(u8{1}, uidOf(r, kSword), u8{3}, u32{0}, u32{1}, u64{700}).run(0.1);
  EXPECT_TRUE(r.toasts().empty());
  r.withhold<Packet_C2S_EquipmentAction>(false).tap("dialog.intensify.jj").answered();
  EXPECT_EQ(detailOf(r, kSword).level, 49);
  EXPECT_EQ(bag::findItem(uidOf(r, kSword))->level, 49) << "the equip window shows this one";
  EXPECT_TRUE(r.toasted("dialog.intensify.text20"));
}

TEST(Smithy, ShowsNoPieceThatHasBecomeAnother) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.bag.clear();
    lord.addItem(101);
  });
  r.open("CCIntensifyDialog").answered().run(0.6).tap("c244_1.png").answered().run(0.6);
  r.tap("etched.zhuzao.text10").answered().run(2.5).tap("c52_1.png").answered().run(0.6);
  EXPECT_FALSE(r.sees("铁剑"));
}

TEST(Smithy, RaisesABattleFlagForCloth) {
  Robot r;
  choose(r.logIn().withhold<Packet_C2S_LevelUpFlag>(), kFlag).snapshot("flag");
  EXPECT_FALSE(r.find<items::CCIntensifyDialog>()->getEqRebuild()->visible());
  EXPECT_EQ(r.tapAt({501, 180}).tapAt({501, 180}).timesSent<Packet_C2S_LevelUpFlag>(), 1);
  r.withhold<Packet_C2S_LevelUpFlag>(false).answer<Packet_S2C_LevelUpFlag>(u32{1}, uidOf(r, kFlag), u32{1}).run(0.1);
  EXPECT_TRUE(r.tapAt({501, 180}).answered().sees("/75"));
  EXPECT_EQ(detailOf(r, kFlag).level, 2);
}

TEST(Smithy, ASecondQuickTapRaisesNoFlagForMoreCloth) {
  Robot r;
  choose(r.logIn(), kFlag);
  for (int tap = 0; tap < 2; ++tap) r.press({501, 180}).lift().answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_LevelUpFlag>(), 1);
  EXPECT_EQ(r.run(1).press({501, 180}).lift().timesSent<Packet_C2S_LevelUpFlag>(), 2);
}

TEST(Smithy, AFlagWhoseRiseIsRefusedWithoutAWordCanBeRaisedAgain) {
  Robot r;
  choose(r.logIn().withhold<Packet_C2S_LevelUpFlag>(), kFlag).tapAt({501, 180}).run(7.3, 0.1).tapAt({501, 180});
  EXPECT_EQ(r.timesSent<Packet_C2S_LevelUpFlag>(), 2);
}

TEST(Rebuilding, OffersWhatFitsTheResult) {
  Robot r;
  putOnBench(r, kSword);
  const auto offered = [&] {
    r.answered();
    return std::pair<bool, bool>(r.sees("dialog.intensify.text15"), r.sees("dialog.intensify.text16"));
  };
  r.tap("dialog.intensify.text14");
  EXPECT_EQ(offered(), std::pair(true, true));
  EXPECT_TRUE(r.snapshot("result").tapAt(kAppendTab).answered().toasted("dialog.intensify.appendError3"));
  r.tap("dialog.intensify.text16").answered().tap("dialog.intensify.text14");
  EXPECT_EQ(detailOf(r, kSword).rebuildValue1, 23);
  EXPECT_EQ(offered(), std::pair(false, true));
  r.tap("dialog.intensify.text16").answered().tap("dialog.intensify.text14").tap("comfirm");  // no longer free
  EXPECT_EQ(offered(), std::pair(true, false));
  r.tap("dialog.intensify.text15").answered();
  EXPECT_EQ(detailOf(r, kSword).rebuildValue1, 27);
  EXPECT_EQ(r.forgetSent().run(1).timesSent<Packet_C2S_RebuildChangeType>(), 0);
}

TEST(Rebuilding, ASecondTapInAHurryThrowsNoResultAway) {
  constexpr Vec kStart{476, 40};  // where "keep" and "replace" come up
  Robot r;
  putOnBench(r, kSword);
  r.tapAt(kStart).answered().press(kStart).lift();
  EXPECT_EQ(r.timesSent<Packet_C2S_ResetRebuild>() + r.timesSent<Packet_C2S_UpdateRebuildResult>(), 0);
  r.run(0.5).press(kStart).lift();
  EXPECT_EQ(r.timesSent<Packet_C2S_ResetRebuild>() + r.timesSent<Packet_C2S_UpdateRebuildResult>(), 1);
}

TEST(Rebuilding, UsesUpAMaterialOfTheSameQualityOnce) {
  Robot r;
  putOnBench(r, kSabre);
  r.tap("dialog.intensify.text11").answered();
  pull(r, cellOf(r, kSword), kMaterialSlot);
  EXPECT_TRUE(r.toasted("dialog.intensify.error10"));
  const u32 material = uidOf(r, kArmour);
  pull(r, cellOf(r, kArmour), kMaterialSlot);
  r.snapshot("material").tap("dialog.intensify.text14").answered().tap("dialog.intensify.text15").answered();
  EXPECT_FALSE(bag::findItem(material));
  EXPECT_EQ(GlobelValue::rebuildEqInfo.freeUsed, 0u) << "those for gold stay free";
  EXPECT_TRUE(r.tap("dialog.intensify.text14").toasted("dialog.intensify.error9"));

  r.tapTag(ItemInfoPanel::kFirstAttributeLockTag + 1).answered();
  EXPECT_EQ(r.sent<Packet_C2S_RebuildChangeType>().type, 0);
  EXPECT_FALSE(r.sees("dialog.intensify.text11"));
}

TEST(Rebuilding, AMaterialThatNoLongerFitsIsNotUsedUp) {
  Robot r;
  putOnBench(r, kSabre);
  r.tap("dialog.intensify.text11").answered();
  pull(r, cellOf(r, kArmour), kMaterialSlot);
  pull(r, cellOf(r, kSword), kMainSlot);
  EXPECT_TRUE(r.tap("dialog.intensify.text14").toasted("dialog.intensify.error10"));
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildEquip>(), 0);
}

TEST(Rebuilding, AnAdvancedLockHoldsForSilver) {
  Robot r;
  putOnBench(r, kSword);
  bag::findItem(uidOf(r, kSword))->bindState = 2;
  EXPECT_TRUE(r.tap("银币重铸").answered().tap("dialog.intensify.text14").toasted("eq.locking.advancelock.rebuild"));
}

TEST(Rebuilding, ALockedPieceIsNoMaterial) {
  Robot r;
  putOnBench(r, kSabre);
  r.lord().itemOfKind(kArmour)->detail.bindSeconds = ~u32{0};
  r.tap("dialog.intensify.text11").answered();
  pull(r, cellOf(r, kArmour), kMaterialSlot);
  EXPECT_TRUE(r.tap("dialog.intensify.text14").toasted("eq.locking.error1"));
  clearOwned(GlobelValue::itemEquipmentInfoMap);  // as a login does
  EXPECT_TRUE(r.run(4).tap("dialog.intensify.text14").answered().toasted("eq.locking.error1"));
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildEquip>(), 0);
}

TEST(Rebuilding, AnOkForGoldOrdersNoOtherKind) {
  constexpr Vec kSilverKind{501, 125};
  Robot r;
  putOnBench(r, kSword);
  GlobelValue::rebuildEqInfo.freeUsed = 99;
  r.withhold<Packet_C2S_RebuildChangeType>().tapAt(kSilverKind).run(7.3, 0.1);  // taken late
  r.tap("dialog.intensify.text14").run(0.6).tap("dialog.intensify.text14");
  ASSERT_TRUE(r.asked());
  r.answer<Packet_S2C_RebuildChangeType>(u8{0}).run(0.3).tap("comfirm").run(0.6);
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildEquip>(), 0);
}

TEST(Rebuilding, APieceAtItsCapNamesNoPrice) {
  Robot r;
  putOnBench(r, kSword);
  GlobelValue::rebuildEqInfo.freeUsed = 99;
  auto& sword = detailOf(r, kSword);
  sword.rebuildValue1 = sword.rebuildValue2 = sword.rebuildValue3 = 250;
  setDontAskAgain(104);
  r.run(1).tap("dialog.intensify.text14").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildEquip>(), 0);
  EXPECT_FALSE(r.toasted("-100黄金"));
}

TEST(Rebuilding, ThePanelNamesWhatHePays) {
  Robot r;
  putOnBench(r, kSword);
  GlobelValue::rebuildEqInfo.freeUsed = 99;
  GlobelValue::rebuildEqInfo.discountPercent = 85;
  EXPECT_TRUE(r.run(0.1).sees(" 85" + gameText("dialog.challenge.text29")));
}

TEST(Rebuilding, ASoldPieceLiesOnNoBench) {
  Robot r;
  putOnBench(r, kSword);
  // He leaves without an answer to a roll that only gains.
  for (const char* step : {"text14", "text15", "text14"}) r.tap("dialog.intensify." + std::string(step)).answered();
  r.tap("c52_1.png").run(0.6);
  Packet_C2S_SaleEquipmentFromWareHouse::of(uidOf(r, kSword), 1).send();
  r.answered().open("CCIntensifyDialog").answered().tapAt(kRebuildTab).answered();
  EXPECT_TRUE(r.sees("dialog.intensify.text17")) << "put in";
}

TEST(Rebuilding, IsFreeForVipsAndThenPaidInGold) {
  Robot r;
  const struct {
    int vip;
    u32 used, percent;
    int price;
    u8 lock = 0;
  } cases[] = {{7, 0, 0, 100}, {8, 0, 0, 0},    {8, 1, 0, 100},    {10, 1, 0, 0},     {12, 2, 0, 100},
               {13, 2, 0, 0},  {13, 3, 85, 85}, {13, 3, 100, 100}, {8, 0, 0, 200, 1}, {13, 3, 50, 100, 1}};
  for (const auto& [vip, used, percent, price, lock] : cases) {
    GlobelValue::s_isLockAttri1 = lock;
    GlobelValue::charInfo.vipLevel = vip;
    GlobelValue::rebuildEqInfo.freeUsed = used;
    GlobelValue::rebuildEqInfo.discountPercent = percent;
    EXPECT_EQ(items::goldPrice(3), price) << vip << " " << used;
  }
}

TEST(Rebuilding, PointsForSilverGetDearerAndAreLimitedByTheSmithy) {
  using namespace items::bench;
  for (auto [value, price] : {std::pair{0, 0},
                              {18, 90},
                              {20, 100},
                              {35, 250},
                              {40, 300},
                              {60, 1300},
                              {80, 11'300},
                              {100, 211'300},
                              {110, 611'300},
                              {111, 0}})
    EXPECT_EQ(silverOf(value), price) << value;
  for (auto [smithy, value] : {std::pair{99, 0}, {100, 20}, {115, 40}, {130, 50}, {131, 55}, {250, 110}, {300, 110}})
    EXPECT_EQ(reachableValue(smithy), value) << smithy;
}

TEST(Rebuilding, TypedPointsAreThoseOfTheirRowWhateverItHasShown) {
  constexpr Vec kPlusOfTheFirst{518, 332}, kFieldOfTheSecond{450, 276};
  for (int points : {5, 4}) {
    Robot r;
    putOnBench(r, kSword);
    detailOf(r, kSword).rebuildValue1 = detailOf(r, kSword).rebuildValue2 = 20;  // a first point costs the second four
    r.tap("银币重铸").answered().tap("dialog.intensify.text14").tapAt(kPlusOfTheFirst);
    r.tapAt(kFieldOfTheSecond).type("\b").type(std::to_string(points)).tap("dialog.intensify.text12");
    r.tap("dialog.appoint.autosell.text2").answered();
    const auto order = r.sent<Packet_C2S_NormalRebuildEq_Req>();
    EXPECT_EQ(std::pair(int(order.typeCode), int(order.points)), std::pair(9, points));
  }
}

TEST(Rebuilding, ATypedZeroBuysNoPoints) {
  Robot r;
  putOnBench(r, kSword);
  r.tap("银币重铸").answered().tap("dialog.intensify.text14").tapAt({518, 332});
  r.tapAt({450, 332}).type("\b").type("0").tap("dialog.intensify.text12");
  EXPECT_FALSE(r.sees("dialog.appoint.autosell.text2"));
}

TEST(Rebuilding, SellsPointsForSilverUpToWhatTheSmithyCan) {
  Robot r;
  putOnBench(r, kSword);
  r.tap("银币重铸").answered().tap("dialog.intensify.text14").tapAt({584, 332});
  EXPECT_TRUE(r.snapshot("silver").sees("11210W"));  // from 18 to 80
  EXPECT_TRUE(r.tap("dialog.intensify.text12").toasted("gamesimple.run.silverlack"));
  r.tapAt({450, 332}).type("\b\b32").tap("dialog.intensify.text12").snapshot("silver_question");
  r.tap("dialog.appoint.autosell.text2").answered();
  EXPECT_EQ(detailOf(r, kSword).rebuildValue1, 50);
  EXPECT_EQ(detailOf(r, kSword).rebuildValue2, 40);
}

TEST(Rebuilding, PointsForSilverRaiseTheLordsPower) {
  Robot r;
  putOnBench(r, kSword);
  bag::findItem(uidOf(r, kSword))->generalId = 1;
  FightPower::refreshPower();  // the practice server's figure is an estimate
  const i64 before = player::power();
  r.tap("银币重铸").answered().tap("dialog.intensify.text14").tapAt({518, 332});
  r.tap("dialog.intensify.text12").tap("dialog.appoint.autosell.text2").answered();
  EXPECT_GT(player::power(), before);
}

TEST(Appending, APointIsTakenInHoweverThePlayerGoesOn) {
  const std::function<void(Robot&)> ways[] = {
      [](Robot& r) { r.tap("dialog.intensify.text16"); },
      [](Robot& r) { r.tapAt(kIntensifyTab); },
      [](Robot& r) { r.tap("c52_1.png").frame().open("CCIntensifyDialog"); },
      [](Robot& r) {
        pull(r, kAppendSlot, {200, 200});
      },
  };
  Robot r;
  putOnBench(r, kSword);
  f64 value = 18;
  SGeneralInfo wearer{.generalId = 4321};
  const auto counted = [&] { return roster::findGeneral(wearer.generalId)->battleAttrs[6]; };
  roster::storeGeneral(wearer);
  bag::findItem(uidOf(r, kSword))->generalId = wearer.generalId;
  for (const auto& goOn : ways) {
    r.tapAt(kAppendTab).answered().tap("dialog.intensify.text14").answered().snapshot("appended");
    EXPECT_EQ(detailOf(r, kSword).rebuildValue1, value);
    goOn(r);
    r.answered();
    EXPECT_EQ(detailOf(r, kSword).rebuildValue1, ++value);
    EXPECT_EQ(counted(), value - 18) << "his power is reckoned without the point";
    EXPECT_EQ(detailOf(r, kSword).rebuildValue2, 24);
  }
}

TEST(Appending, APieceWithAnAdvancedLockIsListedFromTheStart) {
  Robot r;
  r.logIn().open("CCIntensifyDialog").answered();
  bag::findItem(uidOf(r, kSword))->bindState = 2;
  r.tapAt(kAppendTab).answered();
  const auto* grid = r.find<items::IntensifyItemScroll>()->child<ListView>();
  bool listed = false;
  for (int i = 0; i < grid->count(); ++i) listed |= u32(grid->cell(i)->tag()) == uidOf(r, kSword);
  EXPECT_TRUE(listed);
}

TEST(Appending, StonesAreMadeOfLesserOnes) {
  Robot r;
  putOnBench(r, kSword);
  r.tapAt(kAppendTab).answered().tap("dialog.attStone.text3").tapAt({557, 145});
  EXPECT_TRUE(r.toasted("20"));
  r.tapAt({557, 319}).tap("seatrade.max").snapshot("stones").tap("seatrade.sure").answered();
  EXPECT_EQ(r.sent<Packet_C2S_AttStone>().count, 2u);
  EXPECT_TRUE(r.sees("1级统率石  5"));
}

TEST(Appending, StonesAreCountedAnewThoughHeHasNotWaited) {
  Robot r;
  putOnBench(r, kSword);
  r.tapAt(kAppendTab).answered().tap("dialog.attStone.text3").tapAt({557, 319}).tap("seatrade.max");
  r.withhold<Packet_C2S_AttStone>().tap("seatrade.sure").tap("seatrade.nosure");
  EXPECT_TRUE(answersCome<Packet_C2S_AttStone>(r).sees("1级统率石  5"));
  EXPECT_TRUE(r.sees(gameText("dialog.attStone.text2") + "5"));
}

TEST(Smithy, TheChosenPieceStaysChosenOnEveryTab) {
  Robot r;
  r.logIn().open("CCIntensifyDialog").answered();
  const auto* pieces = r.find<items::IntensifyItemScroll>();
  const u32 armour = r.lord().itemOfKind(102)->dbId;
  auto* grid = pieces->child<ListView>();
  int index = 0;
  while (index < grid->count() && u32(grid->cell(index)->tag()) != armour) ++index;
  grid->scrollTo(index);
  r.tap(grid->cell(index)).answered().tapAt({496, 408}).answered();
  EXPECT_EQ(pieces->selectedUid, armour);
}

TEST(Flags, OnlyTheOneThatIsChosenIsRaised) {
  Robot r;
  r.logIn([](Lord& lord) { lord.addItem(1154); });
  r.open("CCIntensifyDialog").answered().tapAt(cellOf(r, kFlag)).answered();
  r.withhold<Packet_C2S_LoadSingleEquipmentInfo>().tapAt(cellOf(r, 1154)).tapAt({501, 180});
  EXPECT_EQ(r.timesSent<Packet_C2S_LevelUpFlag>(), 0);
}

TEST(Rebuilding, ThePieceStaysOnTheBenchUntilItsResultHasCome) {
  Robot r;
  putOnBench(r, kSword);
  r.withhold<Packet_C2S_RebuildEquip>().tap("dialog.intensify.text14");
  pull(r, kMainSlot, {200, 200});
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildEquipUnload>(), 0);
}

// The server takes the other kind late, or not at all and without a word.
TEST(Rebuilding, NoMaterialIsUsedUpOnceHeHasChosenAnotherKind) {
  Robot r;
  putOnBench(r, kSabre);
  r.tap("dialog.intensify.text11").answered();
  pull(r, cellOf(r, kArmour), kMaterialSlot);
  r.withhold<Packet_C2S_RebuildChangeType>().tapAt({501, 85});
  for (double seconds : {5.1, 2.2}) {
    r.run(seconds, 0.1).tap("dialog.intensify.text14");
    EXPECT_EQ(r.timesSent<Packet_C2S_RebuildEquip>(), 0) << seconds;
  }
  EXPECT_EQ(r.run(0.6).tap("dialog.intensify.text14").sent<Packet_C2S_RebuildEquip>().type, 4) << "as is shown again";
}

}  // namespace
