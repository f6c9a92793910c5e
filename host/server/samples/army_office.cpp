// The elite forces of the military office.

#include "host/server/samples/army_office.h"

#include "army/office/orders.h"
#include "config/lookups/army_lookups.h"
#include "config/lookups/state_lookups.h"
#include "protocol/requests/military_office.h"
#include "state/military_office.h"

namespace {

using Rules = CMilitaryMgr;
using practice::stock::kMaterial;

constexpr u32 kDay = 86400, kCardSeconds = 28800, kPositions = 4;

struct Force {
  u32 id = 0, level = 1;
  int state = Rules::kReady;
  i64 since = 0;  // of its count-down
  bool isNew = false;
  std::array<u32, 3> skills{1, 0, 0};
  i32 freeResets = 1;

  XmlRecord step() const { return ArmyLookups::getEliteSoldierLevelUpInfo(id, level); }
  int camp() const { return ArmyLookups::getEliteforceInfo(id).integer("campId"); }
  i64 duration() const { return state == Rules::kUnlocking ? kDay : step().integer("needTime") * 60; }
  i64 waitLeft(i64 now) const { return state == Rules::kReady ? 0 : std::max<i64>(since + duration() - now, 0); }
};

struct Office {
  std::vector<Force> forces;  // by position
  u32 resetCdEnd = 0;

  Force* find(u32 id) {
    const auto found = std::find_if(forces.begin(), forces.end(), [&](const Force& force) { return force.id == id; });
    return found == forces.end() ? nullptr : &*found;
  }
};

u32 commanderOf(const Lord& lord, u32 forceId) {
  const auto found = std::ranges::find(lord.generals, forceId, &SGeneralInfo::eliteForceId);
  return found == lord.generals.end() ? 0 : found->generalId;
}

EliteForceSoldier recordOf(const Force& force, const Lord& lord, u32 now) {
  const XmlRecord step = force.step();
  EliteForceSoldier record{.id = force.id,
                           .commander = commanderOf(lord, force.id),
                           .state = force.state,
                           .elapsed = force.state == Rules::kReady ? 0 : u32(now - force.since),
                           .leaderAtkRate = step.number("leaderAtkRate"),
                           .leaderDefRate = step.number("leaderDefRate"),
                           .strengthAtkRate = step.number("strengthAtkRate"),
                           .strengthDefRate = step.number("strengthDefRate"),
                           .intellectAtkRate = step.number("intellectAtkRate"),
                           .intellectDefRate = step.number("intellectDefRate"),
                           .level = force.level,
                           .freeResets = force.freeResets,
                           .isNew = force.isNew};
  for (u32 slot = 0; slot < record.skills.size(); ++slot) {
    const u32 skill = Rules::getEliteSkillId(ArmyLookups::getEliteforceInfo(force.id), slot, force.skills[slot]);
    record.skills[slot] = {.skillId = skill, .position = slot, .level = force.skills[slot]};
  }
  return record;
}

// Each force that he has unlocked makes the next one dearer.
Rules unlocksOf(Reply& reply) {
  Rules unlocks;
  for (const Force& force : reply.kept<Office>().forces) {
    if (force.camp() == Rules::kNeutralCamp) {
      ++unlocks.camp4UnlockCount;
    } else if (force.camp() != reply.lord.character.country) {
      ++unlocks.unlockCount;
    }
  }
  return unlocks;
}

void tellForces(Reply& reply) {
  Packet_S2C_ExtraEliteForceSoldierList list;
  const Rules unlocks = unlocksOf(reply);
  list.unlockCount = unlocks.unlockCount;
  list.camp4UnlockCount = unlocks.camp4UnlockCount;
  list.resetCdEnd = reply.kept<Office>().resetCdEnd;
  for (Force& force : reply.kept<Office>().forces) {
    if (force.state != Rules::kReady && force.since + force.duration() <= reply.now()) {
      force.isNew = force.state == Rules::kUnlocking;
      force.level += force.state == Rules::kTraining;
      force.state = Rules::kReady;
    }
    list.soldiers.push_back(recordOf(force, reply.lord, reply.now()));
    force.isNew = false;
  }
  reply(list);
}

void tellPositions(Reply& reply) {
  const std::vector<Force>& forces = reply.kept<Office>().forces;
  Packet_S2C_ExtraEliteForcePosList list;
  for (u32 pos = 0; pos < kPositions; ++pos) {
    const Force force = pos < forces.size() ? forces[pos] : Force();
    list.positions.push_back({.pos = pos, .soldierId = force.id, .state = force.state});
  }
  reply(list);
}

void tellOffice(Reply& reply) {
  tellForces(reply);
  tellPositions(reply);
  tellOfficeMaterials(reply);
}

// Without cards, gold ends the wait.
void hurry(Reply& reply, u32 id, u32 cards) {
  Force* force = reply.kept<Office>().find(id);
  if (!force) return;
  cards ? reply.payThing(kMaterial, kSpeedCard, cards)
        : reply.pay(cost_type::kGold, Rules::clearCDCost(force->waitLeft(reply.now())));
  force->since -= cards ? i64(cards) * kCardSeconds : kDay;
  tellOffice(reply);
}

// What his level, the one that he trains for and his skills have cost, by material.
std::map<u32, u32> spentOn(const Force& force, u32 country) {
  std::map<u32, u32> spent;
  const u32 paidFor = force.level + (force.state == Rules::kTraining);
  for (Force past{.id = force.id}; past.level < paidFor; ++past.level)
    spent[kTacticsBook] += army::levelUpCount(past.step().child("Cost").integer("num"), past.camp(), country);
  for (u32 slot = 0; slot < force.skills.size(); ++slot) {
    for (u32 level = Force().skills[slot] + 1; level <= force.skills[slot]; ++level) {
      for (auto [id, count] : Rules::getEliteSkillLVUpMaterialNum(force.id, slot, level)) spent[id] += count;
    }
  }
  return spent;
}

void setCommander(Lord& lord, u32 forceId, u32 generalId) {
  for (SGeneralInfo& general : lord.generals) general.eliteForceId = general.generalId == generalId ? forceId : 0;
}

}  // namespace

AT_LOGIN {
  std::vector<Force>& forces = reply.kept<Office>().forces;
  if (forces.empty()) {
    forces = {{.id = 1, .level = 3, .skills = {1, 1, 0}},
              {.id = 2, .level = 4, .state = Rules::kTraining, .since = reply.now() - 3600, .skills = {2, 1, 1}}};
  }
  tellOffice(reply);
}

SAMPLE(Packet_C2S_ExtraEliteForceSoldierList) { tellForces(reply); }

SAMPLE(Packet_C2S_ExtraEliteForcePosList) {
  tellOfficeMaterials(reply);
  tellPositions(reply);
}

SAMPLE(Packet_C2S_ExtraMilitaryMansionGeneral) {
  setCommander(reply.lord, request.soldierId, request.generalId);
  reply.answer<Packet_S2C_ExtraMilitaryMansionGeneral>(request.soldierId, request.generalId);
}

SAMPLE(Packet_C2S_ExtraMilitaryMasionGeneralDown) {
  setCommander(reply.lord, 0, 0);
  reply.answer<Packet_S2C_ExtraMilitaryMasionGeneralDown>(request.generalId);
}

SAMPLE(Packet_C2S_ExtraUnlockEnemyCountry) {
  const Rules unlocks = unlocksOf(reply);
  reply.pay(cost_type::kGold, unlocks.getUnlockMilitarySoldierCostGold(request.soldierId));
  reply.payThing(kMaterial, kTacticsBook, unlocks.getUnlockMilitarySoldierCostBook(request.soldierId));
  reply.kept<Office>().forces.push_back({.id = request.soldierId, .state = Rules::kUnlocking, .since = reply.now()});
  reply.answer<Packet_S2C_ExtraUnlockEnemyCountry>(request.soldierId, u32{0});
  tellOffice(reply);
}

SAMPLE(Packet_C2S_ExtraTrainMilitaryMasion) {
  Force* force = reply.kept<Office>().find(request.soldierId);
  if (!force) return;
  reply.payThing(
      kMaterial, kTacticsBook,
      army::levelUpCount(force->step().child("Cost").integer("num"), force->camp(), reply.lord.character.country));
  force->state = Rules::kTraining;
  force->since = reply.now();
  reply.answer<Packet_S2C_ExtraTrainMilitaryMasion>(request.soldierId, u32{0});
  reply.stocks();  // behind it, since the game counts the books itself
  tellForces(reply);
  tellPositions(reply);
}

SAMPLE(Packet_C2S_ExtraTrainMilitaryMasionCd) {
  hurry(reply, request.soldierId, request.cards);
  reply.answer<Packet_S2C_ExtraTrainMilitaryMasionCd>(request.soldierId, request.cards);
}

SAMPLE(Packet_C2S_ExtraTrainMilitaryMasionUnlockCd) {
  hurry(reply, request.soldierId, request.cards);
  reply.answer<Packet_S2C_ExtraTrainMilitaryMasionUnlockCd>(request.soldierId);
}

SAMPLE(Packet_C2S_ExtraMilitaryMasionSkillLevelUp) {
  Force* force = reply.kept<Office>().find(request.soldierId);
  if (!force || request.skillPosition >= force->skills.size()) return;
  const u32 level = ++force->skills[request.skillPosition];
  for (auto [material, count] : Rules::getEliteSkillLVUpMaterialNum(force->id, request.skillPosition, level)) {
    reply.payThing(kMaterial, material, count);
  }
  reply.answer<Packet_S2C_ExtraMilitaryMasionSkillLevelUp>(request.soldierId, request.skillPosition, level);
  tellOfficeMaterials(reply);
}

SAMPLE(Packet_C2S_ExtraMilitaryMasionSkillLevelUpSoldierAttr) {
  reply.answer<Packet_S2C_ExtraMilitaryMasionLevelUpSoldierAttr>(request.first, request.second, u32{1});
}

SAMPLE(Packet_C2S_ExtraMilitaryMasionResetSkill) {
  if (Force* force = reply.kept<Office>().find(request.soldierId)) {
    force->freeResets > 0 ? void(--force->freeResets) : reply.pay(cost_type::kGold, 200);
    force->skills = {1, 1, 1};
  }
  reply.answer<Packet_S2C_ExtraMilitaryMasionResetSkill>(request.soldierId, u32{0}, reply.now() + kDay);
}

SAMPLE(Packet_C2S_ExtraMilitaryMansionGeneralReset) {
  Office& office = reply.kept<Office>();
  Force* force = office.find(request.soldierId);
  if (!force) return;
  Packet_S2C_ExtraMilitaryMasionMaterialReset back;
  for (auto [id, count] : spentOn(*force, reply.lord.character.country)) {
    back.materials.push_back({.itemId = id, .count = count});
    reply.lord.gain(kMaterial, count, id);
  }
  *force = {.id = force->id, .freeResets = force->freeResets};
  office.resetCdEnd = reply.now() + kDay;
  tellOffice(reply);
  reply.answer<Packet_S2C_ExtraMilitaryMasionMaterialReset>(back);
}
