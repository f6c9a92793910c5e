/*
 * Keeps the accounts, roles and battle reports of a practice server in maps. An account is checked
 * by comparing digests, while a role hangs on a login name and comes from addRole(), which can
 * refuse, or addVeteran(), which can't. Both number a role by the size of the map, so ids stay
 * unique only as long as no role is erased. A report is stored as a function under its path, and
 * reportAt() runs it anew for each request.
 */
#include "host/server/world.h"

#include "config/loading.h"
#include "config/lookups/city_lookups.h"
#include "host/reports/report_maker.h"
#include "platform/cipher.h"
#include "platform/log.h"
#include "state/data_utils.h"
#include "state/player.h"

namespace practice {
namespace {

constexpr u32 kCountries = 3;
constexpr u64 kFirstReportKey = 0x1a0c1a0c00000001;

constexpr const char* kFamilyNames[] = {"赵", "关", "陆", "司马", "诸葛", "夏侯", "孙", "姜"};
constexpr const char* kGivenNames[] = {"云长", "子明", "文远", "伯言", "公瑾", "元直", "奉孝"};

std::string digestOf(const std::string& name, const std::string& password) { return Cipher::hmacSha1(name, password); }

}  // namespace

bool World::loadTables() {
  // What the loader tells of its progress is of use to a phone only.
  logs::setSink([](logs::Level, const std::string&) {});
  config::loadPreTexts();
  config::loadStartUpTables();
  // This lookup alone decides the result; nothing is read back from the two loads.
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

bool World::hasOwner(const std::string& loginName) const {
  return std::ranges::any_of(accounts_, [&](const auto& each) { return each.second.loginNames.contains(loginName); });
}

Lord* World::role(const std::string& loginName) {
  const auto found = roles_.find(loginName);
  return found == roles_.end() ? nullptr : &found->second;
}

bool World::nameIsFree(const std::string& roleName) const {
  return !roleName.empty() &&
         std::none_of(roles_.begin(), roles_.end(), [&](const auto& entry) { return entry.second.name == roleName; });
}

std::string World::suggestName() {
  // Eight family and seven given names share no factor, so 56 calls pass before a pair comes back.
  // Whether the name is free is left to addRole().
  const size_t turn = suggestions_++;
  return std::string(kFamilyNames[turn % std::size(kFamilyNames)]) + kGivenNames[turn % std::size(kGivenNames)];
}

bool World::addRole(const std::string& loginName, const std::string& roleName, u32 country) {
  if (role(loginName) || !nameIsFree(roleName) || country > kCountries) return false;
  const u64 id = roles_.size() + 1;
  // With country 0 the id deals out the countries in turn: id 1 gets 2, id 2 gets 3, id 3 gets 1.
  roles_[loginName] = Lord::newcomer(id, roleName, country ? country : id % kCountries + 1);
  return true;
}

Lord& World::addVeteran(const std::string& loginName) {
  if (Lord* known = role(loginName)) return *known;
  return roles_.emplace(loginName, Lord::veteran(roles_.size() + 1)).first->second;
}

u64 World::nextReportKey() const { return kFirstReportKey + reports_.size(); }

u64 World::addReport(std::function<std::string()> bytes) {
  const u64 key = nextReportKey();
  // The size of the map is the counter, so the key has to be taken before this insertion.
  reports_[reportPath(key)] = std::move(bytes);
  return key;
}

std::string World::reportPath(u64 key) { return reports::path(CCDataUitls::convertReportIdToStr(key)); }

std::optional<std::string> World::reportAt(const std::string& path) const {
  const auto found = reports_.find(path);
  return found == reports_.end() ? std::nullopt : std::optional(reports::gzip(found->second()));
}

}  // namespace practice
