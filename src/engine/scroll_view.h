#pragma once

#include "engine/layer.h"

// A window onto a larger container, which the player drags. Children added to the view go into the container.
//
// The offset is the container's position. The highest, (0,0), shows the first column and the last rows; the lowest
// shows the top of a vertical list and the end of a horizontal one.
//
// This view is placed and sized in screen points, even inside a scaled parent. Whoever multiplies the content size by
// the screen's scale sets the factors to it.
class ScrollView : public Layer {
 public:
  enum Direction { kHorizontal, kVertical, kBoth };

  explicit ScrollView(Size viewSize = {200, 200}, Node* container = nullptr);

  Size viewSize() const { return viewSize_; }
  void setViewSize(Size size);
  Node* container() const { return container_; }
  void setContainer(Node* container);  // at offset (0,0), in place of the old one; null makes an empty one
  Size contentSize() const { return container_->contentSize(); }
  void setContentSize(Size size) override;  // the container's
  Direction direction() const { return direction_; }
  void setDirection(int direction) { direction_ = Direction(std::clamp<int>(direction, kHorizontal, kBoth)); }
  Vec factors() const { return factors_; }
  void setFactors(Vec factors) { factors_ = factors; }
  void setBounces(bool bounces) { bounces_ = bounces; }
  void setClipsToBounds(bool clips) { clips_ = clips; }

  Vec contentOffset() const { return container_->position(); }
  void setContentOffset(Vec offset, bool animated = false);  // kept in range only while bouncing is off
  void setContentOffsetInDuration(Vec offset, float seconds);
  virtual Vec minContainerOffset() const;
  Vec maxContainerOffset() const { return {}; }
  // The nearest offset at which the view rests. Content smaller than the view rests at its top left.
  Vec restingOffset(Vec offset) const { return limited(offset, {}); }
  void scrollToStart();  // the first row and column

  float zoomScale() const { return container_->scale(); }
  void setZoomScale(float scale);
  void setZoomRange(float least, float most);  // 1 to 1 at first

  // Where the view is seen and touched, in screen points.
  virtual Rect viewRect() const;
  // The last touch began inside the view. Buttons in a list ask, because rows out of sight can be hit too.
  bool isInRect() const { return inRect_; }
  void setIsInRect(bool inside) { inRect_ = inside; }
  bool isDragging() const { return dragging_; }
  bool isTouchMoved() const { return moved_; }
  void forgetTouches();

  Callback<ScrollView*> onScroll;  // after every change of the offset

  void registerTouches() override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;
  void onLeave() override;
  void removeChild(Node* child, bool cleanup = true) override;
  Rect drawnArea() const override { return {}; }
  std::optional<Rect> clipRect() const override;

 protected:
  void attachChild(Node* child) override;

 private:
  Vec limited(Vec offset, Vec overshoot) const;
  Vec overshoot() const;
  Vec alongDirection(Vec move) const;
  float fingerSpread() const;
  void place(Vec offset);
  void drag(const Touch& touch);
  void release(const Touch& touch, bool mayCoast);
  void coast(float seconds);
  void stopMoving();
  void settle();

  Ref<Node> container_;
  std::vector<Touch> touches_;
  Size viewSize_;
  Vec factors_{1, 1};
  Vec touchPoint_;      // the finger, or the middle of two, in the view's own points
  Vec scrollDistance_;  // of the last move
  double lastMoveAt_ = 0;
  float touchLength_ = 0;
  float leastZoom_ = 1, mostZoom_ = 1;
  Direction direction_ = kBoth;
  bool bounces_ = true, clips_ = true;
  bool inRect_ = false, dragging_ = false, moved_ = false;
};
