/*
 * Gives a character's width, its picture and its place on a shared texture. New characters go
 * through faces(), which opens the fonts on first use, and faceWith(), which picks one. glyph()
 * asks the atlas, which calls render() for what it doesn't know and uploads the result. The faces,
 * their current sizes, the known widths and the atlas are shared without a lock, so calls from
 * different threads must not overlap.
 */
#include "engine/fonts.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/files.h"
#include "engine/painter.h"
#include "platform/log.h"

namespace fonts {
namespace {

// All measures are taken at this size and scaled, so a layout is the same on every screen.
constexpr int kMeasuringSize = 256;
constexpr int kPageSide = 1024;
constexpr int kMostPages = 4;
constexpr long kSimplifiedChinese = 2;  // in the phones' collections, behind the Japanese and the Korean face

constexpr struct {
  const char* file;
  bool boldOnly;
} kChain[] = {{"fonts/bold.ttf", true},
              {"fonts/default.ttf", false},
              {"/system/fonts/DroidSans-Bold.ttf", true},
              {"/system/fonts/DroidSans.ttf", false},
              {"/system/fonts/DroidSansFallback.ttf", false},
              {"/system/fonts/NotoSansCJK-Regular.ttc", false},
              {"/system/fonts/SECCJK-Regular.ttc", false}};

struct Face {
  TTF_Font* font;
  bool boldOnly;
  int size = kMeasuringSize;

  // Measuring and rendering share one font object, so both must set its size here, or `size` would
  // no longer match it. A change drops the glyphs that SDL_ttf has cached.
  TTF_Font* at(int wanted) {
    if (std::exchange(size, wanted) != wanted) TTF_SetFontSize(font, wanted);
    return font;
  }
};

// In memory, where reading a new character costs no trip to the file.
TTF_Font* openMapped(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return nullptr;
  struct stat facts {};
  void* bytes = fstat(file, &facts) == 0 ? mmap(nullptr, facts.st_size, PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
  // The mapping outlasts the descriptor. It must also outlast the font, which reads from it
  // without a copy.
  close(file);
  if (bytes == MAP_FAILED) return nullptr;
  const auto face = [&](long number) {
    return TTF_OpenFontIndexRW(SDL_RWFromConstMem(bytes, int(facts.st_size)), true, kMeasuringSize, number);
  };
  // A file with a single face has no such index and opens at 0. Each attempt needs its own stream,
  // as SDL_ttf closes it even on failure.
  TTF_Font* font = face(kSimplifiedChinese);
  return font ? font : face(0);
}

// Once a font is found the list stays as it is, so pointers to its elements remain good. While it
// is empty, the search is repeated only if the package root has changed since the last one.
std::vector<Face>& faces() {
  static auto& faces = *new std::vector<Face>;
  static std::string searchedBelow = "?";
  if (!faces.empty() || std::exchange(searchedBelow, files::packageRoot()) == files::packageRoot()) return faces;
  TTF_Init();
  for (auto [file, boldOnly] : kChain) {
    std::string path = files::fullPath(file);
    if (path.empty()) continue;
    TTF_Font* font = openMapped(path);
    if (!font) logInfo("%s is no font", path.c_str());
    if (!font) continue;
    TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    faces.push_back({font, boldOnly});
  }
  return faces;
}

// Regular text skips the bold-only faces; bold text falls through to the regular ones. If no face
// has the character, the first one stands in, even a bold one. Null means that no font was opened.
Face* faceWith(char32_t character, bool bold) {
  for (Face& face : faces()) {
    if ((bold || !face.boldOnly) && TTF_GlyphIsProvided32(face.font, character)) return &face;
  }
  return faces().empty() ? nullptr : &faces().front();
}

// Glyphs lie on shelves. When the pages are full the atlas starts anew; labels keep the old pages that they use.
class Atlas {
 public:
  const Glyph& find(char32_t character, int pixelSize, bool bold) {
    // For 'A' (65) at 20 pixels in bold the key is 65 << 32 | 41. A negative size would overwrite
    // the character's bits.
    u64 key = u64(character) << 32 | pixelSize << 1 | bold;
    if (auto known = glyphs_.find(key); known != glyphs_.end()) return known->second;
    Glyph glyph = store(render(character, pixelSize, bold));
    return glyphs_[key] = glyph;
  }

 private:
  struct Placed {
    int x, y;
    Pixels pixels;
  };

  Glyph store(Pixels pixels) {
    // The limit makes sure that a glyph fits on a fresh page. find() remembers the empty result
    // too, so a blank isn't rendered again.
    if (pixels.bytes.empty() || std::max(pixels.width, pixels.height) > kPageSide / 2) return {};
    // After a shelf at y 1 with glyphs 24 high, the next starts at 27. The gap keeps smoothing
    // from picking up neighbours.
    if (x_ + pixels.width >= kPageSide) x_ = 1, y_ += std::exchange(shelfHeight_, 0) + 2;
    if (!page_ || y_ + pixels.height >= kPageSide) newPage();
    Glyph glyph{page_, {x_, y_, pixels.width, pixels.height}};
    painter().updatePart(*page_, x_, y_, pixels);
    shelfHeight_ = std::max(shelfHeight_, pixels.height);
    int x = std::exchange(x_, x_ + pixels.width + 2);
    placed_->push_back({x, y_, std::move(pixels)});
    return glyph;
  }

  void newPage() {
    if (++pages_ > kMostPages) pages_ = 1, glyphs_.clear();
    placed_ = std::make_shared<std::vector<Placed>>();
    // The function shares the list with store(), so a page composed later includes the glyphs
    // added since.
    page_ = make<Texture>("glyphs", Size(kPageSide, kPageSide), [placed = placed_] { return compose(*placed); });
    x_ = y_ = 1, shelfHeight_ = 0;
  }

  // Clear white between the glyphs, or smoothing would give them dark rims.
  static Pixels compose(const std::vector<Placed>& placed) {
    Pixels page(kPageSide, kPageSide);
    for (int x = 0; x < kPageSide; ++x) std::memset(page.at(x, 0), 255, 3);
    for (int y = 1; y < kPageSide; ++y) std::memcpy(page.at(0, y), page.at(0, 0), kPageSide * 4);
    for (auto& [x, y, pixels] : placed) {
      for (int row = 0; row < pixels.height; ++row)
        std::memcpy(page.at(x, y + row), pixels.at(0, row), pixels.width * 4);
    }
    return page;
  }

  std::unordered_map<u64, Glyph> glyphs_;
  Ref<Texture> page_;
  std::shared_ptr<std::vector<Placed>> placed_;
  int pages_ = 0, x_ = 1, y_ = 1, shelfHeight_ = 0;
};

}  // namespace

float advance(char32_t character, bool bold) {
  static auto& known = *new std::unordered_map<u32, float>;
  if (character < ' ') return 0;
  if (auto found = known.find(character << 1 | bold); found != known.end()) return found->second;
  Face* face = faceWith(character, bold);
  // This guess isn't remembered, so a font found later still supplies the true width.
  if (!face) return character < 0x1100 ? 0.55f : 1;
  int pixels = 0;
  TTF_GlyphMetrics32(face->at(kMeasuringSize), character, nullptr, nullptr, nullptr, nullptr, &pixels);
  return known[character << 1 | bold] = float(pixels) / kMeasuringSize;
}

float lineHeight() { return 1.17f; }

Pixels render(char32_t character, int pixelSize, bool bold) {
  Face* face = character > ' ' ? faceWith(character, bold) : nullptr;
  SDL_Surface* surface =
      face ? TTF_RenderGlyph32_Blended(face->at(pixelSize), character, {255, 255, 255, 255}) : nullptr;
  if (!surface) return {};
  Pixels pixels(surface->w, surface->h);
  SDL_ConvertPixels(surface->w, surface->h, surface->format->format, surface->pixels, surface->pitch,
                    SDL_PIXELFORMAT_RGBA32, pixels.bytes.data(), surface->w * 4);
  SDL_FreeSurface(surface);
  return pixels;
}

const Glyph& glyph(char32_t character, int pixelSize, bool bold) {
  static auto& atlas = *new Atlas;
  return atlas.find(character, pixelSize, bold);
}

}  // namespace fonts
