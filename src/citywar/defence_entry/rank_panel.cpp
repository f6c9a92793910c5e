#include "citywar/defence_entry/rank_panel.h"

#include "citywar/defence/battle_rules.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/figures.h"
#include "ui/kit/list.h"

namespace citywar::defence {
namespace {

using Self = CityBattleRankPanel;

constexpr int kPanelTag = 1004325, kPanelZ = 50, kLeaders = 3;
constexpr u32 kLastShownRank = 99;

}  // namespace

void Self::openCityBattleRankPanel() {
  closeCityBattleRankPanel();
  runningScene()->addChild(make<Self>(), kPanelZ, kPanelTag);
}

void Self::closeCityBattleRankPanel() { runningScene()->removeChildByTag(kPanelTag); }

Self::CityBattleRankPanel() {
  fitToScreen(this);
  setPosition(Vec{510, 67} * screenScale());
  listBackground = picture(this, "UI/a/a493.png", {}, kBottomLeft);
  Menu* tabs = addMenuTo(this, 1);
  const auto tab = [&](const char* caption, float x, bool week) {
    const Looks looks{"c264_1.png", "c264_2.png", "c264_2.png"};
    button(tabs, {.looks = looks, .text = caption, .at = {x, 338}, .size = 14, .colour = kCream},
           {this, [=, this] { show(week); }})
        ->enableWhile({this, [=, this] { return week != showsWeek; }});
  };
  tab("cities.battle.text122", 70, true);
  tab("cities.battle.text123", 160, false);
  show(true);
}

void Self::showRanks(const auto& ranks) {
  listBackground->removeAllChildren();
  const auto row = [&ranks](int i) {
    const auto& entry = ranks.players[i];
    Node* row = make<Node>();
    addColumns(row, 0, std::to_string(i + 1), entry.credit, entry.playerName, entry.country,
               i < kLeaders ? kBrightYellow : kCream);
    return row;
  };
  // Ten are in sight above his own.
  list(listBackground, {.pos = {0, 28},
                        .view = {listBackground->width(), 293},
                        .grid = {.dy = 29.3f, .y0 = 15},
                        .count = int(ranks.players.size()),
                        .cell = row});
  const bool ranked = ranks.ownRank >= 1 && ranks.ownRank <= kLastShownRank;
  addColumns(listBackground, 13, ranked ? std::to_string(ranks.ownRank) : "-", ranks.ownCredit, player::name(),
             player::country(), kGreen);
}

void Self::show(bool week) {
  showsWeek = week;
  week ? showRanks(GlobelValue::s_cityBattleWeekRank) : showRanks(GlobelValue::s_cityBattleTotalRank);
}

void Self::addColumns(Node* row, float y, std::string rank, i64 credit, std::string name, int country, Colour colour) {
  figureLabel(row, std::move(rank), {15, y})->setColour(colour);
  figureLabel(row, credit > 0 ? std::to_string(credit) : "", {68, y})->setColour(colour);
  label(row, std::move(name), {182, y}, 18, colour);
  label(row, CCDataTools::getCountryShortName(country), {272, y}, 18, colour);
}

}  // namespace citywar::defence
