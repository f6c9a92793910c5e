#pragma once

#include "ui/kit/with_files.h"

class Sprite;

namespace battle {

class CCPersonerBattleLayer;

// The card of a lord's strategy, shown over sliding bands before the first round. It removes itself.
class MasterStrategAction : public Layer {
 public:
  MasterStrategAction(int skillId, int isLeft);

  // That battle starts when the card is over, or when its pictures can't be had.
  void setPersonerBattle(CCPersonerBattleLayer* layer);
  void resource(bool ok, int code);
  void runMasterStraterAction();
  void runCardAction(float);
  void callFuncBack();

  int cardIdent;
  int isLeft;
  Weak<CCPersonerBattleLayer> battleLayer;
  int sheetCount;

 private:
  Sheets sheets_;
};

// One band: two copies of a picture that follow each other across the screen. A wide one stands still.
class MasterStrategActionNode : public Layer {
 public:
  MasterStrategActionNode(std::string frameName, int movesRight, int isWide, int speed);
  void startAction(float);

  std::string frameName;
  bool isWide;
  int speed;  // points a frame
  bool movesRight;
  Sprite *first, *second;

 private:
  float length() const { return isWide ? 1600 : 800; }
  float wayIn() const { return movesRight ? 1 - length() : length() - 1; }
};

}  // namespace battle
