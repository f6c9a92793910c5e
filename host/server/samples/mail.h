#pragma once

#include "host/server/sample.h"

// From the system; the game marks that there is new mail. `reward` as in R"({"2": 100, "6": [[1011, 2]]})": 100 gold
// and two things of kind 1011.
void sendLetter(Reply& reply, const std::string& title, const std::string& text, const std::string& reward = "");
