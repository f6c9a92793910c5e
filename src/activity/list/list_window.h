#pragma once

#include "activity/list/page_content.h"
#include "ui/kit/activity_list.h"
#include "ui/kit/kit.h"

class ScrollView;

namespace activity {

class activityListScroll;

// All timed activities with rewards to claim: their names on the left, the chosen one's page on the right.
class allActivityDialog : public ModalLayer, public ActivityList {
 public:
  static constexpr Vec kListAt{230, 28};

  // Null, after a word to the player, when no activity is open.
  static allActivityDialog* create();
  allActivityDialog();

  void getContentInfo(int type) override;
  void choose(int type);  // in place of the page that is shown
  // Loads the page anew; its list then stands at `offset`.
  void reloadPage(std::optional<Vec> offset = {});
  int getCurType() const { return type_; }
  CCNoticeLayer* noticeLayer() const { return notices_; }
  std::pair<u32, u32> period() const { return period_; }  // of the page's activity

  void waitforload(float);
  void waitforCostActivityLoad(float);
  void waitLoadCropsRewardStatus(float);
  void waitSpendingRecord(float);
  void listenActivityClose(float);

 private:
  static void getActivity();
  bool contentHasCome();
  void readContent();
  void getContent();
  void addGenericPage(int tag, bool withList);
  void addForeignPage(const char* frameName, const char* listName, int tag);
  void clearActivityDialog();

  int type_ = 0;
  PageContent content_;
  std::pair<u32, u32> period_;
  CCNoticeLayer* notices_;
  activityListScroll* column_;
  Weak<ScrollView> rewardList_;
  std::optional<Vec> savedOffset_;
};

}  // namespace activity
