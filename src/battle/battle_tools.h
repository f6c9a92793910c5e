#pragma once

#include "engine/menu.h"
#include "engine/sprite.h"

namespace battle {

// What the personal, group and challenge battles share.

inline constexpr char kBattleMusic[] = "Sound/zhandou.mp3";

// Plays it for as long as it lives. Then what played before is back, unless the scene below has music of its own.
class BattleMusic {
 public:
  BattleMusic();
  BattleMusic(const BattleMusic&) = delete;
  ~BattleMusic();

 private:
  std::string former_;
};

// Pops the replay scene that holds this node, unless that is already asked for.
void leaveReplay(Node* inScene);

// ---- The wait for a report. On both screens the back key leaves the scene.

inline constexpr int kReportWaitTag = 1988325;

void showReportWait(Node* scene);
void closeReportWait(Node* scene);
void showReportFailure(Node* scene, TapCallback exit);

// ---- A troop is nine figures, tagged 0 to 8, that thin out as it loses soldiers.

inline constexpr int kFiguresOfATroop = 9;
using SoldierSteps = std::array<i64, kFiguresOfATroop>;  // figure k needs more soldiers than step k

SoldierSteps soldierSteps(i64 maxSoldiers);
// Returns how many figures are left.
int showSoldierFigures(Node* troop, i64 soldiers, const SoldierSteps& steps);

// ---- Animations.

// The frames 1 to `count` of a name, by default "name_01.png". Missing ones are skipped.
Animation* frameAnimation(const std::string& name, int count, const char* format = "%s_%02d.png");
// Plays it once. Without frames it takes the time all the same.
Action playOver(float seconds, Animation* animation);

// A number that pops up, rises and is gone.
struct RisingNumber {
  std::string text;
  Colour colour;
  Vec from, to;
  float shrinkSeconds = 0.2f, riseSeconds = 0.3f;
  float size = 30;
  Callback<Node*> whenOver{};  // has to remove it; by default it removes itself
};
Node* showRisingNumber(Node* parent, const RisingNumber& number, int z = 0);

// ---- The step from one record of a report to the next.
//
//   RecordGate gate_{this, [this] { ++index_; show(index_); }};
//   sprite->runAction(act::sequence({playOver(0.2f, hit), gate_.ifCurrent([this] { if (--pending_ == 0) gate_.pass();
//   })})); if (pending_ == 0) gate_.pass();   // a record that started nothing
class RecordGate {
 public:
  RecordGate(Node* owner, std::function<void()> showNext) : owner_(owner), showNext_(std::move(showNext)) {}

  // The last step of an animation. It does nothing once its record has passed or the run was cancelled.
  Action ifCurrent(std::function<void()> then);
  // The record is over. Called while a record is being shown, the next one follows when that returns, so any number
  // of records may pass at once; a very long row of them is spread over frames.
  void pass();
  // For a replay or a skip: nothing of the run so far moves on.
  void cancel();

 private:
  Node* owner_;
  std::function<void()> showNext_;
  u64 record_ = 0;
  bool showing_ = false, due_ = false;
};

}  // namespace battle
