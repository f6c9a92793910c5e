#pragma once

#include "engine/label.h"
#include "engine/menu.h"
#include "engine/sprite.h"
#include "state/for_player.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/hud_controls.h"
#include "ui/kit/kept.h"

class CCNoticeLayer;
class CCOKDialog;
class MyMenuNotPass;

namespace city {

class MainToolsBarBottom;
class MyHeadIcon;

// Gets the answer to the reminder of the challenge cup, and opens the cup.
class ChallengeOkDioalog : public OnOk {
 public:
  void onOk(bool ticked) override;
};

// The HUD, which every map scene lays over its map: portrait, purse, the icons of the features, tool bar and notices.
// Scenes outside the city make it by name: makeWindow("CCGamePublicWidget", {.p = jsonOf({{"inCity", false}})}).
class CCGamePublicWidget : public HudControls, public OnOk, public OnComfirm, public OnCancel {
 public:
  static constexpr int kIconSlots = 100;
  static constexpr int circlingLightTag = 7001, ordersCoolDownTag = 7002, quitBoxTag = 7003;
  // Which box `onOk` and `onCancel` answer.
  enum DialogKind { kQuit = 1, kCityBattle = 4, kWorldWar = 5, kPlunderWarning = 6, kWorldBossWarning = 7 };

  static inline ForPlayer<bool> isShowVip;  // the VIP button glows

  explicit CCGamePublicWidget(bool inCity = true, bool reducedHud = false);

  // ---- The stage, the back key and the answers of boxes.
  void onEnter() override;
  void onEntranceFinished() override;
  void onBackKey() override;
  void onComfirm() override;
  void onOk(bool ticked) override;
  void onCancel() override;

  // ---- Folding.
  void openTopMenu(bool open) override;
  void menuHideTopMenuCallback(Object* = nullptr);
  void openMenu() override;
  void closeMenu() override;

  // ---- The icons.
  static Vec getRandPos(int k);  // of the k-th visible icon
  void rewardListener(float dt);
  void RefreshIcons();
  void showCircling(MenuItem* item);
  void setSpinWinBtnState();
  void updateFindSysNoice();
  bool checkNewActivityStatus();
  void changeActivityNine();
  void updateMenuBar1();             // after the city's level has changed
  void setSevenSpinWinBtnState() {}  // activities call it, but no icon depends on it

  // ---- The top bar and the news.
  void myListener(float);
  bool CheckHasDailyReward();
  void recriutListener(float);
  void recruitTx(float);
  void closeRecuriteNotice(Object* = nullptr) override;

  // ---- Entries that fetch their files first: the tap, the check's callback and the poll of the answer, if any.
  void loadArenaRes(Object* = nullptr);
  void enterArenaDialog(bool ok, int code);
  void loadCropsBattleGiftRes(Object* = nullptr);
  void enterCropsBattleGiftDialog(bool ok, int code);
  void loadTavernRes(Object* = nullptr);
  void enterTavernDialog(bool ok, int code);
  void loadInvestmentRes(Object* = nullptr);
  void getInvestmentConfig(bool ok, int code);
  void enterInvestment(float);
  void menuHaveDailyActivityIcon(Object* = nullptr);
  void enterDailyMissionIcon(bool ok, int code);
  void menuRedEnvelope(Object* = nullptr);
  void enterRedEnvelope(bool ok, int code);
  void loadCrossPlunderRes(Object* = nullptr);
  void enterCrossPlunder(bool ok, int code);
  void loadMultiBattleRes(Object* = nullptr);
  void enterMultiBattle(bool ok, int code);
  void loadCompetitionRes(Object* = nullptr);
  void enterCompetition(bool ok, int code);
  void loadAncientBattleRes(Object* = nullptr);
  void sendAncientBattleMsg(bool ok, int code);
  void ancientBattleCallBack(float);
  void loadAncientCityRes(Object* = nullptr);
  void sendAncientCityMsg(bool ok, int code);
  void ancientCityCallBack(float);
  void loadPlayerBackRes(Object* = nullptr);
  void enterPlayerBackDialog(bool ok, int code);
  void loadRiderRes(Object* = nullptr);
  void riderCallback(bool ok, int code);
  void riderSendCmdCallback(float);
  void loadTravelRes(Object* = nullptr);
  void travelCallback(bool ok, int code);
  void travelEnter(float);
  void menuFBDialogCallback(Object* = nullptr);
  void menuFBResource(bool ok, int code);
  void menuWarFight(Object* = nullptr);
  void worldFightresCheck(bool ok, int code);
  void menuDrawSevenRewardCallback(Object* = nullptr);
  void enterDrwaSevenRewardResource(bool ok, int code);
  void menuHomeCallback(Object* = nullptr);
  void homeresCheck(bool ok, int code);
  void menuPoliticsCallback(Object* = nullptr);
  void politicsRes(float);
  void cityBattleResource(bool ok, int code);
  void cityBattleFightResource(bool ok, int code);
  void waitReEnterCityBattle(float);
  void EnterWorldBossBattle(bool ok, int code);
  void csBattleFightResource(bool ok, int code);
  void menuNineYearResource(bool ok, int code);

  // ---- Entries that open at once.
  void openDialog(Node* layer);  // on the running scene; null is nothing
  void menuActivityTotalCallback(Object* = nullptr);
  void menuFindSysCallback(Object* = nullptr);
  void menuOfflineRewardCallback(Object* = nullptr);
  void menuOnlineRewardCallback(Object* = nullptr);
  void menuOnlineRewardExtCallback(Object* = nullptr);
  void menuLoginRewardCallback(Object* = nullptr);
  void menuSupperFirstPayRewardCallback(Object* = nullptr);
  void menuFirstPayRewardCallback(Object* = nullptr);
  void menuPlunderWarCallback(Object* = nullptr);
  void menuZaguanCallback(Object* = nullptr);
  void menuFightForceCallback(Object* = nullptr);
  void menuPlayerOrdersCallback(Object* = nullptr);
  void sevenLoginCallback(Object* = nullptr);
  void signInCallback(Object* = nullptr);
  void menuOnceRewardCallback(Object* = nullptr);
  void menuGameSimpleCallback(Object* = nullptr);
  void menuPassportCallback(Object* = nullptr);
  void menuEightMatrixCallback(Object* = nullptr);
  void menuTuanZhanCallback(Object* = nullptr);
  void menuCheckInCallback(Object* = nullptr);
  void menuBuildingDialogCallback(Object* = nullptr);
  void menuTestCallback(Object* = nullptr);
  void targetCallBack(Object* = nullptr);
  void enterDailyMission(Object* = nullptr) override;
  void menuMonthCardCallback(Object* = nullptr);
  void enterHandBookDialog(Object* = nullptr);
  void allActivityCallback(Object* = nullptr);
  void spinWinCallback(Object* = nullptr);
  void vipLvlGiftShowCallback(Object* = nullptr);
  void menuChargeCallback(Object* = nullptr);
  void menuCityBattleEnter(Object* = nullptr) {}  // this icon has no action
  void menuCJCallback(Object* = nullptr);
  void menuCamActivityCallback(Object* = nullptr);
  void enterSkillBookCampaign(Object* = nullptr);
  void superCampaginCallback(Object* = nullptr);
  void menuLTCallback(Object* = nullptr);
  void menuGuoWangzhanCallback(Object* = nullptr);
  void menuHaveRedEnvelope(Object* = nullptr);
  void menuNineYearCallback(Object* = nullptr);
  void popResStorageDialog();

  // ---- Requests and claims, each with the poll of its answer.
  void menuFengshangCallback(Object* = nullptr);
  void menuGolbaleRewardCallback(Object* = nullptr);
  void waitGolbaleRewardCallback(float);
  void showGolableRewardInfo(std::string key, int count);
  void showMasterInfo(Object* = nullptr);
  void waitloadMasterInfos(float);
  void vipLvlGiftCallback(Object* = nullptr);
  void waitGetVipLvlGift(float);
  void menuCityBattleReward(Object* = nullptr);
  void waitBattleReward(float);
  void menuKjhdCallback(Object* = nullptr);
  void waitKjhd(float);
  void menuGZCallback(Object* = nullptr);
  void waitAttendResponse(float);
  void waitAttendResponseAgain(float);  // takes 2697; scheduled by `csBattleFightResource`
  void gotoQuestionnare(Object* = nullptr);
  void waitQuestionnare(float);
  void menuWarFightReward(Object* icon);
  void waitWarFightRewardNotice(float);
  void menuCrossPlunderBattleRewardCallback(Object* = nullptr);
  void menuMultiBattleRewardCallback(Object* = nullptr);
  void sendGetDiscountActivityInfoPackage();
  void waitGetDiscountActivityInfoPackage(float);

  // ---- What runs by itself.
  void loadWifeInfos(float);
  void loadWifeInfos1(float);
  void autoPopResStorageDialog(float);
  void loadGuideLayer(float);
  void loadTargetLayer(float);
  void waitCityBattle(float);
  void getRemainTime(float);
  void showOpenBoxReward(float);
  void waitOpenBoxRewardResponse(float);
  void joystickSendCmd(float);
  void waitAutoJoystickCmd(float);

  bool inCity, reducedHud;
  int dialogKind = kQuit;
  int confirmKind = 0;  // the kind of a world war reward, plus 3
  ChallengeOkDioalog challengeOk;
  bool dialDrawPending = false, shakeDrawPending = false;

  MyMenuNotPass *mainMenu{}, *iconMenu{}, *popupMenu{};
  MainToolsBarBottom* toolBar{};
  CCNoticeLayer* noticeLayer{};

  // The top bar.
  MyHeadIcon* headIcon{};
  SpriteItem *campaignItem{}, *fightPowerItem{}, *buildQueueItem{}, *ordersItem{}, *targetItem{}, *vipItem{},
      *chargeItem{}, *collapseIconsItem{}, *expandIconsItem{}, *masterInfoItem{}, *redEnvelopeRainItem{}, *ltItem{};
  Label *campaignNameLabel{}, *fightPowerLabel{};
  BitmapLabel *freeQueueLabel{}, *vipLabel{}, *goldLabel{}, *silverLabel{};
  Sprite *ordersBadge{}, *vipGlow{}, *goldIcon{}, *silverIcon{};
  int currentCampaignId = 0, shownFightPower = -1, freeQueueCount = 0;
  i64 shownGold = 0, shownSilver = 0;

  // The icons, by id, which is the order of their layout, and by name. Those of the activity campaign and of the lucky
  // dial are null until they are first needed.
  std::array<SpriteItem*, kIconSlots> iconSlots{};
  MovingRows iconPlaces;  // by id, counted from 1
  SpriteItem *checkInItem{}, *dailyActivityItem{}, *cjItem{}, *zaguanItem{}, *kjhdItem{}, *cityBattleItem{}, *gzItem{},
      *firstPayItem{}, *camActivityItem{}, *guoWangzhanItem{}, *tuanZhanItem{}, *fengshangItem{}, *offlineRewardItem{},
      *onlineRewardItem{}, *onceRewardItem{}, *plunderWarItem{}, *loginRewardItem{}, *spinWinItem{},
      *cityBattleRewardItem{}, *allActivityItem{}, *superCampaignItem{}, *warFightItem{}, *travelItem{}, *riderItem{},
      *warFightRewardTYItem{}, *warFightRewardLHItem{}, *warFightRewardSLItem{}, *ancientCityItem{},
      *superFirstPayItem{}, *findSysItem{}, *competitionItem{}, *investmentItem{}, *signInItem{}, *sevenLoginItem{},
      *vipGiftItem{}, *vipGiftShowItem{}, *tavernItem{}, *arenaItem{}, *multiBattleItem{}, *multiBattleRewardItem{},
      *crossPlunderItem{}, *crossPlunderRewardItem{}, *cropsBattleGiftItem{}, *skillBookItem{}, *redEnvelopeItem{},
      *ancientBattleItem{}, *globalRewardItem{}, *monthCardItem{}, *onlineRewardExtItem{}, *playerBackItem{},
      *handBookItem{}, *questionnaireItem{}, *drawSevenItem{}, *gameSimpleItem{}, *passportItem{}, *activityTotalItem{},
      *nineYearItem{}, *eightMatrixItem{};
  Sprite *checkInGlow{}, *competitionGlow{};
  BitmapLabel *onlineRewardTimeLabel{}, *onlineRewardExtTimeLabel{}, *cityBattleLabel{}, *crossPlunderLabel{},
      *warFightLabel{};
  int superFirstPayLevelLimit = -1;
  bool nineYearChecked = false;

  // The notice of a recruited general. It stands on the scene, not on the HUD.
  Weak<Sprite> recruitNotice;
  Weak<Label> recruitTextLabel;
  std::string recruitText;
  int recruitTypedCount = 0;

 private:
  void offerCityBattle();
  void warn(DialogKind kind, const char* textKey, const char* okKey = "comfirm", const char* cancelKey = "cancel");
  bool warnOfPlunder();  // false if the player is there already, or wants no warning
  CCOKDialog* answeredAs(DialogKind kind, CCOKDialog* box);
};

}  // namespace city
