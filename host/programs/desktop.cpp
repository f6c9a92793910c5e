// The game in a window, against a practice server of its own. `./play` builds and runs it.

#include "host/window/desktop.h"

#include <unistd.h>

#include <filesystem>

#include "engine/texture.h"
#include "host/server/practice_server.h"
#include "host/window/door_finder.h"
#include "state/store/player.h"
#include "ui/kit/catalogue.h"

namespace {

constexpr char kUsage[] =
    R"(usage: ./play [--veteran] [--open WINDOW] [--size WxH] [--until SCREEN] [--shot [FILE]] [--storage FOLDER]

  --veteran  goes into the city with a lord who is past every gate, in place of a new player
  --open     puts the veteran in front of that window; a part of a name lists those that come near
  --size     of the window; 1280x720 by default
  --until    plays by itself up to logo, login, city or battle, or shows the engine's sample scene (sample);
             the exit code says whether it got there
  --shot     writes a PNG of that screen (by default the sample), as shot.png or FILE, and ends; needs no display
  --storage  where the phone keeps its files; by default below build/

The mouse is a finger; with Ctrl held it pinches. Escape is the back key, which in the city asks to quit.
)";

struct Options {
  Size size{1280, 720};
  std::optional<Stage> goal;
  bool sample = false, veteran = false;
  std::string shot, storage, window;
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
  for (size_t i = 0; i < words.size();) {
    const std::string& name = words[i++];
    const std::string value = i < words.size() && !words[i].starts_with("--") ? words[i++] : "";
    if (name == "--veteran" && value.empty()) {
      options.veteran = true;
    } else if (name == "--open" && !value.empty()) {
      options.window = value;
      options.veteran = true;
    } else if (name == "--size" && sizeIn(value)) {
      options.size = *sizeIn(value);
    } else if (name == "--until" && (value == "sample" || stageNamed(value))) {
      options.goal = stageNamed(value);
      options.sample = !options.goal;
    } else if (name == "--shot") {
      options.shot = std::filesystem::absolute(value.empty() ? "shot.png" : value);
    } else if (name == "--storage" && !value.empty()) {
      options.storage = std::filesystem::absolute(value);
    } else {
      return {};
    }
  }
  if (options.veteran && options.sample) return {};
  if (options.veteran && !options.goal) options.goal = Stage::City;
  options.sample |= !options.shot.empty() && !options.goal;
  return options;
}

bool hasDisplay() { return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY"); }

// Long enough for the screen to fill: the city's bars poll, and the troops of a battle march in.
double secondsToSettle(std::optional<Stage> goal) { return goal == Stage::Battle ? 4 : 0.7; }

std::FILE* terminal = stderr;

// From here on stderr is the log, also for the server and the drivers.
void logInto(const std::string& path) {
  std::FILE* log = std::fopen(path.c_str(), "w");
  if (!log) return;
  terminal = fdopen(dup(STDERR_FILENO), "w");
  dup2(fileno(log), STDERR_FILENO);
  std::fclose(log);
  std::printf("The log is %s\n", path.c_str());
  std::fflush(stdout);
}

// Leaves without the destructors of statics, which the game's detached workers may still use. The server follows.
[[noreturn]] void leave(int code, const std::string& reason = {}) {
  if (!reason.empty()) std::fprintf(terminal, "%s\n", reason.c_str());
  std::fflush(nullptr);
  _exit(code);
}

const Door* doorNamed(const std::string& name) {
  if (const Door* door = catalogue::find(name)) return door;
  std::string words = "No window is named " + name + ". The nearest are:";
  for (const std::string& near : doorsLike(name)) words += "\n  " + near;
  leave(2, words);
}

void play(const Options& options) {
  const Door* door = options.window.empty() ? nullptr : doorNamed(options.window);
  const bool shown = options.shot.empty() && hasDisplay();
  if (!shown && !options.goal && !options.sample) leave(1, "There is no display. Try --until city --shot city.png");
  if (!shown) setenv("SDL_AUDIODRIVER", "dummy", true);
  const std::string build = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path();
  const std::string storage = options.storage.empty() ? build + "/storage" : options.storage;
  std::filesystem::create_directories(storage);
  logInto(storage + "/play.log");

  std::optional<PracticeServer> server;
  if (!options.sample) server.emplace(build).directGame();
  if (options.veteran) server->order("veterans");
  Window window(options.size, shown);
  if (!window.opened()) leave(1, "No window could be opened.");
  Desktop desktop(window, options.size, storage, build + "/world",
                  [&](int gold) { server->order("pay " + std::to_string(gold)); });
  options.sample ? desktop.showSample() : desktop.startGame();
  if (options.veteran) PlayerStore::s_isTopWidgetShow = false;  // his icons would cover half of the city

  const bool arrived = !options.goal || desktop.playUntil(*options.goal);
  if (arrived && options.goal == Stage::City) desktop.awaitAnswers();
  if (arrived && door) {
    if (!desktop.open(*door)) leave(1, options.window + " did not open.");
    desktop.awaitAnswers();
  }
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
