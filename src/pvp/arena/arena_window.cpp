#include "pvp/arena/arena_window.h"

#include "platform/clock.h"
#include "protocol/requests/activities.h"
#include "protocol/wishes.h"
#include "pvp/arena/daily_reward.h"
#include "pvp/arena/opponents.h"
#include "state/generals.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/generals/heads.h"
#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/follow.h"

using namespace Protocol;

namespace pvp {
namespace {

using arena::info, arena::request;
using Arena = CCAthleticsDialog;

constexpr u32 kInfoAnswer = Packet_S2C_LoadAthleticsInfo::kId, kTimeAnswer = Packet_S2C_AthleticsGetServerTime::kId,
              kConfigAnswer = Packet_S2C_GetAthleticsConfig::kId, kPointsAnswer = Packet_S2C_AthleticsGetIntegral::kId;
constexpr int kFormationTab = 15, kStrategyTab = 71, kExchangeTab = 73;
constexpr int kFormationZ = 60, kGlowZ = 100, kTopZ = 255;
constexpr int kBlessingLevel = 200, kNewDayHour = 4;
constexpr size_t kMostOpponents = 3;
constexpr float kRoomyButton = 70;  // on a lower one the caption would cover the picture
constexpr Colour kAmber{255, 218, 0};

bool jundgeTip() {
  const auto& blessing = GlobelValue::s_BlessInfos;
  return !blessing.weekAwardClaimed || blessing.awardedLevel < blessing.level;
}

int getIntegralAccumulate(int band) { return jsonInt(arena::settings("integral"), std::to_string(band)); }

std::string coolDownText(i64 left) {
  if (left < 0) return "";
  const i64 minutes = left % 3600 / 60, seconds = left % 60;
  return minutes > 0 ? gameText("athletics.res.text20", minutes, seconds) : gameText("athletics.res.text24", seconds);
}

const Door kDoor = door<Arena>("CCAthleticsDialog");

}  // namespace

Arena::CCAthleticsDialog() : ModalLayer({.back = "UI/a/a667.png", .close = "c65", .closeAt = {760, 455}, .menuZ = 50}) {
  label(closeButton, "athletics.res.text11", middleOf(closeButton), 18);
  sheets_.load("Image/WorldBoss/QT221.plist");
  sheets_.load("Image/Anim/QT125.plist");
  enterFirstRequest();
}

void Arena::enterFirstRequest() {
  Answers::clear(Packet_S2C_AthleticsBattleData::kId);
  ask(this, request<Packet_C2S_AthleticsGetConfig, Packet_C2S_CrossServerAthleticsGetConfig>(),
      {kConfigAnswer, kInfoAnswer, kTimeAnswer, kPointsAnswer}, &Arena::waitResponse, {.layer = true});
  request<Packet_C2S_EnterAthletics, Packet_C2S_EnterCrossServerAthletics>().send();
  request<Packet_C2S_AthleticsGetServerTime, Packet_C2S_CrossServerAthleticsGetServerTime>().send();
  Packet_C2S_AthleticsGetIntegral().send();
}

void Arena::waitResponse(float) {
  if (take(this, {kConfigAnswer, kInfoAnswer, kTimeAnswer, kPointsAnswer})) loadCards(0);
}

void Arena::loadCards(size_t from) {
  cards_.resize(from);
  if (from >= info().opponents.size()) return showLoaded();
  arena::askForCard(this, info().opponents[from], [this](const arena::Card& card) {
    cards_.push_back(card);
    loadCards(cards_.size());
  });
}

void Arena::showLoaded() {
  if (!std::exchange(built_, true)) loadRes();
  opponents_->showThreeChallangers();
  showChallengesLeft();
  refreshMyRankInfo();
}

void Arena::loadRes() {
  static constexpr Piece kLayout[] = {
      picture("d691.png", {400, 460}),
      picture("d935.png", {400, 460}),
      button("c208", "athletics.res.text6", {175, 310}, calls<&Arena::openRanks>).font(18, kAmber),
      button("c232", "athletics.res.text9", {60, 135}, calls<&Arena::openPicker>).font(18, kWhite),
      button("c62", "athletics.res.text10", {165, 135}, calls<&Arena::openRules>).font(18, kWhite),
  };
  addPieces(this, kLayout, {.menu = menu});
  addRankBlock();
  Node* figures = addFighterBlock();
  addChallengeBlock();
  addBottomBar();
  opponents_ = add(make<ArenaOpponents>(Callback<int>(this, &Arena::doChallenge)), {});
  add(make<ArenaDailyReward>(figures, Callback<>(this, &Arena::openRules), Callback<>(this, &Arena::refreshMyRankInfo)),
      {}, kGlowZ);
  historyTab_ = picture(this, "d933.png", {-3, 470}, kTopLeft);
  historyMark_ = picture(historyTab_, "d934.png", {33, 54});
  historyButton_ = button(menu, {.looks = "c09", .at = {18, 443}}, {this, &Arena::openHistory});
  showHistoryExpandBtn(true, false);

  if (player::cityLevel() >= kBlessingLevel) askThen(this, Packet_C2S_Bless_Infos(), [this] { blessingTold_ = true; });
  schedule(&Arena::tickTime, 0.5f);
  schedule(&Arena::RefreshInfo, 1);
  coolDown_->setText(coolDownText(info().coolDownEnd - now(Clock::Arena)));
  withFiles(this, {{"UI/huyou.png"}}, &Arena::checkRes);
}

void Arena::addRankBlock() {
  static constexpr Piece kCaptions[] = {
      label("athletics.res.text1", {100, 125}, 18, kAmber, kRight),
      label("athletics.res.text2", {98, 95}, 16, kSand, kRight),
      label("athletics.res.text3", {98, 70}, 16, kSand, kRight),
  };
  Sprite* block = picture(this, "UI/a/a648.png", {15, 425}, kTopLeft);
  addPieces(block, kCaptions);
  follow(label(block, {}, {105, 95}, 16, kSand, kLeft), [] { return std::to_string(info().integral); });
  pointsGain_ = label(block, {}, {105, 70}, 16, kSand, kLeft);
  rank_ = block->add(make<DigitLabel>("", "UI/atlas_d873.png", Size{22, 26}), {100, 125});
  rank_->setAnchor(kLeft);
}

Node* Arena::addFighterBlock() {
  fighterPanel_ = picture(this, "UI/a/a649.png", {15, 275}, kTopLeft);
  Sprite* figures = picture(this, "UI/a/a650.png", {115, 255}, kTopLeft);
  label(figures, "athletics.res.text7", {figures->width() / 2, figures->height() - 20}, 16);
  label(figures, "athletics.res.text8", {70, figures->height() - 50}, 16, kSand, kRight);
  strength_ = label(figures, {}, {75, figures->height() - 50}, 16, kSand, kLeft);
  setFightGeneralId(info().fightGeneralId);
  return figures;
}

void Arena::addChallengeBlock() {
  Sprite* block = picture(this, "UI/a/a647.png", {265, 165}, kTopLeft);
  label(block, "athletics.res.text18", {150, 43}, 16, kSand, kRight);
  label(block, "athletics.res.text19", {150, 18}, 16, kSand, kRight);
  left_ = label(block, {}, {213, 43}, 16, kLime);
  coolDown_ = label(block, {}, {213, 18}, 16, kRed);
  button(menu, {{"c68_1.png", "c68_2.png", "c68_3.png"}, "athletics.res.text21", {710, 134}},
         {this, &Arena::changeOpponents})
      ->enableWhile({this, [] { return !info().opponents.empty(); }});
}

void Arena::addBottomBar() {
  static constexpr struct {
    const char *looks, *caption;
    void (Arena::*tap)();
    bool centred = false;
  } kBar[] = {
      {"c286", "d900.png", &Arena::openFormation}, {"c380", "d1075.png", &Arena::openStrategy, true},
      {"c431", "d1203.png", &Arena::openBlessing}, {"c290", "d904.png", &Arena::askToSave},
      {"c315", "d932.png", &Arena::openExchange},  {"c490", "d1307.png", &Arena::openAchievements},
  };
  for (float x = 100; const auto& entry : kBar) {
    MenuItem* item = button(menu, {.looks = entry.looks, .at = {x, 50}}, {this, entry.tap});
    const bool hasRoom = item->height() >= kRoomyButton;
    picture(item, entry.caption, hasRoom ? Vec{entry.centred ? item->width() / 2 : 54, 20} : Vec{item->width() / 2, 0},
            kBottom, 1);
    x += 120;
  }
}

void Arena::checkRes(bool ok, int) {
  if (!ok) return;
  button(menu, {.looks = "UI/huyou.png", .at = {100, 450}, .z = kGlowZ},
         {this, [] { openWindow("CCHuYouDialog"_door, {.z = kTopZ}); }});
}

void Arena::setFightGeneralId(int generalId) {
  fightGeneralId_ = generalId;
  strength_->setText(std::to_string(arena::duelStrength(generalId, arena::duelBonus())));
  fighterPanel_->removeAllChildren();
  if (generalId > 0)
    fighterPanel_->add(generalHead(generalId, {.fit = 80, .mark = 0, .name = false}), middleOf(fighterPanel_));
}

void Arena::showHistoryExpandBtn(bool visible, bool mark) {
  if (!built_) return;
  historyTab_->setVisible(visible);
  historyButton_->setVisible(visible);
  historyMark_->setVisible(visible && mark);
}

void Arena::refreshMyRankInfo() {
  pointsGain_->setText(
      gameText("athletics.res.text4", getIntegralAccumulate(CCDataTools::getArenaRewardRank(info().rank))));
  rank_->setText(std::to_string(info().rank));
}

void Arena::showChallengesLeft() { left_->setText(std::to_string(kChallengesADay - info().usedTimes)); }

void Arena::RefreshInfo(float) {
  if (!built_) return;
  // The formation leads to windows in which he grows, or gets another number by an epiphany.
  if (fightGeneralId_ > 0 && !roster::findGeneral(fightGeneralId_) && roster::findGeneral(info().fightGeneralId))
    setFightGeneralId(info().fightGeneralId);
  strength_->setText(std::to_string(arena::duelStrength(fightGeneralId_, arena::duelBonus())));
  const bool glows = blessingTold_ && jundgeTip();
  if (glows && !blessingGlow_) blessingGlow_ = playForever(this, {"QT221_%04d.png", 12, 2}, {342, 50}, kGlowZ);
  if (!glows && blessingGlow_) blessingGlow_->removeFromParent();
}

void Arena::tickTime(float) {
  coolDown_->setText(coolDownText(info().coolDownEnd - now(Clock::Arena)));
  const bool newDay = clocks::local(now(Clock::Arena)).tm_hour == kNewDayHour;
  const bool dayHasTurned = !std::exchange(refreshedAt4_, newDay) && newDay;
  if (dayHasTurned || Answers::isRaised(Packet_S2C_AthleticsBattleData::kId)) enterFirstRequest();
}

bool Arena::onTouchBegan(const Touch& touch) {
  removeTips();
  if (!built_) return true;
  if (const auto slot = opponents_->portraitAt(touch.location); slot && *slot < cards_.size())
    card_ = arena::showCard(cards_[*slot], arena::CardKind::WhileTouched);
  if (arena::duelBonus() > 0 && fightGeneralId_ > 0 && fighterPanel_->containsWorldPoint(touch.location))
    showBonusHint(fromWorld(touch.location) + Vec{80, 0});
  return true;
}

void Arena::showBonusHint(Vec at) {
  hint_ = add(make<Node>(), at, arena::kPageZ);
  Sprite* back = picture(hint_, "d679.png", {}, kLeft);
  const Label* text = label(hint_, gameText("athletics.res.text23", arena::duelBonus()), {10, 0}, 16, kWhite, kLeft);
  back->stretchTo({text->width() + 20, back->height()});
}

void Arena::removeTips() {
  if (card_) card_->removeFromParent();
  if (hint_) hint_->removeFromParent();
}

void Arena::menuCloseCallback(Object*) {
  if (!built_ || u32(fightGeneralId_) == info().fightGeneralId) return removeFromParent();
  question(this, {.text = "athletics.res.text37", .yes = [this](bool) { removeFromParent(); }});
}

void Arena::openPage(const char* name, int z) { openWindow(name, {.z = z, .opener = this}); }
void Arena::openAchievements() { openPage("CCAthleticsAchievement", kTopZ); }
void Arena::openFormation() { openTab(kFormationTab, {.z = kFormationZ}); }
void Arena::openStrategy() { openTab(kStrategyTab); }
void Arena::openExchange() { openTab(kExchangeTab, {.tag = kExchangeTab}); }

void Arena::openPicker() {
  Boxed<Callback<int>> chosen({this, &Arena::setFightGeneralId});
  openWindow("CCAthleticsChooseDialog", {.z = arena::kPageZ, .with = &chosen});
}

void Arena::openHistory() {
  showHistoryExpandBtn(false, false);
  openPage("CCAthleticsHistoryDialog");
}

void Arena::openBlessing() {
  if (player::cityLevel() < kBlessingLevel) return toast("fight.force.text21");
  openWindow("CCBlessShow");
}

void Arena::askToSave() {
  const auto saved = [this] {
    if (GlobelValue::s_athleticsSave.generalId != u32(fightGeneralId_)) return;
    info().fightGeneralId = fightGeneralId_;
    GlobelValue::s_isAthleticsNeedSave = false;
    toast("athletics.res.text36", kToastGreen);
  };
  question(this, {.text = "athletics.res.text35", .yes = [this, saved](bool) {
                    askThen<Packet_S2C_AthleticsSave>(
                        this, request<Packet_C2S_AthleticsSave, Packet_C2S_CrossServerAthleticsSave>(fightGeneralId_),
                        saved, {.layer = true});
                  }});
}

void Arena::changeOpponents() {
  const auto changed = [this] {
    info().opponents = GlobelValue::s_athleticsChangePlayer.players;
    if (info().opponents.size() > kMostOpponents) info().opponents.resize(kMostOpponents);
    opponents_->showThreeChallangers();
    loadCards(0);
  };
  askThen<Packet_S2C_AthleticsChangePlayer>(
      this, request<Packet_C2S_AthleticsChangePlayer, Packet_C2S_CrossServerAthleticsChangePlayer>(), changed,
      {.layer = true});
}

}  // namespace pvp
