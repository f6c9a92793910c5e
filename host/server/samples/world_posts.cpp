// The official post, the player's lord and his vassals.

#include "host/server/samples/world_posts.h"

#include "config/lookups/master_lookups.h"
#include "config/lookups/state_lookups.h"
#include "host/server/samples/management_chores.h"
#include "protocol/requests/city.h"
#include "protocol/requests/world.h"
#include "state/assistant_settings.h"

namespace {

struct Salary {
  bool drawn = false;
};

}  // namespace

VETERAN {
  lord.kept<Allegiance>() = {"北地枪王", {{9001, "锦马超", 178, 8, 1}, {9002, "卧龙岗主", 166, 8, 2}}, 36'000, {1, 1}};
}

const TodaysCount kSalary{
    [](Reply& reply, Packet_S2C_AssistantSetting& today) { today.isDrawSalary = reply.kept<Salary>().drawn; }};

SAMPLE(Packet_C2S_LoadOfficialPosition) { reply(request, u8{reply.kept<Salary>().drawn}, u32{0}); }

SAMPLE(Packet_C2S_DrawSalary) {
  reply.kept<Salary>().drawn = true;
  const XmlRecord post = MasterLookups::getPrestigeInfo(reply.lord.character.prestige);
  reply.lord.gain(cost_type::kSilver, post.integer("salary"));
  reply.lord.gain(cost_type::kOrange, post.integer("jade"));  // only a real server can confirm the kind
  reply(request, u8{0});
}

SAMPLE(Packet_C2S_SecretaryNew) {
  if (request.choreType == assistant::kSalary) reply.kept<Salary>().drawn = true;
}

SAMPLE(Packet_C2S_LoadFollowerInfoById) {
  Allegiance& own = reply.kept<Allegiance>();
  Packet_S2C_MajestyInfo lord;
  if (!own.overlord.empty()) {
    lord.id = 9000;
    lord.name = own.overlord;
    lord.level = 182;
    lord.rate = 3;
    lord.prestige = 620'000;
    lord.progress0 = 60;
    lord.progress1 = 72;
    lord.draws0 = own.draws[0];
    lord.draws1 = own.draws[1];
    lord.worldArea = 8;
    lord.page = 1;
  }
  reply(lord);
  reply.answer<Packet_S2C_LoadFollowerInfoById>(own.tribute, list32(own.vassals));
}

SAMPLE(Packet_C2S_SubCityRewardDraw) {
  const u32 tribute = std::exchange(reply.kept<Allegiance>().tribute, 0);
  reply.lord.gain(cost_type::kSilver, tribute);
  reply.answer<Packet_S2C_SubCityRewardDraw>(tribute, u32{0});
}

SAMPLE(Packet_C2S_MajestyRewardDraw) {
  constexpr u32 kAmount = 2000;
  reply.kept<Allegiance>().draws[request.kind != 0] = 0;
  (request.kind != 0 ? reply.lord.character.prestige : reply.lord.character.merit) += kAmount;
  reply.answer<Packet_S2C_MajestyRewardDraw>(request.kind, kAmount, u32{0});
}

SAMPLE(Packet_C2S_GiveUpFollower) {
  std::erase_if(reply.kept<Allegiance>().vassals, [&](auto& vassal) { return vassal.followerId == request.vassalId; });
  reply.answer<Packet_S2C_GiveUpFollower>(u8{0});
}
