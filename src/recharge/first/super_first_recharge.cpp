/*
 * Shows up to two tiers of first recharge rewards with a single claim button for both. The tiers
 * are read from JSON once, when the dialog is made, while the progress is read from the bits of
 * s_supperFirstPay each time it is needed. A claim is checked here first, the tier it should pay
 * is noted in expected_, and waitReward shows that tier's rewards after the answer. One tier index
 * serves tiers_, kTierPlaces and the claim bits, so the order of the tiers matters.
 */
#include "protocol/account.h"
#include "protocol/activity_schedule.h"
#include "protocol/daily_rewards.h"
#include "protocol/requests/tasks.h"
#include "recharge/parts.h"
#include "state/globel_value.h"
#include "ui/dialog/tips.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/item_popup.h"
#include "ui/items/label_line.h"
#include "ui/kit/with_files.h"

namespace recharge {
namespace {

using G = GlobelValue;

constexpr u32 kSuperFirstPay = 5;
constexpr int kSlots = 5;
constexpr Colour kAmber{255, 204, 51}, kButtonInk{255, 247, 28};

struct TierPlace {
  const char *title, *opening;
  float y, lineX;
};
constexpr TierPlace kTierPlaces[] = {
    {"dialog.supperFirstRecharge.text2", "dialog.supperFirstRecharge.text4", 425, 315},
    {"dialog.supperFirstRecharge.text3", "dialog.supperFirstRecharge.text6", 240, 305},
};

struct FirstTier {
  i64 amount = 0;
  std::vector<Reward> rewards;
};

// Reads an object whose keys are reward types. The value has one of three shapes: a list of
// objects with ids for items, a list of lists, or a plain list of numbers. Anything but an object
// gives no rewards.
std::vector<Reward> rewardsIn(const Json::Value& byType) {
  std::vector<Reward> found;
  if (!byType.isObject()) return found;
  for (const std::string& key : byType.getMemberNames()) {
    const int type = config::toInt(key);
    const Json::Value& list = jsonList(byType, key);
    if (type == kItemReward) {
      // An item reward may name several ids, and each becomes a reward of its own with a count of
      // 1.
      for (const Json::Value& item : list) found.push_back({type, jsonInt(item, "id"), 1});
    } else if (list[0].isArray()) {
      // Of a list of lists only the last one counts: [[1, 20], [2, 30]] gives 2 and 30.
      const Json::Value& last = listIn(list[list.size() - 1]);
      found.push_back({type, intIn(last[0]), intIn(last[1])});
    } else {
      found.push_back({type, 0, intIn(list[0]), intIn(list[1])});
    }
  }
  return found;
}

// At most two, the smaller amount first.
std::vector<FirstTier> readTiers() {
  std::vector<FirstTier> tiers;
  const Json::Value terms = parseJson(G::s_supperFirstPayInfo.content);
  if (!terms.isObject()) return tiers;
  for (const std::string& key : terms.getMemberNames()) {
    // "lvllimit" stands among the amounts but is not one. The limit on the size keeps every index
    // valid for kTierPlaces.
    if (key != "lvllimit" && tiers.size() < std::size(kTierPlaces))
      tiers.push_back({config::toInt(key), rewardsIn(terms[key])});
  }
  // The keys come in text order, so "1000" precedes "300" and the two are swapped. Index 0 must be
  // the smaller amount, because the stage and the claim bits count from it. One swap is enough for
  // two tiers.
  if (tiers.size() == 2 && tiers[0].amount > tiers[1].amount) std::swap(tiers[0], tiers[1]);
  return tiers;
}

// The low byte is the stage, and bits 8 and 9 mark the claimed tiers. 0x102 means stage 2 with the
// first tier claimed and the second still open.
int paymentStage() { return G::s_supperFirstPay.value & 0xff; }
bool isClaimed(int tier) { return G::s_supperFirstPay.value >> (8 + tier) & 1; }

// Two tiers of rewards for the first recharges, claimed one after the other.
class CSupperFirstRechargeDialog : public PaysOnOk<CCDialogBase1> {
 public:
  CSupperFirstRechargeDialog() {
    withFiles(this, {{"UI/a/a554.png", "UI/a/a553_1.png"}}, &CSupperFirstRechargeDialog::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    using Self = CSupperFirstRechargeDialog;
    static constexpr Piece kButtons[] = {
        button("c235", "dialog.supperFirstRecharge.text4", {380, 35}, calls<&Self::menuRechargeCallBack>)
            .font(21, kButtonInk),
        button("c235", "dialog.supperFirstRecharge.text5", {530, 35}, calls<&Self::menuReceiveRewardCallBack>)
            .font(21, kButtonInk),
    };
    panel_ = picture(this, "UI/a/a553_1.png", kScreenCentre, kCentre, 1);
    buttons_ = addMenuTo(panel_, 100);
    addPieces(panel_, kButtons, {.owner = this, .menu = buttons_});
    // Made once and kept for the life of the dialog, but shown only while an item panel is open.
    MenuItem* popUpClose = button(buttons_, {.looks = "c52", .at = {170, 390}}, {this, &Self::menuPanelCloseCallBack});
    popUpClose->setScale(0.7f);
    popUpClose->showWhile({this, [this] { return bool(popUp_); }});
    for (int tier = 0; tier < int(tiers_.size()); ++tier) addTier(tier);
  }

  void menuRechargeCallBack() { openRecharge(); }

  void menuReceiveRewardCallBack() {
    const int stage = paymentStage();
    if (stage == 2 && isClaimed(1)) return toast("dialog.supperFirstRecharge.text10");
    // Stage 0 needs the first amount; stage 1 needs the second amount or an unclaimed first tier;
    // stage 2 needs nothing more. With the first tier claimed at stage 1 and a second amount of
    // 500, a total of 450 only brings the notice.
    const bool due = (stage == 0 && hasReached(0)) || (stage == 1 && (hasReached(1) || !isClaimed(0))) || stage == 2;
    if (!due) return void(notice("dialog.firstRecharge.text4"));
    // The bool serves as an index: 0 while the first tier is unclaimed, 1 afterwards. It is noted
    // before the request, because the claim bits may have changed by the time the answer is
    // handled.
    if (!isClaimed(1)) expected_ = isClaimed(0);
    ask(this, Protocol::Packet_C2S_OnlineRewardFirstPay(), &CSupperFirstRechargeDialog::waitReward);
  }

  void waitReward(float) {
    // This answer also reports other kinds of online reward. Those are not taken here, and the
    // wait continues.
    if (!arrived(this, Protocol::Packet_S2C_OnlineRewardOK::kId) || G::s_onlineRewardOK.rewardType != kSuperFirstPay)
      return;
    take<Protocol::Packet_S2C_OnlineRewardOK>(this);
    // The toast needs a tier that was really read and its claim bit set. Otherwise the answer is
    // taken without a message.
    if (expected_ >= int(tiers_.size()) || !isClaimed(expected_)) return;
    rewardToasts(tiers_[expected_].rewards, Show::Record, "dialog.supperFirstRecharge.text9",
                 {.shorten = Shorten::Never});
  }

  void menuItemCallBack(const Reward& reward) {
    if (reward.type != kItemReward) {
      addChild(make<CTipsNoticeLayer>(rewardRow(reward, Show::Record, Shorten::Never).text(), Vec{400, 250}), 3);
      return;
    }
    // The old panel goes before a new one is made, so no two are open together. A reward that is
    // not an item gets a text tip instead and leaves an open panel alone.
    menuPanelCloseCallBack();
    popUp_ = panel_->add(make<ItemInfoPanel>(), {20, 20}, 2);
    popUp_->setIsShopUse(true);
    popUp_->showKind(reward.id);
    popUp_->setVisible(true);
  }

  void menuPanelCloseCallBack() {
    if (popUp_) popUp_->removeFromParent();
  }

 private:
  // A tier that was not read counts as not reached, so fewer than two tiers do no harm to the
  // index.
  bool hasReached(size_t tier) const { return tier < tiers_.size() && G::accinfo.rechargeTotal >= tiers_[tier].amount; }

  void addTier(int index) {
    const FirstTier& tier = tiers_[index];
    const TierPlace& place = kTierPlaces[index];
    label(panel_, place.title, {450, place.y}, 18, kAmber);
    addLabelLine(panel_,
                 {{place.opening, kCream},
                  {gameText("dialog.supperFirstRecharge.text8", tier.amount), kAmber},
                  {"dialog.supperFirstRecharge.text7", kCream},
                  {gameText(place.title) + "!", kAmber}},
                 {place.lineX, place.y - 27}, 18);
    // The claim bit is read again while the dialog is open, so the mark appears after a claim
    // without a redraw.
    picture(panel_, "d892.png", {670, place.y - 15})->showWhile({this, [index] { return isClaimed(index); }});

    for (int slot = 0; slot < std::min<int>(tier.rewards.size(), kSlots); ++slot) {
      const Reward reward = tier.rewards[slot];
      const RewardRow row = rewardRow(reward);
      // The place comes from the slot number, so a skipped reward leaves a gap and the others do
      // not move up.
      if (!row) continue;
      const CellStyle style{
          .frame = "UI/a/a554.png", .count = CellStyle::Nowhere, .nameSize = 20, .nameColour = kCream};
      // With at most five slots, the last number is different for every button: slot 3 of the
      // second tier gets 23 and stands at x 570. The reward is captured by value, as the local
      // copy is gone when a tap comes.
      buttons_->add(rewardButton(row, {73, 73}, style, {this, [this, reward] { menuItemCallBack(reward); }}),
                    {270 + 100 * slot, place.y - 85}, 0, 10 * (index + 1) + slot);
    }
  }

  // Filled before the constructor's body runs, so the tiers are ready whenever resCheck is called.
  std::vector<FirstTier> tiers_ = readTiers();
  int expected_ = 0;  // the server decides which tier it pays
  Sprite* panel_ = nullptr;
  Menu* buttons_ = nullptr;
  // Weak, because the panel can be removed elsewhere. The tests of popUp_ then find it empty.
  Weak<ItemInfoPanel> popUp_;
};

const Door kDoor = door<CSupperFirstRechargeDialog>("CSupperFirstRechargeDialog");

}  // namespace
}  // namespace recharge
