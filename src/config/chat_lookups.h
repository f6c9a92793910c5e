#pragma once

#include "config/xml_data.h"

// What the chat needs of the tables.
struct ChatLookups {
  static XmlRecord getEmojiCfg(int ident);
};
