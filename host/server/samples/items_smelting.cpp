// The furnace for iron, and the melting of the tower's souls.

#include "host/server/samples/items_smelting.h"

#include "host/server/samples/buildings.h"
#include "host/server/samples/campaign_tower.h"
#include "host/server/samples/daily_hub.h"
#include "host/server/samples/talents.h"
#include "items/smelting/metal_prices.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/player.h"

namespace {

constexpr u32 kBonusBuilding = 29;

}  // namespace

VETERAN {
  lord.kept<Furnace>().progress = 70;
  lord.kept<Furnace>().amounts = {12, 2};
  lord.kept<Remnants>().left = 25;
}

SAMPLE(Packet_C2S_LoadSmeltInfo) { reply(Packet_S2C_LoadSmeltInfo(reply.kept<Furnace>())); }
SAMPLE(Packet_C2S_SmeltSelectCrit) {
  reply.answer<Packet_S2C_SmeltSelectCrit>(reply.kept<Furnace>().critSelected ^= 1);
}
SAMPLE(Packet_C2S_SmeltSelectGold) {
  reply.answer<Packet_S2C_SmeltSelectGold>(reply.kept<Furnace>().goldSelected ^= 1);
}

SAMPLE(Packet_C2S_DoSmelt) {
  Furnace& furnace = reply.kept<Furnace>();
  furnace.runsLeft -= furnace.runsLeft > 0;
  furnace.amounts[furnace.goldSelected] += 1 + furnace.critSelected;
  reply(request, u8{1}, furnace.runsLeft, ++furnace.progress, ++furnace.quality, list16(furnace.amounts));
}

SAMPLE(Packet_C2S_SmeltBuy_Times) {
  Furnace& furnace = reply.kept<Furnace>();
  reply.pay(2, furnace.buyCost);
  reply(request, furnace.runsLeft += 5, u32{furnace.buyCost += 10});
}

SAMPLE(Packet_C2S_SellSmelt) {
  const bool gold = request.what != 0;
  Furnace& furnace = reply.kept<Furnace>();
  const items::MetalMarket market{.furnaceLevel = reply.lord.levels[player::kWorkshop],
                                  .bonusLevel = std::max(levelOf(reply.lord, kBonusBuilding), 1),
                                  .talentFactor = 1 + pointsIn(reply.lord, Talent::Smelting) * 0.01f};
  const u32 gained =
      items::metalOffer(gold ? items::kGoldQuality : furnace.quality, std::exchange(furnace.amounts[gold], 0), market);
  reply.lord.gain(1, gained);
  reply(request, request.what, gained);
}

const Reclaimed kRunsBack{reclaiming::kSmelting, [](Reply& reply, int uses) { reply.kept<Furnace>().runsLeft = uses; }};

SAMPLE(Packet_C2S_LoadTowerMeltInfo) {
  reply(request, u64{reply.lord.character.generalSoul}, reply.kept<Remnants>().left);
}

SAMPLE(Packet_C2S_MeltSoul) {
  u32& left = reply.kept<Remnants>().left;
  const u32 gained = request.pieces * 10 * (1 + request.mode);
  left -= std::min(left, request.pieces);
  reply.lord.character.generalSoul += gained;
  reply(request, gained);
}
