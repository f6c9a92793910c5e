#include "support/paths.h"

#include <filesystem>
#include <fstream>

#include "platform/settings.h"

namespace paths {

static std::string scratchFolder;

std::string source() { return SOURCE_DIR "/"; }
std::string build() { return BUILD_DIR "/"; }
std::string world() { return build() + "world/"; }
std::string javaHome() { return JAVA_HOME; }

std::string scratch() {
  if (scratchFolder.empty()) {
    std::string pattern = std::filesystem::temp_directory_path() / "kingdoms-XXXXXX";
    scratchFolder = std::string(mkdtemp(pattern.data())) + "/";
  }
  return scratchFolder;
}

void copyScratch() {
  namespace fs = std::filesystem;
  std::string pattern = fs::temp_directory_path() / "kingdoms-XXXXXX";
  const fs::path own = mkdtemp(pattern.data());
  if (!scratchFolder.empty())
    fs::copy(scratchFolder, own, fs::copy_options::recursive | fs::copy_options::create_hard_links);
  fs::current_path(own);
  scratchFolder = "/proc/self/cwd/";
}

void removeScratch() {
  std::error_code ignored;
  if (!scratchFolder.empty()) std::filesystem::remove_all(std::filesystem::canonical(scratchFolder, ignored), ignored);
}

void readSettings() {
  std::ifstream file(source() + "settings.ini");
  settings::load(std::string(std::istreambuf_iterator<char>(file), {}));
}

}  // namespace paths
