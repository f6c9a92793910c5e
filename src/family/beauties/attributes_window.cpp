/*
 * Builds the tab of won beauties, with the sum of their attributes under the heads and a small
 * menu for parting or resetting. The base class asks for the list and then calls init, which loads
 * a picture; resCheck adds the controls and finishes with refreshWoman. That draws the heads and
 * calls belowHeads for the sums, so these are worked out anew at each refresh.
 */
#include "family/beauties/beauty_tab.h"
#include "family/beauties/one_key_find.h"
#include "family/beauties/reset_window.h"
#include "family/beauties/search_screen.h"
#include "protocol/beauties.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"

namespace family {

// The intimates, with the sum of what they give.
class AttributeDialog : public WonBeautiesTab {
 public:
  AttributeDialog() : WonBeautiesTab(true) { buttons->setTag(OneKeyFindLayer::kHiddenMenuTag); }

  void ItemByeChooseCallback() { partings_->setVisible(!partings_->visible()); }

  void ItemResetCallback() {
    // The check shows its own message if nobody is chosen and closes the small menu if somebody
    // is, so neither is done here.
    if (!somebodyIsChosen()) return;
    if (Beauty(selected).isFamous()) return toast("wifeandson.reset.notice1", kToastGreen);
    // The reset window does not part with her itself: its callback calls part, which checks again
    // that she is still an intimate.
    showOnScene(BeautyResetDialog::create(selected, {this, [this] { part(kReset); }}), z() + 1);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addInfoToggle();
    addPartings();
    if (player::vip() >= kOneKeyVip) addOneKeyButton();
    addHelpAndBack(230, 740);
    TalkFindLayer::replace(nullptr, this);
    refreshWoman();
  }

 private:
  // Happiness above this adds nothing more to the sum: 150 counts as 120.
  static constexpr int kHighestCountedHappiness = 120;

  void init() override { withFiles(this, {{"UI/a/a1243.png"}}, &AttributeDialog::resCheck); }
  // The pointer is null until addPartings has run, so no choice may be made before resCheck has
  // built the menu.
  void choiceMade() override { partings_->setVisible(false); }

  void addPartings() {
    MenuItem* opener =
        button(buttons, {"c47", "wifeandson.saybaybay", {115, 35}}, {this, &AttributeDialog::ItemByeChooseCallback});
    // Stands 5 above the top of its opener, anchored at the bottom, so the opener has to be made
    // first.
    partings_ = picture(this, "UI/a/a1243.png", {115, opener->boundingBox().top() + 5}, kBottom, 111);
    partings_->setVisible(false);
    Menu* choices = addMenuTo<MyMenuHighProperty>(partings_);
    const auto addChoice = [&](const char* caption, float y, TapCallback tap) {
      button(choices, {.looks = "c47", .text = caption, .at = {partings_->width() / 2, y}, .size = 16}, std::move(tap));
    };
    addChoice("wifeandson.saybaybay", 140, {this, &AttributeDialog::byeCallback});
    addChoice("wifeandson.saybaybayExt", 90, {this, &AttributeDialog::byeCallbackExt1});
    addChoice("wifeandson.reset", 40, {this, &AttributeDialog::ItemResetCallback});
  }

  // Adds up the effects by attribute name, so two women who give 30 and 50 of the same one share a
  // line with +80. The map keeps the lines sorted by name, each 27 below the last: 140, 113, 86.
  Node* belowHeads() override {
    struct Total {
      i64 base = 0, happy = 0;
    };
    std::map<std::string, Total> totals;
    for (const auto& intimate : GlobelValue::bosomFriendInfo.friends) {
      const Beauty beauty(intimate.npcId);
      // An intimate without a record has no attribute to add to, and refreshWoman leaves her out
      // of the heads as well.
      if (!beauty) continue;
      Total& total = totals[beauty.attribute(false)];
      total.base += config::toInt(beauty.effectAt(intimate.favour));
      total.happy += config::toInt(beauty.happyEffectAt(std::min(beauty.happiness(), kHighestCountedHappiness)));
    }
    Sprite* sums = spriteOf("UI/a/a481.png");
    Vec at{sums->width() / 2 - 25, 140};
    for (const auto& [name, total] : totals) {
      const Label* base = label(sums, name + " +" + std::to_string(total.base), at, 16);
      // The first label is centred on its position, so half its width to the right is where its
      // text ends; the left-aligned second one starts there.
      label(sums, " (+" + std::to_string(total.happy) + ")", at + Vec{base->width() / 2, 0}, 16, kRed, kLeft);
      at.y -= 27;
    }
    return sums;
  }

  Sprite* partings_ = nullptr;
};

static const Door kDoor = door<AttributeDialog>("AttributeDialog");

}  // namespace family
