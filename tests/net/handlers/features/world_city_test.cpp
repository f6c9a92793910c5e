/*
 * Plays the messages of the world city war to a player who has entered city 5, and checks bases,
 * armies, plots, contribution and chat. The fixture delivers the master, the city list and the
 * entry first, because later messages change records found by city, site, name or server. Tests
 * with resource points put their own table in place and call initWorldFightResMapCfg before a base
 * is placed. Chat links wait in a deferred queue, which pump drives.
 */
#include "protocol/world_city.h"

#include "config/entity_manager.h"
#include "protocol/general.h"
#include "protocol/world_city_battle.h"
#include "server.h"

// The player follows master 1 and has entered city 5 of zone 2, which master 2 holds.
struct WorldCity : Server {
  WorldCity() {
    // The zone is fixed so that the times of day expected in chat hold on every machine.
    setenv("TZ", "UTC", 1);
    tzset();
    tables::put(
        XML_NAME::Types,
        R"(<Types><WorldFightType><Type ident="1" name="Shu"/><Type ident="2" name="Wei"/></WorldFightType></Types>)");
    tables::put(XML_NAME::Plot150, R"(<Plots><Plot ident="8" plotDuration="2" gainContribution="100"/></Plots>)");
    deliver(3289, 1u);
    deliverList<u16, WorldCityInfo>(3288, {{.cityId = 5, .defence = 102, .master = 2}}, u16{});
    deliver(3307, 5u, 2u);
  }
  static std::string yellow(const std::string& name) { return "<font color='#FFFF00'>" + name + "</font>"; }
  // The message carries the new site before the old one, the reverse of these parameters.
  static void occupy(u32 from, u32 to, Name name, ServerId server) {
    deliver(3295, 2u, 5u, to, 0u, 0u, from, 0u, name, server);
  }
  WorldCityInfo& city() { return G::s_worldCityList.cities.at(0); }
  // A reference to the list in G, so assigning to it replaces what the handlers work on.
  std::vector<WorldCityArmyInfo>& armies = G::s_worldCityArmyInfo.armies;
};

TEST_F(WorldCity, ResourcePointsChangeHands) {
  tables::put(XML_NAME::WorldFightResource, R"(<R><Object ident="3" type="1"/><Object ident="4" type="1"/>
                                          <Object ident="9" type="0"/></R>)");
  // The site map is built from the table, so the table must be in place first. Type 1 marks points
  // that can be taken, type 0 the shared site.
  CCGameEntityManager::gameEntityManager->initWorldFightResMapCfg();
  const auto& entered = G::s_worldCityEnter;
  deliver(3294, 2u, 5u, 9u, 0u);
  EXPECT_EQ(G::s_worldCityBaseInfo.bases.at(0).cityDefence, 102u);
  occupy(9, 3, "Liu", "s1");
  EXPECT_EQ((Ints{entered.ownResId, G::s_worldCityBaseInfo.bases[0].resId}), (Ints{3, 3}));
  occupy(9, 3, "Liu", "s2");
  EXPECT_EQ(entered.ownResId, 9u) << "a namesake of another server has driven the player out";
  occupy(3, 4, "Liu", "s2");
  occupy(77, 4, "Cao", "s2");
  EXPECT_EQ(column(entered.resources, &WorldCityResInfo::resId), Ints{4});
  deliver(3295, 2u, 5u, 5u, 600u, 700u, 4u, 0u, Name("Liu"), ServerId("s2"));
  EXPECT_EQ((Ints{entered.resources[0].resId, entered.resources[0].guardSeconds}), (Ints{5, 600}));
}

// Many share one site, so only the name tells whose base has moved or gone.
TEST_F(WorldCity, HisBaseStaysWhatOthersDoWithTheirs) {
  tables::put(XML_NAME::WorldFightResource, R"(<R><Object ident="3" type="1"/><Object ident="9" type="0"/></R>)");
  CCGameEntityManager::gameEntityManager->initWorldFightResMapCfg();
  const auto& bases = G::s_worldCityBaseInfo.bases;
  deliver(3294, 2u, 5u, 9u, 0u);
  occupy(9, 3, "Cao", "s2");
  deliver(3297, 2u, 5u, 3u, Name("Cao"), ServerId("s2"));
  // Sun leaves the very site of the player's base, which must stay.
  deliver(3297, 2u, 5u, 9u, Name("Sun"), ServerId("s2"));
  ASSERT_EQ(bases.size(), 1u);
  EXPECT_EQ((Ints{bases[0].resId, G::s_worldCityEnter.ownResId}), (Ints{9, 9}));

  occupy(9, 3, "Liu", "s1");
  occupy(9, 3, "Cao", "s2");
  EXPECT_EQ(bases[0].resId, 9u) << "driven out, he is back on the shared site";
  deliver(3297, 2u, 5u, 9u, Name("Liu"), ServerId("s1"));
  EXPECT_TRUE(bases.empty());
}

TEST_F(WorldCity, ADroppedBaseTakesItsPlotAndScourgeAlong) {
  // Seven bases are announced but five are kept, so one drop leaves four.
  for (int i = 0; i < 7; ++i) deliver(3294, 2u, 5u, 9u, 0u);
  G::s_worldCityPlotlist.plots = {{2, 0, 5}, {1, 0, 5}};
  G::s_worldCityScourgeInfo.scourges = {{5, 1, 0}};
  deliver(3297, 2u, 5u, 8u);
  EXPECT_FALSE(took(3297) || took(3351));
  deliver(3297, 2u, 5u, 9u);
  EXPECT_TRUE(took(3297) && took(3351) && G::s_worldCityScourgeInfo.scourges.empty());
  EXPECT_EQ(column(G::s_worldCityPlotlist.plots, &WorldCityPlotInfo::kind), Ints{2});
  EXPECT_EQ((Ints{i64(G::s_worldCityBaseInfo.bases.size()), G::s_worldCityEnter.ownResId}), (Ints{4, 0}));
}

TEST_F(WorldCity, AReserveStepsInAndIsSupplied) {
  SGeneralInfo general;
  general.customName = "Guan";
  G::generalList = {&general};
  armies = {{.generalName = "Guan", .armyId = 1}};
  G::s_worldCityReserveArmyInfo.reserves = {{.reserveId = 2, .targetCity = 8}};
  // The reserve takes the place of Guan's army. Its message names no target, so the 8 comes from
  // the stored reserve, which must be read before it is removed.
  deliver(3320, u64{}, Name("Guan"), 30, u8{1}, WorldCityReserveArmyInfo{.reserveId = 2, .city = 5, .battleNum = 10});
  ASSERT_EQ(armies.size(), 1u);
  EXPECT_EQ((Ints{armies[0].armyId, armies[0].currentCity, armies[0].targetCity, general.woundValue}),
            (Ints{2, 5, 8, 30}));
  EXPECT_TRUE(G::s_worldCityReserveArmyInfo.reserves.empty());
  for (u32 result : {0, 1}) deliver(3304, result, u64{}, u8{0}, 0u, 2u, 5u);
  // 18 splits into 15 and 3 over; the 4 after it fits whole, so the old 3 must be cleared.
  deliver(3330, u64{}, 2u, 18u, 0u);
  EXPECT_EQ((Ints{armies[0].battleNum, armies[0].battleNumOver}), (Ints{15, 3}));
  deliver(3330, u64{}, 2u, 4u, 0u);
  EXPECT_EQ((Ints{armies[0].battleNum, armies[0].battleNumOver}), (Ints{4, 0}));
}

TEST_F(WorldCity, ADeclarationIsToldWithItsHoursAndThenItsLink) {
  putTexts({{"worldfight.label.text281", "{0} {2}————{3}"}, {"worldfight.label.text282", "{-1}go{-2}"}});
  // A battle runs 90 minutes but no later than 22:00: 545 is 9:05 and ends at 10:35, 1260 is 21:00
  // and is cut to an hour, and 1330 starts past the bound and shows no end.
  for (auto [minute, hours] : {std::pair{545, "9:05————10:35"}, {1260, "21:00————22:00"}, {1330, "22:10 "}}) {
    deliver(3299, 1, 5, minute * 60);
    EXPECT_EQ(lastChat(), yellow("Shu") + " " + hours);
  }
  deliver(3299, 2, 5, 0);
  pump();
  EXPECT_EQ(G::chatMsgs.size(), 3u);
  // The link is held back while flag 2132 is raised, so the pump before this added nothing.
  took(2132);
  pump();
  EXPECT_EQ(lastChat(), yellow("<a href='event:325,5'>go</a>"));
  EXPECT_EQ(G::chatMsgs.back().channel, 10);
}

TEST_F(WorldCity, ABattleFromStartToConquest) {
  putTexts({{"worldfight.label.text280", "{0}>{1}"}});
  armies = {{.currentCity = 5}, {.currentCity = 6}};
  // The 900 is held to 500, and the army in city 5 changes state while the one in city 6 does not.
  deliverList<u16, WorldCityDefense>(3321, {{5, 900, 1}}, u8{1}, u32(kNow));
  EXPECT_EQ(city().defence, 500);
  EXPECT_EQ(column(armies, &WorldCityArmyInfo::state), (Ints{3, 0}));
  // Applicant 3 began 5400 seconds ago, exactly 90 minutes, and is over; applicant 1 has a second
  // left and is the attacker. The repeat must not announce it again.
  for (int twice = 0; twice < 2; ++twice)
    deliverList<u16, WorldCityBattleApplyInfo>(3308, {{3, kNow - 5400}, {1, kNow - 5399}}, 5u);
  EXPECT_EQ(lastChat(), yellow("Shu") + ">" + yellow("Wei"));
  EXPECT_EQ((Ints{i64(G::chatMsgs.size()), city().battleState}), (Ints{1, 1}));
  deliver(3317, 5u, 1u, 0u, 40u, 0u);
  EXPECT_EQ((Ints{city().master, city().defence, city().battleState, armies[0].state, G::s_worldCityBattleOver.result}),
            (Ints{1, 40, 0, 0, 1}));
  EXPECT_TRUE(took(3316) && took(3317));
  EXPECT_EQ(link.timesSent(1055), 2);
}

TEST_F(WorldCity, APlotPaysBeforeAMultiplierIsTold) {
  // No 3349 has come, so the multiplier must count as one, not zero.
  deliver(3338, 0u, 0u, 8u, 0u, 5u);
  EXPECT_EQ(G::s_worldCityPlayerInfo.contribution, 100u);
}

// From the fourth use on a day each costs more gold, and brings three times that in contribution.
TEST_F(WorldCity, APlotNeverTakesContributionAway) {
  std::vector<i64> gains;
  for (int use = 0; use < 5; ++use) {
    const i64 before = G::s_worldCityPlayerInfo.contribution;
    deliver(3338, 0u, 0u, 8u, 0u, 5u);
    gains.push_back(G::s_worldCityPlayerInfo.contribution - before);
  }
  // The gold for the fourth and fifth use is 10 and 20, hence 100 + 30 and 100 + 60.
  EXPECT_EQ(gains, (Ints{100, 100, 100, 130, 160}));
}

TEST_F(WorldCity, RepairsAndFiresAreCountedAndFireRaisesNoWall) {
  const auto plot = [](u32 kind) { deliver(3339, 0u, kind, 0u, 5u); };
  plot(2), plot(2), plot(5);
  EXPECT_EQ((Ints{city().defenceUpMarks, city().defenceDownMarks, city().defence}), (Ints{2, 1, 107}));
  // The lower bound that holds for fire must not lift a wall that is already below it.
  city().defence = 40;
  plot(5);
  EXPECT_EQ(city().defence, 40);
}

TEST_F(WorldCity, AForcedMarchEndsMarchesOnly) {
  // An army that is not marching has 0 and must not be given the 1.
  armies = {{.moveSecondsLeft = 500}, {.moveSecondsLeft = 0}};
  deliver(3338, 0u, 0u, 3u, 0u, 0u);
  EXPECT_EQ(column(armies, &WorldCityArmyInfo::moveSecondsLeft), (Ints{1, 0}));
}

TEST_F(WorldCity, PlotsRunOnAndPay) {
  deliver(3349, 2u);
  // Two uses of two hours join into one entry that ends after four, and with the multiplier 2 each
  // use pays 200.
  for (int twice = 0; twice < 2; ++twice) {
    deliver(3338, 0u, 0u, 8u, 0u, 5u);
    deliver(3339, 0u, 8u, 0u, 5u);
    deliver(3339, 0u, 5u, 0u, 5u);
  }
  EXPECT_EQ(column(G::s_worldCityPlotlist.plots, &WorldCityPlotInfo::endTime), Ints{kNow + 4 * 3600});
  EXPECT_EQ((Ints{city().plot8EndTime, city().defence, city().defenceDownMarks}), (Ints{kNow + 4 * 3600, 100, 2}));
  EXPECT_EQ(G::s_worldCityPlayerInfo.contribution, (100u + 100u) * 2);
  G::s_worldCityPlotlist.plots = {{11, 9, 0}, {20, 9, 0}, {14, 9, 0}};
  // The refusal comes first, because the accepted message ends plots 11 and 20 for good; 14 runs
  // on.
  for (u32 refused : {1, 0}) {
    deliver(3338, refused, 0u, 21u, 0u, 0u);
    EXPECT_EQ(column(G::s_worldCityPlotlist.plots, &WorldCityPlotInfo::endTime),
              refused ? Ints({9, 9, 9}) : Ints({0, 0, 9}));
  }
}

TEST_F(WorldCity, ATraitorsNameIsNoMarkup) {
  putTexts({{"worldfight.label.text283", "{0} left {1}"}});
  G::gameServerNames["s2"] = "West";
  // The name is escaped and its {1} stays as it is: filling it in would put Wei inside the name.
  // Another man's betrayal leaves the player's own master alone.
  deliver(3342, 0u, 2u, Name("<b>{1}"), ServerId("s2"));
  EXPECT_EQ(lastChat(), yellow("[West]&lt;b&gt;{1}") + " left " + yellow("Wei"));
  EXPECT_EQ(G::s_worldCityPrepare.masterId, 1u);
  deliver(3342, 0u, 1u, Name("Liu"), ServerId("s1"));
  EXPECT_EQ((Ints{G::s_worldCityPrepare.masterId, G::s_worldCityBetrayalMaster.master}), (Ints{0, 1}));
}

TEST_F(WorldCity, EachSenderHasOneMessageAndKnownRewardsWakeTheScreen) {
  // A sender is a name with its server: the later message of A from s1 takes the place of his
  // first, and A of s2 keeps his own.
  deliverList<u16, WorldCityMsgInfo>(3334, {{1, 0, "A", "s1", ""}, {2, 0, "A", "s2", ""}, {3, 0, "A", "s1", ""}}, 2u);
  EXPECT_EQ(column(G::s_worldCityLeaveMsg[2], &WorldCityMsgInfo::cityId), (Ints{3, 2}));
  deliver(3335, 3u, 9u);
  EXPECT_FALSE(took(3334) || took(3335));
  deliver(3335, 2u, 9u);
  EXPECT_TRUE(took(3335));
  EXPECT_EQ(G::s_worldCitySLReward.rank, 9u);
}
