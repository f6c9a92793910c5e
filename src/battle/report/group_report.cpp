/*
 * Reads and writes the two forms of group battle file, with one `wire` per record for both
 * directions. The sequence of the `io` calls is the file layout, so moving one changes the format.
 * The older form finds teams by index in a vector, the newer one by slot in a map. Duels refer to
 * teams by these numbers, which `hasEveryTeam` checks after reading.
 */
#include "battle/report/group_report.h"

#include "config/texts.h"
#include "state/data_utils.h"

namespace battle {

using Protocol::fixed;
using Protocol::listOf;
using Protocol::Wire;

namespace {

// The first byte is the number of duels, the second the kind. A shorter file gives 0, which
// neither form accepts.
int kindOf(std::string_view file) { return file.size() > 1 ? file[1] : 0; }

void wireBattleId(Wire& io, BattleReport& duel) {
  io(duel.battleId);
  duel.reportIdStr = CCDataUitls::convertReportIdToStr(duel.battleId);
}

// The file has a plain list, so the map is copied out before and filled after. `emplace` keeps the
// first team of a slot: slots 1, 2, 2 leave two teams.
void wireTeams(Wire& io, u8& count, std::map<int, TeamInfoNew>& bySlot) {
  std::vector<TeamInfoNew> teams;
  for (auto& [slot, team] : bySlot) teams.push_back(team);
  io(listOf(count, teams));
  if (io.writing()) return;
  for (TeamInfoNew& team : teams) bySlot.emplace(team.slot, team);
}

// The rewards fill the rest of the file.
void wireRewards(Wire& io, int kind, std::vector<BattleReward>& rewards) {
  // No count precedes the rewards, so reading goes on until no bytes are left, and nothing can
  // follow them.
  for (size_t i = 0; io.writing() ? i < rewards.size() : io.left() > 0; ++i) {
    if (i == rewards.size()) rewards.emplace_back();
    // This must be set before the reward is read, as it decides whether a count byte is expected.
    rewards[i].counted = kind == 3 || kind == 4;
    io(rewards[i]);
  }
}

}  // namespace

void TeamInfo::wire(Wire& io) {
  io(name, allowance, mark1, mark2);
  nameLen = name.size();
}

void TeamInfoNew::wire(Wire& io) {
  TeamInfo::wire(io);
  io(slot);
}

void BattleReport::wire(Wire& io) {
  io(attackTeam, defenseTeam);
  wireBattleId(io, *this);
}

void BattleReportNew::wire(Wire& io) {
  // The mark lies between the teams and the id, so the base's `wire` can't be reused here.
  io(attackTeam, defenseTeam, duelMark);
  wireBattleId(io, *this);
}

void BattleReward::wire(Wire& io) {
  io(tag);
  if (counted) {
    io(listOf(count, items));
  } else {
    count = 1;
    io(fixed(items, 1));
  }
  io(equipId, order);
}

bool GroupBattleData::accepts(std::string_view file) {
  const int kind = kindOf(file);
  // Kind 5 is left out because `GroupBattleDataNew` reads it.
  return (kind >= 1 && kind <= 4) || kind == kWithRewardLists;
}

bool GroupBattleData::hasEveryTeam() const {
  return std::all_of(reports.begin(), reports.end(), [this](const BattleReport& duel) {
    // With three teams, index 2 passes and 3 fails. A report without duels passes.
    return duel.attackTeam < attackTeams.size() && duel.defenseTeam < defenseTeams.size();
  });
}

void GroupBattleData::wire(Wire& io) {
  if (io.writing()) duelCount = reports.size();
  io(duelCount, kind, attackTeamName, listOf(attackTeamCount, attackTeams), defenseTeamName,
     listOf(defenseTeamCount, defenseTeams));
  // The count of the duels was the first byte, far ahead of the duels themselves.
  io(fixed(reports, duelCount), result);
  kind == kWithRewardLists ? io(Protocol::rest(rewards6)) : wireRewards(io, kind, rewards);
  rewardCount = rewards.size();
}

std::string titleOfSide(const std::string& name) {
  const std::vector<std::string> items = TextTools::mySplit(name, ',');
  // A name that doesn't split into exactly two items is returned unchanged.
  return items.size() == 2 ? items[0] + "[" + items[1] + "]" : name;
}

bool GroupBattleDataNew::accepts(std::string_view file) { return kindOf(file) == kKind; }

bool GroupBattleDataNew::hasEveryTeam() const {
  return std::all_of(reports.begin(), reports.end(), [this](const BattleReportNew& duel) {
    // Slots may have gaps, so a comparison with the size wouldn't do.
    return attackTeams.contains(duel.attackTeam) && defenseTeams.contains(duel.defenseTeam);
  });
}

void GroupBattleDataNew::wire(Wire& io) {
  if (io.writing()) duelCount = reports.size();
  io(duelCount, kind, attackCountry, attackTeamName);
  wireTeams(io, attackTeamCount, attackTeams);
  io(defenseCountry, defenseTeamName);
  wireTeams(io, defenseTeamCount, defenseTeams);
  io(fixed(reports, duelCount), result);
  wireRewards(io, kind, rewards);
  rewardCount = rewards.size();
}

}  // namespace battle
