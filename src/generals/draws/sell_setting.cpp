/*
 * Lets the player pick one of three limits for the automatic sale of drawn items. Opening it marks
 * the stored choice; confirming writes the new one into the assistant's settings, and only if
 * these still fit does it take effect and get saved.
 */
#include "generals/draws/draws.h"
#include "state/assistant_settings.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/list.h"

namespace generals {
namespace {

constexpr int kSavedNoteZ = 100;
constexpr int kValues[] = {0, 1, 5};

// Up to which quality drawn items are sold without asking.
class CCNewSellSetting : public ModalLayer {
 public:
  CCNewSellSetting() : ModalLayer({.back = "UI/a/a208.png", .close = nullptr}) {
    static constexpr Piece kLayout[] = {
        label("dialog.appoint.autosell.text9", {400, 410}, 18),
        button("c47", "dialog.appoint.autosell.text10", {480, 80}, calls<&ModalLayer::menuCloseCallback>),
        button("c47", "dialog.appoint.autosell.text2", {320, 80}, calls<&CCNewSellSetting::save>),
    };
    addPieces(this, kLayout, {.menu = menu});

    const int stored = intIn(CCDataTools::getAssistantSettingConfigById(kSellFeature, kSellSlot, false));
    // A stored value that is not on offer leaves the first choice marked.
    int first = 0;
    for (const int value : kValues) {
      // The rows lie 50 apart, at y 380, 330 and 280.
      const int index = choices_.size(), y = 380 - 50 * index;
      choices_.push_back(button(menu,
                                {.looks = {"d658_1.png", "d658_2.png", "d658_2.png"}, .at = {330, y}, .tag = value + 2},
                                {this, [this, index] { menuItemChoose(index); }}));
      // The text goes by the value and not by the row: 0, 1 and 5 read text3, text4 and text8.
      label(this, gameText(strf("dialog.appoint.autosell.text%d", value + 3)), {360, y}, 18, kPaleYellow, kLeft);
      if (value != stored) continue;
      first = index;
      s_autoSellQuality = value;
    }
    menuItemChoose(first);
  }

 private:
  void menuItemChoose(int index) { chosen_ = chooseOne(choices_, chosen_, index); }

  void save() {
    std::string& settings = GlobelValue::assistantSetting_sendData;
    // The setter changes the shared text itself, so the old one is kept to be put back if the
    // result does not fit.
    const std::string before = settings;
    CCDataTools::setAssistantSettingConfigById(kSellFeature, kSellSlot, kValues[chosen_], false);
    if (!assistant::fits(settings)) {
      settings = before;
      question(this, {.text = "assistant.dialog.config", .yes = [this](bool) { removeFromParent(); }});
      return;
    }
    // Set before the save is tried, so the limit applies to the next results even if that fails.
    s_autoSellQuality = kValues[chosen_];
    logDebug("GlobelValue::assistantSetting_sendData=%s", settings.c_str());
    if (assistant::save(settings)) notice("assistant.dialog.savesuccess", std::max(kSavedNoteZ, z()));
    removeFromParent();
  }

  std::vector<MenuItem*> choices_;
  int chosen_ = 0;
};

const Door kDoor = door<CCNewSellSetting>("CCNewSellSetting");

}  // namespace
}  // namespace generals
