/*
 * Formats printf-style lines and sends them one at a time to the sink, or without one to Android's
 * log or stderr. The public functions differ in their level, and all meet in write, whose lock
 * also guards replacing the sink.
 */
#include "platform/log.h"

#include <cstdarg>

#ifdef __ANDROID__
#include <android/log.h>
#endif

namespace {

std::atomic<bool> debugOn = false;

struct Output {
  std::mutex lock;
  logs::Sink sink;
};

// Never destroyed: statics and detached workers log before and after main.
Output& output() {
  static auto& output = *new Output;
  return output;
}

std::string formatted(const char* format, va_list arguments) {
  va_list again;
  // Measuring uses up an argument list, so it works on a copy and leaves the original for the
  // second pass.
  va_copy(again, arguments);
  std::string text(std::max(0, std::vsnprintf(nullptr, 0, format, again)), '\0');
  va_end(again);
  std::vsnprintf(text.data(), text.size() + 1, format, arguments);
  return text;
}

void write(logs::Level level, const std::string& line) {
  std::lock_guard lock(output().lock);
  // The sink runs with the lock held, so it must neither log nor call setSink: the mutex is not
  // recursive.
  if (output().sink) return output().sink(level, line);
  const char* tag = level == logs::Level::Debug ? "System.out" : "engine";
#ifdef __ANDROID__
  __android_log_write(level == logs::Level::Error ? ANDROID_LOG_ERROR : ANDROID_LOG_INFO, tag, line.c_str());
#else
  std::fprintf(stderr, "%s: %s%s\n", tag, level == logs::Level::Error ? "error: " : "", line.c_str());
#endif
}

}  // namespace

// A macro, since va_start must stand in the variadic function itself; it expects a parameter
// called format.
#define FORMAT_INTO(text)                          \
  va_list arguments;                               \
  va_start(arguments, format);                     \
  std::string text = formatted(format, arguments); \
  va_end(arguments)

std::string strf(const char* format, ...) {
  FORMAT_INTO(text);
  return text;
}

void logInfo(const char* format, ...) {
  FORMAT_INTO(line);
  write(logs::Level::Info, line);
}

void logError(const char* format, ...) {
  FORMAT_INTO(line);
  write(logs::Level::Error, line);
}

void logDebug(const char* format, ...) {
  // Tested before formatting, so that silent debug lines cost almost nothing.
  if (!debugOn) return;
  FORMAT_INTO(line);
  write(logs::Level::Debug, line);
}

void logs::setDebug(bool on) { debugOn = on; }
bool logs::debugging() { return debugOn; }

void logs::setSink(Sink sink) {
  std::lock_guard lock(output().lock);
  output().sink = std::move(sink);
}
