#pragma once

#include "config/xml_data.h"
#include "platform/types.h"

// Buying back the daily uses that the player has missed. The request is Packet_C2S_IncomeFind.
namespace reclaiming {

// Some of the kinds.
enum Kind {
  kLevy = 1,
  kHarvest,
  kWorkshop,
  kTalks,
  kJars,
  kVoyages,
  kBeauties,
  kAncientCity,
  kCityDefence,
  kPlots,
  kElite = 12,
  kSmelting,
  kPatrol,
};
enum Form : u32 { kForSilver = 1, kForGold = 2 };  // silver brings half of them

// On what the number of uses rests.
struct Standing {
  int vip, storehouse;
  int season = 0;
};

// The number that a kind's text is written with, and what a lord gets for gold; 0 where the text stands as it is.
std::pair<int, int> usesOf(int kind, const Standing& lord);
std::pair<int, int> usesOf(int kind);  // this player
constexpr int inFormOf(int full, bool half) { return half ? (full + 1) / 2 : full; }

// What the missed uses of a day cost in silver.
inline i64 priceOf(XmlRecord kind, int cityLevel) {
  const i64 price = kind.integer("coin");
  if (kind.integer("coinMultiLv") != 1) return price;
  return std::min(price * cityLevel, kind.integer64("coinLimit"));
}

// The server has sold them: they count at once, and are offered no more. Says what he has got.
std::string bringBack(int kind, bool half);

}  // namespace reclaiming
