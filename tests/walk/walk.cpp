// Breadth first through the game. A place is the moves that lead to it from where a player begins; one process goes
// there, and a forked copy of it tries each move that no earlier place has offered. The copies write what they found
// into one file.
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "host/player/sight.h"
#include "host/server/practice_server.h"
#include "host/server/samples/seasons.h"
#include "net/command_table.h"
#include "net/web/transfer.h"
#include "platform/java_tools.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "support/paths.h"
#include "ui/kit/kit.h"
#include "walk/moves.h"

extern "C" const char* __asan_default_options() { return "detect_leaks=0:handle_sigill=1:print_legend=0"; }

namespace walk {
namespace {

constexpr size_t kMostOfAKind = 8, kMostRepeats = 3, kMostVainTaps = 3, kMostMovesOfABook = 4;
constexpr size_t kMostMovesAProcess = 16, kDeepest = 30;
constexpr unsigned kSecondsBeforeHung = 120;

constexpr std::string_view kThen = " > ";  // between two taps, where ways are told

struct Step {
  std::string key, said;
};

// The veteran begins in his city. On the phone the app has just been opened, and nobody is logged in.
enum Start { kCity, kPhone, kStarts };
constexpr const char* kStartNames[kStarts] = {"city", "phone"};

struct Place {
  Start start;
  std::vector<Step> way;
  std::vector<Step> moves;
};

// What a move has led to, by its place and its number there.
using MoveId = std::pair<size_t, size_t>;
struct Outcome {
  bool covered = false, dead = false, rests = false, refused = false;
  std::string button, toast;
  std::vector<std::string> doors, faults;
  struct Offer {
    std::string kind;
    Step move;
    bool isOfRow;  // the row of a list that was tapped has made it
  };
  std::vector<Offer> offers;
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
      if (cell[2] == "alive" || cell[2] == "at rest" || cell[2] == "dead") outcome.button = cell[3];
      if (cell[2] == "at rest" || cell[2] == "dead") outcome.dead = true;
      if (cell[2] == "at rest") outcome.rests = true;
      if (cell[2] == "refused") outcome.refused = true;
      if (cell[2] == "toast") outcome.toast += " \"" + cell[3] + '"';
      if (cell[2] == "door") outcome.doors.push_back(cell[3]);
      if (cell[2] == "fault") outcome.faults.push_back(cell[3]);
      if (cell[2] == "offer") outcome.offers.push_back({cell[3], {cell[4], cell[5]}, false});
      if (cell[2] == "offer of row") outcome.offers.push_back({cell[3], {cell[4], cell[5]}, true});
    }
    return outcomes;
  }

 private:
  std::FILE* file_;
};

pid_t inACopy(const std::function<void()>& work) {
  std::fflush(nullptr);
  if (const pid_t child = fork()) return child;
  paths::copyScratch();
  work();
  paths::removeScratch();
  std::fflush(nullptr);
  _exit(0);
}

// As many processes work at a time as there are cores, whoever has started them.
class Turns {
 public:
  Turns() {
    if (pipe(ends_) != 0) std::abort();
    for (unsigned core = 0; core < std::thread::hardware_concurrency(); ++core) end();
  }
  void begin() {
    char turn;
    if (read(ends_[0], &turn, 1) != 1) std::abort();
  }
  void end() {
    if (write(ends_[1], "", 1) != 1) std::abort();
  }

 private:
  int ends_[2];
};

// A step's key is that of a move, or one of these: stand still, open a window by name, tap what says so.
constexpr std::string_view kStandStill, kOpen = "open ", kTap = "tap ";

bool playByKey(Robot& r, const std::string& key, std::set<std::string>& seen) {
  if (key.starts_with(kOpen)) r.open(key.substr(kOpen.size())), standStill(r);
  if (key == kStandStill || key.starts_with(kOpen)) return noteDoors(seen), true;
  Vec at;
  if (std::sscanf(key.c_str(), "tap (at %f,%f)", &at.x, &at.y) == 2) {
    return r.tapAt(at), standStill(r), noteDoors(seen), true;
  }
  for (const Move& move : movesOnStage()) {
    if (move.key == key || std::string(kTap) + move.said == key) return play(r, move, seen);
  }
  return false;
}

// How the game would look if it were left alone for as long as a tap takes.
size_t lookIfLeftAlone(Robot& r) {
  int ends[2];
  size_t look = 0;
  if (pipe(ends) != 0) std::abort();
  const pid_t copy = inACopy([&] {
    standStill(r);
    look = lookOf(r);
    if (write(ends[1], &look, sizeof look) < 0) std::abort();
  });
  close(ends[1]);
  waitpid(copy, nullptr, 0);
  if (read(ends[0], &look, sizeof look) < 0) std::abort();
  close(ends[0]);
  return look;
}

// `still` is how the game looks if it is left alone, 0 if that does not matter.
void tryMove(Robot& r, const Step& move, size_t still, MoveId id, Diary& diary) {
  std::set<std::string> seen;
  const std::set<std::string> closedBefore = catalogue::missing();
  const std::vector<Move> moves = movesOnStage();
  const auto tapped = std::find_if(moves.begin(), moves.end(), [&](const Move& each) { return each.key == move.key; });
  const bool tappedRow = tapped != moves.end() && tapped->isInList();
  std::vector<Weak<Node>> before;
  if (tappedRow) std::ranges::copy(sight::everyNode(), std::back_inserter(before));
  const bool mayRest = tapped != moves.end() && tapped->mayRest();
  const bool isButton = tapped != moves.end() && tapped->way == Move::Button;
  if (!isButton) still = 0;
  if (still != 0 && prepare(r, *tapped)) still = lookIfLeftAlone(r);
  if (!playByKey(r, move.key, seen)) return diary.write(id, "covered");
  if (still != 0) diary.write(id, still != lookOf(r) ? "alive" : mayRest ? "at rest" : "dead", tapped->button);
  for (const std::string& toast : r.toasts()) diary.write(id, "toast", toast);
  for (const std::string& door : seen) diary.write(id, "door", door);
  for (const std::string& error : r.takeErrors()) diary.write(id, "fault", "logged: " + error);
  for (const std::string& door : catalogue::missing()) {
    if (!closedBefore.contains(door)) diary.write(id, "fault", "closed door " + door);
  }
  if (r.loggedIn()) {
    for (u32 request : r.unanswered()) {
      diary.write(id, "fault", strf("no sample for %u %s", request, CCCmdS_2_CProcess::nameOf(request)));
    }
  } else if (runningSceneIs(kCityScene)) {
    return;  // and from there on it is the other walk
  }
  const auto wasThere = [&](const Node* node) {
    return std::any_of(before.begin(), before.end(), [&](const Weak<Node>& old) { return old.get() == node; });
  };
  const std::vector<Move> offers = movesOnStage();
  const bool isSameStage = std::equal(moves.begin(), moves.end(), offers.begin(), offers.end(),
                                      [](const Move& a, const Move& b) { return a.key == b.key; });
  if (isSameStage && !tappedRow && isButton) diary.write(id, "refused");
  for (const Move& next : offers) {
    const bool isOfRow = tappedRow && next.node && !next.isInList() && !wasThere(next.node);
    diary.write(id, isOfRow ? "offer of row" : "offer", next.kind, next.key, next.said);
  }
}

bool follow(Robot& r, const std::vector<Step>& way) {
  std::set<std::string> seen;
  return std::all_of(way.begin(), way.end(), [&](const Step& step) { return playByKey(r, step.key, seen); });
}

// The account has the name and the password that the walk types into every field.
void signUp(PracticeServer& server) {
  const std::string host = settings::text("web.accountHost"), entry = kEntry;
  web::perform({.url = host + "/mobileapi/getSmsCode/?mobile=" + entry});
  web::perform({.url = host + "/mobileapi/register",
                .verb = web::Verb::post,
                .body = "username=" + entry + "&password=" + entry + "&mobilecode=" + server.order("code " + entry)});
}

// A copy lacks the threads of the link, so the app is opened anew for each move.
void tryOnPhone(const Place& place, const Step& move, MoveId id, Diary& diary) {
  PracticeServer server(paths::build());
  server.order("offer-update");
  server.order("quiet");
  server.directGame();
  signUp(server);
  Robot r({.window = {800, 480}, .world = false, .scene = false});
  r.hush();
  r.offline().launch();
  std::set<std::string> seen;
  (void)r.until([&] { return noteDoors(seen), !movesOnStage().empty(); });
  for (const std::string& door : seen) diary.write(id, "door", door);
  if (!follow(r, place.way)) return diary.write(id, "covered");
  tryMove(r, move, 0, id, diary);
  paths::removeScratch();
  std::fflush(nullptr);
  _exit(0);
}

// Tries the moves of many places. The taps that several ways share are made once, and copies go on from there.
class Expedition {
 public:
  explicit Expedition(const std::vector<Place>& places) : places_(places) {}

  std::map<MoveId, Outcome> run() {
    std::vector<size_t> inCity;
    for (size_t number = 0; number < places_.size(); ++number) {
      if (places_[number].start == kCity) {
        inCity.push_back(number);
      } else {
        send(number, [&] { tryMoves(nullptr, number), turns_.end(); });
      }
    }
    if (!inCity.empty()) {
      send(inCity.front(), [&] {
        Robot r({.window = {800, 480}});
        r.hush();
        r.logIn([](Lord& lord) { lord.kept<Seasons>() = {}; }).enterCity().run(1);
        JavaTools::jniSetValue("WorldCityFirstPlay", 1);  // the war's walkthroughs would cover its buttons
        goOn(r, inCity, 0);
        std::fflush(nullptr);
        paths::removeScratch();
        _exit(0);
      });
    }
    awaitCopies(0);
    return diary_.read();
  }

 private:
  static constexpr size_t kMostCopies = 3;  // of one process, each of which may have as many

  // The copy has a turn, which it ends itself.
  void send(size_t number, const std::function<void()>& work) {
    awaitCopies(kMostCopies - 1);
    turns_.begin();
    while (threads::busy() > 0) std::this_thread::yield();
    copies_[inACopy([&] { copies_.clear(), work(); })] = number;
  }

  void awaitCopies(size_t most) {
    while (copies_.size() > most) {
      int status = 0;
      const auto ended = copies_.extract(wait(&status));
      if (!ended || status == 0) continue;
      turns_.end();
      diary_.write({ended.mapped(), 0}, "fault", "it crashes on the way");
    }
  }

  // The first taps of the ways to these places have been made.
  void goOn(Robot& r, const std::vector<size_t>& numbers, size_t taps) {
    turns_.end();
    std::map<std::string, std::vector<size_t>> byNextTap;
    for (size_t number : numbers) {
      const std::vector<Step>& way = places_[number].way;
      if (way.size() > taps) {
        byNextTap[way[taps].key].push_back(number);
      } else {
        send(number, [&] { tryMoves(&r, number), turns_.end(); });
      }
    }
    for (const auto& next : byNextTap) {
      send(next.second.front(), [&] { tapAndGoOn(r, next.first, next.second, taps); });
    }
    awaitCopies(0);
  }

  void tapAndGoOn(Robot& r, const std::string& key, const std::vector<size_t>& numbers, size_t taps) {
    std::set<std::string> seen;
    alarm(kSecondsBeforeHung);
    r.serveWebInCopy();
    const bool arrived = playByKey(r, key, seen);
    alarm(0);
    for (const std::string& door : seen) diary_.write({numbers.front(), 0}, "door", door);
    if (arrived) return goOn(r, numbers, taps + 1);
    for (size_t number : numbers) {
      for (size_t i = 0; i < places_[number].moves.size(); ++i) diary_.write({number, i}, "covered");
    }
    turns_.end();
  }

  // Without a robot the moves are made on a phone.
  void tryMoves(Robot* r, size_t number) {
    const Place& place = places_[number];
    if (r && !place.way.empty()) r->takeErrors(), r->unanswered().clear();
    const size_t still = r ? lookIfLeftAlone(*r) : 0;
    for (size_t i = 0; i < place.moves.size(); ++i) {
      const MoveId id{number, i};
      int status = 0;
      const pid_t copy = inACopy([&] {
        alarm(kSecondsBeforeHung);
        if (!r) return tryOnPhone(place, place.moves[i], id, diary_);
        r->serveWebInCopy();
        tryMove(*r, place.moves[i], still, id, diary_);
      });
      waitpid(copy, &status, 0);
      const bool hung = WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM;
      if (status != 0) diary_.write(id, "fault", hung ? "it hangs" : "it crashes in " + place.moves[i].key);
    }
  }

  const std::vector<Place>& places_;
  Diary diary_;
  Turns turns_;
  std::map<pid_t, size_t> copies_;  // with the number of a place that each leads to
};

std::string told(const std::vector<Step>& way) {
  std::string text;
  for (const Step& step : way) text.append(text.empty() ? "" : kThen).append(step.said);
  return text;
}

// "city > 活动中心", as it is printed, or a window's name with or without taps behind it.
Place placeAt(std::string way) {
  Place place{kCity, {}, {}};
  for (size_t end = 0; end != way.npos; way.erase(0, end + kThen.size())) {
    end = way.find(kThen);
    const std::string word = way.substr(0, end);
    const auto start = std::find(kStartNames, kStartNames + kStarts, word);
    if (place.way.empty() && start != kStartNames + kStarts) {
      place.start = Start(start - kStartNames);
      place.way.push_back({std::string(kStandStill), word});
    } else {
      place.way.push_back({std::string(place.way.empty() ? kOpen : kTap) + word, word});
    }
    if (end == way.npos) break;
  }
  place.moves = {place.way.back()};
  place.way.pop_back();
  return place;
}

// Without the comments.
std::vector<std::string> linesOf(const std::string& file) {
  std::vector<std::string> all;
  std::ifstream lines(paths::source() + "tests/walk/" + file);
  for (std::string line; std::getline(lines, line);) {
    if (!line.empty() && line[0] != '#') all.push_back(line);
  }
  return all;
}

class Walk {
 public:
  // From each start, or from the given places, without what the city offers anyway.
  bool run(const std::vector<std::string>& from) {
    std::vector<Place> places;
    for (const char* start : kStartNames) places.push_back(placeAt(start));
    if (!from.empty()) {
      placesAfter(places, Expedition(places).run());
      places.clear();
      tellsAll_ = true;
    }
    const std::vector<std::string> given = from.empty() ? linesOf("ways.txt") : from;
    std::transform(given.begin(), given.end(), std::back_inserter(places), placeAt);
    for (size_t depth = 0; depth <= kDeepest && !places.empty(); ++depth) {
      std::fprintf(stderr, "%zu taps deep: %zu places\n", depth, places.size());
      places = placesAfter(places, Expedition(places).run());
    }
    std::set<std::string> deadWays;  // once for the rows of a list
    for (const auto& [button, way] : dead_) {
      if (!alive_.contains(button) && deadWays.insert(way).second) std::printf("nothing happens: %s\n", way.c_str());
    }
    if (from.empty()) checkList();
    for (const auto& [fault, way] : faults_)
      std::printf("FAULT %s%s%s\n", fault.c_str(), way.empty() ? "" : ": ", way.c_str());
    std::printf("%zu taps reach %zu of %zu windows; %zu faults\n", taps_, ways_.size(), catalogue::doors().size(),
                faults_.size());
    return faults_.empty();
  }

 private:
  std::vector<Place> placesAfter(const std::vector<Place>& places, const std::map<MoveId, Outcome>& outcomes) {
    for (const auto& [id, outcome] : outcomes) {
      const Place& place = places[id.first];
      const std::string& key = place.moves[id.second].key;
      Known& known = known_[place.start];
      if (outcome.rests || (!outcome.covered && !outcome.dead)) alive_.insert(outcome.button);
      // In another state of the game it may do something.
      if ((outcome.covered || outcome.dead || outcome.refused) && known.retried.insert(key).second) {
        known.triesLeft[key] = outcome.covered ? 1 : kMostVainTaps;
      }
    }
    std::vector<Place> next;
    for (const auto& [id, outcome] : outcomes) {
      taps_ += !outcome.covered;
      const Start start = places[id.first].start;
      std::vector<Step> way = places[id.first].way;
      way.push_back(places[id.first].moves[id.second]);
      if (tellsAll_) {
        const char* effect = outcome.covered ? " (covered)" : outcome.dead ? " (nothing)" : "";
        std::printf("%s%s%s\n", told(way).c_str(), effect, outcome.toast.c_str());
      }
      for (const std::string& door : outcome.doors) {
        if (ways_.emplace(door, told(way)).second) std::printf("%-44s %s\n", door.c_str(), told(way).c_str());
      }
      for (const std::string& fault : outcome.faults) faults_.emplace(fault, told(way));
      if (outcome.covered && way.back().key.starts_with(kTap)) faults_.emplace("no such way", told(way));
      if (outcome.dead) {
        dead_.emplace(outcome.button, told(way));
        continue;
      }
      // A guide, whose pages are turned with one button.
      const bool isBook = outcome.offers.size() <= kMostMovesOfABook;
      size_t offered = 0;
      for (const auto& [kind, move, isOfRow] : outcome.offers) {
        const bool repeats = isOfRow || (isBook && move.key == way.back().key);
        if (!known_[start].mayTry(kind, move.key, repeats, !outcome.refused)) continue;
        if (offered++ % kMostMovesAProcess == 0) next.push_back({start, way, {}});
        next.back().moves.push_back(move);
      }
    }
    return next;
  }

  void checkList() {
    std::set<std::string> listed;
    for (const std::string& line : linesOf("no_button.txt")) listed.insert(line.substr(0, line.find(' ')));
    for (const std::string& name : listed) {
      if (!catalogue::find(name)) faults_.emplace("listed, but no window: " + name, "");
      if (ways_.contains(name)) faults_.emplace("listed, but reached: " + name, ways_[name]);
    }
    for (const Door* door : catalogue::doors()) {
      if (ways_.contains(door->name) || listed.contains(door->name)) continue;
      faults_.emplace(strf("never reached: %s (%s)", door->name, door->file), "");
    }
  }

  struct Known {
    bool mayTry(const std::string& kind, const std::string& key, bool repeats, bool isNewState) {
      if (ofKind[kind] == kMostOfAKind) return false;
      size_t& left = triesLeft[key];
      const bool may = taken.insert(key).second || (repeats && repeated[key]++ < kMostRepeats) ||
                       (isNewState && left > 0 && left-- > 0);
      return may && ++ofKind[kind];
    }

    std::set<std::string> taken, retried;               // keys
    std::map<std::string, size_t> triesLeft, repeated;  // by key
    std::map<std::string, size_t> ofKind;
  };
  std::array<Known, kStarts> known_;
  std::set<std::string> alive_;                              // the buttons that did something
  std::map<std::string, std::string> ways_, dead_, faults_;  // each with the first way that led to it
  size_t taps_ = 0;
  bool tellsAll_ = false;
};

}  // namespace
}  // namespace walk

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  paths::readSettings();
  return walk::Walk().run({argv + 1, argv + argc}) ? 0 : 1;
}
