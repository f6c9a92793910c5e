#include "protocol/children_city.h"

#include "net/handlers/rows.h"
#include "protocol/children.h"
#include "state/globel_value.h"
#include "state/red_child_data.h"

namespace Handlers {

namespace {

enum CityState : u32 { kChoosing = 10, kGoverning = 11 };
enum EventState { kFound = 0, kFinished = 1 };

void setCityState(u32 childIndex, CityState state) {
  auto& children = GlobelValue::generalSchoolChildren.children;
  if (childIndex < children.size()) children[childIndex].stage = state;
}

// In a new table the first of two pairs with one id counts; in a known one the last.
void merge(std::map<int, std::map<int, int>>& tables, u32 childKey, const auto& pairs) {
  const auto [table, isNew] = tables.try_emplace(childKey);
  for (const auto& [id, value] : pairs) {
    if (!isNew || !table->second.contains(id)) table->second[id] = value;
  }
}

}  // namespace

RANGE(3917, 3941, redchildinfo) { raiseFlag(cmd); }

FLAG(Packet_S2C_RedChildAdvanceLimit::kId, redchildadvancelimit)

KEEP(red_child_low_difficulty_event_info, s_redchildLowDifficultyEventInfo)
KEEP(red_child_ask_for_help_event, s_redchildAskForHelpEvent)
KEEP(red_child_guide_return, s_redchildGuideReturn)
KEEP(red_child_treature_return, s_redchildTreatureReturn)
KEEP(red_child_info_return, s_redchildInfoReturn)
KEEP(red_child_skill_choose_return, s_redchildSkillChooseReturn)
KEEP(red_child_policy_return, s_redchildPolicyReturn)
KEEP(red_child_useitem_return, s_redchildUseitemReturn)
KEEP(red_child_preview_return, s_redchildPreviewReturn)
KEEP(red_child_onekey_return, s_redchildOnekeyReturn)

KEEP_THEN(red_child_city_info, s_redchildCityInfo) { setCityState(m.childIndex, kChoosing); }

KEEP_THEN(red_child_choose_result, s_redchildChooseResult) { setCityState(m.childIndex, kGoverning); }

KEEP_THEN(red_child_enter_next_season, s_redchildEnterNextSeason) {
  if (m.childKey == GlobelValue::s_redchildInfoReturn.childKey) GlobelValue::s_redchildInfoReturn.season = m.season;
}

KEEP_THEN(red_child_building_info, s_redchildBuildingInfo) {
  merge(RedChildData::m_rc_buildingdata, m.childKey, m.builds);
}

KEEP_THEN(red_child_policy_info, s_redchildPolicyInfo) { merge(RedChildData::m_rc_policydata, m.childKey, m.affairs); }

KEEP_THEN(red_child_event_info, s_redchildEventInfo) {
  RedChildData::m_rc_eventdata.erase(m.childKey);
  merge(RedChildData::m_rc_eventdata, m.childKey, m.events);
}

KEEP_THEN(red_child_explore_return, s_redchildExploreReturn) {
  if (m.eventId != 0) RedChildData::m_rc_eventdata[m.childKey].emplace(m.eventId, kFound);
}

KEEP_THEN(red_child_event_finish, s_redchildEventFinish) {
  RedChildData::m_rc_eventdata[m.childKey][m.eventId] = kFinished;
}

KEEP_THEN(red_child_treature_skill_return, s_redchildTreatureSkillReturn) {
  RedChildData::m_rc_skilldata[m.childKey].push_back(m.skillId);
}

KEEP_THEN(red_child_skill_info, s_redchildSkillInfo) {
  RedChildData::m_rc_skilldata[m.childKey].assign(m.skills.begin(), m.skills.end());
}

KEEP_THEN(red_child_achivements, s_redchildAchivemetns) {
  RedChildData::m_rc_achivementsdata[m.childKey].assign(m.achievements.begin(), m.achievements.end());
}

}  // namespace Handlers
