#include "guild/technology/donation.h"

#include "config/lookups/vip_lookups.h"
#include "guild/parts.h"
#include "guild/standing.h"
#include "protocol/requests/guild.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"

namespace guild {

namespace {

constexpr int kSilverPerCityLevel = 200, kSilverStep = 100, kMostSilver = 1'000'000, kGoldStep = 10, kTextZ = 110;

enum Tag { kPlus = 1, kMinus, kMost, kOk };

constexpr Piece kSilverLayout[] = {
    picture("UI/a/a318.png", {290, 260}),
    button("c63", "", {460, 260}).tagged(kPlus),
    button("c63", "", {536, 260}).tagged(kMinus),
    picture("d388.png", {460, 260}).atZ(10001),
    picture("d386.png", {536, 260}).atZ(10001),
    button("c62", "dialog.cg.text16", {620, 260}).tagged(kMost),
    button("c47", "dialog.cg.text4", {320, 160}).tagged(kOk),
    button("c47", "dialog.cg.text5", {480, 160}, calls<&CCCropsDonationDialog::menuCloseCallback>),
};
constexpr Piece kGoldLayout[] = {
    label("dialog.cg.text31", {350, 352}, 18, kYellow, kCentre, kTextZ).boxed(300, 20, Align::Left),
    button("c47", "seatrade.sure", {300, 180}, calls<&CCGoldCropsDonationDialog::makeSure>),
    button("c47", "seatrade.nosure", {500, 180}, calls<&CCGoldCropsDonationDialog::menuCloseCallback>),
};

std::string conversionText(i64 gold) { return gameText("dialog.cg.text33", gold, gold * kPointsPerGold); }

const Door kDoors[] = {
    door("CCCropsDonationDialog",
         [](const Open& o) -> Node* {
           return make<CCCropsDonationDialog>(dynamic_cast<OnDonateOk*>(o.opener), jsonInt(o.p, "gold") != 0);
         }),
    door(
        "CCGoldCropsDonationDialog",
        [](const Open& o) -> Node* {
          return make<CCGoldCropsDonationDialog>(dynamic_cast<OnDonateOk*>(o.opener),
                                                 [most = jsonInt(o.p, "most")] { return most; });
        },
        R"({"most": 74})"),
};

}  // namespace

i64 dailyGoldCap() { return VipLookups::getVipConfig(player::vip()).integer("pay"); }

i64 goldToReach(i64 ceiling, i64 level, u32 points) {
  constexpr i64 kPointsPerLevel = 20'000;
  if (level >= ceiling) return 0;
  const i64 levelSum = cappedProduct(level + ceiling - 1, ceiling - level) / 2;
  const i64 missing = std::max<i64>(cappedSum(cappedProduct(levelSum, kPointsPerLevel), 1 - i64{points}), 0);
  return missing / kPointsPerGold + (missing % kPointsPerGold > 0);
}

CCCropsDonationDialog::CCCropsDonationDialog(OnDonateOk* callback, bool gold)
    : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}), callback_(callback), gold_(gold) {
  label(this, gold ? "dialog.cg.text31" : "dialog.cg.text14", {400, background->boundingBox().top() - 12}, 14,
        kPaleYellow);
  addPieces(this, kSilverLayout, {.menu = menu, .byTag = {this, &CCCropsDonationDialog::menuCallback}});
  amountLabel_ = figureLabel(this, "", {290, 260}, kLabelZ);
  amountLabel_->setScale(1.2f);
  amountLabel_->setColour(kPaleYellow);
  const Label* caption = label(this, gold ? "dialog.cg.text32" : "dialog.cg.text15", {240, 220}, 16, kPaleYellow);
  daily_ = figureLabel(this, "", {caption->boundingBox().right(), 220}, kLabelZ);
  daily_->setAnchor(kLeft);
  conversion_ = label(this, conversionText(0), {300, 320}, 16, kYellow);
  conversion_->setVisible(gold);
  // Only then is it known how much more he may give.
  ask(this, Packet_C2S_PerDayContribute(), &CCCropsDonationDialog::waitRes, {.off = menu->child<MenuItem>(kMost)});
}

void CCCropsDonationDialog::waitRes(float) {
  if (take<Packet_S2C_PerDayContribute>(this)) updateInfo();
}

void CCCropsDonationDialog::updateInfo() {
  const auto& today = GuildStore::perDatContribute;
  const int cap = player::cityLevel() * kSilverPerCityLevel;
  const i64 most = gold_ ? player::gold() : std::min(i64(cap) - today.silver, player::silver());
  amount_ = std::max<i64>(std::min(amount_, most), 0);
  daily_->setText(strf("%d/%d", gold_ ? today.gold : today.silver, cap));
  amountLabel_->setText(std::to_string(amount_));
  conversion_->setText(conversionText(amount_));
}

void CCCropsDonationDialog::menuCallback(Object* sender) {
  const int tag = tagOf(sender), step = gold_ ? 1 : kSilverStep;
  if (tag == kPlus) amount_ += step;
  if (tag == kMinus) amount_ -= step;
  if (tag == kMost) amount_ = gold_ ? player::gold() : kMostSilver;
  updateInfo();
  if (tag != kOk) return;
  removeFromParent();
  if (callback_) callback_->onDonateOk(amount_);
}

CCGoldCropsDonationDialog::CCGoldCropsDonationDialog(OnDonateOk* page, std::function<i64()> maximum)
    : ModalLayer({.back = "UI/a/a145.png", .closeAt = {650, 360}}), page_(page) {
  addPieces(this, kGoldLayout, {.menu = menu});
  const Vec corner = background->boundingBox().origin();
  picture(this, "UI/a/a318.png", corner + Vec{150, 170});
  amount_ =
      countField(this, {.start = 0, .least = 0, .most = std::move(maximum), .hold = true, .line = conversionText});
  amount_->addInput(corner + Vec{150, 170}, {corner + Vec{50, 150}, Size{250, 50}}, 26, kCentre);
  amount_->addStep(menu, {.looks = "c63", .text = "+", .at = {450, 275}, .size = 24}, kGoldStep, nullptr, 1);
  amount_->addStep(menu, {.looks = "c63", .text = "-", .at = {520, 275}, .size = 24}, -kGoldStep, nullptr, -1);
  MenuItem* most = amount_->addMost(menu, {"c62", "seatrade.max", {620, 275}});
  amount_->showLineIn(label(this, {}, {200, 318}, 18, kYellow, kLeft, kTextZ));
  daily_ = label(this, gameText("dialog.cg.text34", "0/100"), {250, 218}, 18, {0, 128, 0}, kLeft, kTextZ);
  ask(this, Packet_C2S_PerDayContribute(), &CCGoldCropsDonationDialog::waitRes, {.off = most});
}

void CCGoldCropsDonationDialog::waitRes(float) {
  if (!take<Packet_S2C_PerDayContribute>(this)) return;
  daily_->setText(gameText("dialog.cg.text34", strf("%d/%d", GuildStore::perDatContribute.gold, int(dailyGoldCap()))));
  amount_->value();  // what he has given today lowers the maximum
}

void CCGoldCropsDonationDialog::makeSure(Object*) {
  if (page_) page_->onDonateOk(amount_->value());
  removeFromParent();
}

}  // namespace guild
