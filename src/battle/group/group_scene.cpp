/*
 * Loads a group battle and plays its duels on parallel lanes. Loading is a chain of steps: wait
 * for the group file, fetch and show the battlefield, wait for the rest of the download, take the
 * report out of the globals, fetch the army pictures, then build the layers. The menu's opening
 * animation calls startLanes; loadBattle moves a lane on to its next duel, while checkEnd polls
 * until the fights are finished. Lanes, fights and the list refer to duels by index, pointer or
 * reference, so the vector must not change once it is filled.
 */
#include "battle/group/group_scene.h"

#include "battle/group/duel.h"
#include "battle/group/duel_list.h"
#include "battle/group/field.h"
#include "battle/group/group_menu.h"
#include "battle/group/group_rewards.h"
#include "net/my_thread.h"
#include "state/globel_value.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace battle {
namespace {

constexpr float kLoadPoll = 0.1f, kEndPoll = 0.5f;
constexpr int kChatTag = 30, kChatZ = 48;

Files filesOf(std::vector<std::string> sheets, const char* caption) {
  // withFiles gets the names with the star; the plist loading later starts again from the bare
  // names.
  for (std::string& sheet : sheets) sheet += '*';
  return {std::move(sheets), caption};
}

GroupSide sideOf(const std::string& name, const std::vector<TeamInfo>& teams) {
  GroupSide side{name, 0, {}};
  // A team's index serves as both its map key and its own key, and the duel records look teams up
  // by it.
  for (int index = 0; index < std::ssize(teams); ++index) side.teams.try_emplace(index, index, teams[index]);
  return side;
}

const Door kDoor = sceneDoor("CCGroupBattleSence", [](const Open& open) -> Node* {
  // The flag is inverted: with "downloaded" true the scene must not start a download of its own.
  return make<CCGroupBattleSence>(!jsonBool(open.p, "downloaded"));
});

}  // namespace

GroupTeam::GroupTeam(int key, const TeamInfo& info)
    : key(key),
      name(playerOf(info)),
      allowance(info.allowance),
      mark1(info.mark1),
      mark2(info.mark2),
      remaining(info.allowance) {}

int GroupSide::waiting() const {
  return std::count_if(teams.begin(), teams.end(), [](const auto& team) { return !team.second.engaged; });
}

const std::string& GroupDuel::armyName(bool left) const {
  // Normally the left army is the report's attacker. When swapped, left gives the defender's name
  // and right the attacker's.
  return left != swapped ? report->attackerName : report->defenderName;
}

std::optional<bool> GroupDuel::leftWins() const {
  if (!report || (report->result != kBattleWon && report->result != kBattleLost)) return std::nullopt;
  // The result is told from the report's attacker. If that side won but the duel is swapped, true
  // != true gives false: the right army won.
  return (report->result == kBattleWon) != swapped;
}

CCGroupBattleSence::CCGroupBattleSence(bool startDownload, ReportKind reportKind) {
  // Without a download of its own, download_ stays empty and both waiting steps pass at their
  // first poll.
  if (startDownload) download_.emplace(reportKind).start();
  showReportWait(this);
  schedule(&CCGroupBattleSence::loadGroupData, kLoadPoll);
}

CCGroupBattleSence::~CCGroupBattleSence() {
  // A group battle opened on top of another must leave the flag set for the one beneath.
  if (isOutermost_) MyThread::isInGroupBattle = false;
}

void CCGroupBattleSence::loadGroupData(float) {
  // The group file is enough to choose the battlefield, so that can be shown while the rest is
  // still loading.
  if (download_ && !download_->groupFileArrived()) return;
  unschedule(&CCGroupBattleSence::loadGroupData);
  closeReportWait(this);
  const std::optional<int> kind = downloadedKind();
  if (!kind) return showFailure();
  // Must come before battlefieldSheets, which picks the picture set by kind_.
  kind_ = *kind;
  withFiles(this, filesOf(battlefieldSheets(), ""), &CCGroupBattleSence::backImageCheck);
}

void CCGroupBattleSence::backImageCheck(bool ok, int) {
  if (!ok) return leaveReplay(this);
  for (const std::string& sheet : battlefieldSheets()) sheets_.load(sheet + ".plist");
  addChild(makeBattlefield());
  showReportWait(this);
  schedule(&CCGroupBattleSence::loadDatas, kLoadPoll);
}

void CCGroupBattleSence::loadDatas(float) {
  if (download_ && !download_->ended()) return;
  unschedule(&CCGroupBattleSence::loadDatas);
  closeReportWait(this);
  if (!takeReport()) return showFailure();
  // The exchange returns the old flag, so this is true just for the first scene to set it. A scene
  // that fails earlier keeps false and does not clear the flag when destroyed.
  isOutermost_ = !std::exchange(MyThread::isInGroupBattle, true);
  music_.emplace();
  withFiles(this, filesOf(armySheets(), "dialog.af.text7"), &CCGroupBattleSence::resCheck);
}

void CCGroupBattleSence::resCheck(bool ok, int) {
  if (!ok) return leaveReplay(this);
  for (const std::string& sheet : armySheets()) sheets_.load(sheet + ".plist");
  addChild(attackLayer = makeFormation(false));
  addChild(defenseLayer = makeFormation(true));
  for (int index = 0; index < std::ssize(duels); ++index) {
    // A duel without a report keeps a null fight. It still takes its place in a lane, where
    // loadBattle passes over it.
    if (duels[index].report) addChild(duels[index].fight = makeFight(index));
  }
  battleArrage();
  addChild(menuLayer = makeMenu());
  addChild(reportLayer = makeReportList());
  // Uses both formations and the menu, so it has to wait until all three exist.
  redrawFormations();
  if (Node* chat = makeWindow("CCPublicChatLayer"_door, {.p = jsonOf({{"narrow", false}, {"noTouch", true}})}))
    addChild(chat, kChatZ, kChatTag);
}

void CCGroupBattleSence::showFailure() { showReportFailure(this, {this, &CCGroupBattleSence::menuCallback}); }
void CCGroupBattleSence::menuCallback(Object*) { leaveReplay(this); }

std::vector<std::string> CCGroupBattleSence::armySheets() const {
  std::vector<std::string> sheets{"Image/Anim/BattleGroupBegin", "Image/Anim/BattleGroupRes1",
                                  "Image/Anim/BattleGroupRes2"};
  if (!hasSecondPictures()) sheets.push_back("Image/GroupBattle/GroupBattle");
  const auto [first, last] = hasSecondPictures() ? std::pair{6, 8} : std::pair{1, 5};
  // The second picture set needs TZ06 to TZ08, the first TZ01 to TZ05 besides the sheet above.
  for (int number = first; number <= last; ++number) sheets.push_back(strf("Image/GroupBattle/TZ%02d", number));
  return sheets;
}

// A chain is a row of duels each of which shares a team with the one before: the team that stayed on the field.
void CCGroupBattleSence::battleArrage() {
  std::vector<bool> placed(duels.size());
  int chain = 0;
  for (size_t first = 0; first < duels.size(); ++first) {
    if (placed[first]) continue;
    // Several chains may get the same lane; their duels are then queued one chain after the other.
    const int lane = laneOfChain(chain++, duels[first]);
    const GroupDuel* last = &duels[first];
    // Starts at `first` itself, which matches `last` trivially and so is placed too. With duels
    // A-X, B-Y, A-Z and C-Z, the first chain takes A-X, A-Z and C-Z, and B-Y opens the second.
    for (size_t index = first; index < duels.size(); ++index) {
      const GroupDuel& duel = duels[index];
      if (placed[index] || (duel.attacker != last->attacker && duel.defender != last->defender)) continue;
      placed[index] = true;
      lanes_[lane].duels.push_back(index);
      // Later duels are compared with this one, not with the first, so the team that stays may
      // change along the chain.
      last = &duel;
      logDebug("BattlePos %d", lane);
      logDebug("AttackName %s", duel.attacker->name.c_str());
      logDebug("DefenseName %s", duel.defender->name.c_str());
    }
  }
  logDebug("Complete tempIdx>=totalBattleNums");
}

void CCGroupBattleSence::loadBattle(int laneIndex) {
  Lane& lane = lanes_[laneIndex];
  // When the queue is used up nothing happens, and the lane's last fight stays in view.
  while (lane.next < lane.duels.size()) {
    const GroupDuel& duel = duels[lane.duels[lane.next++]];
    if (!duel.fight) {
      // There is nothing to play, but the teams must still leave their formations; the loop then
      // tries the next duel.
      engage(duel);
      continue;
    }
    const GroupDuel* before = std::exchange(lane.shown, &duel);
    // `before` always has a fight, because a duel without one does not reach `shown`.
    if (before) before->fight->setVisible(false);
    const bool attackerStays = before && before->attacker == duel.attacker;
    // At most one team counts as having stayed, with the attacker tested first. setPos gets the
    // opposite: true for a side that did not stay.
    const bool defenderStays = before && !attackerStays && before->defender == duel.defender;
    duel.fight->setPos(!attackerStays, !defenderStays, laneIndex);
    duel.fight->setVisible(true);
    return;
  }
}

void CCGroupBattleSence::startLanes() {
  // Goes through all five lanes even if some have no duels; loadBattle does nothing for those.
  for (int lane = 0; lane < kLanes; ++lane) loadBattle(lane);
  schedule(&CCGroupBattleSence::checkEnd, kEndPoll);
}

void CCGroupBattleSence::engage(const GroupDuel& duel) {
  // The duel is const, but its teams are reached through pointers and belong to the scene's sides.
  duel.attacker->engaged = duel.defender->engaged = true;
  redrawFormations();
}

void CCGroupBattleSence::redrawFormations() {
  attackLayer->updateTeams();
  defenseLayer->updateTeams();
  menuLayer->updateTitle();
}

void CCGroupBattleSence::checkEnd(float seconds) {
  // The skip button passes -1: the watch stops at once and the caller ends the battle itself.
  // Otherwise the menu is told from here.
  const bool skipped = seconds == -1;
  // A duel without a fight counts as over, since nothing would ever finish it. With no duels at
  // all, the first poll ends the battle.
  auto isOver = [](const GroupDuel& duel) { return !duel.fight || duel.fight->finished; };
  if (!skipped && !std::all_of(duels.begin(), duels.end(), isOver)) return;
  unschedule(&CCGroupBattleSence::checkEnd);
  if (!skipped) menuLayer->endBattle();
}

void CCGroupBattleSence::replay() {
  // The queues keep their duels; just the position goes back. The lanes start again when the
  // menu's opening has played.
  for (Lane& lane : lanes_) lane.next = 0, lane.shown = nullptr;
  for (GroupSide* side : {&attackers_, &defenders_}) {
    for (auto& [key, team] : side->teams) team.remaining = team.allowance, team.engaged = false;
  }
  for (const GroupDuel& duel : duels) {
    if (!duel.fight) continue;
    duel.fight->setVisible(false);
    duel.fight->resetBattle();
  }
  redrawFormations();
}

std::optional<int> CCGroupBattleSence::downloadedKind() const {
  return GlobelValue::groupBattleData ? std::optional<int>(GlobelValue::groupBattleData->kind) : std::nullopt;
}

bool CCGroupBattleSence::takeReport() {
  // The scene becomes the owner and the global is cleared, so the same report cannot be taken
  // twice.
  report_.reset(std::exchange(GlobelValue::groupBattleData, nullptr));
  // Checked before takeDuels, which looks teams up with at() and would throw on a missing key.
  if (!report_ || !report_->hasEveryTeam()) return false;
  attackers_ = sideOf(report_->attackTeamName, report_->attackTeams);
  defenders_ = sideOf(report_->defenseTeamName, report_->defenseTeams);
  result = report_->result;
  // Both sides must be filled by now, because each duel stores pointers to teams inside their
  // maps. A duel with no downloaded report gets a null one, and surplus reports are freed.
  takeDuels(report_->reports, GlobelValue::groupData);
  // The duel's report may list the two teams the other way round, which shows when its attacker's
  // name is not that of the attacking team.
  for (GroupDuel& duel : duels) duel.swapped = duel.report && duel.report->attackerName != duel.attacker->name;
  return true;
}

std::vector<std::string> CCGroupBattleSence::battlefieldSheets() const {
  return {hasSecondPictures() ? "Image/WarBg/tzdu_02" : "Image/WarBg/tzdu"};
}

Node* CCGroupBattleSence::makeBattlefield() {
  return make<CCGroupBattleBack>(hasSecondPictures() ? "tzdu_02.png" : "tzdu.png");
}

// This form uses three of the five lanes in turn: chains 0 and 3 both go to lane 0.
int CCGroupBattleSence::laneOfChain(int chain, const GroupDuel&) const { return chain % 3; }
CCGroupBattleLayer* CCGroupBattleSence::makeFormation(bool defending) {
  return make<CCGroupBattleLayer>(defending, this);
}
CCGroupBattleFight* CCGroupBattleSence::makeFight(int duel) { return make<CCGroupBattleFight>(duel, this); }
// The menu gets a plain pointer; the report stays owned by the scene.
battleMenuLayer* CCGroupBattleSence::makeMenu() { return make<battleMenuLayer>(this, report_.get()); }
// The list keeps a reference to `duels`, so it has to be the scene's own vector.
BattleReportLayer* CCGroupBattleSence::makeReportList() { return make<BattleReportLayer>(duels); }

}  // namespace battle
