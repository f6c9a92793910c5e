#pragma once

#include "config/xml_data.h"
#include "engine/layer.h"

namespace chat {

XmlRecord medalRecord(int medalId);  // of an ordinary or a senior one

// A medal that another player has shown. Any tap closes it.
class CCShowMadalInfo : public Layer {
 public:
  CCShowMadalInfo(int medalId, int level);

  static float getEffectValByLvlAndId(XmlRecord record, int level);
  void menuCallback(Object* = nullptr) { removeFromParent(); }

  bool onTouchBegan(const Touch&) override { return true; }
  void onTouchEnded(const Touch&) override { menuCallback(); }
};

}  // namespace chat
