#include "items/equip/exchange_page.h"

#include "protocol/bag.h"
#include "protocol/general.h"
#include "protocol/requests/equipment.h"
#include "state/events.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "ui/generals/equipment_panels.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"

namespace items {
namespace {

constexpr Vec kToastAt{400, 300};
constexpr i64 kPatienceSeconds = 30;

ForPlayer<i64> askedAt;  // outlasts the page, like the pair itself

// The handler swaps by the stored pair, so a second exchange must wait for the first, but not for ever.
bool exchangePending() {
  return (GlobelValue::epGeneralLeft != 0 || GlobelValue::epGeneralRight != 0) && now() - askedAt < kPatienceSeconds;
}

const Door kDoor = door<CCExchangeEp>("CCExchangeEp");

}  // namespace

CCExchangeEp::CCExchangeEp(Callback<> refillOwner)
    : ModalLayer({.back = "UI/a/a148.png", .close = nullptr}), refillOwner_(std::move(refillOwner)) {
  static constexpr Piece kLayout[] = {
      button("c47", "eq.text2", {570, 48}, calls<&CCExchangeEp::menuCloseCallback>),
      button({"c48_1.png", "c48_2.png", "c47_3.png"}, "eq.eqexchange", {445, 48},
             calls<&CCExchangeEp::menuExchangeCallback>),
      label("eq.flag", {280, 48}, 18, kPaleYellow),
  };
  background->setScale(1.1f);
  addPieces(this, kLayout, {.menu = menu});
  withFlags_ = menu->add(make<TickBox>(), {200, 48});
  left_ = addSide({35, 27}, {175, 75});
  right_ = addSide({638, 27}, {420, 75});
  schedule(&CCExchangeEp::loadDatas, 0.1f);
}

CCGeneralsPanel* CCExchangeEp::addSide(Vec listAt, Vec slotsAt) {
  auto* side =
      add(make<CCGeneralsPanel>(listAt, GlobelValue::eqGenerlIndex, em_GeneralType::Equipment, false, false), listAt);
  side->setEqPanel(add(make<MenuLayer>(), slotsAt));
  return side;
}

void CCExchangeEp::loadDatas(float) {
  if (!GlobelValue::isloadGenerals || !GlobelValue::isLoadItems) return;
  unschedule(&CCExchangeEp::loadDatas);
  for (CCGeneralsPanel* side : {left_, right_}) {
    side->updateGenerals(GlobelValue::generalList, false);
    side->setMainGeneral(GlobelValue::allGeneralInfo.mainGeneralId);
  }
}

void CCExchangeEp::menuExchangeCallback() {
  const u32 left = left_->selectGeneralId, right = right_->selectGeneralId;
  if (left == right) return toast("eq.text3", kToastRed, kToastAt);
  if (exchangePending()) return toast("eq.text4", kToastRed, kToastAt);
  if (!Protocol::Packet_C2S_ExchangeItem::of(left, right, withFlags_->ticked()).send()) return;

  askedAt = now();
  GlobelValue::epGeneralLeft = left;
  GlobelValue::epGeneralRight = right;
  GlobelValue::exchangeFlag = withFlags_->ticked();
  awaitAnswers<Protocol::Packet_S2C_ExchangeItem>(this, &CCExchangeEp::waitRes);
}

void CCExchangeEp::waitRes(float) {
  if (!take<Protocol::Packet_S2C_ExchangeItem>(this)) return;
  const bool swapped = GlobelValue::exchangeResult == 0;
  toast(swapped ? "eq.text5" : "eq.errored", kToastRed, kToastAt);
  if (swapped) audio::playEffect(soundFile("Sound/26-Adorn.mp3"));
  CCGeneralsPanel::index_shared = left_->selectIndex;
  left_->RememberGeneralListOffset();
  refillOwner_();
  events::post(events::kOutfitsExchanged);
  removeFromParent();
}

}  // namespace items
