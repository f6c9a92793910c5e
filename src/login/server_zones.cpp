#include "login/server_zones.h"

#include "config/texts.h"
#include "config/xml_data.h"

namespace login {
namespace {

constexpr size_t kServersAGroup = 50;
constexpr int kFirstHighZone = 5000;

struct Affixes {
  std::string prefix, suffix;
};

// By HeadServer.
constexpr std::pair<const char*, const char*> kZoneKeys[] = {
    {"newlogin.sort1", "newlogin.sort6"},
    {"newlogin.sort1", "newlogin.sort6"},
    {"newlogin.sort1", "newlogin.sort5"},
    {"newlogin.sort2", ""},
    {"newlogin.sort4", ""},
    {"newlogin.sort3", ""},
    {"", ""},
};

Affixes affixesOf(HeadServer kind) {
  Affixes affixes;
  HeadGameServerInfo::getZoneKey(kind, affixes.prefix, affixes.suffix);
  for (std::string* text : {&affixes.prefix, &affixes.suffix}) {
    if (!text->empty()) *text = TextTools::getGameString(*text);
  }
  return affixes;
}

std::string nameOf(const GameServerInfo& server) { return server.getServerInfo(GameServerInfo::kName); }
bool mentions(const std::string& name, const std::string& part) { return name.find(part) != std::string::npos; }

HeadServer kindOf(const std::string& name) {
  HeadServer kind = HeadServer::Main;
  while (!HeadGameServerInfo::isTargetZone(kind, name)) kind = HeadServer(int(kind) + 1);
  return kind;
}

}  // namespace

void HeadGameServerInfo::getZoneKey(HeadServer kind, std::string& prefix, std::string& suffix) {
  std::tie(prefix, suffix) = kZoneKeys[int(kind)];
}

int HeadGameServerInfo::findZone(HeadServer kind, const std::string& name) {
  const auto [prefix, suffix] = affixesOf(kind);
  if (!mentions(name, prefix)) return 0;
  const size_t from = name.find(prefix) + prefix.size();
  const size_t to = suffix.empty() ? name.size() : name.find(suffix);
  return to < from ? 0 : config::toInt(std::string_view(name).substr(from, to - from));
}

bool HeadGameServerInfo::isTargetZone(HeadServer kind, const std::string& name) {
  const auto [prefix, suffix] = affixesOf(kind);
  if (!mentions(name, prefix) || !mentions(name, suffix)) return false;
  if (kind == HeadServer::Main) return findZone(kind, name) < kFirstHighZone;
  return kind != HeadServer::FourthPrefix || !mentions(name, TextTools::getGameString("newlogin.sort9"));
}

std::vector<HeadGameServerInfo> HeadGameServerInfo::groupsOf(const std::vector<GameServerInfo>& servers) {
  std::map<std::pair<HeadServer, int>, const GameServerInfo*> sorted;  // of two with one number, the later stays
  int singles = 0;
  for (const GameServerInfo& server : servers) {
    const HeadServer kind = kindOf(nameOf(server));
    sorted[{kind, kind == HeadServer::Single ? singles++ : findZone(kind, nameOf(server))}] = &server;
  }
  std::vector<HeadGameServerInfo> groups;
  for (const auto& [place, server] : sorted) {
    if (groups.empty() || groups.back().kind() != place.first || !groups.back().addServer(server)) {
      groups.emplace_back(place.first).addServer(server);
    }
  }
  return groups;
}

bool HeadGameServerInfo::addServer(const GameServerInfo* server) {
  if (servers_.size() >= (kind_ == HeadServer::Single ? 1 : kServersAGroup)) return false;
  servers_.push_back(*server);
  return true;
}

std::string HeadGameServerInfo::getName() const {
  if (servers_.size() <= 1) return servers_.empty() ? "" : nameOf(servers_.front());
  const auto [prefix, suffix] = affixesOf(kind_);
  const int first = findZone(kind_, nameOf(servers_.front())), last = findZone(kind_, nameOf(servers_.back()));
  const std::string range = first && last ? std::to_string(first) + "-" + std::to_string(last) : "";
  return gameText("newlogin.sort7") + prefix + range + suffix + gameText("newlogin.sort8");
}

}  // namespace login
