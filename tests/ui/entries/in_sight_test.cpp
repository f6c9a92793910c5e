// What a button brings up stands before the button's window, also where a task or a question has opened that one higher
// than usual.
#include "protocol/training.h"
#include "state/globel_value.h"
#include "support/robot.h"
#include "ui/dialog/dialog_template.h"
#include "ui/entries/shortcuts.h"
#include "ui/kit/kit.h"

namespace {

bool opensInSight(Robot& r, std::string_view button) {
  const Node* last = r.nodes().back();
  r.tap(button).answered().run(0.5).answered();
  return r.nodes().back() != last;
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
  const Node* top = r.nodes().back();
  while (!dynamic_cast<const Scene*>(top->parent())) top = top->parent();
  EXPECT_TRUE(dynamic_cast<const DialogCore*>(top));
}

TEST(Go, LeadsToWhereTheTaskIsDone) {
  for (auto [task, window] : {std::pair{13, "CCMainCtiyDialog"}, {34, "CCTechDialog"}}) {
    Robot r;
    follow(r, task);
    EXPECT_TRUE(catalogue::isOpen(window)) << task;
  }
}

}  // namespace
