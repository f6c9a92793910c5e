/*
 * Runs the window in which the player draws from a silver, a gold and an exclusive box. When the
 * pictures have arrived, loadRes builds the panels and asks the server for the day's state; draws
 * and the chooser stay blocked until that answer is in. A tap goes to onDraw, which checks and may
 * ask the player, then to onOk, which pays and sends, and the answer to waitResponse, which shows
 * a small result here and hands a large one to the ten-draw window. The counters and the purse are
 * rewritten from shared state by tickTime, each second and after an answer.
 */
#include "generals/draws/draw_window.h"

#include "generals/draws/draw_logs.h"
#include "generals/draws/ten_draw_window.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/animations.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace generals {
namespace {

enum ButtonTag {
  kSilverTag = 1,
  kSilverManyTag,
  kGoldTag,
  kGoldManyTag,
  kSettingTag,
  kSellTag,
  kExclusiveTag,
  kExclusiveManyTag,
  kShowLogTag,
  kHideLogTag,
  kChooserTag,
};
constexpr int kButtonsZ = 10, kNoticesZ = 50, kLogZ = 63, kChooserZ = 10001;
// The sell button asks first from quality 4 upwards; an item of quality 3 is sold at the tap.
constexpr int kExclusiveLevel = 230, kPelletReward = 72, kLeastQualityAsked = 4;
constexpr char kFinalBox[] = "d927_1.png";
constexpr Colour kPriceInGold{255, 255, 0}, kMeterInk{229, 197, 116};

// By kind of draw.
constexpr struct PanelLook {
  // The rows follow Draw::Kind, which starts at 1, so a kind finds its row at kind minus kSilver:
  // kGold, 2, reads row 1.
  const char *box, *title;
  float freeTextX;
  const char *sheet, *frames;
  int frameCount;
  float animationY;
} kPanelLooks[] = {
    {"d926.png", "dialog.appoint.text3", 180, "Image/Anim/QT126_1.plist", "QT126_1_%02d.png", 24, 286},
    {"d927.png", "dialog.appoint.text4", 180, "Image/Anim/QT126_2.plist", "QT126_2_%02d.png", 24, 286},
    {kFinalBox, "dialog.appoint.text17", 172, "Image/Anim/QT218.plist", "QT218_00%02d.png", 30, 261},
};

// Returns the label for callers that rewrite it. Only the single silver and gold prices are kept,
// because they give way to a notice when the draw is free.
Label* addPrice(Node* panel, Draw draw, float x) {
  const bool silver = draw.kind == Draw::kSilver;
  Sprite* plate = picture(panel, silver ? "d930.png" : "d931.png", {x, 80}, kLeft);
  constexpr float kBesideTheCoin = 70;
  const Vec at{silver ? kBesideTheCoin : plate->width() / 2, plate->height() / 2};
  return label(plate, std::to_string(draw.price()), at, 18, silver ? kCream : kPriceInGold);
}

const Door kDoor = door<CCNewAppointDialog>("CCNewAppointDialog");

}  // namespace

CCNewAppointDialog::CCNewAppointDialog() : notices_(add(make<CCNoticeLayer>(), {}, kNoticesZ)) {
  // A player without a stored value gets an explicit 0, which stands for no automatic sale.
  const Json::Value stored = CCDataTools::getAssistantSettingConfigById(kSellFeature, kSellSlot, false);
  if (stored.isNull()) CCDataTools::setAssistantSettingConfigById(kSellFeature, kSellSlot, 0, false);
  s_autoSellQuality = intIn(stored);
  // The rest is built in loadRes once the files are there; until then the widget pointers are
  // null.
  withFiles(
      this,
      {{"UI/a/a554.png", "UI/a/a584.png", "UI/a/a642_1.png", "UI/a/a643.png", "UI/a/a644.png", "UI/a/a651_2.png",
        "Image/Anim/QT126_1*", "Image/Anim/QT126_2*", "Image/Anim/QT127*", "Image/Anim/QT218*", "Image/Anim/QT219_1*"}},
      &CCNewAppointDialog::loadRes);
}

// The ten-draw window hangs on the scene and not on this window, so it would stay behind if it
// were not removed here. The weak pointer tests false when it has gone already.
CCNewAppointDialog::~CCNewAppointDialog() {
  if (tenWindow_) tenWindow_->removeFromParent();
}

// ---- What it shows.

void CCNewAppointDialog::loadRes(bool ok, int) {
  if (!loaded(this, ok, Fail::Nothing)) return;
  // addButton puts its items into this menu, so the menu has to exist before the first panel.
  buttons_ = addMenuTo(this, kButtonsZ);
  addSilverPanel();
  addGoldPanel();
  addExclusivePanel();
  addBottomRow();
  addLog();
  // The list is static and outlives the window. Clearing it before the layer is made keeps out the
  // wins of an earlier visit.
  FinalAppointLogLayer::s_appointMsgs.clear();
  add(FinalAppointLogLayer::node(), {}, kLogZ);
  name_.emplace("CCNewAppointDialog", this);

  // Shows the aim and the counters known so far; waitAppointInfo repeats both steps with the
  // server's values.
  setSupId(s_supGeneralId);
  tickTime(0);
  schedule(&CCNewAppointDialog::tickTime, 1);
  // While this wait is scheduled, isInformed is false, and taps on the draw buttons and the
  // chooser do nothing.
  ask(this, Packet_C2S_LoadAppointInfo(), &CCNewAppointDialog::waitAppointInfo);
}

MenuItem* CCNewAppointDialog::addButton(Button look) {
  return button(buttons_, look, {this, &CCNewAppointDialog::menuBtnCallback});
}

// Builds what the three panels have in common and stores it under its kind, where panelOf finds it
// later. Each kind has to be added before tickTime first runs, as that writes to all three.
CCNewAppointDialog::Panel& CCNewAppointDialog::addPanel(Draw::Kind kind) {
  const PanelLook& look = kPanelLooks[kind - Draw::kSilver];
  Panel& panel = panelOf(kind);
  panel.back = spriteOf("UI/a/a642_1.png");
  const float width = panel.back->width();
  panel.back->setAnchor(kBottomLeft);
  // Gold is centred on x 400 and the others stand one width plus 5 to its sides. A back 250 wide
  // puts silver at 400 - 125 - 255 = 20, gold at 275 and exclusive at 530.
  add(panel.back, {400 - width / 2 + (kind - Draw::kGold) * (width + 5), 63}, 1);

  picture(panel.back, "d783.png", {width / 2, 261});
  panel.box = picture(panel.back, look.box, {width / 2, 261});
  Sprite* plate = picture(panel.back, "UI/a/a584.png", {width / 2, panel.back->height() - 20});
  label(plate, look.title, plate->contentSize().centre(), 18, kCream);
  panel.freeText = textBlock(panel.back, {}, {look.freeTextX, 27}, 18, kPaleYellow, {300, 0, Align::Left});
  return panel;
}

void CCNewAppointDialog::addSilverPanel() {
  Panel& panel = addPanel(Draw::kSilver);
  // The buttons belong to the window's menu and not to the panel, so the middle is taken in the
  // window's coordinates.
  const float middle = panel.back->boundingBox().centre().x;
  addButton({"c47", "dialog.appoint.text5", {middle - 55, 200}, kSilverTag});
  // The city's level is read when the window is built; the text does not follow a level gained
  // while it is open.
  addButton({"c47",
             Draw::silverIsLarger() ? "dialog.appoint.text7_1" : "dialog.appoint.text7",
             {middle + 70, 200},
             kSilverManyTag});
  panel.singlePrice = addPrice(panel.back, {Draw::kSilver, false}, 35);
  addPrice(panel.back, {Draw::kSilver, true}, 150);
}

void CCNewAppointDialog::addGoldPanel() {
  Panel& panel = addPanel(Draw::kGold);
  addButton({"c48", "dialog.appoint.text6", {340, 200}, kGoldTag});
  // The special version shows neither the multiple gold draw nor the prices. singlePrice then
  // stays null, which tickTime allows for.
  if (GlobelValue::s_isSpecialVersion) return;
  addButton({"c48", "dialog.appoint.text8", {465, 200}, kGoldManyTag});
  panel.singlePrice = addPrice(panel.back, {Draw::kGold, false}, 40);
  addPrice(panel.back, {Draw::kGold, true}, 175);
}

void CCNewAppointDialog::addExclusivePanel() {
  const Panel& panel = addPanel(Draw::kExclusive);
  drawsLeft_ = label(panel.box, {}, {3, 10}, 12, kCream, kLeft);
  sheets_.load("Image/Anim/QT219_1.plist");
  boxAnimation_ = playForever(panel.box, {"QT219_00%02d.png", 24, 1}, panel.box->contentSize().centre());
  boxAnimation_->setScale(1.2f);
  addMeter(panel.back);

  for (const bool multiple : {false, true}) {
    MenuItem* item = addButton({"c48",
                                multiple ? "dialog.appoint.text8" : "dialog.appoint.text6",
                                {multiple ? 725 : 600, 200},
                                multiple ? kExclusiveManyTag : kExclusiveTag});
    label(item, gameText("exWeapon.text12") + (multiple ? "+11" : "+1"), {item->width() / 2, item->height()}, 14,
          kMeterInk, kBottom);
    addPrice(panel.back, {Draw::kExclusive, multiple}, multiple ? 170 : 50);
  }
  // Entry 0 of the answer is the icon's path. The number beside it is written by tickTime.
  panel.back->add(iconOf(CCDataTools::getRewardIconPathAndNameAndCount(kPelletReward, 0)[0]), {150, 27})
      ->setScale(0.3f);
  pellets_ = label(panel.back, {}, {170, 27}, 18, kPaleYellow, kLeft);

  // Below level 230 a picture laid over the box takes the place of the chooser button. The draw
  // buttons are still there, and onDraw answers them with a refusal.
  if (player::cityLevel() >= kExclusiveLevel) {
    addButton({"c436", "exWeapon.text11", {764, 90}, kChooserTag, 14, kPriceInGold});
  } else {
    picture(panel.back, "d927_2.png", panel.box->position(), kCentre, 1);
  }
}

// The text is added to the frame after the bar, so that it is drawn on top of it.
void CCNewAppointDialog::addMeter(Node* panel) {
  label(panel, "exWeapon.text12", {10, 195}, 16, kMeterInk, kLeft);
  Sprite* frame = picture(panel, "b39.png", {45, 195}, kLeft);
  meter_ = frame->add(make<ProgressTimer>(spriteOf("b40_1.png")), frame->contentSize().centre());
  meterText_ = label(frame, {}, frame->contentSize().centre(), 16);
}

void CCNewAppointDialog::addBottomRow() {
  addButton({"c47", "dialog.appoint.text11", {90, 35}, kSettingTag, 16});
  sellButton_ = addButton({"c47", "dialog.appoint.text14", {240, 35}, kSellTag, 16});
  // The button stays hidden until showSingles has an item to offer.
  offerSale(false);
  const auto addPurse = [this](const char* icon, float x, Colour ink) {
    picture(this, icon, {x, 35});
    return textBlock(this, {}, {x + 135, 35}, 18, ink, {230, 0, Align::Left});
  };
  silver_ = addPurse("f70.png", 340, kCream);
  gold_ = addPurse("f69.png", 540, kPriceInGold);
}

void CCNewAppointDialog::addLog() {
  const auto addTab = [this](int tag, const char* arrow, Vec at) {
    MenuItem* tab = addButton({.looks = "d933.png", .at = at, .tag = tag});
    picture(tab, arrow, tab->contentSize().centre(), kCentre, 1);
    return tab;
  };
  showLogButton_ = addTab(kShowLogTag, "c09_1.png", {0, 400});
  // The width is known only once the tab exists. Moving its centre to half the width lays it flush
  // with the left edge: a tab 40 wide goes to x 20.
  showLogButton_->setX(showLogButton_->width() / 2);
  badge_ = picture(showLogButton_, "d934.png", showLogButton_->contentSize().corner(), kCentre, 2);
  hideLogButton_ = addTab(kHideLogTag, "c316_1.png", {305, 390});
  log_ = add(make<AppointLogLayer>(), {}, kLogZ);
  // showLog touches both tabs, the badge and the layer, so it can run only after all of them are
  // made.
  showLog(false);
}

// One of the two tabs is visible at a time. The badge hangs on the tab that opens the log and is
// out of sight with it while the log is open; closing puts it out, because the player has seen the
// new lines by then.
void CCNewAppointDialog::showLog(bool shown) {
  showLogButton_->setVisible(!shown);
  hideLogButton_->setVisible(shown);
  shown ? log_->ShowLog() : log_->HideLog();
  if (!shown) badge_->setVisible(false);
}

void CCNewAppointDialog::offerSale(bool offered) {
  sellButton_->setVisible(offered);
  sellButton_->setEnabled(offered);
}

// Run by the timer and also called directly. It takes each value afresh, so nothing has to record
// what has changed, but apart from singlePrice the widgets must already exist.
void CCNewAppointDialog::tickTime(float) {
  for (const Draw::Kind kind : {Draw::kSilver, Draw::kGold, Draw::kExclusive}) {
    const Draw single{kind, false};
    const Panel& panel = panelOf(kind);
    panel.freeText->setText(gameText("dialog.appoint.text9", single.freeLeft()));
    if (panel.singlePrice)
      panel.singlePrice->setText(single.isCovered() ? gameText("dialog.appoint.text13")
                                                    : std::to_string(single.price()));
  }
  // The meter runs to 100, so its value serves as the percentage too: 40 fills 40 percent and
  // reads "40/100".
  const u32 meter = GlobelValue::appointInfo.exclusiveMeter;
  meter_->setPercent(meter);
  meterText_->setText(std::to_string(meter) + "/100");
  drawsLeft_->setText(gameText("exWeapon.text10", Draw::exclusiveLeft()));
  pellets_->setText(std::to_string(pellets()));
  silver_->setText(std::to_string(player::silver()));
  gold_->setText(std::to_string(player::gold()));
}

// Does nothing until the answer can be taken. The server's aim then replaces the one remembered
// here, and the box and the counters are drawn again to match.
void CCNewAppointDialog::waitAppointInfo(float) {
  if (!take<Packet_S2C_LoadAppointInfo>(this)) return;
  s_supGeneralId = GlobelValue::appointInfo.supGeneralId;
  setSupId(s_supGeneralId);
  tickTime(0);
}

// Changes the picture only. Whoever changes the aim has to set s_supGeneralId as well, because
// onDraw reads it there. With 0 the plain box returns and its animation is hidden.
void CCNewAppointDialog::setSupId(int generalId) {
  Sprite* box = panelOf(Draw::kExclusive).box;
  if (generalId != 0) {
    resources().spriteChangeFile(box, strf("Image/ExWeapon/weapon_%d.png", generalId), kFinalBox);
  } else {
    box->setFrameNamed(kFinalBox);
  }
  boxAnimation_->setVisible(generalId != 0);
}

// ---- Drawing.

void CCNewAppointDialog::menuBtnCallback(Object* sender) {
  // clang-format off
  switch (const int tag = static_cast<Node*>(sender)->tag()) {
    // Single and multiple share a line, and the tag tells which of the two was tapped.
    case kSilverTag: case kSilverManyTag:       return onDraw({Draw::kSilver, tag == kSilverManyTag});
    case kGoldTag: case kGoldManyTag:           return onDraw({Draw::kGold, tag == kGoldManyTag});
    case kExclusiveTag: case kExclusiveManyTag: return onDraw({Draw::kExclusive, tag == kExclusiveManyTag});
    case kShowLogTag: case kHideLogTag:         return showLog(tag == kShowLogTag);
    case kSettingTag:                           return void(openWindow("CCNewSellSetting", {.z = kDrawWindowZ}));
    case kSellTag:                              return onSell();
    case kChooserTag:                           return openChooser();
  }
  // clang-format on
}

void CCNewAppointDialog::refuse(const char* key) const { toast(key, kToastRed, kScreenCentre, notices_); }

// Before that nobody knows what is free, and whose weapon is aimed at.
bool CCNewAppointDialog::isInformed() const { return !isScheduled(&CCNewAppointDialog::waitAppointInfo); }

void CCNewAppointDialog::openChooser() {
  if (isInformed()) openWindow("SupGeneralLayer", {.z = kChooserZ});
}

// The order of the checks matters. A covered single draw goes ahead before the cap and the special
// version are looked at, so those two stop a single draw only when it would cost something. The
// player is asked last, when nothing else stands in the way.
void CCNewAppointDialog::onDraw(Draw draw) {
  if (!isInformed()) return;
  const bool exclusive = draw.kind == Draw::kExclusive;
  if (exclusive && player::cityLevel() < kExclusiveLevel) return refuse("exWeapon.text9");
  if (!draw.multiple && draw.isCovered()) return onOk(draw, false);
  if (draw.exceedsCap()) return refuse("exWeapon.text13");
  if (!draw.multiple && draw.kind != Draw::kSilver && GlobelValue::s_isSpecialVersion)
    return refuse("lk.appiont.error9");
  // A multiple exclusive draw needs an aim. The tap opens the chooser instead, and the player has
  // to tap again afterwards.
  if (draw.multiple && exclusive && s_supGeneralId == 0) return openChooser();
  if (draw.isCovered()) return onOk(draw, false);
  // The draw is copied into the callback, which may run long after this call has returned.
  draw.confirm(this, [this, draw](bool ticked) { onOk(draw, ticked); });
}

// Cap, cover and purse are looked at again, since they may have changed while the question was
// open.
void CCNewAppointDialog::onOk(Draw draw, bool doNotRemind) {
  if (doNotRemind) setDontAskAgain(draw.question());
  if (draw.multiple && draw.exceedsCap()) return refuse("exWeapon.text13");
  // A covered draw leaves the purse alone. Otherwise affordable has to come before pay, which
  // subtracts without checking.
  if (!draw.isCovered()) {
    if (!draw.affordable(notices_)) return;
    draw.pay();
  }
  // waitResponse needs it to choose the look of the ten-draw window, and showSingles to choose the
  // animation.
  lastDraw_ = draw;
  ask<Packet_S2C_AppointItem_Result>(this, draw.request(), &CCNewAppointDialog::waitResponse, {.layer = draw.multiple});
}

void CCNewAppointDialog::waitResponse(float) {
  if (!take<Packet_S2C_AppointItem_Result>(this)) return;
  tickTime(0);
  const std::vector<Drawn> results = Drawn::ofLastAnswer();
  AppointLogLayer::itemsGet.insert(AppointLogLayer::itemsGet.end(), results.begin(), results.end());
  badge_->setVisible(true);
  // The size of the answer decides, not the button that was tapped: 9 results are shown here, 10
  // open the other window.
  if (results.size() < kLeastOfMultiple) return showSingles(results);
  tenWindow_ = make<CCNew10Choose>(lastDraw_.kind);
  showOnScene(tenWindow_, kDrawWindowZ);
  // initUI fills the results and makes the notice layer that showNotice uses, so the two calls
  // cannot change places.
  tenWindow_->initUI();
  tenWindow_->showNotice();
}

// Announces each result and sells those under the automatic limit. Afterwards lastSingle_ holds
// the last one, which is what the sell button refers to.
void CCNewAppointDialog::showSingles(const std::vector<Drawn>& results) {
  bool sold = false;
  for (const Drawn& result : results) {
    lastSingle_ = result;
    if (result.isSoldAutomatically()) {
      sell(result);
      sold = true;
    }
    result.announce(notices_, kScreenCentre.y);
  }
  // The button is offered only while the automatic sale is off and the last result is an item in
  // the bag; other rewards have no uid.
  offerSale(s_autoSellQuality == 0 && lastSingle_.uid);
  if (!sold && !lastDraw_.multiple) runAnimationOnce(lastDraw_.kind);
}

// The box is hidden while its opening plays on the same panel. The callback at the end has to show
// it again, or the place would stay empty.
void CCNewAppointDialog::runAnimationOnce(Draw::Kind kind) {
  const PanelLook& look = kPanelLooks[kind - Draw::kSilver];
  Sprite* box = panelOf(kind).box;
  box->setVisible(false);
  // The sheet comes first, because the animation looks its frames up by name.
  sheets_.load(look.sheet);
  playOnce(box->parent(), {look.frames, look.frameCount, 0.9f}, {128.5f, look.animationY}, 2,
           {box, [box](Node* opening) {
              opening->removeFromParent();
              box->setVisible(true);
            }});
}

// ---- Selling.

void CCNewAppointDialog::onSell() {
  // Withdrawn before anything else, so that a second tap cannot start another sale of the same
  // item.
  offerSale(false);
  if (!lastSingle_.uid) return;
  if (lastSingle_.item().integer("qualityType") < kLeastQualityAsked) return sell(lastSingle_);
  // The item is copied, so the answer sells what the player was asked about even if lastSingle_
  // has changed since.
  question(this, {.z = kDrawQuestionZ, .yes = [this, item = lastSingle_](bool) { sell(item); }})
      ->setItemOp("lk.appiont.text1", lastSingle_.id, "lk.appiont.text2");
}

// The item must have a uid, since sale() reads it unchecked; both callers test for one. onSale_
// keeps the item for the announcement once the answer is in.
void CCNewAppointDialog::sell(const Drawn& item) {
  onSale_ = item;
  ask<Packet_S2C_SaleEquipmentFromWareHouse_Result>(this, item.sale(), &CCNewAppointDialog::waitSaleResponse);
}

void CCNewAppointDialog::waitSaleResponse(float) {
  if (!take<Packet_S2C_SaleEquipmentFromWareHouse_Result>(this)) return;
  // A sold item must not be offered again. A later draw may have replaced lastSingle_ in the
  // meantime, so it is emptied only when the uids agree; a failed sale leaves it as it is.
  if (GlobelValue::saleEqRes && lastSingle_.uid == onSale_.uid) lastSingle_ = {};
  onSale_.announceSale(notices_, kScreenCentre.y, GlobelValue::saleEqRes);
}

}  // namespace generals
