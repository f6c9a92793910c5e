#include "ui/flows/scripted_guide.h"

#include "config/lookups/guide_lookups.h"
#include "engine/director.h"
#include "platform/java_tools.h"
#include "protocol/character.h"
#include "state/globel_value.h"

namespace {

constexpr int kTextComplete = 1000;

}  // namespace

CCNewBieGuide::CCNewBieGuide(bool scaleToScreen) {
  if (scaleToScreen) fitToScreen(this);
  const TalkPanel::Look look{.speaker = int(GlobelValue::charInfo.headPortraitId)};
  panel_ =
      add(make<TalkPanel>(look, make<Menu>(), TapCallback{this, &CCNewBieGuide::ignoreCallback}), kScreenCentre, 1);
  hint_ = panel_->addTapHint();
  arrow_ = addGuideArrow(this, 0.5f);
  rectangle_ = picture(this, kGuideRectangle, {});
  circle_ = picture(this, kGuideCircle, {});
  claimTouches(Menu::kPriority, true);
  setVisible(false);
}

void CCNewBieGuide::padMarks() {
  for (auto* marks : {&arrows_, &circles_, &rectangles_}) marks->resize(std::max(marks->size(), steps_.size()));
}

bool CCNewBieGuide::loadStep(const std::string& ident, int lesson, int step, Vec panelPosition, float panelScale) {
  const XmlRecord record = GuideLookups::getStepXmlInfo(ident, lesson)[step];
  if (!record) return false;
  padMarks();
  steps_.push_back({record, panelPosition, panelScale});
  return true;
}

void CCNewBieGuide::showRect(Vec centre, float scaleX, float scaleY, bool clickable) {
  rectangles_.push_back({.visible = true, .at = centre, .scale = {scaleX, scaleY}, .clickable = clickable});
}

void CCNewBieGuide::showCircle(Vec centre, float scale, bool clickable) {
  circles_.push_back({.visible = true, .at = centre, .scale = {scale, scale}, .clickable = clickable});
}

void CCNewBieGuide::showJT(Vec position, float rotation) {
  arrows_.push_back({.visible = true, .at = position, .rotation = rotation});
}

void CCNewBieGuide::beginShow(Callback<> then) {
  current_ = 0;
  if (steps_.empty()) return;
  padMarks();
  setVisible(true);
  showStep();
  then_ = std::move(then);
}

void CCNewBieGuide::showStep() {
  for (auto [sprite, mark] : {std::pair(arrow_, arrows_[current_]), std::pair(circle_, circles_[current_]),
                              std::pair(rectangle_, rectangles_[current_])}) {
    sprite->setVisible(mark.visible);
    sprite->setPosition(mark.at);
    sprite->setScaleXY(mark.scale.x, mark.scale.y);
    sprite->setRotation(mark.rotation);
  }
  const Step& step = steps_[current_];
  panel_->setPosition(step.panelAt);
  panel_->setScale(step.panelScale);
  panel_->say(step.record);
  typed_ = 0;
  schedule(&CCNewBieGuide::textSchedule, director().frameInterval());
}

void CCNewBieGuide::textSchedule(float) {
  if (typed_ < kTextComplete && !panel_->showCharacters(++typed_)) return;
  typed_ = kTextComplete;
  unschedule(&CCNewBieGuide::textSchedule);
  panel_->showAll();
  hint_->setVisible(true);
}

bool CCNewBieGuide::onTouchBegan(const Touch& touch) {
  if (steps_.empty() || guideLetsTouchesPass()) return false;
  const bool wasRead = std::exchange(typed_, kTextComplete) == kTextComplete;
  bool hasTarget = false, onTarget = false;
  for (auto [sprite, mark] : {std::pair(circle_, circles_[current_]), std::pair(rectangle_, rectangles_[current_])}) {
    if (!sprite->visible() || !mark.clickable) continue;
    hasTarget = true;
    onTarget |= sprite->containsWorldPoint(touch.location);
  }
  if (!wasRead || hasTarget != onTarget || (onTarget && guideWaits(touch.location))) return !onTarget;

  if (current_ + 1 < steps_.size()) {
    ++current_;
    showStep();
  } else {
    then_();
    removeFromParent();
  }
  return !onTarget;
}

void CCNewBieGuide::ignoreCallback() {
  askToSkipGuide(this, [this] { onOk(); });
}

void CCNewBieGuide::onOk() {
  removeFromParent();
  JavaTools::jniSetValue("WorldCityFirstPlay", 1);
  GlobelValue::s_isWordCityFirstPlay = false;
}
