#include "citywar/war_map/war_pieces.h"
#include "config/lookups/world_lookups.h"

namespace citywar {

namespace {

// What each plot does.
class WarFightPlotIntro : public ModalLayer {
 public:
  WarFightPlotIntro()
      : ModalLayer({.back = "UI/a/a200.png",
                    .title = "worldfight.label.text125",
                    .titleAt = Vec{400, 418},
                    .titleSize = 15,
                    .closeAt = {700, 420}}) {
    std::string text;
    for (XmlRecord plot : WorldLookups::getWorldMapPlots())
      text += (text.empty() ? "" : "\n\n") + plot.text("name") + ":" + plot.text("plotExplain");
    addScrollingText(this, {113, 60, 580, 340}, text);
  }
};

const Door kDoor = door<WarFightPlotIntro>("WarFightPlotIntro");

}  // namespace

}  // namespace citywar
