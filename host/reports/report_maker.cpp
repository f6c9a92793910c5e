/*
 * Builds battle reports record by record and packs them for serving. The calls of a Script append
 * to `report` and return the script, so that they chain; hit() and revive() also move the soldier
 * counts which standing() and end() read. add() has to come before the records about a general,
 * since it sets his count. end() completes a copy, so a script can be continued after it.
 * general() and army() supply the generals, while gzip() and path() give the file its packed form
 * and its place.
 */
#include "host/reports/report_maker.h"

#include <zlib.h>

namespace reports {
namespace {

using Round = BattleSingleRound;

constexpr int kSampleSkills = 10, kSampleSoldiers = 10;

template <class Column>
void setTargets(Round& round, Column& column, const Script::Amounts& amounts) {
  // Amounts beyond kMostTargets are dropped from the record, and hit() subtracts only what was
  // recorded, so counts and report agree.
  round.targetCount = std::min<int>(amounts.size(), Round::kMostTargets);
  for (int i = 0; i < round.targets(); ++i) std::tie(round.targetPos[i], column[i]) = amounts[i];
}

}  // namespace

std::string gzip(std::string_view bytes) {
  // 31 is zlib's largest window, 15, plus 16, which asks for a gzip header and trailer instead of
  // zlib's own.
  constexpr int kGzipWindowBits = 31, kMemoryLevel = 8;
  z_stream stream{};
  deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipWindowBits, kMemoryLevel, Z_DEFAULT_STRATEGY);
  // deflateBound() gives room for the worst case, so a single deflate() with Z_FINISH completes
  // the file. The string is cut to the real length afterwards.
  std::string packed(deflateBound(&stream, bytes.size()), '\0');
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = bytes.size();
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = packed.size();
  deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  return packed;
}

// The first six characters name the folder: 262b607700057 lies at
// /BattleReport/262b60/262b607700057.dat.
std::string path(const std::string& reportId) {
  return "/BattleReport/" + reportId.substr(0, 6) + "/" + reportId + ".dat";
}

GeneralInfo general(int position, int generalId, u32 soldiers, u16 level) {
  GeneralInfo made;
  made.position = position;
  made.generalId = generalId;
  // Ids wrap around within the sample skills: general 10 has skill 10, general 21 has skill 1.
  made.skillId = (generalId - 1) % kSampleSkills + 1;
  made.soldierType = (generalId - 1) % kSampleSoldiers + 1;
  made.level = level;
  made.skillLevel = 1;
  made.soldiers = made.maxSoldiers = soldiers;
  return made;
}

// Numbers above the places of a side are cut, and zero gives an empty army. army(3, 21) puts 21 on
// place 6, 22 on 3 and 23 on 9.
std::vector<GeneralInfo> army(int generals, int firstId, u32 soldiers, u16 level) {
  constexpr int kFillingOrder[kPlacesOfASide] = {6, 3, 9, 5, 2, 8, 4, 1, 7};
  std::vector<GeneralInfo> made;
  for (int i = 0; i < std::min(generals, kPlacesOfASide); ++i) {
    made.push_back(general(kFillingOrder[i], firstId + i, soldiers, level));
  }
  return made;
}

Script::Script(u32 version) {
  report.version = version;
  report.type = 2;
  report.attackerName = "刘备";
  report.defenderName = "曹操";
  report.attackerLevel = report.defenderLevel = 30;
}

Script& Script::add(Side side, GeneralInfo general) {
  general.version = report.version;
  soldiers_[{side, general.position}] = general.soldiers;
  (side == kAttacker ? report.attackerGenerals : report.defenderGenerals).push_back(std::move(general));
  return *this;
}

// The reference points into `report.rounds` and holds only until the next record is appended.
Round& Script::record(u8 start, u8 type) {
  Round& round = report.rounds.emplace_back();
  round.actionStart = start;
  round.actionType = type;
  round.isValid = 1;
  round.version = report.version;
  return round;
}

Script& Script::mark(int round) {
  report.hasRoundMarks = 1;
  // A mark has no side: its kind stands in `actionStart` and the round, counted from 0, in
  // `actionType`. mark(3) writes 2.
  record(Round::kRoundMark, round - 1);
  return *this;
}

Script& Script::launch(Side side, int position, int skillId, int launchFlag) {
  Round& round = record(side, Round::kLaunch);
  round.position = position;
  round.skillId = skillId;
  round.launchFlag = launchFlag;
  return *this;
}

Script& Script::hit(Side side, const Amounts& losses) {
  Round& round = record(side, Round::kHit);
  setTargets(round, round.loss, losses);
  for (int i = 0; i < round.targets(); ++i) soldiers_[{side, round.targetPos[i]}] -= round.loss[i];
  return *this;
}

Script& Script::morale(Side side, const Amounts& changes) {
  Round& round = record(side, Round::kMorale);
  setTargets(round, round.morale, changes);
  return *this;
}

Script& Script::buff(Side side, int buffId, const std::vector<int>& positions, int rounds, int level) {
  Round& round = record(side, level ? Round::kLevelledBuff : Round::kBuff);
  round.buffId = buffId;
  round.isAdd = rounds;
  round.buffLevel = level;
  round.targetCount = std::min<int>(positions.size(), Round::kMostTargets);
  std::copy_n(positions.begin(), round.targetCount, round.targetPos.begin());
  return *this;
}

Script& Script::revive(Side side, int position, int soldiers) {
  Round& round = record(side, Round::kRevive);
  round.position = position;
  // The sign is that of a loss, so soldiers gained are written as a negative number.
  round.soldierChange = -soldiers;
  soldiers_[{side, position}] += soldiers;
  return *this;
}

Script& Script::separator() {
  report.rounds.emplace_back().isEndRound = 1;
  return *this;
}

i64 Script::soldiers(Side side, int position) const {
  auto found = soldiers_.find({side, position});
  // hit() may push a count below zero: two losses of 300 from 500 leave -100, which reads as 0
  // here. So does a place that nobody was added to.
  return found == soldiers_.end() ? 0 : std::max<i64>(found->second, 0);
}

std::vector<int> Script::standing(Side side) const {
  std::vector<int> positions;
  for (const GeneralInfo& general : report.generals(side == kAttacker)) {
    if (soldiers(side, general.position) > 0) positions.push_back(general.position);
  }
  return positions;
}

// A `result` other than 0 is taken over as it is, whoever still stands.
PersonalBattleData Script::end(u8 result) const {
  PersonalBattleData made = report;
  auto tally = [&](Side side, u8& count, u32& loss, u8& leftCount, std::vector<generalLost>& left) {
    count = made.generals(side == kAttacker).size();
    for (const GeneralInfo& general : made.generals(side == kAttacker)) {
      const u32 remaining = soldiers(side, general.position);
      // Newer versions list what each general has left; older ones carry only the sum of the
      // losses, and their list stays empty.
      if (made.version >= PersonalBattleData::kWithSoldiersLeft) {
        left.push_back({general.position, remaining});
      } else {
        // The minimum keeps the unsigned difference from wrapping when revive() has lifted a
        // general above his first strength: 900 at first and 950 now is a loss of 0.
        loss += general.soldiers - std::min(remaining, general.soldiers);
      }
    }
    leftCount = left.size();
  };
  tally(kAttacker, made.attackerCount, made.attackerLoss, made.attackerLeftCount, made.attackerLeft);
  tally(kDefender, made.defenderCount, made.defenderLoss, made.defenderLeftCount, made.defenderLeft);
  made.roundCount = made.rounds.size();
  const bool leftStands = !standing(kAttacker).empty(), rightStands = !standing(kDefender).empty();
  made.result = result ? result : leftStands == rightStands ? kBattleDrawn : leftStands ? kBattleWon : kBattleLost;
  return made;
}

}  // namespace reports
