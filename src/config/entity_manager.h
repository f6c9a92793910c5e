#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "config/campaign_map.h"
#include "config/table_files.h"
#include "config/text_table.h"
#include "config/xml_data.h"

// Records by key, in ascending key order. It never holds "none".
template <class Key>
struct RecordMap : std::map<Key, XmlRecord> {
  // None for an unknown key.
  XmlRecord operator[](const Key& key) const {
    auto found = this->find(key);
    return found != this->end() ? found->second : nullptr;
  }

  void put(const Key& key, XmlRecord record) {
    this->insert_or_assign(this->end(), key, record);
    m_listed = false;
  }

  void clear() { *this = {}; }

  // All of them, for questions about other attributes than the key.
  const XmlRecords& records() const {
    if (!std::exchange(m_listed, true)) {
      std::vector<XmlRecord> all;
      for (const auto& entry : *this) all.push_back(entry.second);
      m_records = std::move(all);
    }
    return m_records;
  }

 private:
  mutable XmlRecords m_records;
  mutable bool m_listed = false;
};

// The store: indexes over the tables that screens ask most, the game texts, and the campaign maps. The look-ups of
// CCDataTools call the loaders, so few others need to. A member must not be read while another thread loads it.
class CCGameEntityManager {
 public:
  using ById = RecordMap<int>;
  using ByName = RecordMap<std::string>;
  using Maps = std::map<unsigned, GameCampaginMapInfo>;

  static CCGameEntityManager* gameEntityManager;

  // The start-up load.
  void initGameConfig();
  void initWorldFightMapCfg();
  void initOtherXMLCfg();
  void initXMLCfg(XML_NAME table);

  // These index their table the first time only, even if it could not be read.
  void initCityBattleItemCfg();
  void initItemCastCfg();
  void initHuntingCfg();
  void initRewardCfg();
  void initLivenessCfg();
  void initNewBieGuideCfg();
  void initMedalCfg();
  void initPatrolCfg();
  void initCollectionEventCfg();
  void initTechCfg();
  void initNPCDialogCfg();
  void initFormationCfg();
  void initBattleSoldiers();
  void initTowerCfg(int index);  // the floor index + 1

  // These follow their table on every call.
  void initWorldFightResMapCfg();
  void initMaterialConfig();
  void initTaskCfg();

  // Campaign maps, each loaded once.
  void initCampaignCfg(int campaignId, bool check);
  void initHardCampaignCfg(int campaignId, bool check);
  void initEliteCfg(int mapId, bool check);
  bool isCampaignLoaded(int campaignId) const { return m_loadedCampaigns.contains(campaignId); }
  bool isHardCampaignLoaded(int campaignId) const { return m_loadedHardCampaigns.contains(campaignId); }

  Maps campaignMaps;  // by the ident of the map's root
  Maps hardCampaignMaps;
  Maps eliteMaps;
  TextTable gameTexts;
  TextTable textColours;
  ById soldiers;
  ById skills;
  ById generals;
  ById items;
  ById campaigns;
  ById formations;
  ById techs;
  ById npcDialogs;
  ById collectionEvents;
  ById tasks;
  ById worldFightObjects;
  ById worldFightResources;
  ByName taskTexts;
  ByName hyperTexts;
  ByName simpleTexts;
  ById patrolAreas;
  ById patrolLocations;
  ById patrolPersons;
  ById medals;  // senior medals too
  ById guides;
  ByName battleSoldiers;  // by file name
  ByName battleSkills;    // by skill name
  ById livenessItems;
  ById livenessRewards;
  ById checkinRewards;
  ById onlineRewards;
  ById offlineRewards;
  ById onceRewards;
  ById loginRewards;
  ById firstPayRewards;
  ById huntingAnimals;
  ById huntingPaths;
  std::vector<int> purpleCostItemIds;
  std::vector<int> orangeCostItemIds;
  XmlRecords cityBattleCostItems;  // items with the cost type 33
  ById itemCasts;                  // by the item that is recast
  ById cityBattleItems;
  ById materials;

 private:
  XmlRecord firstUse(XML_NAME table, bool check = true);
  XmlRecord newTree(XML_NAME table, bool check);

  // The tree that each table's indexes were made from.
  std::array<std::optional<XmlRecord>, kTableFileCount> m_indexed;
  std::set<int> m_loadedCampaigns, m_loadedHardCampaigns, m_loadedElites;
};
