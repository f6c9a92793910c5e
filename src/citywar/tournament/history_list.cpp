#include "citywar/tournament/history_list.h"

#include "citywar/tournament/tournament_window.h"
#include "state/globel_value.h"
#include "ui/kit/countdown.h"
#include "ui/kit/replay.h"

namespace citywar::tournament {
namespace {

constexpr int kFirstReplayTag = 520, kRowHeight = 80, kMostRows = 60;
constexpr Colour kWon{244, 241, 0};

constexpr struct {
  i64 seconds;
  const char* key;
} kAges[] = {{86400, "new.city.battle.history.text14"},
             {3600, "new.city.battle.history.text13"},
             {60, "new.city.battle.history.text12"},
             {1, "new.city.battle.history.text11"}};

std::string ageOf(i64 time) {
  const i64 elapsed = now(Clock::Arena) - time;
  for (const auto& [seconds, key] : kAges) {
    if (elapsed >= seconds) return gameText(key, elapsed / seconds);
  }
  return "";
}

std::string storyOf(const Protocol::TournamentLog& match) {
  return gameText("new.city.battle.history.text04",
                  strf("[%s]%s(%d)", match.server.c_str(), match.name.c_str(), match.level),
                  gameText(match.win ? "new.city.battle.history.text06" : "new.city.battle.history.text07"),
                  std::to_string(match.change1) + gameText("new.city.battle.history.text08") + "," +
                      std::to_string(match.change2) + gameText("new.city.battle.history.text09"));
}

}  // namespace

void NewCityBattleListView::OnInit(float& extent, bool&) {
  const auto& matches = GlobelValue::s_tournamentLoadLog.logs;
  for (int i = 0; i < std::min<int>(matches.size(), kMostRows); ++i) {
    addRow(m_pContentNode->add(make<Node>(), {600, 90 - kRowHeight * i}), matches[i], kFirstReplayTag + i);
    extent += kRowHeight;
  }
}

void NewCityBattleListView::addRow(Node* row, const Protocol::TournamentLog& match, int tag) {
  picture(row, match.win ? "d936_1.png" : "d936_2.png", {-5, -5})->setScale(0.7f);
  const char* title = match.change1 > 0 ? "new.city.battle.history.text02" : "new.city.battle.history.text03";
  label(row, gameText(title, match.change1), {-5, -25}, 12, match.win ? kWon : kRed);
  label(row, ageOf(match.logTime), {-5, -45}, 12, kWon);
  textBlock(row, storyOf(match), {20, 5}, 15, {178, 178, 178}, {145, 0, Align::Left}, kTopLeft);
  addLabelBtn(addMenuTo<MyMenu>(row), gameText("new.city.battle.history.text10"), {145, -65}, kLime, tag, 16);
  label(row, "new.city.battle.history.text17", {50, -65}, 16, kSand);
}

void NewCityBattleListView::OnClick(int tag) {
  if (owner_->getIsMatch()) return toast("new.city.battle.text18");
  const auto& history = GlobelValue::s_tournamentLoadLog;
  if (const size_t row = tag - kFirstReplayTag; row < history.logs.size())
    playReport({.id = reportId(history.logs[row].battleId), .host = history.reportHost});
}

}  // namespace citywar::tournament
