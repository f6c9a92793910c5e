#include "host/server/samples/generals_soul.h"

// The soul beasts. The veteran's last lock ended yesterday, so he may reset at once; a new one is soon over.

#include "config/lookups/soul_lookups.h"
#include "config/power_bonuses.h"
#include "generals/soul/beasts.h"
#include "host/server/samples/guide.h"
#include "host/server/samples/items_equip.h"
#include "platform/clock.h"
#include "protocol/requests/generals.h"

using generals::Beast, generals::kBeasts;

namespace {

constexpr i32 kDay = 86'400, kLockSeconds = 15, kMostExperience = 1'000'000;
constexpr i64 kSoulPerUnit = 5, kResetGain = 7000;
constexpr const Beast& kRoc = kBeasts[4];  // brings each general more soldiers

struct Souls {
  Beast::Info info;
  Souls() { info.lockEnd = clocks::now() - kDay; }
};

Beast::Info& soulsOf(Reply& reply) { return reply.kept<Souls>().info; }

XmlRecord reachedBy(const Beast& beast, i32 experience) {
  XmlRecord reached;
  for (XmlRecord level : SoulLookups::getNewGeneralSoulItems().byIdent(beast.tag).children("Level")) {
    if (experience >= level.integer("exp")) reached = level;
  }
  return reached;
}

void reckonBeasts(Reply& reply) {
  const Beast::Info& souls = soulsOf(reply);
  reply.lord.bonuses.soulValue = PowerBonuses::ofSoulBeasts(souls);
  u32& levels = reply.kept<PowerLevels>().soulBeasts = 0;
  for (const Beast& beast : kBeasts) levels += reachedBy(beast, souls.*beast.experience).ident();
}

void raiseBeasts(Reply& reply, const std::function<i64(const Beast&)>& gainOf) {
  Beast::Info& souls = soulsOf(reply);
  Beast::Outcome outcome;
  for (const Beast& beast : kBeasts) {
    outcome.*beast.gain = std::min<i64>(gainOf(beast), kMostExperience - souls.*beast.experience);
    souls.*beast.experience += outcome.*beast.gain;
  }
  tellSoldiers(reply);
  reckonBeasts(reply);
  reply.answer<Packet_S2C_GeneralSoulInfo>(souls);
  reply.answer<Packet_S2C_GeneralSoulEquipInfo>(outcome);
}

}  // namespace

int soldiersOfRoc(Lord& lord) { return reachedBy(kRoc, lord.kept<Souls>().info.*kRoc.experience).integer("value"); }

VETERAN {
  constexpr i32 kExperience[] = {3200, 1500, 6400, 1000, 3000};
  for (const Beast& beast : kBeasts) lord.kept<Souls>().info.*beast.experience = kExperience[beast.tag - 1];
}

AT_LOGIN { reckonBeasts(reply); }

SAMPLE(Packet_C2S_GeneralSoulInfo) { reply(request, soulsOf(reply)); }

SAMPLE(Packet_C2S_GeneralSoulLock) {
  soulsOf(reply).lockEnd = reply.now() + kLockSeconds;
  reply.answer<Packet_S2C_GeneralSoulInfo>(soulsOf(reply));
}

SAMPLE(Packet_C2S_GeneralSoulLevelUp) {
  auto& soul = reply.lord.character.generalSoul;
  soul -= std::min<i64>(soul, kSoulPerUnit * request.amount);
  raiseBeasts(reply, [&](const Beast& beast) { return i64(request.amount) * (13 - beast.tag) / 10; });
}

SAMPLE(Packet_C2S_GeneralSoulReset) {
  const int code = request.resetCode;
  i64 levels = 1, ofTheChosen = 0;
  for (const Beast& beast : kBeasts) {
    const int level = reachedBy(beast, soulsOf(reply).*beast.experience).ident();
    levels += level;
    if (beast.resetCode == code) ofTheChosen = level;
  }
  reply.pay(kSilver, 10 * reply.lord.cityLevel() * levels * levels);
  reply.pay(kGold, 10 * ofTheChosen);
  soulsOf(reply).lockEnd = Beast::Info::kNoLock;
  raiseBeasts(reply, [&](const Beast& beast) {
    return code == generals::kResetAll || code == beast.resetCode ? kResetGain : 0;
  });
}
