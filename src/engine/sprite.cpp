/*
 * Draws pictures through a Painter: whole or cut sprites, nine stretched cells, and shares of a
 * picture. The three classes share a scheme: a counted SpriteFrame says where the texture holds
 * the picture, and draw reads it afresh. Picture points run down from the top left while nodes
 * have y up, so the slice and the clockwise timer turn y over. Grey and masked copies are new
 * sprites whose textures compute their pixels from a frame.
 */
#include "engine/sprite.h"

#include "engine/painter.h"
#include "engine/stand_ins.h"

namespace {

SpriteFrame* frameOfFile(std::string_view file) {
  Texture* texture = textures::load(file);
  return texture ? make<SpriteFrame>(texture) : nullptr;
}

bool isStandIn(const SpriteFrame& frame) { return frame.texture && frame.texture->isStandIn(); }

// A sprite of a picture worked out from a frame. The work waits until the picture is first drawn.
Sprite* derivedFrom(const SpriteFrame& frame, std::function<void(Pixels&)> change) {
  // The closure holds its own copy of the frame, so later changes to the first one don't reach it
  // and the texture stays alive. Its pixels come upright and untrimmed, so the new texture needs
  // no offset.
  auto source = [original = Ref(make<SpriteFrame>(frame)), change] {
    Pixels pixels = original->pixels();
    change(pixels);
    return pixels;
  };
  auto* texture = make<Texture>(frame.name, frame.originalSize, source);
  if (isStandIn(frame)) standIns::markAsOne(*texture);
  return Sprite::fromTexture(texture);
}

}  // namespace

Sprite::Sprite(SpriteFrame* frame) {
  setAnchor(kCentre);
  setFrame(frame);
}

Sprite* Sprite::fromFile(std::string_view file) { return fromTexture(textures::load(file)); }

Sprite* Sprite::fromFrame(std::string_view name) {
  SpriteFrame* frame = frames::find(name);
  return frame ? make<Sprite>(frame) : nullptr;
}

Sprite* Sprite::fromTexture(Texture* texture) { return texture ? make<Sprite>(make<SpriteFrame>(texture)) : nullptr; }

Sprite* Sprite::fromTexture(Texture* texture, Rect rect, bool rotated) {
  return texture ? make<Sprite>(make<SpriteFrame>(texture, rect, rotated)) : nullptr;
}

void Sprite::setFrame(SpriteFrame* frame) {
  Size size = frame ? frame->originalSize : Size{};
  // The size is compared too, because setContentSize may have changed it; setting the same frame
  // again then restores the picture's size.
  if (frame == frame_ && size == contentSize() && !shownPart_) return;
  frame_ = frame;
  shownPart_.reset();
  setContentSize(size);
}

bool Sprite::setFile(std::string_view file) {
  SpriteFrame* frame = frameOfFile(file);
  if (frame) setFrame(frame);
  return frame;
}

bool Sprite::setFrameNamed(std::string_view name) {
  SpriteFrame* frame = frames::find(name);
  if (frame) setFrame(frame);
  return frame;
}

void Sprite::setTexture(Texture* texture) {
  if (!frame_) return setFrame(texture ? make<SpriteFrame>(texture) : nullptr);
  // This goes past setFrame, so the content size and a part set by showLeftPart stay as they are.
  frame_ = make<SpriteFrame>(texture, frame_->rect, frame_->rotated, frame_->offset, frame_->originalSize);
}

void Sprite::setTextureRect(Rect rect) {
  auto* part = make<SpriteFrame>(texture(), rect, frame_ && frame_->rotated);
  // The constructor named the frame after its texture. The old name has to be read before setFrame
  // replaces frame_.
  part->name = pictureName();
  setFrame(part);
}

void Sprite::showLeftPart(Size part) {
  shownPart_ = Size(std::max(0.f, part.width), std::max(0.f, part.height));
  setContentSize(*shownPart_);
}

Sprite* Sprite::greyCopy() const {
  if (!frame_) return make<Sprite>();
  return derivedFrom(*frame_, [](Pixels& pixels) {
    for (u8 *point = pixels.bytes.data(), *end = point + pixels.bytes.size(); point < end; point += 4) {
      // The weights add up to 256, so white stays 255, and pure red gives 255 * 77 >> 8 = 76.
      // Opacity is left alone.
      point[0] = point[1] = point[2] = (point[0] * 77 + point[1] * 150 + point[2] * 29) >> 8;
    }
  });
}

Sprite* Sprite::maskedCopy(const Sprite& mask, Vec shift) const {
  if (!frame_ || !mask.frame_) return make<Sprite>(frame_);
  return derivedFrom(*frame_, [stencil = mask.frame_, shift](Pixels& pixels) {
    // The loop overwrites pixels that a shifted point may still need, so it reads from a copy.
    Pixels picture = pixels, cover = stencil->pixels();
    if (cover.bytes.empty()) return;
    for (int y = 0; y < pixels.height; ++y) {
      for (int x = 0; x < pixels.width; ++x) {
        // Rows run down but shift.y points up, hence the plus: with shift (3, 2) the point (5, 0)
        // comes from (2, 2).
        int fromX = x - std::lround(shift.x), fromY = y + std::lround(shift.y);
        bool inside = fromX >= 0 && fromY >= 0 && fromX < picture.width && fromY < picture.height;
        u8* point = pixels.at(x, y);
        if (inside) std::memcpy(point, picture.at(fromX, fromY), 4);
        // The mask is read at its own scale: column 99 of 100 reads column 49 of a mask 50 wide.
        u8 opacity = cover.at(x * cover.width / pixels.width, y * cover.height / pixels.height)[3];
        point[3] = inside ? point[3] * opacity / 255 : 0;
      }
    }
  });
}

Rect Sprite::drawnArea() const { return {{}, shownPart_.value_or(frame_ ? frame_->originalSize : Size{})}; }

void Sprite::draw(Painter& painter) {
  if (!frame_) return;
  // The qualified call ignores a subclass's drawnArea, so an override can't change which part of
  // the picture is drawn.
  Rect source = Sprite::drawnArea(), target = source;
  // A mirrored target starts at the far edge: width 40 becomes x = 40, width = -40. x must be set
  // before the sign turns.
  if (flipX_) target.x = target.width, target.width = -target.width;
  if (flipY_) target.y = target.height, target.height = -target.height;
  painter.picture(*frame_, source, target, colour(), opacity());
  if (isStandIn(*frame_) && standIns::supplier()) {
    standIns::supplier()->drawWords(painter, frame_->texture->name(), source, colour(), opacity());
  }
}

// ---- NineSlice

NineSlice::NineSlice(SpriteFrame* frame, Rect middle) : frame_(frame), middle_(middle) {
  setAnchor(kCentre);
  if (frame) setContentSize(frame->originalSize);
}

NineSlice* NineSlice::fromFile(std::string_view file, Rect middle) {
  SpriteFrame* frame = frameOfFile(file);
  return frame ? make<NineSlice>(frame, middle) : nullptr;
}

NineSlice* NineSlice::fromFrame(std::string_view name, Rect middle) {
  SpriteFrame* frame = frames::find(name);
  return frame ? make<NineSlice>(frame, middle) : nullptr;
}

void NineSlice::draw(Painter& painter) {
  if (!frame_) return;
  auto [w, h] = frame_->originalSize;
  Rect middle = middle_.cutWith({0, 0, w, h});
  if (middle.empty()) middle = {w / 3, h / 3, w / 3, h / 3};
  // A stand-in's size is a guess, so the middle asked for may miss it.
  if (const float rim = std::min({20.f, w / 3, h / 3}); isStandIn(*frame_))
    middle = {rim, rim, w - 2 * rim, h - 2 * rim};
  // The cuts along one side, in the picture and on the screen. Borders shrink when there is no room for them.
  auto cuts = [](float from, float to, float length, float shown) {
    // Borders of 20 and 20 in 100 points give cuts 0, 20, 80, 100. In 20 points fit is 0.5 and the
    // cuts are 0, 10, 10, 20, which leaves no middle. The 1 prevents a division by zero when there
    // are no borders.
    float fit = std::min(1.f, shown / std::max(1.f, from + length - to));
    return std::pair(std::array{0.f, from, to, length},
                     std::array{0.f, from * fit, shown - (length - to) * fit, shown});
  };
  auto [sourceX, targetX] = cuts(middle.x, middle.right(), w, width());
  auto [sourceY, targetY] = cuts(middle.y, middle.top(), h, height());
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      Rect source(sourceX[column], sourceY[row], sourceX[column + 1] - sourceX[column],
                  sourceY[row + 1] - sourceY[row]);
      Rect target(targetX[column], height() - targetY[row + 1], targetX[column + 1] - targetX[column],
                  targetY[row + 1] - targetY[row]);
      if (!target.empty()) painter.picture(*frame_, source, target, colour(), opacity());
    }
  }
}

// ---- ProgressTimer

ProgressTimer::ProgressTimer(const Sprite* picture, Kind kind)
    : frame_(picture ? picture->frame() : nullptr), kind_(kind) {
  setAnchor(kCentre);
  if (frame_) setContentSize(frame_->originalSize);
}

// NaN fails the comparison and becomes 0.
void ProgressTimer::setPercent(float percent) { percent_ = percent > 0 ? std::min(percent, 100.f) : 0; }

void ProgressTimer::draw(Painter& painter) {
  if (!frame_ || !frame_->texture) return;
  Size size = frame_->originalSize;
  if (kind_ == Kind::LeftToRight) {
    Rect part(0, 0, size.width * percent_ / 100, size.height);
    return painter.picture(*frame_, part, part, colour(), opacity());
  }
  Rect area = frame_->trimmedArea();
  auto corner = [&](Vec fromCentre) {
    Vec point = area.centre() + fromCentre * area.size().centre();
    return Painter::Corner{{point.x, size.height - point.y}, frame_->inTexture(point)};
  };
  // Degrees run clockwise from the top. Dividing by the larger component pushes the ray out to the
  // rim: 45 degrees gives (0.71, -0.71), then (1, -1), the top right corner.
  auto onRim = [&](float degrees) {
    Vec ray(std::sin(degrees * M_PI / 180), -std::cos(degrees * M_PI / 180));
    return corner(ray / std::max(std::abs(ray.x), std::abs(ray.y)));
  };
  // Steps of 45 degrees put a cut on each corner, so the outer edges follow the rim. At 30 percent
  // end is 108, which gives triangles 0-45, 45-90 and 90-108.
  for (float from = 0, end = percent_ * 3.6f; from < end; from += 45) {
    painter.triangle(frame_->texture, {corner({}), onRim(from), onRim(std::min(from + 45, end))}, colour(), opacity());
  }
}
