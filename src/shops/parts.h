#pragma once

#include "protocol/bag.h"
#include "state/player.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/kit/kit.h"

// What several shops are built with.
namespace shops {

inline constexpr u32 kItemBoughtAnswer = Protocol::Packet_S2C_BuyEquipment::kId;
inline constexpr Colour kSand{255, 255, 176}, kBrightYellow{255, 255, 0}, kBrightGreen{0, 255, 0};

i64 mallRefreshPrice();  // gold for the mall's next new goods before their time

inline bool bagIsFull() { return player::bagUsed() >= player::bagSize(); }

inline ItemInfoPanel* addItemPanel(Node* window, Vec at) {
  auto* panel = window->add(make<ItemInfoPanel>(), at, 1);
  panel->setIsShopUse(true);
  panel->setVisible(true);
  return panel;
}

}  // namespace shops
