// Taking generals into service and letting them go.

#include "host/server/samples/generals_recruit.h"

#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/family_children.h"
#include "host/server/samples/generals_epiphany.h"
#include "host/server/samples/generals_training.h"
#include "host/server/samples/generals_upbringing.h"
#include "platform/log.h"
#include "protocol/requests/generals.h"
#include "state/child_stage.h"
#include "state/containers.h"

namespace {

constexpr u16 kLastCandidate = 30;

// Whom he has dismissed, as they were. Each may be taken back.
struct Dismissed {
  std::map<u32, SGeneralInfo> generals;
  std::map<u8, SGeneralInfo> pupils;  // who are back at school, by their slots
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

// As he was, for the day when he is taken back. A blank record for somebody who has never served.
SGeneralInfo letGo(Lord& lord, u32 generalId) {
  auto& dismissed = lord.kept<Dismissed>().generals;
  SGeneralInfo former = dismissed.contains(generalId) ? dismissed[generalId] : SGeneralInfo();
  if (const SGeneralInfo* general = lord.general(generalId)) former = *general;
  former.trainLeftSeconds = former.navyTrainLeftSeconds = former.eliteForceId = 0;
  leaveService(lord, generalId);
  if (lord.mainGeneral == generalId) lord.mainGeneral = 0;
  return former;
}

// It may have another face by now, whose number takes over all that is known of it, and may have learnt to lead other
// soldiers.
void resume(Lord& lord, SGeneralInfo& recruit, SGeneralInfo former) {
  if (former.generalId != recruit.generalId)
    upbringingOf(lord, recruit.generalId) = std::exchange(upbringingOf(lord, former.generalId), {});
  const auto kindOf = [](u32 soldier) { return StoreLookups::getSoldierInfo(soldier).integer("type"); };
  former.generalId = recruit.generalId;
  if (kindOf(former.soldierId1) != kindOf(recruit.soldierId1)) {
    former.activeSoldierId = recruit.activeSoldierId;
    former.soldierId1 = recruit.soldierId1;
    former.soldierId2 = recruit.soldierId2;
    former.soldierLock = former.transferTimes = 0;
  }
  recruit = former;
}

}  // namespace

void enrol(const GeneralSchoolChild& child) {
  const XmlRecord row = StoreLookups::getGeneralInfo(child.generalId);
  if (!row) return;
  const std::pair<const char*, double> figures[] = {{"leader", child.leader},
                                                    {"strength", child.strength},
                                                    {"intellect", child.intellect},
                                                    {"leaderIncrease", child.leaderIncrease},
                                                    {"strengthIncrease", child.strengthIncrease},
                                                    {"intellectIncrease", child.intellectIncrease}};
  for (const auto& [name, value] : figures) row.set(name, strf("%.1f", std::trunc(value * 10 + 1e-6) / 10));
  row.set("name", child.name);
  row.set("occupationType", std::to_string(child.occupationType));
  row.set("skillId", std::to_string(child.skillId));
}

void sendToSchool(Lord& lord, const GeneralSchoolChild& child) {
  const SGeneralInfo former = letGo(lord, child.generalId);
  if (former.generalId != 0) lord.kept<Dismissed>().pupils[child.slot] = former;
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

void renumber(Reply& reply, u32 from, u32 to) {
  if (reply.lord.mainGeneral == from) reply.lord.mainGeneral = to;
  for (practice::Item& worn : reply.lord.bag) {
    if (worn.generalId == from) worn.generalId = to;
  }
  renumberArmy(reply, from, to);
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
  const auto* child = findBy(reply.kept<Children>().all, &GeneralSchoolChild::generalId, request.generalId);
  if (child) enrol(*child);
  SGeneralInfo& recruit = reply.lord.addGeneral(request.generalId);
  auto& [dismissed, pupils] = reply.kept<Dismissed>();
  if (auto former = dismissed.extract(request.generalId)) recruit = former.mapped();
  if (child) {
    if (auto former = pupils.extract(child->slot)) resume(reply.lord, recruit, former.mapped());
    reckon(recruit);
  }
  reply.general(request.generalId);
  reply.answer<Packet_S2C_CruiteGeneral_Res>(u8{0}, request.generalId);
}

SAMPLE(Packet_C2S_DismissGeneral) {
  if (reply.lord.general(request.generalId))
    reply.kept<Dismissed>().generals[request.generalId] = letGo(reply.lord, request.generalId);
  reply.answer<Packet_S2C_DismissGeneralRes>(u8{0}, request.generalId);
}
