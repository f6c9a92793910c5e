#pragma once

#include <mutex>

#include "protocol/character.h"

namespace practice {

inline constexpr char kServerId[] = "practice1";

// A lord and his city.
struct Role {
  static constexpr size_t kBuildQueues = 2;

  std::string name;
  Protocol::Packet_S2C_CharInfo character;
  std::map<u32, u16> levels;                  // by building
  std::array<i64, kBuildQueues> busyUntil{};  // by the server's clock

  int cityLevel() const;
  u32 secondsLeft(size_t queue) const;
  // Each does all or nothing, and says which.
  bool raise(u32 building);
  bool finishQueue(size_t queue);
};

// An account of the maker's own. Guests have none.
struct Account {
  std::string passwordDigest;
  std::set<std::string> loginNames;  // of its roles
};

// All that the practice server knows; it lives in memory only. Whoever uses it holds `lock`.
class World {
 public:
  // Loads the tables from the package. False if it has no city.
  static bool loadTables();

  bool addAccount(const std::string& name, const std::string& password);  // false if the name is taken
  Account* account(const std::string& name);
  Account* logIn(const std::string& name, const std::string& password);

  Role* role(const std::string& loginName);
  const std::map<std::string, Role>& roles() const { return roles_; }  // by login name
  bool nameIsFree(const std::string& roleName) const;
  std::string suggestName();
  // Country 0 leaves the choice to the server. False if the login has a role already, or the name can't be had.
  bool addRole(const std::string& loginName, const std::string& roleName, u32 country);

  // Where a lord can watch his troops drill, on the web service.
  static std::string drillPath(const Role& role);
  static std::string drillReport(const Role& role);

  std::mutex lock;

 private:
  std::map<std::string, Account> accounts_;
  std::map<std::string, Role> roles_;
  size_t suggestions_ = 0;
};

}  // namespace practice
