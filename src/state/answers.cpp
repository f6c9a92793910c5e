#include "state/answers.h"

#include "state/answer_interest.h"
#include "state/open_requests.h"

namespace {

struct Watcher {
  Weak<const Object> object;
  u32 id;
  bool hasNews = false;
};
auto& watchers = *new std::vector<Watcher>;

}  // namespace

std::map<u32, bool> ArrivalFlags::s2c_msg;

Answers& Answers::shared() {
  static Answers answers;
  return answers;
}

void Answers::raise(u32 id) {
  ArrivalFlags::s2c_msg[id] = true;
  for (Watcher& watcher : watchers) watcher.hasNews |= watcher.id == id;
  OpenRequests::shared().answered(id);
}

bool Answers::isRaised(u32 id) {
  showInterestIn(id);
  const auto flag = ArrivalFlags::s2c_msg.find(id);
  return flag != ArrivalFlags::s2c_msg.end() && flag->second;
}

void Answers::clear(u32 id) { ArrivalFlags::s2c_msg[id] = false; }

void Answers::expect(const Object* waiter, u32 id) {
  clear(id);
  showInterestIn(id);
  OpenRequests::shared().expect(waiter, {&id, 1});
}

void Answers::watch(const Object* waiter, u32 id) {
  showInterestIn(id);
  std::erase_if(watchers,
                [=](const Watcher& each) { return !each.object || (each.object == waiter && each.id == id); });
  watchers.push_back({waiter, id});
}

bool Answers::has(const Object* waiter, u32 id) const {
  if (const OpenRequest* request = OpenRequests::shared().find(waiter, id))
    return std::ranges::count(request->come, id) > 0 || (request->makesDo() && isRaised(id));
  const auto isTold = [=](const Watcher& each) { return each.hasNews && each.id == id && each.object == waiter; };
  return isRaised(id) || std::ranges::any_of(watchers, isTold);
}

void Answers::use(const Object* waiter, u32 id, bool keep) {
  for (Watcher& watcher : watchers) watcher.hasNews &= watcher.id != id || watcher.object != waiter;
  if (!keep) clear(id);
  OpenRequests::shared().take(waiter, id);
}
