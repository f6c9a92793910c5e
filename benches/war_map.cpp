/*
 * Measures a frame of the war map with 300 cities, zoomed out as far as the map allows. One loop
 * builds both the table of cities and the server's list, so that their idents agree.
 */
#include "bench.h"
#include "frame.h"
#include "host/server/lord.h"
#include "protocol/requests/world_city.h"
#include "protocol/world_city.h"
#include "support/robot.h"
#include "support/tables.h"
#include "ui/kit/kit.h"
#include "ui/kit/map_layer.h"

using namespace Protocol;

BENCH(war_map_frame) {
  constexpr int kCities = 300;
  Robot r;
  std::string xml = "<Map>";
  Packet_S2C_WorldCityList list;
  for (int i = 0; i < kCities; ++i) {
    // The cities fill a grid of 20 columns and 15 rows: i = 21 lands at x = 50 + 1 * 195 = 245 and
    // y = 120 + 1 * 140 = 260.
    xml += strf(
        R"(<Object ident="%d" name="城%d" icon="Image/WorldFight/Citys/warCity%d.png" x="%d" y="%d" defend="500"/>)",
        i + 1, i + 1, 1 + i % 2, 50 + i % 20 * 195, 120 + i / 20 * 140);
    const u32 statusEnd = i % 3 ? 0 : Robot::kStartTime + 86400;
    list.cities.push_back({u16(i + 1), u16(i % 7 ? 500 : 300), u8(i % 7), i % 20 == 0, statusEnd, 0, statusEnd});
  }
  r.logIn().withhold<Packet_C2S_WorldMapEnter>();
  tables::put(XML_NAME::WorldFightMap, xml + "</Map>");
  r.open("WarFightScene").settle().run(1).answer<Packet_S2C_WorldCityPlayerInfo>(1u).answer(list).run(1).answered();

  auto* map = r.find<MapLayer>();
  map->setScale(map->minScale());
  bench::frameAgainstQuads("a frame of the war map with 300 cities, zoomed out");
}
