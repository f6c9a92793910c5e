#pragma once

// Texts are UTF-8 everywhere. A byte that is no part of a well-formed character counts as one character, U+FFFD.
namespace utf8 {

char32_t next(std::string_view text, size_t& at);  // the character at `at`, which moves past it
void append(std::string& text, char32_t character);
size_t length(std::string_view text);
std::string_view substr(std::string_view text, size_t firstCharacter, size_t characters = std::string_view::npos);
std::string_view cutToBytes(std::string_view text, size_t bytes);  // never inside a character
// A text of more than `bytes` is cut to so many characters and dots.
std::string shortened(std::string_view text, size_t bytes, size_t characters);

}  // namespace utf8
