#pragma once

#include "engine/object.h"

// Names one timer of a target: a member function, or a name for a closure.
struct TimerId {
  template <class T>
  TimerId(void (T::*member)(float)) : member(static_cast<void (Object::*)(float)>(member)) {}
  TimerId(const char* name) : name(name) {}
  TimerId(std::string name) : name(std::move(name)) {}
  bool operator==(const TimerId&) const = default;

  void (Object::*member)(float) = nullptr;
  std::string name;
};

// Timers and per-frame updates of any object. They hold no reference and end with their target.
// Nodes use their own `schedule`, which also stops the timers while they are off stage.
class Scheduler {
 public:
  // First call after one interval, then repeating; 0 = every frame. The function gets the time passed. Scheduling a
  // running timer again changes its interval and keeps the time already passed. A named timer needs `function`.
  void schedule(Object* target, TimerId id, float interval = 0, std::function<void(float)> function = {});
  void unschedule(Object* target, const TimerId& id);
  bool isScheduled(const Object* target, const TimerId& id) const;

  // Every frame, before the timers; lower priorities first. A second registration is ignored.
  void scheduleUpdate(Object* target, int priority, std::function<void(float)> function);
  void unscheduleUpdate(Object* target);

  void unscheduleAll(Object* target);
  void setPaused(Object* target, bool paused);

  void tick(double seconds);

 private:
  friend class Object;
  struct Timer;
  struct Update;
  struct Target;

  Target* find(const Object* object) const;
  Target& entryOf(Object* object);
  void forget(Object* object);
  void runTimers(Target& target, double seconds);

  std::vector<std::shared_ptr<Target>> targets_;  // in the order of their first timer
  std::unordered_map<const Object*, std::shared_ptr<Target>> byObject_;
  std::vector<std::shared_ptr<Update>> updates_;
  u64 pass_ = 0;
};

Scheduler& scheduler();
