/*
 * Feeds numbered server answers to the client's handlers and checks what they leave in the global
 * state G for the arena, the tournament and the two cups. A test passes an answer's number and its
 * fields in wire order to deliver or deliverList and then reads G, so the order of deliveries
 * within a test matters. took asks for the mark that an answer leaves for the screens. In the cup
 * answers the cup byte tells the challenge cup, 0, from the king cup, 1. The player's own name is
 * Liu, which decides whose defeat sets isOutChallenge.
 */
#include "protocol/arena.h"

#include "protocol/challenge_cup.h"
#include "protocol/tournament.h"
#include "server.h"
#include "state/contest_status.h"
#include "state/reset.h"

using Arena = Server;
using Tournament = Server;

TEST_F(Arena, RewardsEndAtHalfPastNineOfTheServersDay) {
  // The sign in a POSIX zone runs against everyday use, so CST-8 is eight hours ahead of UTC.
  // There 1'700'056'800 is 22:00, and 1800 seconds earlier is 21:30.
  setenv("TZ", "CST-8", 1);
  tzset();
  constexpr u32 kTenInTheEvening = 1'700'056'800;
  deliver(3677, kTenInTheEvening);
  EXPECT_EQ(G::s_rewardEndTimestamp, i32(kTenInTheEvening - 1800));
  EXPECT_EQ(G::s_athleticsFixServerTimeDelta, kTenInTheEvening - kNow);
}

TEST_F(Arena, StatusesAreKeptApart) {
  deliver(3683, u8{2}, u8{0}, Str<60>("master"));
  deliver(3683, u8{1}, u8{0}, Str<60>("local"));
  EXPECT_EQ(G::s_athleticsStatus.master.serverText, "master");
  EXPECT_EQ(G::s_athleticsStatus.local.serverText, "local");
}

TEST_F(Arena, TooLongListsAreCutAndWhatFollowsIsStillRead) {
  std::vector<AthleticsPlayerInfo> opponents(5);
  std::vector<AthleticsBattleInfo> history(1);
  history[0].opponent.playerName = "Cao";
  // Five opponents are sent and three are kept. The other two must still be read off the buffer,
  // or the history behind them would start at the wrong byte and Cao's name would be lost.
  deliver(3667, skip<u8>(24), list16(opponents), list16(history));
  EXPECT_EQ(G::s_loadAthleticsInfo.opponents.size(), 3u);
  EXPECT_EQ(G::s_loadAthleticsInfo.battles.at(0).opponent.playerName, "Cao");
  // The count stays as sent, 600, while the ids stop at 500, so count is no bound for indexing
  // generalIds.
  deliverList<u16>(3685, std::vector<u32>(600));
  EXPECT_EQ(G::s_athleticsGetExchangedGeneral.count, 600);
  EXPECT_EQ(G::s_athleticsGetExchangedGeneral.generalIds.size(), 500u);
}

TEST_F(Arena, AchievementsOfStateTwoComeFirst) {
  deliverList<u16, AthleticsAchievementInfo>(3688, {{.state = 1}, {.state = 2}, {.state = 0}, {.state = 2}}, 0u, 0u);
  EXPECT_EQ(column(G::s_loadAthleticsAchievementInfo.achievements, &AthleticsAchievementInfo::state),
            (Ints{2, 2, 1, 0}));
}

TEST_F(Tournament, RankPagesAddUpAndLogsRunNewestFirst) {
  deliverList<u16>(8020, std::vector<TournamentPlayer>(1));
  // 8018 starts the rank anew, so the player sent before it is in neither the list nor the total.
  // The page of 12 then adds 12 to count but 10 players, and the last page adds one to both,
  // giving 13 and 11. Rank 2 arrives last and is sorted to the front.
  deliver(8018);
  deliverList<u16>(8020, std::vector<TournamentPlayer>(12, {.rank = 5}));
  deliverList<u16, TournamentPlayer>(8020, {{.rank = 2}});
  EXPECT_EQ(G::s_tournamentLoadRank.count, 13);
  ASSERT_EQ(G::s_tournamentLoadRank.players.size(), 11u);
  EXPECT_EQ(G::s_tournamentLoadRank.players[0].rank, 2);
  deliverList<u16, TournamentLog>(8024, {{.logTime = 1}, {.logTime = 3}}, Str<60>());
  EXPECT_EQ(column(G::s_tournamentLoadLog.logs, &TournamentLog::logTime), (Ints{3, 1}));
  deliver(8033);
  EXPECT_TRUE(took(8033));
}

struct Cups : Server {
  static void seat(u8 cup, std::vector<ChallengerInfo> holders) { deliver(2523, cup, block<1800>(holders)); }
  // The trailing 77 is the report id that kingreportId is later compared with.
  static void fight(u8 cup, u8 level, Name winner, Name loser, u8 loserPos) {
    std::vector<ChallengeBattleInfo> fights{{level, 0, 0, winner, loserPos, 0, loser, 77}};
    deliver(2515, cup, block<1800>(fights));
  }
  static Ints betsOn(const std::string& name) {
    const auto& chip = G::challengeChipPlayers.at(name);
    return {chip.amongEight, chip.amongFour, chip.amongTwo};
  }
};

TEST_F(Cups, BetsCarryIntoTheStagesToCome) {
  Packet_S2C_EnterChallengeCup cup;
  cup.chips = {{"Cao", 5, 7, 9}};
  // The stake of the current stage also stands for the stages after it: in phase 3 the 5 fills all
  // three, in phase 4 the 7 fills the last two.
  for (auto [phase, bets] : {std::pair{3, Ints{5, 5, 5}}, {4, {5, 7, 7}}, {5, {5, 7, 9}}}) {
    cup.phase = u8(phase);
    deliver(2507, cup);
    EXPECT_EQ(betsOn("Cao"), bets);
  }
  // A bet replaces the stake of its stage and of those after it, so Cao's 5, 7, 9 becomes 5, 8, 8.
  // Sun had no entry and gets one with zeros for the stages gone by.
  deliver(2517, u8{0}, u8{4}, Name("Cao"), 8u);
  deliver(2517, u8{0}, u8{5}, Name("Sun"), 2u);
  EXPECT_EQ(betsOn("Cao"), (Ints{5, 8, 8}));
  EXPECT_EQ(betsOn("Sun"), (Ints{0, 0, 2}));
  deliver(2516, u8{0}, u8{0});
  EXPECT_FALSE(took(2516));
  deliver(2516, u8{0}, u8{1});
  EXPECT_TRUE(took(2516));
  EXPECT_EQ(G::challengeChipStat, 5);
}

TEST_F(Cups, LosersLeaveTheirPlacesAndOnlyNewsIsReported) {
  for (u8 cup : {0, 1, 2}) seat(cup, {{3, 0, "Liu"}, {4, 0, "Cao"}});
  G::isFirstInKingReport = true;
  // Place 3 belongs to Liu, the winner, so going by the sent number would empty the wrong seat. A
  // lost place stays in the map with a null pointer. While isFirstInKingReport is set, the fight
  // raises no report.
  fight(1, 0, "Liu", "Cao", 3);
  EXPECT_FALSE(G::hasKingReport);
  EXPECT_EQ(G::challengeKingPlayers.at(4), nullptr) << "the king cup goes by the name";
  EXPECT_NE(G::challengeKingPlayers.at(3), nullptr);
  deliver(2514);
  fight(0, 5, "Cao", "Liu", 3);
  // Level 200 is no known stage and nobody sits at place 9: the fight adds no chat message and
  // leaves the report type at 5.
  fight(0, 200, "Cao", "Sun", 9);
  EXPECT_EQ(G::challengePlayers.at(3), nullptr);
  EXPECT_EQ((Ints{G::isOutChallenge, G::isOutKingChallenge, G::kingreportId, G::kingReportType, G::nativeCupBattle}),
            (Ints{1, 0, 77, 5, 32}));
  EXPECT_EQ(G::chatMsgs.size(), 1u);
  EXPECT_EQ(G::challengeKingBattles32.size(), 1u);
  EXPECT_EQ(G::chatMsgs.back().content.contentType, 8) << "a duel";
  fight(1, 1, "Liu", "Cao", 3);
  EXPECT_EQ(G::chatMsgs.back().content.contentType, 6) << "a battle of the king's war";
  fight(1, 1, "Liu", "Cao", 3);
  EXPECT_EQ((Ints{i64(G::challengeKingBattles16.size()), i64(G::chatMsgs.size())}), (Ints{1, 2})) << "it came twice";

  // Both cups share challengeCupInfo, and cupType says whose it is. Until it is 1, a 2511 for the
  // king cup must leave these two fields alone.
  G::challengeCupInfo.phase = 3, G::challengeCupInfo.joinedFlag = 1;  // of the challenge cup
  deliver(2511, u8{1}, u8{0}, 10u, 20u, 30u, 40u);
  EXPECT_EQ((Ints{G::challengeCupInfo.phase, G::challengeCupInfo.joinedFlag}), (Ints{3, 1}));
  G::challengeCupInfo.cupType = 1;
  deliver(2511, u8{1}, u8{0}, 10u, 20u, 30u, 40u);
  EXPECT_TRUE(G::challengeKingBattles32.empty() && G::challengeKingPlayers.empty() && G::s_isKingFight);
  EXPECT_EQ(G::challengeBattles1.winnerName, "Cao");
  EXPECT_EQ(G::challengeCupInfo.applyTime.left(), 30);
  deliver(2511, u8{1}, u8{255});
  EXPECT_FALSE(G::s_isKingFight);
  G::isRemided = true;
  deliver(2511, u8{0}, u8{0});
  EXPECT_FALSE(G::isOutChallenge) << "a new cup begins without last time's defeat";
  EXPECT_FALSE(G::isRemided);

  fight(0, 0, "Cao", "Liu", 3);
  forgetLastLogin();  // the link breaks, and a new cup begins meanwhile
  deliver(2507, Packet_S2C_EnterChallengeCup());
  EXPECT_FALSE(G::isOutChallenge);
}

TEST_F(Cups, PlacesAreWonAndLostByDares) {
  deliverList<u8, ChallengerCoolDown>(2518, {{0, 30}}, u8{0}, u8{255});
  EXPECT_EQ(G::challengeCdTime, (std::map<i32, i32>{{0, 30}}));
  G::challengeCupInfo.cupType = 1;
  // Both records carry 0 in their first field, yet the waits land under 0 and 1: the key is the
  // position in the list.
  deliverList<u8, ChallengerCoolDown>(2518, {{0, 10}, {0, 20}}, u8{1}, u8{255});
  EXPECT_EQ(G::challengeKingTop64.count, 2);
  EXPECT_TRUE(G::challengeKingTop64.entries.empty());
  EXPECT_EQ(G::challengeKingCdTime, (std::map<i32, i32>{{0, 10}, {1, 20}}));
  // The place dared for becomes myPos once the dare succeeds. After the second answer myPos is
  // 255, which stands for no place, and the pending dare is back at -1.
  G::challengeKingDarePos = 1;
  deliver(2519, u8{1}, u8{0}, u8{0}, u64{}, 15u);
  EXPECT_EQ((Ints{G::challengeKingTop64.myPos, G::challengeCupInfo.joinedFlag, G::challengeKingDareTime}),
            (Ints{1, 1, 15}));
  deliver(2519, u8{1}, u8{1}, u8{1}, u64{}, 0u);
  EXPECT_EQ((Ints{G::challengeKingTop64.myPos, G::challengeCupInfo.joinedFlag, G::challengeKingDarePos}),
            (Ints{255, 0, -1}));
}
