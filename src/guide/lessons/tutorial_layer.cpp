#include "config/lookups/guide_lookups.h"
#include "config/lookups/store_lookups.h"
#include "engine/painter.h"
#include "guide/lessons/guided_maps.h"
#include "protocol/campaign.h"
#include "protocol/character.h"
#include "protocol/requests/tasks.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/hud_controls.h"
#include "ui/kit/kit.h"
#include "ui/widgets/talk_panel.h"

namespace guide {

namespace {

constexpr int kLastRunKey = -1, kFinished = -1, kLastCandidate = 7;
constexpr int kGrabPriority = Menu::kPriority - 1;
constexpr size_t kBytesATick = 3;
enum Trigger { kBuildingLevel = 2, kScene = 3, kStagePassed = 4 };
enum MoveType { kMoveCity = 1, kMoveCampaign = 2 };

bool isTrue(XmlRecord record, const char* attribute) { return record.text(attribute) == "true"; }
bool cityIsReady() { return cityMap() && cityMap()->entered; }
bool campaignIsReady() { return campaignMap() && campaignMap()->stagesLoaded; }

bool isDue(XmlRecord guide) {
  constexpr int kCampaignSceneType = 3;
  const int building = guide.integer("buildingType");
  const auto& campaign = GlobelValue::instanceinfo;
  switch (guide.integer("type")) {
    case kBuildingLevel:
      return cityIsReady() && player::hasBuilding(building) &&
             player::buildingLevel(building) >= guide.integer("level");
    case kScene:
      if (guide.integer("sceneType") == kCampaignSceneType) return campaignIsReady();
      [[fallthrough]];
    case kStagePassed:
      return campaignIsReady() && campaign.instanceId == u32(guide.integer("campaignId")) &&
             holds(campaign.passedIds, u32(guide.integer("npcId")));
    default: return false;
  }
}

// The older tutorial: it watches for its own moments, outlines what to tap, and tells the server how far it has come.
class CCNewPlayerGuideLayer : public Layer, public GuideWaitingForLoad {
 public:
  CCNewPlayerGuideLayer();

  void onEnter() override;
  void onLeave() override;
  void draw(Painter& painter) override;
  bool onTouchBegan(const Touch& touch) override;
  void continueStep() override;

 private:
  using Self = CCNewPlayerGuideLayer;
  // In design points. A circle has its centre at the area's origin and its radius as the area's size.
  struct Outline {
    Rect area;
    bool isCircle;
  };

  XmlRecords lessons() const { return StoreLookups::getGameGuide(curGuideId).children("Lesson"); }
  XmlRecords steps() const { return lessons()[lessonIndex].children("Step"); }

  void initTourist();
  void GuideListener(float);
  void begin(int guide, int lesson);
  void GuideRunBegin(float);
  void GuideRunStep(float);
  bool panMap(XmlRecord step);
  void addItem(XmlRecord item, bool isCircle);
  void GuideShow(float);
  void finishTyping();
  void runStepInfo();
  bool leaveLesson();
  void report(int value);
  void menuCallback();
  void endGuide();
  void GuideRunEnd(float);
  void disableTouch();
  void enableTouch();

  std::vector<XmlRecord> guideListener;
  int curGuideId = 0, curStep = 0, lessonIndex = 0, stepIndex = 0;
  size_t showLen = 0;
  bool isShowAll = false, isMove = false, isDisableClick = false;
  bool wait4Load_ = false, betweenSteps_ = false, lastLessonDone_ = false;
  std::optional<Rect> clickRect;  // screen points
  std::vector<Outline> drawItems;
  TalkPanel* panel_;
  Label* hint_;
  Sprite* hand_;
};

CCNewPlayerGuideLayer::CCNewPlayerGuideLayer() {
  fitToScreen(this);
  setTag(kGuideTag);
  const TalkPanel::Look look{int(GlobelValue::charInfo.headPortraitId), {140, 140}, 330, kCream};
  panel_ =
      add(make<TalkPanel>(look, make<MyMenuHighProperty>(), TapCallback{this, &Self::menuCallback}), kScreenCentre);
  hint_ = label(panel_, "newplyer.guide.text1", {410, 20}, 16, kYellow);
  hand_ = addGuideArrow(this, 0.3f);
}

void CCNewPlayerGuideLayer::onEnter() {
  Layer::onEnter();
  initTourist();
  schedule(&Self::GuideListener, 0.1f);
}

void CCNewPlayerGuideLayer::onLeave() {
  enableTouch();
  Layer::onLeave();
}

void CCNewPlayerGuideLayer::initTourist() {
  auto& progress = GlobelValue::tutorialMap;
  isShowAll = isMove = waitLoad = wait4Load_ = lastLessonDone_ = false;
  setVisible(false);
  panel_->setVisible(false);
  clickRect.reset();
  lessonIndex = 0;
  curGuideId = progress.empty() ? 0 : progress[kLastRunKey];
  curStep = curGuideId == 0 ? 0 : progress[curGuideId];
  guideListener = GuideLookups::getNewBieGuides().whereIf([&](XmlRecord guide) {
    const auto known = progress.find(guide.ident());
    return guide.ident() <= kLastCandidate && (known == progress.end() || known->second != kFinished);
  });
}

void CCNewPlayerGuideLayer::GuideListener(float) {
  if (guideListener.empty()) return removeFromParent();
  if (GlobelValue::tutorialMap.empty()) return begin(1, 0);
  if (curStep != kFinished) {
    if (cityIsReady() || campaignIsReady()) begin(curGuideId, curStep);
    return;
  }
  for (XmlRecord guide : guideListener) {
    if (isDue(guide)) begin(guide.ident(), 0);
  }
}

void CCNewPlayerGuideLayer::begin(int guide, int lesson) {
  unschedule(&Self::GuideListener);
  curGuideId = guide;
  lessonIndex = lesson;
  schedule(&Self::GuideRunBegin, 0.1f);
}

void CCNewPlayerGuideLayer::GuideRunBegin(float) {
  unschedule(&Self::GuideRunBegin);
  stepIndex = 0;
  betweenSteps_ = true;
  setVisible(true);
  disableTouch();
  schedule(&Self::GuideRunStep);
}

void CCNewPlayerGuideLayer::GuideRunStep(float) {
  if (CCProgress::isOpen) return;
  unschedule(&Self::GuideRunStep);
  const XmlRecord step = steps()[stepIndex];
  isMove = !step.text("movedx").empty();
  if (!step || (isMove && !panMap(step))) return removeFromParent();
  wait4Load_ = isTrue(step, "wait4Load");
  panel_->setPosition(step.text("panelmovex").empty() ? kScreenCentre
                                                      : Vec{step.real("panelmovex"), step.real("panelmovey")});
  drawItems.clear();
  clickRect.reset();
  for (XmlRecord item : step.children("Rect")) addItem(item, false);
  for (XmlRecord item : step.children("Circle")) addItem(item, true);
  if (isMove && !drawItems.empty() && winSize().width < kDesignSize.width) return removeFromParent();

  hand_->setVisible(clickRect.has_value());
  if (auto* hud = HudControls::on(runningScene())) clickRect ? hud->openMenu() : hud->closeMenu();
  showLen = 0;
  isShowAll = betweenSteps_ = false;
  panel_->say(step);
  panel_->setVisible(true);
  hint_->setVisible(false);
  schedule(&Self::GuideShow, 0.1f);
}

// False in the wrong scene.
bool CCNewPlayerGuideLayer::panMap(XmlRecord step) {
  const Vec movePoint{step.real("movedx"), step.real("movedy")};
  switch (step.integer("movetype")) {
    case kMoveCity:
      if (cityMap()) cityMap()->moveMainCity(movePoint);
      return runningSceneIs(kCityScene);
    case kMoveCampaign:
      if (campaignMap()) campaignMap()->moveCampagin(movePoint);
      return runningSceneIs(kCampaignScene);
    default: return true;
  }
}

void CCNewPlayerGuideLayer::addItem(XmlRecord item, bool isCircle) {
  const bool click = isTrue(item, "click");
  Vec at{item.real("x"), item.real("y")};
  Vec size{item.real(isCircle ? "radius" : "width"), item.real(isCircle ? "radius" : "height")};
  const Vec corner = isCircle ? at - size / 2 : at;
  // What lies on a panned map is given in screen points.
  const bool onMap = isMove && (click || isTrue(item, "fillin"));
  const Vec toScreen = onMap ? Vec{1, 1} : screenScale();
  if (click) clickRect = Rect{corner * toScreen, {size.x * toScreen.x, size.y * toScreen.y}};
  if (onMap || isTrue(item, "isScale")) {
    at = inDesignPoints(at);
    size = inDesignPoints(size);
  }
  if (isCircle) size.y = size.x;
  drawItems.push_back({{at, {size.x, size.y}}, isCircle});
  if (!click) return;

  const float x = isCircle ? at.x : at.x + size.x / 2, bottom = isCircle ? at.y - size.y : at.y;
  hand_->setFlipY(isTrue(item, "flipx"));
  hand_->setPosition({x, hand_->flipY() ? bottom - hand_->height() : at.y + size.y});
}

void CCNewPlayerGuideLayer::draw(Painter& painter) {
  constexpr float kLineWidth = 3;
  for (const auto& [area, isCircle] : drawItems) {
    const Vec corners[] = {area.origin(), {area.right(), area.y}, {area.right(), area.top()}, {area.x, area.top()}};
    isCircle ? painter.circle(area.origin(), area.width, 100, kLineWidth, kRed)
             : painter.outline(corners, kLineWidth, kRed);
  }
}

void CCNewPlayerGuideLayer::GuideShow(float) {
  showLen += kBytesATick;
  panel_->showBytes(showLen);
  if (showLen <= panel_->speech().size()) return;
  isShowAll = true;
  hint_->setVisible(true);
  unschedule(&Self::GuideShow);
}

void CCNewPlayerGuideLayer::finishTyping() {
  showLen = panel_->speech().size();
  isShowAll = true;
}

bool CCNewPlayerGuideLayer::onTouchBegan(const Touch& touch) {
  // A quick second tap would pass over a step that was never shown.
  if (betweenSteps_) return true;
  if (!isShowAll) {
    finishTyping();
    return true;
  }
  if (!clickRect) {
    runStepInfo();
    return true;
  }
  if (!clickRect->contains(touch.location)) return true;
  if (guideWaits(touch.location)) return false;
  if (!wait4Load_) {
    runStepInfo();
    return false;
  }
  panel_->setVisible(false);
  waitLoad = true;
  enableTouch();
  // The load may replace the scene, so the progress is told now.
  if (stepIndex + 1 >= steps().count()) lastLessonDone_ = !leaveLesson();
  return false;
}

void CCNewPlayerGuideLayer::continueStep() {
  waitLoad = false;
  disableTouch();
  lastLessonDone_ ? endGuide() : runStepInfo();
}

void CCNewPlayerGuideLayer::runStepInfo() {
  if (stepIndex + 1 >= steps().count() && stepIndex >= 0 && !leaveLesson()) return endGuide();
  ++stepIndex;
  betweenSteps_ = true;
  schedule(&Self::GuideRunStep, 0.1f);
}

// Stands before the first step of the next lesson. False if there is none.
bool CCNewPlayerGuideLayer::leaveLesson() {
  const bool more = lessonIndex + 1 < lessons().count();
  report(more ? ++lessonIndex : kFinished);
  stepIndex = -1;
  return more;
}

void CCNewPlayerGuideLayer::report(int value) {
  for (auto [key, told] : {std::pair(curGuideId, value), std::pair(kLastRunKey, curGuideId)}) {
    Protocol::Packet_C2S_UpdateTutorialStep::of(u32(key), u32(told)).send();
    GlobelValue::tutorialMap[key] = told;
  }
}

void CCNewPlayerGuideLayer::menuCallback() {
  if (!isShowAll) return finishTyping();
  report(kFinished);
  endGuide();
}

void CCNewPlayerGuideLayer::endGuide() {
  panel_->setVisible(false);
  betweenSteps_ = true;
  unschedule(&Self::GuideRunStep);
  schedule(&Self::GuideRunEnd);
}

void CCNewPlayerGuideLayer::GuideRunEnd(float) {
  unschedule(&Self::GuideRunEnd);
  unschedule(&Self::GuideShow);
  enableTouch();
  initTourist();
  schedule(&Self::GuideListener, 0.5f);
}

void CCNewPlayerGuideLayer::disableTouch() {
  if (!std::exchange(isDisableClick, true)) claimTouches(kGrabPriority, true);
}

void CCNewPlayerGuideLayer::enableTouch() {
  hand_->setVisible(false);
  drawItems.clear();
  if (std::exchange(isDisableClick, false)) stopTouches();
}

const Door kDoor = door<CCNewPlayerGuideLayer>("CCNewPlayerGuideLayer");

}  // namespace

}  // namespace guide
