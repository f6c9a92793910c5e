/*
 * Explains the city in three pages that share one frame. All pages are built at once when the
 * images have arrived, and turning merely changes which of them is visible. The pager holds the
 * current index; ResetPage carries it over to the pages, the page label and the leave button, so
 * it has to run after each change of the index.
 */
#include "family/child_city/city_scene.h"
#include "ui/kit/rules.h"

namespace family {
namespace {

constexpr int kPages = 3;

// Three pages on how a child's city is governed.
class RCInstructionLayer : public ModalLayer {
 public:
  RCInstructionLayer() {
    withFiles(this, {{"UI/a/a505_2.png", "UI/a/a988.png", "UI/a/a{990..993}.png"}}, &RCInstructionLayer::ResCheck);
  }

 private:
  void ResCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    // The frame gets no close button; the button for leaving is made below and appears on the last
    // page.
    addFrame({.back = "UI/a/a988.png", .close = nullptr});
    const float width = background->width(), height = background->height();
    Sprite* tab = picture(background, "d1053.png", {10, height - 10}, kTop);
    textBlock(tab, "wifeandson.city.instruction.text2", {22, 38}, 18, kWhite, {20});
    for (Node*& page : pages_) page = background->add(make<Node>(), {});
    addPolicyPage(pages_[0], width, height);
    addTopBarPage(pages_[1], width, height);
    addTargetPage(pages_[2], height);

    Menu* buttons = addMenuTo(background, 1);
    leave_ = schoolButton(buttons, "c47", "wifeandson.city.instruction.text1", {width - 100, 80},
                          {this, &ModalLayer::menuCloseCallback});
    // The same value gives the arrow's place, its rotation and its step: -1 lies 50 to the left of
    // the middle, is turned by -90 degrees and goes one page back.
    for (int by : {-1, 1}) {
      Node* arrow =
          button(buttons, {.looks = "c56", .at = {width / 2 + 50 * by, 80}}, {this, [this, by] { turnPage(by); }});
      picture(arrow, "d360.png", arrow->contentSize().centre(), kCentre, 1)->setRotation(90 * by);
    }
    pageLabel_ = label(background, {}, {width / 2, 80}, 18);
    // Has to come last, because it uses the pages, the label and the leave button made above.
    ResetPage();
  }

  // Returns the box as it is after the rotation, so that callers can attach their text to the
  // edges that are really seen.
  static Rect addPointer(Node* parent, Vec at, float degrees = 0) {
    Sprite* pointer = picture(parent, "d1150.png", at);
    pointer->setRotation(degrees);
    return pointer->boundingBox();
  }

  static void addPolicyPage(Node* page, float width, float height) {
    Sprite* shot = picture(page, "UI/a/a991.png", {width / 2, height - 20}, kTop);
    textBlock(shot, "wifeandson.city.instruction.page2.text1", addPointer(shot, {30, -15}).origin(), 18, kSchoolInk,
              {600, 0, Align::Left}, kTopLeft);
    const Rect down = addPointer(shot, {580, -70}, 180);
    label(shot, "wifeandson.city.instruction.page2.text2", {down.right(), down.top()}, 18, kSchoolInk, kBottomRight);
    picture(page, "UI/a/a992.png", {width - 50, 175}, kRight);
    for (int i = 0; i < RedChildData::kPolicies; ++i) {
      // Starts with policy 2 and ends with policy 1: with six policies, i = 0 gives 2, i = 4 gives
      // 6 and i = 5 wraps round to 1. Three stand in a column, so i = 5 lies at x 260, y 120.
      const int policy = (i + 1) % RedChildData::kPolicies + 1;
      const Rect box = picture(page, "UI/a/a505_2.png", {100 + 160 * (i / 3), 200 - 40 * (i % 3)})->boundingBox();
      label(page, RedChildCityScene::policyText("text", policy), box.centre(), 18, kSchoolInk);
      label(page, "+" + RedChildCityScene::policyText("add", policy), {box.right() + 10, box.centre().y}, 18,
            kSchoolInk, kLeft);
    }
  }

  static void addTopBarPage(Node* page, float width, float height) {
    Sprite* shot = picture(page, "UI/a/a990.png", {width / 2, height - 40}, kTop);
    for (auto [key, x] :
         {std::pair{"wifeandson.city.instruction.page1.text1", 100}, {"wifeandson.city.instruction.page1.text2", 600}})
      label(shot, key, {x, addPointer(shot, {x, 0}).y}, 18, kSchoolInk, kTop);
  }

  static void addTargetPage(Node* page, float height) {
    Sprite* shot = picture(page, "UI/a/a993.png", {50, height / 2 + 30}, kLeft);
    for (auto [key, at] : {std::pair{"wifeandson.city.instruction.page3.text1", Vec{260, 250}},
                           {"wifeandson.city.instruction.page3.text2", {380, 120}}}) {
      const Rect pointer = addPointer(shot, at, -90);
      textBlock(shot, key, {pointer.right(), pointer.top() - 10}, 18, kSchoolInk, {400, 0, Align::Left}, kTopLeft);
    }
  }

  void turnPage(int by) {
    // Pages are reset only if the pager reports that it has turned.
    if (pager_.turn(by)) ResetPage();
  }

  void ResetPage() {
    for (int page = 0; page < kPages; ++page) pages_[page]->setVisible(page == pager_.page);
    pageLabel_->setText(pager_.text());
    // Indices start at 0, so with three pages the button shows at index 2.
    leave_->setVisible(pager_.page == kPages - 1);
  }

  Pager pager_{.count = kPages};
  std::array<Node*, kPages> pages_{};
  Label* pageLabel_ = nullptr;
  Node* leave_ = nullptr;
};

const Door kDoor = door<RCInstructionLayer>("RCInstructionLayer");

}  // namespace
}  // namespace family
