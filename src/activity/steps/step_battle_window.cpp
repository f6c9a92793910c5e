#include "activity/steps/step_board.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

// The twelve battles in a window of their own, which closes when the activity ends.
class CCNewEveryStep : public ModalLayer {
 public:
  CCNewEveryStep()
      : ModalLayer({.back = "UI/a/a413.png", .closeAt = {749, 439}}), battles_(add(make<StepBattles>(), {})) {
    sheets_.load("Image/TowerPicture.plist");
    sheets_.load("Image/CampaignIcon.plist");
    picture(background, "d955.png", {background->width() / 2, background->height() - 20});
    label(picture(background, "UI/a/a729.png", {135, 233}), "dialog.newEveryStep.text0", {125, 318}, 18,
          {255, 255, 149});
    Sprite* field = picture(background, "UI/a/a730.png", {475, 203});
    label(background, "dialog.newEveryStep.text1", {360, 385}, 18, kCream);
    battles_->showTimeIn(label(background, {}, {490, 385}, 18, kGold), [this] { removeFromParent(); });
    battles_->showLeftIn(label(field, {}, {100, 30}, 18, {209, 18, 23}), gameText("dialog.newEveryStep.text4"));
    battles_->addRewards({background, {53, 333}, {80, 74}, 3}, 66);
    battles_->addArmies({field, {75, 300}, {95, 90}, 4});
    battles_->details = {.panelOn = background, .panelAt = {300, 20}, .tipAt = {400, 250}, .z = kLabelZ + 1};
    button(menu, {"c47", "dialog.newEveryStep.text2", {190, 45}, 1, 21, {216, 225, 162}},
           {this, &CCNewEveryStep::showRules});
    button(menu, {"c281", "dialog.newEveryStep.text3", {600, 45}, 2, 21, {248, 255, 157}},
           {battles_, &StepBoard::takeStep});
  }

  bool onTouchBegan(const Touch& touch) override {
    battles_->menuPanelCloseCallBack();
    return ModalLayer::onTouchBegan(touch);
  }

 private:
  void showRules() {
    battles_->menuPanelCloseCallBack();
    openWindow("CCEveryStepExplainDialog"_door, {.z = 60, .p = jsonOf({{"vipLimit", battles_->vipLimit()}})});
  }

  Sheets sheets_;
  StepBattles* battles_;
};

static const Door kDoor = door<CCNewEveryStep>("CCNewEveryStep");

}  // namespace activity
