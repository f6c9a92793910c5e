#include "ui/old_kit/form.h"

#include "engine/director.h"
#include "ui/dialog/waiting_layers.h"

namespace {

constexpr int kFormZ = 50;
constexpr int kAlertStillFrames = 50, kOpaque = 255;

// In points, and points a step. There are sixty steps a second, however many frames the phone draws.
constexpr float kDragThreshold = 5, kSpringSpeed = 20;
constexpr int kFlingSpeed = 20, kFriction = 2, kFrictionPastTheEnd = 6;
constexpr int kLongestFlingSteps = 10;
constexpr float kStepSeconds = 1.f / 60, kLongestCatchUp = 0.25f;

bool isFrame(std::string_view picture) { return picture.find('/') == picture.npos; }

}  // namespace

// ---- KitLayer

MyImage& KitLayer::addImage(const std::string& name, Vec at, int align) {
  MyImage& image = addWidget<MyImage>(at, isFrame(name), name);
  image.setAnchor(align);
  return image;
}

MyLabel& KitLayer::addLabel(const Text& text, Vec at, float size, Colour colour, int align) {
  return addWidget<MyLabel>(at, text.str(), kBoldFont, size, colour, align);
}

MyButton& KitLayer::addButton(Looks looks, Vec at, const Text& caption, float size, Colour colour) {
  std::string normal(looks.normal), pressed(looks.pressed.empty() ? looks.normal : looks.pressed);
  if (!normal.ends_with(".png")) {
    normal += "_1.png";
    pressed += "_2.png";
  }
  return *buttons_.emplace_back(
      &addWidget<MyButton>(at, true, normal, pressed, pressed, caption.str(), kBoldFont, size, colour));
}

void KitLayer::pressButtonsAt(Vec point) {
  for (MyButton* button : buttons_) button->setTouch(point.x, point.y);
}

// ---- KitForm

KitForm::KitForm(const char* background) {
  frame = addImage(background, kScreenCentre).area();
  fitToScreen(this);
  claimTouches(0, true);
  scheduleUpdate();
}

MyButton& KitForm::onTap(MyButton& button, std::function<void()> action) {
  taps_.emplace_back(&button, std::move(action));
  return button;
}

void KitForm::addCloseButton(Vec at, std::function<void()> action) {
  if (!action) action = [this] { removeFromParent(); };
  onTap(addButton("c52", at), action);
}

MyText& KitForm::addField(const char* background, Vec at, float size, bool password, int limit) {
  return *fields_.emplace_back(&addWidget<MyText>(at, false, background, kBoldFont, size, kWhite, password), limit)
              .first;
}

MyText& KitForm::addTextArea(const char* background, Vec at, Size size, int limit) {
  MyText& area = addWidget<MyText>(at, false, background, kBoldFont, 20, kWhite, size.width, size.height);
  return *fields_.emplace_back(&area, limit).first;
}

std::vector<Vec> KitForm::buttonPlaces() const {
  std::vector<Vec> places;
  for (const auto& [button, action] : taps_) {
    if (button->getX() != kOffScreen) places.emplace_back(button->getX(), kDesignSize.height - button->getY());
  }
  return places;
}

void KitForm::replaceWith(Node* next) {
  removeFromParent();
  runningScene()->addChild(next, kFormZ);
}

bool KitForm::onTouchBegan(const Touch& touch) {
  fingerDown(kitPoint(touch));
  return true;
}

void KitForm::fingerUp(Vec point) {
  releaseButtons();
  if (busy()) return;
  // A quick tap must not act on a text that lacks its last letters.
  for (const auto& [field, limit] : fields_) field->refresh();
  for (const auto& [button, action] : taps_) {
    if (button->isTouch(point.x, point.y)) return action();
  }
  for (const auto& [field, limit] : fields_) {
    if (field->isTouch(point.x, point.y)) return field->openEditer(limit);
  }
}

void KitForm::addAlertLine(Vec at) { alert_ = &addLabel({}, at, 20, kRed, kAlignBottom); }

void KitForm::setAlert(const Text& text) {
  if (!alert_) return;
  alert_->setText(text.str());
  alert_->setAlpha(kOpaque);
  alertFramesLeft_ = kAlertStillFrames + kOpaque;
}

void KitForm::fadeAlert() {
  if (alertFramesLeft_ > 0) alert_->setAlpha(std::min(--alertFramesLeft_, kOpaque));
}

void KitForm::update(float) {
  fadeAlert();
  for (const auto& [field, limit] : fields_) field->flush();
}

void KitForm::setWaiting(bool waiting) {
  if (std::exchange(waiting_, waiting) == waiting) return;
  waiting ? CCProgress::openProgress(ancestor<Scene>()) : CCProgress::closeProgress(ancestor<Scene>());
}

void KitForm::askService(UserHttp::Job job, std::function<void(const UserHttp&, const std::string&)> then) {
  setWaiting(true);
  const auto done = [this, then](const UserHttp& client, const std::string& result) {
    setWaiting(false);
    if (parent()) then(client, result);
  };
  UserHttp().inBackground(std::move(job), {this, done});
}

void KitForm::onLeave() {
  setWaiting(false);
  Layer::onLeave();
}

// ---- KitList

void KitList::setClip(Rect area) {
  clip = area;
  offset = speed_ = 0;
  run();
}

std::optional<Rect> KitList::clipRect() const {
  return toWorldTransform()(Rect{clip.x, kDesignSize.height - clip.top(), clip.width, clip.height});
}

void KitList::onTouchDown(float x, float y) {
  dragged_ = false;
  speed_ = 0;
  dragBeganAt_.reset();
  lastPoint_.reset();
  if (contains({x, y})) lastPoint_ = Vec(x, y);
  pressButtonsAt({x, y});
}

void KitList::onTouchMove(float x, float y) {
  if (!contains({x, y})) return letGo();
  if (!lastPoint_) lastPoint_ = Vec(x, y);
  if (const float distance = y - lastPoint_->y; std::abs(distance) > kDragThreshold) {
    dragged_ = true;
    speed_ = distance > 0 ? kFlingSpeed : -kFlingSpeed;
    offset += distance;
    lastPoint_->y = y;
  }
  if (!dragBeganAt_) dragBeganAt_ = steps_;
}

// Only a quick drag flings.
void KitList::letGo() {
  lastPoint_.reset();
  if (steps_ - dragBeganAt_.value_or(steps_) > kLongestFlingSteps) speed_ = 0;
}

bool KitList::endsAsTap(float x, float y) {
  letGo();
  releaseButtons();
  return !dragged_ && contains({x, y});
}

void KitList::update(float seconds) {
  constexpr float kTolerance = 1e-4f;
  for (due_ = std::min(due_ + seconds, kLongestCatchUp); due_ > kStepSeconds - kTolerance; due_ -= kStepSeconds) run();
}

void KitList::run() {
  ++steps_;
  const float top = clip.y + offset;
  const float height = layOut(top + kTopMargin) - top;
  if (!lastPoint_) coast(std::min(clip.height - height, 0.f));
}

void KitList::coast(float lowestOffset) {
  if (lowestOffset == 0) speed_ = 0;
  if (speed_ == 0) {
    offset += std::clamp(std::clamp(offset, lowestOffset, 0.f) - offset, -kSpringSpeed, kSpringSpeed);
    return;
  }
  offset += speed_;
  const int friction = offset > 0 || offset < lowestOffset ? kFrictionPastTheEnd : kFriction;
  speed_ -= std::clamp(speed_, -friction, friction);
}
