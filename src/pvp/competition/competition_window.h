#pragma once

#include "pvp/competition/screens.h"

namespace pvp {

class CCompetitionPK;
class SignUpCards;

// The competition's main window: the stage that runs, its bracket, and the way to all else.
class CCompetitionDlg : public ModalLayer {
 public:
  CCompetitionDlg();

  void preInit();  // builds the screen, once status and configuration are there
  // These do nothing before that.
  void refresh();
  void extraShow();
  void refreshEnter();
  void initPK(PKType type);

  void enterCallback();
  void pkReq(int node);

  // Of the views in the content area only the latest shows.
  void addShowNode(Node* view);
  void removeShowNode(Node* view);

 private:
  void initUI();
  void init5Btn();
  void initTitle();
  void tick(float = 0);
  void onZone(CompetitionType zone);
  void lightOn(CompetitionType zone);
  void toggleSchedule();
  void openRules() { openInside(this, "CCompetitionRuleLayer"); }
  void openBattles() { openInside(this, "CCompetitionBattleRecordDlg"); }
  void openOwnMatches();
  void openCheers() { openInside(this, "CCompetitionInspireDlg"); }

  ScreenName name_{"CCompetitionDlg", this};
  bool ready_ = false, drawnOpen_ = false;
  int drawnRound_ = 0;
  Node* content_ = nullptr;
  Sprite *titleBar_ = nullptr, *banner_ = nullptr;
  Label* timeLeft_ = nullptr;
  Menu *zones_ = nullptr, *fiveButtons_ = nullptr;
  std::vector<Node*> showStack_;
  int quarter_ = 1;  // of the knockout tree, in that zone
  CompetitionType quartersZone_ = kNoZone;
  Weak<CCompetitionPK> duel_;
  Weak<SignUpCards> signUp_;
  Weak<Node> schedule_, ownMatches_;
};

inline CCompetitionDlg* mainWindow() { return findNamed<CCompetitionDlg>("CCompetitionDlg"); }

}  // namespace pvp
