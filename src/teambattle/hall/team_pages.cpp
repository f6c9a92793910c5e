#include "engine/text_field.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "teambattle/hall/hall.h"

namespace teambattle {

using namespace Protocol;

namespace {

using Hall = CCMultiBattleDialog;

constexpr i64 kPageSize = 10;

i64 pagesFor(i64 teams) { return (teams + kPageSize - 1) / kPageSize; }

Json::Value teamItem(const CorpsInfo& team) {
  return jsonOf({{"team_index", team.teamId},
                 {"country", team.country},
                 {"server_name", team.serverName},
                 {"server_id", team.serverId},
                 {"username", team.teamLeader},
                 {"team_number", team.teamNumber},
                 {"team_need_level", team.teamJoinLevel},
                 {"team_combat_efficiency", team.teamCombatEfficiency},
                 {"team_need_combat_efficiency", team.teamJoinEfficiency}});
}

bool toggle(Json::Value& flag) { return (flag = !flag.asBool()).asBool(); }

}  // namespace

void Hall::updateJson(const std::vector<Packet_S2C_CrossServerAllCorpsInfo>& pages) {
  if (!isComplete(pages)) return;
  m_teams = joined(pages, &Packet_S2C_CrossServerAllCorpsInfo::corps);
  m_json["my_country"] = player::country();
  setCorpsInfoByPage(jsonInt64(m_json, "page_order"));
}

void Hall::updateJson(const Packet_S2C_CrossServerCorpsOther& others) {
  setCorpsInfoByPage(others.offset / kPageSize + 1);
}

Hall::Teams Hall::getCorpsInfoByPage(const Teams& teams, bool ownCountryOnly) const {
  const std::string searched = jsonText(m_json, "search_name");
  const i64 country = jsonInt(m_json, "my_country");
  Teams kept;
  std::copy_if(teams.begin(), teams.end(), std::back_inserter(kept), [&](const CorpsInfo& team) {
    return (!ownCountryOnly || team.country == country) && team.teamLeader.find(searched) != std::string::npos;
  });
  return kept;
}

Hall::Teams Hall::getCorpsInfoByPage(i64 page, i64* pages) const {
  const bool ownCountryOnly = jsonBool(m_json, "check_flag");
  Teams teams = getCorpsInfoByPage(m_teams, ownCountryOnly);
  if (!jsonBool(m_json, "check_flag_other_server")) {
    const Teams others = getCorpsInfoByPage(GlobelValue::s_crossServerCorpsOther.corps, ownCountryOnly);
    teams.insert(teams.end(), others.begin(), others.end());
  }
  *pages = pagesFor(teams.size());
  const auto endOf = [&](i64 number) { return teams.begin() + std::min<i64>(number * kPageSize, teams.size()); };
  return {endOf(page - 1), endOf(page)};
}

void Hall::setCorpsInfoByPage(i64 page) {
  i64 pages = 0;
  getCorpsInfoByPage(1, &pages);
  page = std::max<i64>(1, std::min(page, pages));
  Json::Value items;
  for (const CorpsInfo& team : getCorpsInfoByPage(page, &pages)) items.append(teamItem(team));
  m_json["page_order"] = page;
  m_json["total_page"] = pages;
  m_json["team_participate_array"] = items;
}

void Hall::refreshPageOrderInfo() {
  if (!m_pageLabel) return;
  m_pageLabel->setText(strf("%d/%d", jsonInt(m_json, "page_order"), std::max(1, jsonInt(m_json, "total_page"))));
}

void Hall::showPage() {
  RefreshView(kViewTag);
  refreshPageOrderInfo();
}

void Hall::askForOthers(i64 page) {
  turned_ = true;
  const i32 offset = i32(std::max<i64>(0, page - 1) * kPageSize);
  Packet_C2S_CrossServerCorpsOther::of(jsonBool(m_json, "check_flag"), offset).send();
}

void Hall::onListClick(int tag) {
  if (tag == kPreviousTag || tag == kNextTag) {
    const i64 page = jsonInt64(m_json, "page_order") + (tag == kNextTag ? 1 : -1);
    if (jsonBool(m_json, "check_flag_other_server")) return askForOthers(page);
    turned_ = true;
    setCorpsInfoByPage(page);
    return showPage();
  }
  if (tag == kOwnCountryTag) toggle(m_json["check_flag"]);
  if (tag == kOtherServersTag && toggle(m_json["check_flag_other_server"])) return askForOthers(1);
  if (tag == kSearchTag) {
    if (!m_searchField) return;
    m_json["search_name"] = m_searchField->text();
  }
  turned_ = true;
  setCorpsInfoByPage(1);
  Refresh(true);
}

}  // namespace teambattle
