#include "ui/kit/kit.h"

namespace activity {

// The rules of the twelve battles, and the VIP level that they need.
class CCEveryStepExplainDialog : public ModalLayer {
 public:
  explicit CCEveryStepExplainDialog(int vipLimit) : ModalLayer({.back = "UI/a/a742.png", .closeInset = 15}) {
    const auto [width, height] = background->contentSize();
    Sprite* title = picture(background, "UI/a/a410.png", {width / 2, height - 25});
    label(title, "dialog.newEveryStep.text6", title->contentSize().centre(), 20);
    textBlock(background, "dialog.newEveryStep.text8", {20, 250}, 18, kWhite, {400, 0, Align::Left}, kTopLeft);
    label(background, gameText("dialog.newEveryStep.text10", vipLimit), {width / 2, 30}, 20, {255, 0, 0});
  }
};

static const Door kDoor = door(
    "CCEveryStepExplainDialog",
    [](const Open& open) -> Node* { return make<CCEveryStepExplainDialog>(jsonInt(open.p, "vipLimit")); },
    R"({"vipLimit": 3})");

}  // namespace activity
