#pragma once

#include "config/xml_data.h"

// The map of the world.
struct WorldLookups {
  static XmlRecords getWorldItems();  // its areas

  // The world city war.
  static XmlRecord getWorldMapPlotById(int plot, bool checkFile);
  static XmlRecord getScourgeEventInfoById(int event);
};
