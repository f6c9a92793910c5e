#include "support/robot.h"
#include "ui/kit/kit.h"

namespace {

TEST(Texts, OnlyKeysAreLookedUp) {
  Robot r({.standIns = false});
  EXPECT_EQ(Text("cancel").str(), "取消");
  EXPECT_EQ(Text(std::string("cancel")).str(), "cancel");  // a player may be called so
  EXPECT_EQ(Text("no.such.key").str(), "");
  for (const char* sign : {"+", "0/5", "Lv.", "VIP"}) EXPECT_EQ(Text(sign).str(), sign);
}

TEST(Texts, Colours) {
  for (const char* text : {"0x20EF4c", "#20ef4c", "32,239,76"}) EXPECT_EQ(colourOf(text), Colour(32, 239, 76)) << text;
  for (const char* text : {"0xfff", "0x20ef4g", "1,2", "red"}) EXPECT_EQ(colourOf(text, kBlue), kBlue) << text;
  EXPECT_EQ(colourOf(""), kWhite);
}

TEST(Pieces, RowsRoundAsTold) {
  Node a, b;
  a.setContentSize({10.75, 1});
  b.setContentSize({20.75, 1});
  const std::tuple<Round, float, float> cases[] = {
      {Round::Exact, 84.25, 95}, {Round::Sum, 85, 95.75}, {Round::Each, 85, 95}, {Round::Running, 85, 95.75}};
  for (auto [round, first, second] : cases) {
    layOutRow(std::array{&a, &b}, {100, 0}, round);
    EXPECT_EQ(std::pair(a.position().x, b.position().x), std::pair(first, second));
  }
}

struct Form : ModalLayer {
  explicit Form(Frame::Claim claim) : ModalLayer({.back = "UI/a/a141.png", .touch = -129, .claim = claim}) {
    static constexpr Piece kLayout[] = {
        button("c47", "comfirm", {300, 200}, calls<&Form::onSend>).tagged(1),
        button("c47", "cancel", {500, 200}).tagged(2),
        label("notice", {400, 300}, 18).hidden(),
    };
    addPieces(this, kLayout, {.menu = menu, .byTag = {this, [this] { taps += "tag "; }}});
    tick = menu->add(make<TickBox>(), {400, 250});
  }
  void onSend(Object* sender) { taps += std::to_string(static_cast<Node*>(sender)->tag()) + " "; }

  std::string taps;
  TickBox* tick;
};

TEST(Pieces, ATablesButtonsReachTheirOwnerThroughAnyPriority) {
  Robot r;
  auto* form = make<Form>(Frame::All);
  r.show(form).tap("comfirm").tap("cancel").tap(form->tick);
  EXPECT_EQ(form->taps, "1 tag ");
  EXPECT_TRUE(form->tick->ticked());
  EXPECT_FALSE(r.sees("notice"));
}

// A shop that never tells its buttons what has happened.
struct Stall : ModalLayer {
  Stall() : ModalLayer({.back = "UI/a/a141.png"}) {
    static constexpr Piece kLayout[] = {
        button({"c47_1.png", "c47_2.png", "c47_3.png"}, "comfirm", {300, 200}, calls<&Stall::buy>)
            .enabledWhile(asks<&Stall::mayBuy>),
        button("c48", "cancel", {500, 200}, calls<&Stall::buy>).shownWhile(asks<&Stall::mayBuy>),
        label("notice", {400, 300}, 18).shownWhile(asks<&Stall::isEmpty>),
    };
    addPieces(this, kLayout, {.menu = menu});
  }
  void buy() { --goods; }
  bool mayBuy() const { return goods > 0; }
  bool isEmpty() const { return goods == 0; }

  int goods = 0;
};

TEST(Pieces, AButtonLivesAsLongAsItsConditionHolds) {
  Robot r;
  auto* stall = make<Stall>();
  r.show(stall);
  const auto isGrey = [&r] { return r.sees("c47_3.png") && !r.sees("c47_1.png") && r.sees("notice"); };
  EXPECT_TRUE(isGrey());
  stall->goods = 1;
  EXPECT_FALSE(r.sees("c47_3.png") || r.sees("notice"));
  r.tapAt({300, 200});
  EXPECT_TRUE(isGrey());
  r.tapAt({300, 200});
  EXPECT_EQ(stall->goods, 0);
}

TEST(Pieces, AButtonThatGoesUnderTheFingerDoesNothing) {
  Robot r;
  auto* stall = make<Stall>();
  stall->goods = 1;
  r.show(stall).press({500, 200});
  stall->goods = 0;
  r.lift();
  EXPECT_EQ(stall->goods, 0);
}

TEST(Pieces, AConditionEndsWithItsOwnerAndASwitchCountsBesideIt) {
  Robot r;
  auto* item = r.show(make<Form>(Frame::None)).find<MenuItem>();
  {
    Node owner;
    item->enableWhile({&owner, [] { return true; }});
    EXPECT_TRUE(item->enabled());
    item->setEnabled(false);
    EXPECT_FALSE(item->enabled());
    item->setEnabled(true);
  }
  EXPECT_FALSE(item->enabled());
}

TEST(Pieces, TheDimCoversAScreenSmallerThanTheDesign) {
  Robot r({.window = {480, 320}});
  auto* window = make<Layer>();
  fitToScreen(window);
  const Rect covered = addDim(window, 125)->worldBox();
  EXPECT_GE(covered.right(), 479.9f);
  EXPECT_GE(covered.top(), 319.9f);
}

TEST(Pieces, AFrameClaimsWhatItIsTold) {
  struct Floor : ModalLayer {
    bool onTouchBegan(const Touch&) override { return ++touches; }
    int touches = 0;
  };
  Robot r;
  for (auto [claim, passed] : {std::pair{Frame::All, 0}, {Frame::Inside, 1}, {Frame::None, 2}}) {
    r.scene()->removeAllChildren();
    auto* floor = make<Floor>();
    r.show(floor).show(make<Form>(claim)).tapAt({400, 340}).tapAt({20, 20});
    EXPECT_EQ(floor->touches, passed);
  }
}

}  // namespace
