#include "guild/hall/auto_accept.h"

#include "guild/parts.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace guild {

namespace {

constexpr int kLeastLevel = 10;

constexpr Piece kLayout[] = {
    label("lk.cropapply.autoreceive", {400, 360}, 13, kTitleYellow),
    button("c48", "seatrade.sure", {300, 145}, calls<&CropAutoReceiveDialog::menuConfirmCallback>),
    button("c47", "seatrade.nosure", {500, 145}, calls<&CropAutoReceiveDialog::menuCloseCallback>),
};

const Door kDoor = door<CropAutoReceiveDialog>("CropAutoReceiveDialog");

}  // namespace

CropAutoReceiveDialog::CropAutoReceiveDialog(OnAutoReceiveConfirm* receiver)
    : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}), receiver_(receiver) {
  addPieces(this, kLayout, {.menu = menu});
  explanation_ = label(this, {}, {400, 200}, 16, {194, 199, 161});
  level_ = addLimit("lk.cropapply.level", 310, kLeastLevel, ms_maxLevel);
  contribution_ = addLimit("lk.cropapply.contribute", 250, 0, ms_maxContribute);
  for (CountField* limit : {level_, contribution_}) limit->onChange({this, [this] { UpdateExplain(); }});
}

CountField* CropAutoReceiveDialog::addLimit(const char* caption, float y, int least, int most) {
  label(this, caption, {190, y}, 16, kInputSand);
  picture(this, "UI/a/a318.png", {360, y});
  CountField* limit = countField(this, {.start = least, .least = least, .most = [most] { return most; }});
  limit->addInput({360, y}, {235, y - 18, 250, 35}, 26, kCentre)->field()->setColour(kInputSand);
  limit->addPlus(menu, {.looks = "c63", .at = {534, y}});
  limit->addMinus(menu, {.looks = "c63", .at = {612, y}});
  return limit;
}

void CropAutoReceiveDialog::UpdateExplain() {
  explanation_->setText(gameText("lk.autocropapply.text1") + std::to_string(level_->value()) +
                        gameText("lk.autocropapply.text2") + std::to_string(contribution_->value()) +
                        gameText("lk.autocropapply.text3"));
}

void CropAutoReceiveDialog::menuConfirmCallback(Object*) {
  if (receiver_) receiver_->onAutoReceiveConfirm(level_->value(), contribution_->value());
  removeFromParent();
}

}  // namespace guild
