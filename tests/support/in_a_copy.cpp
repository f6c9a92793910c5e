#include "support/in_a_copy.h"

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

namespace {

constexpr unsigned kHungAfterSeconds = 120;

bool isAnotherAwake() {
  const std::string own = std::to_string(gettid());
  for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
    std::string line;
    std::getline(std::ifstream(thread.path() / "stat"), line);  // none if it has just ended
    const size_t name = line.rfind(')');
    if (name != line.npos && line[name + 2] != 'S' && thread.path().filename() != own) return true;
  }
  return false;
}

}  // namespace

std::optional<std::string> inACopy(Robot& r, const std::function<std::string()>& work) {
  int ends[2];
  if (pipe(ends) != 0) throw std::runtime_error("no pipe");
  std::fflush(nullptr);
  // A copy lacks the other threads, but not the locks that they held: it would wait for the allocator's for good.
  // The second look finds whom one has woken behind the first.
  while (isAnotherAwake() || isAnotherAwake()) std::this_thread::yield();
  const pid_t copy = fork();
  if (copy < 0) throw std::runtime_error("no copy");
  if (copy == 0) {
    close(ends[0]);
    alarm(kHungAfterSeconds);
    r.serveWebInCopy();
    const std::string said = work();
    size_t written = 0;
    for (ssize_t n; written < said.size(); written += n) {
      if ((n = write(ends[1], said.data() + written, said.size() - written)) <= 0) break;
    }
    std::fflush(nullptr);
    _exit(written == said.size() && !testing::Test::HasFailure() ? 0 : 1);
  }
  close(ends[1]);
  std::string said;
  char part[4096];
  for (ssize_t n; (n = read(ends[0], part, sizeof part)) > 0;) said.append(part, n);
  close(ends[0]);
  int status = 0;
  waitpid(copy, &status, 0);
  return status == 0 ? std::optional(said) : std::nullopt;
}

std::string packed(const std::vector<std::string>& texts) {
  std::string all;
  for (const std::string& each : texts) all += strf("%08zx", each.size()) + each;
  return all;
}

std::vector<std::string> unpacked(const std::string& text) {
  std::vector<std::string> all;
  for (size_t at = 0; at + 8 <= text.size(); at += 8 + all.back().size()) {
    all.push_back(text.substr(at + 8, std::stoul(text.substr(at, 8), nullptr, 16)));
  }
  return all;
}

void inCopies(Robot& r, size_t steps, const std::function<Steps(size_t from)>& work,
              const std::function<void(size_t step, const std::optional<std::string>& said)>& hear) {
  for (size_t next = 0; next < steps;) {
    const auto text = inACopy(r, [&] {
      const Steps done = work(next);
      return strf("%zu ", done.next) + done.said;
    });
    next = text ? std::stoul(*text) : next + 1;
    const std::string said = text ? text->substr(text->find(' ') + 1) : "";
    if (!text || !said.empty()) hear(next - 1, text ? std::optional(said) : std::nullopt);
  }
}
