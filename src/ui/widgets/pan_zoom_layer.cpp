#include "ui/widgets/pan_zoom_layer.h"

#include "engine/director.h"

namespace {

constexpr float kDoubleTapSeconds = 0.6f;
constexpr float kZoomSeconds = 0.3f;
constexpr float kNearlyZoomedOut = 0.1f;  // above the least scale
constexpr float kLongestTapPath = 20;
constexpr int kZoomTag = 7303;

float gap(float distance) { return std::round(std::max(distance, 0.f)); }

// Where one axis goes when the layer grows to `length`: to the middle if both sides are bare, else to the bare side.
float recoveredPlace(float at, float window, float length, float anchor, bool lowBare, bool highBare) {
  if (lowBare && highBare) return window / 2 + length * (anchor - 0.5f);
  if (highBare) return window - length * (1 - anchor);
  return lowBare ? length * anchor : at;
}

}  // namespace

CCLayerPanZoom::CCLayerPanZoom() {
  setPositionIsCorner(false);
  setTouchEnabled(true);
}

void CCLayerPanZoom::setScale(float scale) { Layer::setScale(std::min(std::max(scale, minScale_), maxScale_)); }

void CCLayerPanZoom::setMinScale(float least) {
  minScale_ = least;
  setScale(std::max(scale(), least));
}

void CCLayerPanZoom::setMaxScale(float most) {
  maxScale_ = most;
  setScale(std::min(scale(), most));
}

void CCLayerPanZoom::setPanBoundsRect(Rect bounds) {
  bounds_ = bounds;
  setScale(minPossibleScale());
  setPosition(position());
}

float CCLayerPanZoom::minPossibleScale() const {
  if (!bounded() || width() <= 0 || height() <= 0) return minScale_;
  return std::max(bounds_.width / width(), bounds_.height / height());
}

float CCLayerPanZoom::topEdgeDistance() const { return gap(bounds_.top() - boundingBox().top()); }
float CCLayerPanZoom::bottomEdgeDistance() const { return gap(boundingBox().y - bounds_.y); }
float CCLayerPanZoom::leftEdgeDistance() const { return gap(boundingBox().x - bounds_.x); }
float CCLayerPanZoom::rightEdgeDistance() const { return gap(bounds_.right() - boundingBox().right()); }

Vec CCLayerPanZoom::heldInBounds(Vec at) const {
  Vec size = boundingBox().size().corner();
  Vec below = size * anchor(), above = size - below;
  return {std::max(std::min(at.x, bounds_.x + below.x), bounds_.right() - above.x),
          std::max(std::min(at.y, bounds_.y + below.y), bounds_.top() - above.y)};
}

void CCLayerPanZoom::setPosition(Vec wanted) {
  Vec former = position();
  Layer::setPosition(wanted);
  if (!bounded() || rubberZooming_) return;
  if (rubberRatio_ == 0) return Layer::setPosition(heldInBounds(wanted));
  if (recovering_) return;
  Vec damped = former + (wanted - former) * rubberRatio_;
  Layer::setPosition({leftEdgeDistance() + rightEdgeDistance() > 0 ? damped.x : wanted.x,
                      topEdgeDistance() + bottomEdgeDistance() > 0 ? damped.y : wanted.y});
}

void CCLayerPanZoom::onTouchesBegan(std::span<const Touch> touches) {
  forget(touches);
  touches_.insert(touches_.end(), touches.begin(), touches.end());
  if (touches_.size() != 1) {
    tapPending_ = false;
  } else if (!hasAction(kZoomTag)) {
    unschedule(&CCLayerPanZoom::doubleClickCheck);
    tapPending_ = !tapPending_;
    if (tapPending_) {
      schedule(&CCLayerPanZoom::doubleClickCheck, kDoubleTapSeconds);
    } else {
      zoomAbout(touches_[0].location);
    }
  }
}

void CCLayerPanZoom::doubleClickCheck(float) {
  unschedule(&CCLayerPanZoom::doubleClickCheck);
  tapPending_ = false;
}

void CCLayerPanZoom::zoomAbout(Vec tap) {
  tapPoint_ = tap;
  tapOffset_ = tap - position();
  zoomStartScale_ = scale();
  float target = scale() <= minScale_ + kNearlyZoomedOut ? maxScale_ : minScale_;
  // Each step of the zoom is corrected before it is drawn, else the map's edge would show for a frame.
  auto step = [from = scale(), target](Node& node, float share) {
    node.Node::setScale(from * (1 - share) + target * share);
    static_cast<CCLayerPanZoom&>(node).correctPos(0);
  };
  runAction(act::sequence({act::tween(kZoomSeconds, step), act::call({this, &CCLayerPanZoom::actionEndCallback})}),
            kZoomTag);
}

void CCLayerPanZoom::correctPos(float) { setPosition(tapPoint_ - tapOffset_ * (scale() / zoomStartScale_)); }

void CCLayerPanZoom::actionEndCallback() { correctPos(0); }

void CCLayerPanZoom::onTouchesMoved(std::span<const Touch> touches) {
  for (Touch& held : touches_) {
    held.previous = held.location;
    for (const Touch& moved : touches) {
      if (moved.id == held.id) held.location = moved.location;
    }
  }
  if (touches_.size() > 1) {
    pinch(touches_[0], touches_[1]);
  } else if (!touches_.empty()) {
    Vec move = touches_[0].delta();
    setPosition(position() + move);
    touchDistance_ += move.length();
    if (touchDistance_ > kLongestTapPath) tapPending_ = false;
  }
}

void CCLayerPanZoom::pinch(const Touch& first, const Touch& second) {
  touchDistance_ = std::numeric_limits<float>::infinity();
  Vec centre = (first.location + second.location) / 2, formerCentre = (first.previous + second.previous) / 2;
  Vec pinched = fromWorld(formerCentre) - anchorInPoints();
  float formerScale = scale(), formerSpread = (first.previous - second.previous).length();
  if (formerSpread > 0) setScale(formerScale * (first.location - second.location).length() / formerSpread);
  if (rubberRatio_ == 0 && scale() < minPossibleScale()) setScale(minPossibleScale());
  if (scale() != formerScale) {
    rubberZooming_ = rubberRatio_ != 0;
    setPosition(position() - pinched * (scale() - formerScale));
    rubberZooming_ = false;
  }
  if (centre != formerCentre) setPosition(position() + centre - formerCentre);
}

void CCLayerPanZoom::forget(std::span<const Touch> touches) {
  for (const Touch& gone : touches) std::erase_if(touches_, [&](const Touch& held) { return held.id == gone.id; });
  if (touches_.empty()) touchDistance_ = 0;
}

void CCLayerPanZoom::onTouchesEnded(std::span<const Touch> touches) {
  forget(touches);
  if (touches_.empty() && !recovering_) recoverPositionAndScale();
}

void CCLayerPanZoom::onTouchesCancelled(std::span<const Touch> touches) { forget(touches); }

void CCLayerPanZoom::recoverPositionAndScale() {
  float left = leftEdgeDistance(), right = rightEdgeDistance(), bottom = bottomEdgeDistance(), top = topEdgeDistance();
  if (!bounded() || left + right + bottom + top == 0) return;
  float least = minPossibleScale();
  recovering_ = scale() < least;
  Action glide = act::moveTo(recoveryTime_, position() + Vec{right - left, top - bottom});
  if (recovering_) {
    Vec place{recoveredPlace(position().x, winSize().width, least * width(), anchor().x, left > 0, right > 0),
              recoveredPlace(position().y, winSize().height, least * height(), anchor().y, bottom > 0, top > 0)};
    glide = act::together({act::scaleTo(recoveryTime_, least), act::moveTo(recoveryTime_, place)});
  }
  runAction(act::sequence({glide, act::call({this, &CCLayerPanZoom::recoverEnded})}));
}

void CCLayerPanZoom::onLeave() {
  unscheduleAll();
  touches_.clear();
  touchDistance_ = 0;
  tapPending_ = false;
  Layer::onLeave();
}
