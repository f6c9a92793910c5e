#include "protocol/keep_alive.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/towers.h"
#include "state/raid_entry.h"
#include "state/window_statics.h"
#include "support/own_city.h"
#include "support/tables.h"
#include "traveller.h"
#include "ui/entries/entries.h"
#include "ui/kit/map_layer.h"
#include "world/dialogs/area_rules.h"
#include "world/dialogs/development_dialog.h"
#include "world/new_world/new_world.h"

namespace {

struct WorldMap : Traveller {
  Robot& visitWorld() {
    enter(Feature::WorldMap, r.scene());
    return arrive();
  }
  MenuItem* area(int ident) { return r.find<MapLayer>()->child<MyMenu>()->child<MenuItem>(ident); }
};

TEST_F(WorldMap, ShowsOnlyOpenedAreasThatTheTablesKnow) {
  r.logIn([](practice::Lord& lord) {
    lord.character.worldAreaId = 99;
    lord.levels[0] = 200;  // too low for the raid
  });
  r.withhold<Packet_C2S_WorldData>();
  EXPECT_FALSE(visitWorld().sees("洛阳"));
  Packet_S2C_WorldArea_Opend opened;
  opened.areas = {{99}, {~0u, 1, "x"}, {8, 200, "桃园", 1}, {27, 2, "虎贲"}};
  r.answer(opened).run(0.3);
  EXPECT_TRUE(r.sees("洛阳") && r.sees("虎") && r.sees("country2_1.png"));
  EXPECT_FALSE(r.sees("长安") || r.sees("山越势力"));
  EXPECT_EQ(r.sees("千年牢狱"), player::pass(19));

  opened.areas = {{27}};
  EXPECT_FALSE(r.answer(opened).run(0.3).sees("虎") || r.sees("country2_1.png")) << "its guild has given it up";
}

TEST_F(WorldMap, TheGuidesMoveIsNotUndoneByTheGlideHome) {
  r.logIn().withhold<Packet_C2S_WorldData>();
  visitWorld().withhold<Packet_C2S_WorldData>(false);
  auto* guided = r.scene()->child<GuidedMap>(GuidedMap::kWorldTag);
  guided->focusAllowed = false;
  guided->moveCampagin({0, -20});
  Packet_C2S_WorldData().send();
  arrive();
  EXPECT_EQ(r.find<MapLayer>()->position(), Vec(0, -20));
}

TEST_F(WorldMap, TheRaidKeepsItsHoursAndItsLevel) {
  constexpr i64 kHour = 3600, kDay = 24 * kHour;
  r.logIn();
  tables::put(XML_NAME::RaidCfg, R"(<R><Layer ident="1" needLevel="300"/></R>)");
  RaidRequests::m_pendingInvite = Packet_C2S_CrossBattle_Invite_Req::of(2, 77);
  EXPECT_TRUE(visitWorld().sees("山越势力"));
  EXPECT_EQ(r.sent<Packet_C2S_CrossBattle_Invite_Req>().teamId, 77);
  EXPECT_FALSE(RaidRequests::m_pendingInvite);

  const std::pair<i64, bool> fromMondayNoon[] = {{-1, false},   {0, true},        {10 * kHour - 1, true},
                                                 {kDay, false}, {2 * kDay, true}, {10 * kHour, false}};
  for (auto [seconds, open] : fromMondayNoon) {
    GlobelValue::s_keepActive.serverTime = Robot::kStartTime + seconds;
    area(35)->activate();
    EXPECT_EQ(r.toasts().back(), open ? gameText("crossBattle.text45", 300) : gameText("crossBattle.text55"));
  }
  setBuildingLevel(player::kMainBuilding, 300);
  GlobelValue::s_keepActive.serverTime = Robot::kStartTime;
  area(35)->activate();
  EXPECT_EQ(r.sent<Packet_C2S_CrossBattle_EnterBattle_Req>().raidId, 1u);
}

TEST_F(WorldMap, ThePrisonTakesATeamMemberBackToHisFight) {
  r.logIn().withhold<Packet_C2S_KnightTowerTeamNum>().withhold<Packet_C2S_KnightTowerTeamPlayerInfo>();
  visitWorld();
  area(34)->activate();
  r.answer<Packet_S2C_KnightTowerTeamNum>(u32{4}, u32{0}, u32{0}, u8{1}, u32{70}).run(0.1);
  EXPECT_EQ((std::pair<int, int>(PrisonStatics::preBossIdent, PrisonStatics::m_bossLvl)), std::pair(4, 70));
  Answers::shared().raise(Packet_S2C_KnightTowerReconnect::kId);
  EXPECT_TRUE(r.run(0.1).waiting());
  Answers::shared().raise(Packet_S2C_KnightTowerPlayerMove::kId);
  r.run(0.1).settle();
  EXPECT_TRUE(GlobelValue::s_isInKnight);
}

TEST_F(WorldMap, WhoMayMoveIn) {
  r.logIn();
  struct Case {
    int area, cap, feature, holder, level;
    bool door, allowed;
    int premise = 1;
  };
  const Case cases[] = {
      {9, 100, 1, 1, 200, true, true},   {9, 60, 1, 1, 61, true, false},   {9, 60, 1, 1, 60, true, true},
      {9, 100, 1, 1, 200, false, false}, {9, 100, 1, 2, 50, true, false},  {9, 100, 7, 2, 200, true, true},
      {6, 5, 1, 2, 10, false, true},     {6, 5, 1, 2, 11, false, false},   {7, 20, 1, 2, 20, false, true},
      {7, 100, 7, 2, 101, true, false},  {9, 60, 1, 1, 60, true, true, 0}, {9, 60, 1, 1, 60, true, false, 9999}};
  for (const Case& c : cases) {
    GlobelValue::buildings[0]->level = c.level;
    const XmlRecord row =
        tables::put(XML_NAME::WorldMap, strf(R"(<O ident="%d" maxLevel="%d" featureType="%d" premiseCampaignId="%d"/>)",
                                             c.area, c.cap, c.feature, c.premise));
    EXPECT_EQ(world::mayMoveInto(row, c.holder, c.door), c.allowed) << &c - cases;
  }
}

TEST_F(WorldMap, MovesHouseOnceAndThenHasToWait) {
  r.logIn();
  visitWorld();
  open("CWorldInfoDialog", "area", kAbroad);
  r.tap("world.moveIn");
  arrive();
  EXPECT_TRUE(runningSceneIs(kAreaScene));
  EXPECT_EQ(std::pair(player::ownArea(), GlobelValue::areaPage), std::pair(kAbroad, 2));
  EXPECT_TRUE(open("CWorldInfoDialog", "area", kHome).sees("world.moveIn.coolTime"));
  EXPECT_FALSE(canTap("world.moveIn") || canTap("world.develop"));
  r.run(121);
  EXPECT_TRUE(canTap("world.moveIn"));
}

TEST_F(WorldMap, InvestsInTheChosenBranchAndSeesItGrow) {
  r.logIn([](practice::Lord& lord) { lord.levels[0] = 200; });
  visitWorld();
  tap("洛阳");
  r.press({300, 135});
  EXPECT_TRUE(r.sees(gameText("world.dev.tooltip3", 164)));
  r.lift().tap("world.develop").tapAt({400, 315}).snapshot("picker").tap("world.dev.produce");
  r.tapAt({400, 265}).tap("world.dev.developtype2");
  EXPECT_TRUE(r.sees("10.00"));
  EXPECT_TRUE(tap("comfirm").toasted("world.dev.success"));
  EXPECT_TRUE(r.answered().sees("1810/10000"));
  EXPECT_FALSE(canTap("world.develop"));
}

TEST_F(WorldMap, WhatAnInvestmentAdds) {
  for (auto [level, current, strength, added] : {std::tuple{150, 2999.9, 0, 0.25},
                                                 {150, 3000., 1, 1.25},
                                                 {151, 0., 0, 1.},
                                                 {240, 0., 0, 20.},
                                                 {281, 2999., 1, 600.},
                                                 {320, 6000., 0, 15.},
                                                 {321, 6000., 0, 20.}})
    EXPECT_EQ(world::CWorldDevDialog::getDevValue(level, current, strength), added) << level;
  for (auto [level, vip, allowed] : {std::tuple{181, 8, true}, {180, 8, false}, {181, 7, false}}) {
    setBuildingLevel(player::kMainBuilding, level);
    GlobelValue::charInfo.vipLevel = vip;
    EXPECT_EQ(world::mayInvestGold(), allowed) << level;
  }
}

TEST_F(WorldMap, AnInvestmentTakesMoreSilverFromAHigherLord) {
  r.logIn();
  for (auto [level, silver] : {std::pair{80, 50'000}, {81, 100'000}, {151, 200'000}, {181, 500'000}}) {
    r.lord().levels[player::kMainBuilding] = level;
    const i64 before = player::silver();
    Packet_C2S_WorldInvest().send();
    r.answered();
    EXPECT_EQ(before - player::silver(), silver) << level;
  }
}

TEST_F(WorldMap, WhatAMineYieldsByItsLevel) {
  for (auto [type, rate, level, yield] : {std::tuple{2, 501, 1, 766}, {3, 500, 3, 1700}, {1, 500, 3, 500}}) {
    const XmlRecord mine =
        tables::put(XML_NAME::WorldMap, strf(R"(<O ident="27" type="%d" resourceRate="%d"/>)", type, rate));
    EXPECT_EQ(world::yieldOf(mine, level), yield) << type;
  }
}

TEST_F(WorldMap, WhatAFieldCostsItsHolder) {
  for (auto [level, silver] : {std::pair{60, 15000}, {61, 20000}, {80, 20000}, {81, 25000}}) {
    const world::DoublePrice price = world::doublePrice(level);
    EXPECT_EQ(price.silver, silver) << level;
    EXPECT_NE(gameText(price.question).find(std::to_string(silver)), std::string::npos) << level;
  }
  EXPECT_EQ(std::pair(world::fieldPatrolGold(2), world::fieldPatrolGold(3)), std::pair(10, 0));
  EXPECT_EQ(std::pair(world::extensionGold(219), world::extensionGold(220)), std::pair(3, 6));
}

TEST_F(WorldMap, AGuildsMineIsHarvestedAsOftenAsThePostAllows) {
  r.logIn([](practice::Lord& lord) { lord.character.silver = 0; });
  r.answered();
  GlobelValue::loadCropsPersonInfo.position = 2;
  EXPECT_TRUE(open("CWorldInfoDialog", "area", 27).sees("81800"));
  EXPECT_FALSE(canTap("world.resAbandon"));
  EXPECT_TRUE(tap("world.resGains").sees("1/2"));
  EXPECT_TRUE(tap("world.resGains").sees("0/2"));
  EXPECT_FALSE(canTap("world.resGains"));

  GlobelValue::loadCropsPersonInfo.position = 0;
  EXPECT_TRUE(visitWorld().sees("桃"));
  open("CWorldInfoDialog", "area", 27);
  EXPECT_TRUE(canTap("world.resAbandon"));
  EXPECT_TRUE(tap("world.resAbandon").asked());
  EXPECT_TRUE(tap("comfirm").sees("world.resYieldExt")) << "it is nobody's now";
  EXPECT_FALSE(canTap("world.resAbandon"));
  EXPECT_FALSE(tap(kClose).run(0.3).sees("桃")) << "neither does the map show a holder";
}

TEST_F(WorldMap, APanelIgnoresTheAnswerForAnotherArea) {
  r.logIn().withhold<Packet_C2S_WorldAreaInfo>();
  Packet_S2C_WorldAreaInfo other;
  other.areaId = kAbroad;
  other.name = "别家";
  EXPECT_FALSE(open("CWorldInfoDialog", "area", kHome).answer(other).run(0.2).sees("别家"));

  other.areaId = kHome;
  other.development[0] = 3000;
  r.answer(other).run(0.3).press({300, 388 - 6 * 30 - 8});
  EXPECT_TRUE(r.sees(gameText("world.dev.tooltip1", 114, 219)));
}

TEST_F(WorldMap, AClosedNewWorldAsksOnlyALordWithoutAGuild) {
  auto* gate = world::NewWorldMgr::getInstance();
  gate->checkEnterNewWorld();
  r.tap("comfirm");
  GlobelValue::charInfo.guildId = 5;
  gate->checkEnterNewWorld();
  EXPECT_TRUE(r.toasted("newWorld.enter.notInCrop"));
  EXPECT_EQ(r.timesSent<Packet_C2S_NewWorld_Enter>(), 1);
}

}  // namespace
