#include "crossserver/auction/offer_cell.h"

#include "protocol/shop_auction.h"
#include "state/data_utils.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/text_input.h"

namespace crossserver {
namespace {

using Cell = CPariteBusinessDialogListItem;

constexpr int kBiddersVip = 2;
constexpr Colour kPale{255, 255, 188}, kOpen{0, 255, 70}, kShut{233, 56, 55};

std::string priceText(i64 gold) { return std::to_string(gold) + gameText("parite.business.dialogNew.item.text09"); }

}  // namespace

Cell::CPariteBusinessDialogListItem(int offerId, Offer offer, Callback<AuctionBid> bid)
    : offerId_(offerId), offer_(std::move(offer)), bid_(std::move(bid)) {
  Sprite* back = picture(this, "UI/a/a825.png", {});
  addReward(back);
  label(back, "parite.business.dialogNew.item.text01", {114, 111}, 16);
  label(back, "parite.business.dialogNew.item.text02", {114, 79}, 16);
  status_ = label(back, {}, {204, 79}, 16, kOpen);
  priceCaption_ = label(back, "parite.business.dialogNew.item.text03", {114, 47}, 16);
  price_ = label(back, priceText(offer_.cost), {204, 47}, 16, {248, 246, 0});
  notice_ = label(back, {}, {back->width() / 2, 15}, 14, kPale);
  addBidding(back);
  schedule(&Cell::updateTime, 1);
  updateTime(0);
}

void Cell::addReward(Node* back) {
  const auto parts = TextTools::mySplit(offer_.reward, 'x');
  if (parts.size() < 3) return;
  const auto look = CCDataTools::getRewardIconPathAndNameAndCount(config::toInt(parts[0]), config::toInt(parts[1]));
  if (look.size() < 2) return;
  back->add(resources().spriteWithFile(look[0], "d756.png"), {43, 85})->setScale(0.7f);
  rewardName_ = look[1];
  label(back, parts[2], {43, 40}, 16);
  label(back, rewardName_, {204, 111}, 16, kPale);
}

void Cell::addBidding(Node* back) {
  Menu* menu = addMenuTo(back, 1);
  button(
      menu,
      {.looks = "c350", .text = "parite.business.dialogNew.item.text04", .at = {200, 15}, .size = 16, .colour = kWhite},
      {this, &Cell::menuCallBack});
  Node* frame = picture(back, "UI/a/a824_1.png", {80, 17});
  for (Node* part : {static_cast<Node*>(menu), frame}) part->showWhile({this, &Cell::mayBid});
  const Vec middle = frame->contentSize().centre();
  frame->addChild(field_ = make<TextFieldTTFDefaultTest>(20, ""));
  field_->setIsOnlyNum(true);
  field_->place(middle, kCentre, {middle - Vec{70, 15}, Size{140, 30}});
  field_->setTextFieldDetachCallback({this, &Cell::TextFieldDraftNumCallback});
}

bool Cell::mayBid() const {
  const i64 now = player::serverNow();
  return offer_.startTime <= now && now <= offer_.endTime && !CCDataTools::getAuctionSelfInfoById(offerId_);
}

void Cell::updateTime(float) {
  const i64 now = player::serverNow();
  if (now > offer_.endTime) {
    unschedule(&Cell::updateTime);
    showWinner();
  } else if (now < offer_.startTime) {
    showStatus(CCDataUitls::getTimeHourStr(offer_.startTime - now) + gameText("parite.business.dialogNew.item.text12"),
               kShut);
  } else {
    if (const auto* own = CCDataTools::getAuctionSelfInfoById(offerId_))
      notice_->setText(gameText("parite.business.dialogNew.item.text05", own->bid));
    showStatus(CCDataUitls::getTimeHourStr(offer_.endTime - now), kOpen);
  }
}

void Cell::showStatus(const std::string& text, Colour colour) {
  status_->setText(text);
  status_->setColour(colour);
}

void Cell::showWinner() {
  showStatus(gameText("parite.business.dialogNew.item.text08"), kShut);
  const auto* highest = CCDataTools::getAuctionOtherInfoById(offerId_);
  notice_->setText(
      gameText("parite.business.dialogNew.item.text06", highest ? "[" + highest->serverName + "]" + highest->playerName
                                                                : gameText("parite.business.dialogNew.item.text11")));
  priceCaption_->setText(gameText("parite.business.dialogNew.item.text13"));
  price_->setText(priceText(highest ? highest->price : 0));
}

void Cell::TextFieldDraftNumCallback(int number) {
  field_->setText(std::to_string(std::max<i64>(std::min<i64>(number, player::gold() - offer_.cost), 0)));
}

void Cell::menuCallBack() {
  if (player::vip() < kBiddersVip) return toast("parite.business.dialogNew.item.text15");
  if (field_->number() < 1) return toast("parite.business.dialogNew.item.text14");
  bid_({offerId_, field_->number(), offer_.cost, rewardName_});
}

}  // namespace crossserver
