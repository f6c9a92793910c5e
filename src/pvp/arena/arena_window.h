#pragma once

#include "pvp/arena/arena.h"
#include "ui/kit/with_files.h"

namespace pvp {

class ArenaOpponents;

// The ladder of duels: the player's rank and fighter, and three opponents above him.
class CCAthleticsDialog : public ModalLayer {
 public:
  CCAthleticsDialog();

  void enterFirstRequest();
  void setFightGeneralId(int generalId);
  void showHistoryExpandBtn(bool visible, bool mark);
  void doChallenge(int slot);  // from 0
  void RefreshInfo(float = 0);
  void tickTime(float = 0);

  void menuCloseCallback(Object* sender = nullptr) override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { removeTips(); }
  void onTouchCancelled(const Touch&) override { removeTips(); }

 private:
  static constexpr int kChallengesADay = 5;

  void waitResponse(float);
  void loadCards(size_t from);
  void showLoaded();
  void loadRes();
  void addRankBlock();
  Node* addFighterBlock();  // gives the panel of his figures
  void addChallengeBlock();
  void addBottomBar();
  void checkRes(bool ok, int);
  void refreshMyRankInfo();
  void showChallengesLeft();
  void showBonusHint(Vec at);
  void removeTips();

  void openPage(const char* name, int z = arena::kPageZ);
  void openRules() { openPage("CCAthleticsInstructionDialog"); }
  void openRanks() { openPage("CCAthleticsRankDialog"); }
  void openAchievements();
  void openPicker();
  void openHistory();
  void openFormation();
  void openStrategy();
  void openBlessing();
  void openExchange();
  void askToSave();
  void changeOpponents();

  // ---- The steps of a challenge, in their order.
  void checkFighter();
  void checkChallengesLeft();
  void buyChallenge(i64 price);
  void checkCoolDown();
  void startChallenge();
  void showFight();

  Sheets sheets_;
  bool built_ = false, refreshedAt4_ = false, blessingTold_ = false;
  int fightGeneralId_ = -1;
  Protocol::AthleticsPlayerInfo target_;
  std::vector<arena::Card> cards_;  // of the opponents, as far as they have come
  ArenaOpponents* opponents_ = nullptr;
  Label *pointsGain_ = nullptr, *strength_ = nullptr, *left_ = nullptr, *coolDown_ = nullptr;
  TextNode* rank_ = nullptr;
  Sprite *fighterPanel_ = nullptr, *historyTab_ = nullptr, *historyMark_ = nullptr;
  MenuItem* historyButton_ = nullptr;
  Weak<Node> card_, hint_, blessingGlow_;
};

}  // namespace pvp
