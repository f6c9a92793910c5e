#include "../children_play.h"
#include "protocol/children.h"
#include "protocol/requests/family.h"
#include "state/player.h"
#include "support/last_gold.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

TOUR_WINDOWS(
    "src/family/awakening",
    .prepare =
        [](Robot& r, const std::string&) {
          Packet_C2S_GeneralSchoolAwakeInfo::of(2, 0).send();
          r.answered();
        },
    .serve =
        [](Robot& r, const std::string& window) {
          if (window == "RedChildAchivementGetAnimLayer") r.run(3, 0.1);
        });

namespace {

Robot& beginAwakening(Robot& r) {
  r.tap("银屏").tap("wifeandson.advance").tapAt({400, 140});
  return press(r, "comfirm").answered().run(1);
}

}  // namespace

TEST(Awakening, AGraduateAwakensThroughASpecialEventAndPicksASkill) {
  Robot r;
  beginAwakening(press(walkHome(r), "d857_2.png")).snapshot("awakening");
  agree(r, "读书").run(2);
  EXPECT_EQ(r.sent<Packet_C2S_GeneralSchoolAwakeTrain>().childSlot, 2u);
  agree(r, "习武");
  ASSERT_TRUE(r.sees("<名师指点>"));
  EXPECT_TRUE(waveAway(r).sees("老先生，快教教我吧！"));
  EXPECT_TRUE(waveAway(r).run(2).toasted("+2"));

  r.tap("wifeandson.awaken.text43").tapAt({400, 128}).type("9999999999\n").tapTag(109).tap("wifeandson.awaken.text54");
  ASSERT_TRUE(r.untilSees("wifeandson.awaken.text37"));
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolAwakeTrain>(), 4);
  EXPECT_GE(child(1).intellect, 96.7) << "she has studied, and met a master";
  family::childAt(2)->skillId = 5;
  agree(r.answered().tap("wifeandson.awaken.text37"), "wifeandson.awaken.text39");
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolAwakeSkillChoose>(), 0) << "its brother has that skill";
  agree(r.tap("火攻"), "wifeandson.awaken.text39");
  ASSERT_TRUE(r.untilSees("wifeandson.out111"));
  EXPECT_EQ(r.sent<Packet_C2S_GeneralSchoolAwakeSkillChoose>().childIndex, 1u);
  EXPECT_EQ(child(1).skillId, 6u);
}

TEST(Awakening, ACombinationOfStudiesBringsWhatItsLinePromises) {
  Robot r;
  beginAwakening(openSchool(r.logIn()));
  const i64 buns = r.lord().owns(practice::stock::kBun);
  agree(r, "读书").run(2);
  waveAway(waveAway(agree(r, "游历"))).run(2);  // the special event comes with the second study
  EXPECT_TRUE(r.toasted("完成组合，获得包子*50"));
  EXPECT_EQ(r.lord().owns(practice::stock::kBun), buns - 2 * 10 + 50);

  const double strength = child(1).strength;
  agree(r, "读书").run(2);
  EXPECT_EQ(GlobelValue::generalSchoolAwakeInfo.eventCount, 1) << "the next one begins anew";
  EXPECT_EQ(child(1).strength, strength);
}

TEST(Awakening, WhatItHasBroughtGoesWhenItIsGivenUp) {
  Robot r;
  openSchool(r.logIn()).tap("银屏");
  const double intellect = child(1).intellect;
  r.run(1).tap("wifeandson.advance").run(0.6);
  agree(r, "wifeandson.awaken").run(2);
  agree(r, "读书").run(3);
  EXPECT_GT(child(1).intellect, intellect);
  agree(r, "wifeandson.awaken.text59").run(2);
  EXPECT_EQ(child(1).intellect, intellect);
}

TEST(Awakening, SoDoesWhatTheSecondOneHasBrought) {
  constexpr u32 kDaughter = 1, kSlot = 2, kAwakenAgain = 4;
  Robot r;
  openSchool(r.logIn());
  const double intellect = child(kDaughter).intellect;
  Packet_C2S_GeneralSchoolAwakeInfo::of(kSlot, 0).send();
  for (int awakening = 0; awakening < 2; ++awakening) {
    if (awakening > 0) Packet_C2S_GeneralSchoolChildRebuild::of(kDaughter, kAwakenAgain).send();
    Packet_C2S_GeneralSchoolAwakeTrain::of(kSlot, 0).send();
    Packet_C2S_GeneralSchoolChildReBuildSkill::of(kSlot).send();
    r.answered();
    EXPECT_EQ(child(kDaughter).intellect, intellect) << awakening;
  }
}

TEST(Awakening, TheFourthStudyIsUnlockedFor50Gold) {
  Robot r;
  beginAwakening(openSchool(r.logIn()));
  EXPECT_EQ(child(1).stage, ChildStage::kAwakening);
  EXPECT_TRUE(
      costs<Packet_C2S_GeneralSchoolAwakeTrain>(r, 50, [&] { r.tap("wifeandson.awaken.text24").tap("comfirm"); }));
}

TEST(Awakening, WhatAStallHasBroughtUnderTheQuestionIsNotPaidForAgain) {
  using Train = Packet_C2S_GeneralSchoolAwakeTrain;
  Robot r;
  beginAwakening(openSchool(r.logIn())).withhold<Packet_C2S_GeneralSchoolAwakeInfo>();
  for (const char* offer : {"wifeandson.awaken.text24", "wifeandson.awaken.text25"}) {  // a place, then the skill in it
    r.forgetSent().withhold<Train>().tap(offer).tap("comfirm").run(31, 0.5).tap(offer).run(0.6);
    EXPECT_TRUE(r.asked());
    answersCome<Train>(r).run(2);
    for (int box = 0; box < 2 && r.asked(); ++box) r.tap("comfirm").run(0.6);  // the first tells a new price
    EXPECT_EQ(r.timesSent<Train>(), 1) << offer;
  }
}

TEST(Awakening, AStudyThatIsRefusedLeavesTheScreenFree) {
  using Train = Packet_C2S_GeneralSchoolAwakeTrain;
  Robot r;
  beginAwakening(openSchool(r.logIn())).withhold<Train>();
  for (int study : {1, 2}) {
    agree(r, "读书").run(8);
    EXPECT_EQ(r.timesSent<Train>(), study);
  }
}

TEST(Awakening, ASecondQuickTapRefreshesNothingUnseen) {
  Robot r;
  beginAwakening(openSchool(r.logIn())).withhold<Packet_C2S_GeneralSchoolAwakeInfo>().forgetSent();
  setDontAskAgain(78);
  Packet_S2C_GeneralSchoolAwakeInfo row;
  row.freeRefreshUsed = 1;
  row.studyCount = 3;
  row.studies = {1, 1, 1};
  for (int tap = 0; tap < 3; ++tap) {  // the first is free
    r.press({527, 142}).lift().run(0.1);
    if (tap < 2) r.answer(row).run(tap ? 0.1 : 1);
  }
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolAwakeInfo>(), 2);
}

TEST(Awakening, GivenUpItReturnsWhatItsToastNames) {
  Robot r;
  beginAwakening(openSchool(r.logIn()));
  agree(r, "读书").run(2);
  const i64 buns = r.lord().owns(practice::stock::kBun);
  agree(r, "wifeandson.awaken.text59");
  EXPECT_TRUE(r.toasted("包子125"));
  EXPECT_EQ(r.lord().owns(practice::stock::kBun), buns + 125);
}

TEST(Awakening, ABrothersSkillMayForbidARivalOne) {
  Robot r;
  tables::put(XML_NAME::Skill, R"(<Skills><Skill ident="242" name="甲技"/><Skill ident="382" name="乙技"/>
      <Skill ident="553" name="丙技"/></Skills>)");
  logInWith(r, [](auto& all) { all[1].stage = ChildStage::kAwakened; });
  r.withhold<Packet_C2S_GeneralSchoolAwakeSkillChoose>();
  for (const auto& [held, wanted, chosen] : {std::tuple{242, 382, false}, {382, 553, false}, {553, 242, true}}) {
    family::childAt(2)->skillId = held;
    Packet_S2C_GeneralSchoolAwakeInfo row;
    row.skills = {u32(wanted)};
    r.answer(row).open("CCAwakeSkillListBack", {.p = jsonOf({{"child", 1}})}).run(0.1);
    r.tap("wifeandson.awaken.text39").tap("comfirm").run(0.1);
    EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolAwakeSkillChoose>(), chosen) << held << ", " << wanted;
    if (!chosen) r.tap("wifeandson.awaken.text40");
  }
}

TEST(Awakening, NothingLeavesThePlayerStuck) {
  Robot r;
  beginAwakening(openSchool(r.logIn())).withhold<Packet_C2S_GeneralSchoolAwakeTrain>();
  Packet_S2C_GeneralSchoolAwakeInfo row;
  row.progress = 300;
  row.studyCount = 3;
  row.studies = {77, 2, 3};
  for (u32 eventWithoutEnd : {2, 99}) {
    agree(r, "习武").answer<Packet_S2C_GeneralSchoolAwakeTrain>(0u, 0u, 0u, eventWithoutEnd, 0u).answer(row).run(1);
    EXPECT_EQ(r.sent<Packet_C2S_GeneralSchoolAwakeTrain>().slotIndex, 1u) << "also after a study without a record";
    EXPECT_FALSE(r.sees("a311.png"));
  }
  agree(r, "游历").run(31, 0.5);
  EXPECT_TRUE(r.tap("阿斗").sees("wifeandson.shuxingincrease")) << "after a lost answer, too";
}

TEST(Awakening, OneChildsLeavesTheOthersAsItIs) {
  Robot r;
  logInWith(r, [](auto& all) { all[2].stage = ChildStage::kAwakening; });
  Packet_C2S_GeneralSchoolAwakeTrain::of(3, 0).send();
  r.answered();
  const u32 progress = GlobelValue::generalSchoolAwakeInfo.progress;
  EXPECT_GT(progress, 0u);
  for (const auto& [slot, expected] : {std::pair{2, 0u}, {3, progress}}) {
    Packet_C2S_GeneralSchoolAwakeInfo::of(slot, 0).send();
    r.answered();
    EXPECT_EQ(GlobelValue::generalSchoolAwakeInfo.progress, expected) << slot;
  }
}

TEST(Awakening, EachPurchaseNamesItsOwnPrice) {
  Robot r;
  beginAwakening(openSchool(r.logIn()));
  u32& studies = GlobelValue::generalSchoolAwakeInfo.studiesUsed;
  for (int prompt : {79, 82}) setDontAskAgain(prompt);
  const i64 gold = player::gold();
  studies = 30;
  r.tap("wifeandson.awaken.text24");
  EXPECT_TRUE(r.toasted("-50黄金") && !r.toasted("-20黄金"));
  r.answered().run(2);
  EXPECT_EQ(player::gold(), gold - 50);
  studies = 30;
  EXPECT_TRUE(r.tap("习武").tap("comfirm").toasted("-20黄金"));
}
