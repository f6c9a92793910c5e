#include "ui/items/item_lock.h"

#include "protocol/bag.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/items/popup_parts.h"
#include "ui/kit/countdown.h"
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
  MenuItem* item = button(menu, {.looks = "c53", .at = {size_.width / 2, size_.height - 13}, .tag = kLockTag, .z = 1},
                          {this, &ItemInfoPanel::onLock});
  item->showWhile({this, &ItemInfoPanel::offersLock});
  const Vec middle = item->contentSize().centre();
  picture(item, "d362.png", {20, middle.y}, kCentre, 1)->showWhile({this, [this] { return lock() > Lock::Open; }});
  for (auto [key, state] :
       {std::pair{"eq.unlock", Lock::Open}, {"eq.lock", Lock::Locked}, {"eq.unlocking", Lock::Unlocking}}) {
    Label* words = label(item, {}, {55, middle.y}, 15);
    popup::showKey(words, key);
    words->showWhile({this, [this, state = state] { return lock() == state; }});
  }
  auto* clock = item->add(make<BitmapLabel>("", "fonts/Arial_Money.fnt"), middle - Vec{0, 20}, 1);
  clock->setScale(0.3f);
  clock->showWhile({this, [this] { return lock() == Lock::Unlocking; }});
  countdown(
      clock, [this] { return lock() == Lock::Unlocking ? bag::findDetail(itemId)->getLeavetime() : 0; },
      [](i64 left) { return CCDataUitls::getTimeHourStr(left); }, {}, 0.1f);
}

ItemInfoPanel::Lock ItemInfoPanel::lock() const {
  const bag::Detail* detail = isOwn_ ? bag::findDetail(itemId) : nullptr;
  if (!detail || !isLockable(kindOfItem(itemId))) return Lock::None;
  const int left = detail->getLeavetime();
  return left == 0 ? Lock::Open : left < 0 ? Lock::Locked : Lock::Unlocking;
}

bool ItemInfoPanel::offersLock() const {
  if (lock() != Lock::Open) return lock() != Lock::None;
  return bag::findItem(itemId)->getExpireTime() <= 0 || locksById(kindOfItem(itemId));
}

void ItemInfoPanel::onLock() {
  if (lock() == Lock::Open) {
    logDebug("-------begin eqDbId=%d", int(itemId));
    director().runningScene()->addChild(make<CCEquipBindTypeDialog>(itemId), kDialogZ);
  } else if (lock() != Lock::None) {
    const bool locked = lock() == Lock::Locked;
    question(this, {.text = locked ? "eq.ok.unlocking" : "eq.cancle.unlocking",
                    .form = locked ? Question::LeftBlock : Question::Line,
                    .yes = [this, asked = itemId](bool) {
                      // Once it is open, it would be locked again.
                      if (itemId == asked && lock() > Lock::Open)
                        Protocol::Packet_C2S_EquipBind::of(asked, bag::findDetail(asked)->bindType).send();
                    }});
  }
}

// ---- The dialog

CCEquipBindTypeDialog::CCEquipBindTypeDialog(u32 uid)
    : ModalLayer({.back = "UI/a/a141.png", .title = "eq.locking.title", .close = nullptr}), uid_(uid) {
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
  Protocol::Packet_C2S_EquipBind::of(uid_, u8(GlobelValue::s_selectEquipBindType)).send();
  removeFromParent();
}
