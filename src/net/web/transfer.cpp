#include "net/web/transfer.h"

#include <curl/curl.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <memory>
#include <regex>

#include "engine/files.h"
#include "platform/log.h"

namespace web {
namespace {

constexpr int kRangeNotSatisfiable = 416;
constexpr char kCertificates[] = "certificates.pem";
constexpr long kMaxRedirects = 10;
constexpr size_t kMaxHeaderBytes = 256 << 10;

std::string percentEncode(std::string_view text, std::string_view special) {
  std::string encoded;
  for (const char letter : text) {
    const auto byte = static_cast<unsigned char>(letter);
    if (byte < 0x20 || byte == 0x7f || special.find(letter) != std::string_view::npos)
      encoded += strf("%%%02X", byte);
    else
      encoded += letter;
  }
  return encoded;
}

std::map<std::string, std::string> parseHeaders(std::string_view block) {
  std::map<std::string, std::string> headers;
  while (!block.empty()) {
    const std::string_view line = block.substr(0, block.find("\r\n"));
    block.remove_prefix(std::min(block.size(), line.size() + 2));
    const size_t colon = line.find(": ");
    if (colon != std::string_view::npos && colon == line.rfind(": "))
      headers[std::string(line.substr(0, colon))] = line.substr(colon + 2);
  }
  return headers;
}

/// Hides credentials, the signatures that are made of them, and what identifies a person, in the transfer log.
std::string withoutSecrets(std::string_view text) {
  constexpr size_t kLongestLine = 2000;
  static const auto* const kSecret = new std::regex(
      "(authorization:|cookie:|signature:)[^\r\n]*|((?:password|pwd|token|sign|idcard|truename)=)[^&\r\n]*",
      std::regex::icase);
  return std::regex_replace(std::string(text.substr(0, kLongestLine)), *kSecret, "$1$2***");
}

/// Scheme, host and port.
std::string_view originOf(std::string_view url) {
  return url.substr(0, url.find_first_of("/?#\r\n", url.find("//") + 2));
}

int debug_callback(CURL*, curl_infotype kind, char* text, size_t length, void*) {
  constexpr const char* kFormats[] = {"CURLINFO_TEXT=%s",        "CURLINFO_HEADER_IN=%s", "CURLINFO_HEADER_OUT=%s",
                                      "CURLINFO_DATA_IN=%s",     "CURLINFO_DATA_OUT=%s",  "CURLINFO_SSL_DATA_IN=%s",
                                      "CURLINFO_SSL_DATA_OUT=%s"};
  if (static_cast<size_t>(kind) >= std::size(kFormats)) return 0;
  const std::string shown = kind <= CURLINFO_HEADER_OUT ? withoutSecrets({text, length}) : strf("%zu bytes", length);
  logInfo(kFormats[kind], shown.c_str());
  return 0;
}

/// One transfer on a handle of its own.
class Session {
 public:
  explicit Session(const Transfer& transfer) : m_transfer(transfer), m_unsent(transfer.body) {
    [[maybe_unused]] static const CURLcode initialised = curl_global_init(CURL_GLOBAL_ALL);
    m_handle = curl_easy_init();
  }
  Session(const Session&) = delete;
  ~Session() {
    curl_easy_cleanup(m_handle);
    curl_slist_free_all(m_headers);
  }

  /// Sends the body to `file`, which already holds `size` bytes of it.
  void appendTo(std::FILE* file, std::uintmax_t size) {
    m_file = file;
    set(CURLOPT_RESUME_FROM_LARGE, static_cast<curl_off_t>(size));
  }

  Reply run() {
    if (!m_handle) return {.curlCode = CURLE_FAILED_INIT};
    setRequest();
    setTrust();
    setLimits();
    setCallbacks();
    const CURLcode code = curl_easy_perform(m_handle);
    m_reply.curlCode = code;
    m_reply.status = status();
    m_reply.outcome = outcomeOf(code);
    m_reply.headers = parseHeaders(m_reply.headerData);
    return std::move(m_reply);
  }

 private:
  void set(CURLoption option, auto value) { curl_easy_setopt(m_handle, option, value); }

  int status() const {
    long status = 0;
    curl_easy_getinfo(m_handle, CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
  }

  void setRequest() {
    set(CURLOPT_URL, percentEncode(m_transfer.url, " ").c_str());
    // A name such as ".." must not move the request to another path.
    set(CURLOPT_PATH_AS_IS, 1L);
    for (std::string line : m_transfer.headers) {
      std::erase_if(line, [](char letter) { return letter == '\r' || letter == '\n'; });
      if (curl_slist* longer = curl_slist_append(m_headers, line.c_str())) m_headers = longer;
    }
    set(CURLOPT_HTTPHEADER, m_headers);
    const auto size = static_cast<curl_off_t>(m_transfer.body.size());
    if (m_transfer.verb == Verb::post) {
      set(CURLOPT_POSTFIELDSIZE_LARGE, size);
      set(CURLOPT_POSTFIELDS, m_transfer.body.c_str());
    } else if (m_transfer.verb == Verb::put) {
      set(CURLOPT_UPLOAD, 1L);
      set(CURLOPT_INFILESIZE_LARGE, size);
    }
  }

  /// OpenSSL can't read Android's own list, so the package brings one. Where there is none, the system's counts.
  void setTrust() {
    if (files::inPackage(kCertificates)) set(CURLOPT_CAINFO, (files::packageRoot() + kCertificates).c_str());
  }

  void setLimits() {
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_NOPROXY, "127.0.0.1,localhost");
    set(CURLOPT_FOLLOWLOCATION, long{m_transfer.followRedirects});
    set(CURLOPT_MAXREDIRS, kMaxRedirects);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_TIMEOUT_MS, static_cast<long>(m_transfer.timeoutSeconds * 1000));
    set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(m_transfer.connectTimeoutSeconds * 1000));
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, long{m_transfer.stallSeconds});
  }

  void setCallbacks() {
    for (const CURLoption user : {CURLOPT_WRITEDATA, CURLOPT_HEADERDATA, CURLOPT_READDATA, CURLOPT_XFERINFODATA})
      set(user, this);
    set(CURLOPT_WRITEFUNCTION, &write_data);
    set(CURLOPT_HEADERFUNCTION, &header_callback);
    set(CURLOPT_READFUNCTION, &readfunc);
    set(CURLOPT_XFERINFOFUNCTION, &progress);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_DEBUGFUNCTION, &debug_callback);
    set(CURLOPT_VERBOSE, long{m_transfer.verbose});
  }

  Outcome outcomeOf(CURLcode code) const {
    if (m_refusal) return *m_refusal;
    if (m_file && m_reply.status == kRangeNotSatisfiable) return Outcome::rangeRefused;
    // An error page has no range either, and says nothing about the file.
    if (code == CURLE_RANGE_ERROR) return m_reply.status < 300 ? Outcome::rangeRefused : Outcome::complete;
    if (code == CURLE_OK) return Outcome::complete;
    if (code == CURLE_ABORTED_BY_CALLBACK) return Outcome::cancelled;
    return m_reply.status == 0 ? Outcome::noAnswer : Outcome::cut;
  }

  size_t refuse(Outcome why) {
    m_refusal = why;
    return 0;
  }

  static size_t write_data(char* data, size_t size, size_t count, Session* self) {
    const size_t length = size * count;
    self->m_received += length;
    if (self->m_received > self->m_transfer.maxBytes) return self->refuse(Outcome::tooLarge);
    if (self->m_file) {
      const bool failed = self->status() < 300 && std::fwrite(data, 1, length, self->m_file) != length;
      return failed ? self->refuse(Outcome::cannotWrite) : length;
    }
    try {
      self->m_reply.body.append(data, length);
    } catch (const std::bad_alloc&) {
      logDebug("error=%s,errorno=%d", std::strerror(ENOMEM), ENOMEM);
      return self->refuse(Outcome::tooLarge);
    }
    return length;
  }

  static size_t header_callback(char* data, size_t size, size_t count, Session* self) {
    const std::string_view line(data, size * count);
    if (self->m_reply.headerData.size() > kMaxHeaderBytes) return self->refuse(Outcome::tooLarge);
    self->m_reply.headerData += line;
    if (self->givesBodyAway(line)) return self->refuse(Outcome::complete);
    return line.size();
  }

  /// After a 307 or 308 the body would be sent again, with the passwords and card numbers in it. Unless it stays on its
  /// host, and on https, the redirect itself is the answer.
  bool givesBodyAway(std::string_view header) const {
    constexpr std::string_view kLocation = "location:";
    if (!m_transfer.followRedirects || m_transfer.body.empty() || (status() != 307 && status() != 308)) return false;
    if (header.size() < kLocation.size() || !curl_strnequal(header.data(), kLocation.data(), kLocation.size()))
      return false;
    header.remove_prefix(std::min(header.find_first_not_of(" \t", kLocation.size()), header.size()));
    if (header.starts_with('/') && !header.starts_with("//")) return false;
    const char* current = "";
    curl_easy_getinfo(m_handle, CURLINFO_EFFECTIVE_URL, &current);
    const std::string from(originOf(current)), to(originOf(header));
    return to != from && to != "https" + from.substr(std::min(from.find(':'), from.size()));
  }

  static size_t readfunc(char* buffer, size_t size, size_t count, Session* self) {
    const size_t length = self->m_unsent.copy(buffer, size * count);
    self->m_unsent.remove_prefix(length);
    return length;
  }

  static int progress(Session* self, curl_off_t expected, curl_off_t received, curl_off_t, curl_off_t) {
    return self->m_transfer.progress && !self->m_transfer.progress(received, expected);
  }

  const Transfer& m_transfer;
  std::string_view m_unsent;
  CURL* m_handle = nullptr;
  curl_slist* m_headers = nullptr;
  std::FILE* m_file = nullptr;
  std::uint64_t m_received = 0;
  std::optional<Outcome> m_refusal;
  Reply m_reply;
};

}  // namespace

const char* nameOf(Verb verb) { return verb == Verb::get ? "GET" : verb == Verb::post ? "POST" : "PUT"; }

std::string Reply::header(const std::string& name) const {
  const auto found = headers.find(name);
  return found == headers.end() ? "" : found->second;
}

Reply perform(const Transfer& transfer) { return Session(transfer).run(); }

Reply download(const Transfer& transfer, const std::string& path) {
  std::FILE* file = std::fopen(path.c_str(), "ab+");
  if (!file) return {.outcome = Outcome::cannotWrite, .curlCode = CURLE_WRITE_ERROR};
  std::error_code noSize;
  const std::uintmax_t size = std::filesystem::file_size(path, noSize);
  Session session(transfer);
  session.appendTo(file, noSize ? 0 : size);
  Reply reply = session.run();
  if (std::fclose(file) != 0) {
    reply.outcome = Outcome::cannotWrite;
    reply.curlCode = CURLE_WRITE_ERROR;
  }
  return reply;
}

std::string escapeValue(std::string_view typed) { return percentEncode(typed, "&#%+"); }

std::string escapePathPiece(std::string_view typed) { return percentEncode(typed, "&#%+/?"); }

}  // namespace web
