#include "ui/kit/modal_layer.h"

#include "engine/director.h"
#include "engine/stand_ins.h"

// A window whose pictures are missing must still show that it takes the touches, and its way out.
constexpr u8 kDimWithoutBackground = 120;
constexpr char kCloseSign[] = "X";

ModalLayer::ModalLayer() {
  fitToScreen(this);
  claimTouches(0, true);
}

ModalLayer::ModalLayer(const Frame& frame) : ModalLayer() { addFrame(frame); }

void ModalLayer::addFrame(const Frame& frame) {
  claim_ = frame.claim;
  // Registering anew on stage would put the window before menus that it already has.
  if (frame.touch != 0) claimTouches(frame.touch, true);
  if (frame.touch < 0) keepInSight(this);
  if (frame.dim) addDim(this, frame.dim);
  if (frame.back) {
    standIns::expectWindow(frame.back);
    background = picture(this, frame.back, frame.at);
  }
  if (background && !background->frame() && claim_ == Frame::All && !frame.dim) addDim(this, kDimWithoutBackground);
  const Rect area = background ? background->boundingBox() : Rect{{}, kDesignSize};

  if (!frame.title.empty()) {
    const Vec at = frame.titleAt.value_or(Vec{area.centre().x, area.top() - 20});
    titleLabel = label(this, frame.title, at, frame.titleSize, kPaleYellow);
  }
  menu = addMenuTo(this, frame.menuZ);
  menu->setPriority(frame.touch);
  if (!frame.close) return;
  const Vec at =
      frame.closeInset ? Vec{area.right() - *frame.closeInset, area.top() - *frame.closeInset} : frame.closeAt;
  closeButton =
      button(menu, {.looks = frame.close, .at = at, .z = frame.menuZ}, {this, &ModalLayer::menuCloseCallback});
  const auto* look = closeButton->child<Sprite>();
  if (look && !look->frame())
    label(closeButton, std::string(kCloseSign), closeButton->contentSize().centre(), 24, kWhite);
}

void ModalLayer::menuCloseCallback(Object*) { removeFromParent(); }

bool ModalLayer::onTouchBegan(const Touch& touch) {
  if (claim_ == Frame::Inside) return background && background->containsWorldPoint(touch.location);
  return claim_ == Frame::All && visible();
}

void keepInSight(Node* window) {
  static constexpr int kAboveWindows = 200'000;  // and below boxes
  // Only whoever opens it says how high.
  window->scheduleOnce("keepInSight", 0, [window] { window->setZ(std::max(window->z(), kAboveWindows)); });
}

ColourLayer* addDim(Node* parent, u8 opacity, int z) {
  // The parent may count in design points or in the window's, and either may be the more.
  const Rect whole = Rect({}, winSize()).joinedWith({{}, kDesignSize});
  return parent->add(make<ColourLayer>(kBlack, opacity, whole.size()), {}, z);
}
