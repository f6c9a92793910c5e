#pragma once

#include "activity/list/page_content.h"
#include "activity/looked_up.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace activity {

class allActivityDialog;

// The rewards of an activity's page, a row each, with the buttons that claim them.
class activityContentScroll : public CCScrollViewFix {
 public:
  activityContentScroll(int type, PageContent content, allActivityDialog* dialog);

  void rewardListener(float);
  void removeLastLayer(float);
  void waitGetConsumeReward(float);
  void waitGetConsumeOrderReward(float);
  void waitGetSmeltReward(float);
  void waitGetCropsRewards(float);
  void waitGetCropsRewardsPos(float);
  void showHaixianRewardInfo(float);
  void waitDunWuRewardInfo(float);
  void waitAllGeneralInfo(float);
  void getDunWuReward(float);
  void waitPassMapsInfo(float);
  void getPassMapReward(float);

  void onLeave() override;

 private:
  enum class Claim { None, Ahead, Locked, Ready, Taken };
  static constexpr Size kRow{496, 65};
  static constexpr Vec kButtonAt{432, kRow.height / 2};
  static constexpr size_t kMostIcons = 5;

  // ---- What all lists are made of, in reward_list.cpp.
  void init();
  void fitToRows();
  Node* addRow(int lines = 1);
  static void addTitle(Node* row, const std::string& title);
  // `value` is what the claim names. Null where the state has no button.
  MenuItem* addClaim(Node* row, Claim state, i64 value);
  static Vec iconPlace(size_t index);
  static void createRewardSpr(const RewardRow& reward, Node* row, Vec at);
  static void addIcons(Node* row, const std::vector<RewardRow>& rewards);
  void buttonCallback(Object* sender);
  void claim(MenuItem* item, const Protocol::Packet& request, u32 answer, TimerId poll);
  void markClaimed();
  void toastOnPage(const std::string& text);
  void discountView();

  // ---- tier_lists.cpp
  std::string titleOf(int threshold) const;
  std::vector<RewardRow> rewardsAt(i64 threshold) const;
  void toastRewardsAt(i64 threshold);
  void addTier(int threshold, Claim state, i64 value);
  void targetView();
  void addTargetAhead(int threshold);
  void loginDayView();
  void rankView();
  void spendingView();
  void ordersView();
  void smeltingView();
  void guildView();

  // ---- exchange_list.cpp
  void haixianExchangeView();
  void addBundle(int index);
  bool touchedInView(Vec screenPoint) const;
  void haixianRequiresInfoCallback(Object* sender);
  void haixianGiftInfoCallback(Object* sender);
  void askToExchange(int number);
  void exchange(int number);

  // ---- epiphany_list.cpp
  void loadEpiphany();
  void dunwuView();

  // ---- stage_list.cpp
  void loadStages();
  void PassMapsView();

  int activityType;
  PageContent content_;
  allActivityDialog* ownerDialog;  // its parent
  Node* contentLayer;              // the rows hang from its origin
  float contentHeight = 0;
  int rowCount_ = 0;
  Weak<MenuItem> claimedButton;

  int guildTierKey = 0;
  MyTouchEventMenu* touchMenu = nullptr;
  Weak<Node> giftPanel;
  std::map<int, std::vector<RewardRow>> epiphanyRewards;  // by general
};

}  // namespace activity
