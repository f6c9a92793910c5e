#pragma once

#include "crossserver/plunder/lanes.h"

namespace crossserver {

// The battlefield of the plunder war between servers: two camps, five lanes, ten resource points.
class CCCrossPlunderBattlefieldDialog : public CCDialogUiExt<CCCrossPlunderBattlefieldDialog> {
 public:
  enum Tag { kLeave = 1, kRanking };

  ~CCCrossPlunderBattlefieldDialog() override { closeAllWidgets(); }

  void OnInit() override;
  void OnClick(int tag) override;
  void OnTick() override;
  bool OnCmdIdObserverImmediately(int cmd) override;
  bool OnCmdIdObserver(int cmd) override;

  void calLBackTouchCsz(Object* circle);
  void OnSkillRelease(int skill);
  int armedSkill() const;  // that waits for a tap on a lane; 0 for none
  void releaseSkillEnd(int skill);
  void addAllWidgets();
  void refreshAllWidgets();
  void closeAllWidgets();
  void addHistoryRecord(Str winner, Str loser, u64 reportId);

 private:
  struct BattleResInfo {
    Node* m_icon;
    Label* m_label;
    i64 m_respawnTime;
    bool m_available;
  };

  void addLanes();
  void beginAndEndPostion();
  void addResourcePoints();
  void takeTimes();
  void takeCredit();
  void takeHistory();
  void takeLaneNews(int cmd);
  void keepForLanes(int cmd);
  void showPlunder(const Protocol::PlunderWarPlunderEntry& plunder);
  void restorePoints();
  bool coolsDown() const;
  void release(int skill, int ownLane, int aimedLane);

  Weak<Node> ranking_;
  PlunderLanes* lanes_ = nullptr;                     // null until the server has told the battle's times
  std::vector<PlunderLanes::JoinNotice> earlyJoins_;  // these two: told before there were lanes
  std::vector<Protocol::PlunderWarBattleEntry> earlyResults_;
  std::vector<BattleResInfo> m_resourcePoints;
  int m_ownerCamp = 0, m_chosenCircle = 0;
  bool m_inQueue = false, m_laneSkillArmed = false, m_skillTwoUsed = false, releasing_ = false;
};

}  // namespace crossserver
