#pragma once

#include <map>
#include <string>

#include "config/xml_data.h"

// One map of a campaign: its points (the stages among them) and the troops that wait there.
struct GameCampaginMapInfo {
  GameCampaginMapInfo() = default;
  explicit GameCampaginMapInfo(XmlRecord root);

  // The stages that can be passed before the map's way out; may be negative.
  int getPassCounts() const;
  // All points, or only those that are not scenery.
  int getNpcCounts(bool all) const;

  XmlRecord object(int ident) const;  // none for an unknown ident
  XmlRecord troop(int ident) const;

  std::string background;
  XmlRecords objects;
  XmlRecords troops;
  std::map<int, XmlRecord> objectsByIdent;
  std::map<int, XmlRecord> troopsByIdent;
};
