/*
 * Turns a downloaded group battle report into a playable scene. takeReport moves the report out of
 * GlobelValue, fills both sides and marks which duels are swapped; the make methods then supply
 * this scene's own field, formations, fights, report list and menu. The menu is built from the
 * same report, so the report has to be taken first.
 */
#include "battle/group/duel.h"
#include "battle/group/duel_list.h"
#include "battle/group/field.h"
#include "battle/group/group_menu.h"
#include "battle/group/group_scene.h"
#include "battle/group/win_streaks.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

namespace battle {
namespace {

// Each team is built in place from its slot and its data, so the map key and the slot given to the
// team agree.
GroupSide sideOf(const std::string& name, int country, const std::map<int, TeamInfoNew>& teams) {
  GroupSide side{name, country, {}};
  for (const auto& [slot, team] : teams) side.teams.try_emplace(slot, slot, team);
  return side;
}

// The flag is inverted on the way: "downloaded" set to true reaches the constructor as false.
const Door kDoor = sceneDoor("CCGroupBattleSenceNew", [](const Open& open) -> Node* {
  return make<CCGroupBattleSenceNew>(!jsonBool(open.p, "downloaded"));
});

}  // namespace

// The last two arguments change places here, because CCWinnerInfo holds country before attacking.
void CCGroupBattleSenceNew::resetWinNumLayer(int slot, const std::string& name, int wins, bool attacking, int country) {
  winNumLayer->resetItemInfo({slot, name, wins, country, attacking});
}

// Looks at the waiting report without taking it, so once takeReport has run this gives nothing
// until another report is put there.
std::optional<int> CCGroupBattleSenceNew::downloadedKind() const {
  return GlobelValue::groupBattleDataNew ? std::optional<int>(GlobelValue::groupBattleDataNew->kind) : std::nullopt;
}

bool CCGroupBattleSenceNew::takeReport() {
  // The exchange leaves the global null and report_ as the owner, even if the check below then
  // rejects the report. A second call without a new download therefore drops the report and
  // returns false.
  report_.reset(std::exchange(GlobelValue::groupBattleDataNew, nullptr));
  if (!report_ || !report_->hasEveryTeam()) return false;
  side(true) = sideOf(report_->attackTeamName, report_->attackCountry, report_->attackTeams);
  side(false) = sideOf(report_->defenseTeamName, report_->defenseCountry, report_->defenseTeams);
  result = report_->result;
  takeDuels(report_->reports, GlobelValue::groupDataNew);
  // Pairs by index, which relies on takeDuels keeping the order of the reports and adding no duels
  // of its own.
  for (size_t i = 0; i < duels.size(); ++i) duels[i].swapped = report_->reports[i].duelMark;
  return true;
}

std::vector<std::string> CCGroupBattleSenceNew::battlefieldSheets() const {
  return {"Image/WarBg/tzdu", "Image/WarBg/TDZBS"};
}

Node* CCGroupBattleSenceNew::makeBattlefield() { return make<CCGroupBattleBackNew>(); }
// The chain's number is ignored: chains whose first attackers have keys with the same remainder
// share a lane.
int CCGroupBattleSenceNew::laneOfChain(int, const GroupDuel& first) const { return first.attacker->key % kLanes; }
CCGroupBattleLayer* CCGroupBattleSenceNew::makeFormation(bool defending) {
  return make<CCGroupBattleLayerNew>(defending, this);
}
CCGroupBattleFight* CCGroupBattleSenceNew::makeFight(int duel) { return make<CCGroupBattleFightNew>(duel, this); }
BattleReportLayer* CCGroupBattleSenceNew::makeReportList() { return make<BattleReportLayerNew>(duels); }

// Creates winNumLayer as well, hidden at first, so resetWinNumLayer must not be called before the
// menu is made.
battleMenuLayer* CCGroupBattleSenceNew::makeMenu() {
  winNumLayer = add(make<BattleWinNumLayer>(), {}, 1);
  winNumLayer->setVisible(false);
  return make<battleMenuLayerNew>(this, report_.get());
}

}  // namespace battle
