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

constexpr u16 kLastCandidate = 30;

}  // namespace

void leaveService(Lord& lord, u32 generalId) {
  auto isHe = [=](const auto& record) { return record.generalId == generalId; };
  std::erase_if(lord.generals, isHe);
  for (Formation_Info& formation : lord.formations.formationList) std::erase_if(formation.members, isHe);
}

VETERAN { lord.character.extraGeneralSlots = 20; }

SAMPLE(Packet_C2S_GetRecruitGeneral_Ids) {
  Packet_S2C_CruiteGeneralIds candidates;
  for (u16 id = 1; id <= kLastCandidate; ++id) {
    const bool hasRisen = reply.lord.general(StoreLookups::getGeneralInfo(id).integer("nextId"));
    if (!reply.lord.general(id) && !hasRisen) candidates.entries.push_back({id});
  }
  for (u32 ident : reply.kept<SpecialGenerals>().won) {
    const u16 id = GeneralLookups::getGeneralSuperIdent(ident).integer("generalId");
    if (!reply.lord.general(id)) candidates.entries.push_back({id});
  }
  for (u32 id : reply.kept<SpecialGenerals>().guests) {
    if (!reply.lord.general(id)) candidates.entries.push_back({u16(id)});
  }
  for (const GeneralSchoolChild& child : reply.kept<Children>().all) {
    const bool isGeneral = child.generalId && child.stage >= ChildStage::kGraduated;
    if (isGeneral && !reply.lord.general(child.generalId)) candidates.entries.push_back({u16(child.generalId)});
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
