#include "protocol/cross_server_corps.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"
#include "state/open_requests.h"

namespace Handlers {

KEEP(cross_Server_Corps_Player_State, s_crossServerCorpsPlayerState)
KEEP(cross_Server_Corps_Info, s_crossServerCorpsInfo)
KEEP(cross_Server_Corps_Diss, s_crossServerCorpsDiss)
KEEP(cross_Server_Corps_Record, s_crossServerCorpsRecord)
KEEP(cross_Server_Corps_Player_Info, s_crossServerCorpsPlayerInfo)
KEEP(cross_Server_Corps_Player_Leave, s_crossServerCorpsPlayerLeave)
KEEP(cross_Server_Corps_Match_Info, s_crossServerCorpsMatchInfo)
KEEP(cross_Server_Corps_Battle_Title, s_crossServerCorpsBattleTitle)
KEEP(cross_Server_Corps_Battle_Challenger, s_crossServerCorpsBattleChallenger)
KEEP(cross_Server_Corps_Battle_Result, s_crossServerCorpsBattleResult)
KEEP(cross_Server_Corps_Battle_Rank, s_crossServerCorpsBattleRank)
// In place of the answer to whoever has been too quick.
KEEP_THEN(cross_Server_Corps_Cd_Info, s_crossServerCorpsCdInfo) { OpenRequests::shared().freeButtons(); }
KEEP(cross_Server_Corps_Battle_Down_Time, s_crossServerCorpsBattleDownTime)
KEEP(cross_Server_Corps_Battle_Reward, s_crossServerCorpsBattleReward)
KEEP(cross_Server_Corps_Other, s_crossServerCorpsOther)

// Pages pile up until a screen empties their list, which it does before it asks again.

ON(cross_Server_All_Corps_Info, Packet_S2C_CrossServerAllCorpsInfo) {
  GlobelValue::s_crossServerAllCorpsInfo.push_back(std::move(m));
}

ON(cross_Server_Corps_Match_List, Packet_S2C_CrossServerCorpsMatchList) {
  GlobelValue::s_crossServerCorpsMatchList.push_back(std::move(m));
}

ON(cross_Server_Corps_Battle_Player_Info, Packet_S2C_CrossServerCorpsBattlePlayerInfo) {
  GlobelValue::s_crossServerCorpsBattlePlayerInfo.push_back(std::move(m));
}

ON(cross_Server_All_Corps_Player_Info, Packet_S2C_CrossServerAllCorpsPlayerInfo) {
  constexpr i32 kLastPage = -1;
  auto& pages = GlobelValue::s_crossServerAllCorpsPlayerInfo;
  if (pages.empty() || pages.back().marker != kLastPage) pages.push_back(std::move(m));
}

}  // namespace Handlers
