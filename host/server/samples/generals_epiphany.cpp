// Feeding generals towards their next stage, and the special generals.

#include "host/server/samples/generals_epiphany.h"

#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/server/samples/generals_recruit.h"
#include "host/server/samples/generals_training.h"
#include "host/server/samples/generals_upbringing.h"
#include "host/server/samples/items_equip.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "protocol/warehouse.h"

namespace {

constexpr const char* kFoods[] = {"bun",   "meat",     "wine",       "pearl",     "jade",      "censer",
                                  "amber", "sapphire", "langyaJade", "snowLotus", "ganoderma", "polygonumMultiflorum"};

u32 giveBack(Reply& reply, u32 generalId, u32 food) {
  reply.lord.gain(kFoodKinds[food], std::exchange(upbringingOf(reply.lord, generalId).eaten[food], 0));
  return reply.lord.owns(kFoodKinds[food]);
}

}  // namespace

SAMPLE(Packet_C2S_GeneralEpiphanyInfo) {
  std::array<u32, std::size(kFoods)> held;
  std::transform(std::begin(kFoodKinds), std::end(kFoodKinds), held.begin(),
                 [&](int kind) { return reply.lord.owns(kind); });
  reply(request, request.generalId, held, upbringingOf(reply.lord, request.generalId).eaten);
}

SAMPLE(Packet_C2S_GeneralEatFood) {
  const u32 kind = request.foodKind % std::size(kFoods);
  giveBack(reply, request.generalId, kind);
  const u32 portion = StoreLookups::getGeneralInfo(request.generalId).integer(kFoods[kind]);
  reply.pay(kFoodKinds[kind], portion);
  upbringingOf(reply.lord, request.generalId).eaten[kind] = portion;
  reply(request, request.generalId, kind, u32(reply.lord.owns(kFoodKinds[kind])), portion);
}

SAMPLE(Packet_C2S_RsetEpiphqnyMaterial) {
  const u32 kind = request.foodKind % std::size(kFoods);
  reply(request, u32{0}, kind, giveBack(reply, request.generalId, kind));
}

SAMPLE(Packet_C2S_GeneralEpiphany) {
  const XmlRecord next =
      StoreLookups::getGeneralInfo(StoreLookups::getGeneralInfo(request.generalId).integer("nextId"));
  // Whoever has joined as the bearer of his coming weapon makes way.
  if (next && reply.lord.general(request.generalId) && reply.lord.general(next.ident())) {
    undress(reply, next.ident());
    leaveService(reply.lord, next.ident());
  }
  SGeneralInfo* general = reply.lord.general(request.generalId);
  if (general && next) {
    auto& past = reply.kept<Upbringings>().byGeneral;
    past[next.ident()] = std::exchange(past[request.generalId], {});
    past[next.ident()].eaten = {};
    general->soldierMax += Lord().addGeneral(next.ident()).soldierMax - Lord().addGeneral(request.generalId).soldierMax;
    general->generalId = next.ident();
    reckon(*general);
    renumber(reply, request.generalId, next.ident());
    for (Formation_Info& formation : reply.lord.formations.formationList) {
      for (FormationMember& member : formation.members) {
        if (member.generalId == request.generalId) member.generalId = next.ident();
      }
    }
  }
  dress(reply.lord);  // he may have a weapon of his own now
  const u32 first = reply.lord.generals.empty() ? 0 : reply.lord.generals.front().generalId;
  reply(request, request.generalId, reply.lord.mainGeneral ? reply.lord.mainGeneral : first,
        general ? *general : SGeneralInfo());
}

SAMPLE(Packet_C2S_CrossBattle_UseItem) {
  const XmlRecord special = GeneralLookups::getGeneralSuperIdent(request.specialGeneralId);
  for (size_t kind = 0; kind < std::size(kFoods); ++kind) reply.pay(kFoodKinds[kind], special.integer(kFoods[kind]));
  reply.kept<SpecialGenerals>().won.insert(request.specialGeneralId);
  reply.answer<Packet_S2C_AddCruitedGenaral>(u32(special.integer("generalId")));
  reply(request, u16(request.specialGeneralId));
}

// The game takes the pellets off by itself, so the stocks go out last.
SAMPLE(Packet_C2S_CrossBattle_UsePellet) {
  if (SGeneralInfo* general = reply.lord.general(request.generalId)) {
    reply.pay(practice::stock::kTrainingPellet, (general->superLevel <= 10 ? 4 : 5) * (general->superLevel + 1));
    ++general->superLevel;
    reply.general(request.generalId);
  }
  reply(request, u16{0});
  reply.stocks();
}
