#pragma once

#include "config/xml_data.h"

// The map of the world.
struct WorldLookups {
  static XmlRecords getWorldItems();  // its areas
};
