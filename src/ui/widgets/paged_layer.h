#pragma once

#include "engine/layer.h"

class OnPageMoved : public virtual Alive {
 public:
  virtual void onPageMoved(int page) {}

 protected:
  ~OnPageMoved() = default;
};

// Window-wide pages side by side, turned by a swipe. Pages count from 1.
class CCScrollLayer : public Layer {
 public:
  static CCScrollLayer* layerWithLayers(const std::vector<Node*>& layers, int margin = 0);
  bool initWithLayers(const std::vector<Node*>& layers, int margin);

  // None of these checks the range.
  void moveToPage(int page, bool animated);
  void moveToNextPage() { moveToPage(currentPage_ + 1, true); }
  void moveToPreviousPage() { moveToPage(currentPage_ - 1, true); }
  int currentPage() const { return currentPage_; }
  int pageCount() const { return pageCount_; }
  void setPageMoveListener(OnPageMoved* listener) { listener_ = listener; }

  // Where a swipe may begin, in design points; nowhere until it is set.
  virtual Rect getLayerRect() const { return layerRect_; }
  virtual void setLayerRect(Rect rect) { layerRect_ = rect; }

  std::vector<Weak<Node>> pageIndicators;  // one a page; only the current page's is shown

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

 private:
  Vec placeOfPage(int page) const { return {pageWidth_ * (1 - page), 0}; }

  Weak<OnPageMoved> listener_;
  Rect layerRect_;
  int pageWidth_ = 0, touchStartX_ = 0, currentPage_ = 1, pageCount_ = 0;
  bool tracking_ = false;
};
