#include "campaign/ancient_city/shops/shop.h"
#include "ui/kit/count_field.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/text_input.h"

namespace campaign::ancient {
namespace {

constexpr int kAddTag = 10, kReduceTag = 11;

i64 quotient(i64 dividend, i64 divisor) { return divisor > 0 ? dividend / divisor : 0; }

}  // namespace

bool Offer::byTheBatch() const { return quotient(cost, pieces) == 0; }
i64 Offer::affordable(i64 purse, i64 stock) const { return std::clamp<i64>(pieces * quotient(purse, cost), 0, stock); }
i64 Offer::chosenOf(i64 count) const { return byTheBatch() ? quotient(count, pieces) : count; }
i64 Offer::piecesOf(i64 chosen) const { return byTheBatch() ? chosen * pieces : chosen; }
i64 Offer::priceOf(i64 chosen) const { return byTheBatch() ? chosen : quotient(chosen * cost, pieces); }

// The server wants these two goods by the piece, though they are chosen by the batch.
i64 Offer::asked(i64 chosen) const { return ident == 1 || ident == 4 ? quotient(chosen * pieces, cost) : chosen; }

namespace {

// How many of a merchant's good the player buys.
class CExchangeByJade : public ModalLayer {
 public:
  CExchangeByJade(Shop* owner, Offer offer, std::string name) : owner_(owner), offer_(offer), name_(std::move(name)) {
    withFiles(this, {{"UI/a/a145.png", "UI/a/a318.png"}}, &CExchangeByJade::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    addFrame({.back = "UI/a/a145.png", .closeAt = {650, 360}});
    picture(background, "UI/a/a318.png", {150, 170});
    const i64 most = offer_.chosenOf(getMaxTimes());
    count_ = countField(this, {.start = most,
                               .least = 0,
                               .most = [most] { return most; },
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
  i64 getMaxTimes() const { return owner_ ? offer_.affordable(owner_->purse(), owner_->stockOf(offer_.ident)) : 0; }

 private:
  std::string noticeFor(i64 count) const {
    return gameText(owner_ && owner_->sellsForGold() ? "dialog.ancientCity.text104" : "dialog.ancientCity.text52",
                    offer_.priceOf(count), std::to_string(offer_.piecesOf(count)) + name_);
  }

  void confirm() {
    if (owner_) owner_->sendAncientCityExchangeMsg(offer_.ident, offer_.asked(count_->value()));
    removeFromParent();
  }

  Weak<Shop> owner_;
  const Offer offer_;
  const std::string name_;
  CountField* count_ = nullptr;
};

const Door kDoor = door(
    "CExchangeByJade",
    [](const Open& open) -> Node* {
      const Offer offer{jsonInt(open.p, "ident"), jsonInt(open.p, "cost"), jsonInt(open.p, "exchange")};
      return make<CExchangeByJade>(dynamic_cast<Shop*>(open.opener), offer, jsonText(open.p, "name"));
    },
    R"({"cost": 20, "exchange": 1, "ident": 2, "name": "珍珠"})");

}  // namespace
}  // namespace campaign::ancient
