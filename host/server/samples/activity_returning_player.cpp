// The rewards of a player who has come back.

#include "config/lookups/activity_lookups.h"
#include "host/server/samples/deeds.h"
#include "host/server/samples/seasons.h"
#include "protocol/activity_centre.h"
#include "protocol/requests/activities.h"

namespace {

struct Return {
  std::vector<u32> drawnDays{1};
  std::vector<BackEvent> goals{{1, 2}, {2, 1}, {3}};  // as they stood before today
};

void tellGoals(Reply& reply) {
  Packet_S2C_BackActivityEventInfo info;
  info.endTime = reply.now() + 5 * 86400;
  info.events = reply.kept<Return>().goals;
  for (BackEvent& goal : info.events) {
    constexpr Deed kAskedFor[] = {Deed::Battle, Deed::Levy, Deed::Forging};
    goal.progress += reply.kept<Deeds>().done[kAskedFor[goal.eventId - 1]];
  }
  reply(info);
}

}  // namespace

IN_SEASON(kGifts) { tellGoals(reply); }

SAMPLE(Packet_C2S_BackActivityInfo) {
  Packet_S2C_BackActivityDaysInfo days;
  days.level = reply.lord.cityLevel();
  days.reachedDay = 2;
  days.drawnDays = reply.kept<Return>().drawnDays;
  reply(days);
  tellGoals(reply);
}

SAMPLE(Packet_C2S_BackActivityDrawDaysReward) {
  reply.kept<Return>().drawnDays.push_back(request.days);
  reply.grant(ActivityLookups::getBackActivityCheckinInfoByDays(request.days));
  reply.answer<Packet_S2C_BackActivityDrawDaysReward>(request.days);
}

SAMPLE(Packet_C2S_BackActivityDrawEventReward) {
  for (BackEvent& goal : reply.kept<Return>().goals) goal.drawn |= goal.eventId == request.ident;
  reply.grant(ActivityLookups::getBackActivityItemsInfoById(request.ident));
  reply.answer<Packet_S2C_BackActivityDrawEventReward>(request.ident);
}
