#include "config/table_source.h"

#include "config/table_files.h"
#include "engine/files.h"
#include "platform/cipher.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "state/channel.h"
#include "state/store/device.h"

namespace {

std::string decrypt(const std::optional<std::string>& file) { return file ? Cipher::AES_CBC_DECRYPY(*file) : ""; }

std::optional<std::string> readUpdate(const std::string& path) {
  const auto& updated = config::updatedFiles();
  auto listed = updated.find(path);
  if (listed == updated.end() || listed->second != DeviceStore::gameVersionName) return std::nullopt;
  const std::string full = DeviceStore::sdcardPath + "Update/" + path;
  logDebug("update %s", full.c_str());
  return files::read(full);
}

// Reads the package's file and puts it in the place of the stored copy.
std::optional<std::string> renewStoredCopy(const std::string& path, bool* renewed = nullptr) {
  auto file = files::read(path, files::Order::PackageFirst);
  if (!file || file->empty()) return std::nullopt;
  const std::string target = DeviceStore::sdcardPath + path;
  const bool written = files::write(target, *file);
  logDebug(written ? "file %s write success" : "delete file %s failed", target.c_str());
  // Else the last version's would be read from the next start on.
  if (!written && files::inPackage(path)) files::remove(target);
  if (renewed) *renewed = written;
  return file;
}

bool javaWantsRenewal(const std::string& path) {
  // The name and the question are two calls, and tables are parsed on several threads.
  static std::mutex oneQuestion;
  std::lock_guard guard(oneQuestion);
  logDebug("2222222222==1");
  JavaTools::useJavaMethod("setIsFileNeedCheckName", path);
  logDebug("2222222222==2");
  const bool wanted = JavaTools::useJavaMethod("isFileNeedCheck") == "true";
  logDebug("2222222222==3");
  logDebug(wanted ? "2222222222==4" : "2222222222==5");
  return wanted;
}

// Leaves a mark in the debug log at each step, which shows where a damaged file stopped the game.
bool parseWithMarks(const std::string& path, const config::ParseText& parse, void (*mark)(int step)) {
  mark(1);
  auto file = files::read(path);
  mark(2);
  const std::string xml = decrypt(file);
  mark(3);
  file.reset();
  mark(4);
  const bool parsed = parse(xml);
  mark(5);
  mark(6);
  return parsed;
}

std::optional<std::string> readStoredCopy(const std::string& path, bool check) {
  if (DeviceStore::s_isNeedCheck != DeviceStore::gameVersionName) {
    logDebug("2222222222==");
    return renewStoredCopy(path);
  }
  if (!check || !javaWantsRenewal(path)) return files::read(path);

  bool renewed = false;
  auto file = renewStoredCopy(path, &renewed);
  if (renewed) JavaTools::useJavaMethod("setIsFileNeedCheck", path);
  return file;
}

}  // namespace

bool config::parseTableFile(const std::string& path, bool check, const ParseText& parse) {
  if (auto update = readUpdate(path); update && !update->empty() && parse(decrypt(update))) return true;
  const auto mark = [](int step) { logDebug("%d%d", step, step); };
  if (isSmallPackage() ? parseWithMarks(path, parse, mark) : parse(decrypt(readStoredCopy(path, check)))) return true;
  // Another program, or a power cut soon after the first start, may have spoilt the stored copy.
  return files::inPackage(path) && parse(decrypt(renewStoredCopy(path)));
}

bool config::parseGivenFile(const std::string& path, const ParseText& parse) {
  return parseWithMarks(path, parse, [](int step) { logDebug("initAndBeginWithFilePath%d", step); });
}
