#pragma once

#include "state/competition_goods.h"
#include "state/entry_hints.h"

namespace pvp {

// The zones, by the city's level.
enum CompetitionType { kNoZone = 0, kHighZone = 1, kMiddleZone = 2, kLowZone = 4 };
inline constexpr CompetitionType kZones[] = {kLowZone, kMiddleZone, kHighZone};  // as they stand on screen

// The stages count down.
enum Stage { kOver = 0, kFinal = 1, kSemiFinal = 2, kLast32 = 5, kSignUp = 8 };
// The parts of one round.
enum Phase { kBeforeStage, kRobbing, kPreparing, kCheering, kFighting };

// All that the client knows of the competition.
class CompetitionMgr : public CompetitionStanding, public CompetitionGoods {
 public:
  using Entrant = Protocol::SimplePlayerData;

  static CompetitionMgr* getInstance();

  void init(const Protocol::Packet_S2C_CompetitionStatus& status);
  void calRoundAndCountdown();
  CompetitionType getPlayerType(int level = 0) const;  // 0: the player's own
  bool isSelf(u64 playerId, const std::string& server) const;
  bool isSelf(const auto& player) const { return isSelf(player.playerId, player.server); }
  void startBattle(i64 reportId) const;
  bool isKnockout() const { return stage <= kLast32; }
  // Points, of the own server or across servers: what a cheer costs after the first round, and what right ones bring.
  u32 cheerPrice() const { return isLocal ? 75 : 150; }
  u32 cheerGain(u32 cheers) const { return cheers * (isLocal ? 150 : 300); }
  bool hasLongMatches(int inStage) const { return !isLocal && (inStage == kFinal || inStage == kSemiFinal); }
  i64 roundSeconds() const { return hasLongMatches(stage) ? 1800 : 1200; }

  // ---- The bracket. Node 1 is the final, node n is played between 2n and 2n + 1, and the entrants stand on 32 to 63.
  void init32Player() { players_.clear(); }
  void addSimplePlayer(const Entrant& player) { players_[player.position] = player; }
  bool bracketIsWhole = false;  // what comes next belongs to another one
  const Entrant* getPlayer(u32 position) const;
  const Entrant* getPlayerInTree(int node) const;  // null until its match is over
  static const Entrant* compareWinner(const Entrant* a, const Entrant* b);

  u32 scheduleTime = 0, openTime = 0;
  bool signedUp = false, autoSignUp = false;
  std::string reportHost;
  CompetitionType playerType = kNoZone;  // the zone that is being looked at
  std::array<u32, 3> signupNums{};

  int roundCount = 3;
  Phase phase = kBeforeStage;
  i64 countdown = 0, phaseCountdown = 0, cheerCountdown = 0;
  bool dayFlag = false;  // the sign-up is open

  std::string configText;
  bool configIsWhole = false;
  Protocol::Packet_S2C_CompetitionFightPair fightPair;

  u32 points = 0, integral = 0;  // won on the own server, and across servers
  Protocol::Packet_S2C_CompetitionExchangeInfo exchangeInfo;
  std::vector<Protocol::SuperGeneralItemInfo> superGeneralItems;

 private:
  void forgetLast();
  void countSignUp(i64 now);
  void countRounds(i64 sinceStart);
  const Entrant* calWinner(int node) const;

  std::map<u32, Entrant> players_;  // by position
};

inline CompetitionMgr& competition() { return *CompetitionMgr::getInstance(); }

}  // namespace pvp
