// The two small windows beside the eight-matrix board.

#include "activity/eight_matrix/matrix_rewards.h"
#include "config/lookups/activity_lookups.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace activity {
namespace {

constexpr Colour kPale{255, 255, 176};

}  // namespace

class EightMatrixNote : public ModalLayer {
 protected:
  explicit EightMatrixNote(const char* title)
      : ModalLayer({.back = "UI/a/a1329.png", .at = {380, 240}, .close = "c521"}) {
    const Rect area = background->boundingBox();
    closeButton->setPosition({area.right() - 35, area.top() - 20});
    label(this, ActivityLookups::getActivitiesText(title), {area.centre().x, area.top() - 20}, 20, kPale);
  }
};

// The rules of the draw.
class CCEightMatrixIntroDialog : public EightMatrixNote {
 public:
  CCEightMatrixIntroDialog() : EightMatrixNote("activities.eightMatrix.rule.title0") {
    for (int line = 0; line < 6; ++line) {
      label(background, ActivityLookups::getActivitiesText(strf("activities.eightMatrix.rule.lable%d", line)),
            {60, 320 - 30 * line}, 16, kPale, kLeft);
    }
  }
};

// All that the board can give.
class CCEightMatrixReWardDialog : public EightMatrixNote {
 public:
  CCEightMatrixReWardDialog() : EightMatrixNote("activities.eightMatrix.gift.title") {
    Node* content =
        ScrollViewControl::scrollLayerCreate(background, {530, 310}, {530, 350}, {40, 45}, ScrollView::kVertical);
    for (int i = 0; const RewardData& reward : summedRewards(EightMatrixRewards::all_rewards)) {
      content->add(countedIcon(lookedUp(reward), 65, 14), {i % 6 * 80 + 55, 280 - i / 6 * 80});
      ++i;
    }
  }
};

static const Door kRules = door<CCEightMatrixIntroDialog>("CCEightMatrixIntroDialog");
static const Door kRewards = door<CCEightMatrixReWardDialog>("CCEightMatrixReWardDialog");

}  // namespace activity
