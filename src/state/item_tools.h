#pragma once

// Values of the attribute "type" of the item table.
struct ItemType {
  static constexpr int kLastEquipment = 7;  // up to here generals wear it
  static constexpr int kLastUtensil = 10;
  static constexpr bool isUtensil(int type) { return type > kLastEquipment && type <= kLastUtensil; }
  static constexpr int kBattleFlag = 11;
  static constexpr int kMaterial = 102;
  static constexpr int kTwoEnchants = 7;         // other equipment has one
  static constexpr int kEnchantNeedLevel = 130;  // equipment with a lower "needLevel" has none
};

// Using up and selling items.
struct ItemTools {
  struct Price {
    int currency;  // a kind of cost
    int amount;
    bool operator==(const Price&) const = default;
  };

  // Takes pieces off a stack; with the last one the item leaves the bag.
  static void deleteItem(int dbId, int count);
  static bool getCanSell(int itemId);
  static Price getItemSellPrice(int itemId);
};

// The materials for rewarding generals.
struct ResourcreData {
  static int getResourceNum(int kind);  // 0 for a kind of cost that is none of them
};
