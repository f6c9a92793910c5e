#include "state/answers.h"

#include "platform/clock.h"
#include "state/answer_interest.h"
#include "state/patience.h"

namespace {

constexpr double kLongestAnswer = 10;  // seconds

}  // namespace

std::map<u32, bool> ArrivalFlags::s2c_msg;

Answers& Answers::shared() {
  static Answers answers;
  return answers;
}

void Answers::raise(u32 id) {
  ArrivalFlags::s2c_msg[id] = true;
  Tally& tally = tallies_[id];
  ++tally.arrived;
  tally.latest = clocks::steady();
}

bool Answers::isRaised(u32 id) {
  showInterestIn(id);
  const auto flag = ArrivalFlags::s2c_msg.find(id);
  return flag != ArrivalFlags::s2c_msg.end() && flag->second;
}

void Answers::clear(u32 id) { ArrivalFlags::s2c_msg[id] = false; }

void Answers::expect(const Object* waiter, u32 id) {
  clear(id);
  Tally& tally = tallies_[id];
  // After a silence, what is still out is only late.
  if (tally.asked <= tally.arrived || patience::now() - tally.behindSince >= kLongestAnswer) {
    tally.asked = tally.arrived;
    tally.behindSince = patience::now();
    tally.latest = 0;
  }
  add(waiter, id, ++tally.asked);
}

void Answers::watch(const Object* waiter, u32 id) { add(waiter, id, 0); }

void Answers::forget(const Object* waiter, u32 id) {
  const auto entry = waiters_.extract({waiter, id});
  const u32 answer = entry ? entry.mapped().answer : 0;
  Tally& tally = tallies_[id];
  if (answer <= tally.arrived) return;
  if (answer <= tally.asked) --tally.asked;
  for (auto& [key, other] : waiters_) {
    if (key.second == id && other.answer > answer) --other.answer;
  }
}

void Answers::shareEarlier(const Object* waiter, u32 id) {
  const auto found = waiters_.find({waiter, id});
  Tally& tally = tallies_[id];
  if (found == waiters_.end() || found->second.answer != tally.asked || tally.asked <= tally.arrived + 1) return;
  found->second.answer = --tally.asked;
}

bool Answers::has(const Object* waiter, u32 id) const {
  const auto found = waiters_.find({waiter, id});
  const bool hasAsked = found != waiters_.end() && found->second.answer > 0;
  return due({waiter, id}) || (!hasAsked && isRaised(id));
}

void Answers::linkIsNew() {
  for (auto& [id, tally] : tallies_) tally.behindSince = -kLongestAnswer;
}

void Answers::use(const Object* waiter, u32 id, bool keep) {
  const Key key{waiter, id};
  if (const auto arrival = due(key)) {
    Waiter& entry = waiters_.at(key);
    entry.seen = *arrival;
    if (entry.answer > 0) {
      tallies_[id].used.insert(*arrival);
      waiters_.erase(key);
    }
  }
  if (!keep) clear(id);
}

void Answers::add(const Object* waiter, u32 id, u32 answer) {
  showInterestIn(id);
  std::erase_if(waiters_, [](const auto& entry) { return entry.second.alive.expired(); });
  const auto asksForIt = [id](const auto& entry) { return entry.first.second == id && entry.second.answer > 0; };
  if (std::none_of(waiters_.begin(), waiters_.end(), asksForIt)) tallies_[id].used.clear();
  waiters_[{waiter, id}] = {tallies_[id].arrived, answer, waiter->alive().watch()};
}

std::optional<u32> Answers::due(const Key& key) const {
  const auto found = waiters_.find(key);
  if (found == waiters_.end() || found->second.alive.expired()) return {};
  const Waiter& waiter = found->second;
  const Tally& tally = tallies_.at(key.second);
  if (waiter.answer == 0) return waiter.seen < tally.arrived ? std::optional(tally.arrived) : std::nullopt;
  u32 arrival = tally.lostOne() ? waiter.seen + 1 : waiter.answer;
  while (tally.used.contains(arrival)) ++arrival;
  return arrival <= tally.arrived ? std::optional(arrival) : std::nullopt;
}

// An earlier answer may then be the one that was asked for last.
bool Answers::Tally::lostOne() const {
  if (asked <= arrived) return false;
  return patience::now() - behindSince >= kLongestAnswer || (latest > 0 && clocks::steady() - latest >= kLongestAnswer);
}
