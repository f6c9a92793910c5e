// Taking generals into service and letting them go.

#include "host/server/samples/generals_recruit.h"

#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/family_children.h"
#include "host/server/samples/generals_epiphany.h"
#include "protocol/requests/generals.h"
#include "state/child_stage.h"
#include "state/containers.h"

namespace {

constexpr int kSilver = 1;
constexpr u16 kLastCandidate = 30;

// Also in a later stage.
bool serves(Lord& lord, u32 generalId) {
  for (u32 id = generalId; id != 0; id = StoreLookups::getGeneralInfo(id).integer("nextId")) {
    if (lord.general(id)) return true;
  }
  return false;
}

}  // namespace

void leaveService(Lord& lord, u32 generalId) {
  auto isHe = [=](const auto& record) { return record.generalId == generalId; };
  std::erase_if(lord.generals, isHe);
  for (Formation_Info& formation : lord.formations.formationList) std::erase_if(formation.members, isHe);
}

VETERAN { lord.character.extraGeneralSlots = 20; }

SAMPLE(Packet_C2S_GetRecruitGeneral_Ids) {
  Packet_S2C_CruiteGeneralIds candidates;
  const auto offer = [&](u32 id) {
    if (!serves(reply.lord, id)) candidates.entries.push_back({u16(id)});
  };
  for (u32 id = 1; id <= kLastCandidate; ++id) offer(id);
  for (u32 ident : reply.kept<SpecialGenerals>().won)
    offer(GeneralLookups::getGeneralSuperIdent(ident).integer("generalId"));
  for (u32 id : reply.kept<SpecialGenerals>().guests) offer(id);
  for (const GeneralSchoolChild& child : reply.kept<Children>().all) {
    if (child.generalId && child.stage >= ChildStage::kGraduated) offer(child.generalId);
  }
  reply(candidates);
}

FALLBACK(Packet_C2S_GeneralInfos) {
  if (reply.lord.general(request.generalId)) return reply.general(request.generalId);
  reply(request, u8{0}, Lord().addGeneral(request.generalId));
}

SAMPLE(Packet_C2S_RecruitGeneral) {
  reply.pay(kSilver, StoreLookups::getGeneralInfo(request.generalId).integer("cost"));
  SGeneralInfo& recruit = reply.lord.addGeneral(request.generalId);
  recruit.rebirthLevel = 60;
  if (const auto* child = findBy(reply.kept<Children>().all, &GeneralSchoolChild::generalId, request.generalId))
    recruit.skillId = child->skillId;
  reply.general(request.generalId);
  reply.answer<Packet_S2C_CruiteGeneral_Res>(u8{0}, request.generalId);
}

SAMPLE(Packet_C2S_DismissGeneral) {
  leaveService(reply.lord, request.generalId);
  reply.answer<Packet_S2C_DismissGeneralRes>(u8{0}, request.generalId);
}
