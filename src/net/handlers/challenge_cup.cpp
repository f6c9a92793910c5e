#include "protocol/challenge_cup.h"

#include "net/handlers/rows.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "state/containers.h"
#include "state/cups.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "state/player.h"

namespace Handlers {

namespace {

enum Phase : u8 { kNewCup = 0, kFirstBets = 3, kSecondBets = 4, kThirdBets = 5, kCupOver = 255 };

constexpr u8 kNoPlace = 255;
constexpr int kBattleLine = 6, kDuelLine = 8;  // the kinds of chat elements that open a report

// The calendar and standing that the window shows, if it shows that cup; else null.
Packet_S2C_EnterChallengeCup* shownOf(u8 cupType) {
  auto& info = GlobelValue::challengeCupInfo;
  return info.cupType == cupType ? &info : nullptr;
}

void setJoined(u8 cupType, bool joined) {
  if (auto* info = shownOf(cupType)) info->joinedFlag = joined;
}

void clearPlayers(const Cup& cup) {
  clearOwned(cup.players);
  cup.places.clear();
}

// The place stays known, without a holder.
void vacate(const Cup& cup, i32 place) { delete std::exchange(cup.players[place], nullptr); }

void startCup(const Cup& cup) {
  cup.roundsFought = 0;
  for (auto* round : cup.rounds) round->clear();
  cup.final.level = 0;
  clearPlayers(cup);
  if (auto* info = shownOf(cup.type)) {
    info->joinedFlag = info->rewardFlag = info->chippedFlag = 0;
    info->chipName.clear();
  }
  if (cup.type == Cup::kChallenge) GlobelValue::isRemided = false;
  cup.running = true;
  cup.knockedOut = false;
}

void setPlaceWait(const Cup& cup, i32 place, u32 seconds) {
  cup.placeWaits[place] = seconds;
  cup.placeWaitStamps[place] = static_cast<i32>(clocks::arrival());
}

bool hasLost(const Cup& cup) {
  const auto lost = [](const ChallengeBattleInfo& fight) { return isMe(fight.loserName); };
  return (cup.final.level == cup.rounds.size() && lost(cup.final)) ||
         std::any_of(cup.rounds.begin(), cup.rounds.end(),
                     [&](const auto* round) { return std::any_of(round->begin(), round->end(), lost); });
}

// A round that was asked for twice comes twice. Several winners may have no name.
bool isKnown(const Cup& cup, const ChallengeBattleInfo& fight) {
  if (fight.level == cup.rounds.size()) return cup.final.level == fight.level;
  const auto key = [](const ChallengeBattleInfo& f) { return std::tie(f.winnerPos, f.winnerName, f.loserPos); };
  return fight.level < cup.rounds.size() &&
         findIf(*cup.rounds[fight.level], [&](const ChallengeBattleInfo& known) { return key(known) == key(fight); });
}

void recordOwnFight(const Cup& cup, const ChallengeBattleInfo& fight) {
  if (!fight.loserName.empty() && shownOf(cup.type)) {
    GlobelValue::hasKingReport = true;
    GlobelValue::kingreportId = fight.reportId;
    GlobelValue::kingReportType = fight.level;
    logDebug("PLayer Has Report %s BEAT %s", player::name().c_str(), fight.loserName.c_str());
  }
  CCDataUitls::addSelfBattleReport(4, cup.type == Cup::kKing ? kBattleLine : kDuelLine,
                                   CCDataUitls::convertReportIdToStr(fight.reportId), fight.winnerName,
                                   fight.loserName);
}

void removeLoser(const Cup& cup, const ChallengeBattleInfo& fight) {
  if (cup.places.empty()) return;
  if (cup.type == Cup::kChallenge) return vacate(cup, fight.loserPos);
  if (auto place = cup.places.extract(fight.loserName)) vacate(cup, place.mapped());
}

void enterInBracket(const Cup& cup, const ChallengeBattleInfo& fight) {
  if (fight.level > cup.rounds.size()) return;
  if (fight.level == cup.rounds.size()) {
    cup.final = fight;
  } else {
    cup.rounds[fight.level]->push_back(fight);
  }
  constexpr const char* kRoundNames[] = {"CUP_BATTLE_32", "CUP_BATTLE_16", "CUP_BATTLE_8",
                                         "CUP_BATTLE_4",  "CUP_BATTLE_2",  "CUP_BATTLE_1"};
  logDebug("%s %s BEAT %s", kRoundNames[fight.level], fight.winnerName.c_str(), fight.loserName.c_str());
}

}  // namespace

KEEP_THEN(enter_challenge_cup, challengeCupInfo) {
  const auto cup = Cup::of(m.cupType);
  if (!cup) return;
  cup->chips.clear();
  clearPlayers(*cup);
  cup->knockedOut = hasLost(*cup);  // the last cup may have ended while the link was down
  for (ChipChallengeInfo chip : m.chips) {
    // Stages that have not begun show the bets of the running one.
    if (m.phase == kFirstBets) chip.amongFour = chip.amongEight;
    if (m.phase == kFirstBets || m.phase == kSecondBets) chip.amongTwo = chip.amongFour;
    cup->chips[chip.name] = chip;
  }
}

ON(challenge_cup_result, Packet_S2C_ChallengeCupResult) {
  if (auto* info = shownOf(m.cupType)) {
    info->phase = m.phase;
    info->untilNextCup = m.untilNextCup;
    info->untilNextPhase = m.untilNextPhase;
    info->applyTime = m.applyTime;
    info->seconds3 = m.seconds3;
  }
  const auto cup = Cup::of(m.cupType);
  if (cup && m.phase == kNewCup) startCup(*cup);
  if (cup && m.phase == kCupOver) cup->running = false;
}

ON(get_challengecup_reward, Packet_S2C_GetChallengeCupReward) {
  if (const auto cup = Cup::of(m.cupType)) cup->reward = m;
  if (auto* info = shownOf(m.cupType)) info->rewardFlag = 1;
}

EMPTY(2512, close_challenge_cup)

// The top-64 places

KEEP_THEN(join_challenge_cup, challengeJoin) {
  if (m.result != 0) return;
  if (const auto cup = Cup::of(m.cupType)) cup->top64.myPos = m.pos;
  setJoined(m.cupType, true);
}

ON(request_top64, Packet_S2C_RequestTop64) {
  logDebug("My Pos %d", m.myPos);
  const auto cup = Cup::of(m.cupType);
  if (!cup) return;
  cup->top64 = m;
  const int places = static_cast<int>(m.entries.size());
  if (cup->type == Cup::kChallenge) {
    for (int i = 0; i < places; ++i) logDebug("GlobelValue::challengeTop64.[%d]=%d", i, m.entries[i].cdSeconds);
  }
  cup->placeWaits.clear();
  cup->placeWaitStamps.clear();
  for (int i = 0; i < places; ++i) setPlaceWait(*cup, i, m.entries[i].cdSeconds);
  cup->top64.entries.clear();
}

ON(dare_challenger, Packet_S2C_DareChallenger) {
  const auto cup = Cup::of(m.cupType);
  if (!cup) return;
  cup->dare = m;
  cup->dareWait = m.dareSeconds;
  cup->dareStamp = static_cast<i32>(clocks::arrival());
  if (m.lost == 1 && m.result == 1) {
    setJoined(m.cupType, false);
    cup->top64.myPos = kNoPlace;
    cup->daredPlace = i8(kNoPlace);
  } else if (m.lost == 0 && m.result == 0) {
    setJoined(m.cupType, true);
    cup->top64.myPos = cup->daredPlace;
  }
}

ON_QUIET(update_challenger_cdtime, Packet_S2C_UpdateChallengerCdTime) {
  if (const auto cup = Cup::of(m.cupType)) setPlaceWait(*cup, m.pos, m.cdSeconds);
}

ON(challenge_count, Packet_S2C_ChallengeCount) {
  if (const auto cup = Cup::of(m.cupType)) cup->top64.count = m.count;
}

FLAG(Packet_S2C_ChallengeNameBegin::kId, challenge_name_begin)
FLAG(Packet_S2C_ChallengeNameEnd::kId, challenge_name_end)

ON_QUIET(challenge_name, Packet_S2C_ChallengeName) {
  const auto cup = Cup::of(m.cupType);
  if (!cup) return;
  for (const ChallengerInfo& holder : m.players) {
    replaceOwned(cup->players, holder.pos, holder);
    cup->places[holder.name] = holder.pos;
    logDebug(cup->type == Cup::kKing ? "King Challenger Pos %d,King Challenger Name %s"
                                     : "Challenger Pos %d,Challenger Name %s",
             holder.pos, holder.name.c_str());
  }
}

// The bracket

EMPTY(Packet_S2C_CupBattleInfoBegin::kId, cup_battle_info_begin)

ON_QUIET(cup_battle_info, Packet_S2C_CupBattleInfo) {
  const auto cup = Cup::of(m.cupType);
  if (!cup) return;
  for (const ChallengeBattleInfo& fight : m.battles) {
    if (isKnown(*cup, fight)) continue;
    if (fight.level < 8 * sizeof cup->roundsFought) cup->roundsFought |= 1 << fight.level;
    const bool lost = isMe(fight.loserName);
    if (lost) cup->knockedOut = true;
    // The first series after the window opens is history, not news.
    if (!GlobelValue::isFirstInKingReport && (lost || isMe(fight.winnerName))) recordOwnFight(*cup, fight);
    removeLoser(*cup, fight);
    enterInBracket(*cup, fight);
  }
}

HANDLER(Packet_S2C_CupBattleInfoEnd::kId, cup_battle_info_end) {
  GlobelValue::isFirstInKingReport = false;
  raiseFlag(cmd);
}

// Bets

KEEP_THEN(chip_money, chipMoney) {
  if (m.result == 0) {
    GlobelValue::challengeCupInfo.chippedFlag = 1;
  } else {
    GlobelValue::challengeCupInfo.chipName.clear();
  }
}

ON_QUIET(chip_in_stat, Packet_S2C_ChipInStat) {
  GlobelValue::challengeCupInfo.rewardFlag = m.stat != 0;
  if (m.stat == 0) return;
  GlobelValue::challengeChipStat = GlobelValue::challengeCupInfo.phase;
  raiseFlag(cmd);
}

ON_QUIET(chip_in_count, Packet_S2C_ChipInCount) {
  const auto cup = Cup::of(m.cupType);
  if (!cup) return;
  ChipChallengeInfo& chip = cup->chips[m.challName];
  chip.name = m.challName;
  switch (m.stage) {
    case kFirstBets: chip.amongEight = m.chipCount; [[fallthrough]];
    case kSecondBets: chip.amongFour = m.chipCount; [[fallthrough]];
    case kThirdBets: chip.amongTwo = m.chipCount;
  }
  logDebug("chipInfo.challName=%s,cType=%d,chipCount=%d", m.challName.c_str(), m.stage, m.chipCount);
}

KEEP(auto_chip_money_state, g_autoChipMoneyState)

}  // namespace Handlers
