// Raising a general's skill, and winning the cards for it.

#include "config/entity_manager.h"
#include "config/lookups/skill_lookups.h"
#include "host/server/samples/campaign_attack.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/generals.h"
#include "protocol/warehouse.h"

namespace {

constexpr u16 kUniversalCard = 17;
constexpr int kCardReward = 53;

struct Cards {
  std::map<u16, u32> counts{{1, 120}, {2, 15}, {3, 80}, {4, 60}, {5, 40}, {kUniversalCard, 200}};
};

void tellCards(Reply& reply) {
  Packet_S2C_SkillCardInfo all;
  for (auto [card, count] : reply.kept<Cards>().counts) all.cards.push_back({card, count});
  reply(2949, all);
}

}  // namespace

AT_LOGIN { tellCards(reply); }

SAMPLE(Packet_C2S_GeneralSkillLevelUp) {
  SGeneralInfo* general = reply.lord.general(request.generalId);
  if (!general) return;
  const u16 own = SkillLookups::getSkillUpgradeInfoBySkillId(general->skillId).integer("type");
  u32& cards = reply.kept<Cards>().counts[request.cardKind ? kUniversalCard : own];
  cards -= std::min<u32>(cards, SkillLookups::getSkillUpgradeCostByLvl(++general->skillLevel));
  reply(2948, request.generalId, general->skillLevel, u8{0});
  tellCards(reply);
}

SAMPLE(Packet_C2S_GetInstanceNpcNum) {
  Packet_S2C_InstanceNpcNum counts;
  for (const auto& stage : request.stages) {
    const Attempts::Army& army = attemptsOn(reply, stage.npcId);
    counts.npcs.push_back({kAttacksADay - army.made, army.paid});
  }
  reply(4267, counts);
}

SAMPLE(Packet_C2S_RequestBattleHard_PVE) {
  for (const auto& [id, map] : CCGameEntityManager::gameEntityManager->hardCampaignMaps) {
    for (XmlRecord card : map.object(request.npcId).children("Reward").where("costType", kCardReward))
      reply.kept<Cards>().counts[card.integer("value")] += card.integer("num");
  }
  tellCards(reply);
}
