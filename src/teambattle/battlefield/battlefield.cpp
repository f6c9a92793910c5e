/*
 * Runs one match of the corps battle: it enters the match, gathers the server's packets into
 * m_json and m_sidePlayers, and has the screen rebuilt from them. Packets arrive in GlobelValue,
 * and OnCmdIdObserver picks the updateJson overload for each command. The title has to come before
 * the phase and the countdown can be worked out. OnTick then drives the match on, entering it
 * afresh when a challenge period ends and closing the window when the match does.
 */
#include "teambattle/battlefield/battlefield.h"

#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "ui/kit/countdown.h"
#include "ui/kit/replay.h"

namespace teambattle {

using namespace Protocol;

namespace {

using Field = CCMultiBattleAreaDialog;
using G = GlobelValue;

constexpr u32 kFightCoolDown = 3, kGroupBattle = 2;
constexpr u64 kNobody = ~u64{0};

const Door kDoor = door<Field>("CCMultiBattleAreaDialog", [](Open& open) {
  open.p = jsonOf({{"match_index", 3}, {"item", jsonOf({{"begin_timestamp", now(Clock::Server)}})}});
});

Json::Value teamItemOf(u32 country, const std::string& leader, const std::string& server, u32 members, u32 bonus) {
  return jsonOf({{"team_country", country},
                 {"team_leader", leader},
                 {"server_name", server},
                 {"team_number", members},
                 {"team_add", bonus}});
}

}  // namespace

void Field::OnInit() {
  holdOpener();
  AddCmdIdObserver(kMatchTitle, kFighterPage, kChallenger, Packet_C2S_CrossServerCorpsBattleFight::kId, kFightResult,
                   kCoolDown);
  // The flag is set before entering, so a later pass through OnInit only redraws. OnTick clears it
  // when the match has to be entered again.
  if (!std::exchange(entered_, true)) enterMatch();
  if (hasTitle()) updatePhase();
  addScreen();
}

// Reduces m_json to the index and the item, which also drops the old title and team list. That
// matters because the title handler appends its teams. Pages left from an earlier list are cleared
// so that they cannot mix with the new ones.
void Field::enterMatch() {
  m_json = jsonOf({{"match_index", jsonMember(m_jsonCopy, "match_index")}, {"item", jsonMember(m_jsonCopy, "item")}});
  m_sidePlayers.clear();
  G::s_crossServerCorpsBattlePlayerInfo.clear();
  Packet_C2S_CrossServerCorpsBattleEnter::of(matchIndex()).send();
}

void Field::updatePhase() {
  const i64 begin = jsonInt64(m_json["item"], "begin_timestamp");
  const int left = challengesLeft(now(Clock::Server) - begin);
  m_json["challenge_left_times"] = left;
  m_json["show_challenger"] = left > 0;
  // Counts back from the end of the table: with 1 challenge left it takes the last entry, with 2
  // the one before. The test for left > 0 keeps it from reading past the end.
  m_json["countdown_timestamp"] = begin + (left > 0 ? *(std::end(kChallengeEnds) - left) : kMatchSeconds);
}

void Field::OnClick(int tag) {
  if (tag == kCloseTag) Close();
  if (tag == kFightTag) Packet_C2S_CrossServerCorpsBattleFight::of(matchIndex()).send();
}

void Field::OnTick() {
  if (!m_json.isMember("countdown_timestamp") || !m_countdownLabel) return;
  const i64 left = jsonInt64(m_json, "countdown_timestamp") - now(Clock::Server);
  // Whole hours are dropped: 125 seconds and 3725 seconds both show 02:05.
  if (left >= 0) return m_countdownLabel->setText(strf("%02d:%02d", int(left % 3600 / 60), int(left % 60)));
  // Without a challenger the countdown ran to the end of the match, so nothing is left to show.
  // Otherwise only a challenge period has ended.
  if (!jsonBool(m_json, "show_challenger")) return Close();
  logDebug("CCMultiBattleAreaDialog time countdown end,refreshing all....");
  entered_ = false;
  Refresh(false);
}

bool Field::OnCmdIdObserver(int cmdId) {
  switch (cmdId) {
    case kMatchTitle: updateJson(G::s_crossServerCorpsBattleTitle); break;
    case kFighterPage: updateJson(G::s_crossServerCorpsBattlePlayerInfo); break;
    case kChallenger: updateJson(G::s_crossServerCorpsBattleChallenger); break;
    case kFightResult: updateJson(G::s_crossServerCorpsBattleResult); break;
    case kCoolDown:
      if (G::s_crossServerCorpsCdInfo.kind == kFightCoolDown) toast("multibattle.area.text7");
      return true;
  }
  // The fight packet's own id has no case above and arrives here directly, so it causes a redraw
  // without changing the data.
  Refresh(true);
  return true;
}

void Field::updateJson(const Packet_S2C_CrossServerCorpsBattleTitle& title) {
  Json::Value& teams = m_json["team_item_array"];
  // Team A must go in first: teamItem reads side 1 from index 0 and side 2 from index 1.
  teams.append(teamItemOf(title.teamCountryA, title.teamLeaderA, title.serverNameA, title.teamNumberA, title.teamAddA));
  teams.append(teamItemOf(title.teamCountryB, title.teamLeaderB, title.serverNameB, title.teamNumberB, title.teamAddB));
  m_json["is_me_attack"] = title.attacker == 1;
}

// A whole list is used up, so that a later one replaces the sides that it names.
void Field::updateJson(std::vector<Packet_S2C_CrossServerCorpsBattlePlayerInfo>& pages) {
  if (!isComplete(pages)) return;
  std::map<u32, std::vector<CorpsBattlePlayerInfo>> sides;
  for (const auto& page : std::exchange(pages, {}))
    sides[page.side].insert(sides[page.side].end(), page.players.begin(), page.players.end());

  for (auto& [side, fighters] : sides) {
    std::sort(fighters.begin(), fighters.end(), [](const auto& a, const auto& b) { return a.position < b.position; });
    Formation& formation = m_sidePlayers[side] = {};
    // Each column closes up towards the front.
    std::array<int, kColumns> filled{};
    for (const CorpsBattlePlayerInfo& fighter : fighters) {
      if (fighter.position < 0) continue;
      const int column = fighter.position % kColumns, line = filled[column]++;
      if (line < kLines && fighter.playerId != kNobody) formation[line * kColumns + column] = fighter;
    }
  }
}

void Field::updateJson(const Packet_S2C_CrossServerCorpsBattleChallenger& challenger) {
  const Formation& attackers = m_sidePlayers[attackingSide()];
  const auto found = std::find_if(attackers.begin(), attackers.end(), [&](const auto& fighter) {
    // Compares the position sent by the server, not the slot, because closing up may have moved
    // the fighter.
    return fighter && fighter->position == challenger.position;
  });
  m_json["challenge_name"] = found == attackers.end() ? "" : std::string((*found)->userName);
  m_json["challenge_power"] = challenger.power;
}

void Field::updateJson(const Packet_S2C_CrossServerCorpsBattleResult& result) {
  const Replay::Kind kind = result.kind == kGroupBattle ? Replay::GroupNew : Replay::Challenge;
  Node* replay = playReport({reportId(result.reportId), G::gameServerCorpsBattleAddress, kind, kSceneFade});
  if (kind != Replay::Challenge) return;
  // A later result takes the place of the one that is showing.
  m_challenge = replay;
  holdWhile([this] { return m_challenge && m_challenge->parent(); });
}

}  // namespace teambattle
