#include "state/open_requests.h"

#include "engine/director.h"
#include "engine/menu.h"
#include "engine/quick_taps.h"
#include "platform/clock.h"
#include "protocol/wire.h"
#include "state/patience.h"

namespace {

constexpr double kStalled = 5, kRefused = 6, kLost = 10, kForgotten = 120;  // seconds
constexpr double kLongAgo = -1e9;

bool overlap(std::span<const u32> some, std::span<const u32> others) {
  return std::ranges::find_first_of(some, others) != some.end();
}

std::string bytesOf(const Protocol::Packet& request) {
  Dedude::Buffer buffer;
  request >> buffer;
  return std::string(buffer.bytes());
}

}  // namespace

bool OpenRequest::isAwaited() const {
  return std::ranges::any_of(waiters, [](const auto& waiter) { return waiter.get() != nullptr; });
}

bool OpenRequest::isAwaitedBy(const Object* waiter, u32 answer) const {
  return std::ranges::any_of(waiters, [waiter](const auto& each) { return each.get() == waiter; }) &&
         (answer == 0 || overlap(due, {&answer, 1}) || overlap(come, {&answer, 1}));
}

double OpenRequest::age() const { return clocks::steady() - sentAt; }
bool OpenRequest::isLost() const { return patience::now() - outSince >= kLost; }
bool OpenRequest::makesDo() const { return isLost() || age() >= kLost; }
bool OpenRequest::isRefused() const { return patience::now() - askedAt >= kRefused; }
bool OpenRequest::isGivenUp() const { return isRefused() || isLost() || age() >= kLongestSilence; }

OpenRequests& OpenRequests::shared() {
  static auto& requests = *new OpenRequests;
  return requests;
}

OpenRequest& OpenRequests::add(std::span<const u32> answers) {
  std::erase_if(all_, [](const OpenRequest& each) {
    return !each.isAwaited() && (each.isAnswered || (each.isGivenUp() && each.bytes.empty() &&
                                                     (each.order.empty() || each.age() > kForgotten)));
  });
  const double now = patience::now();
  OpenRequest request{
      .due = {answers.begin(), answers.end()}, .sentAt = clocks::steady(), .askedAt = now, .outSince = now};
  for (OpenRequest& each : all_) {
    if (each.isLost() || !overlap(each.due, answers)) continue;
    // What comes next is not for one that has been refused, nor for an order after which buttons work again.
    const bool isForgotten = !each.isAwaited() && each.isGivenUp() && each.bytes.empty();
    if (each.isRefused() || (each.byTap && !each.holds) || isForgotten) {
      each.outSince = kLongAgo;
    } else {
      request.outSince = std::min(request.outSince, each.outSince);
    }
  }
  return all_.emplace_back(std::move(request));
}

template <class Test>
OpenRequest* OpenRequests::findIf(Test test) {
  const auto found = std::ranges::find_if(all_, test);
  return found == all_.end() ? nullptr : &*found;
}

OpenRequest* OpenRequests::firstFor(u32 answer) {
  return findIf([&answer](const OpenRequest& each) { return !each.isLost() && overlap(each.due, {&answer, 1}); });
}

bool OpenRequests::lacksHalf() const { return halfIn_ == director().frameCount() && !all_.empty(); }

// ---- Who waits

void OpenRequests::expect(const Object* waiter, std::span<const u32> answers) {
  const bool isSent = lacksHalf() && all_.back().isSent && overlap(all_.back().due, answers);
  OpenRequest& request = isSent ? all_.back() : add(answers);
  request.due.assign(answers.begin(), answers.end());
  halfIn_ = isSent ? std::nullopt : std::optional(director().frameCount());
  for (OpenRequest& earlier : all_) {
    if (overlap(earlier.due, answers) || overlap(earlier.come, answers)) std::erase(earlier.waiters, waiter);
  }
  request.waiters.push_back(waiter);
}

OpenRequest* OpenRequests::find(const Object* waiter, u32 answer) {
  return findIf([=](const OpenRequest& each) { return each.isAwaitedBy(waiter, answer); });
}

void OpenRequests::take(const Object* waiter, u32 answer) {
  const OpenRequest* own = find(waiter, answer);
  if (!own) return;
  auto each = all_.begin();
  for (; &*each != own; ++each) each->holds = false;
  each->holds = false;
  std::erase(each->waiters, waiter);
  if (!each->isAwaited()) all_.erase(each);
}

void OpenRequests::giveUp(const Object* waiter) {
  for (OpenRequest& each : all_) {
    if (each.isAwaitedBy(waiter)) each.outSince = kLongAgo, each.holds = false;
  }
}

bool OpenRequests::isOut(std::initializer_list<u32> answers) const {
  return std::ranges::any_of(all_, [answers](const OpenRequest& each) {
    return !each.isAnswered && !each.isGivenUp() && overlap(each.due, {answers.begin(), answers.size()});
  });
}

// ---- Buttons

bool OpenRequests::holdButtons(double seconds) const {
  return std::ranges::any_of(all_, [seconds](const OpenRequest& each) {
    return each.holdsButtons() && each.age() >= seconds && (!each.isAnswered || each.isAwaited());
  });
}

void OpenRequests::freeButtons() {
  for (OpenRequest& each : all_) each.holds = false;
}

// ---- What he has confirmed

double OpenRequests::askedAt() const { return askedAt_.value_or(clocks::steady()); }

void OpenRequests::confirmed(double askedAt, const std::function<void()>& then) {
  std::erase_if(met_, [askedAt](const Met& each) { return each.at < askedAt; });
  const auto outer = std::exchange(askedAt_, askedAt);
  then();
  askedAt_ = outer;
}

bool OpenRequests::isMet(const Protocol::Packet& order) const {
  return askedAt_ && order.isOrder() && std::ranges::any_of(met_, [&, bytes = bytesOf(order)](const Met& each) {
           return each.at >= *askedAt_ && each.order == bytes;
         });
}

// ---- The link

bool OpenRequests::standsStalled(const Protocol::Packet& order) const {
  return order.isOrder() && std::ranges::any_of(all_, [bytes = bytesOf(order)](const OpenRequest& each) {
           return each.bytes == bytes && each.age() >= kStalled;
         });
}

void OpenRequests::sent(const Protocol::Packet& packet) {
  const bool isExpected = lacksHalf() && !all_.back().isSent;
  if (!isExpected && !packet.isOrder()) return;
  const u32 answer = packet.answeredBy();
  OpenRequest& request = isExpected ? all_.back() : add({&answer, answer ? 1u : 0u});
  halfIn_ = isExpected ? std::nullopt : std::optional(director().frameCount());
  request.isSent = true;
  request.bytes = bytesOf(packet);
  if (!packet.isOrder()) return;
  request.order = request.bytes;
  request.bringsOffer = packet.bringsOffer();
  request.byTap = request.holds = Menu::tapping() && (!request.due.empty() || request.isAwaited());
  const auto stalled = std::ranges::find_if(
      all_, [&](const OpenRequest& each) { return each.bytes == request.bytes && each.age() >= kStalled; });
  if (stalled == all_.end()) return;
  request.waiters.insert(request.waiters.end(), stalled->waiters.begin(), stalled->waiters.end());
  all_.splice(stalled, all_, std::prev(all_.end()));
  all_.erase(stalled);
}

void OpenRequests::heard(u32 id) {
  patience::heard();
  for (OpenRequest& each : all_) each.bytes.clear();
  // One that was answered without a flag may still name it.
  const auto isOpen = [&id](const OpenRequest& each) {
    return !each.isAnswered && !each.isLost() && overlap(each.due, {&id, 1});
  };
  OpenRequest* request = findIf(isOpen);
  const auto isLate = [&id](const OpenRequest& each) {
    return !each.order.empty() && !each.isAnswered && each.isGivenUp() && overlap(each.due, {&id, 1});
  };
  // While a later request is open, the answer is taken for its own.
  OpenRequest* late = request ? request : findIf(isLate);
  if (late && isLate(*late)) met_.push_back({std::exchange(late->order, {}), clocks::steady()});
  if (!request) request = firstFor(id);
  if (request) {
    if (request->holds && request->bringsOffer) quickTaps::cameUp();
    request->isAnswered = true;
  }
  // It may as well belong to the first for which buttons still wait.
  const auto holds = [&id](const OpenRequest& each) { return each.holdsButtons() && overlap(each.due, {&id, 1}); };
  if (OpenRequest* first = findIf(holds); first && !first->isAwaited()) first->holds = false;
}

void OpenRequests::answered(u32 id) {
  OpenRequest* request = firstFor(id);
  if (!request) return;
  std::erase(request->due, id);
  request->come.push_back(id);
  request->isAnswered = true;
}

void OpenRequests::linkIsNew() {
  for (OpenRequest& each : all_) {
    each.outSince = kLongAgo, each.holds = false, each.isAnswered = true;
    each.bytes.clear();  // the same order goes out again
  }
}
