#pragma once

#include "protocol/guild.h"
#include "state/player.h"
#include "state/store/guild.h"
#include "ui/kit/text.h"

// What the client knows of the guilds, and of the player's place in his own. Answers free the records: don't keep one.
namespace guild {

using namespace Protocol;

enum State { kNoGuild, kApplied, kMember };
enum Position { kLeader, kViceLeader };

inline bool isMember() { return player::guildState() == kMember; }
inline int ownPosition() { return GuildStore::loadCropsPersonInfo.position; }
inline bool isOfficer() { return isMember() && ownPosition() <= kViceLeader; }
bool isOwner();
bool showsFreeTexts();  // some versions show nothing that guilds write

CropsInfo* recordOf(u32 guildId);  // null until it has been loaded
CropsInfo* ownGuild();
std::string nameOf(u32 guildId);  // empty for one that is not in the list

std::string positionName(int position);
Colour positionColour(int position);
std::string whereabouts(u32 worldId, u32 areaIndex, const char* unitKey);

}  // namespace guild
