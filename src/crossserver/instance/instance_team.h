#pragma once

#include "engine/sprite.h"
#include "protocol/cross_instance.h"

// What the windows of the cross-server instance share.
namespace crossserver::instance {

inline constexpr int kMatching = Protocol::Packet_S2C_CrossInstanceMatching::kId,
                     kTeamTold = Protocol::Packet_S2C_CrossInstancePlayerInfo::kId,
                     kStateTold = Protocol::Packet_S2C_CrossInstanceInfo::kId,
                     kEnterRefused = Protocol::Packet_S2C_CrossInstanceEnterError::kId,
                     kEnemiesTold = Protocol::Packet_S2C_CrossInstanceLookup::kId,
                     kOwnBattle = Protocol::Packet_S2C_CrossInstanceBattleResult::kId,
                     kBattleNotice = Protocol::Packet_S2C_CrossInstanceBattleResultNotice::kId,
                     kAttackBought = Protocol::Packet_S2C_CrossInstanceBuyTimes::kId;
inline constexpr int kStages = 6, kSeats = 3;
inline constexpr int kCloseTag = 1;
inline constexpr const char* kSectionTitles[] = {"dialog.ancientBattle.text27", "dialog.ancientBattle.text28",
                                                 "dialog.ancientBattle.text29"};  // personal, team, special rewards

Protocol::Packet_S2C_CrossInstancePlayerInfo& team();
int teamProgress();  // cleared stages, 0 to 6
bool isOwn(u64 playerId, std::string_view serverId);
int vipFactor(int vip);  // of all rewards but items

// The disc with a member's number.
Sprite* createTagSprite(Node* parent, bool own, int number, Vec at);

}  // namespace crossserver::instance
