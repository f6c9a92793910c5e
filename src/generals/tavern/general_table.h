#pragma once

// The table of generals from which the tavern's dialogs choose.

#include "generals/tavern/tavern_page.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace generals {

// The look of one table. Its columns are name, the kinds of points in their order, and rebirths.
struct GeneralTable {
  const char *header, *oddRow, *evenRow, *highlight;
  float middle, noticeY;
  std::array<float, 6> captionX, valueX;

  static Frame frame();
  void addHeadings(Node* dialog) const;
  // The rows are still to be given.
  List list() const;
  // Each label of points is tagged with its effect, and still empty.
  MenuItem* row(const Protocol::SGeneralInfo& general, bool odd, Colour pointsInk) const;
};

// The generals who can still take points of one kind. At first the first of them is chosen.
class CCTavernGeneralList : public Node {
 public:
  static const GeneralTable kTable;

  explicit CCTavernGeneralList(int effect);

  void refill();  // whoever is full has left it; if he was the chosen one, nobody is chosen
  const Protocol::SGeneralInfo* selected() const;  // null for nobody
  Label* getSelAttrLable() const;
  void RefreshInfo(i64 planned = 0);  // shows the chosen general's points, with so many more

 private:
  static MenuItem* createListBoxItem(const Protocol::SGeneralInfo& general, bool odd);

  const PointKind* kind_;
  std::vector<u32> ids_;
  ListView* rows_;
};

// The flash with which points go to a general.
class GrantFlash {
 public:
  void runOnceAnimation(Node* dialog, Callback<Node*> then);

 private:
  Sheets sheets_;
  Weak<Sprite> sprite_;
};

}  // namespace generals
