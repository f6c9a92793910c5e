#include "city/building_rules.h"

#include "config/entity_manager.h"
#include "protocol/city.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"

namespace city {
namespace {

constexpr int kLastLevelToMove = 80, kFirstLevelByCampaign = 100;

// The stage that must be passed to leave a level below `below`.
struct Band {
  int below;
  int stage;
  const char* refusal;
};
constexpr Band kBands[] = {
    {110, 32, "maincity.dialog.error8"},  {120, 37, "maincity.dialog.error9"},  {130, 40, "maincity.dialog.error10"},
    {140, 46, "maincity.dialog.error11"}, {150, 52, "maincity.dialog.error12"}, {155, 60, "maincity.dialog.error13"},
    {160, 62, "maincity.dialog.error14"}, {165, 66, "maincity.dialog.error15"}, {170, 70, "maincity.dialog.error16"},
    {175, 74, "maincity.dialog.error17"}, {180, 79, "maincity.dialog.error18"}, {185, 83, "maincity.dialog.error19"},
    {190, 86, "maincity.dialog.error20"}, {195, 90, "maincity.dialog.error21"},
};

bool atAreaMaximum() { return player::cityLevel() >= CCDataTools::getCountryMaxLvl(player::ownArea()); }

std::string stageName(int campaignId, int objectId) {
  auto& store = *CCGameEntityManager::gameEntityManager;
  store.initCampaignCfg(campaignId, true);
  const auto map = store.campaignMaps.find(CCDataTools::getCampainMapId(campaignId));
  return map == store.campaignMaps.end() ? "" : map->second.object(objectId).text("name");
}

std::string cityRefusal(int level) {
  if (level < kFirstLevelByCampaign) return atAreaMaximum() ? gameText("maincity.dialog.error2") : "";
  for (const Band& band : kBands) {
    if (level < band.below) return player::pass(band.stage) ? "" : gameText(band.refusal);
  }
  const XmlRecord limit = CCDataTools::getLevelLimitInfo(level);
  if (!limit) return gameText("maincity.dialog.error3");
  const int campaign = limit.integer("campaignId");
  if (player::pass(campaign)) return "";
  return gameText("maincity.dialog.errorLv", CCDataTools::getCampaginCfg(campaign).text("name"),
                  stageName(campaign, limit.integer("objectId")));
}

// The level is the server's word, and at absurd levels a cost outgrows its type.
int truncated(double cost) { return int(std::min<double>(cost, std::numeric_limits<int>::max())); }

}  // namespace

// Only a real server can confirm that it tells a time, not the seconds that are left.
i64 lockSwitchesIn() { return std::max<i64>(i64{i32(GlobelValue::s_mainCityLock.switchTime)} - now(Clock::Server), 0); }

bool cityIsLocked() {
  const auto& lock = GlobelValue::s_mainCityLock;
  const bool hasSwitched = i32(lock.switchTime) >= 1 && lockSwitchesIn() == 0;  // the server does so without a word
  return (lock.state == 1) != hasSwitched;
}

// Both costs are computed in single precision and each in its own order, since the truncated result is what is shown.
int fiveLevelCost(float level, float coefficient, float cost) {
  float sum = 0;
  for (int step = 1; step <= 5; ++step) {
    const float next = level + step;
    sum += truncated(coefficient * (next * next) * 1000 / (next + 100) + cost);
  }
  return truncated(sum);
}

UpgradeCosts upgradeCosts(int buildingId) { return upgradeCosts(buildingId, player::buildingLevel(buildingId)); }

UpgradeCosts upgradeCosts(int buildingId, int fromLevel) {
  const XmlRecord record = CCDataTools::getGameBuilding(buildingId);
  const float level = fromLevel, next = level + 1;
  const float coefficient = record.real("coefficient"), cost = record.integer("cost");
  return {truncated(coefficient * (next * next) * 10 * 100 / (next + 100) + cost),
          fiveLevelCost(level, coefficient, cost),
          truncated(record.integer("buildTime") + 4 * coefficient * (next * next))};
}

int idleBuildQueues() {
  const auto& time = GlobelValue::buildTime;
  const auto owned = time.queues.begin() + std::min<size_t>(time.queueCount, time.queues.size());
  // Only a real server can confirm that the top bit marks one that works and takes more all the same, as for other
  // waits.
  return std::count_if(time.queues.begin(), owned, [](const auto& q) { return q.seconds >> 31 || q.left() <= 0; });
}

int buildQueuePrice(int buildingId) {
  constexpr int kQueueDiscount = 1;
  const int price = CCDataUitls::killCDGold(kBuildQueueKind, GlobelValue::buildTime.getBuildTeamTime(0));
  return buildingId == player::kMainBuilding ? price : GlobelValue::s_getDiscountedValue(kQueueDiscount, price);
}

bool mustMoveToGrow() { return player::cityLevel() <= kLastLevelToMove && atAreaMaximum(); }

std::string upgradeRefusal(int buildingId) {
  const int level = player::buildingLevel(buildingId);
  if (buildingId == player::kMainBuilding) return cityRefusal(level);
  if (level >= player::cityLevel()) return gameText("maincity.dialog.error1");
  const int highest = CCDataTools::getGameBuilding(buildingId).integer("maxLevel");
  return highest != 0 && level >= highest ? gameText("maincity.dialog.error3") : "";
}

}  // namespace city
