// The game in a window, against a practice server of its own. `./play` builds and runs it.

#include "host/window/desktop.h"

#include <unistd.h>

#include <filesystem>

#include "engine/texture.h"
#include "host/server/practice_server.h"

namespace {

constexpr char kUsage[] = R"(usage: ./play [--size WxH] [--until SCREEN] [--shot FILE] [--storage FOLDER]

  --size     of the window; 1280x720 by default
  --until    plays by itself up to logo, login, city or battle, or shows the engine's sample scene (sample);
             the exit code says whether it got there
  --shot     writes a PNG of that screen (by default the sample) and ends; needs no display
  --storage  where the phone keeps its files; by default below build/

The mouse is a finger; with Ctrl held it pinches. Escape is the back key.
)";

struct Options {
  Size size{1280, 720};
  std::optional<Stage> goal;
  bool sample = false;
  std::string shot, storage;
};

std::optional<Size> sizeIn(const std::string& text) {
  int width = 0, height = 0;
  char rest;
  if (std::sscanf(text.c_str(), "%5dx%5d%c", &width, &height, &rest) != 2) return {};
  if (std::min(width, height) < 1 || std::max(width, height) > Texture::kLargestSide) return {};
  return Size{width, height};
}

std::optional<Options> optionsIn(const std::vector<std::string>& words) {
  Options options;
  if (words.size() % 2 != 0) return {};
  for (size_t i = 0; i < words.size(); i += 2) {
    const std::string &name = words[i], &value = words[i + 1];
    if (name == "--size" && sizeIn(value)) {
      options.size = *sizeIn(value);
    } else if (name == "--until" && (value == "sample" || stageNamed(value))) {
      options.goal = stageNamed(value);
      options.sample = !options.goal;
    } else if (name == "--shot") {
      options.shot = std::filesystem::absolute(value);
    } else if (name == "--storage") {
      options.storage = std::filesystem::absolute(value);
    } else {
      return {};
    }
  }
  options.sample |= !options.shot.empty() && !options.goal;
  return options;
}

bool hasDisplay() { return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY"); }

// Long enough for the screen to fill: the city's bars poll, and the troops of a battle march in.
double secondsToSettle(std::optional<Stage> goal) { return goal == Stage::Battle ? 4 : 0.7; }

// Leaves without the destructors of statics, which the game's detached workers may still use. The server follows.
[[noreturn]] void leave(int code, const std::string& reason = {}) {
  if (!reason.empty()) std::fprintf(stderr, "%s\n", reason.c_str());
  std::fflush(nullptr);
  _exit(code);
}

void play(const Options& options) {
  const bool shown = options.shot.empty() && hasDisplay();
  if (!shown && !options.goal && !options.sample) leave(1, "There is no display. Try --until city --shot city.png");
  if (!shown) setenv("SDL_AUDIODRIVER", "dummy", true);
  const std::string build = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path();

  std::optional<PracticeServer> server;
  if (!options.sample) server.emplace(build).directGame();
  Window window(options.size, shown);
  if (!window.opened()) leave(1, "No window could be opened.");
  Desktop desktop(window, options.size, options.storage.empty() ? build + "/storage" : options.storage,
                  build + "/world");
  options.sample ? desktop.showSample() : desktop.startGame();

  const bool arrived = !options.goal || desktop.playUntil(*options.goal);
  if (!options.shot.empty()) {
    desktop.run(secondsToSettle(options.goal));
    if (!window.shoot(options.shot)) leave(1, "No picture was written to " + options.shot);
  }
  if (!arrived) leave(1, "The game did not get there.");
  if (shown) desktop.run(std::numeric_limits<double>::infinity());
  if (server) server->stop();
  leave(0);
}

}  // namespace

int main(int argc, char** argv) try {
  const auto options = optionsIn({argv + 1, argv + argc});
  if (!options) leave(2, kUsage);
  play(*options);
} catch (const std::exception& error) {
  leave(1, error.what());
}
