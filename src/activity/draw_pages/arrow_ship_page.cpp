#include "activity/borrow_arrows/count_choosers.h"
#include "activity/borrow_arrows/voyages.h"
#include "protocol/borrow_arrows.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "ui/dialog/activity_page.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

namespace activity {

// The centre's page of the straw boat that borrows arrows.
class NewActivityArrowShip : public NewActivityDialogBaseEx<NewActivityArrowShip>, public VoyageView {
 public:
  static inline ForPlayer<bool> isSkipAct;

  void addDownloadFiles() override;
  void initUI() override;

  void loadBorrowArrowInfo() override;
  void updateInfos() override;
  bool playSailAction(int cloud) override;
  void setAutoSailStaus(bool on) override;

 private:
  enum Tag { kRules, kSkip, kBuy, kShop, kRank, kFirstCloud, kAuto = 8, kForecast = 10, kLog };
  static constexpr Vec kSpots[] = {{90, 170}, {190, 235}, {290, 300}}, kHome{420, 180};
  static constexpr int kBoatZ = 111, kMenuZ = 255, kAboveMenuZ = 256, kRulesZ = 511, kPopUpZ = 1120;

  void addRiver();
  void addButtons();
  void addSkipBox();
  void addFigures();
  void addLog();
  void toggleLog();
  void showNewLines();
  void addSailLog(const std::string& line);
  void moorBoat();

  Sheets sheets_;
  Voyages* voyages_ = nullptr;
  Sprite *back_ = nullptr, *autoSign_ = nullptr, *autoWords_ = nullptr, *logPanel_ = nullptr;
  Menu* menu_ = nullptr;
  Label *loadLabel_ = nullptr, *topLabel_ = nullptr, *levelLabel_ = nullptr, *timesLabel_ = nullptr;
  std::vector<Node*> soldiers_, volleys_, bonusLabels_;
  Weak<Sprite> homeBoat_, ladenBoat_;
  PBScrollView* log_ = nullptr;
  size_t linesShown_ = 0;
  int levelDrawn_ = 0;
};

void NewActivityArrowShip::addDownloadFiles() {
  Files files{arrows::files()};
  files.list.push_back("UI/a/a{1210..1212}.png");
  withFiles(this, files, &NewActivityArrowShip::resCheck);
}

void NewActivityArrowShip::initUI() {
  for (const std::string& sheet : arrows::sheets()) sheets_.load(sheet);
  voyages_ = add(make<Voyages>(this), {});
  back_ = picture(this, "UI/a/a1210.png", {});
  menu_ = addMenuTo<MyMenu>(back_, kMenuZ);
  addRiver();
  addFigures();
  addButtons();
  addSkipBox();
  addLog();
}

void NewActivityArrowShip::addRiver() {
  for (int cloud = 0; cloud < std::ssize(kSpots); ++cloud) {
    const Vec at = kSpots[cloud];
    button(menu_, {.looks = "QT202_FX_02_0001.png", .at = at, .tag = kFirstCloud + cloud},
           {this, [=, this] { voyages_->sail(cloud, voyages_->forecastInForce() ? cloud : 0); }})
        ->setScale(0.5f);
    soldiers_.push_back(picture(back_, "QT202_XB_0001.png", at + Vec{-60, 60}));
    Node* volley = volleys_.emplace_back(picture(back_, "QT202_FX_01_0001.png", at + Vec{-55, 55}, kTopLeft));
    volley->setScale(2.f / 3);
    volley->setVisible(false);
    const std::string bonus = "+" + std::to_string(arrows::kCloudBonuses[cloud]);
    bonusLabels_.emplace_back(label(back_, bonus, at, 22, {0, 255, 0}, kCentre, kAboveMenuZ))->setVisible(false);
  }
  autoSign_ = picture(back_, "d1188_1.png", {520, 260}, kCentre, 2);
  autoSign_->setVisible(false);
}

void NewActivityArrowShip::addFigures() {
  Sprite* strip = picture(back_, "UI/a/a1036.png", {470, back_->height() - 20});
  label(strip, "borrow.arrow.sail.nums", {42, strip->height() / 2}, 16, {255, 155, 0});
  loadLabel_ = label(strip, "0", {136, strip->height() / 2}, 16);

  Sprite* panel = picture(back_, "UI/a/a1211.png", {back_->width() / 2, 0}, kBottom);
  auto figure = [panel](const char* key, Vec at, float size, Colour captionColour, Colour colour) {
    const float width = label(panel, key, at, size, captionColour)->width();
    return label(panel, {}, at + Vec{width / 2 + 5, 0}, size, colour, kLeft);
  };
  topLabel_ = figure("borrow.arrow.top", {panel->width() / 2 - 50, 80}, 16, {255, 218, 0}, kWhite);
  levelLabel_ = figure("borrow.arrow.level", {60, 40}, 14, kWhite, {255, 153, 0});
  timesLabel_ = figure("borrow.arrow.times", {250, 40}, 14, kWhite, {102, 255, 0});
}

void NewActivityArrowShip::addButtons() {
  auto opens = [this](const char* name, int z) { return TapCallback{this, [=] { openWindow(name, {.z = z}); }}; };
  auto withSign = [this](const Button& look, const char* sign, TapCallback tap) {
    Node* item = button(menu_, look, std::move(tap));
    return picture(item, sign, item->contentSize().centre(), kCentre, 1);
  };
  button(menu_, {.looks = "c423", .at = back_->contentSize().corner() - Vec{25, 25}, .tag = kRules},
         opens("CCBorrowArrowCommand"_door, kRulesZ));
  button(menu_, {"c48", "borrow.arrow.shop", {435, 40}, kShop}, opens("CCBorrowArrowExchangeDialog"_door, kPopUpZ));
  button(menu_, {"c48", "borrow.arrow.rank", {540, 40}, kRank}, opens("CCBorrowArrowRank"_door, kPopUpZ));
  withSign({.looks = {"c63_1_1.png", "c63_2_1.png"}, .at = {345, 40}, .tag = kBuy}, "d388_1.png",
           {this, [] { showOnScene(make<HandleTimeLayer>(HandleTimeLayer::kBuy), kPopUpZ); }});
  withSign({.looks = "c464", .at = {560, 150}, .tag = kForecast}, "d1283.png", {voyages_, &Voyages::forecast});
  autoWords_ = withSign({.looks = "c463", .at = {480, 150}, .tag = kAuto}, "d1281.png",
                        {this, [this] { voyages_->toggleAutoSail(kPopUpZ); }});
}

void NewActivityArrowShip::addSkipBox() {
  Node* box = button(menu_, {.looks = "c206_3.png", .at = {450, 335}, .tag = kSkip}, {});
  Sprite* tick = picture(box, "d603.png", box->contentSize().centre(), kCentre, 1);
  tick->setVisible(isSkipAct);
  static_cast<MenuItem*>(box)->setCallback({tick, [tick] { tick->setVisible(isSkipAct = !isSkipAct); }});
  label(box, "borrow.arrow.skip.act", {box->width() + 5, box->height() / 2}, 18, {243, 243, 218}, kLeft);
}

void NewActivityArrowShip::addLog() {
  logPanel_ = picture(back_, "UI/a/a1212.png", back_->contentSize().corner(), kTopRight, kAboveMenuZ);
  Sprite* title = picture(logPanel_, "d1280.png", {logPanel_->width() / 2, logPanel_->height() - 20});
  label(title, "borrow.arrow.record.text1", title->contentSize().centre(), 18);
  log_ = logPanel_->add(PBScrollView::create({200, 180}), {20, 10});
  log_->setDirection(ScrollView::kVertical);
  log_->addNode();
  showNewLines();
  button(menu_, {.looks = "c378", .at = {0, back_->height() - logPanel_->height() / 2}, .tag = kLog},
         {this, &NewActivityArrowShip::toggleLog})
      ->setRotation(180);
  toggleLog();
}

void NewActivityArrowShip::showNewLines() {
  const auto& lines = GlobelValue::g_SailRecordStr;
  while (linesShown_ < lines.size()) addSailLog(lines[linesShown_++]);
}

void NewActivityArrowShip::toggleLog() {
  logPanel_->setVisible(!logPanel_->visible());
  Node* handle = menu_->childByTag(kLog);
  handle->setX(back_->width() - handle->width() / 2 - (logPanel_->visible() ? logPanel_->width() : 0));
}

void NewActivityArrowShip::addSailLog(const std::string& line) {
  Label* text = labelOf(line, 18, kWhite, {180, 0, Align::Left});
  log_->addBottomContent(text, text->height() + 10);
  log_->setContentOffset(log_->maxContainerOffset());
}

void NewActivityArrowShip::moorBoat() {
  levelDrawn_ = arrows::boatLevel();
  arrows::playBoatAct(back_, levelDrawn_, homeBoat_, kHome, arrows::kMoored, kBoatZ);
}

void NewActivityArrowShip::loadBorrowArrowInfo() {
  linesShown_ = 0;  // the answer has begun a new log; the list keeps the old one
  moorBoat();
}

void NewActivityArrowShip::updateInfos() {
  if (levelDrawn_ != arrows::boatLevel() && !voyages_->animating()) moorBoat();
  loadLabel_->setText(voyages_->loadText());
  topLabel_->setText(std::to_string(GlobelValue::s_borrowArrowsInfos.points));
  levelLabel_->setText(std::to_string(arrows::boatLevel()) + gameText("borrow.arrow.level_1") + arrows::progressText());
  timesLabel_->setText(std::to_string(arrows::voyagesLeft()));
  for (Node* bonus : bonusLabels_) bonus->setVisible(voyages_->forecastInForce());
  showNewLines();
}

bool NewActivityArrowShip::playSailAction(int cloud) {
  using namespace act;
  if (isSkipAct) return false;
  for (Node* bonus : bonusLabels_) bonus->setVisible(false);
  if (homeBoat_)
    homeBoat_->runAction(sequence({moveTo(2, kSpots[cloud]), delay(4.2f), hide(), place(kHome), show(), fadeIn(0.3f)}));
  for (Node* soldier : soldiers_) soldier->runAction(sequence({delay(2), arrows::framesOnce("QT202_XB_")}));
  for (Node* volley : volleys_)
    volley->runAction(sequence({delay(2), show(), arrows::framesOnce("QT202_FX_01_"), hide()}));
  arrows::playBoatAct(back_, arrows::boatLevel(), ladenBoat_, kSpots[cloud], arrows::kLaden, kBoatZ);
  if (ladenBoat_) ladenBoat_->runAction(sequence({hide(), delay(4), show(), moveTo(2, kHome), hide()}));
  // Not left to the boat, which may have no picture.
  scheduleOnce("home", 6, [this] { voyages_->callback_boat(); });
  return true;
}

void NewActivityArrowShip::setAutoSailStaus(bool on) {
  autoSign_->setVisible(on);
  autoWords_->setFrameNamed(on ? "d1282.png" : "d1281.png");
}

static const Door kDoor = activityPage<NewActivityArrowShip>("NewActivityArrowShip");

}  // namespace activity
