#include "horses/stable/stable_page.h"
#include "state/globel_value.h"
#include "ui/kit/count_field.h"
#include "ui/widgets/text_input.h"

namespace horses {
namespace {

constexpr i64 kExpPerForage = 700000;
constexpr Colour kInk{198, 195, 117};

// Asks how much forage the shown horse is to get.
class CCHorseFeedPanel : public ModalLayer {
 public:
  explicit CCHorseFeedPanel(HorseDialog* page)
      : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}), m_dialog(page) {
    static constexpr Piece kLayout[] = {
        button("c48", "seatrade.sure", {288, 155}, calls<&CCHorseFeedPanel::menuConfirmCallback>).font(18, kInk),
        button("c47", "seatrade.nosure", {518, 155}, calls<&ModalLayer::menuCloseCallback>).font(18, kInk),
    };
    addPieces(this, kLayout, {.menu = menu});
    picture(this, "UI/a/a318.png", {365, 280}, kCentre, 1);
    const auto [width, height] = background->contentSize();
    label(background, "horse.info.text96", {width / 2, height - 10}, 13, kPaleYellow);

    const i64 most = std::max<i64>(std::min(GlobelValue::s_horseInfo.forage, maxFeedForageNum()), 0);
    count_ = countField(this, {.start = 0,
                               .least = 0,
                               .most = [most] { return most; },
                               .line = [](i64 units) { return gameText("horse.info.text97", units * kExpPerForage); }});
    count_->addInput({243, 265}, {243, 265, 250, 35}, 26, kBottomLeft)->field()->setColour(kInk);
    count_->showLineIn(label(background, {}, {width / 2, height * 100 / 265}, 20, {255, 193, 37}));
    count_->addPlus(menu, {.looks = "c63", .at = {539, 280}, .tag = 0});
    count_->addMinus(menu, {.looks = "c63", .at = {197, 280}, .tag = 1});
    count_->addMost(menu, {"c62", "market.max", {617, 280}, 2});
  }

  // What lights all stars of the stage.
  i64 maxFeedForageNum() const {
    if (!m_dialog) return 0;
    const i64 missing = StarProgress(m_dialog->stage(), 0).total() - m_dialog->experience();
    return (missing + kExpPerForage - 1) / kExpPerForage;
  }

  void menuConfirmCallback() {
    const int units = int(count_->value());
    if (units == 0) return toast("horse.info.text98");
    if (m_dialog) m_dialog->feedForage(units);
    removeFromParent();
  }

 private:
  Weak<HorseDialog> m_dialog;
  CountField* count_;
};

const Door kDoor = door("CCHorseFeedPanel", [](const Open& open) -> Node* {
  return make<CCHorseFeedPanel>(dynamic_cast<HorseDialog*>(open.opener));
});

}  // namespace
}  // namespace horses
