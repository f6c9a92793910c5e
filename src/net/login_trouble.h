#pragma once

// Why a player doesn't get in, in a line for whoever runs the servers or wrote the settings. It goes to the log, once
// however often he tries. Any thread may tell it.
void tellLoginTrouble(const std::string& line);
// He got in: the same line would be news again.
void loginWorks();

// Set by a host that has a better place for such lines; it gets them too.
inline void (*onLoginTrouble)(const std::string& line) = nullptr;
