#include "engine/director.h"

#include "engine/painter.h"
#include "engine/quick_taps.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "platform/memory.h"
#include "platform/threads.h"

namespace {

// After a hitch actions don't jump, while timers and clocks stay true.
constexpr double kLongestActionStep = 0.25;
constexpr double kTolerance = 1e-5;

// The last scene's memory goes back to the system when the graphics driver has let go of its pictures too.
constexpr int kFramesOfTheDriver = 5;
int framesUntilGivenBack = 0;

auto& inputLock = *new std::mutex;
auto& input = *new std::vector<std::function<void()>>;

void postInput(std::function<void()> event) {
  std::lock_guard lock(inputLock);
  input.push_back(std::move(event));
}

std::vector<std::function<void()>> takeInput() {
  std::lock_guard lock(inputLock);
  return std::exchange(input, {});
}

void freeze(Node* node) {
  node->pause();
  for (Node* child : node->children()) freeze(child);
}

}  // namespace

Director& director() {
  static auto& director = *new Director;
  return director;
}

// ---- Scenes

void Director::replaceScene(Scene* scene, float fade) {
  if (scene && !stack_.empty()) discarded_.push_back(stack_.back()), stack_.pop_back();
  pushScene(scene, fade);
}

void Director::replaceAllScenes(Scene* scene, float fade) {
  while (scene && stack_.size() > 1) popScene();
  replaceScene(scene, fade);
}

void Director::pushScene(Scene* scene, float fade) {
  if (!scene) return logError("a null scene was asked for");
  stack_.emplace_back(scene);
  request(fade);
}

void Director::popScene(float fade) {
  if (stack_.size() < 2) return logError("the last scene was popped");
  discarded_.push_back(stack_.back());
  stack_.pop_back();
  request(fade);
}

void Director::request(float fade) { askedFade_ = fade; }
Scene* Director::nextScene() const { return stack_.empty() ? nullptr : stack_.back().get(); }
bool Director::switching() const { return askedFade_ || fadeLength_ > 0; }

void Director::switchScenes(double seconds) {
  bool darkening = fadeLength_ > 0 && fadeElapsed_ < fadeLength_ / 2 - kTolerance;
  if (auto fade = std::exchange(askedFade_, std::nullopt)) {
    if (nextScene() == shown_ && fadeLength_ == 0) return dropDiscarded();
    touches().cancelAll();
    running_ = nextScene();
    // A fade that is already going to black just gets a new goal.
    if (*fade <= 0 || !darkening) fadeLength_ = std::max(0.f, *fade), fadeElapsed_ = 0;
    if (fadeLength_ > 0) {
      if (shown_) freeze(shown_);
      return;
    }
    showRunningScene();
  } else if (fadeLength_ > 0) {
    fadeElapsed_ += seconds;
    if (darkening && fadeElapsed_ >= fadeLength_ / 2 - kTolerance) showRunningScene();
    if (fadeElapsed_ < fadeLength_ - kTolerance) return;
    fadeLength_ = 0;
  } else {
    return;
  }
  shown_->onEntranceFinished();
}

// The old scene is destroyed before the new one enters: its destructor stops the music that the new one starts.
void Director::showRunningScene() {
  if (shown_) shown_->onLeave();
  shown_ = nullptr;
  dropDiscarded();
  shown_ = running_;
  if (shown_) shown_->onEnter();
}

void Director::dropDiscarded() {
  Object::drainReleasePool();
  for (auto& scene : std::exchange(discarded_, {})) {
    if (scene != running_ && std::find(stack_.begin(), stack_.end(), scene.get()) == stack_.end()) scene->cleanup();
  }
  Object::drainReleasePool();
}

// ---- The loop

void Director::start(std::unique_ptr<Application> application) {
  application_ = std::move(application);
  endAsked_ = ended_ = paused_ = false;
  if (application_) application_->launched();
}

void Director::frame(bool drawing) {
  double now = clocks::steady();
  frame(now - std::exchange(lastFrameAt_, now).value_or(now), drawing);
}

void Director::frame(double seconds, bool drawing) {
  if (ended_) return;
  ++frameCount_;
  for (auto& event : takeInput()) {
    if (!paused_ && !switching()) event();
  }
  threads::runHandedOver();
  if (!paused_) {
    scheduler().tick(seconds);
    Node::stepAllActions(std::min(seconds, kLongestActionStep));
    switchScenes(std::min(seconds, kLongestActionStep));
  }
  if (drawing) draw();
  Object::drainReleasePool();
  if (dropTextures_ && !askedFade_ && shown_.get() == running_) {
    dropTextures_ = false;
    textures::dropUnused();
    framesUntilGivenBack = kFramesOfTheDriver;
  } else if (framesUntilGivenBack > 0 && --framesUntilGivenBack == 0) {
    memory::giveBack();
  }
  for (auto& [text, title] : std::exchange(alerts_, {})) {
    showAlert ? showAlert(text, title) : logInfo("%s: %s", title.c_str(), text.c_str());
  }
  if (endAsked_) finish();
}

void Director::draw() {
  Painter& canvas = painter();
  canvas.beginFrame(winSize_);
  if (shown_) shown_->visit(canvas);
  if (fadeLength_ > 0) canvas.fill({{}, winSize_}, kBlack, 255 * (1 - std::abs(2 * fadeElapsed_ / fadeLength_ - 1)));
  canvas.endFrame();
}

void Director::pause() {
  paused_ = true;
  touches().cancelAll();
}

void Director::resume() {
  paused_ = false;
  lastFrameAt_.reset();
}

void Director::finish() {
  ended_ = true;
  touches().cancelAll();
  if (application_) application_->ending();
  // Leave hooks and destructors still find a running scene to talk to.
  running_ = make<Scene>();
  do {
    discarded_.insert(discarded_.end(), stack_.rbegin(), stack_.rend());
    stack_.clear();
    if (shown_) std::exchange(shown_, nullptr)->onLeave();
    dropDiscarded();
  } while (!stack_.empty());
  running_ = nullptr;
  Object::drainReleasePool();
  askedFade_.reset();
  fadeLength_ = 0;
  textures::dropUnused();
}

// ---- Input

void Director::postTouches(TouchDispatcher::Phase phase, std::vector<TouchDispatcher::Finger> fingers) {
  postInput([this, phase, fingers, at = clocks::steady()]() mutable {
    quickTaps::touchedAt = at;
    for (auto& finger : fingers) finger.location.y = winSize_.height - finger.location.y;
    touches().dispatch(phase, fingers);
  });
}

void Director::postBackKey() { postInput(Node::deliverBackKey); }

void Director::alert(std::string text, std::string title) { alerts_.emplace_back(std::move(text), std::move(title)); }
