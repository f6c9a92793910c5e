/*
 * Exercises the handlers for contests between servers: the country battle, the corps, the plunder
 * war, the shop auction and the world boss. Most tests send several answers in a row, because what
 * is checked is how a later one adds to, replaces or closes what an earlier one left in G. The
 * player is Liu of country 1, and the battle tests use that to tell own events from those of
 * others.
 */
#include "protocol/cross_server_battle.h"
#include "protocol/cross_server_corps.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/shop_auction.h"
#include "protocol/world_boss.h"
#include "server.h"
#include "state/client_records.h"

using CrossBattle = Server;
using CrossServer = Server;

TEST_F(CrossBattle, SkillsAndCellsOutOfRangeAreIgnored) {
  // Skill 5 is learned before the list arrives and is gone afterwards, since the list replaces
  // what was known. Skill n sits at index n - 1, so 2 and 4 set the second and fourth flags; 0, 6
  // and 7 lie outside the five, and the last answer is a refusal.
  deliver(2708, u8{0}, u8{5});
  deliverList<u8, u8>(2697, {2, 7, 0}, skip<u8>(19));
  for (u8 skill : {0, 4, 6}) deliver(2708, u8{0}, skill);
  deliver(2708, u8{1}, u8{1});
  EXPECT_EQ(G::cs_curSkills, (std::vector<bool>{false, true, false, true, false}));
  deliverList<u16, Cell>(2717, {{7, 11, 11, 1}, {8, 0, 0, 1}, {0, 12, 0, 1}, {0, 0, 12, 1}});
  // The maps are 0 to 7 with 12 by 12 cells each, so the last cell is 7 * 144 + 11 * 12 + 11 =
  // 1151. The count below shows that the three cells out of range did not spill into a
  // neighbouring row or map.
  EXPECT_EQ(G::s_csMapCells[1151].countryId, 1);
  EXPECT_EQ(std::count_if(G::s_csMapCells.begin(), G::s_csMapCells.end(), std::mem_fn(&Cell::countryId)), 1);
}

TEST_F(CrossBattle, CityUpdatesTellOwnHitsAndNewMasters) {
  Packet_S2C_CrossServerBattleFieldBegin field;
  field.maps[0] = {3, 2, 100};
  deliver(2716, field);
  // Another player's hit that leaves the master as he was raises neither flag. The second hit is
  // the player's own and passes map 3 from country 2 to 1.
  deliver(2701, u8{3}, 80u, u8{0}, Name("Cao"), u8{2});
  EXPECT_FALSE(G::s_csIsSelfAttackCityCamp || G::s_csIsCityChangeMaster);
  deliver(2701, u8{3}, 60u, u8{0}, Name("Liu"), u8{1});
  EXPECT_TRUE(G::s_csIsSelfAttackCityCamp && G::s_csIsCityChangeMaster);
  EXPECT_EQ(G::s_csMapIdAndBelongToCountryId[3], 1);
}

TEST_F(CrossBattle, MovesWaitForTheScreenAndSetTheWait) {
  G::s_isInCSBattle = true;
  for (u8 status : {0, 1, 3}) deliver(2699, u8{0}, status, u8{0}, Name());
  pump();
  pump();
  EXPECT_EQ((Ints{G::cs_battleMoveCDTimes.moveWait, G::cs_battleMoveResponse.fightStatus}), (Ints{2, 1}));
  for (int twice = 0; twice < 2; ++twice) {
    EXPECT_TRUE(took(2699));
    // If the wait of the first round were merely running down, the second would find 5 - 3 = 2
    // left, not 5.
    clocks::advance(3);
    pump();
    EXPECT_EQ(G::cs_battleMoveCDTimes.getMoveLeftTime(), 5);
  }
}

TEST_F(CrossBattle, OnlyWhatConcernsThePlayerIsKept) {
  G::s_csCurInfoTaskAniCountryId = 2;
  const auto fight = [](Name attacker, Name defender) {
    deliver(2700, ServerId(), attacker, ServerId(), defender, u8{0}, u64{});
  };
  fight("Cao", "Sun");
  fight("Liu", "Sun");
  EXPECT_EQ((Ints{i64(G::s_csMyBattlesReport.size()), G::s_csCurInfoTaskAniCountryId}), (Ints{1, 2}));
  // With the one kept before, eight battles concern the player, and six remain.
  for (int i = 0; i < 7; ++i) fight("Cao", "Liu");
  EXPECT_EQ((Ints{i64(G::s_csMyBattlesReport.size()), G::s_csCurInfoTaskAniCountryId}), (Ints{6, 0}));
  deliverList<u16>(2724, std::vector<CrossServerBattleTask>(4, {1, 100, 0}));
  deliverList<u16>(2724, std::vector<CrossServerBattleTask>(3));
  EXPECT_TRUE(G::s_isInfoTaskComplete);
  deliver(2711);
  EXPECT_TRUE(G::s_isCrossServerBattle);
  deliverList<u8, CrossServerBattleCountryResult>(2705, {{1, 3}, {2, 4}}, u8{0});
  EXPECT_EQ((Ints{G::s_csResult, G::s_isCrossServerBattle}), (Ints{3, 0}));
}

TEST_F(CrossServer, NoMembersAreAddedAfterTheLastPage) {
  // The page marked -1 still adds its member and closes the list, so the third page is dropped.
  for (i32 marker : {0, -1, 0}) deliver(3725, marker, 0u);
  EXPECT_EQ(G::s_crossServerAllCorpsPlayerInfo.size(), 2u);
}

TEST_F(CrossServer, PlunderPagesMakeOneListAndTheNextBeginsAnew) {
  const auto page = [](u8 flag, size_t entries) {
    deliverList<u16>(3750, std::vector<PlunderWarWaitPlayer>(entries), flag);
    deliverList<u16>(3758, std::vector<PlunderWarBattleRankInfo>(entries), flag, u8{0});
    return Ints{i64(G::s_crossServerPlunderWarSendWaitList.entries.size()),
                i64(G::s_crossServerPlunderWarLoadBattleRank.entries.size()), took(3750) + took(3758)};
  };
  // Flag 255 ends a list: it marks both answers for the screens, and the next page starts from
  // empty whatever its own flag. The last figure counts those marks, so 2 means both.
  EXPECT_EQ(page(1, 10), (Ints{10, 10, 0}));
  EXPECT_EQ(page(0, 10), (Ints{20, 20, 0}));
  EXPECT_EQ(page(255, 5), (Ints{25, 25, 2}));
  EXPECT_EQ(page(255, 2), (Ints{2, 2, 2}));
  EXPECT_EQ(page(1, 1), (Ints{1, 1, 0}));
}

TEST_F(CrossServer, BidsAreMergedByEntry) {
  const auto& bids = G::s_crossServerShopAuctionOtherInfo.entries;
  deliverList<u32, AuctionOtherInfo>(3880, {{7, 70}, {3, 30}}, 0u);
  EXPECT_EQ(column(bids, &AuctionOtherInfo::price), (Ints{70, 30}));
  // Entry 3 is already there and takes the new price 31, entry 5 is new. The merged list runs by
  // entry, 3, 5, 7, whereas the first list kept the order it was sent in.
  deliverList<u32, AuctionOtherInfo>(3880, {{5, 50}, {3, 31}}, 0u);
  EXPECT_EQ(column(bids, &AuctionOtherInfo::price), (Ints{31, 50, 70}));
}

TEST_F(CrossServer, WorldBossAnswersKeepThePlayersRecordCurrent) {
  deliverList<u16, u32>(3888, {1}, 0u, 0u, 0u, 0u, 0u);
  // Each answer brings different numbers, so a value stored in the wrong field would show: 3 lots,
  // 4 attacks, damage 5, automatic attacks 6, and achievement 7 added behind the 1.
  deliver(3891, 2u, 3u);
  deliver(3889, 4u, u64{});
  deliver(3892, 5u, 6u);
  deliver(3893, 7u, 0u);
  const auto& me = G::s_crossServerWorldBossPlayerInfo;
  EXPECT_EQ((Ints{me.damageTotal, me.attacksUsed, me.lotsBought, me.autoAttacking}), (Ints{5, 4, 3, 6}));
  EXPECT_EQ(me.achievementIds, (std::vector<u32>{1, 7}));
}
