#pragma once

#include "state/user_data.h"

namespace login {

// The kinds of zone into which servers are sorted by their names. The first that fits counts.
enum class HeadServer { Main, MainFrom5000, MainSecondSeries, SecondPrefix, ThirdPrefix, FourthPrefix, Single };

// The servers behind one zone button, by rising zone number.
class HeadGameServerInfo {
 public:
  explicit HeadGameServerInfo(HeadServer kind) : kind_(kind) {}

  static std::vector<HeadGameServerInfo> groupsOf(const std::vector<GameServerInfo>& servers);
  static void getZoneKey(HeadServer kind, std::string& prefix, std::string& suffix);  // the keys of the two texts
  static int findZone(HeadServer kind, const std::string& name);                      // the number between them, or 0
  static bool isTargetZone(HeadServer kind, const std::string& name);

  bool addServer(const GameServerInfo* server);  // false when the group is full
  std::string getName() const;
  HeadServer kind() const { return kind_; }
  const std::vector<GameServerInfo>& servers() const { return servers_; }

 private:
  HeadServer kind_;
  std::vector<GameServerInfo> servers_;
};

}  // namespace login
