/*
 * Joins the battle across servers, opens its scene, fills the field with one answer and times a
 * frame of it.
 */
#include "bench.h"
#include "frame.h"
#include "protocol/cross_server_battle.h"
#include "protocol/requests/cross_server.h"
#include "support/robot.h"

BENCH(cross_city_battle_frame) {
  Robot r;
  r.logIn();
  Protocol::Packet_C2S_CrossServerBattleAttend().send();
  r.answered().open("CSBattleEnterScene").settle().answered().run(1);

  Protocol::Packet_S2C_CrossServerBattleFieldCell full;
  // The 144 cells cover 12 by 12 places: i = 13 gives 1 and 1, i = 143 gives 11 and 11.
  for (u8 i = 0; i < 144; ++i) full.cells.push_back({1, u8(i / 12), u8(i % 12), u8(1 + i % 3), u16(1 + i)});
  r.answer(full).run(1);
  bench::frameAgainstQuads("a frame of the city battle across servers, an army on every tile");
}
