/*
 * Checks how answers from the server are read and what they change in the game's state. The first
 * tests turn bytes into records directly and cover sizes, refusals, overlong texts and truncated
 * lists. The later ones pass whole messages through deliver, then look at NewWorldData, at the
 * notifications raised and at the requests sent in return. Listeners have to be registered before
 * the delivery they are to count.
 */
#include "protocol/window_answers.h"

#include "engine/notifications.h"
#include "protocol/competition.h"
#include "protocol/military_office.h"
#include "protocol/team_raid.h"
#include "state/answers.h"
#include "state/new_world_data.h"
#include "support/robot_link.h"

using namespace Protocol;

namespace {

template <class T>
T readFrom(const std::string& bytes) {
  // The bytes are put in one by one and read from the first, so they must hold the fields alone,
  // without a message id in front.
  Dedude::Buffer buffer;
  for (u8 byte : bytes) write(buffer, byte);
  buffer.idx = 0;
  return read<T>(buffer);
}

// These are the bytes of the serialised fields, not sizeof, so padding in memory plays no part. A
// field added, dropped or given another width shifts everything read after it and shows up here.
TEST(WindowAnswers, RecordsHaveTheSizesThatTheServerSends) {
  const std::pair<size_t, size_t> sizes[] = {{wireSize<CrossBattleTeam>(), 133},
                                             {wireSize<CrossBattleGeneral>(), 164},
                                             {wireSize<CrossBattlePlayer>(), 294},
                                             {wireSize<CrossBattleProgress>(), 14},
                                             {wireSize<CrossBattleFlagDroped>(), 98},
                                             {wireSize<CrossBattleTeamStatus>(), 10},
                                             {wireSize<SimplePlayerData>(), 115},
                                             {wireSize<PlayerDetail>(), 117},
                                             {wireSize<FightRecord>(), 138},
                                             {wireSize<CheerRecord>(), 99},
                                             {wireSize<CompetitionFighterInfo>(), 58},
                                             {wireSize<HeroStoryPlayerData>(), 105},
                                             {wireSize<EliteForceSoldier>(), 137},
                                             {wireSize<SingleDispatchTask>(), 60},
                                             {wireSize<NationalWarLegion>(), 124},
                                             {wireSize<NationalWarPlayerRank>(), 114},
                                             {wireSize<SinglePveBattleRes>(), 21},
                                             {wireSize<Packet_S2C_GeneralAttrCompositions>(), 192},
                                             {wireSize<Packet_S2C_NewWorld_Enter>(), 56}};
  for (auto [ours, servers] : sizes) EXPECT_EQ(ours, servers);
}

TEST(WindowAnswers, ARefusalOfTheRaidCarriesNothingMore) {
  EXPECT_EQ(readFrom<Packet_S2C_CrossBattle_Reconnect_Ack>(bytesOf(u32{0}, u32{2})).raidId, 2u);
  // After a result other than 0 reading stops, so the raid id stays 0 although its bytes are
  // present.
  EXPECT_EQ(readFrom<Packet_S2C_CrossBattle_Reconnect_Ack>(bytesOf(u32{110}, u32{2})).raidId, 0u);
}

TEST(WindowAnswers, ACompetitionTextEndsAtItsLengthOrItsRoom) {
  // The text has a room of 48 bytes, of which 47 can be kept. A length of 50 or -1 is cut to that,
  // while wireLength keeps the number as it was sent.
  for (auto [length, kept] : {std::pair<i16, size_t>{3, 3}, {50, 47}, {-1, 47}}) {
    const auto hero = readFrom<CompetitionFighterInfo>(bytesOf(length) + std::string(48, 'x') + bytesOf(u64{9}));
    EXPECT_EQ(hero.server.size(), kept);
    EXPECT_EQ(hero.server.wireLength, length);
    // Reached correctly only if all 48 bytes were consumed, whatever the length said: 2 + 48 + 8
    // makes the record's 58.
    EXPECT_EQ(hero.playerId, 9u);
  }
}

TEST(WindowAnswers, ABattleThatIsCutShortIsLeftOut) {
  BattleRecord battle;
  battle.firstName = "Liu";
  battle.reportId = 77;
  const std::string one = bytesOf(battle);
  for (size_t part = 0; part <= one.size(); ++part) {
    // The prefix counts bytes, not records. Both records are there in full each time; the prefix
    // alone cuts the second one, which is kept when part reaches its whole size.
    const auto list = readFrom<Packet_S2C_CompetitionBattleRecord>(bytesOf(u16(one.size() + part)) + one + one);
    ASSERT_EQ(list.records.size(), part == one.size() ? 2u : 1u) << part;
    EXPECT_EQ(list.records.back().reportId, 77u);
  }
}

// Counts how often an event is raised. The callback holds this, so a listener must stay where it
// was constructed.
struct Listener : Object {
  explicit Listener(const char* event) {
    notifications::observe(event, {this, [this] { ++heard; }});
  }
  int heard = 0;
};

TEST(NewWorld, OnlyAnAcceptedEntryOpensTheScene) {
  RobotLink link;
  Listener scene(NewWorldData::kEnteredEvent);
  Packet_S2C_NewWorld_Enter entry;
  // Result 1 is accepted and 3 refused. Both are delivered, yet the event and the request 2059
  // must each occur once.
  for (u32 result : {1, 3}) {
    entry.result = result;
    deliver(4291, entry);
  }
  EXPECT_EQ(scene.heard, 1);
  EXPECT_EQ(link.sentIds(), std::vector<u32>{2059});
}

TEST(NewWorld, CitiesAndLegionsAddUp) {
  RobotLink link;
  Listener map(NewWorldData::kCitiesEvent);
  deliver(4292, u16{2}, std::array<i32, 8>{7, 1, 0, 0, 8, 1, 0, 0});
  // The second message names city 7 alone: its country changes from 1 to 3 and city 8 stays, so
  // messages are merged into the map and do not replace it.
  deliver(4292, u16{1}, std::array<i32, 4>{7, 3, 0, 0});
  EXPECT_EQ(NewWorldData::newWorld_cityMap.at(7).country, 3);
  EXPECT_EQ(NewWorldData::newWorld_cityMap.at(8).country, 1);
  EXPECT_TRUE(Answers::isRaised(4292));
  EXPECT_EQ(map.heard, 2);

  auto rank = sample<Packet_S2C_NewWorld_LegionRank>();
  // The sample holds two legions. Starting at 10 they fill 10 and 11 and stretch the list to 12;
  // starting at 0 they fill 0 and 1 without shrinking it, and 2 stays empty. The index ~0, which
  // is 4294967295, has to be ignored rather than stretch the list that far.
  for (u32 first : {10u, 0u, ~0u}) {
    rank.firstIndex = first;
    deliver(4319, rank);
  }
  const auto& legions = NewWorldData::newWorld_legions;
  ASSERT_EQ(legions.size(), 12u);
  EXPECT_TRUE(legions[1] && !legions[2] && legions[10]);
}

}  // namespace
