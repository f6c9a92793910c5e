#pragma once

// The item shops, their exchanges and chests.

#include "protocol/wire.h"

namespace Protocol {

// One offer.
struct ShopItemInfo {
  u32 shopItemId{};
  u32 amount{};
  u32 bought{};  // 1 = yes
  void wire(auto& io) { io(shopItemId, amount, bought); }
};

// One gift of the discount shop.
struct DiscountGift {
  u32 giftId{};
  u32 count{};
  void wire(auto& io) { io(giftId, count); }
};

// An answer of two numbers, which only its own screen knows how to read.
template <class Self, u32 Id>
struct ShopAnswer : Answer<Self, Id> {
  u32 answerValue1{};
  u32 answerValue2{};
  void wire(auto& io) { io(answerValue1, answerValue2); }
};

// The offers of the item shop.
struct Packet_S2C_ShopItemInfo : Answer<Packet_S2C_ShopItemInfo, 3597> {
  u32 paidRefreshes{};
  std::vector<ShopItemInfo> shopItems;
  void wire(auto& io) { io(paidRefreshes, list32(shopItems)); }
};

// An offer was bought.
struct Packet_S2C_ShopItemBuy : Answer<Packet_S2C_ShopItemBuy, 3598> {
  u32 goodsId{};
  void wire(auto& io) { io(goodsId); }
};

// The offers of the points shop.
struct Packet_S2C_ShopItemIntergateInfo : Answer<Packet_S2C_ShopItemIntergateInfo, 3599> {
  u32 refreshCount{};
  u32 points{};
  std::vector<ShopItemInfo> shopItems;
  void wire(auto& io) { io(refreshCount, points, list32(shopItems)); }
};

// An offer was bought for points.
struct Packet_S2C_ShopItemIntergateBuy : Answer<Packet_S2C_ShopItemIntergateBuy, 3600> {
  u32 goodsId{};
  u32 points{};  // that are left
  void wire(auto& io) { io(goodsId, points); }
};

// Epiphany materials were exchanged.
struct Packet_S2C_EpiphanyMaterialExchange : ShopAnswer<Packet_S2C_EpiphanyMaterialExchange, 3601> {};

// The gifts of the discount shop.
struct Packet_S2C_DiscountShopInfo : Answer<Packet_S2C_DiscountShopInfo, 3602> {
  std::vector<DiscountGift> gifts;
  void wire(auto& io) { io(list32(gifts)); }
};

// A gift was bought.
struct Packet_S2C_DiscountShopGiftBuy : Answer<Packet_S2C_DiscountShopGiftBuy, 3603> {
  u32 giftIndex{};
  u32 soldInAll{};
  void wire(auto& io) { io(giftIndex, soldInAll); }
};

// How often the player has bought each gift.
struct Packet_S2C_DiscountShopGiftBuyNum : Answer<Packet_S2C_DiscountShopGiftBuyNum, 3604> {
  std::vector<DiscountGift> gifts;
  void wire(auto& io) { io(list32(gifts)); }
};

// How often the player has now bought one gift.
struct Packet_S2C_DiscountShopGiftBuyTotalNum : Answer<Packet_S2C_DiscountShopGiftBuyTotalNum, 3605> {
  u32 giftIndex{};
  u32 boughtByPlayer{};
  void wire(auto& io) { io(giftIndex, boughtByPlayer); }
};

// Deity stones were exchanged.
struct Packet_S2C_Materials_DeityStones_Exchange : ShopAnswer<Packet_S2C_Materials_DeityStones_Exchange, 3606> {};

// A stone chest was opened.
struct Packet_S2C_UseStoneChest : Answer<Packet_S2C_UseStoneChest, 3607> {
  u32 result{};  // 0 = failed
  u32 rewardIndex{};
  void wire(auto& io) { io(result, rewardIndex); }
};

// A general skin chest was opened.
struct Packet_S2C_UseGeneralSkinChest : ShopAnswer<Packet_S2C_UseGeneralSkinChest, 3608> {};

}  // namespace Protocol
