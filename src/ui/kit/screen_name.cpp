#include "ui/kit/screen_name.h"

// Oldest first. Never destroyed: screens use it while they die.
static std::vector<ScreenName*>& allNames() {
  static auto& names = *new std::vector<ScreenName*>;
  return names;
}

static void registerAs(const std::string& name, Object* screen) {
  auto& dictionary = *CCObjectDictionary::getInstance();
  if (Object* holder = dictionary.getObject(name)) dictionary.disown(holder);
  dictionary.addObject(name, screen);
  dictionary.disown(screen);
}

ScreenName::ScreenName(std::string name, Object* self) : name_(std::move(name)), self_(self) {
  allNames().push_back(this);
  registerAs(name_, self);
}

ScreenName::~ScreenName() {
  std::erase(allNames(), this);
  auto& dictionary = *CCObjectDictionary::getInstance();
  Object* holder = dictionary.getObject(name_);
  if (holder && holder != self_) return;
  dictionary.removeObject(name_);
  for (ScreenName* other : allNames()) {
    if (other->name_ == name_ && other->self_) registerAs(name_, other->self_);
  }
}
