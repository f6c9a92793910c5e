#include "protocol/cross_server_corps.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(3719, cross_Server_Corps_Player_State, s_crossServerCorpsPlayerState)
KEEP(3720, cross_Server_Corps_Info, s_crossServerCorpsInfo)
KEEP(3721, cross_Server_Corps_Diss, s_crossServerCorpsDiss)
KEEP(3722, cross_Server_Corps_Record, s_crossServerCorpsRecord)
KEEP(3723, cross_Server_Corps_Player_Info, s_crossServerCorpsPlayerInfo)
KEEP(3724, cross_Server_Corps_Player_Leave, s_crossServerCorpsPlayerLeave)
KEEP(3726, cross_Server_Corps_Match_Info, s_crossServerCorpsMatchInfo)
KEEP(3728, cross_Server_Corps_Battle_Title, s_crossServerCorpsBattleTitle)
KEEP(3730, cross_Server_Corps_Battle_Challenger, s_crossServerCorpsBattleChallenger)
KEEP(3731, cross_Server_Corps_Battle_Result, s_crossServerCorpsBattleResult)
KEEP(3732, cross_Server_Corps_Battle_Rank, s_crossServerCorpsBattleRank)
KEEP(3733, cross_Server_Corps_Cd_Info, s_crossServerCorpsCdInfo)
KEEP(3734, cross_Server_Corps_Battle_Down_Time, s_crossServerCorpsBattleDownTime)
KEEP(3735, cross_Server_Corps_Battle_Reward, s_crossServerCorpsBattleReward)
KEEP(3736, cross_Server_Corps_Other, s_crossServerCorpsOther)

// Pages pile up until a screen empties their list, which it does before it asks again.

ON(3718, cross_Server_All_Corps_Info, Packet_S2C_CrossServerAllCorpsInfo) {
  GlobelValue::s_crossServerAllCorpsInfo.push_back(std::move(m));
}

ON(3727, cross_Server_Corps_Match_List, Packet_S2C_CrossServerCorpsMatchList) {
  GlobelValue::s_crossServerCorpsMatchList.push_back(std::move(m));
}

ON(3729, cross_Server_Corps_Battle_Player_Info, Packet_S2C_CrossServerCorpsBattlePlayerInfo) {
  GlobelValue::s_crossServerCorpsBattlePlayerInfo.push_back(std::move(m));
}

ON(3725, cross_Server_All_Corps_Player_Info, Packet_S2C_CrossServerAllCorpsPlayerInfo) {
  constexpr i32 kLastPage = -1;
  auto& pages = GlobelValue::s_crossServerAllCorpsPlayerInfo;
  if (pages.empty() || pages.back().marker != kLastPage) pages.push_back(std::move(m));
}

}  // namespace Handlers
