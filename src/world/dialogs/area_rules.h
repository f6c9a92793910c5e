#pragma once

#include "config/xml_data.h"
#include "platform/types.h"

// The rules behind a world area's panel.
namespace world {

inline constexpr int kBeginnersArea = 6, kCountryChoiceArea = 7;

// A figure of the server's, cut to a whole number that is safe to reckon with.
i64 whole(double value);

bool mayMoveInto(XmlRecord area, int holderCountry, bool doorOpen);
i64 yieldOf(XmlRecord resourceArea, u32 level);

bool isInGuild();
int guildPosition();  // 0 is the leader, 1 his deputy
bool leadsGuild();    // as either of the two
bool isOwnGuild(u32 guildId);

}  // namespace world
