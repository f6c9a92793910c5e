#include "ui/dialog/window_bases.h"

#include "config/lookups/city_lookups.h"
#include "config/lookups/store_lookups.h"
#include "engine/director.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/window_statics.h"

#include "ui/dialog/tabs.h"
#include "ui/kit/catalogue.h"

namespace {

constexpr int kWindowZ = 50;

std::vector<std::string> asTexts(const std::vector<int>& ids) {
  std::vector<std::string> texts;
  for (int id : ids) texts.push_back(std::to_string(id));
  return texts;
}

bool mayOpen(XmlRecord menuItem) {
  const int stage = menuItem.integer("passcam");
  return menuItem && menuItem.integer("lvlLimit") <= player::cityLevel() &&
         (stage == 0 || GlobelValue::isPassInstance(stage));
}

// Tabs that a campaign stage unlocks are wider.
Button tabButton(XmlRecord menuItem, int index) {
  const bool wide = menuItem.integer("passcam") != 0;
  return {.looks = wide ? Looks{"c200_1.png", "c201_1.png", "c201_1.png"}
                        : Looks{"c200_01.png", "c201_01.png", "c201_01.png"},
          .text = menuItem.text("label"),
          .at = {index * (wide ? 110 : 88) + 67, 455},
          .tag = menuItem.integer("id"),
          .colour = colourOf(menuItem.text("color")),
          .z = index};
}

}  // namespace

std::map<CCDialogBase1*, bool> CCDialogBase1::s_recordDlgMap;

CCDialogBase1::CCDialogBase1() : CCDialogBase1(true) {
  if (!GlobelValue::s_demoteState) return;
  Answers::clear(Protocol::Packet_S2C_RebuildGeneralInfo::kId);
  Protocol::Packet_C2S_RebuildGeneralInfo().send();
}

CCDialogBase1::CCDialogBase1(bool flag) : ModalLayer({"UI/a/a107.png"}), m_bCtorFlag(flag), m_pCloseMenu(menu) {
  if (s_bNeedRecordDlg) s_recordDlgMap[this] = true;
}

CCDialogBase1::~CCDialogBase1() {
  if (auto recorded = s_recordDlgMap.find(this); recorded != s_recordDlgMap.end()) recorded->second = false;
}

void CCDialogBase1::setDialogTopTag(std::vector<std::string> ids, std::string current) {
  setTag(getUserDefTag());
  m_strCurTagId = current;
  if (auto row = defaultTabRowOf(config::toInt(current)); !row.empty()) ids = asTexts(row);
  m_vecTagIds = ids;
  RuleControlMgr::getInstance()->match(ids);

  int shown = 0;
  for (const std::string& id : ids) {
    const XmlRecord menuItem = CityLookups::getMainCityDialogItem(id);
    if (!mayOpen(menuItem)) continue;
    button(m_pCloseMenu, tabButton(menuItem, shown++), {this, &CCDialogBase1::menuItemCallback})
        ->setEnabled(id != current);
  }
}

void CCDialogBase1::menuItemCallback(Object* tab) {
  auto* item = dynamic_cast<Node*>(tab);
  const char* name = item ? windowOfMenuId(item->tag()) : nullptr;
  Node* next = name ? makeWindow(name, {.tag = tag()}) : nullptr;
  if (!next) return;
  if (auto* tabbed = dynamic_cast<CCDialogBase1*>(next)) {
    tabbed->setDialogTopTag(m_vecTagIds, std::to_string(item->tag()));
    if (m_nOpenZOrder > kWindowZ) tabbed->m_nOpenZOrder = m_nOpenZOrder;
  }
  removeFromParent();
  if (!next->parent()) runningScene()->addChild(next, std::max(m_nOpenZOrder, kWindowZ));
}

void CCDialogBase1::menuCloseCallback(Object*) {
  GeneralsPanelStatics::index_shared = 0;
  GeneralListStatics::offset_clean = true;
  removeFromParent();
}

void CCDialogBase1::reloadView() {
  constexpr int kAwardLevel = 100;
  menuCloseCallback();
  auto* generals = dynamic_cast<CCDialogBase1*>(makeWindow("CCGeneralDialog", {.tag = 6}));
  if (!generals) return;
  std::vector<std::string> ids{"13", "14", "78", "0", "15", "16", "17"};
  if (player::cityLevel() >= kAwardLevel) ids.push_back("53");
  generals->setDialogTopTag(ids, ids.front());
  runningScene()->addChild(generals, kWindowZ);
}

void CCDialogBase1::beginRecordDlg() {
  s_recordDlgMap.clear();
  s_bNeedRecordDlg = true;
}

void CCDialogBase1::endRecordDlg() { s_bNeedRecordDlg = false; }

void CCDialogBase1::destroyRecordDlgs() {
  for (auto [window, alive] : std::exchange(s_recordDlgMap, {})) {
    if (alive) window->removeFromParent();
  }
}

CCDialogBase2::CCDialogBase2() : ModalLayer({.back = "UI/a/a136.png", .closeInset = 15, .menuZ = 10}) {
  m_pTitle = label(this, {}, {400, 440}, 18, kPaleYellow, kCentre, 1);
}

CCDialogLayer::CCDialogLayer()
    : ModalLayer({.back = "UI/a124.png", .touch = Menu::kPriority, .close = "UI/c01", .closeInset = 0, .menuZ = 1}) {
  closeButton->setY(closeButton->position().y - 100);
}

BlockTouchLayer::BlockTouchLayer(Colour colour, u8 opacity, Size size, Rect touchArea)
    : ColourLayer(colour, opacity, size) {
  const Vec scale = screenScale();
  m_rcTouch = {touchArea.x * scale.x, touchArea.y * scale.y, touchArea.width * scale.x, touchArea.height * scale.y};
  claimTouches(0, true);
}

bool BlockTouchLayer::onTouchBegan(const Touch& touch) {
  return !m_rcTouch.empty() && m_rcTouch.contains(touch.location);
}
