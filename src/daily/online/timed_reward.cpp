#include "daily/online/timed_reward.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "daily/parts.h"
#include "protocol/daily_rewards.h"
#include "protocol/requests/tasks.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/items/item_cells.h"

namespace daily {
namespace {

enum Kind { kOnce, kOnline, kOffline };
constexpr int kSlots = 6, kIconSide = 58, kPurpleCrystal = 15, kOrangeCrystal = 16;

constexpr struct RewardKind {
  const char* title;
  Protocol::Packet_S2C_OnlineRewardIndex* index;
  XmlRecord (*lookUp)(int ident);
} kKinds[] = {
    {"dialog.reward.title3", &GlobelValue::onceReward, StoreLookups::getOnceReward},
    {"dialog.reward.title2", &GlobelValue::onlineReward, StoreLookups::getOnlineReward},
    {"dialog.reward.title1", &GlobelValue::offlineReward, StoreLookups::getOfflineReward},
};

// The reward for waiting online, for the time away, or the one-time reward.
class CCRewardDialog : public ModalLayer {
 public:
  explicit CCRewardDialog(int kind)
      : ModalLayer({.back = "UI/a/a340.png",
                    .title = kKinds[kind].title,
                    .titleAt = Vec{400, 370},
                    .titleSize = 21,
                    .closeAt = {658, 389}}),
        m_kind(kind) {
    button(menu, {kConfirmLooks, "dialog.reward.text1", {400, 130}}, {this, &CCRewardDialog::menuRewardCallback})
        ->enableWhile({this, [kind] { return kind != kOnline || GlobelValue::onlineReward.left() < 1; }});
    CCProgress::openProgress();
    schedule(&CCRewardDialog::loadRewardInfo, 0.5f);
  }

  void loadRewardInfo(float) {
    unschedule(&CCRewardDialog::loadRewardInfo);
    CCProgress::closeProgress();
    const XmlRecord record = kKinds[m_kind].lookUp(int(kKinds[m_kind].index->ident));
    if (!record) return removeFromParent();
    const XmlRecords rewards =
        record.children("Reward").whereIf([](XmlRecord reward) { return fitsCityLevel(reward, player::cityLevel()); });
    for (int i = 0; i < std::min(rewards.count(), kSlots); ++i) {
      Sprite* slot = picture(this, "UI/a/a341.png", {i % 2 ? 525 : 280, 310 - 63 * (i / 2)});
      slot->setScale(0.8f);
      showReward(slot, rewards[i]);
    }
  }

  void menuRewardCallback() {
    Protocol::Packet_C2S_OnlineReward::of(m_kind).send();
    kKinds[m_kind].index->ident = 0;
    removeFromParent();
  }

 private:
  void showReward(Node* slot, XmlRecord reward) const {
    const int type = reward.integer("costType");
    if (type == kItemReward) return showItem(slot, reward);
    const XmlRecord kind = TypeLookups::getRewardInfo(type);
    const float middle = slot->height() / 2;
    // The offline index carries the multiplier where the online one has its wait.
    const double amount = m_kind == kOffline
                              ? amountForTimeAway(reward, player::cityLevel(), GlobelValue::offlineReward.secondsLeft)
                              : reward.number("value");
    if (!kind.text("icon1").empty()) fittedIcon(slot, kind.text("icon1"), kIconSide, {40, middle});
    label(slot, strf("%s*%1.0f", kind.chars("name"), amount), {80, middle}, 16, colourOf(kind.text("color")), kLeft);
  }

  static void showItem(Node* slot, XmlRecord reward) {
    const XmlRecord item = StoreLookups::getItemInfo(reward.integer("value"));
    if (!item) return;
    fittedIcon(slot, itemPicture(item), kIconSide, {40, slot->height() / 2});
    const Label* name = label(slot, item.text("name"), {80, 60}, 16, qualityColour(item.integer("qualityType")), kLeft);
    label(slot, std::to_string(reward.integer("level")) + gameText("dialog.reward.text3"), {80 + name->width(), 60}, 16,
          kWhite, kLeft);
    textBlock(slot, reward.child("Content").content(), {80, 45}, 16, kWhite, {150, 0, Align::Left}, kTopLeft);
  }

  int m_kind;
};

const Door kDoor = door(
    "CCRewardDialog",
    [](const Open& open) -> Node* {
      const int kind = jsonInt(open.p, "kind");
      return kind >= kOnce && kind <= kOffline ? make<CCRewardDialog>(kind) : nullptr;
    },
    R"({"kind": 2})");

}  // namespace

bool fitsCityLevel(XmlRecord reward, int cityLevel) {
  const int type = reward.integer("costType");
  return type == kPurpleCrystal ? cityLevel >= 100 && cityLevel < 120 : type != kOrangeCrystal || cityLevel >= 120;
}

double amountForTimeAway(XmlRecord reward, int cityLevel, u32 multiplier) {
  return reward.number("value") * cityLevel / 200 * multiplier;
}

}  // namespace daily
