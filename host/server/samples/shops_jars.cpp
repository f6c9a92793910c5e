// The jar lottery.

#include "config/lookups/activity_lookups.h"
#include "host/server/sample.h"
#include "protocol/play_jar.h"
#include "protocol/requests/mini_games.h"

namespace {

constexpr u32 kJars = 16, kTypes = 3;
constexpr int kGold = 2;

struct Lottery {
  u32 freeHits = 3, paidHits = 0;
  std::array<u32, kTypes> broken{}, won{};
};

u32 slotOf(u32 jar) { return (jar * 7 + 3) % kJars; }

// Gives the price of the hit.
u32 breakJar(Reply& reply, u32 type, u32 jar) {
  Lottery& lottery = reply.kept<Lottery>();
  lottery.broken[type] |= 1 << jar;
  lottery.won[type] |= 1 << slotOf(jar);
  const XmlRecord reward = ActivityLookups::getPlayJarJugsByType(type)[slotOf(jar)];
  reply.lord.gain(reward.integer("costType"),
                  reward.integer("value") * (reward.integer("multiplyLv") == 1 ? reply.lord.cityLevel() : 1));
  if (lottery.freeHits == 0) return std::min(10 + 5 * lottery.paidHits++, 50u);
  --lottery.freeHits;
  return 0;
}

}  // namespace

SAMPLE(Packet_C2S_PlayJarInfo) {
  if (!reply.lord.isVeteran) return reply(2997, Packet_S2C_PlayJarInfo());
  const auto& [freeHits, paidHits, broken, won] = reply.kept<Lottery>();
  reply(2997, freeHits, paidHits, broken[0], won[0], broken[1], won[1], broken[2], won[2], u32{0});
  Packet_S2C_PlayJarRecord wins;
  wins.records = {{"曹孟德", 1, 20000}, {"孙仲谋", 3, 500}, {"小霸王", 10, 8000}};
  reply(3000, wins);
}

SAMPLE(Packet_C2S_PlayJarHit) {
  if (request.jarPosition >= kJars || request.jarType >= kTypes) return;
  reply.lord.pay(kGold, breakJar(reply, request.jarType, request.jarPosition));
  reply(2998, slotOf(request.jarPosition), request.jarPosition, request.jarType);
}

SAMPLE(Packet_C2S_PlayJarbomb) {
  if (request.jarType >= kTypes) return;
  u32 price = 0;
  for (u32 jar = 0; jar < kJars; ++jar) {
    if (!(reply.kept<Lottery>().broken[request.jarType] >> jar & 1)) price += breakJar(reply, request.jarType, jar);
  }
  reply.lord.pay(kGold, price * 85 / 100);
  reply(2999, request.jarType);
}

SAMPLE(Packet_C2S_PlayJarReset) {
  if (request.jarType >= kTypes) return;
  reply.kept<Lottery>().broken[request.jarType] = reply.kept<Lottery>().won[request.jarType] = 0;
  reply(3001, request.jarType);
}

SAMPLE(Packet_C2S_PlayJarLeave) {}
