#include "citywar/war_map/war_pieces.h"
#include "citywar/war_map/war_prices.h"
#include "ui/kit/count_field.h"

namespace citywar {

namespace {

constexpr Colour kInk{198, 195, 117};

// How many war orders are to become food.
class WarFightOrderNumChangeFoodLayer : public ModalLayer {
 public:
  explicit WarFightOrderNumChangeFoodLayer(Callback<i64> exchange)
      : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}), m_exchange(std::move(exchange)) {
    picture(this, "UI/a/a318.png", {290, 280});
    // Plus knows no limit; OK tells of it.
    m_count = countField(
        this, {.most = [] { return i64(INT32_MAX); },
               .line = [](i64 count) { return gameText("OrderNum.exchange.food.text2", count, foodFor(count)); }});
    m_count->whenTyped = [this](i64 typed) { return std::min(std::max<i64>(typed, 1), m_maxOrders); };
    m_count->addInput({168, 265}, {168, 265, 250, 35}, 26, kBottomLeft);
    m_count->showLineIn(label(this, {}, {400, 220}, 20, kInk));
    m_count->addPlus(menu, {.looks = "c63", .at = {464, 280}});
    m_count->addMinus(menu, {.looks = "c63", .at = {542, 280}});
    button(menu, {.looks = "c62", .text = "dialog.cg.text16", .at = {624, 280}, .colour = kInk},
           {this, [this] { m_count->set(m_maxOrders); }});
    button(menu, {.looks = "c48", .text = "seatrade.sure", .at = {288, 160}, .colour = kInk},
           {this, &WarFightOrderNumChangeFoodLayer::menuItemCallback});
    button(menu, {.looks = "c47", .text = "seatrade.nosure", .at = {518, 160}, .colour = kInk},
           {this, &ModalLayer::menuCloseCallback});
  }

 private:
  void menuItemCallback() {
    const i64 count = m_count->value();
    const bool held = count >= 1 && count <= m_maxOrders;
    held ? m_exchange(count) : toast("OrderNum.exchange.food.text1");
    removeFromParent();
  }

  Callback<i64> m_exchange;
  const i64 m_maxOrders = warOrders();
  CountField* m_count;
};

const Door kDoor = door("WarFightOrderNumChangeFoodLayer", [](const Open& open) -> Node* {
  const auto* exchange = open.carried<Callback<i64>>();
  return make<WarFightOrderNumChangeFoodLayer>(exchange ? *exchange : nullptr);
});

}  // namespace

}  // namespace citywar
