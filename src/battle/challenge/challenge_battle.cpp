#include "battle/challenge/challenge_battle.h"

#include "battle/battle_tools.h"
#include "battle/controls/report_area.h"
#include "battle/verdict.h"
#include "config/lookups/store_lookups.h"
#include "engine/notifications.h"
#include "state/general_data.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace battle {
namespace {

using Challenge = CChallengeBattleSence;

constexpr int kLayerZ = 60, kFighterZ = 10, kNoticeZ = 100;
constexpr char kDefaultBackground[] = "UI/a/a370.png", kIdleFrame[] = "DT02_01.png";

// A blow of kind k plays animation k + 1.
enum Move { kWalk = 1, kHurt = 7, kFall = 8, kKnockedOver = 9 };
constexpr int kFramesOfMove[] = {0, 10, 12, 13, 14, 12, 16, 12, 13, 16};
constexpr int kKnockingBlow = 5;

// Where the things of one side stand, by their x.
struct Corner {
  float portrait, playerLine, generalLine, bar, health, wayIn, stand, stagger, harm;
};
constexpr Corner kLeftCorner{71, 230, 200, 113, 213, 50, 280, 270, 200};
constexpr Corner kRightCorner{725, 570, 600, 683, 583, 750, 520, 530, 610};
constexpr float kGround = 240;

const Corner& cornerOf(bool left) { return left ? kLeftCorner : kRightCorner; }

struct Contestant {
  std::string player;
  u32 level, generalId, generalLevel;
  std::string generalName;
  u32 skin, strength, health;
};

Contestant contestantOf(const ChallengeBattle& r, bool left) {
  if (left) return {r.nameA, r.valueA1, r.valueA2, r.infoA, r.nameA2, r.extraA, r.valueA3, r.valueA4};
  return {r.nameB, r.valueB1, r.valueB2, r.infoB, r.nameB2, r.extraB, r.valueB3, r.valueB4};
}

const Door kDoor = door("CChallengeBattleSence", [](const Open& open) -> Node* {
  return Challenge::openChallengeBattleLayer(jsonText(open.p, "notice"), jsonText(open.p, "closeNotification"),
                                             jsonText(open.p, "noticeColour"), jsonText(open.p, "backImagePath"));
});

}  // namespace

Challenge* Challenge::openChallengeBattleLayer() {
  closeChallengeBattleLayer();
  challengeBattleLayer = make<Challenge>();
  runningScene()->addChild(challengeBattleLayer, kLayerZ);
  return challengeBattleLayer;
}

Challenge* Challenge::openChallengeBattleLayer(std::string notice, std::string closeNotification,
                                               std::string noticeColour, std::string backImagePath) {
  Challenge* layer = openChallengeBattleLayer();
  layer->setBackImagePath(std::move(backImagePath));
  layer->setNoticeResultStr(std::move(notice), std::move(noticeColour));
  layer->closeNotification = std::move(closeNotification);
  return layer;
}

void Challenge::closeChallengeBattleLayer() {
  if (challengeBattleLayer) challengeBattleLayer->close();
}

CChallengeBattleSence::CChallengeBattleSence() {
  download_.start();
  fitToScreen(this);
  claimTouches(0, true);
  noticeLayer = add(make<CCNoticeLayer>(), {}, kNoticeZ);
  withFiles(this, {{"Image/Anim/BattleGroupRes{1..3}*", "Image/Anim/DT{01..09}*", kDefaultBackground}},
            &Challenge::resCheck);
}

CChallengeBattleSence::~CChallengeBattleSence() {
  if (challengeBattleLayer == this) challengeBattleLayer = nullptr;
}

void Challenge::close() {
  if (challengeBattleLayer == this) challengeBattleLayer = nullptr;
  removeFromParent();
}

void Challenge::setBackImagePath(std::string path) {
  backImagePath = std::move(path);
  if (isResReady) showBackground();
}

void Challenge::setNoticeResultStr(std::string text, std::string colour) {
  resultNotice = std::move(text);
  resultNoticeColour = std::move(colour);
}

void Challenge::showBackground() {
  if (background_) background_->removeFromParent();
  background_ = picture(this, backImagePath.empty() ? kDefaultBackground : backImagePath, kScreenCentre, kCentre, -1);
}

void Challenge::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Say)) return menuCloseCallback(nullptr);
  isResReady = true;
  for (int i = 1; i <= 9; ++i) sheets_.load(strf("Image/Anim/DT%02d.plist", i));
  for (int i = 1; i <= 3; ++i) sheets_.load(strf("Image/Anim/BattleGroupRes%d.plist", i));

  static constexpr Piece kPlates[] = {
      picture("d709.png", {200, 425}),
      picture("d710.png", {595, 425}),
      picture("d713.png", {398, 450}),
  };
  showBackground();
  addPieces(this, kPlates);

  Menu* menu = addMenuTo<MyMenu>(this);
  auto addButton = [&](const char* caption, float x, int z, void (Challenge::*tapped)(Object*)) {
    MenuItem* item = button(menu, {.looks = "c210", .at = {x, 52}, .z = z}, {this, tapped});
    picture(item, caption, item->contentSize().centre(), kCentre, 1);
    return item;
  };
  addButton("d629.png", 720, 1, &Challenge::menuCloseCallback);
  MenuItem* toEnd = addButton("d611.png", 650, 2, &Challenge::resualCallback);
  toEnd->showWhile({this, [this] { return leftFighter && !endEffect; }});
  for (MenuItem* item : {addButton("d628.png", 580, 3, &Challenge::replayCallback),
                         addButton("d714.png", 80, 4, &Challenge::sendCallback)})
    item->showWhile({this, [this] { return endEffect; }});
  schedule(&Challenge::waitBattle, 0.2f);
}

void Challenge::waitBattle(float) {
  if (!download_.ended()) return;
  unschedule(&Challenge::waitBattle);
  report_.reset(std::exchange(GlobelValue::challengeBattle, nullptr));
  if (!report_) {
    notice("battle.download.error", kLayerZ, this);
    return;
  }
  addContestant(true);
  addContestant(false);
  roundLabel = add(make<BitmapLabel>("0", "fonts/numBlack.fnt"), {395, 410});
  roundLabel->setScale(0.7f);
  reportArea = addReportArea(this, report_.get(), {50, 150});
  schedule(&Challenge::battleBegin);
}

void Challenge::addContestant(bool left) {
  const Contestant who = contestantOf(*report_, left);
  const Corner& x = cornerOf(left);
  const XmlRecord general =
      who.skin ? GeneralData::getGeneralSkinInfo(who.skin) : StoreLookups::getGeneralInfo(who.generalId);
  if (general) {
    Sprite* icon = add(resources().spriteWithFile("Image/" + general.text("icon"), "d756.png"), {x.portrait, 425});
    icon->setScale(0.7f);
    (left ? leftIcon : rightIcon) = icon;
  }

  label(this, strf("%s Lv%u", who.player.c_str(), who.level), {x.playerLine, 450}, 16);
  const std::string name = who.generalName.empty() ? general.text("name") : who.generalName;
  label(this,
        strf("%s Lv%u %s %u", name.c_str(), who.generalLevel, gameText("dialog.challengebattle.text1").c_str(),
             who.strength),
        {x.generalLine, 400}, 16, qualityColour(general.integer("qualityType")));

  (left ? leftBar : rightBar) = picture(this, left ? "d711.png" : "d712.png", {x.bar, 425}, left ? kLeft : kRight);
  auto* health = add(make<BitmapLabel>(strf("%u/%u", who.health, who.health), "fonts/arial16.fnt"), {x.health, 425});
  health->setColour(kPaleYellow);
  (left ? leftHealthLabel : rightHealthLabel) = health;
}

Animation* Challenge::getBattleAnimation(int number) {
  if (number < 1 || number >= std::ssize(kFramesOfMove)) return nullptr;
  if (!animations[number]) animations[number] = frameAnimation(strf("DT0%d", number), kFramesOfMove[number]);
  return animations[number];
}

void Challenge::battleBegin(float) {
  unschedule(&Challenge::battleBegin);
  arrivals = 2;
  roundIndex = blowsLanded_ = 0;
  for (Sprite* old : {std::exchange(endEffect, nullptr), leftFighter, rightFighter}) {
    if (old) old->removeFromParent();
  }
  leftHealth = report_->valueA4;
  rightHealth = report_->valueB4;
  showHealth();
  roundLabel->setText("0");
  leftFighter = walkIn(true);
  rightFighter = walkIn(false);
}

Sprite* Challenge::walkIn(bool left) {
  const Corner& x = cornerOf(left);
  Sprite* fighter = add(make<Sprite>(), {x.wayIn, kGround}, kFighterZ);
  fighter->setFlipX(!left);
  fighter->setVisible((left ? leftHealth : rightHealth) > 0);
  fighter->runAction(act::forever(playOver(1, getBattleAnimation(kWalk))));
  fighter->runAction(act::sequence({act::moveTo(1, {x.stand, kGround}), act::call({this, &Challenge::runEnd})}));
  return fighter;
}

void Challenge::standIdle() {
  leftFighter->setFrameNamed(kIdleFrame);
  rightFighter->setFrameNamed(kIdleFrame);
}

void Challenge::runEnd() {
  if (--arrivals > 0) return;
  leftFighter->stopAllActions();
  rightFighter->stopAllActions();
  standIdle();
  runRound();
}

void Challenge::runRound() {
  if (roundIndex >= std::ssize(report_->actions)) return endBattle();
  const bool leftStrikes = roundIndex % 2 == 0;
  if (leftStrikes) roundLabel->setText(std::to_string(roundIndex / 2 + 1));
  hitSide = leftStrikes ? kRightIsHit : kLeftIsHit;
  Animation* strike = getBattleAnimation(report_->actions[roundIndex].kind + 1);
  (leftStrikes ? leftFighter : rightFighter)
      ->runAction(act::sequence({playOver(0.5f, strike), act::call({this, &Challenge::attackEnd})}));
  schedule(&Challenge::runHurt, 0.3f);
  ++roundIndex;
}

void Challenge::attackEnd() { standIdle(); }

const BattleAction& Challenge::landNextBlow() {
  const BattleAction& blow = report_->actions[blowsLanded_];
  (blowsLanded_++ % 2 == 0 ? rightHealth : leftHealth) -= blow.value;
  return blow;
}

void Challenge::runHurt(float) {
  unschedule(&Challenge::runHurt);
  if (blowsLanded_ >= roundIndex) return;
  const BattleAction& blow = landNextBlow();
  showHealth();

  const bool left = hitSide == kLeftIsHit;
  Sprite* target = left ? leftFighter : rightFighter;
  const Action ended = act::call({this, &Challenge::hurtEnd});
  if ((left ? leftHealth : rightHealth) < 1) {
    Animation* fall = getBattleAnimation(blow.kind == kKnockingBlow ? kKnockedOver : kFall);
    target->runAction(act::sequence({playOver(0.4f, fall), ended}));
  } else {
    const Corner& x = cornerOf(left);
    target->runAction(act::sequence({playOver(0.3f, getBattleAnimation(kHurt)), ended}));
    target->runAction(
        act::sequence({act::moveTo(0.15f, {x.stagger, kGround}), act::moveTo(0.15f, {x.stand, kGround})}));
  }
  showHarm(left, blow.value);
}

void Challenge::showHealth() {
  auto show = [](Sprite* bar, TextNode* text, i64 health, u32 full) {
    const u32 shown = std::max<i64>(health, 0);
    bar->setScaleX(full ? float(shown) / full : 0);
    text->setText(strf("%u/%u", shown, full));
  };
  show(leftBar, leftHealthLabel, leftHealth, report_->valueA4);
  show(rightBar, rightHealthLabel, rightHealth, report_->valueB4);
}

void Challenge::showHarm(bool left, u32 harm) {
  const Corner& x = cornerOf(left);
  Label* number = label(this, strf("-%u", harm), {x.stagger, 180}, 30, kRed, kCentre, kFighterZ);
  number->runAction(act::sequence({act::scaleTo(0.15f, 1.5f), act::scaleTo(0.15f, 1)}));
  number->runAction(act::sequence({act::moveTo(0.2f, {x.harm, 180}), act::moveTo(0.4f, {x.harm, 250}), act::hide(),
                                   act::call({this, &Challenge::floatHealth})}));
}

void Challenge::floatHealth(Node* number) { number->removeFromParent(); }

void Challenge::hurtEnd() {
  if (roundIndex < std::ssize(report_->actions)) standIdle();
  runRound();
}

// So that a player who skips is shown the same end as one who watches.
void Challenge::landSkippedBlows() {
  if (blowsLanded_ >= std::ssize(report_->actions)) return;
  while (blowsLanded_ < std::ssize(report_->actions)) landNextBlow();
  roundLabel->setText(std::to_string((blowsLanded_ + 1) / 2));
  showHealth();
  standIdle();
  if (leftHealth < 1) leftFighter->runAction(playOver(0.4f, getBattleAnimation(kFall)));
  if (rightHealth < 1) rightFighter->runAction(playOver(0.4f, getBattleAnimation(kFall)));
}

void Challenge::endBattle() {
  landSkippedBlows();
  const bool bothFallen = leftHealth == 0 && rightHealth == 0;
  const char* effect = bothFallen ? kBothFallenEffect : leftHealth > rightHealth ? kVictoryEffect : kDefeatEffect;
  endEffect = showVerdict(this, effect, {400, 320}, 0.7f);
  if (!resultNotice.empty()) noticeLayer->showMsgCont(resultNotice, resultNoticeColour);
}

void Challenge::resualCallback(Object*) {
  roundIndex = report_->actions.size();
  reportArea->setVisible(false);
}

void Challenge::replayCallback(Object*) {
  reportArea->setVisible(false);
  schedule(&Challenge::battleBegin);
}

void Challenge::sendCallback(Object*) { reportArea->showReport(); }

void Challenge::menuCloseCallback(Object*) {
  GlobelValue::reportId.clear();
  if (!closeNotification.empty()) notifications::post(closeNotification);
  close();
}

}  // namespace battle
