#pragma once

#include "config/xml_data.h"

struct ChatCont;

// What the chat needs of the tables.
struct ChatLookups {
  static XmlRecord getEmojiCfg(int ident);
};

namespace config {

// The runs of a text in chat markup, as far as it is well formed.
std::vector<ChatCont> markupRuns(std::string_view markup);

}  // namespace config
