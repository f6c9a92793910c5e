#pragma once

#include "pvp/cup/cup.h"
#include "ui/widgets/scroll_views.h"

namespace pvp {

// The 64 places: nameless ones to dare during the sign-up, then the board of those who are still in.
class ChallengeList : public CCScrollViewFix {
 public:
  explicit ChallengeList(const Cup& cup);

  void updateList(int count);
  void updateTop64to8(bool noAnimation);
  void apply2top64Callback() { updateStatus(); }
  void updateStatus();
  void menuCallBack(Object* sender);
  int getChoosePos() const { return m_chosenItem ? m_chosenItem->tag() : -1; }

 private:
  void replaceApplySlot(int place, bool own);
  void showHolder(SpriteItem& slot, const Protocol::ChallengerInfo& holder) const;
  void fitContentTo(int slots);

  Cup cup_;
  Menu *m_applyMenu, *m_top64Menu;
  std::array<SpriteItem*, cup::kPlaces> m_itemApplyPlayers{}, m_itemTop64Players{};
  Weak<Node> m_chosenItem;
  bool m_noAnimation = false;
};

// The cup's middle until the last eight are known.
class Challenge64Layer : public Layer {
 public:
  explicit Challenge64Layer(char mode);

  int getDarePos() const { return m_list->getChoosePos(); }
  void msgListener(float);

 private:
  Cup cup_;
  ChallengeList* m_list;
};

}  // namespace pvp
