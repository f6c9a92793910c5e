#pragma once

#include "engine/label.h"
#include "engine/sprite.h"
#include "ui/kit/list.h"

namespace items {

// The player's spare battle flags in pages of twenty, of which one is chosen.
class CFlagList : public Layer {
 public:
  CFlagList();

  void setFlagCallBack(Callback<> chosen) { chosen_ = std::move(chosen); }  // once the flag's detail is there
  u32 getSelectFlag() const { return selectedUid_; }                        // 0 for none
  void updateList();

  void flagItemCallback(int index);
  void pageCallback(Object* sender);
  void adjustListPosition();
  void scrollViewDidScroll();

 private:
  MenuItem* cellOf(u32 uid);

  std::vector<u32> flags_;
  u32 selectedUid_ = 0;
  Choice choice_;
  int currentPage_ = 1, pageCount_ = 1;
  CCScrollViewFix* view_;
  Menu* cells_;
  Sprite* frame_;
  Node* timer_;
  Label* pageLabel_;
  Callback<> chosen_;
};

}  // namespace items
