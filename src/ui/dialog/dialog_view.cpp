/*
 * Places a scrolling view in its dialog, lets the subclass fill it, and passes taps and awaited
 * answers on by tag. `setInitInfo` must come before `InitUi`, which reads the geometry stored
 * there. What `scrolledBy` returns can be given to a rebuilt view as its offset, so that it stands
 * where the old one stood.
 */
#include "ui/dialog/dialog_view.h"

#include "platform/log.h"
#include "ui/kit/asking.h"

void CCDialogViewUiExt::setInitInfo(bool restoreOffset, Vec offset, Vec pos, Size size, int direction) {
  m_bRestoreOffset = restoreOffset;
  m_offset = offset;
  m_pos = pos;
  m_size = size;
  m_direction = direction;
}

void CCDialogViewUiExt::InitUi() {
  constexpr Vec kContentCorner{20, 40};  // in the dialog
  const Vec scale = screenScale();
  setViewSize({m_size.width * scale.x, m_size.height * scale.y});
  setFactors(scale);
  setAnchor(kBottomLeft);
  setPosition(m_pos * scale);
  setDirection(m_direction);

  const Size content = buildContent();
  setContentSize({content.width * scale.x, content.height * scale.y});
  scrollToStart();
  // If the start is at y -300, a saved offset of {0, 120} gives -180, from which `scrolledBy`
  // reads 120 again.
  if (m_bRestoreOffset) setContentOffset(restingOffset(contentOffset() + Vec{-m_offset.x, m_offset.y}));
  // At scale 1, with position {30, 50} and content height 400, this is {-10, 390}: the dialog's
  // point {20, 440} before scrolling.
  m_pContentNode->setPosition(kContentCorner - m_pos * scale + Vec{0, content.height});
}

Vec CCDialogViewUiExt::scrolledBy() const { return {-contentOffset().x, contentOffset().y - minContainerOffset().y}; }

// Returns its size in design points, which is at least the view's.
Size CCDialogViewUiExt::buildContent() {
  m_pContentNode = container()->add(make<Node>(), {});
  m_pContentNode->setAnchor(kTopLeft);
  Size extent;
  bool showArea = false;
  if (direction() == kBoth) {
    OnInit(extent.width, extent.height, showArea);
  } else {
    // Only the scrolling axis is reported; the other gets the view's measure below.
    OnInit(direction() == kVertical ? extent.height : extent.width, showArea);
  }
  if (showArea) m_pContentNode->add(make<ColourLayer>(Colour{128, 0, 0}, 100), {})->setScale(5);
  return {std::max(extent.width, m_size.width), std::max(extent.height, m_size.height)};
}

void CCDialogViewUiExt::menuBtnCallback(Object* sender) {
  auto* item = dynamic_cast<Node*>(sender);
  if (!item) return;
  if (!isInRect())
    return logDebug("CCDialogViewUiExt because isInRect = false,not trigger(OnClick tag=%d)", item->tag());
  logDebug("CCDialogViewUiExt isInRect = true,OnClick tag=%d", item->tag());
  OnClick(item->tag());
}

void CCDialogViewUiExt::BindMessage(int tag, u32 id1, u32 id2, u32 id3, u32 id4, u32 id5, u32 id6, u32 id7) {
  m_nMsgTag = tag;
  // The set drops duplicates and then 0, so 7, 7, 0 leaves one id to wait for.
  std::set<u32> ids{id1, id2, id3, id4, id5, id6, id7};
  ids.erase(0);
  m_vecBindMsgIds.assign(ids.begin(), ids.end());
  awaitAnswers(this, m_vecBindMsgIds, &CCDialogViewUiExt::waitResponse, {.layer = true});
}

void CCDialogViewUiExt::waitResponse(float) {
  if (!m_vecBindMsgIds.empty() && !take(this, m_vecBindMsgIds)) return;
  // Has to precede `OnMessage`, whose handler may bind a new wait that this would cancel.
  unschedule(&CCDialogViewUiExt::waitResponse);  // which also ends a wait for nothing, or one that was bound over
  OnMessage(m_nMsgTag);
}
