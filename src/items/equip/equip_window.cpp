#include "items/equip/exchange_page.h"
#include "items/equip/flag_filter.h"
#include "items/icon_drag.h"
#include "protocol/bag.h"
#include "protocol/general.h"
#include "protocol/item.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "state/bag.h"
#include "state/events.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/equipment_panels.h"
#include "ui/generals/generals_panel.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"

using namespace Protocol;

namespace items {
namespace {

constexpr u32 kEverything = ~u32{0};
constexpr int kMenuZ = 100, kExchangeZ = 55;
constexpr float kButtonPoll = 0.1f, kDoubleTapSeconds = 0.3f;
constexpr Colour kDoneGreen{51, 204, 0};
constexpr Rect kSlotArea{301, 59, 208, 377};
constexpr DragRule kFromList{.start = 16, .giveUp = 16, .scale = 1};
constexpr DragRule kFromSlot{.start = 16, .anyDirection = true, .scale = 1};

enum ButtonTag { kTakeOff = 1, kTakeOffAll, kExchange, kEquip, kAll, kSameKind, kFlagFilter };

// By the answer's result.
constexpr struct {
  const char* key;
  bool done;
} kOutcomes[] = {
    {"eq.eqsuc", true}, {"eq.eqfailed", false}, {"eq.uneqsuc", true}, {"eq.uneqfailed", false}, {"eq.errored", false}};

// Where the player puts equipment on his generals and takes it off.
class CCEquipmentDialog : public CCDialogBase1 {
 public:
  CCEquipmentDialog() {
    addPanels();
    addButtons();
    textBlock(this, "eq.text1", {405, 76}, 15, kDoneGreen, {150, 40});
    sound_.preload();
    notifications::observe(events::kPieceCast, {this, &CCEquipmentDialog::showRemade});

    CCProgress::openProgress();
    if (!GlobelValue::isloadGenerals) Packet_C2S_AllGeneralInfo().send();
    if (!GlobelValue::isLoadItems) Packet_C2S_EquipmentLoadAll().send();
    schedule(&CCEquipmentDialog::loadGenerals);
    schedule(&CCEquipmentDialog::loadItems);
  }

  void loadGenerals(float) {
    if (!GlobelValue::isloadGenerals || !GlobelValue::isLoadItems || !GlobelValue::isloadFormationInfo) return;
    unschedule(&CCEquipmentDialog::loadGenerals);
    generals_->updateGenerals(GlobelValue::generalList, false);
    generals_->setMainGeneral(GlobelValue::allGeneralInfo.mainGeneralId);
    schedule(&CCEquipmentDialog::checkItemStatus, 0.1f);
    CCProgress::closeProgress();
    generals_->updateExWeaponStar();
  }

  void loadItems(float) {
    if (!GlobelValue::isLoadItems) return;
    unschedule(&CCEquipmentDialog::loadItems);
    listKind(0);
  }

  void checkItemStatus(float) {
    popup_->checkItemStatus(general());
    generals_->setGeneralEqNumIconStatus(general());
  }

  void menuCallback(Object* sender) {
    const AskOpt unguarded{.every = kButtonPoll};
    switch (static_cast<Node*>(sender)->tag()) {
      case kTakeOff: return takeOff(places_->selectItemId, unguarded);
      case kTakeOffAll: return takeOff(kEverything, unguarded);
      case kExchange: return openExchange();
      case kEquip: return putOn(list_->selectItemId, unguarded);
      case kAll: return listKind(0);
      case kSameKind: return listKind(chosenKind());
      case kFlagFilter: return filter_->setVisible(!filter_->visible());
    }
  }

  void waitRes(float) {
    if (!take<Packet_S2C_ItemChangeRes>(this)) return;
    showItems();
    if (GlobelValue::eqChangeRes >= std::size(kOutcomes)) return;
    const auto [key, done] = kOutcomes[GlobelValue::eqChangeRes];
    showError(key, done ? kDoneGreen : kRed);
    if (done) sound_.play();
  }

  void showError(const char* key, Colour colour) {
    if (message_) message_->removeFromParent();
    message_ = label(this, key, {320, 420}, 24, colour, kCentre, kMenuZ + 1);
    message_->runAction(act::sequence({act::fadeOut(3), act::remove()}));
  }

  void orderRefresh() {
    list_->beginAnew();
    list_->updateItemList(filter_->flags(), ItemType::kBattleFlag);
  }

  bool onTouchBegan(const Touch& touch) override {
    GlobelValue::eqGenerlIndex = generals_->selectIndex;
    fromList_ = list_->touchRect().contains(touch.location);
    touchedUid_ = std::max(fromList_ ? list_->getOnSelectItem() : places_->getOnSelectItem(), 0);
    drag_.arm(touch, itemPicture(kindOfItem(touchedUid_)), fromList_ ? kFromList : kFromSlot);
    return true;
  }

  void onTouchMoved(const Touch& touch) override {
    if (drag_.follow(touch) && fromList_) list_->setIsInRect(false);
  }

  void onTouchEnded(const Touch& touch) override {
    if (const auto at = drag_.drop(touch)) {
      if (kSlotArea.contains(*at) == fromList_) moveTouchedPiece();
    } else if (!GameMenu::isDrag(touch.start, touch.location)) {
      countTap();
    }
  }

  void onTouchCancelled(const Touch&) override { drag_.cancel(); }

  void doubleClick(float) {
    unschedule(&CCEquipmentDialog::doubleClick);
    tappedUid_ = 0;
  }

  void onLeave() override {
    GlobelValue::eqGenerlIndex = generals_->selectIndex;
    CCDialogBase1::onLeave();
  }

 private:
  void addPanels() {
    constexpr Vec kGeneralsAt{12, 11}, kListAt{510, 59};
    generals_ =
        add(make<CCGeneralsPanel>(kGeneralsAt, GlobelValue::eqGenerlIndex, em_GeneralType::Equipment, true, true),
            kGeneralsAt);
    popup_ = add(make<ItemInfoPanel>(), {143, 59}, 1);
    places_ = add(make<MenuLayer>(), kSlotArea.origin());
    list_ = add(make<EqItemScroll1>(kListAt, 0), kListAt);
    places_->setItemInfoPanel(popup_);
    list_->setItemInfoPanel(popup_);
    places_->setItemScrollPanel(list_);
    places_->placeChosen = {this, [this] { listedKind_ = places_->selectType; }};
    places_->piecesFor = [this](int type) { return piecesOf(type); };
    generals_->setEqPanel(places_);
  }

  void addButtons() {
    using Self = CCEquipmentDialog;
    constexpr Looks kPlain{"c47_1.png", "c47_2.png", "c47_3.png"}, kSwitch{"c49_2.png", "c49_1.png", "c49_1.png"};
    static constexpr Piece kButtons[] = {
        button(kPlain, "eq.uneqitem", {220, 33}).tagged(kTakeOff).enabledWhile(asks<&Self::hasChosenWorn>),
        button(kPlain, "eq.uneqall", {360, 33}).tagged(kTakeOffAll).enabledWhile(asks<&Self::isDressed>),
        button("c47", "eq.eqexchange", {510, 33}).tagged(kExchange),
        button({"c48_1.png", "c48_2.png", "c47_3.png"}, "eq.eqitem", {660, 33})
            .tagged(kEquip)
            .enabledWhile(asks<&Self::hasChosenSpare>),
        button(kSwitch, "eq.alleqitem", {565, 417}).tagged(kAll).enabledWhile(asks<&Self::listsOneKind>),
        button(kSwitch, "eq.sametypeeqitem", {672, 417}).tagged(kSameKind).enabledWhile(asks<&Self::listsAll>),
        button("c456", "", {750, 33}).tagged(kFlagFilter).shownWhile(asks<&Self::listsFlags>),
    };
    Menu* buttons = addPieces(this, kButtons, {.menu = addMenuTo(this, kMenuZ), .byTag = {this, &Self::menuCallback}});
    filter_ = buttons->childByTag(kFlagFilter)
                  ->add(make<FlagFilter>(Callback<>(this, &CCEquipmentDialog::orderRefresh)), {71, 55});
  }

  u32 general() const { return generals_->selectGeneralId; }
  bool hasChosenWorn() const { return bag::findItem(places_->selectItemId); }
  bool hasChosenSpare() const { return bag::findItem(list_->selectItemId); }
  bool isDressed() const { return places_->isDressed(); }
  bool listsAll() const { return listedKind_ == 0; }
  bool listsOneKind() const { return listedKind_ != 0; }
  bool listsFlags() const { return listedKind_ == ItemType::kBattleFlag; }

  // That of the chosen place, or of the piece chosen in the list.
  int chosenKind() const {
    return places_->selectType != 0 ? places_->selectType : kindOfItem(list_->selectItemId).integer("type");
  }

  void showItems() {
    places_->updateGeneralItems(general());
    listKind(listedKind_);
  }

  // The card stays with the worn piece that he has had cast or enchanted.
  void showRemade() {
    const bool worn = places_->selectItemId != 0 && popup_->itemId == places_->selectItemId;
    const int place = places_->selectType;
    showItems();
    if (worn) places_->choosePlace(place);
    if (!bag::findItem(popup_->itemId)) popup_->updateInfos(0);
  }

  // 0 for all equipment.
  void listKind(int type) {
    listedKind_ = type;
    list_->updateItemList(type == 0 ? GlobelValue::getEqItems() : piecesOf(type), type);
  }

  std::vector<ItemData*> piecesOf(int type) const {
    return type == ItemType::kBattleFlag ? filter_->flags() : GlobelValue::getEqItemsSameType(type);
  }

  void countTap() {
    const bool second = touchedUid_ != 0 && touchedUid_ == tappedUid_;
    doubleClick(0);
    if (second) return moveTouchedPiece();
    tappedUid_ = touchedUid_;
    schedule(&CCEquipmentDialog::doubleClick, kDoubleTapSeconds);
  }

  void moveTouchedPiece() { fromList_ ? putOn(touchedUid_, {.busy = &busy_}) : takeOff(touchedUid_, {.busy = &busy_}); }

  void putOn(u32 uid, AskOpt how) {
    if (kindOfItem(uid).integer("needLevel") > player::cityLevel()) return showError("eq.error1", kRed);
    if (bag::findItem(uid)) change(Packet_C2S_EquipItem::of(general(), uid), how);
  }

  void takeOff(u32 uid, AskOpt how) {
    if (uid == kEverything || bag::findItem(uid)) change(Packet_C2S_UnEquitItem::of(general(), uid), how);
  }

  void change(const Packet& request, AskOpt how) {
    if (!roster::findGeneral(general()) || (how.busy && busy_)) return;
    ask<Packet_S2C_ItemChangeRes>(this, request, &CCEquipmentDialog::waitRes, how);
  }

  void openExchange() {
    generals_->RememberGeneralListOffset();
    const Callback<> refill{this, [this] { generals_->updateGenerals(GlobelValue::generalList, true); }};
    showOnScene(make<CCExchangeEp>(refill), kExchangeZ);
  }

  CCGeneralsPanel* generals_;
  ItemInfoPanel* popup_;
  MenuLayer* places_;
  EqItemScroll1* list_;
  FlagFilter* filter_;
  Weak<Label> message_;
  ScreenSound sound_{"Sound/26-Adorn.mp3"};

  IconDrag drag_{this};
  u32 touchedUid_ = 0, tappedUid_ = 0;
  int listedKind_ = 0;
  bool fromList_ = false;
  bool busy_ = false;  // until the answer: pieces are dropped, and only buttons are held back
};

const Door kDoor = door<CCEquipmentDialog>("CCEquipmentDialog");

}  // namespace
}  // namespace items
