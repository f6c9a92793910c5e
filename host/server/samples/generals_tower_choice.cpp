// The tower's cards. The veteran has the first two: both generals serve him.

#include "config/lookups/general_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/campaign_tower.h"
#include "host/server/samples/generals_epiphany.h"
#include "protocol/requests/towers.h"
#include "protocol/training.h"
#include "protocol/trials_tower.h"

namespace {
struct Cards {
  u32 last = 0;
};
}  // namespace

VETERAN { lord.kept<Cards>().last = 2; }

SAMPLE(Packet_C2S_LoadTowerRecruitInfo) {
  reply(request, i64(reply.lord.character.generalSoul), reply.kept<TowerClimb>().passed, reply.kept<Cards>().last);
}

SAMPLE(Packet_C2S_RecruitTowerGeneral) {
  const XmlRecord card = GeneralLookups::getGeneralCardItems().byIdent(request.cardId);
  reply.pay(kGeneralSoul, card.integer("needSoul"));
  reply.kept<Cards>().last = request.cardId;
  if (card.integer("eqId") > 0) {
    reply.give(card.integer("eqId"));
  } else {
    const u32 general = card.integer("generalId");
    reply.kept<SpecialGenerals>().guests.insert(general);
    reply.answer<Packet_S2C_AddCruitedGenaral>(general);
  }
  reply(request, u8{0}, u32(card.integer("generalId")), u32{0});
}
