#include "ui/items/item_cells.h"

#include "config/lookups/store_lookups.h"
#include "protocol/bag.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/data_utils.h"
#include "ui/kit/figures.h"
#include "ui/kit/follow.h"
#include "ui/kit/pieces.h"
#include "ui/resources/resource_manager.h"

namespace {

constexpr const char* kStandBy = CCReourceManager::kStandByPicture;
constexpr Size kUsualSize{96, 96};  // while not even the stand-by is there
constexpr Colour kLevelGreen{6, 255, 6};

void addWearer(Node* cell, int generalId) {
  const XmlRecord general = StoreLookups::getGeneralInfo(generalId);
  if (!general) return;
  Label* name = labelOf(general.text("name"), 15, qualityColour(general.integer("qualityType")));
  cell->add(name, {cell->width() / 2, -8}, kLabelZ, ItemMarks::kWearerTag)->setScale(1.4f);
}

}  // namespace

XmlRecord kindOfItem(u32 uid) {
  const ItemData* item = bag::findItem(uid);
  return item ? StoreLookups::getItemInfo(item->itemId) : nullptr;
}

std::string itemPicture(XmlRecord kind) { return kind ? "Image/" + kind.text("icon") : ""; }

Sprite* iconOf(const std::string& file) {
  return file.empty() ? spriteOf(kStandBy) : resources().spriteWithFile(file, kStandBy);
}

void changeIcon(Sprite* icon, const std::string& file) {
  resources().spriteChangeFile(icon, file.empty() ? kStandBy : file, kStandBy);
}

Node* itemHead(int itemId, Head look) { return generalHead(StoreLookups::getItemInfo(itemId), look); }

MenuItem* itemCell(u32 uid, ItemMarks marks, TapCallback tap) {
  Sprite* icon = iconOf(itemPicture(kindOfItem(uid)));
  auto* cell = make<MenuItem>(std::move(tap));
  cell->setAnchor(kCentre);
  cell->setContentSize(icon->width() > 0 ? icon->contentSize() : kUsualSize);
  cell->setScale(marks.scale);
  cell->setTag(int(uid));
  cell->add(icon, cell->contentSize().centre());
  refreshItemCell(cell, marks);
  return cell;
}

void refreshItemCell(Node* cell, ItemMarks marks) {
  for (int tag = ItemMarks::kWearerTag; tag <= ItemMarks::kNewTag; ++tag) {
    if (Node* old = cell->childByTag(tag)) old->removeFromParent();
  }
  const ItemData* item = bag::findItem(cell->tag());
  if (!item) return;

  const auto [width, height] = cell->contentSize();
  if (marks.wearer && item->generalId != 0) addWearer(cell, item->generalId);
  if (marks.level) {
    const bag::Detail* detail = bag::findDetail(item->dbId);
    const std::string level = "+" + std::to_string(detail ? detail->level : item->level);
    label(cell, level, {10, height - 15}, 20, kLevelGreen, kLeft)->setTag(ItemMarks::kLevelTag);
  }
  if (marks.count && item->count > 1) {
    label(cell, std::to_string(item->count), {width - 5, height - 5}, 20, kWhite, kTopRight)
        ->setTag(ItemMarks::kCountTag);
  }
  if (marks.timed && item->getExpireTime() > 0)
    cell->add(spriteOf("CloseNormal.png"), {85, 12}, kLabelZ, ItemMarks::kTimedTag)->setScale(1.1f);
  if (marks.fresh && item->newFlag == 1)
    picture(cell, "d1368.png", {width / 2, height}, kTop, kLabelZ)->setTag(ItemMarks::kNewTag);
}

void markItemSeen(Node* cell) {
  ItemData* item = bag::findItem(cell->tag());
  if (!item || item->newFlag != 1) return;
  item->newFlag = 0;
  if (Node* mark = cell->childByTag(ItemMarks::kNewTag)) mark->removeFromParent();
  Protocol::Packet_C2S_EquipmentChangeNew::of(item->dbId).send();
}

ItemTimeLeft::ItemTimeLeft() {
  label(this, "dialog.storage.timeup", {}, 15);
  follow(figureLabel(this, "", {0, -18}), [this] { return CCDataUitls::getTimeHourStr(left()); });
  showWhile({this, [this] { return left() > 0; }});
}

int ItemTimeLeft::left() const {
  const ItemData* item = bag::findItem(uid_);
  return item ? item->getExpireTime() : 0;
}
