#include "items/appointment/auto_sell.h"

#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace items {
namespace {

constexpr int kOptions = 5;

// Lets the player choose which appointed items are sold without asking.
class CCSellSetting : public ModalLayer {
 public:
  CCSellSetting()
      : ModalLayer({.back = "UI/a/a208.png",
                    .title = "dialog.appoint.autosell.text8",
                    .titleAt = Vec{400, 410},
                    .titleSize = 18,
                    .close = nullptr}) {
    for (int i = 0; i < kOptions; ++i) {
      const int quality = kSellNothing + i, y = 360 - 50 * i;
      options_.push_back(button(menu, {{"d658_1.png", "d658_2.png", "d658_2.png"}, {}, {330, y}, quality},
                                {this, [this, i] { menuItemChoose(i); }}));
      label(this, gameText(strf("dialog.appoint.autosell.text%d", quality + 1)), {360, y}, 18, kPaleYellow, kLeft);
    }
    menuItemChoose(autoSellQuality - kSellNothing);
    button(menu, {"c47_1.png", "dialog.appoint.autosell.text2", {320, 80}, 0}, {this, &CCSellSetting::keepChoice});
    button(menu, {"c47_1.png", "dialog.appoint.autosell.text10", {480, 80}, 1}, {this, &ModalLayer::menuCloseCallback});
  }

 private:
  void menuItemChoose(int option) { chosen_ = chooseOne(options_, chosen_, option); }

  void keepChoice() {
    autoSellQuality = kSellNothing + chosen_;
    removeFromParent();
  }

  std::vector<MenuItem*> options_;
  int chosen_ = -1;
};

const Door kDoor = door<CCSellSetting>("CCSellSetting");

}  // namespace
}  // namespace items
