/*
 * Times a frame of the city defence battle with 20 fighters and the automatic fight switched on.
 */
#include "bench.h"
#include "frame.h"
#include "tests/citywar/defence/battlefield.h"

BENCH(city_defence_frame) {
  Robot r;
  joinBattle(r.logIn());
  auto& fighters = GlobelValue::s_cityBattleFormation.players;
  // Counts on from the fighters already there, so the list is filled up to 20.
  for (int i = fighters.size(); i < 20; ++i)
    fighters.push_back({9100u + i, "援军", u8(i % 4), u8(i - 8), "", u8(1 + i % 2), 1});
  GlobelValue::s_isAutoStartCityBattleHangUp = true;
  r.open("CityBattleFightScene").settle().run(3);
  bench::frameAgainstQuads("a frame of the city defence battle");
}
