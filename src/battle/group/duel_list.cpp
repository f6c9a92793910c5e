/*
 * Builds the list of a group battle's duels and slides it in and out on a curtain. The scroll
 * holds a reference to the caller's duel vector, not a copy, so that vector must outlive it and
 * keep its order: each row's tag is an index into it. A tap goes from the tag back to the duel's
 * report and pushes a personal replay of it.
 */
#include "battle/group/duel_list.h"

#include "battle/group/group_scene.h"
#include "battle/personal/battle_scene.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace battle {
namespace {

std::string summaryOf(const PersonalBattleData& duel) {
  // The entries are indexed by result minus kBattleWon, so their order must follow the result
  // constants. A result outside that range leaves the outcome empty.
  constexpr const char* kOutcomes[] = {"battle.group.text8", "battle.group.text7", "battle.group.text9"};
  const bool known = duel.result >= kBattleWon && duel.result <= kBattleDrawn;
  const std::string outcome = known ? gameText(kOutcomes[duel.result - kBattleWon]) : "";
  return strf("[%s]%s[%s]%s", duel.attackerName.c_str(), gameText("battle.group.text6").c_str(),
              duel.defenderName.c_str(), outcome.c_str());
}

}  // namespace

BattleReportScroll::BattleReportScroll(const std::vector<GroupDuel>& duels, Rect view, float firstRowFromTop)
    : duels_(duels) {
  auto row = [this](int index) -> Node* {
    if (!duels_[index].report) return nullptr;
    auto* item = make<LabelItem>(labelOf(summaryOf(*duels_[index].report), 20, {51, 204, 0}),
                                 TapCallback{this, &BattleReportScroll::menuCallback});
    item->setAnchor(kBottomLeft);
    item->setTag(index);
    return item;
  };
  list(this, {.pos = view.origin(),
              .view = view.size(),
              .grid = {2, 380, 40, 10, firstRowFromTop},
              .count = int(duels.size()),
              .cell = row});
}

void BattleReportScroll::menuCallback(Object* sender) {
  const auto* item = dynamic_cast<Node*>(sender);
  // The cast turns a negative tag into a huge number, so one comparison rejects both ends of the
  // range.
  if (!item || size_t(item->tag()) >= duels_.size() || !duels_[item->tag()].report) return;
  // The replay has a copy: it may change the report, and it outlives this scene when all scenes are replaced.
  auto* report = make<Boxed<PersonalBattleData>>(*duels_[item->tag()].report);
  auto* replay = make<CCPersonerBattleScene>(&report->value);
  // The replay gets a bare pointer into the box, so the box goes along as its user object.
  replay->setUserObject(report);
  push(replay);
}

BattleReportLayer::BattleReportLayer(BattleReportScroll* scroll) {
  fitToScreen(this);
  add(make<ColourLayer>(Colour{128, 128, 128}, 150, Size{800, 1000}), {})->addChild(scroll);
  setVisible(false);
}

void BattleReportLayer::slide(bool in, Callback<Node*> then) {
  const Vec down{0, 50 * screenScale().y}, up{0, winSize().height};
  // The flag changes before the movement starts, so isShown already gives the new state while the
  // curtain is still sliding.
  shown_ = in;
  // This also drops the pending callback of a slide that is cut short; its `then` is not called.
  stopAllActions();
  setPosition(in ? up : down);
  setVisible(true);
  const Action move =
      in ? act::elasticOut(act::moveTo(1, down), 0.8f) : act::sequence({act::moveTo(0.5f, up), act::hide()});
  runAction(act::sequence({move, act::call(std::move(then))}));
}

}  // namespace battle
