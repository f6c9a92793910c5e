#pragma once

#include "config/xml_data.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace generals {

// The row of cards that are bought with the tower's souls, one after the other.
class CGenChoScrollList : public CCScrollViewFix {
 public:
  // `loaded` runs when the player's progress has come; `shown` gets each card that is selected.
  CGenChoScrollList(Callback<> loaded, Callback<XmlRecord> shown);

  static bool isItemCard(XmlRecord card);

  XmlRecord nextCard() const { return cards_[next_]; }  // none when all are recruited
  void advance();
  void stampLast();  // the card before the next one
  void openNext();   // shows that it can be had now, or that it is too dear
  void waitRes(float);
  void menuTtemCallBack(Object* card);

 private:
  void addCard(int index);

  Callback<> loaded_;
  Callback<XmlRecord> shown_;
  XmlRecords cards_;
  int next_ = 0;
  Menu* menu_;
  Sprite* marker_;
};

// Holds the row at its place on the page.
class CGenChoScrollPanel : public Layer {
 public:
  CGenChoScrollPanel(Callback<> loaded, Callback<XmlRecord> shown)
      : cards(add(make<CGenChoScrollList>(std::move(loaded), std::move(shown)), {30, 170})) {}

  CGenChoScrollList* const cards;
};

}  // namespace generals
