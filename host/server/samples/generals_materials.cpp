// Sweeping an elite campaign for its material.

#include "host/server/sample.h"
#include "host/server/samples/army_office.h"
#include "protocol/requests/campaign.h"

namespace {

constexpr int kMerit = 3;
constexpr u32 kMeritOfASweep = 400, kObsidian = 20, kObsidianOfASweep = 4;

}  // namespace

FALLBACK(Packet_C2S_EliteInstanceAutoAttack) {
  auto& orders = reply.lord.character.orders;
  orders -= std::min<i64>(orders, request.sweeps);
  reply.lord.gain(kMerit, i64{kMeritOfASweep} * request.sweeps);
  auto& stock = reply.kept<OfficeStock>();
  stock.counts[kObsidian] += kObsidianOfASweep * request.sweeps;
  stock.tell(reply);
  reply(3253, request.layerId, kMeritOfASweep * request.sweeps, request.sweeps);
}
