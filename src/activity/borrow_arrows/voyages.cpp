#include "activity/borrow_arrows/voyages.h"

#include "activity/borrow_arrows/count_choosers.h"
#include "config/lookups/activity_lookups.h"
#include "protocol/activity_schedule.h"
#include "protocol/borrow_arrows.h"
#include "protocol/requests/mini_games.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

using namespace Protocol;
using G = GlobelValue;

namespace {

constexpr std::array<i64, 10> kLevelStarts{0, 100, 400, 800, 1500, 2500, 4000, 12000, 29000, 65000};
constexpr int kTopLevel = kLevelStarts.size(), kFreeVoyages = 3, kShopOnlySeconds = 86400;
constexpr int kForecastQuestion = 108, kQuestionZ = 2048, kAutoVip = 8, kAutoCityLevel = 150;
constexpr float kAutoStepSeconds = 0.5f;
constexpr Vec kRefusalAt{400, 320};

std::string backText(const Packet_S2C_Borrow_Arrows_Back& back) {
  constexpr const char* kWays[] = {"borrow.arrow.back.text2", "borrow.arrow.back.text3", "borrow.arrow.back.text4"};
  const bool known = back.sailType < std::size(kWays);
  const i64 counted = !known ? 0 : back.sailType == 1 ? back.arrows / 2 : back.arrows;
  return gameText("borrow.arrow.back.text1", known ? gameText(kWays[back.sailType]) : "{0}", counted * 1000, counted,
                  back.arrows);
}

// The event's last day is for the shop alone.
bool isRefusedOnLastDay() {
  if (arrows::isActOver()) toast("borrow.arrow.count.down1", kToastRed, kRefusalAt);
  return arrows::isActOver();
}

}  // namespace

int arrows::getBoatLevel(i64 totalArrows) {
  return std::upper_bound(kLevelStarts.begin(), kLevelStarts.end(), totalArrows) - kLevelStarts.begin();
}

arrows::LevelPrize arrows::prizeOf(int level) {
  const int share = level == kTopLevel ? 20 : level + 9;
  return {share * 10000, share * 10, share * 20};
}

std::string arrows::getUpLevelStr(int level) {
  const auto [silver, merit, prestige] = prizeOf(level);
  return gameText("borrow.arrow.back.text6", level, silver, merit, prestige);
}

int arrows::boatLevel() { return getBoatLevel(G::s_borrowArrowsInfos.boatExp); }

std::string arrows::progressText() {
  const i64 total = std::min<i64>(G::s_borrowArrowsInfos.boatExp, kLevelStarts.back());
  return strf("(%d/%d)", int(total), int(kLevelStarts[std::min(boatLevel(), kTopLevel - 1)]));
}

i64 arrows::voyagesLeft() {
  return i64{kFreeVoyages} + G::s_borrowArrowsInfos.boughtTimes - G::s_borrowArrowsInfos.sailCount;
}

i64 arrows::sailingSecondsLeft() {
  return G::s_activityBorrowArrows.getLeftTime() - G::s_serverTimeDeltaT - kShopOnlySeconds;
}

std::vector<std::string> arrows::files() {
  return {"UI/a/a145.png",
          "UI/a/a542_01_1.png",
          "UI/a/a571_1.png",
          "UI/a/a644_1.png",
          "UI/a/a651_1.png",
          "UI/a/a655_1.png",
          "UI/a/a656_1.png",
          "UI/a/a658_1.png",
          "UI/a/a662_1.png",
          "UI/a/a988_1.png",
          "UI/a/a1020_1.png",
          "UI/a/a1021_1.png",
          "UI/a/a{1033..1037}.png",
          "UI/a/a{1016..1019}.png",
          "Image/BorrowArrow/QT202FX{01..04}*",
          "Image/BorrowArrow/QT202XB*",
          "Image/BorrowArrow/QT202S{01..10}*"};
}

std::vector<std::string> arrows::sheets() {
  std::vector<std::string> plists = Files{files()}.paths();
  std::erase_if(plists, [](const std::string& path) { return !path.ends_with(".plist"); });
  return plists;
}

Action arrows::framesOnce(const std::string& prefix) { return Frames{prefix + "%04d.png", 23, 2}.action(); }

void arrows::playBoatAct(Node* parent, int level, Weak<Sprite>& slot, Vec at, BoatLook look, int z) {
  if (slot) slot->removeFromParent();
  const std::string prefix = strf("QT202_Ship_%02d_%d_", level, look);
  slot = Sprite::fromFrame(prefix + "0001.png");
  if (slot) parent->add(slot.get(), at, z)->runAction(act::forever(framesOnce(prefix)));
}

Voyages::Voyages(VoyageView* view) : view_(view), levelShown_(arrows::boatLevel()) {
  watchAnswers<Packet_S2C_Borrow_Arrows_Back>(this, &Voyages::loadBackCallback);
  watchAnswers<Packet_S2C_Borrow_Arrows_Buy_Times>(this, &Voyages::loadBorrowArrowBuyTimes);
  ask(this, Packet_C2S_BorrowArrows_Infos(), &Voyages::loadBorrowArrowInfo);
}

void Voyages::loadBorrowArrowInfo(float) {
  if (!take<Packet_S2C_Borrow_Arrows_Infos>(this, {.keep = true})) return;
  onBoard_ = G::s_borrowArrowsInfos.sailingValue;
  levelShown_ = arrows::boatLevel();
  view_->loadBorrowArrowInfo();
  updateInfos();
}

void Voyages::updateInfos() {
  const int level = arrows::boatLevel();
  if (level > std::exchange(levelShown_, level)) G::g_SailRecordStr.push_back(arrows::getUpLevelStr(level));
  view_->updateInfos();
}

bool Voyages::forecastInForce() const { return G::s_borrowArrowsInfos.forecast == 1; }

std::string Voyages::loadText() const {
  const int capacity = ActivityLookups::getBoatInfoByLevel(arrows::boatLevel()).integer("loadage");
  return std::to_string(onBoard_) + "/" + std::to_string(capacity);
}

void Voyages::forecast() {
  if (animating_ || automatic_ || forecastInForce() || isRefusedOnLastDay()) return;
  if (arrows::voyagesLeft() <= 0) return toast("borrow.arrow.nums.over.calcul", kToastRed, kRefusalAt);
  auto send = [this] { ask(this, Packet_C2S_BorrowArrows_Calcul(), &Voyages::loadCalCallback, {.layer = true}); };
  spend(this, {.kind = kForecastQuestion,
               .purse = Spend::kOwnTest,
               .pay = send,
               .box = {.text = "borrow.arrow.calcul.tips",
                       .form = Question::CentredBlock,
                       .z = kQuestionZ,
                       .caption = "wifeandson.nonoitce222"}});
}

void Voyages::loadCalCallback(float) {
  if (!take<Packet_S2C_Borrow_Arrows_Calcul>(this)) return;
  G::s_borrowArrowsInfos.forecast = G::s_borrosArrowsCalcul.value;
  updateInfos();
}

void Voyages::sail(int cloud, int told) {
  if (animating_ || automatic_ || isRefusedOnLastDay()) return;
  // A boat that is not full yet goes on with its last voyage.
  if (onBoard_ == 0 && arrows::voyagesLeft() <= 0) return toast("borrow.arrow.times.over", kToastRed, kRefusalAt);
  cloud_ = cloud;
  ask(this, Packet_C2S_BorrowArrows_Sail::of(told), &Voyages::loadSailCallback);
}

void Voyages::loadSailCallback(float) {
  if (!take<Packet_S2C_Borrow_Arrows_Sail>(this)) return;
  G::s_borrowArrowsInfos.forecast = 0;
  animating_ = view_->playSailAction(cloud_);
  if (!animating_) callback_boat();
}

void Voyages::callback_boat() {
  animating_ = false;
  const i64 now = G::s_borrowsArrowsSail.sailingValue;
  toast(gameText("borrow.arrow.back.text5", now - std::exchange(onBoard_, now)), kToastGreen, {475, 240});
  updateInfos();
}

void Voyages::loadBackCallback(float) {
  // The catch is told first, also when both answers come at once.
  if (animating_ || (isScheduled(&Voyages::loadSailCallback) && arrived(this, Packet_S2C_Borrow_Arrows_Sail::kId)) ||
      !take<Packet_S2C_Borrow_Arrows_Back>(this))
    return;
  onBoard_ = 0;
  toast(backText(G::s_borrowsArrowsBack), kToastGreen);
  updateInfos();
  if (automatic_ && autoLeft_ <= 0) endAutoSail();
}

// The next ones cost more, which the window can't tell before the answer.
void Voyages::buyTimes(int count) {
  if (isRefusedOnLastDay()) return;
  askThen<Packet_S2C_Borrow_Arrows_Buy_Times>(this, Packet_C2S_BorrowArrows_Buy_Times::of(count), nullptr,
                                              {.layer = true});
}

void Voyages::loadBorrowArrowBuyTimes(float) {
  if (take<Packet_S2C_Borrow_Arrows_Buy_Times>(this)) updateInfos();
}

void Voyages::toggleAutoSail(int popUpZ) {
  if (automatic_) return endAutoSail();
  if (arrows::isActOver()) return;
  if (player::vip() < kAutoVip && player::cityLevel() < kAutoCityLevel) return toast("borrow.arrow.auto.require");
  if (arrows::voyagesLeft() <= 0) return toast("borrow.arrow.times.over", kToastRed, kRefusalAt);
  showOnScene(make<HandleTimeLayer>(HandleTimeLayer::kAutoSail), popUpZ);
}

void Voyages::autoSail(int count) {
  autoLeft_ = count;
  automatic_ = true;
  view_->setAutoSailStaus(true);
  schedule(&Voyages::updateAutoSail, kAutoStepSeconds);
}

void Voyages::updateAutoSail(float) {
  if (autoOut_ || animating_) return;  // each catch is told once the boat is home
  // A voyage that can't be paid for, or is not there, would never come back.
  if (autoLeft_ <= 0 || arrows::voyagesLeft() <= 0 || player::gold() < arrows::kAutoSailPrice) return endAutoSail();
  --autoLeft_;
  askThen<Packet_S2C_Borrow_Arrows_Back>(this, Packet_C2S_BorrowArrows_Auto(), nullptr, {.busy = &autoOut_});
}

void Voyages::endAutoSail() {
  automatic_ = false;
  unschedule(&Voyages::updateAutoSail);
  view_->setAutoSailStaus(false);
}

}  // namespace activity
