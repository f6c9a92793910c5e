#include "ui/items/item_lock.h"

#include "protocol/bag.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "ui/items/item_cells.h"
#include "ui/items/popup_parts.h"
#include "ui/kit/kit.h"

namespace {

constexpr int kNormalMode = 1, kAdvancedMode = 2;
constexpr int kBestUnlockableQuality = 3;
constexpr int kDialogZ = 100;

bool locksByType(XmlRecord kind) { return kind.integer("type") == ItemType::kMaterial || kind.integer("type") == 103; }

bool locksById(XmlRecord kind) {
  constexpr int kIds[] = {700, 703, 704, 705, 707, 708, 713};
  return kind.integer("type") > ItemType::kLastEquipment && kind.integer("type") != ItemType::kBattleFlag &&
         std::find(std::begin(kIds), std::end(kIds), kind.ident()) != std::end(kIds);
}

bool isLockable(XmlRecord kind) {
  return kind.integer("qualityType") > kBestUnlockableQuality || locksByType(kind) || locksById(kind);
}

}  // namespace

// ---- The pop-up's lock button

void ItemInfoPanel::addLockButton(Menu* menu) {
  // Its clock hangs down over the next button.
  lockButton_ = button(menu, {.looks = "c53", .at = {size_.width / 2, size_.height - 13}, .tag = kLockTag, .z = 1},
                       {this, &ItemInfoPanel::onLock});
  const Vec middle = lockButton_->contentSize().centre();
  padlock_ = picture(lockButton_, "d362.png", {20, middle.y}, kCentre, 1);
  lockState_ = label(lockButton_, {}, {55, middle.y}, 15);
  lockTime_ = lockButton_->add(make<BitmapLabel>("", "fonts/Arial_Money.fnt"), middle - Vec{0, 20}, 1);
  lockTime_->setScale(0.3f);
}

void ItemInfoPanel::showLockLook(const char* key, bool padlock) {
  popup::showKey(lockState_, key);
  padlock_->setVisible(padlock);
  lockTime_->setText("");
}

void ItemInfoPanel::clearLock() {
  canLock = isLocked = isUnlocking = false;
  unschedule(&ItemInfoPanel::tickUnlocking);
  showLockLook("eq.unlock", false);
  lockButton_->setVisible(false);
}

void ItemInfoPanel::showLockState() {
  clearLock();
  const XmlRecord kind = kindOfItem(itemId);
  if (!kind) return;
  if (const bag::Detail* detail = bag::findDetail(itemId); detail && isLockable(kind)) {
    const int left = detail->getLeavetime();
    canLock = left == 0;
    isLocked = left < 0;
    isUnlocking = left > 0;
  }
  const bool timed = bag::findItem(itemId)->getExpireTime() > 0;
  lockButton_->setVisible(isLocked || isUnlocking || (canLock && !timed) || locksById(kind));
  if (isLocked) showLockLook("eq.lock", true);
  if (!isUnlocking) return;
  showLockLook("eq.unlocking", true);
  schedule(&ItemInfoPanel::tickUnlocking, 1);
  tickUnlocking(0);
}

// A lock answer is written into the detail, so that one clock serves both.
void ItemInfoPanel::tickUnlocking(float) {
  const bag::Detail* detail = bag::findDetail(itemId);
  const int left = detail ? detail->getLeavetime() : 0;
  lockTime_->setText(left > 0 ? CCDataUitls::getTimeHourStr(left) : "");
  if (left == 0) showLockLook("eq.unlock", false);
}

void ItemInfoPanel::onLock() {
  showLockState();  // the count-down may have ended since
  if (canLock) {
    logDebug("-------begin eqDbId=%d", int(itemId));
    director().runningScene()->addChild(make<CCEquipBindTypeDialog>(this), kDialogZ);
  } else if (isLocked || isUnlocking) {
    question(this, {.text = isLocked ? "eq.ok.unlocking" : "eq.cancle.unlocking",
                    .form = isLocked ? Question::LeftBlock : Question::Line,
                    .yes = [this, asked = itemId](bool) {
                      if (itemId != asked) return;
                      showLockState();
                      if (!canLock) onOk(false);  // else it would be locked again
                    }});
  }
}

void ItemInfoPanel::onOk(bool) {
  const bag::Detail* detail = bag::findDetail(itemId);
  if (canLock) return sendLock(itemId, GlobelValue::s_selectEquipBindType);
  if (detail && (isLocked || isUnlocking)) sendLock(itemId, detail->bindType);
}

void ItemInfoPanel::sendLock(u32 uid, int mode) {
  auto follow = [this, uid] {
    if (itemId == uid) showLockState();
  };
  askThen(this, Protocol::Packet_C2S_EquipBind::of(uid, u8(mode)), follow);
}

// ---- The dialog

CCEquipBindTypeDialog::CCEquipBindTypeDialog(ItemInfoPanel* popup)
    : ModalLayer({.back = "UI/a/a141.png", .title = "eq.locking.title", .close = nullptr}),
      popup_(popup),
      uid_(popup->itemId) {
  button(menu, {"c57", "cancel", {500, 155}, 1}, {this, &ModalLayer::menuCloseCallback});
  button(menu, {"c57", "comfirm", {300, 155}, 2}, {this, &CCEquipBindTypeDialog::onConfirm});

  const XmlRecord kind = kindOfItem(uid_);
  const bool hasModes = !locksByType(kind) && !locksById(kind);
  label(background, hasModes ? "eq.locking.select.lockmode" : "item.ok.lock",
        {background->width() / 2, background->height() - 65}, 20);
  if (!hasModes) return;

  for (int mode : {kNormalMode, kAdvancedMode}) {
    const bool normal = mode == kNormalMode;
    auto* box = make<TickBox>(false, TapCallback(this, [this, mode] { chooseMode(mode); }));
    modes_[mode - 1] = menu->add(box, {normal ? 258 : 455, 250}, 0, mode + 2);
    label(background, normal ? "eq.locking.normal.lock" : "eq.locking.advance.lock", {normal ? 117 : 314, 150}, 18,
          kWhite, kLeft);
  }
  chooseMode(GlobelValue::s_selectEquipBindType);
}

void CCEquipBindTypeDialog::chooseMode(int mode) {
  GlobelValue::s_selectEquipBindType = mode;
  modes_[0]->setTicked(mode == kNormalMode);
  modes_[1]->setTicked(mode == kAdvancedMode);
}

void CCEquipBindTypeDialog::onConfirm() {
  if (locksByType(kindOfItem(uid_))) return onOk(false);
  question(this, {.text = GlobelValue::s_selectEquipBindType == kNormalMode ? "eq.ok.lock" : "eq.ok.advanced.lock",
                  .yes = [this](bool) { onOk(false); }});
}

void CCEquipBindTypeDialog::onOk(bool) {
  logDebug("-------eqDbId=%d", int(uid_));
  if (popup_) popup_->sendLock(uid_, GlobelValue::s_selectEquipBindType);
  removeFromParent();
}
