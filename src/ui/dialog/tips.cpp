/*
 * Shows short texts at a point, in two ways. The shared layer measures the text, stretches a
 * background to it, shifts the pair away from the edges and keeps it in `tipNode` until it is
 * closed. The bubble is a layer of its own that removes itself at the first touch.
 */
#include "ui/dialog/tips.h"

#include "ui/dialog/notice_layer.h"
#include "ui/dialog/scene_layer.h"

constexpr float kTipFontSize = 16;

// Moves a centre so that what reaches `half` to either side stays within 0..room.
static float keptInside(float centre, float half, float room) {
  // In a room of 800 with a half of 50, a centre of 790 becomes 750 and one of 20 becomes 50.
  if (centre + half > room) return room - half;
  return std::max(centre, half);
}

CCSuspensionLayer* CCSuspensionLayer::sharedLayer(int z) {
  return sceneLayer<CCSuspensionLayer>("CCSuspensionLayer", kSharedTag, z ? z : CCNoticeLayer::kSharedTag);
}

void CCSuspensionLayer::showSuspensionMsg(const std::string& text, Vec at, bool screenPoint) {
  Label* line = labelOf(text, kTipFontSize);
  Sprite* background = spriteOf("UI/a/a181.png");
  const float width = line->width() + 30;
  background->stretchTo({width, background->height()});
  // The conversion has to come before the shift, which reckons in design points.
  if (screenPoint) at = inDesignPoints(at);
  show(background, line, {keptInside(at.x, width / 2, kDesignSize.width), at.y});
}

void CCSuspensionLayer::showSuspensionMsgMultiLine(const std::string& text, Vec at, bool screenPoint) {
  Label* block = labelOf(text, kTipFontSize, kWhite, {475, 0, Align::Left});
  Sprite* background = spriteOf("UI/a/a182.png");
  background->stretchTo(block->contentSize());
  if (screenPoint) at = inDesignPoints(at);
  show(background, block,
       {keptInside(at.x, block->width() / 2, kDesignSize.width),
        keptInside(at.y, block->height() / 2, kDesignSize.height)});
}

void CCSuspensionLayer::show(Node* background, Node* text, Vec at) {
  // The handle of an older tip is overwritten here, after which `closeSuspensionMsg` could no
  // longer reach it.
  tipNode = add(make<Node>(), at);
  tipNode->addChild(background);
  tipNode->addChild(text);
}

void CCSuspensionLayer::closeSuspensionMsg() {
  if (tipNode) tipNode->removeFromParent();
  tipNode = nullptr;
}

CTipsNoticeLayer::CTipsNoticeLayer(const std::string& text, Vec at) {
  Label* line = label(this, text, at + Vec{5, 0}, 15, {255, 247, 28}, kCentre, 2);
  Menu* menu = addMenuTo(this, 1);
  tipButton = button(menu, {.looks = "d679.png", .at = at, .z = 1}, {});
  // The test avoids a division by zero if the picture has no width. A line of 100 on a picture of
  // 50 gives 2.1; the extra 0.1 leaves a margin.
  if (tipButton->width() > 0) tipButton->setScaleX(double(line->width()) / tipButton->width() + 0.1);
  // The bubble is no button to press: its menu would keep a touch on it from the tip.
  menu->setEnabled(false);
  claimTouches(0, false);
}

bool CTipsNoticeLayer::onTouchBegan(const Touch&) {
  removeFromParent();
  return true;
}
