/*
 * Moves a content layer with the finger inside a fixed area. A touch drags it, its end starts a
 * fling or goes straight to pullBack, and pullBack brings the content within its limits before
 * endScrolling tells the delegate. Apart from the touches, update refits both scroll bars to the
 * content's current box.
 */
#include "ui/widgets/drag_layer.h"

#include "platform/clock.h"

namespace {

constexpr int kPriority = -128;
constexpr float kIndicatorThickness = 4;
constexpr float kFlingSpeed = 500;  // points a second
constexpr float kGlideSeconds = 0.3f;
constexpr float kGlideRate = 3;

Action glide(Action move, Callback<Node*> then) {
  return act::sequence({act::easeOut(std::move(move), kGlideRate), act::call(std::move(then))});
}

}  // namespace

CCScrollLayerExt::CCScrollLayerExt(Rect area) {
  setPosition(area.origin());
  setContentSize(area.size());
  setContentLayer(make<ColourLayer>(Colour{128, 128, 128}, 0, area.size()));
  for (auto* indicator : {&verticalIndicator_, &horizontalIndicator_}) {
    *indicator = add(make<ColourLayer>(Colour{50, 50, 50}, 180, Size{}), {}, 1);
  }
  // Only now, since touches and updates use the content and the bars without a null check.
  setTouchEnabled(true);
  scheduleUpdate();
}

void CCScrollLayerExt::setContentLayer(Layer* content) {
  // Ignoring null keeps the earlier content, so content_ stays set once the constructor has run.
  if (!content) return;
  removeChild(content_);
  content_ = content;
  content->setPositionIsCorner(false);
  content->setAnchor(kTop);
  add(content, {width() / 2, height()});
}

void CCScrollLayerExt::update(float) {
  Rect content = content_->boundingBox();
  if (content.empty()) return;
  // The share of the content that is in view. An area 200 high over content 800 high gives 0.25
  // and a bar of 50; at the top the content's y is -600, which puts the bar at 150, up against the
  // top edge.
  Vec share{width() / content.width, height() / content.height};
  verticalIndicator_->setVisible(showsVerticalIndicator);
  verticalIndicator_->setContentSize({kIndicatorThickness, height() * share.y});
  verticalIndicator_->setPosition({width() - kIndicatorThickness, -content.y * share.y});
  horizontalIndicator_->setVisible(showsHorizontalIndicator);
  horizontalIndicator_->setContentSize({width() * share.x, kIndicatorThickness});
  horizontalIndicator_->setPosition({-content.x * share.x, 0});
}

std::optional<Rect> CCScrollLayerExt::clipRect() const {
  return clipsToBounds ? std::optional(worldBox()) : std::nullopt;
}

void CCScrollLayerExt::registerTouches() { claimTouches(kPriority, false); }

Vec CCScrollLayerExt::unlocked(Vec move) const { return {lockHorizontal ? 0 : move.x, lockVertical ? 0 : move.y}; }

bool CCScrollLayerExt::onTouchBegan(const Touch& touch) {
  if (dispatchingTouch || !containsWorldPoint(touch.location)) return false;
  // This also drops the callback of a halted glide, so scrolling_ can still be set from before.
  // The end of this touch then reports it.
  content_->stopAllActions();
  touched_ = true;
  touchedAt_ = clocks::steady();
  return true;
}

void CCScrollLayerExt::onTouchMoved(const Touch& touch) {
  scrolling_ = true;
  content_->setPosition(content_->position() + unlocked(fromWorld(touch.location) - fromWorld(touch.previous)));
  if (delegate_) delegate_->scrollLayerDidScroll(*this);
}

void CCScrollLayerExt::onTouchEnded(const Touch& touch) {
  touched_ = false;
  Vec drag = fromWorld(touch.location) - fromWorld(touch.start);
  // Compares the average speed of the whole touch: 100 points in 0.1 seconds need only 50 and
  // fling, but in 0.3 seconds they would need 150. A fling repeats the drag's distance once more,
  // then pulls back.
  if (scrolling_ && drag.length() >= kFlingSpeed * (clocks::steady() - touchedAt_)) {
    content_->runAction(glide(act::moveBy(kGlideSeconds, unlocked(drag)), {this, &CCScrollLayerExt::pullBack}));
  } else {
    pullBack();
  }
}

void CCScrollLayerExt::onTouchCancelled(const Touch&) {
  touched_ = false;
  pullBack();
}

void CCScrollLayerExt::pullBack() {
  Vec at = content_->position();
  float half = content_->width() / 2;
  // The position is the middle of the top edge. With an area 300 wide and content 400 wide, x
  // stays within 100 to 200. Content smaller than the area ends up at the left and the top.
  Vec rest{std::min(std::max(at.x, width() - half), half), std::max(std::min(at.y, content_->height()), height())};
  if (rest == at) return endScrolling();
  content_->runAction(glide(act::moveTo(kGlideSeconds, rest), {this, &CCScrollLayerExt::endScrolling}));
}

void CCScrollLayerExt::endScrolling() {
  // Clearing the flag first means one report for each scroll, and none for a plain tap.
  if (std::exchange(scrolling_, false) && delegate_) delegate_->scrollLayerDidEndScrolling(*this);
}
