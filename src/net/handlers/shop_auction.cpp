#include "protocol/shop_auction.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

bool crossServerShopCmp(const AuctionOtherInfo& a, const AuctionOtherInfo& b) { return a.entryId < b.entryId; }
bool sameEntry(const AuctionOtherInfo& a, const AuctionOtherInfo& b) { return a.entryId == b.entryId; }

}  // namespace

RANGE(3877, 3886, crossServerShopAuction) { raiseFlag(cmd); }

KEEP(cross_server_shop_auction, s_crossServerShopAuction)
KEEP(cross_server_shop_auction_other, s_crossServerShopAuctionOther)
KEEP(cross_server_shop_auction_self_info, s_crossServerShopAuctionSelfInfo)

ON(cross_server_shop_auction_other_info, Packet_S2C_CrossServerShopAuctionOtherInfo) {
  auto& stored = GlobelValue::s_crossServerShopAuctionOtherInfo;
  auto& bids = stored.entries;
  if (bids.empty()) {
    stored = std::move(m);
    return;
  }
  // The new bids go in front, so that of two for one entry the newer stays.
  bids.insert(bids.begin(), m.entries.begin(), m.entries.end());
  std::stable_sort(bids.begin(), bids.end(), crossServerShopCmp);
  bids.erase(std::unique(bids.begin(), bids.end(), sameEntry), bids.end());
}

}  // namespace Handlers
