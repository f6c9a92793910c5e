/*
 * Ranks the teams of a group battle by wins and draws the ranking as a panel. Results arrive one
 * team at a time through resetItemInfo, or are recounted from all duels by showWinNumResult, which
 * feeds its totals through the same method. Both end in showRows, which rebuilds the labels from
 * winners_, so the list and the picture change together.
 */
#include "battle/group/win_streaks.h"

#include "battle/group/group_scene.h"
#include "ui/flows/countries.h"
#include "ui/kit/kit.h"
#include "ui/widgets/stretched.h"

namespace battle {
namespace {

constexpr size_t kRows = 5;
// A name starts at x 40, so 112 points end at 152, short of the wins column at 180.
constexpr float kRoomForName = 112;

// A stretched picture whose children are laid out in unstretched points.
Node* sizedPicture(const char* file, Size size) {
  auto* holder = make<Node>();
  holder->setContentSize(size);
  holder->setAnchor(kCentre);
  picture(holder, file, size.centre())->stretchTo(size);
  return holder;
}

}  // namespace

MenuItem* streaksHandle(Menu* menu, const char* arrow, Vec at, TapCallback tapped) {
  auto* item = make<SpriteItem>(sizedPicture("UI/a/a696.png", {60, 62}), nullptr, nullptr, std::move(tapped));
  picture(item, arrow, item->contentSize().centre() + Vec{10, 0}, kCentre, 1);
  return menu->add(item, at, 20);
}

BattleWinNumLayer::BattleWinNumLayer() {
  fitToScreen(this);
  Node* panel = add(sizedPicture("UI/a/a695.png", {253, 184}), {677, 326}, 1);
  Node* header = panel->add(sizedPicture("UI/a/a626.png", {245, 33}), {panel->width() / 2, panel->height() - 25});
  label(header, "battle.label.liansheng", header->contentSize().centre() + Vec{0, 5}, 20, kYellow);
  // The rows get a node of their own so that showRows can clear them without removing the header
  // or the handle.
  rows_ = panel->add(make<Node>(), {});
  streaksHandle(addMenuTo(panel, 20), "c09_2.png", {-30, 150}, {this, &BattleWinNumLayer::close});
}

// Hides the panel instead of removing it, so the list is kept and can still be updated while
// closed.
void BattleWinNumLayer::close() {
  setVisible(false);
  whenClosed();
}

// The team's old entry goes first, so it is listed once and can move either way. The new one is
// put before the first team with no more wins: with 3, 2, 2 listed, a newcomer with 2 becomes
// second.
void BattleWinNumLayer::resetItemInfo(const CCWinnerInfo& winner) {
  std::erase_if(winners_, [&](const CCWinnerInfo& listed) { return listed.isSameTeam(winner); });
  auto isOvertaken = [&](const CCWinnerInfo& listed) { return listed.wins <= winner.wins; };
  winners_.insert(std::find_if(winners_.begin(), winners_.end(), isOvertaken), winner);
  // A team weaker than five listed ones is inserted last and dropped again here. It is not
  // remembered, so a later call has to bring its full count.
  if (winners_.size() > kRows) winners_.pop_back();
  showRows();
}

// Counts into a separate list first, because winners_ drops teams beyond the fifth and would lose
// their earlier wins.
void BattleWinNumLayer::showWinNumResult(CCGroupBattleSence& battle) {
  std::vector<CCWinnerInfo> all;
  for (const GroupDuel& duel : battle.duels) {
    const std::optional<bool> left = duel.leftWins();
    // A duel without a winner counts for nobody. Otherwise the value also selects the winning side
    // in the calls below.
    if (!left) continue;
    const CCWinnerInfo winner{duel.team(*left).key, duel.armyName(*left), 1, battle.side(*left).country, *left};
    const auto known = std::find_if(all.begin(), all.end(), [&](const auto& each) { return each.isSameTeam(winner); });
    if (known == all.end()) {
      all.push_back(winner);
    } else {
      ++known->wins;
    }
  }
  clearItemInfo();
  // The totals go in by order of first win, so among equals the team whose first win came later
  // stands higher.
  for (const CCWinnerInfo& winner : all) resetItemInfo(winner);
}

void BattleWinNumLayer::clearItemInfo() {
  winners_.clear();
  showRows();
}

void BattleWinNumLayer::showRows() {
  rows_->removeAllChildren();
  for (int row = 0; row < std::ssize(winners_); ++row) {
    const CCWinnerInfo& winner = winners_[row];
    auto cell = [&](const std::string& text, float x, float width, float size) {
      // Rows are 28 points apart: the first is at y 130, the fifth at 130 - 4 * 28 = 18.
      textBlock(rows_, text, {x, 130 - 28 * row}, size, kWhite, {width, 0, Align::Left});
    };
    cell(strf("%d.", row + 1), 40, 32, 16);
    keepWithin(label(rows_, winner.name, {40, 130 - 28 * row}, 20, {250, 157, 47}, kLeft), kRoomForName);
    cell(std::to_string(winner.wins) + gameText("battle.label.liansheng1"), 180, 50, 20);
    cell(countryName(winner.country), 235, 32, 20);
  }
}

}  // namespace battle
