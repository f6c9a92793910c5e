#include "items/smithy/work_window.h"

#include "items/smithy/append_panel.h"
#include "items/smithy/rebuild_panel.h"
#include "items/smithy/work_list.h"
#include "protocol/bag.h"
#include "protocol/rebuild.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/equipment.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/player.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"

using namespace Protocol;

namespace items {
namespace {

constexpr u32 kStonesAnswer = Packet_S2C_BuyBussinessMan::kId, kBenchAnswer = Packet_S2C_LoadRebuildInfo::kId,
              kPutInAnswer = Packet_S2C_PutRebuildEquip::kId, kTakeOutAnswer = Packet_S2C_UnloadRebuildEquip::kId;
constexpr int kEquipTab = 82, kBenchSmithyLevel = 60, kLeastBenchQuality = 6;
constexpr int kMenuZ = 10, kToastZ = 50;
constexpr Vec kPanelAt{371, 10};
constexpr Rect kListArea{12, 70, 345, 341}, kRebuildMainArea{425, 230, 76, 76}, kMaterialArea{532, 238, 65, 65},
    kAppendArea{462, 284, 76, 76};
constexpr DragRule kDrag{.giveUp = 21, .scale = 1.2f};
constexpr float kScaleOverSlot = 0.8f;

const Door kDoor = door<CCIntensifyDialog>("CCIntensifyDialog");

}  // namespace

CCIntensifyDialog::CCIntensifyDialog() {
  popup_ = add(make<ItemInfoPanel>(), {632, 60}, 1);
  intensify_ = add(make<IntensifyPanel>(this), kPanelAt);
  rebuild_ = add(make<CCRebuildEqPanel>(popup_, Callback<>(this, [this] { fillGrid(); }), &slotBusy_), kPanelAt);
  append_ = add(make<CCEquipAppend>(popup_), kPanelAt);
  scroll_ = make<IntensifyItemScroll>(Vec{12, 10}, GlobelValue::intensifyIndex);
  addChild(scroll_);
  scroll_->setItemInfoPanel(popup_);
  scroll_->setIntensifyPanel(intensify_);
  addButtons();
  toasts_ = add(make<CCNoticeLayer>(), {}, kToastZ);
  const std::array<Node*, kTabs> panels{intensify_, rebuild_, append_};
  for (int tab = 0; tab < kTabs; ++tab) panels[tab]->showWhile({this, [this, tab] { return tab_ == tab; }});
  notifications::observe(events::kPieceCast, {this, [this] {
                                                loadItems(0);
                                                if (!bag::findItem(popup_->itemId)) popup_->updateInfos(0);
                                              }});

  CCProgress::openProgress();
  if (!GlobelValue::isLoadItems) Packet_C2S_EquipmentLoadAll().send();
  Packet_C2S_Show_jades_num().send();
  schedule(&CCIntensifyDialog::loadItems);
  schedule(&CCIntensifyDialog::preLoadVoice, 0.05f);
}

void CCIntensifyDialog::addButtons() {
  Menu* buttons = addMenuTo(this, kMenuZ);
  const auto addButton = [&](Looks looks, const char* key, Vec at, float size, void (CCIntensifyDialog::*tap)()) {
    return button(buttons, {.looks = looks, .text = key, .at = at, .size = size, .colour = kCream}, {this, tap});
  };
  addButton("c47", "dialog.intensify.toeq", {190, 40}, 18, &CCIntensifyDialog::menuToEqCallback);
  addButton("c47", "dialog.intensify.text17", {712, 30}, 18, &CCIntensifyDialog::menuPutInCallback)
      ->showWhile({this, [this] { return benchIsOpen() && bench::pieceIn(chosenSlot()) == 0; }});
  addButton("c48", "dialog.intensify.text18", {712, 30}, 18, &CCIntensifyDialog::menuGetOutCallback)
      ->showWhile({this, [this] { return benchIsOpen() && bench::pieceIn(chosenSlot()) != 0; }});

  constexpr struct {
    const char* key;
    void (CCIntensifyDialog::*tap)();
  } kTabRows[] = {{"dialog.intensify.strength", &CCIntensifyDialog::menuIntensifyCallback},
                  {"dialog.intensify.rebuildeq1", &CCIntensifyDialog::menuRebuildEqCallback},
                  {"dialog.intensify.appendEq", &CCIntensifyDialog::menuAppendEqCallback}};
  constexpr u8 kFaint = 100;
  const int count = player::buildingLevel(player::kSmithy) >= kBenchSmithyLevel ? kTabs : 1;
  for (int tab = 0; tab < count; ++tab) {
    SpriteItem* made = addButton({"c314_1.png", "c314_1.png", "c314_1.png"}, kTabRows[tab].key, {414 + 82 * tab, 408},
                                 22, kTabRows[tab].tap);
    if (Node* look = made->disabledImage()) look->setOpacity(kFaint);
    made->enableWhile({this, [this, tab] { return tab_ != tab; }});
    // A battle flag can only be intensified.
    if (tab != kIntensifyTab) {
      made->showWhile(
          {this, [this] { return kindOfItem(scroll_->selectedUid).integer("type") != ItemType::kBattleFlag; }});
    }
    tabs_[tab] = made;
  }
}

void CCIntensifyDialog::preLoadVoice(float) {
  unschedule(&CCIntensifyDialog::preLoadVoice);
  for (const ScreenSound* sound : {&successSound_, &failureSound_, &rebuildSound_, &adornSound_}) sound->preload();
  sheets_.load("Image/Anim/RebuildEq.plist");
}

void CCIntensifyDialog::onLeave() {
  CCDialogBase1::onLeave();
  GlobelValue::intensifyIndex = scroll_->selectedIndex;
}

void CCIntensifyDialog::say(const char* key, const char* colour) { toast(key, colour, bench::kToastAt, toasts_); }

// ---- The grid

void CCIntensifyDialog::loadItems(float) {
  if (!GlobelValue::isLoadItems) return;
  unschedule(&CCIntensifyDialog::loadItems);
  refreshBench();
  CCProgress::closeProgress();
}

void CCIntensifyDialog::fillGrid() {
  if (!GlobelValue::isLoadItems) return;
  if (tab_ == kIntensifyTab) return scroll_->updateItemList(GlobelValue::getIntensifyItems());
  const u32 main = bench::pieceIn(bench::kMain), material = bench::pieceIn(bench::kMaterial);
  scroll_->updateItemList(GlobelValue::getIntensifyItemsWithoutRebuild(main, material));
  // A late detail of the chosen cell would take the place of the piece on the bench.
  if (main != 0) scroll_->leavePopupAlone();
}

void CCIntensifyDialog::refreshBench() {
  benchKnown_ = true;
  fillGrid();
  if (tab_ == kRebuildTab) rebuild_->updateInfo();
  if (tab_ == kAppendTab) append_->updateInfo();
}

// ---- Tabs

void CCIntensifyDialog::showTab(Tab tab) {
  tab_ = tab;
  benchKnown_ = false;
  unschedule(&CCIntensifyDialog::menuAppendEqCallbackExt);
}

void CCIntensifyDialog::appendEquipChange() {
  if (append_->pointPending()) append_->updateCallback();
}

void CCIntensifyDialog::menuIntensifyCallback() {
  appendEquipChange();
  showTab(kIntensifyTab);
  schedule(&CCIntensifyDialog::loadItems);
}

void CCIntensifyDialog::menuRebuildEqCallback() {
  appendEquipChange();
  showTab(kRebuildTab);
  ask(this, Packet_C2S_LoadRebuildInfo(), &CCIntensifyDialog::loadRebuildInfo);
}

void CCIntensifyDialog::loadRebuildInfo(float) {
  if (take(this, {kBenchAnswer})) refreshBench();
}

void CCIntensifyDialog::menuAppendEqCallback() {
  unschedule(&CCIntensifyDialog::loadRebuildInfo);
  awaitAnswers(this, {kStonesAnswer, kBenchAnswer}, &CCIntensifyDialog::menuAppendEqCallbackExt);
  Packet_C2S_BuyBussinessMan().send();
  Packet_C2S_LoadRebuildInfo().send();
}

void CCIntensifyDialog::menuAppendEqCallbackExt(float) {
  if (!take(this, {kStonesAnswer, kBenchAnswer})) return;
  const auto changes = bench::pendingChanges();
  if (std::any_of(changes.begin(), changes.end(), [](const f64* change) { return *change > -50; })) {
    say("dialog.intensify.appendError3", kToastYellow);
  } else {
    showTab(kAppendTab);
  }
  refreshBench();
}

void CCIntensifyDialog::menuToEqCallback() {
  if (openTab(kEquipTab)) removeFromParent();
}

// ---- Touches

CCIntensifyDialog::Zone CCIntensifyDialog::zoneAt(Vec at) const {
  if (tab_ == kIntensifyTab) return Zone::None;
  if (kListArea.contains(at)) return Zone::List;
  if (tab_ == kAppendTab) return kAppendArea.contains(at) || append_->slotCovers(toWorld(at)) ? Zone::Main : Zone::None;
  if (kRebuildMainArea.contains(at)) return Zone::Main;
  return kMaterialArea.contains(at) && rebuild_->takesMaterial() ? Zone::Material : Zone::None;
}

bool CCIntensifyDialog::onTouchBegan(const Touch& touch) {
  touchZone_ = zoneAt(fromWorld(touch.location));
  switch (touchZone_) {
    case Zone::None: draggedUid_ = 0; break;
    case Zone::List: draggedUid_ = scroll_->getSelectItem(); break;
    case Zone::Main: draggedUid_ = bench::pieceIn(bench::kMain); break;
    case Zone::Material: draggedUid_ = bench::pieceIn(bench::kMaterial); break;
  }
  drag_.arm(touch, itemPicture(kindOfItem(draggedUid_)), kDrag);
  if (intensify_->intensifyButton->isSelected()) {
    schedule(&CCIntensifyDialog::waitLongPressCheck, 1);
    longPressQH();
  }
  return true;
}

void CCIntensifyDialog::onTouchMoved(const Touch& touch) {
  const auto at = drag_.follow(touch);
  if (!at) return;
  const Zone over = zoneAt(*at);
  drag_.icon()->setScale(over == Zone::Main || over == Zone::Material ? kScaleOverSlot : kDrag.scale);
}

void CCIntensifyDialog::onTouchEnded(const Touch& touch) {
  stopHolding();
  if (const auto at = drag_.drop(touch)) dropOn(zoneAt(*at));
}

void CCIntensifyDialog::onTouchCancelled(const Touch&) {
  stopHolding();
  drag_.cancel();
}

void CCIntensifyDialog::dropOn(Zone target) {
  if (bench::resultPending() || slotBusy_ || rebuild_->isBusy()) return;
  if (touchZone_ == Zone::List) {
    if (target == Zone::Main) putIn(draggedUid_, bench::kMain);
    if (target == Zone::Material) putIn(draggedUid_, bench::kMaterial);
  } else if (tab_ == kAppendTab) {
    takeOut(bench::kMain);
  } else if (touchZone_ == Zone::Material && target != Zone::Material) {
    takeOut(bench::kMaterial);
  } else if (touchZone_ == Zone::Main && target != Zone::Main) {
    *bench::pendingChanges()[0] == kNothingPending ? takeOut(bench::kMain) : say("dialog.intensify.error16");
  }
}

// ---- Onto the bench and off it

bench::Slot CCIntensifyDialog::chosenSlot() const { return tab_ == kRebuildTab ? rebuild_->chosenSlot : bench::kMain; }

bool CCIntensifyDialog::benchIsOpen() const {
  return benchKnown_ && (tab_ == kAppendTab || (tab_ == kRebuildTab && !bench::resultPending()));
}

bool CCIntensifyDialog::benchButtonsWork() {
  const bool busy = slotBusy_ || rebuild_->isBusy();
  if (busy) {
    say("dialog.intensify.error1", kToastYellow);
  } else if (append_->pointPending()) {
    say("dialog.intensify.appendError2");
  }
  return !busy && !append_->pointPending();
}

void CCIntensifyDialog::menuPutInCallback() {
  if (benchButtonsWork()) putIn(scroll_->selectedUid, chosenSlot());
}

void CCIntensifyDialog::menuGetOutCallback() {
  if (benchButtonsWork()) takeOut(chosenSlot());
}

// The key of what speaks against it, or null.
const char* CCIntensifyDialog::objectionTo(u32 uid, bench::Slot slot) const {
  const int quality = kindOfItem(uid).integer("qualityType");
  if (slot == bench::kMain) return quality < kLeastBenchQuality ? "dialog.intensify.error11" : nullptr;

  const XmlRecord main = kindOfItem(bench::pieceIn(bench::kMain));
  const ItemData& material = *bag::findItem(uid);
  const bag::Detail* detail = bag::findDetail(uid);
  if (!main) return "dialog.intensify.error9";
  if ((detail ? detail->level : material.level) > 1) return "dialog.intensify.error12";
  if (material.generalId != 0) return "dialog.intensify.error13";
  return quality != main.integer("qualityType") ? "dialog.intensify.error10" : nullptr;
}

void CCIntensifyDialog::putIn(u32 uid, bench::Slot slot) {
  if (!kindOfItem(uid)) return;
  if (const char* objection = objectionTo(uid, slot)) return say(objection);
  appendEquipChange();
  pendingSlot_ = slot;
  pendingPutUid_ = uid;
  if (tab_ == kRebuildTab) rebuild_->menuEqPutCallback(slot);
  ask(this, Packet_C2S_RebuildPutEquipment::of(uid, slot), &CCIntensifyDialog::waitPutGetRes, {.busy = &slotBusy_});
}

void CCIntensifyDialog::takeOut(bench::Slot slot) {
  if (bench::pieceIn(slot) == 0) return;
  appendEquipChange();
  pendingSlot_ = slot;
  pendingPutUid_ = 0;
  ask(this, Packet_C2S_RebuildEquipUnload::of(slot), &CCIntensifyDialog::waitPutGetRes, {.busy = &slotBusy_});
}

void CCIntensifyDialog::waitPutGetRes(float) {
  const bool putting = pendingPutUid_ != 0;
  if (!take(this, {putting ? kPutInAnswer : kTakeOutAnswer})) return;
  if (putting ? GlobelValue::RebuildPutInRes : GlobelValue::RebuildGetOutRes) {
    adornSound_.play();
    bench::setPiece(pendingSlot_, pendingPutUid_);
  }
  refreshBench();
}

}  // namespace items
