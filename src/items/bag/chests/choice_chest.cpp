#include "items/bag/bag_grid.h"
#include "items/bag/chests/choice_strip.h"
#include "items/bag/item_uses.h"
#include "protocol/requests/equipment.h"
#include "protocol/shop.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "ui/data_tools.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/items/item_cells.h"
#include "ui/items/rewards.h"
#include "ui/kit/kit.h"

namespace items {
namespace {

// A chest that gives the one of its rewards that the player picks.
class ChooseChestLayer : public PBDialogBase {
 public:
  explicit ChooseChestLayer(u32 uid) : uid(uid), kind_(kindOfItem(uid)) {
    withFiles(this, {{"UI/a/a669.png", "UI/a/a669_1.png", "UI/a/a1154.png", "UI/a/a1155.png"}},
              &PBDialogBase::resCheck);
  }

  void initUI() final {
    addBackGround("UI/a/a1154.png", true, true);
    const auto [w, h] = m_bgSize;
    picture(m_pBackground, "UI/a/a1155.png", {w / 2, h / 2 + 20});
    picture(m_pBackground, "UI/a/a669_1.png", {w / 2, h / 2 + 90});
    label(m_pBackground, kind_.text("name"), {w / 2, h - 12}, 18, kChestTitleColour);
    descriptionLabel =
        label(m_pBackground, kind_.child("Content").content(), {w / 2, h / 2 + 90}, 12, kChestTitleColour);

    button(m_pMenu, {kSureLooks, "button.sure", {w / 2, 50}}, {this, &ChooseChestLayer::ItemSureCallback})
        ->enableWhile({this, [this] { return hasChosen(strip_); }});
    std::vector<Choice> choices;
    for (const Reward& reward : rewardsOf(kind_)) {
      const RewardRow row = rewardRow(reward);
      choices.push_back({row.picture, row.name});
    }
    strip_ = choiceStrip(
        m_pBackground,
        {.pos = {35, 85}, .view = {520, 150}, .first = {65, 95}, .step = 130, .captionSize = 16, .captionY = -30},
        choices, [this](int index) { describe(index); });
  }

  void waitUseInfo(float) {
    if (!take<Protocol::Packet_S2C_UseStoneChest>(this) || GlobelValue::s_useStoneChest.result == 0) return;
    const XmlRecord given = kind_.children("Reward")[GlobelValue::s_useStoneChest.rewardIndex];
    toast(gameText("notice.get") + (given ? rewardRow(rewardOf(given)).name : ""), kToastGreen);
    refreshBagGrid();
    removeFromParent();
  }

 private:
  // Only a material has words of its own here.
  void describe(int index) {
    const Reward reward = rewardOf(kind_.children("Reward")[index]);
    const XmlRecord item = reward.type == kItemReward ? CCDataTools::getItemInfo(int(reward.id)) : XmlRecord();
    const XmlRecord told = item.integer("type") == ItemType::kMaterial ? item : kind_;
    descriptionLabel->setText(told.child("Content").content());
  }

  void ItemSureCallback() {
    ask(this, Protocol::Packet_C2S_UseStoneChest::of(uid, strip_->chosen()), &ChooseChestLayer::waitUseInfo);
  }

  u32 uid;
  XmlRecord kind_;
  Label* descriptionLabel = nullptr;
  ListView* strip_ = nullptr;
};

const Door kDoor = itemDoor<ChooseChestLayer, Use::ChoiceChest>("ChooseChestLayer");

}  // namespace
}  // namespace items
