#include "protocol/daily_rewards.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace daily {
namespace {

enum Shortcut { kActiveness, kRankings, kAchievements, kMail, kActivities };
constexpr int kShownFromLevel[] = {1, 21, 1, 1, 22, 1000};
constexpr int kAchievementsTab = 28, kRankingsTab = 30, kActivitiesTab = 31, kMailTab = 32;
constexpr int kRecordsTag = 24, kMailTag = 25;

// The panel of shortcuts to activeness, rankings, achievements, mail and activities.
class CCCheckInDialog : public ModalLayer {
 public:
  CCCheckInDialog()
      : ModalLayer({.back = "UI/a/a136.png",
                    .title = "maincity.checkin.title",
                    .titleAt = Vec{400, 439},
                    .closeAt = {749, 449}}) {
    for (int i = 0, placed = 0; i < int(std::size(kShownFromLevel)); ++i) {
      if (player::cityLevel() < kShownFromLevel[i]) continue;
      addShortcut(i, {200 * (placed % 3 + 1), 300 - 150 * (placed / 3)});
      ++placed;
    }
  }

  void menuCallback(Object* sender) {
    switch (static_cast<Node*>(sender)->tag()) {
      case kActiveness:
        openWindow("CCDailyActiveLayer"_door);
        removeFromParent();
        break;
      case kRankings: openTab(kRankingsTab, {.tag = kRecordsTag}); break;
      case kAchievements: openTab(kAchievementsTab, {.tag = kRecordsTag}); break;
      case kMail:
        GlobelValue::isHasNewMail = false;
        openTab(kMailTab, {.tag = kMailTag});
        break;
      case kActivities: openTab(kActivitiesTab, {.tag = kRecordsTag}); break;
    }
  }

 private:
  void addShortcut(int index, Vec at) {
    MenuItem* item =
        button(menu, {.looks = "c55", .at = at, .tag = index, .z = index + 3}, {this, &CCCheckInDialog::menuCallback});
    const Vec middle = item->contentSize().centre();
    if (index == kMail || index == kActiveness) {
      playForever(item, {"yj_%02d.png", 13, 0.9f}, middle + Vec{2, 0})
          ->showWhile({this, [index] {
                         return index == kMail ? GlobelValue::isHasNewMail : GlobelValue::vitalityInfo.canCheckIn == 1;
                       }});
    }
    picture(item, strf("d6%02d.png", index + 18), middle)->setScale(0.8f);
    label(item, gameText(strf("maincity.checkin.text%d", index)), middle - Vec{0, 25}, 20, kPaleYellow);
  }
};

const Door kDoor = door<CCCheckInDialog>("CCCheckInDialog");

}  // namespace
}  // namespace daily
