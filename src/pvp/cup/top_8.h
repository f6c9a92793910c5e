#pragma once

#include "pvp/cup/cup.h"

namespace pvp {

// The bracket from the last eight to the champion, with the bets on each.
class Challenge8Layer : public Layer {
 public:
  explicit Challenge8Layer(char mode);

  int getChoosePos() const { return m_choosePos; }
  void menu8Callback(Object* sender);
  void updateInfo(float);
  void updateCount(int stage);

 private:
  enum Stage { kEight, kFour, kTwo, kChampion, kStages };
  struct Row {
    std::vector<SpriteItem*> slots;
    bool filled = false;
  };

  void addSlot(Menu* menu, Stage stage, Looks looks, Vec at);
  std::span<const Protocol::ChallengeBattleInfo> battlesOf(int stage) const;
  void fillRow(int stage);

  Cup cup_;
  std::array<Row, kStages> rows_;
  MenuItem* m_chosenItem = nullptr;
  int m_choosePos = -1;
};

}  // namespace pvp
