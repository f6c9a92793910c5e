#include "ui/widgets/slider.h"

namespace {

constexpr Colour kHeld{166, 166, 166};
constexpr u8 kOpaque = 255, kFaint = 128;

}  // namespace

CCControlSlider* CCControlSlider::create(std::string_view backgroundFile, std::string_view progressFile,
                                         std::string_view thumbFile) {
  return create(Sprite::fromFile(backgroundFile), Sprite::fromFile(progressFile), Sprite::fromFile(thumbFile));
}

CCControlSlider* CCControlSlider::create(Sprite* background, Sprite* progress, Sprite* thumb) {
  auto* slider = make<CCControlSlider>();
  return slider->initWithSprites(background, progress, thumb) ? slider : nullptr;
}

bool CCControlSlider::initWithSprites(Sprite* background, Sprite* progress, Sprite* thumb) {
  if (!background || !progress || !thumb) return false;
  setContentSize(background->boundingBox().joinedWith(thumb->boundingBox()).size());
  setBackgroundSprite(background);
  setProgressSprite(progress);
  setThumbSprite(thumb);
  claimTouches(0, true);
  return true;
}

void CCControlSlider::replace(Ref<Sprite>& part, Sprite* sprite, int z) {
  if (!sprite) return;
  removeChild(part);
  part = sprite;
  addChild(sprite, z);
  layOut();
}

void CCControlSlider::layOut() {
  if (!background_ || !progress_ || !thumb_) return;
  float x = (value_ - minimum_) / (maximum_ - minimum_) * background_->width();
  background_->setAnchor(kCentre);
  background_->setPosition(contentSize().centre());
  progress_->setAnchor(kLeft);
  progress_->setPosition({0, height() / 2});
  progress_->showLeftPart({x, progress_->height()});
  thumb_->setPosition({x, height() / 2});
}

void CCControlSlider::setValue(float value) {
  value_ = std::clamp(value, minimum_, maximum_);
  layOut();
  callback_();
}

void CCControlSlider::setMinimumValue(float value) {
  minimum_ = minimumAllowed_ = value;
  if (value >= maximum_) maximum_ = value + 1;
}

void CCControlSlider::setMaximumValue(float value) {
  maximum_ = maximumAllowed_ = value;
  if (value <= minimum_) minimum_ = value - 1;
}

void CCControlSlider::setEnabled(bool enabled) {
  enabled_ = enabled;
  thumb_->setOpacity(enabled ? kOpaque : kFaint);
}

void CCControlSlider::slideTo(float x) {
  float share = background_->width() > 0 ? std::clamp(x / background_->width(), 0.f, 1.f) : 0;
  setValue(std::max(std::min(minimum_ + share * (maximum_ - minimum_), maximumAllowed_), minimumAllowed_));
}

bool CCControlSlider::onTouchBegan(const Touch& touch) {
  if (!enabled_ || !containsWorldPoint(touch.location)) return false;
  thumb_->setColour(kHeld);
  onTouchMoved(touch);
  return true;
}

void CCControlSlider::onTouchMoved(const Touch& touch) { slideTo(fromWorld(touch.location).x); }

void CCControlSlider::onTouchEnded(const Touch&) {
  thumb_->setColour(kWhite);
  slideTo(thumb_->position().x);
}

void CCControlSlider::onTouchCancelled(const Touch&) { thumb_->setColour(kWhite); }
