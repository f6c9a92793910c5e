#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace login {

// The scrolling text of the notice board.
class CCGameStateNoticeLabelView : public CCScrollViewFix {
 public:
  explicit CCGameStateNoticeLabelView(const std::string& text) : CCScrollViewFix({800, 295}) {
    constexpr float kMargin = 10;
    setDirection(kVertical);
    Label* words = textBlock(container(), text, {}, 18, kPaleYellow, {240, 0, Align::Left}, kTopLeft);
    const float height = std::max(words->height() + kMargin, viewSize().height);
    words->setPosition({kMargin, height - kMargin});
    setContentSize({viewSize().width, height});
  }

  // Puts the view at this design point, showing the beginning of the text.
  void correctPos(Vec at) {
    setPosition(at);
    scrollToStart();
  }
};

// The board with the game's or an activity's notice, shown over the server list.
class CCGameStateNotice : public ModalLayer {
 public:
  explicit CCGameStateNotice(const std::string& text) : ModalLayer({.back = "UI/a/a199.png", .close = nullptr}) {
    button(addMenuTo(background),
           {.looks = "c47", .text = "newlogin.login.close", .at = {background->width() / 2, 35}, .size = 20, .z = 1},
           {this, &CCGameStateNotice::closeCallback});
    add(make<CCGameStateNoticeLabelView>(text), {})->correctPos({270, 115});
  }

  void closeCallback(Object*) { removeFromParent(); }
};

static const Door kDoor = door(
    "CCGameStateNotice", [](const Open& open) -> Node* { return make<CCGameStateNotice>(jsonText(open.p, "text")); },
    R"({"text": "各位主公：\n新区今日十时开启，登录即送名将。"})");

}  // namespace login
