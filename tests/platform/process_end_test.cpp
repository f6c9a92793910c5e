#include <unistd.h>

#include <thread>

#include "config/table_files.h"
#include "net/command_table.h"
#include "platform/threads.h"

namespace {

std::atomic<int> rounds = 0;

void work() {
  const auto look = [] { return XML_FILE_NAME[0] + CCCmdS_2_CProcess::nameOf(2113); };
  for (const std::string first = look(); look() == first;) ++rounds;
  _exit(1);
}

void awaitWholeRound() {
  for (const int before = rounds; rounds < before + 2;) std::this_thread::yield();
}

// Streams are flushed after every exit handler has run, so this one's writer sees what the handlers have left.
void exitBesideAWorker() {
  threads::start(work);
  awaitWholeRound();
  const auto lastWords = [](void*, const char*, size_t size) { return awaitWholeRound(), ssize_t(size); };
  std::fputc('.', fopencookie(nullptr, "w", {.write = lastWords}));
  std::exit(0);
}

TEST(ProcessEnd, WorkersKeepTheirTablesToTheLast) { EXPECT_EXIT(exitBesideAWorker(), testing::ExitedWithCode(0), ""); }

}  // namespace
