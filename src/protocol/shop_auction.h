#pragma once

// The cross-server auction.

#include "protocol/wire.h"

namespace Protocol {

// One of the player's bids.
struct AuctionSelfBid {
  u32 offerId{};
  u32 bid{};
  void wire(auto& io) { io(offerId, bid); }
};

// Another player's bid.
struct AuctionOtherInfo {
  i32 entryId{};
  u32 price{};
  Str<36> playerName;
  Str<48> serverName;
  void wire(auto& io) { io(entryId, price, playerName, serverName); }
};

// The auction, as a block that its screens take apart.
struct Packet_S2C_CrossServerShopAuction : Answer<Packet_S2C_CrossServerShopAuction, 3877> {
  Raw<96> block{};
  void wire(auto& io) { io(block); }
};

// The others' side of the auction, likewise.
struct Packet_S2C_CrossServerShopAuctionOther : Answer<Packet_S2C_CrossServerShopAuctionOther, 3878> {
  Raw<96> block{};
  void wire(auto& io) { io(block); }
};

// The player's bids.
struct Packet_S2C_CrossServerShopAuctionSelfInfo : Answer<Packet_S2C_CrossServerShopAuctionSelfInfo, 3879> {
  std::vector<AuctionSelfBid> bids;
  void wire(auto& io) { io(list32(bids)); }
};

// More bids of others.
struct Packet_S2C_CrossServerShopAuctionOtherInfo : Answer<Packet_S2C_CrossServerShopAuctionOtherInfo, 3880> {
  u32 value{};
  std::vector<AuctionOtherInfo> entries;
  void wire(auto& io) { io(value, list32(entries)); }
};

}  // namespace Protocol
