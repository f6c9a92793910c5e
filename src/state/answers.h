#pragma once

#include "engine/object.h"
#include "platform/types.h"

// The part of GlobelValue that says which answers have come.
struct ArrivalFlags {
  static std::map<u32, bool> s2c_msg;  // by command id; raised through Answers, cleared by whoever waited
};

// Counts questions and arrivals beside the flags, so that several screens can ask for one id: the server answers in the
// order in which it is asked, so the nth question gets the nth answer, also when the screens before it have closed. A
// watcher sees every arrival. Main thread only.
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

  // Clears the flag; `waiter` has asked, and gets the arrival that follows those of the questions still out.
  void expect(const Object* waiter, u32 id);
  // `waiter` is told of every arrival from now on, whoever clears the flag.
  void watch(const Object* waiter, u32 id);
  // Ends an `expect` or `watch` without using an arrival: none is coming.
  void forget(const Object* waiter, u32 id);
  // The waiter's question has not gone out: the answer to the one before it serves both.
  void shareEarlier(const Object* waiter, u32 id);
  bool has(const Object* waiter, u32 id) const;
  // What was out on the old link gets no answer on the new one.
  void linkIsNew();
  // Marks the arrival as seen by `waiter` and clears the flag, unless `keep`.
  void use(const Object* waiter, u32 id, bool keep = false);

 private:
  struct Tally {
    bool lostOne() const;

    u32 arrived = 0;
    u32 asked = 0;           // the number of the arrival that the latest question gets
    double behindSince = 0;  // from then on a question has always been out; by the patience of state/patience.h
    double latest = 0;       // when an answer came meanwhile; 0 = none has
    std::set<u32> used;      // arrivals that ended a request's wait; kept only while another request may claim them
  };
  struct Waiter {
    u32 seen;                   // so many had arrived
    u32 answer;                 // the arrival that it has asked for; 0 for a watcher
    std::weak_ptr<void> alive;  // the address of a dead waiter may be in use again
  };
  using Key = std::pair<const Object*, u32>;

  void add(const Object* waiter, u32 id, u32 answer);
  // The number of the arrival that is meant for the waiter, if it has come.
  std::optional<u32> due(const Key& key) const;

  std::map<u32, Tally> tallies_;
  std::map<Key, Waiter> waiters_;
};

// Whether an answer that nobody waits for has come; its flag is then cleared.
inline bool takeNews(u32 id) {
  if (!Answers::isRaised(id)) return false;
  Answers::clear(id);
  return true;
}
