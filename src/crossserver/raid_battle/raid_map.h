#pragma once

#include "ui/kit/kit.h"

namespace crossserver {

// The raid's map: the enemies that the team beats one by one, and the arrow over the next.
class BattleLayer : public Layer {
 public:
  static constexpr char kName[] = "BattleLayer";

  BattleLayer();
  void onEntranceFinished() override;

  void refresh();
  void armyClick(size_t index);
  void showDrops(Node* popUp);  // in place of the former; may be null

 private:
  struct Army {
    SpriteItem *button, *flag;
    Label* count;
    Node* firstFight;
  };

  void createArmy();
  Army addArmy(Node* ground, size_t index, Vec at);
  void mark(size_t index);

  std::vector<Army> armies_;
  Sprite* arrow_;
  std::optional<i64> m_lastMarkTime;
  ScreenName name_{kName, this};
};

}  // namespace crossserver
