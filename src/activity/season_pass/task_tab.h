#pragma once

#include "config/xml_data.h"
#include "protocol/season_pass.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace activity {

// What differs between the daily and the weekly tasks.
struct PassTasks {
  bool daily;
  const std::vector<Protocol::PassPortTaskInfo>& tasks;
  XmlRecord (*record)(int id);
  u32 listAnswer;
  const char *hint, *replaceQuestion, *finishLooks, *claimCaption;
  float claimX;
};
extern const PassTasks kDayTasks, kWeekTasks;

bool hasTaskFinished(const PassTasks& kind);

// A tab of tasks that raise the season pass.
class PassportTaskLayer : public Layer {
 public:
  explicit PassportTaskLayer(const PassTasks& kind);
  void waitList(float);
  void waitClaimed(float);

 private:
  void RefreshTasks();
  Node* createSingleTask(const Protocol::PassPortTaskInfo& task);
  void addButtons(Node* row, const Protocol::PassPortTaskInfo& task);
  void ItemOneKeyCallBack(Object* sender);
  void ItemGotoCallBack(Object* sender);
  void ItemRefreshCallback(Object* sender);
  void ItemFinishCallBack(Object* sender);
  void ItemGetReward(Object* sender);
  bool isUnderWay(int id) const;
  void confirm(const char* text, int id, std::function<void()> then);

  const PassTasks& kind_;
  std::vector<Protocol::PassPortTaskInfo> shown_;
  ListView* rows_;
  bool finishMode_ = false;
};

}  // namespace activity
