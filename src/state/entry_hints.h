#pragma once

// What the HUD must know of three features while their windows are closed. Each feature's class inherits its base.

#include "protocol/competition.h"
#include "state/activity_hooks.h"
#include "state/for_player.h"

// Of CompetitionMgr, which keeps it current.
struct CompetitionStanding {
  static bool isOpen();
  static bool canCheer();  // the player has not cheered in this round of the knockout stages

  static inline constinit Hook<> countRounds;  // the clock goes on while the window is closed

  static inline ForPlayer<bool> hasStatus;
  static inline ForPlayer<u8> isLocal;  // 1: on the player's own server
  static inline ForPlayer<i32> stage, round{1};
  static inline ForPlayer<u32> closeTime;  // server time
  static inline ForPlayer<std::vector<Protocol::CheerRecord>> cheerRecords;
};

// Of CDrawSevenRewardDialog.
struct SevenDayTasks {
  static constexpr int kRewardTaken = -1;

  static int getSevenDayTaskProgressValueByIdent(int ident);  // 0 for a task that the server has not listed
  static bool hasFinishedTask();                              // a task or a count of tasks has been reached
};

// Of PatFaceDialog, the picture notices.
struct PictureNoticeStatics {
  static bool checkShowStatus();  // neither shown in this run nor ticked away for today

  static inline ForPlayer<bool> thisLoginHasShow;
};
