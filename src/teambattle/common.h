#pragma once

// Rules and wordings that the windows of the team battle share.

#include "platform/json_values.h"
#include "protocol/battle.h"
#include "protocol/cross_server_corps.h"
#include "ui/kit/pieces.h"

namespace teambattle {

enum Answer {
  kBattleFailed = Protocol::Packet_S2C_BattleFaield::kId,
  kAllTeams = Protocol::Packet_S2C_CrossServerAllCorpsInfo::kId,
  kPlayerState = Protocol::Packet_S2C_CrossServerCorpsPlayerState::kId,
  kTeamChanged = Protocol::Packet_S2C_CrossServerCorpsInfo::kId,
  kTeamDissolved = Protocol::Packet_S2C_CrossServerCorpsDiss::kId,
  kRecorded = Protocol::Packet_S2C_CrossServerCorpsRecord::kId,
  kMemberChanged = Protocol::Packet_S2C_CrossServerCorpsPlayerInfo::kId,
  kMemberLeft = Protocol::Packet_S2C_CrossServerCorpsPlayerLeave::kId,
  kMemberPage = Protocol::Packet_S2C_CrossServerAllCorpsPlayerInfo::kId,
  kMatchList = Protocol::Packet_S2C_CrossServerCorpsMatchList::kId,
  kMatchTitle = Protocol::Packet_S2C_CrossServerCorpsBattleTitle::kId,
  kFighterPage = Protocol::Packet_S2C_CrossServerCorpsBattlePlayerInfo::kId,
  kChallenger = Protocol::Packet_S2C_CrossServerCorpsBattleChallenger::kId,
  kFightResult = Protocol::Packet_S2C_CrossServerCorpsBattleResult::kId,
  kRanking = Protocol::Packet_S2C_CrossServerCorpsBattleRank::kId,
  kCoolDown = Protocol::Packet_S2C_CrossServerCorpsCdInfo::kId,
  kPhaseCountdown = Protocol::Packet_S2C_CrossServerCorpsBattleDownTime::kId,
  kOtherTeams = Protocol::Packet_S2C_CrossServerCorpsOther::kId,
};

// The hall's "stage", which is not the server's phase.
enum Stage { kSignUp, kBeforeMatch, kInMatch, kFinished };

inline constexpr int kColumns = 5, kLines = 6, kTeamSize = kColumns * kLines;
inline constexpr i64 kChallengeEnds[] = {1800, 1980, 2160}, kMatchSeconds = 2400;  // after a match's beginning
inline constexpr i32 kLastPage = -1;
inline constexpr Colour kStraw{255, 255, 176}, kSkyBlue{102, 204, 255}, kOrange{250, 157, 47};

template <class Page>
bool isComplete(const std::vector<Page>& pages) {
  return !pages.empty() && pages.back().marker == kLastPage;
}

template <class Page, class Record>
std::vector<Record> joined(const std::vector<Page>& pages, std::vector<Record> Page::*records) {
  std::vector<Record> all;
  for (const Page& page : pages) all.insert(all.end(), (page.*records).begin(), (page.*records).end());
  return all;
}

constexpr Piece textButton(Looks looks, std::string_view key, Vec at, int tag, Colour colour = kWhite) {
  return button(looks, key, at).font(16, colour).tagged(tag);
}

int challengesLeft(i64 sinceBegin);  // in a match

std::string teamName(const std::string& leader);
std::string withServer(const std::string& server, const std::string& name);
std::string headCount(i64 members);  // 12/30

void addPanelTitle(Node* panel, const Text& title, float belowTop, Colour colour = kStraw);
// The pair that turns pages; each reports with its tag.
SpriteItem* pageButton(Menu* menu, bool next, Vec at, int tag, TapCallback tap);

// What the ranks from `first` to `last` earn.
struct ItemRangeStu {
  i64 first = 0, last = 0;
  int ribbons = 0, achievement = 0;
  int leaderRibbons = 0, leaderAchievement = 0;  // on top of those
};
std::vector<ItemRangeStu> rewardRanges();  // of the running event, best first
ItemRangeStu rewardOfRank(i64 rank);       // all 0 outside the table

}  // namespace teambattle
