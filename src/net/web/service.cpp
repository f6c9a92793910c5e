#include "net/web/service.h"

#include "config/texts.h"
#include "net/web/signing.h"
#include "platform/cipher.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "state/globel_value.h"

namespace web {
namespace {

constexpr size_t kLargestAnswer = 4 << 20;

std::string fill(std::string_view pattern, std::initializer_list<Part> values, bool inQuery) {
  std::string filled;
  for (const Part& value : values) {
    const size_t mark = pattern.find('%');
    const std::string_view before = pattern.substr(0, mark);
    inQuery = inQuery || before.find('?') != std::string_view::npos;
    filled += before;
    filled += !value.escape ? value.text : inQuery ? escapeValue(value.text) : escapePathPiece(value.text);
    pattern.remove_prefix(pattern.find_first_of("sd", mark) + 1);
  }
  return filled.append(pattern);
}

}  // namespace

std::string Setting::operator()() const { return settings::text(name); }

int codeFor(int status, std::initializer_list<std::pair<int, int>> codes, int otherwise) {
  for (const auto& [known, code] : codes)
    if (known == status) return code;
  return otherwise;
}

std::string address(std::string_view pattern, std::initializer_list<Part> values) {
  return fill(pattern, values, false);
}

std::string form(std::string_view pattern, std::initializer_list<Part> values) { return fill(pattern, values, true); }

std::string md5(std::initializer_list<Part> values) {
  std::string joined;
  for (const Part& value : values) joined += value.text;
  return Cipher::getMD5String(joined);
}

Transfer bareTransfer(Verb verb, std::string url, std::string body) {
  return {.url = std::move(url),
          .verb = verb,
          .body = std::move(body),
          .headers = {kFormTypeLine},
          .followRedirects = verb == Verb::post,
          .timeoutSeconds = settings::number("web.timeoutSeconds"),
          .maxBytes = kLargestAnswer,
          .verbose = verb == Verb::post && logs::debugging()};
}

void addLogin(Transfer& transfer, const std::string& user, const std::string& password) {
  if (!user.empty() && !password.empty()) transfer.headers.push_back(CCGameHttp::getAuthBasic(user, password));
}

void addDevice(Transfer& transfer) {
  transfer.headers.push_back("devicename:" + GlobelValue::current_android_deviceName);
  transfer.headers.push_back("sysversion:" + GlobelValue::current_android_version);
  if (!CCGameHttp::s_http_tempinfo.empty()) transfer.headers.push_back(std::exchange(CCGameHttp::s_http_tempinfo, {}));
}

void addGameCode(Transfer& transfer) {
  for (const std::string& line : TextTools::mySplit(CCGameHttp::s_http_gameCode, ',')) transfer.headers.push_back(line);
}

std::string addTimestamp(Transfer& transfer) {
  const std::string time = std::to_string(clocks::phoneTime());
  transfer.headers.push_back("timestamp:" + time);
  return time;
}

void addAppSignature(Transfer& transfer, const std::string& signedText) {
  transfer.headers.push_back("signature:" +
                             game_http_getHmacSha1(CCGameHttp::s_http_appkey(), nameOf(transfer.verb) + signedText));
}

void addSignature(Transfer& transfer, const std::string& path, const std::string& signParams) {
  if (signParams.empty())
    transfer.headers.push_back(fixedSignatureLine(transfer.verb, path));
  else
    addAppSignature(transfer, path + (signParams == kNoParams ? "" : signParams) + addTimestamp(transfer));
}

Transfer signedTransfer(Verb verb, const std::string& host, const std::string& path, const std::string& body,
                        const std::string& signParams, const std::string& user, const std::string& password) {
  Transfer transfer = bareTransfer(verb, host + path, body);
  addLogin(transfer, user, password);
  addDevice(transfer);
  addGameCode(transfer);
  addSignature(transfer, path, signParams);
  return transfer;
}

std::string withoutBackslashes(std::string link) {
  std::erase(link, '\\');
  return link;
}

GameUserData::Record recordOf(const Json::Value& object, std::initializer_list<const char*> keys) {
  GameUserData::Record record;
  for (const char* key : keys) record[key] = jsonText(object, key);
  return record;
}

std::vector<std::string> fieldsOf(const Json::Value& array, bool withIntegers) {
  std::vector<std::string> fields;
  for (const Json::Value& item : listIn(array))
    if (item.isString() || (withIntegers && isJsonInteger(item))) fields.push_back(textIn(item));
  return fields;
}

void logBody(const Answer& answer) { logDebug("%s", answer.body.c_str()); }

std::string agentOf(const std::string& channel) {
  return channel == "xiaomi" ? "zadxm" : channel == "360tg" ? "zad360" : channel;
}

int oauthFlag() { return GameUserData::s_loginType != GameUserData::kMakerLogin; }

}  // namespace web
