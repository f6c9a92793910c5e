#include "sea/trade/hold.h"

#include "config/cost_types.h"
#include "state/player.h"
#include "ui/kit/rules.h"

namespace sea {
namespace {

// By the place in the harbour's list, then by the port's level in steps of 20.
constexpr u8 kGoodIds[8][8] = {
    {4, 4, 4, 4, 4, 4, 4, 4},         {14, 5, 5, 5, 5, 5, 5, 5},        {14, 14, 6, 6, 6, 6, 6, 6},
    {14, 14, 14, 8, 8, 7, 7, 7},      {14, 14, 14, 14, 11, 8, 8, 8},    {14, 14, 14, 14, 14, 11, 11, 11},
    {14, 14, 14, 14, 14, 14, 12, 12}, {14, 14, 14, 14, 14, 14, 14, 13},
};

}  // namespace

u32 Hold::goodId(int key, int portLevel) {
  if (fromWorkshop(key)) return key - kWorkshop;
  const int band = std::clamp(portLevel / 20, 0, 7);
  if (key < std::ssize(kGoodIds)) return kGoodIds[key][band];
  return key + (band == 7 ? 6 : 4);
}

const Hold::Load* Hold::slot(int serial) const {
  const auto found =
      std::find_if(slots_.begin(), slots_.end(), [&](const Load& load) { return load.serial == serial; });
  return found == slots_.end() ? nullptr : &*found;
}

int Hold::getTotalGoodByTag(int key) const {
  int units = 0;
  for (const Load& load : slots_) units += load.key == key ? load.units : 0;
  return units;
}

int Hold::room(int key) const {
  int units = kSlots * kSlotUnits;
  for (const Load& load : slots_) units -= load.key == key ? load.units : kSlotUnits;
  return units;
}

i64 Hold::priceIn(int costType) const {
  i64 total = 0;
  for (const Load& load : slots_) {
    const Good& good = goods.at(load.key);
    if (!fromWorkshop(load.key) && good.costType == costType) total += good.price * load.units;
  }
  return total;
}

i64 Hold::affordable(int key) const {
  const Good& wanted = goods.at(key);
  if (wanted.price <= 0) return kLargestAmount;
  const i64 left = cappedSum(player::amount(wanted.costType), -priceIn(wanted.costType));
  return std::max<i64>(left / wanted.price, 0);
}

int Hold::maxNum(int key) const {
  const Good& good = goods.at(key);
  if (fromWorkshop(key)) return std::min<i64>(room(key), good.stock);
  const bool limitedByPurse = good.costType == cost_type::kSilver || good.costType == cost_type::kFood;
  return limitedByPurse ? std::min<i64>(room(key), affordable(key)) : room(key);
}

void Hold::refreshGoodInShip(int key, int units) {
  units = std::min(units, room(key));
  if (fromWorkshop(key)) {
    units = std::min<i64>(units, goods.at(key).stock);
    goods.at(key).stock -= units;
  }
  for (Load& load : slots_) {
    const int added = load.key == key ? std::min(units, kSlotUnits - load.units) : 0;
    load.units += added;
    units -= added;
  }
  while (units > 0) {
    const int first = (units - 1) % kSlotUnits + 1;
    slots_.push_back({made_++, key, first});
    units -= first;
  }
}

void Hold::refreshDelGoodInShip(int serial, int units) {
  for (Load& load : slots_) {
    if (load.serial != serial) continue;
    const int removed = std::min(units, load.units);
    load.units -= removed;
    if (fromWorkshop(load.key)) goods.at(load.key).stock += removed;
  }
  std::erase_if(slots_, [](const Load& load) { return load.units == 0; });
}

std::vector<Protocol::Packet_C2S_SeaTradeStart::GoodsInfo> Hold::getShipItemGoods(int portLevel) const {
  std::vector<Protocol::Packet_C2S_SeaTradeStart::GoodsInfo> entries;
  for (const Load& load : slots_) entries.push_back({goodId(load.key, portLevel), u32(load.units)});
  return entries;
}

}  // namespace sea
