#include "state/player.h"
#include "support/window_tour.h"
#include "tests/citywar/defence/battlefield.h"

using namespace citywar::defence;
using G = GlobelValue;

TOUR_WINDOWS("src/citywar/auto_play");

TEST(AutomaticPlay, ArmedAtTheEntryItWinsTheBattleWithoutATap) {
  Robot r;
  r.logIn([](practice::Lord& lord) { lord.levels[0] = 210; });
  r.open("CityEnterScene").settle().answered().tap("cities.battle.text147");
  r.tapAt({370, 302}).tapAt({596, 52}).tap("citybattle.hangup.text17").answered();
  EXPECT_EQ(G::s_firstBuy, 1);
  for (int second = 0; second < 300 && !r.sees("cities.battle.text98"); second += 5) r.run(5, 0.25);

  EXPECT_TRUE(r.sees("d778_1.png"));
  EXPECT_FALSE(G::s_isStartCityBattleHangUp || G::s_isAutoEnterCityBattle);
  EXPECT_EQ(G::s_cityBattleField.items, std::vector<u8>{13});
  std::vector<int> gates;
  for (const auto& blow : r.allSent<Packet_C2S_CityDefenseBattleMoveToGate>()) gates.push_back(blow.gateId);
  EXPECT_EQ(gates, (std::vector{8, 8, 12, 12}));
  EXPECT_GT(r.timesSent(314), 0);
}

TEST(AutomaticPlay, ArmedAtTheEntryItSaysSoWhenItsSettingsOpenAgain) {
  Robot r;
  r.logIn([](practice::Lord& lord) { lord.levels[0] = 80; });  // below all tiers
  r.open("CityEnterScene").settle().answered().tap("cities.battle.text147").tap("citybattle.hangup.text17");
  r.tap("c52_1.png").tap("cities.battle.text147");
  EXPECT_TRUE(r.sees("citybattle.hangup.text18"));
  r.answer(Packet_S2C_CityDefenseBattleFinalResult());
  EXPECT_FALSE(G::s_isAutoStartCityBattleHangUp) << "it was fought without him";
}

TEST(AutomaticPlay, AWeakArmyTurnsBackAndWaitsForFood) {
  Robot r;
  joinBattle(r.logIn());
  for (auto& fighter : G::s_cityBattleFormation.players) fighter.x = 12;
  G::charInfo.soldiers = 100;
  G::charInfo.food = 0;
  r.open("CityBattleFightScene").settle();
  r.tap("citybattle.hangup.text19").tap("citybattle.hangup.text17").tap("c52_1.png").run(4, 0.1);
  EXPECT_EQ(ownCell(), (autoplay::Cell{2, 7}));
  EXPECT_TRUE(r.toasted("Dialog.draft.text1"));
  EXPECT_EQ(r.timesSent(314), 0);
  G::charInfo.soldiers = 20'000;
  r.run(8, 0.1);
  EXPECT_NE(ownCell(), (autoplay::Cell{2, 7})) << "strong enough, it needs no food";

  r.tap("cities.battle.text7").tap("comfirm").settle();
  EXPECT_FALSE(G::s_isStartCityBattleHangUp);
}

TEST(AutomaticPlay, TheSettingsOfTheBattleAcrossServers) {
  Robot r;
  r.logIn().open("CCBattleHangUpLayer", {.p = jsonOf({{"mode", 1}})}).snapshot("across_servers");
  EXPECT_EQ(G::s_selectMidCountry, 0);
  r.tapAt({601, 314}).drag({260, 100}, {260, 400}).run(2).tapAt({370, 171}).tapAt({139, 96}).tapAt({139, 96});
  r.tap("citybattle.hangup.text17");
  EXPECT_EQ(G::s_selectCountry, 2);
  EXPECT_EQ(G::s_selectBuySkill, (std::array{false, true, false, false, false}));
  EXPECT_TRUE(G::s_isStartCSBattleHangUp && !G::s_isAutoStartCityBattleHangUp);
}
