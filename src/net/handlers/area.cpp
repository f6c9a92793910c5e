// The world map. Pages of cities and of resource fields stay cached, and are kept current, once they were seen.

#include "protocol/area.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/requests/world.h"
#include "protocol/resource_field.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr u32 kPageAnswer = Packet_S2C_AreaPartInfo::kId;
constexpr size_t kFieldsOnPage = 20;

template <class Page>
using Pages = std::map<u32, std::map<u32, Page>>;  // by world area and page

// A screen that wants a page anew clears its mark and leaves the page.
template <class Page>
Page* cached(Pages<bool>& marks, Pages<Page>& pages, u32 worldId, u32 page) {
  const auto area = marks.find(worldId);
  if (area == marks.end()) return nullptr;
  const auto mark = area->second.find(page);
  return mark != area->second.end() && mark->second ? &pages[worldId][page] : nullptr;
}

Packet_S2C_AreaPartInfo* cachedCities(u32 worldId, u32 page) {
  return cached(GlobelValue::areaFlag, GlobelValue::areaPartInfos, worldId, page);
}

bool isOnScreen(u32 worldId, u32 page, int pageOnScreen) {
  return worldId == static_cast<u32>(GlobelValue::currWorldId) && page == static_cast<u32>(pageOnScreen);
}

void show(const Packet_S2C_AreaPartInfo& page) {
  GlobelValue::areaPartInfo = page;
  raiseFlag(kPageAnswer);
}

void changeCities(u32 worldId, u32 pageNumber, const std::function<void(std::vector<AreaInfo_S2C>&)>& change) {
  auto* page = cachedCities(worldId, pageNumber);
  if (!page) return;
  change(page->cities);
  if (isOnScreen(worldId, pageNumber, GlobelValue::areaPage)) show(*page);
}

}  // namespace

EMPTY(2142, area_request_partload)
EMPTY(2145, area_request_maxreq)
EMPTY(2146, area_info)
EMPTY(2151, follower_change)
EMPTY(2194, attack_worldarea_res)
EMPTY(2195, add_new_open_worldarea)

KEEP(area_zone_info, areaZoneInfo)
KEEP(follower_info, followerInfo)
KEEP(city_door, cityDoor)
KEEP(gain_world_res_benefit, gainWorldResBenefit)
KEEP(giveup_world_res, giveUpWorldRes)
KEEP(load_res_benefit_info, loadResBenefitInfo)
KEEP(kick_player, kickPlayer)
KEEP(world_area_opened, worldInfos)
KEEP(world_area_info, worldAreaInfo)
KEEP(res_owner_info, resOwnerInfo)
KEEP(conquer_res, conquerRes)
KEEP(plunder_res_time_add, s_plunderResTimeAdd)
KEEP(double_res_product, doubleResProduct)
KEEP(patrol_res, patrolRes)

KEEP_THEN(select_res, selectCountryRes) {
  if (m.result == 0) GlobelValue::charInfo.country = m.country;
}
KEEP_THEN(movein_res, moveInRes) {
  setCooldown(Slot::MoveCity, m.cooldown);
  if (m.result != 0) return;
  GlobelValue::charInfo.worldAreaId = m.worldId;
  GlobelValue::charInfo.areaPage = m.page;
}
KEEP_THEN(invest_res, investRes) { setCooldown(Slot::Invest, m.cooldown); }
KEEP_THEN(plunder_res, plunderRes) {
  setCooldown(Slot::Plunder, m.cooldown);
  if (m.result == 0) GlobelValue::charInfo.plunderCount = m.plunderCount;
}

KEEP_THEN(area_partinfo, areaPartInfo) {
  GlobelValue::areaFlag[m.worldId][m.page] = true;
  GlobelValue::areaPartInfos[m.worldId][m.page] = m;
}

KEEP_THEN(area_maxseqno, areaMaxSeqNo) {
  if (const auto* page = cachedCities(GlobelValue::currWorldId, GlobelValue::areaPage)) return show(*page);
  Packet_C2S_AreaPartLoad request;
  request.worldId = GlobelValue::currWorldId;
  request.page = GlobelValue::areaPage;
  request.send();
}

KEEP_THEN(area_player_del, areaPlayerDel) {
  changeCities(m.worldId, m.page,
               [&](auto& cities) { eraseEntry(cities, findBy(cities, &AreaInfo_S2C::slot, m.slot)); });
}

KEEP_THEN(area_zone_add, areaZoneAdd) {
  changeCities(m.worldId, m.page, [&](auto& cities) { upsert(cities, &AreaInfo_S2C::slot, m.entry); });
}

// It names no page. His own city stands on his, whatever he looks at; that of others is on the screen.
ON(city_skin_select, Packet_S2C_CitySkinSelect) {
  const auto& me = GlobelValue::charInfo;
  const auto& shown = GlobelValue::areaPartInfo;
  const bool own = m.playerId == me.charId;
  changeCities(own ? me.worldAreaId : shown.worldId, own ? me.areaPage : shown.page, [&](auto& cities) {
    if (AreaInfo_S2C* city = findBy(cities, &AreaInfo_S2C::slot, m.slot)) city->skinId = m.skinId;
  });
}

ON(area_res_info, Packet_S2C_AreaResInfo) {
  logDebug("areaResInfo.res_counts=%d", static_cast<int>(m.fields.size()));
  if (m.fields.size() >= kFieldsOnPage) {
    GlobelValue::resourceFlag[m.worldId][m.page] = true;
    GlobelValue::areaResInfo = GlobelValue::resourceInfos[m.worldId][m.page] = m;
  } else if (auto* page = cached(GlobelValue::resourceFlag, GlobelValue::resourceInfos, m.worldId, m.page)) {
    for (const AreaResInfo& changed : m.fields) {
      if (auto* field = findBy(page->fields, &AreaResInfo::resId, changed.resId)) *field = changed;
    }
    if (isOnScreen(m.worldId, m.page, GlobelValue::resourcePage)) GlobelValue::areaResInfo = *page;
  }
}

}  // namespace Handlers
