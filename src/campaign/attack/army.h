#pragma once

#include "config/xml_data.h"
#include "protocol/campaign.h"
#include "ui/kit/catalogue.h"

// An army of a campaign map, as the windows that attack it read its record.
namespace campaign {

enum BattleKind { kNormalBattle = 0, kSeaBattle = 1, kHardBattle = 4, kEliteBattle = 100 };
enum PassStatus { kLocked = 1, kBeaten = 2, kTarget = 3, kAfterTarget = 4 };

inline constexpr u32 kArmyStateAnswer = Protocol::Packet_S2C_InstanceNpcInfp::kId;

inline int passStatusOf(XmlRecord army) { return army.integer("passStatus"); }
bool isGroupArmy(XmlRecord army);
inline int ordersOf(int battleKind) { return battleKind == kHardBattle ? 3 : 1; }
int instanceOrCurrent(int instanceId);  // 0 stands for the player's current campaign

// The doors of these windows take {"instanceId", "battleKind"} and show GlobelValue::army, which the map sets. An
// opener without a map adds "armyId": then this sets it from the tables, and returns that army's troop.
XmlRecord chooseArmy(const Open& open);

}  // namespace campaign
