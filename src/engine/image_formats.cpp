/*
 * Turns the bytes of an image file into RGBA pixels, and pixels into a PNG file. decodeImage()
 * picks the decoder by the first bytes: PNG and JPEG go to SDL_image once their header shows an
 * acceptable size, a container is inflated and handed to decodePvr(), and so is whatever remains,
 * which fails there unless it has a PVR header. Broken input ends in an empty result at each
 * stage.
 */
#include "engine/image_formats.h"

#include <SDL_image.h>
#include <zlib.h>

namespace {

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

// The most that a container may inflate to.
constexpr size_t kLargestTexture = size_t(Texture::kLargestSide) * Texture::kLargestSide * 4 * 3 / 2;

// Bytes beyond the end read as 0.
u32 bigEndian(std::string_view bytes, size_t at, size_t count) {
  u32 value = 0;
  for (size_t i = at; i < at + count; ++i) value = value << 8 | (i < bytes.size() ? u8(bytes[i]) : 0);
  return value;
}

u32 littleEndian(std::string_view bytes, size_t at) { return __builtin_bswap32(bigEndian(bytes, at, 4)); }

bool fits(u32 width, u32 height) {
  return width > 0 && height > 0 && width <= Texture::kLargestSide && height <= Texture::kLargestSide;
}

// Sizes are read from the header first, since the decoder would allocate whatever a file claims.
bool jpegFits(std::string_view bytes) {
  // Walks the segments: 0xFF, a marker, then a length that counts its own two bytes. A segment at
  // 2 with length 16 puts the next at 20. Past the end the bytes read as 0, which ends the loop.
  for (size_t at = 2; bigEndian(bytes, at, 1) == 0xFF; at += 2 + bigEndian(bytes, at + 2, 2)) {
    while (bigEndian(bytes, at + 1, 1) == 0xFF) ++at;
    u32 marker = bigEndian(bytes, at + 1, 1);
    // The three markers left out lie in the range but hold tables or are reserved, not a picture's
    // size.
    bool startsFrame = marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
    // The height comes before the width in a frame header.
    if (startsFrame) return fits(bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2));
  }
  return false;
}

std::optional<Pixels> converted(int width, int height, u32 format, const void* data, int pitch) {
  Pixels pixels(width, height);
  if (SDL_ConvertPixels(width, height, format, data, pitch, SDL_PIXELFORMAT_RGBA32, pixels.bytes.data(), width * 4)) {
    return std::nullopt;
  }
  return pixels;
}

std::optional<Pixels> decodeWithLibrary(std::string_view bytes) {
  Surface loaded(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), bytes.size()), true), SDL_FreeSurface);
  // Only these need a third copy of the picture in memory.
  if (loaded && (SDL_ISPIXELFORMAT_INDEXED(loaded->format->format) || SDL_HasColorKey(loaded.get()))) {
    // SDL_ConvertPixels gets only a format code, so a palette or a colour key would be lost
    // without this step.
    loaded.reset(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0));
  }
  if (!loaded || !fits(loaded->w, loaded->h)) return std::nullopt;
  return converted(loaded->w, loaded->h, loaded->format->format, loaded->pixels, loaded->pitch);
}

void swapRedAndBlue(Pixels& pixels) {
  for (size_t at = 0; at + 2 < pixels.bytes.size(); at += 4) std::swap(pixels.bytes[at], pixels.bytes[at + 2]);
}

std::optional<Pixels> decodePvr(std::string_view bytes) {
  constexpr size_t kHeader = 52;
  constexpr struct {
    u8 oldCode;
    u32 channelBits, format;
  } kFormats[] = {{0x10, 0x04040404, SDL_PIXELFORMAT_RGBA4444},
                  {0x11, 0x05050501, SDL_PIXELFORMAT_RGBA5551},
                  {0x12, 0x08080808, SDL_PIXELFORMAT_RGBA32},
                  {0x13, 0x05060500, SDL_PIXELFORMAT_RGB565},
                  {0x15, 0x08080800, SDL_PIXELFORMAT_RGB24}};
  bool old = !bytes.starts_with("PVR\3");
  // The length is tested first, since substr() throws when it starts beyond the end.
  if (bytes.size() < kHeader || (old && bytes.substr(44, 4) != "PVR!")) return std::nullopt;
  u32 height = littleEndian(bytes, old ? 4 : 24), width = littleEndian(bytes, old ? 8 : 28);
  // In 64 bits, so that a huge metadata length can't wrap round and pass the test against the
  // file's size.
  u64 start = kHeader + (old ? 0 : u64(littleEndian(bytes, 48)));
  for (auto [oldCode, channelBits, format] : kFormats) {
    if (old ? u8(bytes[16]) != oldCode : bigEndian(bytes, 12, 4) != channelBits) continue;
    u64 pitch = u64(width) * SDL_BYTESPERPIXEL(format);
    // Only the first picture has to be there; bytes after it are ignored.
    if (!fits(width, height) || start + pitch * height > bytes.size()) break;
    auto pixels = converted(width, height, format, bytes.data() + start, pitch);
    const bool blueFirst = !old && bytes.substr(8, 3) == "bgr";
    if (pixels && blueFirst) swapRedAndBlue(*pixels);
    return pixels;
  }
  return std::nullopt;
}

// Sixteen bytes of header that end with the inflated length, then a zlib stream.
std::optional<Pixels> decodeContainer(std::string_view bytes) {
  constexpr size_t kHeader = 16;
  uLongf length = bigEndian(bytes, 12, 4);
  // Checked before the allocation below, which takes its size from the file.
  if (bytes.size() < kHeader || length > kLargestTexture) return std::nullopt;
  std::string inflated(length, '\0');
  // Fails if the stream holds more than the header says. If it holds less, `length` shrinks to
  // what was written and the rest is cut off below.
  if (uncompress(reinterpret_cast<Bytef*>(inflated.data()), &length,
                 reinterpret_cast<const Bytef*>(bytes.data() + kHeader), bytes.size() - kHeader) != Z_OK) {
    return std::nullopt;
  }
  return decodePvr(std::string_view(inflated).substr(0, length));
}

}  // namespace

std::optional<Pixels> decodeImage(std::string_view bytes) {
  if (bytes.starts_with("\x89PNG")) {
    return fits(bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4)) ? decodeWithLibrary(bytes) : std::nullopt;
  }
  if (bytes.starts_with("\xFF\xD8")) return jpegFits(bytes) ? decodeWithLibrary(bytes) : std::nullopt;
  return bytes.starts_with("CCZ!") ? decodeContainer(bytes) : decodePvr(bytes);
}

bool savePng(const Pixels& pixels, const std::string& path) {
  // The surface borrows the pixels and doesn't free them, so they must stay alive until the file
  // is written.
  Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<u8*>(pixels.bytes.data()), pixels.width, pixels.height,
                                                     32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
                  SDL_FreeSurface);
  return surface && IMG_SavePNG(surface.get(), path.c_str()) == 0;
}
