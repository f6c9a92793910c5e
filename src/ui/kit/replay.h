#pragma once

#include "ui/kit/catalogue.h"

// Plays a battle report from the right server.
//
//   playReport({.id = reportId(fight.battleId)});
//   playReport({.id = link.id, .host = link.host, .kind = Replay::Group, .fade = kSceneFade});
//   playReport(Replay::announced());   // the battle that the server has just told of (2263)
struct Replay {
  enum Kind { Personal, Group, GroupNew, Challenge };

  std::string id;
  std::string host{};  // empty: the player's own server
  Kind kind = Personal;
  float fade = 0;
  bool lookup = false;       // a personal report from a list of line-ups...
  std::string lookupId{};    // ... and the line-up that the forum is told of
  bool downloaded = false;   // the caller has already run the download (battle/report/downloads.h)
  Callback<int> onResult{};  // of a personal report, when the player has left it: its result, or -1
  Json::Value p{};           // more for the door, such as the challenge's notice and background

  // The report that GlobelValue::reportId and MyThread::REPORT_SEA_IP name now.
  static Replay announced(Kind kind = Personal);
};

std::string reportId(i64 battle);

// Pushes the replay scene, or opens the challenge over the running one; null if there is no such door. Until that
// dies MyThread::REPORT_SEA_IP is its host; then the former one is back, unless another was set meanwhile.
// The door gets `p` with "downloaded", "lookup" and "lookupId", and `onResult` as what it carries.
Node* playReport(Replay replay);

class BattleHelper {
 public:
  static BattleHelper* getInstance();
  void startPersonalBattle(i64 battleId, std::string host);
};
