#include "config/lookups/type_lookups.h"
#include "protocol/activity_centre.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "recharge/activities/reward_tiers.h"
#include "recharge/parts.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/items/label_line.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace recharge {
namespace {

using Kind = RechargeRewards::Kind;

constexpr int kDetailZ = 56;
constexpr float kPollEvery = 0.1f, kIconSide = 57.6f;
constexpr const char* kGiftPicture = "Image/jl001.jpg";

// What the overview of a recharge reward and the detail of one tier share.
class ChargeRewardFrame : public ModalLayer {
 protected:
  explicit ChargeRewardFrame(Kind kind) : ModalLayer({.back = "UI/a/a413.png", .closeAt = {730, 440}}), offer_(kind) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a410.png", {400, 440}),
        label("chargereward.chargereward", {400, 440}, 20, kPaleYellow),
        label("chargereward.activity_time", {130, 400}, 14, kGold),
        label("chargereward.activity_content", {130, 380}, 14, kGold),
        label("chargereward.reward_content", {130, 350}, 14, kGold),
    };
    addPieces(this, kLayout);
    label(this, offer_.message(), {isTotal() ? 420 : 410, 380}, 14, kSand);
  }

  bool isTotal() const { return offer_.kind == Kind::Total; }

  void addLines(float bottomY) {
    addLabelLine(this,
                 {{CCDataUitls::getTimeYearStr(offer_.startTime), kSand},
                  {"chaegereward.to", kSand},
                  {CCDataUitls::getTimeYearStr(offer_.endTime), kSand}},
                 {185, 400}, 14, 20);
    picture(this, "UI/a/a412.png", {400, bottomY});
    if (isTotal()) label(this, "chargereward.limit", {170, bottomY}, 14, kPureRed);
    label(this, isTotal() ? "chargereward.alreadyget" : "chargerewardbyone.totalreward",
          {isTotal() ? 350 : 360, bottomY}, 14, kSand);
    label(this, std::to_string(isTotal() ? offer_.totalGold : u32(offer_.paymentPieces)), {400, bottomY}, 16,
          kPureYellow);
    label(this, isTotal() ? "chargereward.gold" : "chargerewardbyone.numbers", {450, bottomY}, 14, kSand);
  }

  ListView* addGrid(float y, float height, int count, std::function<Node*(int)> cell) {
    return list(this, {.pos = {72, y},
                       .view = {672, height},
                       .grid = {3, 222, 86, 114, 49},
                       .count = count,
                       .cell = std::move(cell)});
  }

  static Node* cellWith(const std::string& icon) {
    Sprite* cell = spriteOf("UI/a/a411.png");
    fittedIcon(picture(cell, "d792.png", {42, cell->height() / 2}), icon, kIconSide);
    return cell;
  }

  RechargeRewards offer_;
};

// The rewards of one tier, and the button that claims them.
class ChargeRewardDetail : public ChargeRewardFrame {
 public:
  // `back` learns whether the tier was claimed.
  ChargeRewardDetail(const RechargeRewards& offer, int tier, Node* overview, Callback<bool> back)
      : ChargeRewardFrame(offer.kind), amount_(offer.tiers[tier].amount), overview_(overview), back_(std::move(back)) {
    offer_ = offer;
    addLines(120);
    const auto rows = rewardRows(offer.tiers[tier].rewards(), isTotal() ? Show::Plain : Show::Recharge, Shorten::Never);
    addGrid(150, 172, rows.size(), [rows](int i) { return rewardCellOf(rows[i]); });
    button(menu, {.looks = "c48", .text = "chargereward.back", .at = {200, 55}, .size = 16},
           {this, &ChargeRewardDetail::backCallback});
    claimButton_ = button(menu, {.looks = "c48", .text = "chargereward.getGift", .at = {600, 55}, .size = 16},
                          {this, &ChargeRewardDetail::getCallback});
  }

  void menuCloseCallback(Object*) override {
    if (overview_) overview_->removeFromParent();
    removeFromParent();
  }

  void backCallback() {
    back_(claimed_);
    removeFromParent();
  }

  void getCallback() {
    if (isTotal() && amount_ > offer_.totalGold) return toast("chargereward.noquanxian");
    if (isTotal() && claimed_) return;
    // The overview waits: he may go back to it before the answer.
    const auto answered = [self = Weak<ChargeRewardDetail>(this), total = isTotal(), back = back_] {
      if (total ? GlobelValue::payDrawReward.result != 0 : GlobelValue::payRewardByOne.value == 0) return;
      toast("chargereward.getsuc", kToastGreen);
      self ? self->payActivityDrawReward() : back(true);
    };
    isTotal() ? askThen(overview_, Packet_C2S_PayActivityDrawReward::of(amount_), {answer()}, answered)
              : askThen(overview_, Packet_C2S_ActivityPayRewardReceive::of(amount_), {answer()}, answered);
  }

  void payActivityDrawReward() {
    claimed_ = true;
    if (!isTotal()) claimButton_->setEnabled(false);
  }

 private:
  u32 answer() const { return RechargeRewards::kClaimed[offer_.kind]; }

  static Node* rewardCellOf(const RewardRow& row) {
    const bool hasIcon = row.picture.find('.') != std::string::npos;
    Node* cell = cellWith(hasIcon ? row.picture : kGiftPicture);
    label(cell, row.thing ? TypeLookups::getRewardInfo(kItemReward).text("name") : row.name, {145, 55}, 16,
          kPureYellow);
    label(cell,
          !row.thing       ? row.count
          : row.amount > 1 ? row.text()
                           : row.name,
          {145, 25}, 16, row.thing ? qualityColour(row.quality) : kPureYellow);
    return cell;
  }

  u32 amount_;
  Weak<Node> overview_;
  Callback<bool> back_;
  MenuItem* claimButton_;
  bool claimed_ = false;
};

// The tiers of a recharge reward: by the total of the period, or by single payments.
class CCChargeRewardLayer : public ChargeRewardFrame {
 public:
  explicit CCChargeRewardLayer(Kind kind) : ChargeRewardFrame(kind) {
    awaitAnswers(this, {RechargeRewards::kLoaded[kind]}, &CCChargeRewardLayer::rewardListener,
                 {.every = kPollEvery, .layer = true});
    isTotal() ? void(Packet_C2S_PayActivityLoad().send()) : void(Packet_C2S_ActivityPayReward().send());
  }

  void rewardListener(float) {
    if (!take(this, {RechargeRewards::kLoaded[offer_.kind]})) return;
    offer_ = RechargeRewards(offer_.kind);
    addLines(50);
    grid_ = addGrid(75, 260, offer_.tiers.size(), [this](int index) { return tierCell(index); });
  }

  void buttonCallback(int index) {
    setVisible(false);
    const Callback<bool> back{this, [this, index](bool claimed) { reloadButton(index, claimed); }};
    showOnScene(make<ChargeRewardDetail>(offer_, index, this, back), kDetailZ);
  }

  void reloadButton(int index, bool claimed) {
    setVisible(true);
    if (!claimed) return;
    RewardTier& tier = offer_.tiers[index];
    tier.claimed = true;
    tier.claims = tier.claims > 1 ? std::optional(*tier.claims - 1) : std::nullopt;
    grid_->reload(offer_.tiers.size());
  }

 private:
  Node* tierCell(int index) {
    constexpr Vec kButtonAt{145, 26};
    const RewardTier& tier = offer_.tiers[index];
    Node* cell = cellWith(kGiftPicture);
    label(cell, gameText("chargereward.charge") + std::to_string(tier.amount) + gameText("chargereward.shortgold"),
          {145, 62}, 16, {255, 255, 51});

    Node* place = nullptr;
    if (isTotal() ? !tier.claimed : tier.claims.has_value()) {
      place =
          button(listMenu(cell), {.looks = "c47", .at = kButtonAt}, {this, [this, index] { buttonCallback(index); }});
    } else {
      place = picture(cell, "c47_3.png", kButtonAt);
    }
    label(cell, "chargereward.getGift", kButtonAt, 20, kPaleYellow);
    if (isTotal()) return cell;
    place->setScale(0.8f);
    label(cell, "x" + std::to_string(tier.claims.value_or(0)), kButtonAt + Vec{42, 0}, 18, kPaleYellow, kLeft);
    return cell;
  }

  ListView* grid_ = nullptr;
};

const Door kTotal =
    door("CCChargeRewardLayer", [](const Open&) -> Node* { return make<CCChargeRewardLayer>(Kind::Total); });
const Door kByOne =
    door("CCChargeRewardLayerByOne", [](const Open&) -> Node* { return make<CCChargeRewardLayer>(Kind::ByOne); });

}  // namespace
}  // namespace recharge
