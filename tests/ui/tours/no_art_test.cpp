// The shipped library draws no stand-ins: a picture that is lost or not downloaded yet is simply missing.

#include "platform/settings.h"
#include "support/robot.h"
#include "ui/kit/kit.h"
#include "ui/old_kit/form.h"

namespace {

// They stay shut for a general, an army or a skill that is not known, or while no activity is open.
const std::set<std::string> kMayRefuse{
    "SendGiftLayer",     "CCDecomposeGeneralDialog", "GeneralSkillCardPanel",      "GeneralSkillUpgradePanel",
    "allActivityDialog", "WarFightOperationDialog",  "WarFightSingleArmyOperation"};

struct NoArt : testing::Test {
  explicit NoArt(bool world = true) : r({.standIns = false, .world = world}) {
    for (const char* mirror : {"resources.first_mirror", "resources.second_mirror"}) {
      settings::set(mirror, "http://127.0.0.1:1/");
    }
  }

  void clearStage() {
    if (director().ended()) director().start(nullptr);
    CCProgress::closeProgress();
    director().replaceAllScenes(make<Scene>());
    r.settle();
  }

  // The sanitizers are the judges.
  void openEveryWindow() {
    for (const Door* door : catalogue::doors()) {
      SCOPED_TRACE(door->name);
      clearStage();
      if (kMayRefuse.contains(door->name)) {
        openWindow(door->name, door->exampleOpening());
      } else {
        r.open(door->name);
      }
      r.settle().run(0.3, 0.1);
      if (!director().ended()) director().draw();
    }
  }

  Robot r;
};

struct NoArtNoTables : NoArt {
  NoArtNoTables() : NoArt(false) {}
};

TEST_F(NoArt, EveryWindowOpens) { openEveryWindow(); }
TEST_F(NoArtNoTables, EveryWindowOpens) { openEveryWindow(); }

TEST_F(NoArt, EachKindOfWindowCanBeLeft) {
  notice("download.texttext1");
  r.frame().tap("comfirm").frame();
  EXPECT_FALSE(r.find<FramedBox>());

  for (auto [window, wayOut] : {std::pair{"AntiIndulgeNoticeDialog", "comfirm"}, {"CCRetrievePasswordsDialog", "X"}}) {
    r.open(window).tap(wayOut).frame();
    EXPECT_FALSE(catalogue::isOpen(window)) << window;
  }

  r.open("PayChannel");
  for (Vec place : r.find<KitForm>()->buttonPlaces()) r.tapAt(place);
  EXPECT_FALSE(catalogue::isOpen("PayChannel"));
}

}  // namespace
