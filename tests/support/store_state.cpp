/*
 * Turns the members of the game's store into texts that can be compared, and changes them in bulk.
 * Both jobs walk the ALL_MEMBERS table with a macro and leave each value to `tell` or `fill`,
 * which choose a branch by its type at compile time. Texts taken before and after an action show
 * which members it has changed.
 */
#include "support/store_state.h"

#include "state/store/all_members.h"
#include "support/robot_link.h"

namespace {

template <class T>
inline constexpr bool kAtomic = false;
template <class T>
inline constexpr bool kAtomic<std::atomic<T>> = true;

template <class T>
concept Number = std::is_arithmetic_v<T> || std::is_enum_v<T>;
template <class T>
concept Text = std::is_base_of_v<std::string, T>;
template <class T>
concept Wired = requires(T& value, Protocol::Wire& io) {
  value.wire(io);
};
template <class T>
concept List = requires(T& value) {
  value.begin(), value.size();
};
template <class T>
concept Pair = requires(T& value) {
  value.first, value.second;
};

// The order of the branches matters: a string has begin() and size() too, so Text must come before
// List. A type that fits no branch adds nothing.
void tell(std::string& out, const auto& value) {
  using T = std::remove_cvref_t<decltype(value)>;
  if constexpr (kAtomic<T>) {
    tell(out, value.load());
  } else if constexpr (Number<T>) {
    out += std::to_string(static_cast<double>(value)) + ' ';
  } else if constexpr (Text<T>) {
    out += value + ' ';
  } else if constexpr (std::is_pointer_v<T>) {
    // The address would differ from run to run, so only its presence is told.
    out += value ? "record " : "none ";
  } else if constexpr (List<T>) {
    // A map from 1 to 2 gives "1: 1.000000 2.000000 ", an empty one "0: ".
    out += std::to_string(value.size()) + ": ";
    for (const auto& entry : value) tell(out, entry);
  } else if constexpr (Wired<T>) {
    out += bytesOf(value);
  } else if constexpr (Pair<T>) {
    tell(out, value.first), tell(out, value.second);
  } else if constexpr (std::is_trivially_copyable_v<T>) {
    out.append(reinterpret_cast<const char*>(&value), sizeof value);
  }
}

void fill(auto& value) {
  using T = std::remove_cvref_t<decltype(value)>;
  if constexpr (kAtomic<T>) {
    value = !value.load();
  } else if constexpr (Number<T>) {
    value = static_cast<T>(static_cast<int>(value) + 1);
  } else if constexpr (Text<T>) {
    value += "his";
  } else if constexpr (std::is_pointer_v<T>) {
  } else if constexpr (requires { value.try_emplace({}); }) {
    // Adds an entry under the default key; one that is there already stays as it is.
    value.try_emplace({});
  } else if constexpr (requires { value.emplace_back(); }) {
    value.emplace_back();
  } else if constexpr (List<T>) {
    for (auto& entry : value) fill(entry);
  } else if constexpr (Wired<T>) {
    value = Protocol::sample<T>();
  } else if constexpr (std::is_trivially_copyable_v<T>) {
    // Flips the lowest bit of the first byte, which is enough to change the bytes that `tell`
    // copies.
    reinterpret_cast<u8&>(value) ^= 1;
  }
}

}  // namespace

StoreState storeState() {
  StoreState all;
#define TELL(name, ...) tell(all[#name], GlobelValue::name);
  ALL_MEMBERS(TELL)
  TELL(s2c_msg)
  return all;
}

const std::set<std::string>& lastingMembers() {
  static const std::set<std::string> lasting = [] {
    std::set<std::string> names;
// The column is compared as text, so the word in the row needs no definition.
#define ADD_IF_LASTING(name, first, atNewLogin, ...) \
  if (std::string_view(#atNewLogin) == "lasts") names.insert(#name);
    ALL_MEMBERS(ADD_IF_LASTING)
    return names;
  }();
  return lasting;
}

void fillStore() {
#define FILL(name, ...) fill(GlobelValue::name);
  ALL_MEMBERS(FILL)
}
