#include "../children_play.h"
#include "protocol/children.h"
#include "protocol/requests/generals.h"
#include "state/player.h"
#include "state/red_child_data.h"
#include "support/last_gold.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

TOUR_WINDOWS("src/family/training");

TEST(Training, AOneKeyRunEndsWithTheGold) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.character.gold = 25;
    lord.kept<Children>().all[0].trainCount = 0;
  });
  press(openSchool(r), "dialog.dynamic.text2").tap("wifeandson.onekeytrain").tap("dialog.dynamic.text2").run(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolProjectTrain>(), 2);
  EXPECT_TRUE(r.toasted("error.train.error3"));
  EXPECT_FALSE(r.waiting() || r.sees("wifeandson.onekeystop"));
  EXPECT_FALSE(dontAskAgain(37)) << "his next refresh asks before it costs 20 gold";
}

TEST(Training, ARunOfNoTrainingsSwitchesNoPaidBlessingOn) {
  Robot r;
  logInWith(r, [](auto& all) { all[0].trainCount = 120; });
  press(openSchool(r), "dialog.dynamic.text2").tap("wifeandson.onekeytrain").tap("dialog.dynamic.text2");
  EXPECT_TRUE(r.toasted("wifeandson.onekeytraintips"));
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolUseGodBless>(), 0);
}

TEST(Training, ABlessingThatIsSwitchedOffAgainCostsNothing) {
  Robot r;
  logInWith(r, [](auto& all) { all[0].trainCount = 0; });
  press(openSchool(r), "dialog.dynamic.text2").run(2);
  auto* box = r.find<TickBox>();
  r.tap(box).run(1).tell([](Reply& reply) { reply.lord.character.gold = 500; }).run(2);
  for (int tap = 0; tap < 3; ++tap) r.tap(box).run(3);  // meanwhile the server has nothing to say
  EXPECT_FALSE(box->ticked());
  r.tap("读书").tap("wifeandson.gotrain").answered().run(1);
  EXPECT_EQ(player::gold(), 500);
}

TEST(Training, ASecondQuickTapRefreshesNothingUnseen) {
  Robot r;
  logInWith(r, [](auto& all) { all[0].trainCount = 0; });
  agree(press(openSchool(r), "dialog.dynamic.text2"), "wifeandson.refreshproject");  // the free one
  setDontAskAgain(37);
  r.run(1).forgetSent();
  for (int tap = 0; tap < 2; ++tap) r.press({567, 102}).lift().run(0.15);
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolProjectRefresh>(), 1);
}

TEST(Training, ThirtyADayAreFreeAndTheNextCostsWhatItsQuestionNames) {
  Robot r;
  logInWith(r, [](auto& all) { all[0].trainCount = 0; });
  for (int i = 0; i < 28; ++i) Packet_C2S_GeneralSchoolProjectTrain::of(0, 0).send();
  press(openSchool(r.answered()), "dialog.dynamic.text2");
  const auto train = [&]() -> Robot& { return r.run(3).tap("读书").tap("wifeandson.gotrain"); };
  for (int left : {1, 0}) {
    EXPECT_FALSE(train().asked()) << left;
    EXPECT_TRUE(r.answered().run(0.1).sees(strf("%d/30", left)));
    waveAway(r);
  }
  const i64 gold = player::gold();
  EXPECT_TRUE(train().sees(gameText("wifeandson.nonoitce6", 20)));
  r.tap("comfirm").answered();
  EXPECT_EQ(player::gold(), gold - 20);

  Packet_C2S_GeneralSchoolProjectTrainStage4::of(0, 1).send();
  r.answered();
  EXPECT_EQ(player::gold(), gold - 40) << "the second period's lessons are no cheaper";
}

TEST(Training, WhatAChildHasLearntShowsInItsAttributes) {
  Robot r;
  logInWith(r, [](auto& all) { all[0].trainCount = 0; });
  press(openSchool(r), "dialog.dynamic.text2").run(1);
  const family::Child before = child(0);
  r.tap("骑射").tap("wifeandson.gotrain").answered().run(1);
  Packet_C2S_GeneralSchoolChildInfo::of(0).send();
  r.answered();
  EXPECT_GT(child(0).strength, before.strength);
  EXPECT_EQ(child(0).intellect, before.intellect);
}

TEST(Training, FewTeachersStandHighInTheirFrame) {
  for (const auto& [count, place, height] :
       {std::tuple{3, Vec{5, 323}, 52}, {13, {5, 167}, 208}, {20, {45, 120}, 260}}) {
    Robot r;
    r.logIn([count = count](Lord& lord) {
      lord.generals.resize(std::min<size_t>(lord.generals.size(), count));
      for (u32 id = 13; lord.generals.size() < size_t(count); ++id) lord.addGeneral(id);
    });
    r.open("ChooseTeacher").answered().run(0.2).snapshot(strf("teachers%d", count));
    const auto* list = r.find<ListView>();
    EXPECT_EQ(list->position(), place);
    EXPECT_EQ(list->viewSize(), Size(560, height));
  }
}

TEST(Training, AChildIsTaughtItsOwnLessons) {
  Robot r;
  logInWith(r, [](auto& all) { all[2].stage = all[0].stage; });
  openSchool(r).withhold<Packet_C2S_GeneralSchoolChildTeacher>().forgetSent();
  openWindow("ChooseTeacherBefore", {.p = jsonOf({{"child", 0}})})->removeFromParent();
  openWindow("ChooseTeacherBefore", {.p = jsonOf({{"child", 2}})});
  const std::string former = r.sentBytes().front();
  r.withhold<Packet_C2S_GeneralSchoolChildTeacher>(false);
  for (const std::string& answer : r.sampleAnswersTo(former)) deliverBytes(answer);
  EXPECT_FALSE(r.run(0.1).sees("wifeandson.changeteacher")) << "it shows those of the child that was opened before";
}

TEST(Training, ATeacherWhoseListWasClosedBringsHisProjectsAllTheSame) {
  Robot r;
  press(openSchool(r.logIn()), "dialog.dynamic.text2");
  press(r.tap("wifeandson.changeteacher"), "comfirm").tap("张飞");
  r.withhold<Packet_C2S_GeneralSchoolChildTeacher>().tap("wifeandson.chooseteacher").tap("c52_1.png");
  ASSERT_FALSE(catalogue::isOpen("ChooseTeacher"));
  EXPECT_TRUE(r.sees("蹴鞠"));
  Packet_S2C_GeneralSchoolProjectInfo offer;
  offer.teacherId = 3;
  offer.projectIds = {2};
  r.answer(offer).run(0.1);
  EXPECT_TRUE(child(0).teacherId == 3 && !r.sees("蹴鞠"));
}

TEST(Training, ANewTeacherIsPaidOnceThoughTheSchoolWasLeftAtOnce) {
  Robot r;
  press(openSchool(r.logIn()), "dialog.dynamic.text2");
  press(r.tap("wifeandson.changeteacher"), "comfirm").tap("张飞").forgetSent();
  r.withhold<Packet_C2S_GeneralSchoolChildTeacher>().tap("wifeandson.chooseteacher");
  r.tap("c52_1.png").tap("c52_1.png");
  ASSERT_FALSE(catalogue::isOpen("SchoolDialog"));
  answersCome<Packet_C2S_GeneralSchoolChildTeacher>(r);
  const i64 gold = player::gold();
  press(openSchool(r), "dialog.dynamic.text2");
  EXPECT_EQ(player::gold(), gold) << "the former teacher is called back";
}

TEST(Training, EachWayBackToSchoolHasItsPrice) {
  Robot r;
  openSchool(r.logIn());
  for (const auto& [way, price] : {std::pair{"wifeandson.advance.text4", 2000},
                                   {"wifeandson.advance.text5", 500},
                                   {"wifeandson.advance.text6", 50}}) {
    r.run(31, 0.5).tap("阿斗").tap("银屏");
    EXPECT_TRUE(costs<Packet_C2S_GeneralSchoolChildRebuild>(r, price, [&, way = way, price = price] {
      EXPECT_TRUE(r.tap("wifeandson.advance").tap(way).sees(strf("花费%d黄金", price)));
      r.tap("comfirm");
    })) << way;
    EXPECT_FALSE(GlobelValue::isloadGenerals) << "also who leaves before the answer has no such general any more";
    Packet_C2S_AllGeneralInfo().send();
    r.answered();
  }
}

TEST(Training, WhatAStallHasBoughtUnderTheQuestionIsPaidOnce) {
  using Rebuild = Packet_C2S_GeneralSchoolChildRebuild;
  using Taps = std::vector<const char*>;
  for (const auto& [child, way] : {std::pair<Taps, Taps>{{"银屏"}, {"wifeandson.advance", "wifeandson.advance.text4"}},
                                   {{"银屏"}, {"wifeandson.advance", "wifeandson.advance.text5"}},
                                   {{"银屏"}, {"wifeandson.advance", "wifeandson.advance.text6"}},
                                   {{"阿斗", "dialog.dynamic.text2"}, {"wifeandson.restudy"}}}) {
    Robot r;
    openSchool(r.logIn());
    for (const char* word : child) press(r, word);
    r.forgetSent().withhold<Rebuild>().withhold<Packet_C2S_GeneralSchoolChildInfo>();
    for (const char* word : way) r.tap(word);
    r.tap("comfirm").run(31, 0.5);
    for (const char* word : way) r.tap(word).run(0.6);
    EXPECT_TRUE(r.asked()) << way.back();
    answersCome<Rebuild>(r);
    answersCome<Packet_C2S_GeneralSchoolChildInfo>(r).answered().run(0.6).tap("comfirm");
    EXPECT_EQ(r.timesSent<Rebuild>(), 1) << way.back();
  }
}

TEST(Training, WhoIsBackAtSchoolUnderTheQuestionPaysForNoOtherWay) {
  using Rebuild = Packet_C2S_GeneralSchoolChildRebuild;
  Robot r;
  openSchool(r.logIn()).tap("银屏").tap("wifeandson.advance").forgetSent();
  r.withhold<Rebuild>().withhold<Packet_C2S_GeneralSchoolChildInfo>();
  r.tap("wifeandson.advance.text6").tap("comfirm").run(31, 0.5);
  EXPECT_TRUE(r.tap("wifeandson.advance").run(0.6).tap("wifeandson.advance.text5").run(0.6).asked());
  answersCome<Rebuild>(r);
  answersCome<Packet_C2S_GeneralSchoolChildInfo>(r).answered().run(0.6).tap("comfirm");
  EXPECT_EQ(r.timesSent<Rebuild>(), 1);
}

TEST(Training, WhoLeavesAfterPayingFindsTheChildBackAtSchool) {
  for (const char* way : {"wifeandson.advance.text4", "wifeandson.advance.text5", "wifeandson.advance.text6"}) {
    Robot r;
    openSchool(r.logIn()).tap("银屏").tap("wifeandson.advance").forgetSent();
    r.withhold<Packet_C2S_GeneralSchoolChildRebuild>().withhold<Packet_C2S_GeneralSchoolChildInfo>();
    r.tap(way).tap("comfirm").tap("c52_1.png");
    ASSERT_FALSE(catalogue::isOpen("SchoolDialog"));
    answersCome<Packet_C2S_GeneralSchoolChildRebuild>(r);
    answersCome<Packet_C2S_GeneralSchoolChildInfo>(r);
    EXPECT_LT(child(1).stage, ChildStage::kGraduated) << way;
  }
}

TEST(Training, AGraduateRelearnsItsSkillAndKeepsTheFormerStudy) {
  Robot r;
  openSchool(r.logIn());
  const family::Child before = child(1);
  r.tap("银屏").tap("wifeandson.advance");
  agree(r, "wifeandson.advance.text5");
  press(r, "wifeandson.chooseteacher").tap("张飞");
  waveAway(press(r, "wifeandson.chooseteacher"));
  EXPECT_FALSE(r.sees("兵法")) << "it keeps the direction of its skill";
  const auto train = [&] { press(r.tap("枪术").tapAt({20, 470}), "wifeandson.gotrain"); };
  r.tap("武艺");
  train();
  waveAway(waveAway(r));
  train();
  press(r.snapshot("numbers"), "dialog.dynamic.text2");
  EXPECT_TRUE(r.tap("dialog.dynamic.text2").toasted("wifeandson.chooseskill"));
  press(r.tap("wifeandson.oldstudy"), "dialog.dynamic.text2");
  EXPECT_EQ(bytesOf(r.sent<Packet_C2S_GeneralSchoolMakeGeneral>().childIndex,
                    r.sent<Packet_C2S_GeneralSchoolMakeGeneral>().choice),
            bytesOf(1u, 1u));
  EXPECT_TRUE(r.sees("wifeandson.advance"));
  EXPECT_EQ(std::pair(child(1).skillId, child(1).leader), std::pair(before.skillId, before.leader));
  EXPECT_EQ(child(2).name, "安国");
}

TEST(Training, OnlyAchievementsInSightAreExplained) {
  Robot r;
  logInWith(r, [](auto& all) { all[2].stage = ChildStage::kBackFromCity; });
  RedChildData::m_rc_achivementsdata[2].assign(8, 54);
  openSchool(r).tap("安国");
  const std::string name = RedChildData::getIncidentDataById(54).text("name");
  for (const auto& [x, explained] : {std::pair{460, true}, {580, false}}) {
    EXPECT_EQ(r.press({x, 195}).sees(name), explained) << x;
    r.lift().run(0.1);
  }
}

TEST(Training, AChildBackFromItsCityTravelsAgainAsSoonAsItsRecordHasCome) {
  Robot r;
  logInWith(r, [](auto& all) { all[2].stage = ChildStage::kBackFromCity; });
  RedChildData::m_rc_policydata[2][RedChildData::kPaidDigs] = 5;
  openSchool(r).tap("安国").tap("wifeandson.advance").withhold<Packet_C2S_GeneralSchoolChildRebuild>();
  family::Child renewed = child(2);
  renewed.stage = ChildStage::kAwakenedGeneral;
  agree(r, "wifeandson.advance.text17").answer<Packet_S2C_GeneralSchoolChildInfo>(renewed).run(5, 0.1);
  EXPECT_TRUE(agree(r, "wifeandson.advance.text8").sees("襄阳"));
  EXPECT_EQ(RedChildData::getRedChildPolicyValue(2, RedChildData::kPaidDigs), 0) << "of the former city";
}

TEST(Training, WhoeverRelearnsAnAwakenedSkillFindsItsSeries) {
  Robot r;
  openSchool(r.logIn()).tap("安国").tap("wifeandson.advance");
  agree(r, "wifeandson.advance.text5");
  press(r, "wifeandson.chooseteacher").tap("张飞");
  waveAway(press(r, "wifeandson.chooseteacher"));
  EXPECT_TRUE(r.sees("谋略"));
}

TEST(Training, ThePriceHoldsTheBlessingAndIsNamedOnce) {
  Robot r;
  logInWith(r, [](auto& all) { all[0].trainCount = 0; });
  for (int i = 0; i < 30; ++i) Packet_C2S_GeneralSchoolProjectTrain::of(0, 0).send();
  press(openSchool(r.answered()), "dialog.dynamic.text2").run(2).tap(r.find<TickBox>()).answered().run(1);
  const i64 gold = player::gold();
  EXPECT_TRUE(r.tap("读书").tap("wifeandson.gotrain").sees(gameText("wifeandson.nonoitce6", 30)));
  EXPECT_FALSE(r.tap("c206_1.png").tap("comfirm").toasted("黄金")) << "the box has named it";
  waveAway(r.answered()).run(3).tap("读书").tap("wifeandson.gotrain");
  EXPECT_TRUE(r.toasted("-30黄金"));
  r.answered();
  EXPECT_EQ(player::gold(), gold - 60);
}

TEST(Training, ItsQuestionCountsTheBlessingAsDearAsItsSwitchSays) {
  constexpr int kBlessingDiscount = 25;
  Robot r;
  logInWith(r, [](auto& all) { all[0].trainCount = 0; });
  GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
  GlobelValue::s_activityIdAndDiscount[kBlessingDiscount] = {true, 50};
  for (int i = 0; i < 30; ++i) Packet_C2S_GeneralSchoolProjectTrain::of(0, 0).send();
  press(openSchool(r.answered()), "dialog.dynamic.text2").run(2).tap(r.find<TickBox>()).answered().run(1);
  EXPECT_TRUE(r.sees(gameText("wifeandson.godgress", 5)));
  EXPECT_TRUE(r.tap("读书").tap("wifeandson.gotrain").sees(gameText("wifeandson.nonoitce6", 20 + 5)));
}

TEST(Training, AnotherTeacherNamesHisPrice) {
  Robot r;
  press(openSchool(r.logIn()), "dialog.dynamic.text2");
  setDontAskAgain(39);
  const i64 gold = player::gold();
  press(r.tap("wifeandson.changeteacher").answered().run(0.3).tap("张飞"), "wifeandson.chooseteacher");
  EXPECT_TRUE(r.toasted("-20黄金"));
  r.answered();
  EXPECT_EQ(player::gold(), gold - 20);
}
