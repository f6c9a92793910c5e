#pragma once

// Runs `forget` whenever another player enters. Main thread.
bool atPlayerChange(std::function<void()> forget);

// A value outside the store that belongs to the player: it takes its first value again when another one enters.
//
//   static inline ForPlayer<bool> isAutoDraft;
//   static inline ForPlayer<std::vector<Drawn>> itemsGet;
//
// Only for what lives as long as the program. A copy is a plain value.
template <class T>
class ForPlayer {
 public:
  explicit ForPlayer(T first = {}) : value_(first) {
    atPlayerChange([this, first] { value_ = first; });
  }
  T& operator=(T value) { return value_ = value; }
  operator T&() { return value_; }
  operator const T&() const { return value_; }

 private:
  T value_;
};

template <class T>
requires std::is_class_v<T>
class ForPlayer<T> : public T {
 public:
  explicit ForPlayer(T first = {}) : T(first) {
    atPlayerChange([this, first = std::move(first)] { T::operator=(first); });
  }
  using T::operator=;
};
