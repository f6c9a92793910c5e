#pragma once

#define PRINTF_LIKE(format_at) __attribute__((format(printf, format_at, format_at + 1)))

// printf into a string of whatever length it takes.
std::string strf(const char* format, ...) PRINTF_LIKE(1);

// Any thread may log.
void logInfo(const char* format, ...) PRINTF_LIKE(1);   // always written: bad input, a missing file
void logError(const char* format, ...) PRINTF_LIKE(1);  // a mistake of our own; fails a test that doesn't expect it
void logDebug(const char* format, ...) PRINTF_LIKE(1);  // the game's log "System.out"; only while debugging is on

namespace logs {

enum class Level { Debug, Info, Error };
using Sink = std::function<void(Level, const std::string& line)>;

void setDebug(bool on);
bool debugging();
// Sends lines elsewhere than to the system's log; an empty sink restores that. Calls never overlap.
void setSink(Sink sink);

}  // namespace logs
