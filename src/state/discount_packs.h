#pragma once

#include "protocol/shop.h"
#include "state/client_records.h"

// The packs of the discount shop with what is left of each, as one window counts them.
class DiscountPacks {
 public:
  using Pack = EventStore::DiscountShopItem;
  static constexpr u32 kStocksAnswer = Protocol::Packet_S2C_DiscountShopInfo::kId,
                       kAllowancesAnswer = Protocol::Packet_S2C_DiscountShopGiftBuyNum::kId;

  DiscountPacks();  // those of the running activity

  bool replaced() const;  // others are on offer now, and the server sells by place
  int count() const { return packs_.size(); }
  const Pack& operator[](int index) const { return packs_[index]; }

  void takeCounts();  // once, when the stocks and the allowances have come
  // Each follows its answer and gives the pack that it names, if there is such a one.
  std::optional<int> takeSold();
  std::optional<int> takeBought();

  static bool soldOut(const Pack& pack) { return pack.limitNum < 1 || pack.count < 1; }
  static i64 fullPrice(const Pack& pack) { return pack.discount ? i64{pack.price} / pack.discount * 10 : 0; }
  static std::string pictureOf(const Pack& pack);
  static std::string refusal(const Pack& pack);  // the text of why the player may not buy it, or empty

 private:
  std::vector<Pack> packs_;
};
