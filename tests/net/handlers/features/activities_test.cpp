#include "protocol/requests/activities.h"
#include "protocol/activity_schedule.h"
#include "protocol/borrow_arrows.h"
#include "protocol/shop_auction.h"
#include "server.h"
#include "state/activity_hooks.h"
#include "state/client_records.h"
#include "state/competition_goods.h"
#include "state/reset.h"

struct Activities : Server {
  // The ids of the requests that a schedule entry sets off.
  std::vector<u32> schedule(u8 type, i32 value, u32 endTime = 0) {
    const size_t before = link.sentIds().size();
    deliver(2908, type, Str<99>("name"), value, 0u, endTime);
    const auto ids = link.sentIds();
    return {ids.begin() + before, ids.end()};
  }
  static void content(u32 type, const std::string& text, u32 piecesToCome = 0) {
    deliver(2922, piecesToCome, type, u64{1}, u64{kNow + 90}, text);
  }
};

TEST_F(Activities, ScheduleAsksForWhatEachNeeds) {
  const struct {
    u8 type;
    i32 value;
    std::vector<u32> requests;
    bool clearsContentFlag;
  } cases[] = {{2, 0, {}, false},         {4, -1, {722}, true},        {7, -1, {716}, false},
               {27, -1, {}, false},       {28, 4095, {}, false},       {28, 0, {722}, true},
               {32, 1, {722, 234}, true}, {45, 1, {722, 234}, false},  {43, 1, {716, 722}, false},
               {43, -1, {}, false},       {73, -1, {722, 848}, false}, {200, 1, {}, false}};
  for (const auto& c : cases) {
    G::s2c_msg[2922] = true;
    EXPECT_EQ(schedule(c.type, c.value), c.requests) << int(c.type);
    EXPECT_EQ(!took(2922), c.clearsContentFlag) << int(c.type);
  }
  EXPECT_EQ(link.sentBytes().back(), answerBytes(848, u8{1}));
}

TEST_F(Activities, ClosingKeepsTheLastOpenCopy) {
  schedule(27, 5);
  EXPECT_TRUE(G::s_investmentState && !G::activityClose && !G::activityIsOpen);
  schedule(27, -1);
  EXPECT_TRUE(!G::s_investmentState && G::activityClose);
  EXPECT_EQ(G::s_investment.value, 5);
  schedule(53, -2);
  schedule(55, 1, kNow);
  EXPECT_TRUE(G::g_activityContunityStatus && G::activityIsOpen && !G::g_HardArmyDoubleReward);
  deliver(2923, 9u, u8{53});
  EXPECT_EQ(G::g_activityOrderConsume.value, 9);
}

TEST_F(Activities, AClaimedDailyRechargeKeepsItsAmount) {
  constexpr u32 kAmount = 300 << 2;
  G::g_activityEveryDayRechargeStatusInfo.status = kAmount | 1;
  deliver(3071);
  EXPECT_EQ(G::g_activityEveryDayRechargeStatusInfo.status, kAmount | 2);
}

TEST_F(Activities, EachLoginAsksForTheDiscountsAnew) {
  G::s_isGetDiscountInfo = true;
  schedule(18, 1, kNow + 60);
  EXPECT_FALSE(G::s_isGetDiscountInfo) << "the schedule has cleared them";
}

TEST_F(Activities, AClosedDialReplacesItsCopy) {
  schedule(35, 1, kNow + 60);
  EXPECT_TRUE(schedule(35, -1).empty());
  EXPECT_EQ(G::g_activitySevenSpinWin.getLeftTime(), 0);
}

TEST_F(Activities, PiecesAreJoinedAndAStrayOneIsDropped) {
  content(50, R"({"9":)", 1);
  content(40, R"({"9":)", 1);
  forgetLastLogin();  // the link has broken before the rest
  content(40, R"({"1":{"6":[7,{"id":3,"level":4}],)", 2);
  content(40, R"("2":[10,20,30],"29":[[1,2]],)", 1);
  EXPECT_FALSE(took(2922));
  content(40, R"("5":1},"2":{}})");
  EXPECT_TRUE(took(2922));
  using Reward = G::activityMoreLoginRewardBase;
  ASSERT_EQ(G::s_activityMoreDayLoginRewardConfigInfo.size(), 1u);
  const auto& day = G::s_activityMoreDayLoginRewardConfigInfo[1];
  EXPECT_EQ(column(day, &Reward::rewardKey), (Ints{2, 29, 6}));
  EXPECT_EQ(column(day, &Reward::amount), (Ints{10, 2, 3}));
  EXPECT_EQ(column(day, &Reward::id), (Ints{30, 1, 4}));
  EXPECT_EQ(G::activityInfo.getLeftTime(), 90);
  for (u32 toCome : {2, 1, 0}) content(4, std::string(40000, 'x'), toCome);
  EXPECT_EQ(G::s_announcementInfo.content.size(), 65535u);
}

TEST_F(Activities, ContentFillsItsTables) {
  content(18, R"({"3":80,"40":50,"x":1,"5":"70","6":1.5})");
  const auto& discounts = G::s_activityIdAndDiscount;
  EXPECT_EQ((Ints{discounts.at(0).second, discounts.at(3).second, discounts.at(40).second, discounts.at(5).first,
                  discounts.at(6).first}),
            (Ints{1, 80, 50, 0, 0}));
  content(18, R"({"3":80})");
  EXPECT_FALSE(discounts.at(40).first) << "of the day before";
  content(45, R"({"paygold":5,"generallist":[{"12":0,"11":0},{"3":0}]})");
  EXPECT_EQ(G::s_totalGenerals, (std::vector<i32>{11, 12, 3}));
  content(56, R"({"2":{"endTime":5000000000,"cost":7,"reward":"6x1x1"}} // a comment)");
  EXPECT_EQ(G::s_activitycrossServerShopAuctionRwardInfo.at(2).endTime, 5'000'000'000);
  auto& bids = G::s_crossServerShopAuctionOtherInfo.entries;
  bids = {{2, 300}};
  content(56, R"({"2":{"endTime":5000000000,"cost":7,"reward":"6x1x1"}})");
  EXPECT_EQ(bids.size(), 1u);
  content(56, R"({"2":{"endTime":6000000000,"cost":7,"reward":"6x1x1"}})");
  EXPECT_TRUE(bids.empty()) << "the next auction has had no bids";
  content(61, R"([{"id":0,"price":1},{"id":3,"price":2},{"price":3,"reward":["a",4]}])");
  EXPECT_EQ(column(G::s_activityDiscountShopItems, &G::DiscountShopItem::price), (Ints{1, 3}));
  EXPECT_EQ(G::s_activityDiscountShopItems[1].reward, (std::vector<std::string>{"a", "4"}));
  content(70, R"({"2":[{"price":1},{"reward":[1,2]},{"reward":[6,7,8]}],"3":[]})");
  EXPECT_EQ(column(CompetitionGoods::pointGoods.at(2), &JsonType::Goods::position), (Ints{1, 2}));
  EXPECT_EQ(column(CompetitionGoods::pointGoods.at(2), &JsonType::Goods::rewardId), (Ints{0, 7}));
  EXPECT_TRUE(CompetitionGoods::pointGoods.contains(3) && CompetitionGoods::integralGoods.empty());
  content(72, R"({"androidImgId":"a","url":"u"})");
  content(72, R"({"url":"v"})");
  EXPECT_EQ(G::nineYearInfo.imageId + G::nineYearInfo.url, "av");

  static std::string seen;
  ActivityHooks::passportContent.fill([] { seen = G::s_activityPassportInfo.content; });
  content(68, "{}");
  EXPECT_EQ(seen, "{}");
}

TEST_F(Activities, ContentOfAnyShapeIsSurvived) {
  const std::string junk = R"([1e300,"x",null,[],{},[[{}]],{"id":[],"reward":{},"rewards":[3],"name":{}}])";
  const std::string shapes[] = {"",
                                "{",
                                "7",
                                junk,
                                std::string(5000, '['),
                                R"({"1":)" + junk + R"(,"2":{"6":)" + junk + R"(,"7":)" + junk +
                                    R"(,"cost":[],"reward":[]},"rank":)" + junk + R"(,"exchange":)" + junk +
                                    R"(,"generallist":)" + junk + R"(,"paygold":99999999999,"url":[]})"};
  for (u32 type = 0; type < 80; ++type) {
    for (const auto& shape : shapes) {
      content(type, shape);
      EXPECT_TRUE(took(2922));
    }
  }
}

TEST_F(Activities, ArrowGoodsGoToTheirPagesAndRunOut) {
  content(67, R"({"rank":[{"rank":1,"rewards":[[1,2,3]]}],"exchange":[{"exchangeCount":9,"rewards":[[61,7,3]]},
                 {"exchangeCount":5,"military":40,"rewards":[[5,100,2]]}]})");
  EXPECT_EQ(G::g_borrowArrowAwards.at(0).awards.at(0).rewardCount, 3);
  deliverList<u16, BorrowArrowExChangeInfo>(4182, {{0, 2}}, 50u);
  deliver(4183, 1u, 1u, 10u);
  const auto& drawing = G::s_borrowArrowsStoreMap.at(6).at(0);
  const auto& resource = G::s_borrowArrowsStoreMap.at(2).at(0);
  EXPECT_EQ((Ints{drawing.rewardId, drawing.thingId, drawing.remaining}), (Ints{7, 7, 7}));
  EXPECT_EQ((Ints{resource.rewardId, resource.thingId, resource.remaining, resource.cost}), (Ints{5, 100, 4, 40}));
  EXPECT_EQ(G::s_borrowArrowsInfos.points, 10u);
}

TEST_F(Activities, EachBoatLeavesALine) {
  putTexts({{"borrow.arrow.back.text1", "{0} {1} {2} {3}"},
            {"borrow.arrow.back.text2", "calm"},
            {"borrow.arrow.back.text3", "fog"},
            {"borrow.arrow.speacial.award", " +{1}"}});
  for (auto [type, awards] : {std::pair{0, 0}, {1, 2}, {5, 0}}) deliver(4180, type, 1, 2, 3, 7, 1, 1, awards);
  EXPECT_EQ(G::g_SailRecordStr, (std::vector<std::string>{"calm 7000 7 7", "fog 3000 3 7 +2", "{0} 0 0 7"}));
  deliver(4177);
  EXPECT_TRUE(G::g_SailRecord.empty() && G::g_SailRecordStr.empty());
}
