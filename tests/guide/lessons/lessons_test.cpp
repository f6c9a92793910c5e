#include "config/lookups/guide_lookups.h"
#include "guide/lessons/guided_maps.h"
#include "guide/lessons/lesson_overlay.h"
#include "guide/lessons/progress.h"
#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/medals.h"
#include "protocol/red_envelopes.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/tasks.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/dialog/top_overlay.h"
#include "ui/flows/scripted_guide.h"
#include "ui/kit/kit.h"

using namespace guide;

// While a text is being typed, the older tutorial's skip button only completes it.
TOUR_WINDOWS(
    "src/guide/lessons", .serve = [](Robot& r, const std::string&) { r.run(3, 0.1); }, .drawn = false);

namespace {

constexpr char kSkip[] = "c212_1.png";

NewBieGuideLayer* lesson(Robot& r) { return r.find<NewBieGuideLayer>(); }

Robot& arriveAsNewcomer(Robot& r) {
  return r.logIn([](Lord& lord) { lord = Lord::newcomer(lord.character.charId, "新主公", 2); }).enterCity().run(0.3);
}

// Reads to the end, and taps what is pointed at; the middle of the screen if nothing is.
Robot& follow(Robot& r, const char* words) {
  if (!r.untilSees(words, 8) || !lesson(r)) {
    ADD_FAILURE() << "no lesson says " << words << "\n" << r.describe();
    return r;
  }
  static int shots = 0;
  r.run(0.2).snapshot(strf("lesson_%d_%d", int(winSize().width), ++shots));
  const auto& targets = lesson(r)->targets();
  return r.tapAt(targets.empty() ? kScreenCentre : r.placeOf(targets.back())).answered();
}

void putGuides(const std::string& guides) { tables::put(XML_NAME::NewbieGuide1, "<T>" + guides + "</T>"); }

class Newcomer : public testing::TestWithParam<Size> {};

TEST_P(Newcomer, IsLedIntoHisFirstBattleAndTaughtOnAfterIt) {
  Robot r({.window = GetParam()});
  follow(arriveAsNewcomer(r), "建功立业之时。");
  ASSERT_TRUE(r.untilSees("出城讨贼。"));
  EXPECT_TRUE(r.run(0.2).tapAt({40, 440}).run(0.2).sees("出城讨贼。")) << "a tap beside the target moved on";
  follow(r, "出城讨贼。").settle();
  ASSERT_TRUE(runningSceneIs(kCampaignScene));
  follow(follow(r, "点击他。"), "下令攻击吧！");
  ASSERT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3)) << r.snapshot("stuck").describe();
  for (int second = 0; second < 120 && !r.sees("battle.menuitem.replay"); ++second) r.run(1, 0.1);
  EXPECT_FALSE(lesson(r));

  r.run(2).tap("battle.menuitem.exit").settle();
  follow(follow(r, "就能挑战下一支。"), "训练武将。");
  EXPECT_FALSE(lesson(r.run(1)));
  EXPECT_EQ(progress::guide(), 3);
}
INSTANTIATE_TEST_SUITE_P(, Newcomer, testing::Values(Size{800, 480}, Size{1280, 720}),
                         [](const auto& size) { return std::to_string(int(size.param.width)); });

TEST(Guide, PointsAtTheMainBuildingAlsoAfterALoginInTheFirstCampaign) {
  Robot r({.window = {1280, 720}});
  arriveAsNewcomer(r).run(1);
  lesson(r)->removeFromParent();  // it had begun before this login
  go(kCampaignScene, {.fade = 0, .open = {.p = jsonOf({{"campaignId", 1}, {"type", 1}})}});
  r.frame().settle().answered();
  ASSERT_TRUE(r.untilSees("点击他。"));
  lesson(r)->removeFromParent();
  progress::setStage(5, 1);  // the third army has fallen
  r.enterCity();
  follow(follow(r, "其他建筑都不能高过它。"), "请点击这座主城。");
  EXPECT_TRUE(r.sees("城中的政务都在这里处理"));
}

TEST(Guide, LeadsHomeAlsoWhereTheToolBarWasFoldedAway) {
  Robot r;
  arriveAsNewcomer(r).run(1);
  lesson(r)->removeFromParent();
  progress::moveTo(3, 0);  // he had won his first battles before this login
  r.tap("f96.png").settle().answered().run(1);
  GlobelValue::instanceId = 1, GlobelValue::passNPCId = 77;
  follow(follow(r, "先回主城壮大根基。"), "请点击主城。").settle();
  EXPECT_TRUE(runningSceneIs(kCityScene));
}

TEST(Guide, StaysWithWhoeverTapsInAHurry) {
  Robot r;
  follow(arriveAsNewcomer(r), "建功立业之时。");
  const Vec target = r.run(0.1).placeOf(lesson(r)->targets().at(0));
  for (int tap = 0; tap < 5; ++tap) r.press(target).lift().run(0.15);
  EXPECT_TRUE(runningSceneIs(kCampaignScene)) << r.describe();
}

TEST(Guide, AMedalInMidLessonCanBeClosedAndTheLessonWaits) {
  Robot r;
  follow(arriveAsNewcomer(r), "建功立业之时。");
  ASSERT_TRUE(r.untilSees("出城讨贼。"));
  r.run(0.2).answer<Packet_S2C_GetMedal>(u32{1}).run(0.8).tapAt({635, 366}).run(0.6);
  EXPECT_FALSE(catalogue::isOpen("CCMedalGetNotice"));
  follow(r, "出城讨贼。").settle();
  EXPECT_TRUE(runningSceneIs(kCampaignScene));
}

TEST(Guide, APictureNoticeInMidLessonTakesNoStepAway) {
  Robot r;
  follow(arriveAsNewcomer(r), "建功立业之时。");
  GlobelValue::s_activityPatFaceInfo.content = R"([{"imgId": "a", "starttime": 0, "endtime": 9999999999999}])";
  CTopShowLayer::getInstance()->addLayer(makeWindow("PatFaceDialog"));
  follow(r, "出城讨贼。");
  follow(r.tap("UI/patClose.png").run(0.6), "出城讨贼。").settle();
  EXPECT_TRUE(runningSceneIs(kCampaignScene));
}

TEST(Guide, PointsAtNoArmyBeforeHeCanTapIt) {
  Robot r;
  arriveAsNewcomer(r).withhold<Packet_C2S_EnterInstance>();
  go(kCampaignScene, {.fade = 0, .open = {.p = jsonOf({{"campaignId", 1}, {"type", 1}})}});
  EXPECT_FALSE(lesson(r.frame().settle().run(2, 0.1)));
  EXPECT_FALSE(lesson(answersCome<Packet_C2S_EnterInstance>(r.open("CVIPPay")).run(1, 0.1))) << "over a window";
  r.find<ModalLayer>()->removeFromParent();
  EXPECT_TRUE(lesson(r.run(1, 0.1)));
}

TEST(Guide, OnceSkippedItDoesNotComeBackWithEveryScene) {
  Robot r;
  arriveAsNewcomer(r).tap(kSkip).tap("cancel");
  ASSERT_TRUE(lesson(r));
  EXPECT_FALSE(lesson(r.tap(kSkip).tap("comfirm")));
  EXPECT_TRUE(r.tapBuilding(0).sees("lvlup"));
  go(kCampaignScene, {.fade = 0, .open = {.p = jsonOf({{"campaignId", 1}, {"type", 1}})}});
  EXPECT_FALSE(lesson(r.frame().settle().answered().run(1, 0.1)));

  progress::moveTo(2, 1);
  EXPECT_FALSE(lesson(r.enterCity().run(1)));
  progress::setStage(progress::kSkipped, 0);
  EXPECT_TRUE(r.enterCity().untilSees("遇到强敌时"));
}

TEST(Guide, TheVeteranMeetsNoLessonEvenIfHisBuildingsComeLate) {
  Robot r;
  r.open("NewBieGuideDialog").run(1);
  EXPECT_FALSE(lesson(r));
  EXPECT_FALSE(lesson(r.logIn().run(1)));
  EXPECT_FALSE(lesson(r.enterCity().run(1)));
  EXPECT_FALSE(r.scene()->childByTag(GuideWaitingForLoad::kGuideTag));
}

TEST(Guide, PassedStagesStartEachPartInItsSceneAndOnlyOnce) {
  Robot r;
  std::string guides;
  for (int id : {5, 24, 25, 28}) {
    guides += strf(R"(<Guide ident="%d"><Lesson>)", id);
    for (int step = 0; step < 14; ++step) guides += strf("<Step><Talk>%d-%d.</Talk></Step>", id, step);
    guides += "</Lesson></Guide>";
  }
  putGuides(guides);
  r.logIn();
  const struct {
    int passed;
    const char *scene, *says;
  } kParts[] = {{77, kCampaignScene, "5-0."},  {77, kCityScene, "5-3."},      {77, kCampaignScene, "5-13."},
                {77, kCampaignScene, nullptr}, {81, kCampaignScene, nullptr}, {75, kCampaignScene, "28-0."},
                {82, kCampaignScene, "25-0."}, {82, kCityScene, "25-2."},     {83, kCampaignScene, "24-0."},
                {83, kCampaignScene, "24-2."}, {83, kWorldScene, "24-4."}};
  int campaign = 1;
  for (const auto& [passed, scene, says] : kParts) {
    go(scene, {.fade = 0, .open = {.p = jsonOf({{"campaignId", campaign}, {"type", 1}})}});
    r.frame().settle();
    GlobelValue::passNPCId = passed;
    GlobelValue::instanceId = 1;
    r.answered().run(1.5, 0.1);
    EXPECT_TRUE(says ? r.sees(says) : !lesson(r)) << passed << " in " << scene;
    if (passed == 83) campaign = 2;
  }
}

TEST(Guide, AConditionRepeatsItsStepAndATapWhileTypingOnlyCompletesTheText) {
  Robot r;
  const auto steps = tables::put(XML_NAME::NewbieGuide1, R"(<Lesson>
      <Step><condition><Condition value="3"/></condition><Talk>请连续强化两次。</Talk>
        <Rect x="100" y="100" width="50" height="50" click="true"/></Step>
      <Step/></Lesson>)");
  int taps = 0;
  button(addMenuTo(r.scene()), {.looks = "c47", .at = Vec{100, 100} * screenScale()}, {r.scene(), [&] { ++taps; }});
  r.show(make<NewBieGuideLayer>(steps.children("Step"), 9, 0, 0)).run(0.2).tapAt({100, 100});
  EXPECT_TRUE(taps == 0 && r.sees("请连续强化两次。"));
  EXPECT_EQ(lesson(r.tapAt({100, 100}).run(1))->targets().size(), 1u);
  EXPECT_TRUE(lesson(r.tapAt({100, 100}).run(1))->targets().empty());
  EXPECT_FALSE(lesson(r.tapAt({100, 100})));
  EXPECT_EQ(taps, 2);
}

TEST(Guide, WaitsForTheAnswerToWhatItHasHadHimOrder) {
  Robot r({.window = kDesignSize});
  const auto steps = tables::put(XML_NAME::NewbieGuide1, R"(<Lesson>
      <Step><Rect x="100" y="100" width="50" height="50" click="true"/></Step>
      <Step><Rect x="300" y="100" width="50" height="50" click="true"/></Step></Lesson>)");
  r.logIn().withhold<Packet_C2S_RedPacketsGrab>();
  int taps = 0;
  Menu* menu = addMenuTo(r.scene());
  button(menu, {.looks = "c47", .at = {100, 100}}, {r.scene(), [] { Packet_C2S_RedPacketsGrab::of(0).send(); }});
  button(menu, {.looks = "c47", .at = {300, 100}}, {r.scene(), [&] { ++taps; }});
  r.show(make<NewBieGuideLayer>(steps.children("Step"), 9, 0, 0)).run(1).tapAt({100, 100}).run(1).tapAt({300, 100});
  EXPECT_TRUE(lesson(r) && taps == 0);
  r.answer(Packet_S2C_RedPacketsGrab()).run(0.5, 0.1).tapAt({300, 100});
  EXPECT_TRUE(!lesson(r) && taps == 1);
}

TEST(Guide, WhatAPassedStageTeachesLeavesTheFirstGamesChainWhereItIs) {
  Robot r;
  putGuides(R"(<Group name="groups1" guides="1,2"/>
      <Guide ident="2"><Lesson><Step/></Lesson><Lesson><Step/></Lesson></Guide>
      <Guide ident="28"><Lesson><Step/></Lesson></Guide>)");
  r.logIn();
  for (const auto& [ident, after] : {std::pair{"28", std::pair{2, 0}}, {"2", {2, 1}}}) {
    progress::moveTo(2, 0);
    r.show(make<NewBieGuideLayer>(GuideLookups::getStepXmlInfo(ident, 0), 0, 0, 0)).run(0.2).tapAt(kScreenCentre);
    EXPECT_EQ(std::pair(progress::guide(), progress::lesson()), after) << ident;
  }
}

TEST(Guide, ThePortMapIsMovedAsFarAsItGoesAndTheCircleFollowsIt) {
  Robot r({.window = kDesignSize});
  const auto steps = tables::put(XML_NAME::NewbieGuide1, R"(<Lesson>
      <Step movetype="5" movedx="-300" movedy="-200"/>
      <Step movetype="5" movedx="-1200" movedy="-200"><Circle x="100" y="100" isscale="1" click="true"/></Step>
      </Lesson>)");
  r.logIn();
  go("CCSeaCityScene", {.fade = 0});
  r.frame().settle().answered();
  GlobelValue::g_GuideScale = 1;
  ASSERT_TRUE(portMap());
  const MapLayer* map = portMap()->child<MapLayer>();
  r.show(make<NewBieGuideLayer>(steps.children("Step"), 9, 0, 0)).run(0.2);
  EXPECT_EQ(map->position(), Vec(-300, -200));
  r.tapAt(kScreenCentre);
  EXPECT_GT(map->position().x, -1200);
  EXPECT_EQ(lesson(r)->targets().at(0)->position(), Vec(100 + map->position().x + 1200, 100));
}

TEST(Guide, TheArmyShowZoomsTheCampaignOutAndLeavesNothingBehind) {
  Robot r({.window = kDesignSize});
  const auto steps = tables::put(XML_NAME::NewbieGuide1, "<Lesson><Step/><Step/><Step/><Step/></Lesson>");
  r.logIn();
  go(kCampaignScene, {.fade = 0, .open = {.p = jsonOf({{"campaignId", 1}, {"type", 1}})}});
  r.frame().settle().answered().show(make<NewBieGuideLayer>(steps.children("Step"), 7, 2, 2)).run(0.2);
  const size_t pieces = lesson(r)->children().size();
  r.tapAt(kScreenCentre).run(0.4);
  EXPECT_FLOAT_EQ(campaignMap()->child<MapLayer>()->scale(), 480.f / 770);
  for (const char* army : {"FZ3.png", "FZ4.png", "FZ5.png"}) {
    EXPECT_TRUE(r.sees(army)) << army;
    r.run(1);
  }
  EXPECT_EQ(lesson(r.run(1))->children().size(), pieces);
}

TEST(ScriptedGuide, GoesOnAtAnyPointOfItsHighlightAndEndsTheWalkthroughWhenSkipped) {
  Robot r({.window = kDesignSize});
  int ends = 0;
  auto script = [&] {
    auto* overlay = make<CCNewBieGuide>(true);
    overlay->loadStep("77", 0, 9, kScreenCentre, 1);
    overlay->showRect({90, 310}, 0.5f, 0.5f, true);
    overlay->loadStep("77", 0, 500, kScreenCentre, 1);
    overlay->beginShow({r.scene(), [&] { ++ends; }});
    return overlay;
  };
  EXPECT_TRUE(r.show(script()).run(1).tapAt(kScreenCentre).sees("点这里选中武将。"));
  EXPECT_FALSE(r.tapAt({105, 325}).find<CCNewBieGuide>());
  EXPECT_EQ(ends, 1);

  GlobelValue::s_isWordCityFirstPlay = true;
  EXPECT_FALSE(r.show(script()).tap(kSkip).tap("comfirm").find<CCNewBieGuide>());
  EXPECT_TRUE(ends == 1 && !GlobelValue::s_isWordCityFirstPlay && JavaTools::jniGetValue("WorldCityFirstPlay") == 1);
}

TEST(OlderTutorial, TypesWholeCharactersWaitsForALoadAndReportsEachLesson) {
  Robot r;
  putGuides(R"(<Guide ident="1">
      <Lesson><Step wait4Load="true"><Talk>a主公b</Talk><Rect x="50" y="50" width="40" height="40" click="true"/></Step></Lesson>
      <Lesson><Step><Talk>第二课</Talk></Step></Lesson></Guide>)");
  r.open("CCNewPlayerGuideLayer");
  ASSERT_TRUE(r.until([&] { return holds(r.texts(), "a"); }, 1));
  r.run(1).tapAt(kScreenCentre).tapAt({70, 70}).run(1);
  EXPECT_FALSE(r.sees("a主公b") || r.sees("第二课"));
  CCProgress::closeProgress();
  EXPECT_TRUE(r.run(1).sees("第二课"));
  EXPECT_FALSE(r.tapAt(kScreenCentre).run(1).scene()->childByTag(GuideWaitingForLoad::kGuideTag));

  std::vector<std::pair<int, int>> told;
  for (const auto& report : r.allSent<Packet_C2S_UpdateTutorialStep>()) told.emplace_back(report.key, report.value);
  EXPECT_EQ(told, (decltype(told){{1, 1}, {-1, 1}, {1, -1}, {-1, 1}}));
}

}  // namespace
