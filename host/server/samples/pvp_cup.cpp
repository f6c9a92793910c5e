// The challenge cup moves on with every visit in which the lord has acted: sign-up, bets on the last eight,
// semi-finals. It also moves on by itself, once he has looked at it. The king's war has its 64 places filled, so that
// he must dare somebody.

#include "host/server/samples/pvp_cup.h"

#include <bit>

#include "host/server/samples/seasons.h"
#include "protocol/challenge_cup.h"
#include "protocol/country.h"
#include "protocol/requests/account.h"
#include "protocol/requests/challenge_cup.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"

namespace {

constexpr int kBet = 5000;  // in silver
constexpr u8 kKingsWar = 1, kNoPlace = 255, kOwnPlace = 6;
constexpr int kRounds = 6;
constexpr u32 kPhaseSeconds = 1500, kSignUpSeconds = 1200;
enum Phase : u8 { kSignUp = 0, kLastEight = 3, kLastFour = 4, kLastTwo = 5, kOver = 255 };
constexpr const char* kNames[] = {"常山子龙", "江东猛虎", "虎痴仲康", "西凉锦马",
                                  "白衣渡江", "古之恶来", "锦帆甘宁", "老当益壮"};

struct CupStanding {
  u8 phase = kSignUp;
  u32 phaseEndsAt = 0;  // 0 until he has looked at it
  bool joined = false, betIsSettled = false;
  std::string betOn;
  u8 betPlace = 0;
};
struct Cups {
  u8 rank = 3;  // in the last cup, by the rounds that he has won
  bool prizeWaits = false;
  std::array<CupStanding, 2> byMode;
  bool autoBet = false;
};

CupStanding& cupOf(Reply& reply, u8 mode) { return reply.kept<Cups>().byMode[mode == kKingsWar]; }

std::string holderOf(Reply& reply, u8 mode, u8 place) {
  if (place == kOwnPlace * 8 && cupOf(reply, mode).joined) return reply.lord.name;
  return place % 8 == 0 ? kNames[place / 8] : "豪杰" + std::to_string(place);
}

// Of the cup's first message, and of each that follows.
template <class Told>
void tellTimes(Reply& reply, u8 mode, Told& told) {
  const CupStanding& cup = cupOf(reply, mode);
  const u32 left = std::max(cup.phaseEndsAt, reply.now()) - reply.now();
  constexpr u32 kRest = kPhaseSeconds - kSignUpSeconds;
  told.cupType = mode;
  told.phase = cup.phase;
  (cup.phase == kOver ? told.untilNextCup : told.untilNextPhase).seconds = left;
  told.applyTime.seconds = cup.phase == kSignUp && left > kRest ? left - kRest : 0;
}

int decidedIn(u8 phase) { return std::min<int>(phase, kRounds); }

// The lower place always wins.
int winsOf(u8 place) { return place == 0 ? kRounds : std::countr_zero(place); }

void tellBattles(Reply& reply, u8 mode, u32 rounds) {
  constexpr int kPerPage = 16;
  reply.answer<Packet_S2C_CupBattleInfoBegin>();
  for (u8 round = 0; round < kRounds; ++round) {
    if (!(rounds >> round & 1)) continue;
    Packet_S2C_CupBattleInfo page;
    page.cupType = mode;
    for (u8 place = 0; place < 64; place += 2 << round) {
      const u8 loser = place + (1 << round);
      const std::string winner = holderOf(reply, mode, place), beaten = holderOf(reply, mode, loser);
      const u64 report = mode == kKingsWar ? reply.report({.enemy = beaten, .attacker = winner})
                                           : reply.challengeReport({.enemy = beaten, .attacker = winner});
      page.battles.push_back({round, place, u8(place % 3 + 1), winner, loser, 1, beaten, report});
      if (page.battles.size() < kPerPage && place + (2 << round) < 64) continue;
      reply(page);
      page.battles.clear();
    }
  }
  reply.answer<Packet_S2C_CupBattleInfoEnd>();
}

struct Prize {
  u32 silver, gold, merit, prestige;
};

void pay(Reply& reply, u8 kind, u8 rank, const Prize& prize) {
  const std::pair<int, u32> parts[] = {
      {kSilver, prize.silver}, {kGold, prize.gold}, {kMerit, prize.merit}, {kPrestige, prize.prestige}};
  for (const auto& [what, count] : parts) reply.lord.gain(what, count);
  reply.answer<Packet_S2C_GetChallengeCupReward>(u8{0}, u8{0}, kind, rank, prize.silver, prize.gold, prize.merit, 0u,
                                                 prize.prestige);
}

// It doubles with each round that his favourite has won since the last eight.
void payBet(Reply& reply) {
  CupStanding& cup = cupOf(reply, 0);
  if (cup.betOn.empty() || cup.phase < kLastFour || std::exchange(cup.betIsSettled, true)) return;
  const u32 times = 1 << (decidedIn(cup.phase) - kLastEight);
  pay(reply, 0, 0, {5000 * times, 0, 1000 * times, 50 * times});
}

// As the rules page has them.
void payPrize(Reply& reply) {
  constexpr Prize kPrizes[] = {{2000, 0, 500, 40},      {5000, 0, 1000, 80},     {8000, 0, 1500, 120},
                               {12'000, 30, 2500, 200}, {20'000, 60, 4000, 300}, {30'000, 100, 6000, 500},
                               {50'000, 200, 9000, 800}};
  Cups& cups = reply.kept<Cups>();
  if (std::exchange(cups.prizeWaits, false)) pay(reply, 1, cups.rank, kPrizes[cups.rank]);
}

// Told while the game still shows the stage in which his favourite has lost.
void settleLostBet(Reply& reply) {
  CupStanding& cup = cupOf(reply, 0);
  if (cup.betOn.empty() || cup.betIsSettled || winsOf(cup.betPlace) >= decidedIn(cup.phase)) return;
  cup.betIsSettled = true;
  reply.answer<Packet_S2C_ChipInStat>(u8{0}, u8{1});
}

// His automatic cheer goes to the first of the eight, who will win.
void betForHim(Reply& reply) {
  CupStanding& cup = cupOf(reply, 0);
  if (!reply.kept<Cups>().autoBet || cup.phase != kLastEight || !cup.betOn.empty()) return;
  if (reply.lord.pay(kSilver, kBet)) cup.betOn = kNames[cup.betPlace = 0];
}

// A bet that he has not collected is paid when the cup is over, and then his own prize.
void beginNextPhase(Reply& reply, u8 mode) {
  CupStanding& cup = cupOf(reply, mode);
  const auto roundsBefore = [](u8 phase) { return (1 << decidedIn(phase)) - 1; };
  const int known = roundsBefore(cup.phase);
  switch (cup.phase) {
    case kSignUp: cup.phase = kLastEight; break;
    case kLastTwo: cup.phase = kOver; break;
    case kOver: cup = {}; break;
    default: ++cup.phase;
  }
  cup.phaseEndsAt = reply.now() + kPhaseSeconds;
  betForHim(reply);
  settleLostBet(reply);
  Packet_S2C_ChallengeCupResult news;
  tellTimes(reply, mode, news);
  reply(news);
  if (cup.phase != kSignUp) tellBattles(reply, mode, roundsBefore(cup.phase) & ~known);
  if (cup.phase != kOver || mode == kKingsWar) return;
  payBet(reply);
  if (cup.joined) reply.kept<Cups>().rank = winsOf(kOwnPlace * 8);
  reply.kept<Cups>().prizeWaits = cup.joined;
}

}  // namespace

void tellCup(Reply& reply, Packet_S2C_DailyinfoReturn& today) {
  constexpr i32 kNotYet = -1;
  const CupStanding& cup = cupOf(reply, 0);
  const bool isOn = cup.phase != kSignUp && cup.phase != kOver;
  today.cupState = isOn ? cup.phase : kNotYet;
  today.cupSeconds = cup.phaseEndsAt ? std::max(cup.phaseEndsAt, reply.now()) - reply.now() : kPhaseSeconds;
  today.cupEntered = cup.joined;
  today.cupBetPlaced = !cup.betOn.empty();
  today.cupRewardWaits = cup.phase >= kLastFour && today.cupBetPlaced && !cup.betIsSettled;
}

IN_SEASON(kContests) { reply.answer<Packet_S2C_KingCupState>(u8{0}); }

SAMPLE(Packet_C2S_EnterChallengeCup) {
  CupStanding& cup = cupOf(reply, request.mode);
  if (cup.phaseEndsAt == 0) cup.phaseEndsAt = reply.now() + kPhaseSeconds;
  Packet_S2C_EnterChallengeCup state;
  tellTimes(reply, request.mode, state);
  state.joinedFlag = cup.joined;
  state.chippedFlag = !cup.betOn.empty();
  state.rewardFlag = cup.betIsSettled;
  state.chipName = cup.betOn;
  state.championName = kNames[0];
  state.championWins = 3;
  state.ownRank = reply.kept<Cups>().rank;
  for (u32 i = 0; i < 8; ++i) state.chips.push_back({holderOf(reply, request.mode, 8 * i), 20 - 2 * i, 12 - i, 0});
  reply(state);
  reply.answer<Packet_S2C_AutoChipMoneyState>(u32{reply.kept<Cups>().autoBet}, u32{0});
}

SAMPLE(Packet_C2S_RequestTop64) {
  const bool joined = cupOf(reply, request.mode).joined;
  std::vector<ChallengerCoolDown> places(request.mode == kKingsWar ? 64 : 6 + joined);
  reply.answer<Packet_S2C_RequestTop64>(request.mode, joined ? kOwnPlace : kNoPlace, list8(places));
}

SAMPLE(Packet_C2S_JoinChallengeCup) {
  cupOf(reply, request.mode).joined = true;
  reply(request, request.mode, u8{0}, kOwnPlace);
  reply.answer<Packet_S2C_ChallengeCount>(request.mode, u8{kOwnPlace + 1});
}

SAMPLE(Packet_C2S_DareChallenger) {
  const bool won = cupOf(reply, request.mode).joined = request.position != kNoPlace;
  const u64 report = request.mode == kKingsWar ? reply.report({.enemy = "神秘选手", .won = won})
                                               : reply.challengeReport({.enemy = "神秘选手", .won = won});
  reply.answer<Packet_S2C_DareChallenger>(request.mode, u8{0}, u8{!won}, report, u32{60});
}

SAMPLE(Packet_C2S_LoadCupBattle) { tellBattles(reply, request.mode, request.roundMask); }

SAMPLE(Packet_C2S_ChipMoney) {
  reply.pay(kSilver, kBet);
  CupStanding& cup = cupOf(reply, request.mode);
  cup.betPlace = request.position % 64;
  const std::string& name = cup.betOn = holderOf(reply, request.mode, cup.betPlace);
  reply(request, request.mode, u8{0});
  reply.answer<Packet_S2C_ChipInCount>(request.mode, kLastEight, Str<36>(name), u32{21});
}

SAMPLE(Packet_C2S_GetChallengeCupReward) { payBet(reply); }

SAMPLE(Packet_C2S_AUTOCHIPMONEY) {
  bool& autoBet = reply.kept<Cups>().autoBet;
  reply(request, u32{autoBet = !autoBet}, u32{0});
  betForHim(reply);
}

SAMPLE(Packet_C2S_CloseChallenge) {
  CupStanding& cup = cupOf(reply, request.mode);
  const u8 next = cup.betOn.empty() ? kLastEight : kLastFour;
  if (!cup.joined || cup.phase >= next) return;
  cup.phase = next;
  cup.phaseEndsAt = 0;
  betForHim(reply);
  settleLostBet(reply);
}

SAMPLE(Packet_C2S_KeepActive) {
  payPrize(reply);
  for (u8 mode : {u8{0}, kKingsWar}) {
    const u32 end = cupOf(reply, mode).phaseEndsAt;
    if (end != 0 && end <= reply.now()) beginNextPhase(reply, mode);
  }
}

SAMPLE(Packet_C2S_SetMainGeneral) { reply(request, u8{0}, reply.lord.mainGeneral = request.generalId); }
