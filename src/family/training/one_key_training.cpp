#include "family/training/training_panel.h"
#include "ui/kit/count_field.h"

namespace family {
namespace {

// How many trainings are to run in one go.
class OneKeyTrainLayer : public ModalLayer {
 public:
  OneKeyTrainLayer(int childIndex, ChooseTeacherBefore* owner)
      : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}), owner_(owner) {
    static constexpr Piece kLayout[] = {
        schoolButton("c47", "dialog.dynamic.text2", {180, 50}, calls<&OneKeyTrainLayer::sureCallback>),
        schoolButton("c48", "seatrade.nosure", {400, 50}, calls<&ModalLayer::menuCloseCallback>),
        picture("UI/a/a318.png", {150, 180}).scaled(0.7f),
    };
    Menu* buttons = addPieces(background, kLayout, {.owner = this});
    const float middle = background->width() / 2, top = background->height();
    textBlock(background, "wifeandson.onekeytrainCon", {middle, 110}, 16, kWhite, {450});
    addCardLines(background,
                 {{"wifeandson.onekeytraintips", {middle, top - 40}}, {"wifeandson.onekeytrain", {middle, top - 11}}},
                 18);

    const i64 left =
        std::max<i64>(i64{ChooseTeacherBefore::kFirstPeriodTrainings} - childOrBlank(childIndex).trainCount, 0);
    count_ = countField(background, {.start = left, .least = 0, .most = [left] { return left; }, .digits = 3});
    count_->addInput({150, 180}, {66, 150, 250, 46}, 24, kCentre);
    count_->addPlus(buttons, {.looks = "c63", .at = {350, 180}});
    count_->addMinus(buttons, {.looks = "c63", .at = {420, 180}});
    count_->addMost(buttons,
                    {.looks = "c62", .text = "dialog.supercampaign.text20", .at = {500, 180}, .colour = kWhite});
  }

 private:
  void sureCallback() {
    const int trainings = count_->value();
    if (trainings <= 0) return toast("wifeandson.onekeytraintips");
    removeFromParent();
    if (!owner_) return;
    owner_->switchBlessing(true);
    owner_->startOneKey(trainings);
  }

  Weak<ChooseTeacherBefore> owner_;
  CountField* count_;
};

const Door kDoor = door("OneKeyTrainLayer", [](const Open& open) -> Node* {
  return make<OneKeyTrainLayer>(childIndexOf(open), dynamic_cast<ChooseTeacherBefore*>(open.opener));
});

}  // namespace
}  // namespace family
