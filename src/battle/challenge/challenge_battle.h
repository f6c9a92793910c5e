#pragma once

#include "battle/report/challenge_report.h"
#include "battle/report/downloads.h"
#include "engine/sprite.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/with_files.h"

class CCNoticeLayer;
class MenuItem;
class TextNode;

namespace battle {

class CCItemReportArea;

// Single combat of two generals, blow by blow, over whatever scene runs. It plays the report that
// GlobelValue::reportId names. By name it takes {"notice", "noticeColour", "closeNotification", "backImagePath"}.
class CChallengeBattleSence : public Layer, public OnComfirm {
 public:
  static inline CChallengeBattleSence* challengeBattleLayer = nullptr;  // the open one

  static CChallengeBattleSence* openChallengeBattleLayer();
  // `notice` shows at the end; `closeNotification` is posted when the player closes the layer.
  static CChallengeBattleSence* openChallengeBattleLayer(std::string notice, std::string closeNotification,
                                                         std::string noticeColour, std::string backImagePath);
  static void closeChallengeBattleLayer();

  CChallengeBattleSence();
  ~CChallengeBattleSence() override;
  void setBackImagePath(std::string path);
  void setNoticeResultStr(std::string text, std::string colour);

  // ---- The steps, in their order.
  void resCheck(bool ok, int code);
  void waitBattle(float);
  void battleBegin(float);
  void runEnd();
  void runRound();
  void runHurt(float);
  void attackEnd();
  void hurtEnd();
  void floatHealth(Node* number);
  Animation* getBattleAnimation(int number);  // null outside 1 to 9

  void menuCloseCallback(Object* sender);
  void resualCallback(Object* sender);
  void replayCallback(Object* sender);
  void sendCallback(Object* sender);
  void onComfirm() override { menuCloseCallback(nullptr); }  // there is no report to play
  bool onTouchBegan(const Touch&) override { return true; }

  enum HitSide { kRightIsHit = 1, kLeftIsHit = 2 };

  std::string closeNotification;
  TextNode* roundLabel = nullptr;
  Sprite *leftIcon = nullptr, *rightIcon = nullptr;
  Sprite *leftBar = nullptr, *rightBar = nullptr;
  TextNode *leftHealthLabel = nullptr, *rightHealthLabel = nullptr;
  Sprite *leftFighter = nullptr, *rightFighter = nullptr;
  std::string backImagePath;
  CCNoticeLayer* noticeLayer;
  std::string resultNotice, resultNoticeColour;
  bool isResReady = false;
  std::array<Ref<Animation>, 10> animations;  // by number
  CCItemReportArea* reportArea = nullptr;
  Sprite* endEffect = nullptr;
  int arrivals = 0;    // fighters that still walk in
  int roundIndex = 0;  // of the next blow
  int hitSide = 0;
  i64 leftHealth = 0, rightHealth = 0;  // below 0 after a blow that was larger than needed

 private:
  void close();
  void showBackground();
  void addContestant(bool left);
  Sprite* walkIn(bool left);
  void standIdle();
  const BattleAction& landNextBlow();
  void showHealth();
  void showHarm(bool left, u32 harm);
  void landSkippedBlows();
  void endBattle();

  ReportDownload download_{ReportKind::Challenge};
  std::unique_ptr<ChallengeBattle> report_;
  Sheets sheets_;
  Sprite* background_ = nullptr;
  int blowsLanded_ = 0;
};

}  // namespace battle
