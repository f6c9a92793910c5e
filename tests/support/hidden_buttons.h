#pragma once

#include "support/robot.h"

// Whoever is seen gets the tap. Each of these presses buttons, and tells in lines what went wrong.

// Those that a window's pictures hide, and that feel the finger all the same. Names in `known` are left out.
std::string hiddenButtonsThatFeel(Robot& r, const std::set<std::string>& known = {});
// The names of the hidden buttons whose menus are asked before the windows over them: a few are to stay in reach.
std::set<std::string> hiddenButtonsAskedFirst();
// Whether the window on top has buttons in sight, and all of them are dead.
std::string deadButtonsOnTop(Robot& r);
