#pragma once

// Rules and wordings that the windows of the team battle share.

#include "platform/json_values.h"
#include "ui/kit/pieces.h"

namespace teambattle {

enum Answer {
  kBattleFailed = 2264,
  kAllTeams = 3718,
  kPlayerState = 3719,
  kTeamChanged = 3720,
  kTeamDissolved = 3721,
  kRecorded = 3722,
  kMemberChanged = 3723,
  kMemberLeft = 3724,
  kMemberPage = 3725,
  kMatchList = 3727,
  kMatchTitle = 3728,
  kFighterPage = 3729,
  kChallenger = 3730,
  kFightResult = 3731,
  kRanking = 3732,
  kCoolDown = 3733,
  kPhaseCountdown = 3734,
  kOtherTeams = 3736,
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
