#pragma once

#include "engine/object.h"

// A posted object that every observer must find in the same state, such as a buffer that each of them reads.
struct Deliverable {
  virtual void aboutToBeDelivered() = 0;

 protected:
  ~Deliverable() = default;
};

// Named events, delivered at once and in the order of registration. No listener is normal. Main thread only.
namespace notifications {

// One observer per target and name: a second is ignored. It ends with its target.
void observe(std::string_view name, Callback<Object*> observer);
void stopObserving(std::string_view name, const Object* target);
void stopObservingAll(const Object* target);

// Observers added during a post are called next time; those removed during it are not called.
void post(std::string_view name, Object* object = nullptr);

}  // namespace notifications
