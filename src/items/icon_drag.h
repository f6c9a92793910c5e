#pragma once

#include "engine/node.h"

namespace items {

// How an icon is pulled out of its place. Distances are design points from where the finger came down.
struct DragRule {
  float start = 21;           // sideways, to pull it out
  float giveUp = 31;          // up or down before that: the player is scrolling
  bool anyDirection = false;  // for a place that doesn't scroll: `start` counts on both axes
  float scale = 0.9f;
  u8 opacity = 255;
  int z = 20000;  // above the window's own menu
};

// An icon that follows the finger. It is a member of a window in design points, whose touch handlers drive it:
//
//   bool onTouchBegan(const Touch& touch) override { drag_.arm(touch, itemPicture(kindOfItem(uid))); return true; }
//   void onTouchMoved(const Touch& touch) override { drag_.follow(touch); }
//   void onTouchEnded(const Touch& touch) override { if (auto at = drag_.drop(touch)) putOn(*at); }
//   void onTouchCancelled(const Touch&) override { drag_.cancel(); }
//
// The window is asked after its lists, so the cell under the finger is already pressed when it arms the drag.
class IconDrag {
 public:
  explicit IconDrag(Node* window) : window_(window) {}

  // Ends any earlier drag. With an empty picture there is nothing to pull.
  void arm(const Touch& touch, std::string picture, DragRule rule = {});
  std::optional<Vec> follow(const Touch& touch);  // where the icon is, once it has been pulled out
  std::optional<Vec> drop(const Touch& touch);    // where it was let go, if it had been pulled out
  void cancel();

  Node* icon() const { return icon_; }  // null until it has been pulled out

 private:
  Node* window_;
  Weak<Node> icon_;
  std::string picture_;
  DragRule rule_;
  int finger_ = 0;
};

// The tag of the button that the finger holds down anywhere below this node, or 0. An item's cell has its uid as tag.
u32 pressedTagIn(const Node* node);

}  // namespace items
