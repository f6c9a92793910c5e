#include "management/captions.h"
#include "management/patrol/draws.h"
#include "ui/kit/count_field.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace management {
namespace {

constexpr int kPatrolDiscount = 3, kPriceStep = 5, kHighestPrice = 50, kPriceZ = 200, kChooserZ = 500;
constexpr Colour kChoice{2, 238, 3}, kCaption{198, 195, 117};

// Picks one target of the automatic patrol.
class PatrolAutoChooseDialog : public ModalLayer {
 public:
  PatrolAutoChooseDialog(const std::vector<std::string>& names, Callback<int> chosen)
      : ModalLayer({.back = "UI/a/a145.png", .closeInset = 0}) {
    const auto choose = [this, chosen](int i) {
      chosen(i);
      removeFromParent();
    };
    list(this, {.pos = {160, 115},
                .view = {480, 225},
                .grid = {4, 114, 35, 60, 20},
                .count = int(names.size()),
                .mark = nullptr,
                .pickFirst = false,
                .cell =
                    [names](int i) {
                      return button(nullptr, {"c53", names[i], {}, i, 16, kChoice}, {});
                    },
                .picked = choose});
  }
};

// Where the automatic patrol is to go, whom it is to meet, and how often.
class PatrolAutoPanel : public ModalLayer {
 public:
  explicit PatrolAutoPanel(Object* listener)
      : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}), listener_(listener) {
    static constexpr Piece kLayout[] = {
        label("dialog.patrol.autopatrol", {400, 362}, 13, {241, 242, 146}),
        label("dialog.patrol.combination.text2", {230, 330}, 18, kCream),
        label("dialog.patrol.combination.text3", {400, 330}, 18, kCream),
        label("dialog.patrol.combination.text4", {570, 330}, 18, kCream),
        label("dialog.patrol.autopatrol.text1", {185, 220}, 18),
        picture("UI/a/a318.png", {365, 220}),
        button("c48", "seatrade.sure", {288, 145}, calls<&PatrolAutoPanel::menuConfirmCallback>).font(18, kCaption),
        button("c47", "seatrade.nosure", {518, 145}, calls<&PatrolAutoPanel::menuCloseCallback>).font(18, kCaption),
    };
    addPieces(this, kLayout, {.menu = menu});
    for (int slot = 0; slot < kDrawCount; ++slot) addTarget(slot);
    const i64 left = std::min<i64>(GlobelValue::patrolInfo.leftTimes, INT32_MAX);
    count_ = countField(this, {.start = left, .least = 0, .most = [left] { return left; }});
    count_->addInput({243, 205}, {243, 205, 250, 35}, 26, {0, 0});
    count_->addPlus(menu, {.looks = "c63", .at = {539, 220}});
    count_->addMinus(menu, {.looks = "c63", .at = {617, 220}});
  }

 private:
  struct Target {
    std::vector<std::string> options;  // "any" comes first
    int index = 0;
    MenuItem* item = nullptr;
  };

  void addTarget(int slot) {
    Target& target = targets_[slot];
    target.options = kDraws[slot].allNames();
    target.options.insert(target.options.begin(), anyTarget());
    const auto open = [this, slot] {
      const Callback<int> chosen{this, [this, slot](int index) { onPatrolAutoChooseConfirm(slot, index); }};
      runningScene()->addChild(make<PatrolAutoChooseDialog>(targets_[slot].options, chosen), kChooserZ);
    };
    target.item = button(menu, {"c203", anyTarget(), {230.f + 170 * slot, 295}, slot + 2, 16, kChoice}, {this, open});
    const auto& stored = GlobelValue::s_autoPatrolConfig;
    if (auto found = stored.find(kDraws[slot].setting); found != stored.end()) {
      onPatrolAutoChooseConfirm(slot, found->second);
    }
  }

  void onPatrolAutoChooseConfirm(int slot, int index) {
    Target& target = targets_[slot];
    target.index = index >= 0 && index < std::ssize(target.options) ? index : 0;
    setCaption(target.item, target.options[target.index]);
  }

  void menuConfirmCallback() {
    const int count = int(count_->value());
    const auto paid = [count] { return i64{count} - GlobelValue::patrolInfo.leftTimes; };
    if (paid() <= 0) return responseAuto(count);
    const auto offer = [paid] {
      const Price price{GlobelValue::patrolInfo.patrolPrice,
                        GlobelValue::s_getDiscountedValue(kPatrolDiscount, kPriceStep),
                        GlobelValue::s_getDiscountedValue(kPatrolDiscount, kHighestPrice)};
      return gameText("dialog.patrol.autopatrol.text3") + std::to_string(price.sum(0, std::max<i64>(paid(), 0))) +
             gameText("dialog.patrol.autopatrol.text4");
    };
    question(this, {.text = offer,
                    .z = kPriceZ,
                    .yes = [this, count](bool) { responseAuto(count); },
                    .no = [this] { removeFromParent(); }});
    setVisible(false);
  }

  void responseAuto(int count) {
    removeFromParent();
    auto* listener = dynamic_cast<OnPatrolAutoConfirm*>(listener_.get());
    if (!listener) return;
    std::vector<std::string> names;
    for (int slot = 0; slot < kDrawCount; ++slot) {
      GlobelValue::s_autoPatrolConfig[kDraws[slot].setting] = targets_[slot].index;
      names.push_back(targets_[slot].options[targets_[slot].index]);
    }
    GlobelValue::s_autoPatrolConfig["count"] = count;
    GlobelValue::sendGameConfig();
    listener->onPatrolAutoConfirm(std::move(names), count);
  }

  Weak<Object> listener_;
  std::array<Target, kDrawCount> targets_;
  CountField* count_;
};

const Door kDoor = door("PatrolAutoPanel", [](const Open& o) -> Node* { return make<PatrolAutoPanel>(o.opener); });

}  // namespace
}  // namespace management
