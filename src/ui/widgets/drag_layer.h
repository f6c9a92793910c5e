#pragma once

#include "engine/layer.h"

class CCScrollLayerExt;

class CCScrollLayerExtDelegate : public Alive {
 public:
  virtual void scrollLayerDidScroll(CCScrollLayerExt&) {}
  virtual void scrollLayerDidEndScrolling(CCScrollLayerExt&) {}

 protected:
  ~CCScrollLayerExtDelegate() = default;
};

// A clipped area whose content is dragged and flung, with a scroll bar on the right and one at the bottom.
class CCScrollLayerExt : public Layer {
 public:
  explicit CCScrollLayerExt(Rect area);

  // Fill it and give it its size. Its position is the middle of its top edge.
  Layer* getContentLayer() const { return content_; }
  void setContentLayer(Layer* content);
  CCScrollLayerExtDelegate* getDelegate() const { return delegate_; }
  void setDelegate(CCScrollLayerExtDelegate* delegate) { delegate_ = delegate; }
  bool getIsTouch() const { return touched_; }
  void setIsTouch(bool touched) { touched_ = touched; }
  bool getIsScrolling() const { return scrolling_; }
  void setIsScrolling(bool scrolling) { scrolling_ = scrolling; }

  bool clipsToBounds = true;
  bool showsVerticalIndicator = true, showsHorizontalIndicator = true;
  bool lockVertical = false, lockHorizontal = false;
  bool dispatchingTouch = false;  // while set, the layer takes no touches

  void registerTouches() override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;
  void update(float seconds) override;
  std::optional<Rect> clipRect() const override;

 private:
  Vec unlocked(Vec move) const;
  void pullBack();
  void endScrolling();

  Ref<Layer> content_;
  Ref<ColourLayer> verticalIndicator_, horizontalIndicator_;
  Weak<CCScrollLayerExtDelegate> delegate_;
  double touchedAt_ = 0;
  bool touched_ = false, scrolling_ = false;
};
