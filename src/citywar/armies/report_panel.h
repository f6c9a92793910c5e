#pragma once
#include "citywar/war_map/war_pieces.h"

namespace citywar {

// The battles of the player's armies, newest first, over their list.
class WarFightReportInfoPanel : public Layer {
 public:
  WarFightReportInfoPanel();
  bool onTouchBegan(const Touch& touch) override { return m_background->containsWorldPoint(touch.location); }

 private:
  void reportListener(float);
  void showReports();
  void loadMsg(float);
  void onHrefClick(const std::string& href);

  Node* m_background;
  WarRowList* m_reportView;
  std::vector<size_t> m_unbuilt;  // their places in the store, where new ones are added at the end
  size_t m_told = 0;
  bool m_waits = false;
};

}  // namespace citywar
