// A plunder war that the lord wins in two runs: a fight, then the plunder. He may enter those of his own country, and
// each once.

#include "config/lookups/state_lookups.h"
#include "host/server/sample.h"
#include "protocol/plunder_war.h"
#include "protocol/requests/country.h"

namespace {

constexpr u8 kNoAttacker = 255, kNoDefender = 10, kWon = 0;
constexpr u32 kSponsorsPoints = 120, kEnemysPoints = 95;
constexpr char kRival[] = "虎痴仲康", kSponsorsMan[] = "常山子龙";

struct Raid {
  int runs = 0;
  std::map<u8, u32> paidUntil;  // by the war's sponsor: when the war that has paid him is over
};

u8 enemyOf(u8 sponsor) { return sponsor % 3 + 1; }

Packet_S2C_LoadPlunderWarInfo channels(u8 sponsor) {
  Packet_S2C_LoadPlunderWarInfo state;
  state.sponsorCountryId = sponsor;
  state.enemyCountryId = enemyOf(sponsor);
  state.channels.fill({kNoAttacker, kNoDefender});
  state.channels[1] = {3, 7};
  state.channels[1].names[3] = kSponsorsMan;
  state.channels[1].names[7] = kRival;
  state.channels[3] = {2, kNoDefender};
  state.channels[3].names[2] = "西凉锦马";
  return state;
}

}  // namespace

SAMPLE(Packet_C2S_OpenWarWindow) {
  const u8 sponsor = request.sponsorCountryId;
  const u32 own = reply.lord.character.country;
  Raid& raid = reply.kept<Raid>();
  if ((own != sponsor && own != enemyOf(sponsor)) || raid.paidUntil[sponsor] > reply.now())
    return reply(request, sponsor, u8{1}, u8{1}, 0u, 0u, 0u, 0u);
  raid.runs = 0;
  reply(request, sponsor, u8{0}, u8{1}, kSponsorsPoints, kEnemysPoints, 0u, 36u);
  reply(channels(sponsor));
}

SAMPLE(Packet_C2S_JoinPlunderWar) {
  const u8 sponsor = request.sponsorCountryId;
  const Str<36> lord(reply.lord.name);
  reply(request, sponsor, u8{0});
  if (reply.kept<Raid>().runs++ > 0) {
    reply.answer<Packet_S2C_PlunderWarRes>(sponsor, request.channel, u8{0}, lord, 1u);
    constexpr u32 kSouls = 20, kPrestige = 150, kWarSeconds = 1800;
    reply.kept<Raid>().paidUntil[sponsor] = reply.now() + kWarSeconds;
    reply.lord.gain(cost_type::kGeneralSoul, kSouls);
    reply.lord.gain(cost_type::kPrestige, kPrestige);
    return reply.answer<Packet_S2C_PlunderWarResult>(sponsor, kWon, 37u, 1u, kSouls, kPrestige, 1u);
  }
  auto state = channels(sponsor);
  ChannelInfo& own = state.channels[request.channel % state.channels.size()];
  const bool attacks = reply.lord.character.country == sponsor;
  if (attacks) {
    own.names[0] = lord;
    if (own.attackerFront == kNoAttacker) own.attackerFront = 0;
  } else {
    own.names[9] = lord;
    own.defenderFront = std::min<u8>(own.defenderFront, 9);
  }
  reply.answer<Packet_S2C_LoadPlunderWarInfo>(state);
  const char* enemy = attacks ? kRival : kSponsorsMan;
  reply.answer<Packet_S2C_PlunderWarBattle>(sponsor, request.channel, kWon, lord, Str<36>(enemy),
                                            reply.report({.enemy = enemy}));
  reply.answer<Packet_S2C_UpdatePlunderWarInteger>(sponsor, attacks ? sponsor : state.enemyCountryId,
                                                   (attacks ? kSponsorsPoints : kEnemysPoints) + 10, 36u);
  reply.answer<Packet_S2C_DeleteWarPlayer>(3u);
}

SAMPLE(Packet_C2S_CloseWarWindow) {}

// Another war of his country.
SAMPLE(Packet_C2S_StartPlunderWar) { reply.kept<Raid>().paidUntil.erase(reply.lord.character.country); }
