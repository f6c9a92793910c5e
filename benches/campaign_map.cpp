/*
 * Times a frame of a campaign map that pans without end. A made-up map of 40 stages replaces
 * campaign 1, and the practice lord has passed enough of them to meet every premise.
 */
#include <numeric>

#include "bench.h"
#include "config/entity_manager.h"
#include "config/table_files.h"
#include "frame.h"
#include "host/server/lord.h"
#include "support/robot.h"
#include "support/tables.h"
#include "ui/kit/kit.h"
#include "ui/kit/map_layer.h"

namespace {

constexpr int kCampaign = 1, kStages = 40;

// Every stage shows, and every fifth has its two auras.
std::string mapOfStages() {
  std::string xml = R"(<Map ident="1" background="Map/campaign1.jpg">)";
  for (int i = 1; i <= kStages; ++i) {
    // Eight stages stand in a row, 100 apart, and the rows are 90 apart: stage 9 starts the second
    // row at 120, 170. Each stage has the one before it as its premise.
    xml += strf(R"(<Object ident="%d" type="%d" x="%d" y="%d" premiseObjectId="%d" troops="%d"/>)", i, 1 + i % 3,
                120 + (i - 1) % 8 * 100, 80 + (i - 1) / 8 * 90, i - 1, i);
    xml += strf(R"(<Troop ident="%d" fastAttack="%d" masterSkill="%d"/>)", i, i % 5 == 0, i % 5 == 0);
  }
  return xml + "</Map>";
}

}  // namespace

BENCH(campaign_map_frame) {
  Robot r;
  r.logIn([](practice::Lord& lord) {
    // Stages 1 to 39 count as passed, which also meets the premise of stage 40.
    lord.passed[kCampaign].resize(kStages - 1);
    std::iota(lord.passed[kCampaign].begin(), lord.passed[kCampaign].end(), 1);
  });
  CCGameEntityManager::gameEntityManager->campaignMaps[kCampaign] =
      GameCampaginMapInfo(tables::put(XML_NAME::FirstCampaignMap, mapOfStages()));
  r.open("CCGameCampainSence", {.p = jsonOf({{"campaignId", kCampaign}, {"type", 1}})}).settle().answered().run(3);

  auto* map = r.find<MapLayer>();
  map->setScale(map->minScale());
  // Taken after the scaling, because the bounding box depends on the scale. On a map larger than
  // the screen this is a negative offset that brings the opposite corner into view.
  const Vec far = winSize().corner() - map->boundingBox().size().corner();
  map->runAction(act::forever(act::sequence({act::moveTo(1, far), act::moveTo(1, {})})));
  bench::frameAgainstQuads("a frame of a campaign map of 40 stages, panning");
}
