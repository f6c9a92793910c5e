/*
 * Checks how country politics and the plunder wars between countries are kept in G and told in the
 * chat. One group of tests covers funds, officers and largess; the other follows a plunder war
 * from its announcement through points and battles to the cooldown. Wars are kept by the country
 * that sponsors them, and the player belongs to country 1.
 */
#include "protocol/country.h"

#include "protocol/plunder_war.h"
#include "server.h"
#include "state/cooldowns.h"

using Country = Server;
using PlunderWar = Server;

TEST_F(Country, FundsLoseTheirOffsetWhateverIsSent) {
  // Funds are sent with 10000 added. 10250.0 gives 250, while a value just below the offset and
  // one that is not a number both give 0.
  deliver(2830, u8{1}, 10000.9, 9999.5, 10250.0, std::nan(""));
  EXPECT_EQ((Ints{G::politicsSecurity, G::politicsWater, G::politicsCast, G::politicsFete}), (Ints{0, 0, 250, 0}));
  deliver(2831, u8{0}, u8{1}, i64{10007}, 3u);
  // Kinds run from 0 to 3, so kind 4 changes no fund, though its feat of 5 is still taken over.
  deliver(2831, u8{0}, u8{4}, i64{20000}, 5u);
  EXPECT_EQ((Ints{G::politicsSecurity, G::politicsWater, G::politicsFete, G::politicsGainFeat}), (Ints{0, 7, 0, 5}));
}

TEST_F(Country, PagesOfSuperMembersAreSortedAsOneList) {
  const auto page = [](std::vector<SuperMember> members) { deliver(2832, block<1800>(members)); };
  page({{9, "old", 9, 0}});
  // 2843 empties the list, which is why "old" is gone, and packs four values into one number,
  // highest byte first: 1, 2, 3, 4. Sorting goes by the third field across both pages, so a page
  // must not be sorted by itself.
  deliver(2843, u8{1}, 0x01020304u);
  page({{1, "a", 3, 0}, {2, "b", 1, 0}});
  page({{3, "c", 2, 0}});
  EXPECT_EQ(column(G::superMemberVec, &SuperMember::smAccId), (Ints{2, 3, 1}));
  EXPECT_EQ((Ints{G::militaryCountry, G::militaryCountryStatus, G::militaryCountry1, G::militaryCountry1Status}),
            (Ints{1, 2, 3, 4}));
  EXPECT_FALSE(took(2832));
}

TEST_F(Country, LargessIsToldInTheChat) {
  putTexts({{"playerinfo.year.season2", " summer"},
            {"politics.common.text1", " largess"},
            {"politics.common.text2", "thanks"},
            {"politics.common.text3", "got "},
            {"politics.common.text4", "A"},
            {"politics.common.text5", "B"},
            {"politics.common.text6", "C"},
            {"politics.common.text7", "D"}});
  deliver(2860, 184u, u8{2});
  EXPECT_EQ(lastChat(), "184 summer largess");
  // The first two amounts swap places in the text: 1 belongs to B and 2 to A.
  deliver(2841, 1u, 2u, 3u, 4u);
  EXPECT_EQ(lastChat(), "got A*2,B*1,C*3,D*4");
  EXPECT_EQ(G::chatMsgs.size(), 3u);
  EXPECT_EQ(G::kingLargess.amount, 0u);
}

TEST_F(PlunderWar, EverySponsorHasOneWarAndOnlyTheOwnWakesTheScreens) {
  tables::put(XML_NAME::Types,
              R"(<Types><Country><Type ident="1" name="Shu"/><Type ident="2" name="Wu"/></Country></Types>)");
  putTexts({{"dialog.plunder.text4", " raids "}, {"dialog.plunder.text5", " soon"}, {"dialog.plunder.text6", " now"}});
  // With 30 seconds still to go the text says "soon", with 0 it says "now". Here the player's
  // country is the one raided, and that does not wake the screens.
  deliver(2845, u8{2}, u8{1}, 30u, 90u, 0u);
  EXPECT_EQ(lastChat(), "[Wu] raids [Shu] soon");
  EXPECT_FALSE(took(2845));
  deliver(2845, u8{1}, u8{2}, 0u, 60u, 0u);
  EXPECT_EQ(lastChat(), "[Shu] raids [Wu] now");
  EXPECT_TRUE(took(2845));
  // Sponsor 2 has a war already, so the new one replaces it instead of being added. With both
  // times at 0 nothing is told, and pluderwarStart keeps the 60 seconds of the player's own war.
  deliver(2845, u8{2}, u8{3}, 0u, 0u, 0u);
  EXPECT_EQ(G::chatMsgs.size(), 2u);
  EXPECT_EQ(column(G::plunderWars, &Packet_S2C_PlunderWarStart::enemyCountryId), (Ints{3, 2}));
  EXPECT_EQ(G::pluderwarStart.plunderLastTime.left(), 60);
}

TEST_F(PlunderWar, EachSidesPointsAreKept) {
  deliver(2851, u8{1}, u8{0}, u8{0}, 10u, 20u, 0u, 5u);
  // Side 1 sets the sponsor's points and side 2 the enemy's, while resourceVal takes the newest
  // figure from either: 6, then 7.
  deliver(2853, u8{1}, u8{1}, 11u, 6u);
  deliver(2853, u8{1}, u8{2}, 22u, 7u);
  deliver(2853, u8{3}, u8{3}, 99u, 9u);  // another war
  const auto& war = G::plunderOpenWarWindow;
  EXPECT_EQ((Ints{war.sponsorIntegal, war.enemyIntegal, war.resourceVal}), (Ints{11, 22, 7}));
}

TEST_F(PlunderWar, BattlesWaitUntilShownWithTheLoserFirst) {
  const auto battle = [](u8 attackerWins, Name attacker) {
    deliver(2847, u8{1}, u8{0}, attackerWins, attacker, Name("Def"), u64{5});
  };
  battle(0, "Shown");
  // The flag means still to be shown. Once it is false, the entry is dropped when further battles
  // arrive.
  G::plunderBattleMap.begin()->second = false;
  battle(0, "Atk");
  battle(1, "Won");
  // The report id is padded with zeros to 13 digits.
  const std::string report = "0000000000005";
  EXPECT_EQ(G::plunderBattleMap,
            (decltype(G::plunderBattleMap){{{"Atk", "Def", report}, true}, {{"Def", "Won", report}, true}}));
  deliver(2852, 25u);
  EXPECT_EQ(cooldownLeft(Slot::Plunder), 25);
}
