#include "protocol/requests/tasks.h"
#include "support/window_tour.h"

// The HUD asks for the seven days before it opens their window.
static void loadEvent(Robot& r, const std::string& window) {
  if (window != "CDrawSevenRewardDialog") return;
  Protocol::Packet_C2S_DrawSevenTaskInfo().send();
  r.answered();
}

TOUR_WINDOWS("src/daily", .prepare = loadEvent, .except = "hub/|target_button/");
