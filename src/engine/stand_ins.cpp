#include "engine/stand_ins.h"

#include <fnmatch.h>

#include <sstream>

#include "engine/files.h"
#include "engine/fonts.h"
#include "platform/utf8.h"

namespace standIns {
namespace {

struct Look {
  std::string pattern;
  int width = 48, height = 48;
  std::optional<u32> rgba;
};

std::vector<Look> readLooks() {
  std::vector<Look> looks;
  std::istringstream lines(files::read("stand_ins.txt").value_or(""));
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    Look look;
    if (line.starts_with('#') || !(words >> look.pattern >> look.width >> look.height)) continue;
    look.width = std::clamp(look.width, 1, Texture::kLargestSide);
    look.height = std::clamp(look.height, 1, Texture::kLargestSide);
    if (std::string colour; words >> colour && colour.starts_with('#') && colour.size() > 1) {
      u32 value = std::strtoul(colour.c_str() + 1, nullptr, 16);
      look.rgba = colour.size() > 7 ? value : value << 8 | 255;
    }
    looks.push_back(look);
  }
  return looks;
}

// What a player would read on a picture.
struct Caption {
  std::string pattern, words;
  float down = 0.5f;  // where they stand, as a share of the height
};

std::vector<Caption> readCaptions() {
  std::vector<Caption> captions;
  std::istringstream lines(files::read("stand_in_words.txt").value_or(""));
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    Caption caption;
    if (line.starts_with('#') || !(words >> caption.pattern >> caption.words)) continue;
    if (float down; words >> down) caption.down = std::clamp(down, 0.f, 1.f);
    captions.push_back(caption);
  }
  return captions;
}

std::string baseName(std::string_view name) { return std::string(name.substr(name.rfind('/') + 1)); }

// The last row that matches wins. A pattern without a folder is tried on the file's own name.
template <class Row>
Row rowOf(const std::vector<Row>& rows, std::string_view name) {
  std::string whole(name), base = baseName(name);
  for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
    bool hasFolder = row->pattern.find('/') != std::string::npos;
    if (fnmatch(row->pattern.c_str(), (hasFolder ? whole : base).c_str(), 0) == 0) return *row;
  }
  return {};
}

Look lookOf(std::string_view name) {
  static const auto& looks = *new auto(readLooks());
  return rowOf(looks, name);
}

// Muted and dark enough for the game's light texts; the looks and frames of one picture share their hue.
u32 colourOf(std::string_view name, bool large) {
  constexpr u32 kSmall[] = {0x7A5236E0, 0x8A3B32E0, 0x4C6A50E0, 0x48607AE0, 0x806C34E0, 0x66486AE0};
  std::string stem = baseName(name);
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
void writeOn(Pixels& pixels, std::string_view name) {
  static const auto& captions = *new auto(readCaptions());
  const Caption caption = rowOf(captions, name);
  if (caption.words.empty()) {
    std::string base = baseName(name);
    return write(pixels, base.substr(0, base.find('.')), 9, 3, 2, 102);
  }
  float ems = 0;
  for (size_t at = 0; at < caption.words.size();) ems += fonts::advance(utf8::next(caption.words, at), false);
  const float fitting = std::min(pixels.height * 0.75f, pixels.width * 0.85f / std::max(ems, 1.f));
  const int size = std::clamp<int>(fitting, 1, std::max(22, pixels.height / 4));
  const int lineHeight = size * fonts::lineHeight();
  write(pixels, caption.words, size, (pixels.width - ems * size) / 2, pixels.height * caption.down - lineHeight / 2.f,
        235);
}

}  // namespace

Size sizeOf(std::string_view name) {
  Look look = lookOf(name);
  return {look.width, look.height};
}

Pixels paint(std::string_view name) {
  Look look = lookOf(name);
  Pixels pixels(look.width, look.height);
  u32 rgba = look.rgba.value_or(colourOf(name, look.width >= 200 && look.height >= 120));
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
  writeOn(pixels, name);
  return pixels;
}

}  // namespace standIns
