#pragma once

#include "engine/node.h"
#include "engine/texture.h"

// A picture on the screen, placed by its centre. Without a picture its size is 0 x 0.
class Sprite : public Node {
 public:
  explicit Sprite(SpriteFrame* frame = nullptr);

  // Null when the picture is missing.
  static Sprite* fromFile(std::string_view file);
  static Sprite* fromFrame(std::string_view frameName);
  static Sprite* fromTexture(Texture* texture);
  static Sprite* fromTexture(Texture* texture, Rect rect, bool rotated = false);

  SpriteFrame* frame() const { return frame_; }
  Texture* texture() const { return frame_ ? frame_->texture.get() : nullptr; }
  Rect textureRect() const { return frame_ ? frame_->rect : Rect{}; }
  std::string pictureName() const { return frame_ ? frame_->name : ""; }  // the frame's name, or the file's

  // All of these but `setTexture` give the sprite the size of what it then shows.
  void setFrame(SpriteFrame* frame);
  bool setFile(std::string_view file);  // false and no change when the picture is missing
  bool setFrameNamed(std::string_view frameName);
  void setTexture(Texture* texture);  // keeps the rectangle; an empty sprite shows the whole texture
  void setTextureRect(Rect rect);     // a frame that was packed turned stays so
  void showLeftPart(Size part);       // of the picture as it was last set, from its top left; for bars

  bool flipX() const { return flipX_; }
  bool flipY() const { return flipY_; }
  void setFlipX(bool flip) { flipX_ = flip; }
  void setFlipY(bool flip) { flipY_ = flip; }

  Sprite* greyCopy() const;
  // An upright copy that shows only where `mask`, stretched over it, is opaque. `shift` moves the picture behind it.
  Sprite* maskedCopy(const Sprite& mask, Vec shift = {}) const;

  void draw(Painter& painter) override;
  Rect drawnArea() const override;

 private:
  Ref<SpriteFrame> frame_;
  std::optional<Size> shownPart_;
  bool flipX_ = false, flipY_ = false;
};

// A picture whose corners keep their size while the middle stretches to the content size.
class NineSlice : public Node {
 public:
  // `middle` is the part that stretches, in picture points from the top left; empty means thirds.
  explicit NineSlice(SpriteFrame* frame, Rect middle = {});

  // Null when the picture is missing.
  static NineSlice* fromFile(std::string_view file, Rect middle = {});
  static NineSlice* fromFrame(std::string_view frameName, Rect middle = {});

  std::string pictureName() const { return frame_ ? frame_->name : ""; }
  void setMiddle(Rect middle) { middle_ = middle; }
  void draw(Painter& painter) override;

 private:
  Ref<SpriteFrame> frame_;
  Rect middle_;
};

// Shows a share of a picture.
class ProgressTimer : public Node {
 public:
  enum class Kind { LeftToRight, Clockwise };

  explicit ProgressTimer(const Sprite* picture, Kind kind = Kind::LeftToRight);

  float percent() const { return percent_; }
  void setPercent(float percent);  // clamped to 0..100
  void setKind(Kind kind) { kind_ = kind; }
  void draw(Painter& painter) override;

 private:
  Ref<SpriteFrame> frame_;
  Kind kind_;
  float percent_ = 0;
};
