#include "host/server/sample.h"
#include "protocol/requests/mini_games.h"

namespace {
struct Hunts {
  u32 left = 3;
};
}  // namespace

FALLBACK(Packet_C2S_HuntingCountInfo) { reply(2819, reply.kept<Hunts>().left, 0u); }

FALLBACK(Packet_C2S_HuntingStart) {
  u32& left = reply.kept<Hunts>().left;
  if (left > 0) --left;
  reply.lord.character.silver += 3000;
  reply(2819, left, 0u);
  reply(2820, 3000u, 200u, 1u);
}
