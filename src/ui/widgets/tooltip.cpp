#include "ui/widgets/tooltip.h"

#include "engine/director.h"
#include "ui/kit/pieces.h"
#include "ui/widgets/builders.h"

namespace {

constexpr int kPriority = -60, kBoxZ = 111;
constexpr int kFontSize = 16, kLineGap = 5, kBorder = 10, kTopInset = 8;

}  // namespace

CCDescriptionLayer::CCDescriptionLayer() {
  fitToScreen(this);
  setTouchEnabled(true);
  Sprite* picture = fileOrEmpty("UI/a/a906.png");
  Rect middle{kBorder, kBorder, picture->width() - 2 * kBorder, picture->height() - 2 * kBorder};
  box_ = add(make<NineSlice>(picture->frame(), middle), {}, kBoxZ);
}

CCDescriptionLayer::~CCDescriptionLayer() {
  if (mLayer == this) mLayer = nullptr;
}

CCDescriptionLayer* CCDescriptionLayer::sharedDescriptionLayer() {
  if (!mLayer) mLayer = make<CCDescriptionLayer>();
  if (runningScene() && mLayer->parent() != runningScene()) {
    mLayer->removeFromParent();
    runningScene()->addChild(mLayer, kTag, kTag);
  }
  return mLayer;
}

void CCDescriptionLayer::ShowDescription(const std::vector<std::string>& lines, Vec at, float seconds) {
  box_->removeAllChildren();
  int widest = 0, height = 0;
  for (const std::string& line : lines) {
    Label* label = UiBuilders::addLabel(box_, line, kFontSize);
    widest = std::max(widest, int(label->width()));
    height += int(label->height()) + kLineGap;
  }
  int width = widest + 2 * kBorder, top = height + kBorder;
  box_->setContentSize({width, top});
  for (Node* label : box_->children()) {
    label->setPosition({width / 2, top - label->height() / 2 - kTopInset});
    top -= int(label->height()) + kLineGap;
  }
  box_->setPosition(at);
  setVisible(true);
  unschedule(&CCDescriptionLayer::waitHide);
  if (seconds >= 1) schedule(&CCDescriptionLayer::waitHide, seconds);
}

void CCDescriptionLayer::ShowDescription(const std::string& text, Vec at, float seconds) {
  ShowDescription(std::vector{text}, at, seconds);
}

void CCDescriptionLayer::Hide() {
  if (mLayer) mLayer->setVisible(false);
}

void CCDescriptionLayer::waitHide(float) {
  unschedule(&CCDescriptionLayer::waitHide);
  Hide();
}

void CCDescriptionLayer::registerTouches() { claimTouches(kPriority, false); }

bool CCDescriptionLayer::onTouchBegan(const Touch&) {
  Hide();
  return false;
}
