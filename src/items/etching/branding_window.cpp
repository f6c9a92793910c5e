#include "items/etching/notch_panel.h"
#include "items/icon_drag.h"
#include "protocol/requests/equipment.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/etch_popup.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/items/piece_detail.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace items {
namespace {

constexpr Rect kStoreArea{{548, 11}, {220, 380}};
constexpr Vec kItemPopupAt{560, 35}, kEtchPopupAt{70, 35};
constexpr float kPopupsCloseAt = 31;
constexpr DragRule kEtchDrag{.opacity = 210};

// The player's pieces that have notches.
class EtchItemScroll : public Node {
 public:
  explicit EtchItemScroll(EtchItemInfoPanle* notchPanel) : notchPanel_(notchPanel) {
    Sprite* back = picture(this, "UI/a/a402.png", {}, kBottomLeft);
    label(back, "dialog.intensify.title1", {back->width() / 2, back->height() - 10}, 18, kPaleYellow);
  }

  void updateEtchItemList(const std::vector<u32>& uids) {
    list(this,
         {.pos = {33, 25},
          .view = {220, 380},
          .grid = {2, 97, 90, 36, 36},
          .count = int(uids.size()),
          .cell = [uids](int i) { return itemCell(uids[i], {.wearer = true}); },
          .picked = [this, uids](int i) { updateItem(uids[i]); }},
         1);
  }

 private:
  // Blank until the detail is there, so that nothing is branded into the piece that was chosen before.
  void updateItem(u32 uid) {
    notchPanel_->updateInfos(0);
    withDetail(this, uid, [this, uid](const bag::Detail&) { notchPanel_->updateInfos(uid); });
  }

  EtchItemInfoPanle* notchPanel_;
};

// Brands etches into the notches of equipment, and takes them out again.
class CEtchItemDialog : public CCDialogBase1 {
 public:
  CEtchItemDialog() {
    store_ = add(make<EtchItemStorage>(), kStoreArea.origin(), 3);
    notchPanel_ = add(make<EtchItemInfoPanle>(store_), {250, 11}, 1);
    pieces_ = add(make<EtchItemScroll>(notchPanel_), {10, 11}, 2);
    CCProgress::openProgress();
    if (!GlobelValue::isLoadItems) Protocol::Packet_C2S_EquipmentLoadAll().send();
    schedule(&CEtchItemDialog::loadItems);
  }

  void loadItems(float) {
    if (!GlobelValue::isLoadItems) return;
    unschedule(&CEtchItemDialog::loadItems);
    pieces_->updateEtchItemList(notchedPieces());
    CCProgress::closeProgress();
  }

  bool onTouchBegan(const Touch& touch) override {
    letGo();
    if (const u32 uid = pressedTagIn(pieces_)) {
      itemPopup_ = ItemInfoPanel::sharedItemInfoPanel();
      itemPopup_->showItem(uid, kItemPopupAt);
      return true;
    }
    std::optional<Etch> etch = notchPanel_->getSelectMenulId();
    fromNotch = etch.has_value();
    if (!etch) etch = store_->getSelectMenulInfo();
    if (!etch) return true;
    held_ = *etch;
    etchPopup_ = CCEtchInfoPanel::sharedEtchInfoPanel(false);
    etchPopup_->showEtchInfo(held_.etchType, held_.etchId, kEtchPopupAt);
    drag_.arm(touch, held_.picture(), kEtchDrag);
    return true;
  }

  void onTouchMoved(const Touch& touch) override {
    const Vec moved = inDesignPoints(touch.location - touch.start);
    if (std::max(std::abs(moved.x), std::abs(moved.y)) >= kPopupsCloseAt) closePopups();
    drag_.follow(touch);
  }

  void onTouchEnded(const Touch& touch) override {
    closePopups();
    const std::optional<Vec> at = drag_.drop(touch);
    if (!at) return;
    if (fromNotch) return notchPanel_->separate(held_.etchType);
    if (!kStoreArea.contains(*at)) notchPanel_->brand(held_);
  }

  void onTouchCancelled(const Touch&) override { letGo(); }

  void onLeave() override {
    closePopups();
    CCDialogBase1::onLeave();
  }

 private:
  void letGo() {
    drag_.cancel();
    closePopups();
  }

  void closePopups() {
    if (itemPopup_) itemPopup_->close();
    if (etchPopup_) etchPopup_->close();
  }

  EtchItemStorage* store_;
  EtchItemInfoPanle* notchPanel_;
  EtchItemScroll* pieces_;
  Weak<ItemInfoPanel> itemPopup_;
  Weak<CCEtchInfoPanel> etchPopup_;
  IconDrag drag_{this};
  Etch held_;
  bool fromNotch = false;
};

const Door kDoor = door<CEtchItemDialog>("CEtchItemDialog");

}  // namespace
}  // namespace items
