#include "ui/widgets/scroll_views.h"

#include "state/store/device.h"
#include "ui/widgets/menus.h"

CCScrollViewFix::CCScrollViewFix(Size viewSize, Node* container) : ScrollView(viewSize, container) {
  setFactors({DeviceStore::scaleX, DeviceStore::scaleY});
}

CCScrollViewFix* CCScrollViewFix::create(Size viewSize, Node* container) {
  return make<CCScrollViewFix>(viewSize, container);
}

void CCScrollViewFix::UpdateTouchEnabledLoop(Node* node, bool enabled) {
  if (!node) return;
  auto* layer = dynamic_cast<Layer*>(node);
  if (layer && layer->touchEnabled() != enabled) layer->setTouchEnabled(enabled);
  for (Node* child : node->children()) UpdateTouchEnabledLoop(child, enabled);
}

Vec CCScrollViewFix::minContainerOffset() const {
  return viewSize().corner() - contentSize().corner() * Vec{container()->scaleX(), container()->scaleY()};
}

Rect CCScrollViewFix::viewRect() const {
  Vec size = viewSize().corner() * factors();
  return {parent() ? parent()->toWorld(position()) : position(), {size.x, size.y}};
}

std::optional<Rect> CCScrollViewFix::clipRect() const {
  auto rect = ScrollView::clipRect();
  if (rect) rect = Rect{rect->origin(), {rect->width * scale(), rect->height * scale()}};
  return rect;
}

PBScrollView* PBScrollView::create(Size viewSize, Node* container) {
  auto* view = make<PBScrollView>(viewSize, container);
  view->addNode();
  return view;
}

void PBScrollView::addNode() {
  totalHeight_ = rowWidth_ = 0;
  inner_ = add(make<Node>(), {});
  menu_ = nullptr;
}

void PBScrollView::CleanContents() {
  if (inner_) inner_->removeAllChildren();
  totalHeight_ = rowWidth_ = 0;
  menu_ = nullptr;
}

Menu* PBScrollView::menu() const { return static_cast<Menu*>(menu_.get()); }

void PBScrollView::put(Node* node, Vec anchor, Vec at, bool inMenu) {
  if (inMenu && !menu_) menu_ = inner_->add(make<InScrollView<MyMenuNotPass>>(), {});
  node->setAnchor(anchor);
  node->setPosition(at);
  if (inMenu) {
    menu_->addChild(node, 1);
  } else {
    inner_->addChild(node);
  }
}

void PBScrollView::hangFromTop() {
  int height = std::max(totalHeight_, int(viewSize().height));
  setContentSize({viewSize().width, height});
  inner_->setY(height);
}

void PBScrollView::addBottomContent(Node* node, int height, bool inMenu) {
  if (!inner_ || !node) return;
  if (height == 0) height = node->height();
  put(node, kLeft, {0, -(height / 2) - totalHeight_}, inMenu);
  totalHeight_ += height;
  hangFromTop();
}

void PBScrollView::addRightContent(Node* node, int width, bool inMenu) {
  if (!inner_ || !node) return;
  put(node, kCentre, {width / 2 + rowWidth_, viewSize().height / 2}, inMenu);
  rowWidth_ += width;
  setContentSize({std::max(rowWidth_, int(viewSize().width)), viewSize().height});
}

void PBScrollView::addRBContent(Node* node, int width, int height) {
  if (!inner_ || !node) return;
  if (height == 0) height = node->height();
  if (totalHeight_ != 0 && rowWidth_ + width <= viewSize().width) {
    put(node, kCentre, {rowWidth_ + width / 2, height / 2 - totalHeight_}, false);
    rowWidth_ += width;
  } else {
    put(node, kCentre, {width / 2, -(height / 2) - totalHeight_}, false);
    totalHeight_ += height;
    rowWidth_ = width;
  }
  hangFromTop();
}

Node* ScrollViewControl::scrollLayerCreate(Node* parent, Size viewSize, Size contentSize, Vec position, int direction) {
  contentSize.height = std::max(contentSize.height, viewSize.height);
  Node* container = make<Node>();
  container->setContentSize(contentSize);
  parent->add(CCScrollViewFix::create(viewSize, container), position)->setDirection(direction);
  container->setY(viewSize.height - contentSize.height);
  return container;
}

bool shownByScrollViews(const Node& node, Vec screenPoint) {
  for (auto* view = node.ancestor<ScrollView>(); view; view = view->ancestor<ScrollView>()) {
    auto clip = view->clipRect();
    if (clip && !clip->contains(screenPoint)) return false;
  }
  return true;
}
