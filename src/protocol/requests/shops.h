#pragma once

// Requests about shops and exchanges.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_ExchangeJadeOrange : Request<Packet_C2S_ExchangeJadeOrange, 219> {
  u32 count{};
  void wire(auto& io) { io(count); }
};

BARE_QUICK(Packet_C2S_ShopItemInfo, 1299, struct Packet_S2C_ShopItemInfo);
BARE_NEW_OFFER(Packet_C2S_ShopItemRefresh, 1300, struct Packet_S2C_ShopItemInfo);

struct Packet_C2S_ShopItemBuy : Request<Packet_C2S_ShopItemBuy, 1301, struct Packet_S2C_ShopItemBuy> {
  u32 goodsId{};
  void wire(auto& io) { io(goodsId); }
};

BARE_QUICK(Packet_C2S_ShopItemIntergateInfo, 1302);
BARE_NEW_OFFER(Packet_C2S_ShopItemIntergateRefresh, 1303, struct Packet_S2C_ShopItemIntergateInfo);

struct Packet_C2S_ShopItemIntergateBuy
    : Request<Packet_C2S_ShopItemIntergateBuy, 1304, struct Packet_S2C_ShopItemIntergateBuy> {
  u32 goodsId{};
  void wire(auto& io) { io(goodsId); }
};

struct Packet_C2S_EpiphanyMaterialExchange
    : Request<Packet_C2S_EpiphanyMaterialExchange, 1305, struct Packet_S2C_EpiphanyMaterialExchange> {
  u32 recordId{};
  u32 count{};
  void wire(auto& io) { io(recordId, count); }
};

BARE_QUICK(Packet_C2S_DiscountShopInfo, 1306);

struct Packet_C2S_DiscountShopGiftBuy
    : Request<Packet_C2S_DiscountShopGiftBuy, 1308, struct Packet_S2C_DiscountShopGiftBuy> {
  u32 giftIndex{};
  void wire(auto& io) { io(giftIndex); }
};

struct Packet_C2S_Exchanges_DeityStones
    : Request<Packet_C2S_Exchanges_DeityStones, 1309, struct Packet_S2C_Materials_DeityStones_Exchange> {
  u32 recordId{};
  u32 count{};
  void wire(auto& io) { io(recordId, count); }
};

BARE_QUICK(Packet_C2S_CrossServerShopAuctionInfo, 1629);

struct Packet_C2S_CrossServerShopAuction : Request<Packet_C2S_CrossServerShopAuction, 1630> {
  u32 offerId{};
  u32 amount{};
  void wire(auto& io) { io(offerId, amount); }
};

}  // namespace Protocol
