// Raising a general's skill, and how often its cards can still be won today.

#include "config/lookups/skill_lookups.h"
#include "host/server/samples/campaign_attack.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/generals.h"

namespace {

constexpr u16 kUniversalCard = 17;

}  // namespace

SAMPLE(Packet_C2S_GeneralSkillLevelUp) {
  SGeneralInfo* general = reply.lord.general(request.generalId);
  if (!general) return;
  const u16 own = SkillLookups::getSkillUpgradeInfoBySkillId(general->skillId).integer("type");
  reply.payThing(kSkillCard, request.cardKind ? kUniversalCard : own,
                 SkillLookups::getSkillUpgradeCostByLvl(general->skillLevel + 1));
  reply.answer<Packet_S2C_GeneralSkillLevelUp>(request.generalId, ++general->skillLevel, u8{0});
}

SAMPLE(Packet_C2S_GetInstanceNpcNum) {
  Packet_S2C_InstanceNpcNum counts;
  for (const auto& stage : request.stages) {
    const Attempts::Army& army = attemptsOn(reply, stage.stageId, stage.npcId);
    counts.npcs.push_back({kAttacksADay - army.made, army.paid});
  }
  reply(counts);
}
