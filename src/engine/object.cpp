#include "engine/object.h"

#include "engine/scheduler.h"

// Never destroyed, and made on first use: statics create objects before the engine starts.
static std::vector<Weak<Object>>& releasePool() {
  static auto& pool = *new std::vector<Weak<Object>>;
  return pool;
}

std::weak_ptr<void> Alive::watch() const {
  if (!token_ && !ended_) token_ = std::make_shared<char>();
  return token_;
}

void Alive::end() {
  token_.reset();
  ended_ = true;
}

Object::~Object() {
  alive_.end();
  if (scheduled_) scheduler().forget(this);
}

void Object::release() {
  if (--count_ > 0) return;
  // Destructors post and call back; nothing may find the half-destroyed object or destroy it again.
  alive_.end();
  count_ = std::numeric_limits<int>::max() / 2;
  delete this;
}

void Object::autorelease() { releasePool().emplace_back(this); }

void Object::drainReleasePool() {
  while (!releasePool().empty()) {
    for (auto& entry : std::exchange(releasePool(), {})) {
      if (Object* object = entry.get()) object->release();
    }
  }
}

KeepAlive::KeepAlive(Object* object) : object_(object) {
  if (object_) object_->retain();
}

KeepAlive::~KeepAlive() {
  if (object_) object_->release();
}
