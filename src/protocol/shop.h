#pragma once

// The item shops, their exchanges and chests.

#include "protocol/wire.h"

namespace Protocol {

// One offer.
struct ShopItemInfo {
  u32 shopItemId{};
  u32 shopItemPrice{};
  u32 shopItemLimit{};
  void wire(auto& io) { io(shopItemId, shopItemPrice, shopItemLimit); }
};

// One gift of the discount shop.
struct DiscountGift {
  u32 giftId{};
  u32 giftValue{};
  void wire(auto& io) { io(giftId, giftValue); }
};

// An answer of two numbers, which only its own screen knows how to read.
template <class Self>
struct ShopAnswer : Answer<Self> {
  u32 answerValue1{};
  u32 answerValue2{};
  void wire(auto& io) { io(answerValue1, answerValue2); }
};

// The offers of the item shop.
struct Packet_S2C_ShopItemInfo : Answer<Packet_S2C_ShopItemInfo> {
  u32 shopValue{};
  std::vector<ShopItemInfo> shopItems;
  void wire(auto& io) { io(shopValue, list32(shopItems)); }
};

// An offer was bought.
struct Packet_S2C_ShopItemBuy : Answer<Packet_S2C_ShopItemBuy> {
  u32 buyResult{};
  void wire(auto& io) { io(buyResult); }
};

// The offers of the points shop.
struct Packet_S2C_ShopItemIntergateInfo : Answer<Packet_S2C_ShopItemIntergateInfo> {
  u32 pointsValue1{};
  u32 pointsValue2{};
  std::vector<ShopItemInfo> shopItems;
  void wire(auto& io) { io(pointsValue1, pointsValue2, list32(shopItems)); }
};

// An offer was bought for points.
struct Packet_S2C_ShopItemIntergateBuy : ShopAnswer<Packet_S2C_ShopItemIntergateBuy> {};

// Epiphany materials were exchanged.
struct Packet_S2C_EpiphanyMaterialExchange : ShopAnswer<Packet_S2C_EpiphanyMaterialExchange> {};

// The gifts of the discount shop.
struct Packet_S2C_DiscountShopInfo : Answer<Packet_S2C_DiscountShopInfo> {
  std::vector<DiscountGift> gifts;
  void wire(auto& io) { io(list32(gifts)); }
};

// A gift was bought.
struct Packet_S2C_DiscountShopGiftBuy : ShopAnswer<Packet_S2C_DiscountShopGiftBuy> {};

// How often the player has bought each gift.
struct Packet_S2C_DiscountShopGiftBuyNum : Answer<Packet_S2C_DiscountShopGiftBuyNum> {
  std::vector<DiscountGift> gifts;
  void wire(auto& io) { io(list32(gifts)); }
};

// How often a gift was bought in all.
struct Packet_S2C_DiscountShopGiftBuyTotalNum : ShopAnswer<Packet_S2C_DiscountShopGiftBuyTotalNum> {};

// Deity stones were exchanged.
struct Packet_S2C_Materials_DeityStones_Exchange : ShopAnswer<Packet_S2C_Materials_DeityStones_Exchange> {};

// A stone chest was opened.
struct Packet_S2C_UseStoneChest : Answer<Packet_S2C_UseStoneChest> {
  u32 result{};  // 0 = failed
  u32 rewardIndex{};
  void wire(auto& io) { io(result, rewardIndex); }
};

// A general skin chest was opened.
struct Packet_S2C_UseGeneralSkinChest : ShopAnswer<Packet_S2C_UseGeneralSkinChest> {};

}  // namespace Protocol
