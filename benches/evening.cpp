// From the start into the city, by the real clock and drawn, against the practice server.

#include <unistd.h>

#include <fstream>

#include "bench.h"
#include "config/loading.h"
#include "config/xml_config.h"
#include "host/server/practice_server.h"
#include "host/window/desktop.h"
#include "net/my_thread.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "support/paths.h"
#include "ui/kit/navigation.h"

namespace {

// What a newcomer is made to wait, however fast his phone is.
constexpr double kLogo = 36 * 0.083, kSplash = 2, kFades = 2 * kSceneFade, kRolePoll = 0.5;
constexpr double kSetWaits = kLogo + kSplash + kFades + kRolePoll;

// With the tables loaded, the bar runs to its end at a set pace. The login waits for that, unless the server's greeting
// came late enough to find the tables there.
bool waitsForTheBar() {
  return runningSceneIs("CCGameResLoading") && xml_load_status != kXmlNotLoaded && CCGameXmlConfig::loadSteps < 100;
}

double residentMegabytes() {
  size_t size = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> size >> resident;
  return resident * sysconf(_SC_PAGESIZE) / 1e6;
}

}  // namespace

BENCH(evening) {
  constexpr Size kScreen{1280, 720};
  setenv("SDL_AUDIODRIVER", "dummy", true);
  logs::setSink([](logs::Level, const std::string&) {});
  PracticeServer server(paths::build());
  server.order("quiet");
  server.directGame();
  Window window(kScreen, false);
  Desktop desktop(window, kScreen, paths::scratch(), paths::world());
  desktop.run(0.3);
  const double emptyWindow = residentMegabytes();

  double setWaits = kSetWaits;
  const auto stopwatch = Ref<Object>::adopt(new Object);
  scheduler().schedule(stopwatch, "bar", 0, [&](float seconds) { setWaits += waitsForTheBar() ? seconds : 0; });
  double withoutTables = 0;
  scheduler().schedule(stopwatch, "tables", 0, [&](float seconds) {
    if (MyThread::isSocketOk && xml_load_status == kXmlNotLoaded) withoutTables += seconds;
  });
  const double start = clocks::steady();
  desktop.startGame();
  const bool arrived = desktop.playUntil(Stage::City);
  const double seconds = arrived ? clocks::steady() - start : std::numeric_limits<double>::infinity();
  bench::value("start to city: the set waits", setWaits, "s");
  bench::value("start to city: beyond them", seconds - setWaits, "s", 2);
  bench::value("from the first connection until the tables are there", withoutTables, "s", 0.2);

  desktop.run(2);
  bench::value("memory in the city, above an empty window", residentMegabytes() - emptyWindow, "MB", 100);
}
