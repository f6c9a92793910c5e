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
  void askOnce(int kind, i64 gold, Saying text, std::function<void()> yes);
  void checkPlotTimes();
  void usePlot(i64 extraGold);
  void checkPurses(i64 gold, i64 food);
  void confirmCity();
  void usePlotMultiTimes(i64 uses);
  void waitUsePlot(float);
  void showSuccess(int plotId, int cityId);
  void leaveMapIfAimed(int plotId);

  Callback<> m_used;
  int m_plotId = 0, m_targetCityId = 0;
  bool m_food = true, m_multiMode = false;
  i64 m_usesLeft = 0, m_usedBefore = 0;
  i64 m_unaskedGold = 0;  // that this use costs without a question
};

}  // namespace citywar
