#include "engine/notifications.h"
#include "items/icon_drag.h"
#include "items/utensils/utensil_list.h"
#include "protocol/character.h"
#include "protocol/requests/equipment.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/items/piece_detail.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace items {
namespace {

constexpr u32 kPutInAnswer = Packet_S2C_CompositePutInItem::kId, kTakeOutAnswer = Packet_S2C_CompositeTakeOutItem::kId,
              kUseAnswer = Packet_S2C_EquipGFItem::kId, kTakeOffAnswer = Packet_S2C_UnEquipGFItem::kId;
constexpr int kWearTab = 10, kComposeTab = 11, kIconTag = 10;
constexpr int kMenuZ = 20, kEffectZ = 30, kToastZ = 50;
constexpr const char* kDoneGreen = "0x33cc00";
constexpr Rect kListArea{10, 10, 343, 423};
constexpr float kSlotReach = 37, kIconScale = 0.7f;
constexpr DragRule kDrag;

// In the order of the lord's five keys: two to compose, then three that he wears.
constexpr Vec kSlotAt[] = {{425, 230}, {563, 230}, {492, 300}, {425, 190}, {563, 190}};
constexpr int kSlots = std::size(kSlotAt), kFirstWorn = 2, kNoSlot = -1;

u32& uidIn(int slot) { return GlobelValue::charInfo.utensilIds[slot]; }
int tabOf(int slot) { return slot < kFirstWorn ? kComposeTab : kWearTab; }

// Only two of a kind can be composed.
bool mayCompose(u32 uid, int slot) {
  if (uidIn(1 - slot) == 0) return true;
  return kindOfItem(uid) == kindOfItem(uidIn(uidIn(slot) == 0 ? 1 - slot : 0));
}

// What a slot holds once the server agrees. The answers name neither slot nor utensil.
struct Move {
  int slot = kNoSlot;
  u32 uid = 0;
};
ForPlayer<Move> ordered;

void finishOrder(u8 result) {
  const auto [slot, uid] = std::exchange<Move>(ordered, {});
  if (result != 0 || slot == kNoSlot) return;
  const bool wasEmpty = std::exchange(uidIn(slot), uid) == 0;
  auto& used = GlobelValue::charInfo.bagUsed;
  if (uid == 0) {
    ++used;
  } else if (wasEmpty && used > 0) {
    --used;
  }
}

// The window may be closed when the answer comes.
[[maybe_unused]] const bool kFollowsTheOrders = [] {
  const auto follow = [](u32 answer, auto result) {
    notifications::observe(std::to_string(answer),
                           Callback<Object*>::unowned([result](Object*) { finishOrder(result()); }));
  };
  follow(kUseAnswer, [] { return GlobelValue::equipGFItem.result; });
  follow(kTakeOffAnswer, [] { return GlobelValue::unEquipGFItem.result; });
  follow(kPutInAnswer, [] { return GlobelValue::compositePutInItem.result; });
  follow(kTakeOutAnswer, [] { return GlobelValue::compositeTakeOutItem.result; });
  return true;
}();

// The lord's own three utensils, and the bench on which two of a kind become a better one.
class CCGenralFightEq : public CCDialogBase1, public OnOk {
 public:
  CCGenralFightEq() {
    sheets_.load("Image/UtensilsEffect.plist");
    adornSound_.preload();
    composeSound_.preload();
    list_ = make<UtensilsScroll>(kListArea.origin());
    addChild(list_, 1);
    popup_ = add(make<ItemInfoPanel>(), {633, 57}, 2);
    list_->setItemInfoPanel(popup_);
    toasts_ = add(make<CCNoticeLayer>(), {}, kToastZ);
    addPages();

    if (!GlobelValue::isLoadItems) Packet_C2S_EquipmentLoadAll().send();
    schedule(&CCGenralFightEq::loadItems);
    for (u32 answer : {kUseAnswer, kTakeOffAnswer, kPutInAnswer, kTakeOutAnswer})
      notifications::observe(std::to_string(answer), {this, &CCGenralFightEq::refill});
  }

  void loadItems(float) {
    if (!GlobelValue::isLoadItems) return;
    unschedule(&CCGenralFightEq::loadItems);
    refill();
    CCProgress::closeProgress();
  }

  void menuTitleCallBack(Object* tab) {
    currentTab_ = tagOf(tab);
    chosenSlot_ = kNoSlot;
  }

  void waitEqRes(float) { finishMove(kUseAnswer, GlobelValue::equipGFItem.result); }
  void waitUniRes(float) { finishMove(kTakeOffAnswer, GlobelValue::unEquipGFItem.result); }
  void waitPutRes(float) { finishMove(kPutInAnswer, GlobelValue::compositePutInItem.result); }
  void waitBackRes(float) { finishMove(kTakeOutAnswer, GlobelValue::compositeTakeOutItem.result); }

  void waitComposeRes(float) {
    if (!take<Packet_S2C_CompositeItem>(this)) return;
    if (GlobelValue::compositeItem.result != 0) return say("eq.utensils.notice3");
    showSlots();
    popup_->updateInfos(uidIn(0));
    playOnce(this, {"JQHC_%02d.png", 10, 1.5f}, {494, 230}, kEffectZ);
    composeSound_.play();
  }

  using OnOk::onOk;
  void onOk(bool) override {
    GlobelValue::g_oneKeyCompositeItemMsg.clear();
    ask(this, Packet_C2S_OneKeyCompositeItem(), &CCGenralFightEq::waitAutoUse);
  }

  void waitAutoUse(float) {
    if (take<Packet_S2C_UpdateOneKeyCompositeItem>(this)) refill();
  }

  bool onTouchBegan(const Touch& touch) override {
    const Vec at = fromWorld(touch.location);
    source_ = slotAt(at);
    draggedUid_ = source_ != kNoSlot ? uidIn(source_) : kListArea.contains(at) ? list_->getSelectMenulId() : 0;
    drag_.arm(touch, itemPicture(kindOfItem(draggedUid_)), kDrag);
    return true;
  }

  void onTouchMoved(const Touch& touch) override {
    const auto at = drag_.follow(touch);
    if (at && source_ == kNoSlot) drag_.icon()->setScale(slotAt(*at) != kNoSlot ? kIconScale : kDrag.scale);
  }

  void onTouchEnded(const Touch& touch) override {
    const auto at = drag_.drop(touch);
    if (at) source_ == kNoSlot ? putInto(slotAt(*at), draggedUid_) : takeFrom(source_);
  }

  void onTouchCancelled(const Touch&) override { drag_.cancel(); }

 private:
  void addPages() {
    using Self = CCGenralFightEq;
    constexpr Looks kPlain{"c47_1.png", "c47_2.png", "c47_3.png"}, kMain{"c48_1.png", "c48_2.png", "c47_3.png"};
    constexpr Colour kHint{115, 151, 148};
    static constexpr Piece kGround[] = {
        picture("UI/a/a110.png", {493, 228}, kCentre, 3),
        picture("d732.png", {493, 100}, kCentre, 3),
    };
    static constexpr Piece kWearing[] = {
        picture("d731.png", {493, 228}),
        label("eq.utensils.notice", {493, 100}, 20, kHint).boxed(260, 50),
        button(kPlain, "eq.uneqitem", {430, 61}, calls<&Self::onTakeOut>)
            .font(22)
            .anchored(kTopLeft)
            .enabledWhile(asks<&Self::mayTakeOut>),
        button(kPlain, "eq.auto.use", {550, 61}, calls<&Self::onComposeAll>).anchored(kTopLeft),
        button(kMain, "eq.use", {675, 61}, calls<&Self::onPutIn>)
            .font(22)
            .anchored(kTopLeft)
            .enabledWhile(asks<&Self::mayPutIn>),
    };
    static constexpr Piece kComposing[] = {
        picture("d733.png", {493, 228}),
        label("eq.utensils.notice1", {493, 100}, 20, kHint).boxed(260, 50),
        button(kMain, "eq.compose", {370, 61}, calls<&Self::onCompose>)
            .font(22)
            .anchored(kTopLeft)
            .enabledWhile(asks<&Self::hasPair>),
        button(kPlain, "eq.back", {500, 61}, calls<&Self::onTakeOut>)
            .font(22)
            .anchored(kTopLeft)
            .enabledWhile(asks<&Self::mayTakeOut>),
        button(kMain, "eq.utensils.put", {655, 61}, calls<&Self::onPutIn>)
            .font(22)
            .anchored(kTopLeft)
            .enabledWhile(asks<&Self::mayPutIn>),
    };
    addPieces(this, kGround);
    addPage(kWearTab, "eq.eqitem", {350, 440}, kWearing);
    addPage(kComposeTab, "eq.compose", {457, 440}, kComposing);
    frame_ = picture(this, "d473.png", {}, kCentre, kMenuZ + 1);
    frame_->showWhile({this, [this] { return chosenSlot_ != kNoSlot; }});
  }

  void addPage(int tab, const char* title, Vec tabAt, std::span<const Piece> pieces) {
    MenuItem* toPage = button(menu, {{"c200_1.png", "c200_2.png", "c200_2.png"}, title, tabAt, tab},
                              {this, &CCGenralFightEq::menuTitleCallBack});
    toPage->setAnchor(kTopLeft);
    toPage->enableWhile({this, [this, tab] { return currentTab_ != tab; }});
    Node* page = add(make<Node>(), {}, kMenuZ);
    page->showWhile({this, [this, tab] { return currentTab_ == tab; }});
    Menu* buttons = addPieces(page, pieces, {.owner = this, .menu = addMenuTo<MyMenu>(page, 1)});
    for (int slot = 0; slot < kSlots; ++slot) {
      if (tabOf(slot) != tab) continue;
      slots_[slot] =
          button(buttons, {.looks = "d730.png", .at = kSlotAt[slot]}, {this, [this, slot] { choose(slot); }});
    }
  }

  void refill() {
    drag_.cancel();
    list_->updateUtensilsList(GlobelValue::getUtensilsItems());
    showSlots();
  }

  void showSlots() {
    for (int slot = 0; slot < kSlots; ++slot) {
      MenuItem* place = slots_[slot];
      if (Node* old = place->childByTag(kIconTag)) old->removeFromParent();
      if (const XmlRecord kind = kindOfItem(uidIn(slot)))
        place->add(iconOf(itemPicture(kind)), place->contentSize().centre(), 1, kIconTag)->setScale(kIconScale);
    }
  }

  bool mayPutIn() const { return list_->selectedUid != 0 && slotToFill() != kNoSlot; }
  bool mayTakeOut() const { return chosenSlot_ != kNoSlot && uidIn(chosenSlot_) != 0; }
  bool hasPair() const { return uidIn(0) != 0 && uidIn(1) != 0; }

  int slotAt(Vec at) const {
    for (int slot = 0; slot < kSlots; ++slot) {
      const Vec off = at - kSlotAt[slot];
      if (tabOf(slot) == currentTab_ && std::max(std::abs(off.x), std::abs(off.y)) <= kSlotReach) return slot;
    }
    return kNoSlot;
  }

  // The chosen one, or else the first that is empty.
  int slotToFill() const {
    if (chosenSlot_ != kNoSlot) return chosenSlot_;
    const int first = currentTab_ == kWearTab ? kFirstWorn : 0, end = currentTab_ == kWearTab ? kSlots : kFirstWorn;
    for (int slot = first; slot < end; ++slot) {
      if (uidIn(slot) == 0) return slot;
    }
    return kNoSlot;
  }

  void choose(int slot) {
    chosenSlot_ = slot;
    frame_->setPosition(kSlotAt[slot]);
    withDetail(popup_, uidIn(slot), [popup = popup_](const bag::Detail& shown) { popup->updateInfos(shown.dbId); });
  }

  void onPutIn() { putInto(slotToFill(), list_->selectedUid); }
  void onTakeOut() { takeFrom(chosenSlot_); }
  void onComposeAll() {
    question(this, {.text = "eq.auto.text1", .form = Question::Line, .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void onCompose() {
    if (!hasPair()) return;
    ask(this, Packet_C2S_CompositeItem::of(uidIn(0), uidIn(1)), &CCGenralFightEq::waitComposeRes);
  }

  void putInto(int slot, u32 uid) {
    constexpr u8 kAnyCell = 255;
    if (slot == kNoSlot || !bag::findItem(uid)) return;
    if (slot >= kFirstWorn) {
      move(slot, uid, Packet_C2S_EquipGFItem::of(slot - kFirstWorn, kAnyCell, uid), kUseAnswer,
           &CCGenralFightEq::waitEqRes);
    } else if (mayCompose(uid, slot)) {
      move(slot, uid, Packet_C2S_CompositePutInItem::of(slot, kAnyCell, uid), kPutInAnswer,
           &CCGenralFightEq::waitPutRes);
    } else {
      say("eq.utensils.notice2");
    }
  }

  void takeFrom(int slot) {
    if (player::bagUsed() >= player::bagSize()) return say("eq.utensils.notice4");
    if (slot == kNoSlot || uidIn(slot) == 0) return;
    if (slot >= kFirstWorn) {
      move(slot, 0, Packet_C2S_UnEquipGFItem::of(slot - kFirstWorn), kTakeOffAnswer, &CCGenralFightEq::waitUniRes);
    } else {
      move(slot, 0, Packet_C2S_CompositeTakeOutItem::of(slot, uidIn(slot)), kTakeOutAnswer,
           &CCGenralFightEq::waitBackRes);
    }
  }

  void move(int slot, u32 uid, const Packet& request, u32 answer, TimerId poll) {
    ordered = {slot, uid};
    ask(this, request, {answer}, std::move(poll), {.layer = true});
  }

  void finishMove(u32 answer, u8 result) {
    if (!take(this, {answer}) || result != 0) return;
    const bool putIn = answer == kUseAnswer || answer == kPutInAnswer;
    say(putIn ? "eq.utensils.notice5" : "eq.utensils.notice7", kDoneGreen);
    adornSound_.play();
  }

  void say(const char* key, const char* colour = kToastRed) { toast(key, colour, kScreenCentre, toasts_); }

  Sheets sheets_;
  ScreenSound adornSound_{"Sound/26-Adorn.mp3"}, composeSound_{"Sound/20-Reincarnation.mp3"};
  UtensilsScroll* list_;
  ItemInfoPanel* popup_;
  CCNoticeLayer* toasts_;
  Sprite* frame_;
  std::array<MenuItem*, kSlots> slots_{};
  int currentTab_ = kWearTab, chosenSlot_ = kNoSlot;

  IconDrag drag_{this};
  int source_ = kNoSlot;  // of the drag; none means the list
  u32 draggedUid_ = 0;
};

const Door kDoor = door<CCGenralFightEq>("CCGenralFightEq");

}  // namespace
}  // namespace items
