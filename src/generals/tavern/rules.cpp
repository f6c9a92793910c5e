#include "generals/tavern/rules.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "platform/json_values.h"
#include "protocol/general.h"
#include "state/globel_value.h"

using Protocol::SGeneralInfo;

namespace generals {
namespace {

std::vector<std::string> keysOf(const Json::Value& value) {
  return value.isObject() ? value.getMemberNames() : std::vector<std::string>();
}

std::optional<CCTavernActivityRewardInfo> activityReward(int type, const Json::Value& value) {
  const Json::Value& first = listIn(value)[0];
  if (type == CCTavernActivityRewardInfo::kItem) {
    const int item = jsonInt(first, "id");
    if (item > 0) return {{type, item, 1}};
  } else if (listIn(first).size() >= 2) {
    return {{type, intIn(first[0]), intIn(first[1])}};
  }
  return std::nullopt;
}

}  // namespace

XmlRecord visitorRecord(int kind, int id) {
  if (kind == kEmptySeat) return nullptr;
  return kind == kVisitingGeneral ? StoreLookups::getGeneralInfo(id) : StoreLookups::getGameNPCDialog(id);
}

int freeLooksADay(int cityLevel) { return cityLevel >= 270 ? 10 : cityLevel >= 210 ? 6 : 3; }
int freeInvitesADay(int cityLevel) { return cityLevel >= 290 ? 3 : cityLevel >= 240 ? 2 : 1; }

const PointKind* PointKind::of(int effect) {
  for (const PointKind& kind : kPointKinds) {
    if (kind.effect == effect) return &kind;
  }
  return nullptr;
}

i64 PointKind::added(const SGeneralInfo& general) const { return general.tavernAttrPoints[slot]; }

i64 PointKind::room(const SGeneralInfo& general) const {
  return capPerRebirth * general.reincarnationTimes - added(general);
}

i64 PointKind::total(const SGeneralInfo& general) const {
  if (effect == kSoldierPoints) return general.soldierCount;
  const int base = effect == kCaptainPoints ? general.leader
                   : effect == kForcePoints ? general.strength
                                            : general.intellect;
  return base + added(general);
}

i64 PointKind::banked() const {
  const auto found = GlobelValue::s_mapGeneralAttAdd.find(effect);
  return found == GlobelValue::s_mapGeneralAttAdd.end() ? 0 : found->second;
}

Grant Grant::of(XmlRecord npc) {
  const XmlRecord attribute = npc.child("Effect").child("Attr");
  return {attribute.integer("effectType"), attribute.integer("effectValue")};
}

std::string Grant::name() const { return TypeLookups::getEffectType(effect).text("name"); }

std::string Grant::text() const { return name() + "+" + std::to_string(value); }

std::map<int, CCTavernActivityInfo> activityNpcsIn(std::string_view json) {
  std::map<int, CCTavernActivityInfo> npcs;
  const Json::Value root = parseJson(json);
  for (const std::string& npc : keysOf(root)) {
    CCTavernActivityInfo info{.npcId = config::toInt(npc)};
    for (const std::string& section : keysOf(root[npc])) {
      const Json::Value& rewards = root[npc][section];
      for (const std::string& type : keysOf(rewards)) {
        if (const auto reward = activityReward(config::toInt(type), rewards[type])) info.rewards.push_back(*reward);
      }
    }
    npcs[info.npcId] = info;
  }
  return npcs;
}

}  // namespace generals
