#pragma once

#include "protocol/requests/sea.h"

namespace sea {

// What lies on the wharf and in the fleet's hold. A good is known by its key: its place among the harbour's goods, or
// kWorkshop plus its type.
class Hold {
 public:
  static constexpr int kWorkshop = 100, kSlots = 4, kSlotUnits = 10;

  struct Good {
    std::string name, picture;
    int costType = 0;
    i64 price = 0;
    i64 stock = 0;  // of a workshop good: what is still on the wharf
  };
  struct Load {
    int serial;  // no other slot has had it
    int key, units;
  };

  static bool fromWorkshop(int key) { return key >= kWorkshop; }
  static u32 goodId(int key, int portLevel);  // as the server knows it

  std::map<int, Good> goods;  // by key

  const std::vector<Load>& slots() const { return slots_; }
  const Load* slot(int serial) const;
  bool full() const { return slots_.size() >= kSlots; }
  int getTotalGoodByTag(int key) const;
  int room(int key) const;
  i64 priceIn(int costType) const;  // of what is loaded
  i64 affordable(int key) const;    // units that the purse pays for besides that
  int maxNum(int key) const;        // what the count chooser offers

  void refreshGoodInShip(int key, int units);  // as many of them as fit
  void refreshDelGoodInShip(int serial, int units);

  std::vector<Protocol::Packet_C2S_SeaTradeStart::GoodsInfo> getShipItemGoods(int portLevel) const;

 private:
  std::vector<Load> slots_;
  int made_ = 0;
};

}  // namespace sea
