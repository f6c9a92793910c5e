#pragma once

// Why a player doesn't get in, in a line for whoever runs the servers or wrote the settings. It goes to the log. Any
// thread may tell it.
void tellLoginTrouble(const std::string& line);

// Set by a host that has a better place for such lines; it gets them too.
inline void (*onLoginTrouble)(const std::string& line) = nullptr;
