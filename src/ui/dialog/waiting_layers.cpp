/*
 * Opens, finds and closes the layers that cover a scene during a wait, and draws a self-filling
 * loading bar. The three blockers share helpers that work by tag, so a scene holds one of each
 * kind at most through them. `CCProgress` also keeps a global flag, and closing it lets a waiting
 * guide go on.
 */
#include "ui/dialog/waiting_layers.h"

#include "config/texts.h"
#include "engine/director.h"
#include "platform/log.h"
#include "state/globel_value.h"
#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"
#include "ui/kit/pieces.h"
#include "ui/sys_tools.h"

namespace {

// The comparison is "at most", so a difference of 30 is the first whole number that closes the
// wheel.
constexpr int kLongestWaitSeconds = 29;

Node* orRunning(Node* scene) { return scene ? scene : runningScene(); }

// Each kind lies on the scene once, with its tag as its z.
template <class T>
void openOn(Node* scene) {
  scene = orRunning(scene);
  // Opening twice is harmless: the layer already there stays as it is, with its text and its start
  // time.
  if (scene && !scene->childByTag(T::kTag)) scene->addChild(make<T>(), T::kTag, T::kTag);
}

template <class T>
void closeOn(Node* scene) {
  if (orRunning(scene)) orRunning(scene)->removeChildByTag(T::kTag);
}

template <class T>
T* findOn(Node* scene) {
  return orRunning(scene) ? orRunning(scene)->child<T>(T::kTag) : nullptr;
}

void continueGuide() {
  if (!runningScene()) return;
  Node* layer = runningScene()->childByTag(GuideWaitingForLoad::kGuideTag);
  // The tag alone doesn't prove the class, so a layer of another kind under it is left alone.
  auto* guide = dynamic_cast<GuideWaitingForLoad*>(layer);
  if (!guide) return;
  logDebug("layer=%x", unsigned(reinterpret_cast<uintptr_t>(layer)));
  logDebug("layer->tag=%x", layer->tag());
  logDebug("layer->waitLoad=%x", guide->waitLoad);
  if (guide->waitLoad) guide->continueStep();
}

}  // namespace

TouchBlocker::TouchBlocker() { claimTouches(Menu::kPriority, true); }

void CCProgress::openProgress(Node* scene) {
  // The flag is global, not per scene: while it is set, opening on another scene does nothing
  // either. It needs a `closeProgress` first.
  if (isOpen) return;
  logDebug("openProgress");
  isOpen = true;
  openOn<CCProgress>(scene);
}

void CCProgress::closeProgress(Node* scene) {
  logDebug("closeProgress");
  // The flag is cleared even if the scene has no wheel, so a wheel lost with its scene doesn't
  // block the next one.
  isOpen = false;
  closeOn<CCProgress>(scene);
  // The guide goes on only after the wheel is gone and the flag is cleared, so its next step can
  // open a new wheel.
  continueGuide();
  logDebug("closeProgress End");
}

CCProgress* CCProgress::getProgress(Node* scene) { return findOn<CCProgress>(scene); }

CCProgress::CCProgress() : openTime(now(Clock::Server)) {
  const Vec centre = winSize().centre(), scale = screenScale();
  Node* veil = add(make<ColourLayer>(Colour{128, 128, 128}, 0), {});
  playForever(veil, {"loading_%02d.png", 12, 0.8f}, centre)->setScaleXY(scale.x, scale.y);
  captionLabel = label(this, {}, centre - Vec{0, 60}, 18);
  captionLabel->setScaleXY(scale.x, scale.y);
  schedule(&CCProgress::judgeTimeOutUpdate);
}

void CCProgress::setText(const std::string& key) { captionLabel->setText(gameText(key)); }

// Only `key` is looked up; `text` is appended as it stands, after a space.
void CCProgress::setText(const std::string& key, const std::string& text) {
  captionLabel->setText(gameText(key) + " " + text);
}

void CCProgress::judgeTimeOutUpdate(float) {
  // The server's clock may be set back meanwhile.
  if (std::abs(now(Clock::Server) - openTime) <= kLongestWaitSeconds) return;
  unschedule(&CCProgress::judgeTimeOutUpdate);
  // The wheel's own parent is passed because it need not be the running scene. This also clears
  // the flag and wakes the guide, as an ordinary close does.
  closeProgress(parent());
  removeFromParent();  // a screen's own wheel has no tag to be found by
}

void CNoTouchProgress::openProgress(Node* scene) { openOn<CNoTouchProgress>(scene); }
void CNoTouchProgress::closeProgress(Node* scene) { closeOn<CNoTouchProgress>(scene); }
CNoTouchProgress* CNoTouchProgress::getProgress(Node* scene) { return findOn<CNoTouchProgress>(scene); }

CNoTouchProgress::CNoTouchProgress() {
  fitToScreen(this);
  // The stop button has a place of its own during a training run.
  const Vec at = GlobelValue::oneKeyTrainStatus == 1 ? Vec{568, 37} : Vec{630, 35};
  button(addMenuTo<MyMenuHighProperty>(this, 10),
         {.looks = "c48",
          .text = "wifeandson.onekeystop",
          .at = at,
          .size = 20,
          .colour = kWhite,
          .z = 10,
          .captionTag = CCGameSysTools::kCaptionTag},
         {this, &CNoTouchProgress::cancerCallback});
}

void CNoTouchProgress::cancerCallback(Object*) {
  // The state of the run is cleared before the covers go, because closing the wheel may set the
  // guide going at once.
  GlobelValue::oneKeyFindStatus = GlobelValue::oneKeyTrainStatus = GlobelValue::oneKeyFindTimes = 0;
  GlobelValue::oneKeyIds.clear();
  GlobelValue::oneKeyNeedtoTalkids.clear();
  closeProgress();
  CCProgress::closeProgress();
}

void CNoTouchProgressExt::openProgress(Node* scene) { openOn<CNoTouchProgressExt>(scene); }
void CNoTouchProgressExt::closeProgress(Node* scene) { closeOn<CNoTouchProgressExt>(scene); }
CNoTouchProgressExt* CNoTouchProgressExt::getProgress(Node* scene) { return findOn<CNoTouchProgressExt>(scene); }

CNoTouchProgressExt::CNoTouchProgressExt() { fitToScreen(this); }

CCGameProgress::CCGameProgress() {
  constexpr float kFillSeconds = 15;
  constexpr Vec kFillAt{38, 37}, kRunnerAt = kFillAt + Vec{-30, 10};
  barBack = picture(this, "Old_UI/b03.png", winSize().centre());
  // Anchored at its left edge, the fill grows to the right only, from a tenth of its width to the
  // whole in 15 seconds.
  barFill = picture(barBack, "Old_UI/b04.png", kFillAt, kBottomLeft);
  barFill->setScaleX(0.1f);
  barFill->runAction(act::scaleTo(kFillSeconds, 1));

  runner = playForever(barBack, {"b05_%02d.png", 8, 1}, kRunnerAt);
  // The runner covers the fill's full width in the same time, so both arrive together.
  runner->runAction(act::moveBy(kFillSeconds, {barFill->width(), 0}));

  loadingLabel = barBack->add(make<BitmapLabel>("loading", "fonts/Arial_Money.fnt"), {barBack->width() / 2, 20});
  loadingLabel->setScale(0.4f);
  schedule(&CCGameProgress::loadingStep, 0.5f);
}

// `dotStep` starts at -1, so the first call gives one dot; the next give two, three and four, then
// one again.
void CCGameProgress::loadingStep(float) { loadingLabel->setText("Loading" + std::string(++dotStep % 4 + 1, '.')); }
