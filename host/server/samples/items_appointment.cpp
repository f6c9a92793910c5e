// The older merchant appointment, whose request the newer draws share.

#include "host/server/sample.h"
#include "protocol/requests/generals.h"

FALLBACK(Packet_C2S_AppointItem) {
  constexpr u32 kItemReward = 6, kPlainHorse = 301;
  Packet_S2C_AppointItem_Result drawn;
  drawn.items.push_back({kItemReward, reply.give(kPlainHorse).dbId, 1, 0});
  reply(2233, drawn);
}
