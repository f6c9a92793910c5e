#include "engine/notifications.h"
#include "items/weapons/drawings_window.h"
#include "protocol/requests/equipment.h"
#include "protocol/window_answers.h"
#include "ui/items/label_line.h"
#include "ui/items/weapon_rules.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace items {
namespace {

constexpr u32 kSoldAnswer = Packet_S2C_ExclusvieWeaponDecomposePatch::kId;
constexpr int kStonesForAPiece = 20, kSummaryTag = 99;

// Sells some copies of a drawing's piece for quench stones.
class CPatchSellDlg : public ModalLayer {
 public:
  explicit CPatchSellDlg(int drawingId) : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}), piece_(drawingId) {
    initUI();
    maxCallback();
    notifications::observe(std::to_string(kSoldAnswer), {this, &CPatchSellDlg::sellAck});
  }

  void addCallback() { refresh(quantity_ + 1); }
  void reduceCallback() { refresh(quantity_ - 1); }
  void maxCallback() { refresh(weapon::drawingsOwned(piece_)); }

  void confirmCallback() {
    if (weapon::drawingsOwned(piece_) < quantity_) return;
    asked_ = true;
    Packet_C2S_ExWeaponAppointDecompsePatch::of(piece_, u32(quantity_)).send();
  }

  // Nobody will count off a sale that is still under way, so the stock is asked for anew.
  void cancelCallback() {
    if (auto* drawings = findNamed<CExWeaponResDlg>(CExWeaponResDlg::kName); drawings && asked_) drawings->reload();
    leave();
  }

  void sellAck(Object* message) {
    auto* buffer = dynamic_cast<Dedude::Buffer*>(message);
    if (!buffer || !parent() || !asked_) return;  // else that sale was cancelled
    const u32 sold = read<Packet_S2C_ExclusvieWeaponDecomposePatch>(*buffer).count;
    if (exclusiveWeaponObject* entry = weapon::stock(piece_))
      entry->materialCount -= std::min(sold, entry->materialCount);
    leave();
  }

 private:
  void initUI() {
    const float middle = background->width() / 2;
    Menu* buttons = addMenuTo(background, 1);
    button(buttons, {"c47", "milleniumprison.ok", {middle - 100, 45}}, {this, &CPatchSellDlg::confirmCallback});
    button(buttons, {"c47", "dialog.appoint.autosell.text10", {middle + 100, 45}},
           {this, &CPatchSellDlg::cancelCallback});
    button(buttons, {"c62", "market.max", {490, 180}}, {this, &CPatchSellDlg::maxCallback});
    auto stepper = [&](const char* sign, float x, TapCallback tap) {
      Node* item = button(buttons, {.looks = "c63", .at = {x, 180}}, std::move(tap));
      picture(item, sign, item->contentSize().centre(), kCentre, 1);
    };
    stepper("d388.png", 325, {this, &CPatchSellDlg::addCallback});
    stepper("d386.png", 405, {this, &CPatchSellDlg::reduceCallback});
    Sprite* box = picture(background, "UI/a/a318.png", {150, 180});
    shown_ = label(box, {}, {5, box->height() / 2}, 16, {0, 220, 0}, kLeft);
  }

  void refresh(i64 quantity) {
    constexpr Colour kPlain{243, 243, 218};
    quantity_ = std::max<i64>(1, std::min(quantity, weapon::drawingsOwned(piece_)));
    shown_->setText(std::to_string(quantity_));
    if (Node* old = background->childByTag(kSummaryTag)) old->removeFromParent();
    const std::vector<Run> runs{{"exWeapon.text26", kPlain},
                                {weapon::drawingName(piece_), kWeaponPurple},
                                {"*" + std::to_string(quantity_), kPlain},
                                {"exWeapon.text52", kPlain},
                                {"exWeapon.text24", kDrawingGold},
                                {"*" + std::to_string(quantity_ * kStonesForAPiece), kPlain},
                                {"exWeapon.text53", kPlain}};
    background->add(make<MultiColourLabel>(runs, 16), {25, 110}, 1, kSummaryTag)->setAnchor(kLeft);
  }

  void leave() {
    removeFromParent();
    if (auto* drawings = findNamed<CExWeaponResDlg>(CExWeaponResDlg::kName))
      weapon::drawingsOwned(piece_) > 0 ? drawings->refresh() : drawings->updateScroll();
  }

  int piece_;
  i64 quantity_ = 1;
  Label* shown_ = nullptr;
  bool asked_ = false;
};

const Door kDoor = door(
    "CPatchSellDlg", [](const Open& o) -> Node* { return make<CPatchSellDlg>(jsonInt(o.p, "drawingId")); },
    R"({"drawingId": 21})");

}  // namespace
}  // namespace items
