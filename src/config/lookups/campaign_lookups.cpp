/*
 * Answers questions about campaigns, the player's level cap, the elite campaign and the ancient
 * battles. Campaign rows come from two places: the raw configuration table, and the records held
 * by the shared entity manager, which can also load a campaign's map on demand. The order of
 * campaigns is a chain of parent idents, and hard campaigns are reached through the normal ones
 * they hang on. The level cap also depends on which campaigns the player has passed.
 */
#include "config/lookups/campaign_lookups.h"

#include "config/entity_manager.h"
#include "config/lookups/store_lookups.h"
#include "state/player.h"

using config::table;

namespace {

constexpr int kHardType = 4;
constexpr int kFirstAncientBattleLevel = 150;
// These are the type numbers written in the table. They differ from the Exhibits flags that
// callers get.
enum ExhibitionType { kEnemySkill = 0, kEnemySoldier = 1 };

// The cap that holds until the campaign is passed. The table of limits takes over after these.
constexpr struct { int campaignId, level; } kEarlyCaps[] = {{1, 20}, {2, 40}, {4, 60}, {9, 800}, {13, 100}, {32, 110}};

CCGameEntityManager& store() { return *CCGameEntityManager::gameEntityManager; }
XmlRecords campaignRows() { return config::loadedTable(XML_NAME::CampaignCfg).children("Campaign"); }
XmlRecords levelLimits() { return table(XML_NAME::LevelLimit).children("Limit"); }
bool isHard(XmlRecord campaign) { return campaign.integer("type") == kHardType; }
// A hard campaign carries the ident of its normal form as parentId, so this finds the hard form
// from the normal one.
XmlRecord hardFormOf(int campaignId) {
  return store().campaigns.records().find("parentId", campaignId, "type", kHardType);
}

}  // namespace

int CampaignLookups::getCampainMapId(int campaignId) { return campaignRows().byIdent(campaignId).integer("mapId"); }
std::string CampaignLookups::getCampaginTitle(int campaignId) {
  return campaignRows().byIdent(campaignId).text("name");
}

std::string CampaignLookups::getTroopBackImage(int campaignId, std::string_view troopName) {
  // The map is filled by loading the campaign, so this has to come before the search below.
  if (!store().isCampaignLoaded(campaignId)) store().initCampaignCfg(campaignId, true);
  const auto map = store().campaignMaps.find(getCampainMapId(campaignId));
  return map != store().campaignMaps.end() ? map->second.troops.find("name", troopName).text("battleBg") : "";
}

// The hard form of this campaign has the same parentId as its followers, and has to be filtered
// out.
XmlRecords CampaignLookups::getNextCampagins(int campaignId) {
  return store().campaigns.records().where("parentId", campaignId).whereIf(std::not_fn(isHard));
}

// Goes from the hard campaign to its normal form, on to the normal followers, and back to their
// hard forms. Followers without a hard form are left out.
XmlRecords CampaignLookups::getNextHardCampagins(int campaignId) {
  const XmlRecord campaign = StoreLookups::getCampaginCfg(campaignId);
  if (!isHard(campaign)) return {};
  std::vector<XmlRecord> next;
  for (XmlRecord normal : getNextCampagins(campaign.integer("parentId"))) {
    if (const XmlRecord hard = hardFormOf(normal.ident())) next.push_back(hard);
  }
  return next;
}

// A normal campaign just returns its parent. A hard one takes two steps: if its normal form is 5
// and the parent of 5 is 4, the result is the hard form of 4, or null if there is none.
XmlRecord CampaignLookups::getPreCampagins(int campaignId) {
  const XmlRecord campaign = StoreLookups::getCampaginCfg(campaignId);
  const XmlRecord parent = campaign ? StoreLookups::getCampaginCfg(campaign.integer("parentId")) : nullptr;
  return parent && isHard(campaign) ? hardFormOf(parent.integer("parentId")) : parent;
}

// Several rows may share the ident, and the first that shows something decides. A row without an
// Exhibitions section ends the search. Soldiers and skills together give 1 + 2 = 3.
int CampaignLookups::getCampainIsHaveSoldierOrSkillInfo(int campaignId) {
  for (XmlRecord campaign : campaignRows().where("ident", campaignId)) {
    if (!campaign.child("Exhibitions")) break;
    const XmlRecords shown = campaign.section("Exhibitions", "Exhibition");
    const int kinds =
        (shown.find("type", kEnemySoldier) ? kShowsSoldiers : 0) + (shown.find("type", kEnemySkill) ? kShowsSkills : 0);
    if (kinds != 0) return kinds;
  }
  return 0;
}

XmlRecords CampaignLookups::getCampinSoldierOrSkilInfo(int campaignId, bool soldiers) {
  std::vector<XmlRecord> sections;
  for (XmlRecord campaign : campaignRows().where("ident", campaignId))
    sections.push_back(campaign.child("Exhibitions"));
  return XmlRecords(sections).children("Exhibition").where("type", soldiers ? kEnemySoldier : kEnemySkill);
}

// The first campaign not yet passed decides. A player who has passed 1 and 2 but not 4 gets 60,
// whatever was passed later.
int CampaignLookups::getCurMaxLvl() {
  for (const auto& cap : kEarlyCaps) {
    if (!player::pass(cap.campaignId)) return cap.level;
  }
  const XmlRecords limits = levelLimits();
  for (int i = 0; i < limits.count(); ++i) {
    // The cap is the level in the row before the first unpassed one: if that is row 3, row 2 gives
    // it. Rows 0 and 1 yield 0.
    if (!player::pass(limits[i].integer("campaignId"))) return i >= 2 ? limits[i - 1].integer("level") : 0;
  }
  return 0;
}

XmlRecord CampaignLookups::getLevelLimitInfo(int level) { return levelLimits().above("level", level); }

XmlRecords CampaignLookups::getSuperCampaigns() { return table(XML_NAME::EliteCfg).children("Layer"); }
XmlRecord CampaignLookups::getEliteCfg(int layer) { return getSuperCampaigns().byIdent(layer); }
int CampaignLookups::getEliteMapId(int layer) { return getEliteCfg(layer).integer("mapId"); }
XmlRecords CampaignLookups::getCardInfos() { return table(XML_NAME::EliteCard).children("EliteCard"); }
int CampaignLookups::getCardPriceById(int cardId) { return getCardInfos().byIdent(cardId).integer("value"); }

// Each band starts at its Name, and the bands must ascend. With Names 150, 160 and 170, level 165
// is first below 170, so the band before it, 160, supplies the stage. If that band lacks the
// stage, the loop goes on to the next band. A level that is not below any Name gets null.
XmlRecord CampaignLookups::getRewardByLvlAndNum(int level, int stage) {
  if (level < kFirstAncientBattleLevel) return nullptr;
  const XmlRecords bands = table(XML_NAME::AncientBattle).section("Levels", "Level");
  for (int i = 0; i < bands.count(); ++i) {
    if (level >= bands[i].integer("Name")) continue;
    if (i == 0) break;
    if (const XmlRecord found = bands[i - 1].children("Stage")[stage]) return found;
  }
  return nullptr;
}

XmlRecords CampaignLookups::getAncientBattleSpecialRewardInfo() {
  return table(XML_NAME::AncientBattle).section("SpecialRewards", "SpecialReward");
}
