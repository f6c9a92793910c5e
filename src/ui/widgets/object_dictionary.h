#pragma once

#include "engine/object.h"

// Live objects by name. It keeps none alive. When a registered object dies, the entry of its *name* goes, even if a
// newer object holds that name by then; ScreenName (ui/kit/screen_name.h) avoids that. Main thread only.
class CCObjectDictionary {
 public:
  static CCObjectDictionary* getInstance();

  void addObject(const std::string& name, Object* object);
  Object* getObject(const std::string& name);
  void removeObject(const std::string& name);
  void reset();
  // From now on the object's death takes no other object's entry along.
  void disown(const Object* object);

 private:
  struct Registration {
    Weak<Object> object;
    std::string m_strDictName;  // the last name it was given
  };

  void dropNamesOfTheDead();

  std::map<std::string, Weak<Object>> objects_;
  std::vector<Registration> registrations_;
};
