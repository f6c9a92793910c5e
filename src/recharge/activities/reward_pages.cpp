/*
 * Builds four parts of the activity centre: for single payments and for the total recharge, a page
 * with the terms and a list of claimable rows. Each part is made with its own RechargeRewards,
 * read from the global state at that moment, so page and rows share no object. A pressed button
 * sends the request of its kind and polls until the answer is there; then the toasts are shown and
 * the last layer is removed. The doors at the end fix class and kind through template arguments.
 */
#include "config/lookups/reward_lookups.h"
#include "protocol/activity_centre.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "recharge/activities/reward_tiers.h"
#include "recharge/parts.h"
#include "state/globel_value.h"
#include "ui/flows/activity_list_page.h"
#include "ui/kit/list.h"

using namespace Protocol;

// The two recharge rewards as pages of the list-style activity centre.
namespace recharge {
namespace {

using Kind = RechargeRewards::Kind;

constexpr int kCentreToastsTag = 2, kIconsOfOnePayment = 5;

// The activity's time and terms, and the headings of its list.
class ChargeRewardPage : public ActivityListFrame {
  static constexpr Look kLook{"UI/a/a517.png",
                              "allactivity.chargetime",
                              {"allactivity.getcondition", "allactivity.bonuscontent", "allactivity.operation"}};

 public:
  ChargeRewardPage(const Open& open, const RechargeRewards& offer)
      : ActivityListFrame(open, kLook, offer.startTime, offer.endTime) {
    // The terms begin 2 units after the measured end of the heading, so they move with the length
    // of the translated text. The lines for the total recharge use the same x.
    const Label* heading = label(this, "allactivity.chargecontent", {kTextLeft, kTermsTop}, 18, kGold, kTopLeft);
    const float x = kTextLeft + heading->width() + 2;
    textBlock(this, offer.message(), {x, kTermsTop}, 18, kSand, {380, 0, Align::Left}, kTopLeft);
    // Only the total kind fills totalGold. For single payments it stays 0, so the sum is not
    // printed for them.
    if (offer.kind != Kind::Total) return;
    label(this, gameText("chargereward.allreadyCharge", offer.totalGold), {x, 266}, 16, kWhite, kLeft);
    if (GlobelValue::chargeRewardLoad.resetFlag >= 1) label(this, "chargereward.resetStr", {x, 250}, 16, kWhite, kLeft);
  }
};

// A row for each tier, with its rewards and its button. After a claim the centre loads the page anew.
class ChargeRewardRows : public ActivityListRows {
 public:
  ChargeRewardRows(const Open& open, RechargeRewards offer) : ActivityListRows(open), offer_(std::move(offer)) {
    // Tiers of single payments arrive in text order, with "1000" before "200", and are put in
    // numeric order here. This has to happen before showRows: rowOf and buttonCallback both use
    // the row number as an index into offer_.tiers, so the order must not change afterwards.
    if (!isTotal()) {
      std::stable_sort(offer_.tiers.begin(), offer_.tiers.end(),
                       [](const RewardTier& a, const RewardTier& b) { return a.amount < b.amount; });
    }
    showRows(offer_.tiers.size(), [this](int index) { return rowOf(index); });
  }

  void buttonCallback(Object* sender) {
    // rowOf numbers the buttons from 1, so tag 3 means tiers[2]. The row is kept because the
    // answer to a total claim is matched to its tier by it.
    claimedRow_ = static_cast<Node*>(sender)->tag() - 1;
    const u32 amount = offer_.tiers[claimedRow_].amount;
    const TimerId poll = &ChargeRewardRows::waitforreceive;
    if (isTotal()) {
      ask(this, Packet_C2S_PayActivityDrawReward::of(amount), {answer()}, poll);
    } else {
      ask(this, Packet_C2S_ActivityPayRewardReceive::of(amount), {answer()}, poll, {.every = 0.1f});
    }
  }

  void waitforreceive(float) {
    // Ticks before the answer end here. answer() picks the packet of this kind, so one function
    // can wait for both.
    if (!take(this, {answer()})) return;
    // A total claim is shown from the remembered row, a single payment from the amount in the
    // answer. The toasts come before the layer goes, as they still need offer_ and parent().
    isTotal() ? ShowRewardGot(claimedRow_) : showPaymentReward(GlobelValue::payRewardByOne.value);
    removeLastLayer();
  }

 private:
  bool isTotal() const { return offer_.kind == Kind::Total; }
  // The enum value is the index into kClaimed: Total is 0 and ByOne is 1, so both orders must stay
  // alike.
  u32 answer() const { return RechargeRewards::kClaimed[offer_.kind]; }

  void ShowRewardGot(int row) const {
    // Any result but 0 shows no toast, though waitforreceive still removes the layer.
    if (GlobelValue::payDrawReward.result != 0) return;
    for (const std::string& merged : RewardLookups::spliteRepeatReward(offer_.tiers[row].written))
      rewardToasts(rewards(merged), Show::Plain, "chargereward.get", {.shorten = Shorten::Never});
  }

  // Shows the first tier whose amount equals the answered one. If none matches, nothing is shown.
  void showPaymentReward(u32 amount) const {
    const ToastStyle style{
        .at = {400, 160}, .on = parent()->child<CCNoticeLayer>(kCentreToastsTag), .shorten = Shorten::Never};
    for (const RewardTier& tier : offer_.tiers)
      if (tier.amount == amount) return rewardToasts(tier.rewards(), Show::Recharge, "festival.draw", style);
  }

  Node* rowOf(int index) {
    const RewardTier& tier = offer_.tiers[index];
    Node* row = rowGround(index % 2 == 1);
    const float middle = kRow.height / 2;
    Label* condition = label(
        row, gameText("allactivity.chargereach") + std::to_string(tier.amount) + gameText("allactivity.chargegold"),
        {62, middle}, 16, kCream);
    // The strip of a total row starts at x 125, so a wide condition is shrunk to a width of 100. A
    // text 125 wide gets the scale 0.8.
    if (isTotal() && condition->width() > 100) condition->setScale(100 / condition->width());
    isTotal() ? addStrip(row, tier) : addIcons(row, tier);

    std::string caption = gameText(tier.claimed ? "allactivity.isget" : "allactivity.getreward");
    if (tier.claims) caption += gameText("allactivity.x") + std::to_string(*tier.claims);
    // The button carries index + 1, which buttonCallback turns back into the row. A total tier is
    // live once it is reached and not yet claimed: with 500 to reach, 480 keeps it off and 500
    // turns it on. A single payment is live if its amount is listed in the payment text.
    addClaimButton(row, caption, index + 1, {this, &ChargeRewardRows::buttonCallback})
        ->setEnabled(isTotal() ? !tier.claimed && offer_.totalGold >= tier.amount : tier.claims.has_value());
    return row;
  }

  // Draws five icons at most, from x 153 to 333 in steps of 45. Rewards after the fifth are left
  // out, as this row cannot scroll.
  static void addIcons(Node* row, const RewardTier& tier) {
    const auto shown = rewardRows(tier.rewards(), Show::Recharge, Shorten::Never);
    for (int i = 0; i < std::min<int>(shown.size(), kIconsOfOnePayment); ++i) {
      const Vec at{153 + 45 * i, kRow.height / 2};
      fittedIcon(row, shown[i].picture, 50, at);
      label(row, shown[i].text(), at - Vec{0, 20}, 8, kGold);
    }
  }

  void addStrip(Node* row, const RewardTier& tier) {
    const auto shown = rewardRows(tier.rewards(), Show::Plain, Shorten::Never);
    // Both the row list and the toast text are captured by value, because a tap comes long after
    // addStrip has returned and its locals are gone.
    const auto icon = [this, shown](int i) {
      return rewardButton(shown[i], {45, 45}, {.name = false, .countSize = 12},
                          {this, [text = shown[i].text()] { toast(text, kToastGreen); }});
    };
    list(row, {.pos = {125, 2},
               .view = {220, 60},
               .dir = ScrollView::kHorizontal,
               .grid = {1, 50, 0, 25, 30},
               .count = int(shown.size()),
               .cell = icon});
  }

  RechargeRewards offer_;
  int claimedRow_ = 0;
};

// Each instance is a plain function with the kind built in, which lets one class serve two doors
// without a parameter.
template <class Part, Kind kKind>
Node* openPart(const Open& open) {
  return make<Part>(open, RechargeRewards(kKind));
}

const Door kDoors[] = {
    door("ChargeRewardByOne", openPart<ChargeRewardPage, Kind::ByOne>),
    door("ScrollViewMid", openPart<ChargeRewardRows, Kind::ByOne>),
    door("ChargeRewardTotal", openPart<ChargeRewardPage, Kind::Total>),
    door("ChargeTotalMid", openPart<ChargeRewardRows, Kind::Total>),
};

}  // namespace
}  // namespace recharge
