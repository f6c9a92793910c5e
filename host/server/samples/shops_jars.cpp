// The jar lottery.

#include "config/lookups/activity_lookups.h"
#include "host/server/samples/daily_hub.h"
#include "protocol/play_jar.h"
#include "protocol/requests/city.h"
#include "protocol/requests/mini_games.h"
#include "state/assistant_settings.h"

namespace {

constexpr u32 kJars = 16, kTypes = 3;

struct Lottery {
  u32 freeHits = 3, paidHits = 0;
  std::array<u32, kTypes> broken{}, won{};
};

u32 slotOf(u32 jar) { return (jar * 7 + 3) % kJars; }

u32 priceOfHit(const Lottery& lottery, u32 paidBefore) {
  return std::min(10 + 5 * (lottery.paidHits + paidBefore), 50u);
}

void breakJar(Reply& reply, u32 type, u32 jar) {
  Lottery& lottery = reply.kept<Lottery>();
  lottery.broken[type] |= 1 << jar;
  lottery.won[type] |= 1 << slotOf(jar);
  reply.grantOne(ActivityLookups::getPlayJarJugsByType(type)[slotOf(jar)]);
  lottery.freeHits > 0 ? --lottery.freeHits : ++lottery.paidHits;
}

}  // namespace

SAMPLE(Packet_C2S_PlayJarInfo) {
  const auto& [freeHits, paidHits, broken, won] = reply.kept<Lottery>();
  reply(request, freeHits, paidHits, broken[0], won[0], broken[1], won[1], broken[2], won[2], u32{0});
  Packet_S2C_PlayJarRecord wins;
  wins.records = {{"曹孟德", 1, 20000}, {"孙仲谋", 3, 500}, {"小霸王", 10, 8000}};
  reply(wins);
}

SAMPLE(Packet_C2S_PlayJarHit) {
  if (request.jarPosition >= kJars || request.jarType >= kTypes) return;
  const Lottery& lottery = reply.kept<Lottery>();
  if (lottery.freeHits == 0) reply.pay(kGold, priceOfHit(lottery, 0));
  breakJar(reply, request.jarType, request.jarPosition);
  reply(request, slotOf(request.jarPosition), request.jarPosition, request.jarType);
}

SAMPLE(Packet_C2S_PlayJarbomb) {
  if (request.jarType >= kTypes) return;
  const Lottery& lottery = reply.kept<Lottery>();
  std::vector<u32> whole;
  for (u32 jar = 0; jar < kJars; ++jar) {
    if (!(lottery.broken[request.jarType] >> jar & 1)) whole.push_back(jar);
  }
  u32 price = 0;
  for (u32 paid = 0; paid + lottery.freeHits < whole.size(); ++paid) price += priceOfHit(lottery, paid);
  reply.pay(kGold, price * 85 / 100);
  for (u32 jar : whole) breakJar(reply, request.jarType, jar);
  reply(request, request.jarType);
}

SAMPLE(Packet_C2S_PlayJarReset) {
  if (request.jarType >= kTypes) return;
  reply.kept<Lottery>().broken[request.jarType] = reply.kept<Lottery>().won[request.jarType] = 0;
  reply(request, request.jarType);
}

SAMPLE(Packet_C2S_PlayJarLeave) {}

SAMPLE(Packet_C2S_SecretaryNew) {
  if (request.choreType == assistant::kJars) reply.kept<Lottery>().freeHits = 0;
}

const Reclaimed kHitsBack{reclaiming::kJars, [](Reply& reply, int uses) { reply.kept<Lottery>().freeHits += uses; }};
