#include "generals/tower_choice/card_list.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/info_card.h"
#include "ui/items/item_popup.h"

namespace generals {
namespace {

constexpr u8 kRecruited = 0, kOwnedAlready = 2;
constexpr Colour kSoulInk{255, 255, 102};
constexpr Vec kPanelsAt{633, 53};
constexpr int kPanelsZ = 100;

constexpr Piece kLayout[] = {
    picture("UI/a/a379.png", {320, 223}, kCentre, 1),
    label("tower.generalChoose.str1", {30, 86}, 18, kCream, kBottomLeft),
    label("tower.generalChoose.str2", {30, 66}, 18, kCream, kBottomLeft),
    label("tower.generalChoose.str3", {30, 46}, 18, kCream, kBottomLeft),
};

// Spends the tower's souls on the next card of the row.
class CCGeneralChooseDialog : public CCDialogBase1 {
 public:
  CCGeneralChooseDialog() {
    addPieces(this, kLayout);
    const Label* caption = label(this, "tower.generalChoose.str5", {390, 86}, 18, kSoulInk, kBottomLeft);
    souls_ = label(this, {}, {390 + caption->width(), 86}, 18, kSoulInk, kBottomLeft);
    auto* row = make<CGenChoScrollPanel>(Callback<>(this, &CCGeneralChooseDialog::showSouls),
                                         Callback<XmlRecord>(this, &CCGeneralChooseDialog::showCard));
    cards_ = add(row, {}, 50)->cards;
    generalPanel_ = add(make<CCGeneralInfoPanel>(false, nullptr), kPanelsAt, kPanelsZ);
    itemPanel_ = add(make<ItemInfoPanel>(), kPanelsAt, kPanelsZ);
    itemPanel_->setIsShopUse(true);
    itemPanel_->setVisible(false);
    // Above the panels, whose corner would hide its caption.
    button(addMenuTo(this, kPanelsZ + 1), {{"c48_1.png", "c48_2.png", "c47_3.png"}, "tower.generalChoose", {650, 58}},
           {this, &CCGeneralChooseDialog::menuChooseCallBack})
        ->enableWhile({this, [this] { return shown_ && shown_ == cards_->nextCard(); }});
  }

  void menuChooseCallBack() {
    const XmlRecord card = cards_->nextCard();
    const auto& progress = GlobelValue::loadTowerRecruitInfo;
    if (progress.souls < card.integer("needSoul")) return toast("tower.generalChoose.notice2");
    if (progress.floorReached < u32(card.integer("preLayerId"))) return toast("tower.generalChoose.notice1");
    ask(this, Protocol::Packet_C2S_RecruitTowerGeneral::of(card.ident()), &CCGeneralChooseDialog::waitRes);
  }

  void waitRes(float) {
    if (!take<Protocol::Packet_S2C_RecruitTowerGeneral>(this)) return;
    const u8 result = GlobelValue::recruitTowerGeneral.result;
    if (result == kOwnedAlready) {
      toast("tower.generalChoose.notice3", kToastGreen);
      cards_->stampLast();
    }
    if (result != kRecruited) return;
    const int price = cards_->nextCard().integer("needSoul");
    cards_->advance();
    if (!cards_->nextCard()) return;
    i64& souls = GlobelValue::loadTowerRecruitInfo.souls;
    souls = souls > price ? souls - price : 0;
    showSouls();
    cards_->openNext();
  }

 private:
  void showSouls() { souls_->setText(std::to_string(GlobelValue::loadTowerRecruitInfo.souls)); }

  void showCard(XmlRecord card) {
    shown_ = card;
    const bool item = CGenChoScrollList::isItemCard(card);
    generalPanel_->setVisible(!item);
    itemPanel_->setVisible(item);
    item ? itemPanel_->showKind(card.integer("eqId"))
         : generalPanel_->updateGeneralInfo(card.integer("generalId"), false, nullptr);
  }

  CGenChoScrollList* cards_;
  CCGeneralInfoPanel* generalPanel_;
  ItemInfoPanel* itemPanel_;
  XmlRecord shown_;
  Label* souls_;
};

const Door kDoor = door<CCGeneralChooseDialog>("CCGeneralChooseDialog");

}  // namespace
}  // namespace generals
