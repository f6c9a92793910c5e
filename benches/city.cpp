/*
 * Measures the main city with everything on show: the cost of a frame, of the HUD's polls, and the
 * heap's growth over a long stay. All three start from enterFullCity, which fills the global state
 * first and then builds the scene.
 */
#include "bench.h"
#include "city/city_scene.h"
#include "frame.h"
#include "protocol/chat.h"
#include "protocol/city_defense.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "tests/city/hud/icon_cases.h"

using namespace city;

namespace {

// Every building, every icon, the merchants and the herald, and a notice that never expires.
CCGamePublicWidget& enterFullCity(Robot& r) {
  for (size_t id = 0; id < G::buildings.size(); ++id) {
    setBuildingLevel(id, 170);
    G::buildings[id]->buildingId = id;
  }
  bringAllIcons();
  G::s_cityDefenseBattleStatus.status = 1;
  G::isPassCampagin[18] = true;
  G::s_activitycrossServerShopAuctionInfo.endTime = inTwoHours();
  r.answer<Protocol::Packet_S2C_BroadMsg>(u32{0}, u32{86400}, u32{0}, Protocol::Str<910>("刘备攻克了汉中，天下震动！"));
  // The scene comes after the globals and the notice above, so it is built with them already in
  // place.
  director().replaceAllScenes(make<CCMainCtiyScene>());
  r.settle().run(3);
  return *r.find<CCGamePublicWidget>();
}

double heapInUse(Robot& r) {
  r.java().forgetCalls();  // the phone's stand-in keeps a record of them
  return bench::heapInUse();
}

}  // namespace

BENCH(city_frame) {
  Robot r;
  enterFullCity(r);
  bench::frameAgainstQuads("a frame of the full city");
}

BENCH(city_polls) {
  Robot r;
  CCGamePublicWidget& hud = enterFullCity(r);
  // The polls are called directly, one after another, as if all their timers fell due in the same
  // frame.
  const double seconds = bench::seconds([&] {
    hud.myListener(0.5f);
    hud.rewardListener(0.5f);
    hud.recriutListener(0.3f);
    hud.waitCityBattle(0.1f);
    hud.loadWifeInfos(0);
    hud.showOpenBoxReward(0);
    hud.joystickSendCmd(0);
  });
  bench::value("the HUD's polls, all in one frame", seconds * 1e3, "ms", 0.2);
}

BENCH(city_hour) {
  Robot r;
  enterFullCity(r);
  // The first ten minutes let the city settle, so that what it loads once does not pass for
  // growth. The robot runs inside the argument, before the heap is read.
  const double before = heapInUse(r.run(10 * 60, 0.1));
  bench::value("the heap's growth from minute 10 to 60", (heapInUse(r.run(50 * 60, 0.1)) - before) / 1024, "kB", 64);
}
