#include "host/server/faults.h"

namespace practice {

static bool names(const std::string& name, const std::string& request) {
  return name.starts_with('/') ? request.starts_with(name) : request == name;
}

void Faults::plan(std::string request, Kind kind) {
  const std::lock_guard guard(lock_);
  planned_.emplace_back(std::move(request), kind);
}

bool Faults::pending() {
  const std::lock_guard guard(lock_);
  return !planned_.empty();
}

void Faults::resume() {
  const std::lock_guard guard(lock_);
  ++resumes_;
  resumed_.notify_all();
}

int Faults::timesSeen(const std::string& name) {
  const std::lock_guard guard(lock_);
  int times = 0;
  for (const auto& [request, count] : seen_) times += names(name, request) ? count : 0;
  return times;
}

Faults::Kind Faults::meet(const std::string& request) {
  std::unique_lock guard(lock_);
  ++seen_[request];
  const auto plan = std::find_if(planned_.begin(), planned_.end(), [&](auto& p) { return names(p.first, request); });
  if (plan == planned_.end()) return kNone;
  const Kind kind = plan->second;
  planned_.erase(plan);
  if (kind == kStall) resumed_.wait(guard, [this, before = resumes_] { return resumes_ != before; });
  return kind;
}

}  // namespace practice
