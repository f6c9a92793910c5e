// The orders in which lists are shown. Each compares a key, which keeps it a sound order whatever the server sends.

#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/account.h"
#include "protocol/country.h"
#include "protocol/evaluation.h"
#include "protocol/general.h"
#include "protocol/item.h"
#include "protocol/medals.h"
#include "protocol/npc_teams.h"
#include "protocol/tasks.h"
#include "state/bag.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"

using namespace Protocol;

namespace {

constexpr u8 kMedalNotPlaced = 255;

bool isSuper(const SGeneralInfo* general) { return bool(GeneralLookups::getGeneralSuper(general->generalId)); }

bool ofOwnGuild(const NpcMutiBattleTeamInfo& team) { return team.cropsId == u32(player::guildId()); }

bool ofOwnServer(const NpcMutiBattleTeamInfo& team) { return team.serverId == GlobelValue::localServerId.serverId; }

std::array<int, 3> itemKey(const ItemData* item) {
  const XmlRecord kind = StoreLookups::getItemInfo(item->itemId);
  return {kind.integer("qualityType"), kind.integer("type"), kind.integer("needLevel")};
}

auto generalKey(const SGeneralInfo* general) {
  const XmlRecord record = StoreLookups::getGeneralInfo(general->generalId);
  return std::tuple(isSuper(general), bool(record), record.integer("qualityType"), general->generalId);
}

// Highest first, equals as they stood. The keys come from the tables, so each is worked out only once: a full bag is
// sorted whenever an item arrives.
template <class T, class Key>
void sortByKey(std::vector<T*>& list, Key (*keyOf)(const T*)) {
  std::vector<std::pair<Key, T*>> keyed;
  keyed.reserve(list.size());
  for (T* entry : list) keyed.emplace_back(keyOf(entry), entry);
  std::stable_sort(keyed.begin(), keyed.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
  std::transform(keyed.begin(), keyed.end(), list.begin(), [](const auto& entry) { return entry.second; });
}

}  // namespace

bool GlobelValue::eqComp(const ItemData* a, const ItemData* b) { return itemKey(a) > itemKey(b); }

void bag::sortItems() { sortByKey(GlobelValue::itemList, itemKey); }

bool GlobelValue::battleFlagCmp(const ItemData* a, const ItemData* b) { return a->itemId > b->itemId; }

bool GlobelValue::generalCmp(const SGeneralInfo* a, const SGeneralInfo* b) { return generalKey(a) > generalKey(b); }

void roster::sortRoster() { sortByKey(GlobelValue::generalList, generalKey); }

bool GlobelValue::generalSuperCmp(const SGeneralInfo* a, const SGeneralInfo* b) { return isSuper(a) && !isSuper(b); }

bool GlobelValue::generalHealthCmp(const SGeneralInfo* a, const SGeneralInfo* b) {
  return i16(a->woundValue) < i16(b->woundValue);
}

bool GlobelValue::generalXMLCmp(XmlRecord a, XmlRecord b) {
  const int bySpelling = std::strcmp(a.chars("nameSpell"), b.chars("nameSpell"));
  return bySpelling != 0 ? bySpelling < 0 : a.ident() > b.ident();
}

bool GlobelValue::generalCmpExt(const GeneralUsedInfo& a, const GeneralUsedInfo& b) {
  return a.usedCount > b.usedCount;
}

bool GlobelValue::generalEvaluateCmp(const GeneralEvaluateInfo& a, const GeneralEvaluateInfo& b) {
  return i32(a.tagCount) > i32(b.tagCount);
}

bool GlobelValue::taskCmp(const TaskInfo& a, const TaskInfo& b) {
  // Tasks of the second kind lead once finished, and trail until then.
  const auto place = [](const TaskInfo& task) { return task.taskState != 2 ? 1 : task.finished ? 0 : 2; };
  return place(a) < place(b);
}

bool GlobelValue::supmerMenberComp(const SuperMember& a, const SuperMember& b) { return a.officer < b.officer; }

bool GlobelValue::KnightTeamComp(const NpcMutiBattleTeamInfo& a, const NpcMutiBattleTeamInfo& b) {
  const auto key = [](const NpcMutiBattleTeamInfo& team) {
    return std::tuple(myCreateKnightId != 0 && team.teamId == u64(myCreateKnightId), ofOwnGuild(team),
                      ofOwnServer(team));
  };
  return key(a) > key(b);
}

bool GlobelValue::battleTeamComp(const NpcMutiBattleTeamInfo& a, const NpcMutiBattleTeamInfo& b) {
  const auto key = [](const NpcMutiBattleTeamInfo& team) {
    return std::tuple(createId != 0 && u32(team.teamId) == u32(createId), ofOwnGuild(team),
                      ofOwnGuild(team) || ofOwnServer(team));
  };
  return key(a) > key(b);
}

bool GlobelValue::medalComp(const MedalInfo* a, const MedalInfo* b) {
  const auto key = [](const MedalInfo* medal) { return std::pair(medal->level != 0, medal->slot != kMedalNotPlaced); };
  return key(a) > key(b);
}
