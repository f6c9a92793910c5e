#pragma once

#include "support/robot.h"

// Each other file of this folder is one fuzzer and defines these two. The sanitizers are the judges, and so is every
// error in the log.
namespace fuzzer {

// Sets the game up, once, and gives sound inputs to start from.
std::vector<std::string> prepare(Robot& r);
void play(Robot& r, std::string_view input);

}  // namespace fuzzer
