#include "items/enchant/enchant_help.h"

#include "config/lookups/equipment_lookups.h"
#include "ui/items/item_cells.h"

namespace items {

ShowEnchantLayer::ShowEnchantLayer(int uid)
    : ModalLayer({.back = "UI/a/a1355.png", .close = "c272", .closeInset = 20}) {
  const float middle = background->width() / 2;
  label(background, "enchant.text6", {middle, background->height() - 15}, 16, kPaleYellow);
  picture(background, "UI/a/a1354.png", {middle, 260});
  label(background, "enchant.text7", {middle, 260}, 18, {123, 255, 176});

  const XmlRecords enchants = EquipmentLookups::getEnchantByEquipmentType(kindOfItem(uid).integer("type"));
  for (int i = 0; i < enchants.count(); ++i)
    label(background, enchants[i].text("name"), {50 + 150 * (i % 3), 210 - 30 * (i / 3)}, 18, kPaleYellow, kLeft);
}

}  // namespace items
