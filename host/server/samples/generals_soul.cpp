// The soul beasts. The veteran's last lock ended yesterday, so he may reset at once; a new one is soon over.

#include "config/lookups/soul_lookups.h"
#include "config/power_bonuses.h"
#include "generals/soul/beasts.h"
#include "host/server/sample.h"
#include "host/server/samples/guide.h"
#include "protocol/requests/generals.h"

using generals::Beast, generals::kBeasts;

namespace {

constexpr i32 kDay = 86'400, kLockSeconds = 15, kMostExperience = 1'000'000;
constexpr i64 kSoulPerUnit = 5, kResetGain = 7000;
constexpr const Beast& kRoc = kBeasts[4];  // brings each general more soldiers

struct Souls {
  std::optional<Beast::Info> info;
};

Beast::Info& soulsOf(Reply& reply) {
  auto& info = reply.kept<Souls>().info;
  if (!info) {
    info.emplace().lockEnd = reply.now() - kDay;
    const i32 experience[] = {3200, 1500, 6400, 1000, 3000};
    for (const Beast& beast : kBeasts) *info.*beast.experience = experience[beast.tag - 1];
  }
  return *info;
}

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
  const auto soldiers = [&] { return reachedBy(kRoc, souls.*kRoc.experience).integer("value"); };
  const int before = soldiers();
  for (const Beast& beast : kBeasts) {
    outcome.*beast.gain = std::min<i64>(gainOf(beast), kMostExperience - souls.*beast.experience);
    souls.*beast.experience += outcome.*beast.gain;
  }
  if (const int more = soldiers() - before) {
    for (SGeneralInfo& general : reply.lord.generals) {
      general.soldierMax += more;
      reply.general(general.generalId);
    }
  }
  reckonBeasts(reply);
  reply.answer<Packet_S2C_GeneralSoulInfo>(souls);
  reply.answer<Packet_S2C_GeneralSoulEquipInfo>(outcome);
}

}  // namespace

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
