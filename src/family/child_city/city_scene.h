#pragma once

#include "family/school/school_looks.h"
#include "protocol/children_city.h"
#include "state/for_player.h"
#include "state/red_child_data.h"
#include "ui/kit/with_files.h"

namespace family {

// The city that a child governs for eight seasons.
class RedChildCityScene : public Scene {
 public:
  static inline ForPlayer<int> child_pos;
  static inline ForPlayer<XmlRecord> city_data;
  static inline ForPlayer<bool> isShowPolicyCost{true}, isShowPolicyCostGold{true}, isShowTeachCostGold{true};
  static inline ForPlayer<bool> isUseGold{true};  // for the policy that was pressed last

  static constexpr int kPolicyPrice = 50;

  RedChildCityScene();

  static void takeCity();  // the one that the server has last told of
  static const ChildCityGrade& grade();
  static u32 season() { return GlobelValue::s_redchildInfoReturn.season; }
  static bool inLastSeason() { return season() >= RedChildData::kSeasons - 1; }
  // One point always stays.
  static bool policiesCostGold() { return value(RedChildData::kActionPoints) <= 1; }
  static int value(int key) { return RedChildData::getRedChildPolicyValue(child_pos, key); }
  static std::vector<int> incidents(const std::string& list);  // an attribute of the city
  static std::vector<int> targetsOf(u32 season) { return incidents("quarter" + std::to_string(season + 1)); }
  static std::string description(XmlRecord incident) { return RedChildData::TickOutFontColor(incident.text("desc")); }
  static std::string policyText(const char* kind, u32 policy);  // "text" its name, "act" its deed, "add" its bonus
  static void tellPrice(i64 gold, const char* deed);            // to whoever isn't asked about it
  static i64 resource(int index);                               // one of the three that a season costs
};

// What follows the city's values, wherever on the scene it lies.
class ChildCityView {
 public:
  virtual void RefreshData() = 0;

 protected:
  ~ChildCityView() = default;
};

// The action points that are left of the season.
class ActionPointBar : public Node, public ChildCityView {
 public:
  explicit ActionPointBar(std::optional<Size> stretchedTo = {});
  void RefreshData() override;

 private:
  Sprite* fill_;
  Label* points_;
  float fullScale_;
};

// The city's picture and buttons.
class RedChildCityLayer : public Layer, public ChildCityView {
 public:
  static constexpr int kTag = 1234;

  RedChildCityLayer();
  static RedChildCityLayer* onScene() { return runningScene()->child<RedChildCityLayer>(kTag); }
  static void BackToSeraglioSence();

  void RefreshData() override;
  void RefreshHideIncidents();
  void RefreshQuarter();
  void changeSeason();
  void onEntranceFinished() override;

 private:
  void addButtons();
  Node* addPage(const char* name, int z);
  void showPolicies();
  void showTreasure();
  void showGuide();
  void toggleTargets();
  void HideIncidentCallBack(int incidentId);
  void goHome();
  void leave() { BackToSeraglioSence(); }
  void endGame();
  void askAboutSeason(const char* free, const char* paid);
  void checkSeasonCosts();
  void sendNextSeason();
  void waitRedChildCityInfo(float);
  void tellPolicyResult();
  void tellExploration();
  void closeClouds();
  void AnimRun_CloudOff();

  Sheets sheets_;
  Menu *menu_, *markers_;
  Label *treasuresLeft_, *freeChanges_;
  Weak<Node> targets_, clouds_;
};

// What he has dug out last, also when the treasure page has closed meanwhile.
void tellFoundSkill();
void tellFoundRewards();

}  // namespace family
