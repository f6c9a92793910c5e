#include "world/dialogs/area_rules.h"

#include "protocol/guild.h"
#include "state/player.h"
#include "state/store/guild.h"

namespace world {
namespace {

constexpr int kNoLevelCap = 100, kLastBeginnerLevel = 10, kOpenToAllFeature = 7;
constexpr int kFoodType = 2, kSilverType = 3, kMemberState = 2;

}  // namespace

i64 whole(double value) { return std::isnan(value) ? 0 : i64(std::clamp(value, -1e15, 1e15)); }

bool mayMoveInto(XmlRecord area, int holderCountry, bool doorOpen) {
  const int level = player::cityLevel(), cap = area.integer("maxLevel");
  const int premise = area.integer("premiseCampaignId");
  const bool ready = (premise == 0 || player::pass(premise)) && player::left(Slot::MoveCity) <= 0;
  const bool admitted = ready && doorOpen && (cap == kNoLevelCap || level <= cap);
  if (admitted && holderCountry == player::country()) return true;
  if (area.ident() == kBeginnersArea && level <= kLastBeginnerLevel) return true;
  if (area.ident() == kCountryChoiceArea) return ready && level <= cap;
  return admitted && area.integer("featureType") == kOpenToAllFeature;
}

i64 yieldOf(XmlRecord resourceArea, u32 level) {
  const int rate = resourceArea.integer("resourceRate"), type = resourceArea.integer("type");
  if (type != kFoodType && type != kSilverType) return rate;
  const double growth = type == kSilverType ? 100 : 30;
  return rate + whole(level * (rate + growth * level) / 2);
}

bool mayInvestGold() { return player::cityLevel() >= 181 && player::vip() >= 8; }

DoublePrice doublePrice(int cityLevel) {
  if (cityLevel <= 60) return {"resource.notice.double2", 15000};
  if (cityLevel <= 80) return {"resource.notice.double1", 20000};
  return {"resource.notice.double", 25000};
}

int fieldPatrolGold(int vip) { return vip >= 3 ? 0 : 10; }
int extensionGold(int cityLevel) { return cityLevel < 220 ? 3 : 6; }

bool isInGuild() { return player::guildState() == kMemberState; }
int guildPosition() { return GuildStore::loadCropsPersonInfo.position; }
bool leadsGuild() { return isInGuild() && guildPosition() <= 1; }
bool isOwnGuild(u32 guildId) { return isInGuild() && guildId == u32(player::guildId()); }

}  // namespace world
