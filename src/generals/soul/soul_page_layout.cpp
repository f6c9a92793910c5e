// What the soul page shows, and the tooltip of a beast.

#include "generals/soul/soul_page.h"
#include "protocol/requests/generals.h"
#include "ui/kit/kit.h"

namespace generals {
namespace {

using Page = CCNewGeneralSoulDialog;

constexpr int kMenuZ = 50, kBeastCaptionZ = 50, kTipZ = 100;
constexpr int kGlowAnimation = 0;
constexpr Size kTipSize{450, 120};
constexpr Colour kHeading{255, 255, 190}, kCornerInk{255, 255, 176}, kActionInk{255, 254, 249}, kLockInk{243, 100, 30};
constexpr Colour kNameInk{255, 255, 0}, kBonusInk{0, 255, 0};

constexpr Piece kCloseButton[] = {
    button("c48", "generalsoul.text1", {745, 23}).font(16, kCornerInk).tagged(Page::kCloseTag),
};
constexpr Piece kButtons[] = {
    button("c292", "generalsoul.text2", {475, 90}).font(16, kActionInk).tagged(Page::kInjectTag),
    button("c292", "generalsoul.text3", {685, 90}).font(16, kActionInk).tagged(Page::kResetTag),
    button("c47", "generalsoul.text20", {745, 450}).font(16, kCornerInk).tagged(Page::kRulesTag),
};

constexpr struct {
  const char *caption, *key;
  float y;
} kAmounts[] = {
    {"generalsoul.text5", "soul", 98}, {"generalsoul.text7", "gold", 75}, {"generalsoul.text6", "coin", 53}};

struct LockLook {
  const char *plate, *button, *caption;
  int tag;
};
constexpr LockLook kElapsedLook{"xwh008_1.png", "c321", "generalsoul.text4", Page::kLockAgainTag};
constexpr LockLook kUsualLook{"xwh008_2.png", "c320", "generalsoul.text12", Page::kLockTag};

}  // namespace

void Page::OnInitUi() {
  picture(this, "xwh_bj.jpg", kScreenCentre);
  Menu* menu = addMenuTo(this, kMenuZ);
  addPieces(this, kCloseButton, {.menu = menu, .byTag = getHandler()});  // the answer may never come
  if (!jsonBool(m_json, "info_received")) {
    Protocol::Packet_C2S_GeneralSoulInfo().send();
    return;
  }
  addBonusPanel();
  addLockArea(menu);
  addBeasts();
  addPieces(this, kButtons, {.menu = menu, .byTag = getHandler()});
  addSkipBox(menu);
  addTipPanel();
  showLvlUpAnimation();
}

void Page::addBonusPanel() {
  Sprite* panel = picture(this, "xwh005.png", {200, 310});
  addAmounts(picture(panel, "xwh006.png", panel->contentSize().centre() - Vec{0, 198}));
  label(panel, "generalsoul.text17", {22, 213}, 16, kHeading, kLeft);
  for (const Beast& beast : kBeasts) {
    const float y = 225 - 30 * beast.tag;
    const bool shifted = beast.tag == kBeastCount;
    addLabelLine(panel, {shifted ? 120 : 115, y}, 14, kRight, game_str(beast.name), kNameInk,
                 " LV" + to_str(levelOf(beast)) + game_str("generalsoul.text0"), kWhite);
    addLabelLine(panel, {shifted ? 122 : 120, y}, 14, kLeft, jsonText(m_json, beast.key("_desc")), kWhite);
    addLabelLine(panel, {122, y - 16}, 14, kLeft, beast.bonusText(jsonText(m_json, beast.key("_buffer"))), kBonusInk);
  }
}

void Page::addAmounts(Node* bar) {
  for (const auto& amount : kAmounts) {
    label(bar, amount.caption, {105, amount.y}, 18, kHeading, kRight);
    label(bar, jsonText(m_json, amount.key), {120, amount.y}, 18, kWhite, kLeft);
  }
}

void Page::addLockArea(Menu* menu) {
  const LockLook& look = lockElapsed() ? kElapsedLook : kUsualLook;
  picture(this, "xwh007_1.png", {580, 280});
  picture(this, look.plate, {580, 287});
  m_lockBtn = button(menu, {look.button, look.caption, {580, 286}, look.tag, 16, kLockInk}, getHandler());
  addAnimation(this, "Image/Anim/QT146.plist", kCircleCentre, "QT146_00", 12, kGlowAnimation, true);
  m_lockTimeLabel = label(this, {}, {545, 325}, 18, kRed, kLeft);
}

void Page::addBeasts() {
  for (const Beast& beast : kBeasts) {
    m_beastNodes.push_back(picture(this, strf("%s_1.png", beast.picture), beast.place));
    m_beastNodes.back()->setTag(beast.tag);
    m_beastHighlights.push_back(picture(this, strf("%s_2.png", beast.picture), beast.place));
    m_beastHighlights.back()->setVisible(false);
    m_beastLabels.push_back(addLabelLine(this, beast.place + Vec{10, -20}, 16, kCentre, game_str(beast.name), kNameInk,
                                         "LV" + to_str(levelOf(beast)), kWhite));
    m_beastLabels.back()->setZ(kBeastCaptionZ);
  }
}

void Page::addSkipBox(Menu* menu) {
  SpriteItem* box = button(menu, {.looks = "c206", .at = {460, 25}, .tag = kSkipTag}, getHandler());
  m_skipAnimTick = picture(box, "d603.png", box->contentSize().centre(), kCentre, 1);
  m_skipAnimTick->setVisible(jsonBool(m_json, "skip_anim_flag"));
  label(box, "generalsoul.text21", {59, box->height() / 2}, 16, kWhite, kLeft);
}

// ---- The tooltip.

void Page::addTipPanel() {
  m_tipPanel = add(make<ColourLayer>(kBlack, 180, kTipSize), {}, kTipZ);
  m_tipPanel->setAnchor(kBottomLeft);
  m_tipPanel->setVisible(false);
  for (float y : {100, 74, 48, 22}) m_tipLines.push_back(label(m_tipPanel, {}, {10, y}, 16, kWhite, kLeft));
}

int Page::OnDragBegin(Vec point) {
  for (Node* beast : m_beastNodes) {
    if (!beast->containsWorldPoint(point)) continue;
    logDebug("CCNewGeneralSoulDialog::OnDragBegin tag = %d", beast->tag());
    showTip(beast->tag(), fromWorld(point));
    return beast->tag();
  }
  return 0;
}

void Page::OnDragEnd(int dragId, Vec) {
  logDebug("CCNewGeneralSoulDialog::OnDragEnd tag = %d", dragId);
  if (dragId > 0) hideTip();
}

void Page::showTip(int tag, Vec point) {
  hideTip();
  m_tipPanel->setVisible(true);
  m_tipPanel->setPosition(point - Vec{kTipSize.width, kTipSize.height});
  m_beastHighlights[tag - 1]->setVisible(true);

  const Beast& beast = *beastOf(tag);
  auto bonus = [&](const char* suffix) {
    return jsonText(m_json, beast.key("_desc")) + " " + beast.bonusText(jsonText(m_json, beast.key(suffix)));
  };
  m_tipLines[0]->setText(game_str(beast.name) + " LV" + to_str(levelOf(beast)));
  m_tipLines[1]->setText(game_str("generalsoul.tip1") + bonus("_buffer"));
  m_tipLines[2]->setText(game_str("generalsoul.tip2") + bonus("_next_level_buffer"));
  m_tipLines[3]->setText(game_str("generalsoul.tip2") +
                         strf("%d/%d", jsonInt(m_json, beast.prefix), jsonInt(m_json, beast.key("_next_level_exp"))));
}

void Page::hideTip() {
  for (Node* highlight : m_beastHighlights) highlight->setVisible(false);
  if (m_tipPanel) m_tipPanel->setVisible(false);  // the page may have been rebuilt under the finger
}

}  // namespace generals
