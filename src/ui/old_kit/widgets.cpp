#include "ui/old_kit/widgets.h"

#include "engine/director.h"
#include "engine/text_field.h"
#include "platform/java_tools.h"
#include "ui/kit/pieces.h"

namespace {

constexpr float kFieldMargin = 10;
constexpr Size kFingertip{48, 48};  // of a button whose picture is missing

Vec toEngine(Vec point) { return {point.x, kDesignSize.height - point.y}; }

void align(Node* node, int code) {
  constexpr Vec kAnchors[] = {kTopLeft, kLeft, kBottomLeft, kTop, kCentre, kBottom, kTopRight, kRight, kBottomRight};
  if (code >= kAlignTopLeft && code <= kAlignBottomRight) node->setAnchor(kAnchors[code]);
}

}  // namespace

Vec kitPoint(const Touch& touch) {
  return touch.locationInView() * Vec(kDesignSize.width / winSize().width, kDesignSize.height / winSize().height);
}

bool strictlyInside(const Rect& area, Vec point) {
  return point.x > area.x && point.x < area.right() && point.y > area.y && point.y < area.top();
}

// ---- KitWidget

void KitWidget::setPosition(float x, float y) {
  at_ = {x, y};
  if (!nodes_.empty()) place();
}

void KitWidget::place() {
  for (Node* node : nodes_) node->setPosition(toEngine(at_));
}

void KitWidget::remove(Node* layer) {
  for (Node* node : std::exchange(nodes_, {})) layer->removeChild(node);
}

void KitWidget::reorderChild(Node*, int z) {
  for (Node* node : nodes_) node->setZ(z);
}

Sprite* KitWidget::addPicture(Node* layer, bool isFrame, Str name) {
  Sprite* sprite = isFrame ? Sprite::fromFrame(name) : Sprite::fromFile(name);
  if (!sprite) sprite = make<Sprite>();
  nodes_.push_back(layer->add(sprite, toEngine(at_)));
  return sprite;
}

Label* KitWidget::addLabel(Node* layer, Str text, Str font, float size, Colour colour) {
  Label* label = layer->add(make<Label>(text, size, Size{}, Align::Centre, font), toEngine(at_));
  label->setColour(colour);
  nodes_.push_back(label);
  return label;
}

Rect KitWidget::areaOf(const Node* picture) const {
  const Vec half(int(picture->width()) / 2, int(picture->height()) / 2);
  return {at_ - half, {2 * half.x, 2 * half.y}};
}

void MyImage::setAnchor(int code) { align(sprite_, code); }

MyLabel::MyLabel(Node* layer, Str text, Str font, float size, Colour colour, int code)
    : label_(addLabel(layer, text, font, size, colour)) {
  align(label_, code);
}

// ---- MyButton

MyButton::MyButton(Node* layer, bool areFrames, Str normal, Str pressed, Str disabled, Str caption, Str font,
                   float size, Colour colour)
    : normal_(addPicture(layer, areFrames, normal)),
      pressed_(addPicture(layer, areFrames, pressed)),
      disabled_(addPicture(layer, areFrames, disabled)) {
  addLabel(layer, caption, font, size, colour);
  showLook();
}

bool MyButton::isTouch(float x, float y) const {
  Rect area = areaOf(normal_);
  if (!normal_->frame()) area = {Vec{area.x, area.y} - kFingertip.centre(), kFingertip};
  return !noTouch && strictlyInside(area, {x, y});
}

bool MyButton::setTouch(float x, float y) {
  isPressed = isTouch(x, y);
  showLook();
  return isPressed;
}

void MyButton::setNoTouch(bool disabled) {
  noTouch = disabled;
  showLook();
}

void MyButton::setScale(float x, float y) {
  for (Sprite* look : {normal_, pressed_, disabled_}) look->setScaleXY(x, y);
}

void MyButton::showLook() {
  const Sprite* shown = noTouch ? disabled_ : isPressed ? pressed_ : normal_;
  for (Sprite* look : {normal_, pressed_, disabled_}) look->setVisible(look == shown);
}

// ---- MyCheckBox

MyCheckBox::MyCheckBox(Node* layer, bool areFrames, Str selected, Str unselected, Str caption, Str font, float size,
                       Colour colour)
    : selected_(addPicture(layer, areFrames, selected)),
      unselected_(addPicture(layer, areFrames, unselected)),
      caption_(addLabel(layer, caption, font, size, colour)) {
  caption_->setAnchor(kLeft);
  setSelect(false);
}

void MyCheckBox::place() {
  KitWidget::place();
  caption_->setX(getX() + selected_->width() / 2);
}

void MyCheckBox::setSelect(bool selected) {
  selected_->setVisible(selected);
  unselected_->setVisible(!selected);
}

bool MyCheckBox::isTouch(float x, float y) const {
  Rect area = areaOf(selected_);
  area.width += caption_->width();
  return strictlyInside(area, {x, y});
}

// ---- MyLink

MyLink::MyLink(Node* layer, Str text, Str font, float size, Colour colour, Colour pressedColour, int code)
    : label_(addLabel(layer, text, font, size, colour)), colour_(colour), pressedColour_(pressedColour) {
  align(label_, code);
}

bool MyLink::isTouch(float x, float y) const { return strictlyInside(label_->boundingBox(), toEngine({x, y})); }

bool MyLink::setTouch(float x, float y) {
  const bool pressed = isTouch(x, y);
  label_->setColour(pressed ? pressedColour_ : colour_);
  return pressed;
}

// ---- MyText

std::optional<Rect> MyTextLab::clipRect() const {
  return toWorldTransform()(Rect{left, 0, clipWidth, kDesignSize.height});
}

MyText::MyText(Node* layer, bool isFrame, Str background, Str font, float size, Colour colour, bool password)
    : input_(layer->add(make<TextField>("", 20), {0, kOffScreen})),
      background_(addPicture(layer, isFrame, background)),
      clip_(layer->add(make<MyTextLab>(), {})),
      label_(clip_->add(make<Label>("", size, Size{}, Align::Left, font), {})),
      isPassword(password) {
  nodes_.insert(nodes_.end(), {input_, clip_});
  input_->setVisible(false);
  clip_->clipWidth = background_->width() - kFieldMargin;
  label_->setColour(colour);
  label_->setAnchor(kLeft);
}

MyText::MyText(Node* layer, bool isFrame, Str background, Str font, float size, Colour colour, float width, float)
    : MyText(layer, isFrame, background, font, size, colour, false) {
  isMultiline = true;
  clip_->clipWidth = width;
  label_->setBox({width - kFieldMargin, 0}, Align::Left);
  label_->setAnchor(kTopLeft);
}

void MyText::place() {
  const Vec corner = areaOf(background_).origin() + Vec(kFieldMargin, kFieldMargin);
  background_->setPosition(toEngine(position()));
  clip_->left = corner.x;
  label_->setPosition(toEngine({corner.x, isMultiline ? corner.y : getY()}));
}

void MyText::setText(Str text) {
  input_->setText(text);
  refresh();
}

void MyText::openEditer(int limit) {
  if (isPassword) input_->setText("");
  // The phone's editor would keep what the field before has asked for.
  JavaTools::setEditNum(limit > 0 ? limit : JavaTools::kUnlimitedInput);
  JavaTools::setIsNumOnly(false);
  input_->setCharacterLimit(limit > 0 ? limit : TextField::kNoLimit);
  input_->attachKeyboard();
}

void MyText::flush() {
  constexpr int kFramesPerRefresh = 21;
  if (++framesSinceRefresh_ < kFramesPerRefresh) return;
  framesSinceRefresh_ = 0;
  refresh();
}

void MyText::refresh() {
  text_ = input_->text();
  label_->setText(isPassword ? std::string(text_.size(), '*') : text_);
}

// ---- MyAnim

void MyAnim::defineAction(Str name, Str picture, bool isFrame, Node* layer) {
  const auto [entry, isNew] = actions_.try_emplace(name);
  entry->second.emplace_back(layer, isFrame, picture).hide();
  if (!isNew) return;
  if (action_) (*action_)[index_].hide();
  action_ = &entry->second;
  index_ = 0;
}

void MyAnim::setAction(Str name, bool loop) {
  if (const auto found = actions_.find(name); found != actions_.end()) show(&found->second, 0);
  isLoop = loop;
}

void MyAnim::show(Pictures* action, size_t index) {
  (*action_)[index_].hide();
  action_ = action;
  index_ = index;
  (*action_)[index_].setPosition(at_);
}

void MyAnim::tick() {
  if (!action_ || ++ticks_ < speed) return;
  ticks_ = 0;
  show(action_, isEnd() ? index_ : (index_ + 1) % action_->size());
}

bool MyAnim::isEnd() const { return action_ && !isLoop && index_ + 1 == action_->size(); }

void MyAnim::setPosition(float x, float y) {
  at_ = {x, y};
  if (action_) show(action_, index_);
}

void MyAnim::remove(Node* layer) {
  for (auto& [name, pictures] : actions_) {
    for (MyImage& picture : pictures) picture.remove(layer);
  }
}

void MyAnim::reorderChild(Node* layer, int z) {
  for (auto& [name, pictures] : actions_) {
    for (MyImage& picture : pictures) picture.reorderChild(layer, z);
  }
}
