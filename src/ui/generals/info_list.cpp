#include "ui/generals/info_list.h"

#include "config/fight_power.h"
#include "config/lookups/general_lookups.h"
#include "config/lookups/skill_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/general.h"
#include "protocol/ranking.h"
#include "state/general_data.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/heads.h"
#include "ui/generals/info_column.h"
#include "ui/generals/show_area.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/general_tools.h"

namespace {

constexpr const char* kBar = "UI/a/a111.png";
constexpr float kLineHeight = 27, kBarX = -135;
constexpr int kAppointedTag = 519, kHighestMark = 6;
constexpr int kLinksZ = 70, kExtraAttributesZ = 50, kSkillUpgradeZ = 100, kCollectedZ = 255, kSpecialZ = 1020,
              kLockZ = 50;
constexpr int kLinksLevel = 100, kSkillUpgradeLevel = 100, kSoldierLimitLevel = 16;
constexpr int kLateQuality = 5, kLateEpiphanyLevel = 230;

struct Layout {
  Size view;
  float height;
  Vec origin;  // of the content within the view
  float drop;  // how much lower everything stands
  Vec epiphany;
};
constexpr Layout kInWindow{{160, 383}, 448, {143, 11}, 0, {-18, 410}};
constexpr Layout kInExchange{{180, 330}, 520, {128, 79}, 55, {-8, 340}};

const Layout& layoutOf(CCGeneralInfoPanelList::Form form) {
  return form == CCGeneralInfoPanelList::Form::Exchange ? kInExchange : kInWindow;
}

}  // namespace

CCGeneralInfoPanelList::CCGeneralInfoPanelList(Vec pos, CCGeneralInfoPanelNew* owner, Form form)
    : CCScrollViewFix(layoutOf(form).view), GeneralCard(owner->hostDialog), ownerPanel(owner), form_(form) {
  const Layout& layout = layoutOf(form);
  setDirection(kVertical);
  setPosition(pos - layout.origin);
  setContentSize({layout.view.width, layout.height});
  Node* content = add(make<Node>(), layout.origin - Vec{0, layout.drop});
  headItem = addHead(listMenu(content, 0), {-60, 380});
  addLines(content);
  addButtons(content);
  showArea = content->add(make<CCGeneralShowArea>(), {-120, 100}, 4);
  scrollToStart();
}

void CCGeneralInfoPanelList::addButtons(Node* content) {
  Menu* menu = form_ == Form::Exchange ? addMenuTo<InScrollView<MyMenuNotPass>>(content, 5) : listMenu(content, 5);
  using Self = CCGeneralInfoPanelList;
  auto add = [&](Looks looks, Vec at, auto tap, auto shown, Text caption = {}, Colour ink = kWhite) {
    button(menu, {looks, std::move(caption), at, kNoTag, 16, ink}, {this, tap})->showWhile({this, shown});
  };
  auto openLooks = [this] { openForGeneral("CollectedGeneralDialog"_door, kCollectedZ); };
  auto decompose = [this] {
    if (GlobelValue::g_reinforcedMenu) decompositionCallback();
  };
  add("c242", layoutOf(form_).epiphany, &Self::epiphqnyCallback, &Self::offersEpiphany);
  button(menu, {.looks = "c413", .at = {-98, 410}}, {this, &Self::speacialGeneralCallback})->setVisible(false);
  add("c536", {-98, 410}, openLooks, &Self::offersLooks);
  add("c223", {-60, 340}, &GeneralCard::showCallback, &Self::isListed, "eq9", {255, 255, 0});
  add("c356", {-110, 410}, decompose, &Self::offersDecomposing);
  if (form_ == Form::Restricted) return;
  auto openLinks = [this] { openForGeneral("CCGeneralLinkPanle"_door, kLinksZ); };
  auto openSkill = [this] { openForGeneral("GeneralSkillUpgradePanel"_door, kSkillUpgradeZ, hostDialog); };
  add(
      "c48", {-60, 25}, openLinks, [this] { return offersLinks(generalId); }, "general.link.text06");
  add("c48", {-60, 75}, openSkill, &Self::offersSkillUpgrade, "dialog.general.skillUpGrade");
}

void CCGeneralInfoPanelList::addLines(Node* content) {
  constexpr Colour kInks[] = {kWhite,        {255, 240, 0}, kLeadershipInk, kAttributeInk,
                              kAttributeInk, kWhite,        kSkillInk,      kWhite};
  Node* rowsNode = content->add(make<Node>(), {76, 331});
  Menu* menu = listMenu(rowsNode, 1);
  for (int line = kName; line <= kSkillLevel; ++line) {
    const Vec bar{kBarX, -kLineHeight * line}, value = bar + Vec{15, 0};
    if (line == kSkill) {
      skillItem = button(menu, {.looks = kBar, .at = bar}, {});
      picture(rowsNode, "c53_1.png", value, kCentre, 2);
    } else {
      Sprite* strip = picture(rowsNode, kBar, bar);
      if (form_ != Form::Exchange && line >= kLeadership && line <= kIntellect) attrBars.push_back(strip);
    }
    const std::string key = strf("general.newinfo.label%d", line);
    captions_[line] =
        label(rowsNode, key.c_str(), {-190, bar.y}, 14, colourOf(TextTools::getGameStringColor(key), kWhite));
    if (line == kTroops && form_ != Form::Exchange) {
      troopsButton = make<LabelItem>(labelOf({}, 14), TapCallback{this, &CCGeneralInfoPanelList::bingliLblClick});
      troopsButton->enableWhile({this, [this] { return editable; }});
      menu->add(troopsButton, value, 1);
    } else {
      values_[line] = label(rowsNode, {}, value, 14, kInks[line - 1]);
    }
  }
}

void CCGeneralInfoPanelList::addGeneralTag(Node* sprite, int quality) { setQualityMark(sprite, quality, kHighestMark); }

bool CCGeneralInfoPanelList::offersLinks(int generalId) {
  return player::cityLevel() >= kLinksLevel && GeneralLookups::judegeGenerralIsHaveLinkById(generalId) > 0;
}

void CCGeneralInfoPanelList::updateGeneralInfo(unsigned id, bool editable, CCGeneralsPanel* panel) {
  this->editable = editable;
  const XmlRecord general = StoreLookups::getGeneralInfo(id);
  turnTo(general ? id : 0);
  if (!general) return;
  generalsPanel = panel;
  const auto* own = roster::findListed(id);
  const int quality = general.integer("qualityType");
  showHead(GeneralTools::getGeneralHeadIconPath(id), quality, kHighestMark);
  headPicture->removeChildByTag(kAppointedTag);
  if (own && own->appointmentMark) headPicture->add(spriteOf("d1320.png"), {15, 81}, 255, kAppointedTag);

  values_[kName]->setText(nameWithLevel(GeneralTools::getGeneralName(id), own ? own->level : 1));
  values_[kName]->setColour(qualityColour(quality));
  own ? showOwnFigures(general, *own) : showTableFigures(general);
  const auto* known = roster::findGeneral(id);
  values_[kSkillLevel]->setText(known ? std::to_string(known->skillLevel) : "");
  values_[kSkill]->setText(StoreLookups::getSkillInfo(own ? own->skillId : general.integer("skillId")).text("name"));
}

bool CCGeneralInfoPanelList::offersLooks() const {
  return isListed() && StoreLookups::getGeneralInfo(generalId).integer("qualityType") > 1 &&
         GeneralData::checkHasSkins(GeneralLookups::judegeGenerralIsHaveLinkById(generalId));
}

bool CCGeneralInfoPanelList::offersSkillUpgrade() const {
  const auto* own = roster::findListed(generalId);
  return own && player::cityLevel() >= kSkillUpgradeLevel && SkillLookups::getSkillUpgradeInfoBySkillId(own->skillId);
}

void CCGeneralInfoPanelList::showOwnFigures(XmlRecord general, const Protocol::SGeneralInfo& own) {
  logDebug("reincarnations %d", own.reincarnationTimes);
  values_[kForce]->setText(std::to_string(FightPower::getGeneralForce(own)));

  const XmlRecord skin = own.currentSkinId ? GeneralData::getGeneralSkinInfo(own.currentSkinId) : XmlRecord();
  const std::vector<int> links = FightPower::getGeneralLinkAddPower(generalId);
  const auto& lord = GlobelValue::rankPowerAtriInfo;
  const i64 base[] = {own.leader, own.strength, own.intellect};
  const i64 ofLord[] = {lord.horseEffect27, lord.horseEffect28, lord.horseEffect29};
  for (int i = 0; i < 3; ++i) {
    ownerPanel->growthTip->setValue(
        i, TextTools::anyToString(general.number(kGrowthNames[i]) + skin.number(kGrowthNames[i])));
    const i64 sum = base[i] + tavernPoints(own, i) + links[FightPower::kEffect27 + i] + ofLord[i];
    values_[kLeadership + i]->setText(std::to_string(sum));
  }
  showTroops(strf("%d/%d", own.soldierCount, own.soldierMax));
}

void CCGeneralInfoPanelList::showTableFigures(XmlRecord general) {
  values_[kForce]->setText("");
  for (int i = 0; i < 3; ++i) {
    ownerPanel->growthTip->setValue(i, "");
    const int value = general.integer(kAttributeNames[i]);
    values_[kLeadership + i]->setText(std::to_string(i == 0 ? value : u16(value)));
  }
  showTroops("0/" + general.text("soldierNum"));
}

void CCGeneralInfoPanelList::showTroops(const std::string& text) {
  troopsButton ? troopsButton->setText(text) : values_[kTroops]->setText(text);
}

// The reinforcement of soldiers lies over the card and lets touches through to it.
void CCGeneralInfoPanelList::openForGeneral(const char* window, int z, Object* opener) {
  if (!generalId || !GlobelValue::g_reinforcedMenu) return;
  openWindow(window, {.z = overWindowOf(this, z), .p = jsonOf({{"generalId", generalId}}), .opener = opener});
}

void CCGeneralInfoPanelList::epiphqnyCallback() {
  if (!mayAskForEpiphany()) return;
  const int quality = StoreLookups::getGeneralInfo(generalId).integer("qualityType");
  if (quality != kLateQuality || player::cityLevel() >= kLateEpiphanyLevel) return openEpiphany(this);
  GlobelValue::curEpiphqnyQualityType = quality;
  toast("dialog.epiphqny.text35", kToastGreen);
}

void CCGeneralInfoPanelList::speacialGeneralCallback() {
  logDebug("speacialGeneralCallback");
  openForGeneral("CCSpeacialGeneral"_door, kSpecialZ);
}

void CCGeneralInfoPanelList::bingliLblClick() {
  if (!GlobelValue::g_reinforcedMenu || showArea->visible()) return;
  if (player::cityLevel() < kSoldierLimitLevel) return toast("general.tip.label1");
  const auto* own = roster::findListed(generalId);
  if (!own) return;
  const int most = own->soldierMax, limit = own->soldierLimit;
  openWindow("CCGeneralLockDialog"_door, {.z = overWindowOf(this, kLockZ),
                                          .p = jsonOf({{"general_id", int(own->generalId)},
                                                       {"current_soldiers", int(own->soldierCount)},
                                                       {"max_soldiers", most},
                                                       {"limit_soldier_num", limit >= 1 ? limit : most}})});
}

void CCGeneralInfoPanelList::showAttributeTipAt(Vec screenPoint) {
  for (int i = 0; i < 3; ++i) {
    const Label* caption = captions_[kLeadership + i];
    if (!Rect({}, {caption->width(), 25}).contains(caption->fromWorld(screenPoint))) continue;
    ownerPanel->setAttributeTip(gameText(strf("general.info.label%d", 33 + i)));
    return ownerPanel->touchCheck(CCGeneralInfoPanelNew::kAttributeTip);
  }
}

// The menus have had the touch before, so what it presses is known.
bool CCGeneralInfoPanelList::onTouchBegan(const Touch& touch) {
  const bool onLines = viewRect().contains(touch.location) && !showArea->covers(touch.location);
  if (onLines) showAttributeTipAt(touch.location);
  if (!GlobelValue::g_reinforcedMenu) return true;
  logDebug("touch aaaaaa");
  const bool scrolls = form_ != Form::Restricted && CCScrollViewFix::onTouchBegan(touch);
  if (onLines && headItem->isSelected()) ownerPanel->touchCheck(CCGeneralInfoPanelNew::kGrowthTip);
  pressedLine_ = onLines && scrolls;
  if (onLines && !scrolls) openLineAt(touch.location);
  if (!scrolls) ownerPanel->touchEnd();
  return scrolls;
}

void CCGeneralInfoPanelList::openLineAt(Vec screenPoint) {
  auto touched = [&](const Sprite* bar) { return bar->containsWorldPoint(screenPoint); };
  if (std::any_of(attrBars.begin(), attrBars.end(), touched)) {
    logDebug("touch vec_sprs1");
    openForGeneral("CGeneralExtraAttrLayer"_door, kExtraAttributesZ);
  }
  if (skillItem->containsWorldPoint(screenPoint)) ownerPanel->touchCheck(CCGeneralInfoPanelNew::kSkillTip);
}

void CCGeneralInfoPanelList::onTouchEnded(const Touch& touch) {
  ownerPanel->touchEnd();
  const bool tapped = !GameMenu::isDrag(touch.start, touch.location);
  CCScrollViewFix::onTouchEnded(touch);
  if (std::exchange(pressedLine_, false) && tapped) openLineAt(touch.location);
}

void CCGeneralInfoPanelList::onTouchCancelled(const Touch& touch) {
  ownerPanel->touchEnd();
  CCScrollViewFix::onTouchCancelled(touch);
}
