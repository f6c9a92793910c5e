#include "management/assistant/chores.h"

#include "protocol/secretary.h"
#include "protocol/smelting.h"
#include "protocol/workshop.h"
#include "state/assistant_settings.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/rules.h"

using namespace Protocol;
using namespace assistant;

namespace management {
namespace {

using Rewards = std::vector<SReward>;

u32 visitorMask() {
  constexpr int kFirstVisitor = 105;
  u32 mask = 0;
  for (int visitor : GlobelValue::s_autoTavernConfigInfo.npcList) {
    if (visitor >= kFirstVisitor && visitor < kFirstVisitor + 32) mask |= 1u << (visitor - kFirstVisitor);
  }
  return mask;
}

std::vector<u32> fieldsOf(int type) {
  const auto s = [type](int slot) { return u32(option(type, slot, kSaved)); };
  const auto& tavern = GlobelValue::s_autoTavernConfigInfo;
  switch (type) {
    case kLevy: return {s(0) + 1};
    case kWorkshop: return {GlobelValue::workShopInfo.critSelect, 1};
    case kSmelting: return {GlobelValue::s_loadSmeltInfo.critSelected, GlobelValue::s_loadSmeltInfo.goldSelected, 1};
    case kHunt:
    case kJars:
    case kPirates:
    case kCityBattle:
    case kWorldBoss: return {s(0)};
    case kDevelopment:
    case kTower: return {s(0), s(1)};
    case kDraws: return {s(0) + 2 * s(1), int(s(2)) > 0 ? s(2) + 1 : s(2)};
    case kTavern: return {u32(tavern.isGeneral), visitorMask(), u32(tavern.autobuyCount)};
    case kCaravans: return {s(0), s(1), s(2)};
    case kElite: {
      std::vector<u32> fields{0};
      for (int layer = 1; layer <= 6; ++layer) {
        if (s(layer)) fields.push_back(layer);
      }
      fields[0] = fields.size() - 1;
      return fields;
    }
    default: return {};
  }
}

Rewards awarded(const std::vector<SecrtaryAward>& awards, Rewards list = {}) {
  for (const auto& award : awards) list.push_back({int(award.rewardType), i64(award.amount)});
  return list;
}

Rewards listed(const auto& entries) {
  Rewards list;
  for (const auto& entry : entries) list.push_back({int(entry.rewardType), entry.amount, entry.count});
  return list;
}

// Amounts whose reward types go by their place.
Rewards fixed(std::initializer_list<int> types, std::span<const u32> amounts) {
  Rewards list;
  for (int type : types) list.push_back({type, amounts[list.size()]});
  return list;
}

Rewards ofJars(const SecretaryNewJar& jar, int cityLevel) {
  Rewards list;
  if (jar.kind > 2) return list;
  const XmlRecords table = jar.kind ? CCDataTools::getPlayJarJugsByType(jar.kind) : CCDataTools::getPlayJarJugs();
  for (u32 index : jar.values) {
    if (const XmlRecord reward = table[index]) {
      const i64 factor = reward.integer("multiplyLv") ? cityLevel : 1;
      list.push_back({reward.integer("costType"), reward.integer("value") * factor});
    }
  }
  return list;
}

Rewards ofPirates(const SecretaryNewPirate& loot) {
  Rewards list{{1, loot.silver}, {3, loot.merit}, {12, loot.third}};
  if (loot.secondCount) list.push_back({kItemReward, loot.secondItem, loot.secondCount});
  if (loot.firstCount) list.push_back({kItemReward, loot.firstItem, loot.firstCount});
  return list;
}

Rewards ofElites(const SecretaryNewElite& elite, int cityLevel) {
  Rewards list;
  i64 merit = 0;
  for (const EliteInstance& fight : elite.entries) {
    merit += fight.merit;
    for (XmlRecord reward : CCDataTools::getCardInfos().byIdent(fight.cardId).children("Reward")) {
      i64 count = (i64{reward.integer("maxValue")} + reward.integer("minValue")) / 2;
      if (reward.integer("multiplyLv") == 1) count *= cityLevel;
      list.push_back({reward.integer("costType"), reward.integer("value"), cappedProduct(count, fight.runs)});
    }
  }
  list.push_back({3, merit});
  return list;
}

Rewards ofDraws(const std::vector<AppointItem>& items) {
  Rewards list;
  for (const AppointItem& item : items) list.push_back({int(item.type), item.id, item.count});
  return list;
}

}  // namespace

std::vector<int> GameAssistantDataNew::choresOfHisLevel() {
  std::vector<int> types;
  for (int type : AssistTypes) {
    if (CCDataTools::getAssitantLvLimit(type) <= player::cityLevel()) types.push_back(type);
  }
  return types;
}

std::optional<Packet_C2S_SecretaryNew> choreRequest(int type) {
  auto request = Packet_C2S_SecretaryNew::of(type);
  request.choreFields = fieldsOf(type);
  if (type == kElite && request.choreFields[0] == 0) return std::nullopt;
  return request;
}

Rewards getRewards(int type) { return rewardsIn(GlobelValue::s_secretNewData, type, player::cityLevel()); }

Rewards rewardsIn(const Packet_S2C_SecretaryNew& m, int type, int cityLevel) {
  switch (type) {
    case kLevy: return awarded(m.levy.awards, {{1, m.levy.silver}, {2, m.levy.gold}});
    case kHarvest: return fixed({10}, m.harvest);
    case kPatrol: return listed(m.patrol.entries);
    case kWorkshop: return {{m.workshop[0] == 1 ? 1001 : 1, m.workshop[1]}};
    case kSalary: return fixed({1, 16, 2}, m.salary);
    case kHunt: return awarded(m.huntAwards);
    case kJars: return ofJars(m.jar, cityLevel);
    case kSmelting: return fixed({1002, 1003, 1}, m.smelting);
    case kDevelopment: return awarded(m.developmentAwards);
    case kDraws: return ofDraws(m.appointItems);
    case kPirates: return ofPirates(m.pirate);
    case kTower: return listed(m.tower.entries);
    case kTavern: return awarded(m.tavernTalk.awards, fixed({43, 44, 45, 46}, m.tavernTalk.amounts));
    case 27: return awarded(m.awards27);
    case kElite: return ofElites(m.elite, cityLevel);
    case kCityBattle: return {{33, m.cityBattleCredit}};
    case kCaravans: return listed(m.cityBusiness.entries);
    case kWorldBoss: return awarded(m.worldBossAwards);
    case 33: return awarded(m.awards33);
    case 34: return {{14, m.value34}};
    case 35: return {{37, m.value35}};
    case 36: return fixed({1, 16, 33}, m.values36);
    default: return {};
  }
}

}  // namespace management
