#include "items/icon_drag.h"

#include "ui/items/item_cells.h"

namespace items {

void IconDrag::arm(const Touch& touch, std::string picture, DragRule rule) {
  cancel();
  picture_ = std::move(picture);
  rule_ = rule;
  finger_ = touch.id;
}

std::optional<Vec> IconDrag::follow(const Touch& touch) {
  if (picture_.empty() || touch.id != finger_) return std::nullopt;
  const Vec at = window_->fromWorld(touch.location);
  if (!icon_) {
    const Vec moved = at - window_->fromWorld(touch.start);
    const float across = std::round(std::abs(moved.x)), along = std::round(std::abs(moved.y));
    if ((rule_.anyDirection ? std::max(across, along) : across) < rule_.start) {
      if (!rule_.anyDirection && along >= rule_.giveUp) cancel();
      return std::nullopt;
    }
    icon_ = window_->add(iconOf(picture_), at, rule_.z);
    icon_->setScale(rule_.scale);
    icon_->setOpacity(rule_.opacity);
  }
  icon_->setPosition(at);
  return at;
}

std::optional<Vec> IconDrag::drop(const Touch& touch) {
  if (touch.id != finger_) return std::nullopt;
  const bool pulled = icon_;
  cancel();
  return pulled ? std::optional(window_->fromWorld(touch.location)) : std::nullopt;
}

void IconDrag::cancel() {
  if (icon_) icon_->removeFromParent();
  icon_ = nullptr;
  picture_.clear();
}

u32 pressedTagIn(const Node* node) {
  if (auto* item = dynamic_cast<const MenuItem*>(node)) return item->isSelected() ? std::max(item->tag(), 0) : 0;
  for (const Node* child : node->children()) {
    if (const u32 tag = pressedTagIn(child)) return tag;
  }
  return 0;
}

}  // namespace items
