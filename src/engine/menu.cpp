#include "engine/menu.h"

#include "engine/label.h"
#include "engine/quick_taps.h"
#include "engine/sprite.h"

constexpr Colour kDisabledText{126, 126, 126};
constexpr float kPressedGrowth = 1.1f;
// The hit area of a button whose picture is missing: it may be the only way out of a window.
constexpr Size kFingertip{48, 48};

static bool isMissingPicture(const Node* image) {
  return dynamic_cast<const Sprite*>(image) && image->contentSize() == Size{};
}

MenuItem::MenuItem(TapCallback callback) : callback_(std::move(callback)) { setAnchor(kCentre); }

void MenuItem::activate() {
  if (!enabled()) return;
  KeepAlive sender(this);
  callback_(this);
}

// ---- SpriteItem

SpriteItem::SpriteItem(Node* normal, Node* selected, Node* disabled, TapCallback callback)
    : MenuItem(std::move(callback)) {
  setNormalImage(normal);
  setSelectedImage(selected);
  setDisabledImage(disabled);
}

SpriteItem* SpriteItem::create(Node* normal, Node* selected, Node* disabled, TapCallback callback) {
  return normal ? make<SpriteItem>(normal, selected, disabled, std::move(callback)) : nullptr;
}

void SpriteItem::setNormalImage(Node* image) {
  setLook(kNormalTag, image);
  if (image) setContentSize(isMissingPicture(image) ? kFingertip : image->contentSize());
}

void SpriteItem::setLook(LookTag tag, Node* image) {
  Weak<Node>& look = looks_[tag - kNormalTag];
  if (look == image) return;
  removeChild(look);
  // One picture given for two looks is the same as leaving the second out.
  look = image && image->parent() == this ? nullptr : image;
  if (look) {
    // Captions that were added earlier stay above the new picture.
    std::vector<Node*> above;
    for (Node* child : children()) {
      if (child->z() == 0 && std::find(looks_, looks_ + 3, child) == looks_ + 3) above.push_back(child);
    }
    image->setAnchor(kBottomLeft);
    addChild(image, 0, tag);
    for (Node* child : above) child->setZ(0);
  }
}

bool SpriteItem::showsChild(const Node& child) const {
  if (std::find(looks_, looks_ + 3, &child) == looks_ + 3) return true;
  const Node* wanted = shownLook();
  return &child == (wanted ? wanted : normalImage());
}

void SpriteItem::setOpacity(u8 opacity) {
  Node::setOpacity(opacity);
  for (auto& look : looks_) {
    if (look) look->setOpacity(opacity);
  }
}

void SpriteItem::setColour(Colour colour) {
  Node::setColour(colour);
  for (auto& look : looks_) {
    if (look) look->setColour(colour);
  }
}

// ---- LabelItem

LabelItem::LabelItem(TextNode* label, TapCallback callback) : MenuItem(std::move(callback)), label_(label) {
  addChild(label);
  if (!label) return;
  label->setAnchor(kBottomLeft);
  setContentSize(label->contentSize());
}

void LabelItem::setText(std::string text) {
  if (!label_) return;
  label_->setText(std::move(text));
  setContentSize(label_->contentSize());
}

void LabelItem::selected() {
  MenuItem::selected();
  if (!grows_ || restingScale_) return;
  restingScale_ = Vec(scaleX(), scaleY());
  setScaleXY(scaleX() * kPressedGrowth, scaleY() * kPressedGrowth);
}

void LabelItem::unselected() {
  MenuItem::unselected();
  if (auto resting = std::exchange(restingScale_, std::nullopt)) setScaleXY(resting->x, resting->y);
}

void LabelItem::setOpacity(u8 opacity) {
  Node::setOpacity(opacity);
  if (label_) label_->setOpacity(opacity);
}

void LabelItem::setColour(Colour colour) {
  Node::setColour(colour);
  if (label_) label_->setColour(colour);
}

void LabelItem::visit(Painter& painter) {
  if (!label_ || enabled()) return MenuItem::visit(painter);
  const Colour own = label_->colour();
  label_->setColour(kDisabledText);
  MenuItem::visit(painter);
  label_->setColour(own);
}

// ---- Menu

Menu::Menu(std::initializer_list<MenuItem*> items) {
  setTouchEnabled(true);
  for (MenuItem* item : items) {
    if (item) addChild(item);
  }
}

void Menu::registerTouches() { claimTouches(kPriority, true); }

MenuItem* Menu::itemAt(Vec screenPoint) const {
  Vec point = fromWorld(screenPoint);
  for (Node* child : children()) {
    Rect area({}, child->contentSize());
    if (!child->visible() || area.empty() || !area.contains(child->toParentTransform().inverse()(point))) continue;
    if (auto* item = dynamic_cast<MenuItem*>(child); item && item->enabled()) return item;
  }
  return nullptr;
}

bool Menu::onTouchBegan(const Touch& touch) {
  if (tracking_ || !enabled_ || !visibleWithAncestors()) return false;
  current_ = itemAt(touch.location);
  if (!current_) return false;
  tracking_ = true;
  told_ = false;
  held_ = !quickTaps::mayPress(*current_) || (isDead && isDead(*current_));
  held_ ? void(current_ = nullptr) : current_->selected();
  return true;
}

void Menu::onTouchMoved(const Touch& touch) {
  MenuItem* item = itemAt(touch.location);
  if (!tracking_ || held_ || item == current_) return;
  if (current_) current_->unselected();
  current_ = item;
  if (item) item->selected();
}

void Menu::onTouchEnded(const Touch&) {
  if (!tracking_) return;
  letGo();
  if (!current_ || current_->parent() != this) return;
  // Another finger may have given an order meanwhile, or what showed it may have ended.
  if (told_ || (current_->visible() && (!isDead || !isDead(*current_)))) activate(current_);
}

static bool isTapping = false;

bool Menu::tapping() { return isTapping; }

void Menu::activate(MenuItem* item) {
  told_ = true;
  const bool outer = std::exchange(isTapping, true);
  item->activate();
  isTapping = outer;
}

void Menu::onTouchCancelled(const Touch&) { letGo(); }

void Menu::onLeave() {
  if (tracking_) letGo();
  Layer::onLeave();
}

void Menu::letGo() {
  tracking_ = false;
  if (current_) current_->unselected();
}
