#pragma once

#include "engine/node.h"

namespace minigames {

class CTravelButtonLayer;

i64 casinoPrize(int playerSum, int houseSum);

// The duel of three dice against the house. It shows nothing but dice and boxes, and ends by unlocking the buttons.
class TravelCasino : public Node {
 public:
  explicit TravelCasino(CTravelButtonLayer* controls) : controls_(controls) {}

  void begin();
  void resumeGame();  // one that was interrupted
  void showThrow();   // the one that the server told last

 private:
  void askToDouble();
  void doubleStake();
  void ProcessGambling(float);
  void decline();
  void getGambleCash(float);
  void playerDiceCallBack_1();
  void processGambleResult();
  void tell(const std::string& text);

  CTravelButtonLayer* controls_;
  int houseSum_ = 0, playerSum_ = 0, rounds_ = 0;
};

}  // namespace minigames
