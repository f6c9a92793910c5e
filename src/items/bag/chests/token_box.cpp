#include "engine/notifications.h"
#include "items/bag/bag_grid.h"
#include "items/bag/chests/choice_strip.h"
#include "items/bag/item_uses.h"
#include "protocol/requests/generals.h"
#include "protocol/window_answers.h"
#include "ui/items/item_cells.h"
#include "ui/items/rewards.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace items {
namespace {

constexpr char kOpenedAnswer[] = "4033";

// A box of generals' tokens, of which the player picks one.
class CTokenBox : public ModalLayer {
 public:
  explicit CTokenBox(u32 uid) : uid_(uid) {
    for (const Reward& reward : rewardsOf(kindOfItem(uid))) rewards_.push_back(rewardRow(reward));
    withFiles(this, {{"UI/a/a1268.png"}}, &CTokenBox::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a1268.png", .dim = 150, .closeInset = 25});
    closeButton->setScale(0.7f);
    closeButton->setY(closeButton->position().y - 15);
    const auto [w, h] = background->contentSize();
    label(background, "token.text6", {w / 2 - 5, h - 27}, 16, kChestTitleColour);
    label(background, "token.text7", {w / 2 - 5, h - 87}, 16, kChestTitleColour);
    button(menu, {.looks = "c47", .text = "milleniumprison.ok", .at = {400, 285 - h / 2}, .size = 16},
           {this, &CTokenBox::confirmCallback});

    std::vector<Choice> choices;
    for (const RewardRow& reward : rewards_) choices.push_back({reward.picture, reward.text()});
    strip_ = choiceStrip(background, {.pos = {100, 90}, .view = {440, 140}, .first = {55, 70}}, choices);
    notifications::observe(kOpenedAnswer, {this, &CTokenBox::useTokenBoxAck});
  }

 private:
  void confirmCallback() {
    if (!hasChosen(strip_)) return toast("token.text8", kToastGreen);
    if (asked_) return;
    asked_ = strip_->chosen();
    Protocol::Packet_C2S_UseTokenBox_Req::of(uid_, *asked_).send();
  }

  void useTokenBoxAck(Object* message) {
    const std::optional<int> chosen = std::exchange(asked_, std::nullopt);
    if (!chosen) return;
    const auto answer = Protocol::read<Protocol::Packet_S2C_UseTokenBox_Ack>(dynamic_cast<Dedude::Buffer&>(*message));
    if (answer.result == 0) return toast("token.text10");
    toast(gameText("notice.get") + rewards_[*chosen].text(), kToastGreen);
    refreshBagGrid();
    removeFromParent();
  }

  u32 uid_;
  std::vector<RewardRow> rewards_;
  ListView* strip_ = nullptr;
  std::optional<int> asked_;  // the choice whose answer is out
};

const Door kDoor = itemDoor<CTokenBox, Use::TokenBox>("CTokenBox");

}  // namespace
}  // namespace items
