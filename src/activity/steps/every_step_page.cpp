#include "activity/steps/step_board.h"
#include "ui/dialog/activity_page.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

// The centre's page of the ring of rewards.
class NewActivityEveryStep : public NewActivityDialogBaseEx<NewActivityEveryStep> {
 public:
  void addDownloadFiles() override {
    withFiles(this, {{"UI/a/a578.png", "UI/a/a579.png", "UI/a/a1201.png", "Image/Anim/QT093QT094*"}},
              &NewActivityEveryStep::resCheck);
  }

  void initUI() override {
    sheets_.load(StepRing::kSheet);
    Sprite* back = picture(this, "UI/a/a1201.png", {});
    Sprite* banner = picture(back, "UI/a/a578.png", {20, back->height() - 10}, kTopLeft);
    textBlock(back, "dialog.everyStep.text5", {20 + banner->width() / 2, 60}, 18, kCream, {banner->width() + 20});
    Label* caption = label(back, "dialog.everyStep.text2", {360, 360}, 18, kCream);
    ring_->showTimeIn(textBlock(caption, {}, {caption->width() + 110, caption->height() / 2}, 18, {32, 239, 76},
                                {200, 0, Align::Left}));
    Node* open =
        button(addMenuTo(back, 255), {.looks = "c294", .at = {425, 195}, .tag = 0}, {ring_, &StepBoard::takeStep});
    picture(open, "d909.png", open->contentSize().centre(), kCentre, 1);
    label(open, gameText("dialog.everyStep.text3", ring_->goldCost()), {open->width() / 2, -10}, 18);
    ring_->addCells(back, {215, 305});
    ring_->details = {.panelOn = this, .panelAt = {-250, -100}, .z = 255};
  }

  bool onTouchBegan(const Touch& touch) override {
    ring_->menuPanelCloseCallBack();
    return NewActivityDialogBase::onTouchBegan(touch);
  }

 private:
  Sheets sheets_;
  StepRing* ring_ = add(make<StepRing>(), {});
};

static const Door kDoor = activityPage<NewActivityEveryStep>("NewActivityEveryStep");

}  // namespace activity
