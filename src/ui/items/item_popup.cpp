#include "ui/items/item_popup.h"

#include "config/lookups/equipment_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/general.h"
#include "protocol/rebuild.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/equipment.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/etch_popup.h"
#include "ui/items/item_card.h"
#include "ui/items/item_cells.h"
#include "ui/items/piece_detail.h"
#include "ui/items/popup_parts.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"

namespace {

constexpr int kCastLevel = 60, kEnchantLevel = 250, kAttributeLockVip = 8;
constexpr int kFirstEtchKind = 29, kEtchIconTag = 325;
constexpr int kMenuZ = 10, kShowAreaZ = 20;

std::array<u8*, 3> attributeLocks() {
  return {&GlobelValue::s_isLockAttri1, &GlobelValue::s_isLockAttri2, &GlobelValue::s_isLockAttri3};
}

bool canBeCast(const ItemData* item) {
  return item && StoreLookups::getItemCastXml(item->itemId) && item->getExpireTime() < 1 &&
         player::cityLevel() >= kCastLevel;
}

bool canBeEnchanted(const ItemData& item, XmlRecord kind) {
  return kind.integer("type") <= ItemType::kLastEquipment && item.getExpireTime() < 1 &&
         kind.integer("needLevel") >= ItemType::kEnchantNeedLevel && player::cityLevel() >= kEnchantLevel;
}

bool isEquipment(int type) { return type >= 1 && type <= ItemType::kLastEquipment; }
bool isBox(int type) { return type == 101 || type == 103 || type == 105 || type == 112; }

// A task's link opens the smithy above the ordinary windows; what is opened from it must not lie beneath it.
int zOver(Node* host) { return dynamic_cast<CCDialogBase1*>(host) ? std::max(host->z(), Open().z) : Open().z; }

}  // namespace

// ---- Showing in chat

CCItemShowArea::CCItemShowArea() {
  setAnchor(kBottomLeft);
  setVisible(false);
}

// The channels are those of this moment: the pop-up may be older than the player's guild.
void CCItemShowArea::showItem(int uid) {
  constexpr int kGuildMember = 2, kWorldChatLevel = 40;
  const struct {
    const char* key;
    u8 channel;
    bool open;
  } channels[] = {{"chat.area", 4, true},
                  {"chat.country", 2, player::country() != 0},
                  {"chat.crops", 3, player::guildState() == kGuildMember},
                  {"chat.all", 1, player::cityLevel() >= kWorldChatLevel}};

  itemId = uid;
  removeAllChildren();
  const float middle = picture(this, "UI/a/a382.png", {}, kBottomLeft)->width() / 2;
  label(this, "chat.showitems", {middle, 215}, 16, kCream);
  Menu* menu = addMenuTo(this, 1);
  int tag = 0, y = 180;
  for (const auto& each : channels) {
    ++tag;
    if (!each.open) continue;
    button(menu, {"c47", each.key, {middle, y}, tag}, {this, [this, channel = each.channel] { send(channel); }});
    y -= 50;
  }
  setVisible(true);
}

void CCItemShowArea::send(u8 channel) {
  if (bag::findItem(itemId)) Protocol::Packet_C2S_ShowEquipment::of(channel, itemId).send();
  itemId = 0;
  setVisible(false);
}

// ---- The frame and its buttons

ItemInfoPanel::ItemInfoPanel() {
  size_ = popup::addCard(this)->contentSize();
  const auto [width, height] = size_;
  icon_ = popup::addIcon(this, size_);
  card_ = add(make<ItemCard>(size_, TapCallback(this, [this] { openEnchanting(nullptr); })), {}, 1);

  Menu* menu = addMenuTo(this, kMenuZ);
  addLockButton(menu);
  button(menu, {.looks = "c223", .text = "eq9", .at = {width / 2, height - 44}, .size = 16, .colour = kYellow},
         {this, &ItemInfoPanel::onShow})
      ->showWhile({this, [this] { return !isShopUse; }});
  button(menu, {.looks = "c244", .at = {width - 18, height - 50}}, {this, &ItemInfoPanel::itemCastCallback})
      ->showWhile({this, &ItemInfoPanel::offersCast});
  addSlotsAndToggles(menu);
  showArea = add(make<CCItemShowArea>(), {17, 25}, kShowAreaZ);
  showEtches(nullptr, {});
}

bool ItemInfoPanel::offersCast() const {
  const ItemData* item = isOwn_ && !isShopUse ? bag::findItem(itemId) : nullptr;
  return item && (canBeCast(item) || canBeEnchanted(*item, kindOfItem(itemId)));
}

void ItemInfoPanel::addSlotsAndToggles(Menu* menu) {
  constexpr float kEtchX[] = {45, 79, 114};
  for (int i = 0; i < 3; ++i) {
    auto showEtch = [i](Object* slot) {
      const int id = static_cast<Node*>(slot)->tag();
      if (id >= 1) CCEtchInfoPanel::sharedEtchInfoPanel(true)->showEtchInfo(kFirstEtchKind + i, id, {400, 60});
    };
    etchButtons_[i] = button(menu, {.looks = "d787.png", .at = {kEtchX[i], 281}, .tag = 0}, {this, showEtch});
    etchButtons_[i]->setScale(0.6f);

    toggles_[i] = make<TickBox>(*attributeLocks()[i] != 0, TapCallback(this, [this, i] { onToggle(i); }));
    menu->add(toggles_[i], {130, 0}, 0, kFirstAttributeLockTag + i)->setScale(0.65f);  // each fill sets the height
    toggles_[i]->showWhile(
        {this, [this] { return isOwn_ && hasAttributeLocks_ && player::vip() >= kAttributeLockVip; }});
  }
}

ItemInfoPanel* ItemInfoPanel::sharedItemInfoPanel() {
  return popup::shared<ItemInfoPanel>(kSharedTag, [] {
    auto* panel = make<ItemInfoPanel>();
    panel->setIsShopUse(true);
    fitToScreen(panel);
    return panel;
  });
}

void ItemInfoPanel::close() {
  stopWaitingForDetail(this);
  if (!visible()) return;
  setVisible(false);
  card_->emptyEquipment();
}

void ItemInfoPanel::onLeave() {
  Layer::onLeave();
  Scene* scene = director().runningScene();
  if (auto* etch = scene ? scene->child<CCEtchInfoPanel>(CCEtchInfoPanel::kSharedTag) : nullptr) etch->close();
}

void ItemInfoPanel::runRebuildAction() { playOnce(this, {"CZ%02d.png", 10, 1}, {size_.width / 2 + 15, 60}, kMenuZ); }

void ItemInfoPanel::onShow() {
  if (showArea->visible()) return showArea->setVisible(false);
  showArea->showItem(int(itemId));
}

void ItemInfoPanel::itemCastCallback() {
  append();
  Object* opener = dynamic_cast<CCDialogBase1*>(parent());
  if (ItemCastStatics::castState != 0 || !canBeCast(bag::findItem(itemId))) return openEnchanting(opener);
  openWindow("CCItemCastDialog", {.z = zOver(parent()), .p = jsonOf({{"uid", int(itemId)}}), .opener = opener});
}

void ItemInfoPanel::openEnchanting(Object* opener) {
  if (player::cityLevel() < kEnchantLevel) return toast("enchant.text13", kToastGreen);
  openWindow("CCEnchantDialog", {.z = zOver(parent()), .p = jsonOf({{"uid", int(itemId)}}), .opener = opener});
}

// A rebuild needs one attribute to roll, so the third is never locked.
void ItemInfoPanel::onToggle(int index) {
  const auto locks = attributeLocks();
  const auto locked = std::count_if(locks.begin(), locks.end(), [](const u8* lock) { return *lock != 0; });
  *locks[index] = !*locks[index] && locked < 2;
  toggles_[index]->setTicked(*locks[index]);
}

// ---- What the fills share

void ItemInfoPanel::showNothing() {
  card_->showEmpty();
  icon_->setVisible(false);
}

void ItemInfoPanel::showIcon(const std::string& file) {
  changeIcon(icon_, file);
  icon_->setVisible(true);
}

void ItemInfoPanel::showEtches(XmlRecord kind, std::array<int, 3> ids) {
  const bool notched = kind.integer("hasNotch") != 0;
  for (int i = 0; i < 3; ++i) {
    MenuItem* slot = etchButtons_[i];
    if (Node* old = slot->childByTag(kEtchIconTag)) old->removeFromParent();
    slot->setVisible(notched);
    slot->setTag(std::max(ids[i], 0));
    slot->setEnabled(ids[i] >= 1);
    const std::string icon = notched && ids[i] >= 1 ? EquipmentLookups::getEtchIcon(kFirstEtchKind + i, ids[i]) : "";
    if (!icon.empty())
      slot->add(iconOf("Image/Item/" + icon), slot->contentSize().centre(), 1, kEtchIconTag)->setScale(0.32f);
  }
}

// ---- Items of the bag

void ItemInfoPanel::updateInfos(u32 uid, bool rebuildPreview, bool showAttributeLocks) {
  isOwn_ = true;
  hasAttributeLocks_ = showAttributeLocks;
  showEtches(nullptr, {});
  if (uid != showArea->itemId) showArea->setVisible(false);
  const ItemData* item = bag::findItem(uid);
  const XmlRecord kind = kindOfItem(uid);
  const bool twoEnchants = kind.integer("type") == ItemType::kTwoEnchants;  // then the attributes stand a row higher
  for (int i = 0; i < 3; ++i) {
    toggles_[i]->setTicked(*attributeLocks()[i]);
    toggles_[i]->setY(106 - popup::kRowStep * (i - twoEnchants));
  }
  itemId = uid;
  if (!kind) return showNothing();

  quality = kind.integer("qualityType");
  showIcon(itemPicture(kind));

  const bag::Detail* detail = bag::findDetail(uid);
  const int type = kind.integer("type");
  if (isEquipment(type)) {
    showOwnedEquipment(kind, rebuildPreview);
  } else if (ItemType::isUtensil(type)) {
    card_->showUtensil(kind, detail ? std::optional(detail->mainValue) : std::nullopt);
  } else if (type == ItemType::kBattleFlag) {
    card_->showFlag(kind, detail, false);
  } else if (isBox(type)) {
    card_->showBox(kind, item->count);
  } else {
    card_->showMaterial(kind, item->count);
  }
}

void ItemInfoPanel::showOwnedEquipment(XmlRecord kind, bool rebuildPreview) {
  card_->showEquipment(kind);
  const bag::Detail* detail = bag::findDetail(itemId);
  if (!detail) return;

  card_->showEnchantRows(kind, kind.integer("needLevel") >= ItemType::kEnchantNeedLevel);
  card_->showEnchants(detail->enchants, true);
  card_->showValues(kind, *detail, "eq.limit_1");
  if (rebuildPreview) {
    const auto& bench = GlobelValue::rebuildEqInfo;
    card_->showPreview({bench.pendingValue1, bench.pendingValue2, bench.pendingValue3});
  }
  showEtches(kind, {int(detail->etchStamp1), int(detail->etchStamp2), int(detail->etchStamp3)});
}

void ItemInfoPanel::updateInfosExt(Callback<> appendDialog, u32 uid, bool rebuildPreview, bool showAttributeLocks) {
  append = std::move(appendDialog);
  updateInfos(uid, rebuildPreview, showAttributeLocks);
}

void ItemInfoPanel::showItem(u32 uid, Vec at) {
  updateInfos(uid);
  setPosition(at * screenScale());
  setVisible(true);
  if (bag::findDetail(uid)) return;
  withDetail(this, uid, [this, uid](const bag::Detail&) {
    if (itemId == uid) updateInfos(uid);
  });
}

void ItemInfoPanel::checkItemStatus(int generalId) {
  const auto* general = roster::findGeneral(generalId);
  card_->warnOfLevel(general && general->level < kindOfItem(itemId).integer("needLevel"));
}

// ---- Anything else

void ItemInfoPanel::showItem(int configId, int level, double value1, double value2, double value3, int etch29,
                             int etch30, int etch31, int uid) {
  itemId = uid;
  isOwn_ = false;
  showEtches(nullptr, {});
  const XmlRecord kind = StoreLookups::getItemInfo(configId);
  if (!kind) return showNothing();
  showIcon(itemPicture(kind));

  const int type = kind.integer("type");
  bag::Detail values;
  values.level = level;
  if (type == ItemType::kMaterial) return card_->showMaterial(kind, 1);
  if (ItemType::isUtensil(type)) return card_->showUtensil(kind, kind.number("effectValue"));
  if (type == ItemType::kBattleFlag) return card_->showFlag(kind, &values, false);
  if (!isEquipment(type)) return card_->showBox(kind, std::nullopt);

  const XmlRecord subEffect = kind.child("SubEffect");
  bag::detailValues(values, configId, level);
  values.subValue = u32(subEffect.integer("value") + subEffect.integer("increase") * (i64{level} - 1));
  std::tie(values.rebuildValue1, values.rebuildValue2, values.rebuildValue3) = std::tuple(value1, value2, value3);
  const bag::Detail* known = bag::findDetail(itemId);
  card_->showEquipment(kind);
  card_->showEnchants(known ? known->enchants : Protocol::Enchants{}, false);
  card_->showValues(kind, values, "eq.limit");
  showEtches(kind, {etch29, etch30, etch31});
}

void ItemInfoPanel::showItem(int configId, int level, double value1, double value2, double value3, int etch29,
                             int etch30, int etch31, Vec at) {
  showItem(configId, level, value1, value2, value3, etch29, etch30, etch31, 0);
  setPosition(at * screenScale());
  setVisible(true);
}

void ItemInfoPanel::showItem(const std::string& picture, const std::string& name, i64 count, int useExtCaption) {
  stopWaitingForDetail(this);
  isOwn_ = false;
  showEtches(nullptr, {});
  showIcon(picture);
  card_->showNamed(name, count, useExtCaption != 0);
}

void ItemInfoPanel::updateLocalInfos(int configId) {
  isOwn_ = false;
  const XmlRecord kind = StoreLookups::getItemInfo(configId);
  if (!kind) return showNothing();
  showIcon(itemPicture(kind));
  card_->showUnrolled(kind);
}

void ItemInfoPanel::showFlagItem(const bag::Detail& flag, bool preview) {
  stopWaitingForDetail(this);
  isOwn_ = false;
  showEtches(nullptr, {});
  const XmlRecord kind = StoreLookups::getItemInfo(int(flag.dbId));
  if (!kind) return showNothing();
  showIcon(itemPicture(kind));
  card_->showFlag(kind, &flag, preview);
}
