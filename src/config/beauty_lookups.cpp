#include "config/beauty_lookups.h"

#include "config/xml_config.h"

XmlRecord BeautyLookups::getGirlProperty(const std::string& ident) {
  return config::table(XML_NAME::Women).children("Woman").find("ident", ident);
}
