// The official post, the player's lord and his vassals.

#include "config/lookups/master_lookups.h"
#include "config/lookups/state_lookups.h"
#include "host/server/sample.h"
#include "protocol/official.h"
#include "protocol/requests/city.h"
#include "protocol/requests/world.h"

namespace {

struct Standing {
  bool salaryDrawn = false;
  u32 tribute = 36'000;
  std::vector<FollowerInfo> vassals{{9001, "锦马超", 178, 8, 1}, {9002, "卧龙岗主", 166, 8, 2}};
  u32 draws[2] = {1, 1};
};

}  // namespace

SAMPLE(Packet_C2S_LoadOfficialPosition) { reply(request, u8{reply.kept<Standing>().salaryDrawn}, u32{0}); }

SAMPLE(Packet_C2S_DrawSalary) {
  reply.kept<Standing>().salaryDrawn = true;
  reply.lord.gain(cost_type::kSilver, MasterLookups::getPrestigeInfo(reply.lord.character.prestige).integer("salary"));
  reply(request, u8{0});
}

SAMPLE(Packet_C2S_LoadFollowerInfoById) {
  Standing& standing = reply.kept<Standing>();
  Packet_S2C_MajestyInfo lord;
  lord.id = 9000;
  lord.name = "北地枪王";
  lord.level = 236;
  lord.rate = 3;
  lord.prestige = 620'000;
  lord.progress0 = 60;
  lord.progress1 = 72;
  lord.draws0 = standing.draws[0];
  lord.draws1 = standing.draws[1];
  lord.worldArea = 9;
  lord.page = 1;
  reply(lord);
  reply.answer<Packet_S2C_LoadFollowerInfoById>(standing.tribute, list32(standing.vassals));
}

SAMPLE(Packet_C2S_SubCityRewardDraw) {
  const u32 tribute = std::exchange(reply.kept<Standing>().tribute, 0);
  reply.lord.gain(cost_type::kSilver, tribute);
  reply.answer<Packet_S2C_SubCityRewardDraw>(tribute, u32{0});
}

SAMPLE(Packet_C2S_MajestyRewardDraw) {
  constexpr u32 kAmount = 2000;
  reply.kept<Standing>().draws[request.kind != 0] = 0;
  (request.kind != 0 ? reply.lord.character.prestige : reply.lord.character.merit) += kAmount;
  reply.answer<Packet_S2C_MajestyRewardDraw>(request.kind, kAmount, u32{0});
}

SAMPLE(Packet_C2S_GiveUpFollower) {
  std::erase_if(reply.kept<Standing>().vassals, [&](auto& vassal) { return vassal.followerId == request.vassalId; });
  reply.answer<Packet_S2C_GiveUpFollower>(u8{0});
}
