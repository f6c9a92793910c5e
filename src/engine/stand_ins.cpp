#include "engine/stand_ins.h"

#include <fnmatch.h>

#include <sstream>

#include "engine/files.h"
#include "engine/fonts.h"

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

std::string baseName(std::string_view name) { return std::string(name.substr(name.rfind('/') + 1)); }

// The last row that matches wins. A pattern without a folder is tried on the file's own name.
Look lookOf(std::string_view name) {
  static const auto& looks = *new auto(readLooks());
  std::string whole(name), base = baseName(name);
  for (auto look = looks.rbegin(); look != looks.rend(); ++look) {
    bool hasFolder = look->pattern.find('/') != std::string::npos;
    if (fnmatch(look->pattern.c_str(), (hasFolder ? whole : base).c_str(), 0) == 0) return *look;
  }
  return {};
}

// Muted and dark enough for the game's light texts; the looks and frames of one picture share their hue.
u32 colourOf(std::string_view name, bool large) {
  constexpr u32 kSmall[] = {0x7A5236E0, 0x8A3B32E0, 0x4C6A50E0, 0x48607AE0, 0x806C34E0, 0x66486AE0};
  std::string stem = baseName(name);
  u32 hash = 0;
  for (char c : stem.substr(0, stem.find_first_of("_."))) hash = hash * 31 + u8(c);
  return large ? 0x3A2E26FF : kSmall[hash % std::size(kSmall)];
}

void writeName(Pixels& pixels, std::string_view name) {
  constexpr int kSize = 9;
  std::string base = baseName(name);
  int pen = 3;
  for (char c : base.substr(0, base.find('.'))) {
    Pixels glyph = fonts::render(u8(c), kSize, false);
    for (int y = 0; y < glyph.height && y + 2 < pixels.height; ++y) {
      for (int x = 0; x < glyph.width && pen + x < pixels.width; ++x) {
        u8* point = pixels.at(pen + x, y + 2);
        int cover = glyph.at(x, y)[3] * 2 / 5;
        for (int channel = 0; channel < 4; ++channel) point[channel] += (255 - point[channel]) * cover / 255;
      }
    }
    pen += std::lround(fonts::advance(u8(c), false) * kSize + 0.3f);
  }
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
    for (int x = 0; x < look.width; ++x) std::memcpy(pixels.at(x, y), edge || x == 0 || x == look.width - 1 ? rim : fill, 4);
  }
  writeName(pixels, name);
  return pixels;
}

}  // namespace standIns
