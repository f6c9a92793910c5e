#include "host/stand_ins/painter.h"

#include "engine/fonts.h"
#include "platform/utf8.h"

namespace standIns {
namespace {

// Muted and dark enough for the game's light texts; the looks and frames of one picture share their hue.
u32 colourOf(std::string_view name, bool large) {
  constexpr u32 kSmall[] = {0x7A5236E0, 0x8A3B32E0, 0x4C6A50E0, 0x48607AE0, 0x806C34E0, 0x66486AE0};
  std::string stem(baseName(name));
  u32 hash = 0;
  for (char c : stem.substr(0, stem.find_first_of("_."))) hash = hash * 31 + u8(c);
  return large ? 0x3A2E26FF : kSmall[hash % std::size(kSmall)];
}

// In white, `strength` of 255 strong; what doesn't fit is cut off.
void write(Pixels& pixels, std::string_view text, int size, int left, int top, int strength) {
  for (size_t at = 0; at < text.size();) {
    char32_t letter = utf8::next(text, at);
    Pixels glyph = fonts::render(letter, size, false);
    for (int y = std::max(0, -top); y < glyph.height && top + y < pixels.height; ++y) {
      for (int x = std::max(0, -left); x < glyph.width && left + x < pixels.width; ++x) {
        u8* point = pixels.at(left + x, top + y);
        int cover = glyph.at(x, y)[3] * strength / 255;
        for (int channel = 0; channel < 4; ++channel) point[channel] += (255 - point[channel]) * cover / 255;
      }
    }
    left += std::lround(fonts::advance(letter, false) * size + 0.3f);
  }
}

// Its words, or else, faintly, its name.
void writeOn(Pixels& pixels, std::string_view name, const Look& look) {
  if (!look.words) {
    std::string base(baseName(name));
    return write(pixels, base.substr(0, base.find('.')), 9, 3, 2, 102);
  }
  float ems = 0;
  for (size_t at = 0; at < look.words->size();) ems += fonts::advance(utf8::next(*look.words, at), false);
  const float fitting = std::min(pixels.height * 0.75f, pixels.width * 0.85f / std::max(ems, 1.f));
  const int size = std::clamp<int>(fitting, 1, std::max(22, pixels.height / 4));
  const int lineHeight = size * fonts::lineHeight();
  write(pixels, *look.words, size, (pixels.width - ems * size) / 2,
        pixels.height * look.down.value_or(0.5f) - lineHeight / 2.f, 235);
}

}  // namespace

Pixels painted(std::string_view name, const Look& look) {
  Pixels pixels(look.width, look.height);
  u32 rgba = look.rgba.value_or(colourOf(name, look.width >= 200 && look.height >= 120));
  if (look.kind == Kind::Blank) return pixels;
  if (look.kind == Kind::Frame || look.kind == Kind::Effect || look.kind == Kind::Title) rgba &= ~0xE0u;
  u8 fill[4], rim[4];
  for (int channel = 0; channel < 4; ++channel) {
    fill[channel] = rgba >> (24 - 8 * channel);
    rim[channel] = std::min(255, fill[channel] + 50);
  }
  for (int y = 0; y < look.height; ++y) {
    bool edge = y == 0 || y == look.height - 1;
    if (y > 1 && !edge) {
      std::memcpy(pixels.at(0, y), pixels.at(0, 1), look.width * 4);
      continue;
    }
    for (int x = 0; x < look.width; ++x)
      std::memcpy(pixels.at(x, y), edge || x == 0 || x == look.width - 1 ? rim : fill, 4);
  }
  writeOn(pixels, name, look);
  return pixels;
}

}  // namespace standIns
