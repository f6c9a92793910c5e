// Runs every test in a process of its own, several at once. So each starts from a fresh game whatever the game keeps
// in statics and threads, and a crash or a leak is blamed on the test that caused it. The tours come last, with a head
// start.
//
//   test_city 'Purse*'          the tests that match
//   test_city '!(Tour/*)'       all but the tours
//   test_city '*_odd' 1         one at a time, where each core has a program of its own
//   test_city 'Purse.Opens' -   in this very process, for a debugger
#include <fnmatch.h>
#include <sanitizer/lsan_interface.h>
#include <sched.h>
#include <sys/resource.h>
#include <sys/times.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>

#include "support/head_start.h"
#include "support/paths.h"

// The graphics and sound drivers and the Java machine keep memory that they never name again.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:_dri.so\nleak:libEGL\nleak:libLLVM\nleak:libgallium\nleak:libdrm\nleak:libjvm.so\nleak:libSDL2-2.0.so\n";
}
// The leak checker crashes on its own guess at the thread-local data of libraries that were loaded late. Freed memory
// is kept back for a while, to catch who still uses it; each page of that costs time.
extern "C" const char* __asan_default_options() {
  return "print_suppressions=0:print_legend=0:leak_check_at_exit=0:intercept_tls_get_addr=0:handle_abort=1:"
         "handle_sigill=1:max_allocation_size_mb=1024:quarantine_size_mb=16";
}
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }

namespace {

#ifdef __arm__
constexpr unsigned kSecondsBeforeHung = 1800;  // emulated
#else
constexpr unsigned kSecondsBeforeHung = 300;
#endif

// With that of the programs that it has run.
std::clock_t processorTime() {
  tms used{};
  times(&used);
  return used.tms_utime + used.tms_stime + used.tms_cutime + used.tms_cstime;
}

// Beside other programs a test may get little of the processor. It has hung once it has used its seconds up, or has
// hardly used any in as long a time.
void endIfIdle(int) {
  static const std::clock_t kHardlyAny = 2 * sysconf(_SC_CLK_TCK);
  static std::clock_t usedBefore = 0;
  if (processorTime() - usedBefore < kHardlyAny) std::signal(SIGALRM, SIG_DFL), std::raise(SIGALRM);
  usedBefore = processorTime();
  alarm(kSecondsBeforeHung);
}

// The limit is the tests' too, each for itself.
void endWhenBusyTooLong() {
  const rlimit processorSeconds{kSecondsBeforeHung, RLIM_INFINITY};
  setrlimit(RLIMIT_CPU, &processorSeconds);
}

void endWhenIdleTooLong() {
  std::signal(SIGALRM, endIfIdle);
  alarm(kSecondsBeforeHung);
}

size_t processors() {
  cpu_set_t ours{};
  sched_getaffinity(0, sizeof ours, &ours);
  return std::max(1, CPU_COUNT(&ours));
}

struct Running {
  std::string name;
  std::FILE* output;
};

std::vector<std::string> testsMatching(const std::string& pattern) {
  std::vector<std::string> names;
  auto& tests = *testing::UnitTest::GetInstance();
  for (int s = 0; s < tests.total_test_suite_count(); ++s) {
    auto& suite = *tests.GetTestSuite(s);
    for (int t = 0; t < suite.total_test_count(); ++t) {
      std::string name = std::string(suite.name()) + "." + suite.GetTestInfo(t)->name();
      if (fnmatch(pattern.c_str(), name.c_str(), FNM_EXTMATCH) == 0) names.push_back(name);
    }
  }
  return names;
}

// Leaves without running the destructors of statics: the game's workers are detached and may still use them.
[[noreturn]] void runHere(const std::string& name) {
  GTEST_FLAG_SET(filter, name);
  bool good = RUN_ALL_TESTS() == 0;
  paths::removeScratch();
  std::fflush(nullptr);
#if __has_feature(address_sanitizer)
  good = good && __lsan_do_recoverable_leak_check() == 0;
#endif
  _exit(good ? 0 : 1);
}

std::pair<pid_t, Running> start(const std::string& name) {
  std::FILE* output = std::tmpfile();
  std::fflush(nullptr);
  pid_t child = fork();
  if (child != 0) return {child, {name, output}};
  dup2(fileno(output), STDOUT_FILENO);
  dup2(fileno(output), STDERR_FILENO);
  std::setvbuf(stdout, nullptr, _IONBF, 0);
  endWhenIdleTooLong();
  headStart::begin();
  runHere(name);
}

void showFailure(const Running& test, int status) {
  const int signal = WIFSIGNALED(status) ? WTERMSIG(status) : 0;
  std::printf("---- FAILED %s%s\n", test.name.c_str(), signal == SIGALRM || signal == SIGXCPU ? " (hung)" : "");
  std::rewind(test.output);
  for (int c; (c = std::fgetc(test.output)) != EOF;) std::putchar(c);
}

}  // namespace

int main(int argc, char** argv) {
  GTEST_FLAG_SET(brief, true);
  testing::InitGoogleTest(&argc, argv);
  std::string pattern = argc > 1 ? argv[1] : "*";
  paths::readSettings();
  const std::string_view atOnceAsked = argc > 2 ? argv[2] : "";
  if (atOnceAsked == "-") runHere(pattern);
  endWhenBusyTooLong();

  auto begin = std::chrono::steady_clock::now();
  auto names = testsMatching(pattern);
  const auto ahead = std::stable_partition(names.begin(), names.end(), std::not_fn(headStart::isWanted));
  size_t next = 0, atOnce = atOnceAsked.empty() ? processors() : std::max(1, std::atoi(argv[2]));
  std::map<pid_t, Running> running;
  int bad = 0;
  while (next < names.size() || !running.empty()) {
    while (next < names.size() && running.size() < atOnce) {
      if (names.begin() + next == ahead) headStart::take();
      running.insert(start(names[next++]));
    }
    int status = 0;
    auto ended = running.extract(wait(&status));
    if (!ended) continue;
    if (status != 0) ++bad, showFailure(ended.mapped(), status);
    std::fclose(ended.mapped().output);
  }
  paths::removeScratch();
  std::printf("%zu good, %d bad in %.1f s\n", names.size() - bad, bad,
              std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
  return bad == 0 ? 0 : 1;
}
