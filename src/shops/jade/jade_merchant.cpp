#include "shops/jade/jade_merchant.h"

#include "protocol/bag.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/shops.h"
#include "protocol/training.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/figures.h"

using namespace Protocol;

namespace shops {
namespace {

constexpr u32 kCountsAnswer = Packet_S2C_ShowJadesNum::kId, kRateAnswer = Packet_S2C_ExchangeJadeInfo::kId,
              kConvertedAnswer = Packet_S2C_ExchangeJadeOrange::kId;
constexpr int kPurpleCost = 15, kOrangeCost = 16, kMostGoods = 5;
constexpr float kPoll = 0.1f;
constexpr Vec kNoticeAt{360, 200};

bool costsPurple(XmlRecord item) { return item.integer("costType") == kPurpleCost; }

TextNode* addNumber(Node* parent, Vec at) {
  auto* number = figureLabel(parent, "0", at, kLabelZ);
  number->setAnchor(kLeft);
  return number;
}

}  // namespace

JadeMerchant::JadeMerchant(const Stall& stall) : ModalLayer({.back = stall.back}), stall_(stall) {
  picture(this, "UI/a/a381.png", {10, 12}, kBottomLeft);
  picture(this, stall.figure, {83, 222});
  Sprite* speech = picture(this, "UI/a/a131.png", {385, stall.speechY});
  textBlock(speech, stall.speech, speech->contentSize().centre(), 18, kWhite, {speech->width() - 20});
  addJadeRows();
  panel_ = addItemPanel(this, {stall.panelX, 25});
  goods_ = addMenuTo<MyMenu>(this, 2);
  button(menu, {"c48", "superbusiness.exchange", {515, 55}, stall.buyTag, 17}, {this, &JadeMerchant::menuBuyCallback});
  button(menu, {"c48", "superbusiness.exchangegoods3", {190, 55}, stall.convertTag, 17},
         {this, [this] { showOnScene(make<CCPurpleToOrangeDialog>(this), stall_.conversionZ); }});
  ask(this, Packet_C2S_Show_jades_num(), {kCountsAnswer, kRateAnswer}, &JadeMerchant::waitRes, {.every = kPoll});
}

void JadeMerchant::addJadeRows() {
  static constexpr Piece kLayout[] = {
      label("superbusiness.requirement", {210, 76}, 17).anchored(kBottom),
      picture("UI/a/a129.png", {350, 76}),
      picture("d753_1.png", {282, 76}),
      picture("d754_1.png", {362, 76}),
      picture("d753_2.png", {255, 43}),
      picture("d754_2.png", {255, 18}),
  };
  addPieces(this, kLayout);
  purplePrice_ = addNumber(this, {296, 76});
  orangePrice_ = addNumber(this, {376, 76});
  const auto addCount = [this](const char* caption, float y) {
    return addNumber(this, {label(this, caption, {270, y}, 18, kWhite, kLeft)->boundingBox().right() + 6, y});
  };
  purpleCount_ = addCount("superbusiness.purple", 41);
  orangeCount_ = addCount("superbusiness.orange", 18);
}

void JadeMerchant::showGoods(const std::vector<Good>& goods) {
  goods_->removeAllChildren();
  chosen_ = {};
  panel_->setVisible(!goods.empty());
  for (int i = 0; i < std::min<int>(goods.size(), kMostGoods); ++i) {
    auto* item = goods_->add(make<SpriteItem>(iconOf(goods[i].picture)), {125 + 90 * i, 140}, 0, i);
    item->setAnchor(kBottomLeft);
    item->setScale(0.65f);
    item->setCallback({this, [this, item, id = goods[i].itemId] { menuItemSelectedCallback(item, id); }});
    if (i == 0) item->activate();
  }
}

void JadeMerchant::menuItemSelectedCallback(Node* button, int itemId) {
  if (highlight_) highlight_->removeFromParent();
  highlight_ = picture(button, "d750.png", button->contentSize().centre(), kCentre, 1);
  highlight_->setScale(1.8f);
  chosen_ = CCDataTools::getItemInfo(itemId);
  panel_->updateLocalInfos(itemId);
  purplePrice_->setText(costsPurple(chosen_) ? chosen_.text("cost") : "0");
  orangePrice_->setText(costsPurple(chosen_) ? "0" : chosen_.textOr("cost", "0"));
}

void JadeMerchant::menuBuyCallback() {
  if (!chosen_) return;
  const auto refuse = [](const char* key) { toast(key, kToastRed, kNoticeAt); };
  const int cost = chosen_.integer("cost");
  if (bagIsFull()) return refuse("superbusiness.fullwarehouse");
  if (costsPurple(chosen_) && GlobelValue::clientPurpleNum < cost) return refuse("superbusiness.purplelack");
  if (chosen_.integer("costType") == kOrangeCost && GlobelValue::clientOrangeNum < cost)
    return refuse("superbusiness.orangelack");
  wanted_ = chosen_;
  const char* jade = costsPurple(wanted_) ? "superbusiness.exchangegoods1" : "superbusiness.exchangegoods2";
  question(this, {.text = gameText("superbusiness.exchangegoods") + wanted_.text("cost") + gameText(jade) + "[" +
                          wanted_.text("name") + "]" + stall_.questionEnd,
                  .form = stall_.questionForm,
                  .z = stall_.questionZ,
                  .yes = [this](bool ticked) { onOk(ticked); }});
}

void JadeMerchant::onOk(bool) {
  ask(this, Packet_C2S_BuyEquipment::of(wanted_.ident()), {kItemBoughtAnswer, kCountsAnswer},
      &JadeMerchant::waitMenuRes, {.every = kPoll});
  Packet_C2S_Show_jades_num().send();
}

void JadeMerchant::onExchangeOrangeOK(int count) {
  ask(this, Packet_C2S_ExchangeJadeOrange::of(count), {kCountsAnswer, kConvertedAnswer},
      &JadeMerchant::waitExchangeOrangeRes, {.every = kPoll});
}

void JadeMerchant::waitRes(float) {
  if (take(this, {kCountsAnswer, kRateAnswer})) showCounts();
}

void JadeMerchant::waitMenuRes(float) {
  if (!take(this, {kItemBoughtAnswer, kCountsAnswer})) return;
  showCounts();
  if (GlobelValue::buyEquipment.result != 0) return;
  CCNoticeLayer::sharedNoticeLayer()->showRoundMsg(
      "superbusiness.showsuccess", "superbusiness.showsuccess1", "[" + wanted_.text("name") + "]", "0x33cc00",
      CCDataTools::getQualityColor(wanted_.integer("qualityType")), kNoticeAt.x, kNoticeAt.y);
}

void JadeMerchant::waitExchangeOrangeRes(float) {
  if (!take(this, {kCountsAnswer, kConvertedAnswer})) return;
  showCounts();
  CCNoticeLayer::sharedNoticeLayer()->showExchangeOrangeMsg(
      gameText("superbusiness.get"),
      gameText("superbusiness.exchangecount") + std::to_string(GlobelValue::s_jadeOrange.goldcost), "0x94cc8b",
      "0xd2c291", kNoticeAt.x, kNoticeAt.y);
}

void JadeMerchant::showCounts() {
  purpleCount_->setText(std::to_string(GlobelValue::clientPurpleNum));
  orangeCount_->setText(std::to_string(GlobelValue::clientOrangeNum));
}

}  // namespace shops
