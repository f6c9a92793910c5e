#include "config/lookups/store_lookups.h"
#include "host/server/samples/generals_recruit.h"
#include "host/server/samples/generals_training.h"
#include "minigames/hunting/hunts.h"
#include "protocol/hunting.h"
#include "protocol/requests/city.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/mini_games.h"
#include "state/assistant_settings.h"

namespace {

struct Hunts {
  u32 left = 3, hunter = 0;
};

u32 hunterOf(Reply& reply) { return presentNumber(reply.lord, reply.kept<Hunts>().hunter); }

void teachHunter(Reply& reply, u32 experience) {
  SGeneralInfo* hunter = reply.lord.general(hunterOf(reply));
  if (!hunter) return;
  if (hunter->level >= highestLevel(reply, *hunter)) experience = 0;
  gainExperience(reply, *hunter, experience);
  reply.answer<Packet_S2C_HuntingExp>(hunter->generalId, experience);
}

}  // namespace

SAMPLE(Packet_C2S_HuntingCountInfo) { reply(request, reply.kept<Hunts>().left, hunterOf(reply)); }
SAMPLE(Packet_C2S_HuntingSelectHunter) { reply(request, reply.kept<Hunts>().hunter = request.generalId); }

SAMPLE(Packet_C2S_SecretaryNew) {
  if (request.choreType == assistant::kHunt) reply.kept<Hunts>().left = 0;
}

// He goes on hunting under his new number.
SAMPLE(Packet_C2S_GeneralEpiphany) {
  const u32 next = StoreLookups::getGeneralInfo(request.generalId).integer("nextId");
  if (next != 0 && reply.kept<Hunts>().hunter == request.generalId) reply.kept<Hunts>().hunter = next;
}

SAMPLE(Packet_C2S_HuntingStart) {
  const u32 times = request.mode;
  reply.pay(kGold,
            minigames::huntListPrice(minigames::Hunt(times), reply.lord.cityLevel(), reply.lord.character.vipLevel));
  Hunts& hunts = reply.kept<Hunts>();
  if (hunts.left > 0) --hunts.left;
  reply.answer<Packet_S2C_HuntingCountInfo>(hunts.left, hunterOf(reply));
  if (times == 0) {
    Packet_S2C_HuntingStart hunt;
    for (int round = 0; round < 6; ++round) hunt.animalIds.insert(hunt.animalIds.end(), {3, 1, 1, 5});
    return reply(hunt);
  }
  reply.lord.gain(kSilver, 3000 * times);
  reply.lord.gain(kMerit, 200 * times);
  reply.lord.gain(kOrders, times);
  reply.answer<Packet_S2C_HuntingFinish>(3000 * times, 200 * times, times);
  teachHunter(reply, 1000 * times);
}

SAMPLE(Packet_C2S_HuntingAnimalKill) {
  for (XmlRecord reward : StoreLookups::getHuntingAnimal(request.animalId).children("Reward")) {
    const int kind = reward.integer("costType");
    reply.lord.gain(kind, i64{reward.integer("value")} * (kind == kOrders ? 1 : reply.lord.cityLevel()));
  }
  teachHunter(reply, 100);
}

SAMPLE(Packet_C2S_HuntingAnimalGetAway) {}
