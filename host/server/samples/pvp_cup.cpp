// The challenge cup moves on with every visit in which the lord has acted: sign-up, bets on the last eight,
// semi-finals. The king's war has its 64 places filled, so that he must dare somebody.

#include "host/server/samples/seasons.h"
#include "protocol/challenge_cup.h"
#include "protocol/country.h"
#include "protocol/requests/challenge_cup.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"

namespace {

constexpr u8 kKingsWar = 1, kNoPlace = 255, kOwnPlace = 6, kLastEight = 3, kLastFour = 4;
constexpr int kSilver = 1, kMerit = 3, kPrestige = 4;
constexpr const char* kNames[] = {"常山子龙", "江东猛虎", "虎痴仲康", "西凉锦马",
                                  "白衣渡江", "古之恶来", "",         "老当益壮"};

struct CupStanding {
  u8 phase = 0;
  bool joined = false, paid = false;
  std::string betOn;
};
struct Cups {
  std::array<CupStanding, 2> byMode;
  bool autoBet = false;
};

CupStanding& cupOf(Reply& reply, u8 mode) { return reply.kept<Cups>().byMode[mode == kKingsWar]; }

std::string holderOf(Reply& reply, u8 place) {
  if (place == kOwnPlace * 8) return reply.lord.name;
  return place % 8 == 0 ? kNames[place / 8] : "豪杰" + std::to_string(place);
}

}  // namespace

IN_SEASON(kContests) { reply.answer<Packet_S2C_KingCupState>(u8{0}); }

SAMPLE(Packet_C2S_EnterChallengeCup) {
  const CupStanding& cup = cupOf(reply, request.mode);
  Packet_S2C_EnterChallengeCup state;
  state.cupType = request.mode;
  state.phase = cup.phase;
  state.untilNextPhase.seconds = 1500;
  state.applyTime.seconds = cup.phase == 0 ? 1200 : 0;
  state.joinedFlag = cup.joined;
  state.chippedFlag = !cup.betOn.empty();
  state.rewardFlag = cup.paid;
  state.chipName = cup.betOn;
  state.championName = kNames[0];
  state.championWins = 3;
  state.ownRank = 3;
  for (u32 i = 0; i < 8; ++i) state.chips.push_back({holderOf(reply, 8 * i), 20 - 2 * i, 12 - i, 0});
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

// The lower place always wins.
SAMPLE(Packet_C2S_LoadCupBattle) {
  constexpr int kPerPage = 16;
  reply.answer<Packet_S2C_CupBattleInfoBegin>();
  for (u8 round = 0; round < 6; ++round) {
    if (!(request.roundMask >> round & 1)) continue;
    Packet_S2C_CupBattleInfo page;
    page.cupType = request.mode;
    for (u8 place = 0; place < 64; place += 2 << round) {
      const u8 loser = place + (1 << round);
      const std::string winner = holderOf(reply, place), beaten = holderOf(reply, loser);
      const u64 report = request.mode == kKingsWar ? reply.report({.enemy = beaten, .attacker = winner})
                                                   : reply.challengeReport({.enemy = beaten, .attacker = winner});
      page.battles.push_back({round, place, u8(place % 3 + 1), winner, loser, 1, beaten, report});
      if (page.battles.size() < kPerPage && place + (2 << round) < 64) continue;
      reply(page);
      page.battles.clear();
    }
  }
  reply.answer<Packet_S2C_CupBattleInfoEnd>();
}

SAMPLE(Packet_C2S_ChipMoney) {
  reply.pay(kSilver, 5000);
  const std::string& name = cupOf(reply, request.mode).betOn = holderOf(reply, request.position % 64);
  reply(request, request.mode, u8{0});
  reply.answer<Packet_S2C_ChipInCount>(request.mode, kLastEight, Str<36>(name), u32{21});
}

SAMPLE(Packet_C2S_GetChallengeCupReward) {
  constexpr u32 kSilverWon = 10'000, kMeritWon = 2000, kPrestigeWon = 100;
  if (!std::exchange(cupOf(reply, request.mode).paid, true)) {
    reply.lord.gain(kSilver, kSilverWon);
    reply.lord.gain(kMerit, kMeritWon);
    reply.lord.gain(kPrestige, kPrestigeWon);
  }
  reply.answer<Packet_S2C_GetChallengeCupReward>(request.mode, u8{0}, u8{0}, u8{0}, kSilverWon, 0u, kMeritWon, 0u,
                                                 kPrestigeWon);
}

SAMPLE(Packet_C2S_AUTOCHIPMONEY) {
  bool& autoBet = reply.kept<Cups>().autoBet;
  reply(request, u32{autoBet = !autoBet}, u32{0});
}

SAMPLE(Packet_C2S_CloseChallenge) {
  CupStanding& cup = cupOf(reply, request.mode);
  if (cup.joined) cup.phase = cup.betOn.empty() ? kLastEight : kLastFour;
}

SAMPLE(Packet_C2S_SetMainGeneral) { reply(request, u8{0}, reply.lord.mainGeneral = request.generalId); }
