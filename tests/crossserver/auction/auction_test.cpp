#include "city/city_map.h"
#include "host/server/sample.h"
#include "protocol/requests/account.h"
#include "protocol/requests/shops.h"
#include "protocol/shop_auction.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

TOUR_WINDOWS(
    "src/crossserver/auction", .prepare = [](Robot& r, const std::string&) { r.answered(); });

namespace {

constexpr Vec kSecondField{600, 210}, kSecondBid{720, 208};

i64 held(Robot& r) {
  i64 count = 0;
  for (const auto& item : r.lord().bag) count += item.itemId == 1021 ? item.count : 0;
  return count;
}

TEST(Auction, BidOnceAndWin) {
  Robot r;
  r.enterCity().answered().run(1);
  auto* map = r.find<city::CCGameMapBackLayer>();
  static_cast<MenuItem*>(map->walker(map->kAuctionHerald))->activate();
  r.answered();
  EXPECT_TRUE(r.sees("得主：[赤壁烽火]江东猛虎"));
  r.tapAt(kSecondBid);
  EXPECT_TRUE(r.toasted("parite.business.dialogNew.item.text14"));
  r.tapAt(kSecondField).type("99999999\n");
  EXPECT_TRUE(r.sees(std::to_string(player::gold() - 200)));

  // Somebody else's bid makes the cells anew under the question, and the answer is slow.
  r.tapAt(kSecondBid).answer(Packet_S2C_CrossServerShopAuctionOther()).answered();
  r.withhold<Packet_C2S_CrossServerShopAuction>().tap("comfirm");
  r.tapAt(kSecondField).type("5\n").tapAt(kSecondBid);
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerShopAuction>(), 1);
  r.answer(Packet_S2C_CrossServerShopAuction()).answered().withhold<Packet_C2S_CrossServerShopAuction>(false);

  r.tapAt(kSecondField).type("\b\b\b\b\b\b\b\b300\n").tapAt(kSecondBid);
  GlobelValue::charInfo.gold = 499;
  EXPECT_TRUE(r.tap("comfirm").toasted("error.train.error3")) << "the surcharge is 200";
  GlobelValue::charInfo.gold = 500;
  r.tapAt(kSecondBid).tap("comfirm").answered().snapshot("auction_bid");
  EXPECT_TRUE(r.sees("我的出价：300黄金"));
  const i64 before = held(r);
  r.run(122, 1);
  EXPECT_TRUE(r.sees("得主：[桃园结义]" + player::name()));
  Packet_C2S_KeepActive().send();
  r.answered();
  EXPECT_EQ(held(r), before + 10);

  GlobelValue::s_activitycrossServerShopAuctionRwardInfo[3].reward = "6x102";
  r.answer<Packet_S2C_CrossServerShopAuctionSelfInfo>(0u).run(0.1);
  EXPECT_TRUE(r.sees("500黄金"));
  EXPECT_TRUE(r.drag({500, 100}, {500, 320}).run(1).sees("明光铠")) << "the list went on behind its last row";
}

TEST(Auction, OthersMayBidWhileHeTypes) {
  Robot r;
  r.logIn().open("CPariteBusinessDialogNew").answered().run(1);
  r.tapAt(kSecondField).type("300\n").answer(Packet_S2C_CrossServerShopAuctionOther()).answered().run(0.3);
  EXPECT_TRUE(r.tapAt(kSecondBid).asked());
  GlobelValue::charInfo.gold = 100;
  r.tap("cancel").tapAt(kSecondField).type("5\n");
  EXPECT_FALSE(r.sees("-100")) << "the surcharge alone is more than he has";
}

TEST(Auction, ABidThatHasComeUnderTheQuestionIsNotMadeAgain) {
  using Bid = Packet_C2S_CrossServerShopAuction;
  Robot r;
  r.logIn().withhold<Bid>().open("CPariteBusinessDialogNew").answered().run(1);
  r.tapAt(kSecondField).type("300\n").tapAt(kSecondBid).run(0.6).tap("comfirm").run(7.5, 0.1);
  EXPECT_TRUE(r.tapAt(kSecondBid).run(0.6).asked());
  answersCome<Bid>(r).answered().tap("comfirm");
  EXPECT_EQ(r.timesSent<Bid>(), 1);
}

}  // namespace
