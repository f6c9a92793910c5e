#pragma once

#include "engine/object.h"
#include "platform/types.h"

// The part of GlobelValue that says which answers have come.
struct ArrivalFlags {
  static std::map<u32, bool> s2c_msg;  // by command id; raised through Answers, cleared by whoever waited
};

// Tells screens of their answers. Whoever has asked gets the one to his own question (see open_requests.h), though
// others have asked for the same; a watcher is told of every one. Main thread only.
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

  // Clears the flag; `waiter` asks for this answer in this frame.
  void expect(const Object* waiter, u32 id);
  // `waiter` is told of every arrival from now on, whoever clears the flag.
  void watch(const Object* waiter, u32 id);
  bool has(const Object* waiter, u32 id) const;
  // Marks the arrival as seen by `waiter` and clears the flag, unless `keep`.
  void use(const Object* waiter, u32 id, bool keep = false);
};

// Whether an answer that nobody waits for has come; its flag is then cleared.
inline bool takeNews(u32 id) {
  if (!Answers::isRaised(id)) return false;
  Answers::clear(id);
  return true;
}
