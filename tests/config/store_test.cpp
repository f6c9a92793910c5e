#include "config/entity_manager.h"
#include "config/lookups/store_lookups.h"
#include "fixture.h"

namespace {

struct Store : ConfigTest, StoreLookups {
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
};

TEST_F(Store, IndexesEachTableOnFirstUse) {
  using enum XML_NAME;
  const struct {
    XmlRecord (*get)(int);
    XML_NAME table;
    const char *section, *tag, *key = "ident";
  } cases[] = {
      {getGameFormation, Formation, "", "Formation"},
      {getGameTech, Tech, "", "Tech"},
      {getGameNPCDialog, NPCDialog150, "", "Dialog"},
      {getCollectionEventInfo, LevyEventCfg, "", "Event"},
      {getPatrolAreaInfo, Patrol, "Areas", "Area"},
      {getPatrolLocationInfo, Patrol, "Locations", "Location"},
      {getPatrolPersonInfo, Patrol, "Persons", "Person"},
      {getMedalInfo, Medal, "", "Medal"},
      {getMedalInfo, SeniorMedal, "", "SeniorMedal"},
      {getGameGuide, NewbieGuide1, "", "Guide"},
      {getVitalityItem, Liveness, "ItemList", "Item"},
      {getVitalityScoreReward, Liveness, "LivenessList", "Liveness"},
      {getVitalityDayReward, Liveness, "CheckinList", "Checkin"},
      {getOnlineReward, OnlineReward, "OnlineRewards", "Online"},
      {getOfflineReward, OnlineReward, "OfflineRewards", "Offline"},
      {getOnceReward, OnlineReward, "OnceRewards", "Once"},
      {getLoginReward, OnlineReward, "LoginRewards", "Login"},
      {getFirstPayReward, OnlineReward, "FirstPayRewards", "FirstPay"},
      {getHuntingAnimal, Hunting, "Animals", "Animal"},
      {getHuntingPath, Hunting, "Layers", "Path"},
      {getItemCastXml, ItemCast, "", "Cast", "oriItemId"},
      {getCityBattleItem, CityFightItem, "", "Item"},
      {getMaterialInfo, Material, "", "Material"},
  };
  std::map<XML_NAME, std::string> contents;
  for (const auto& c : cases) {
    const int id = &c - cases;
    const auto rows = strf("<%s %s='%d'/><%s %s='%d' n='later'/>", c.tag, c.key, id, c.tag, c.key, id);
    contents[c.table] += *c.section ? strf("<%s>%s</%s>", c.section, rows.c_str(), c.section) : rows;
  }
  for (const auto& [table, rows] : contents) writeTable(package, table, "<R>" + rows + "</R>");
  for (const auto& c : cases) {
    EXPECT_EQ(c.get(&c - cases).text("n"), "later") << c.tag;
    EXPECT_FALSE(c.get(99));
  }
}

TEST_F(Store, IndexesOnceEvenWhatWasUnreadableButFollowsMaterials) {
  EXPECT_FALSE(getGameTech(1));
  EXPECT_FALSE(getMaterialInfo(1));
  writeTable(package, XML_NAME::Tech, "<R><Tech ident='1'/></R>");
  writeTable(package, XML_NAME::Material, "<R><Material ident='1'/></R>");
  EXPECT_FALSE(getGameTech(1));
  EXPECT_TRUE(getMaterialInfo(1));
}

TEST_F(Store, ServesTasksAndWorldMapsAfterTheirLoaders) {
  writeTable(package, XML_NAME::Task, "<R><Task ident='1'/></R>");
  writeTable(package, XML_NAME::TaskText, "<R><HyperText ident='t.1'/></R>");
  writeTable(package, XML_NAME::WorldFightResource, "<R><Object ident='1'/></R>");
  EXPECT_FALSE(getTaskInfo(1));
  for (int visit = 0; visit < 2; ++visit) {
    store.initTaskCfg();
    store.initWorldFightResMapCfg();
    EXPECT_TRUE(getTaskInfo(1) && getTaskTextInfo("t.1") && getWorldMapCityResItem(1));
  }
  tables::put(XML_NAME::WorldFightResource, "<R><Object ident='2'/></R>");
  store.initWorldFightResMapCfg();
  EXPECT_EQ(store.worldFightResources.records().integers("ident"), Ints{2});
}

TEST_F(Store, SortsItemsByTheirCurrency) {
  tables::put(XML_NAME::Items, R"(<R><Item ident="9" costType="15"/><Item ident="2" costType="16"/>
      <Item ident="3" costType="15"/><Item ident="4" costType="33"/><Item ident="5" costType="17"/></R>)");
  EXPECT_EQ(getPurpleCostItemIds(), (Ints{9, 3}));
  EXPECT_EQ(getOrangeCostItems().integers("ident"), Ints{2});
  EXPECT_EQ(store.cityBattleCostItems.integers("ident"), Ints{4});
  EXPECT_FALSE(getItemInfo(1));
  EXPECT_EQ(store.items.records().integers("ident"), (Ints{2, 3, 4, 5, 9}));
}

TEST_F(Store, LoadsOnlyFloorsAndAreasThatExist) {
  for (int id : {58, 59, 64, 84, 85, 435}) writeTable(package, XML_NAME(id), "<R/>");
  for (int index : {-1, 0, 350, INT_MAX}) store.initTowerCfg(index);
  EXPECT_FALSE(getAreaBack(0) || getAreaBack(6));
  EXPECT_TRUE(getAreaBack(1));
  for (int id : {58, 64, 84, 435}) EXPECT_FALSE(config::loadedTable(XML_NAME(id))) << id;
  EXPECT_TRUE(config::loadedTable(XML_NAME::FirstTowerFloor));
}

TEST_F(Store, SumsMedalExperienceAndSearchesAncientCitiesInDepth) {
  EXPECT_EQ(getJunYinEXPByLevel(3), 0);
  tables::put(XML_NAME::JunYinEXP, "<R><E level='1' exp='10'/><E level='3' exp='30'/><E level='2' exp='20'/></R>");
  EXPECT_EQ(getJunYinEXPByLevel(3), 30);
  const XmlRecord root = tables::put(XML_NAME::Ancient, "<R><A ident='1'><B><C ident='2'/></B></A><D ident='2'/></R>");
  EXPECT_EQ(getAncientCityArmyInfoById(2, root).tag(), "C");
  EXPECT_EQ(getAncientCityInfoByCityId(2).tag(), "D");
  EXPECT_FALSE(getAncientCityArmyInfoById(0, nullptr));
}

TEST_F(Store, KeepsCampaignMapsUnderTheirOwnIdent) {
  writeTable(package, XML_NAME(465), R"(<Map ident="77" background="b.jpg"><Object ident="1"/><Troop ident="5"/>
      <Object type="1" premiseObjectId="7"/><Object type="1" premiseObjectId="9"/><Object type="4" premiseObjectId="9"/></Map>)");
  writeTable(package, XML_NAME(575), "<Map ident='78'/>");
  writeTable(package, XML_NAME(723), "<Map ident='79'/>");
  for (int id : {6, 30, 31}) store.initCampaignCfg(id, true);
  store.initHardCampaignCfg(10042, true);
  store.initEliteCfg(3, true);

  EXPECT_EQ(timesLogged("can not find the campaign config : 6"), 1);
  EXPECT_TRUE(store.isCampaignLoaded(30) && store.isHardCampaignLoaded(10042));
  EXPECT_FALSE(store.isCampaignLoaded(6) || store.isCampaignLoaded(31) || store.isHardCampaignLoaded(30));
  EXPECT_TRUE(store.hardCampaignMaps.contains(78) && store.eliteMaps.contains(79));

  const GameCampaginMapInfo map = store.campaignMaps.at(77);
  EXPECT_EQ(map.background, "b.jpg");
  EXPECT_TRUE(map.object(1) && map.troop(5) && !map.troop(1));
  EXPECT_EQ(map.getPassCounts(), 1);
  EXPECT_EQ(map.getNpcCounts(true), 4);
  EXPECT_EQ(map.getNpcCounts(false), 3);
}

TEST_F(Store, GivesEveryCampaignMapToExactlyOneCampaign) {
  for (int id = 435; id <= 720; ++id) tables::put(XML_NAME(id), strf("<Map ident='%d'/>", id));
  for (int id = 0; id < 300; ++id) store.initCampaignCfg(id, false), store.initHardCampaignCfg(10000 + id, false);
  EXPECT_EQ(store.campaignMaps.size(), 174u);
  EXPECT_EQ(store.hardCampaignMaps.size(), 112u);
  store.campaignMaps.merge(store.hardCampaignMaps);
  EXPECT_EQ(store.campaignMaps.size(), 286u);
}

}  // namespace
