/*
 * Feeds guild messages to the handlers with deliver and checks the global state they leave in G.
 * The fixture first puts a player called Liu into guild 2 of three, beside members 10 and 11, and
 * each test carries on from that state. Its helpers either build the longer messages or boil the
 * global containers down to id lists, so that order and content are checked in one comparison.
 */
#include "protocol/guild.h"

#include "fixture.h"
#include "protocol/account.h"
#include "protocol/guild_war.h"

namespace {

class Guild : public Handled {
 protected:
  Guild() {
    G::accinfo.roleName = "Liu";
    G::charInfo.guildId = 2;
    std::vector<CropsIdName> all = {{1, "Wei"}, {2, "Shu"}, {3, "Wu"}};
    deliver(2309);
    deliver(2287, block<1800, u32>(all));
    deliver(2310);
    deliver(2288, u64{10}, 3u, u64{11}, u64{10}, u64{10});
    deliver(2291, 0u, 2u, CropsMemberInfo{.playerId = 10}, CropsMemberInfo{.playerId = 11});
    deliver(2308, u8{2}, u8{1}, 0u);
  }
  static Ids guilds() { return each(G::cropsIdNamesVector, &CropsIdName::cropsId); }
  static Ids members() { return {G::cropsMemberIds.memberIds.begin(), G::cropsMemberIds.memberIds.end()}; }
  static void confirm(u32 guild, u64 player, const char* name) {
    deliver(2304, 0u, guild, 0u, CropsMemberInfo{player, name, 5});
  }
  static void found(u32 guild, const char* owner) {
    deliver(2296, 0u, Str<30>("New"), guild, Str<36>(owner), std::array<u32, 5>{}, 2u, Raw<108>{'h', 'i', '!'}, 1u,
            Raw<135>{'d'});
  }
};

TEST_F(Guild, TheOwnGuildStandsFirst) {
  EXPECT_EQ(guilds(), (Ids{2, 1, 3}));
  found(4, "Cao");
  // A second answer about guild 4 must not list it twice.
  found(4, "Cao");
  EXPECT_EQ(G::cropsInfos.at(4)->declaration + G::cropsInfos.at(4)->board, "hid");
  // The owner's name equals the player's role name, so guild 5 becomes his own and moves in front
  // of guild 2.
  found(5, "Liu");
  EXPECT_EQ(guilds(), (Ids{5, 2, 1, 3, 4}));
  EXPECT_EQ(G::charInfo.guildId, 5u);
  for (u32 id : {5, 3, 99}) deliver(2311, id);
  EXPECT_EQ(guilds(), (Ids{2, 1, 4}));
}

TEST_F(Guild, AnOfficerTakesMembersInAndOutAndKeepsHisPosition) {
  G::charInfo.charId = 10;
  EXPECT_EQ(members(), (Ids{10, 11}));
  found(2, "Cao");
  // Guild 99 isn't the player's own, so this confirmation raises no arrival and adds nobody.
  confirm(99, 12, "Guan");
  EXPECT_FALSE(came(2304));
  confirm(2, 12, "Guan");
  deliver(2299, u64{11});
  EXPECT_EQ(members(), (Ids{10, 12}));
  EXPECT_EQ(G::cropsInfos.at(2)->memberCount, 2u);
  EXPECT_EQ(G::loadCropsPersonInfo.position, 1);
  EXPECT_EQ(G::loadAllCropsApplyMemberId.count, 0u);

  deliver(2300, u64{12}, u64{10}, u8{1});
  EXPECT_EQ(G::loadCropsPersonInfo.position, 0);
  EXPECT_EQ((Ids{G::cropsMemberInfoMap.at(10)->position, G::cropsMemberInfoMap.at(12)->position}), (Ids{0, 1}));
  deliver(2301, u64{10}, u8{3}, u64{77}, u8{4});
  EXPECT_EQ(G::loadCropsPersonInfo.position, 3);
}

TEST_F(Guild, APlayerLeavesAndIsTakenInElsewhere) {
  // The second round finds everything empty already and must change nothing.
  for (int twice = 0; twice < 2; ++twice) deliver(2297, u8{0}, u8{0}, 600u);
  EXPECT_TRUE(members().empty() && G::cropsMemberInfoMap.empty());
  EXPECT_EQ(cooldownLeft(Slot::LeaveGuild), 600);
  found(3, "Sun");
  confirm(3, 10, "Liu");
  EXPECT_EQ(G::cropsInfos.at(3)->memberCount, 1u);
  EXPECT_EQ(guilds(), (Ids{3, 2, 1}));
  EXPECT_EQ((Ids{G::charInfo.guildId, G::charInfo.guildState, G::loadCropsPersonInfo.position}), (Ids{3, 2, 5}));
}

TEST_F(Guild, TheShownAreaOfBattlesStaysTheSameUntilItGoes) {
  for (u32 area : {1, 2, 3, 2}) deliver(2254, area, u16{1}, CropsBattle{});
  // Area 2 came twice but has one entry, so index 2 shows area 3. When area 1 goes, the index has
  // to move along.
  G::multiBattleIndex = 2;
  deliver(2254, 1u, u16{0});
  EXPECT_EQ(G::mutiBattleMsgs.at(G::multiBattleIndex).groupId, 3u);
  deliver(2254, 3u, u16{0});
  EXPECT_EQ(G::multiBattleIndex, -1);
  EXPECT_EQ(G::mutiBattleMsgs.size(), 1u);
}

TEST_F(Guild, TeamsFollowTheirPlayers) {
  using Player = MutiBattlerAttackerData;
  deliver(2256, u8{0}, u8{2}, u8{2}, Player{"Liu"}, Player{"Guan"});
  deliver(2255, u8{0}, u8{2}, u8{2}, Player{"Liu", 4});
  deliver(2255, u8{0}, u8{1}, u8{2}, Player{"Guan"});
  deliver(2255, u8{0}, u8{0}, u8{3}, Player{"Cao"});
  // Liu's boost was updated in place, Guan's team went, and Cao, who was in no list, was not
  // added.
  EXPECT_EQ(each(G::defenseTeams, &Player::attackBoost), Ids{4});
  EXPECT_EQ(G::mutiBattleInfo.attackBoost, 4);
  EXPECT_TRUE(G::attackTeams.empty());
}

}  // namespace
