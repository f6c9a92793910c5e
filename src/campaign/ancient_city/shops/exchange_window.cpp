#include "campaign/ancient_city/shops/shop.h"
#include "ui/kit/count_field.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/text_input.h"

namespace campaign::ancient {
namespace {

constexpr int kAddTag = 10, kReduceTag = 11;

i64 quotient(i64 dividend, i64 divisor) { return divisor > 0 ? dividend / divisor : 0; }

// How many of a merchant's good the player buys.
class CExchangeByJade : public ModalLayer {
 public:
  CExchangeByJade(Shop* owner, int cost, int exchange, int ident, std::string name)
      : owner_(owner), cost_(cost), exchange_(exchange), ident_(ident), name_(std::move(name)) {
    withFiles(this, {{"UI/a/a145.png", "UI/a/a318.png"}}, &CExchangeByJade::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    addFrame({.back = "UI/a/a145.png", .closeAt = {650, 360}});
    picture(background, "UI/a/a318.png", {150, 170});
    const i64 most = countsBatches() ? quotient(getMaxTimes(), exchange_) : getMaxTimes();
    count_ = countField(this, {.start = most,
                               .least = 0,
                               .most = [most] { return most; },
                               .read = Count::Frame,
                               .line = [this](i64 count) { return noticeFor(count); }});
    count_->addInput({168, 260}, {168, 265, 250, 35}, 26, kBottomLeft)->setColour({198, 195, 117});
    count_->showLineIn(textBlock(this, {}, {260, 315}, 23, {0, 128, 0}, {505, 200, Align::Left}, kTopLeft));
    count_->addPlus(menu, {"c63", "+", {450, 275}, kAddTag, 24}, nullptr);
    count_->addMinus(menu, {"c63", "-", {520, 275}, kReduceTag, 24}, nullptr);
    count_->addMost(menu, {"c62", "seatrade.max", {620, 275}});
    button(menu, {"c47", "seatrade.sure", {300, 160}}, {this, &CExchangeByJade::confirm});
    button(menu, {"c47", "seatrade.nosure", {500, 160}}, {this, &ModalLayer::menuCloseCallback});
  }

  // In pieces, whatever the field counts.
  i64 getMaxTimes() const {
    if (!owner_) return 0;
    return std::clamp<i64>(exchange_ * quotient(owner_->purse(), cost_), 0, owner_->stockOf(ident_));
  }

 private:
  // Where one piece costs less than one coin.
  bool countsBatches() const { return quotient(cost_, exchange_) == 0; }

  std::string noticeFor(i64 count) const {
    const i64 price = countsBatches() ? count : quotient(count * cost_, exchange_);
    const i64 pieces = countsBatches() ? count * exchange_ : count;
    return gameText(owner_ && owner_->sellsForGold() ? "dialog.ancientCity.text104" : "dialog.ancientCity.text52",
                    price, std::to_string(pieces) + name_);
  }

  void confirm() {
    // The server wants these two goods by the piece, though they are chosen by the batch.
    const bool byThePiece = ident_ == 1 || ident_ == 4;
    const i64 count = byThePiece ? quotient(count_->value() * exchange_, cost_) : count_->value();
    if (owner_) owner_->sendAncientCityExchangeMsg(ident_, count);
    removeFromParent();
  }

  Weak<Shop> owner_;
  const int cost_, exchange_, ident_;
  const std::string name_;
  CountField* count_ = nullptr;
};

const Door kDoor = door(
    "CExchangeByJade",
    [](const Open& open) -> Node* {
      return make<CExchangeByJade>(dynamic_cast<Shop*>(open.opener), jsonInt(open.p, "cost"),
                                   jsonInt(open.p, "exchange"), jsonInt(open.p, "ident"), jsonText(open.p, "name"));
    },
    R"({"cost": 20, "exchange": 1, "ident": 2, "name": "珍珠"})");

}  // namespace
}  // namespace campaign::ancient
