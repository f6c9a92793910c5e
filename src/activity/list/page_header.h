#pragma once

#include "ui/kit/kit.h"

namespace activity {

class allActivityDialog;

// The frame of an activity's page: what it is about, how long it runs, and the titles of its reward list.
class activityContent : public Layer {
 public:
  activityContent(int type, int tiers, allActivityDialog* dialog);

  void waitGetCropsRewards(float);

 private:
  void addColumnTitles();
  void addTimes();
  void explain(int tiers);
  void describe(const Text& text);
  void addBelow(const std::vector<Run>& runs);
  void describeUnderHeading(const Text& text, float size);
  void explainGuildRewards();
  void explainRebuilding();
  void addPortraits(const std::vector<int>& generalIds);
  void addFinds();
  void getCropsRewardsCallback();

  int type_;
  allActivityDialog* dialog_;  // its parent
  Sprite *panel_, *frame_;
};

// The highest level with guild rewards that the player's guild has reached.
std::optional<int> reachedGuildTier();

}  // namespace activity
