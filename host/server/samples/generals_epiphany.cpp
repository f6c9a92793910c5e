// Feeding generals towards their next stage, and the special generals.

#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/server/samples/pellets.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"

namespace {

constexpr const char* kFoods[] = {"bun",   "meat",     "wine",       "pearl",     "jade",      "censer",
                                  "amber", "sapphire", "langyaJade", "snowLotus", "ganoderma", "polygonumMultiflorum"};
using Amounts = std::array<u32, std::size(kFoods)>;

struct Larder {
  Amounts held{300, 300, 300, 120, 120, 120, 150, 150, 150, 60, 60, 60};
  std::map<u32, Amounts> eaten;  // by general
};

}  // namespace

SAMPLE(Packet_C2S_GeneralEpiphanyInfo) {
  Larder& larder = reply.kept<Larder>();
  reply(2245, request.generalId, larder.held, larder.eaten[request.generalId]);
}

SAMPLE(Packet_C2S_GeneralEatFood) {
  const u32 kind = request.foodKind % std::size(kFoods);
  Larder& larder = reply.kept<Larder>();
  u32& eaten = larder.eaten[request.generalId][kind];
  larder.held[kind] += eaten;
  eaten = StoreLookups::getGeneralInfo(request.generalId).integer(kFoods[kind]);
  larder.held[kind] -= std::min(eaten, larder.held[kind]);
  reply(2246, request.generalId, kind, larder.held[kind], eaten);
}

SAMPLE(Packet_C2S_RsetEpiphqnyMaterial) {
  const u32 kind = request.foodKind % std::size(kFoods);
  Larder& larder = reply.kept<Larder>();
  larder.held[kind] += std::exchange(larder.eaten[request.generalId][kind], 0);
  reply(4025, u32{0}, kind, larder.held[kind]);
}

SAMPLE(Packet_C2S_GeneralEpiphany) {
  const XmlRecord next =
      StoreLookups::getGeneralInfo(StoreLookups::getGeneralInfo(request.generalId).integer("nextId"));
  SGeneralInfo* general = reply.lord.general(request.generalId);
  if (general && next) {
    reply.kept<Larder>().eaten.erase(request.generalId);
    general->generalId = next.ident();
    general->skillId = next.integer("skillId");
    for (u16* attribute : {&general->leader, &general->strength, &general->intellect}) *attribute += 10;
    for (practice::Item& item : reply.lord.bag) {
      if (item.generalId == request.generalId) item.generalId = next.ident();
    }
  }
  const u32 mainGeneral = reply.lord.generals.empty() ? 0 : reply.lord.generals.front().generalId;
  reply(2275, request.generalId, mainGeneral, general ? *general : SGeneralInfo());
}

SAMPLE(Packet_C2S_CrossBattle_UseItem) {
  const XmlRecord special = GeneralLookups::getGeneralSuperIdent(request.specialGeneralId);
  Amounts& held = reply.kept<Larder>().held;
  for (size_t kind = 0; kind < held.size(); ++kind)
    held[kind] -= std::min<u32>(special.integer(kFoods[kind]), held[kind]);
  reply(2241, u32(special.integer("generalId")));
  reply(4128, u16(request.specialGeneralId));
}

// The game takes the pellets off by itself.
SAMPLE(Packet_C2S_CrossBattle_UsePellet) {
  if (SGeneralInfo* general = reply.lord.general(request.generalId)) {
    u32& pellets = reply.kept<PelletCounters>().counts[Packet_S2C_CrossBattle_AddPellet::kTrainingPellets];
    pellets -= std::min<u32>((general->superLevel <= 10 ? 4 : 5) * (general->superLevel + 1), pellets);
    ++general->superLevel;
    reply.general(request.generalId);
  }
  reply(4129, u16{0});
}
