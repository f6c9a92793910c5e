// A plunder war that the lord wins in two runs: a fight, then the plunder.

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
};

Packet_S2C_LoadPlunderWarInfo channels(u8 sponsor) {
  Packet_S2C_LoadPlunderWarInfo state;
  state.sponsorCountryId = sponsor;
  state.enemyCountryId = sponsor % 3 + 1;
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
  reply.kept<Raid>() = {};
  reply(request, request.sponsorCountryId, u8{0}, u8{1}, kSponsorsPoints, kEnemysPoints, 0u, 36u);
  reply(channels(request.sponsorCountryId));
}

SAMPLE(Packet_C2S_JoinPlunderWar) {
  const u8 sponsor = request.sponsorCountryId;
  const Str<36> lord(reply.lord.name);
  reply(request, sponsor, u8{0});
  if (reply.kept<Raid>().runs++ > 0) {
    reply.answer<Packet_S2C_PlunderWarRes>(sponsor, request.channel, u8{0}, lord, 1u);
    constexpr u32 kSouls = 20, kPrestige = 150;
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
