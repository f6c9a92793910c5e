#include "city/hud/marquee.h"

#include "platform/clock.h"
#include "platform/log.h"
#include "platform/utf8.h"
#include "protocol/chat.h"
#include "state/store/chat.h"
#include "ui/kit/pieces.h"
#include "ui/sys_tools.h"
#include "ui/widgets/markup_text.h"

namespace city {
namespace {

using Notices = ChatStore;

constexpr float kPointsASecond = 50;
constexpr size_t kLongestLink = 199;
constexpr Colour kLinkColour{51, 204, 255};

const Protocol::Packet_S2C_BroadMsg& takeNextNotice() {
  if (size_t(Notices::broadMsgNums) >= Notices::broadMsgs.size()) Notices::broadMsgNums = 0;
  const auto& notice = *std::next(Notices::broadMsgs.begin(), Notices::broadMsgNums++);
  Notices::broadMsgInterval = notice.interval;
  Notices::broadMsgTimeStamp = clocks::now();
  return notice;
}

}  // namespace

CCPublicNoticeMoveLayer::CCPublicNoticeMoveLayer(Vec origin, float height) : m_origin(origin), m_height(height) {
  if (Notices::broadMsgs.empty()) return;
  std::string text, link;
  for (const ChatCont& run : MarkupTexts::getChatXmlData(takeNextNotice().text)) {
    text += run.text;
    if (!run.link.empty()) link = run.link;
  }
  if (!text.empty()) logDebug("m_noticeLabel=%s", text.c_str());

  m_noticeLabel = labelOf(text, 18, link.empty() ? kCream : kLinkColour);
  auto* item = make<LabelItem>(m_noticeLabel, TapCallback{this, &CCPublicNoticeMoveLayer::menuHrefCallback});
  item->setGrowsWhenPressed(false);
  item->setAnchor(kLeft);
  if (!link.empty()) item->add(labelOf(link, 16), {}, 0, kLinkTag)->setVisible(false);
  m_menu = addMenuTo<MyMenu>(this);
  m_menu->add(item, {0, height / 2});
}

void CCPublicNoticeMoveLayer::menuHrefCallback(Object* item) {
  // The part of a notice that is cut off can be hit too.
  if (!std::exchange(CCPublicNoticeLayer::s_isInRect, false)) return;
  auto* tapped = dynamic_cast<Node*>(item);
  auto* link = tapped ? tapped->child<Label>(kLinkTag) : nullptr;
  if (!link) return;
  logDebug("Click Chat Msg Href=%s", link->text().c_str());
  CCGameSysTools::toPay(std::string(utf8::cutToBytes(link->text(), kLongestLink)));
}

CCPublicNoticeLayer::CCPublicNoticeLayer() : m_background(spriteOf("f68.png")), m_boxHeight(m_background->height()) {
  s_isInRect = false;
  add(m_background, m_boxOrigin + Vec{0, m_boxHeight / 2})->setAnchor(kLeft);
  m_background->setVisible(false);
  claimTouches(0, false);
}

void CCPublicNoticeLayer::onEntranceFinished() {
  Layer::onEntranceFinished();
  listener(0);
  schedule(&CCPublicNoticeLayer::listener, 2);
}

void CCPublicNoticeLayer::onLeave() {
  Layer::onLeave();
  const Vec stoppedAt = m_moveLayer ? m_moveLayer->position() : Vec{};
  if (m_moveLayer && Notices::broadMsgNums > 0) --Notices::broadMsgNums;
  dropNotice();
  Notices::broadPoint = stoppedAt;
}

void CCPublicNoticeLayer::listener(float) {
  const i64 now = clocks::now();
  Notices::broadMsgs.remove_if([now](const auto& notice) { return now - notice.receivedAt >= notice.lifetime; });
  if (Notices::broadMsgs.empty()) return dropNotice();
  if (now - Notices::broadMsgTimeStamp >= Notices::broadMsgInterval) {
    Notices::broadMsgTimeStamp = Notices::broadMsgInterval = 0;
  }
  const bool interrupted = Notices::broadPoint.x != 0 && Notices::broadPoint.y != 0;
  if (!m_moveLayer && (Notices::broadMsgInterval == 0 || interrupted)) startNotice();
}

void CCPublicNoticeLayer::startNotice() {
  m_background->setVisible(true);
  const Vec from = Notices::broadPoint != Vec{} ? Notices::broadPoint : m_boxOrigin + Vec{m_boxWidth, 0};
  m_moveLayer = add(make<CCPublicNoticeMoveLayer>(m_boxOrigin, m_boxHeight), from);
  const Vec to = m_boxOrigin - Vec{m_moveLayer->getContentLen(), 0};
  m_moveLayer->runAction(act::sequence({act::moveTo(std::max(from.x - to.x, 0.f) / kPointsASecond, to),
                                        act::call({this, &CCPublicNoticeLayer::animCallBack})}));
}

void CCPublicNoticeLayer::animCallBack(Node*) { dropNotice(); }

void CCPublicNoticeLayer::dropNotice() {
  if (m_moveLayer) std::exchange(m_moveLayer, nullptr)->removeFromParent();
  Notices::broadPoint = {};
  m_background->setVisible(false);
}

std::optional<Rect> CCPublicNoticeLayer::clipRect() const {
  const Vec scale = screenScale();
  return Rect{m_boxOrigin * scale, {m_boxWidth * scale.x, m_boxHeight * scale.y}};
}

bool CCPublicNoticeLayer::onTouchBegan(const Touch& touch) {
  s_isInRect = clipRect()->contains(touch.location);
  logDebug("s_isInRect=%d", s_isInRect);
  return false;
}

}  // namespace city
