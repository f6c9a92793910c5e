#include "ui/generals/equipment_panels.h"

#include "config/lookups/store_lookups.h"
#include "protocol/bag.h"
#include "protocol/general.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/items/flag_signs.h"
#include "ui/items/item_popup.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/resources/resource_manager.h"

namespace {

constexpr int kPieceTag = 123, kChosenTag = 321;
constexpr int kBattleFlag = 11, kBattleFlagLevel = 220;
constexpr int kTypeOfPlace[] = {kBattleFlag, 5, 1, 6, 3, 2, 7, 4};  // left and right, from the top

// Whose choice the player has made last, and so wants to read about.
Weak<EquipmentPicker> lastPicker;

constexpr Size kGridView{270, 318};
constexpr Grid kGrid{3, 85, 90, 8, 10};

Sprite* pictureOf(XmlRecord kind) {
  return resources().spriteWithFile("Image/" + kind.text("icon"), CCReourceManager::kStandByPicture);
}

void addMarks(Node* piece, const ItemData& item, XmlRecord kind) {
  textBlock(piece, strf("+%d", i16(item.level)), {25, piece->height() - 10}, 18, {52, 183, 81}, {50});
  addFlagSigns(piece, kind);
}

const MenuItem* pressedOf(const std::vector<MenuItem*>& items) {
  auto found = std::find_if(items.begin(), items.end(), [](MenuItem* item) { return item->isSelected(); });
  return found == items.end() ? nullptr : *found;
}

}  // namespace

void EquipmentPicker::setItemInfoPanel(ItemInfoPanel* panel) { itemInfoPanel = panel; }

void EquipmentPicker::updateItem() {
  lastPicker = this;
  if (!bag::findDetail(selectItemId)) {
    ask(this, Protocol::Packet_C2S_LoadSingleEquipmentInfo::of(selectItemId), &EquipmentPicker::loadSingleItem);
  } else if (itemInfoPanel) {
    itemInfoPanel->updateInfos(selectItemId, false, false);
  }
}

// An answer about another piece doesn't end the wait, or the request would go round for ever.
void EquipmentPicker::loadSingleItem(float) {
  if (bag::findDetail(selectItemId) && take<Protocol::Packet_S2C_LoadSingleEquipmentInfo>(this) &&
      lastPicker.get() == this)
    updateItem();
}

// ---- The places.

MenuLayer::MenuLayer() {
  Sprite* back = picture(this, "UI/a/a112.png", {}, kBottomLeft);
  const Vec top{back->width() / 2, back->height()};
  Menu* menu = addMenuTo<MyMenu>(back);
  for (int place = 0; place < int(std::size(kTypeOfPlace)); ++place) {
    const Vec at = top + Vec{place % 2 ? 45 : -45, -70 - 78 * (place / 2)};
    const std::string look = place == 0 ? "d357_1.png" : strf("d35%d.png", place);
    slots.push_back(
        button(menu, {.looks = look, .at = at, .tag = -kTypeOfPlace[place], .z = 1}, {this, &MenuLayer::menuCallBack}));
  }
  if (player::cityLevel() >= kBattleFlagLevel) {
    slots[0]->add(spriteOf("d1155.png"), slots[0]->contentSize().centre());
  } else {
    slots[0]->setVisible(false);
  }
  nameLabel = label(this, {}, top + Vec{-25, -20}, 15, kCream, kCentre, 1);
  levelLabel = label(this, {}, top + Vec{25, -20}, 15, {0, 255, 0}, kCentre, 1);
}

void MenuLayer::updateGeneralItems(int id) {
  selectType = 0;
  selectItemId = 0;
  for (size_t place = 0; place < slots.size(); ++place) {
    slots[place]->removeChildByTag(kPieceTag);
    slots[place]->removeChildByTag(kChosenTag);
    slots[place]->setTag(-kTypeOfPlace[place]);
  }
  nameLabel->setText(StoreLookups::getGeneralInfo(id).text("name"));
  const auto* own = roster::findGeneral(id);
  levelLabel->setText(own ? std::to_string(own->level) + gameText("general.info.lvl") : "");
  if (own) generalId = id;
  if (id == 0) return;  // that is how the bag marks what nobody wears

  for (const ItemData* item : GlobelValue::getGeneralItems(id)) {
    const XmlRecord kind = StoreLookups::getItemInfo(item->itemId);
    const size_t place =
        std::find(std::begin(kTypeOfPlace), std::end(kTypeOfPlace), kind.integer("type")) - kTypeOfPlace;
    if (place >= slots.size()) continue;
    MenuItem* slot = slots[place];
    slot->setTag(item->dbId);
    slot->removeChildByTag(kPieceTag);
    Sprite* piece = slot->add(pictureOf(kind), slot->contentSize().centre(), 1, kPieceTag);
    piece->setScale(0.7f);
    addMarks(piece, *item, kind);
  }
}

void MenuLayer::menuCallBack(Object* sender) {
  const size_t place = std::find(slots.begin(), slots.end(), sender) - slots.begin();
  if (place >= slots.size()) return;
  const int type = kTypeOfPlace[place];
  if (itemScrollPanel)
    itemScrollPanel->updateItemList(piecesFor ? piecesFor(type) : GlobelValue::getEqItemsSameType(type), type);
  choosePlace(type);
  placeChosen();
}

// After news of the same general the place stays chosen, and a card that told of what he wore there follows.
void MenuLayer::onGeneralChosen(u32 id, CCGeneralsPanel&) {
  const int place = int(id) == int(generalId) ? selectType : 0;
  const u32 worn = selectItemId;
  updateGeneralItems(id);
  if (place == 0) return;
  markPlace(place);
  if (worn == selectItemId || !itemInfoPanel || itemInfoPanel->itemId != worn) return;
  selectItemId ? updateItem() : itemInfoPanel->updateInfos(0);
}

void MenuLayer::choosePlace(int type) {
  markPlace(type);
  if (selectItemId) updateItem();
}

void MenuLayer::markPlace(int type) {
  const size_t place = std::find(std::begin(kTypeOfPlace), std::end(kTypeOfPlace), type) - kTypeOfPlace;
  if (place >= slots.size()) return;
  if (selectSlot) selectSlot->removeChildByTag(kChosenTag);
  selectSlot = slots[place];
  selectSlot->add(spriteOf("d385.png"), selectSlot->contentSize().centre(), 2, kChosenTag);
  selectType = type;
  selectItemId = std::max(selectSlot->tag(), 0);
}

bool MenuLayer::isDressed() const {
  return std::any_of(slots.begin(), slots.end(), [](const MenuItem* slot) { return slot->tag() > 0; });
}

int MenuLayer::getOnSelectItem() const {
  const MenuItem* pressed = pressedOf(slots);
  return pressed ? std::max(pressed->tag(), 0) : 0;
}

// ---- The grid.

EqItemScroll1::EqItemScroll1(Vec pos, int startIndex) : startIndex(startIndex), panelPos(pos) {
  picture(this, "UI/a/a110.png", {}, kBottomLeft);
  // One grid for life: a new one would be asked for touches before the pop-ups that are open over it.
  itemList = add(make<EqItemList>(this), {10, 10}, 1);
}

void EqItemScroll1::updateItemList(const std::vector<ItemData*>& items, int kind) {
  if (kind_ == kind) return itemList->renewItems(items);
  itemList->showItems(items, kind_ ? 0 : startIndex);
  kind_ = kind;
}

int EqItemScroll1::getOnSelectItem() const { return itemList->getOnSelectItemId(); }
void EqItemScroll1::setIsInRect(bool inside) { itemList->setIsInRect(inside); }
Rect EqItemScroll1::touchRect() const { return itemList->viewRect(); }

EqItemList::EqItemList(EqItemScroll1* owner) : CCScrollViewFix(kGridView), owner(owner) {
  setDirection(kVertical);
  menu = listMenu(container());
}

void EqItemList::showItems(const std::vector<ItemData*>& items, int startIndex) {
  fill(items);
  scrollToStart();
  choose(std::min<size_t>(unsigned(startIndex), cells_.size() - 1));
}

void EqItemList::renewItems(const std::vector<ItemData*>& items) {
  fill(items);
  choose(choice_.among(cells_, &Node::tag));
}

void EqItemList::fill(const std::vector<ItemData*>& items) {
  const KeptPlace place(this);
  owner->selectItemId = 0;  // the last one chosen may be gone
  cells_.clear();
  menu->removeAllChildren();
  const float height = std::max(kGrid.height(items.size()), kGridView.height);
  setContentSize({kGridView.width, height});
  for (const ItemData* item : items) {
    const XmlRecord kind = item ? StoreLookups::getItemInfo(item->itemId) : XmlRecord();
    if (!kind) continue;
    auto* cell =
        make<SpriteItem>(pictureOf(kind), pictureOf(kind), nullptr, TapCallback{this, &EqItemList::menuCallBack});
    cell->setScale(0.75f);
    cell->setAnchor(kTopLeft);
    addMarks(cell, *item, kind);
    menu->add(cell, kGrid.at(cells_.size()) + Vec{0, height}, cells_.size(), item->dbId);
    cells_.push_back(cell);
  }
}

void EqItemList::menuCallBack(Object* sender) {
  if (isInRect()) choose(std::find(cells_.begin(), cells_.end(), sender) - cells_.begin());
}

void EqItemList::choose(size_t index) {
  if (index >= cells_.size()) return;
  if (selectItem) selectItem->removeChildByTag(kChosenTag);
  selectItem = cells_[index];
  selectItem->add(spriteOf("d473.png"), selectItem->contentSize().centre(), 2, kChosenTag)->setScale(1.2f);
  owner->startIndex = index;
  owner->selectItemId = selectItem->tag();
  choice_.set(owner->selectItemId);
  owner->updateItem();
}

int EqItemList::getOnSelectItemId() const {
  const MenuItem* pressed = pressedOf(cells_);
  return pressed ? pressed->tag() : -1;
}
