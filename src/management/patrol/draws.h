#pragma once

#include "protocol/patrol.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"

namespace management {

// One of the three things that are drawn for a patrol.
struct PatrolDraw {
  const char* setting;  // its key in the automatic patrol's stored settings
  u32 Protocol::Packet_S2C_PatrolInfo::*ident;
  XmlRecord (*lookUp)(int);
  std::vector<std::string> (*allNames)();
  const char* frames;
  float rollX;

  XmlRecord drawn() const { return lookUp(int(GlobelValue::patrolInfo.*ident)); }
};

inline constexpr int kDrawCount = 3;
inline constexpr PatrolDraw kDraws[kDrawCount] = {
    {"area", &Protocol::Packet_S2C_PatrolInfo::areaId, CCDataTools::getPatrolAreaInfo, CCDataTools::getPatrolAllArea,
     "XC01_%02d.png", 108},
    {"location", &Protocol::Packet_S2C_PatrolInfo::locationId, CCDataTools::getPatrolLocationInfo,
     CCDataTools::getPatrolAllLocation, "XC02_%02d.png", 290},
    {"person", &Protocol::Packet_S2C_PatrolInfo::personId, CCDataTools::getPatrolPersonInfo,
     CCDataTools::getPatrolAllPerson, "XC03_%02d.png", 470},
};

inline std::string anyTarget() { return gameText("dialog.patrol.autopatrol.text2"); }

// Whom the settings of the automatic patrol are handed to.
class OnPatrolAutoConfirm {
 public:
  virtual void onPatrolAutoConfirm(std::vector<std::string> names, int count) = 0;

 protected:
  ~OnPatrolAutoConfirm() = default;
};

}  // namespace management
