// The tournament, in which an opponent is always at hand and the veteran always wins.

#include "citywar/tournament/rewards.h"
#include "config/lookups/state_lookups.h"
#include "config/xml_config.h"
#include "host/server/sample.h"
#include "host/server/samples/own_server.h"
#include "protocol/requests/tournament.h"
#include "protocol/tournament.h"

namespace {

constexpr const char* kRivals[] = {"虎牢飞将", "江东小霸王", "常山赵子", "白衣渡江",
                                   "西凉铁骑", "卧龙岗主",   "官渡老兵"};
constexpr char kOtherServerId[] = "s9", kOtherServer[] = "官渡之战";
constexpr i16 kOwnRank = 8;
constexpr u32 kScoreForAWin = 25, kMeritForAWin = 120;

struct Tournament {
  Tournament() {
    standing.rank = kOwnRank;
    standing.rankValue = 1260;
    standing.integral = 640;
    standing.limitCount = 360;
    standing.matchCount0 = 4;
    standing.matchCount1 = 2;
  }

  Packet_S2C_TournamentLoad standing;
  Packet_S2C_TournamentIntegralInfors claimedScores;
  std::vector<TournamentLog> history;
};

u32 powerOfRival(u32 rank) { return 4'200 - 150 * rank; }

TournamentPlayerResult sideOf(u64 id, const std::string& name, bool own, const std::array<u32, 4>& figures) {
  TournamentPlayerResult side{id, name, own ? kOwnServerId : kOtherServerId, own ? kOwnServerName : kOtherServer,
                              figures};
  for (u16 i = 0; i < side.generals.size(); ++i) side.generals[i] = {(own ? 1u : 21u) + i, 0, u16(1 + 2 * i)};
  return side;
}

// Those whom he has sent, in their looks.
std::array<TournamentResultGeneral, 5> generalsOf(Lord& lord, u32 formationId) {
  std::array<TournamentResultGeneral, 5> generals{};
  const Formation_Info* formation = lord.formation(formationId);
  for (size_t i = 0; formation && i < std::min(generals.size(), formation->members.size()); ++i) {
    const auto [position, id] = formation->members[i];
    const SGeneralInfo* general = lord.general(id);
    generals[i] = {id, general ? general->currentSkinId : 0, position};
  }
  return generals;
}

std::vector<TournamentLog>& historyOf(Reply& reply) {
  auto& history = reply.kept<Tournament>().history;
  if (history.empty()) {
    history = {{kOtherServer, kRivals[4], 212, kScoreForAWin, kMeritForAWin, 1, reply.report({.enemy = kRivals[4]}),
                reply.now() - 1500},
               {kOtherServer, kRivals[0], 220, -10, 40, 0, reply.report({.enemy = kRivals[0], .won = false}),
                reply.now() - 90000}};
  }
  return history;
}

void payOut(Reply& reply, XML_NAME table, const char* key, int value) {
  for (XmlRecord reward : config::table(table).children("Rewards").find(key, value).children("Reward"))
    reply.grantOne(reward, Show::Plain);
}

}  // namespace

SAMPLE(Packet_C2S_TournamentLoad) {
  auto& standing = reply.kept<Tournament>().standing;
  standing.endTime = reply.now() + 7200;
  reply.answer<Packet_S2C_TournamentLoad>(standing);
}

SAMPLE(Packet_C2S_TournamentLoadRank) {
  Packet_S2C_TournamentLoadRank page;
  for (u16 i = 0; i < std::size(kRivals); ++i) {
    page.players.push_back({i16(i + 1), 2400u - 150 * i, "", i % 2 ? kOwnServerName : kOtherServer, 9001u + i,
                            kRivals[i], u16(220 - i), u16(1 + i % 3), powerOfRival(i + 1)});
  }
  page.count = page.players.size();
  reply.answer<Packet_S2C_TournamentLoadRankBegin>();
  reply(page);
  reply.answer<Packet_S2C_TournamentLoadRankEnd>(kOwnRank, reply.lord.profile().power);
}

SAMPLE(Packet_C2S_TournamentLoadLog) {
  reply.answer<Packet_S2C_TournamentLoadLog>(Str<60>(reply.reportHost()), list16(historyOf(reply)));
}
SAMPLE(Packet_C2S_TournamentIntegralInfos) {
  reply.answer<Packet_S2C_TournamentIntegralInfors>(reply.kept<Tournament>().claimedScores);
}
SAMPLE(Packet_C2S_TournamentSaveFormation) { reply.answer<Packet_S2C_TournamentSaveFormation>(u16{0}); }

SAMPLE(Packet_C2S_TournamentEnterMatch) {
  const char* rival = kRivals[6];
  const u64 battle = reply.report({.enemy = rival});
  auto& standing = reply.kept<Tournament>().standing;
  const i64 limit = citywar::tournament::meritLimit(standing.integral, reply.lord.cityLevel());
  const u32 merit = std::clamp<i64>(limit - standing.limitCount, 0, kMeritForAWin);
  standing.integral += kScoreForAWin;
  standing.limitCount += merit;
  reply.lord.gain(cost_type::kFeats, merit);
  historyOf(reply).push_back({kOtherServer, rival, 210, kScoreForAWin, i32(merit), 1, battle, reply.now()});
  reply(Packet_S2C_TournamentEnterMatch());
  const Lord::Profile own = reply.lord.profile();
  TournamentPlayerResult ownSide =
      sideOf(reply.lord.character.charId, own.name, true, {own.level, own.power, kOwnRank});
  ownSide.generals = generalsOf(reply.lord, request.formationId);
  reply.answer<Packet_S2C_TournamentBattleResult>(
      u16{0}, ownSide, sideOf(9007, rival, false, {210, powerOfRival(7), 7}), battle, Str<60>(reply.reportHost()));
  reply.answer<Packet_S2C_TournamentMyBattleResultNotify>(kScoreForAWin, merit, ++standing.matchCount0,
                                                          ++standing.matchCount1);
}

SAMPLE(Packet_C2S_TournamentReadyNotift) {
  reply.kept<Tournament>().standing.claimedMatchIdents.push_back(request.matchRewardId);
  payOut(reply, XML_NAME::QxMatchReward, "ident", request.matchRewardId);
  reply(request, request.matchRewardId);
}

SAMPLE(Packet_C2S_TournamentIntegralNotify) {
  reply.kept<Tournament>().claimedScores.integrals.push_back(request.integralLimit);
  payOut(reply, XML_NAME::QxIntegralReward, "integralLimit", request.integralLimit);
  reply(request, request.integralLimit);
}
