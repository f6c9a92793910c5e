/*
 * Checks the game rules that CCDataTools derives from tables: the order of campaigns, level caps,
 * towers, the world map, battlefields and the beginner's guide. A test puts small inline tables,
 * sets the player's state in GlobelValue where the rule needs it, and then compares look-ups with
 * expected idents. That state is global and outlives a single call, so several tests depend on the
 * order of their cases.
 */
#include "lookup_fixture.h"
#include "protocol/world_city.h"

namespace {

struct MapRules : LookupTest {
  // Adds to what was passed before and clears nothing, so repeated calls build up a player's
  // progress.
  static void pass(std::initializer_list<int> campaigns) {
    for (int id : campaigns) {
      GlobelValue::charInfo.openInstanceIds.push_back(id);
      GlobelValue::isPassCampagin[id] = true;
    }
  }

  // The player is of side 2; the others are of side 1.
  static void hold(const Ints& ours, const Ints& theirs) {
    GlobelValue::s_worldCityPlayerInfo.masterId = 2;
    auto& cities = GlobelValue::s_worldCityList.cities;
    // The list is rebuilt for each call, ours first and then theirs, so a city's index follows
    // from the order of the arguments.
    cities.clear();
    for (int id : ours) cities.push_back({.cityId = u16(id), .master = 2});
    for (int id : theirs) cities.push_back({.cityId = u16(id), .master = 1});
  }
};

TEST_F(MapRules, HardCampaignsFollowTheOrderOfTheNormalOnes) {
  // A hard campaign (type 4) names its normal counterpart as parent, while a normal one names its
  // predecessor. After 110 the path goes to normal 10, on to 11 and 12, and from there to 111, the
  // only hard one among them. Backwards, 111 leads to 11, then 10, then 110.
  put(CampaignCfg,
      R"(<Campaign ident="12" parentId="10"/><Campaign ident="10" parentId="9"/><Campaign ident="11" parentId="10"/>
      <Campaign ident="110" type="4" parentId="10"/><Campaign ident="111" type="4" parentId="11"/>)");
  // Sorted by ident although 12 stands first in the table, and without 110, which has the same
  // parent but is a hard campaign.
  EXPECT_EQ(idents(Tools::getNextCampagins(10)), (Ints{11, 12}));
  expectEach<Ints>([](int id) { return idents(Tools::getNextHardCampagins(id)); },
                   {{110, {111}}, {111, {}}, {10, {}}, {7, {}}});
  expectEach([](int id) { return Tools::getPreCampagins(id).ident(); },
             {{11, 10}, {111, 110}, {110, 0}, {10, 0}, {7, 0}});
}

TEST_F(MapRules, ExhibitionsTellSoldiersFromSkills) {
  // An exhibition with a type counts 1, one without counts 2, and both together give 3. For a
  // repeated ident, an empty Exhibitions element lets the search go on to the next record, as for
  // 2, but a record that lacks the element ends it with 0, as for 4.
  put(CampaignCfg,
      R"(<Campaign ident="1"><Exhibitions><Exhibition type="1"/><Exhibition type="5"/></Exhibitions></Campaign>
      <Campaign ident="2"><Exhibitions/></Campaign><Campaign ident="2"><Exhibitions><Exhibition/></Exhibitions></Campaign>
      <Campaign ident="3"><Exhibitions><Exhibition ident="7"/><Exhibition ident="8" type="1"/></Exhibitions></Campaign>
      <Campaign ident="4"/><Campaign ident="4"><Exhibitions><Exhibition/></Exhibitions></Campaign>)");
  expectEach(Tools::getCampainIsHaveSoldierOrSkillInfo, {{1, 1}, {2, 2}, {3, 3}, {4, 0}, {5, 0}});
  EXPECT_EQ(idents(Tools::getCampinSoldierOrSkilInfo(3, true)), Ints{8});
  EXPECT_EQ(idents(Tools::getCampinSoldierOrSkilInfo(3, false)), Ints{7});
}

TEST_F(MapRules, TheLevelCapRisesWithTheCampaigns) {
  put(LevelLimit,
      R"(<Limit campaignId="40" level="120"/><Limit campaignId="41" level="130"/><Limit campaignId="42" level="140"/>)");
  const auto capAfterPassing = [](int id) {
    pass({id});
    return Tools::getCurMaxLvl();
  };
  // The passes add up from case to case, so each cap holds for a player who has also passed the
  // campaigns before it. Reordering the cases changes their meaning.
  expectEach(capAfterPassing,
             {{99, 20}, {1, 40}, {2, 60}, {4, 800}, {9, 100}, {13, 110}, {32, 0}, {40, 0}, {41, 130}, {42, 0}});
  // The row found for 120 is the one above it, not the one with that level.
  EXPECT_EQ(Tools::getLevelLimitInfo(120).integer("level"), 130);
}

TEST_F(MapRules, AncientBattlesTakeTheStagesOfTheBandReached) {
  // A level between two names takes the higher one: 155 gets the stages of 160, where index 1 is
  // ident 3. Below 152 there is nothing, and 170 has no stages.
  put(AncientBattle, R"(<Levels><Level Name="152"><Stage ident="1"/></Level>
      <Level Name="160"><Stage ident="2"/><Stage ident="3"/></Level><Level Name="170"/></Levels>)");
  expectEach([](int level) { return Tools::getRewardByLvlAndNum(level, 0).ident(); },
             {{149, 0}, {151, 0}, {152, 1}, {160, 2}, {170, 0}});
  EXPECT_EQ(Tools::getRewardByLvlAndNum(155, 1).ident(), 3);
  EXPECT_FALSE(Tools::getRewardByLvlAndNum(155, -1));
}

TEST_F(MapRules, TowerFloorsNameTheirFirstKnownDrop) {
  // Item 0 exists on purpose: the first Object has no DropItem, and a missing itemId read as 0
  // would give "nothing". Item 4 is unknown, so the search goes on to 5.
  put(Items, R"(<Item ident="0" name="nothing"/><Item ident="5" name="sword"/>)");
  put(FirstTowerFloor, R"(<Object/><Object><DropItem itemId="4"/></Object><Object><DropItem itemId="5"/></Object>)");
  put(TowerCfg, R"(<Layer ident="1" icon="Tower/a1184.png"/><Object/>)");
  EXPECT_EQ(Tools::getTowerDropGood(1), "sword");
  EXPECT_EQ(Tools::getTowerBackIcon(1), "UI/a/a1394.png");
  // These lie outside the floors. The largest unsigned value would wrap round if it were added to
  // a table's number unchecked.
  for (unsigned floor : {0u, 351u, ~0u}) EXPECT_TRUE(Tools::getTowerGuardInfos(floor).empty());
}

TEST_F(MapRules, CitiesOpenByLevelAndCountry) {
  // After cap 20 come the cities with maxLevel 40. City 2 belongs to another country and 4 is
  // marked attackable, so 1 and 3 remain. Nothing follows 30 or 100.
  put(WorldMap, R"(<Object ident="1" maxLevel="40"/><Object ident="2" maxLevel="40" initCountryType="1"/>
      <Object ident="3" maxLevel="40" initCountryType="2"/><Object ident="4" maxLevel="40" attackable="1"/><Object ident="5" maxLevel="100"/>)");
  me.country = 2;
  expectEach<Ints>([](int cap) { return idents(Tools::getNextCityInfos(cap)); },
                   {{20, {1, 3}}, {80, {5}}, {30, {}}, {100, {}}});

  // Idents are compared as numbers, so 003 matches 3. Names come in the table's order and empty
  // pieces of the list are skipped.
  put(CityFeature, R"(<Feature ident="1" name="A"/><Feature ident="003" name="C"/>)");
  tables::putText("world.nocityfeature", "plain");
  expectEach<std::string, std::string>(Tools::getCityFeature, {{"3,,1", "A,C"}, {"1,99", "A,"}, {"", "plain"}});
}

TEST_F(MapRules, ArmiesMayMoveToOwnCitiesAndToBattlesNextToThem) {
  put(WorldFightMap, R"(<Object ident="5" path="6,7,8,9"/><Object ident="6" path="5"/><Object ident="7" path="10"/>)");
  hold({5, 6}, {8, 7, 10});
  // Indexes 3 and 4 are cities 7 and 10. City 7 borders on our city 5 and may be entered; 10
  // borders only on 7, and 8 has no battle.
  for (int index : {3, 4}) GlobelValue::s_worldCityList.cities[index].battleState = 1;
  EXPECT_EQ(Tools::getCanMovetoCities(6), (Ints{7, 5}));
}

TEST_F(MapRules, RoutesLeadThroughOwnCitiesOnly) {
  // The first road of 4 is written 03 and still means 3, which is why the first route below goes
  // by 3 and not by 2.
  put(WorldFightMap, R"(<Object ident="1" path="2,3"/><Object ident="2" path="1,4"/><Object ident="3" path="1,4"/>
      <Object ident="4" path="03,2,5"/><Object ident="5" path="4"/><Object ident="6" path="1"/>)");
  const struct {
    Ints ours, theirs;
    int from, to;
    Texts route;
  } cases[] = {
      {{1, 2, 3, 4}, {5}, 1, 5, {"1", "3", "4", "5"}},  // the road written first
      {{1, 2, 4}, {3, 5}, 1, 5, {"1", "2", "4", "5"}},
      {{1, 4}, {2, 3, 5}, 1, 4, {}},
      {{2, 4}, {1, 3}, 1, 4, {"1", "2", "4"}},  // out of a lost city
      {{2, 4}, {3}, 1, 4, {}},                  // but not out of one that isn't listed
      {{1, 6}, {}, 1, 6, {"1", "6"}},           // roads are read from the destination
      {{1, 6}, {}, 6, 1, {}},
      {{}, {}, 9, 9, {"9"}},
  };
  for (const auto& each : cases) {
    // The destination may be the enemy's, as 5 is in the first two cases, but a city in between
    // may not.
    hold(each.ours, each.theirs);
    EXPECT_EQ(Tools::getWorldBattlePath(each.from, each.to), each.route) << "case " << &each - cases;
  }
}

TEST_F(MapRules, BattlefieldsListTheirCellsAndGoods) {
  // Number 2 selects the first Camp here, and the empty pieces between the bars are dropped.
  put(WarXuchang, "<Camp>1,2||3,4|</Camp><Camp>9,9</Camp>");
  EXPECT_EQ(Tools::getCSBattleCamp(2), (Texts{"1,2", "3,4"}));
  put(CityFightMap_150, R"(<Reborn type="2">2,2</Reborn><Reborn type="1">1,1</Reborn>)");
  EXPECT_EQ(Tools::getCityBattleReborns(true), Texts{"1,1"});
  EXPECT_EQ(Tools::getCityBattleReborns(false), Texts{"2,2"});

  put(Items, R"(<Item ident="1" costType="33"/><Item ident="9" costType="1"/>)");
  // Kind 1 takes the Items with costType 33, kind 2 the first Resource only, kind 3 Etched, and
  // kind 4 the Famous rows with a needScore. Ident 9 stands in each rejected place, so a wrong
  // source would show.
  put(CityFightExchange,
      R"(<Resource><Item ident="2"/></Resource><Resource><Item ident="9"/></Resource><Etched><Item ident="3"/></Etched>)");
  put(Famous, R"(<Famous ident="9"/><Famous ident="4" needScore="1"/>)");
  expectEach<Ints>([](int kind) { return idents(Tools::getCityBattleExItems(kind)); },
                   {{1, {1}}, {2, {2}}, {3, {3}}, {4, {4}}, {5, {}}});

  // The arguments 1, 1 lead to the seventh channel, and the position counts from 1. A position
  // past the end gives a zero vector.
  put(Plunder, R"(<channel/><channel/><channel/><channel/><channel/><channel/>
      <channel><player_position/><player_position position_x="1.5" position_y="7"/></channel>)");
  EXPECT_EQ(Tools::getChannelPosition(1, 1, 2), Vec(1.5, 7));
  EXPECT_EQ(Tools::getChannelPosition(1, 1, INT_MAX), Vec());
}

TEST_F(MapRules, TheGuideAlwaysGetsAStepOrNone) {
  put(NewbieGuide1,
      R"(<Group name="g" guides="3,,4,"/><Guide ident="13"><Lesson><Step ident="1"/><Step ident="2"/></Lesson><Lesson/></Guide>)");
  // A miss is a list with one empty record, not an empty list, so a caller can take its first
  // element.
  const std::vector<XmlRecord> none(1);
  EXPECT_EQ(Tools::getGroupsInfo("g"), (Texts{"3", "4"}));
  // Guides are matched as text, so 013 doesn't find 13. The miss also resets lessonSize, which is
  // global and has to be checked before the next call.
  EXPECT_EQ(Tools::getStepXmlInfo("013", 0).list(), none);
  EXPECT_EQ(GlobelValue::lessonSize, 0);
  EXPECT_EQ(idents(Tools::getStepXmlInfo("13", 0)), (Ints{1, 2}));
  EXPECT_EQ(GlobelValue::lessonSize, 2);
  // Lesson 1 exists but has no steps, while -1 and 2 lie outside the two lessons. They get the
  // same answer.
  for (int lesson : {-1, 1, 2}) EXPECT_EQ(Tools::getStepXmlInfo("13", lesson).list(), none);
}

}  // namespace
