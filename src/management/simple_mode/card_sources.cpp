#include "management/simple_mode/card_sources.h"

#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "config/xml_config.h"

namespace management {

constexpr int kHardCampaign = 4, kSkillCardReward = 53;

CCGameSimpleData* CCGameSimpleData::SharedInstance() {
  static const auto& m_data = *new Ref<CCGameSimpleData>(make<CCGameSimpleData>());  // outlives the scheduler
  return m_data;
}

XmlRecords CCGameSimpleData::cards() { return config::table(XML_NAME::SkillCard).children("SkillCard"); }

void CCGameSimpleData::getCampaignCFG() {
  campaigns_ = config::table(XML_NAME::CampaignCfg).children("Campaign").where("type", kHardCampaign);
  next_ = 0;
}

void CCGameSimpleData::StartInitSkillCard() {
  if (state_ != kNotStarted) return;
  state_ = kBuilding;
  getCampaignCFG();
  resume();
  schedule(&CCGameSimpleData::InitSkillCardResource, 0.2f);
}

void CCGameSimpleData::InitSkillCardResource(float) {
  if (next_ == campaigns_.count()) {
    state_ = kComplete;
    return unschedule(&CCGameSimpleData::InitSkillCardResource);
  }
  const int campaign = campaigns_[next_++].ident();
  auto& store = *CCGameEntityManager::gameEntityManager;
  store.initHardCampaignCfg(campaign, true);
  const auto map = store.hardCampaignMaps.find(CampaignLookups::getCampainMapId(campaign));
  if (map == store.hardCampaignMaps.end()) return;
  for (XmlRecord stage : map->second.objects) {
    for (XmlRecord reward : stage.children("Reward").where("costType", kSkillCardReward))
      sources_[reward.integer("value")].push_back({campaign, stage.ident()});
  }
}

void CCGameSimpleData::InitSkillCardResourceAll() {
  StartInitSkillCard();
  while (state_ != kComplete) InitSkillCardResource(0);
}

std::vector<SkillCardResourceData> CCGameSimpleData::getSkillCardResoureces(int cardId) const {
  const auto found = sources_.find(cardId);
  return found != sources_.end() ? found->second : std::vector<SkillCardResourceData>();
}

}  // namespace management
