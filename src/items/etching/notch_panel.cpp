#include "items/etching/notch_panel.h"

#include "config/fight_power.h"
#include "engine/notifications.h"
#include "items/icon_drag.h"
#include "protocol/bag.h"
#include "protocol/etching.h"
#include "protocol/general.h"
#include "protocol/requests/equipment.h"
#include "state/for_player.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/wearer.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/property_row.h"

using namespace Protocol;

namespace items {
namespace {

constexpr int kListTag = 123, kFrameTag = 321;
constexpr int kLastSubtractedId = 15;  // of an etch that a new one replaces
constexpr int kFightingNotches = 2;    // attack and defence; the third changes no value of the wearer
constexpr Colour kValueColours[kNotches] = {kWhite, {89, 255, 89}, {102, 255, 255}};

Etch etchOf(u32 uid, int notch) {
  const bag::Detail* detail = bag::findDetail(uid);
  return detail ? etchIn(*detail, notch) : Etch{kFirstEtchKind + notch, 0};
}

// Attack and defence alternate in the first six of a general's battle attributes.
void changeWearer(u32 uid, int notch, int change) {
  const ItemData* piece = bag::findItem(uid);
  SGeneralInfo* wearer = piece && piece->generalId != 0 ? roster::findGeneral(piece->generalId) : nullptr;
  if (!wearer || notch >= kFightingNotches) return;
  for (int place = notch; place < 6; place += 2)
    wearer->battleAttrs[place] = u16(std::clamp(wearer->battleAttrs[place] + change, 0, 0xffff));
  addPower(FightPower::resetGeneralEquipExtAttr(int(wearer->generalId)));
}

// The answers to branding and removing don't name the piece. Another may be on show by then, or the window be closed.
ForPlayer<u32> askedPiece;

void changeNotch(u32 uid, Etch now, int lastSubtracted = std::numeric_limits<int>::max()) {
  const int notch = now.notch();
  bag::Detail* piece = bag::findDetail(uid);
  if (notch < 0 || !piece) return;
  const Etch old = etchIn(*piece, notch);
  setNotch(*piece, notch, now.etchId);
  changeWearer(uid, notch, now.value() - (old.etchId <= lastSubtracted ? old.value() : 0));
}

[[maybe_unused]] const bool kNotesAnswers = [] {
  const auto observe = [](u32 answer, void (*change)()) {
    notifications::observe(std::to_string(answer), Callback<Object*>::unowned([change](Object*) { change(); }));
  };
  observe(Packet_S2C_EtchedHouseBrand::kId, [] {
    const auto& branded = GlobelValue::etchedHouseBrand;
    changeNotch(askedPiece, {branded.etchType, branded.etchId}, kLastSubtractedId);
  });
  observe(Packet_S2C_EtchedHouseUnBrand::kId, [] {
    changeNotch(askedPiece, {GlobelValue::etchedHouseUnBrand.notchKind, 0});
  });
  observe(Packet_S2C_EtchedHouseStampUpgrade::kId, [] {
    const auto& raised = GlobelValue::s_etchedHouseStampUpgrade;
    changeNotch(raised.dbId, {int(raised.stampKind), int(raised.stampValue)});
  });
  return true;
}();

}  // namespace

// ---- The store

EtchItemStorage::EtchItemStorage() {
  Sprite* back = picture(this, "UI/a/a402.png", {}, kBottomLeft);
  label(back, "dialog.etch.text5", {back->width() / 2, back->height() - 10}, 18, kPaleYellow);
  cells_ = list(this,
                {.pos = {33, 15},
                 .view = {220, 380},
                 .grid = {2, 97, 90, 36, 36},
                 .id = [this](int i) { return idOf(etches_[i]); },
                 .cell = [this](int i) { return etchCell(etches_[i]); },
                 .picked = [](int) {}},
                1);
  cells_->setTag(kListTag);
  reload();
}

void EtchItemStorage::reload() {
  cells_->reload(0);
  ask(this, Packet_C2S_EtchedHouseInfo(), &EtchItemStorage::loadInfo);
}

void EtchItemStorage::loadInfo(float) {
  if (!take<Packet_S2C_EtchedHouseMix>(this)) return;
  etches_ = singleEtches();
  cells_->reload(int(etches_.size()));
}

std::optional<Etch> EtchItemStorage::selection() const {
  if (cells_->chosen() == ListView::kNone) return std::nullopt;
  return etches_[cells_->chosen()];
}

std::optional<Etch> EtchItemStorage::getSelectMenulInfo() {
  for (int i = 0; i < cells_->count(); ++i) {
    if (!static_cast<MenuItem*>(cells_->cell(i))->isSelected()) continue;
    cells_->pick(i);
    return selection();
  }
  return std::nullopt;
}

// ---- The piece

EtchItemInfoPanle::EtchItemInfoPanle(EtchItemStorage* store) : store_(store) {
  Sprite* back = picture(this, "UI/a/a404.png", {}, kBottomLeft);
  picture_ = add(iconOf(""), {back->width() / 2 - 1, back->height() - 89});
  picture_->setScale(0.85f);
  notches_ = addMenuTo<MyMenu>(this, 10);  // lets the touch go on, so that the window can pull an etch out

  for (int notch = 0; notch < kNotches; ++notch) {
    CDialogProPertyWidget row;
    row.setSprite("UI/a/a129.png", 18, 48, 37);
    row.setPropertyName(gameText(strf("dialog.etch.text%d", notch + 1)));
    row.getPropertyName()->setColour(kCream);
    values_[notch] = row.getPropertyValue();
    values_[notch]->setColour(kValueColours[notch]);
    add(row.getSprite(), {55, 160 - 30 * notch}, 20 + notch);
  }

  Menu* buttons = addMenuTo(this, 10);
  button(buttons, {"c48", "dialog.etch.text4", {20, 60}}, {this, &EtchItemInfoPanle::menuSeparateCallBack})
      ->setAnchor(kTopLeft);
  MenuItem* brand = button(buttons, {{"c48_1.png", "c48_2.png", "c47_3.png"}, "dialog.etch.text6", {160, 60}},
                           {this, &EtchItemInfoPanle::menuEtchCallBack});
  brand->setAnchor(kTopLeft);
  brand->enableWhile({this, [this] { return uid_ != 0; }});
  updateInfos(0);
}

void EtchItemInfoPanle::updateInfos(u32 uid) {
  uid_ = bag::findItem(uid) ? uid : 0;
  picture_->setVisible(uid_ != 0);
  if (uid_ != 0) changeIcon(picture_, itemPicture(kindOfItem(uid_)));
  showNotches();
}

void EtchItemInfoPanle::showNotches() {
  dropSelection();
  notches_->removeAllChildren();
  for (int notch = 0; notch < kNotches; ++notch) {
    const Etch etch = etchOf(uid_, notch);
    values_[notch]->setText(uid_ != 0 ? "+" + std::to_string(etch.value()) : "");
    if (etch.etchId == 0) continue;
    MenuItem* cell = notches_->add(etchCell(etch), {56 + 90 * notch, 228}, 0, etch.etchType);
    cell->setScale(0.7f);
    cell->setCallback({this, &EtchItemInfoPanle::menuItemCallBack});
  }
}

std::optional<Etch> EtchItemInfoPanle::getSelectMenulId() const {
  const int kind = int(pressedTagIn(notches_));
  return kind != 0 ? std::optional(etchOf(uid_, kind - kFirstEtchKind)) : std::nullopt;
}

void EtchItemInfoPanle::menuItemCallBack(Object* sender) {
  dropSelection();
  auto* cell = static_cast<Node*>(sender);
  selectedKind_ = cell->tag();
  frame_ = cell->add(spriteOf("d473.png"), cell->contentSize().centre(), 1, kFrameTag);
  frame_->setScale(1.2f);
}

void EtchItemInfoPanle::dropSelection() {
  selectedKind_ = -1;
  if (frame_) frame_->removeFromParent();
}

// ---- Branding and removing

void EtchItemInfoPanle::menuEtchCallBack() {
  if (const auto etch = store_->selection()) brand(*etch);
}

void EtchItemInfoPanle::menuSeparateCallBack() {
  if (selectedKind_ < 0) return toast("dialog.etch.text7");
  separate(selectedKind_);
}

void EtchItemInfoPanle::brand(Etch etch) {
  if (busy_ || uid_ == 0) return;
  askedPiece = uid_;
  ask(this, Packet_C2S_EtchedHouseBrand::of(uid_, etch.etchType, etch.etchId), &EtchItemInfoPanle::waitEtchRes,
      {.busy = &busy_});
}

void EtchItemInfoPanle::separate(int notchKind) {
  if (busy_ || uid_ == 0) return;
  askedPiece = uid_;
  ask(this, Packet_C2S_EtchedHouseUnBrand::of(uid_, notchKind), &EtchItemInfoPanle::waitSepaRes, {.busy = &busy_});
}

void EtchItemInfoPanle::waitEtchRes(float) {
  if (take<Packet_S2C_EtchedHouseBrand>(this)) showChange("dialog.etch.text9");
}

void EtchItemInfoPanle::waitSepaRes(float) {
  if (take<Packet_S2C_EtchedHouseUnBrand>(this)) showChange("dialog.etch.text8");
}

void EtchItemInfoPanle::showChange(const char* key) {
  toast(key, kToastGreen);
  store_->reload();
  if (askedPiece == uid_) showNotches();
}

}  // namespace items
