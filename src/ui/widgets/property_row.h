#pragma once

#include "engine/label.h"
#include "engine/sprite.h"

// A name and a value on a strip. Set it up, then place `getSprite()` by its top left corner and add it.
class CDialogProPertyWidget {
 public:
  void setSprite(const std::string& file);  // downloads the picture if need be
  void setSpriteFrame(std::string_view frame);
  // The name stands `nameOffset` left of the middle, in green; the value `valueOffset` right of it.
  void setSprite(const std::string& file, int fontSize, float nameOffset = 58, float valueOffset = 38);

  Sprite* getSprite() const { return background_; }
  Label* getPropertyName() const { return name_; }
  Label* getPropertyValue() const { return value_; }
  void setPropertyName(std::string text);
  void setPropertyValue(std::string text);

 private:
  void build(Sprite* background, int fontSize, float nameOffset, float valueOffset, Colour nameColour);

  Weak<Sprite> background_;
  Weak<Label> name_, value_;
};
