#pragma once

#include "ui/entries/entries.h"

// The "go there" buttons of task lists, which name a place by a number.

// What both kinds of shortcut need while files or an answer are on their way. They outlive the list that was tapped.
class Shortcut : public Node {
 public:
  void millprisonCallback();

  void enterTavernDialog(bool ok, int code);
  void homeresCheck(bool ok, int code);
  void resWKGTCheck(bool ok, int code);
  void sendAncientCityMsg(bool ok, int code);

  void ancientCityCallBack(float);
  void waitLoadTeamNumRes(float);
  void waitIsReconnect(float);
};

// For the daily activeness list and the season pass. It belongs to no scene and lives for good.
class MyFunctionOpen : public Shortcut {
 public:
  static inline MyFunctionOpen* m_func = nullptr;
  static MyFunctionOpen* sharedFunctionOpen();

  void OpenFunction(int id);  // most ids between 1 and 93; others do nothing

  void loadHaveDailyActivity();
  void enterDailyMissionIcon(bool ok, int code);
  void travelCallback(bool ok, int code);
  void travelEnter(float);

 private:
  MyFunctionOpen();
};

// For the tasks of the first seven days, which have numbers of their own. The caller makes one for each tap and adds
// it to the running scene.
class CGotoGamePanleTask : public Shortcut {
 public:
  void GotoGamePanleByTaskId(Node* from, int type);  // `from` is the window that was tapped

  void loadTavernRes();
  void menuHomeCallback();
  void loadAncientCityRes();
  void enterWorldBoss();
  void enterArena();

  void worldBossBattleResource(bool ok, int code);
  void enterArenaDialog(bool ok, int code);
  void waitEnterArenaChangeDialog(float);
};
