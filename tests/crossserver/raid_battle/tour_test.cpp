#include "crossserver/raid/raid_messages.h"
#include "support/window_tour.h"

using namespace crossserver;

static void leadTeam(Robot& r, const std::string&) {
  raidState().reset();
  raidState().m_raidId = 1;
  CBMsg::creatTeamReq(0);
  CBMsg::dropReq(0);
  r.answered();
}

TOUR_WINDOWS("src/crossserver/raid_battle", .prepare = leadTeam);
