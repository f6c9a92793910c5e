#include "guide/lessons/lesson_overlay.h"

#include "guide/lessons/guided_maps.h"
#include "guide/lessons/progress.h"
#include "guide/lessons/triggers.h"
#include "state/globel_value.h"
#include "ui/kit/animations.h"

namespace guide {

namespace {

constexpr int kAdviser = 519, kHighlightZ = 100, kArmyShowZ = 200;
constexpr float kFlippedArrowDrop = 150;
constexpr char kArmySheet[] = "Image/Anim/xszy_jt.plist";
enum MoveType { kMoveCity = 1, kMoveCampaign = 2, kMoveWorld = 4, kMovePort = 5 };

bool says(XmlRecord record, const char* attribute) { return *record.chars(attribute) != '\0'; }

Vec pairOf(XmlRecord record, const char* x, const char* y) { return {record.real(x), record.real(y)}; }
Vec orElse(Vec first, Vec second) { return first == Vec{} ? second : first; }

}  // namespace

NewBieGuideLayer::NewBieGuideLayer(XmlRecords steps, int guideId, int lesson, int startStep)
    : steps_(std::move(steps)), guideId_(guideId), lesson_(lesson), startStep_(startStep), current_(startStep) {
  fitToScreen(this);
  claimTouches(Menu::kPriority, true);
  const TapCallback skip{this, &NewBieGuideLayer::ignoreCallback};
  panel_ = add(make<TalkPanel>(TalkPanel::Look{kAdviser}, make<Menu>(), skip), kScreenCentre, 1);
  if (guideId == 11 && startStep == 4) panel_->setY(270);
  hint_ = panel_->addTapHint();
  arrow_ = addGuideArrow(this, 0.5f);
  parseStep(startStep);
}

void NewBieGuideLayer::parseStep(int index) {
  if (guideId_ == 7 && lesson_ == 2 && index == 3) {
    guideId_ = lesson_ = 0;
    sheets_.load(kArmySheet);
    if (GuidedMap* map = campaignMap()) map->scaleCampagin(std::max(winSize().width / 1290, winSize().height / 770));
    runAnimations();
  }
  // From here on the lesson plays in the sea trade's own window.
  if (guideId_ == 61 && lesson_ == 1 && index == 3 && startStep_ == 0) return removeFromParent();

  const XmlRecord step = steps_[index];
  countRepeat(step);
  if (says(step, "movetype")) moveMap(step);
  panel_->setPosition(orElse(pairOf(step, "panelmovex", "panelmovey"), panel_->position()));
  showElements(step);
  showTalk(step);
}

void NewBieGuideLayer::countRepeat(XmlRecord step) {
  const XmlRecord condition = step.child("condition").child("Condition");
  if (says(condition, "value")) repeats_ = repeats_ + 2 == condition.integer("value") ? 0 : repeats_ + 1;
}

void NewBieGuideLayer::moveMap(XmlRecord step) {
  const float zoom = GlobelValue::g_GuideScale;
  const Vec townSize{int(1920 * zoom), int(1208 * zoom)};
  const Vec wanted = pairOf(step, "movedx", "movedy") * zoom;
  switch (step.integer("movetype")) {
    case kMoveCity:
      if (CityMap* map = cityMap()) map->moveMainCity(withinMap(wanted, townSize));
      break;
    case kMoveCampaign:
      if (GuidedMap* map = campaignMap()) {
        map->focusAllowed = false;
        map->moveCampagin(withinMap(wanted, map->getLayerSize() * zoom));
      }
      break;
    case kMoveWorld: moveWorldMap(wanted); break;
    case kMovePort:
      if (GuidedMap* map = portMap()) map->moveCampagin(withinMap(wanted, townSize));
      break;
  }
}

Vec NewBieGuideLayer::withinMap(Vec wanted, Vec limits) {
  const Vec lowest = winSize().corner() - limits;
  const Vec reached{std::max(wanted.x, lowest.x), std::max(wanted.y, lowest.y)};
  shortfall_ = reached - wanted;
  return reached;
}

Vec NewBieGuideLayer::placeOf(XmlRecord element, bool isCircle) const {
  const Vec at = orElse(pairOf(element, "ax", "ay"), pairOf(element, "x", "y"));
  if (!says(element, "isscale")) return at;
  return inDesignPoints(at * GlobelValue::g_GuideScale + (isCircle ? shortfall_ : Vec{}));
}

void NewBieGuideLayer::showElements(XmlRecord step) {
  for (Sprite* old : std::exchange(highlights_, {})) old->removeFromParent();
  targets_.clear();
  arrow_->setVisible(false);
  tapAnywhere_ = true;

  for (bool isCircle : {false, true}) {
    for (XmlRecord element : step.children(isCircle ? "Circle" : "Rect")) {
      const Vec at = placeOf(element, isCircle);
      Sprite* highlight = picture(this, isCircle ? kGuideCircle : kGuideRectangle, at, kCentre, kHighlightZ);
      const Vec size = orElse(pairOf(element, "awidth", "aheight"), pairOf(element, "width", "height"));
      if (!isCircle) highlight->stretchTo({size.x, size.y});
      highlights_.push_back(highlight);

      arrow_->setFlipY(says(element, "flipy"));
      if (says(element, "click")) tapAnywhere_ = false;
      if (element.text("click") != "true") continue;
      arrow_->setPosition(at - Vec{0, arrow_->flipY() ? kFlippedArrowDrop : 0});
      arrow_->setVisible(true);
      targets_.push_back(highlight);
    }
  }
  hint_->setVisible(tapAnywhere_);
}

void NewBieGuideLayer::showTalk(XmlRecord step) {
  const XmlRecord talk = step.child("Talk");
  if (says(talk, "icon")) panel_->setSpeaker(talk.text("icon"), talk.text("name"));
  panel_->say(step);
  panel_->showCharacters(1);
  typed_ = 0;
  schedule(&NewBieGuideLayer::talkWordSchedule, 0.1f);
}

void NewBieGuideLayer::talkWordSchedule(float) {
  typing_ = true;
  if (panel_->showCharacters(++typed_)) stopTyping();
}

void NewBieGuideLayer::stopTyping() {
  typing_ = false;
  unschedule(&NewBieGuideLayer::talkWordSchedule);
}

bool NewBieGuideLayer::onTouchBegan(const Touch& touch) {
  if (guideLetsTouchesPass()) return false;
  if (typing_) {
    panel_->showAll();
    stopTyping();
    return true;
  }
  if (tapAnywhere_) {
    nextStepCallback();
    return true;
  }
  auto isHit = [&](const Sprite* target) { return target->containsWorldPoint(touch.location); };
  if (std::none_of(targets_.begin(), targets_.end(), isHit)) return true;
  if (guideWaits(touch.location)) return false;
  if (repeats_ != 0) --current_;
  nextStepCallback();
  return false;
}

void NewBieGuideLayer::nextStepCallback() {
  stopTyping();
  ++current_ < steps_.count() ? parseStep(current_) : endLesson();
}

void NewBieGuideLayer::endLesson() {
  removeFromParent();
  int guide = progress::guide(), lesson = progress::lesson() + 1;
  // What a passed stage has started leaves the chain of the first game where it is.
  const XmlRecord shown = steps_.first().parent().parent();
  if (shown && shown.ident() != guide) return;
  if (lesson >= GlobelValue::lessonSize) {
    progress::setStage(guide++, 1);
    lesson = 0;
  }
  progress::moveTo(guide, lesson);
  if (steps_.last().text("wait4Load") != "true") NewBieGuideDialog::groups1Step(std::to_string(guide), lesson);
}

void NewBieGuideLayer::ignoreCallback() {
  askToSkipGuide(this, [this] { onOk(); });
}

void NewBieGuideLayer::onOk() {
  progress::setStage(progress::kSkipped, 1);
  progress::moveTo(progress::guide(), 0);
  removeFromParent();
}

void NewBieGuideLayer::runAnimations() {
  constexpr int kFrames = 19;
  playOnce(this, {"XSZY_%02d.png", kFrames, kFrames * 0.2f}, {400, 200}, kArmyShowZ);
  runarmyShow1();
  schedule(&NewBieGuideLayer::runarmyShow2, 1);
}

void NewBieGuideLayer::runarmyShow1() { flashArmy("FZ3.png", {590, 130}); }

void NewBieGuideLayer::runarmyShow2(float) {
  unschedule(&NewBieGuideLayer::runarmyShow2);
  flashArmy("FZ4.png", {720, 230});
  schedule(&NewBieGuideLayer::runarmyShow3, 1);
}

void NewBieGuideLayer::runarmyShow3(float) {
  unschedule(&NewBieGuideLayer::runarmyShow3);
  flashArmy("FZ5.png", {720, 400});
  sheets_.unload(kArmySheet);
}

void NewBieGuideLayer::flashArmy(const char* frame, Vec at) {
  Sprite* army = picture(this, frame, at, kCentre, kArmyShowZ);
  army->setOpacity(0);
  army->runAction(act::sequence({act::fadeIn(0.5f), act::fadeOut(0.5f), act::remove()}));
}

}  // namespace guide
