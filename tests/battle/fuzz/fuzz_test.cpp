// Damaged reports of every format. A short run is part of the tests; a long one is started by hand:
//
//   FUZZ_SECONDS=600 FUZZ_SEED=7 build/checked/bin/test_battle_fuzz Fuzz.Readers -   (or Fuzz.Replays)

#include <chrono>
#include <random>

#include "battle/controls/result_dialog.h"
#include "battle/personal/battle_scene.h"
#include "battle/report/curl_tools.h"
#include "support/odd_delivery.h"
#include "support/report_service.h"
#include "support/robot.h"
#include "ui/kit/navigation.h"
#include "ui/kit/replay.h"

using namespace battle;
using namespace reports;

namespace {

// An unset variable, or one without a leading number, gives 0. The fuzzer then starts from seed 0
// and its time is already up, so only the least number of rounds is run.
int fromEnvironment(const char* name) { return std::getenv(name) ? std::atoi(std::getenv(name)) : 0; }

// Draws every choice from one generator, so a seed repeats the same sequence of damage, however
// many rounds the time allows. goesOn() counts the round before it answers, so round() is 1 during
// the first pass.
class Fuzzer {
 public:
  // For as long as asked, but at least so many rounds.
  bool goesOn(int leastRounds) { return ++rounds_ <= leastRounds || std::chrono::steady_clock::now() < end_; }
  int round() const { return rounds_; }
  // n must not be 0, since it is the divisor.
  size_t below(size_t n) { return random_() % n; }

  // Makes one to six changes. Of the twelve equally likely kinds, eight alter a single byte and
  // the other four cut the file short, remove a piece, repeat a piece or write a large number.
  std::string damaged(std::string file) {
    constexpr u8 kTelling[] = {0, 1, 2, 3, 4, 5, 8, 9, 10, 99, 100, 107, 127, 128, 255};
    // Stops as soon as the file is empty, because below(0) would divide by zero.
    for (int changes = 1 + below(6); changes > 0 && !file.empty(); --changes) {
      const size_t at = below(file.size()), length = 1 + below(12), how = below(12);
      if (how == 0) file.resize(at);
      if (how == 1) file.erase(at, length);
      if (how == 2) file.insert(at, file.substr(below(file.size()), length));
      // Near the end fewer than four bytes are replaced but four are still written, so the file
      // can grow.
      if (how == 3) file.replace(at, 4, "\xff\xff\xff\x7f");
      if (how >= 4) file[at] = how % 2 ? random_() : kTelling[below(std::size(kTelling))];
    }
    return file;
  }

 private:
  std::mt19937 random_{unsigned(fromEnvironment("FUZZ_SEED"))};
  std::chrono::steady_clock::time_point end_ =
      std::chrono::steady_clock::now() + std::chrono::seconds(fromEnvironment("FUZZ_SECONDS"));
  int rounds_ = 0;
};

// One file for each of five versions; Replays picks among them with below(5), so the two counts
// must agree.
std::vector<std::string> personalFiles() {
  std::vector<std::string> files;
  for (u32 version : {0, 100, 102, 105, 107}) {
    files.push_back(bytes(fight({.result = kBattleWon, .buffs = {1, 40}, .mostRounds = 1, .version = version})));
  }
  return files;
}

// Whatever is accepted can be written and read again.
template <class Report>
void readAs(const std::string& file) {
  // A rejected file is fine. One that is accepted must survive being written and read again.
  if (auto report = decodeReport<Report>(file)) EXPECT_TRUE(decodeReport<Report>(bytes(*report)));
}

}  // namespace

TEST(Fuzz, Readers) {
  logs::setSink([](logs::Level, const std::string&) {});
  std::vector<std::string> files = personalFiles();
  for (u8 kind : {1, 3, 6}) files.push_back(bytes(group({.kind = kind}).report));
  files.insert(files.end(), {bytes(groupNew().report), bytes(challenge())});

  for (Fuzzer fuzzer; fuzzer.goesOn(1000) && !HasFailure();) {
    const std::string& whole = files[fuzzer.below(files.size())];
    // About one file in eight is packed before the damage, so the unpacking gets broken input too.
    const std::string file = CCMyCurlTools::unpacked(fuzzer.damaged(fuzzer.below(8) ? whole : gzip(whole)));
    // Every reader gets the file, whichever format it began as.
    readAs<PersonalBattleData>(file);
    readAs<GroupBattleData>(file);
    readAs<GroupBattleDataNew>(file);
    readAs<ChallengeBattle>(file);
  }
}

TEST(Fuzz, Replays) {
  misfitsAllowed = true;
  Robot r;
  ReportService service;
  const auto personal = personalFiles();
  const Contest small{{"Liu", "Guan"}, {"Cao", "Dian"}, 1, 5, 1};
  const auto older = group(small);
  // Indexed by the replay kind. The first entry stays empty because personal reports have files of
  // their own.
  const std::string others[] = {"", bytes(older.report), bytes(groupNew(small).report), bytes(challenge())};

  int played = 0;
  for (Fuzzer fuzzer; fuzzer.goesOn(24) && !HasFailure();) {
    SCOPED_TRACE(fuzzer.round());
    // Odd rounds play a personal report and even ones any of the three other kinds.
    const auto kind = Replay::Kind(fuzzer.round() % 2 ? Replay::Personal : 1 + fuzzer.below(3));
    const std::string file = fuzzer.damaged(kind == Replay::Personal ? personal[fuzzer.below(5)] : others[kind]);
    // The duels that a group report refers to are damaged as well, each under its proper id.
    for (const auto& duel : older.duels) service.answer(duel.reportId, {fuzzer.damaged(bytes(duel))});
    go(make<Scene>(), {.fade = 0});
    r.frame();
    playReport({.id = service.putBytes(file), .kind = kind});
    auto over = [&] { return r.find<BattleResultDialog>() || r.sees("battle.download.error"); };
    for (int seconds = 0; seconds < (kind == Replay::Personal ? 300 : 30) && !over(); ++seconds) r.run(1, 0.125);
    // Only a personal replay has to reach its result or an error in the time given; the others
    // just have to run without a failure.
    if (kind == Replay::Personal) EXPECT_TRUE(over());
    played += r.find<BattleResultDialog>() != nullptr;
    service.forgetRequests();
  }
  // At least 12 of the 24 rounds are personal. If hardly any got as far as the result dialog, the
  // test would exercise little but the error message.
  EXPECT_GT(played, 5) << "the damage leaves too little to play";
}
