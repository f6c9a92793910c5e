#include "shops/jade/purple_to_orange.h"

#include "config/texts.h"
#include "protocol/training.h"
#include "state/globel_value.h"
#include "ui/kit/count_field.h"

namespace shops {
namespace {

enum Tag { kPlus, kMinus, kMost, kConfirm };

i64 purpleForOne() { return GlobelValue::s_jadeInfo.exchangeScale; }
i64 mostOrange() { return purpleForOne() ? GlobelValue::clientPurpleNum / purpleForOne() : 0; }
std::string lineFor(i64 orange) { return gameText("superbusiness.new.exchange", orange * purpleForOne(), orange); }

}  // namespace

CCPurpleToOrangeDialog::CCPurpleToOrangeDialog(OnExchangeOrangeOK* receiver)
    : ModalLayer({.back = "UI/a/a145.png", .dim = 180, .close = nullptr}), receiver_(receiver) {
  picture(this, "UI/a/a318.png", {290, 280});
  count_ = countField(this, {.least = 0, .most = mostOrange, .line = lineFor});
  count_->addInput({168, 265}, {168, 265, 250, 35}, 26, kBottomLeft);
  count_->showLineIn(label(this, {}, {210, 220}, 18, kWhite, kLeft));
  count_->addPlus(menu, {.looks = "c63", .at = {464, 280}, .tag = kPlus});
  count_->addMinus(menu, {.looks = "c63", .at = {542, 280}, .tag = kMinus});
  count_->addMost(menu, {"c62", "dialog.cg.text16", {624, 280}, kMost});
  button(menu, {"c48", "seatrade.sure", {288, 160}, kConfirm}, {this, &CCPurpleToOrangeDialog::confirm});
  button(menu, {"c47", "seatrade.nosure", {518, 160}}, {this, &ModalLayer::menuCloseCallback});
}

void CCPurpleToOrangeDialog::confirm() {
  const int count = count_->value();
  removeFromParent();
  if (receiver_ && count > 0) receiver_->onExchangeOrangeOK(count);
}

}  // namespace shops
