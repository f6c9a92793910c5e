#pragma once

// A team's members as its windows hand them to each other, and the table in which two of them show them.

#include "protocol/cross_server_corps.h"
#include "teambattle/common.h"

namespace teambattle {

enum Office { kMember, kLeader, kDeputy };

constexpr bool isPlace(int pos) { return pos >= 0 && pos < kTeamSize; }
std::string GetPosDesc(int pos);  // empty outside the formation

Json::Value memberItem(const Protocol::CorpsPlayerInfo& member);
Json::Value memberItem(const Protocol::Packet_S2C_CrossServerCorpsPlayerLeave& leaver);  // no more than who he is
u64 accountOf(const Json::Value& item);
bool sameMember(const Json::Value& a, const Json::Value& b);
const Json::Value& ownItem(const Json::Value& items);  // null if the player is not among them
// Whoever isn't listed has joined. False for a member of another team.
bool replaceMember(Json::Value& items, const Protocol::CorpsPlayerInfo& member);
// False if he isn't listed.
bool removeMember(Json::Value& items, const Protocol::Packet_S2C_CrossServerCorpsPlayerLeave& leaver);

inline constexpr float kMemberRowHeight = 28;
Sprite* addMemberPanel(Node* parent, Vec at);  // with its title and column heads
// `index` is his in the team, `line` the row's on the screen.
Sprite* addMemberRow(Node* parent, const Json::Value& item, int index, int line);

}  // namespace teambattle
