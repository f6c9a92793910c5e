#include "config/campaign_map.h"

#include "config/entity_manager.h"
#include "config/xml_config.h"
#include "platform/log.h"

namespace {

constexpr int kScenery = 0;
constexpr int kWayOut = 4;

std::map<int, XmlRecord> byIdent(const XmlRecords& records) {
  std::map<int, XmlRecord> map;
  for (XmlRecord record : records) map[record.ident()] = record;
  return map;
}

XmlRecord lookUp(const std::map<int, XmlRecord>& map, int ident) {
  auto found = map.find(ident);
  return found != map.end() ? found->second : nullptr;
}

// Campaigns `first` to `last` have their maps in consecutive tables from `table` on.
struct Run {
  int first, last, table;
};

// clang-format off
constexpr Run kNormalRuns[] = {
    {1, 5, 435}, {7, 29, 440}, {30, 30, 465}, {31, 32, 463}, {33, 52, 466}, {53, 53, 496}, {54, 55, 486},
    {56, 56, 504}, {57, 58, 488}, {59, 59, 505}, {60, 65, 490}, {66, 66, 497}, {67, 68, 502}, {69, 69, 508},
    {70, 70, 498}, {71, 71, 501}, {72, 72, 499}, {73, 73, 506}, {74, 74, 500}, {75, 75, 507}, {76, 76, 509},
    {77, 77, 513}, {78, 80, 510}, {81, 99, 514}, {100, 100, 574}, {101, 101, 576}, {102, 102, 578}, {103, 103, 580},
    {147, 147, 581}, {148, 148, 583}, {149, 149, 585}, {150, 151, 587}, {152, 152, 590}, {153, 153, 592},
    {154, 154, 594}, {155, 155, 596}, {156, 156, 598}, {157, 157, 600}, {158, 158, 602}, {159, 159, 604},
    {160, 160, 606}, {161, 161, 608}, {162, 163, 610}, {164, 165, 613}, {166, 167, 617}, {168, 168, 621},
    {169, 169, 624}, {170, 170, 628}, {171, 171, 625}, {172, 172, 629}, {173, 174, 632}, {175, 176, 635},
    {177, 178, 639}, {179, 180, 643}, {181, 182, 647}, {183, 184, 651}, {185, 186, 655}, {187, 188, 659},
    {189, 189, 667}, {190, 191, 663}, {192, 193, 668}, {194, 195, 672}, {196, 197, 676}, {198, 199, 680},
    {200, 201, 684}, {202, 203, 688}, {204, 206, 692}, {207, 209, 697}, {210, 212, 703}, {213, 215, 709},
    {216, 218, 715},
};
constexpr Run kHardRuns[] = {
    {10001, 10041, 533}, {10042, 10042, 575}, {10043, 10043, 577}, {10044, 10044, 579}, {10045, 10045, 582},
    {10046, 10046, 584}, {10047, 10047, 586}, {10048, 10048, 589}, {10049, 10049, 591}, {10050, 10050, 593},
    {10051, 10051, 595}, {10052, 10052, 597}, {10053, 10053, 599}, {10054, 10054, 601}, {10055, 10055, 603},
    {10056, 10056, 605}, {10057, 10057, 607}, {10058, 10058, 609}, {10059, 10059, 612}, {10060, 10061, 615},
    {10062, 10063, 619}, {10064, 10065, 622}, {10066, 10066, 627}, {10067, 10067, 626}, {10068, 10068, 631},
    {10069, 10069, 630}, {10070, 10070, 634}, {10071, 10072, 637}, {10073, 10074, 641}, {10075, 10076, 645},
    {10077, 10078, 649}, {10079, 10080, 653}, {10081, 10082, 657}, {10083, 10084, 661}, {10085, 10086, 665},
    {10087, 10088, 670}, {10089, 10090, 674}, {10091, 10092, 678}, {10093, 10094, 682}, {10095, 10096, 686},
    {10097, 10098, 690}, {10099, 10100, 695}, {10101, 10103, 700}, {10104, 10106, 706}, {10107, 10109, 712},
    {10110, 10112, 718},
};
// clang-format on
constexpr Run kEliteRuns[] = {{1, 6, int(XML_NAME::FirstEliteMap)}};

// False when no table belongs to the id. A map that can't be read is tried again by the next call.
bool loadMap(std::span<const Run> runs, int id, bool check, std::set<int>& loaded, CCGameEntityManager::Maps& maps) {
  if (loaded.contains(id)) return true;
  auto run = std::find_if(runs.begin(), runs.end(), [&](const Run& r) { return r.first <= id && id <= r.last; });
  if (run == runs.end()) return false;

  const XML_NAME table = XML_NAME(run->table) + (id - run->first);
  if (XmlRecord root = config::table(table, check ? config::FileCheck::Set : config::FileCheck::Clear)) {
    maps[root.ident()] = GameCampaginMapInfo(root);
    loaded.insert(id);
  }
  return true;
}

}  // namespace

GameCampaginMapInfo::GameCampaginMapInfo(XmlRecord root)
    : background(root.text("background")),
      objects(root.children("Object")),
      troops(root.children("Troop")),
      objectsByIdent(byIdent(objects)),
      troopsByIdent(byIdent(troops)) {}

XmlRecord GameCampaginMapInfo::object(int ident) const { return lookUp(objectsByIdent, ident); }
XmlRecord GameCampaginMapInfo::troop(int ident) const { return lookUp(troopsByIdent, ident); }

int GameCampaginMapInfo::getPassCounts() const {
  const int finalStage = objects.where("type", kWayOut).last().integer("premiseObjectId");
  int count = 0;
  for (XmlRecord object : objects) {
    const int type = object.integer("type");
    if (type == kWayOut) continue;
    if (type != kScenery) ++count;
    if (object.integer("premiseObjectId") == finalStage) --count;
  }
  return count;
}

int GameCampaginMapInfo::getNpcCounts(bool all) const {
  return objects.count() - (all ? 0 : objects.where("type", kScenery).count());
}

void CCGameEntityManager::initCampaignCfg(int campaignId, bool check) {
  if (!loadMap(kNormalRuns, campaignId, check, m_loadedCampaigns, campaignMaps)) {
    logInfo("can not find the campaign config : %d", campaignId);
  }
}

void CCGameEntityManager::initHardCampaignCfg(int campaignId, bool check) {
  if (!loadMap(kHardRuns, campaignId, check, m_loadedHardCampaigns, hardCampaignMaps)) {
    logInfo("can not find the hard campaign config : %d", campaignId);
  }
}

void CCGameEntityManager::initEliteCfg(int mapId, bool check) {
  if (!loadMap(kEliteRuns, mapId, check, m_loadedElites, eliteMaps)) {
    logInfo("can not find the elite config : %d", mapId);
  }
}
