#include "world_boss/rank_panel.h"

#include "protocol/world_boss.h"
#include "state/globel_value.h"
#include "ui/flows/one_line.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/replay.h"
#include "ui/widgets/stretched.h"

namespace world_boss {

using Ranks = WorldBossBattleRankListView;

namespace {

constexpr Colour kOwn{24, 255, 0};
constexpr int kMedals = 3;
constexpr size_t kMostRows = 200;

const auto& ranks() { return GlobelValue::s_crossServerWorldBossRankInfo; }

}  // namespace

Ranks::WorldBossBattleRankListView(Vec panelAt) {
  Sprite* panel = picture(this, "UI/a/a855_2.png", panelAt);
  const float middle = panel->width() / 2;
  Sprite* title = picture(panel, "d1041.png", {middle, panel->height() - 32});
  label(title, "world.boss.battle.text41", title->contentSize().centre() - Vec{13, 0}, 14, kOwn);
  Sprite* heading = picture(panel, "d1040.png", {middle, panel->height() - 58});
  picture(heading, "d1046.png", heading->contentSize().centre());
  Sprite* own = picture(panel, "d1042.png", {middle, 20});
  const float y = own->height() / 2;
  ownRank_ = label(own, "--", {30, y}, 17, kOwn);
  label(own, "world.boss.battle.text06", {95, y}, 17, kOwn);
  ownDamage_ = label(own, "0", {180, y}, 17, kOwn);
  const auto idOf = [](int i) {
    return std::hash<std::string>()(ranks().entries[i].serverName + ranks().entries[i].playerName);
  };
  rows_ = list(this,
               {.pos = {570, 150}, .view = {230, 210}, .grid = {1, 0, 21, 110, 13}, .id = idOf, .cell = [this](int i) {
                  return rowOf(i);
                }});
  showRanks();
}

void Ranks::showRanks() { rows_->reload(std::min(ranks().entries.size(), kMostRows)); }

void Ranks::showOwnRank() {
  const int rank = ranks().ownRank;
  ownRank_->setText(rank > 0 ? std::to_string(rank) : gameText("world.boss.battle.text09"));
  ownDamage_->setText(std::to_string(ranks().ownDamage));
}

Node* Ranks::rowOf(int index) {
  const Protocol::WorldBossRankInfo& entry = ranks().entries[index];
  const bool medal = index < kMedals;
  const Colour ink = medal ? Colour{254, 255, 159} : Colour{244, 241, 220};
  const std::string ground = strf("d1044_%d.png", medal ? index + 1 : 1);
  auto* place = make<Node>();
  MenuItem* row = button(listMenu(place), {.looks = ground}, {this, [this, index] { menutouchRectCallback(index); }});
  const float y = row->height() / 2;
  if (medal) {
    picture(row, strf("d1045_%d.png", index + 1), {15, y}, kCentre, 1);
  } else {
    label(row, std::to_string(index + 1), {15, y}, 16, ink);
  }
  keepWithin(label(row, inOneLine("[" + entry.serverName + "]" + entry.playerName), {88, y}, 12, ink), 114);
  label(row, std::to_string(entry.damage), {180, y}, 12, ink);
  return place;
}

void Ranks::menutouchRectCallback(int index) {
  if (size_t(index) >= ranks().entries.size()) return;
  const Protocol::WorldBossRankInfo& entry = ranks().entries[index];
  if (entry.reportId != 0) playReport({.id = reportId(entry.reportId), .host = entry.reportHost, .lookup = true});
}

}  // namespace world_boss
