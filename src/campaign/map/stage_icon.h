#pragma once

#include "campaign/attack/army.h"
#include "engine/menu.h"

namespace campaign {

// A stage on the map: a camp to attack, or the entrance to another campaign. Tagged with its ident.
class StageIcon : public SpriteItem {
 public:
  StageIcon(XmlRecord stage, XmlRecord troop, int campaignId, int mapKind);

  bool hasLook() const { return normalImage() != nullptr; }
  bool isEntrance() const;
  void showStatus();

  const XmlRecord stage, troop;

 private:
  void setLooks(const std::string& normal, const std::string& pressed);
  void showFirstLook();
  void showShip(int hull);
  void showFoe(const char* suffix);
  void showBeatenCamp();
  void setMarker(const char* frame);
  void setAura(int tag, const char* prefix, bool shown);
  bool hasCamps() const;
  Vec place() const;

  int campaignId_, mapKind_;
};

}  // namespace campaign
