/*
 * Shows a card animation over four bands and then lets the battle begin. The constructor asks for
 * the picture files, resource loads the sheets and builds the bands, and the card follows on a
 * scheduled call. The end of the animation and a failed load both lead to callFuncBack, so the
 * battle isn't held up by missing pictures. The narrow bands move themselves through their own
 * schedule.
 */
#include "battle/controls/strategy_card.h"

#include "battle/personal/battle_layer.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/widgets/animation_maker.h"

namespace battle {

// sheetCount is worked out from cardIdent, so cardIdent must stay declared before it. Ident 2 or 4
// has sheets 0 to 4, the others 0 to 5, and the file request and the loading loop both rely on
// that count.
MasterStrategAction::MasterStrategAction(int skillId, int isLeft)
    : cardIdent(CCDataTools::getIdentBySkillIdForMajestySkillCfg(skillId, 5)),
      isLeft(isLeft),
      sheetCount(cardIdent == 2 || cardIdent == 4 ? 5 : 6) {
  withFiles(this,
            {{"UI/a/a891.png", "UI/a/a892.png", "Image/BattleUI/QT184*",
              strf("Image/BattleUI/ZGJN_00%d_{0..%d}*", cardIdent, sheetCount - 1)}},
            &MasterStrategAction::resource);
}

void MasterStrategAction::setPersonerBattle(CCPersonerBattleLayer* layer) { battleLayer = layer; }

void MasterStrategAction::resource(bool ok, int) {
  if (!ok) return callFuncBack();
  sheets_.load("Image/BattleUI/QT184.plist");
  for (int i = 0; i < sheetCount; ++i) sheets_.load(strf("Image/BattleUI/ZGJN_00%d_%d.plist", cardIdent, i));
  runMasterStraterAction();
}

void MasterStrategAction::runMasterStraterAction() {
  constexpr struct {
    int picture;
    bool wide;
    int speed;
  } kBands[] = {{4, true, 2}, {1, false, 20}, {2, false, 25}, {3, false, 20}};
  for (const auto& band : kBands) {
    const std::string frame = strf("QT184_%s_%d.png", isLeft ? "Red" : "Blue", band.picture);
    addChild(make<MasterStrategActionNode>(frame, isLeft, band.wide, band.speed));
  }
  schedule(&MasterStrategAction::runCardAction);
}

void MasterStrategAction::runCardAction(float) {
  // Makes the scheduled call run once; otherwise another card would be added on the next tick.
  unschedule(&MasterStrategAction::runCardAction);
  const std::string prefix = strf("ZGJN_00%d_00", cardIdent);
  picture(this, prefix + "01.png", {410, 250})
      ->runAction(act::sequence({act::animate(AnimationMaker::getAnimationByFrame(prefix, "zgjn", 32, 0.05f)),
                                 act::call({this, &MasterStrategAction::callFuncBack})}));
}

void MasterStrategAction::callFuncBack() {
  // The layer is held weakly and may never have been set, hence the test. The removal comes last,
  // as the card may not outlive it.
  if (battleLayer) battleLayer->startPlayAction();
  removeFromParent();
}

MasterStrategActionNode::MasterStrategActionNode(std::string frameName, int movesRight, int isWide, int speed)
    : frameName(std::move(frameName)), isWide(isWide), speed(speed), movesRight(movesRight) {
  // The parameter of the same name has been moved from, so the member must be read here.
  first = picture(this, this->frameName, {0, 240}, kLeft);
  second = picture(this, this->frameName, {wayIn(), 240}, kLeft);
  first->setScale(2);
  second->setScale(2);
  if (!isWide) schedule(&MasterStrategActionNode::startAction, director().frameInterval());
}

void MasterStrategActionNode::startAction(float) {
  // At speed 20 to the right, the first copy goes from 0 to 800 in 40 ticks and jumps to -799. By
  // then the second has come from -799 to 1, so the two still join, with one point of overlap at
  // the start.
  for (Sprite* copy : {first, second}) {
    const float x = copy->position().x + (movesRight ? speed : -speed);
    copy->setX(std::abs(x) >= length() ? wayIn() : x);
  }
}

}  // namespace battle
