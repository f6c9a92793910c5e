// Taking generals into service and letting them go.

#include "host/server/samples/generals_recruit.h"

#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/family_children.h"
#include "host/server/samples/generals_epiphany.h"
#include "platform/log.h"
#include "protocol/requests/generals.h"
#include "state/child_stage.h"
#include "state/containers.h"

namespace {

constexpr u16 kLastCandidate = 30;

// Whom he has dismissed, as they were. Each may be taken back.
struct Dismissed {
  std::map<u32, SGeneralInfo> generals;
};

// He himself, or the later stage in which he was dismissed; 0 if he serves, in whatever stage.
u32 candidateFor(Lord& lord, u32 generalId) {
  u32 candidate = generalId;
  for (u32 id = generalId; id != 0; id = StoreLookups::getGeneralInfo(id).integer("nextId")) {
    if (lord.general(id)) return 0;
    if (lord.kept<Dismissed>().generals.contains(id)) candidate = id;
  }
  return candidate;
}

}  // namespace

// The game's own table knows what the school has made of a child. A server that is a process of its own has another
// one.
static void enrol(const GeneralSchoolChild& child) {
  const XmlRecord row = StoreLookups::getGeneralInfo(child.generalId);
  if (!row) return;
  const std::pair<const char*, double> figures[] = {{"leader", child.leader},
                                                    {"strength", child.strength},
                                                    {"intellect", child.intellect},
                                                    {"leaderIncrease", child.leaderIncrease},
                                                    {"strengthIncrease", child.strengthIncrease},
                                                    {"intellectIncrease", child.intellectIncrease}};
  for (const auto& [name, value] : figures) row.set(name, strf("%.1f", std::trunc(value * 10 + 1e-6) / 10));
  row.set("skillId", std::to_string(child.skillId));
}

void leaveService(Lord& lord, u32 generalId) {
  if (const SGeneralInfo* general = lord.general(generalId)) {
    lord.character.trainingCount -= general->trainLeftSeconds > 0;
    lord.character.seaTrainingCount -= general->navyTrainLeftSeconds > 0;
  }
  auto isHe = [=](const auto& record) { return record.generalId == generalId; };
  std::erase_if(lord.generals, isHe);
  for (Formation_Info& formation : lord.formations.formationList) std::erase_if(formation.members, isHe);
  lord.kept<Dismissed>().generals.erase(generalId);
}

u32 presentNumber(Lord& lord, u32 generalId) {
  while (generalId != 0 && !lord.general(generalId))
    generalId = StoreLookups::getGeneralInfo(generalId).integer("nextId");
  return generalId;
}

VETERAN { lord.character.extraGeneralSlots = 20; }

SAMPLE(Packet_C2S_GetRecruitGeneral_Ids) {
  std::set<u32> candidates;
  const auto offer = [&](u32 id) { candidates.insert(candidateFor(reply.lord, id)); };
  for (u32 id = 1; id <= kLastCandidate; ++id) offer(id);
  for (const auto& [id, general] : reply.kept<Dismissed>().generals) offer(id);
  for (u32 ident : reply.kept<SpecialGenerals>().won)
    offer(GeneralLookups::getGeneralSuperIdent(ident).integer("generalId"));
  for (u32 id : reply.kept<SpecialGenerals>().guests) offer(id);
  for (const GeneralSchoolChild& child : reply.kept<Children>().all) {
    if (child.generalId == 0 || child.stage < ChildStage::kGraduated) continue;
    enrol(child);
    offer(child.generalId);
  }
  candidates.erase(0);
  Packet_S2C_CruiteGeneralIds answer;
  for (u32 id : candidates) answer.entries.push_back({u16(id)});
  reply(answer);
}

FALLBACK(Packet_C2S_GeneralInfos) {
  if (reply.lord.general(request.generalId)) return reply.general(request.generalId);
  const auto& dismissed = reply.kept<Dismissed>().generals;
  const auto former = dismissed.find(request.generalId);
  reply(request, u8{0}, former != dismissed.end() ? former->second : Lord().addGeneral(request.generalId));
}

SAMPLE(Packet_C2S_RecruitGeneral) {
  reply.pay(kSilver, StoreLookups::getGeneralInfo(request.generalId).integer("cost"));
  SGeneralInfo& recruit = reply.lord.addGeneral(request.generalId);
  if (auto former = reply.kept<Dismissed>().generals.extract(request.generalId)) recruit = former.mapped();
  if (const auto* child = findBy(reply.kept<Children>().all, &GeneralSchoolChild::generalId, request.generalId))
    recruit.skillId = child->skillId;
  reply.general(request.generalId);
  reply.answer<Packet_S2C_CruiteGeneral_Res>(u8{0}, request.generalId);
}

SAMPLE(Packet_C2S_DismissGeneral) {
  if (const SGeneralInfo* general = reply.lord.general(request.generalId)) {
    SGeneralInfo former = *general;
    former.trainLeftSeconds = former.navyTrainLeftSeconds = former.eliteForceId = 0;
    leaveService(reply.lord, request.generalId);
    reply.kept<Dismissed>().generals[request.generalId] = former;
  }
  reply.answer<Packet_S2C_DismissGeneralRes>(u8{0}, request.generalId);
}
