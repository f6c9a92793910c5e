/*
 * Keeps settings in one map under "section.name", guarded by one lock. Loading cuts the text into
 * lines and passes each pair to set, which takes the lock itself; readers get copies, so later
 * changes cannot disturb them.
 */
#include "platform/settings.h"

#include "platform/log.h"

namespace settings {
namespace {

// Never destroyed: detached workers may still ask when the process ends.
auto& lock = *new std::mutex;
auto& values = *new std::map<std::string, std::string, std::less<>>;

std::string_view trimmed(std::string_view text) {
  size_t first = text.find_first_not_of(" \t\r");
  return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

}  // namespace

void load(std::string_view fileText) {
  std::string section;
  while (!fileText.empty()) {
    size_t end = std::min(fileText.find('\n'), fileText.size());
    std::string_view line = trimmed(fileText.substr(0, end));
    // The last line may lack a line break, and the limit then stops at the end of the text.
    fileText.remove_prefix(std::min(end + 1, fileText.size()));
    if (line.starts_with('#')) continue;
    if (line.starts_with('[') && line.ends_with(']')) {
      // Below "[net]", the line "host = a=b" sets "net.host" to "a=b", since only the first equals
      // sign divides.
      section = std::string(line.substr(1, line.size() - 2)) + ".";
    } else if (size_t equals = line.find('='); equals != line.npos) {
      set(section + std::string(trimmed(line.substr(0, equals))), trimmed(line.substr(equals + 1)));
    }
  }
}

void loadDefaults(std::string_view fileText) {
  std::unique_lock guard(lock);
  const auto before = values;
  // load calls set, which locks again, so the guard must be released first.
  guard.unlock();
  load(fileText);
  for (const auto& [name, value] : before) set(name, value);
}

void set(std::string_view name, std::string_view value) {
  std::lock_guard guard(lock);
  values[std::string(name)] = value;
}

std::string text(std::string_view name) {
  std::lock_guard guard(lock);
  if (auto found = values.find(name); found != values.end()) return found->second;
  logError("no setting %s", std::string(name).c_str());
  return "";
}

double number(std::string_view name) { return std::strtod(text(name).c_str(), nullptr); }

}  // namespace settings
