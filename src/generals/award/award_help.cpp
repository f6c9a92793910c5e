/*
 * Shows five lines of help in a modal window, with a button that closes it.
 */
#include "ui/kit/kit.h"

namespace generals {

// Tells what feasting an army is good for.
class GeneralAwardExplain : public ModalLayer {
 public:
  GeneralAwardExplain() : ModalLayer({.back = "UI/a/a173.png", .close = nullptr}) {
    Vec at{20, background->height() - 50};
    for (int line : {11, 12, 13, 16, 15}) {
      label(background, gameText(strf("dialog.award.text%d", line)), at, 22, kPaleYellow, kLeft);
      at.y -= 30;
    }
    button(menu, {"c47", "plunder.sure", kScreenCentre - Vec{0, 150}}, {this, &ModalLayer::menuCloseCallback});
  }
};

static const Door kDoor = door<GeneralAwardExplain>("GeneralAwardExplain");

}  // namespace generals
