#include "../children_play.h"
#include "config/lookups/child_lookups.h"
#include "config/lookups/general_lookups.h"
#include "host/server/samples/generals_upbringing.h"
#include "protocol/beauties.h"
#include "protocol/children.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "support/last_gold.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/kit/catalogue.h"

TOUR_WINDOWS("src/family/school");

TEST(School, ANewbornIsGreetedNamedTrainedAndGraduates) {
  Robot r;
  walkHome(r).tell([](Reply& reply) {
    reply.kept<Children>().all[0] = {
        .slot = 4, .sex = 1, .temperamentId = 1, .hobbyId = 1, .trainCount = 116, .stage = 1};
  });
  const std::string sister = bytesOf(child(1));
  GlobelValue::isHasNewChild = GlobelValue::isPregnancy = 1;
  press(r, "d857_1.png").run(0.1).snapshot("birth");
  ASSERT_TRUE(r.sees("wifeandson.congratuation"));
  press(r, "c52_1.png").tap("wifeandson.son4").tap("comfirm");
  EXPECT_EQ(GlobelValue::isPregnancy, 0) << "his wife may leave again";
  press(r, "c211_1.png");
  press(r, "seatrade.sure").snapshot("named");
  ASSERT_EQ(child(0).stage, ChildStage::kFirstPeriod);
  EXPECT_TRUE(!child(0).name.empty() && r.sees(child(0).name));

  press(r, "dialog.dynamic.text2");
  press(r, "wifeandson.chooseteacher").tap("关羽").snapshot("teachers");
  waveAway(press(r, "wifeandson.chooseteacher").snapshot("greeting"));
  EXPECT_EQ(child(0).teacherId, 2u);
  EXPECT_TRUE(r.tap("wifeandson.gotrain").toasted("wifeandson.firstchooseproject"));
  waveAway(press(r.tap("蹴鞠").snapshot("projects"), "wifeandson.gotrain"));
  EXPECT_TRUE(r.sees("69.64%"));
  r.tap("wifeandson.onekeytrain").tap("dialog.dynamic.text2");
  ASSERT_TRUE(r.untilSees("wifeandson.choosePre"));
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolProjectTrain>(), 4);
  EXPECT_FALSE(r.sees("wifeandson.onekeystop"));

  press(waveAway(waveAway(r)), "wifeandson.choosePre").snapshot("faces");
  press(r.tapAt({440, 321}), "wifeandson.choosePre");
  ASSERT_EQ(child(0).stage, ChildStage::kSecondPeriod);
  press(r, "dialog.dynamic.text2").tap("武艺");
  const auto train = [&] { press(r.tap("枪术").tapAt({20, 470}), "wifeandson.gotrain"); };
  train();
  waveAway(waveAway(r));
  train();
  waveAway(r).snapshot("graduate");
  EXPECT_TRUE(r.sees("wifeandson.out") && r.sees("骑将"));
  EXPECT_EQ(r.sent<Packet_C2S_GeneralSchoolMakeGeneral>().childIndex, 0u);
  EXPECT_EQ(child(0).stage, ChildStage::kGraduated);
  EXPECT_EQ(bytesOf(child(1)), sister);
}

TEST(School, ThereIsAFaceAndATemperamentForEachChild) {
  constexpr int kSonsFaces = 6, kDaughtersFaces = 7;
  Robot r;
  r.logIn();
  const auto& all = GlobelValue::generalSchoolChildren.children;
  const size_t daughters = std::ranges::count(all, u8{0}, &family::Child::sex);
  EXPECT_GE(GeneralLookups::getChooseIconByType(kDaughtersFaces).size(), daughters);
  EXPECT_GE(GeneralLookups::getChooseIconByType(kSonsFaces).size(), all.size() - daughters);
  for (const auto& child : all) EXPECT_NE(ChildLookups::getTemperaById(child.temperamentId), "") << child.slot;
}

TEST(School, ANameAndAFaceThatAreOutCannotBeLeft) {
  Robot r;
  logInWith(r, [](auto& all) { all[0].stage = ChildStage::kFaceChoice; });
  r.withhold<Packet_C2S_GeneralSchoolChildCreate>().withhold<Packet_C2S_GeneralSchoolChildHead>();
  r.open("NameGetDialog", {.p = jsonOf({{"child", 4}, {"name", "子安"}})}).tap("seatrade.sure").tap("c52_1.png");
  answersCome<Packet_C2S_GeneralSchoolChildCreate>(r);
  EXPECT_EQ(child(4).stage, ChildStage::kFirstPeriod);

  r.open("SendGiftLayer", {.p = jsonOf({{"child", 0}})}).tapAt({440, 321}).tap("wifeandson.choosePre");
  ASSERT_EQ(r.timesSent<Packet_C2S_GeneralSchoolChildHead>(), 1);
  answersCome<Packet_C2S_GeneralSchoolChildHead>(r.tap("c52_1.png"));
  EXPECT_EQ(child(0).stage, ChildStage::kSecondPeriod);
}

TEST(School, ANameAndAFaceCountThoughHeHasGivenUpWaiting) {
  Robot r;
  logInWith(r, [](auto& all) { all[0].stage = ChildStage::kFaceChoice; });
  r.withhold<Packet_C2S_GeneralSchoolChildHead>().open("SendGiftLayer", {.p = jsonOf({{"child", 0}})});
  r.tapAt({440, 321}).tap("wifeandson.choosePre").run(31, 0.5).tap("c52_1.png");
  answersCome<Packet_C2S_GeneralSchoolChildHead>(r);
  EXPECT_EQ(child(0).stage, ChildStage::kSecondPeriod);

  openSchool(r);
  r.withhold<Packet_C2S_GeneralSchoolChildCreate>().withhold<Packet_C2S_GeneralSchoolChildRename>();
  r.open("NameGetDialog", {.p = jsonOf({{"child", 4}, {"name", "子安"}})}).tap("seatrade.sure").run(31, 0.5);
  answersCome<Packet_C2S_GeneralSchoolChildCreate>(r.tap("c52_1.png"));
  EXPECT_EQ(child(4).stage, ChildStage::kFirstPeriod) << "he would be asked for a name again";
  EXPECT_EQ(child(4).name, "子安");

  agree(r, "createAccount.notice.changeName").tap("wifeandson.onekeysendgift.text4").tap("comfirm").run(31, 0.5);
  const u32 renamed = r.sent<Packet_C2S_GeneralSchoolChildRename>().childIndex;
  r.tap("wifeandson.onekeysendgift.text5").tap("c52_1.png");
  answersCome<Packet_C2S_GeneralSchoolChildRename>(r);
  EXPECT_EQ(child(renamed).name, "子安") << "he would pay for it again";
}

TEST(School, ANameThatComesLateLeavesThePageThatHeHasTurnedTo) {
  Robot r;
  openSchool(r.logIn().withhold<Packet_C2S_GeneralSchoolChildRename>());
  agree(r, "createAccount.notice.changeName").tap("wifeandson.onekeysendgift.text4").tap("comfirm").run(31, 0.5);
  r.tap("wifeandson.onekeysendgift.text5").tap("dialog.dynamic.text2").answered();
  EXPECT_TRUE(r.sees("wifeandson.onekeytrain"));
  EXPECT_TRUE(answersCome<Packet_C2S_GeneralSchoolChildRename>(r).answered().sees("wifeandson.onekeytrain"));
}

TEST(School, ARenameIsCheckedBeforeItIsPaid) {
  Robot r;
  openSchool(r.logIn());
  agree(r, "createAccount.notice.changeName").tap("子安").type(",\n").tap("wifeandson.onekeysendgift.text4");
  EXPECT_TRUE(r.sees("player.role.named.error"));
  r.tap("comfirm").tapAt({353, 238}).type("小虎\n").withhold<Packet_C2S_GeneralSchoolChildRename>();
  r.tap("wifeandson.onekeysendgift.text4").tap("comfirm");
  const u32 position = r.sent<Packet_C2S_GeneralSchoolChildRename>().childIndex;
  EXPECT_TRUE(
      r.answer<Packet_S2C_GeneralSchoolChildRename>(1u, position).run(0.1).toasted("createAccount.notice.name"));
  EXPECT_NE(child(position).name, "小虎");
  agree(r.withhold<Packet_C2S_GeneralSchoolChildRename>(false), "wifeandson.onekeysendgift.text4");
  EXPECT_EQ(child(position).name, "小虎");

  agree(r, "createAccount.notice.changeName").tap("子安").type("小龙\n");
  EXPECT_TRUE(costs<Packet_C2S_GeneralSchoolChildRename>(
      r, 200, [&] { r.tap("wifeandson.onekeysendgift.text4").tap("comfirm"); }));
}

TEST(School, TheWifeIsMarriedOutOnlyWithoutAnUnbornChild) {
  Robot r;
  logInWith(r, [](auto& all) { all[2].birthSecondsLeft = 60; }).open("CellaDialog").answered();
  EXPECT_TRUE(r.tap("wifeandson.swap").tap("wifeandson.swapExt").toasted("wifeandson.nooutmerry"));
  family::childAt(2)->birthSecondsLeft = 0;
  EXPECT_TRUE(
      costs<Packet_C2S_BosomFriendDivorce>(r, 700, [&] { agree(r.tap("wifeandson.swap"), "wifeandson.swapExt"); }));
  r.run(5, 0.1).open("CellaDialog").answered().withhold<Packet_C2S_BosomFriendDivorce>(false);
  agree(r.tap("wifeandson.swap"), "wifeandson.swapExt");
  EXPECT_EQ(r.sent<Packet_C2S_BosomFriendDivorce>().mode, 1u);
  EXPECT_TRUE(r.run(5, 0.1).tap("wifeandson.swap").tap("wifeandson.swapExt").toasted("wifeandson.nowifecannot"));
}

TEST(School, AWifeWhoIsMarriedOutHasGoneThoughTheRoomHasClosed) {
  Robot r;
  r.logIn().withhold<Packet_C2S_BosomFriendDivorce>().open("CellaDialog").answered();
  r.tap("wifeandson.swap").tap("wifeandson.swap").tap("comfirm").run(0.6).tap("c52_1.png").run(0.3);
  ASSERT_FALSE(catalogue::isOpen("CellaDialog"));
  const std::string wife = std::to_string(GlobelValue::bosomFriendSysInfo.wifeId);
  const int level = GlobelValue::g_idAndLel[wife] = 60;
  answersCome<Packet_C2S_BosomFriendDivorce>(r);
  EXPECT_EQ(GlobelValue::bosomFriendSysInfo.wifeId, 0u);
  EXPECT_LT(GlobelValue::g_idAndLel.at(wife), level);
}

TEST(School, AWifeWhoHasLeftUnderTheQuestionIsNotPaidForAgain) {
  for (const char* first : {"wifeandson.swapExt", "wifeandson.swap"}) {
    Robot r;
    r.logIn().withhold<Packet_C2S_BosomFriendDivorce>().open("CellaDialog").answered();
    const auto part = [&](const char* how) -> Robot& { return r.tap("wifeandson.swap").tap(how).run(0.6); };
    part(first).tap("comfirm").run(31, 0.5);
    EXPECT_TRUE(part("wifeandson.swapExt").asked()) << first;
    answersCome<Packet_C2S_BosomFriendDivorce>(r).tap("comfirm");
    EXPECT_EQ(r.timesSent<Packet_C2S_BosomFriendDivorce>(), 1) << first;
  }
}

TEST(School, HerRoomClosesOnceTheWifeIsReset) {
  Robot r;
  r.logIn().open("CellaDialog").answered().tap("wifeandson.swap").withhold<Packet_C2S_BosomFriendWifeReset>();
  r.tap("wifeandson.reset").answered().tap("c235_1.png").tap("c52_1.png");
  ASSERT_TRUE(catalogue::isOpen("CellaDialog") && !catalogue::isOpen("BeautyResetDialog"));
  r.answer<Packet_S2C_BosomFriendWifeReset>(1u).run(0.1);
  EXPECT_FALSE(catalogue::isOpen("CellaDialog"));
}

TEST(School, AChildWhoseGraduationWasLostGraduatesAtTheNextTap) {
  Robot r;
  logInWith(r, [](auto& all) { all[0].stage = ChildStage::kTrained; });
  openSchool(r.withhold<Packet_C2S_GeneralSchoolMakeGeneral>()).run(31, 0.5);
  r.withhold<Packet_C2S_GeneralSchoolMakeGeneral>(false).tell([](Reply& reply) { reply.give(101); });
  r.tap("银屏").tap("阿斗").answered().run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolMakeGeneral>(), 2);
  EXPECT_EQ(child(0).stage, ChildStage::kGraduated);
}

TEST(School, ANewOfferThatHasComeUnderTheQuestionIsNotPassedOver) {
  struct Case {
    u32 order;
    const char* button;
    std::function<void(Robot&)> open;  // with the free one used up
  };
  const auto closeNotices = [](Robot& r) {
    while (r.sees("wifeandson.advance.text23")) r.run(0.6).tap("comfirm");
  };
  const auto begin = [](Robot& r) -> Robot& {
    return logInWith(r, [](auto& all) { all[0].trainCount = 0, all[1].stage = ChildStage::kAwakening; });
  };
  for (const Case& each : std::vector<Case>{
           {Packet_C2S_GeneralSchoolProjectRefresh::kId, "wifeandson.refreshproject",
            [](Robot& r) { agree(press(openSchool(r), "dialog.dynamic.text2"), "wifeandson.refreshproject"); }},
           {Packet_C2S_GeneralSchoolAwakeInfo::kId, "wifeandson.awaken.text7",
            [](Robot& r) { press(openSchool(r).tap("银屏").answered().run(1), "wifeandson.awaken.text7"); }},
           {Packet_C2S_RedChildCityRefresh::kId, "wifeandson.advance.text11", [](Robot& r) {
              for (int offer = 0; offer < 2; ++offer) Packet_C2S_RedChildCityRefresh::of(2).send();
              press(openSchool(r.answered()), "安国");
            }}}) {
    Robot r;
    each.open(begin(r));
    closeNotices(r);
    r.run(1).forgetSent().withhold(each.order).tap(each.button).tap("comfirm").run(31, 0.5).tap(each.button).run(0.6);
    EXPECT_TRUE(r.asked()) << each.button;
    answersCome(r, each.order).run(1);
    closeNotices(r);
    r.tap("comfirm").run(0.1);
    EXPECT_EQ(r.timesSent(each.order), 1) << each.button;
  }
}

TEST(School, AGraduateCanBeTakenIntoServiceAndLeavesItForSchool) {
  constexpr int kDaughter = 1;
  Robot r;
  r.logIn();
  const u32 general = child(kDaughter).generalId;
  Packet_C2S_GetRecruitGeneral_Ids().send();
  r.answered();
  EXPECT_TRUE(holds(GlobelValue::recruitGeneralList, general));
  Packet_C2S_RecruitGeneral::of(general).send();
  r.answered();
  EXPECT_EQ(roster::findGeneral(general)->leader, u16(child(kDaughter).leader));

  openSchool(r).tap("银屏").tap("wifeandson.advance");
  agree(r, "wifeandson.advance.text6").answered();
  EXPECT_FALSE(roster::findGeneral(general));
}

TEST(School, WhoServesKeepsWhatItHasLearntSinceWhenReborn) {
  constexpr u32 kSon = 2, kSkill = 6;
  Robot r;
  r.logIn();
  const u32 general = child(kSon).generalId;
  Packet_C2S_RecruitGeneral::of(general).send();
  Packet_C2S_RedChildCityChooseSkill::of(kSon, kSkill).send();
  Packet_C2S_Reincarnation::of(general).send();
  r.answered();
  EXPECT_EQ(r.lord().general(general)->skillId, kSkill);
}

TEST(School, WhoWasDismissedReturnsWithWhatItHasLearntSince) {
  constexpr u32 kDaughter = 1;
  Robot r;
  r.logIn();
  const u32 general = child(kDaughter).generalId;
  Packet_C2S_RecruitGeneral::of(general).send();
  Packet_C2S_DismissGeneral::of(general).send();
  r.answered();
  const u16 before = child(kDaughter).intellect;
  Packet_C2S_GeneralSchoolAwakeTrain::of(child(kDaughter).slot, 0).send();
  Packet_C2S_RecruitGeneral::of(general).send();
  r.answered();
  EXPECT_GT(r.lord().general(general)->intellect, before);
}

TEST(School, WhoeverGoesBackToSchoolKeepsItsLevelAsAGeneral) {
  constexpr u32 kSon = 2, kRelearnSkill = 3;
  Robot r;
  r.logIn();
  const u32 general = child(kSon).generalId;
  Packet_C2S_RecruitGeneral::of(general).send();
  r.answered().lord().general(general)->level = 90;
  Packet_C2S_GeneralSchoolChildRebuild::of(kSon, kRelearnSkill).send();
  r.answered();
  EXPECT_FALSE(r.lord().general(general));
  family::Child& son = r.lord().kept<Children>().all[kSon];
  son.stage = ChildStage::kGraduated;
  son.skillId = 4;
  Packet_C2S_RecruitGeneral::of(general).send();
  r.answered();
  EXPECT_EQ(r.lord().general(general)->level, 90);
  EXPECT_EQ(r.lord().general(general)->skillId, 4u);
}

TEST(School, WithAnotherFaceItKeepsWhatItsArmyWasGiven) {
  constexpr u32 kSon = 2, kFromTheStart = 2, kAnotherFace = 9103, kAwardToken = 4;
  Robot r;
  r.logIn();
  const u32 general = child(kSon).generalId;
  Packet_C2S_RecruitGeneral::of(general).send();
  Packet_C2S_RewardGeneral::of(general, kAwardToken).send();
  r.answered();
  const u32 soldiers = r.lord().general(general)->soldierMax;
  Packet_C2S_GeneralSchoolChildRebuild::of(kSon, kFromTheStart).send();
  Packet_C2S_GeneralSchoolChildHead::of(kSon, kAnotherFace).send();
  r.answered().lord().kept<Children>().all[kSon].stage = ChildStage::kGraduated;
  Packet_C2S_RecruitGeneral::of(kAnotherFace).send();
  r.answered();
  EXPECT_EQ(upbringingOf(r.lord(), kAnotherFace).army.level, 2u);
  EXPECT_EQ(r.lord().general(kAnotherFace)->soldierMax, soldiers);
}
