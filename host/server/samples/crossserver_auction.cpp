// The auction between servers: one offer is over, one closes within two minutes, one runs on, one is still to come.

#include "host/server/samples/running_activity.h"
#include "protocol/activity_kinds.h"
#include "protocol/requests/account.h"
#include "protocol/requests/shops.h"
#include "protocol/shop_auction.h"

namespace {

struct Auction {
  i64 began = 0;
  std::vector<AuctionSelfBid> bids;
  std::set<u32> handedOver;
};

std::string offers(Reply& reply) {
  i64& began = reply.kept<Auction>().began;
  if (began == 0) began = reply.now();
  const auto offer = [&](int opens, int closes, int cost, const char* reward) {
    return jsonOf({{"startTime", began + opens}, {"endTime", began + closes}, {"cost", cost}, {"reward", reward}});
  };
  return jsonOf({{"1", offer(-1800, -60, 100, "6x1011x5")},
                 {"2", offer(-60, 120, 200, "6x1021x10")},
                 {"3", offer(-60, 1800, 500, "6x102x1")},
                 {"4", offer(1800, 3600, 800, "6x202x1")}})
      .toStyledString();
}

const RunningActivity kAuction{ActivityKind::kAuction, "跨服拍卖", offers};

// Nobody outbids him.
void handOver(Reply& reply) {
  Auction& auction = reply.kept<Auction>();
  if (auction.bids.empty()) return;
  const Json::Value lots = kAuction.terms(reply);
  for (const AuctionSelfBid& bid : auction.bids) {
    const Json::Value& lot = lots[std::to_string(bid.offerId)];
    if (numberIn(lot["endTime"]) <= reply.now() && auction.handedOver.insert(bid.offerId).second)
      reply.grant(offerIn(lot["reward"]));
  }
}

}  // namespace

SAMPLE(Packet_C2S_KeepActive) { handOver(reply); }

SAMPLE(Packet_C2S_CrossServerShopAuctionInfo) {
  handOver(reply);
  auto& own = reply.kept<Auction>().bids;
  std::vector<AuctionOtherInfo> highest{{1, 880, "江东猛虎", "赤壁烽火"}};
  for (const AuctionSelfBid& bid : own) highest.push_back({i32(bid.offerId), bid.bid, reply.lord.name, "桃园结义"});
  reply.answer<Packet_S2C_CrossServerShopAuctionSelfInfo>(list32(own));
  reply.answer<Packet_S2C_CrossServerShopAuctionOtherInfo>(0u, list32(highest));
}

SAMPLE(Packet_C2S_CrossServerShopAuction) {
  const Json::Value lots = kAuction.terms(reply);
  reply.pay(kGold, i64{request.amount} + intIn(lots[std::to_string(request.offerId)]["cost"]));
  reply.kept<Auction>().bids.push_back({request.offerId, request.amount});
  reply(Packet_S2C_CrossServerShopAuction());
}
