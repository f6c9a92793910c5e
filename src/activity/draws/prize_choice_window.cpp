#include "activity/draws/prize_choice_window.h"

#include "ui/kit/kit.h"

namespace activity {

CCChooseSpinReward::CCChooseSpinReward(Callback<int> owner, const std::vector<RewardRow>& options)
    : ModalLayer({.dim = 180, .close = nullptr}), owner_(std::move(owner)) {
  Menu* radios = addMenuTo<MyRadioMenu>(this, 1);
  for (int option = 0; option < std::ssize(options); ++option) {
    const Vec at{230 + 120 * (option % 4), 340 - 110 * (option / 4)};
    add(rewardCell(options[option], {80, 80}, {.name = false, .count = CellStyle::Nowhere}), at);
    button(radios, {.looks = "c302", .at = at, .tag = option}, {this, [=, this] { chosen_ = option; }});
    label(this, options[option].text(), at - Vec{0, 50}, 13);
  }
  const float confirmY = options.size() > 8 ? 35 : 100;  // below the third row
  button(addMenuTo(this, 2), {"c235", "lucydial.confirm.choose.reward", {400, confirmY}},
         {this, &CCChooseSpinReward::menuCallback});
}

void CCChooseSpinReward::menuCallback() {
  removeFromParent();
  if (chosen_) owner_(*chosen_);
}

static const Door kDoor = door(
    "CCChooseSpinReward",
    [](const Open& open) -> Node* {
      const auto* owner = open.carried<Callback<int>>();
      return make<CCChooseSpinReward>(owner ? *owner : Callback<int>(),
                                      rewardRows(rewards(jsonText(open.p, "options"))));
    },
    R"({"options": "6x1021x5,1x0x5000,6x1031x2"})");

}  // namespace activity
