#pragma once

#include "config/xml_data.h"

// The tables of the cross-server team raid.

namespace CfgType {

struct RaidLayer {
  std::string name;
  int needLevel = 0;  // of the main city
};

struct RaidObjectReward {
  int value = 0;  // an item
};

// An enemy on the map.
struct RaidObject {
  int ident = 0, troops = 0;
  int x = 0, y = 0;  // y counts down from the picture's top
  std::string name, talk;
  std::vector<RaidObjectReward> rewards;
};

struct RaidTroopArmy {
  int generalId = 0, index = 0, skillLevel = 0, soldierId = 0;
};

struct RaidTroop {
  std::vector<RaidTroopArmy> army;
};

struct RaidMap {
  std::string background;
  std::vector<RaidObject> objects;  // messages and masks name them by their place here
  std::map<int, RaidTroop> troops;

  const RaidObject& object(size_t index) const;  // an empty one beyond the list
};

}  // namespace CfgType

// An unknown raid gives an empty record.
class RaidCfg {
 public:
  static RaidCfg* getInstance();

  CfgType::RaidLayer getRaidLayerByID(int id) const;
  const CfgType::RaidMap& getRaidMapByID(int id);

 private:
  RaidCfg() { init(); }
  void init();
  const CfgType::RaidMap& initRaidMap(int id);

  std::map<int, CfgType::RaidLayer> layers_;
  std::map<int, CfgType::RaidMap> maps_;
};
