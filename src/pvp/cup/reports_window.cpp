#include "pvp/cup/cup.h"
#include "ui/kit/list.h"

namespace pvp {
namespace {

constexpr Colour kName{51, 204, 0};

// Every decided fight of the cup, from the first round to the final.
class CCChallengeBattleDialog : public ModalLayer {
 public:
  CCChallengeBattleDialog() : ModalLayer({.back = "UI/a/a151.png", .closeAt = {719, 400}}) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a368.png", {400, 230}),
        label("dialog.challenge.battle.text1", {400, 418}, 18, kCream),
    };
    addPieces(this, kLayout);
    for (const auto* round : cup_.rounds) battles_.insert(battles_.end(), round->begin(), round->end());
    if (cup_.final.level != 0) battles_.push_back(cup_.final);
    list(this,
         {.pos = {0, 80},
          .view = {710, 300},
          .grid = {.dy = 55, .x0 = 130},
          .count = int(battles_.size()),
          .cell = [this](int row) { return rowOf(row); }},
         1);
  }

  void seeBattleReport(Object* sender) {
    const auto& battle = battles_[static_cast<Node*>(sender)->tag()];
    if (!battle.loserName.empty()) cup::replay(cup_, battle.reportId);
  }

 private:
  Node* rowOf(int row) {
    MenuItem* item = button(nullptr, {.looks = row % 2 ? "d701.png" : "d700.png", .tag = row},
                            {this, &CCChallengeBattleDialog::seeBattleReport});
    item->setAnchor(kTopLeft);
    colouredLine(item, getBattleInfo(battles_[row]), {30, item->height() / 2}, 18);
    label(item, "dialog.challenge.battle.text10", {480, item->height() / 2}, 18, kCream);
    return item;
  }

  static std::vector<Run> getBattleInfo(const Protocol::ChallengeBattleInfo& battle) {
    const Run winner{battle.winnerName, kName};
    const Run round{"," + gameText(strf("dialog.challenge.battle.text%d", battle.level + 3)), kCream};
    if (battle.loserName.empty()) return {winner, {"dialog.challenge.battle.text2", kPaleYellow}, round};
    return {winner, {"dialog.challenge.battle.text9", kPaleYellow}, {battle.loserName, kName}, round};
  }

  Cup cup_ = cup::ofMode(cup::calendar().cupType);
  std::vector<Protocol::ChallengeBattleInfo> battles_;
};

const Door kDoor = door<CCChallengeBattleDialog>("CCChallengeBattleDialog");

}  // namespace
}  // namespace pvp
