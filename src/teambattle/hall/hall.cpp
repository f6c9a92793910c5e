#include "teambattle/hall/hall.h"

#include "platform/clock.h"
#include "protocol/account.h"
#include "protocol/activity_schedule.h"
#include "protocol/battle.h"
#include "protocol/requests/cross_server.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"

namespace teambattle {

using namespace Protocol;

namespace {

using Hall = CCMultiBattleDialog;
using G = GlobelValue;

enum Phase : u32 { kOpenPhase = 1, kLockedPhase, kMatchPhase, kClosingPhase };
constexpr i64 kHour = 3600, kDay = 24 * kHour;
constexpr int kScheduleRows = 10, kRefusalBox = 1, kClosingFailure = 7;
constexpr auto kSoulWindow = "CCNewGeneralSoulDialog"_door;

const Door kDoor = door<Hall>("CCMultiBattleDialog");

u32& ownTeamId() { return G::s_crossServerCorpsPlayerState.teamId; }

std::string opponentIn(const CorpsMatchInfo& match) {
  if (ownTeamId() == match.teamIdA && match.teamIdB) return withServer(match.serverNameB, match.leaderNameB);
  if (ownTeamId() == match.teamIdB && match.teamIdA) return withServer(match.serverNameA, match.leaderNameA);
  return "";
}

Json::Value scheduleRow(const CorpsMatchInfo& match) {
  const std::string opponent = opponentIn(match);
  const bool fought = match.reportId != 0, bye = !fought && opponent.empty();
  const std::tm start = clocks::local(match.beginTimestamp);
  return jsonOf({{"stage", fought || bye ? 2 : 1},
                 {"begin_time", strf("%d-%d %02d:%02d", start.tm_mon + 1, start.tm_mday, start.tm_hour, start.tm_min)},
                 {"begin_timestamp", match.beginTimestamp},
                 {"opponent", opponent},
                 {"is_win", bye || match.winnerTeamId == ownTeamId()},
                 {"winer", match.winnerTeamId},
                 {"battle_report_id", fought ? std::to_string(i64(match.reportId)) : ""},
                 {"match_index", match.matchIndex}});
}

void tellCoolDown(const Packet_S2C_CrossServerCorpsCdInfo& wait) {
  constexpr const char* kTexts[] = {"multibattle.text35", "multibattle.text33", "multibattle.text40"};
  if (wait.kind < std::size(kTexts)) toast(gameText(kTexts[wait.kind], wait.seconds / 60, wait.seconds % 60));
}

// By their kind, since a change of tabs replaces the window.
bool shortcutIsOpen(const Node* scene) {
  const auto& windows = scene->children();
  return catalogue::isOpen(kSoulWindow) ||
         std::any_of(windows.begin(), windows.end(), [](Node* each) { return dynamic_cast<CCDialogBase1*>(each); });
}

}  // namespace

Json::Value signedInfoOf(const CorpsInfo& team) {
  return jsonOf({{"team_leader", team.teamLeader},
                 {"team_id", team.teamId},
                 {"team_number", team.teamNumber},
                 {"team_combat_efficiency", team.teamCombatEfficiency},
                 {"team_score", team.teamScore},
                 {"team_rank", team.teamRank},
                 {"team_join_level", team.teamJoinLevel},
                 {"team_join_efficiency", team.teamJoinEfficiency}});
}

Hall::CCMultiBattleDialog() {
  for (const char* sheet : {"Image/WarBg/TDZX.plist", "Image/WarBg/TDZBS.plist", "Image/GroupBattle/GroupBattle.plist"})
    sheets_.load(sheet);
}

const Json::Value& Hall::known(std::string_view key) {
  return jsonMember(pThis ? pThis->m_json : Json::Value::nullSingleton(), key);
}

bool Hall::isNeedShowServerId(const std::string& serverId) {
  return !serverId.empty() && serverId != G::localServerId.serverId;
}

void Hall::askForAll() {
  m_json = jsonOf({{"check_flag_other_server", true}});
  G::s_crossServerAllCorpsInfo.clear();
  G::s_crossServerCorpsMatchList.clear();
  awaitScreen();
  Packet_C2S_CrossServerAllCorpsInfo().send();
}

// The forgetting waits for the build: an answer that came in between would leave a half-known hall that never asks.
void Hall::startOver() {
  stale_ = true;
  Refresh(false);
}

// ---- Answers.

// During the sign-up there are many, and of two that came close together the later would hide the first.
bool Hall::OnCmdIdObserverImmediately(int cmdId) {
  return among(u32(cmdId), {kTeamChanged, kTeamDissolved, kMemberChanged}) && OnCmdIdObserver(cmdId);
}

bool Hall::OnCmdIdObserver(int cmdId) {
  const Json::Value own = known("signed_info"), formerStage = known("stage");
  switch (cmdId) {
    case kPlayerState:
      if (!updateJson(G::s_crossServerCorpsPlayerState)) return false;
      break;
    case kAllTeams: updateJson(G::s_crossServerAllCorpsInfo); break;
    case kTeamChanged: updateJson(G::s_crossServerCorpsInfo); break;
    case kTeamDissolved: updateJson(G::s_crossServerCorpsDiss); break;
    case kMemberChanged: takeMember(G::s_crossServerCorpsPlayerInfo); break;
    case kMatchList: updateJson(G::s_crossServerCorpsMatchList); break;
    case kPhaseCountdown: updateJson(G::s_crossServerCorpsBattleDownTime); break;
    case kOtherTeams: updateJson(G::s_crossServerCorpsOther); break;
    case kBattleFailed: takeRefusal(); break;
    case kRanking: updateJson(G::s_crossServerCorpsBattleRank); return true;
    case kCoolDown: tellCoolDown(G::s_crossServerCorpsCdInfo); return true;
    case kRecorded:
      G::s_crossServerCorpsRecord.result ? toast("multibattle.text31", kToastGreen) : toast("multibattle.text32");
      return true;
    case kMemberLeft:
      logDebug("S_2_C_CROSS_SERVER_CORPS_PLAYER_LEAVE.......,refreshing all....");
      startOver();
      return true;
  }
  if (!hasStage() || stale_) return true;
  // News of other teams change the list alone: he may be typing, or about to join.
  const bool others = among(u32(cmdId), {kTeamChanged, kTeamDissolved, kOtherTeams}) && own == known("signed_info") &&
                      formerStage == known("stage");
  others&& stage() == kSignUp ? showPage() : Refresh(true);
  return true;
}

void Hall::updateStage() {
  switch (G::s_crossServerCorpsPlayerState.stage) {
    case kOpenPhase:
    case kLockedPhase: m_json["stage"] = kSignUp; break;
    case kMatchPhase: m_json["stage"] = kBeforeMatch; break;
    case kClosingPhase: m_json["stage"] = kFinished; break;
  }
}

bool Hall::updateJson(const Packet_S2C_CrossServerCorpsPlayerState& state) {
  updateStage();
  Json::Value info;
  if (state.teamId) {
    Teams teams = G::s_crossServerCorpsOther.corps;
    for (const auto& page : G::s_crossServerAllCorpsInfo)
      teams.insert(teams.end(), page.corps.begin(), page.corps.end());
    for (const CorpsInfo& team : teams) {
      if (team.teamId == state.teamId) info = signedInfoOf(team);
    }
    if (info.isNull()) return false;
  }
  m_json["has_signed"] = !info.isNull();
  m_json["signed_info"] = info;
  return true;
}

void Hall::updateJson(const Packet_S2C_CrossServerCorpsBattleDownTime& countdown) {
  const i64 end = now(Clock::Server) + countdown.countdown.left();
  if (countdown.stage >= kOpenPhase && countdown.stage <= kClosingPhase)
    m_json["countdown_timestamp"] = countdown.stage == kMatchPhase ? end - kMatchSeconds : end;
  m_json["countdown_timestamp_real"] = end;
  G::s_crossServerCorpsPlayerState.stage = countdown.stage;
  updateStage();
}

void Hall::updateJson(const Packet_S2C_CrossServerCorpsBattleRank& ranking) {
  for (const CorpsInfo& team : ranking.corps) {
    m_json["rank_list"].append(jsonOf({{"index", team.teamId},
                                       {"rank", team.teamRank},
                                       {"country", team.country},
                                       {"team_leader", team.teamLeader},
                                       {"server_name", team.serverName},
                                       {"team_num", team.teamNumber},
                                       {"team_score", team.teamScore},
                                       {"total_power", team.teamCombatEfficiency}}));
  }
}

void Hall::updateJson(const std::vector<Packet_S2C_CrossServerCorpsMatchList>& pages) {
  if (!isComplete(pages)) return;
  const auto matches = joined(pages, &Packet_S2C_CrossServerCorpsMatchList::matches);
  Json::Value& rows = m_json["team_schedule_array"] = Json::arrayValue;
  for (int i = 0; i < kScheduleRows; ++i) {
    rows[i] = i < std::ssize(matches) ? scheduleRow(matches[i]) : jsonOf({{"stage", 0}, {"unknown", true}});
    rows[i]["order"] = i + 1;
  }
}

void Hall::updateJson(const Packet_S2C_CrossServerCorpsDiss& dissolved) {
  if (dissolved.teamId == ownTeamId()) {
    ownTeamId() = 0;
    updateJson(G::s_crossServerCorpsPlayerState);
    AddTrigger(kDissolved, true);
  }
  size_t removed = 0;
  for (auto& page : G::s_crossServerAllCorpsInfo)
    removed += std::erase_if(page.corps, [&](const CorpsInfo& team) { return team.teamId == dissolved.teamId; });
  if (removed) updateJson(G::s_crossServerAllCorpsInfo);
}

void Hall::updateJson(const CorpsInfo& team) {
  auto& pages = G::s_crossServerAllCorpsInfo;
  if (pages.empty()) pages.emplace_back().marker = kLastPage;
  bool listed = false;
  for (auto& page : pages) {
    CorpsInfo* old = findBy(page.corps, &CorpsInfo::teamId, team.teamId);
    if (old) *old = team;
    listed |= old != nullptr;
  }
  if (!listed) pages.back().corps.push_back(team);
  if (isMe(team.teamLeader, team.serverId)) ownTeamId() = team.teamId;
  updateJson(pages);
  updateJson(G::s_crossServerCorpsPlayerState);
}

void Hall::takeMember(const CorpsPlayerInfo& member) {
  if (ownTeamId()) return;
  AddTrigger(kJoined, true);
  ownTeamId() = member.teamId;
  // A team of another server stands among his server's as soon as he is in it.
  auto& others = G::s_crossServerCorpsOther.corps;
  if (CorpsInfo* team = findBy(others, &CorpsInfo::teamId, member.teamId)) {
    const CorpsInfo joined = *team;
    eraseEntry(others, team);
    return updateJson(joined);
  }
  updateJson(G::s_crossServerCorpsPlayerState);
}

// A refusal tells no phase, so the event's age has to.
void Hall::takeRefusal() {
  const i64 age = i64(u64(now(Clock::Server)) - G::s_crossServerCorpsInfoStu.startTime);
  m_json["stage"] = age < 2 * kDay ? kSignUp : age < 12 * kDay ? kBeforeMatch : kFinished;
  AddTrigger(kRefused, true);
}

void Hall::OnTrigger(int id, Json::Value) {
  if (id == kJoined) toast("multibattle.text34", kToastGreen);
  if (id == kDissolved) toast("multibattle.text37", kToastGreen);
  if (id == kResigned) toast("multibattle.text39", kToastGreen);
  if (id == kRefused) addConfirmDialogToScene(kRefusalBox, gameText("multibattle.text43"));
}

void Hall::OnConfirmDialog(int id) {
  if (id == kRefusalBox && G::battleFailed.failCode == kClosingFailure) Close();
}

// ---- The clock.

void Hall::OnTick() {
  if (!hasStage() || !m_countdownLabel) return;
  const i64 time = now(Clock::Server), end = jsonInt64(m_json, "countdown_timestamp_real");
  showTimeLeft(time);
  if (end < 1) return;
  if (end <= time && stage() <= kInMatch) {
    // The server may need a moment to begin the next phase. Every build ticks, and so would ask again at once.
    if (std::exchange(startedOverAt_, time) == time) return;
    logDebug("time countdown end,refreshing all....");
    startOver();
  } else if (end - time <= kMatchSeconds && stage() == kBeforeMatch) {
    m_json["stage"] = kInMatch;
    Refresh(true);
  }
}

void Hall::showTimeLeft(i64 time) {
  if (stage() == kBeforeMatch) {
    const std::tm today = clocks::local(time);
    const i64 untilEvening = (22 - today.tm_hour) * kHour - today.tm_min * 60 - today.tm_sec;
    if (untilEvening >= 0) m_countdownLabel->setText(clockText(untilEvening));
  }
  const i64 left = jsonInt64(m_json, "countdown_timestamp") - time;
  if (left < 0) return;
  if (stage() != kInMatch) m_countdownLabel->setText(clockText(left));
  u32& phase = G::s_crossServerCorpsPlayerState.stage;
  if (stage() == kSignUp && left < kHour && phase == kOpenPhase) phase = kLockedPhase;
}

// ---- Buttons.

void Hall::OnClick(int tag) {
  switch (tag) {
    case kHelpTag:
    case kRulesTag: return openChild("CCMultiBattleInstructionDialog"_door);
    case kCloseTag: return Close();
    case kOwnTeamTag:
      return openChild("CCMultiBattleTeamInfoDialog"_door,
                       jsonOf({{"signed_info", jsonMember(m_json, "signed_info")}, {"stage", stage()}}));
    case kCreateTag: return openChild("CCMultiBattleCreateTeamDialog"_door);
    case kRankingTag: return openChild("CCMultiBattleRankDialog"_door);
    case kRecordTag: Packet_C2S_CrossServerCorpsRecord().send(); return;
  }
  if (tag < kFormationTag) return onListClick(tag);
  openShortcut(tag);
  holdWhile([this] { return shortcutIsOpen(parent()); });
  RefreshView(kViewTag);  // once that has closed: stronger now, he may join more teams
}

void Hall::openShortcut(int tag) {
  constexpr int kEtchingCampaign = 19;
  const int level = player::cityLevel();
  if (tag == kFormationTag) {
    std::vector<int> row{13, 14, 78, 0, 15, 16, 17};
    if (level >= 100) row.push_back(53);
    openTab(15, {.z = 60, .row = row});
  } else if (tag == kEtchingTag) {
    if (level < 100 || !G::isPassInstance(kEtchingCampaign)) return void(notice("targettask.tips100", 301));
    openTab(39, {.tag = 11, .row = {37, 38, 39}});
  } else if (level < (tag == kSmithyTag ? 110 : 120)) {
    toast("fight.force.text21");
  } else if (tag == kSmithyTag) {
    openTab(5, {.tag = 9, .row = {1, 63, 3, 5, 6, 4}});
  } else {
    openWindow(kSoulWindow);
  }
}

}  // namespace teambattle
