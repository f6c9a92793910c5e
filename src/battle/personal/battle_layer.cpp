/*
 * Plays the report of a personal battle record by record. startPlay shows any strategy cards, then
 * actionPerform resets the run and asks for the first record. Each step goes through advance and
 * gate_ to showRecordAfterCurrent, which moves curRound on and passes the record to actionShow.
 * Launches and hits share lastSkill, so the records depend on their order. When they run out, the
 * result dialog opens.
 */
#include "battle/personal/battle_layer.h"

#include "battle/controls/battle_controls.h"
#include "battle/controls/result_dialog.h"
#include "battle/controls/strategy_card.h"
#include "battle/personal/battle_scene.h"
#include "engine/audio.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

namespace battle {
namespace {

using Field = CCPersonerBattleLayer;

constexpr int kStrategySkills = 5;  // among the lord's kinds of skill
constexpr int kFieldExtraTag = 11, kControlsExtraTag = 24;
constexpr int kBannerZ = 10, kLeaveBoxZ = 160;
constexpr Colour kRevivalGreen{51, 204, 0};

bool hasCard(int masterSkill) {
  return masterSkill && CCDataTools::getIdentBySkillIdForMajestySkillCfg(masterSkill, kStrategySkills);
}

// An empty name stays empty instead of becoming "Sound/", since the callers test for emptiness to
// tell that there is nothing to play.
std::string soundOf(XmlRecord skill, const char* attribute) {
  const std::string name = skill.text(attribute);
  return name.empty() ? "" : "Sound/" + name;
}

void switchTouchesOff(Node* node) {
  // The cast gives null for a null node as well as for one that is no Layer, so callers can pass
  // the result of a tag lookup unchecked.
  if (auto* layer = dynamic_cast<Layer*>(node)) layer->setTouchEnabled(false);
}

}  // namespace

// A stored timeCoff of 0 would make every scaled duration zero, so 0.8 replaces it: 10 frames then
// last 10 * 0.035 * 0.8 = 0.28 seconds. The first record is read here only if there is one, as
// front() on an empty list is undefined.
CCPersonerBattleLayer::CCPersonerBattleLayer(PersonalBattleData* data, Node* scene)
    : battleData(data),
      isOpenTX(GlobelValue::isOpenTX),
      timeCoff(GlobelValue::timeCoff != 0 ? GlobelValue::timeCoff : kFastTimeCoff) {
  if (!data->rounds.empty()) initShiQiInfo(&data->rounds.front());
  beginLoading(scene);
  logDebug("战报预加载");
  fitToScreen(this);
  setBackKeyEnabled(true);
}

// The sheets and animations go with their members.
CCPersonerBattleLayer::~CCPersonerBattleLayer() {
  logDebug("加载技能文字");
  logDebug("加载BUFF");
  for (const std::string& sound : preloadedSounds) audio::unloadEffect(sound);
}

// Falls back to the running scene while the layer is not attached to one. The result may still be
// null.
Node* CCPersonerBattleLayer::scene() const {
  Scene* own = ancestor<Scene>();
  return own ? own : runningScene();
}

// ---- The start.

void CCPersonerBattleLayer::startPlay(bool again) {
  const bool leftCard = !GlobelValue::isOpenMasterAction && hasCard(battleData->attackerMasterSkill);
  const bool rightCard = !GlobelValue::isOpenMasterAction && hasCard(battleData->defenderMasterSkill);
  // Without cards a replay starts with no set delay, while a first run goes through
  // startPlayAction, which also switches touches on after half a second.
  if (!leftCard && !rightCard) return again ? schedule(&Field::actionPerform) : startPlayAction();

  showReportRound(-1);
  // Just one card may start the battle. With both, the left one is added without that task and the
  // right one follows after 2 seconds with it; a single card on either side gets it at once.
  addStrategyCard(leftCard, !(leftCard && rightCard));
  if (leftCard && rightCard) schedule(&Field::nextPlayMastartStrateg, 2);
}

void CCPersonerBattleLayer::addStrategyCard(bool left, bool startsTheBattle) {
  const int skill = left ? battleData->attackerMasterSkill : battleData->defenderMasterSkill;
  auto* card = add(make<MasterStrategAction>(skill, left), {});
  if (startsTheBattle) card->setPersonerBattle(this);
}

void CCPersonerBattleLayer::nextPlayMastartStrateg(float) {
  // A scheduled method repeats until it is unscheduled, so it removes itself first to run once.
  // touchAble and actionPerform do the same.
  unschedule(&Field::nextPlayMastartStrateg);
  addStrategyCard(false, true);
}

void CCPersonerBattleLayer::startPlayAction() {
  schedule(&Field::actionPerform, 0.2f);
  schedule(&Field::touchAble, 0.5f);
}

void CCPersonerBattleLayer::touchAble(float) {
  unschedule(&Field::touchAble);
  setTouchEnabled(true);
}

// Begins a run, first or repeated. A report without records goes straight to the result and leaves
// the run's state untouched.
void CCPersonerBattleLayer::actionPerform(float) {
  unschedule(&Field::actionPerform);
  if (battleData->rounds.empty()) return openResultDialog(battleData);
  lastSkill = lastShotSkill = {};
  seeResult = false;
  infoPanel = nullptr;
  isPlaying = true;
  showReportRound(1);
  // One before the first record, because showRecordAfterCurrent increments before it reads.
  curRound = -1;
  showNextRound();
}

void CCPersonerBattleLayer::rePlay() {
  // Cancelled before the field is reset, so that a step still pending from the old run does not
  // carry over into the new one.
  gate_.cancel();
  isPlaying = false;  // until the first record there is no run to skip
  resetField();
  startPlay(true);
}

// ---- From record to record.

void CCPersonerBattleLayer::showNextRound() { advance("showNextRound"); }

void CCPersonerBattleLayer::advance(const char* caller) {
  // Kept in a member because the gate's callback takes no arguments; the log lines in
  // showRecordAfterCurrent read it.
  advancedBy_ = caller;
  gate_.pass();
}

// With three records curRound goes 0, 1, 2; at 3 currentRound gives null and the result opens. If
// the player has asked for the result, the run stops here without opening the dialog itself.
void CCPersonerBattleLayer::showRecordAfterCurrent() {
  ++curRound;
  if (seeResult) return logDebug("CCPersonerBattleLayer::%s seeResult", advancedBy_);
  if (Round round = currentRound()) return actionShow(round);
  logDebug("CCPersonerBattleLayer::%s openResultDialog", advancedBy_);
  openResultDialog(battleData);
}

Field::Round CCPersonerBattleLayer::currentRound() const {
  return curRound >= 0 && curRound < std::ssize(battleData->rounds) ? &battleData->rounds[curRound] : nullptr;
}

// End marks and round marks are tested before the type, since a round mark uses actionType for its
// number counted from 0: 0 shows round 1. Clearing both skills at an end mark makes the next hit
// count as the first of its skill.
void CCPersonerBattleLayer::actionShow(Round round) {
  logDebug("singleRound->isEndRound=%d", round->isEndRound);
  if (round->isEndRound) {
    lastSkill = lastShotSkill = {};
    return advance("actionShow");
  }
  if (round->actionStart == BattleSingleRound::kRoundMark) {
    logDebug("cur round num:%d", round->actionType + 1);
    showReportRound(round->actionType + 1);
    return advance("callback_attackLanch");
  }
  logDebug("singleRound->actionType=%d", round->actionType);
  // Cases that return leave it to their handlers to move on; those that break go to the next
  // record at once. A morale change without a preceding skill is passed over in this way, as is an
  // unknown type.
  switch (round->actionType) {
    case BattleSingleRound::kLaunch: return showLaunch(round);
    case BattleSingleRound::kHit: return showHit(round);
    case BattleSingleRound::kBuff:
    case BattleSingleRound::kLevelledBuff: onBuff(); return add_buff(lastSkill, round);
    case BattleSingleRound::kMorale:
      if (lastSkill) return shiqi_effect(lastSkill, round);
      break;
    case BattleSingleRound::kRevive: showRevival(round); break;
    default: logDebug("temp fix about 255");
  }
  advance("callback_attackLanch");
}

void CCPersonerBattleLayer::showLaunch(Round round) {
  // Remembered for the records that follow: hits, buffs and morale changes use this skill and not
  // one of their own.
  lastSkill = CCDataTools::getSkillInfo(round->skillId);
  logDebug("skillid=%d", round->skillId);
  logDebug("skillData=%x", unsigned(reinterpret_cast<uintptr_t>(lastSkill.get())));
  playSkillSound(lastSkill, "launchSound");
  attck_launchIcon(lastSkill, round);
}

void CCPersonerBattleLayer::showHit(Round round) {
  playSkillSound(lastSkill, "shotSound");
  // The exchange stores the current skill and compares it with the one before, so in a row of hits
  // by one skill the trajectory is drawn for the first alone. That path returns before the hit
  // sound and hit effect below.
  const bool firstOfTheSkill = std::exchange(lastShotSkill, lastSkill) != lastSkill;
  if (isOpenTX && firstOfTheSkill && !lastSkill.text("shotIcon").empty()) return attck_shotIcon(lastSkill, round);
  playHitSound();
  attck_effectIcon(lastSkill, round);
}

void CCPersonerBattleLayer::showRevival(Round round) {
  const auto revived = troop(round->isLeft(), round->position);
  if (!revived) return;
  // A revival is recorded as a negative loss: a soldierChange of -250 gives 250 soldiers back.
  // Widening before the negation keeps the smallest value from overflowing.
  const i64 gain = -i64{round->soldierChange};
  // Troop holds references, so this changes the soldier array of the side itself;
  // updateSoldierNums comes after it to show the new number.
  revived->soldiers += gain;
  revived->sprite->setVisible(true);
  updateSoldierNums(revived->left, revived->position);
  showNumber("+" + std::to_string(gain), kRevivalGreen, revived->sprite->position() + Vec(70, -10), 0.5f);
  logDebug("复活增加血量：%d", int(gain));
  updateInfoText();
}

void CCPersonerBattleLayer::playSkillSound(XmlRecord skill, const char* attribute) {
  if (const std::string sound = soundOf(skill, attribute); isOpenTX && !sound.empty()) audio::playEffect(sound);
}

// A row of hits restarts its sound instead of piling it up.
void CCPersonerBattleLayer::playHitSound() {
  const std::string sound = soundOf(lastSkill, "effectSound");
  if (!isOpenTX || sound.empty()) return;
  // Stops the last sound only if it is the same one; different hit sounds may overlap. An id of 0
  // means that nothing has been played yet.
  if (sound == effectSoundPath && effectSoundId) audio::stopEffect(effectSoundId);
  effectSoundId = audio::playEffect(sound);
  effectSoundPath = sound;
}

void CCPersonerBattleLayer::showReportRound(int number) {
  if (number == 0 || number == shownRound || !battleData->hasRoundMarks) return;
  // Stored for -1 too, so that after a removal the same number can be shown again. A repeated
  // number returns above and leaves its banner standing.
  shownRound = number;
  if (roundBanner) std::exchange(roundBanner, nullptr)->removeFromParent();
  if (number < 0) return;

  std::vector<std::string> pictures;
  // The picture for zero is numbered 10, so round 10 uses d871_01 and d871_10. With the two
  // closing pictures, the four stand at x 70, 130, 190 and 250.
  for (char digit : std::to_string(number)) pictures.push_back(strf("d871_%02d.png", digit == '0' ? 10 : digit - '0'));
  pictures.insert(pictures.end(), {"d916_2.png", "d916_3.png"});
  roundBanner = picture(this, "d916_1.png", {310, 380}, kCentre, kBannerZ);
  for (size_t i = 0; i < pictures.size(); ++i) {
    picture(roundBanner, pictures[i], {70 + 60 * i, roundBanner->height() / 2});
  }
}

void CCPersonerBattleLayer::callback_attackIcon(Node* node) { removeChild(node); }
void CCPersonerBattleLayer::callback_label(Node* node) { removeChild(node); }

// ---- The end.

void CCPersonerBattleLayer::openResultDialog(PersonalBattleData* data) {
  Node* stage = scene();
  // Several paths can lead here, so a dialog already on the stage ends the call and a second one
  // is not stacked on it.
  if (!stage || stage->child<BattleResultDialog>()) return;
  logDebug("CCPersonerBattleLayer::openResultDialog 11111111111111");
  closeInfoPanel();
  // If the battle ends within the first half second, the pending touchAble would switch touches
  // back on beneath the dialog.
  unschedule(&Field::touchAble);
  setTouchEnabled(false);
  switchTouchesOff(childByTag(kFieldExtraTag));

  logDebug("CCPersonerBattleLayer::openResultDialog 22222222222222");
  if (auto* controls = stage->child<BattleUILayer>(CCPersonerBattleScene::kUiLayerTag)) {
    switchTouchesOff(controls);
    switchTouchesOff(controls->childByTag(BattleUILayer::kMenuTag));
    switchTouchesOff(controls->childByTag(kControlsExtraTag));
    controls->resultItem->setVisible(true);
  }

  logDebug("CCPersonerBattleLayer::openResultDialog 33333333333333");
  // On any other kind of scene the cast gives null and the dialog is told that this is no
  // looked-up report.
  auto* replay = dynamic_cast<CCPersonerBattleScene*>(stage);
  stage->addChild(make<BattleResultDialog>(data, replay && replay->isLookupReport), BattleResultDialog::kZ);
  logDebug("CCPersonerBattleLayer::openResultDialog 444444444444444444");
}

void CCPersonerBattleLayer::keyBackClicked() {
  logDebug("CCPersonerBattleLayer::keyBackClicked");
  // The box is found by its tag on the scene, so pressing back again while it is open does not add
  // another.
  if (scene()->childByTag(leaveBoxTag)) return;
  auto* box = make<CCOKDialog>(this, false);
  box->setStr2(gameText("notice.fighting.text9"));
  scene()->addChild(box, kLeaveBoxZ, leaveBoxTag);
}

void CCPersonerBattleLayer::onOk(bool) { onComfirm(); }

void CCPersonerBattleLayer::onComfirm() {
  logDebug("退出战报播放");
  leaveReplay(this);
  logDebug("退出战报播放结束");
}

// Hands the player's settings back to the globals, from which the constructor of the next battle
// layer reads them.
void CCPersonerBattleLayer::onLeave() {
  GlobelValue::isOpenTX = isOpenTX;
  GlobelValue::timeCoff = timeCoff;
  Layer::onLeave();
}

}  // namespace battle
