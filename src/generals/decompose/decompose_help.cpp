#include "ui/kit/kit.h"

namespace generals {

// Explains what decomposing does.
class CCDecomposeExplain : public ModalLayer {
 public:
  explicit CCDecomposeExplain(const std::string& text) : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}) {
    constexpr Colour kInk{255, 255, 176};
    background->setContentSize({547, 266});
    label(background, "dialog.investment.text1", {275, 255}, 20, kInk);
    textBlock(background, text, {40, 250}, 18, kInk, {480, 150, Align::Left}, kTopLeft);
    button(menu, {.looks = "c48", .text = "dialog.investment.text7", .at = {400, 140}, .colour = kInk},
           {this, &ModalLayer::menuCloseCallback});
  }
};

static const Door kDoor = door("CCDecomposeExplain", [](const Open&) -> Node* {
  return make<CCDecomposeExplain>(gameText("dialog.decompose.text23"));
});

}  // namespace generals
