/*
 * Times a frame of two crowded battlefields, each filled by writing its fighters straight into the
 * global state. The mass field gets its teams before its scene opens, the plunder field after its
 * window is open.
 */
#include "bench.h"
#include "frame.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/guild_war.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/robot.h"

using namespace Protocol;

BENCH(mass_field_frame) {
  Robot r;
  r.logIn();
  for (int i = 0; i < 50; ++i) {
    GlobelValue::attackTeams.push_back({"义士" + std::to_string(i), 1, 2});
    GlobelValue::defenseTeams.push_back({"铁骑" + std::to_string(i), 2, 1});
  }
  r.open("CCPVPBattleSence").settle().run(0.1);
  bench::frameAgainstQuads("a frame of the mass field with 50 groups a side");
}

// The camps start too far apart to meet, so every clash check looks at all of them.
BENCH(plunder_battlefield_frame) {
  Robot r;
  r.logIn().open("CCCrossPlunderBattlefieldDialog").answered();
  for (u64 id = 0; id < 100; ++id) {
    // Even ids go to camp 1 in slots 0 to 2, odd ones to camp 2 in slots 9 down to 7. So id 4
    // stands in slot 1 and id 5 in slot 7.
    const u8 camp = id % 2 + 1, slot = camp == 1 ? id % 3 : 9 - id % 3;
    GlobelValue::s_crossServerPlunderWarSendAllPlayer.entries.push_back(
        {camp, 0, id, 0, "豪杰" + std::to_string(id), "s"});
    GlobelValue::s_crossServerPlunderWarSendMoveList.entries.push_back({slot, camp, 0, u8(id % 5), 0, 0, id, "s"});
  }
  // The two times lie 500 apart and start at the server's present time, so the frame 0.1 seconds
  // later falls well between them.
  r.answer<Packet_S2C_CrossServerPlunderWarGetServerTimer>(u32(player::serverNow()), u32(player::serverNow() + 500))
      .run(0.1);
  bench::frameAgainstQuads("a frame of the plunder battlefield with 100 fighters");
}
