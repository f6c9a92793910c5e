// Breadth first through the game. A place is the moves that lead to it from the city; one process goes there, and a
// forked copy of it tries each move that no earlier place has offered. The copies write what they found into one file.
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "net/command_table.h"
#include "platform/java_tools.h"
#include "platform/threads.h"
#include "support/paths.h"
#include "ui/kit/catalogue.h"
#include "walk/moves.h"

extern "C" const char* __asan_default_options() { return "detect_leaks=0:handle_sigill=1:print_legend=0"; }

namespace walk {
namespace {

constexpr size_t kMostOfAKind = 24, kMostMovesAProcess = 16, kDeepest = 12;
constexpr unsigned kSecondsBeforeHung = 120;

struct Step {
  std::string key, said;
};

struct Place {
  std::vector<Step> way;
  std::vector<Step> moves;
};

// What a move has led to, by its place and its number there.
using MoveId = std::pair<size_t, size_t>;
struct Outcome {
  bool covered = false;
  std::vector<std::string> doors, faults;
  std::vector<std::pair<std::string, Step>> offers;  // each with its kind
};

class Diary {
 public:
  Diary() : file_(std::tmpfile()) { fcntl(fileno(file_), F_SETFL, O_APPEND); }
  Diary(const Diary&) = delete;
  ~Diary() { std::fclose(file_); }

  void write(MoveId id, std::string_view what, std::string a = "", std::string_view b = "", std::string_view c = "") {
    std::erase_if(a, [](u8 letter) { return letter < ' '; });
    const std::string line = strf("%zu\t%zu\t", id.first, id.second).append(what) + "\t" + a + "\t" + std::string(b) +
                             "\t" + std::string(c) + "\n";
    if (::write(fileno(file_), line.data(), line.size()) < 0) std::abort();
  }

  std::map<MoveId, Outcome> read() const {
    std::map<MoveId, Outcome> outcomes;
    std::ifstream lines(strf("/proc/self/fd/%d", fileno(file_)));
    for (std::array<std::string, 6> cell; std::getline(lines, cell[0], '\t');) {
      for (size_t i = 1; i < cell.size(); ++i) std::getline(lines, cell[i], i + 1 < cell.size() ? '\t' : '\n');
      Outcome& outcome = outcomes[{std::stoul(cell[0]), std::stoul(cell[1])}];
      if (cell[2] == "covered") outcome.covered = true;
      if (cell[2] == "door") outcome.doors.push_back(cell[3]);
      if (cell[2] == "fault") outcome.faults.push_back(cell[3]);
      if (cell[2] == "offer") outcome.offers.push_back({cell[3], {cell[4], cell[5]}});
    }
    return outcomes;
  }

 private:
  std::FILE* file_;
};

pid_t inACopy(const std::function<void()>& work) {
  std::fflush(nullptr);
  if (const pid_t child = fork()) return child;
  work();
  std::fflush(nullptr);
  _exit(0);
}

// An empty key stands still.
bool playByKey(Robot& r, const std::string& key, std::set<std::string>& seen) {
  if (key.empty()) return noteDoors(seen), true;
  for (const Move& move : movesOnStage()) {
    if (move.key == key) return play(r, move, seen);
  }
  return false;
}

void tryMove(Robot& r, const Step& move, MoveId id, Diary& diary) {
  alarm(kSecondsBeforeHung);
  r.serveWebInCopy();
  std::set<std::string> seen;
  const std::set<std::string> closedBefore = catalogue::missing();
  if (!playByKey(r, move.key, seen)) return diary.write(id, "covered");
  for (const std::string& door : seen) diary.write(id, "door", door);
  for (const std::string& error : r.takeErrors()) diary.write(id, "fault", "logged: " + error);
  for (const std::string& door : catalogue::missing()) {
    if (!closedBefore.contains(door)) diary.write(id, "fault", "closed door " + door);
  }
  for (u32 request : r.unanswered()) {
    diary.write(id, "fault", strf("no sample for %u %s", request, CCCmdS_2_CProcess::nameOf(request)));
  }
  for (const Move& next : movesOnStage()) diary.write(id, "offer", next.kind, next.key, next.said);
}

void visit(const Place& place, size_t number, Diary& diary) {
  Robot r({.window = {800, 480}});
  r.hush();
  r.enterCity().run(1);
  JavaTools::jniSetValue("WorldCityFirstPlay", 1);  // the war's walkthroughs would cover its buttons
  std::set<std::string> seen;
  const auto follow = [&](const Step& step) { return playByKey(r, step.key, seen); };
  const bool arrived = std::all_of(place.way.begin(), place.way.end(), follow);
  if (!place.way.empty()) r.takeErrors(), r.unanswered().clear();
  for (size_t i = 0; i < place.moves.size(); ++i) {
    if (!arrived) {
      diary.write({number, i}, "covered");
      continue;
    }
    while (threads::busy() > 0) std::this_thread::yield();
    int status = 0;
    waitpid(inACopy([&] { tryMove(r, place.moves[i], {number, i}, diary); }), &status, 0);
    const bool hung = WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM;
    if (status != 0) diary.write({number, i}, "fault", hung ? "it hangs" : "it crashes in " + place.moves[i].key);
  }
  paths::removeScratch();
  std::fflush(nullptr);
  _exit(0);
}

std::string told(const std::vector<Step>& way) {
  std::string text;
  for (const Step& step : way) text += (text.empty() ? "" : " > ") + step.said;
  return text;
}

class Walk {
 public:
  bool run() {
    std::vector<Place> places{{{}, {{"", "city"}}}};
    for (size_t depth = 0; depth <= kDeepest && !places.empty(); ++depth) {
      std::fprintf(stderr, "%zu taps deep: %zu places\n", depth, places.size());
      places = placesAfter(places, visitAll(places));
    }
    for (const auto& [door, way] : ways_) std::printf("%-44s %s\n", door.c_str(), way.c_str());
    checkList();
    for (const auto& [fault, way] : faults_)
      std::printf("FAULT %s%s%s\n", fault.c_str(), way.empty() ? "" : ": ", way.c_str());
    std::printf("%zu taps reach %zu of %zu windows; %zu faults\n", taps_, ways_.size(), catalogue::doors().size(),
                faults_.size());
    return faults_.empty();
  }

 private:
  std::map<MoveId, Outcome> visitAll(const std::vector<Place>& places) {
    Diary diary;
    std::map<pid_t, size_t> running;
    for (size_t next = 0; next < places.size() || !running.empty();) {
      for (; next < places.size() && running.size() < std::thread::hardware_concurrency(); ++next) {
        running[inACopy([&] { visit(places[next], next, diary); })] = next;
      }
      int status = 0;
      const auto ended = running.extract(wait(&status));
      if (ended && status != 0) faults_.emplace("it crashes on the way", told(places[ended.mapped()].way));
    }
    return diary.read();
  }

  std::vector<Place> placesAfter(const std::vector<Place>& places, const std::map<MoveId, Outcome>& outcomes) {
    for (const auto& [id, outcome] : outcomes) {
      const std::string& key = places[id.first].moves[id.second].key;
      if (outcome.covered && retried_.insert(key).second) taken_.erase(key);
    }
    std::vector<Place> next;
    for (const auto& [id, outcome] : outcomes) {
      taps_ += !outcome.covered;
      std::vector<Step> way = places[id.first].way;
      way.push_back(places[id.first].moves[id.second]);
      for (const std::string& door : outcome.doors) ways_.emplace(door, told(way));
      for (const std::string& fault : outcome.faults) faults_.emplace(fault, told(way));
      size_t offered = 0;
      for (const auto& [kind, move] : outcome.offers) {
        if (ofKind_[kind] == kMostOfAKind || !taken_.insert(move.key).second) continue;
        ++ofKind_[kind];
        if (offered++ % kMostMovesAProcess == 0) next.push_back({way, {}});
        next.back().moves.push_back(move);
      }
    }
    return next;
  }

  void checkList() {
    std::set<std::string> listed;
    std::ifstream lines(paths::source() + "tests/walk/no_button.txt");
    for (std::string line; std::getline(lines, line);) {
      if (!line.empty() && line[0] != '#') listed.insert(line.substr(0, line.find(' ')));
    }
    for (const std::string& name : listed) {
      if (!catalogue::find(name)) faults_.emplace("listed, but no window: " + name, "");
      if (ways_.contains(name)) faults_.emplace("listed, but reached: " + name, ways_[name]);
    }
    for (const Door* door : catalogue::doors()) {
      if (ways_.contains(door->name) || listed.contains(door->name)) continue;
      faults_.emplace(strf("never reached: %s (%s)", door->name, door->file), "");
    }
  }

  std::set<std::string> taken_, retried_;  // keys
  std::map<std::string, size_t> ofKind_;
  std::map<std::string, std::string> ways_, faults_;  // each with the first way that led to it
  size_t taps_ = 0;
};

}  // namespace
}  // namespace walk

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  paths::readSettings();
  return walk::Walk().run() ? 0 : 1;
}
