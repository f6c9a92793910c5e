#include "items/smithy/rebuild_panel.h"

#include "config/lookups/type_lookups.h"
#include "engine/quick_taps.h"
#include "protocol/rebuild.h"
#include "protocol/requests/equipment.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/items/piece_detail.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"

using namespace Protocol;

namespace items {
namespace {

constexpr int kGoldQuestion = 104, kDiscountId = 27, kKindMarkerTag = 1004, kQuestionZ = 111;
constexpr int kBySilver = 0, kByGold = 3, kByMaterial = 4;
constexpr int kGoldPrices[] = {0, 4, 20, 100};  // by kind
constexpr Colour kPriceYellow{255, 255, 99};

int chosenKind() { return GlobelValue::rebuildEqInfo.rebuildType; }

// The codes of the attributes that the player has locked in the pop-up, rising.
std::vector<u32> lockedCodes() {
  const u8 locks[] = {GlobelValue::s_isLockAttri1, GlobelValue::s_isLockAttri2, GlobelValue::s_isLockAttri3};
  std::vector<u32> codes;
  for (int i = 0; i < bench::kAttributes; ++i) {
    if (locks[i]) codes.push_back(bench::kFirstAttributeCode + i);
  }
  return codes;
}

bool isFree() { return GlobelValue::rebuildEqInfo.freeUsed < bench::freeRebuilds(player::vip()); }

// Each lock costs as much again.
i64 fullPrice(int kind) {
  const i64 locks = kind == kByGold ? lockedCodes().size() : 0;
  const i64 price = GlobelValue::s_getDiscountedValue(kDiscountId, kGoldPrices[kind]) * (locks + 1);
  const u32 percent = GlobelValue::rebuildEqInfo.discountPercent;
  return percent >= 1 && percent <= 99 ? price * percent / 100 : price;
}

std::string kindLine(int locks) {
  const XmlRecord kind = TypeLookups::getRebuildEqInfo(chosenKind());
  if (chosenKind() != kByGold) return kind.text("name");
  return kind.text("name") + " " + std::to_string(fullPrice(kByGold)) +
         gameText(kind.integer("costType") == 1 ? "dialog.challenge.text30" : "dialog.challenge.text29") +
         (locks == 0 && isFree() ? gameText("dialog.challenge.text47") : "");
}

bool allUnlockedAtCap(const bag::Detail& piece, const std::vector<u32>& locked) {
  const auto values = bench::attributesOf(piece);
  for (int i = 0; i < bench::kAttributes; ++i) {
    if (values[i] < bench::attributeCap() && !holds(locked, u32(bench::kFirstAttributeCode + i))) return false;
  }
  return true;
}

bool refuse(const char* key, Vec at = bench::kToastAt) {
  toast(gameText(key, ""), kToastRed, at);  // one of the texts has room for a stone's name
  return false;
}

}  // namespace

i64 goldPrice(int kind) { return kind == kByGold && lockedCodes().empty() && isFree() ? 0 : fullPrice(kind); }

CCRebuildEqPanel::CCRebuildEqPanel(ItemInfoPanel* popup, Callback<> refillGrid, const bool* slotBusy)
    : popup_(popup), refillGrid_(std::move(refillGrid)), slotBusy_(slotBusy) {
  const Vec centre = picture(this, "UI/a/a199.png", {}, kBottomLeft)->contentSize().centre();
  picture(this, "d733.png", centre + Vec{0, 70});
  nameLabel_ = label(this, {}, centre + Vec{0, 5}, 16, kPaleYellow);
  Menu* menu = addMenuTo(this, 1);
  addKinds(menu, centre.x);
  addActions(menu, centre.x);
  addSlots();
  schedule(&CCRebuildEqPanel::flushShowRzOrNot);
}

void CCRebuildEqPanel::addKinds(Menu* menu, float middle) {
  const auto addKind = [&](int kind, float y, const Text& name, const Text& price) {
    MenuItem* row = button(menu, {.looks = {"c77_1_1.png", "c77_1_2.png", "c77_1_2.png"}, .at = {middle, y}},
                           {this, [this, kind] { menuCZChooseCallback(kind); }});
    label(row, name, {40, row->height() / 2}, 16, kCream, kLeft);
    label(row, price, {130, row->height() / 2}, 16, kPriceYellow, kLeft);
    picture(row, "d725.png", {20, row->height() / 2}, kCentre, 1)->setTag(kKindMarkerTag);
    row->childByTag(kKindMarkerTag)->setVisible(false);
    kindButtons_[kind] = row;
  };
  const XmlRecord byGold = TypeLookups::getRebuildEqInfo(kByGold);
  addKind(kByMaterial, 155, "dialog.intensify.text10", "dialog.intensify.text11");
  kindButtons_[kByMaterial]->showWhile({this, [] { return lockedCodes().empty(); }});
  addKind(kBySilver, 115, TypeLookups::getRebuildEqInfo(kBySilver).text("name"), {});
  addKind(kByGold, 75, byGold.text("name"), byGold.text("value") + gameText("dialog.challenge.text29"));
}

void CCRebuildEqPanel::addActions(Menu* menu, float middle) {
  const auto addAction = [&](const char* key, float x, void (CCRebuildEqPanel::*tap)(), std::function<bool()> shown) {
    button(menu, {.looks = "c47", .text = key, .at = {x, 30}, .colour = kCream}, {this, tap})
        ->showWhile({this, std::move(shown)});
  };
  const auto pending = bench::resultPending;
  const auto gains = [] {
    return std::ranges::any_of(bench::pendingChanges(), [](f64* change) { return *change > 0; });
  };
  const auto loses = [] {
    return std::ranges::any_of(bench::pendingChanges(), [](f64* change) { return *change < 0; });
  };
  const auto oneRolled = [] { return GlobelValue::s_lockAttriCount == 2 && bench::pieceIn(bench::kMaterial) == 0; };

  addAction("dialog.intensify.text14", middle, &CCRebuildEqPanel::rebuildEQCallback, std::not_fn(pending));
  addAction("dialog.intensify.text15", middle, &CCRebuildEqPanel::remainCallback,
            [=] { return pending() && oneRolled() && !gains(); });
  addAction("dialog.intensify.text16", middle, &CCRebuildEqPanel::updateCallback,
            [=] { return pending() && (oneRolled() ? gains() : !loses()); });
  addAction("dialog.intensify.text15", middle - 55, &CCRebuildEqPanel::remainCallback,
            [=] { return pending() && !oneRolled() && loses(); });
  addAction("dialog.intensify.text16", middle + 55, &CCRebuildEqPanel::updateCallback,
            [=] { return pending() && !oneRolled() && loses() && gains(); });
}

void CCRebuildEqPanel::addSlots() {
  Menu* menu = addMenuTo<MyMenu>(this, 1);
  mainButton_ =
      button(menu, {.looks = "d745.png", .at = {80, 260}}, {this, [this] { menuEqPutCallback(bench::kMain); }});
  SpriteItem* material = button(menu, {.looks = {"d746.png", "d746.png", "d746.png"}, .at = {190, 260}},
                                {this, [this] { menuEqPutCallback(bench::kMaterial); }});
  if (Node* closed = material->disabledImage()) picture(closed, "d747.png", closed->contentSize().centre());
  materialButton_ = material;
  mainMarker_ = picture(mainButton_, "d473.png", mainButton_->contentSize().centre(), kCentre, 2);
  mainMarker_->setScale(0.88f);
  materialMarker_ = picture(material, "d472.png", material->contentSize().centre(), kCentre, 2);
  mainMarker_->showWhile({this, [this] { return chosenSlot == bench::kMain; }});
  materialMarker_->showWhile({this, [this] { return chosenSlot == bench::kMaterial && takesMaterial(); }});
}

// ---- What is shown

void CCRebuildEqPanel::updateInfo() {
  redraw();
  updateChooseType(shownKind());
}

void CCRebuildEqPanel::redraw() {
  bench::showPiece(mainButton_, bench::pieceIn(bench::kMain), 0.75f);
  bench::showPiece(materialButton_, bench::pieceIn(bench::kMaterial), 0.6f);
  markKind(shownKind());
  menuEqPutCallback(takesMaterial() ? chosenSlot : bench::kMain);
}

int CCRebuildEqPanel::shownKind() const { return kindButtons_.contains(chosenKind()) ? chosenKind() : kBySilver; }

void CCRebuildEqPanel::markKind(int kind) {
  for (const auto& [each, row] : kindButtons_) {
    row->childByTag(kKindMarkerTag)->setVisible(each == kind);
    each == kind ? row->selected() : row->unselected();
  }
  materialButton_->setEnabled(kind == kByMaterial);
}

void CCRebuildEqPanel::menuEqPutCallback(bench::Slot slot) {
  chosenSlot = slot;
  if (visible()) updateItem(bench::pieceIn(slot));  // else an answer has come after a change of tabs
}

void CCRebuildEqPanel::updateItem(u32 uid) {
  withDetail(this, uid, [this, uid](const bag::Detail&) {
    if (visible()) popup_->updateInfos(uid, uid == bench::pieceIn(bench::kMain), true);
  });
}

// The locks are the pop-up's, which tells nobody of a change.
void CCRebuildEqPanel::flushShowRzOrNot(float) {
  if (!visible()) return;
  const int locks = lockedCodes().size();
  if (locks > 0 && chosenKind() == kByMaterial && !typeBusy_ && !busy_) {
    GlobelValue::rebuildEqInfo.rebuildType = kBySilver;
    bench::setPiece(bench::kMaterial, 0);
    updateChooseType(kBySilver);
  }
  if (std::string line = kindLine(locks); line != nameLabel_->text()) nameLabel_->setText(std::move(line));
  if (bench::resultPending()) popup_->hideAttributeLocks();
}

// ---- The kind of rebuild

void CCRebuildEqPanel::menuCZChooseCallback(int kind) {
  if (typeBusy_) return;
  markKind(kind);
  updateChooseType(kind);
}

void CCRebuildEqPanel::updateChooseType(int kind) {
  if (typeBusy_) return;
  pendingType_ = kind;
  ask(this, Packet_C2S_RebuildChangeType::of(kind), &CCRebuildEqPanel::waitChooseTypeRes, {.busy = &typeBusy_});
}

// Only redraws: `updateInfo` would send the kind again, and so on without end.
void CCRebuildEqPanel::waitChooseTypeRes(float) {
  if (!take<Packet_S2C_RebuildChangeType>(this)) return;
  if (GlobelValue::RebuildTypeChooseRes) {
    GlobelValue::rebuildEqInfo.rebuildType = pendingType_;
    if (pendingType_ != kByMaterial) bench::setPiece(bench::kMaterial, 0);
    if (visible()) refillGrid_();
  }
  redraw();
}

// ---- Rebuilding

void CCRebuildEqPanel::rebuildEQCallback() {
  const int kind = chosenKind();
  if (busy_ || *slotBusy_ || kind > kByMaterial || (typeBusy_ && pendingType_ != kind)) return;
  if (!kindButtons_[shownKind()]->childByTag(kKindMarkerTag)->visible()) {
    quickTaps::cameUp();
    return redraw();  // the kind that he has marked was refused without a word
  }
  if (kind == kByMaterial) {
    // Only its detail tells whether the material is locked, and a login forgets that.
    return withDetails(this, {bench::pieceIn(bench::kMaterial)}, [this] {
      if (chosenKind() == kByMaterial) rebuildEQ();
    });
  }
  if (bench::pieceIn(bench::kMain) == 0) return;
  if (bench::hasAdvancedLock(bench::pieceIn(bench::kMain)))
    return void(refuse("eq.locking.advancelock.rebuild", kScreenCentre));
  if (kind == kBySilver) return void(openWindow("CCRebuildEqNormal", {.z = parent()->z(), .opener = popup_}));

  const i64 price = goldPrice(kind);
  if (player::gold() < price) return void(refuse("dialog.intensify.error15"));
  if (price < 1) return rebuildEQ();
  if (!mayRebuild()) return;
  spend(this, {.kind = kGoldQuestion,
               .price = [kind] { return goldPrice(kind); },
               .pay =
                   [this, kind] {
                     if (kind == chosenKind()) rebuildEQ();
                   },
               .box = {.z = kQuestionZ},
               .fill = [kind](CCOKDialog& box) { box.costNotice1("dialog.intensify.text22", goldPrice(kind), 1); }});
}

// Tells the player why not.
bool CCRebuildEqPanel::mayRebuild() const {
  const u32 main = bench::pieceIn(bench::kMain);
  if (chosenKind() == kByMaterial) {
    const ItemData* material = bag::findItem(bench::pieceIn(bench::kMaterial));
    if (!material) return refuse("dialog.intensify.error9");
    if (material->generalId != 0) return refuse("dialog.intensify.error13");
    const bag::Detail* detail = bag::findDetail(material->dbId);
    if (detail && detail->level > 1) return refuse("dialog.intensify.error12");
    if (detail && detail->getLeavetime() != 0) return refuse("eq.locking.error1");
    if (kindOfItem(material->dbId).integer("qualityType") != kindOfItem(main).integer("qualityType"))
      return refuse("dialog.intensify.error10");
  }
  const bag::Detail* piece = bag::findDetail(main);
  if (!piece) return false;
  const std::vector<u32> locked = lockedCodes();
  if (!allUnlockedAtCap(*piece, locked)) return true;
  return refuse(locked.empty() ? "dialog.intensify.error17_1" : "dialog.intensify.error17");
}

void CCRebuildEqPanel::rebuildEQ() {
  if (busy_ || !mayRebuild()) return;
  if (chosenKind() != kByMaterial) bench::setPiece(bench::kMaterial, 0);
  std::vector<u32> locks = chosenKind() == kByMaterial ? std::vector<u32>() : lockedCodes();
  GlobelValue::s_lockAttriCount = locks.size();
  locks.resize(2);
  const auto& held = GlobelValue::rebuildEqInfo;
  ask(this, Packet_C2S_RebuildEquip::of(held.rebuildDbId, held.rebuildType, held.materialUid, locks[0], locks[1]),
      &CCRebuildEqPanel::waitRebuildRes, {.busy = &busy_});
}

void CCRebuildEqPanel::waitRebuildRes(float) {
  if (!take<Packet_S2C_RebuildResult>(this)) return;
  if (!GlobelValue::RebuildRes) return void(refuse("dialog.intensify.error17", kScreenCentre));
  audio::playEffect(soundFile("Sound/20-Reincarnation.mp3"));
  bench::setPiece(bench::kMaterial, 0);  // it is used up
  chosenSlot = bench::kMain;
  updateInfo();
}

void CCRebuildEqPanel::remainCallback() {
  ask(this, Packet_C2S_ResetRebuild(), &CCRebuildEqPanel::waitRemainRes, {.busy = &busy_});
}

void CCRebuildEqPanel::waitRemainRes(float) {
  if (take<Packet_S2C_ResetRebuild>(this) && GlobelValue::RebuildResetRes) updateInfo();
}

void CCRebuildEqPanel::updateCallback() {
  ask(this, Packet_C2S_UpdateRebuildResult(), &CCRebuildEqPanel::waitUpdateRes, {.busy = &busy_});
}

void CCRebuildEqPanel::waitUpdateRes(float) {
  if (take<Packet_S2C_UpdateRebuild>(this)) updateInfo();
}

}  // namespace items
