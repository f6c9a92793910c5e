#include "ui/kit/with_files.h"

#include "engine/texture.h"
#include "platform/log.h"
#include "state/containers.h"
#include "ui/kit/navigation.h"
#include "ui/kit/notices.h"
#include "ui/resources/get_file.h"

namespace {

// "The files can't be kept. Make room on the phone and try again."
constexpr const char* kStorageFull = "资源无法保存，请清理手机存储空间后重试";

void expand(const std::string& pattern, std::vector<std::string>& paths) {
  size_t open = pattern.find('{'), close = pattern.find('}', open);
  int first = 0, last = 0, digits = 0;
  if (close != pattern.npos && std::sscanf(&pattern[open + 1], "%d%n..%d", &first, &digits, &last) == 2) {
    for (int number = first; number <= last; ++number) {
      expand(pattern.substr(0, open) + strf("%0*d", digits, number) + pattern.substr(close + 1), paths);
    }
  } else if (pattern.ends_with('*')) {
    for (const char* ending : {".plist", ".pvr.ccz"}) paths.push_back(pattern.substr(0, pattern.size() - 1) + ending);
  } else {
    paths.push_back(pattern);
  }
}

}  // namespace

std::vector<std::string> Files::paths() const {
  std::vector<std::string> all;
  for (const std::string& pattern : list) expand(pattern, all);
  return all;
}

void withFiles(const Files& files, CheckCallback then) {
  auto* check = CCResourceDownload::sharedResourceDownload(nullptr, files.compact);
  for (const std::string& path : files.paths()) check->addCheckFile(path);
  check->beginCheck(std::move(then), files.caption);
}

bool loaded(Node* self, bool ok, Fail fail, int noticeZ) {
  if (ok) return true;
  if (fail == Fail::Say || fail == Fail::RemoveSay) {
    notice(GetFile::s_isStorageFull ? Text(std::string(kStorageFull)) : Text("download.texttext1"), noticeZ);
  }
  if (fail == Fail::Remove || fail == Fail::RemoveSay) self->removeFromParent();
  if (fail == Fail::Leave) go(kCityScene);
  return false;
}

static int& holdersOf(const std::string& plist) {
  static auto& holders = *new std::map<std::string, int>;
  return holders[plist];
}

Sheets::~Sheets() {
  for (const std::string& plist : std::vector(plists_)) unload(plist);
}

void Sheets::load(std::string plist) {
  frames::loadSheet(plist);
  if (holds(plists_, plist)) return;
  ++holdersOf(plist);
  plists_.push_back(std::move(plist));
}

void Sheets::unload(const std::string& plist) {
  if (std::erase(plists_, plist) && --holdersOf(plist) == 0) frames::unloadSheet(plist);
}
