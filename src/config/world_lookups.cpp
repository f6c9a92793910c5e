#include "config/world_lookups.h"

#include "config/xml_config.h"

XmlRecords WorldLookups::getWorldItems() { return config::table(XML_NAME::WorldMap).children("Object"); }

XmlRecord WorldLookups::getWorldMapPlotById(int plot, bool checkFile) {
  const auto check = checkFile ? config::FileCheck::Set : config::FileCheck::Clear;
  return config::table(XML_NAME::Plot150, check).children("Plot").byIdent(plot);
}

XmlRecord WorldLookups::getScourgeEventInfoById(int event) {
  return config::table(XML_NAME::ScourgeEvent).children("Event").byIdent(event);
}
