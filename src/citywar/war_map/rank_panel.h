#pragma once
#include "citywar/war_map/war_pieces.h"

namespace citywar {

// The best players of the war, of the player's side or of all, folded away in the map's corner.
class WarFightRankPanel : public Node {
 public:
  WarFightRankPanel();

 private:
  enum Tab { kOwnSide = 1, kAllSides };

  void addTab(Menu* tabs, Tab tab, const char* caption, float x);
  void menuItemExtCallback();
  void pageCallback(int by);
  void askForPage(i64 page);
  void waitPageInfo(float);

  bool m_open = false;
  Tab m_tab = kOwnSide;
  Node *m_rankHeader, *m_rankRows;
  Sprite* m_panelArrow;
  TextNode* m_pageLabel;
};

}  // namespace citywar
