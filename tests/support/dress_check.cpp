#include "support/dress_check.h"

#include "engine/label.h"
#include "host/player/sight.h"
#include "host/stand_ins/stand_ins.h"
#include "net/command_table.h"
#include "ui/kit/catalogue.h"

namespace {

std::string baseOf(const std::string& picture) { return picture.substr(picture.rfind('/') + 1); }

std::set<std::string> keysWithoutText(const std::vector<std::string>& log) {
  constexpr std::string_view kBefore = "GameString Id:", kAfter = " is NULL";
  std::set<std::string> keys;
  for (const std::string& line : log) {
    if (!line.starts_with(kBefore) || !line.ends_with(kAfter)) continue;
    keys.insert(line.substr(kBefore.size(), line.size() - kBefore.size() - kAfter.size()));
  }
  return keys;
}

bool shows(const std::string& text, const std::string& key) {
  constexpr size_t kTooShortToTell = 3;
  return key.size() > kTooShortToTell ? text.find(key) != text.npos : text == key;
}

}  // namespace

void DressCheck::beforeOpening() {
  logs::setDebug(true);  // which tells of keys without a text
  takeRequests(false);
}

void DressCheck::opened(Node* window) {
  scene_ = r_.scene();
  doorsAtFirst_ = openDoors();
  takeRequests(true);
  if (window && window->onStage()) collect(scene_);
}

void DressCheck::look() {
  const std::set<std::string> doors = openDoors();
  const bool alone = scene_ && r_.scene() == scene_ &&
                     std::includes(doorsAtFirst_.begin(), doorsAtFirst_.end(), doors.begin(), doors.end());
  takeRequests(alone);
  if (alone) collect(scene_);
}

std::set<std::string> DressCheck::openDoors() const {
  std::set<std::string> names = catalogue::missing();
  for (const Door* door : catalogue::doors()) {
    if (catalogue::isOpen(door->name)) names.insert(door->name);
  }
  return names;
}

void DressCheck::collect(const Node* node) {
  if (!node->visible()) return;
  if (auto* label = dynamic_cast<const TextNode*>(node); label && !label->text().empty()) texts_.insert(label->text());
  if (const std::string picture = sight::pictureOf(node); !picture.empty()) pictures_.insert(baseOf(picture));
  for (const Node* child : node->children()) collect(child);
}

void DressCheck::takeRequests(bool areOwn) {
  if (!r_.loggedIn()) return;
  if (areOwn) requests_.insert(r_.unanswered().begin(), r_.unanswered().end());
  r_.unanswered().clear();
}

// src/generals/soul/x.cpp gives generals_soul.
std::string DressCheck::featureName() const {
  std::string folder = door_.file;
  folder.erase(folder.rfind('/'));
  if (const size_t root = folder.rfind("src/"); root != folder.npos) folder.erase(0, root + std::strlen("src/"));
  std::replace(folder.begin(), folder.end(), '/', '_');
  return folder;
}

void DressCheck::report() const {
  std::string keys, pictures, requests;
  for (const std::string& key : keysWithoutText(r_.log())) {
    if (std::any_of(texts_.begin(), texts_.end(), [&](auto& text) { return shows(text, key); })) keys += " " + key;
  }
  for (const std::string& picture : standIns::unsized()) {
    if (pictures_.contains(baseOf(picture))) pictures += " " + picture;
  }
  for (u32 id : requests_) requests += strf(" %u %s", id, CCCmdS_2_CProcess::nameOf(id));

  const std::string feature = featureName();
  if (!keys.empty()) ADD_FAILURE() << "shown as keys; add texts to sample/texts/" << feature << ".txt:" << keys;
  if (!pictures.empty()) {
    ADD_FAILURE() << "pictures without a size; add rows to sample/stand_ins/" << feature << ".txt:" << pictures;
  }
  if (!requests.empty()) {
    ADD_FAILURE() << "requests without an answer; add a SAMPLE (an empty one for silence) to host/server/samples/"
                  << feature << ".cpp:" << requests;
  }
}
