#include "ui/widgets/paged_layer.h"

#include "engine/director.h"
#include "state/store/device.h"

namespace {

constexpr float kTurnSeconds = 0.3f;
constexpr int kTurnTag = 7302;
constexpr int kSwipeDivisor = 3;  // a swipe of more than a third of the page turns it

}  // namespace

CCScrollLayer* CCScrollLayer::layerWithLayers(const std::vector<Node*>& layers, int margin) {
  auto* pages = make<CCScrollLayer>();
  return pages->initWithLayers(layers, margin) ? pages : nullptr;
}

bool CCScrollLayer::initWithLayers(const std::vector<Node*>& layers, int margin) {
  if (std::count(layers.begin(), layers.end(), nullptr)) return false;
  claimTouches(0, false);
  currentPage_ = 1;
  pageWidth_ = int(winSize().width) - margin;
  pageCount_ = 0;
  for (Node* page : layers) {
    page->setAnchor(kBottomLeft);
    page->setPosition({pageCount_++ * pageWidth_, 0});
    addChild(page);
  }
  return true;
}

void CCScrollLayer::moveToPage(int page, bool animated) {
  stopAction(kTurnTag);
  if (animated) {
    runAction(act::moveTo(kTurnSeconds, placeOfPage(page)), kTurnTag);
  } else {
    setPosition(placeOfPage(page));
  }
  currentPage_ = page;
  for (int i = 0; i < std::min<int>(pageCount_, pageIndicators.size()); ++i) {
    if (pageIndicators[i]) pageIndicators[i]->setVisible(i + 1 == page);
  }
  if (listener_) listener_->onPageMoved(page);
}

bool CCScrollLayer::onTouchBegan(const Touch& touch) {
  touchStartX_ = touch.location.x;
  Transform toScreen{.a = DeviceStore::scaleX, .d = DeviceStore::scaleY};
  tracking_ = !getLayerRect().empty() && toScreen(getLayerRect()).contains(touch.location);
  return true;
}

void CCScrollLayer::onTouchMoved(const Touch& touch) {
  if (!tracking_) return;
  stopAction(kTurnTag);
  setPosition(placeOfPage(currentPage_) + Vec{touch.location.x - touchStartX_, 0});
}

void CCScrollLayer::onTouchEnded(const Touch& touch) {
  if (!std::exchange(tracking_, false)) return;
  int swipe = int(touch.location.x) - touchStartX_;
  if (swipe < -pageWidth_ / kSwipeDivisor && currentPage_ < pageCount_) {
    moveToNextPage();
  } else if (swipe > pageWidth_ / kSwipeDivisor && currentPage_ > 1) {
    moveToPreviousPage();
  } else {
    moveToPage(currentPage_, true);
  }
}

void CCScrollLayer::onTouchCancelled(const Touch&) {
  if (std::exchange(tracking_, false)) moveToPage(currentPage_, true);
}
