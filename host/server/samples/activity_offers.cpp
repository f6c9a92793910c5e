// The one activity with offers that the server gives each player.

#include "config/lookups/activity_lookups.h"
#include "host/server/sample.h"
#include "protocol/activity_centre.h"
#include "protocol/requests/activities.h"

namespace {

constexpr u8 kActivity = 1;

struct Offers {
  std::map<u32, u32> drawn;
};

}  // namespace

SAMPLE(Packet_C2S_LoadPlayerActivityInfo) {
  Packet_S2C_LoadPlayerActivityInfo info;
  if (reply.lord.isVeteran) info.kind = kActivity;
  info.secondsLeft = 2 * 86400;
  for (const auto& [ident, count] : reply.kept<Offers>().drawn) info.rewardCounts.push_back({ident, count});
  reply(request, info);
}

SAMPLE(Packet_C2S_DrawActivityReward) {
  const XmlRecord offer = ActivityLookups::getBuiltInCfg(kActivity).children("Rank").byIdent(request.offerId);
  reply.pay(offer.integer("costType"), offer.integer("rank"));
  reply.grant(offer);
  ++reply.kept<Offers>().drawn[request.offerId];
  reply(request, request.offerId);
}
