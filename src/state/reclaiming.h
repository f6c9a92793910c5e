#pragma once

#include "config/xml_data.h"
#include "platform/types.h"

// Buying back the daily uses that the player has missed. The request is Packet_C2S_IncomeFind.
namespace reclaiming {

// The kinds whose uses other screens show, or that follow the player.
enum Kind { kLevy = 1, kHarvest = 2, kWorkshop = 3, kTalks = 4, kJars = 5, kSmelting = 13, kPatrol = 14 };
enum Form : u32 { kForSilver = 1, kForGold = 2 };  // silver brings half of them

// The number that a kind's text is written with, and what this player gets for gold; 0 where the text stands as it is.
std::pair<int, int> usesOf(int kind);

// What the missed uses of a day cost in silver.
inline i64 priceOf(XmlRecord kind, int cityLevel) {
  const i64 price = kind.integer("coin");
  if (kind.integer("coinMultiLv") != 1) return price;
  return std::min(price * cityLevel, kind.integer64("coinLimit"));
}

// The server has sold them: they count at once, and are offered no more. Says what he has got.
std::string bringBack(int kind, bool half);

}  // namespace reclaiming
