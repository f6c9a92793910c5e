// The furnace for iron, and the melting of the tower's souls.

#include "host/server/sample.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/towers.h"
#include "protocol/smelting.h"
#include "protocol/trials_tower.h"

namespace {

struct Furnace : Packet_S2C_LoadSmeltInfo {
  Furnace() {
    runsLeft = 3;
    buyCost = 20;
    progress = 70;
    quality = 60;
    amounts = {12, 2};
  }
};

struct Souls {
  u64 points = 4200;
  u32 meltable = 25;
};

}  // namespace

SAMPLE(Packet_C2S_LoadSmeltInfo) { reply(3618, Packet_S2C_LoadSmeltInfo(reply.kept<Furnace>())); }
SAMPLE(Packet_C2S_SmeltSelectCrit) { reply(3619, reply.kept<Furnace>().critSelected ^= 1); }
SAMPLE(Packet_C2S_SmeltSelectGold) { reply(3620, reply.kept<Furnace>().goldSelected ^= 1); }

SAMPLE(Packet_C2S_DoSmelt) {
  Furnace& furnace = reply.kept<Furnace>();
  furnace.runsLeft -= furnace.runsLeft > 0;
  furnace.amounts[furnace.goldSelected] += 1 + furnace.critSelected;
  reply(3621, u8{1}, furnace.runsLeft, ++furnace.progress, ++furnace.quality, list16(furnace.amounts));
}

SAMPLE(Packet_C2S_SmeltBuy_Times) {
  Furnace& furnace = reply.kept<Furnace>();
  reply.lord.pay(2, furnace.buyCost);
  reply(3622, furnace.runsLeft += 5, u32{furnace.buyCost += 10});
}

SAMPLE(Packet_C2S_SellSmelt) {
  const bool gold = request.what != 0;
  const u32 gained = std::exchange(reply.kept<Furnace>().amounts[gold], 0) * (gold ? 130'000 : 40'000);
  reply.lord.gain(1, gained);
  reply(3623, request.what, gained);
}

SAMPLE(Packet_C2S_LoadTowerMeltInfo) { reply(2635, reply.kept<Souls>().points, reply.kept<Souls>().meltable); }

SAMPLE(Packet_C2S_MeltSoul) {
  Souls& souls = reply.kept<Souls>();
  const u32 gained = request.pieces * 10 * (1 + request.mode);
  souls.meltable -= std::min(souls.meltable, request.pieces);
  souls.points += gained;
  reply(2636, gained);
}
