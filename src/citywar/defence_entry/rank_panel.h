#pragma once

#include "ui/kit/kit.h"

namespace citywar::defence {

// Who has earned most credit, this week and ever.
class CityBattleRankPanel : public Node {
 public:
  static void openCityBattleRankPanel();
  static void closeCityBattleRankPanel();

  CityBattleRankPanel();

 private:
  void show(bool week);
  void showRanks(const auto& ranks);
  static void addColumns(Node* row, float y, std::string rank, i64 credit, std::string name, int country,
                         Colour colour);

  bool showsWeek = true;
  Sprite* listBackground;
};

}  // namespace citywar::defence
