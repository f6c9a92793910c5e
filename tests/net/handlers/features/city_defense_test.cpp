/*
 * Plays the answers of the city defence battle through the handlers, from the waiting queue over
 * the line-up to moves, fights and equipment. Events of the running battle are not applied on
 * delivery: they wait until pump hands them on, and a further event of the same kind is held back
 * until took has cleared the mark of the one before. Tests therefore deliver, pump and take in a
 * fixed order. The player is Liu of server East with id 7.
 */
#include "protocol/city_defense.h"

#include "server.h"
#include "state/client_records.h"

struct CityDefense : Server {
  static void lineUp(u8 ownShape) {
    // Both players are called Liu, so a handler that matched by name alone would confuse them; id
    // and server tell them apart.
    deliverList<u8, Player>(3132, {{7, "Liu", 0, 0, "East", 0, ownShape}, {8, "Liu", 0, 0, "West", 0, 1}}, u8{1}, 0u);
  }
  static void fight(u8 result, u8 kind, u64 report = 0) {
    deliver(3135, u64{7}, ServerName("East"), result, kind, report);
    pump();
  }
  // References into G, so the tests read what the handlers write there.
  CityBattleCDtimes& waits = G::s_cityBattleMoveCDTimes;
  std::vector<CityDefenseWaitingPlayer>& queue = G::s_cityBattleWaitPlayerList.players;
};

TEST_F(CityDefense, FromTheQueueToTheResult) {
  // Eleven players are sent and twelve end up queued, because the player is added at the back.
  deliverList<u32>(3157, std::vector<CityDefenseWaitingPlayer>(11, {3, "West", "Liu"}));
  ASSERT_EQ(queue.size(), 12u);
  EXPECT_EQ(queue.back().serverName, "East");
  EXPECT_EQ((Ints{waits.queueWait, waits.queueStamp}), (Ints{10, kNow}));
  // The repeated arrival of player 5 counts once, making 13. The same id from server North matches
  // nobody and removes no one; with West the entry goes and the player is last again.
  for (int twice = 0; twice < 2; ++twice) deliver(3128, u16{}, u8{}, u64{5}, Name("Cao"), ServerName("West"));
  deliver(3130, u64{5}, ServerName("North"));
  EXPECT_EQ((Ints{i64(queue.size()), waits.queueWait}), (Ints{13, 0}));
  deliver(3130, u64{5}, ServerName("West"));
  lineUp(1);
  EXPECT_EQ(queue.back().playerId, 7u);
  deliver(3141);
  EXPECT_TRUE(queue.empty());
  EXPECT_EQ((Ints{G::s_cityDefenseBattleStatus.status, G::s_cityBattleChallengeNum.count}), (Ints{1, 1}));
}

TEST_F(CityDefense, QuittingCostsAMinuteAndARunningBattleIsReentered) {
  deliver(3151, u8{1}, 0u, 0u, 0u);
  deliver(3129);
  EXPECT_EQ(G::s_cityDefenseBattleStatus.signupWait.left(), 60);
  deliver(3151, u8{0}, 0u, 0u, 0u);
  EXPECT_EQ(link.timesSent(923), 1);
}

TEST_F(CityDefense, TheWaitAfterAMoveGoesByShape) {
  // No wait in the table is 9, so a 9 afterwards proves that the answer left moveWait untouched,
  // as for shape 5 with result 1.
  constexpr i32 kBefore = 9;
  const struct {
    u8 shape;
    u32 id;
    u8 result;
    i32 wait;
  } cases[] = {{3, 3133, 0, 2}, {4, 3133, 0, 1},       {4, 3136, 1, 3},      {2, 3138, 0, 5},
               {5, 3140, 0, 2}, {5, 3140, 1, kBefore}, {6, 3136, 0, kBefore}};
  for (const auto& c : cases) {
    lineUp(c.shape);
    waits.moveWait = kBefore;
    deliver(c.id, c.result);
    EXPECT_EQ(waits.moveWait, c.wait) << c.id << " shape " << int(c.shape);
  }
}

TEST_F(CityDefense, FightsSetTheRestAndTheLastSixAreKept) {
  fight(3, 0);
  fight(2, 2);
  EXPECT_EQ((Ints{waits.moveWait, G::s_cityBattleFightNeedCoolDown5S}), (Ints{5, 1}));
  fight(2, 0);
  EXPECT_EQ((Ints{waits.moveWait, G::s_cityBattleFightNeedCoolDown5S}), (Ints{0, 0}));
  // Seven reports arrive and six stay, so report 1 and the earlier fights with report 0 have
  // dropped out.
  for (u64 report = 1; report <= 7; ++report) fight(2, 1, report);
  EXPECT_EQ(waits.moveWait, 5);
  EXPECT_EQ(column(G::s_cityBattleMyBattles, &Packet_S2C_CityDefenseBattleFightResult::reportId),
            (Ints{2, 3, 4, 5, 6, 7}));
}

TEST_F(CityDefense, EventsChangeTheFieldOneAtATime) {
  tables::put(XML_NAME::CityFightMap_150, R"(<Map><Robber ident="1">3,4</Robber></Map>)");
  lineUp(1);
  Packet_S2C_CityDefenseBattleField field;
  field.healths = {{2, 100}};
  // Robber 9 has no row in the table, so it gets no entry, while robber 1 is kept under its cell
  // "3,4".
  field.robbers = {{1, 1}, {9, 1}};
  deliver(3153, field);
  EXPECT_EQ(G::s_cityBattleIsRobberAlive, (std::map<std::string, bool>{{"3,4", true}}));
  G::s_cityBattleIsIn = true;
  deliver(3137, 2u, 80u);
  deliver(3137, 2u, 60u);
  deliver(3149, 1u, u8{0});
  // x is the low byte of the packed position: 0x105 gives 5.
  deliver(3134, u64{8}, ServerName("West"), 0x105u, 6u);
  deliver(3139, u8{2}, 40u);
  // Two pumps bring the first health event and those of other kinds, but not the second 3137. Its
  // 60 waits until the 80 has been taken.
  pump();
  pump();
  EXPECT_EQ(G::s_cityBattleHealth[2], 80);
  EXPECT_FALSE(G::s_cityBattleIsRobberAlive["3,4"]);
  EXPECT_EQ(column(G::s_cityBattleFormation.players, &Player::x), (Ints{0, 5}));
  EXPECT_EQ(G::s_cityBattleField.campHealth2, 40u);
  EXPECT_TRUE(took(3137));
  pump();
  EXPECT_EQ(G::s_cityBattleField.healths[0].health, 60u);
}

TEST_F(CityDefense, AfterAnAbsenceOnlyTheLastStepsAreShown) {
  lineUp(1);
  G::s_cityBattleIsIn = true;
  for (u32 x = 1; x <= 100; ++x) deliver(3134, u64{8}, ServerName("West"), x, 6u);
  // Of 100 waiting steps the first 89 are skipped and step 90 is applied, which leaves ten to be
  // shown one by one.
  pump();
  EXPECT_EQ(G::s_cityBattleFormation.players[1].x, 90);
  pump();
  EXPECT_EQ(G::s_cityBattleFormation.players[1].x, 90) << "the field has yet to show it";
  ASSERT_TRUE(took(3134));
  pump();
  EXPECT_EQ(G::s_cityBattleFormation.players[1].x, 91);
}

TEST_F(CityDefense, EquipmentHasFourPlaces) {
  tables::put(XML_NAME::CityFightItem, R"(<Items><Item ident="2" nextId="12"/></Items>)");
  // A first byte other than 0 means refusal, so item 9 is not added. Of items 1 to 5 the fifth
  // finds no place. Then 2 becomes its nextId 12, 3 has no successor and stays, 1 is removed, and
  // removing the absent 9 changes nothing.
  deliver(3143, u8{1}, u8{9});
  for (u8 item = 1; item <= 5; ++item) deliver(3143, u8{0}, item);
  deliver(3144, u8{0}, u8{2});
  deliver(3144, u8{0}, u8{3});
  deliver(3145, u8{0}, u8{1});
  deliver(3145, u8{0}, u8{9});
  EXPECT_EQ(G::s_cityBattleField.items, (std::vector<u8>{12, 3, 4}));
}
