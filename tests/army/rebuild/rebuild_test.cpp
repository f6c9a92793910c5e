#include "host/server/sample.h"
#include "protocol/requests/generals.h"
#include "protocol/skin.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

// The reveal of a skin takes its time before a tap ends it.
TOUR_WINDOWS(
    "src/army/rebuild", .serve = [](Robot& r, const std::string& window) {
      if (window == "SkinsAnimalLayer") r.run(9, 0.1);
    });

namespace {

constexpr int kReplace = 1, kRoll = 2;

Robot& tapButton(Robot& r, int tag) { return r.tapAt({tag == kReplace ? 165 : 400, 35}); }

Robot& openRebuild(Robot& r, u8 freeRolls = 0, u32 paidRolls = 0) {
  GlobelValue::allGeneralInfo.freeRebuilds = freeRolls;
  GlobelValue::allGeneralInfo.paidRebuilds = paidRolls;
  return r.open("CCRebuildDialog").answered();
}

}  // namespace

TEST(Rebuild, RollsFindsASkinAndTakesItInTheSlotThatHeFightsWith) {
  Robot r;
  const i64 gold = r.logIn([](Lord& lord) { lord.freeRebuilds = 0; }).lord().character.gold;
  tapButton(openRebuild(r), kRoll).tap("c206_1.png").tap("comfirm").answered().snapshot("rolled");
  EXPECT_TRUE(r.sees("虎豹骑"));
  EXPECT_EQ(player::gold(), gold - 5);

  GlobelValue::s_generalExtraSoldierAllSkins.soldierSkinIds.clear();
  tapButton(r, kRoll).answered().tapAt(kScreenCentre);
  EXPECT_TRUE(catalogue::isOpen("SkinsAnimalLayer"));
  r.run(9, 0.1).tapAt(kScreenCentre);
  EXPECT_TRUE(tapButton(r, kRoll).sees("skin.text3"));
  tapButton(r.tap("cancel"), kReplace).answered();
  const SGeneralInfo& general = *roster::findGeneral(1);
  EXPECT_EQ(std::tuple(general.soldierId1, general.soldierId2, general.activeSoldierId), std::tuple(91u, 10u, 91u));
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildSoldier>(), 2);
}

TEST(Rebuild, ALockGoesOnWithTheBetterKind) {
  constexpr u32 kGeneral = 1;
  Robot r;
  r.logIn();
  const SGeneralInfo& general = *roster::findGeneral(kGeneral);
  const u32 before = general.soldierId1;
  Packet_C2S_GeneralSetSoldierLock::of(kGeneral, before, 0).send();
  Packet_C2S_TransferSoldier::of(kGeneral).send();
  r.answered();
  EXPECT_NE(general.soldierId1, before);
  EXPECT_EQ(general.soldierLock, general.soldierId1);
  EXPECT_EQ(r.lord().general(kGeneral)->soldierLock, general.soldierId1);
}

TEST(Rebuild, ALockFollowsHisSoldiersIntoASkinAndOnToTheBetterKind) {
  constexpr u32 kGeneral = 1, kPlain = 6, kSkin = 91;
  Robot r;
  r.logIn([](Lord& lord) { lord.general(kGeneral)->activeSoldierId = lord.general(kGeneral)->soldierId1 = kPlain; });
  const SGeneralInfo& general = *roster::findGeneral(kGeneral);
  Packet_C2S_GeneralSetSoldierLock::of(kGeneral, kPlain, 0).send();
  Packet_C2S_GeneralExtraSoldierActiveSkin::of(kGeneral, kSkin).send();
  r.answered();
  EXPECT_EQ(general.soldierLock, kSkin);
  Packet_C2S_GeneralExtraSoldierUnActiveSkin::of(kGeneral, kSkin).send();
  r.answered();
  EXPECT_EQ(general.soldierLock, kPlain);
  Packet_C2S_TransferSoldier::of(kGeneral).send();
  r.answered();
  EXPECT_EQ(general.soldierLock, general.soldierId1);
}

TEST(Rebuild, ASkinThatHeOwnsIsNoNews) {
  Robot r;
  openRebuild(r.logIn());
  for (int roll = 0; roll < 2; ++roll) tapButton(r, kRoll).tap("comfirm").answered().run(0.3);
  EXPECT_TRUE(r.sees("金甲陷阵"));
  EXPECT_FALSE(catalogue::isOpen("SkinsAnimalLayer"));
}

TEST(Rebuild, ALockShowsThoughHisSoldiersWearASkin) {
  constexpr Vec kSecondLock{277, 252}, kFirstSkin{600, 330};
  Robot r;
  openRebuild(r.logIn([](Lord& lord) { lord.generals.resize(1); })).run(0.3);
  r.tapAt(kSecondLock).tap("comfirm").answered().tap("dialog.rebuild.exit").answered().run(1);
  r.tap("skin.text1").answered().run(0.3).tapAt(kFirstSkin).tap("skin.text7").answered().run(0.3);
  r.tap("general.Reinforced.back").tap("dialog.general.soldierpanel.rebuild").answered().run(0.5);
  EXPECT_TRUE(r.sees("dialog.rebuild.text5")) << "unlock";
}

TEST(Rebuild, ASecondQuickTapRollsNothingAwayUnseen) {
  Robot r;
  openRebuild(r.logIn()).run(1);
  setDontAskAgain(12);
  for (int tap = 0; tap < 2; ++tap) r.press({400, 35}).lift().answered().run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildSoldier>(), 1);
}

TEST(Rebuild, WhatComesLateShowsThoughTheWindowWasClosedMeanwhile) {
  Robot r;
  openRebuild(r.logIn().withhold<Packet_C2S_RebuildSoldier>());
  openRebuild(tapButton(r, kRoll).tap("comfirm").tap("c52"));
  EXPECT_TRUE(answersCome<Packet_C2S_RebuildSoldier>(r).sees("虎豹骑"));
}

TEST(Rebuild, TakesThePlaceOfTheGeneralsWindowAndGivesItBack) {
  Robot r;
  r.enterCity().tapBuilding(player::kTrainingGround).tapTag(1).answered().run(0.5).tap("关羽").answered();
  tapButton(r.tap("dialog.general.soldierpanel.rebuild").answered(), kRoll).tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_RebuildSoldier>().generalId, 2u);
  EXPECT_TRUE(r.tap("dialog.rebuild.exit").answered().run(0.5).sees("dialog.general.soldierpanel.rebuild"));
  EXPECT_FALSE(r.sees("dialog.rebuild.exit"));
}

TEST(Rebuild, ThePriceRisesToItsCapAndALockAddsToIt) {
  Robot r;
  r.logIn();
  for (auto [free, paid, lock, price] : {std::tuple{0, 0, 0, 5}, {0, 3, 0, 20}, {0, 10, 1, 100}, {1, 10, 1, 80}}) {
    roster::findGeneral(1)->soldierLock = lock;
    EXPECT_TRUE(tapButton(openRebuild(r, free, paid), kRoll).sees(std::to_string(price) + "黄金")) << r.describe();
    r.tap("cancel").tap("c52");
  }
  GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
  GlobelValue::s_activityIdAndDiscount[12] = {true, 80};
  roster::findGeneral(1)->soldierLock = 0;
  EXPECT_TRUE(tapButton(openRebuild(r, 0, 10), kRoll).sees("16黄金"));
  r.tap("cancel").tap("c52");
  GlobelValue::activityIsOpen = false;
  GlobelValue::charInfo.gold = 4;
  EXPECT_TRUE(tapButton(openRebuild(r), kRoll).tap("comfirm").sees("dialog.rebuild.error1"));
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildSoldier>(), 0);
}

TEST(Rebuild, ALockedKindMayChangeItsSlot) {
  Robot r;
  r.logIn();
  SGeneralInfo& general = *roster::findGeneral(1);
  general.soldierLock = general.soldierId1 = 12;
  general.rebuildSoldierId1 = 30, general.rebuildSoldierId2 = 12;
  tapButton(openRebuild(r), kReplace);
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildSoldier_Res>(), 1);
}

TEST(Rebuild, ALockedKindIsNotGivenAwayAndNoRollIsPaidTwice) {
  Robot r;
  tapButton(openRebuild(r.logIn()), kRoll).tap("c206_1.png").tap("comfirm").answered();
  r.tapAt({116, 252}).tap("comfirm").answered().snapshot("locked");
  EXPECT_TRUE(tapButton(r, kReplace).toasted("dialog.rebuild.text6"));
  r.tap("dialog.rebuild.text5").answered();
  EXPECT_EQ(roster::findGeneral(1)->soldierLock, 0u);

  r.withhold<Packet_C2S_RebuildSoldier>().forgetSent();
  for (int tag : {kRoll, kRoll, kReplace}) tapButton(r, tag);
  EXPECT_EQ(r.sentIds(), std::vector{Packet_C2S_RebuildSoldier::kId});
}

TEST(Rebuild, WhoWantsNoQuestionIsToldWhatEachRollCosts) {
  constexpr u32 kOwnedSkin = 91;
  for (const bool skinOnOffer : {true, false}) {  // else a free roll, with a lock
    Robot r;
    r.logIn();
    setDontAskAgain(12);
    SGeneralInfo& general = *roster::findGeneral(1);
    if (!skinOnOffer) general.soldierLock = general.soldierId1;
    openRebuild(r, !skinOnOffer);
    general.rebuildSoldierId1 = skinOnOffer ? kOwnedSkin : 0;
    GlobelValue::s_generalExtraSoldierAllSkins.soldierSkinIds = {kOwnedSkin};
    EXPECT_TRUE(tapButton(r, kRoll).toasted(skinOnOffer ? "重修兵种花费5" : "重修兵种花费80"));
  }
}

TEST(Rebuild, ALockLeavesTheChosenKind) {
  constexpr Vec kSecondKind{275, 335}, kSecondLock{277, 252};
  Robot r;
  openRebuild(r.logIn()).run(0.3).tapAt(kSecondKind);
  const auto texts = r.texts();
  r.tapAt(kSecondLock).tap("comfirm").answered().run(0.3).tapAt(kSecondLock).answered().run(0.3);
  EXPECT_EQ(r.texts(), texts);
}

TEST(Rebuild, OnlyAResultCanBeTaken) {
  Robot r;
  openRebuild(r.logIn()).run(0.3);
  tapButton(r, kReplace);
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildSoldier_Res>(), 0);
  tapButton(tapButton(r, kRoll).tap("comfirm").answered().run(0.3), kReplace).answered().run(0.3);
  tapButton(r, kReplace);
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildSoldier_Res>(), 1);
}
