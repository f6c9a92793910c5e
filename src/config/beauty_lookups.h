#pragma once

#include "config/xml_data.h"

// What the tables say about beauties and wives.
struct BeautyLookups {
  static XmlRecord getGirlProperty(const std::string& ident);
};
