#pragma once

#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace lord {

inline constexpr const char *kHeadWindowBack = "UI/a/a704.png", *kHeadTitleBar = "UI/a/a641.png";
inline const Frame kHeadWindowFrame{.back = kHeadWindowBack, .closeInset = 16, .menuZ = 10};
inline constexpr int kHeadWindowZ = 51, kSoldHeadType = 5;

// A scrolling sheet of portraits under title bars, filled from the top down. One of them can be marked.
class HeadSheet : public CCScrollViewFix {
 protected:
  static constexpr int kColumns = 6;

  HeadSheet();

  static int rowsOf(int portraits) { return (portraits + kColumns - 1) / kColumns; }
  Sprite* addTitleBar();
  // In the cell `index` of a grid that begins `below` under what is filled. Null without an icon.
  MenuItem* createHeadButton(std::string icon, int id, int index, float rowHeight, float below);
  void finish();
  void mark(Node* portrait, Vec offCentre = {});
  const Node* marked() const { return marker_ ? marker_->parent() : nullptr; }  // tagged with its id
  virtual void menuBtnCallback(Object* sender) = 0;

  Node* sheet;  // its origin is the top left corner
  int filled = 0;

 private:
  Menu* menu_;
  Weak<Node> marker_;
};

}  // namespace lord
