#include "pvp/competition/manager.h"

#include <bit>

#include "protocol/account.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/countdown.h"
#include "ui/kit/replay.h"

namespace pvp {
namespace {

constexpr int kFirstLeaf = 32, kLastLeaf = 63, kMostRounds = 9;
constexpr i64 kDay = 24 * 3600, kHeatSeconds = 600, kRobbingSeconds = 120, kCheeringSeconds = 300;

[[maybe_unused]] const bool kCounted = CompetitionStanding::countRounds.fill([] {
  if (competition().scheduleTime != 0) competition().calRoundAndCountdown();
});

}  // namespace

CompetitionMgr* CompetitionMgr::getInstance() {
  static ForPlayer<CompetitionMgr> manager;
  return &manager;
}

void CompetitionMgr::init(const Protocol::Packet_S2C_CompetitionStatus& status) {
  isLocal = status.isLocal;
  if (status.stage > kSignUp) return;
  if (status.openTime != openTime) forgetLast();
  stage = status.stage;
  scheduleTime = status.scheduleTime;
  openTime = status.openTime;
  closeTime = status.closeTime;
  signedUp = signedUp || status.signedUp;
  reportHost = status.reportHost;
  hasStatus = true;
  playerType = getPlayerType();
  calRoundAndCountdown();
}

// What was said of the competition before this one.
void CompetitionMgr::forgetLast() {
  signedUp = configIsWhole = false;
  configText.clear();
  cheerRecords.clear();
}

void CompetitionMgr::calRoundAndCountdown() {
  round = 1;
  roundCount = hasLongMatches(stage) ? 5 : 3;
  countdown = phaseCountdown = cheerCountdown = 0;
  dayFlag = false;
  phase = kBeforeStage;

  const i64 time = now(Clock::KeepAlive);
  if (scheduleTime == 0 || time == 0) return;
  if (stage == kSignUp) return countSignUp(time);
  if (time < scheduleTime) {
    countdown = scheduleTime - time;
  } else if (stage != kOver) {
    countRounds(time - scheduleTime);
  }
}

void CompetitionMgr::countSignUp(i64 time) {
  if (time < scheduleTime) {
    const i64 closesAt = std::min<i64>(openTime + kDay, scheduleTime);
    dayFlag = time < closesAt;
    countdown = (dayFlag ? closesAt : scheduleTime) - time;
    return;
  }
  const i64 sinceStart = time - scheduleTime;
  round = std::min<i64>(sinceStart / kHeatSeconds + 1, kMostRounds);
  countdown = kHeatSeconds - sinceStart % kHeatSeconds;
}

void CompetitionMgr::countRounds(i64 sinceStart) {
  const i64 length = roundSeconds(), cheersFrom = length - 2 * kCheeringSeconds;
  if (isKnockout() && sinceStart > roundCount * length) return;
  const i64 inRound = sinceStart % length;
  round = std::min<i64>(sinceStart / length + 1, kMostRounds);
  countdown = length - inRound;

  const i64 ends[] = {kRobbingSeconds, cheersFrom, cheersFrom + kCheeringSeconds, length};
  const i64* end = std::upper_bound(std::begin(ends), std::end(ends), inRound);
  phase = Phase(kRobbing + (end - ends));
  phaseCountdown = *end - inRound;
  if (isKnockout()) cheerCountdown = phase == kFighting ? countdown : cheersFrom + kCheeringSeconds - inRound;
}

CompetitionType CompetitionMgr::getPlayerType(int level) const {
  if (level == 0) level = player::cityLevel();
  if (level < 81 || level > 999) return kNoZone;
  return level <= 180 ? kLowZone : level <= 250 ? kMiddleZone : kHighZone;
}

bool CompetitionMgr::isSelf(u64 playerId, const std::string& server) const {
  return playerId == player::myId() && server == GlobelValue::localServerId.serverName;
}

void CompetitionMgr::startBattle(i64 reportId) const {
  BattleHelper::getInstance()->startPersonalBattle(reportId, isLocal == 1 ? "" : reportHost);
}

const CompetitionMgr::Entrant* CompetitionMgr::getPlayer(u32 position) const {
  const auto found = players_.find(position);
  return found == players_.end() ? nullptr : &found->second;
}

const CompetitionMgr::Entrant* CompetitionMgr::getPlayerInTree(int node) const {
  if (node < 1 || node > kLastLeaf) return nullptr;
  const int playedInStage = std::bit_width(unsigned(node));
  return node >= kFirstLeaf || playedInStage > stage ? calWinner(node) : nullptr;
}

const CompetitionMgr::Entrant* CompetitionMgr::calWinner(int node) const {
  if (node >= kFirstLeaf) return getPlayer(node - kFirstLeaf + 1);
  return compareWinner(calWinner(2 * node), calWinner(2 * node + 1));
}

const CompetitionMgr::Entrant* CompetitionMgr::compareWinner(const Entrant* a, const Entrant* b) {
  if (!a || !b) return a ? a : b;
  if (a->outStage == 0 && b->outStage == 0) return nullptr;
  return b->outStage <= a->outStage ? b : a;
}

}  // namespace pvp
