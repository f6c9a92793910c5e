/*
 * Checks how records are read from their bytes, apart from any handler. Most tests write fields
 * one after another, read them back as a single record and look at the parts whose place or length
 * depends on a count, a mask or a type. Byte-exact reading matters because records follow one
 * another without separators, so a wrong length would shift whatever comes next. The last test
 * goes through the requests in the practice server's book and asks whether the answer each one
 * names has a handler.
 */
#include "host/server/sample_book.h"
#include "protocol/arena.h"
#include "protocol/challenge_cup.h"
#include "protocol/children.h"
#include "protocol/city_defense.h"
#include "protocol/country.h"
#include "protocol/cross_server_battle.h"
#include "protocol/cross_server_corps.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/sea_aggression.h"
#include "protocol/secretary.h"
#include "protocol/travel.h"
#include "protocol/world_city_battle.h"
#include "support/robot_link.h"

using namespace Protocol;

namespace {

// Reads the fields as one record, which must use up exactly their bytes.
template <class T, class... Fields>
T readAs(const Fields&... fields) {
  // A marker is written behind the fields. If the record took too few or too many bytes, the next
  // read would not give it back.
  constexpr u32 kAfter = 0xC0FFEE;
  Dedude::Buffer buffer;
  write(buffer, fields..., kAfter);
  T record = read<T>(buffer);
  EXPECT_EQ(read<u32>(buffer), kAfter);
  return record;
}

}  // namespace

// These are sizes on the wire, which may differ from sizeof. Changing a field's type or adding one
// alters them and breaks lists and blocks of such records.
TEST(Layouts, RecordsHaveTheSizesThatServersRelyOn) {
  EXPECT_EQ(wireSize<SuperMember>(), 51u);
  EXPECT_EQ(wireSize<OfficerInfo>(), 50u);
  EXPECT_EQ(wireSize<Packet_S2C_LoadMilitary>(), 1802u);
  EXPECT_EQ(wireSize<AthleticsPlayerId>(), 96u);
  EXPECT_EQ(wireSize<AthleticsPlayerInfo>(), 111u);
  EXPECT_EQ(wireSize<AthleticsBattleInfo>(), 126u);
  EXPECT_EQ(wireSize<Packet_S2C_AthleticsBattleResult>(), 216u);
  EXPECT_EQ(wireSize<ChallengeBattleInfo>(), 89u);
  EXPECT_EQ(wireSize<ChipChallengeInfo>(), 50u);
  EXPECT_EQ(wireSize<Player>(), 100u);
  EXPECT_EQ(wireSize<CityDefenseWaitingPlayer>(), 96u);
  EXPECT_EQ(wireSize<Cell>(), 7u);
  EXPECT_EQ(wireSize<RankItem>(), 43u);
  EXPECT_EQ(wireSize<CorpsInfo>(), 160u);
  EXPECT_EQ(wireSize<CorpsPlayerInfo>(), 148u);
  EXPECT_EQ(wireSize<CorpsMatchInfo>(), 208u);
  EXPECT_EQ(wireSize<CorpsBattlePlayerInfo>(), 100u);
  EXPECT_EQ(wireSize<WareInfo>(), 28u);
}

TEST(Layouts, ShortRanksAreFilledUpAndLongOnesCut) {
  std::array<RankItem, 10> ten{};
  std::array<RankItem, 12> twelve{};
  ten[2].value = 7;
  // The first rank has 3 entries, yet ten records are on the wire. The second has 12, of which ten
  // are kept but twelve read; otherwise the four closing numbers would come from the wrong bytes.
  const auto rank = readAs<Packet_S2C_CrossServerBattleRankResponse>(u8{3}, ten, u8{12}, twelve, 1u, 2u, 3u, 4u);
  ASSERT_EQ(rank.creditRank.size(), 3u);
  EXPECT_EQ(rank.creditRank[2].value, 7u);
  EXPECT_EQ(rank.beatRank.size(), 10u);
  EXPECT_EQ(rank.myBeatRank, 4u);
}

TEST(Layouts, ResourceFiguresComeResourceByResource) {
  // The figures run from 0 to 19, so each value is its own position. Every resource brings four in
  // a row, and a camp's figure is one of the four: positions 1, 5, 9, 13 and 17.
  std::array<u32, 20> figures;
  std::iota(figures.begin(), figures.end(), 0);
  const auto state = readAs<Packet_S2C_CrossServerPlunderWarResState>(figures);
  EXPECT_EQ(state.campOneRespawn, (std::array<u32, 5>{1, 5, 9, 13, 17}));
}

TEST(Layouts, MasksSayWhoStepsUp) {
  WorldCityBattlePlayer fighter;
  fighter.name = "Guan";
  WorldCityPlayer second;
  second.name = "Zhang";
  // The mask 7 has three bits set, and three records follow: one fighter and two players.
  const auto step = readAs<Packet_S2C_WorldCityBattlePlayerAlternate>(u8{2}, u8{7}, fighter, WorldCityPlayer{}, second);
  EXPECT_EQ(step.fighters[0].name, "Guan");
  EXPECT_EQ(step.players[1].name, "Zhang");
}

TEST(Layouts, SecretaryResultFollowsItsType) {
  // The leading type decides the layout of the rest. For type 10 the third number, 2, counts the
  // values, which begin after the 9; type 36 is read as a fixed row, and type 31 has a single
  // value.
  EXPECT_EQ(readAs<Packet_S2C_SecretaryNew>(10u, 0u, 2u, 9u, 5u, 6u).jar.values, (std::vector<u32>{5, 6}));
  EXPECT_EQ(readAs<Packet_S2C_SecretaryNew>(36u, 0u, 1u, 2u, 3u).values36[2], 3u);
  EXPECT_EQ(readAs<Packet_S2C_SecretaryNew>(31u, 8u).value, 8u);
}

TEST(Layouts, CountsThatStandApartOrGovernNothing) {
  const auto board =
      readAs<Packet_S2C_EnterTravelWorld>(skip<u8>(8), u16{1}, skip<u8>(23), TravelHotelInfo{4, 0, 0, 0, "Cao"});
  ASSERT_EQ(board.hotels.size(), 1u);
  EXPECT_EQ(board.hotels[0].ownerName, "Cao");
  EXPECT_EQ(
      readAs<Packet_S2C_GeneralSchoolAwakeInfo>(skip<u32>(6), u16{2}, skip<u32>(5), u16{0}, skip<u32>(3), 9u, u16{0})
          .specialSlot,
      9u);
}

TEST(Layouts, EveryAnswerThatARequestNamesIsKnown) {
  const auto& named = practice::sampleBook().namedAnswers;
  // Without this floor an empty book would pass, since the loop below would check nothing.
  EXPECT_GT(named.size(), 300u);
  // answer is a function that gives the number of the answer's record, and 0 means that no handler
  // row has it.
  for (const auto& [request, answer] : named)
    EXPECT_NE(answer(), 0u) << "no row of net/handlers has the record of the answer to request " << request;
}
