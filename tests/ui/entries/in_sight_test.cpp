// What a button brings up stands before the button's window, also where a task or a question has opened that one higher
// than usual.
#include "campaign/ancient_city/city_window.h"
#include "generals/epiphany/stage_window.h"
#include "protocol/training.h"
#include "shops/jars/jar_window.h"
#include "state/globel_value.h"
#include "support/robot.h"
#include "ui/dialog/dialog_template.h"
#include "ui/dialog/window_bases.h"
#include "ui/entries/shortcuts.h"
#include "ui/kit/kit.h"

namespace {

bool opensInSight(Robot& r, std::string_view button) {
  const Node* last = r.nodes().back();
  r.tap(button).answered().run(0.5).answered();
  return r.nodes().back() != last;
}

const Node* topWindow(Robot& r) {
  const Node* top = r.nodes().back();
  while (!dynamic_cast<const Scene*>(top->parent())) top = top->parent();
  return top;
}

template <class Window>
bool isA(const Node* window) {
  return dynamic_cast<const Window*>(window);
}

void switchStageOfATeacher(Robot& r) {
  r.open("ChooseTeacher", {.z = 100}).answered().run(0.5);
  r.tap("关平").run(0.3).tap("c242_1.png").answered().tap("c204_1.png").answered().run(0.6);
}

// "Go" in the tasks of the first seven days.
Robot& follow(Robot& r, int task) {
  r.logIn().scene()->add(make<CGotoGamePanleTask>(), {})->GotoGamePanleByTaskId(nullptr, task);
  return r.answered().run(0.5).answered();
}

TEST(InSight, AreTheSkinsOfGeneralsToWhomATaskLed) {
  Robot r;
  EXPECT_TRUE(opensInSight(follow(r, 19), "皮肤"));
}

TEST(InSight, IsTheGuideOfATowerToWhichATaskLed) {
  Robot r;
  ASSERT_TRUE(opensInSight(follow(r, 72), "攻略"));
  EXPECT_TRUE(opensInSight(r, "dialog.campass.text1"));  // another country's
}

TEST(InSight, IsTheChatOfJarsToWhichAnEpiphanyLed) {
  Robot r;
  r.logIn();
  GlobelValue::curEpiphqnyQualityType = 2;
  r.open("CCSecondEpiphqnyDialog", {.p = jsonOf({{"generalId", 9}, {"owned", true}, {"quality", 2}})}).answered();
  GlobelValue::epiphanyInfo.count = {};
  r.tap("包子").tap("comfirm").tap("comfirm").answered().run(1).answered();
  EXPECT_TRUE(opensInSight(r, "d668.png"));
}

TEST(InSight, IsTheExchangeToWhichAnEpiphanyLed) {
  Robot r;
  r.logIn().open("CCFormationDialog", {.z = 60}).answered().run(0.5);
  for (int i = 0; i < 2; ++i) r.drag({60, 100}, {60, 400}).run(1);
  r.tap("关平").run(0.3).tap("c242_1.png").answered().tap("材料兑换").answered().run(0.5);
  EXPECT_TRUE(dynamic_cast<const DialogCore*>(topWindow(r)));
}

TEST(InSight, IsTheOtherStageOfATeachersEpiphany) {
  Robot r;
  r.logIn();
  switchStageOfATeacher(r);
  EXPECT_TRUE(dynamic_cast<const generals::EpiphanyStage*>(topWindow(r)));
}

TEST(InSight, IsWhereATeachersEpiphanyLedForFood) {
  const struct {
    const char* food;
    bool (*leadsHere)(const Node*);
  } cases[] = {{"珍珠", isA<campaign::ancient::CCAncientCityDialog>}, {"包子", isA<shops::JarWindow>}};
  for (const auto& [food, leadsHere] : cases) {
    Robot r;
    r.logIn().open("SchoolDialog", {.z = 56}).answered();
    switchStageOfATeacher(r);
    r.tap("c204_1.png").answered().run(0.6);  // and back
    GlobelValue::epiphanyInfo.count = {};
    r.tap(food).tap("comfirm").tap("comfirm").answered().run(1).answered();
    EXPECT_TRUE(leadsHere(topWindow(r))) << food;
  }
}

TEST(InSight, IsTheAncientCityToWhichAnEpiphanyLed) {
  constexpr int kTraining = 10;
  Robot r;
  r.logIn();
  MyFunctionOpen::sharedFunctionOpen()->OpenFunction(kTraining);
  r.answered().run(0.5);
  for (int i = 0; i < 2; ++i) r.drag({60, 100}, {60, 400}).run(1);
  r.tap("关平").run(0.3).tap("c242_1.png").answered();
  GlobelValue::epiphanyInfo.count = {};
  r.tap("珍珠").tap("comfirm").tap("comfirm").answered().run(1).answered();
  ASSERT_TRUE(catalogue::isOpen("CCAncientCityDialog"));
  EXPECT_FALSE(dynamic_cast<const CCDialogBase1*>(topWindow(r))) << "the training hides it";
}

TEST(Go, LeadsToWhereTheTaskIsDone) {
  for (auto [task, window] : {std::pair{13, "CCMainCtiyDialog"}, {34, "CCTechDialog"}}) {
    Robot r;
    follow(r, task);
    EXPECT_TRUE(catalogue::isOpen(window)) << task;
  }
}

}  // namespace
