#pragma once
#include "citywar/plots/plot_rules.h"
#include "citywar/war_map/war_pieces.h"

namespace citywar {

// The steps from a button of the plot page to the server's answer. A child of that page, which it hides or closes.
class WarFightPlotUse : public Node {
 public:
  explicit WarFightPlotUse(Callback<> used) : m_used(std::move(used)) {}
  void useOnce(int plotId, bool food);
  void useSeveralTimes(int plotId, bool food);

 private:
  bool begin(int plotId, bool food, bool multiMode);
  bool showRedNotice();
  void chooseCity();
  void onCityChoose(int cityId);
  int timesHit() const;
  void checkPlotTimes();
  void usePlot(i64 extraGold);
  void checkPurses(i64 gold, i64 food);
  void confirmCity(i64 gold);
  void usePlotMultiTimes(i64 uses);
  void waitUsePlot(float);
  void showSuccess(int plotId, int cityId);
  void leaveMapIfAimed(int plotId);

  Callback<> m_used;
  int m_plotId = 0, m_targetCityId = 0;
  bool m_food = true, m_multiMode = false;
  i64 m_usesLeft = 0, m_usedBefore = 0;
};

}  // namespace citywar
