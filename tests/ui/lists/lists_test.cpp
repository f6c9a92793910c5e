#include "support/robot.h"
#include "ui/kit/list.h"
#include "ui/kit/modal_layer.h"
#include "ui/widgets/builders.h"
#include "ui/widgets/drag_layer.h"
#include "ui/widgets/paged_layer.h"

namespace {

struct Lists : testing::TestWithParam<Size> {
  Robot r{{.window = GetParam()}};
  Layer* window = make<Layer>();
  std::vector<int> picks;

  Lists() {
    fitToScreen(window);
    r.show(window);
  }
  void slide(Vec from, Vec to) { r.press(from).moveTo(to).run(0.2).lift().run(0.5); }
  static Node* box(Size size) {
    Node* node = make<Node>();
    node->setContentSize(size);
    return node;
  }
  // Three columns of cells 100 apart, two and a half rows in sight.
  List grid(int count) {
    auto cell = [](int i) { return button(nullptr, {"c47", "No. " + std::to_string(i)}, {}); };
    return {.pos = {100, 150},
            .view = {300, 250},
            .grid = {3, 100, 100, 50, 50},
            .count = count,
            .cell = cell,
            .picked = [this](int i) { picks.push_back(i); }};
  }
};
INSTANTIATE_TEST_SUITE_P(BothSizes, Lists, testing::Values(Size{800, 480}, Size{1280, 720}));

TEST_P(Lists, ViewIsClippedWhereItIsDrawnAndInnerViewsByTheOuter) {
  Node* content = ScrollViewControl::scrollLayerCreate(window, {400, 200}, {400, 500}, {50, 60}, ScrollView::kVertical);
  auto* view = content->ancestor<ScrollView>();
  Vec s = screenScale();
  EXPECT_EQ(view->clipRect(), Rect(50 * s.x, 60 * s.y, 400 * s.x, 200 * s.y));
  EXPECT_EQ(view->minContainerOffset().y, -300);
  EXPECT_EQ(view->contentOffset().y, -300);

  Node* inner = ScrollViewControl::scrollLayerCreate(content, {400, 100}, {400, 100}, {200, 400}, 0);
  UiBuilders::addLabel(inner, "in both", {100, 50}, 16, kWhite);
  UiBuilders::addLabel(inner, "beyond", {300, 50}, 16, kWhite);
  EXPECT_EQ(r.texts(), std::vector<std::string>{"in both"});
}

TEST_P(Lists, PicksByTapAndMovesTheMark) {
  ListView* view = list(window, grid(20));
  r.tap("No. 4").snapshot(strf("list_%.0f", GetParam().width));
  EXPECT_EQ(picks, (std::vector{0, 4}));
  EXPECT_FALSE(view->cell(0)->childByTag(321));
  EXPECT_TRUE(view->cell(4)->childByTag(321));
}

TEST_P(Lists, NeitherADragNorAHiddenRowPicks) {
  ListView* view = list(window, grid(20));
  r.tapAt(r.placeOf(view->cell(9)));
  slide({150, 250}, {150, 350});
  EXPECT_EQ(picks, std::vector{0});
  EXPECT_NEAR(r.placeOf(view->cell(3)).y, 350, 1);
}

TEST_P(Lists, ReloadKeepsTheChosenThingAndWhatWasInSight) {
  std::vector<int> ids(30);
  std::iota(ids.begin(), ids.end(), 0);
  List spec = grid(30);
  spec.id = [&](int i) { return ids[i]; };
  spec.cell = [&](int i) { return button(nullptr, {"c47", "No. " + std::to_string(ids[i])}, {}); };
  spec.picked = [&](int i) { picks.push_back(ids[i]); };
  spec.nonePicked = [&] { picks.push_back(-1); };
  ListView* view = list(window, spec);
  view->scrollTo(16);
  r.tap("No. 16");
  const float y = r.placeOf(view->cell(16)).y;

  ids.insert(ids.begin(), {101, 102, 103});
  view->reload(ids.size());
  EXPECT_NEAR(r.placeOf(view->cell(19)).y, y, 0.1);
  view->reload(0);
  view->reload(ids.size());
  EXPECT_NEAR(r.placeOf(view->cell(19)).y, y, 0.1) << "it was empty while the answer was on its way";
  std::erase(ids, 16);
  view->reload(ids.size());
  EXPECT_EQ(view->chosen(), ListView::kNone);
  EXPECT_EQ(picks, (std::vector{0, 16, 16, -1, 16, -1}));

  view->restart(ids.size());
  EXPECT_TRUE(r.sees("No. 101"));
  EXPECT_EQ(picks.back(), 101);
}

TEST_P(Lists, NewsDoNotStopWhatHeHasFlung) {
  ListView* view = list(window, grid(90));
  const auto fling = [&] { r.press({150, 200}).run(0.05).moveTo({150, 260}).moveTo({150, 320}).lift(); };
  fling();
  const float flungFrom = scrolled(*view);
  view->reload(90);
  EXPECT_GT(scrolled(*r.run(0.3).find<ListView>()), flungFrom + 50);
  fling();
  view->restart(90);
  EXPECT_EQ(scrolled(*r.run(0.3).find<ListView>()), 0) << "he turns to a new page";
}

TEST_P(Lists, OfEqualThingsTheNearestStaysChosen) {
  List spec = grid(9);
  spec.id = [](int) { return 7; };
  ListView* view = list(window, spec);
  r.tap("No. 4");
  view->reload(8);
  EXPECT_EQ(view->chosen(), 4);
  view->reload(3);
  EXPECT_EQ(view->chosen(), 2);
}

TEST(MovingRows, WhatMovesIntoAnothersPlaceRestsForHalfASecond) {
  Robot r;
  MovingRows rows;
  for (u64 id : {1, 2, 3}) rows.put(id - 1, id);
  EXPECT_FALSE(rows.rests(2));
  rows.put(0, 2), rows.put(1, 3), rows.put(2, 0);
  EXPECT_TRUE(rows.rests(2) && rows.rests(3));
  r.run(0.6);
  EXPECT_FALSE(rows.rests(2) || rows.rests(3));
}

TEST(MovingRows, ATapRightAfterAMoveMeansWhoStoodThere) {
  Robot r;
  MovingRows rows;
  for (u64 id : {1, 2, 3}) rows.put(id - 1, id);
  EXPECT_EQ(rows.meant(3), 3u);
  r.run(1);
  rows.put(0, 2), rows.put(1, 3), rows.put(2, 4);
  EXPECT_EQ(rows.meant(2), 0u) << "1 has gone";
  EXPECT_EQ(rows.meant(3), 2u);
  EXPECT_EQ((r.run(0.4), rows.meant(3)), 3u);
}

TEST(MovingRows, ATapAfterTwoMovesMeansWhoStoodThereBeforeBoth) {
  Robot r;
  MovingRows rows;
  for (u64 id : {1, 2, 3}) rows.put(id - 1, id);
  r.run(1);
  rows.put(0, 4), rows.put(1, 1), rows.put(2, 2);
  r.run(0.1);
  rows.put(0, 5), rows.put(1, 4), rows.put(2, 1);
  EXPECT_EQ(rows.meant(5), 1u);
}

TEST_P(Lists, MayBeReloadedFromItsOwnTap) {
  List spec = grid(5);
  spec.pickFirst = false;
  spec.picked = [this](int i) { r.find<ListView>()->reload(i); };
  ListView* view = list(window, spec);
  r.tap("No. 3");
  EXPECT_EQ(view->count(), 3);
}

TEST_P(Lists, HorizontalOneStartsAtTheLeftAndFillsColumns) {
  List spec = grid(20);
  spec.dir = ScrollView::kHorizontal;
  spec.grid.cols = 2;
  ListView* view = list(window, spec);
  EXPECT_EQ(view->contentSize(), Size(1000, 250));
  EXPECT_NEAR((r.placeOf(view->cell(3)) - Vec(250, 250)).length(), 0, 0.1);
  view->scrollTo(19);
  EXPECT_TRUE(r.sees("No. 19"));
}

TEST_P(Lists, StackingViewPlacesWhatIsAdded) {
  auto* view = PBScrollView::create({300, 200});
  auto places = [view] {
    std::vector<Vec> all;
    for (Node* node : view->innerNode()->children()) all.push_back(node->position());
    return all;
  };
  for (int height : {50, 50, 51}) view->addBottomContent(box({10, height}));
  EXPECT_EQ(places(), (std::vector<Vec>{{0, -25}, {0, -75}, {0, -125}}));
  EXPECT_EQ(view->contentSize().height, 200);
  view->addBottomContent(box({}), 100);
  EXPECT_EQ(view->contentSize().height, 251);
  EXPECT_EQ(view->innerNode()->position().y, 251);

  view->CleanContents();
  for (int i = 0; i < 4; ++i) view->addRBContent(box({100, 40}), 100);
  EXPECT_EQ(places(), (std::vector<Vec>{{50, -20}, {150, -20}, {250, -20}, {50, -60}}));

  view->CleanContents();
  for (int i = 0; i < 2; ++i) view->addRightContent(box({}), 201);
  EXPECT_EQ(places(), (std::vector<Vec>{{100, 100}, {301, 100}}));
  EXPECT_EQ(view->contentSize(), Size(402, 200));
}

TEST_P(Lists, StackingViewGetsANewMenuAfterCleaningWhoseHiddenRowsAreDead) {
  auto* view = window->add(PBScrollView::create({300, 100}), {100, 200});
  view->addBottomContent(make<MenuItem>(), 50, true);
  view->CleanContents();
  for (int i = 0; i < 3; ++i) {
    view->addBottomContent(button(nullptr, {"c47"}, {window, [this, i] { picks.push_back(i); }}), 50, true);
  }
  view->scrollToStart();
  for (int y : {275, 225, 175}) r.tapAt({110, y});
  EXPECT_EQ(picks, (std::vector{0, 1}));
}

TEST_P(Lists, DragLayerIsPulledBackIntoBounds) {
  auto* layer = window->add(make<CCScrollLayerExt>(Rect{100, 100, 200, 200}), {100, 100});
  Layer* content = layer->getContentLayer();
  content->setContentSize({200, 600});
  slide({200, 150}, {200, 200});
  EXPECT_NEAR(content->position().y, 250, 0.1);
  r.drag({200, 280}, {260, 120}, 0.05).run(1);
  EXPECT_NEAR((content->position() - Vec(100, 200)).length(), 0, 0.01);
  EXPECT_FALSE(layer->getIsScrolling());
}

TEST(PagedLayer, TurnsOnASwipeOfMoreThanAThird) {
  struct : OnPageMoved {
    std::vector<int> pages;
    void onPageMoved(int page) override { pages.push_back(page); }
  } listener;
  Robot r{{.window = {800, 480}}};
  auto* book = CCScrollLayer::layerWithLayers({make<Layer>(), make<Layer>()});
  Node *first = r.scene()->add(make<Node>(), {}), *second = r.scene()->add(make<Node>(), {});
  r.show(book);
  book->pageIndicators = {first, second};
  book->setPageMoveListener(&listener);
  auto swipe = [&](float by) { r.press({400, 240}).moveTo({400 + by, 240}).lift().run(0.4); };

  swipe(-300);
  EXPECT_TRUE(listener.pages.empty()) << "no swipe area yet";
  book->setLayerRect({0, 0, 800, 480});
  for (float by : {-266, -267, -390}) swipe(by);
  EXPECT_EQ(book->position().x, -800);
  EXPECT_TRUE(second->visible() && !first->visible());
  swipe(267);
  EXPECT_EQ(listener.pages, (std::vector{1, 2, 2, 1}));
}

}  // namespace
