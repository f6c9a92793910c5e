#include "generals/draws/draw_logs.h"

#include "state/events.h"
#include "ui/data_tools.h"
#include "ui/items/label_line.h"

using Protocol::AppointExWeaponInfo;

namespace generals {
namespace {

constexpr int kWinsPanelTag = 11, kWinsViewTag = 1234, kOpenArrowTag = 77, kShutArrowTag = 88;
constexpr float kPanelY = 220, kWinLineHeight = 30, kSlideSeconds = 0.3f;

[[maybe_unused]] const bool kHearsOfWins = [] {
  notifications::observe(events::kWeaponAppointed, Callback<Object*>::unowned([](Object* win) {
                           FinalAppointLogLayer::addMsg(events::payload<AppointExWeaponInfo>(win));
                         }));
  return true;
}();

}  // namespace

DrawLogPanel::DrawLogPanel() : panel_(picture(this, "UI/a/a651_2.png", {})) { claimTouches(0, true); }

void DrawLogPanel::addView(Vec at, Size size) {
  view_ = panel_->add(CCScrollViewFix::create(size), at);
  view_->setDirection(ScrollView::kVertical);
  lines_ = view_->add(make<Node>(), {});
  advance(0);
}

void DrawLogPanel::advance(float height) {
  y_ += height;
  const Size content{view_->viewSize().width, std::max(y_, view_->viewSize().height)};
  lines_->setY(content.height);
  view_->setContentSize(content);
}

AppointLogLayer::AppointLogLayer() {
  panel_->setPosition({panel_->width() / 2, kPanelY});
  Sprite* plate = picture(panel_, "d726.png", {panel_->width() / 2, panel_->height()}, kCentre, 1);
  label(plate, "dialog.appoint.text18", plate->contentSize().centre(), 24, {255, 255, 0});
  addView({10, 40}, {std::max(panel_->width() - 20, 0.f), std::max(panel_->height() - 40, 0.f)});
  advance(plate->height() / 2);
  for (const Drawn& result : itemsGet) addLog(result);
  schedule(&AppointLogLayer::waitNewItemGet, 0.1f);
}

void AppointLogLayer::waitNewItemGet(float) {
  if (s_shownLogCount < itemsGet.size()) addLog(itemsGet[s_shownLogCount]);
}

void AppointLogLayer::addLog(const Drawn& result) {
  const Label* lead = label(lines_, "dialog.appoint.text15", {0, -y_}, 18, kWhite, kTopLeft);
  const Label* reward = textBlock(lines_, result.name() + "*" + std::to_string(result.count), {lead->width(), -y_}, 18,
                                  colourOf(result.colour()), {view_->viewSize().width - 40, 0, Align::Left}, kTopLeft);
  advance(reward->height() + 5);
  ++s_shownLogCount;
}

FinalAppointLogLayer::FinalAppointLogLayer() {
  panel_->setTag(kWinsPanelTag);
  panel_->setAnchor(kRight);
  panel_->setPosition({kDesignSize.width + panel_->width(), kPanelY});

  MenuItem* tab = button(addMenuTo(panel_), {"d933.png"}, {this, &FinalAppointLogLayer::arrowOnClick});
  tab->setRotation(180);
  tab->setPosition({-tab->width() / 2, panel_->height() - tab->height() / 2});
  openArrow_ = tab->add(spriteOf("c09_1.png"), tab->contentSize().centre(), 1, kOpenArrowTag);
  shutArrow_ = tab->add(spriteOf("c316_1.png"), tab->contentSize().centre(), 1, kShutArrowTag);
  shutArrow_->setVisible(false);

  addView({3, 22}, {270, 360});
  view_->setTag(kWinsViewTag);
  for (const AppointExWeaponInfo& win : s_appointMsgs) insertMsg(win);
}

void FinalAppointLogLayer::arrowOnClick() {
  const bool opens = openArrow_->visible();
  panel_->stopAllActions();
  panel_->runAction(act::moveTo(kSlideSeconds, {kDesignSize.width + (opens ? 0 : panel_->width()), kPanelY}));
  openArrow_->setVisible(!opens);
  shutArrow_->setVisible(opens);
}

void FinalAppointLogLayer::addMsg(const AppointExWeaponInfo& win) {
  s_appointMsgs.push_back(win);
  if (auto* open = findNamed<FinalAppointLogLayer>("FinalAppointLogLayer")) open->insertMsg(win);
}

void FinalAppointLogLayer::insertMsg(const AppointExWeaponInfo& win) {
  const XmlRecord drawing = CCDataTools::getExclusiveWeaponInfo(win.weaponId);
  if (!drawing) return;
  addLabelLine(lines_,
               {{win.playerName, {4, 255, 128}},
                {"exWeapon.text40"},
                {drawing.text("name"), {242, 194, 0}},
                {"*" + std::to_string(win.count)}},
               {10, -kWinLineHeight / 2 - y_}, 14);
  advance(kWinLineHeight);
  view_->scrollToStart();
}

}  // namespace generals
