/*
 * Draws the gift of one VIP level and takes the player through buying it. A tap on the button asks
 * for confirmation, onOk checks the purchase once more and sends the request, and updateaState
 * announces the contents when the answer is there. Whether the gift is bought is read from the
 * shared GlobelValue and not kept here, so the button, the bought mark and both checks agree.
 */
#include "recharge/vip/gift_panel.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/vip_lookups.h"
#include "protocol/daily_rewards.h"
#include "protocol/requests/tasks.h"
#include "recharge/parts.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace recharge {
namespace {

constexpr int kLinesInColumn = 4, kFirstButtonTag = 520, kQuestionZ = 55;
constexpr Vec kButtonAt{520, 0};
constexpr const char* kBoughtInk = "0x33cc00";

}  // namespace

CVIPGiftShopDialog::CVIPGiftShopDialog(int level, const Node* page) : level_(level), page_(page) {
  const XmlRecord gift = VipLookups::getVipShopGiftByVipLevelConf(level);
  // A level without a configured gift leaves the panel empty, and buyButton_ stays null.
  if (!gift) return;
  price_ = gift.integer64("nowCost");
  contents_ = rewardRows(rewardsOf(gift), Show::Event, Shorten::Never);

  Sprite* frame = picture(this, "UI/a/a554.png", {20, 0});
  frame->setScale(0.9f);
  if (const XmlRecord item = StoreLookups::getItemInfo(gift.child("Reward").integer("value")))
    fittedIcon(frame, "Image/" + item.text("icon"), 76);
  for (int i = 0; i < int(contents_.size()); ++i) {
    textBlock(this, contents_[i].text(), {200 + 170 * (i / kLinesInColumn), 20 - 20 * (i % kLinesInColumn)}, 16,
              {255, 255, 233}, {200, 0, Align::Left});
  }
  label(this, "vippay.text01", {185, 60}, 18, {0, 255, 54});
  buyButton_ = button(addMenuTo(this),
                      {{"c281_1.png", "c281_2.png", "c281_3.png"}, "vippay.text05", kButtonAt, kFirstButtonTag + level},
                      {this, &CVIPGiftShopDialog::menuCallBack});
  // The button and the bought mark share one position, so they are shown under opposite
  // conditions.
  buyButton_->showWhile({this, [this] { return !isBought(); }});
  buyButton_->enableWhile({this, [this] { return level_ <= player::accountVip(); }});
  addPrices(gift.text("originalCost"));
  picture(this, "d1060.png", kButtonAt)->showWhile({this, &CVIPGiftShopDialog::isBought});
}

void CVIPGiftShopDialog::addPrices(const std::string& listPrice) {
  Label* old = labelOf(listPrice, 16);
  // The line is a child of the old price, so it stays across it when layOutRow moves the label.
  picture(old, "UI/a/oneline.png", old->contentSize().centre())->stretchTo({old->width(), 2});
  Node* const parts[] = {spriteOf("d906.png"), old, spriteOf("d1071.png"), spriteOf("d906.png"),
                         labelOf(std::to_string(price_), 16, kGold)};
  for (Node* part : parts) buyButton_->addChild(part);
  layOutRow(parts, {buyButton_->width() / 2, -16});
}

// One bit for each level, and the shift is done before the mask: a result of 5 (binary 101) means
// that levels 0 and 2 are bought and level 1 is not.
bool CVIPGiftShopDialog::isBought() const { return GlobelValue::s_buyVipRewardGift.result >> level_ & 1; }

void CVIPGiftShopDialog::menuCallBack() {
  question(this, {.text = [this] { return gameText("vippay.text07", price_); },
                  .z = zOver(page_, kQuestionZ),
                  .yes = [this](bool on) { onOk(on); }});
}

void CVIPGiftShopDialog::onOk(bool) {
  // Gold and the bought bit may have changed while the question stood open, so both are tested
  // here and not when the button is tapped.
  if (isBought()) return;
  if (player::gold() < price_) return toast("vippay.text04", kToastGreen);
  ask(this, Protocol::Packet_C2S_BuyVipRewardGift::of(level_), &CVIPGiftShopDialog::updateaState, {.every = 1});
}

void CVIPGiftShopDialog::updateaState(float) {
  if (!take<Protocol::Packet_S2C_BuyVipRewardGift>(this) || !isBought()) return;
  toast("vippay.text02", kBoughtInk);
  std::string prefix = gameText("vippay.text03");
  // The exchange empties the prefix after its first use, so the introduction stands only before
  // the first reward.
  for (const RewardRow& row : contents_) toast(std::exchange(prefix, {}) + row.text(), kBoughtInk);
}

}  // namespace recharge
