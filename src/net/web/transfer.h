#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

/// Plain HTTP transfers. They block, so they belong on a worker thread; any number may run side by side.
namespace web {

/// The name by which every service knows this game.
inline constexpr char kGameCode[] = "zad";

enum class Verb { get, post, put };

/// "GET", "POST" or "PUT".
const char* nameOf(Verb verb);

struct Transfer {
  /// Only http and https. Spaces and control characters are percent-encoded, all else goes out as it is.
  std::string url;
  Verb verb = Verb::get;
  /// What a POST or PUT sends.
  std::string body;
  /// Complete header lines, such as "signature:abc". Line breaks in them are dropped.
  std::vector<std::string> headers;
  bool followRedirects = false;
  /// For the whole transfer; 0 for no limit.
  double timeoutSeconds = 15;
  /// 0 leaves it to the system.
  double connectTimeoutSeconds = 0;
  /// Gives up when nothing arrives for this long; 0 for never.
  int stallSeconds = 60;
  /// A longer answer ends the transfer as `tooLarge`.
  std::uint64_t maxBytes = 16 << 20;
  /// Writes the course of the transfer to the engine log, without secrets and data.
  bool verbose = false;
  /// Called on the transferring thread with the bytes received and expected (0 while unknown) in this transfer, not
  /// counting a resumed part. Returning false ends the transfer as `cancelled`.
  std::function<bool(std::int64_t received, std::int64_t expected)> progress;
};

enum class Outcome {
  complete,      ///< the whole answer arrived, whatever its status
  noAnswer,      ///< no connection, or no status line in time
  cut,           ///< the answer began, then broke off or timed out
  tooLarge,      ///< more than `maxBytes`
  cancelled,     ///< by `progress`
  rangeRefused,  ///< download: the server would not continue the file, which may be complete already
  cannotWrite,   ///< download: the file could not be opened or the storage is full
};

struct Reply {
  Outcome outcome = Outcome::noAnswer;
  /// libcurl's own result, for log lines.
  int curlCode = 0;
  /// The HTTP status; 0 when no answer came.
  int status = 0;
  std::string body;
  /// The raw header block, of every answer when redirects were followed.
  std::string headerData;
  /// The lines of the form "name: value"; names keep their case and the last line of a name counts.
  std::map<std::string, std::string> headers;

  /// The whole answer arrived and its status is below 300.
  bool ok() const { return outcome == Outcome::complete && status >= 200 && status < 300; }
  /// Empty when the answer has no such header.
  std::string header(const std::string& name) const;
};

/// Carries the transfer out and keeps the answer in memory.
Reply perform(const Transfer& transfer);

/// Appends the answer to the file at `path`, asking only for what the file still lacks. Error pages and redirects are
/// not written. Set `maxBytes` and `timeoutSeconds` to suit the file.
Reply download(const Transfer& transfer, const std::string& path);

/// What a player typed, made safe as a value of a query or form: "&", "#", "%", "+" and control characters are
/// percent-encoded. Spaces and Chinese stay, as the services expect.
std::string escapeValue(std::string_view typed);
/// The same for one piece of a path, where "/" and "?" are encoded too.
std::string escapePathPiece(std::string_view typed);

}  // namespace web
