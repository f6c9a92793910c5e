#include "host/server/sample.h"
#include "protocol/requests/sea.h"
#include "protocol/sea_trade.h"

namespace {
struct Fleet {
  u32 voyagesLeft = 8, homeAt = 0;
};
}  // namespace

FALLBACK(Packet_C2S_SeaTradeLoadSelfInfo) {
  const Fleet& fleet = reply.kept<Fleet>();
  Packet_S2C_SeaTradeLoadSelfInfo info;
  info.voyagesLeft = fleet.voyagesLeft;
  info.secondsAtSea = std::max(fleet.homeAt, reply.now()) - reply.now();
  reply(2976, info);
  reply(2968);
  reply(2970);
}

FALLBACK(Packet_C2S_SeaTradeStart) {
  Fleet& fleet = reply.kept<Fleet>();
  fleet = {std::max(fleet.voyagesLeft, 1u) - 1, reply.now() + 600};
  reply(2971, u8{0});
}

FALLBACK(Packet_C2S_ShipAutoRepair) {}
