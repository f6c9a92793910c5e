/*
 * Covers the handlers of events and paid activities: gifts, festivals, hunts, jars, dice, the
 * pass, the assistant, prize dials and the wish lantern. Several results depend on more than the
 * answer itself, so tests first put in place the XML tables, texts or fields of G that the handler
 * looks up. Answers are then delivered in sequence, and G, the chat or the requests sent back over
 * link are compared. Many inputs are odd on purpose: slots without a prize, figures that are no
 * number, or gains of billions.
 */
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/city.h"
#include "protocol/festival.h"
#include "protocol/hunting.h"
#include "protocol/pay_activities.h"
#include "protocol/play_jar.h"
#include "protocol/season_pass.h"
#include "protocol/secretary.h"
#include "protocol/travel.h"
#include "server.h"
#include "state/window_statics.h"

using Events = Server;
using Texts = std::vector<std::string>;

TEST_F(Events, CashGiftRaisesTheVipLevelOnce) {
  G::accinfo.vipLevel = 3;
  // The level sent equals the one held, so nothing is announced. The next gift lifts it from 3 to
  // 5, and the recharge total has grown by both amounts, 100 + 50.
  deliver(3231, 100u, 3u);
  EXPECT_FALSE(G::s_isShowVipUPLvl);
  deliver(3231, 50u, 5u);
  EXPECT_EQ(
      (Ints{G::s_lastVipLvl, G::accinfo.vipLevel, G::charInfo.vipLevel, G::accinfo.rechargeTotal, G::s_isShowVipUPLvl}),
      (Ints{3, 5, 5, 150, 1}));
}

TEST_F(Events, RebuildingAGeneralReloadsRosterAndFormations) {
  G::isloadGenerals = true;
  deliver(3062, Packet_S2C_RebuildGeneral{});
  EXPECT_FALSE(G::isloadGenerals);
  ASSERT_EQ(link.sentIds().size(), 2u);
  EXPECT_EQ(link.sentIds()[0], 184u);
}

TEST_F(Events, FestivalBonusesByKind) {
  // The position in the list is the kind of bonus, and kinds convert differently: 0.5 of kind 0
  // gives 150, 30 of kind 4 gives 170, and 0.2 of kind 8 gives 80. A negative figure and one that
  // is no number come out as 0.
  deliverList<u16, double>(2797, {0.5, -1, std::nan(""), 1e300, 30, 0, 0, 0, 0.2}, Str<99>(), Str<99>(), 0u, 0u, 0u);
  const auto& bonus = G::s_acitivityFestivalAdd;
  EXPECT_EQ((Ints{bonus.at(0).second, bonus.at(1).first, bonus.at(2).first, bonus.at(4).second, bonus.at(8).second}),
            (Ints{150, 0, 0, 170, 80}));
  deliver(2799, u8{1}, Str<99>("Spring"));
  EXPECT_FALSE(took(2797));
  EXPECT_EQ(link.timesSent(599), 1);
  deliver(3067, 0u, 0u, u8{1}, Str<30>(), Str<99>("c174.png"));
  EXPECT_EQ(G::festivalActivityState.state, 0);
  EXPECT_EQ(G::festivalActivityState.imageName, "f158,f157");
  deliver(3069, u8{1});
  EXPECT_FALSE(took(3069));
}

TEST_F(Events, AnyRechargeReachesTheSuperFirstPay) {
  G::s_supperFirstPay.type = 23;
  G::s_supperFirstPay.value = -1;
  // A recharge of 0 leaves the first pay at -1; the 10 of the next answer turns it to 1. The
  // continuous pay takes its own value both times.
  deliver(3077, 0u, 4);
  EXPECT_EQ((Ints{G::s_supperFirstPay.value, G::g_activityContunityPay.value}), (Ints{-1, 4}));
  deliver(3084, 10u, 6, 0u);
  EXPECT_EQ((Ints{G::s_supperFirstPay.value, G::g_activityContunityPayNew.value}), (Ints{1, 6}));
}

TEST_F(Events, HuntsAddUpAndAnActivityDoublesTheirMerit) {
  // Two hunts of 3'000'000'000 make 6'000'000'000, more than 32 bits hold. The activity begun in
  // between doubles the second merit only: 50 + 100 = 150.
  deliver(2820, 3'000'000'000u, 50u, 2u);
  deliver(2417, u8{3}, 0u, u16{0});
  deliver(2820, 3'000'000'000u, 50u, 2u);
  EXPECT_EQ((Ints{G::huntingMoney, G::huntingZG, G::huntingFinished.zgValue}), (Ints{6'000'000'000, 150, 100}));
  for (u32 ident : {4, 5, 4}) deliver(2418, ident);
  EXPECT_EQ(column(G::ActInfo.rewardCounts, &ActivityRewardCount::count), (Ints{2, 1}));
}

TEST_F(Events, JarHitsAreCountedAndTheLastFiveWinsKept) {
  tables::put(XML_NAME::Jug, R"(<Jug><Range state="0"><Reward costType="1" value="100" multiplyLv="1"/></Range>
                                    <Range state="2"><Reward costType="3" value="7"/></Range></Jug>)");
  CityBuilding mainBuilding{};
  mainBuilding.level = 12;
  G::buildings[0] = &mainBuilding;
  deliver(2997, 2u, 0u);
  // Five hits use up the two free ones and count three as paid. Only the first two have a reward
  // in the table: 100 times the main building's level 12 is 1200, and 7 is not multiplied. Reward
  // 1 of jar 0 and jars 1 and 3 have no row, so they add no record.
  for (auto [index, jar] : {std::pair{0, 0}, {0, 2}, {1, 0}, {0, 1}, {0, 3}}) deliver(2998, index, 0, jar);
  EXPECT_EQ((Ints{G::jarInfo.freeHits, G::jarInfo.paidHits}), (Ints{0, 3}));
  EXPECT_EQ(column(G::myJarRecords, &PlayJarRecord::value), (Ints{1200, 7}));
  std::vector<PlayJarRecord> wins;
  for (u32 value = 1; value <= 25; ++value) wins.push_back({"Cao", 1, value});
  // Of 25 wins the first 20 are taken, and the last five of those stay, hence 16 to 20.
  deliverList<u32>(3000, wins);
  EXPECT_EQ(column(G::jarRecords, &PlayJarRecord::value), (Ints{16, 17, 18, 19, 20}));
}

TEST_F(Events, DiceLengthenTheirWait) {
  constexpr u32 kMayRoll = 1u << 31;
  G::s_enterTravelWorld.diceLeft = 2;
  u32& word = G::charTimeInfo.slots[24].seconds;
  // A roll adds 300 seconds, and the top bit, which says that rolling is allowed, must be kept out
  // of the sum. At 3600 the bit stays, at 3700 it goes. Three rolls from two dice leave 0, not a
  // count below it.
  for (auto [before, after] :
       {std::pair{3000u, 3300 | kMayRoll}, {3300 | kMayRoll, 3600 | kMayRoll}, {3400 | kMayRoll, 3700u}}) {
    word = before;
    deliver(3268, u8{6}, 0u);
    EXPECT_EQ(word, after);
  }
  EXPECT_EQ(G::s_enterTravelWorld.diceLeft, 0);
  deliver(3280, 4u, Name());
  EXPECT_TRUE(G::s_is_travel_giveup_blackinn && !took(3280));
}

TEST_F(Events, PassLevelsUpHoweverMuchIsGained) {
  tables::put(XML_NAME::PassPortData, R"(<Pass><Levels><Level level="4" needExp="200"/><Level level="5" needExp="300"/>
                                         <Level level="61" needExp="2"/></Levels></Pass>)");
  const auto after = [](u32 level, u32 exp, u32 gained) {
    deliver(4223, level, exp, skip<u32>(4));
    deliver(4217, gained);
    return Ints{G::s_passportInfo.level, G::s_passportInfo.exp};
  };
  // 100 + 250 pays the 200 for level 4 and leaves 150. In the next case 9000 - 200 - 300 leaves
  // 8500 at level 5, as level 6 has no row. The row for 61 also serves the levels above it:
  // 4'000'000'001 at 2 each makes 2'000'000'000 levels with 1 left over.
  EXPECT_EQ(after(3, 100, 250), (Ints{4, 150}));
  EXPECT_EQ(after(3, 0, 9000), (Ints{5, 8500}));
  EXPECT_EQ(after(75, 1, 4'000'000'000), (Ints{2'000'000'075, 1}));
  for (u32 list : {4218, 4219}) deliverList<u16, PassPortTaskInfo>(list, {{7, 3}});
  // Task 7 stands in both lists, but a first byte of 0 changes the weekly one alone.
  deliver(4220, u8{0}, 7u);
  EXPECT_EQ((Ints{G::s_passportDaylyTaskInfo.tasks[0].state, G::s_passportWeekTaskInfo.tasks[0].state}), (Ints{3, -1}));
}

TEST_F(Events, SecretaryKeepsEachActionsResult) {
  G::isLoadWorkShop = true;
  deliver(4147, 10u, 1u, 2u, 0u, 5u, 6u);
  // The second run's values replace those of the first, while the recorded result of action 10
  // stays 1.
  deliver(4147, 10u, 2u, 1u, 0u, 9u);
  deliver(4147, 34u, 1u, 0u);
  deliver(4147, 34u, 0u, 0u);
  EXPECT_EQ(AssistantResults::assistResults, (std::map<int, int>{{10, 1}, {34, 1}}));
  EXPECT_EQ(G::s_secretNewData.jar.values, std::vector<u32>{9});
  EXPECT_EQ(G::charInfo.ordersBought, 1u);
  EXPECT_TRUE(G::isLoadWorkShop);
  deliver(4147, 5u, 0u);
  EXPECT_FALSE(G::isLoadWorkShop) << "the workshop would show what it had before the assistant's run";
}

TEST_F(Events, DialsListOnlyWinningsThatExist) {
  G::saveReword = {{"p", "q", "r"}, {"short"}};
  G::s_sevenSpinReward = {{{"x", "y", "z"}}};
  G::s_getRewardExt = {"a*b", "c", "d*e*f"};
  // Slot 1 has a single text and slot 3 does not exist, so only slot 0 yields a prize. The dial
  // still turns to the last slot: 3 * 36 = 108 degrees.
  for (u32 slot : {0, 1, 3}) deliver(2917, 0u, slot);
  EXPECT_EQ(G::spinWinRotate, 108);
  deliver(2926, 0u, 0u, 0u);
  EXPECT_EQ(G::spinRewardTextVector, (std::vector<Texts>{{"p", "q"}, {"y", "z"}, {"a", "b"}}));
  G::costlimit = 9;
  // The text names no limit, so the old 9 must give way to 0.
  deliver(2919, u64{}, u64{}, std::string(R"({"reward":[[1,2,3],[4,5,6]],"cost_golden":20})"));
  EXPECT_EQ((Ints{i64(G::spinReward.size()), G::costgolden, G::costlimit}), (Ints{2, 20, 0}));
}

TEST_F(Events, ANameCannotForgeTheWishLink) {
  putTexts({{"wishlantern.text4", "{0}{1} {2}help{3}"}, {"wishlantern.text5", "!"}});
  // The name holds markup and a placeholder. It has to be escaped, and its {2} must come through
  // as plain text instead of being filled in with the rest of the template.
  deliver(4419, u64{9}, Name("<a>{2}"), ServerId("s'1"), ServerName("G&"), 2u, 0u, 0u);
  EXPECT_EQ(lastChat(), "[G&amp;]&lt;a&gt;{2} <font color='#FFFF00'><a href='event:37,9,3,s&apos;1'>help</a></font>!");
  EXPECT_TRUE(took(2132) && !took(4419));
}
