/*
 * Lays out the card once and then only swaps what it shows, so one panel can serve one entry after
 * another. Each way of updating passes through the plain one with picture, name and amount, and an
 * attribute stone adds its description afterwards.
 */
#include "ui/items/resource_popup.h"

#include "config/lookups/equipment_lookups.h"
#include "state/client_records.h"
#include "ui/items/popup_parts.h"
#include "ui/items/rewards.h"

namespace {

constexpr Colour kInk{250, 239, 211};
constexpr Size kIcon{78, 78};

}  // namespace

ResStorageItemInfoPanel::ResStorageItemInfoPanel() {
  const auto [w, h] = popup::addCard(this)->contentSize();
  const float middle = w / 2;
  frame_ = picture(this, "UI/a/a113.png", {middle, h - 67});
  // The two captions stand 150 and 190 below the card's top edge, and their values are put at the
  // same heights further right.
  for (const auto& [key, y] : {std::pair{"shop.res.name", h - 150}, std::pair{"shop.res.num", h - 190}}) {
    picture(this, "UI/a/a111.png", {middle, y});
    label(this, key, {middle - 50, y}, 14, kInk);
  }
  name_ = label(this, {}, {middle + 15, h - 150}, 13, {255, 70, 70});
  count_ = label(this, {}, {middle + 15, h - 190}, 14, kInk);
  description_ = textBlock(this, {}, {middle - 67, h - 225}, 15, kInk, {140, 0, Align::Left}, kTopLeft);
}

void ResStorageItemInfoPanel::updateLocalInfos(const ShopStore::LoadResWareHouseItem& entry) {
  entry.isAttStone ? updateLocalInfosExt(entry.iconPath, entry.name, entry.count, entry.ident)
                   : updateLocalInfos(entry.iconPath, entry.name, entry.count);
}

void ResStorageItemInfoPanel::updateLocalInfos(const std::string& iconPath, const std::string& name, i64 count) {
  frame_->removeAllChildren();
  frame_->add(rewardCell({.picture = iconPath}, kIcon), frame_->contentSize().centre());
  name_->setText(name);
  count_->setText(std::to_string(count));
  // Emptied so that the text of an attribute stone shown earlier does not stay under another
  // entry.
  description_->setText({});
}

void ResStorageItemInfoPanel::updateLocalInfosExt(const std::string& iconPath, const std::string& name, i64 count,
                                                  int attStoneId) {
  // This has to come first, because it clears the description that the next line sets.
  updateLocalInfos(iconPath, name, count);
  description_->setText(EquipmentLookups::getAttStoneInfoById(attStoneId).text("content"));
}
