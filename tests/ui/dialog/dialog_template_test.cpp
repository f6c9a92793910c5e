/*
 * Puts one dialog, built on CCDialogUiExt and holding two scroll views, through opening, answers,
 * rebuilds, boxes and closing. The callbacks of the dialog and its views append words to one
 * shared string, which told() hands over and empties, so an expectation covers just what happened
 * since the last read. The fixture opens the dialog and reads its first entry, so a test starts
 * with an empty record. Rebuilds and queued answers take effect in later frames, which the robot
 * has to run before the record is read.
 */
#include "ui/dialog/dialog_template.h"

#include "engine/text_field.h"
#include "net/observer_param.h"
#include "state/answers.h"
#include "support/robot.h"
#include "support/tables.h"
#include "ui/kit/kit.h"

namespace {

std::string story;  // what the dialog and its views were told

std::string told() { return std::exchange(story, ""); }
void tell(const std::string& what, int number) { story += what + std::to_string(number) + " "; }
void arrive(int cmdId) { CCDialogUiExtTools::PostObserver(kCmdIdNotification, cmdId); }

// Ten rows, 50 apart; together 500 high.
struct Rows : CCDialogViewUiExt {
  void OnInit(float& extent, bool&) override {
    Menu* menu = addMenuTo<MyMenu>(m_pContentNode);
    for (int row = 0; row < 10; ++row) {
      addTextBtn(menu, "c47_1.png", "c47_2.png", "row" + to_str(row), {83, -25 - 50 * row}, kWhite, row);
    }
    extent = 500;
  }
  void OnClick(int tag) override { tell("row", tag); }
  void OnMessage(int tag) override { tell("message", tag); }
  void OnUninit() override { story += "viewGone "; }
  Node* content() const { return m_pContentNode; }
};

struct Hall : CCDialogUiExt<Hall> {
  enum { kRefused = 11, kAtOnce, kCloses, kPlain };

  void OnInit() override {
    tell("init", jsonInt(m_json, "id"));
    AddCmdIdObserver(kRefused, 0, kAtOnce, kCloses, kPlain);
    AddObserver("news");
    addTextBtn(addMenuTo(this), "c47_1.png", "c47_2.png", "go", {700, 100}, kWhite, 5);
  }
  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({true, viewOffset(1), {33, 67}, {421, 344}, ScrollView::kVertical, make<Rows>(), 1});
    views.push_back({false, {}, {500, 300}, {100, 100}, ScrollView::kHorizontal, make<Rows>(), 2});
  }
  // True takes the answer on the spot, so 12 does not get as far as OnCmdIdObserver.
  bool OnCmdIdObserverImmediately(int cmdId) override { return cmdId == kAtOnce; }
  bool OnCmdIdObserver(int cmdId) override {
    tell("cmd", cmdId);
    if (cmdId == kCloses) Close();
    // False leaves the answer pending, to be offered again later.
    return cmdId != kRefused;
  }
  void OnUninit() override { story += "uninit "; }
  void OnClick(int tag) override { tell("click", tag); }
  void OnTick() override { ++ticks; }
  void OnTrigger(int id, Json::Value) override { tell("trigger", id); }
  void OnObserver(std::string name, int value) override { tell(name, value); }
  void OnOKDialog(int id, bool ticked, bool cancelled) override { tell(cancelled ? "no" : ticked ? "tick" : "ok", id); }
  void OnConfirmDialog(int id) override { tell("confirm", id); }
  void OnAnimationEnd(int tag) override { tell("animation", tag); }

  int ticks = 0;
};

// This id reaches OnInit through m_json and makes the "init7" of the expectations.
const Door kDoor = door<Hall>("Hall", R"({"id": 7})");

struct Template : testing::Test {
  Template() {
    hall = r.open("Hall").find<Hall>();
    EXPECT_EQ(told(), "init7 ");
  }
  Robot r;
  Hall* hall;
};

TEST_F(Template, OpensOnceTicksAndCloses) {
  // While Hall is open this returns the same dialog and drops the new parameters: no "init8" is
  // told.
  EXPECT_EQ(Hall::addDialogToScene(nullptr, jsonOf({{"id", 8}}), 60), hall);
  EXPECT_EQ(r.run(2).find<Hall>()->ticks, 3);
  r.snapshot("template").tap("go");
  CCDialogUiExtTools::PostObserver("news", 4);
  EXPECT_EQ(told(), "click5 news4 ");

  hall->Close();
  EXPECT_EQ(Hall::addDialogToScene(), hall);
  r.frame().frame();
  EXPECT_EQ(Hall::pThis, nullptr);
  // Text that is no JSON object leaves the id at 0. The closing before it told nothing: "uninit"
  // comes with rebuilds.
  Hall::addDialogToScene(nullptr, "not an object");
  EXPECT_EQ(told(), "init0 ");
}

TEST_F(Template, OffersAnswersUntilTheyAreAccepted) {
  // 12 is taken at once, the two 14s merge, and 99 and 0 have no subscription. 11 is refused, so
  // it comes again after 14.
  for (int id : {11, 12, 14, 14, 99, 0}) arrive(id);
  r.run(0.2);
  EXPECT_EQ(told(), "cmd11 cmd14 cmd11 ");
  // The handler of 13 closes the dialog, so the 14 behind it is not delivered.
  arrive(13), arrive(14);
  r.run(1);
  EXPECT_EQ(told(), "cmd11 cmd13 ");
}

TEST_F(Template, AnUnreadAnswerOutlivesARebuild) {
  arrive(14);
  hall->delayRefresh(0);
  r.run(0.2);
  EXPECT_EQ(told(), "uninit init7 cmd14 ");
}

TEST_F(Template, SubscribingTwiceIsUndoneByOneRemoval) {
  // OnInit has already subscribed, so this is the second time.
  hall->AddCmdIdObserver(std::vector{20});
  hall->RemoveCmdIdObserver();
  EXPECT_FALSE(hall->IsCmdIdObserverExist());
}

TEST_F(Template, RebuildsMergeAndWaitWhileHeld) {
  const size_t children = hall->children().size();
  // The trigger fires once, after the next rebuild; the last rebuild of this test no longer tells
  // it.
  hall->AddTrigger(1, true);
  hall->Refresh(), hall->Refresh();
  EXPECT_EQ(told(), "");
  r.frame();
  EXPECT_EQ(told(), "uninit init7 trigger1 ");

  hall->PauseRefresh();
  // Requests made while held are collected. View 1 is rebuilt once though asked for twice, and 9
  // names no view, so two "viewGone" follow.
  hall->RefreshView(1), hall->RefreshView(2), hall->RefreshView(1), hall->RefreshView(9);
  EXPECT_TRUE(r.run(0.1).sees("row0") && told().empty());
  hall->ResumeRefresh();
  r.frame();
  EXPECT_EQ(told(), "viewGone viewGone ");

  hall->PauseRefresh();
  // The full rebuild swallows the pending one of view 1, so no "viewGone" is told.
  hall->RefreshView(1), hall->Refresh();
  hall->ResumeRefresh();
  r.frame();
  EXPECT_EQ(told(), "uninit init7 ");
  EXPECT_EQ(hall->children().size(), children);
}

TEST_F(Template, ClosingBeatsPendingRebuilds) {
  hall->Refresh(), hall->RefreshView(1);
  hall->Close();
  hall->Refresh();
  r.run(0.2);
  EXPECT_EQ(told(), "");
  EXPECT_TRUE(r.scene()->children().empty());
}

TEST_F(Template, BoxesReportWithTheirIdWhileTheDialogLives) {
  Hall::addOkDialogToScene(1, "?", true);
  r.tap("c206_1.png").tap("comfirm");
  Hall::addOkDialogToScene(2, "?");
  r.tap("cancel");
  Hall::addConfirmDialogToScene(3, "!");
  r.tap("comfirm");
  // This box is answered after its dialog has closed, so 4 is missing from the record.
  Hall::addOkDialogToScene(4, "?");
  hall->Close();
  r.run(0.1).tap("comfirm");
  EXPECT_EQ(told(), "tick1 no2 confirm3 ");
}

TEST_F(Template, AViewStartsAtItsFirstRowAndKeepsItsPlace) {
  auto* view = static_cast<Rows*>(hall->GetView(1));
  // The view's height of 344 less the extent of 500 gives -156, which puts row 0 at the upper
  // edge.
  EXPECT_NEAR(view->contentOffset().y, -156, 0.01);
  EXPECT_NEAR(view->content()->toWorld({}).x, 20 * 1.6, 0.01);
  EXPECT_NEAR(view->content()->toWorld({}).y, 384 * 1.5, 0.01);
  EXPECT_EQ(hall->GetView(2)->contentOffset().x, 0);

  // The content starts at (20, 384) in design units. Row 0 lies at 20 + 83 = 103 and 384 - 25 =
  // 359; row 7 at 384 - 375 = 9, below the view's lower edge at 384 - 344 = 40.
  r.tapAt({103, 359}).tapAt({103, 9});  // the second is row 7, out of sight
  EXPECT_EQ(told(), "row0 ");
  view->setContentOffset({0, -60});
  hall->RefreshView(1);
  EXPECT_EQ(r.frame().find<Hall>()->GetView(1)->contentOffset(), Vec(0, -60));
  hall->Refresh();
  EXPECT_EQ(r.frame().find<Hall>()->GetView(1)->contentOffset(), Vec(0, -60));
}

TEST_F(Template, AViewWaitsForAllItsAnswersAnew) {
  Answers::shared().raise(21);
  // The 21 raised before the binding does not count, and 22, though listed twice, is needed once.
  hall->GetView(1)->BindMessage(6, 21, 22, 22);
  Answers::shared().raise(22);
  EXPECT_TRUE(r.run(0.1).waiting());
  Answers::shared().raise(21);
  EXPECT_FALSE(r.run(0.1).waiting());
  // An id of 0 leaves nothing to wait for, so the message comes without an answer.
  hall->GetView(1)->BindMessage(8, 0);
  EXPECT_FALSE(r.run(0.1).waiting());
  EXPECT_EQ(told(), "message6 message8 ");
}

TEST_F(Template, OnlyASingleRunOfAnAnimationReportsItsEnd) {
  Weak<Node> once = hall->addAnimation(hall, "Image/Anim/a.plist", {}, "a_", 4, 1, false);
  hall->addAnimation(hall, "Image/Anim/b.plist", {}, "b_", 4, 2, true);
  r.run(2);
  EXPECT_EQ(told(), "animation1 ");
  hall->removeAnimation(1), hall->removeAnimation(77);
  r.frame();
  EXPECT_FALSE(once);
  hall->Refresh();
  r.run(0.1);
  hall->removeAnimation(2);  // it went with the rebuild
}

TEST_F(Template, TextsAndFields) {
  tables::putText("test.text", "{0}-{1}-{2}-{0}");
  // The "{2}" brought in by the first argument is itself filled with 7, while an empty argument
  // leaves its placeholder standing.
  EXPECT_EQ(Hall::game_str("test.text", "{2}", "", u8{7}), "7-{1}-7-7");

  const float width = measureText("word", 20).width;
  // The second word starts at width, still under the limit of width + 1, so it stays on the line
  // although it ends beyond it; the third wraps.
  Node* lines = Hall::addLabels(hall, {"word", "word", "word"}, {kRed}, {}, width + 1, 20);
  EXPECT_EQ(lines->children()[1]->position(), Vec(width, 0));
  EXPECT_EQ(lines->children()[2]->position(), Vec(0, -25));
  // The empty text adds no width but keeps its number, so the last word has tag 2.
  Node* line = Hall::addLabelLine(hall, {}, 20, kCentre, "word", kRed, "", kRed, "word", kBlue);
  EXPECT_EQ(line->width(), 2 * width);
  EXPECT_EQ(line->childByTag(2)->colour(), kBlue);

  // Typing 2x34 behind the "1" gives 123: the x is no digit, and the 4 would exceed the length of
  // 3.
  Hall::addTextField(hall, "1", {600, 220}, {580, 200, 100, 40}, kLeft, true, 20, {hall, [](int n) { tell("n", n); }},
                     "", 3);
  r.tapAt({620, 220}).type("2x34").type("\n");
  EXPECT_EQ(told(), "n123 ");
}

}  // namespace
