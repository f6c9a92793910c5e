#include "ui/widgets/object_dictionary.h"

CCObjectDictionary* CCObjectDictionary::getInstance() {
  static auto* dictionary = new CCObjectDictionary;  // never destroyed: screens use it while they die
  return dictionary;
}

void CCObjectDictionary::addObject(const std::string& name, Object* object) {
  if (!object) return;
  disown(object);
  registrations_.push_back({object, name});
  objects_[name] = object;
}

Object* CCObjectDictionary::getObject(const std::string& name) {
  dropNamesOfTheDead();
  auto found = objects_.find(name);
  return found == objects_.end() ? nullptr : found->second.get();
}

void CCObjectDictionary::removeObject(const std::string& name) { objects_.erase(name); }

void CCObjectDictionary::reset() {
  objects_.clear();
  registrations_.clear();
}

void CCObjectDictionary::disown(const Object* object) {
  dropNamesOfTheDead();
  std::erase_if(registrations_, [&](const Registration& each) { return each.object.get() == object; });
}

// Done before every look-up and addition, so nobody can tell it from a removal at the moment of death.
void CCObjectDictionary::dropNamesOfTheDead() {
  std::erase_if(registrations_, [&](const Registration& each) {
    if (!each.object) objects_.erase(each.m_strDictName);
    return !each.object;
  });
}
