#include "activity/steps/step_board.h"
#include "ui/dialog/activity_page.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

// The centre's page of the twelve battles.
class NewActivityBeaconFireDialog : public NewActivityDialogBaseEx<NewActivityBeaconFireDialog> {
 public:
  void addDownloadFiles() override {
    withFiles(this,
              {{"UI/a/a410.png", "UI/a/a579.png", "UI/a/a742.png", "Image/TowerPicture*", "UI/a/a{1199..1200}.png"}},
              &NewActivityBeaconFireDialog::resCheck);
  }

  void initUI() override {
    sheets_.load("Image/TowerPicture.plist");
    sheets_.load("Image/CampaignIcon.plist");
    Sprite* rewards = picture(this, "UI/a/a1199.png", {-kHalfWidth, 0}, kLeft);
    label(rewards, "dialog.newEveryStep.text0", {rewards->width() / 2, rewards->height() - 13}, 16);
    battles_->addRewards({rewards, {39, 320}, {70, 55}, 2}, 52);
    battles_->details = {.panelOn = this, .panelAt = {-150, -150}, .z = 255, .tipHasAmount = false};
    addField(picture(this, "UI/a/a1200.png", {kHalfWidth, 0}, kRight));
  }

  bool onTouchBegan(const Touch& touch) override {
    battles_->menuPanelCloseCallBack();
    return NewActivityDialogBase::onTouchBegan(touch);
  }

 private:
  enum Tag { kRules, kBattle };
  static constexpr float kHalfWidth = 300;

  void addField(Sprite* field) {
    const auto [width, height] = field->contentSize();
    label(field, "dialog.newEveryStep.text1", {10, height - 15}, 14, kWhite, kLeft);
    battles_->showTimeIn(label(field, {}, {90, height - 15}, 14, kWhite, kLeft));
    const float captionWidth = label(field, "dialog.newEveryStep.text3", {350, height - 15}, 14)->width();
    battles_->showLeftIn(label(field, {}, {355 + captionWidth / 2, height - 15}, 14, kWhite, kLeft));
    battles_->addArmies({field, {60, 280}, {100, 80}, 4});

    Menu* menu = addMenuTo(field, 1);
    button(menu, {.looks = "c423", .at = {width - 30, 325}, .tag = kRules},
           {this, &NewActivityBeaconFireDialog::showRules});
    button(menu, {"c281", "dialog.newEveryStep.text3", {width / 2, 30}, kBattle}, {battles_, &StepBoard::takeStep});
  }

  void showRules() {
    openWindow("CCEveryStepExplainDialog"_door, {.z = 260, .p = jsonOf({{"vipLimit", battles_->vipLimit()}})});
  }

  Sheets sheets_;
  StepBattles* battles_ = add(make<StepBattles>(), {});
};

static const Door kDoor = activityPage<NewActivityBeaconFireDialog>("NewActivityBeaconFireDialog");

}  // namespace activity
