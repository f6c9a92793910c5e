#pragma once

#include "platform/types.h"

// Lets others find out that its owner has died. Part of every Object, and a mix-in for receivers that are none.
class Alive {
 public:
  Alive() = default;
  Alive(const Alive&) {}
  Alive& operator=(const Alive&) { return *this; }

  // The token is made when first asked for, on the main thread: most objects are never watched.
  std::weak_ptr<void> watch() const;
  void end();

 private:
  mutable std::shared_ptr<void> token_;
  bool ended_ = false;
};

// The reference-counted base. The count starts at 1, for the creator. An object may as well live on the stack or
// inside another one, or be deleted outright: the engine only ever releases what it has retained.
class Object {
 public:
  Object() = default;
  Object(const Object&) {}
  Object& operator=(const Object&) { return *this; }
  virtual ~Object();

  void retain() { ++count_; }
  void release();
  void autorelease();  // gives up one reference at the end of the frame; main thread only
  int retainCount() const { return count_; }
  const Alive& alive() const { return alive_; }

  static void drainReleasePool();

 private:
  friend class Scheduler;
  Alive alive_;
  int count_ = 1;
  bool scheduled_ = false;
};

// A new object that lives to the end of the frame unless somebody, such as a parent node, holds it.
template <class T, class... Args>
T* make(Args&&... args) {
  T* object = new T(std::forward<Args>(args)...);
  object->autorelease();
  return object;
}

// A dialog is an Object and may be several kinds of receiver too; the Object's token is the one that ends first.
template <class T>
const Alive& aliveOf(const T& owner) {
  if constexpr (std::is_base_of_v<Object, T>) {
    return static_cast<const Object&>(owner).alive();
  } else if constexpr (std::is_polymorphic_v<T>) {
    auto* object = dynamic_cast<const Object*>(&owner);
    return object ? object->alive() : static_cast<const Alive&>(owner);
  } else {
    return owner;
  }
}

// A pointer that reads null once its object has died.
template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(std::nullptr_t) {}
  Weak(T* object) : object_(object) {
    if (object) token_ = aliveOf(*object).watch();
  }
  T* get() const { return token_.expired() ? nullptr : object_; }
  operator T*() const { return get(); }
  T* operator->() const { return get(); }

 private:
  T* object_ = nullptr;
  std::weak_ptr<void> token_;
};

// A pointer that holds a reference.
template <class T>
class Ref {
 public:
  Ref(T* object = nullptr) : object_(object) {
    if (object_) object_->retain();
  }
  Ref(const Ref& other) : Ref(other.object_) {}
  Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }
  ~Ref() {
    if (object_) object_->release();
  }
  // Takes over the creator's reference instead of adding one.
  static Ref adopt(T* created) {
    Ref ref;
    ref.object_ = created;
    return ref;
  }
  T* get() const { return object_; }
  operator T*() const { return object_; }
  T* operator->() const { return object_; }

 private:
  T* object_;
};

// Keeps an object alive during a call into it, and copes with one that is destroyed outright meanwhile.
class KeepAlive {
 public:
  explicit KeepAlive(Object* object);
  ~KeepAlive();
  KeepAlive(const KeepAlive&) = delete;

 private:
  Weak<Object> object_;
};

// Something to call later, whose target is held weakly: when the target is gone, nothing is called.
//
//   {this, &Shop::onBuy}         a member that takes the arguments, or none
//   {this, [this] { buy(3); }}   a closure that takes the arguments, or none
template <class... Args>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  template <class T, class Base>
  Callback(T* target, void (Base::*member)(Args...)) {
    if (member) bind(target, [self = static_cast<Base*>(target), member](Args... args) { (self->*member)(args...); });
  }

  template <class T, class F>
  Callback(T* target, F function) {
    if constexpr (std::is_member_function_pointer_v<F>) {
      bind(target, [target, function](Args... args) {
        if constexpr (std::is_invocable_v<F, T*, Args...>) {
          (target->*function)(args...);
        } else {
          (target->*function)();
        }
      });
    } else if constexpr (std::is_invocable_v<F&, Args...>) {
      bind(target, std::move(function));
    } else {
      bind(target, [function](Args...) mutable { function(); });
    }
  }

  // For a closure that touches nothing that could die.
  static Callback unowned(std::function<void(Args...)> function) {
    Callback callback;
    callback.function_ = std::move(function);
    return callback;
  }

  explicit operator bool() const { return function_ && (!owned_ || !token_.expired()); }
  Object* target() const { return *this ? object_ : nullptr; }

  void operator()(Args... args) const {
    if (!*this) return;
    KeepAlive target(object_);
    auto function = function_;  // the call may replace this callback
    function(args...);
  }

 private:
  template <class T>
  void bind(T* target, std::function<void(Args...)> function) {
    if (!target) return;
    function_ = std::move(function);
    token_ = aliveOf(*target).watch();
    owned_ = true;
    if constexpr (std::is_polymorphic_v<T>) object_ = dynamic_cast<Object*>(target);
  }

  std::function<void(Args...)> function_;
  std::weak_ptr<void> token_;
  Object* object_ = nullptr;
  bool owned_ = false;
};

// Something to ask whenever it matters, so that nobody has to remember what it was. Once its owner has gone, it is no.
//
//   {this, &Shop::mayBuy}   {this, [this] { return count_ > 0; }}
class Condition {
 public:
  Condition() = default;
  template <class T, class F>
  Condition(T* owner, F holds) : owner_(aliveOf(*owner).watch()) {
    if constexpr (std::is_member_function_pointer_v<F>) {
      holds_ = [owner, holds] { return (owner->*holds)(); };
    } else {
      holds_ = std::move(holds);
    }
  }

  explicit operator bool() const { return bool(holds_); }  // there is one
  bool holds() const { return !owner_.expired() && holds_(); }

 private:
  std::weak_ptr<void> owner_;
  std::function<bool()> holds_;
};

// Any value as a counted object: for a node's user object or a notification.
template <class T>
struct Boxed : Object {
  explicit Boxed(T value = {}) : value(std::move(value)) {}
  T value;
};
using String = Boxed<std::string>;
using Array = Boxed<std::vector<Ref<Object>>>;
using Dictionary = Boxed<std::map<std::string, Ref<Object>>>;
