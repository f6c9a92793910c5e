#pragma once
#include "citywar/war_map/war_pieces.h"

namespace citywar {

// The best players of the war, of the player's side or of all, folded away in the map's corner.
class WarFightRankPanel : public Node {
 public:
  WarFightRankPanel();

 private:
  enum Tab { kOwnSide = 1, kAllSides };

  void addTab(Tab tab, const char* caption, float x);
  void menuItemExtCallback();
  void menuRankCallback(Object* tab);
  void pageCallback(int by);
  void askForPage(i64 page);
  void waitPageInfo(float);

  Node *m_rankHeader, *m_rankHeaderLabel, *m_rankPanel, *m_rankRows;
  Sprite* m_panelArrow;
  Menu* m_rankTabMenu;
  MenuItem* m_rankTab = nullptr;
  TextNode* m_pageLabel;
};

}  // namespace citywar
