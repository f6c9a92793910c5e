#include "items/bag/item_uses.h"

#include "config/colours.h"
#include "protocol/item.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"

namespace items {
namespace {

constexpr int kAvatarReward = 75, kSoldierSkinReward = 76, kCoinStore = 1;

Use useOfCosmeticChest(XmlRecord kind) {
  const int reward = kind.child("Reward").integer("costType");
  return reward == kAvatarReward ? Use::AvatarChest : reward == kSoldierSkinReward ? Use::SoldierSkinChest : Use::Plain;
}

Use useOfType(XmlRecord kind) {
  // clang-format off
  switch (kind.integer("type")) {
    case 101: case 105: return Use::Plain;
    case 103:           return Use::Demotion;
    case 107:           return Use::SeasonPass;
    case 108:           return useOfCosmeticChest(kind);
    case 109:           return Use::ChoiceChest;
    case 110:           return Use::CitySkinGift;
    case 111:           return Use::TokenBox;
    case 112:           return Use::GeneralSkinBox;
    default:            return Use::None;
  }
  // clang-format on
}

}  // namespace

Use useOf(XmlRecord kind) {
  const Use use = useOfType(kind);
  return use != Use::None && kind.integer("boxType") == 1 ? Use::LevelGift : use;
}

u32 firstItemFor(Use use) {
  for (const ItemData* item : GlobelValue::itemList) {
    if (useOf(kindOfItem(item->dbId)) == use) return item->dbId;
  }
  return 0;
}

bool isInBag(u32 uid) { return bool(kindOfItem(uid)); }

void toastSale(int itemId, bool sold) {
  const XmlRecord kind = CCDataTools::getItemInfo(itemId);
  if (!kind) return;
  CCNoticeLayer::sharedNoticeLayer()->Intensify("lk.appiont.text3", sold ? "lk.appiont.text4" : "lk.appiont.text5",
                                                "[" + kind.text("name") + "]", kToastGreen,
                                                CCDataTools::getQualityColor(kind.integer("qualityType")));
}

i64 coinCapacity() { return CCDataUitls::getMaxCoin(player::buildingLevel(kCoinStore)); }

bool saleFits(XmlRecord kind, i64 count) {
  const ItemTools::Price each = ItemTools::getItemSellPrice(kind.ident());
  return each.currency != cost_type::kSilver ||
         cappedSum(player::silver(), cappedProduct(count, each.amount)) <= coinCapacity();
}

}  // namespace items
