#include "horses/rushes.h"
#include "horses/stable/stable_page.h"
#include "ui/kit/count_field.h"
#include "ui/widgets/text_input.h"

namespace horses {
namespace {

constexpr int kConfirmTag = 520, kCancelTag = 521, kOneKeyQuestion = 99;

constexpr Piece kButtons[] = {
    button("c47", "wifeandson.onekeysendgift.text4", {300, 150}).tagged(kConfirmTag).font(16),
    button("c47", "wifeandson.onekeysendgift.text5", {500, 150}).tagged(kCancelTag).font(16),
};

// Asks how many rushes the stable is to make in a row.
class OneKeyTrain : public CCDialogUiExt<OneKeyTrain> {
 public:
  void setPre(HorseDialog* page) { m_pre = page; }

  void OnInit() override {
    Sprite* back = picture(this, "UI/a/a331.png", kScreenCentre);
    const Vec middle = back->contentSize().centre(), fieldAt = middle + Vec{0, 20};
    const i64 left = std::max<i64>(rushesLeft(), 0);
    label(back, "horse.onekey.text00", {middle.x, back->height() - 13}, 16);
    label(back, "horse.onekey.text01", middle + Vec{-60, 60}, 16);
    label(back, gameText("horse.onekey.text02", rushesText(left)), middle + Vec{80, 60}, 16, {106, 255, 49});
    label(back, "horse.onekey.text03", middle - Vec{0, 20}, 16);
    picture(back, "UI/a/a222.png", fieldAt)->setScaleXY(2, 1.2f);

    count_ = countField(back, {.start = 0, .least = 0, .most = [left] { return left; }}, 2);
    count_->addInput(fieldAt, {middle - Vec{100, 10}, {250, 70}}, 24, kCentre)->field()->setColour({198, 195, 117});
    count_->clear();
    addPieces(this, kButtons, {.byTag = getHandler()});
  }

  void OnClick(int tag) override {
    const int count = int(count_->value());
    if (tag != kConfirmTag || count < 1) return Close();
    // Each rush tests the purse for itself.
    spend(this, {.kind = kOneKeyQuestion,
                 .purse = Spend::kOwnTest,
                 .pay = [this, count] { begin(count); },
                 .box = {.text = "horse.info.text58", .z = kBoxZ, .tag = kBoxTag}});
  }

 private:
  void begin(int count) {
    if (m_pre) m_pre->beginOneKeyTrain(count);
    Close();
  }

  Weak<HorseDialog> m_pre;
  CountField* count_ = nullptr;
};

const Door kDoor = door("OneKeyTrain", [](const Open& open) -> Node* {
  OneKeyTrain* dialog = OneKeyTrain::addDialogToScene(nullptr, open.p, open.z);
  dialog->setPre(dynamic_cast<HorseDialog*>(open.opener));
  return dialog;
});

}  // namespace
}  // namespace horses
