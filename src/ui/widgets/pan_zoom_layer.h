#pragma once

#include "engine/layer.h"
#include "ui/widgets/menus.h"

// Holds a large map: one finger drags it, two pinch it, a double tap zooms between the least and the most. It keeps
// covering its pan bounds. Unlike other layers it is placed by its anchor. It sees only touches that nobody swallowed.
class CCLayerPanZoom : public Layer, public DoubleTapWatcher {
 public:
  CCLayerPanZoom();
  static CCLayerPanZoom* node() { return make<CCLayerPanZoom>(); }

  // Both keep within the limits. Actions bypass them.
  void setScale(float scale) override;
  void setPosition(Vec position) override;

  float minScale() const { return minScale_; }
  float maxScale() const { return maxScale_; }
  void setMinScale(float scale);
  void setMaxScale(float scale);
  Rect panBoundsRect() const { return bounds_; }
  void setPanBoundsRect(Rect bounds);                               // zero for none; zooms out as far as they allow
  void setRubberEffectRatio(float ratio) { rubberRatio_ = ratio; }  // of a move past the bounds; 0 stops at them
  float minPossibleScale() const;                                   // the least at which the bounds are covered

  // The uncovered strip on each side, in whole points.
  float topEdgeDistance() const;
  float bottomEdgeDistance() const;
  float leftEdgeDistance() const;
  float rightEdgeDistance() const;

  void forgetFirstTap() override { tapPending_ = false; }

  void doubleClickCheck(float);
  void correctPos(float);
  void actionEndCallback();
  void recoverPositionAndScale();
  void recoverEnded() { recovering_ = false; }

  const std::vector<Touch>& gettouches() const { return touches_; }
  void settouches(std::vector<Touch> touches) { touches_ = std::move(touches); }
  float gettouchDistance() const { return touchDistance_; }  // of the current drag; infinite after a pinch
  void settouchDistance(float distance) { touchDistance_ = distance; }
  float getmaxTouchDistanceToClick() const { return maxTouchDistanceToClick_; }
  void setmaxTouchDistanceToClick(float distance) { maxTouchDistanceToClick_ = distance; }
  float getrubberEffectRecoveryTime() const { return recoveryTime_; }
  void setrubberEffectRecoveryTime(float seconds) { recoveryTime_ = seconds; }

  // Settings for scrolling by holding a finger near an edge. The map always follows the finger, so they have no effect.
  float getminSpeed() const { return minSpeed_; }
  void setminSpeed(float speed) { minSpeed_ = speed; }
  float getmaxSpeed() const { return maxSpeed_; }
  void setmaxSpeed(float speed) { maxSpeed_ = speed; }
  float gettopFrameMargin() const { return topFrameMargin_; }
  void settopFrameMargin(float margin) { topFrameMargin_ = margin; }
  float getbottomFrameMargin() const { return bottomFrameMargin_; }
  void setbottomFrameMargin(float margin) { bottomFrameMargin_ = margin; }
  float getleftFrameMargin() const { return leftFrameMargin_; }
  void setleftFrameMargin(float margin) { leftFrameMargin_ = margin; }
  float getrightFrameMargin() const { return rightFrameMargin_; }
  void setrightFrameMargin(float margin) { rightFrameMargin_ = margin; }

  void onTouchesBegan(std::span<const Touch> touches) override;
  void onTouchesMoved(std::span<const Touch> touches) override;
  void onTouchesEnded(std::span<const Touch> touches) override;
  void onTouchesCancelled(std::span<const Touch> touches) override;
  void onLeave() override;

 private:
  bool bounded() const { return bounds_ != Rect{}; }
  Vec heldInBounds(Vec position) const;
  void zoomAbout(Vec tap);
  void pinch(const Touch& first, const Touch& second);
  void forget(std::span<const Touch> touches);

  std::vector<Touch> touches_;
  Rect bounds_;
  Vec tapPoint_, tapOffset_;  // of the double tap that zooms
  float zoomStartScale_ = 1;
  float minScale_ = 0.7f, maxScale_ = 3;
  float touchDistance_ = 0, maxTouchDistanceToClick_ = 315;
  float minSpeed_ = 100, maxSpeed_ = 1000;
  float topFrameMargin_ = 100, bottomFrameMargin_ = 100, leftFrameMargin_ = 100, rightFrameMargin_ = 100;
  float recoveryTime_ = 0.2f, rubberRatio_ = 0;
  bool recovering_ = false, rubberZooming_ = false, tapPending_ = false;
};
