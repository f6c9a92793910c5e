#pragma once

#include "engine/layer.h"
#include "engine/sprite.h"

// A thumb that the player drags along a bar. Placed by its lower left corner.
class CCControlSlider : public Layer {
 public:
  // Null when a picture is missing.
  static CCControlSlider* create(std::string_view backgroundFile, std::string_view progressFile,
                                 std::string_view thumbFile);
  static CCControlSlider* create(Sprite* background, Sprite* progress, Sprite* thumb);
  bool initWithSprites(Sprite* background, Sprite* progress, Sprite* thumb);

  float getValue() const { return value_; }
  void setValue(float value);  // calls the callback too
  float getMinimumValue() const { return minimum_; }
  void setMinimumValue(float value);
  float getMaximumValue() const { return maximum_; }
  void setMaximumValue(float value);
  // How far the finger can take the value.
  float getMinimumAllowedValue() const { return minimumAllowed_; }
  void setMinimumAllowedValue(float value) { minimumAllowed_ = value; }
  float getMaximumAllowedValue() const { return maximumAllowed_; }
  void setMaximumAllowedValue(float value) { maximumAllowed_ = value; }

  Sprite* getThumbSprite() const { return thumb_; }
  void setThumbSprite(Sprite* sprite) { replace(thumb_, sprite, kThumbZ); }
  Sprite* getProgressSprite() const { return progress_; }
  void setProgressSprite(Sprite* sprite) { replace(progress_, sprite, kProgressZ); }
  Sprite* getBackgroundSprite() const { return background_; }
  void setBackgroundSprite(Sprite* sprite) { replace(background_, sprite, kBackgroundZ); }

  void setEnabled(bool enabled);
  void setCallBack(Callback<> callback) { callback_ = std::move(callback); }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

 private:
  enum { kBackgroundZ, kProgressZ, kThumbZ };

  void replace(Ref<Sprite>& part, Sprite* sprite, int z);
  void layOut();
  void slideTo(float x);

  Ref<Sprite> background_, progress_, thumb_;
  Callback<> callback_;
  float value_ = 0, minimum_ = 0, maximum_ = 5, minimumAllowed_ = 0, maximumAllowed_ = 100;
  bool enabled_ = true;
};
