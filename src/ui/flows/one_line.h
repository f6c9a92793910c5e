#pragma once

// Another player's words without his line breaks, with which they would cover whatever stands around them.
inline std::string inOneLine(std::string_view words) {
  std::string line(words);
  std::replace_if(
      line.begin(), line.end(), [](char c) { return c == '\n' || c == '\r'; }, ' ');
  return line;
}
