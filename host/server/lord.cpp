#include "host/server/lord.h"

#include "city/building_rules.h"
#include "config/fight_power.h"
#include "config/lookups/general_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/world_lookups.h"
#include "config/office_power.h"
#include "config/xml_config.h"
#include "host/server/gold_spent.h"
#include "host/server/samples/generals_links.h"
#include "host/server/samples/talents.h"
#include "host/server/stocks.h"
#include "platform/clock.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/item_tools.h"
#include "state/player.h"

using namespace Protocol;

namespace practice {
namespace {

constexpr u32 kFirstHead = 1, kFirstStage = 1, kOrdersAtFirst = 20;
constexpr u32 kFirstGenerals[] = {30, 10, 20};  // by country: plain men of their lords
constexpr u32 kMostTechnologies = 39;
constexpr int kFormationTechnology = 1;
constexpr u32 kBuildingsAtFirst[] = {0, 3, 5, 6, 7, 8, 9, 10, 11, 12, 14, 15, 16, 17, 18};
constexpr int kFirstStackingType = 101, kSoldierKinds = 5, kSoldiersPerLevel = 20;
constexpr int kFirstLevelByCampaign = 100;  // from here on the area no longer caps the city

template <class List, class Member>
auto* firstWith(List& list, Member member, u32 value) {
  const auto found = std::find_if(list.begin(), list.end(), [&](auto& each) { return each.*member == value; });
  return found == list.end() ? nullptr : &*found;
}

// Hands `use` the number that holds a kind.
template <class Use>
i64 atPlaceOf(Lord& lord, int kind, int id, Use use) {
  Packet_S2C_CharInfo& purse = lord.character;
  switch (kind) {
    case cost_type::kSilver: return use(purse.silver);
    case cost_type::kGold: return use(purse.gold);
    case cost_type::kMerit: return use(purse.merit);
    case cost_type::kPrestige: return use(purse.prestige);
    case cost_type::kFood: return use(purse.food);
    case cost_type::kGeneralSoul: return use(purse.generalSoul);
    case cost_type::kTowerPoints: return use(purse.towerPoints);
    case cost_type::kOrders: return use(purse.orders);
    case cost_type::kFeats: return use(purse.feats);
    default: return use(lord.stocks[{stock::placeOf(kind), id}]);
  }
}

u32 secondsUntil(i64 time) { return std::max<i64>(0, time - clocks::now()); }

}  // namespace

Lord Lord::newcomer(u64 id, std::string name, u32 country) {
  Lord lord{std::move(name)};
  Packet_S2C_CharInfo& character = lord.character;
  character.charId = id;
  character.country = country;
  character.worldAreaId = country + 1;  // its capital
  character.areaPage = 1;
  character.headPortraitId = kFirstHead;
  character.currentInstanceId = kFirstStage;
  character.openInstanceIds = {kFirstStage};
  character.silver = 50'000;
  character.gold = 200;
  character.food = 10'000;
  character.soldiers = 3'000;
  character.orders = kOrdersAtFirst;
  character.bagCapacity = 20;
  character.trainSlots = 1;
  character.harvestLeft = 3;
  for (u32 building : kBuildingsAtFirst) lord.levels[building] = 1;
  for (u32 id = 1; id <= kMostTechnologies; ++id) {
    const XmlRecord row = StoreLookups::getGameTech(id);
    // The arts of guilds and ships stand elsewhere.
    if (row && row.integer("type") <= kFormationTechnology) lord.technologies[id] = 0;
  }
  lord.addGeneral(kFirstGenerals[country % std::size(kFirstGenerals)]);
  lord.addFormation(1, 1);
  lord.technologies[StoreLookups::getGameFormation(1).integer("techId")] = 1;
  lord.formations.defaultFormationId = 1;
  return lord;
}

SGeneralInfo* Lord::general(u32 generalId) { return firstWith(generals, &SGeneralInfo::generalId, generalId); }
Item* Lord::item(u32 dbId) { return firstWith(bag, &Item::dbId, dbId); }
Item* Lord::itemOfKind(u32 itemId) { return firstWith(bag, &Item::itemId, itemId); }

Formation_Info* Lord::formation(u32 formationId) {
  return firstWith(formations.formationList, &Formation_Info::formationId, formationId);
}

SGeneralInfo& Lord::addGeneral(u32 generalId, u16 level) {
  if (SGeneralInfo* known = general(generalId)) return *known;
  const XmlRecord row = StoreLookups::getGeneralInfo(generalId);
  SGeneralInfo& made = generals.emplace_back();
  made.generalId = generalId;
  made.level = level;
  made.rebirthLevel = 60;
  made.leader = row.integer("leader");
  made.strength = row.integer("strength");
  made.intellect = row.integer("intellect");
  made.soldierCount = made.soldierMax = row.integer("soldierNum") + kSoldiersPerLevel * level;
  made.activeSoldierId = made.soldierId1 = std::clamp(row.integer("occupationType"), 1, kSoldierKinds);
  made.soldierId2 = made.soldierId1 + kSoldierKinds;
  made.skillId = row.integer("skillId");
  made.skillLevel = made.navyLevel = 1;
  return made;
}

void Lord::addFormation(u32 formationId, u8 level) {
  Formation_Info formation{formationId, level, level};
  const size_t most = std::min<size_t>(generals.size(), kFormationPlaces);
  const XmlRecords open = StoreLookups::getGameFormation(formationId).children("Location").upTo("level", level);
  for (int place : open.integers("index")) {
    const size_t next = formation.members.size();
    if (next < most) formation.members.push_back({u8(place), generals[next].generalId});
  }
  formations.formationList.push_back(formation);
}

Item& Lord::addItem(u32 itemId, u32 count) {
  const XmlRecord row = StoreLookups::getItemInfo(itemId);
  if (Item* stack = row.integer("type") >= kFirstStackingType ? itemOfKind(itemId) : nullptr) {
    stack->count += count;
    return *stack;
  }
  Item& made = bag.emplace_back();
  made.dbId = ++lastItemKey;
  made.itemId = itemId;
  made.level = 1;
  made.count = count;
  made.detail.mainValue = row.integer("effectValue");
  made.detail.subValue = row.child("SubEffect").integer("value");
  return made;
}

u32 Lord::removeItem(u32 dbId, u32 count) {
  Item* held = item(dbId);
  if (held && held->count > count) return held->count -= count;
  std::erase_if(bag, [&](const Item& each) { return each.dbId == dbId; });
  return 0;
}

size_t Lord::bagUsed() const {
  return std::count_if(bag.begin(), bag.end(), [this](const Item& item) {
    return !item.generalId && item.expireSeconds == 0 && !holds(character.utensilIds, item.dbId) &&
           StoreLookups::getItemInfo(item.itemId).integer("type") != ItemType::kBattleFlag;
  });
}

i64 Lord::owns(int kind, int id) {
  return atPlaceOf(*this, kind, id, [](const auto& held) { return i64(held); });
}

void Lord::gain(int kind, i64 amount, int id) {
  atPlaceOf(*this, kind, id, [&](auto& held) { return i64(held = std::max<i64>(0, i64(held) + amount)); });
}

bool Lord::pay(int kind, i64 price, int id) {
  if (owns(kind, id) < price) return false;
  gain(kind, -price, id);
  if (kind == cost_type::kGold) kept<GoldSpent>().sum += price;
  if (kind == cost_type::kOrders) kept<OrdersSpent>().sum += price;
  return true;
}

std::map<int, u32> Lord::things(int kind) const {
  std::map<int, u32> held;
  for (const auto& [place, count] : stocks) {
    if (place.first == kind && count > 0) held[place.second] = count;
  }
  return held;
}

void Lord::recharge(u32 gold) {
  character.gold += gold;
  recharged += gold;
  const XmlRecord reached = config::table(XML_NAME::VipCfg).children("Vip").upTo("pay", recharged).last();
  character.vipLevel = std::max<int>(character.vipLevel, reached.integer("level"));
}

void Lord::replenishOrders() {
  constexpr int kSecondsForAnOrder = 60;
  // Beyond the hundred only with the talent for it.
  const u32 most = 100 + 3 * pointsIn(*this, Talent::Orders);
  const i64 now = clocks::now();
  if (character.orders >= most || lastOrderAt == 0) lastOrderAt = now;
  for (; character.orders < most && lastOrderAt + kSecondsForAnOrder <= now; ++character.orders)
    lastOrderAt += kSecondsForAnOrder;
}

void Lord::wait(Slot slot, u32 seconds) { waitsUntil[slot] = clocks::now() + seconds; }
u32 Lord::secondsLeft(Slot slot) const { return waitsUntil.contains(slot) ? secondsUntil(waitsUntil.at(slot)) : 0; }
u32 Lord::secondsLeft(size_t queue) const { return secondsUntil(busyUntil.at(queue)); }

int Lord::cityLevel() const { return levels.at(player::kMainBuilding); }

std::vector<std::pair<u32, i32>> Lord::powers() const {
  std::vector<std::pair<u32, i32>> powers;
  const XmlRecord stage = GeneralLookups::getGeneralAppointData(int(character.appointStage));
  const float ofLord = bonuses.bosomFriendRate + cityLevel() / 200.f + office_power::rateOf(character.prestige) +
                       stage.number("effectAttack") / 200;
  const Formation_Info* own =
      firstWith(formations.formationList, &Formation_Info::formationId, formations.defaultFormationId);
  for (const FormationMember& member : own ? own->members : std::vector<FormationMember>()) {
    const SGeneralInfo* general = firstWith(generals, &SGeneralInfo::generalId, member.generalId);
    if (!general) continue;
    const auto sum = [](const auto& values, int from, int to) {
      return std::accumulate(values.begin() + from, values.begin() + to, 0);
    };
    const std::vector<int> links =
        FightPower::getGeneralLinkAddPower(int(general->generalId), linksOf(general->generalId));
    const float arts =
        general->leader + general->strength + general->intellect + sum(general->tavernAttrPoints, 1, 4) +
        sum(general->battleAttrs, 0, 6) / 150.f + sum(general->battleAttrs, 6, 9) / 4.f + general->soldierMax / 250.f +
        bonuses.horseEffect27 + bonuses.horseEffect28 + bonuses.horseEffect29 + bonuses.horseEffects8To10 / 4.f +
        (bonuses.horseAttrSum + bonuses.soulValue + bonuses.bosomFriendValue + bonuses.medalValue) / 150.f +
        35 * (bonuses.techRate + bonuses.medalRate) + links[FightPower::kThreeAttrs];
    const float growth = ofLord + general->transferTimes / 5.f;
    const int skill = 20 * general->skillLevel + 80 * (general->skillLevel / 10);
    powers.emplace_back(member.generalId, arts * (1 + growth) + skill);
  }
  return powers;
}

Lord::Profile Lord::profile() const {
  u32 power = 0;
  for (const auto& [general, own] : powers()) power += own;
  return {name, u8(character.country), u16(cityLevel()), power, u32(character.prestige)};
}

bool Lord::raise(u32 building) {
  const auto built = levels.find(building);
  if (built == levels.end()) return false;
  u16& height = built->second;
  const bool atTop =
      building != player::kMainBuilding
          ? height >= cityLevel()
          : height < kFirstLevelByCampaign && height >= WorldLookups::getCountryMaxLvl(character.worldAreaId);
  const city::UpgradeCosts costs = city::upgradeCosts(building, height);
  i64& queue = *std::min_element(busyUntil.begin(), busyUntil.begin() + std::min(buildQueues, kMostBuildQueues));
  if (atTop || character.silver < u64(costs.one) || queue > clocks::now()) return false;

  character.silver -= costs.one;
  queue = clocks::now() + costs.seconds;
  ++height;
  return true;
}

bool Lord::buyOff(int kind, size_t queue) {
  i64* until = nullptr;
  if (kind == kBuildQueueKind) {
    if (queue >= std::min(buildQueues, kMostBuildQueues)) return false;
    until = &busyUntil[queue];
  } else if (const auto slot = slotOfKind(kind)) {
    until = &waitsUntil[*slot];
  } else {
    until = &otherWaitsUntil[kind];
  }
  if (!pay(cost_type::kGold, CCDataUitls::killCDGold(kind, secondsUntil(*until)))) return false;
  *until = 0;
  return true;
}

}  // namespace practice
