#pragma once

#include "family/school/children.h"
#include "ui/widgets/scroll_views.h"

class SpriteItem;

namespace family {

// The born children, on the left of the wife's room and of the school.
class ChildRows : public CCScrollViewFix {
 public:
  void CreateChildren();
  void addTo(Node* window);  // with its frame and title

 protected:
  static constexpr int ITEMWIDTH = 230, ITEMHEIGHT = 100, SPACEHEIGHT = 5;

  ChildRows();
  virtual void fillRow(SpriteItem* row, const Child& child) = 0;
  virtual void chooseChild(int position) { highlight(position); }
  void highlight(int position);
  bool hasRow(int position) const { return size_t(position) < rows_.size(); }
  static Node* addPortrait(Node* row, const Child& child);
  static void addLine(Node* row, int line, const char* caption, const std::string& value, Colour colour = kWhite);

  Menu *rowMenu_, *buttonMenu_;
  int chosen_ = kNoChild;

 private:
  std::vector<SpriteItem*> rows_;
};

// The wife's room only shows them.
class SonsList : public ChildRows {
  void fillRow(SpriteItem* row, const Child& child) override;
};

}  // namespace family
