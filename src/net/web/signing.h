#pragma once

#include <string>

#include "net/web/transfer.h"

/// The 20 raw bytes of the HMAC-SHA1.
std::string game_http_hmacSha1(const std::string& data, const std::string& key);
/// Base64 with a line break after every 64 characters but the last.
std::string game_http_encodeBase64(const std::string& text);
/// The signature text of the web services: the HMAC-SHA1 in hexadecimal digits, and these in Base64.
std::string game_http_getHmacSha1(const std::string& key, const std::string& text);

namespace web {

inline constexpr char kFormType[] = "application/x-www-form-urlencoded";
inline constexpr char kFormTypeLine[] = "content-type:application/x-www-form-urlencoded";

/// The "signature:" line of a request that names no signature parameters.
std::string fixedSignatureLine(Verb verb, const std::string& path);

}  // namespace web
