#pragma once

#include "pvp/competition/screens.h"
#include "ui/kit/rules.h"

namespace pvp {

// All battles of the zone that is being looked at, eight to a page. A touch beside it closes it.
class CCompetitionBattleRecordDlg : public ModalLayer {
 public:
  CCompetitionBattleRecordDlg();

  void append(const std::vector<Protocol::BattleRecord>& battles);
  void onMsg();
  bool onTouchBegan(const Touch& touch) override;

 private:
  void addPageButton(Menu* buttons, int direction, const char* arrow);
  void allReportCallback();
  void roundReportCallback();
  void showFromStart();
  void refreshRecord();
  void addRow(const Protocol::BattleRecord& battle, float y);
  void tick(float seconds);
  void turn(int pages);

  ScreenName name_{"CCompetitionBattleRecordDlg", this};
  std::vector<Protocol::BattleRecord> all_, shown_;
  bool isWhole_ = false;  // what comes next answers another question
  Pager pager_{.per = 8};
  Node *frame_, *rows_;
  Label* pageLabel_;
  std::vector<MenuItem*> pageButtons_;  // tagged with their direction
  int secondsHeld_ = 0;
};

}  // namespace pvp
