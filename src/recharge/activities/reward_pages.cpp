#include "config/lookups/reward_lookups.h"
#include "protocol/activity_centre.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "recharge/activities/reward_tiers.h"
#include "recharge/parts.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/kit/activity_list.h"
#include "ui/kit/list.h"

using namespace Protocol;

// The two recharge rewards as pages of the list-style activity centre.
namespace recharge {
namespace {

using Kind = RechargeRewards::Kind;

constexpr int kCentreToastsTag = 2, kIconsOfOnePayment = 5;
constexpr Size kRow{496, 65};

Node* plate(const char* file, Size size) {
  Node* node = make<Node>();
  node->setAnchor(kCentre);
  node->setContentSize(size);
  picture(node, file, size.centre())->stretchTo(size);
  return node;
}

// The activity's time and terms, and the headings of its list.
class ChargeRewardPage : public Node {
 public:
  explicit ChargeRewardPage(Kind kind) {
    constexpr Colour kHeading{255, 200, 100};
    static constexpr Piece kLayout[] = {
        picture("UI/a/a517.png", {478, 364}),
        label("allactivity.getcondition", {290, 233}, 18, kHeading),
        label("allactivity.bonuscontent", {465, 233}, 18, kHeading),
        label("allactivity.operation", {655, 233}, 18, kHeading),
    };
    add(plate("UI/a/a518.png", {512, 392}), {478, 216});
    add(plate("UI/a/a519.png", {502, 217}), {478, 136});
    addPieces(this, kLayout);

    const RechargeRewards offer(kind);
    lineOfLabels(this,
                 {{"allactivity.chargetime", kGold},
                  {CCDataUitls::getTimeYearStr(offer.startTime), kSand},
                  {"allactivity.to", kSand},
                  {CCDataUitls::getTimeYearStr(offer.endTime), kSand}},
                 {238, 306}, 18, 2);
    const float x = 240 + label(this, "allactivity.chargecontent", {238, 295}, 18, kGold, kTopLeft)->width();
    textBlock(this, offer.message(), {x, 295}, 18, kSand, {380, 0, Align::Left}, kTopLeft);
    if (kind != Kind::Total) return;
    label(this, gameText("chargereward.allreadyCharge", offer.totalGold), {x, 266}, 16, kWhite, kLeft);
    if (GlobelValue::chargeRewardLoad.resetFlag >= 1) label(this, "chargereward.resetStr", {x, 250}, 16, kWhite, kLeft);
  }
};

// A row for each tier, with its rewards and its button. After a claim the centre loads the page anew.
class ChargeRewardRows : public Node {
 public:
  ChargeRewardRows(Kind kind, const Open& open)
      : offer_(kind),
        type_(jsonInt(open.p, "type")),
        centre_(dynamic_cast<ActivityList*>(open.opener)),
        page_(dynamic_cast<Node*>(open.with)) {
    if (!isTotal()) {
      std::stable_sort(offer_.tiers.begin(), offer_.tiers.end(),
                       [](const RewardTier& a, const RewardTier& b) { return a.amount < b.amount; });
    }
    list(this, {.pos = {jsonInt(open.p, "x", 230), jsonInt(open.p, "y", 28)},
                .view = {497, 195},
                .grid = {1, 0, kRow.height, kRow.width / 2, kRow.height / 2},
                .count = int(offer_.tiers.size()),
                .cell = [this](int index) { return rowOf(index); }});
  }

  void buttonCallback(Object* sender) {
    if (claiming_) return;
    claimedRow_ = static_cast<Node*>(sender)->tag() - 1;
    const u32 amount = offer_.tiers[claimedRow_].amount;
    const TimerId poll = &ChargeRewardRows::waitforreceive;
    if (isTotal()) {
      ask(this, Packet_C2S_PayActivityDrawReward::of(amount), {answer()}, poll, {.busy = &claiming_});
    } else {
      ask(this, Packet_C2S_ActivityPayRewardReceive::of(amount), {answer()}, poll, {.every = 0.1f, .busy = &claiming_});
    }
  }

  void waitforreceive(float) {
    if (!take(this, {answer()})) return;
    isTotal() ? ShowRewardGot(claimedRow_) : showPaymentReward(GlobelValue::payRewardByOne.value);
    removeLastLayer();
  }

  void removeLastLayer() {
    if (page_) page_->removeFromParent();
    removeFromParent();
    if (centre_) centre_->getContentInfo(type_);
  }

 private:
  bool isTotal() const { return offer_.kind == Kind::Total; }
  u32 answer() const { return RechargeRewards::kClaimed[offer_.kind]; }

  void ShowRewardGot(int row) const {
    if (GlobelValue::payDrawReward.result != 0) return;
    for (const std::string& merged : RewardLookups::spliteRepeatReward(offer_.tiers[row].written))
      rewardToasts(rewards(merged), Show::Plain, "chargereward.get", {.shorten = Shorten::Never});
  }

  void showPaymentReward(u32 amount) const {
    const ToastStyle style{
        .at = {400, 160}, .on = parent()->child<CCNoticeLayer>(kCentreToastsTag), .shorten = Shorten::Never};
    for (const RewardTier& tier : offer_.tiers)
      if (tier.amount == amount) return rewardToasts(tier.rewards(), Show::Recharge, "festival.draw", style);
  }

  Node* rowOf(int index) {
    const RewardTier& tier = offer_.tiers[index];
    Node* row = plate(index % 2 ? "UI/a/a519_2.png" : "UI/a/a519_1.png", kRow);
    const float middle = kRow.height / 2;
    Label* condition = label(
        row, gameText("allactivity.chargereach") + std::to_string(tier.amount) + gameText("allactivity.chargegold"),
        {62, middle}, 16, kCream);
    if (isTotal() && condition->width() > 100) condition->setScale(100 / condition->width());
    isTotal() ? addStrip(row, tier) : addIcons(row, tier);

    std::string caption = gameText(tier.claimed ? "allactivity.isget" : "allactivity.getreward");
    if (tier.claims) caption += gameText("allactivity.x") + std::to_string(*tier.claims);
    button(listMenu(row), {{"c68_1.png", "c68_2.png", "c68_3.png"}, caption, {425, middle}, index + 1, 18, kCream},
           {this, &ChargeRewardRows::buttonCallback})
        ->setEnabled(isTotal() ? !tier.claimed && offer_.totalGold >= tier.amount : tier.claims.has_value());
    return row;
  }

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
  int type_;
  Weak<ActivityList> centre_;
  Weak<Node> page_;
  int claimedRow_ = 0;
  bool claiming_ = false;
};

// Within the centre a part is scaled with it; opened alone it scales itself.
Node* partOf(const Open& open, Node* part) {
  if (!open.opener) fitToScreen(part);
  return part;
}

template <Kind kKind>
Node* openPage(const Open& open) {
  return partOf(open, make<ChargeRewardPage>(kKind));
}

template <Kind kKind>
Node* openRows(const Open& open) {
  return partOf(open, make<ChargeRewardRows>(kKind, open));
}

const Door kDoors[] = {
    door("ChargeRewardByOne", openPage<Kind::ByOne>),
    door("ScrollViewMid", openRows<Kind::ByOne>),
    door("ChargeRewardTotal", openPage<Kind::Total>),
    door("ChargeTotalMid", openRows<Kind::Total>),
};

}  // namespace
}  // namespace recharge
