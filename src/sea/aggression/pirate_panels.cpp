/*
 * Provides two panels for the fight against the pirates: a short log of attacks and a ranking
 * list. The log turns each battle report into a line of text that carries the battle's id to the
 * callback given at construction. The ranking keeps a long and a short board filled at the same
 * time, so switching between them only changes which one is visible. Scores of others arrive as a
 * parameter, while the player's own come from GlobelValue.
 */
#include "sea/aggression/pirate_panels.h"

#include "config/entity_manager.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "state/player.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"

namespace sea {
namespace {

constexpr int kLinesKept = 5, kLineHeight = 25;

// The pirates are the enemies of one campaign.
std::string pirateName(u32 row, u32 lane) {
  constexpr int kCampaign = 59, kItsMap = 60;
  // The report names a pirate by row and lane. An unknown row or a lane past the end gives an
  // empty name, which the log shows as "[]".
  const auto types = GlobelValue::seaShipIds.find(row);
  if (types == GlobelValue::seaShipIds.end() || lane >= types->second.size()) return {};
  CCGameEntityManager& tables = *CCGameEntityManager::gameEntityManager;
  // The campaign's tables are initialised before campaignMaps is searched.
  tables.initCampaignCfg(kCampaign, true);
  const auto map = tables.campaignMaps.find(kItsMap);
  return map == tables.campaignMaps.end() ? "" : map->second.object(types->second[lane]).text("name");
}

}  // namespace

CCKjhdBattleInfoLayer::CCKjhdBattleInfoLayer(Callback<u64> battleCallback)
    : battleCallback_(std::move(battleCallback)) {
  setPosition({0, 350});
  picture(this, "UI/a/a327.png", {}, kBottomLeft)->setScaleXY(0.4f, 0.3f);
  lines_ = addMenuTo(this);
}

void CCKjhdBattleInfoLayer::addDefInfo() {
  logDebug("CCKjhdBattleInfoLayer::addDefInfo");
  // The share is a fraction shown as a whole percentage: 0.256 becomes 26. The line has an empty
  // tap, so it plays no battle.
  addLine(gameText("kjhd.text16") + strf("%1.0f", GlobelValue::seaAggressionDefRank.share * 100), kRed, {});
}

void CCKjhdBattleInfoLayer::addBattleInfo(const Protocol::Packet_S2C_SeaAggressionAttackBattleResult& battle) {
  const std::string pirate = "[" + pirateName(battle.row, battle.lane) + "]";
  const std::string deed = battle.shipSurvived ? gameText("kjhd.text12") + pirate + gameText("kjhd.text13")
                                               : gameText("kjhd.text14") + pirate;
  addLine("[" + battle.attackerName + "]" + deed + gameText("kjhd.text15"),
          isMe(battle.attackerName) ? kGreen : Colour{255, 255, 102},
          {this, [this, id = battle.battleId] { battleCallback_(id); }});
}

void CCKjhdBattleInfoLayer::addLine(const std::string& text, Colour colour, TapCallback tap) {
  // The number only ever grows. It is the line's tag as well as its place, so it must not be
  // reused while older lines remain.
  const int number = added_++;
  lines_->add(make<LabelItem>(labelOf(text, 16, colour), std::move(tap)), {5, 13 - kLineHeight * number}, 1, number)
      ->setAnchor(kLeft);
  // Raising the whole menu keeps the newest line at the same height and pushes the older ones up.
  // With number 2, the new line is at -37 + 50 = 13 and the one before it at -12 + 50 = 38.
  lines_->setY(kLineHeight * number);
  if (number >= kLinesKept) lines_->removeChildByTag(number - kLinesKept);
}

CCKjhdScroeLayer::CCKjhdScroeLayer()
    : full_(addBoard("d834.png", {675, 290}, 10, 265)), short_(addBoard("d833.png", {675, 390}, 2, 65)) {
  full_.back->setVisible(false);
}

CCKjhdScroeLayer::Row CCKjhdScroeLayer::addRow(Node* back, float y, Colour colour) {
  Node* node = back->add(make<Node>(), {0, y});
  const Row row{node, figureLabel(node, "", {16, 0}), label(node, {}, {110, 0}, 16), figureLabel(node, "", {213, 0})};
  // Colours everything under the node, so the three texts have to be added before this.
  for (Node* part : node->children()) part->setColour(colour);
  return row;
}

CCKjhdScroeLayer::Board CCKjhdScroeLayer::addBoard(const char* frame, Vec at, int rows, float top) {
  Node* back = picture(this, frame, at);
  // The player's own row stands at the foot of the board, at 13. The ranked rows start at top and
  // go down by 25.5, so the tenth of the long board is at 35.5, still above it.
  Board board{back, {}, addRow(back, 13, kWhite)};
  board.own.name->setText(player::name());
  for (int i = 0; i < rows; ++i) {
    const Row& row = board.rows.emplace_back(addRow(back, top - 25.5f * i, i < 3 ? kYellow : kWhite));
    row.rank->setText(std::to_string(i + 1));
    // Rows stay hidden until updateRank has a grade for them.
    row.node->setVisible(false);
  }
  return board;
}

bool CCKjhdScroeLayer::showAllScore() {
  const bool all = !full_.back->visible();
  full_.back->setVisible(all);
  short_.back->setVisible(!all);
  return all;
}

void CCKjhdScroeLayer::updateRank(const std::vector<Protocol::PlayerGrade>& grades) {
  for (const Board* board : {&full_, &short_}) {
    for (size_t i = 0; i < board->rows.size(); ++i) {
      const Row& row = board->rows[i];
      row.node->setVisible(i < grades.size());
      // Rows beyond the list are only hidden. With three grades the short board shows two rows,
      // and the long one shows three and hides seven.
      if (i >= grades.size()) continue;
      row.name->setText(grades[i].name);
      row.score->setText(std::to_string(grades[i].grade));
    }
  }
}

void CCKjhdScroeLayer::updatePersionRank() {
  const auto& own = GlobelValue::seaMainInfo;
  for (const Board* board : {&full_, &short_}) {
    // A rank of 0 is shown as a dash.
    board->own.rank->setText(own.gradeRank == 0 ? "-" : std::to_string(own.gradeRank));
    board->own.score->setText(std::to_string(own.grade));
  }
}

}  // namespace sea
