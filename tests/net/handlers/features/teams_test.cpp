/*
 * Checks how the team hall and the knight tower keep their lists when messages add, change or
 * dismiss a team or a knight. The helpers build the messages and flatten the floor into one string
 * of names. Moves and attacks in the tower are queued, so they show after a pump, and an attack
 * also waits until flag 3117 is cleared.
 */
#include "protocol/npc_teams.h"
#include "server.h"

namespace {

NpcMutiBattleTeamInfo team(u64 id) {
  NpcMutiBattleTeamInfo info;
  info.teamId = id;
  info.cropsId = 77;
  return info;
}

void move(std::vector<std::string> names) {
  std::vector<KnightMoveInfo> moves;
  for (const auto& name : names) moves.push_back({name, "s1", 0, 0});
  deliverList<u32>(3115, moves);
}

void attack(Name name, i32 bossBlood) { deliver(3117, 0u, name, ServerId("s1"), ServerId(), bossBlood, u64{}); }

std::string onFloor() {
  std::string names;
  for (const auto& knight : G::knightCurPrisonVec) names += knight.playerName;
  return names;
}

}  // namespace

using Hall = Server;
using KnightTower = Server;

TEST_F(Hall, OwnTeamComesFirstAndEndsWithItsDismissal) {
  // The id needs more than 32 bits, so a comparison cut to 32 bits would miss it.
  constexpr i64 kOwn = 0x7'8000'0001;
  deliverList<u32>(2687, std::vector{team(1)});
  deliverList<u32>(2687, std::vector{team(kOwn)});
  deliverList<u32>(2688, std::vector<NpcMutiBattlePlayerInfo>(2), ServerId(), kOwn);
  deliver(2691, ServerId(), kOwn, 3u);
  EXPECT_EQ(column(G::teamInfoList, &NpcMutiBattleTeamInfo::playerCount), (Ints{3, 0}));
  deliver(2690, ServerId(), u64{1});
  EXPECT_EQ(G::battlePlayerInfo.players.size(), 2u);
  deliver(2690, ServerId(), kOwn);
  EXPECT_TRUE(G::teamInfoList.empty() && G::battlePlayerInfo.players.empty());
  EXPECT_EQ(G::createId, 0);
}

TEST_F(Hall, ListsTheTeamsAgainstItsOwnArmyEachOnce) {
  // A change of army drops the team of 205, and the repeated 206 must not list its team twice.
  for (u32 army : {205, 206, 206}) {
    deliver(2318, 2u, army);
    deliverList<u32>(2687, std::vector{team(army)});
  }
  EXPECT_EQ(column(G::teamInfoList, &NpcMutiBattleTeamInfo::teamId), Ints{206});
}

TEST_F(KnightTower, TeamChangesWakeTheListsTheyConcern) {
  deliverList<u32>(3109, std::vector{team(1), team(2)});
  deliverList<u32>(3110, std::vector<NpcMutiBattlePlayerInfo>(1), ServerId(), u64{2});
  EXPECT_EQ(column(G::knightTowerTeamVec, &NpcMutiBattleTeamInfo::teamId), (Ints{2, 1}));
  // Cleared so that the flags below come from the three messages that follow; none of them raises
  // its own id.
  G::s2c_msg.clear();
  deliver(3113, ServerId(), u64{1}, 4u);
  deliver(3112, ServerId(), u64{2});
  deliver(3114);
  EXPECT_EQ(column(G::knightTowerTeamVec, &NpcMutiBattleTeamInfo::playerCount), Ints{4});
  EXPECT_TRUE(G::knightTeamPlayerVec.empty());
  EXPECT_EQ(G::s2c_msg, (std::map<u32, bool>{{3109, true}, {3110, true}, {3119, true}}));
  EXPECT_EQ(link.timesSent(898), 1);
}

TEST_F(KnightTower, WhoStandsOnTheFloor) {
  G::isFirstInConnectKnightTower = true;
  move({"A"});
  pump();
  EXPECT_EQ(onFloor(), "A");
  move({"A", "B", "C"});
  move({"B"});
  pump();
  pump();
  EXPECT_EQ(onFloor(), "AC");
  // A knight is known by name and server: A of s1 already stands there, A of s2 is another.
  deliver(3120, Name("A"), ServerId("s1"));
  deliver(3120, Name("A"), ServerId("s2"));
  deliver(3116, Name("C"), ServerId("s1"));
  EXPECT_EQ(onFloor(), "AA");
}

TEST_F(KnightTower, AnAttackWaitsUntilTheOneBeforeIsShown) {
  G::s_isInKnight = true;
  // With -1 no blood is known yet, so the first attack gives 900 itself and the next the
  // difference, 750 - 900 = -150.
  G::knightAttackInfo.bossBlood = -1;
  attack("A", 900);
  attack("B", 750);
  pump();
  pump();
  EXPECT_EQ(G::laskBossBlood, 900);
  EXPECT_TRUE(took(3117));
  pump();
  EXPECT_EQ(G::laskBossBlood, -150);
  EXPECT_EQ(onFloor(), "AB");
}
