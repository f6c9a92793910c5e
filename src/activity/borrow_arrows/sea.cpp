#include "activity/borrow_arrows/sea.h"

#include "activity/borrow_arrows/voyages.h"
#include "ui/kit/kit.h"

namespace activity {

namespace {

constexpr Vec kClouds[] = {{100, 85}, {205, 160}, {310, 235}};
constexpr Vec kHome{410, 80};
constexpr int kTickTag = 888;

Vec soldierAt(int i) {
  if (i < 2) return {2 * (52 + 80 * i) / 3 - 12, 2 * (390 + 40 * i) / 3 + 17};
  return {2 * (52 + 80 * (i - 2)) / 3, 2 * (300 + 45 * i) / 3 - 25};
}

Vec volleyAt(int i) { return {2 * (52 + 80 * i) / 3 - 10, 2 * (390 + 90 * i) / 3 + 10}; }

}  // namespace

CCBorrowArrowSail::CCBorrowArrowSail(Voyages* voyages) : voyages_(voyages) {
  const Vec middle = picture(this, "UI/a/a1034.png", {}, kBottomLeft)->contentSize().centre();
  picture(this, "UI/a/a1035.png", middle);
  if (arrows::isActOver()) {
    picture(this, "d1188.png", middle);
    return;
  }
  addControls();
  createArrowsAndCloud();
  updateNums();
}

void CCBorrowArrowSail::addControls() {
  Menu* menu = addMenuTo<MyMenu>(this, 1);
  Node* forecast = button(menu, {.looks = "c421", .at = {480, 50}}, {voyages_, &Voyages::forecast});
  picture(forecast, "d1175.png", {forecast->width() / 2, 20}, kCentre, 1);

  Node* skip = button(menu, {.looks = "c206_3.png", .at = {450, 280}}, {this, &CCBorrowArrowSail::menuSkipAct});
  skip->add(spriteOf("d603.png"), skip->contentSize().centre(), 1, kTickTag)->setVisible(isSkipAct);
  label(this, "borrow.arrow.skip.act", {500, 280}, 18, kYellow);

  Sprite* plate = picture(this, "UI/a/a1036.png", {445, 310});
  label(plate, "borrow.arrow.sail.nums", {42, plate->height() / 2}, 16, {255, 155, 0});
  loadLabel_ = label(plate, "0", {136, plate->height() / 2}, 16);
}

void CCBorrowArrowSail::createArrowsAndCloud() {
  Menu* menu = addMenuTo<MyMenu>(this, 1);
  for (int i = 0; i < int(std::size(kClouds)); ++i) {
    button(menu, {.looks = "QT202_FX_02_0001.png", .at = kClouds[i], .tag = i},
           {this, [this, i] { voyages_->sail(i); }})
        ->setScale(0.6f);
    bonusLabels_.push_back(label(this, strf("+%d", arrows::kCloudBonuses[i]), kClouds[i], 22, kGreen, kCentre, 1));
    Node* volley = volleys_.emplace_back(picture(this, "QT202_FX_01_0001.png", volleyAt(i), kTopLeft));
    volley->setScale(2.f / 3);
    volley->setOpacity(0);  // until the archers shoot
  }
  for (int i = 0; i < 5; ++i) soldiers_.push_back(picture(this, "QT202_XB_0001.png", soldierAt(i)));
}

void CCBorrowArrowSail::menuSkipAct(Object* sender) {
  if (voyages_->animating()) return;
  isSkipAct = !isSkipAct;
  static_cast<Node*>(sender)->childByTag(kTickTag)->setVisible(isSkipAct);
}

void CCBorrowArrowSail::updateNums() {
  if (!loadLabel_) return;
  if (const int level = arrows::boatLevel(); level != std::exchange(level_, level)) {
    arrows::playBoatAct(this, level, homeBoat_, kHome, arrows::kMoored);
  }
  loadLabel_->setText(voyages_->loadText());
  updateNumbers();
}

void CCBorrowArrowSail::updateNumbers() {
  for (Node* bonus : bonusLabels_) bonus->setVisible(voyages_->forecastInForce());
}

bool CCBorrowArrowSail::playSailAction(int cloud) {
  using namespace act;
  updateNumbers();
  if (isSkipAct) return false;
  if (homeBoat_) {
    homeBoat_->runAction(
        sequence({fadeIn(0), moveTo(2, kClouds[cloud]), delay(4.2f), fadeOut(0), place(kHome), fadeIn(0.3f)}));
  }
  playXiaoBingAct();
  arrows::playBoatAct(this, level_, ladenBoat_, kClouds[cloud], arrows::kLaden);
  if (ladenBoat_) ladenBoat_->runAction(sequence({fadeOut(0), delay(4), fadeIn(0), moveTo(2, kHome), fadeOut(0)}));
  // Not on the boat, which may have no picture.
  runAction(sequence({delay(6), call({voyages_, &Voyages::callback_boat})}));
  return true;
}

void CCBorrowArrowSail::playXiaoBingAct() {
  using namespace act;
  for (Node* soldier : soldiers_) soldier->runAction(sequence({delay(2), arrows::framesOnce("QT202_XB_")}));
  for (Node* volley : volleys_) {
    volley->runAction(sequence({delay(2), fadeIn(0), arrows::framesOnce("QT202_FX_01_"), fadeOut(0)}));
  }
}

}  // namespace activity
