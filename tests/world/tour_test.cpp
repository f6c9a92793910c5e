#include "protocol/requests/world.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/entries/area_maps.h"

namespace {

using namespace Protocol;

// What the buttons that lead to these windows have asked for beforehand.
void standAtHome(Robot& r, const std::string& window) {
  if (window == "CResDialog") {
    openResourceMap(player::ownArea());
    r.settle().answered();
  }
  GlobelValue::currWorldId = player::ownArea();
  GlobelValue::areaPage = GlobelValue::resourcePage = 1;
  Packet_C2S_WorldData().send();
  Packet_C2S_AreaGetMaxSeqNo::of(player::ownArea()).send();
  fetchResourcePage();
  r.answered();
}

}  // namespace

TOUR_WINDOWS("src/world", .prepare = standAtHome);
