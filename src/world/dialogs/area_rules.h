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
bool mayInvestGold();

// ---- What a field of his own costs the player. The doubling's question names its price.
struct DoublePrice {
  const char* question;
  int silver;
};
DoublePrice doublePrice(int cityLevel);
int fieldPatrolGold(int vip);
int extensionGold(int cityLevel);  // of the protection from plunder

bool isInGuild();
int guildPosition();  // 0 is the leader, 1 his deputy
bool leadsGuild();    // as either of the two
bool isOwnGuild(u32 guildId);

}  // namespace world
