#include "items/equip/flag_filter.h"

#include "config/fixed_rules.h"
#include "protocol/item.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/pieces.h"
#include "ui/old_kit/check_box_item.h"

namespace items {

FlagFilter::FlagFilter(Callback<> changed) : changed_(std::move(changed)) {
  initFlagOrder();
  setVisible(false);
}

void FlagFilter::initFlagOrder() {
  constexpr int kEffects = 6, kSoldiers = 5;
  Sprite* back = picture(this, "UI/a/a1162.png", {}, kBottomRight);
  Menu* menu = addMenuTo(back, 1);
  const auto addHeading = [&](const char* key, float y, Vec anchor) {
    Sprite* bar = picture(back, "UI/a/a1163.png", {back->width() / 2, y}, anchor);
    label(bar, key, bar->contentSize().centre(), 14);
  };
  const auto addBox = [&](Group& group, int type, const std::string& sign, float top, TapCallback tap) {
    if (sign.empty()) return;
    auto* box = CCMenuItemCheckBox::itemFromNormalSprite(spriteOf("c350_1.png"), spriteOf("c350_2.png"), tap);
    box->stretchTo({88, 33});
    picture(box, sign, box->contentSize().centre(), kCentre, 1);
    group.boxes.push_back(menu->add(box, {47 + 92 * ((type - 1) % 3), top - 35 * ((type - 1) / 3)}, 0, type));
  };

  addHeading("eq4", back->height() - 3, kTop);
  for (int type = 1; type <= kEffects; ++type)
    addBox(effect_, type, FixedRules::getBattleFlagEffectPath(type), 190, {this, &FlagFilter::effectOrderCallback});
  addHeading("general.info.label9", 135, kTop);
  for (int type = 1; type <= kSoldiers; ++type)
    addBox(soldier_, type, FixedRules::getBattleFlagSoldierPath(type), 85, {this, &FlagFilter::soldierOrderCallback});
}

void FlagFilter::choose(Group& group, Object* box) {
  const int type = static_cast<Node*>(box)->tag();
  group.chosen = group.chosen == type ? 0 : type;
  for (CCMenuItemCheckBox* each : group.boxes) each->setIsChecked(each->tag() == group.chosen);
  changed_();
}

std::vector<ItemData*> FlagFilter::flags() const {
  auto flags = GlobelValue::getEqItemsSameType(ItemType::kBattleFlag);
  std::erase_if(flags, [this](const ItemData* flag) {
    const XmlRecord kind = kindOfItem(flag->dbId);
    return !effect_.passes(kind.integer("effectType")) || !soldier_.passes(kind.integer("battleFlagEffect"));
  });
  return flags;
}

}  // namespace items
