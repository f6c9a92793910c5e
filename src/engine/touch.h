#pragma once

#include "engine/geometry.h"
#include "engine/object.h"

class Node;

struct Touch {
  int id = 0;
  Vec location, previous, start;  // screen points, from the bottom left

  Vec delta() const { return location - previous; }
  Vec locationInView() const;  // from the top left
};

// Every Node is one. Other objects may be too, and register with `touches()` themselves.
class TouchHandler {
 public:
  // One touch at a time. True claims it: only then do the other steps follow.
  virtual bool onTouchBegan(const Touch&) { return false; }
  virtual void onTouchMoved(const Touch&) {}
  virtual void onTouchEnded(const Touch&) {}
  virtual void onTouchCancelled(const Touch&) {}

  // Several fingers; served last, with the touches that nobody swallowed.
  virtual void onTouchesBegan(std::span<const Touch>) {}
  virtual void onTouchesMoved(std::span<const Touch>) {}
  virtual void onTouchesEnded(std::span<const Touch>) {}
  virtual void onTouchesCancelled(std::span<const Touch>) {}

 protected:
  ~TouchHandler() = default;
};

// Serves handlers by rising priority. Among equals the window that is drawn on top comes first, and in a window the
// newest. A node gets new touches only while it and all its ancestors are visible. Handlers are held weakly. Nodes use
// Node::claimTouches instead of `add`.
class TouchDispatcher {
 public:
  enum class Phase { Began, Moved, Ended, Cancelled };
  struct Finger {
    int id;
    Vec location;
  };

  // One registration of each kind per owner: a second replaces the first.
  void add(Object* owner, TouchHandler* handler, int priority, bool swallows);
  void addMulti(Object* owner, TouchHandler* handler, int priority);
  void remove(const Object* owner);

  void dispatch(Phase phase, std::span<const Finger> fingers);
  void cancelAll();

  // The owners that would be offered a new touch, in order, and whether each keeps what it claims to itself.
  std::vector<std::pair<Object*, bool>> order() const;

 private:
  struct Entry;
  using Entries = std::vector<std::shared_ptr<Entry>>;

  static void insert(Entries& entries, Object* owner, TouchHandler* handler, int priority, bool swallows);
  bool offer(Phase phase, const Touch& touch);
  void offerToMulti(Phase phase, std::span<const Touch> touches, const Entries& entries);

  Entries single_, multi_;
  std::map<int, Touch> down_;
};

TouchDispatcher& touches();
