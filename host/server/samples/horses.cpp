// The stable: one horse that still grows, one at its peak, and two to unlock.

#include "protocol/requests/horses.h"

#include "config/horse_stars.h"
#include "config/lookups/horse_lookups.h"
#include "horses/yield.h"
#include "host/server/samples/chat.h"
#include "host/server/samples/guide.h"
#include "platform/log.h"
#include "protocol/horse.h"
#include "protocol/requests/chat.h"

namespace {

constexpr u32 kInspireSeconds = 3600;
constexpr i64 kExpPerForage = 700000;

struct Stable : Packet_S2C_HorseInfo {
  i64 trainedUntil = 0;
  Packet_S2C_HorseInspire inspire;

  Stable() {
    achieve = 3000;
    forage = 30;
    horses = {{1, 2400000}, {11, 2000}};
  }

  HorseInfo* ofLine(u32 blood) {
    for (HorseInfo& horse : horses) {
      if (HorseLookups::getHorseBloodByIdent(horse.ident) == int(blood)) return &horse;
    }
    return nullptr;
  }
};

StarProgress progressOf(const HorseInfo& horse) { return {HorseLookups::getHorseCfgByIdent(horse.ident), horse.exp}; }

void grow(Reply& reply, HorseInfo& horse, i64 exp) {
  const i64 total = progressOf(horse).total();
  const int next = HorseLookups::getHorseCfgByIdent(horse.ident).integer("nextID");
  horse.exp += exp;
  if (horse.exp < total) return;
  horse.exp = next ? horse.exp - total : total;
  if (!next) return;
  horse.ident = next;
  reply.answer<Packet_S2C_HorseLevelUp>(u32{0}, horse.ident);
  grow(reply, horse, 0);
}

// For each whole minute since it was last reckoned.
void train(Reply& reply) {
  Stable& stable = reply.kept<Stable>();
  if (stable.trainedUntil == 0) stable.trainedUntil = reply.now();
  const i64 minutes = (reply.now() - stable.trainedUntil) / 60;
  stable.trainedUntil += minutes * 60;
  const i64 gained = minutes * horses::yieldOf(stable, reply.lord.cityLevel()).total();
  for (HorseInfo& horse : stable.horses) {
    if (horse.isTraining && gained > 0) grow(reply, horse, gained);
  }
}

void payRush(Reply& reply) {
  reply.pay(kGold, HorseLookups::getHorseTrainingPaymentByNum(reply.kept<Stable>().rushCountToday + 1));
  ++reply.kept<Stable>().rushCountToday;
}

}  // namespace

static void reckonHorses(Reply& reply) {
  auto& power = reply.lord.bonuses;
  u32& levels = reply.kept<PowerLevels>().horses = 0;
  power.horseAttrSum = power.horseEffects8To10 = power.horseEffect27 = power.horseEffect28 = power.horseEffect29 = 0;
  for (const HorseInfo& horse : reply.kept<Stable>().horses) {
    const XmlRecord stage = HorseLookups::getHorseCfgByIdent(horse.ident);
    const int stars = progressOf(horse).lit;
    levels += 10 * stage.integer("level") + stars;
    const auto attributes = horseAttributes(stage, stars);
    power.horseAttrSum += std::accumulate(attributes.begin(), attributes.end(), i64{0});
    for (XmlRecord effect : stage.section("ExtendAttr", "Effect")) {
      const int value = effect.integer("value");
      switch (effect.integer("effectType")) {
        case 8:
        case 9:
        case 10: power.horseEffects8To10 += value; break;
        case 27: power.horseEffect27 += value; break;
        case 28: power.horseEffect28 += value; break;
        case 29: power.horseEffect29 += value; break;
      }
    }
  }
}

AT_LOGIN { reckonHorses(reply); }

AT_EVERY_LOGIN {
  const Packet_S2C_HorseInspire& inspire = reply.kept<Stable>().inspire;
  if (inspire.endTime > reply.now()) reply(inspire);
}

// The game asks for it after all that changes a horse.
SAMPLE(Packet_C2S_HorseInfo) {
  train(reply);
  reckonHorses(reply);
  reply(Packet_S2C_HorseInfo(reply.kept<Stable>()));
}

SAMPLE(Packet_C2S_HorseSingleInfo) {
  const HorseInfo* horse = reply.kept<Stable>().ofLine(request.bloodLine);
  reply.answer<Packet_S2C_HorseSingleInfo>(horse ? *horse : HorseInfo());
}

SAMPLE(Packet_C2S_HorseUnLock) {
  Stable& stable = reply.kept<Stable>();
  if (!stable.ofLine(HorseLookups::getHorseBloodByIdent(request.horseId))) stable.horses.push_back({request.horseId});
  reply.answer<Packet_S2C_HorseUnLock>(request.horseId);
}

SAMPLE(Packet_C2S_HorseTrain) {
  HorseInfo* horse = reply.kept<Stable>().ofLine(request.bloodLine);
  if (!horse) return;
  train(reply);
  horse->isTraining = !horse->isTraining;
  reply(request, horse->ident, horse->isTraining);
}

SAMPLE(Packet_C2S_HorseTrainRush) {
  HorseInfo* horse = reply.kept<Stable>().ofLine(request.bloodLine);
  if (!horse) return;
  payRush(reply);
  ++reply.kept<Stable>().rushBonusCount;
  grow(reply, *horse, progressOf(*horse).perStar * 3 / 5);
  reply.answer<Packet_S2C_HorseTrainRush>(horse->ident, request.bloodLine, horse->exp, u32{0}, u32{0}, u32{1});
}

SAMPLE(Packet_C2S_HorseBuyTrainNum) {
  u32& bought = reply.kept<Stable>().trainPlacesBought;
  reply.pay(kGold, bought == 0 ? 1000 : 2500);
  reply.answer<Packet_S2C_HorseBuyTrainNum>(++bought);
}

SAMPLE(Packet_C2S_HorseInspire) {
  payRush(reply);
  Packet_S2C_HorseInspire& inspire = reply.kept<Stable>().inspire;
  inspire.blood = request.bloodLine;
  inspire.endTime = reply.now() + kInspireSeconds;
  reply(inspire);
}

SAMPLE(Packet_C2S_HorseFeedForage) {
  HorseInfo* horse = reply.kept<Stable>().ofLine(request.bloodLine);
  if (!horse) return;
  reply.kept<Stable>().forage -= request.forageUnits;
  grow(reply, *horse, request.forageUnits * kExpPerForage);
  reply(request, horse->ident, request.bloodLine, horse->exp, u32{0});
}

SAMPLE(Packet_C2S_ShowHorse) {
  if (const HorseInfo* horse = reply.kept<Stable>().ofLine(request.bloodLine))
    showInChat(reply, request.channel, strf("30,%u,%lld", horse->ident, static_cast<long long>(horse->exp)));
}
