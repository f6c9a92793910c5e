#pragma once

#include "engine/node.h"

class ListView;
class TickBox;

namespace items {

// The player's items that can be cast.
class CCItemCastScroll : public Node {
 public:
  explicit CCItemCastScroll(Callback<u32> chosen);

  void updateItemList();
  u32 getOnSelectItem() const;  // the item under the finger; 0 for none
  void touchStoped();

 private:
  void menuSelectCallback();
  bool isShowAllItem() const;

  Callback<u32> chosen_;
  std::vector<u32> uids_;
  ListView* cells_;
  TickBox* showAll_;
};

}  // namespace items
