/*
 * Walks UTF-8 one character at a time. Length, substr and cutToBytes all step with next, so they
 * agree on where characters begin, even in broken text.
 */
#include "platform/utf8.h"

namespace utf8 {

static bool continues(char byte) { return (byte & 0xC0) == 0x80; }

// Needs at below the size of the text. On broken input only the first byte is passed, so the
// following call tries again at the next one.
char32_t next(std::string_view text, size_t& at) {
  constexpr char32_t kBroken = 0xFFFD, kLowest[] = {0, 0x80, 0x800, 0x10000};
  unsigned char lead = text[at++];
  if (lead < 0x80) return lead;
  size_t more = lead >= 0xF8 ? 0 : lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC0 ? 1 : 0;
  if (more == 0 || text.size() - at < more) return kBroken;
  // Keeps the payload bits of the lead: C3 A9 gives 3, then 3 << 6 | 0x29 = 0xE9.
  char32_t character = lead & (0x3F >> more);
  for (char byte : text.substr(at, more)) {
    if (!continues(byte)) return kBroken;
    character = character << 6 | (byte & 0x3F);
  }
  // Refuses characters written with more bytes than they need, such as C0 80 for 0.
  if (character < kLowest[more] || character > 0x10FFFF) return kBroken;
  at += more;
  return character;
}

void append(std::string& text, char32_t character) {
  constexpr unsigned char kLead[] = {0, 0xC0, 0xE0, 0xF0};
  int more = (character >= 0x80) + (character >= 0x800) + (character >= 0x10000);
  // The lead takes the highest bits and each further byte six more: 0x20AC becomes E2 82 AC.
  text += char(kLead[more] | character >> 6 * more);
  while (more-- > 0) text += char(0x80 | (character >> 6 * more & 0x3F));
}

size_t length(std::string_view text) {
  size_t count = 0;
  for (size_t at = 0; at < text.size(); ++count) next(text, at);
  return count;
}

std::string_view substr(std::string_view text, size_t firstCharacter, size_t characters) {
  size_t begin = 0;
  while (firstCharacter-- > 0 && begin < text.size()) next(text, begin);
  size_t end = begin;
  while (characters-- > 0 && end < text.size()) next(text, end);
  return text.substr(begin, end - begin);
}

std::string_view cutToBytes(std::string_view text, size_t bytes) {
  if (text.size() <= bytes) return text;
  size_t kept = 0;
  // Ends before the text does, as that is longer than bytes. Cutting "aé", three bytes, to two
  // keeps "a".
  for (size_t at = 0; next(text, at), at <= bytes;) kept = at;
  return text.substr(0, kept);
}

std::string shortened(std::string_view text, size_t bytes, size_t characters) {
  return text.size() > bytes ? std::string(substr(text, 0, characters)) + "..." : std::string(text);
}

}  // namespace utf8
