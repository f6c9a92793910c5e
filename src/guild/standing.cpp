#include "guild/standing.h"

#include "config/lookups/type_lookups.h"
#include "config/lookups/world_lookups.h"
#include "config/texts.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/own_player.h"

namespace guild {

bool isOwner() { return ownGuild() && isMe(ownGuild()->cropOwnerName); }
bool showsFreeTexts() { return !GlobelValue::s_isSpecialVersion; }

CropsInfo* recordOf(u32 guildId) { return findOwned(GuildStore::cropsInfos, guildId); }
CropsInfo* ownGuild() { return player::hasGuild() ? recordOf(player::guildId()) : nullptr; }

std::string nameOf(u32 guildId) {
  const CropsIdName* listed = findOwned(GuildStore::cropsIdNamesMap, guildId);
  return listed ? listed->name : "";
}

std::string positionName(int position) { return TypeLookups::getPositionTypeXml(position).text("name"); }
Colour positionColour(int position) { return colourOf(TypeLookups::getPositionTypeXml(position).text("color")); }

std::string whereabouts(u32 worldId, u32 areaIndex, const char* unitKey) {
  return WorldLookups::getWorldName(worldId) + std::to_string(areaIndex) + gameText(unitKey);
}

}  // namespace guild
