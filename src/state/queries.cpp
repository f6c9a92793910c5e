// Prices, progress and limits that follow from what the client knows.

#include "config/lookups/store_lookups.h"
#include "config/lookups/vip_lookups.h"
#include "config/lookups/world_lookups.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/character.h"
#include "protocol/world_city_battle.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace {

constexpr int kOrdersWithoutVip = 2;

constexpr int kAlwaysPassedType = 4;  // of a campaign

constexpr int kShowingsAllowed = 10;
constexpr int kShowingWindowSeconds = 90;
constexpr int kShowingBanSeconds = 180;

int scaled(const std::map<i32, std::pair<bool, i32>>& percents, int id, int value) {
  const auto found = percents.find(id);
  if (found == percents.end() || !found->second.first) return value;
  return static_cast<int>(i64{value} * found->second.second / 100);
}

int valueOr0(const auto& map, int key) {
  const auto found = map.find(key);
  return found != map.end() ? found->second : 0;
}

bool followsOn(int openedId, int campaignId) {
  const XmlRecord opened = StoreLookups::getCampaginCfg(openedId);
  return opened && opened.integer("parentId") == campaignId && opened.integer("bindObjectId") == 0;
}

}  // namespace

int GlobelValue::s_getDiscountedValue(int activityItemId, int cost) {
  return activityIsOpen && s_isDiscountActivity ? scaled(s_activityIdAndDiscount, activityItemId, cost) : cost;
}

int GlobelValue::s_getFestivalAddValue(int id, int value) { return scaled(s_acitivityFestivalAdd, id, value); }

bool GlobelValue::isCanBuyOrder() {
  return (player::vip() > 0 ? VipLookups::getVipFunc(player::vip()) : kOrdersWithoutVip) >= player::ordersBought();
}

int GlobelValue::getBuyOrderCost() { return CCDataUitls::getOrderCost(charInfo.ordersBought); }

bool GlobelValue::isPassInstance(int campaignId) {
  const auto& opened = charInfo.openInstanceIds;
  bool passed = holds(opened, campaignId);
  if (passed && !valueOr0(isPassCampagin, campaignId)) {
    if (StoreLookups::getCampaginCfg(campaignId).integer("type") == kAlwaysPassedType) return true;
    passed = std::any_of(opened.begin(), opened.end(), [&](int id) { return followsOn(id, campaignId); });
  }
  logDebug(passed ? "Campagin Id %d is Passed" : "Campagin Id %d is Not Passed", campaignId);
  return passed;
}

bool GlobelValue::g_isShowCd() {
  const auto now = static_cast<i32>(clocks::steady());
  if (g_showCdTime > 0) {
    if (now - g_showFirstTime < g_showCdTime) return true;
    g_showCdTime = g_showTimes = 0;
  }
  if (g_showTimes == 0 || now - g_showFirstTime > kShowingWindowSeconds) {
    g_showTimes = 0;
    g_showFirstTime = now;
  }
  if (++g_showTimes <= kShowingsAllowed) return false;
  g_showTimes = 0;
  g_showCdTime = kShowingBanSeconds;
  g_showFirstTime = now;
  return true;
}

int GlobelValue::getResType(int slot) { return valueOr0(resTypes, slot); }

int GlobelValue::getResYield(int slot) { return valueOr0(resYields, slot); }

int GlobelValue::getMaxResPage(int worldId) {
  return WorldLookups::getWorldItems().byIdent(worldId).integerOr("resourcePage", -1);
}

void GlobelValue::deletePlotById(int plotId) {
  if (auto* plot = findBy(s_worldCityPlotlist.plots, &Protocol::WorldCityPlotInfo::kind, plotId))
    plot->endTime = plot->target = 0;
}
