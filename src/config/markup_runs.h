#pragma once

#include "config/xml_parser.h"

namespace config {

// The runs of a text in chat markup. What is no markup, such as a player's "a < b", is one run as it was written.
std::vector<ChatCont> runsOrRawText(std::string_view text);

}  // namespace config
