#pragma once

#include "config/xml_data.h"
#include "engine/label.h"
#include "engine/menu.h"

class ListView;

namespace daily {

// The rewards that a campaign's score unlocks, and the button that claims them one after the other.
class AchievementReward : public Node {
 public:
  static constexpr Vec kAt{592, 60};

  explicit AchievementReward(bool hard);

  void updataReward(int campaignId, XmlRecords rewards);
  void menuOneKeyCallback();
  void waitRes(float);

 private:
  struct Row {
    int needScore;
    TextNode *score, *reward;
    MenuItem* select;  // shown while it can be claimed

    void markTaken() const;
  };

  Node* addRow(XmlRecord reward);
  void select(MenuItem* item);

  bool hard_, oneKey_ = false;
  int campaignId_ = 0;
  size_t claimedRow_ = 0;
  XmlRecords rewards_;
  std::vector<Row> rows_;
  TextNode* score_;
  ListView* list_;
};

}  // namespace daily
