#pragma once
#include "citywar/war_map/war_pieces.h"

namespace citywar {

void openMessageInput(const Text& title, const std::string& text, Callback<std::string> entered);

}  // namespace citywar
