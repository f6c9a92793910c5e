#pragma once

#include "engine/scroll_view.h"

class Menu;

// The scroll view behind every list. It is placed and sized in design points, inside a window scaled to the screen.
class CCScrollViewFix : public ScrollView {
 public:
  explicit CCScrollViewFix(Size viewSize = {200, 200}, Node* container = nullptr);
  static CCScrollViewFix* create(Size viewSize = {200, 200}, Node* container = nullptr);

  // Switches touch handling on or off for every layer in the subtree.
  static void UpdateTouchEnabledLoop(Node* node, bool enabled);

  Vec minContainerOffset() const override;
  Rect viewRect() const override;
  std::optional<Rect> clipRect() const override;
};

// A list that stacks what is added and grows to fit. Use one of the three ways of adding for one list.
// It does not scroll by itself: call `scrollToStart` after the last add.
class PBScrollView : public CCScrollViewFix {
 public:
  using CCScrollViewFix::CCScrollViewFix;
  static PBScrollView* create(Size viewSize, Node* container = nullptr);

  void addNode();  // begins a new, empty stack
  // A height of 0 means the node's own. With `inMenu` the node is a button.
  void addBottomContent(Node* node, int height = 0, bool inMenu = false);
  void addRightContent(Node* node, int width, bool inMenu = false);
  void addRBContent(Node* node, int width, int height = 0);  // left to right, wrapping downwards
  void CleanContents();

  Node* innerNode() const { return inner_; }
  Menu* menu() const;  // null before the first button

 private:
  void put(Node* node, Vec anchor, Vec at, bool inMenu);
  void hangFromTop();

  int totalHeight_ = 0, rowWidth_ = 0;
  Weak<Node> inner_, menu_;
};

struct ScrollViewControl {
  // Adds a CCScrollViewFix that shows the top of its content, and returns the container to fill. All in design points.
  static Node* scrollLayerCreate(Node* parent, Size viewSize, Size contentSize, Vec position, int direction);
};

// False if a scroll view around the node hides that screen point.
bool shownByScrollViews(const Node& node, Vec screenPoint);

// A menu for the inside of a scroll view: buttons that are scrolled out of sight take no touches.
template <class MenuClass>
class InScrollView : public MenuClass {
 public:
  bool onTouchBegan(const Touch& touch) override {
    return shownByScrollViews(*this, touch.location) && MenuClass::onTouchBegan(touch);
  }
};
