// The game in a window, against a practice server of its own or against others. `./play` builds and runs it, and tells
// the options.

#include "host/window/desktop.h"

#include <unistd.h>

#include <filesystem>

#include "engine/texture.h"
#include "host/server/practice_server.h"
#include "host/window/door_finder.h"
#include "net/login_trouble.h"
#include "platform/log.h"
#include "state/store/player.h"
#include "ui/kit/catalogue.h"

namespace {

// Empty strings and an empty `goal` mean that the option was not given. optionsIn() rewrites
// `goal`, `sample` and `veteran` after reading, so play() sees what follows from the whole command
// line, not just what was typed.
struct Options {
  Size size{1280, 720};
  std::optional<Stage> goal;
  bool sample = false, veteran = false, online = false, debug = false;
  bool mayBeUnseen = false;  // it ends by itself
  std::string shot, storage, window;
  std::string host;  // of a game server that is not the practice server's
  int port = 0;

  bool practises() const { return host.empty() && !online; }
};

// What the user sees. logInto() points it at a copy of the old stderr, so leave() still reaches
// the user once stderr is the log.
std::FILE* terminal = stderr;

// Leaves without the destructors of statics, which the game's detached workers may still use. The server follows.
[[noreturn]] void leave(int code, const std::string& reason = {}) {
  if (!reason.empty()) std::fprintf(terminal, "%s\n", reason.c_str());
  std::fflush(nullptr);
  _exit(code);
}

[[noreturn]] void refuse(const std::string& why) { leave(2, why + ". ./play --help tells the options."); }

bool readSize(const std::string& text, Options& options) {
  int width = 0, height = 0;
  char rest;
  // The %c catches leftovers: "1280x720" converts two fields, "1280x720p" three and is refused.
  // Five digits at most keep the numbers within an int.
  if (std::sscanf(text.c_str(), "%5dx%5d%c", &width, &height, &rest) != 2) return false;
  options.size = Size(width, height);
  return std::min(width, height) >= 1 && std::max(width, height) <= Texture::kLargestSide;
}

bool readServer(const std::string& text, Options& options) {
  constexpr int kHighestPort = 0xffff;
  char rest;
  // Without a colon rfind() gives npos, which the minimum turns into the end of the text. sscanf()
  // then finds nothing to convert and the value is refused.
  const size_t colon = std::min(text.rfind(':'), text.size());
  options.host = text.substr(0, colon);
  return !options.host.empty() && std::sscanf(text.c_str() + colon, ":%5d%c", &options.port, &rest) == 1 &&
         options.port >= 1 && options.port <= kHighestPort;
}

bool readGoal(const std::string& text, Options& options) {
  options.goal = stageNamed(text);
  options.sample = text == "sample";
  return options.goal || options.sample;
}

// False if there is no such option, or the value doesn't fit it.
bool readOption(const std::string& name, const std::string& value, Options& options) {
  // This stands before the test for an empty value because the option may come alone; the picture
  // is then shot.png in the working directory.
  if (name == "--shot") return options.shot = std::filesystem::absolute(value.empty() ? "shot.png" : value), true;
  if (value.empty()) {
    bool* flag = name == "--veteran"  ? &options.veteran
                 : name == "--online" ? &options.online
                 : name == "--debug"  ? &options.debug
                                      : nullptr;
    // An option that needs a value but has none, such as a bare `--size`, ends here with nullptr
    // and is refused. A flag with a value falls through to the last line and is refused there.
    return flag && (*flag = true);
  }
  if (name == "--open") return options.window = value, true;
  if (name == "--storage") return options.storage = std::filesystem::absolute(value), true;
  if (name == "--size") return readSize(value, options);
  if (name == "--server") return readServer(value, options);
  return name == "--until" && readGoal(value, options);
}

Options optionsIn(const std::vector<std::string>& words) {
  Options options;
  for (size_t i = 0; i < words.size();) {
    const std::string& name = words[i++];
    // The next word is a value unless it begins with two dashes, so `--shot --debug` is two
    // options and not a picture named --debug.
    const std::string value = i < words.size() && !words[i].starts_with("--") ? words[i++] : "";
    if (!readOption(name, value, options)) refuse("Not understood: " + name + " " + value);
  }
  // Checked before anything starts, so a missing folder doesn't come to light only when the
  // picture is written.
  const std::string folder = std::filesystem::path(options.shot).parent_path();
  if (!folder.empty() && !std::filesystem::is_directory(folder)) refuse("There is no folder " + folder);
  if (options.online && !options.host.empty()) refuse("--online and --server exclude each other");
  if (options.veteran && !options.practises()) refuse("Only the practice server has a veteran");

  const bool inCity = options.veteran || !options.window.empty();
  if (inCity && options.sample) refuse("The sample scene has no city");
  // This has to come before `goal` gets its default below: `--veteran` alone is later given the
  // city as its goal, yet it still needs a display.
  options.mayBeUnseen = options.goal || options.sample || !options.shot.empty();
  // Asking for a window also asks for a veteran, but only the practice server can provide one.
  options.veteran = inCity && options.practises();
  const bool picturesCity = !options.shot.empty() && !options.practises();
  if (!options.goal && !options.sample && (inCity || picturesCity)) options.goal = Stage::City;
  // A picture without a goal shows the sample scene: `--shot a.png` alone ends up here with
  // `sample` set. With `--online` added, the line above has already made the city the goal, and
  // `sample` stays false.
  options.sample |= !options.shot.empty() && !options.goal;
  return options;
}

bool hasDisplay() { return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY"); }

// Long enough for the screen to fill: the city's bars poll, and the troops of a battle march in.
double secondsToSettle(std::optional<Stage> goal) { return goal == Stage::Battle ? 4 : 0.7; }

// From here on stderr is the log, also for the server and the drivers.
void logInto(const std::string& path) {
  std::FILE* log = std::fopen(path.c_str(), "w");
  if (!log) return;
  // The copy must be made before dup2() below replaces stderr, or words for the user would go into
  // the log.
  terminal = fdopen(dup(STDERR_FILENO), "w");
  std::setvbuf(terminal, nullptr, _IONBF, 0);
  dup2(fileno(log), STDERR_FILENO);
  // Descriptor 2 keeps the file open by itself from here on.
  std::fclose(log);
  std::printf("The log is %s\n", path.c_str());
  std::fflush(stdout);
}

// Never returns null: an unknown name ends the program with the list of similar ones. A null door
// in play() therefore means that no window was asked for.
const Door* doorNamed(const std::string& name) {
  if (const Door* door = catalogue::find(name)) return door;
  std::string words = "No window is named " + name + ". The nearest are:";
  for (const std::string& near : doorsLike(name)) words += "\n  " + near;
  leave(2, words);
}

void play(const Options& options) {
  const Door* door = options.window.empty() ? nullptr : doorNamed(options.window);
  const bool shown = options.shot.empty() && hasDisplay();
  if (!shown && !options.mayBeUnseen) leave(1, "There is no display. Try --until city --shot city.png");
  // Has to be set before SDL opens its audio, which is when it reads the variable.
  if (!shown) setenv("SDL_AUDIODRIVER", "dummy", true);
  // The folder two levels above the executable: /out/programs/desktop gives /out.
  const std::string build = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path();
  const std::string storage = options.storage.empty() ? build + "/storage" : options.storage;
  std::filesystem::create_directories(storage);
  logInto(storage + "/play.log");
  onLoginTrouble = [](const std::string& line) { std::fprintf(terminal, "%s\n", line.c_str()); };

  std::optional<PracticeServer> server;
  // With `--server` the practice server runs too, and directs the game to the other host.
  if (!options.sample && !options.online) server.emplace(build);
  if (server) options.practises() ? server->directGame() : server->directGameTo(options.host, options.port);
  if (options.veteran) server->order("veterans");
  std::function<void(int, int)> pay;
  if (options.practises()) pay = [&](int gold, int what) { server->order(strf("pay %d %d", gold, what)); };
  Window window(options.size, shown);
  if (!window.opened()) leave(1, "No window could be opened.");
  window.paintsFrames = shown;
  Desktop desktop(window, options.size, storage, build + "/world", pay);
  if (options.debug) desktop.phone().answer("isDebugAble", "true");
  options.sample ? desktop.showSample() : desktop.startGame();
  if (options.veteran) PlayerStore::s_isTopWidgetShow = false;  // his icons would cover half of the city

  // Without a goal the game counts as arrived at once.
  const bool arrived = !options.goal || desktop.playUntil(*options.goal);
  if (arrived && options.goal == Stage::City) desktop.awaitAnswers();
  if (arrived && door) {
    if (!desktop.open(*door)) leave(1, options.window + " did not open.");
    desktop.awaitAnswers();
  }
  // The picture is taken even if the goal was not reached, so it shows where the game got stuck;
  // the failure is reported afterwards.
  if (!options.shot.empty()) {
    desktop.run(secondsToSettle(options.goal));
    if (!window.shoot(options.shot)) leave(1, "No picture was written to " + options.shot);
  }
  if (!arrived) leave(1, "The game did not get there.");
  if (shown) desktop.run(std::numeric_limits<double>::infinity());
  // leave() runs no destructors, so the server is stopped explicitly.
  if (server) server->stop();
  leave(0);
}

}  // namespace

int main(int argc, char** argv) try {
  play(optionsIn({argv + 1, argv + argc}));
} catch (const std::exception& error) {
  leave(1, error.what());
}
