/*
 * Reads and writes personal battle reports of all supported versions, the version deciding which
 * fields a file has. `PersonalBattleData::wire` settles it from the first byte and passes it to
 * the sides, generals and rounds, which don't store it themselves. Rounds and rewards have no
 * count but end at a marker byte, so their reading and writing are separate loops that must agree.
 */
#include "battle/report/personal_report.h"

#include "state/containers.h"

namespace battle {

using Protocol::as;
using Protocol::Wire;

namespace {

using Report = PersonalBattleData;

// All are below 100, so the first byte of a file can be told apart as a kind or a version.
constexpr u8 kBattleKinds[] = {1, 2, 3, 4, 7, 8, 9, 10, 11, 12, 14, 15, 16, 18, 19, 20, 21, 22};
constexpr u8 kRewardsWithId[] = {6, 24, 25, 34, 42, 50};
// The first two stand where a round's start byte would be, the last where a reward's type would
// be, so no real value may equal them.
constexpr u8 kSeparator = 0, kEndOfRounds = 99, kEndOfRewards = 255;

bool isVersion(u8 byte) { return byte >= Report::kFirstVersion && byte <= Report::kLatestVersion; }

// The members of the attacker or of the defender.
struct Side {
  // The references lead into the report, so a temporary `Side` is enough to fill it.
  u32 version;
  std::string& name;
  u16 &level, &bless, &masterSkill;
  u8 &formation, &count;
  std::vector<GeneralInfo>& generals;

  void wire(Wire& io) {
    io(name);
    if (version >= Report::kFirstVersion) {
      io(level);
      if (version >= Report::kWithBlessing) io(bless);
      if (version >= Report::kWithMasterSkill) io(masterSkill);
      io(formation);
    } else {
      // The oldest format has a one-byte level and no formation.
      io(as<u8>(level));
    }
    if (io.writing()) count = generals.size();
    io(count);
    generals.resize(count);
    for (GeneralInfo& general : generals) {
      // The version has to be set first, since the general's layout depends on it.
      general.version = version;
      io(general);
    }
  }
};

}  // namespace

// In the oldest format an id of 0x00050012 means skill 5 and general 18.
int GeneralInfo::reportedSkill() const { return version >= Report::kWithSkillAndItem ? skillId : generalId >> 16; }

void GeneralInfo::wire(Wire& io) {
  io(position);
  version < Report::kFirstVersion ? io(generalId) : io(as<u16>(generalId));
  if (version >= Report::kWithSkillAndItem) io(skillId, itemId);
  io(level);
  if (version >= Report::kWithSkin) io(skinId);
  io(Protocol::text(name, kLongestReportName), soldierType, skillLevel, maxSoldiers, soldiers);
}

void ResourceInfo::wire(Wire& io) {
  io(type);
  wireAfterType(io);
}

void ResourceInfo::wireAfterType(Wire& io) {
  // The type comes first because it decides whether an id follows: 24 has one, 3 doesn't.
  if (holds(kRewardsWithId, type)) io(itemId);
  io(amount);
}

void BattleSingleRound::wire(Wire& io) {
  io(actionStart);
  wireAfterStart(io);
}

void BattleSingleRound::wireAfterStart(Wire& io) {
  // After an unknown start byte nothing more is consumed, and `readRounds` leaves the record out.
  isValid = actionStart == kLeftSide || actionStart == kRightSide || actionStart == kRoundMark;
  if (isValid) io(actionType);
  // A round mark ends after its number: bytes 5, 2 mark the third round.
  if (!isValid || actionStart == kRoundMark) return;

  // Each target's position is followed directly by its values, or by none if no columns are given.
  // The loop stops at five, the size of the arrays.
  auto targetList = [&](auto&... columns) {
    io(targetCount);
    for (int i = 0; i < targets(); ++i) io(targetPos[i], columns[i]...);
  };
  switch (actionType) {
    case kLaunch: return io(position, skillId, launchFlag);
    case kHit: return targetList(loss);
    case kBuff:
    case kLevelledBuff:
      io(buffId, isAdd);
      if (actionType == kLevelledBuff) io(buffLevel);
      return targetList();
    case kMorale: return targetList(morale);
    case kRevive: return io(position, soldierChange);
    case kUnplayed6:
    case kUnplayed7: io(position, param); return targetList();
  }
}

bool PersonalBattleData::accepts(std::string_view file) {
  // Bytes 105, 7 and a lone 7 are both accepted; a lone 105 isn't, as no kind follows.
  if (!file.empty() && isVersion(file[0])) file.remove_prefix(1);
  return !file.empty() && holds(kBattleKinds, file[0]);
}

void PersonalBattleData::wire(Wire& io) {
  // The oldest format begins with the kind itself. Reading 103 sets the version and takes the kind
  // from the next byte; reading 7 gives version 0 and kind 7.
  u8 first = version ? version : type;
  io(first);
  version = isVersion(first) ? first : 0;
  if (version) {
    io(type);
  } else {
    type = first;
  }
  io(stageId, npcId, areaId, hasRoundMarks);
  io(Side{version, attackerName, attackerLevel, attackerBless, attackerMasterSkill, attackerFormation, attackerCount,
          attackerGenerals});
  io(Side{version, defenderName, defenderLevel, defenderBless, defenderMasterSkill, defenderFormation, defenderCount,
          defenderGenerals});
  io.writing() ? writeRounds(io) : readRounds(io);
  roundCount = rounds.size();
  if (version >= kWithSoldiersLeft) {
    io(Protocol::listOf(attackerLeftCount, attackerLeft), Protocol::listOf(defenderLeftCount, defenderLeft));
  } else {
    io(attackerLoss, defenderLoss);
  }
  io(grade);
  version ? wireMaterials(io) : io(rewardType, rewardAmount, oldTail);
  io(subKind);
}

// A draw has the byte of a round mark, so a report with marks announces it with kEndOfRounds.
bool PersonalBattleData::isResult(u8 byte) const {
  return byte == kBattleWon || byte == kBattleLost || (byte == kBattleDrawn && !hasRoundMarks);
}

void PersonalBattleData::readRounds(Wire& io) {
  rounds.clear();
  bool afterSeparator = false;
  // Without a result or end marker, the loop stops when the bytes run out.
  while (io.left()) {
    BattleSingleRound round;
    io(round.actionStart);
    if (isResult(round.actionStart)) {
      result = round.actionStart;
      // A separator right before the result separates nothing.
      if (afterSeparator) rounds.pop_back();
      return;
    }
    if (version && round.actionStart == kEndOfRounds) return io(result);
    afterSeparator = round.actionStart == kSeparator;
    if (afterSeparator) {
      round.isEndRound = 1;
    } else {
      // The version isn't in the file; `buff()` passes it on.
      round.version = version;
      round.wireAfterStart(io);
    }
    if (round.isEndRound || round.isValid) rounds.push_back(round);
  }
}

void PersonalBattleData::writeRounds(Wire& io) {
  for (BattleSingleRound& round : rounds) round.isEndRound ? io(u8{kSeparator}) : io(round);
  // The marker saves a final separator, which the reader would otherwise drop: 0, 3 loses it,
  // while 0, 99, 3 keeps it. It also keeps a draw in a report with round marks from being read as
  // a mark.
  const bool endsWithSeparator = !rounds.empty() && rounds.back().isEndRound;
  if (version && (endsWithSeparator || !isResult(result))) io(u8{kEndOfRounds});
  io(result);
}

void PersonalBattleData::wireMaterials(Wire& io) {
  if (io.writing()) {
    io(Protocol::rest(materials), u8{kEndOfRewards});
  } else {
    materials.clear();
    // The type is read alone so that the end marker can be recognised; the share flag still
    // follows it.
    while (io.left()) {
      materialsStr reward;
      io(reward.type);
      if (reward.type == kEndOfRewards) break;
      reward.wireAfterType(io);
      materials.push_back(reward);
    }
  }
  // The single-reward fields are filled from the list, so they are usable in every version.
  rewardType = materials.empty() ? 0 : materials.front().type;
  rewardAmount = materials.empty() ? 0 : materials.front().amount;
  io(shareFlag);
}

}  // namespace battle
