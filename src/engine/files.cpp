#include "engine/files.h"

#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

#include "platform/log.h"

namespace files {
namespace {

constexpr const char* kPreferences = "preferences/";
constexpr const char* kUnfinished = "unfinished/";  // below the storage: what is being written

// Never destroyed: detached workers may still read when the process ends.
auto& rootsLock = *new std::mutex;
auto& storage = *new std::string;
auto& package = *new std::string;
std::atomic<bool> standInsOn = false;

void setRoot(std::string& root, std::string folder) {
  if (!folder.empty() && !folder.ends_with('/')) folder += '/';
  std::lock_guard lock(rootsLock);
  root = std::move(folder);
}

bool isFile(const std::string& path) {
  struct stat facts;
  return stat(path.c_str(), &facts) == 0 && S_ISREG(facts.st_mode);
}

// "" where the name is refused or the root is not known yet.
std::string below(const std::string& root, std::string_view name) {
  if (name.starts_with('/')) return std::string(name);
  if (staysInside(name)) return root.empty() ? "" : root + std::string(name);
  logInfo("refused the path %s", std::string(name).c_str());
  return "";
}

std::optional<std::string> readPath(const std::string& path) {
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
  struct stat facts;
  if (!file || fstat(fileno(file.get()), &facts) != 0 || !S_ISREG(facts.st_mode)) return std::nullopt;
  if (std::uint64_t(facts.st_size) > kLargestFile) {
    logInfo("%s is too large", path.c_str());
    return std::nullopt;
  }
  std::string bytes(facts.st_size, '\0');
  if (std::fread(bytes.data(), 1, bytes.size(), file.get()) != bytes.size()) return std::nullopt;
  return bytes;
}

// On the same volume as the path, or it could not be renamed to it.
std::string placeAside(const std::string& path) {
  static std::atomic<int> writes = 0;
  const std::string root = storageRoot(), number = strf("%d.%d", getpid(), writes++);
  if (root.empty() || !path.starts_with(root)) return path + "." + number;
  makeFolders(kUnfinished);
  return root + kUnfinished + number;
}

}  // namespace

void setStorageRoot(std::string folder) { setRoot(storage, std::move(folder)); }
void setPackageRoot(std::string folder) { setRoot(package, std::move(folder)); }

std::string storageRoot() {
  std::lock_guard lock(rootsLock);
  return storage;
}

std::string packageRoot() {
  std::lock_guard lock(rootsLock);
  return package;
}

bool staysInside(std::string_view path) {
  if (path.starts_with('/') || path.find('\0') != path.npos) return false;
  int depth = 0;
  for (size_t at = 0; at < path.size() && depth >= 0;) {
    std::string_view step = path.substr(at, path.find('/', at) - at);
    depth += step == ".." ? -1 : !step.empty() && step != ".";
    at += step.size() + 1;
  }
  return depth >= 0;
}

std::string fullPath(std::string_view name, Order order) {
  std::string roots[] = {storageRoot(), packageRoot()};
  if (order == Order::PackageFirst) std::swap(roots[0], roots[1]);
  for (auto& root : roots) {
    std::string path = below(root, name);
    if (isFile(path)) return path;
    if (!staysInside(name)) break;
  }
  return "";
}

bool exists(std::string_view name) { return !fullPath(name).empty(); }
bool inPackage(std::string_view name) { return staysInside(name) && isFile(below(packageRoot(), name)); }

std::optional<std::string> read(std::string_view name, Order order) { return readPath(fullPath(name, order)); }
std::optional<std::string> readFromPackage(std::string_view name) { return readPath(below(packageRoot(), name)); }

bool write(std::string_view name, std::string_view bytes, bool lasting) {
  std::string path = below(storageRoot(), name);
  if (path.empty()) return false;
  makeFolders(path.substr(0, path.rfind('/')));
  const std::string aside = placeAside(path);
  std::FILE* file = std::fopen(aside.c_str(), "wb");
  if (!file) return false;
  bool whole = bytes.empty() || std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size();
  if (whole && lasting) whole = std::fflush(file) == 0 && fsync(fileno(file)) == 0;
  if (std::fclose(file) == 0 && whole && std::rename(aside.c_str(), path.c_str()) == 0) return true;
  unlink(aside.c_str());
  return false;
}

bool remove(std::string_view name) { return unlink(below(storageRoot(), name).c_str()) == 0; }

void removeUnfinished() {
  std::error_code ignored;
  std::filesystem::remove_all(below(storageRoot(), kUnfinished), ignored);
}

bool makeFolders(std::string_view folder) {
  std::string path = below(storageRoot(), folder);
  if (path.empty()) return false;
  path += '/';
  for (size_t end = 0; (end = path.find('/', end + 1)) != path.npos;) mkdir(path.substr(0, end).c_str(), 0755);
  return access(path.c_str(), F_OK) == 0;
}

bool preference(std::string_view key, bool otherwise) {
  auto stored = read(kPreferences + std::string(key));
  return stored ? *stored == "true" : otherwise;
}

void setPreference(std::string_view key, bool value) {
  write(kPreferences + std::string(key), value ? "true" : "false");
}

void setStandIns(bool on) { standInsOn = on; }
bool standIns() { return standInsOn; }

}  // namespace files
