#pragma once

#include "engine/object.h"
#include "platform/types.h"

// The part of GlobelValue that says which answers have come.
struct ArrivalFlags {
  static std::map<u32, bool> s2c_msg;  // by command id; raised through Answers, cleared by whoever waited
};

// Counts arrivals beside the flags, so that several screens can wait for one id: an answer that was asked for ends one
// wait, and a watcher sees every arrival. Main thread only.
//
//   handler:  Answers::shared().raise(id);
//   screen:   expect(this, id); send the request; poll has(this, id); then use(this, id).
class Answers {
 public:
  static Answers& shared();

  void raise(u32 id);
  // The plain flag, for code that waits for nothing.
  static bool isRaised(u32 id);
  static void clear(u32 id);

  // Clears the flag; `waiter` gets the next arrival that no other request has used.
  void expect(const Object* waiter, u32 id);
  // `waiter` is told of every arrival from now on, whoever clears the flag.
  void watch(const Object* waiter, u32 id);
  // Ends an `expect` or `watch` without using an arrival.
  void forget(const Object* waiter, u32 id);
  bool has(const Object* waiter, u32 id) const;
  // Marks the arrival as seen by `waiter` and clears the flag, unless `keep`.
  void use(const Object* waiter, u32 id, bool keep = false);

 private:
  struct Tally {
    u32 arrived = 0;
    std::set<u32> used;  // arrivals that ended a request's wait; kept only while another request may claim them
  };
  struct Waiter {
    u32 seen;
    bool asked;
    std::weak_ptr<void> alive;  // the address of a dead waiter may be in use again
  };
  using Key = std::pair<const Object*, u32>;

  void add(const Object* waiter, u32 id, bool asked);
  // The number of the arrival that is meant for the waiter, if it has come.
  std::optional<u32> due(const Key& key) const;

  std::map<u32, Tally> tallies_;
  std::map<Key, Waiter> waiters_;
};
