#include "campaign/group_fight/teams.h"

#include "protocol/account.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "ui/kit/notices.h"

namespace campaign {

const Protocol::NpcMutiBattleTeamInfo* findTeam(i32 id) {
  for (const auto& team : GlobelValue::teamInfoList) {
    if (id != 0 && i32(team.teamId) == id) return &team;
  }
  return nullptr;
}

bool isOwnServer(const std::string& serverId) { return serverId == std::string(GlobelValue::localServerId.serverId); }

std::string withServer(const std::string& serverId, const std::string& name) {
  const auto server = GlobelValue::gameServerNames.find(serverId);
  const bool named = server != GlobelValue::gameServerNames.end() && !server->second.empty();
  return named && !isOwnServer(serverId) ? "[" + server->second + "]" + name : name;
}

std::string headCount(XmlRecord army, size_t players) {
  return std::to_string(players) + "/" + std::to_string(army.child("Legion").integer("maxPlayer"));
}

void refuseInHall(const char* key) { toast(key, kToastRed, kHallToastPlace); }

bool teamIsOut() { return OpenRequests::shared().isOut({Protocol::Packet_S2C_NpcMutiBattlePlayerInfo::kId}); }

}  // namespace campaign
