// A folder of src/ may use its own storey and those below. That keeps features replaceable and builds short.
#include <filesystem>
#include <fstream>

#include "support/paths.h"

namespace {

enum Storey { kPlatform, kEngine, kData, kUi, kFeature, kApp };

// Headers of a feature that hold no window, and that other features may therefore include.
const std::set<std::string> kSharedByFeatures = {"recharge/payment.h"};

std::string roomOf(const std::string& file) { return file.substr(0, file.find('/')); }

Storey storeyOf(const std::string& file) {
  static const std::map<std::string, Storey> storeys = {
      {"platform", kPlatform}, {"engine", kEngine}, {"config", kData}, {"state", kData},
      {"net", kData},          {"ui", kUi},         {"app", kApp}};
  const auto found = storeys.find(roomOf(file));
  return found != storeys.end() ? found->second : kFeature;
}

bool mayInclude(const std::string& file, const std::string& header) {
  if (roomOf(file) == roomOf(header)) return true;
  if (storeyOf(file) == kFeature && storeyOf(header) == kFeature) return kSharedByFeatures.contains(header);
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

}  // namespace
