#include "state/globel_value.h"
#include "ui/kit/kit.h"

namespace guide {

namespace {

enum Side { kAbove = 1, kBelow, kToTheLeft, kToTheRight };  // where a bubble's arrow stands

struct Screenshot {
  int page;
  const char* file;
  Vec at;
  float scale;
};
struct Bubble {
  int page, text;
  Side side;
  Vec marker, at;
};
struct Explanation {
  int firstText;
  float secondX;
};

// clang-format off
constexpr Screenshot kScreenshots[] = {
    {1, "UI/xsyd1.jpg", {190, 370}, 0.9f}, {1, "UI/xsyd2.jpg", {550, 240}, 0.6f},
    {2, "UI/xsyd3.jpg", {178, 360}, 0.9f}, {2, "UI/xsyd4.jpg", {550, 240}, 0.85f},
    {3, "UI/xsyd5.jpg", {190, 370}, 0.9f}, {3, "UI/xsyd6.jpg", {550, 240}, 0.6f},
    {4, "UI/xsyd1.jpg", {150, 340}, 0.9f}, {4, "UI/xsyd7.jpg", {476, 303}, 0.65f},
    {4, "UI/xsyd8.jpg", {525, 120}, 0.65f},
};
constexpr Bubble kBubbles[] = {
    {1, 2,  kAbove,      {184, 370},   {184, 270}},
    {1, 3,  kToTheLeft,  {405, 365},   {555, 365}},
    {1, 4,  kToTheRight, {694, 240},   {544, 240}},
    {1, 5,  kToTheRight, {694, 173},   {544, 173}},
    {2, 12, kAbove,      {185, 361},   {185, 261}},
    {2, 13, kToTheLeft,  {475, 378},   {625, 378}},
    {2, 14, kToTheRight, {564, 108},   {414, 108}},
    {3, 22, kAbove,      {195, 370},   {195, 270}},
    {3, 22, kToTheLeft,  {430, 366},   {580, 366}},
    {3, 24, kToTheRight, {635, 115},   {485, 115}},
    {4, 2,  kAbove,      {145, 340},   {145, 240}},
    {4, 33, kToTheLeft,  {1000, 1000}, {575, 326}},
    {4, 34, kToTheRight, {630, 115},   {480, 115}},
};
// clang-format on
constexpr Explanation kExplanations[] = {{6, 148}, {16, 168}, {26, 168}, {36, 188}};  // by page

std::string adviceText(int number) { return gameText(strf("battelfailed.dialog.text%d", number)); }

// After a lost battle: one page on how to grow stronger.
class CCBattleFailedGuide : public ModalLayer {
 public:
  explicit CCBattleFailedGuide(int page)
      : ModalLayer({.back = "UI/a/a114.png", .title = "battelfailed.dialog.text1", .titleAt = Vec{400, 440}}) {
    GlobelValue::battleFailedGuideType = page;
    if (page < 1 || page > int(std::size(kExplanations))) return;
    for (const Screenshot& shot : kScreenshots) {
      if (shot.page == page) picture(this, shot.file, shot.at)->setScale(shot.scale);
    }
    int step = 0;
    for (const Bubble& bubble : kBubbles) {
      if (bubble.page != page) continue;
      picture(this, "QT012_2.png", bubble.marker);
      add(getStepSprite(adviceText(bubble.text), ++step, bubble.side), bubble.at);
    }
    const Explanation& lines = kExplanations[page - 1];
    label(this, adviceText(lines.firstText), {148, 160}, 20, kYellow);
    label(this, adviceText(lines.firstText + 1), {lines.secondX, 140}, 20, kYellow);
  }

  void menuCloseCallback(Object*) override {
    goBack();
    GlobelValue::isBattleFailed = false;
  }

 private:
  static Sprite* getStepSprite(const std::string& text, int step, Side side) {
    Sprite* bubble = spriteOf("d674.png");
    const float w = bubble->width(), h = bubble->height();
    label(bubble, text, {w / 2, h / 2 - 3}, 18, {255, 255, 51});
    label(bubble, std::to_string(step), {14, h - 13}, 18, kCream);
    switch (side) {
      case kAbove: picture(bubble, "d676.png", {w / 2, h + 5}); break;
      case kBelow: picture(bubble, "d678.png", {w / 2, -10}); break;
      case kToTheLeft: picture(bubble, "d675.png", {-7, h / 2 - 5}); break;
      case kToTheRight: picture(bubble, "d677.png", {w + 10, h / 2}); break;
    }
    return bubble;
  }
};

const Door kDoor = door(
    "CCBattleFailedGuide", [](const Open& open) -> Node* { return make<CCBattleFailedGuide>(jsonInt(open.p, "page")); },
    R"({"page": 1})");

}  // namespace

}  // namespace guide
