#pragma once

#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

// Texts by key. The loading screen reads them while the loading thread still adds more.
class TextTable {
 public:
  void set(std::string_view key, std::string_view text);
  std::optional<std::string> find(std::string_view key) const;

 private:
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };

  mutable std::mutex m_lock;
  std::unordered_map<std::string, std::string, Hash, std::equal_to<>> m_texts;
};
