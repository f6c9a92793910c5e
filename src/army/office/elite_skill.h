/*
 * Pairs a force id with a skill position, carries the pair to and from the JSON of a window, and
 * answers from it what the skill is called at a level and whether it may rise.
 */
#pragma once

#include "state/military_office.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

namespace army {

// One of the three skills of an elite force.
struct EliteSkill {
  static constexpr const char* kExample = R"({"soldierId": 1, "position": 0})";

  int soldierId = 0, position = 0;

  static EliteSkill of(const Open& open) { return {jsonInt(open.p, "soldierId"), jsonInt(open.p, "position")}; }
  Json::Value parameters() const { return jsonOf({{"soldierId", soldierId}, {"position", position}}); }

  XmlRecord force() const { return CCDataTools::getEliteforceInfo(soldierId); }
  int level() const { return military().skillLevel(soldierId, position); }
  bool isTop(int level) const { return CMilitaryMgr::getEliteSkillIsMaxLv(position, level); }
  int forceLevelFor(int level) const { return CMilitaryMgr::getEliteSkillUpNeedLv(position, level); }

  // The top is tested first, so the needed level is asked only for a next level that exists. At
  // skill level 3 the force must have reached the level needed for 4.
  bool mayRise() const {
    const auto* own = military().getSoldier(soldierId);
    return own && !isTop(level()) && i64(own->level) >= forceLevelFor(level() + 1);
  }

  XmlRecord at(int level) const {
    return CCDataTools::getSkillInfo(CMilitaryMgr::getEliteSkillId(force(), position, level));
  }
  std::string title(int level) const { return at(level).text("name") + "Lv." + std::to_string(level); }
};

}  // namespace army
