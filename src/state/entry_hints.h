#pragma once

// What the HUD must know of three features while their windows are closed. Each feature's class inherits its base.

#include "protocol/competition.h"

// Of CompetitionMgr, which keeps it current.
struct CompetitionStanding {
  static bool isOpen();
  static bool canCheer();  // the player has not cheered in this round of the knockout stages

  static inline bool hasStatus = false;
  static inline u8 isLocal = 0;  // 1: on the player's own server
  static inline i32 stage = 0, round = 1;
  static inline u32 closeTime = 0;  // server time
  static inline std::vector<Protocol::CheerRecord> cheerRecords;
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

  static inline bool thisLoginHasShow = false;
};
