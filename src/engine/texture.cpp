#include "engine/texture.h"

#include <sys/stat.h>

#include "engine/files.h"
#include "engine/image_formats.h"
#include "engine/painter.h"
#include "engine/plist.h"
#include "engine/stand_ins.h"
#include "platform/log.h"

Texture::Texture(std::string name, Size size, std::function<Pixels()> source)
    : name_(std::move(name)), size_(size), source_(std::move(source)) {}

Texture::Texture(std::string name, Pixels pixels) : name_(std::move(name)), size_(pixels.width, pixels.height) {
  source_ = [kept = std::move(pixels)] { return kept; };
}

Texture::~Texture() { painter().forget(*this); }

SpriteFrame::SpriteFrame(Texture* whole) : SpriteFrame(whole, {{}, whole ? whole->size() : Size{}}) {}

// An original size of 0 x 0 means that nothing was trimmed off, so the rectangle's size is taken.
SpriteFrame::SpriteFrame(Texture* texture, Rect rect, bool rotated, Vec offset, Size originalSize)
    : name(texture ? texture->name() : ""),
      texture(texture),
      rect(rect),
      rotated(rotated),
      offset(offset),
      originalSize(originalSize == Size{} ? rect.size() : originalSize) {}

// The offset runs from centre to centre with y up; the result is measured from the top left with y
// down. A 20 x 10 rectangle in a 40 x 30 picture with offset (5, 3) lies at (10 + 5, 10 - 3) =
// (15, 7).
Rect SpriteFrame::trimmedArea() const {
  return {(originalSize.width - rect.width) / 2 + offset.x, (originalSize.height - rect.height) / 2 - offset.y,
          rect.width, rect.height};
}

// rect keeps the upright width and height even when the picture was packed turned. With rect (2,
// 2, 40, 30) the turned block is 30 wide and 40 high, and the picture's top left lands on the
// block's top right, (32, 2).
Vec SpriteFrame::inTexture(Vec point) const {
  point -= trimmedArea().origin();
  return rect.origin() + (rotated ? Vec(rect.height - point.y, point.x) : point);
}

Pixels SpriteFrame::pixels() const {
  auto side = [](float length) { return int(std::clamp<float>(length, 0, Texture::kLargestSide)); };
  Pixels upright(side(originalSize.width), side(originalSize.height));
  Pixels packed = texture ? texture->pixels() : Pixels{};
  // Pixels per point: a texture 100 points wide with 200 pixels gives 2, so the point 10.5 reads
  // pixel 21.
  const float fineness = packed.bytes.empty() ? 1 : packed.width / texture->size().width;
  Rect area = trimmedArea();
  for (int y = 0; y < upright.height; ++y) {
    for (int x = 0; x < upright.width; ++x) {
      // Points are taken at pixel centres. In a turned frame 30 high, row 0 then reads 29.5,
      // inside the block; without the half it would read 30, one past it. The negated test also
      // turns away NaN.
      Vec point(x + 0.5f, y + 0.5f), from = inTexture(point) * fineness;
      if (!area.contains(point) || !(from.x >= 0 && from.y >= 0 && from.x < packed.width && from.y < packed.height))
        continue;
      std::memcpy(upright.at(x, y), packed.at(from.x, from.y), 4);
    }
  }
  return upright;
}

// The caches of textures, sheets and frames.
struct TextureFiles {
  struct Cached {
    Ref<Texture> texture;  // null: this version of the file can't be read
    // Inode, size, and the seconds and nanoseconds of the last change. A file replaced under the
    // same path differs here and is decoded again.
    std::array<i64, 4> version;
  };
  struct Sheet {
    std::vector<Ref<SpriteFrame>> frames;
    // False once unloaded; the sheet then stays until its frames are out of use.
    bool loaded = true;
    // The number of its latest load. The higher one wins a name that two sheets share.
    u64 turn = 0;
  };

  std::map<std::string, Cached, std::less<>> byPath;
  std::map<std::string, Ref<Texture>, std::less<>> standIns;
  std::map<std::string, Sheet, std::less<>> sheets;
  std::map<std::string, Ref<SpriteFrame>, std::less<>> frames, standInFrames;
  u64 sheetLoads = 0;

  static std::optional<Pixels> decode(const std::string& path) { return decodeImage(files::read(path).value_or("")); }

  Texture* at(const std::string& path, std::string_view file) {
    struct stat facts;
    if (stat(path.c_str(), &facts) != 0) return nullptr;
    std::array<i64, 4> version{i64(facts.st_ino), facts.st_size, facts.st_mtim.tv_sec, facts.st_mtim.tv_nsec};
    if (auto known = byPath.find(path); known != byPath.end() && known->second.version == version) {
      return known->second.texture;
    }
    auto pixels = decode(path);
    if (!pixels) {
      logInfo("%s is no picture that can be shown", path.c_str());
      // The failure is remembered, so a broken file is not decoded again until its version
      // changes.
      byPath[path] = {nullptr, version};
      return nullptr;
    }
    // The source holds the path and reads the file again when asked. The size must be taken before
    // the pixels are moved away below.
    auto* texture = make<Texture>(std::string(file), Size(pixels->width, pixels->height),
                                  [path] { return decode(path).value_or(Pixels{}); });
    painter().keepDecoded(*texture, std::move(*pixels));
    byPath[path] = {texture, version};
    return texture;
  }

  // Copying into the storage may have been cut off, so the package has the last word.
  Texture* real(std::string_view file) {
    Texture* texture = at(files::fullPath(file), file);
    return texture ? texture : at(files::fullPath(file, files::Order::PackageFirst), file);
  }

  static void markStandIn(Texture& texture) { texture.standIn_ = true; }

  Texture* standIn(std::string_view file) {
    // Before :: this name means the namespace; elsewhere in the struct it is the map.
    standIns::Supplier* supplier = standIns::supplier();
    if (!supplier || file.empty()) return nullptr;
    std::string name(file);
    Ref<Texture>& texture = standIns[name];
    if (!texture) {
      // The size is asked for now, the painting waits until pixels are wanted. The source keeps
      // the bare pointer, so the supplier has to outlive the texture.
      texture = Ref<Texture>::adopt(new Texture(name, supplier->sizeOf(name), [=] { return supplier->paint(name); }));
      markStandIn(*texture);
    }
    return texture;
  }

  bool inUse(const Sheet& sheet) const {
    return std::any_of(sheet.frames.begin(), sheet.frames.end(), [&](auto& frame) {
      auto named = frames.find(frame->name);
      // The sheet holds one reference, and the name map a second if the name still leads to this
      // frame. With both, a count of 2 means unused and 3 means somebody shows it. One frame in
      // use keeps the whole sheet.
      return frame->retainCount() > 1 + (named != frames.end() && named->second.get() == frame);
    });
  }

  void dropUnloadedSheets() {
    size_t dropped = std::erase_if(sheets, [&](auto& entry) {
      if (entry.second.loaded || inUse(entry.second)) return false;
      for (auto& frame : entry.second.frames) {
        // A newer sheet may have taken the name over; its entry must stay.
        if (frames::findReal(frame->name) == frame) frames.erase(frame->name);
      }
      return true;
    });
    if (dropped == 0) return;
    // A dropped sheet may have covered equal names of sheets that stay; the newest of these gets them back.
    std::map<u64, Sheet*, std::greater<>> newestFirst;
    // Turns are unique, so no sheet is lost here. emplace leaves taken names alone, which is why
    // the newest goes first: if sheets 1, 2 and 3 share a name and 3 is dropped, 2 gets it.
    for (auto& [name, sheet] : sheets) newestFirst[sheet.turn] = &sheet;
    for (auto& [turn, sheet] : newestFirst) {
      for (auto& frame : sheet->frames) frames.emplace(frame->name, frame);
    }
  }
};

static TextureFiles& cache() {
  // Not destroyed at exit, so the cached textures don't call the painter while the program is
  // being torn down.
  static auto& files = *new TextureFiles;
  return files;
}

void standIns::markAsOne(Texture& copy) { TextureFiles::markStandIn(copy); }

Texture* textures::load(std::string_view file) {
  Texture* texture = cache().real(file);
  return texture ? texture : cache().standIn(file);
}

void textures::dropUnused() {
  // A count of 1 is the map's own reference.
  auto unheld = [](auto& entry) { return entry.second->retainCount() == 1; };
  cache().dropUnloadedSheets();
  std::erase_if(cache().standInFrames, unheld);
  std::erase_if(cache().standIns, unheld);
  std::erase_if(cache().byPath, [](auto& entry) {
    const Ref<Texture>& texture = entry.second.texture;
    return !texture || texture->retainCount() == 1;
  });
}

int textures::count() { return cache().byPath.size() + cache().standIns.size(); }

namespace frames {
namespace {

// The numbers of a text such as "{{2,2},{40,30}}"; missing and absurd ones are 0.
std::array<float, 4> numbers(const Plist& value) {
  std::array<float, 4> found{};
  const char* at = value.text.c_str();
  for (float& number : found) {
    char* end;
    // When no number follows, end stays put and the rest become 0: "{5,x,7}" gives 5, 0, 0, 0. The
    // test below is negated so that NaN becomes 0 as well.
    number = std::strtof(at + std::strspn(at, "{}, "), &end);
    if (!(std::abs(number) < 1e6f)) number = 0;
    at = end;
  }
  return found;
}

SheetFrame describeFrame(const Plist& frame, int format) {
  auto number = [&](const char* key) { return numbers(frame[key])[0]; };
  auto point = [&](const char* key) { return Vec(numbers(frame[key])[0], numbers(frame[key])[1]); };
  auto size = [&](const char* key) { return Size(point(key).x, point(key).y); };
  if (format == 0) {
    return {frame.key,
            {number("x"), number("y"), number("width"), number("height")},
            false,
            {number("offsetX"), number("offsetY")},
            {std::abs(number("originalWidth")), std::abs(number("originalHeight"))}};
  }
  if (format == 3) {
    return {frame.key,
            {point("textureRect"), size("spriteSize")},
            frame["textureRotated"].text == "true",
            point("spriteOffset"),
            size("spriteSourceSize")};
  }
  // Formats 1 and 2 share these keys, but only 2 can have turned frames. A missing source size
  // reads as 0 x 0, which SpriteFrame takes as untrimmed.
  auto [x, y, width, height] = numbers(frame["frame"]);
  return {frame.key,
          {x, y, width, height},
          format == 2 && frame["rotated"].text == "true",
          point("offset"),
          size("sourceSize")};
}

std::vector<SheetFrame> describe(const std::string& path) {
  std::vector<SheetFrame> described;
  Plist sheet = Plist::read(path).value_or(Plist{});
  // A list without a format counts as format 0. An empty result means failure to the callers.
  int format = numbers(sheet["metadata"]["format"])[0];
  if (format < 0 || format > 3) return described;
  for (auto& frame : sheet["frames"].entries) described.push_back(describeFrame(frame, format));
  return described;
}

bool readSheet(std::string_view plist, files::Order order) {
  const std::string stem(plist.substr(0, plist.rfind('.')));
  Texture* texture = nullptr;
  for (const std::string& file : {stem + ".pvr.ccz", stem + ".png"}) {
    if (!texture) texture = cache().at(files::fullPath(file, order), file);
  }
  if (!texture) return false;

  auto known = cache().sheets.find(plist);
  // The list is read again only when the texture is a new object, as after a change of its file.
  // front() is valid because a sheet without frames is not stored.
  if (known == cache().sheets.end() || known->second.frames.front()->texture != texture) {
    TextureFiles::Sheet sheet;
    for (auto& [name, rect, rotated, offset, originalSize] : describe(files::fullPath(plist, order))) {
      sheet.frames.push_back(Ref<SpriteFrame>::adopt(new SpriteFrame(texture, rect, rotated, offset, originalSize)));
      sheet.frames.back()->name = name;
    }
    if (sheet.frames.empty()) return false;
    known = cache().sheets.insert_or_assign(std::string(plist), std::move(sheet)).first;
  }
  known->second.loaded = true;
  known->second.turn = ++cache().sheetLoads;
  // Loading a known sheet again also brings its names back to the front.
  for (auto& frame : known->second.frames) cache().frames[frame->name] = frame;
  return true;
}

}  // namespace

std::vector<SheetFrame> describeSheet(std::string_view plist) {
  const auto described = describe(files::fullPath(plist));
  return described.empty() ? describe(files::fullPath(plist, files::Order::PackageFirst)) : described;
}

// List and texture belong together: where one of them was spoilt in the storage, both come from the package.
bool loadSheet(std::string_view plist) {
  if (!files::exists(plist)) return false;
  return readSheet(plist, files::Order::StorageFirst) ||
         (files::inPackage(plist) && readSheet(plist, files::Order::PackageFirst));
}

void unloadSheet(std::string_view plist) {
  // The names can still be found until dropUnused runs.
  if (auto known = cache().sheets.find(plist); known != cache().sheets.end()) known->second.loaded = false;
}

bool sheetLoaded(std::string_view plist) {
  auto known = cache().sheets.find(plist);
  return known != cache().sheets.end() && known->second.loaded;
}

SpriteFrame* findReal(std::string_view name) {
  auto known = cache().frames.find(name);
  return known == cache().frames.end() ? nullptr : known->second.get();
}

SpriteFrame* find(std::string_view name) {
  if (SpriteFrame* real = findReal(name)) return real;
  Texture* texture = cache().standIn(name);
  if (!texture) return nullptr;
  Ref<SpriteFrame>& frame = cache().standInFrames[std::string(name)];
  if (!frame) frame = Ref<SpriteFrame>::adopt(new SpriteFrame(texture));
  return frame;
}

void add(std::string_view name, SpriteFrame* frame) {
  if (!frame) return;
  // The frame itself is renamed, for all its holders.
  frame->name = name;
  cache().frames[frame->name] = frame;
}

}  // namespace frames
