#include "config/text_table.h"

void TextTable::set(std::string_view key, std::string_view text) {
  std::lock_guard guard(m_lock);
  m_texts[std::string(key)] = text;
}

std::optional<std::string> TextTable::find(std::string_view key) const {
  std::lock_guard guard(m_lock);
  auto found = m_texts.find(key);
  if (found == m_texts.end()) return std::nullopt;
  return found->second;
}
