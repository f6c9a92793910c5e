#include "generals/tower_choice/card_list.h"

#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/list.h"

namespace generals {
namespace {

constexpr int kDecorationTag = 123, kStampTag = 124, kPriceTag = 125, kItemCardGeneral = 1;
constexpr Size kViewSize{570, 500};
constexpr float kCardStep = 120;

void stamp(Node* card) {
  if (!card || card->childByTag(kStampTag)) return;
  card->child<Sprite>(kDecorationTag)->setFrameNamed("d736.png");
  card->add(spriteOf("d739.png"), {card->width() - 20, 180}, 2, kStampTag);
}

}  // namespace

CGenChoScrollList::CGenChoScrollList(Callback<> loaded, Callback<XmlRecord> shown)
    : CCScrollViewFix(kViewSize), loaded_(std::move(loaded)), shown_(std::move(shown)) {
  cards_ = CCDataTools::getGeneralCardItems().whereIf([](XmlRecord card) {
    const int country = card.integer("countryId");
    return country == 0 || country == player::country();
  });
  setDirection(kHorizontal);
  menu_ = listMenu(container());
  marker_ = picture(this, "d738.png", {-1000, -1000}, kTopLeft, 1000);
  ask(this, Protocol::Packet_C2S_LoadTowerRecruitInfo(), &CGenChoScrollList::waitRes);
}

bool CGenChoScrollList::isItemCard(XmlRecord card) {
  return card.integer("generalId") == kItemCardGeneral && card.integer("eqId") > 0;
}

void CGenChoScrollList::waitRes(float) {
  if (!take<Protocol::Packet_S2C_LoadTowerRecruitInfo>(this)) return;
  for (int i = 0; i < cards_.count(); ++i) {
    if (u32(cards_[i].ident()) == GlobelValue::loadTowerRecruitInfo.lastCardId) next_ = i + 1;
  }
  setContentSize({std::max(kCardStep * cards_.count(), kViewSize.width), kViewSize.height});
  setContentOffset({});
  for (int i = 0; i < cards_.count(); ++i) addCard(i);
  openNext();
  loaded_();
  menuTtemCallBack(menu_->childByTag(next_));
}

void CGenChoScrollList::addCard(int index) {
  const XmlRecord row = cards_[index];
  MenuItem* card = button(menu_,
                          {.looks = index >= next_ ? "d735.png" : "d734.png",
                           .at = {55 + kCardStep * index, 138},
                           .tag = index,
                           .z = index},
                          {this, &CGenChoScrollList::menuTtemCallBack});
  const float middle = card->width() / 2;
  card->add(spriteOf("d737.png"), {middle, 50}, 1, kDecorationTag);
  if (index < next_) stamp(card);

  const bool item = isItemCard(row);
  const XmlRecord prize =
      item ? CCDataTools::getItemInfo(row.integer("eqId")) : CCDataTools::getGeneralInfo(row.integer("generalId"));
  card->add(iconOf(prize ? "Image/" + prize.text("icon") : ""), {middle, 145}, 1)->setScale(0.9f);
  label(card, prize.text("name"), {middle, 80}, item ? 16 : 18, qualityColour(prize.integer("qualityType")));
  label(card, row.text("needSoul") + gameText("tower.generalChoose.soul"), {middle, 50}, 18)->setTag(kPriceTag);
  label(card, gameText("tower.str1") + row.text("preLayerId") + gameText("tower.str2"), {middle, 18}, 18);
}

void CGenChoScrollList::menuTtemCallBack(Object* sender) {
  const auto* card = static_cast<Node*>(sender);
  if (!card) return;
  marker_->setPosition(card->position() - Vec{63, 113});
  shown_(cards_[card->tag()]);
}

void CGenChoScrollList::advance() {
  ++next_;
  if (!nextCard()) return;
  stampLast();
  menuTtemCallBack(menu_->childByTag(next_));
}

void CGenChoScrollList::openNext() {
  auto* card = menu_->child<SpriteItem>(next_);
  if (!card) return;
  setContentOffset(restingOffset({kViewSize.width / 2 - card->position().x, 0}));
  card->setNormalImage(spriteOf("d734.png"));
  const bool tooDear = GlobelValue::loadTowerRecruitInfo.souls < nextCard().integer("needSoul");
  card->child<Label>(kPriceTag)->setColour(tooDear ? kRed : kWhite);
}

void CGenChoScrollList::stampLast() {
  if (next_ > 0) stamp(menu_->childByTag(next_ - 1));
}

}  // namespace generals
