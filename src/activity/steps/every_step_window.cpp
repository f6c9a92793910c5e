#include "activity/steps/step_board.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

// The ring of rewards in a window of its own, which closes when the activity ends.
class CCEveryStep : public ModalLayer {
 public:
  CCEveryStep() : ModalLayer({.back = "UI/a/a413.png", .closeAt = {749, 439}}), ring_(add(make<StepRing>(), {})) {
    static constexpr Piece kLayout[] = {
        label("dialog.everyStep.text1", {350, 420}, 20, kCream),
        picture("UI/a/a577.png", {348, 203}),
        picture("UI/a/a578.png", {138, 241}),
        label("dialog.everyStep.text5", {145, 55}, 14, kCream).boxed(235, 80, Align::Left),
    };
    sheets_.load(StepRing::kSheet);
    addPieces(background, kLayout);
    const float captionWidth = label(background, "dialog.everyStep.text2", {430, 380}, 18, kCream)->width();
    ring_->showTimeIn(label(background, {}, {430 + captionWidth, 380}, 18, kGold), [this] { removeFromParent(); });
    label(background, gameText("dialog.everyStep.text3", ring_->goldCost()), {475, 135}, 18, kCream);
    picture(button(menu, {.looks = "c294", .at = {530, 225}}, {ring_, &StepBoard::takeStep}), "d909.png", {72, 72},
            kCentre, 1);
    ring_->addCells(background, {265, 325});
    ring_->details = {.panelOn = background, .panelAt = {20, 20}, .tipAt = {300, 250}, .z = kLabelZ + 1};
    ring_->questionForm = Question::LeftBlock;
  }

  bool onTouchBegan(const Touch& touch) override {
    ring_->menuPanelCloseCallBack();
    return ModalLayer::onTouchBegan(touch);
  }

 private:
  Sheets sheets_;
  StepRing* ring_;
};

static const Door kDoor = door<CCEveryStep>("CCEveryStep");

}  // namespace activity
