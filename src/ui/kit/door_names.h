#pragma once

// "CVIPPay"_door is that catalogue name, and puts it on the list of the windows that somebody means to open. The list
// is complete when the program starts, whether or not the line ever runs; `closed_doors` prints what is missing of it.

namespace catalogue {

inline std::set<std::string_view>& wanted() {
  static std::set<std::string_view> names;
  return names;
}

void remove(std::string_view name);  // for tests that put a window of their own behind a name

template <size_t Size>
struct Spelling {
  constexpr Spelling(const char (&text)[Size]) { std::copy_n(text, Size, letters); }
  char letters[Size];
};

template <Spelling Name>
struct Wanted {
  static inline const bool listed = wanted().insert(Name.letters).second;
};

}  // namespace catalogue

template <catalogue::Spelling Name>
constexpr const char* operator""_door() {
  static_cast<void>(&catalogue::Wanted<Name>::listed);
  return Name.letters;
}
