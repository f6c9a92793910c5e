#include "engine/touch.h"

#include "engine/director.h"
#include "engine/quick_taps.h"

Vec Touch::locationInView() const { return {location.x, winSize().height - location.y}; }

struct TouchDispatcher::Entry {
  Weak<Object> owner;  // emptied on removal, since a dispatch under way walks a copy of the list
  TouchHandler* handler;
  int priority;
  bool swallows;
  std::set<int> claimed;
  long height = 0;  // of its window, at the last new touch

  bool takesNewTouches() const {
    auto* node = dynamic_cast<Node*>(owner.get());
    return owner && (!node || node->visibleWithAncestors());
  }
};

// How high its window is drawn. What belongs to none lies below them all.
static long heightOf(const Object* owner) {
  auto* node = dynamic_cast<const Node*>(owner);
  while (node && node->parent() && node->parent()->parent()) node = node->parent();
  if (!node || !node->parent()) return -1;
  const auto& windows = node->parent()->children();
  return std::find(windows.begin(), windows.end(), node) - windows.begin();
}

// In the order in which they are asked for a new touch. Within a window they keep the one that they have.
static void putTopmostFirst(auto& entries) {
  for (auto& entry : entries) entry->height = heightOf(entry->owner);
  std::stable_sort(entries.begin(), entries.end(), [](auto& a, auto& b) {
    return a->priority == b->priority ? a->height > b->height : a->priority < b->priority;
  });
}

TouchDispatcher& touches() {
  static auto& dispatcher = *new TouchDispatcher;
  return dispatcher;
}

void TouchDispatcher::insert(Entries& entries, Object* owner, TouchHandler* handler, int priority, bool swallows) {
  auto entry = std::make_shared<Entry>(Entry{owner, handler, priority, swallows});
  std::erase_if(entries, [&](auto& old) {
    if (old->owner == owner) entry->claimed = old->claimed, old->owner = nullptr;
    return !old->owner;
  });
  entries.insert(std::find_if(entries.begin(), entries.end(), [&](auto& e) { return e->priority >= priority; }), entry);
}

void TouchDispatcher::add(Object* owner, TouchHandler* handler, int priority, bool swallows) {
  insert(single_, owner, handler, priority, swallows);
}

void TouchDispatcher::addMulti(Object* owner, TouchHandler* handler, int priority) {
  insert(multi_, owner, handler, priority, false);
}

void TouchDispatcher::remove(const Object* owner) {
  Entries single, multi;
  for (auto [entries, removed] : {std::pair{&single_, &single}, {&multi_, &multi}}) {
    std::erase_if(*entries, [owner, removed = removed](auto& entry) {
      if (entry->owner == owner) removed->push_back(std::make_shared<Entry>(*entry)), entry->owner = nullptr;
      return !entry->owner;
    });
  }
  // A node that stays on stage would wait for ever for the end of the touches that it holds.
  auto* node = dynamic_cast<const Node*>(owner);
  if (!node || !node->onStage()) return;
  for (auto [id, touch] : std::map(down_)) {
    for (auto& entry : single) {
      if (entry->owner && entry->claimed.contains(id)) entry->handler->onTouchCancelled(touch);
    }
    offerToMulti(Phase::Cancelled, {&touch, 1}, multi);
  }
}

void TouchDispatcher::dispatch(Phase phase, std::span<const Finger> fingers) {
  Entries multi = multi_;
  std::vector<Touch> passedOn;
  for (auto [id, location] : fingers) {
    if (phase == Phase::Began) {
      // The platform lost the end of this finger's last touch.
      if (down_.contains(id)) dispatch(Phase::Cancelled, std::array{Finger{id, location}});
      down_[id] = {id, location, location, location};
      quickTaps::fingerDown(down_[id]);
    }
    auto found = down_.find(id);
    if (found == down_.end()) continue;
    found->second.previous = std::exchange(found->second.location, location);
    Touch touch = found->second;
    if (phase == Phase::Ended || phase == Phase::Cancelled) down_.erase(found);
    if (!offer(phase, touch) || phase != Phase::Began) passedOn.push_back(touch);
    if (phase == Phase::Ended) quickTaps::fingerUp(touch);
  }
  offerToMulti(phase, passedOn, multi);
}

// True when a new touch was swallowed.
bool TouchDispatcher::offer(Phase phase, const Touch& touch) {
  if (phase == Phase::Began) putTopmostFirst(single_);
  for (auto& entry : Entries(single_)) {
    if (phase == Phase::Began ? !entry->takesNewTouches() : !entry->owner || !entry->claimed.contains(touch.id))
      continue;
    KeepAlive alive(entry->owner);
    if (phase == Phase::Began) {
      if (!entry->handler->onTouchBegan(touch)) continue;
      entry->claimed.insert(touch.id);
      if (entry->swallows) return true;
    } else if (phase == Phase::Moved) {
      entry->handler->onTouchMoved(touch);
    } else {
      entry->claimed.erase(touch.id);
      phase == Phase::Ended ? entry->handler->onTouchEnded(touch) : entry->handler->onTouchCancelled(touch);
    }
  }
  return false;
}

// A multi-touch handler hears the rest of exactly those touches whose beginning it heard.
void TouchDispatcher::offerToMulti(Phase phase, std::span<const Touch> touches, const Entries& entries) {
  constexpr void (TouchHandler::*kSteps[])(std::span<const Touch>) = {
      &TouchHandler::onTouchesBegan, &TouchHandler::onTouchesMoved, &TouchHandler::onTouchesEnded,
      &TouchHandler::onTouchesCancelled};
  for (auto& entry : entries) {
    std::vector<Touch> own;
    for (const Touch& touch : touches) {
      if (phase == Phase::Began && entry->takesNewTouches()) entry->claimed.insert(touch.id);
      if (entry->claimed.contains(touch.id)) own.push_back(touch);
      if (phase == Phase::Ended || phase == Phase::Cancelled) entry->claimed.erase(touch.id);
    }
    if (own.empty() || !entry->owner) continue;
    KeepAlive alive(entry->owner);
    (entry->handler->*kSteps[int(phase)])(own);
  }
}

void TouchDispatcher::cancelAll() {
  std::vector<Finger> fingers;
  for (auto& [id, touch] : down_) fingers.push_back({id, touch.location});
  dispatch(Phase::Cancelled, fingers);
}

std::vector<std::pair<Object*, bool>> TouchDispatcher::order() const {
  Entries entries = single_;
  putTopmostFirst(entries);
  std::vector<std::pair<Object*, bool>> owners;
  for (auto& entry : entries) {
    if (entry->takesNewTouches()) owners.emplace_back(entry->owner, entry->swallows);
  }
  return owners;
}
