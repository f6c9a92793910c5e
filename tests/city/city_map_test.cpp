#include "city/building_dialog.h"
#include "engine/audio.h"
#include "protocol/activity_schedule.h"
#include "protocol/patrol.h"
#include "protocol/requests/tasks.h"
#include "protocol/shop_auction.h"
#include "protocol/warehouse.h"
#include "state/player.h"
#include "tests/city/town.h"

using namespace city;
using namespace Protocol;
using Map = CCGameMapBackLayer;

namespace {

struct CityMapTest : Town {
  Map* map = nullptr;

  CityMapTest() {
    tables::put(XML_NAME::Patrol, R"(<P><Mans><UtilityMan ident="1" name="货郎" iconClass="_a" path="600,600|600,660"/>
        <UtilityMan ident="2" iconClass="_b" path="5,5"/><UtilityMan ident="3" iconClass="_c" path="x"/></Mans></P>)");
  }
  Robot& show() {
    if (map) map->removeFromParent();
    return r.show(map = make<Map>(), 0).run(0.15);
  }
  int pictures(std::string_view prefix) {
    const auto sprites = r.all<Sprite>();
    return std::count_if(sprites.begin(), sprites.end(),
                         [&](Sprite* s) { return s->pictureName().starts_with(prefix); });
  }
  // Pans to it first.
  Robot& tap(Node* onMap) {
    auto* view = r.find<MapLayer>();
    view->setPosition(view->position() + winSize().centre() - onMap->worldBox().centre());
    return r.tap(onMap);
  }
  std::string labelOf(int slot) { return map->building(slot)->child<Label>()->text(); }
  void auctionEndsIn(int seconds) {
    GlobelValue::s_activitycrossServerShopAuctionInfo.endTime = clocks::now() + seconds;
  }
  Robot& purses(std::vector<WalletEntry> entries) {
    Packet_S2C_LoadWalletInfo info;
    info.walletElapsed = 60;
    info.wallets = entries;
    return r.answer(info);
  }
  Robot& reward(u32 purse) { return r.answer<Packet_S2C_GetWalletReward>(purse, u32{1}, u32{500}, u32{}).frame(); }
};

TEST_F(CityMapTest, EveryBuildingOpensItsPopUp) {
  for (int slot = 0; slot <= 32; ++slot) setBuildingLevel(slot, slot + 1);
  show();
  EXPECT_EQ(labelOf(7) + labelOf(20) + labelOf(32), "Lv8猎场");
  for (int slot = 0; slot <= 32; ++slot) {
    tap(map->building(slot));
    auto* popUp = r.find<CCMainCtiyDialog>();
    if (slot == 20) {
      EXPECT_EQ(windows.opened(), "CCHuntingDialog z50");
      continue;
    }
    ASSERT_TRUE(popUp) << slot;
    EXPECT_TRUE(slot == 32 || r.sees(strf("<%d级>", slot + 1))) << slot;
    r.tap("c52_1.png");
  }
}

TEST_F(CityMapTest, ADragPansAndNeverShowsAnEdge) {
  show();
  const Vec building = r.placeOf(map->building(0));
  r.drag(building, building + Vec{60, 150});
  EXPECT_FALSE(r.find<CCMainCtiyDialog>());
  EXPECT_GT(r.placeOf(map->building(0)).y, building.y + 50);
  map->moveMainCity({9000, 9000});
  auto* view = r.find<MapLayer>();
  EXPECT_FLOAT_EQ(view->scale(), 1280 / 1920.f);
  EXPECT_EQ(view->leftEdgeDistance() + view->bottomEdgeDistance(), 0);
}

TEST_F(CityMapTest, WaterFollowsTheSeason) {
  for (auto [season, moving] : {std::pair{0, 7}, {1, 6}, {2, 7}, {3, 0}}) {
    GlobelValue::gameTime.season = season;
    show();
    EXPECT_EQ(pictures("zc_") - pictures("zc_background"), moving) << season;
  }
}

TEST_F(CityMapTest, NewBuildingsAppearAndThePierOnlyOnce) {
  show();
  EXPECT_FALSE(map->building(7)->visible());
  Packet_S2C_CitysInfo news;
  news.buildings = {{0, 0, 30}, {7, 0, 2}, {20, 0, 1}, {27, 0, 1}, {200, 0, 1}};
  r.answer(news).run(0.15).answer(news).run(0.15);
  EXPECT_EQ(labelOf(7) + labelOf(20), "Lv2猎场");
  EXPECT_EQ(pictures("hgjt_"), 1);
}

TEST_F(CityMapTest, ALevelUpIsCelebratedAndOnlyTheCitysIsReported) {
  setBuildingLevel(7, 1);
  setBuildingLevel(35, 1);
  setBuildingLevel(1, 30);  // grows with the city
  show().answer<Packet_S2C_CityLvlUp>(u8{}, u16{2}, u16{}, u32{7}, u8{}).run(0.15);
  EXPECT_EQ(labelOf(7), "Lv2");
  EXPECT_EQ(pictures("QT001_"), 1);
  EXPECT_TRUE(r.sounds.back().ends_with("10-Levelup1.mp3"));
  r.run(1.1).answer<Packet_S2C_CityLvlUp>(u8{}, u16{2}, u16{}, u32{35}, u8{}).run(0.15);
  EXPECT_EQ(pictures("QT001_"), 0);
  EXPECT_FALSE(r.logged("GlobelValue::build_id==0"));

  r.answer<Packet_S2C_CityLvlUp>(u8{}, u16{31}, u16{}, u32{0}, u8{}).run(0.15);
  EXPECT_EQ(labelOf(0) + labelOf(1), "Lv31Lv31");
  EXPECT_TRUE(r.logged("GlobelValue::build_id==0"));
}

TEST_F(CityMapTest, TheArrowShowsWhileTheCityMayGrow) {
  show();
  for (auto [level, lock, switchesIn, arrow] :
       {std::array{19, 0, 0, 1}, {20, 0, 0, 0}, {19, 1, 0, 0}, {19, 1, 9, 0}, {19, 1, -9, 1}, {19, 0, -9, 0}}) {
    setBuildingLevel(0, level);
    GlobelValue::s_mainCityLock.state = lock;
    GlobelValue::s_mainCityLock.switchTime = switchesIn ? player::serverNow() + switchesIn : 0;
    EXPECT_EQ(r.sees("d1009.png"), arrow) << level << lock << switchesIn;
  }
}

TEST_F(CityMapTest, APatrolsFigureWalksThereAndBackAndCanBeMet) {
  show().answer<Packet_S2C_PatrolNpcAdd>(PatrolNpcInfo{1}).run(1.1);
  EXPECT_TRUE(r.toasted("货郎"));
  EXPECT_NEAR(map->walker(0)->position().y, 630, 4);
  EXPECT_EQ(pictures("npc_a_left"), 1);
  r.run(2);
  EXPECT_EQ(pictures("npc_a_down"), 1);
  tap(map->walker(0));
  EXPECT_EQ(windows.opened(), "CCMoveNpcDialog z50");
  map->removeNpc(0);
  EXPECT_EQ(pictures("npc_"), 0);
}

TEST_F(CityMapTest, TwoWhomPatrolsHaveMetAtOnceBothCome) {
  tables::put(XML_NAME::Patrol, R"(<P><Mans><UtilityMan ident="1" name="货郎" iconClass="_a" path="600,600|600,660"/>
        <UtilityMan ident="2" name="樵夫" iconClass="_b" path="5,5"/></Mans></P>)");
  show().answer<Packet_S2C_PatrolNpcAdd>(PatrolNpcInfo{1}).answer<Packet_S2C_PatrolNpcAdd>(PatrolNpcInfo{2}).run(0.3);
  EXPECT_TRUE(map->walker(0) && map->walker(1));
  EXPECT_TRUE(r.toasted("货郎") && r.toasted("樵夫"));
}

TEST_F(CityMapTest, AtMostTenWalkAndBrokenRecordsDoNoHarm) {
  GlobelValue::patrolNpcInfos = {{2}, {3}, {99}};
  GlobelValue::patrolNpcInfos.resize(20, {1});
  show().run(5);
  EXPECT_EQ(pictures("npc_"), 10);
  EXPECT_FALSE(map->walker(1) || map->walker(2));
}

TEST_F(CityMapTest, WhoeverHasToldHisStoryMakesRoomForTheNext) {
  GlobelValue::patrolNpcInfos.assign(10, {1, 1, 1});
  show().run(1);
  for (int newcomer : {10, 11}) {
    r.answer<Packet_S2C_PatrolNpcAdd>(PatrolNpcInfo{1}).run(1.1);
    EXPECT_TRUE(map->walker(newcomer));
  }
  EXPECT_TRUE(map->walker(10));
  EXPECT_EQ(pictures("npc_"), 10);
  show().run(1);
  EXPECT_TRUE(map->walker(10) && map->walker(11)) << "after his return";
}

TEST_F(CityMapTest, MerchantsComeWithProgress) {
  show();
  EXPECT_EQ(pictures("npc_"), 0);
  passStage(18);
  setBuildingLevel(0, 50);
  show();
  EXPECT_TRUE(r.sees("maincity.dialog.text01"));
  tap(map->walker(Map::kMaterialMerchant));
  tap(map->walker(Map::kArenaMerchant));
  EXPECT_EQ(windows.opened(), "CCMaterialExchangeDialog z50, CExchangeAthleticDialog z50 tab73");
  EXPECT_EQ(windows.tabs().size(), 1u);
}

TEST_F(CityMapTest, TheHeraldWalksWhileTheAuctionRuns) {
  auctionEndsIn(5);
  show().run(0.5);
  EXPECT_EQ(pictures("npc_hd"), 1);
  tap(map->walker(Map::kAuctionHerald));
  EXPECT_EQ(r.timesSent(1629), 1);
  EXPECT_TRUE(r.waiting());
  Answers::shared().raise(Packet_S2C_CrossServerShopAuctionOtherInfo::kId);
  r.frame();
  EXPECT_FALSE(r.waiting());
  EXPECT_EQ(windows.opened(), "CPariteBusinessDialogNew z50");
  r.run(6);
  EXPECT_EQ(pictures("npc_hd"), 0);
  auctionEndsIn(5);
  r.run(0.5);
  EXPECT_EQ(pictures("npc_hd"), 1);
}

TEST_F(CityMapTest, PursesShowWhenDueAlsoAfterABattle) {
  show();
  purses({{30, 1}, {40, 0}, {65, 2}}).run(1.2);
  EXPECT_TRUE(map->purse(30)->visible());
  EXPECT_FALSE(map->purse(40));
  EXPECT_FALSE(map->purse(65)->visible());
  director().pushScene(make<Scene>());
  r.run(5);
  director().popScene();
  r.run(1.2);
  EXPECT_TRUE(map->purse(65)->visible());
}

TEST_F(CityMapTest, APurseThatAnEarlierLinkHasEmptiedGoes) {
  show();
  purses({{30, 1}, {40, 1}}).run(1.2);
  purses({{30, 0}, {40, 1}}).run(1.2);
  EXPECT_FALSE(map->purse(30)->visible());
  EXPECT_TRUE(map->purse(40)->visible());
}

TEST_F(CityMapTest, EachPurseIsClaimedOnceAndTheLastTappedBurstsFirst) {
  std::vector<WalletEntry> nine;
  for (u32 seconds = 1; seconds <= 9; ++seconds) nine.push_back({seconds, 1});
  purses(nine);
  show().run(1.1);
  EXPECT_FALSE(map->purse(9));
  for (u32 seconds : {1, 1, 2}) tap(map->purse(seconds));
  EXPECT_EQ(r.timesSent<Packet_C2S_GetWalletReward>(), 2);

  reward(1);
  ASSERT_TRUE(map->purse(1) && !map->purse(2));
  EXPECT_TRUE(r.toasted("× 500"));
  EXPECT_EQ(pictures("QT118_"), 1);
  tap(map->purse(1));
  EXPECT_EQ(r.timesSent<Packet_C2S_GetWalletReward>(), 2);
  reward(2).run(1);
  EXPECT_FALSE(map->purse(1));
  EXPECT_EQ(pictures("QT118_"), 0);

  tap(map->purse(3));
  r.answer<Packet_S2C_CharInfo>(GlobelValue::charInfo).frame();  // the link was lost, and the answer with it
  tap(map->purse(3));
  EXPECT_EQ(r.timesSent<Packet_C2S_GetWalletReward>(), 4);
  show();
  EXPECT_EQ(pictures("QT117_"), 6);
}

}  // namespace
