#pragma once

#include "config/xml_data.h"
#include "engine/geometry.h"
#include "protocol/npc_teams.h"
#include "ui/flows/battle_gate.h"

// What the hall of a group fight and its panels all ask about teams.
namespace campaign {

inline constexpr Vec kHallToastPlace{400, 100};

// By the low half of its id, which is all that the game keeps of the player's own. Null if it is gone.
const Protocol::NpcMutiBattleTeamInfo* findTeam(i32 id);
bool isOwnServer(const std::string& serverId);
std::string withServer(const std::string& serverId, const std::string& name);  // "[server]name" for a foreigner
std::string headCount(XmlRecord army, size_t players);                         // "2/5"
void refuseInHall(const char* key);
// The answers to a request that puts him into a team, his own or another's: it, or a refusal. The first ends the wait.
inline constexpr AnswerIds kTeamAnswers = {Protocol::Packet_S2C_NpcMutiBattlePlayerInfo::kId, gate::kRefused};
bool teamIsOut();

}  // namespace campaign
