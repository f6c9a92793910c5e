#pragma once

// Pieces of markup for the chat lines that the client words itself.
namespace chat {

// A text that a player chose, made harmless inside markup.
inline std::string escaped(std::string_view text) {
  std::string safe;
  for (const char c : text) {
    switch (c) {
      case '&': safe += "&amp;"; break;
      case '<': safe += "&lt;"; break;
      case '>': safe += "&gt;"; break;
      case '"': safe += "&quot;"; break;
      case '\'': safe += "&apos;"; break;
      default: safe += c;
    }
  }
  return safe;
}

inline std::string highlighted(const std::string& markup) { return "<font color='#FFFF00'>" + markup + "</font>"; }

// `event` is the link's kind and its arguments, joined by commas.
inline std::string linkStart(const std::string& event) {
  return "<font color='#FFFF00'><a href='event:" + event + "'>";
}
inline constexpr char kLinkEnd[] = "</a></font>";

}  // namespace chat
