#include "net/web/signing.h"

#include "platform/cipher.h"
#include "platform/settings.h"

std::string game_http_hmacSha1(const std::string& data, const std::string& key) { return Cipher::hmacSha1(key, data); }

std::string game_http_encodeBase64(const std::string& text) {
  constexpr size_t kLineLength = 64;
  std::string lines = Cipher::base64(text);
  for (size_t at = kLineLength; at < lines.size(); at += kLineLength + 1) lines.insert(at, "\n");
  return lines;
}

std::string game_http_getHmacSha1(const std::string& key, const std::string& text) {
  return game_http_encodeBase64(Cipher::hex(game_http_hmacSha1(text, key)));
}

std::string web::fixedSignatureLine(Verb verb, const std::string& path) {
  return "signature:" + game_http_getHmacSha1(settings::text("web.signatureKey"), nameOf(verb) + path + kFormType);
}
