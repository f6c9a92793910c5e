/*
 * Lists the nine rule texts of the wish lantern one below the other in a modal window.
 */
#include "config/lookups/activity_lookups.h"
#include "config/lookups/master_lookups.h"
#include "ui/kit/kit.h"

namespace activity {

// How the wish lantern works.
class WishLanterCommand : public ModalLayer {
 public:
  WishLanterCommand() : ModalLayer({.back = "UI/a/a1340.png", .close = "c519", .closeInset = 20}) {
    constexpr float kSize = 16;
    label(background, MasterLookups::getNobilityText("nobility.btn.explain"),
          {background->width() / 2, background->height() - 15}, kSize);
    // The height of a single line turns a block's height into a number of lines. If a line is 16
    // high, a block of 48 counts as three and moves the next rule down by 60, from 350 to 290.
    const float oneLine = measureText("1", kSize).height;
    float y = 350;
    for (int rule = 1; rule <= 9; ++rule) {
      const Label* block =
          textBlock(background, ActivityLookups::getActivitiesText(strf("activities.explain.latern%d", rule)), {30, y},
                    kSize, {255, 253, 212}, {480, 0, Align::Left}, kTopLeft);
      y -= 20 * std::round(block->height() / oneLine);
    }
  }
};

static const Door kDoor = door<WishLanterCommand>("WishLanterCommand");

}  // namespace activity
