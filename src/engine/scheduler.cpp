#include "engine/scheduler.h"

// Sixty frames of 1/60 s must reach a tick of one second.
constexpr double kTolerance = 1e-5;

struct Scheduler::Timer {
  TimerId id;
  std::function<void(float)> function;
  double interval;
  u64 bornInPass;
  double waited = 0;
  double sinceLastCall = 0;
  bool ended = false;
};

struct Scheduler::Target {
  Object* object;  // null once it has died
  std::vector<std::shared_ptr<Timer>> timers;
  std::shared_ptr<Update> update;
  bool paused = false;
  bool listed = false;
};

struct Scheduler::Update {
  Target* target;  // null once it has ended
  int priority;
  std::function<void(float)> function;
};

Scheduler& scheduler() {
  static auto& scheduler = *new Scheduler;
  return scheduler;
}

Scheduler::Target* Scheduler::find(const Object* object) const {
  if (!object || !object->scheduled_) return nullptr;
  return byObject_.at(object).get();
}

Scheduler::Target& Scheduler::entryOf(Object* object) {
  if (Target* known = find(object)) return *known;
  object->scheduled_ = true;
  return *(byObject_[object] = std::make_shared<Target>(Target{object}));
}

void Scheduler::schedule(Object* object, TimerId id, float interval, std::function<void(float)> function) {
  Target& target = entryOf(object);
  if (!std::exchange(target.listed, true)) targets_.push_back(byObject_[object]);
  for (auto& timer : target.timers) {
    if (timer->id != id) continue;
    timer->interval = interval;
    if (function) timer->function = std::move(function);
    return;
  }
  target.timers.push_back(std::make_shared<Timer>(Timer{std::move(id), std::move(function), interval, pass_}));
}

void Scheduler::unschedule(Object* object, const TimerId& id) {
  if (Target* target = find(object)) {
    std::erase_if(target->timers, [&](auto& timer) { return timer->ended = timer->id == id; });
  }
}

bool Scheduler::isScheduled(const Object* object, const TimerId& id) const {
  Target* target = find(object);
  return target && std::any_of(target->timers.begin(), target->timers.end(), [&](auto& t) { return t->id == id; });
}

void Scheduler::scheduleUpdate(Object* object, int priority, std::function<void(float)> function) {
  Target& target = entryOf(object);
  if (target.update) return;
  target.update = std::make_shared<Update>(Update{&target, priority, std::move(function)});
  auto later = std::find_if(updates_.begin(), updates_.end(), [&](auto& u) { return u->priority > priority; });
  updates_.insert(later, target.update);
}

void Scheduler::unscheduleUpdate(Object* object) {
  Target* target = find(object);
  if (!target || !target->update) return;
  target->update->target = nullptr;
  std::erase(updates_, std::exchange(target->update, nullptr));
}

void Scheduler::unscheduleAll(Object* object) {
  Target* target = find(object);
  if (!target) return;
  unscheduleUpdate(object);
  for (auto& timer : std::exchange(target->timers, {})) timer->ended = true;
}

void Scheduler::setPaused(Object* object, bool paused) {
  if (Target* target = find(object)) target->paused = paused;
}

void Scheduler::forget(Object* object) {
  unscheduleAll(object);
  find(object)->object = nullptr;
  byObject_.erase(object);
  object->scheduled_ = false;
}

void Scheduler::tick(double seconds) {
  ++pass_;
  for (auto& update : std::vector(updates_)) {
    if (!update->target || update->target->paused) continue;
    KeepAlive alive(update->target->object);
    update->function(seconds);
  }
  for (size_t i = 0; i < targets_.size(); ++i) {
    if (!targets_[i]->paused && !targets_[i]->timers.empty()) runTimers(*targets_[i], seconds);
  }
  std::erase_if(targets_, [](auto& target) { return !target->object; });
}

void Scheduler::runTimers(Target& target, double seconds) {
  for (auto& timer : std::vector(target.timers)) {
    if (timer->ended || timer->bornInPass == pass_ || target.paused) continue;
    timer->waited += seconds;
    timer->sinceLastCall += seconds;
    if (timer->waited < timer->interval - kTolerance) continue;
    // A long frame gives one call and keeps the rest of the interval; nothing is caught up.
    timer->waited = timer->interval > 0 ? std::fmod(timer->waited + kTolerance, timer->interval) - kTolerance : 0;
    float passed = std::exchange(timer->sinceLastCall, 0);
    KeepAlive alive(target.object);
    if (auto function = timer->function) {
      function(passed);
    } else if (timer->id.member) {
      (target.object->*timer->id.member)(passed);
    }
  }
}
