#include "ui/generals/info_column.h"

#include "engine/notifications.h"
#include "state/events.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/info_list.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace {

constexpr const char* kBack = "UI/a/a1083.png";
constexpr int kListZ = 10, kArrowZ = 11, kTipZ = 15, kSkillZ = 100;
constexpr float kTipWidth = 600, kTipFont = 15, kBobSeconds = 0.5f;

// Where the list's rows are counted from, on the panel.
constexpr Vec kInWindow{140, 26}, kInArenaShop{627, 123}, kInPointShop{640, 80};

}  // namespace

CCGeneralInfoPanelNew::CCGeneralInfoPanelNew(bool altBackground, CCDialogBase1* host, bool restricted)
    : hostDialog(host), altBackground(altBackground), restricted_(restricted) {
  withFiles(this, {{kBack}}, &CCGeneralInfoPanelNew::resCheck);
}

CCGeneralInfoPanelNew::CCGeneralInfoPanelNew(Exchange shop) : inExchange_(true) {
  addContent(shop == Exchange::Arena ? kInArenaShop : kInPointShop);
  notifications::observe(events::kGeneralRenewed, {this, [this] { updateGeneralInfo(); }});  // such as by a new look
}

void CCGeneralInfoPanelNew::resCheck(bool ok, int) {
  if (loaded(this, ok, Fail::Remove)) initUI();
}

void CCGeneralInfoPanelNew::initUI() {
  addCardBack(this, altBackground ? "UI/a/a189.png" : kBack);
  addContent(kInWindow);
  if (generalsPanel) infoList->updateGeneralInfo(generalId, editable, generalsPanel);
}

void CCGeneralInfoPanelNew::addContent(Vec listAt) {
  growthTip =
      add(make<GrowthTip>(kCream, Colour{51, 204, 0}), inExchange_ ? listAt + Vec{-275, 109} : Vec{-15, 209}, kTipZ);

  Node* attrTip = add(make<Node>(), {20, 237}, kTipZ);
  const Vec tipAt = Vec{-140, 40} - Vec{5, 66} * screenScale();
  attrTipBack = picture(attrTip, "d679.png", tipAt, kLeft, 10);
  attrTipText =
      textBlock(attrTip, {}, tipAt + Vec{10, 0}, kTipFont, kPaleYellow, {kTipWidth, 0, Align::Left}, kLeft, 11);
  touchEnd();

  using Form = CCGeneralInfoPanelList::Form;
  infoList = make<CCGeneralInfoPanelList>(listAt, this,
                                          inExchange_   ? Form::Exchange
                                          : restricted_ ? Form::Restricted
                                                        : Form::Full);
  addChild(infoList, kListZ);
  schedule(&CCGeneralInfoPanelNew::updatePos, kBobSeconds);
}

void CCGeneralInfoPanelNew::updateGeneralInfo(unsigned id, bool editable, CCGeneralsPanel* panel) {
  generalId = id;
  this->editable = editable;
  generalsPanel = panel;
  if (!infoList) return;
  infoList->setVisible(id != 0);
  infoList->updateGeneralInfo(id, editable, panel);
}

void CCGeneralInfoPanelNew::setAttributeTip(const std::string& text) {
  attrTipText->setText(text);
  const float width = std::min(measureText(text, kTipFont).width, kTipWidth);
  if (attrTipBack->width() > 0) attrTipBack->setScaleX((width + 10) / attrTipBack->width());
}

void CCGeneralInfoPanelNew::touchCheck(int kind) {
  if (!infoList) return;
  if (kind == kGrowthTip) {
    logDebug("iconItem->getIsSelected()");
    growthTip->setVisible(true);
  } else if (kind == kSkillTip) {
    openWindow("CCSkillInfoDialog", {.z = kSkillZ, .p = jsonOf({{"generalId", generalId}}), .opener = this});
  } else if (kind == kAttributeTip) {
    attrTipBack->setVisible(true);
    attrTipText->setVisible(true);
  }
}

void CCGeneralInfoPanelNew::touchEnd() {
  for (Node* tip : std::initializer_list<Node*>{growthTip, attrTipBack, attrTipText}) {
    if (tip) tip->setVisible(false);
  }
}

void CCGeneralInfoPanelNew::updatePos(float) {
  if (!infoList || restricted_) return;
  if (!linkArrow) {
    linkArrow = picture(this, "d1249.png", infoList->position() + Vec{85, -4}, kCentre, kArrowZ);
    linkArrow->setScaleY(-1);
    linkArrow->runAction(
        act::forever(act::sequence({act::moveBy(kBobSeconds, {0, -5}), act::moveBy(kBobSeconds, {0, 5})})));
  }
  linkArrow->setVisible(infoList->contentOffset().y < 0 && CCGeneralInfoPanelList::offersLinks(generalId));
}
