#pragma once

#include "engine/layer.h"
#include "ui/kit/animations.h"

class Label;
class Menu;

namespace minigames {

class CTravelLayer;

// The buttons over the travel board, and the dice that roll on it. No button works while a move is under way.
class CTravelButtonLayer : public Layer {
 public:
  static constexpr float kPatience = 30;
  enum Dice { kPlainDice, kForcedDice };

  CTravelButtonLayer();

  void lock();
  void lockUntilAnswered(float atMost = kPatience);
  void unlock();

  bool getSkipStatus() const;
  void updateDiceNum();
  void playAndRemove(const Frames& frames, Vec at, std::function<void()> then);
  void playDiceNum(Dice dice, std::array<u8, 3> faces, std::function<void()> then);
  void removeAnimal();  // the die that lies there

  CTravelLayer* board = nullptr;

 private:
  void addSkipSwitch(Menu* menu);
  void diceSieveCallBack();
  void forceDiceSieveCallBack();
  void blackInnCallBack();
  void explainCallBack();
  void chatCallBack();
  void closeCallBack();

  void forceSendPlayDiceCmd(int face);
  void confirmCost(int question, const char* key, std::function<int()> cost, std::function<void()> then);
  bool goldIsEnough(int cost);
  void throwOrBuy();
  void waitBuyTimes(float);
  void sendPlayDiceCmd();
  void waitPlayDice(float);
  void waitForceSendPlayDiceCmd(float);
  void roll(Dice dice, int value);
  void waitBlackInnMsg(float);

  bool enabled_ = true;
  int forcedFace_ = 0;  // of the throw under way; 0 leaves it to chance
  Node* skipTick_ = nullptr;
  Label* throwsLabel_ = nullptr;
  Weak<Sprite> die_;
};

}  // namespace minigames
