#pragma once

#include "engine/geometry.h"
#include "engine/object.h"

// Rows from the top, four bytes a point: red, green, blue, alpha (not multiplied in).
struct Pixels {
  int width = 0, height = 0;
  std::vector<u8> bytes;

  Pixels() = default;
  Pixels(int width, int height) : width(width), height(height), bytes(size_t(width) * height * 4) {}
  u8* at(int x, int y) { return &bytes[(size_t(y) * width + x) * 4]; }
  const u8* at(int x, int y) const { return &bytes[(size_t(y) * width + x) * 4]; }
};

// A picture. It goes to the graphics card when it is first drawn, so a game without a display never needs one.
class Texture : public Object {
 public:
  static constexpr int kLargestSide = 4096;

  // `source` gives the pixels, whenever they are needed.
  Texture(std::string name, Size size, std::function<Pixels()> source);
  Texture(std::string name, Pixels pixels);
  ~Texture() override;

  const std::string& name() const { return name_; }
  Size size() const { return size_; }
  Pixels pixels() const { return source_(); }
  bool isStandIn() const { return standIn_; }

 private:
  friend class Painter;
  friend struct TextureFiles;

  std::string name_;
  Size size_;
  std::function<Pixels()> source_;
  std::optional<Pixels> decoded_;  // kept from loading until the first drawing
  unsigned uploaded_ = 0;          // its name on the graphics card
  int uploadedTo_ = 0;             // the painter's context of that time
  bool standIn_ = false;
};

// A part of a texture. Sprites read it when they draw, so changing a frame changes all its users at once.
class SpriteFrame : public Object {
 public:
  explicit SpriteFrame(Texture* whole);
  SpriteFrame(Texture* texture, Rect rect, bool rotated = false, Vec offset = {}, Size originalSize = {});

  std::string name;
  Ref<Texture> texture;
  Rect rect;     // from the texture's top left; its size is that of the upright picture
  bool rotated;  // packed turned clockwise by 90 degrees
  Vec offset;    // of the trimmed picture's centre from the original's
  Size originalSize;

  // Both in points of the upright, untrimmed picture from its top left.
  Rect trimmedArea() const;
  Vec inTexture(Vec point) const;

  Pixels pixels() const;  // upright, of the original size
};

// Frames that play one after the other.
class Animation : public Object {
 public:
  explicit Animation(std::vector<Ref<SpriteFrame>> frames = {}, float delay = 0)
      : frames(std::move(frames)), delay(delay) {}

  std::vector<Ref<SpriteFrame>> frames;
  float delay;
};

// Textures by file. A failure is not remembered, and a replaced file is read anew.
namespace textures {

Texture* load(std::string_view file);  // null if it is missing or broken and stand-ins are off
void dropUnused();                     // at once; screens use Director::dropUnusedTextures
int count();

}  // namespace textures

// What a sheet's property list says, without its texture.
struct SheetFrame {
  std::string name;
  Rect rect;
  bool rotated = false;
  Vec offset;
  Size originalSize;
};

// Sheets ("x.plist" with "x.pvr.ccz" beside it) and their frames by name.
namespace frames {

std::vector<SheetFrame> describeSheet(std::string_view plist);
bool loadSheet(std::string_view plist);  // silent if it is missing; its frames win equal names
// Its frames stay findable until unused textures are dropped and no node holds them.
void unloadSheet(std::string_view plist);
bool sheetLoaded(std::string_view plist);

SpriteFrame* find(std::string_view name);      // null if unknown; while stand-ins are on, every name is known
SpriteFrame* findReal(std::string_view name);  // never a stand-in: for "are there more frames?"
void add(std::string_view name, SpriteFrame* frame);

}  // namespace frames
