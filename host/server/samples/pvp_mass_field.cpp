// A mass battle between guilds, and one against a garrison. Each is fought when its count has run out.

#include "config/lookups/state_lookups.h"
#include "host/server/samples/seasons.h"
#include "protocol/battle.h"
#include "protocol/guild_war.h"
#include "protocol/requests/account.h"
#include "protocol/requests/guild.h"

namespace {

constexpr u32 kBattle = 71, kGarrisonBattle = 72, kGarrisonedCity = 10;
constexpr u32 kSecondsToBattle = 180, kInspireSilver = 5000, kInspireGold = 1;
constexpr u8 kAttack = 1, kDefence = 2, kChanged = 2;

struct MassField {
  std::array<u8, 2> inspired{};  // in attack, and in defence
  u32 fightsAt = 0;              // 0 while he is in none
};

std::vector<MutiBattlerAttackerData> team(const std::string& name, u8 size) {
  std::vector<MutiBattlerAttackerData> players;
  for (u8 i = 1; i <= size; ++i) players.push_back({name + std::to_string(i), u8(i % 3), u8(i % 2)});
  return players;
}

}  // namespace

IN_SEASON(kContests) {
  reply.kept<MassField>() = {};
  std::vector<CropsBattle> battles{{kBattle, 184, 3, 20, 0, 0, 1, "桃园盟", "虎豹骑"},
                                   {0, 184, 4, 20, 30, 0, 1, "江东会", ""}};
  reply.answer<Packet_S2C_MutiBattleMsg>(u32{1}, list16(battles));
  battles = {{kGarrisonBattle, 209, 1, 20, 0, 0, 0, "桃园盟", ""}};
  reply.answer<Packet_S2C_MutiBattleMsg>(kGarrisonedCity, list16(battles));
}

SAMPLE(Packet_C2S_RequestMutiBattleAdd) {
  reply.kept<MassField>() = {.fightsAt = reply.now() + kSecondsToBattle};
  auto attackers = team("义士", 7), defenders = team("铁骑", 8);
  attackers.insert(attackers.begin() + 1, {reply.lord.name});
  reply.answer<Packet_S2C_MutiBattlerPVPAttackerData>(u8{0}, kAttack, list8(attackers));
  if (request.battleId != kGarrisonBattle)
    reply.answer<Packet_S2C_MutiBattlerPVPAttackerData>(u8{0}, kDefence, list8(defenders));
  reply(request, u8{0}, request.battleId, Raw<4>{}, u8{0}, u8{0}, u32{0}, kSecondsToBattle);
}

SAMPLE(Packet_C2S_RequestMutiBattleInspire) {
  const bool withGold = request.kind != 0;
  const u8 kind = request.kind + 1;
  reply.pay(withGold ? cost_type::kGold : cost_type::kSilver, withGold ? kInspireGold : kInspireSilver,
            Packet_S2C_MutiBattleInspire::kId, u8{1}, kind, u32{0});
  auto& inspired = reply.kept<MassField>().inspired;
  ++inspired[withGold];
  reply(request, u8{0}, kind, u32{3});
  reply.answer<Packet_S2C_MutiBattleChage>(u8{0}, kChanged, kAttack,
                                           MutiBattlerAttackerData{reply.lord.name, inspired[0], inspired[1]});
}

SAMPLE(Packet_C2S_RequestMutiBattleExit) { reply.kept<MassField>() = {}; }

SAMPLE(Packet_C2S_KeepActive) {
  u32& fightsAt = reply.kept<MassField>().fightsAt;
  if (fightsAt == 0 || fightsAt > reply.now()) return;
  fightsAt = 0;
  Packet_S2C_BattleRes fought;
  constexpr u32 kMerit = 500;
  reply.lord.gain(cost_type::kMerit, kMerit);
  fought.reportKey = reply.groupReport({.merit = kMerit});
  reply(fought);
}
