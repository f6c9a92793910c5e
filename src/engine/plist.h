#pragma once

// A property list: nested dictionaries and arrays whose leaves are kept as text ("true" and "false" for flags).
struct Plist {
  std::string key;  // under which its dictionary holds it
  std::string text;
  std::vector<Plist> entries;

  // An empty value if there is none.
  const Plist& operator[](std::string_view wanted) const;

  static std::optional<Plist> read(std::string_view file);  // nothing if it is missing or broken
};
