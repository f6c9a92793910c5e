#include "state/answers.h"

#include "state/answer_interest.h"

std::map<u32, bool> ArrivalFlags::s2c_msg;

Answers& Answers::shared() {
  static Answers answers;
  return answers;
}

void Answers::raise(u32 id) {
  ArrivalFlags::s2c_msg[id] = true;
  ++tallies_[id].arrived;
}

bool Answers::isRaised(u32 id) {
  showInterestIn(id);
  const auto flag = ArrivalFlags::s2c_msg.find(id);
  return flag != ArrivalFlags::s2c_msg.end() && flag->second;
}

void Answers::clear(u32 id) { ArrivalFlags::s2c_msg[id] = false; }

void Answers::expect(const Object* waiter, u32 id) {
  clear(id);
  add(waiter, id, true);
}

void Answers::watch(const Object* waiter, u32 id) { add(waiter, id, false); }

void Answers::forget(const Object* waiter, u32 id) { waiters_.erase({waiter, id}); }

bool Answers::has(const Object* waiter, u32 id) const { return isRaised(id) || due({waiter, id}); }

void Answers::use(const Object* waiter, u32 id, bool keep) {
  const Key key{waiter, id};
  if (const auto arrival = due(key)) {
    Waiter& entry = waiters_.at(key);
    entry.seen = *arrival;
    if (entry.asked) {
      tallies_[id].used.insert(*arrival);
      waiters_.erase(key);
    }
  }
  if (!keep) clear(id);
}

void Answers::add(const Object* waiter, u32 id, bool asked) {
  showInterestIn(id);
  std::erase_if(waiters_, [](const auto& entry) { return entry.second.alive.expired(); });
  const auto asksForIt = [id](const auto& entry) { return entry.first.second == id && entry.second.asked; };
  if (std::none_of(waiters_.begin(), waiters_.end(), asksForIt)) tallies_[id].used.clear();
  waiters_[{waiter, id}] = {tallies_[id].arrived, asked, waiter->alive().watch()};
}

std::optional<u32> Answers::due(const Key& key) const {
  const auto found = waiters_.find(key);
  if (found == waiters_.end() || found->second.alive.expired()) return {};
  const Waiter& waiter = found->second;
  const Tally& tally = tallies_.at(key.second);
  // Polls run at different paces, so a later request may have used its answer while an earlier one's still waits.
  u32 arrival = waiter.asked ? waiter.seen + 1 : tally.arrived;
  while (waiter.asked && tally.used.contains(arrival)) ++arrival;
  if (waiter.seen < arrival && arrival <= tally.arrived) return arrival;
  return {};
}
