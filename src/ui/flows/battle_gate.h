#pragma once

#include "protocol/battle.h"
#include "ui/kit/asking.h"
#include "ui/kit/pieces.h"

// What stands between a tap on "attack" and its request. A step lets the attack pass, refuses it, or asks the player
// and goes on with the next step after his OK. Before he is asked anything it is known that none of the others refuses,
// so that he pays for no wait when he can't fight anyway.
//
//   gate::pass(this, {gate::wait(), gate::season(), gate::orders(), gate::soldiers({.draftZ = 150})}, [this] {
//     gate::askBattle(this, Packet_C2S_RequestBattle_PVP::of(name_), &Area::waitBattle, {.off = attack_});
//   });
//
//   void Area::waitBattle(float) {
//     if (gate::takeBattle(this) != gate::kFought) return;
//     gate::raiseBattleFailedGuide();
//     playReport(Replay::announced());
//   }
namespace gate {

using Next = std::function<void()>;
struct Step {
  std::function<bool()> allows{};  // tells the player if not
  std::function<void(Node* owner, const Next& next)> ask{};
};

// Boxes and waits die with `owner`, so the steps and `send` may use it freely.
void pass(Node* owner, std::vector<Step> steps, Next send);

// Offers to buy the wait after the last fight off. `costAt`: of the toast when that is paid without asking.
Step wait(Vec costAt = kScreenCentre);
i64 waitPrice();  // 0 if he needn't wait
// Refuses in the season without battles.
Step season(const char* colour = "0x00ff00", Vec at = kScreenCentre);

// Offers one more military order. Bought after a question, the attack waits for the answer; else it goes on at once.
// One that doesn't suffice is never bought unasked.
struct Orders {
  int needed = 1;
  Vec costAt = kScreenCentre;
  bool tick = true;   // without it the question always comes
  bool waits = true;  // false where no running wait holds him up
  Next lacking{};     // called first, when there are too few
  Next bought{};      // called when the purchase is confirmed, in place of going on
};
Step orders(Orders how = {});

// Warns a lord of level 16 and more who has no soldiers in reserve. Cancel leads to the draft.
struct Soldiers {
  const char* text = "lk.attack.error4";
  int draftZ = 50;  // 0: cancel only closes the box
  Next lacking{};
};
Step soldiers(Soldiers how = {});

// Warns when a general of the formation wears nothing. Cancel leads to the equipment.
struct Equipment {
  int z = 150;
  bool plainCaptions = false;  // OK and cancel, in place of the two that say what follows
  Next lacking{};
};
Step equipment(Equipment how = {});

// A test of the caller's own, which tells the player itself when it says no.
Step check(std::function<bool()> passes);

// ---- The server's answer.

inline constexpr u32 kFought = Protocol::Packet_S2C_BattleRes::kId, kRefused = Protocol::Packet_S2C_BattleFaield::kId;

void askBattle(Node* self, const Protocol::Packet& request, TimerId poll, AskOpt options = {});
// The first line of that poll: 0 = not yet. A refusal has been told; after a fight the next one has to wait a moment.
u32 takeBattle(Node* self);
void tellRefusal();
// Lets the coming replay offer a young lord advice if he has lost.
void raiseBattleFailedGuide();

}  // namespace gate
