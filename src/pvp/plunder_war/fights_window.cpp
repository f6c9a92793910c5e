#include "pvp/plunder_war/fights.h"
#include "ui/kit/list.h"
#include "ui/kit/replay.h"

namespace pvp {
namespace {

// The fights that the player has seen in this war, each with its replay.
class CCPlunderFightDialog : public ModalLayer {
 public:
  explicit CCPlunderFightDialog(const PlunderFights& fights)
      : ModalLayer({.back = "UI/a/a151.png", .closeAt = {710, 420}}), fights_(fights.begin(), fights.end()) {
    picture(this, "UI/a/a368.png", {400, 225}, kCentre, 3);
    label(this, "plunder.report", {400, 415}, 16, kGold);
    list(this,
         {.pos = {80, 70},
          .view = {650, 310},
          .grid = {.dy = 53},
          .count = int(fights_.size()),
          .cell = [this](int row) { return rowOf(row); }},
         50);
  }

  void itemCallback(Object* sender) { playReport({.id = fights_[static_cast<Node*>(sender)->tag()].reportId}); }

 private:
  Node* rowOf(int row) {
    const PlunderFight& fight = fights_[row];
    MenuItem* item = button(nullptr, {.looks = row % 2 ? "d701.png" : "d700.png", .tag = row},
                            {this, &CCPlunderFightDialog::itemCallback});
    item->setAnchor(kTopLeft);
    colouredLine(item, {{fight.winner, kFighterName}, {"plunder.beaten", kCream}, {fight.loser, kFighterName}},
                 {40, 40}, 16)
        ->setAnchor(kTopLeft);
    label(item, "[" + gameText("plunder.report") + "]", {400, 40}, 16, kGold, kTopLeft);
    return item;
  }

  std::vector<PlunderFight> fights_;
};

const Door kDoor = door("CCPlunderFightDialog", [](const Open& open) -> Node* {
  const auto* fights = open.carried<PlunderFights>();
  return make<CCPlunderFightDialog>(fights ? *fights : PlunderFights());
});

}  // namespace
}  // namespace pvp
