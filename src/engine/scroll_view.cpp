#include "engine/scroll_view.h"

#include "engine/quick_taps.h"

namespace {

constexpr float kOvershootShare = 0.2f;  // of the view
constexpr float kSettleSeconds = 0.2f;
constexpr float kStepsASecond = 60;     // of coasting, however many frames the phone draws
constexpr float kCoastDecay = 0.95f;    // a step
constexpr float kLeastCoast = 1;        // points a step
constexpr double kSpeedSeconds = 0.02;  // how far back the finger's moves count for its speed
constexpr double kRestSeconds = 0.1;    // a finger that has stood still this long flings nothing
constexpr size_t kMostFingers = 2;
constexpr int kGlideTag = 7301;

}  // namespace

ScrollView::ScrollView(Size viewSize, Node* container) {
  setViewSize(viewSize);
  setContainer(container);
  setTouchEnabled(true);
}

void ScrollView::setViewSize(Size size) {
  viewSize_ = size;
  Layer::setContentSize(size);
}

void ScrollView::setContainer(Node* container) {
  if (container_) Layer::removeChild(container_);
  if (!container) {
    container = make<Node>();
    container->setContentSize(viewSize_);
  }
  container_ = container;
  container->setAnchor(kBottomLeft);
  container->setPosition({});
  addChild(container);
}

void ScrollView::setContentSize(Size size) { container_->setContentSize(size); }

void ScrollView::attachChild(Node* child) {
  if (child == container_) return Layer::attachChild(child);
  if (container_->parent() != this) setContainer(nullptr);  // it went with all the children
  container_->addChild(child);
}

void ScrollView::removeChild(Node* child, bool cleanup) {
  if (child == container_) {
    setContainer(nullptr);
  } else {
    container_->removeChild(child, cleanup);
  }
}

Vec ScrollView::minContainerOffset() const {
  Vec spare = viewSize_.corner() - contentSize().corner() * Vec{container_->scaleX(), container_->scaleY()};
  return {spare.x / factors_.x, spare.y / factors_.y};
}

Vec ScrollView::limited(Vec offset, Vec overshoot) const {
  Vec lowest = minContainerOffset();
  if (direction_ != kVertical) offset.x = std::clamp(offset.x, std::min(lowest.x, 0.f) - overshoot.x, overshoot.x);
  if (direction_ != kHorizontal) {
    offset.y = std::clamp(offset.y, lowest.y - overshoot.y, std::max(lowest.y, 0.f) + overshoot.y);
  }
  return offset;
}

Vec ScrollView::overshoot() const {
  return bounces_ ? Vec{std::abs(viewSize_.width), std::abs(viewSize_.height)} * kOvershootShare : Vec{};
}

Vec ScrollView::alongDirection(Vec move) const {
  return {direction_ == kVertical ? 0 : move.x, direction_ == kHorizontal ? 0 : move.y};
}

void ScrollView::place(Vec offset) {
  container_->setPosition(offset);
  onScroll(this);
}

void ScrollView::setContentOffset(Vec offset, bool animated) {
  if (!bounces_) offset = restingOffset(offset);
  if (animated) return setContentOffsetInDuration(offset, kSettleSeconds);
  stopMoving();
  place(offset);
}

void ScrollView::setContentOffsetInDuration(Vec offset, float seconds) {
  stopMoving();
  auto glide = [from = contentOffset(), offset](Node& view, float share) {
    static_cast<ScrollView&>(view).place(from * (1 - share) + offset * share);
  };
  runAction(act::tween(seconds, glide), kGlideTag);
}

void ScrollView::scrollToStart() { setContentOffset({0, direction_ == kHorizontal ? 0 : minContainerOffset().y}); }

void ScrollView::setZoomRange(float least, float most) {
  leastZoom_ = least;
  mostZoom_ = std::max(least, most);
}

void ScrollView::setZoomScale(float scale) {
  scale = std::clamp(scale, leastZoom_, mostZoom_);
  float former = zoomScale();
  if (scale == former || former == 0) return;
  Vec fixedPoint = touchLength_ > 0 ? touchPoint_ : viewSize_.centre();
  container_->setScale(scale);
  setContentOffset(fixedPoint - (fixedPoint - contentOffset()) * (scale / former));
}

Rect ScrollView::viewRect() const { return {position() + (parent() ? parent()->toWorld({}) : Vec{}), viewSize_}; }

std::optional<Rect> ScrollView::clipRect() const { return clips_ ? std::optional(viewRect()) : std::nullopt; }

void ScrollView::registerTouches() { claimTouches(0, false); }

float ScrollView::fingerSpread() const {
  return (container_->fromWorld(touches_[0].location) - container_->fromWorld(touches_[1].location)).length();
}

bool ScrollView::onTouchBegan(const Touch& touch) {
  if (!visible()) return false;
  std::erase_if(touches_, [&](const Touch& held) { return held.id == touch.id; });
  if (touches_.empty()) moved_ = false;
  inRect_ = touches_.size() <= kMostFingers && !moved_ && viewRect().contains(touch.location);
  if (!inRect_) return false;

  touches_.push_back(touch);
  stopMoving();
  scrollDistance_ = {};
  lastMoveAt_ = quickTaps::touchedAt;
  if (touches_.size() == 1) {
    touchPoint_ = fromWorld(touch.location);
    touchLength_ = 0;
    dragging_ = true;
  } else if (touches_.size() == kMostFingers) {
    touchPoint_ = fromWorld((touches_[0].location + touches_[1].location) / 2);
    touchLength_ = fingerSpread();
    dragging_ = false;
  }
  return true;
}

void ScrollView::onTouchMoved(const Touch& touch) {
  auto held = std::find_if(touches_.begin(), touches_.end(), [&](const Touch& each) { return each.id == touch.id; });
  if (held == touches_.end() || !visible()) return;
  *held = touch;
  if (touches_.size() == 1 && dragging_) {
    drag(touch);
  } else if (touches_.size() == kMostFingers && !dragging_ && touchLength_ > 0) {
    setZoomScale(zoomScale() * fingerSpread() / touchLength_);
  }
}

void ScrollView::drag(const Touch& touch) {
  moved_ = true;
  Vec point = fromWorld(touch.location);
  Vec move = alongDirection(point - std::exchange(touchPoint_, point));
  if (move == Vec{} || !viewRect().contains(touch.location)) return;
  Vec reached = limited(contentOffset() + move, overshoot());
  // Moves come in any number a frame, so it is their speed that counts, and not the last one's length.
  const double now = quickTaps::touchedAt, seconds = std::max(now - std::exchange(lastMoveAt_, now), 1e-6);
  const double former = std::exp(-seconds / kSpeedSeconds);
  scrollDistance_ = scrollDistance_ * former + (reached - contentOffset()) * ((1 - former) / (seconds * kStepsASecond));
  place(reached);
}

void ScrollView::onTouchEnded(const Touch& touch) { release(touch, true); }
void ScrollView::onTouchCancelled(const Touch& touch) { release(touch, false); }

void ScrollView::release(const Touch& touch, bool mayCoast) {
  if (!std::erase_if(touches_, [&](const Touch& held) { return held.id == touch.id; }) || !touches_.empty()) return;
  bool flung = mayCoast && moved_ && quickTaps::touchedAt - lastMoveAt_ < kRestSeconds;
  forgetTouches();
  if (flung) {
    schedule(&ScrollView::coast);
  } else if (!hasAction(kGlideTag)) {
    settle();
  }
}

void ScrollView::forgetTouches() {
  touches_.clear();
  touchLength_ = 0;
  dragging_ = moved_ = false;
}

void ScrollView::coast(float seconds) {
  const float left = std::pow(kCoastDecay, seconds * kStepsASecond);
  Vec wanted = contentOffset() + scrollDistance_ * ((1 - left) / (1 - kCoastDecay));
  Vec reached = limited(wanted, overshoot());
  scrollDistance_ = scrollDistance_ * left;
  place(reached);
  if (reached != wanted || scrollDistance_.length() <= kLeastCoast) settle();
}

void ScrollView::stopMoving() {
  unschedule(&ScrollView::coast);
  stopAction(kGlideTag);
}

void ScrollView::settle() {
  stopMoving();
  Vec rest = restingOffset(contentOffset());
  if (rest != contentOffset()) setContentOffsetInDuration(rest, kSettleSeconds);
}

void ScrollView::onLeave() {
  forgetTouches();
  Layer::onLeave();
}
