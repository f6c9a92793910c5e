#pragma once

#include "daily/parts.h"
#include "protocol/daily_rewards.h"
#include "state/entry_hints.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/with_files.h"

namespace daily {

// The event of the first seven days: each day's tasks, and rewards for how many are done.
class CDrawSevenRewardDialog : public CCDialogUiExt<CDrawSevenRewardDialog>, public SevenDayTasks {
 public:
  static constexpr u32 kTasksTold = Protocol::Packet_S2C_DrawSevenTaskInfo::kId;

  static int getSevenDayTaskRewardStateByIdent(int threshold);  // 1 once it is taken
  static Standing standingOf(XmlRecord task);
  static i64 currentDay();

  void OnInit() override;
  void OnInitScrollView(std::vector<InitViewStu>& views) override;
  void OnClick(int tag) override;
  bool OnCmdIdObserver(int id) override;

  void updateCountDownTime(float);
  void setProgressValue();
  void showRwardTask(const std::vector<Reward>& rewards);
  void refreshList();
  void closeMySelf();

  int m_selectedDay = 0, m_finishedCount = 0;

 private:
  void initUI();
  void showSelectedDay();

  MyMenuNotPass* m_menu = nullptr;
  Label *m_timeLabel = nullptr, *m_progressLabel = nullptr;
  Weak<Node> m_rewardPanel;
  int m_taskCount = 0, m_listedDay = 0;
  Sheets sheets_;
};

// Its two lists.
CCDialogViewUiExt* makeSevenDayTasks(CDrawSevenRewardDialog* dialog);
CCDialogViewUiExt* makeSevenDayRewards(CDrawSevenRewardDialog* dialog);

}  // namespace daily
