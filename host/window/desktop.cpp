#include "host/window/desktop.h"

#include "app/entry.h"
#include "engine/director.h"
#include "engine/files.h"
#include "host/phone/outside.h"
#include "host/stand_ins/stand_ins.h"
#include "host/window/sample_scene.h"
#include "net/my_thread.h"
#include "net/receive_queue.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "state/store/device.h"
#include "ui/dialog/tabs.h"
#include "ui/kit/kit.h"

// packageFolder_ is declared before phone_ and so is filled first; phone_ must get the member, as
// the parameter has been moved from by then.
Desktop::Desktop(Window& window, Size size, const std::string& storageFolder, std::string packageFolder,
                 std::function<void(int gold, int what)> pay)
    : window_(window), size_(size), packageFolder_(std::move(packageFolder)), phone_(storageFolder, packageFolder_) {
  standIns::install();
  files::setStandIns(true);
  showWhatLeavesTheGame(phone_, std::move(pay));
  // The sample world changes without a new version number, so the stored copies of its tables are never trusted.
  phone_.answer("isNeedCheck", "");
}

void Desktop::startGame() { app::start(size_, packageFolder_); }

void Desktop::showSample() {
  files::setPackageRoot(packageFolder_);
  director().setWinSize(size_);
  director().start(nullptr);
  DeviceStore::scaleX = size_.width / kDesignSize.width;
  DeviceStore::scaleY = size_.height / kDesignSize.height;
  director().replaceScene(makeSampleScene());
}

bool Desktop::playUntil(Stage goal) {
  constexpr int kPatienceInFrames = 3600;  // a minute, and more where frames take long
  Player player;
  for (int frame = 0; frame < kPatienceInFrames && !window_.closed(); ++frame) {
    // Asks the player before each frame, so a goal already reached costs none.
    if (player.advance(goal)) return true;
    window_.runFrame();
  }
  if (!player.told.empty()) logInfo("The player was last told: %s", player.told.back().c_str());
  return false;
}

bool Desktop::open(const Door& door) {
  const int menuId = menuIdOfWindow(door.name);
  // A menu id of 0 means that the name belongs to no tab, and the door opens as a window of its
  // own.
  return menuId ? openTab(menuId, door.exampleOpening()) : openWindow(door.name, door.exampleOpening());
}

void Desktop::awaitAnswers() {
  constexpr int kQuietFrames = 15, kMostFrames = 1800;
  for (int frame = 0, quiet = 0; quiet < kQuietFrames && frame < kMostFrames && !window_.closed(); ++frame) {
    // Data waiting to be read or a change of scene starts the count again, so only 15 quiet frames
    // in a row end the wait. After 1800 frames it ends regardless.
    quiet = MyThread::s_readBuffBank.size() > 0 || director().switching() ? 0 : quiet + 1;
    window_.runFrame();
  }
}

void Desktop::run(double seconds) {
  for (const double end = clocks::steady() + seconds; !window_.closed() && clocks::steady() < end;) window_.runFrame();
}
