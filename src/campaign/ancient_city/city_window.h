#pragma once

#include "campaign/ancient_city/parts.h"
#include "ui/kit/with_files.h"

namespace campaign::ancient {

// The ancient cities: their list, and the walk through one of them by hand. It lives for one run at the most.
class CCAncientCityDialog : public ModalLayer {
 public:
  static constexpr int kNoCity = -1;

  explicit CCAncientCityDialog(int cityId);
  ~CCAncientCityDialog() override;

  void setCurAncientCityId(int cityId) { cityId_ = onEntryPage_ ? cityId : cityId_; }  // a run keeps its city
  int getCurAncientCityId() const { return cityId_; }
  void claimFirstPassReward(int cityId);
  void sendAncientCityEnterMsg();  // its answer puts a fresh window in this one's place
  void sendAncientCityMoveMsg();
  void sendAncientCityGetRewardMsg(u8 doubled);
  void menuCloseCallback(Object* sender = nullptr) override { closeButtonCallback(); }

  void waitAncientCityEnter(float);
  void waitFirstPassReward(float);
  void waitBuyAncientCityTimesMsg(float);
  void waitAncientCityQuitSceneMsg(float);
  void enterAncientCityScene(float);
  void ancientCityMove(float);
  void waitAncientCityDetour(float);
  void waitAncientCityAttack(float);
  void waitAncientCityLoseReward(float);
  void waitAncientCityLookUpGuide(float);
  void waitAncientCityFindReward(float);
  void waitAncientCityGetReward(float);
  void waitBattleFailClose(float);
  void waitInspireMsg(float);

 private:
  using Action = void (CCAncientCityDialog::*)();

  // ---- The entry page: city_window.cpp.
  void createEnterLayer();
  void updateLeftTimes();
  void beginExploreCallback();
  void autoExploreCallback();
  void yijianExploreCallback();
  void addTimesCallBack();
  void closeButtonCallback();
  bool isPassed() const;
  void openPage(const char* door);

  TapCallback whenIdle(Action action);
  void hold();
  void release();
  void request(const Packet& packet, u32 answer, TimerId poll);
  bool checkGold(i64 price) const;
  void charge(CostQuestion kind, std::function<i64()> price, Question box, std::function<void()> pay);
  void leaveSence();

  // ---- What a run asks of the server: walk.cpp.
  void sendEnterAncientCitySceneMsg(int floor);
  void sendAncientCityDetourMsg();
  void sendAncientCityChallengeMsg(bool accept);
  void awaitEncounter();
  void awaitFight();
  void meet(const char* greeting);
  void skipCallback();
  void attackCallback();
  void randerCallback();
  void escapeCallback();
  void fornicationCallback();
  void closeAncientCitySence();
  void continueChallenge();
  void inspireButtonCallBack();
  void challengeCallback() { sendAncientCityChallengeMsg(true); }
  void refuseCallback() { sendAncientCityChallengeMsg(false); }
  void closeSecretShopCallback() { sendAncientCityMoveMsg(); }
  void continueMoveCallback() { sendEnterAncientCitySceneMsg(currentFloor() + 1); }
  void getRewardAndLeaveCallback();
  void repairSecretRoomCallback();
  void getEndReward() { openPage("CCAncientCityRewardDialog"); }
  void menuEqCallback();
  void menuGeneralCallback();

  // ---- What it shows: walk_screens.cpp.
  struct Show;
  void runOnceAnimation(const Show& show, Node* parent, std::function<void()> then);
  void revealTroop();
  void revealSecretRoom();
  void revealChest();
  void createAncientCityTitle(Vec at);
  void createAncientCityExtNotice();
  void createAncientCityButton(Menu* menu, float x, const char* caption, const char* sign, Action action);
  void createAncientCityLayer(bool fresh);
  void createInspirePanel();
  void createChallengerLayer();
  void createSecretShopLayer();
  void createRewardLayer(const Bag& rewards, bool animate);
  void chestLayer();
  void openRewardCallback();
  void openRewardEnd();
  bool flyToBag(int rewardType, bool last);
  void changeReward1();
  void openRewardEndEnterSelectLayer();
  void selectLayer(bool mayGoOn);
  void secretRoomLayer();

  int cityId_;
  int cityOfRun_ = kNoCity;  // he may choose another one before a late answer
  bool busy_ = false;        // an answer is out or an animation plays: the buttons rest
  bool onEntryPage_ = true;
  int attacksAgain_ = 0;
  std::array<int, 2> inspiration_{};
  Bag bag_;

  Sheets sheets_;
  Sprite* overlay_;
  Node* stage_;  // holds all that goes with the current screen
  Weak<Node> rewardPanel_, animation_, chest_;
  Weak<Label> startCaption_, runsLabel_, purchasesLabel_;
  std::array<Weak<TextNode>, 2> inspirationLabels_;
};

}  // namespace campaign::ancient
