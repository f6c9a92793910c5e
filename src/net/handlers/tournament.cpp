#include "protocol/tournament.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

bool tournamentPlayerCMP(const TournamentPlayer& a, const TournamentPlayer& b) { return a.rank < b.rank; }
bool tournamentLogCMP(const TournamentLog& a, const TournamentLog& b) { return a.logTime > b.logTime; }

}  // namespace

RANGE(8002, 8033, tournamentInfo) { raiseFlag(cmd); }

KEEP(tournament_load, s_tournamentLoad)
KEEP(tournament_enter_match, s_tournamentEnterMatch)
KEEP(tournament_match_notify, s_tournamentMatchNotify)
KEEP(tournament_battle_result, s_tournamentBattleResult)
KEEP(tournament_update_formation, s_tournamentUpdateFormation)
KEEP(tournament_cancel_match, s_tournamentCancelMatch)
KEEP(tournament_save_formation, s_tournamentSaveFormation)
KEEP(tournament_state_notify, s_tournamentStateNotify)
KEEP(tournament_integral_infors, s_tournamentIntegralInfos)

KEEP_THEN(tournament_my_battle_result_notify, s_tournamentBattleResultNotify) {
  GlobelValue::s_tournamentLoad.matchCount0 = m.matchCount0;
  GlobelValue::s_tournamentLoad.matchCount1 = m.matchCount1;
}

ON(tournament_load_rank_begin, Packet_S2C_TournamentLoadRankBegin) { GlobelValue::s_tournamentLoadRank = {}; }

ON(tournament_load_rank, Packet_S2C_TournamentLoadRank) {
  auto& rank = GlobelValue::s_tournamentLoadRank;
  rank.count += m.count;
  rank.players.insert(rank.players.end(), m.players.begin(), m.players.end());
  std::stable_sort(rank.players.begin(), rank.players.end(), tournamentPlayerCMP);
}

KEEP_THEN(tournament_load_rank_end, s_tournamentLoadRankEnd) { GlobelValue::s_tournamentLoad.rank = m.rank; }

KEEP_THEN(tournament_load_log, s_tournamentLoadLog) {
  std::stable_sort(m.logs.begin(), m.logs.end(), tournamentLogCMP);
}

KEEP_THEN(tournament_ready_notify, s_tournamentReadyNotify) {
  GlobelValue::s_tournamentLoad.claimedMatchIdents.push_back(m.ident);
}

KEEP_THEN(tournament_integral_notify, s_tournamentIntegralNotify) {
  GlobelValue::s_tournamentIntegralInfos.integrals.push_back(m.integral);
}

}  // namespace Handlers
