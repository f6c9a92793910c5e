#pragma once

// Whether a name in a message is the player's own. Across servers a name alone does not tell: some features give the
// server's id with it, others the server's name.

bool isMe(std::string_view name);
bool isMe(std::string_view name, std::string_view serverId);
bool isMeByServerName(std::string_view name, std::string_view serverName);
