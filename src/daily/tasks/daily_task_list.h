#pragma once

#include "config/xml_data.h"
#include "engine/menu.h"
#include "ui/entries/entries.h"

class CCDialogBase1;
class ListView;

namespace daily {

// The day's tasks, each with a button that claims its reward or leads to where it is done.
class CCNewDaylyTaskList : public Node {
 public:
  // `reloaded` is told when the server has sent the tasks anew after a claim.
  CCNewDaylyTaskList(CCDialogBase1* owner, Callback<> reloaded);

  void showTasks(XmlRecords records);
  void menuGetRewardCallback(Object* sender);
  void waitRewardRes(float);
  void waitRes(float);

  // ---- The ways to the features.
  void menuGoToCallback(Object* sender);
  void enterTavernDialog(bool ok, int code);
  void homeresCheck(bool ok, int code);
  void sendAncientCityMsg(bool ok, int code);
  void travelCallback(bool ok, int code);
  void ancientCityCallBack(float);
  void travelEnter(float);
  void waitKjhd(float);

 private:
  Node* createItem(XmlRecord record, i64 progress);
  void leaveAfterFiles(Feature feature, bool ok);
  void leaveAfterAnswer(Feature feature, u32 answer);
  void closeFrame();

  XmlRecords records_;
  std::deque<std::pair<XmlRecord, i64>> rows_;  // with the progress of each
  ListView* list_;
  CCDialogBase1* owner_;
  Callback<> reloaded_;
  Weak<MenuItem> claimButton_;
};

}  // namespace daily
