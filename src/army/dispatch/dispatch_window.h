#pragma once

#include "state/for_player.h"
#include "ui/kit/kit.h"

namespace army {

// The page of the military office that sends generals out on tasks.
class CMilitaryDispatch : public Node, public OnOk {
 public:
  // No button leads to the first two, nor to a multiple other than 1.
  enum Action { kDispatchAll, kCollectAll, kRefresh, kWish, kRules };
  static inline ForPlayer<bool> not_OK_RefreshTask;  // he is not asked before paying for new tasks

  CMilitaryDispatch();

  void ItemMenuCallback(int action);
  void ItemMultiCallback(int choice) { multipleChoice_ = choice; }
  int getRewardMultiNum() const { return multipleChoice_ == 1 ? 2 : multipleChoice_ == 2 ? 5 : 1; }
  void onOk(bool ticked) override;
  void setItemWishNow(int material);

 private:
  enum class Pending { CollectAll, RefreshAsked, RefreshConfirmed };

  void resCheck(bool ok, int);
  void initUI();
  void addWishPanel();
  void chooseWishItem(Node* item);
  void collectAll();
  void refreshTasks();
  void confirm(Saying text, bool withTick = false);

  MenuItem* wishButton_ = nullptr;
  Sprite* wishPanel_ = nullptr;
  Node* chosenWish_ = nullptr;
  Pending pending_ = Pending::CollectAll;
  int multipleChoice_ = 0;
  ScreenName name_{"CMilitaryDispatch", this};
};

}  // namespace army
