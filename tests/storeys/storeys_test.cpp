// A folder of src/ may use its own storey and those below. That keeps features replaceable and builds short.
#include <filesystem>
#include <fstream>
#include <sstream>

#include "support/paths.h"

namespace {

enum Storey { kPlatform, kEngine, kProtocol, kData, kUi, kFeature, kApp };

// Headers of a feature that hold no window, and that other features may therefore include.
const std::set<std::string> kSharedByFeatures = {
    "battle/report/",
    "recharge/payment.h",
};

bool isShared(const std::string& header) {
  return std::any_of(kSharedByFeatures.begin(), kSharedByFeatures.end(),
                     [&](const std::string& start) { return header.starts_with(start); });
}

std::string roomOf(const std::string& file) { return file.substr(0, file.find('/')); }

Storey storeyOf(const std::string& file) {
  static const std::map<std::string, Storey> storeys = {
      {"platform", kPlatform}, {"engine", kEngine}, {"config", kData}, {"state", kData},
      {"protocol", kProtocol}, {"net", kData},      {"ui", kUi},       {"app", kApp}};
  const auto found = storeys.find(roomOf(file));
  return found != storeys.end() ? found->second : kFeature;
}

bool mayInclude(const std::string& file, const std::string& header) {
  if (roomOf(file) == roomOf(header)) return true;
  if (storeyOf(file) == kFeature && storeyOf(header) == kFeature) return isShared(header);
  if (roomOf(header) == "net" && storeyOf(file) == kData) return false;  // handlers fill the state, not the reverse
  return storeyOf(header) <= storeyOf(file);
}

std::vector<std::string> includesOf(const std::filesystem::path& file) {
  constexpr std::string_view kStart = "#include \"";
  std::vector<std::string> headers;
  std::ifstream lines(file);
  for (std::string line; std::getline(lines, line);) {
    if (!line.starts_with(kStart)) continue;
    headers.push_back(line.substr(kStart.size(), line.find('"', kStart.size()) - kStart.size()));
  }
  return headers;
}

TEST(Storeys, NoIncludeLeadsUpstairsOrIntoAnotherFeature) {
  const std::filesystem::path sources = paths::source() + "src";
  int includes = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
    if (!entry.is_regular_file()) continue;
    const std::string file = entry.path().lexically_relative(sources).string();
    for (const std::string& header : includesOf(entry.path())) {
      ++includes;
      EXPECT_TRUE(std::filesystem::exists(sources / header) && header.find("..") == header.npos)
          << file << ": " << header << " is not written from src/";
      EXPECT_TRUE(mayInclude(file, header)) << file << " must not include " << header;
    }
  }
  EXPECT_GT(includes, 0);
}

// Types of one name in two features would merge without a word, and dynamic_cast confuses them even when they stand in
// unnamed namespaces. Outside its namespace a feature's file may only announce types of the rooms below.
TEST(Storeys, EveryFeatureKeepsToItsNamespace) {
  const std::filesystem::path sources = paths::source() + "src";
  int files = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
    const std::string file = entry.path().lexically_relative(sources).string();
    if (!entry.is_regular_file() || file == "prelude.h" || storeyOf(file) != kFeature) continue;
    ++files;
    const std::string own = "namespace " + roomOf(file);
    bool entered = false, inside = false;
    std::ifstream lines(entry.path());
    for (std::string line; std::getline(lines, line);) {
      if (line == own + " {" || (line.starts_with(own + "::") && line.ends_with('{'))) entered = inside = true;
      if (line == "}  // " + own) inside = false;
      const bool definesType =
          (line.starts_with("class ") || line.starts_with("struct ") || line.starts_with("enum ")) &&
          line.find('{') != line.npos;
      EXPECT_FALSE(definesType && !inside) << file << ": outside " << own << ": " << line;
    }
    EXPECT_TRUE(entered) << file << " lacks " << own;
  }
  EXPECT_GT(files, 0);
}

TEST(Storeys, NoRoomHasTwoDerivedClassesOfOneName) {
  const std::filesystem::path sources = paths::source() + "src";
  std::map<std::pair<std::string, std::string>, std::string> fileOfClass;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
    const std::string file = entry.path().lexically_relative(sources).string();
    std::ifstream lines(entry.path());
    for (std::string line; entry.is_regular_file() && std::getline(lines, line);) {
      if (!line.starts_with("class ") && !line.starts_with("struct ")) continue;
      std::string keyword, name, next;
      std::istringstream(line) >> keyword >> name >> next;
      if (next != ":" && next != "final") continue;
      const auto [first, isNew] = fileOfClass.emplace(std::pair(roomOf(file), name), file);
      EXPECT_TRUE(isNew) << name << " stands in " << first->second << " and in " << file;
    }
  }
}

// What one player leaves in a static is there for the next, unless it is a ForPlayer. These hold nothing of his.
const std::set<std::string> kOutliveThePlayer = {
    // the living objects of a class, or the open one
    "activity/draws/dial_board.h: living_",
    "battle/challenge/challenge_battle.h: challengeBattleLayer",
    "medals/rules.h: holders_",
    // hear the server, or ask it, and keep nothing else
    "army/office/military_msg.cpp: hub",
    "crossserver/raid/raid_messages.cpp: instance",
    "world/new_world/new_world.cpp: instance",
    // the tables have been loaded
    "citywar/war_map/war_map.cpp: s_worldFightCfgLoaded",
    "daily/tasks/task_tables.cpp: parsing",
    // what is on its way when he leaves: a card that is out must not be sent twice
    "battle/report/downloads.cpp: challenge",
    "recharge/pay_card_form.cpp: cardOrders",
    "recharge/payment.cpp: lookingUp",
    "recharge/payment.h: _instance",
    "recharge/payment.h: mThis",
    // the finger and the device
    "city/hud/marquee.h: s_isInRect",
    "lord/system/settings_window.cpp: screenBeOn",
};

// The variable that the line declares, if it lives as long as the program and can change.
std::string mutableStatic(const std::string& line) {
  const std::string text = line.substr(std::min(line.find_first_not_of(' '), line.size()));
  const bool isMarked = text.starts_with("static ") || text.starts_with("inline ");
  const bool maybeGlobal = !line.empty() && std::isalpha(line[0]) && line.find(';') != line.npos;
  if (!isMarked && !maybeGlobal) return {};
  const size_t end = text.find_first_of("=;{([");
  if (end == text.npos || text[end] == '(') return {};
  std::istringstream words(text.substr(0, end));
  std::string name;
  for (std::string word; words >> word; name = word) {
    for (const char* start : {"const", "ForPlayer<", "Weak<", "using", "class", "struct", "enum", "extern", "friend",
                              "namespace", "typedef", "template"}) {
      if (word.starts_with(start)) return {};
    }
  }
  return name.find("::") == name.npos ? name : "";
}

TEST(Storeys, NoStaticOfAFeatureOutlivesThePlayer) {
  const std::filesystem::path sources = paths::source() + "src";
  std::set<std::string> met;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
    const std::string file = entry.path().lexically_relative(sources).string();
    // The login's screens are left before a player enters.
    if (!entry.is_regular_file() || storeyOf(file) != kFeature || roomOf(file) == "login") continue;
    std::ifstream lines(entry.path());
    for (std::string line; std::getline(lines, line);) {
      const std::string name = mutableStatic(line);
      if (name.empty()) continue;
      met.insert(file + ": " + name);
      EXPECT_TRUE(kOutliveThePlayer.contains(file + ": " + name))
          << file << ": " << name << " must be a ForPlayer (state/for_player.h), or stand on the list with its reason";
    }
  }
  EXPECT_EQ(met.size(), kOutliveThePlayer.size()) << "the list names what is gone";
}

}  // namespace
