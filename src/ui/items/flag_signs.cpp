/*
 * Draws up to two signs over a battle flag's icon, their paths looked up by the numbers in its
 * record. An empty path leaves its corner bare.
 */
#include "ui/items/flag_signs.h"

#include "config/fixed_rules.h"
#include "state/item_tools.h"
#include "ui/kit/pieces.h"

void addFlagSigns(Node* icon, XmlRecord kind) {
  if (kind.integer("type") != ItemType::kBattleFlag) return;
  const std::string effect = FixedRules::getBattleFlagEffectPath(kind.integer("effectType"));
  const std::string soldier = FixedRules::getBattleFlagSoldierPath(kind.integer("battleFlagEffect"));
  if (!effect.empty()) picture(icon, effect, {5, 5}, kBottomLeft, 1);
  if (!soldier.empty()) picture(icon, soldier, {icon->width() - 5, 5}, kBottomRight, 1);
}
