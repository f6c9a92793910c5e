#include "army/formation/binding_view.h"

#include "army/formation/places.h"
#include "protocol/beauties.h"
#include "protocol/requests/family.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "ui/generals/heads.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace army {
namespace {

constexpr int kBackgroundTag = 776, kLinkTag = 555, kOfferTag = 1040, kQuestionZ = 1005;
constexpr int kFreeRows = 3;
constexpr size_t kMostRows = 5;
constexpr int kRowPrices[] = {200, 400};
constexpr float kRowHeight = 95, kHeadInset = 70, kHeadScale = 0.75f, kArmedSeconds = 2;

Vec placeOfRow(int row) { return {-12, -55 - kRowHeight * row}; }

std::optional<int> nextRowPrice() {
  // The count is told after a purchase only; rows of former days show by themselves.
  const i64 more = std::ssize(GlobelValue::s_bosomFriendBindGeneral.binds) - kFreeRows;
  const i64 bought = std::max<i64>({GlobelValue::s_bosomFriendBindGeneralNum.bindNum, more, 0});
  return bought < std::ssize(kRowPrices) ? std::optional(kRowPrices[bought]) : std::nullopt;
}

}  // namespace

BosmFriendFormation::BosmFriendFormation() {
  background_ = picture(this, "UI/a/a827.png", {}, kBottomLeft);
  background_->setTag(kBackgroundTag);
  label(background_, "bosm.friend.formation.list.text05", {background_->width() / 2, 64}, 18, {216, 216, 200});
  watchAnswers<Packet_S2C_BosomFriendBindGeneral>(this, &BosmFriendFormation::watchBindings);
}

void BosmFriendFormation::watchBindings(float) {
  if (take<Packet_S2C_BosomFriendBindGeneral>(this)) updateBosmInfo();
}

void BosmFriendFormation::updateBosmInfo() {
  // A row that he is buying will bring them all.
  if (OpenRequests::shared().isOut({Packet_S2C_BosomFriendBindGeneralNum::kId})) return;
  const Vec place = list_ ? list_->scrolledBy() : Vec{};
  if (list_) list_->removeFromParent();
  list_ = BosmFriendFormationList::create(place);
  background_->addChild(list_);
}

int BosmFriendFormation::rowAt(Vec screenPoint) const {
  return (list_ ? list_->getFormationListSelectTag(screenPoint) : 0) - BosmFriendFormationList::kFirstRowTag;
}

BosmFriendFormationList* BosmFriendFormationList::create(Vec scrolledBy) {
  auto* view = make<BosmFriendFormationList>();
  view->setInitInfo(true, scrolledBy, {7, 81}, {503, 315}, kVertical);  // on the page
  view->InitUi();
  return view;
}

void BosmFriendFormationList::OnInit(float& extent, bool&) {
  Menu* menu = addMenuTo<MyMenu>(m_pContentNode);
  for (const BosomFriendBind& bind : GlobelValue::s_bosomFriendBindGeneral.binds) {
    if (rows_.size() < kMostRows) addRow(menu, bind);
  }
  extent = kRowHeight * (rows_.size() + nextRowPrice().has_value());
  if (nextRowPrice()) addOffer();
}

void BosmFriendFormationList::addRow(Menu* menu, const BosomFriendBind& bind) {
  const int index = rows_.size();
  MenuItem* row = button(menu, {.looks = "UI/a/a828_1.png", .at = placeOfRow(index), .tag = kFirstRowTag + index},
                         {this, &BosmFriendFormationList::menuTagCallback});
  row->setAnchor(kBottomLeft);
  rows_.push_back(row);
  const Vec hers{kHeadInset, row->height() / 2}, his{row->width() - kHeadInset, row->height() / 2};
  for (Vec at : {hers, his}) picture(row, "UI/a/a659.png", at, kCentre, 1);
  row->add(spriteOf("UI/a/a591.png"), row->contentSize().centre(), 1, kLinkTag);
  if (!beautyPicture(bind.beautyId).empty()) row->add(createBeautyHeadpg(bind.beautyId), hers, 2)->setScale(kHeadScale);
  if (bind.generalId != 0) row->add(generalHead(bind.generalId, {.mark = 0, .name = false, .asOwned = false}), his, 2);
}

void BosmFriendFormationList::addOffer() {
  Sprite* offer = picture(m_pContentNode, "UI/a/a828_2.png", placeOfRow(rows_.size()), kBottomLeft);
  const Vec slot{kHeadInset, offer->height() / 2};
  picture(offer, "UI/a/a659.png", slot);
  button(addMenuTo<MyMenu>(offer), {.looks = "c354.png", .at = slot, .tag = kOfferTag}, getHandler());
  label(offer, "bosm.friend.formation.list.text01", offer->contentSize().centre(), 20, {251, 251, 142});
}

int BosmFriendFormationList::getFormationListSelectTag(Vec screenPoint) const {
  if (!viewRect().contains(screenPoint)) return 0;
  const auto hit =
      std::find_if(rows_.rbegin(), rows_.rend(), [&](MenuItem* row) { return row->containsWorldPoint(screenPoint); });
  return hit != rows_.rend() ? (*hit)->tag() : 0;
}

void BosmFriendFormationList::OnClick(int tag) {
  if (tag != kOfferTag || !nextRowPrice()) return;
  question(this, {.text = [] { return gameText("bosm.friend.formation.list.text03", nextRowPrice().value_or(0)); },
                  .z = kQuestionZ,
                  .yes = [this](bool ticked) { onOk(ticked); }});
}

void BosmFriendFormationList::onOk(bool) {
  const auto price = nextRowPrice();
  if (!price) return;
  if (player::gold() < *price) return toast("horse.error.text01");
  ask(this, Packet_C2S_BosomFriendBindNumAdd(), &BosmFriendFormationList::updateCMD);
}

void BosmFriendFormationList::updateCMD(float) {
  if (take<Packet_S2C_BosomFriendBindGeneralNum>(this)) Packet_C2S_BosomFriendBindNumInfo().send();
}

void BosmFriendFormationList::menuTagCallback(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag(), row = tag - kFirstRowTag;
  const auto& binds = GlobelValue::s_bosomFriendBindGeneral.binds;
  if (!isInRect() || row >= std::ssize(binds) || binds[row].generalId == 0) return;
  logDebug("tag==%d", tag);
  const bool second = row == armedRow_;
  update2S(0);
  if (second) {
    Packet_C2S_BosomFriendBindGeneral::of(0, 0, row).send();
  } else {
    armedRow_ = row;
    toast("bosm.friend.formation.list.text07");
    schedule(&BosmFriendFormationList::update2S, kArmedSeconds);
  }
  for (MenuItem* each : rows_) each->childByTag(kLinkTag)->setScale(each == sender ? 1.25f : 1);
}

void BosmFriendFormationList::update2S(float) {
  unschedule(&BosmFriendFormationList::update2S);
  armedRow_ = kNone;
}

}  // namespace army
