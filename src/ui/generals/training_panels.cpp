/*
 * Runs the training of generals on land and in the navy: shows the player's training mode, starts
 * or ends a single training, and works through a chosen list. Each panel fetches its pictures,
 * then builds its widgets from a timer, and finishWidgets closes that phase. The button leads
 * through menuTrainCallBack to start or to a question, and waitTrainRes takes the answers to both
 * requests. A run over several generals loops between autoTrain150, start and waitTrainRes, one
 * general per answer, until endRun clears it.
 */
#include "ui/generals/training_panels.h"

#include "config/cost_types.h"
#include "config/lookups/type_lookups.h"
#include "protocol/character.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/data_utils.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

using Protocol::SGeneralInfo;

namespace {

constexpr u32 kStarted = Protocol::Packet_S2C_AddGeneralRes::kId, kEnded = Protocol::Packet_S2C_OverGeneralRes::kId;
constexpr int kCaptionOfTrainTag = 345, kBoxZ = 100, kBuyBoxZ = 111;
constexpr int kTrainingDiscount = 9, kMostPlaces = 30;
constexpr const char *kModePlate = "UI/a/a1030_1.png", *kModeBack = "UI/a/a1086.png";
constexpr Colour kHintInk{255, 102, 0};
constexpr Size kNavyFace{338, 282};

// Either is enough for the next mode, from the second on. No city level gives the last.
struct ModeNeed {
  int vip, cityLevel;
};
// Entry 0 belongs to mode 2, so mode m has entry m - 2, while the step up from level n reads entry
// n - 1.
constexpr ModeNeed kModeNeeds[] = {{1, 150}, {4, 200}, {5, 250}, {6, 0}};
constexpr int kBestMode = 5;

void showMode(Node* parent, const char* caption, XmlRecord mode, Vec at) {
  picture(parent, kModePlate, at);
  label(parent, gameText(caption) + mode.text("name"), at, 16, kCream);
  // Rounded, not cut: 1.15 * 100 is a hair under 115 as a double and would otherwise show as 114%.
  label(parent, gameText("train.expget") + strf("%ld%%", std::lround(mode.number("effect") * 100)), at - Vec{0, 24},
        16);
}

// The text for a purse that is too short, else null.
const char* lackFor(XmlRecord choice) {
  const int cost = GlobelValue::s_getDiscountedValue(kTrainingDiscount, choice.integer("cost"));
  const int type = choice.integer("costType");
  if (type == cost_type::kSilver && player::silver() < cost) return "train.auto.train.text5";
  return type == cost_type::kGold && player::gold() < cost ? "train.auto.train.text4" : nullptr;
}

}  // namespace

// Tries the modes from the best down, so the first match is the highest. With VIP 0 and city level
// 210, modes 5 and 4 fail and mode 3 is reached through its 200. Without the test for a zero city
// level, mode 5 would be open to any city.
int TrainingPanel::getTrainLevel(int vip, int cityLevel) {
  for (int mode = kBestMode; mode > 1; --mode) {
    const ModeNeed& need = kModeNeeds[mode - 2];
    if (vip >= need.vip || (need.cityLevel && cityLevel >= need.cityLevel)) return mode;
  }
  return 1;
}

void TrainingPanel::showTrainLevel(int level, Node* parent) const {
  const XmlRecord mode = TypeLookups::getTrainTypeInfo(level);
  // A level below 1 would read before the table of needs; the return for the best mode further
  // down keeps level 5 from reading past its four entries.
  if (!parent || !mode || level < 1) return;
  const Vec foot{parent->width() / 2, kind_ == kNavy ? 40 : 0};
  showMode(parent, "train.curmode", mode, foot + Vec{0, 199});
  if (level >= kBestMode) {
    picture(parent, "d1141_1.png", foot + Vec{0, 110});
    return;
  }
  picture(parent, "d1223.png", foot + Vec{0, 150});
  showMode(parent, "train.nextmode", TypeLookups::getTrainTypeInfo(level + 1), foot + Vec{0, 119});
  const ModeNeed& need = kModeNeeds[level - 1];
  const std::string byCity = need.cityLevel ? gameText("train.lvlneed", need.cityLevel) : "";
  label(parent, byCity + gameText("train.vipneed", need.vip), foot + Vec{0, 74}, 16, {255, 255, 0});
}

// The order counts: the label must exist before isLoaded lets updateTrainTime use it, and
// updateInfo comes last, to show a general who was chosen before the widgets were there. That call
// is virtual, so land training fills its own rows too.
void TrainingPanel::finishWidgets(Vec buttonAt) {
  unschedule(&TrainingPanel::loadWidget);
  trainBtnLabel = captionOf(button(
      addMenuTo(this, 1), {.looks = "c47", .text = "train.start", .at = buttonAt, .captionTag = kCaptionOfTrainTag},
      {this, &TrainingPanel::menuTrainCallBack}));
  isLoaded = true;
  updateInfo(generalId);
}

i64 TrainingPanel::secondsLeft(const SGeneralInfo& general) const {
  return kind_ == kNavy ? general.getTrainNavyLeftTime() : general.getTrainLeftTime();
}

// Strictly below: a general of level 50 in a city of level 50 can't start a training.
bool TrainingPanel::belowCityLevel(const SGeneralInfo& general) const {
  return i64{kind_ == kNavy ? general.navyLevel : general.level} < player::cityLevel();
}

// Land and navy trainings are counted apart, but each count is held against the same trainSlots.
bool TrainingPanel::hasFreePlace() const {
  const auto& lord = GlobelValue::charInfo;
  return (kind_ == kNavy ? lord.seaTrainingCount : lord.trainingCount) < lord.trainSlots;
}

void TrainingPanel::updateInfo(int id) {
  generalId = id;
  showTimeLeft();
}

void TrainingPanel::showTimeLeft() {
  if (const SGeneralInfo* general = roster::findGeneral(generalId)) updateTrainTime(secondsLeft(*general));
}

void TrainingPanel::updateTrainTime(i64 secondsLeft) {
  if (isLoaded) trainBtnLabel->setText(gameText(secondsLeft < 1 ? "train.start" : "train.endtrain"));
}

// Ending is offered before level and places are checked, so a general who has reached the city's
// level, or who holds the last place, can still be taken out of training.
void TrainingPanel::menuTrainCallBack(Object*) {
  const SGeneralInfo* general = roster::findGeneral(generalId);
  if (isWaiting || !general) return;
  if (general->appointmentMark) return toast("generalAppoint.error.train", kToastGreen);
  if (secondsLeft(*general) > 0) return askPlayer("notice.train.end", kBoxZ, kEndTraining);
  if (!belowCityLevel(*general)) return showError(kind_ == kNavy ? "error.seatrain.error1" : "error.train.error1");
  hasFreePlace() ? start(generalId) : noFreePlace();
}

void TrainingPanel::askPlayer(const char* key, int z, OkAction action) {
  okAction = action;
  question(this, {.text = key, .form = Question::CentredBlock, .z = z, .yes = [this](bool ticked) { onOk(ticked); }});
}

void TrainingPanel::onOk(bool) {
  if (okAction == kBuyPlace) trainDialog();
  if (okAction != kEndTraining) return;
  ask(this, Protocol::Packet_C2S_OverGeneralTrain::of(generalId, u8(kind_)), {kStarted, kEnded},
      &TrainingPanel::waitTrainRes, {.busy = &isWaiting});
}

// started_ remembers whom the request was for, since a run strikes that id off when the answer
// comes.
void TrainingPanel::start(u32 id) {
  started_ = id;
  ask(this, Protocol::Packet_C2S_AddTrainGeneral::of(id, u8(kind_), intensity, timeType), {kStarted, kEnded},
      &TrainingPanel::waitTrainRes, {.busy = &isWaiting});
}

// Does nothing until one of the two answers is there. An ended training also breaks off a run.
// After a start within a run, at least the id just sent leaves autoGenerals, so the list shrinks
// with each round and the run comes to an end.
void TrainingPanel::waitTrainRes(float) {
  const u32 answer = take(this, {kStarted, kEnded}, {.any = true});
  if (!answer) return;
  showTimeLeft();
  if (answer != kStarted) return endRun();
  audio::playEffect(soundFile("Sound/12-Conscription.mp3"));
  if (!isAutoTrain) return;
  // Whatever the answer says, nobody is paid for twice.
  std::erase(autoGenerals, started_);
  std::erase(autoGenerals, GlobelValue::s_addTrainRes.generalId);
  autoTrain150();
}

void TrainingPanel::menuAutoTrainCallback(Object*) {
  withFiles(this, {{"UI/a/a520.png", "UI/a/a136.png", "UI/a/a223.png", "UI/a/a222.png"}}, &TrainingPanel::loadRes);
}

void TrainingPanel::loadRes(bool ok, int) {
  if (!ok) return;
  Boxed<OneKeyTraining> chosen(OneKeyTraining{this, &TrainingPanel::initTrainHeroInfo});
  openWindow("CCAKeyTrainDialog"_door,
             {.z = kBoxZ, .p = jsonOf({{"navy", kind_ == kNavy}}), .opener = this, .with = &chosen});
}

// Keeps the order of generalList, not of the ids given, and a repeated id adds nobody twice. Ids
// that aren't on the list drop out, and nothing starts if none is left.
void TrainingPanel::initTrainHeroInfo(std::vector<int> ids, int timeType, int intensity) {
  if (ids.empty()) return;
  autoGenerals.clear();
  for (const SGeneralInfo* general : GlobelValue::generalList) {
    if (general && std::count(ids.begin(), ids.end(), int(general->generalId)))
      autoGenerals.push_back(general->generalId);
  }
  if (autoGenerals.empty()) return;
  this->timeType = timeType;
  this->intensity = intensity;
  autoTrain150();
}

// Starts one general per call: the first in the list who is idle and below the city's level.
// Places and purse are checked anew each time, since the start before may have used them up.
void TrainingPanel::autoTrain150() {
  if (isWaiting) return;
  isAutoTrain = true;
  const auto next = std::find_if(autoGenerals.begin(), autoGenerals.end(), [this](u32 id) {
    const SGeneralInfo* general = roster::findListed(id);
    return general && secondsLeft(*general) < 1 && belowCityLevel(*general);
  });
  if (next == autoGenerals.end()) return endRun();
  if (!hasFreePlace()) {
    notice("train.auto.train.text3", kBoxZ);
    return endRun();
  }
  // The same two choices hold for the whole run, so a purse too short for one of them ends it
  // instead of passing to the next general.
  for (XmlRecord choice : {TypeLookups::getTrainTimeTypeInfo(timeType), TypeLookups::getTrainTypeInfo(intensity)}) {
    if (const char* lack = lackFor(choice)) {
      toast(lack);
      return endRun();
    }
  }
  SGeneralInfo* general = roster::findListed(*next);
  general->trainTimeType = timeType;
  general->trainIntensity = intensity;
  start(*next);
}

// With both choices back at 0, a later start from the button, which offers no choice of its own,
// sends zeros again.
void TrainingPanel::endRun() {
  isAutoTrain = false;
  autoGenerals.clear();
  timeType = intensity = 0;  // the player has chosen them for the run
}

// ---- On land.

TrainInfoPanel::TrainInfoPanel() : TrainingPanel(kLand) {
  withFiles(this, {{kModeBack, kModePlate}}, &TrainInfoPanel::resCheck);
}

void TrainInfoPanel::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  const Sprite* back = picture(this, "UI/a/a224.png", {}, kBottomLeft);
  label(this, "train.titlelabel", {back->width() / 2, back->height() - 10}, 14, kPaleYellow);
  schedule(&TrainingPanel::loadWidget);
}

void TrainInfoPanel::loadWidget(float) {
  if (isLoaded) return;
  auto row = [this](const char* caption, float y, std::string value = "") {
    Sprite* frame = picture(this, "UI/a/a223.png", {125, y});
    label(frame, caption, {36, 11}, 14, kCream);
    return figureLabel(frame, std::move(value), {135, 11});
  };
  rebirthLabel = row("train.onetufei.text05", 192);
  // One more for each five levels: city levels 60 to 64 give 1, 65 gives 2, and 50 would give -1,
  // which max turns into 0.
  row("train.max.roborntime", 154, std::to_string(std::max(0, (player::cityLevel() - 60) / 5 + 1)));
  expLabel = row("train.curexp", 116);
  textBlock(this, "train.jydec", {125, 80}, 16, kHintInk, {195});
  showTrainLevel(getTrainLevel(), picture(this, kModeBack, {255, 2}, kBottomLeft));
  finishWidgets({125, 35});
}

void TrainInfoPanel::updateInfo(int id) {
  TrainingPanel::updateInfo(id);
  // Until the widgets exist only the id is kept; finishWidgets calls this again, and
  // breakthroughPanel hears of the general then.
  if (!isLoaded) return;
  updateExp(id);
  breakthroughPanel(id);
}

void TrainInfoPanel::updateExp(int id) {
  const SGeneralInfo* general = roster::findGeneral(id);
  if (!isLoaded || !general) return;
  rebirthLabel->setText(std::to_string(general->reincarnationTimes));
  expLabel->setText(std::to_string(general->exp) + "/" +
                    std::to_string(CCDataUitls::getGeneralLvlUpExp(general->level)));
}

void TrainInfoPanel::showError(std::string key) {
  label(this, key.c_str(), {250, 100}, 24, {255, 0, 0})->runAction(act::sequence({act::fadeOut(3), act::remove()}));
}

// Below 30 places the player is offered another, which leads through onOk to trainDialog; from 30
// on he is just told.
void TrainInfoPanel::noFreePlace() {
  if (GlobelValue::charInfo.trainSlots < kMostPlaces) return askPlayer("error.train.error9", kBuyBoxZ, kBuyPlace);
  toast("train.addslot.error1.text4", "0xFF0000", {550, 410});
}

// ---- In the navy.

CSeaTrainInfoPanel::CSeaTrainInfoPanel() : TrainingPanel(kNavy) {
  Sprite* back = add(resources().spriteWithFile("UI/a/a446.png"), {});
  back->setAnchor(kBottomLeft);
  back->width() > 0 ? back->stretchTo(kNavyFace) : back->setContentSize(kNavyFace);
  // The widgets go on a node of their own with the plain face size, apart from the picture that is
  // stretched.
  face_ = add(make<Node>(), {});
  face_->setContentSize(kNavyFace);
  label(face_, "train.titlelabel", {kNavyFace.width / 2, kNavyFace.height - 10}, 14, kPaleYellow);
  withFiles(this, {{kModePlate}}, &CSeaTrainInfoPanel::resCheck);
}

void CSeaTrainInfoPanel::resCheck(bool ok, int) {
  if (loaded(this, ok, Fail::Remove)) schedule(&TrainingPanel::loadWidget);
}

void CSeaTrainInfoPanel::loadWidget(float) {
  if (isLoaded) return;
  showTrainLevel(getTrainLevel(), face_);
  textBlock(face_, "train.jydec", {185, 80}, 14, kHintInk, {320});
  finishWidgets({kNavyFace.width / 2, 40});
}

void CSeaTrainInfoPanel::showError(std::string key) { toast(key.c_str()); }
