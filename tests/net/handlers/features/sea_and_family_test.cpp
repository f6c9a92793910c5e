/*
 * Sends sea and family messages to the handlers and checks the state they keep in G and
 * RedChildData. Lists may come in pages, repeat entries or name things not told before, and the
 * tests pin down which entry then counts. Two tests put a table in place before their messages, as
 * the results depend on it. Pirate attacks pass through deferred queues, which pump drives.
 */
#include "config/lookups/store_lookups.h"
#include "protocol/beauties.h"
#include "protocol/children.h"
#include "protocol/children_city.h"
#include "protocol/sea_aggression.h"
#include "protocol/sea_trade.h"
#include "protocol/ships.h"
#include "server.h"
#include "state/cooldowns.h"
#include "state/generals.h"
#include "state/red_child_data.h"
#include "state/reset.h"

using Sea = Server;
using Family = Server;

TEST_F(Sea, ShipTechnologiesAreKeyedFromTheFirst) {
  for (int twice = 0; twice < 2; ++twice) deliverList<u16, ShipTech>(2931, {{26, 1}});
  // Technology 26 has key 1; 3 lies before it and must add no entry.
  deliver(2932, u16{26}, 4u);
  deliver(2932, u16{3}, 9u);
  ASSERT_EQ(G::shipTechMap.size(), 1u);
  EXPECT_EQ(G::shipTechMap.at(1)->level, 4u);
}

TEST_F(Sea, PagesOfShipsAreGatheredAndNewOnesWaitToBeShown) {
  const auto page = [](std::vector<SeaShip> ships) { deliver(2969, block<1920>(ships)); };
  // Ship 9 comes before any 2968, which starts a new list and so drops it.
  page({{.ownerId = 9}});
  deliver(2968);
  page({{.ownerId = 1}, {.ownerId = 2}});
  page({{.ownerId = 3}});
  deliver(2970);
  EXPECT_EQ(column(G::tradeLoadShips.ships, &SeaShip::ownerId), (Ints{1, 2, 3}));
  // The second 2 is not queued again while the first still waits. Once an entry's flag is false,
  // its ship may come anew and the old entry makes way.
  for (u64 owner : {1, 2, 2}) deliver(2975, SeaShip{.ownerId = owner});
  G::m_gAddShipMap.at(0).second = false;
  deliver(2975, SeaShip{.ownerId = 1});
  EXPECT_EQ(column(G::m_gAddShipMap, [](auto& entry) { return entry.first.ownerId; }), (Ints{2, 1}));
  deliver(2968);
  EXPECT_TRUE(G::m_gAddShipMap.empty()) << "old news would overrule the fresh list";
}

TEST_F(Sea, OnlyASuccessfulRobberyIsUsedUp) {
  G::tradeLoadSelfInfo.robLeft = 3;
  // Only this one is charged: 3 - 1 = 2 attempts left and a wait of 10.
  deliver(2974, u8{0}, u8{0}, 10u);
  deliver(2974, u8{0}, u8{1}, 20u);  // he was robbed: his ship is safe for that long
  deliver(2974, u8{1}, u8{0}, 30u);
  EXPECT_EQ((Ints{G::tradeLoadSelfInfo.robLeft, cooldownLeft(Slot::SeaRob)}), (Ints{2, 10}));
}

TEST_F(Sea, PiratesWaitWhileAnAttackPlays) {
  G::seaIsInAggression = true;
  const auto attack = [](u8 result, Name name) { deliver(3021, result, 0u, 0u, u8{}, 15u, 25u, name, u64{}); };
  attack(1, "Liu");
  attack(0, "Cao");
  attack(0, "Liu");
  for (u32 row : {1, 2}) deliverList<u16, WareInfo>(3023, {{row, 0, {}}});
  // However often the queues are pumped, the raised flag keeps them at one battle and one row. The
  // cooldown is still 0 because it starts with the battle that is held back.
  for (int i = 0; i < 4; ++i) pump();
  EXPECT_EQ((Ints{i64(G::seaBattles.size()), i64(G::seaShipIds.size()), G::seaMainInfo.battleCooldown.left()}),
            (Ints{1, 1, 0}));
  G::seaIsInAggression = false;
  pump();
  EXPECT_EQ((Ints{i64(G::seaBattles.size()), i64(G::seaShipIds.size()), G::seaMainInfo.battleCooldown.left()}),
            (Ints{2, 2, 15}));
  deliverList<u16, PlayerGrade>(3019, {{"Cao", 90}, {"Liu", 80}});
  EXPECT_EQ((Ints{G::seaMainInfo.grade, G::seaMainInfo.gradeRank, took(3026)}), (Ints{80, 2, 1}));
  deliver(3020, 0.25, 0.5, 0.75);
  // Country 0 has none of the three shares, so the next 3020 must leave the 0.25 of country 1.
  G::charInfo.country = 0;
  deliver(3020);
  EXPECT_EQ(G::seaAggressionDefRank.share, 0.25);
}

TEST_F(Family, BeautiesAreSortedByKindAndFavour) {
  tables::put(XML_NAME::Women, R"(<Women><Woman ident="3" iconType="2"/></Women>)");
  Packet_S2C_BosomFriendInfo all;
  all.friends = {{1, 10, 4}, {2, 20, 0}, {3, 0, 0}};
  deliver(3187, all);
  EXPECT_EQ(column(G::bosomFriendInfo.friends, &BosomFriendInfo::npcId), (Ints{3, 2, 1}));
  deliverList<u32, BosomFriendFamous>(3203, {{7, 3}});
  // Type 3 uses up two gifts a time: 3, then 1, then 0 rather than below. Level 5 told again is no
  // rise.
  for (auto [type, level, risen, gifts] : {std::array{2, 4, 0, 3}, {3, 5, 1, 1}, {3, 5, 0, 0}}) {
    deliver(3192, 1, type, 7, level, 2, u16{});
    EXPECT_EQ((Ints{G::s_happyLevelUp, G::s_bosomFriendRedFamousInfo.famous[0].count}), (Ints{risen, gifts}));
  }
}

TEST_F(Family, WivesLevelsAndBirths) {
  // The number packs level and experience: 2565 = 10 * 256 + 5. Entries without a number are
  // passed over.
  deliver(3197, std::string("12,2565;13;14,"));
  EXPECT_EQ(G::g_idAndLel, (std::map<std::string, i32>{{"12", 5}}));
  EXPECT_EQ(G::g_idAndExp["12"], 10);
  deliver(3195, 12u, 1u);
  EXPECT_FALSE(G::isHasNewChild);
  deliver(3195, 12u, 2u);
  EXPECT_TRUE(G::isHasNewChild);
  deliver(3204, 0u);
  EXPECT_EQ((Ints{G::g_idAndLel["12"], G::g_idAndExp["12"], G::bosomFriendSysInfo.wifeId}), (Ints{15, 0, 0}));
}

TEST_F(Family, AChildsAttributesAreCutToOneDecimal) {
  tables::put(XML_NAME::General, R"(<Generals><General ident="900" name="?" skillId="7"/></Generals>)");
  deliverList<u32, GeneralSchoolChild>(3207, {{.slot = 1}, {.slot = 2}});
  // 12.36 is cut to 12.3, where rounding would give 12.4.
  deliver(3213, GeneralSchoolChild{
                    .name = "Dou", .slot = 2, .leader = 12.36, .strength = 10.0, .intellect = 12.3, .generalId = 900});
  const XmlRecord general = StoreLookups::getGeneralInfo(900);
  EXPECT_EQ(general.text("name") + " " + general.text("leader") + " " + general.text("strength") + " " +
                general.text("intellect"),
            "Dou 12.3 10.0 12.3");
  for (u32 position : {1, 2}) deliver(3918, position, 0u);
  EXPECT_EQ(column(G::generalSchoolChildren.children, &GeneralSchoolChild::stage), (Ints{0, 11}));
  EXPECT_EQ(G::generalSchoolChildren.children[1].name, "Dou");
  roster::applyChildOverride(900);  // as his list of generals does
  forgetLastPlayer();
  // The record taken earlier follows the table: forgetting the player brings back the name and
  // empties leader, while skillId still reads 7.
  EXPECT_EQ(general.text("name") + general.text("leader") + general.text("skillId"), "?7")
      << "another player's child is shown";
}

TEST_F(Family, TheChildrensCityIsMergedByChild) {
  using Table = std::map<int, int>;
  deliverList<u32, RedChildBuild>(3921, {{1, 1}, {1, 9}, {2, 1}}, 7u);
  // A later message overrules an earlier one, so 2 goes from 1 to 3; within one list the first
  // entry for 1 stands against the 9.
  deliverList<u32, RedChildBuild>(3921, {{2, 3}, {4, 1}}, 7u);
  EXPECT_EQ(RedChildData::m_rc_buildingdata[7], (Table{{1, 1}, {2, 3}, {4, 1}}));
  deliver(3920, 7u, 99u);
  deliverList<u32, RedChildEvent>(3930, {{1, 1}, {1, 0}}, 7u);
  // Event 0 adds nothing, 1 keeps its state of 1, and 2 is new with 0.
  for (u32 event : {0, 1, 2}) deliver(3919, 7u, event);
  deliver(3920, 7u, 3u);
  EXPECT_EQ(RedChildData::m_rc_eventdata[7], (Table{{1, 1}, {2, 0}, {3, 1}}));
}
