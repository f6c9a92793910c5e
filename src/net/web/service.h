#pragma once

// What the files that describe the requests of CCGameHttp share.

#include "net/web/game_http.h"
#include "net/web/transfer.h"
#include "platform/json_values.h"

namespace web {

inline constexpr int kHttpOk = 200;
/// Success in the "result" of an answer.
inline constexpr int kResultOk = 1000;
/// Signature parameters that sign only the verb, the path and the time.
inline constexpr char kNoParams[] = "null";

struct Answer : Reply {
  Json::Value json;

  /// The service says in its headers that it did what was asked.
  bool confirmed() const { return header("ErrorCode") == "1000"; }
  /// A verdict counts only when it is written as a number.
  int verdict(const char* key, int otherwise = 0) const {
    const Json::Value& value = jsonMember(json, key);
    return value.isInt() ? value.asInt() : otherwise;
  }
  /// The service says in its "result" that it did what was asked.
  bool succeeded() const { return verdict("result") == kResultOk; }
  /// `WebResults::kNoStatus` unless the answer is an object with a number under "status".
  int serviceStatus() const { return verdict("status", WebResults::kNoStatus); }
};

/// One request, from start to end.
struct Service {
  /// Runs once the client is ours: presets the results for a failure and gives the transfer, if one is needed.
  std::function<std::optional<Transfer>()> ask;
  /// Reads an answer of status 200.
  std::function<void(const Answer&)> read;
  /// Runs last, whatever happened; the client is free again by then.
  std::function<void()> end;
};

// Ways to end.
inline auto raises(bool& flag) {
  return [&flag] { flag = true; };
}
inline auto falseIfEmpty(std::string& endText) {
  return [&endText] {
    if (endText.empty()) endText = "false";
  };
}

/// Versions of the game, such as "1.8.10".
bool isNewer(const std::string& version, const std::string& than);

/// The result code for a status of the service.
int codeFor(int status, std::initializer_list<std::pair<int, int>> codes, int otherwise);

/// One value for a pattern.
struct Part {
  Part(std::string text) : text(std::move(text)) {}
  Part(const char* text) : text(text) {}
  Part(i64 number) : text(std::to_string(number)) {}
  Part(int number) : text(std::to_string(number)) {}
  /// For a value that is a finished piece of a query already.
  static Part unescaped(std::string text) {
    Part part(std::move(text));
    part.escape = false;
    return part;
  }

  std::string text;
  bool escape = true;
};

/// Fills the marks (%s, %d, %ld) of a path with its query, escaping each value as its place demands.
std::string address(std::string_view pattern, std::initializer_list<Part> values);
/// The same for a form or a bare query.
std::string form(std::string_view pattern, std::initializer_list<Part> values);
/// The MD5 signature over the values, joined as they are.
std::string md5(std::initializer_list<Part> values);

// The pieces of a transfer.
Transfer bareTransfer(Verb verb, std::string url, std::string body = {});
void addLogin(Transfer& transfer, const std::string& user, const std::string& password);
/// The device's name and system, and the pending one-off line.
void addDevice(Transfer& transfer);
void addGameCode(Transfer& transfer);
/// Gives the time that it wrote.
std::string addTimestamp(Transfer& transfer);
void addAppSignature(Transfer& transfer, const std::string& signedText);
void addSignature(Transfer& transfer, const std::string& path, const std::string& signParams);
/// A transfer with all of the usual header lines. The signature covers `path`, not `host`.
Transfer signedTransfer(Verb verb, const std::string& host, const std::string& path, const std::string& body,
                        const std::string& signParams, const std::string& user = {}, const std::string& password = {});

/// Some services escape their links twice.
std::string withoutBackslashes(std::string link);
/// The named members of an object, as texts.
GameUserData::Record recordOf(const Json::Value& object, std::initializer_list<const char*> keys);
/// The texts of an array and, if wanted, its integers; other elements are left out.
std::vector<std::string> fieldsOf(const Json::Value& array, bool withIntegers = true);
/// A reader for answers that tell the game nothing.
void logBody(const Answer& answer);

/// The name by which the update and statistics services know a channel.
std::string agentOf(const std::string& channel);
/// 1 for a player who logged in through another platform.
int oauthFlag();

}  // namespace web

/// The one request that may run, and those that wait for it.
struct CCGameHttp::Slot {
  bool transferring = false;
  Reader read;
  std::function<void()> end;
  std::deque<web::Service> waiting;
  web::Answer lastAnswer;
};
