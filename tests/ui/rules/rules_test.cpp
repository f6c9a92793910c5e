/*
 * Checks the rules behind the screens without showing any: prices, counts, pages, rewards and file
 * patterns. Each test feeds plain values in and compares the results, mostly at the limits where a
 * count, a page or a sum would run out of range. The price test uses buying one by one as its
 * measure for the direct calculations.
 */
#include "ui/kit/rules.h"

#include "ui/kit/with_files.h"

TEST(Price, SumAndAffordableAgreeWithBuyingOneByOne) {
  for (Price price : {Price{10, 5, 50}, Price{0, 3, 10}, Price{20, 0, 20}, Price{30, 5, 20}, Price{2, 2}}) {
    for (i64 bought : {0, 3, 40}) {
      i64 paid = 0;
      for (i64 count = 1; count < 30; ++count) {
        paid += price.at(bought + count - 1);
        ASSERT_EQ(price.sum(bought, count), paid);
        ASSERT_EQ(price.affordable(paid, bought), count);
        // One coin less buys one piece less. The guard skips a total of 0, as with a first piece
        // that is free, where one less would be a negative purse.
        if (paid > 0) ASSERT_EQ(price.affordable(paid - 1, bought), count - 1);
      }
    }
  }
}

TEST(Price, HugeCountsNeverComeCheap) {
  // The true sums do not fit, so they stop at the largest amount. Wrapping round could turn them
  // into a small or negative price.
  EXPECT_EQ((Price{10, 5}).sum(0, 1LL << 40), kLargestAmount);
  EXPECT_EQ((Price{10, 5, 50}).sum(0, kLargestAmount), kLargestAmount);
  EXPECT_EQ(Price{}.affordable(0, 0), kLargestAmount);
}

TEST(Count, StaysWithinLimitsThatMove) {
  i64 most = 25;
  // The limit is a function, so a later change of the variable takes effect without a new Count.
  Count count{.most = [&] { return most; }, .step = 10};
  EXPECT_EQ(count.plus(20), 25);
  EXPECT_EQ(count.minus(5), 1);
  EXPECT_EQ(count.typed("99999999999999999999999"), 25);
  EXPECT_EQ(count.typed("12ab3"), 12);
  EXPECT_EQ(count.typed(""), 1);
  most = -3;
  // With nothing allowed the result is 0: neither the usual minimum of 1 nor the negative limit.
  EXPECT_EQ(count.clamp(5), 0);
}

TEST(Pager, NeverShowsAPageThatIsGone) {
  Pager pager{.count = 11, .per = 5};
  EXPECT_TRUE(pager.turn(2));
  EXPECT_FALSE(pager.turn(1));
  // 11 entries at 5 a page make 3 pages, and the last holds entry 11 alone. With 10 entries that
  // page is gone and the pager falls back to the second.
  EXPECT_EQ(pager.end() - pager.first(), 1);
  pager.setCount(10);
  EXPECT_EQ(pager.text(), "2/2");
  pager.setCount(0);
  EXPECT_EQ(pager.text(), "1/1");
}

TEST(Rewards, AreReadFromTextsAndSteps) {
  // Two numbers are type and count, three are type, id and count. Empty, unreadable and four-part
  // entries are dropped.
  EXPECT_EQ(rewards("6x101x2,1x500||oops;1x2x3x4"), (std::vector<Reward>{{6, 101, 2}, {1, 0, 500}}));
  // For type 30 the count comes before the id; type 6 below has the id first.
  EXPECT_EQ(stepReward(std::vector{30, 4, 77, 0}), (Reward{30, 77, 4}));
  EXPECT_EQ(stepReward(std::vector{6, 101, 2, 0}), (Reward{6, 101, 2}));
  EXPECT_EQ(stepReward(std::vector{1, 500, 0}), (Reward{1, 500, 500}));
  EXPECT_EQ(stepReward({}), Reward{});
}

TEST(Rewards, CountDependsOnTheScreen) {
  const std::tuple<Show, Reward, i64> cases[] = {
      {Show::Dial, {1, 1, 30}, 600},
      {Show::Dial, {24, 1, 30}, 30},
      {Show::Dial, {61, 1, 30, 0, 0, true}, 30},
      {Show::MonthCard, {24, 1, 30}, 600},
      {Show::Exchange, {47, 30, 2}, 600},
      {Show::Exchange, {47, 30, 0}, 30},
      {Show::Exchange, {6, 30, 2}, 2},
      {Show::Rank, {1, 0, 1}, 20},
      {Show::Rank, {6, 0, 1}, 1},
      {Show::RecordN, {1, 0, 30, 3}, 90},
      {Show::RecordN, {1, 0, 30, 1}, 600},
      {Show::RecordN, {1, 0, 30, 1, 7}, 7},
      {Show::Event, {6, 0, 30, 1, 2, true}, 40},
      {Show::Online, {1, 30, 1}, 600},
      {Show::Online, {1, 30, 0}, 30},
      {Show::Online, {42, 30, 5}, 5},
      {Show::Offers, {50, 30, 2}, 600},
      {Show::OfferToast, {50, 30, 2}, 2},
      {Show::Instance, {6, 0, 30, 1, 7}, 1},
      {Show::Instance, {1, 0, 30, 1, 7}, 7},
      {Show::Instance, {1, 0, 30, 1, 0}, 600},
      {Show::Scaled, {1, 0, 2000000000}, 40000000000},
  };
  // The last argument, 20, multiplies the count where the screen and type call for it: 30 becomes
  // 600. The scaled row reaches 40000000000, too much for 32 bits.
  for (auto& [rule, reward, shown] : cases) EXPECT_EQ(shownCount(reward, rule, 20), shown) << int(rule);
}

TEST(Files, PatternsStandForSheetsAndSeries) {
  Files files{{"UI/x{9..10}.png", "A/f{09..10}*", "odd{name}.png"}};
  // A leading zero in the range is kept as padding, a star stands for a sheet and its texture, and
  // braces without a range stay as they are.
  EXPECT_EQ(files.paths(), (std::vector<std::string>{"UI/x9.png", "UI/x10.png", "A/f09.plist", "A/f09.pvr.ccz",
                                                     "A/f10.plist", "A/f10.pvr.ccz", "odd{name}.png"}));
}
