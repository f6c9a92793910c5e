#include "state/own_player.h"

#include "protocol/account.h"
#include "state/globel_value.h"

bool isMe(std::string_view name) { return name == GlobelValue::accinfo.roleName; }

bool isMe(std::string_view name, std::string_view serverId) {
  return isMe(name) && serverId == GlobelValue::localServerId.serverId;
}

bool isMeByServerName(std::string_view name, std::string_view serverName) {
  return isMe(name) && serverName == GlobelValue::localServerId.serverName;
}
