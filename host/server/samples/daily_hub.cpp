// How the timed features stand today, and what can be reclaimed of yesterday.

#include "host/server/samples/daily_hub.h"
#include "campaign/ancient_city/run.h"
#include "config/lookups/city_lookups.h"
#include "host/server/samples/pvp_cup.h"
#include "host/server/samples/seasons.h"
#include "protocol/assistant.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/city.h"
#include "protocol/requests/cross_server.h"
#include "protocol/tasks.h"

static std::map<int, void (*)(Reply&, int uses)>& reclaimable() {
  static std::map<int, void (*)(Reply&, int uses)> byKind;
  return byKind;
}

Reclaimed::Reclaimed(int kind, void (*giveBack)(Reply&, int uses)) { reclaimable()[kind] = giveBack; }

constexpr int kFreeBossAttacks = 5, kEliteRuns = 6;  // three on each elite map

SAMPLE(Packet_C2S_RequestDailyinfo) {
  Packet_S2C_DailyinfoReturn today;
  tellCup(reply, today);
  today.bossState = 1;
  const auto& [explorations, bossAttacks, eliteRuns] = reply.kept<TriesToday>();
  today.bossCount = kFreeBossAttacks + bossAttacks;
  today.ancientCityCount = campaign::ancient::freeRuns(reply.lord.character.vipLevel) + explorations;
  today.superCampaignCounts = {u32(std::max(kEliteRuns + eliteRuns, 0)), kEliteRuns};
  reply(today);
}

const Reclaimed kHarvests{reclaiming::kHarvest,
                          [](Reply& reply, int uses) { reply.lord.character.harvestLeft = uses; }};

// Reclaiming is open.
VETERAN { lord.character.incomeFindValue = 1; }

SAMPLE(Packet_C2S_IncomeFind) {
  constexpr u32 kNothing = 0;
  const bool forSilver = request.form == reclaiming::kForSilver;
  const i64 silver = reclaiming::priceOf(CityLookups::getFindTypeData().byIdent(request.kind), reply.lord.cityLevel());
  reply.pay(forSilver ? kSilver : kGold, forSilver ? silver : 10, Packet_S2C_IncomeFind::kId, kNothing, request.form);
  reply.lord.character.incomeFindValue |= 1u << request.kind % 32;
  // The storehouse has the city's level.
  const auto [written, uses] =
      reclaiming::usesOf(request.kind, {reply.lord.character.vipLevel, reply.lord.cityLevel()});
  if (const auto kind = reclaimable().find(request.kind); kind != reclaimable().end())
    kind->second(reply, reclaiming::inFormOf(uses, forSilver));
  reply(request, request.kind, request.form);
}
