#include "host/server/world.h"

#include "city/building_rules.h"
#include "config/loading.h"
#include "config/lookups/city_lookups.h"
#include "config/lookups/world_lookups.h"
#include "host/reports/report_maker.h"
#include "platform/cipher.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "state/data_utils.h"
#include "state/player.h"

namespace practice {
namespace {

constexpr u32 kCountries = 3, kFirstHead = 1, kFirstStage = 1;
constexpr u32 kBuildingsAtFirst[] = {0, 3, 5, 6, 7, 8, 9, 10, 11, 12, 14, 15, 16, 17, 18};

constexpr const char* kFamilyNames[] = {"赵", "关", "陆", "司马", "诸葛", "夏侯", "孙", "姜"};
constexpr const char* kGivenNames[] = {"云长", "子明", "文远", "伯言", "公瑾", "元直", "奉孝"};

std::string digestOf(const std::string& name, const std::string& password) { return Cipher::hmacSha1(name, password); }

Protocol::Packet_S2C_CharInfo newCharacter(u64 id, u32 country) {
  Protocol::Packet_S2C_CharInfo lord;
  lord.charId = id;
  lord.country = country;
  lord.worldAreaId = country + 1;  // its capital
  lord.areaPage = 1;
  lord.headPortraitId = kFirstHead;
  lord.currentInstanceId = kFirstStage;
  lord.openInstanceIds = {kFirstStage};
  lord.silver = 50'000;
  lord.gold = 200;
  lord.food = 10'000;
  lord.soldiers = 3'000;
  lord.orders = 20;
  lord.bagCapacity = 20;
  return lord;
}

}  // namespace

int Role::cityLevel() const { return levels.at(player::kMainBuilding); }

u32 Role::secondsLeft(size_t queue) const { return std::max<i64>(0, busyUntil[queue] - clocks::now()); }

bool Role::raise(u32 building) {
  const auto level = levels.find(building);
  if (level == levels.end()) return false;
  const int highest =
      building == player::kMainBuilding ? WorldLookups::getCountryMaxLvl(character.worldAreaId) : cityLevel();
  const city::UpgradeCosts costs = city::upgradeCosts(building, level->second);
  i64& queue = *std::min_element(busyUntil.begin(), busyUntil.end());
  if (level->second >= highest || character.silver < u64(costs.one) || queue > clocks::now()) return false;

  character.silver -= costs.one;
  queue = clocks::now() + costs.seconds;
  ++level->second;
  return true;
}

bool Role::finishQueue(size_t queue) {
  if (queue >= kBuildQueues) return false;
  const u32 price = CCDataUitls::killCDGold(kBuildQueueKind, secondsLeft(queue));
  if (character.gold < price) return false;
  character.gold -= price;
  busyUntil[queue] = 0;
  return true;
}

bool World::loadTables() {
  // What the loader tells of its progress is of use to a phone only.
  logs::setSink([](logs::Level, const std::string&) {});
  config::loadPreTexts();
  config::loadStartUpTables();
  const bool hasCity = bool(CityLookups::getGameBuilding(player::kMainBuilding));
  logs::setSink(nullptr);
  return hasCity;
}

bool World::addAccount(const std::string& name, const std::string& password) {
  return accounts_.try_emplace(name, Account{digestOf(name, password)}).second;
}

Account* World::account(const std::string& name) {
  const auto found = accounts_.find(name);
  return found == accounts_.end() ? nullptr : &found->second;
}

Account* World::logIn(const std::string& name, const std::string& password) {
  Account* known = account(name);
  return known && known->passwordDigest == digestOf(name, password) ? known : nullptr;
}

Role* World::role(const std::string& loginName) {
  const auto found = roles_.find(loginName);
  return found == roles_.end() ? nullptr : &found->second;
}

bool World::nameIsFree(const std::string& roleName) const {
  return !roleName.empty() &&
         std::none_of(roles_.begin(), roles_.end(), [&](const auto& entry) { return entry.second.name == roleName; });
}

std::string World::suggestName() {
  const size_t turn = suggestions_++;
  return std::string(kFamilyNames[turn % std::size(kFamilyNames)]) + kGivenNames[turn % std::size(kGivenNames)];
}

bool World::addRole(const std::string& loginName, const std::string& roleName, u32 country) {
  if (role(loginName) || !nameIsFree(roleName) || country > kCountries) return false;
  const u64 id = roles_.size() + 1;
  Role& lord = roles_[loginName] = {roleName, newCharacter(id, country ? country : id % kCountries + 1)};
  for (u32 building : kBuildingsAtFirst) lord.levels[building] = 1;
  return true;
}

std::string World::drillPath(const Role& role) {
  constexpr i64 kFirstBattle = 0x1a0c1a0b00000000;
  return reports::path(CCDataUitls::convertReportIdToStr(kFirstBattle + role.character.charId));
}

std::string World::drillReport(const Role& role) {
  return reports::gzip(reports::bytes(reports::fight({.attackers = reports::army(5),
                                                      .defenders = reports::army(4, 21),
                                                      .attackerName = role.name,
                                                      .defenderName = "校场教头",
                                                      .seed = unsigned(role.character.charId)})));
}

}  // namespace practice
