#include "support/robot.h"
#include "support/tables.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

namespace {

// No engine object, like the receivers that are plain members of a window.
struct Receiver : OnOk, OnCancel, OnComfirm {
  explicit Receiver(std::string& heard) : heard(heard) {}
  void onOk(bool ticked) override { heard += ticked ? "ticked " : "ok "; }
  void onCancel() override { heard += "cancel "; }
  void onComfirm() override { heard += "confirm "; }
  std::string& heard;
};

struct Boxes : testing::Test {
  Label* labelWith(const std::string& text) {
    for (Label* each : r.all<Label>()) {
      if (each->text() == text) return each;
    }
    ADD_FAILURE() << text << " is not in\n" << r.describe();
    return labelOf({}, 1);
  }
  CCOKDialog* shown(bool tick = false) {
    r.scene()->removeAllChildren();
    auto* box = make<CCOKDialog>(&receiver, tick);
    r.show(box);
    return box;
  }

  Robot r;
  std::string heard;
  Receiver receiver{heard};
};

TEST_F(Boxes, ReportTheChoiceOnceAndClose) {
  for (int taps : {0, 1, 2}) {
    shown(true);
    for (int i = 0; i < taps; ++i) r.tap("c206_1.png");
    r.tap("comfirm").tapAt({300, 155});
  }
  shown();
  r.tap("cancel");  // nobody listens
  shown()->setOnCancel(&receiver);
  r.tap("cancel");
  r.show(make<CCOKDialog>(&receiver, "title", "yes", "no")).tap("yes");
  r.show(make<CCOKDialog>(&receiver, "one", "two")).tap("comfirm");
  r.show(make<CCComfirmDialog>(&receiver)).tap("comfirm");
  r.show(make<CCComfirmDialog>(&receiver, "title")).tap("comfirm");
  EXPECT_EQ(heard, "ok ticked ok cancel ticked ticked confirm confirm ");
  EXPECT_TRUE(r.scene()->children().empty());
}

TEST_F(Boxes, AreHiddenByNoWindowAndHideOneAnothersButtons) {
  struct Page : ModalLayer {
    Page() : ModalLayer({.back = "UI/a/a107.png"}) {}
  };
  r.show(make<Page>(), 255).show(make<CCOKDialog>(&receiver, false), 50);
  r.show(make<CCComfirmDialog>(&receiver), 60).show(make<Page>(), 1010).frame();
  EXPECT_EQ(r.scene()->children().back(), r.find<CCComfirmDialog>());
  r.tapAt({300, 155}).tapAt({500, 155}).tapAt({400, 170}).run(0.6).tapAt({300, 155});
  EXPECT_EQ(heard, "confirm ok ");
}

TEST_F(Boxes, EachCanBeAnsweredWhicheverCameFirst) {
  for (int first : {0, 1}) {
    heard.clear();
    for (int i : {first, 1 - first}) {
      i == 0 ? r.show(make<CCComfirmDialog>(&receiver, "title"), 100) : r.show(make<CCOKDialog>(&receiver, false), 60);
    }
    r.run(0.6).tapAt({300, 155}).run(0.6).tapAt({400, 170});
    EXPECT_EQ(heard, "ok confirm ");
  }
}

TEST_F(Boxes, AQuickSecondTapAnswersNoQuestionThatTheFirstHasUncovered) {
  r.show(make<CCOKDialog>(&receiver, false)).show(make<CCOKDialog>(&receiver, false)).run(1);
  r.press({300, 155}).lift().press({300, 155}).lift();
  EXPECT_EQ(heard, "ok ");
  EXPECT_EQ((r.run(0.6), r.press({300, 155}).lift(), heard), "ok ok ");
}

TEST_F(Boxes, KeepTapsFromButtonsThatAreAskedBeforeThem) {
  int taps = 0;
  auto* page = make<Layer>();
  fitToScreen(page);
  button(addMenuTo<MyMenuHighProperty>(page), {.looks = "c47", .at = {400, 240}}, {page, [&] { ++taps; }});
  r.show(page).tapAt({400, 240}).show(make<CCOKDialog>(&receiver, false)).run(1).tapAt({400, 240});
  EXPECT_EQ(taps, 1);
}

TEST_F(Boxes, WithADeadReceiverTheyJustClose) {
  auto mortal = std::make_unique<Receiver>(heard);
  r.show(make<CCOKDialog>(mortal.get(), false)).show(make<CCComfirmDialog>(mortal.get()));
  mortal.reset();
  r.tapAt({400, 170}).tapAt({300, 155});
  EXPECT_EQ(heard, "");
  EXPECT_TRUE(r.scene()->children().empty());
}

TEST_F(Boxes, BlockTheScreenOnlyOnceTheyAreOnIt) {
  int taps = 0;
  button(addMenuTo(r.scene()), {.looks = "c47", .at = {50, 50}}, {r.scene(), [&] { ++taps; }});
  const Ref box = make<CCOKDialog>(&receiver, false);
  r.tapAt({32, 32});
  EXPECT_EQ(taps, 1);
  r.show(box).tapAt({32, 32});
  EXPECT_EQ(taps, 1);
  CCProgress::openProgress();
  r.tap("comfirm");  // in reach above the waiting layer
  EXPECT_EQ(heard, "ok ");
}

TEST_F(Boxes, PricesOfAnyLength) {
  const std::string gold = gameText("gold"), longUnit(300, 'u');
  tables::putText("test.unit", longUnit);
  shown()->buyNotice("notice.delcdtime1", 7, "", "", 5, "test.unit");
  labelWith("7" + gold + ",5" + longUnit);
  shown()->buyNotice("notice.delcdtime1", 7);
  labelWith("7" + gold);
  shown()->costNotice1("notice.delcdtime1", 9, 3);
  labelWith("9" + gameText("dialog.shop.integral"));
  shown()->costNotice1("notice.delcdtime1", 9, 4);
  labelWith("9");

  shown()->costNotice(5'000'000'000);
  const Rect lead = labelWith(gameText("notice.delcdtime1"))->boundingBox();
  const Rect price = labelWith("5000000000" + gold)->boundingBox();
  EXPECT_FLOAT_EQ(lead.right(), price.x);
  EXPECT_FLOAT_EQ(lead.x + price.right(), 800);
}

TEST_F(Boxes, EmptyLinesTakeNoRoomAndColoursMayRunOut) {
  shown()->setStrs({"first", "", "third"}, {kRed}, 18);
  EXPECT_EQ(labelWith("first")->colour(), kRed);
  EXPECT_EQ(labelWith("third")->position(), Vec(400, 275));
}

TEST_F(Boxes, NamesStandInTheColourOfTheirQuality) {
  const XmlRecord general = CCDataTools::getGeneralInfo(1);
  shown()->setGeneralOp("notice", 1, "notice.delcdtime2");
  EXPECT_EQ(labelWith("[" + general.text("name") + "]")->colour(), qualityColour(general.integer("qualityType")));
  shown()->setItemOp("notice", 987654, "notice");
  EXPECT_EQ(labelWith("[]")->colour(), kWhite);
}

struct BoxesAtSize : testing::TestWithParam<int> {};

TEST_P(BoxesAtSize, KeepTheirTextsInsideTheFrame) {
  Robot r({.window = GetParam() == 800 ? kDesignSize : Size{1280, 720}});
  std::string story;
  for (int i = 0; i < 4; ++i) story += "天下大势，分久必合，合久必分。";
  const std::vector<std::function<void()>> boxes = {
      [&] { notice(story); },
      [&] { question(nullptr, {.text = story, .tick = true}); },
      [] { question(nullptr, {.tick = true})->costNoticeExt("pay.text29", 20); },
      [] { question(nullptr, {})->transferSoldier(); },
      [] { question(nullptr, {})->setItemOp("notice", 101, "notice.delcdtime2"); },
      [] { question(nullptr, {})->prePayNotice(); },
  };
  for (size_t i = 0; i < boxes.size(); ++i) {
    r.scene()->removeAllChildren();
    boxes[i]();
    r.frame().snapshot(strf("box%zu_%d", i, GetParam()));
    const Rect frame = r.find<FramedBox>()->child<Sprite>()->worldBox();
    for (Label* text : r.all<Label>()) {
      const Rect area = text->toWorldTransform()(text->textArea());
      EXPECT_TRUE(frame.contains(area.origin()) && frame.contains({area.right(), area.top()})) << text->text();
    }
  }
}
INSTANTIATE_TEST_SUITE_P(Both, BoxesAtSize, testing::Values(800, 1280));

}  // namespace
