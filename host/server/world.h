#pragma once

#include <mutex>

#include "host/server/lord.h"

namespace practice {

inline constexpr char kServerId[] = "practice1";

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
  bool hasOwner(const std::string& loginName) const;  // an account

  Lord* role(const std::string& loginName);
  const std::map<std::string, Lord>& roles() const { return roles_; }  // by login name
  bool nameIsFree(const std::string& roleName) const;
  std::string suggestName();
  // Country 0 leaves the choice to the server. False if the login has a role already, or the name can't be had.
  bool addRole(const std::string& loginName, const std::string& roleName, u32 country);
  Lord& addVeteran(const std::string& loginName);  // or the role that this login has

  // Battle reports are made when they are asked for. Keys count up.
  u64 addReport(std::function<std::string()> bytes);
  u64 nextReportKey() const;
  static std::string reportPath(u64 key);                              // on the web service
  std::optional<std::string> reportAt(const std::string& path) const;  // packed

  std::string webHost;          // with its port
  bool makesVeterans = false;   // whoever logs in without a role
  bool invitesToDrill = true;   // a notice in the city leads to a battle
  Lord* lastEntered = nullptr;  // web requests are taken to be his
  std::mutex lock;

 private:
  std::map<std::string, Account> accounts_;
  std::map<std::string, Lord> roles_;
  std::map<std::string, std::function<std::string()>> reports_;  // by path
  size_t suggestions_ = 0;
};

}  // namespace practice
