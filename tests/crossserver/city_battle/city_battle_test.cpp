#include "crossserver/city_battle/fight_map.h"
#include "host/server/sample.h"
#include "net/my_thread.h"
#include "protocol/requests/account.h"
#include "protocol/requests/city.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/kit/hud_controls.h"
#include "ui/kit/navigation.h"

using namespace crossserver;
using field::Tile;
using G = GlobelValue;

namespace {

constexpr int kSkillTagBase = 1313;

void attend(Robot& r, const std::string& = {}) {
  G::s_isLeave = false;
  Packet_C2S_CrossServerBattleAttend().send();
  Packet_C2S_CrossServerBattleLoadTask().send();
  r.answered().run(0.2);
}

struct CityBattle : testing::Test {
  Robot r;

  CSBattleFightLayer& map() { return *r.find<CSBattleFightLayer>(); }
  Robot& rest(double seconds = 2.5) { return r.answered().run(seconds, 0.1); }
  void join() {
    attend(r.logIn());
    r.open("CSBattleEnterScene").settle();
    rest(1);
  }
  Robot& tapTile(Tile tile) {
    for (MenuItem* item : r.buttons()) {
      if (item->position() == CSBattleFightLayer::getPosByTileXY(tile)) return r.tap(item).answered();
    }
    ADD_FAILURE() << "no button on " << tile.x << "," << tile.y;
    return r;
  }
  Robot& press(field::Skill skill) { return r.tapTag(kSkillTagBase + skill).answered(); }
};

}  // namespace

TOUR_WINDOWS("src/crossserver/city_battle", .prepare = attend);

TEST(CityBattleMap, TilesLieAsOnItsPicture) {
  EXPECT_EQ(CSBattleFightLayer::getPosByTileXY({5, 3}), Vec(769, 683));
  EXPECT_EQ(CSBattleFightLayer::getPosByTileXY({0, 11}), Vec(997, 85));
}

TEST_F(CityBattle, HeWalksThroughAGateUsesASkillAndLetsAutomaticPlayTakeTheCity) {
  HudControls::on(r.enterCity().scene())->openTopMenu(true);
  r.run(1, 0.1).tap("f200_1.png").answered().settle();
  rest(1).snapshot("home");
  ASSERT_TRUE(runningSceneIs("CSBattleEnterScene"));
  EXPECT_EQ(map().ownTile(), (Tile{8, 5}));

  tapTile({9, 5}).run(0.8, 0.1);
  EXPECT_TRUE(tapTile({10, 5}).toasted("cs.battle.text19"));
  rest();
  tapTile({10, 5});
  EXPECT_TRUE(rest().sees("[宛城]") && G::s_isInCSBattle);

  const i64 gold = player::gold();
  r.tapAt({696, 93});
  r.tap("comfirm").answered();
  EXPECT_EQ(player::gold(), gold - 20);
  press(field::kSuddenAttack);
  field::sendSkill(field::kQuickWalk, 4, Tile{5, 4});
  rest(6).snapshot("aiming");
  EXPECT_TRUE(tapTile({4, 4}).run(0.3).toasted("你击败了夏侯元让"));
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerBattleUseSkill>().parameter, "4;4;4");
  EXPECT_FALSE(field::owns(field::kSuddenAttack));
  EXPECT_TRUE(r.tap("cs.battle.text7").answered().tap("cs.battle.text9").answered().toasted("*10000"));
  r.tap("c52_1.png").tapAt({629, 457}).answered().snapshot("ranking");

  const u32 souls = r.lord().character.generalSoul;
  G::s_selectBuySkill[field::kRushCar - 1] = true;
  r.tap("citybattle.hangup.text19").tap("citybattle.hangup.text17").tapAt({759, 449});
  for (int second = 0; second < 40 && !r.sees("cs.battle.text17"); ++second) rest(1);
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerBattleUseSkill>().skillKind, field::kRushCar);
  EXPECT_TRUE(field::isOwnMap(4) && !G::s_isStartCSBattleHangUp);
  EXPECT_TRUE(r.sees("2000"));
  EXPECT_EQ(r.lord().character.generalSoul, souls + 2000);
  r.snapshot("result").forgetSent().tap("cs.battle.text17").settle();
  EXPECT_TRUE(runningSceneIs(kCityScene) && r.timesSent<Packet_C2S_CrossServerBattleLeave>() == 1);
}

TEST_F(CityBattle, NewsOfAnotherCapitalBroughtHomeIsRewarded) {
  join();
  const int home = G::s_csAttendResponse.mapId;
  field::sendSkill(field::kQuickWalk, home % field::kCapitals + 1, Tile{8, 3});
  rest(6);
  EXPECT_NE(G::s_csCurInfoTaskAniCountryId, 0);
  field::sendSkill(field::kQuickWalk, home, Tile{5, 6});
  rest(6);
  r.tap("cs.battle.text7").answered().tap("cs.battle.text9").answered();
  EXPECT_TRUE(r.toasted("*40000"));
}

TEST_F(CityBattle, RefusedSkillsAndUnknownPlacesBlockNothing) {
  join();
  field::setOwned(field::kRushCar, true);
  field::setOwned(field::kRepair, true);
  tapTile({9, 5});
  rest();
  EXPECT_TRUE(press(field::kRushCar).toasted("cs.battle.text37"));
  EXPECT_TRUE(press(field::kRepair).toasted("cs.battle.text35"));
  for (auto [mapId, x] : {std::pair<u8, u8>{9, 1}, {1, 12}})
    r.answer<Packet_S2C_CrossServerBattleUpdatePlayerResponse>(u8{1}, u16{0}, u32{0}, mapId, x, u8{1}, u32{1},
                                                               u16{257});
  r.answer<Packet_S2C_CrossServerBattleUseSkillResponse>(u8{1}, u8{2}, Str<20>("1"))
      .answer<Packet_S2C_CrossServerBattleUseSkillResponse>(u8{0}, u8{2}, Str<20>("1"));
  rest(6);
  EXPECT_EQ(map().ownTile(), (Tile{9, 5}));
  EXPECT_EQ(tapTile({10, 5}).sent<Packet_C2S_CrossServerBattleMove>().toMapId, 4);
}

TEST_F(CityBattle, FireReachesTwoTilesAndHeldCitiesAndSilverStrengthenTheArmy) {
  join();
  const u8 enemy = player::country() % 3 + 1;
  for (const auto& [away, burns] : {std::pair{2, true}, {3, false}}) {
    const Tile at{map().ownTile().x - away, map().ownTile().y - 2};
    G::s_csMapCells[(map().city.id * 12 + at.x) * 12 + at.y] = {.countryId = enemy, .armies = 2};
    EXPECT_EQ(map().canBurn(at), burns) << away;
  }
  for (int id = 1; id <= field::kMaps; ++id) G::s_csMapIdAndBelongToCountryId[id] = id <= 3 ? player::country() : enemy;
  G::s_csIsCityChangeMaster = true;
  EXPECT_TRUE(r.run(0.2).sees("城池加成4%"));

  const i64 gold = player::gold();
  r.tap("dialog.pvp.text14").answered();
  EXPECT_EQ(player::gold(), gold - 1) << "whoever has any gold may";
  r.forgetSent().withhold<Packet_C2S_CrossServerBattleInspire>();
  G::s_csAttendResponse.attackLevel = 5, G::s_csAttendResponse.defenseLevel = 4;
  for (i64 silver : {799'999, 800'000}) {
    G::charInfo.silver = silver;
    r.tap("dialog.pvp.text13");
    EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerBattleInspire>(), silver == 800'000);
  }
  r.answer<Packet_S2C_CrossServerBattleInspireResponse>(u8{0}, u8{5}, u8{5}).run(0.1).tap("dialog.pvp.text13");
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerBattleInspire>(), 1) << "no army is inspired more";
}

TEST_F(CityBattle, AResultIsToldInItsOwnBattleAlsoAfterAReplay) {
  join();
  const auto end = [&] {
    r.answer(Packet_S2C_CrossServerBattleResult()).answer(Packet_S2C_CrossServerBattleFinalReward());
  };
  field::leaveBattle();
  r.settle().answered();
  end();
  r.answer<Packet_S2C_CrossServerBattleSkillReward>(u8{field::kRepair});
  attend(r);
  G::s_isFirstLoadTask = G::s_isChangeMap = true;  // as the way in sets them
  r.open("CSBattleEnterScene").settle();
  EXPECT_FALSE(rest(1).sees("cs.battle.text17") || field::owns(field::kRepair)) << "he had left that battle";

  push(make<Scene>());
  r.settle();
  r.answer<Packet_S2C_CrossServerBattleUpdatePlayerResponse>(u8{1}, u8{8}, u8{5}, 1u, u8{4}, u8{5}, u8{4}, 1u, u8{1},
                                                             u8{1});
  end();
  goBack();
  r.settle();
  EXPECT_TRUE(rest(1).sees("cs.battle.text17"));
}

TEST_F(CityBattle, TheQuickWalkIsNotWastedOnHisOwnTile) {
  join();
  field::setOwned(field::kQuickWalk, true);
  press(field::kQuickWalk).forgetSent().tapAt(kScreenCentre).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerBattleUseSkill>(), 0);
  EXPECT_TRUE(field::owns(field::kQuickWalk));
}

TEST_F(CityBattle, AWeakAutomaticPlayerDraftsAtHomeBeforeHeMarchesOut) {
  join();
  r.tell([](Reply& reply) { reply.lord.character.soldiers = 100; });
  G::s_isStartCSBattleHangUp = true;
  r.forgetSent();
  rest(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerBattleMove>(), 1) << "homewards, and not out again";
  for (int second = 0; second < 60 && map().city.id == 1; ++second) rest(1);
  EXPECT_FALSE(autoplay::armyIsWeak());
  EXPECT_EQ(map().city.id, 4);
}

TEST_F(CityBattle, AutomaticPlayMarchesOnTheCapitalOfTheChosenCountry) {
  constexpr int kBetweenTwoCapitals = 5, kWei = 0, kCapitalOfWei = 2;
  join();
  field::sendSkill(field::kQuickWalk, kBetweenTwoCapitals, Tile{5, 4});
  rest(6);
  ASSERT_EQ(map().city.id, kBetweenTwoCapitals);
  G::s_csMapIdAndBelongToCountryId[kBetweenTwoCapitals] = player::country();
  G::s_selectCountry = kWei;
  G::s_isStartCSBattleHangUp = true;
  for (int second = 0; second < 60 && map().city.id == kBetweenTwoCapitals; ++second) rest(1);
  EXPECT_EQ(map().city.id, kCapitalOfWei);
}

TEST_F(CityBattle, AutomaticPlayOutlastsALostAnswer) {
  join();
  r.withhold<Packet_C2S_Draft>().withhold<Packet_C2S_CrossServerBattlePurchaseSkill>();
  r.tell([](Reply& reply) { reply.lord.character.soldiers = 100; });
  G::s_isStartCSBattleHangUp = G::s_selectBuySkill[field::kRushCar - 1] = true;
  const auto orders = [&] {
    return std::pair(r.timesSent<Packet_C2S_Draft>(), r.timesSent<Packet_C2S_CrossServerBattlePurchaseSkill>());
  };
  rest(25);
  EXPECT_EQ(orders(), std::pair(1, 1));
  rest(15);
  EXPECT_EQ(orders(), std::pair(2, 2));
}

TEST_F(CityBattle, AReplayComesFromTheServerOfItsOwnFight) {
  r.logIn();
  G::gameServerAddress = {{"a", "127.0.0.1"}, {"b", "127.0.0.2"}};
  for (const char* server : {"a", "b"})
    r.answer<Packet_S2C_CrossServerBattleFightNotice>(Str<30>(server), Str<36>(server), Str<30>("1"),
                                                      Str<36>(player::name()), u8{1}, u64{7});
  r.open("CSBattleFightReportList").snapshot("reports").tap("你击退了a");
  EXPECT_TRUE(MyThread::REPORT_SEA_IP.starts_with("127.0.0.1"));
}

TEST_F(CityBattle, TheMapIsReadyThoughAStartingAnswerIsLost) {
  r.logIn();
  for (u32 lost : {Packet_C2S_CrossServerBattleRank::kId, Packet_C2S_CrossServerBattleLoadTask::kId}) {
    attend(r);
    G::s_isFirstLoadTask = G::s_isChangeMap = true;  // as the way in sets them
    r.withhold(lost).open("CSBattleEnterScene").settle();
    rest(12);
    EXPECT_TRUE(map().gridBuilt()) << lost;
    r.withhold(lost, false);
    field::leaveBattle();
    r.settle().answered();
  }
}

TEST_F(CityBattle, ASkillIsNotBoughtTwice) {
  join();
  const auto bought = [&] { return r.timesSent<Packet_C2S_CrossServerBattlePurchaseSkill>(); };
  r.tapAt({486, 93}).run(0.6);
  ASSERT_TRUE(r.asked());
  r.answer<Packet_S2C_CrossServerBattleSkillReward>(u8{field::kRushCar}).run(0.2).tap("comfirm").run(0.2);
  EXPECT_EQ(bought(), 0) << "he has been given it meanwhile";

  r.withhold<Packet_C2S_CrossServerBattlePurchaseSkill>().tapAt({696, 93}).run(0.6).tap("comfirm").run(0.2);
  EXPECT_EQ(bought(), 1);
  G::s_isStartCSBattleHangUp = G::s_selectBuySkill[field::kSuddenAttack - 1] = true;
  rest(3);
  EXPECT_EQ(bought(), 1) << "automatic play waits for his own purchase";

  r.answer<Packet_S2C_CrossServerBattlePurchaseSkillResponse>(u8{0}, u8{field::kSuddenAttack}).forgetSent();
  setDontAskAgain(24);
  G::s_selectBuySkill[field::kFireBurn - 1] = true;
  ASSERT_TRUE(r.until([&] { return bought() == 1; }, 3));
  r.tapAt({556, 93}).run(0.2);
  EXPECT_EQ(bought(), 1) << "and he for that of automatic play";
}

TEST_F(CityBattle, EachOfTheFourTasksCanBeDone) {
  attend(r.logIn());
  const auto march = [&](u8 mapId, u8 x, u8 y) {
    Packet_C2S_CrossServerBattleMove::of(1, 8, 5, mapId, x, y).send();
    r.answered();
  };
  for (int battle = 0; battle < 2; ++battle) {
    for (u8 mapId = 2; mapId <= 7; ++mapId) march(mapId, 4, 4);
    march(2, 8, 3), march(1, 5, 6);  // the news from another capital comes home
    for (int storm = 0; storm < 3; ++storm) march(2, 5, 6);
    attend(r);
  }
  for (const auto& task : G::s_csTask.tasks) EXPECT_EQ(task.percent, 100) << int(task.taskId);
}

TEST_F(CityBattle, WhatHeHasBoughtAwaitsHimWhenHeComesBack) {
  join();
  r.tapAt({486, 93}).tap("comfirm").answered().tap("dialog.pvp.text14").answered();
  ASSERT_TRUE(field::owns(field::kRushCar));
  field::leaveBattle();
  r.settle().answered();
  attend(r);
  EXPECT_TRUE(field::owns(field::kRushCar));
  EXPECT_EQ(G::s_csAttendResponse.attackLevel, 1);
}

TEST_F(CityBattle, ItEndsWhenItsTimeIsUp) {
  join();
  r.run(1800, 5);
  Packet_C2S_KeepActive().send();
  EXPECT_TRUE(rest(1).sees("cs.battle.text17"));
}

TEST_F(CityBattle, ATakenCityIsNamed) {
  join();
  r.answer<Packet_S2C_CrossServerBattleUpdateCity>(u8{7}, u32{60}, u8{0}, Str<36>("夏侯元让"), u8{3}).run(0.1);
  EXPECT_TRUE(r.toasted("魏国的夏侯元让攻占了" + field::City(7).name));
}

TEST_F(CityBattle, TheOpenRankingFollowsTheBattle) {
  join();
  r.tapAt({629, 457}).answered().run(0.2);
  Packet_S2C_CrossServerBattleRankResponse ranks;
  ranks.creditRank.push_back({4321, "陈叔至", 1});
  EXPECT_TRUE(r.answer(ranks).run(0.2).sees("陈叔至"));
}
