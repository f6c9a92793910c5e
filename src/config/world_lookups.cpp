#include "config/world_lookups.h"

#include "config/xml_config.h"

XmlRecords WorldLookups::getWorldItems() { return config::table(XML_NAME::WorldMap).children("Object"); }
