/*
 * Joins libFuzzer to the prepare and play of one fuzzer, with a single Robot that lives through
 * all inputs.
 */
#include "fuzzer.h"

#include "engine/files.h"
#include "support/paths.h"

static Robot* robot;

// The last argument is the folder of inputs.
extern "C" int LLVMFuzzerInitialize(int* argc, char*** argv) {
  paths::readSettings();
  std::atexit(paths::removeScratch);
  robot = new Robot;
  // Aborting turns a logged error into a crash, so libFuzzer keeps the input. Errors while
  // preparing the seeds abort as well.
  logs::setSink([](logs::Level level, const std::string& line) {
    if (level != logs::Level::Error) return;
    std::fprintf(stderr, "logged: %s\n", line.c_str());
    std::abort();
  });
  int count = 0;
  for (const std::string& seed : fuzzer::prepare(*robot))
    files::write(strf("%s/seed%d", (*argv)[*argc - 1], ++count), seed);
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const u8* data, size_t size) {
  fuzzer::play(*robot, {reinterpret_cast<const char*>(data), size});
  return 0;
}
