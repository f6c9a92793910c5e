#include "ui/kit/catalogue.h"

#include "platform/log.h"
#include "ui/dialog/tabs.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/door_names.h"
#include "ui/kit/navigation.h"

namespace {

std::map<std::string_view, Door>& rows() {
  static std::map<std::string_view, Door> rows;
  return rows;
}

std::set<std::string>& missingNames() {
  static std::set<std::string> names;
  return names;
}

std::map<std::string_view, Weak<Node>>& lastMade() {
  static std::map<std::string_view, Weak<Node>> windows;
  return windows;
}

Door enrol(Door door) {
  if (!rows().emplace(door.name, door).second) logError("Two windows are named %s", door.name);
  return door;
}

Node* show(Node* window, int z) {
  if (!window || window->parent()) return window;
  if (!runningScene()) return nullptr;
  runningScene()->addChild(window, z);
  return window;
}

}  // namespace

Open Door::exampleOpening() const {
  Open open;
  if (example.json) open.p = parseJson(example.json);
  if (example.fill) example.fill(open);
  return open;
}

Door door(const char* name, Door::Maker maker, Example example, const char* file) {
  return enrol({name, maker, example, file, false});
}

Door sceneDoor(const char* name, Door::Maker maker, Example example, const char* file) {
  return enrol({name, maker, example, file, true});
}

Node* makeWindow(std::string_view name, const Open& open) {
  const Door* found = catalogue::find(name);
  if (!found) {
    logInfo("No window is named %s", missingNames().emplace(name).first->c_str());
    return nullptr;
  }
  Node* window = found->maker(open);
  if (window) lastMade()[found->name] = window;
  if (window && open.tag != 0) window->setTag(open.tag);
  if (window && found->scene) nameScene(window, name);
  return window;
}

Node* openWindow(std::string_view name, const Open& open) {
  Node* window = makeWindow(name, open);
  if (!window || !(catalogue::find(name)->scene || dynamic_cast<Scene*>(window))) return show(window, open.z);
  go(window, {.fade = 0});
  return window;
}

Node* openTab(int menuId, const Open& open) {
  const char* name = windowOfMenuId(menuId);
  Node* window = name ? makeWindow(name, open) : nullptr;
  if (auto* tabbed = dynamic_cast<CCDialogBase1*>(window)) {
    std::vector<std::string> ids;
    for (int id : open.row.empty() ? tabRowOf(menuId) : open.row) ids.push_back(std::to_string(id));
    tabbed->setDialogTopTag(ids, std::to_string(menuId));
  }
  return show(window, open.z);
}

namespace catalogue {

const Door* find(std::string_view name) {
  auto found = rows().find(name);
  return found == rows().end() ? nullptr : &found->second;
}

bool isOpen(std::string_view name) {
  auto found = lastMade().find(name);
  return found != lastMade().end() && found->second && found->second->parent();
}

std::vector<const Door*> doors() {
  std::vector<const Door*> all;
  for (const auto& [name, door] : rows()) all.push_back(&door);
  return all;
}

void remove(std::string_view name) { rows().erase(name); }

const std::set<std::string>& missing() { return missingNames(); }

}  // namespace catalogue
