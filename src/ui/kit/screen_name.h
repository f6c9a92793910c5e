#pragma once

#include "ui/widgets/object_dictionary.h"

// The object registered under a name, if it is of this class.
template <class T>
T* findNamed(const std::string& name) {
  return dynamic_cast<T*>(CCObjectDictionary::getInstance()->getObject(name));
}

// A member that registers its screen for as long as it lives: `ScreenName name_{"CCArmyDialog", this};`
// The newest living screen of a name has it, so a dying window never takes its successor's entry along.
class ScreenName {
 public:
  ScreenName(std::string name, Object* self);
  ScreenName(const ScreenName&) = delete;
  ~ScreenName();

 private:
  std::string name_;
  Weak<Object> self_;
};

// A base that gives the class T a `pThis`: its newest living instance, or null.
template <class T>
class LiveInstance {
 public:
  static inline T* pThis = nullptr;

 protected:
  LiveInstance() : older_(std::exchange(newest_, this)) { pThis = whole(this); }
  LiveInstance(const LiveInstance&) = delete;
  ~LiveInstance() {
    LiveInstance** link = &newest_;
    while (*link != this) link = &(*link)->older_;
    *link = older_;
    pThis = whole(newest_);
  }

 private:
  // Only an address is worked out here, so it does no harm that the T is still being built.
  [[clang::no_sanitize("vptr")]] static T* whole(LiveInstance* part) { return static_cast<T*>(part); }

  static inline LiveInstance* newest_ = nullptr;
  LiveInstance* older_;
};
