#pragma once

#include "state/military_office.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

namespace army {

// The dispatch tasks, one a row.
class CMilitaryDispatchList : public PBScrollView, public OnOk {
 public:
  explicit CMilitaryDispatchList(Size viewSize);

  void refresh();
  void updateTime(float);
  void onOk(bool) override;

  void ItemDispatchCallback(int taskId);
  void ItemGetRewardCallback(int taskId);
  void GetReward();
  // No button leads to these two.
  void ItemBackCallback(int taskId);
  void ItemShowRewardCallback(int quality);

 private:
  enum class Pending { Collect, Recall };
  struct Timer {
    Label* text;
    Sprite* fill;
  };

  void resCheck(bool ok, int);
  Node* createSingleTask(const CMilitaryMgr::Task& task);
  void addTimer(Node* row, const CMilitaryMgr::Task& task);
  void createDispatchItem(Node* row, const CMilitaryMgr::Task& task);
  void showTimes();
  void confirm(const Text& text);

  std::map<u32, Timer> timers_;  // by task id
  bool stale_ = false;           // the tasks changed while generals were being chosen
  Pending pending_ = Pending::Collect;
  int taskId_ = 0, multiple_ = 1, cost_ = 0;
  Sheets sheets_;
  ScreenName name_{"CMilitaryDispatchList", this};
};

}  // namespace army
