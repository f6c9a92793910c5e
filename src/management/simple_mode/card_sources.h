#pragma once

#include "config/xml_data.h"
#include "engine/node.h"

namespace management {

struct SkillCardResourceData {
  int campaign, stage;
};

// Which hard stages drop which skill card. Loading a campaign is costly, so it takes one at a time.
class CCGameSimpleData : public Node {
 public:
  enum State { kNotStarted, kBuilding, kComplete };

  static CCGameSimpleData* SharedInstance();
  static XmlRecords cards();
  static constexpr int kCardWithoutStages = 17;

  State getStateSkillCardInit() const { return state_; }
  void StartInitSkillCard();
  void InitSkillCardResource(float);
  void InitSkillCardResourceAll();
  std::vector<SkillCardResourceData> getSkillCardResoureces(int cardId) const;

 private:
  void getCampaignCFG();

  std::map<int, std::vector<SkillCardResourceData>> sources_;
  XmlRecords campaigns_;
  int next_ = 0;
  State state_ = kNotStarted;
};

}  // namespace management
