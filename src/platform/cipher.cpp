/*
 * Turns byte strings into others through OpenSSL: AES-256-CBC both ways, MD5, HMAC-SHA1, Base64
 * and hex. Both AES directions run through one helper, which fetches the key from the settings at
 * each call. The body of an outgoing message is built from the other parts: a fresh sequence
 * number and the payload's MD5 go in front of the payload, and the whole is encrypted. Between
 * calls only the message counter lives on here, and it is atomic.
 */
#include "platform/cipher.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <atomic>
#include <fstream>
#include <memory>

#include "platform/settings.h"

namespace {

constexpr size_t kKeySize = 32;
constexpr size_t kBlockSize = 16;
constexpr size_t kMd5Size = 16;
constexpr size_t kSha1Size = 20;

// An empty view may hold a null pointer, so OpenSSL gets the address of a literal instead.
const unsigned char* in(std::string_view bytes) {
  return reinterpret_cast<const unsigned char*>(bytes.empty() ? "" : bytes.data());
}

unsigned char* out(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

enum Direction { kDecrypt = 0, kEncrypt = 1 };

std::string aes(std::string_view input, Direction direction) {
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                EVP_CIPHER_CTX_free);
  // Padding adds 1 to 16 bytes: 20 bytes of input become 32, and 32 become 48.
  std::string result(input.size() + kBlockSize, '\0');
  int body = 0, last = 0;
  if (!context ||
      !EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, in(Cipher::key()), Cipher::iv, direction) ||
      !EVP_CipherUpdate(context.get(), out(result), &body, in(input), static_cast<int>(input.size())))
    return {};
  // Fails on bad padding or a cut last block; what the update wrote stays, so 40 encrypted bytes
  // still give 32.
  if (!EVP_CipherFinal_ex(context.get(), out(result) + body, &last)) last = 0;
  result.resize(body + last);
  return result;
}

std::string md5(std::string_view bytes) {
  std::string digest(kMd5Size, '\0');
  EVP_Digest(in(bytes), bytes.size(), out(digest), nullptr, EVP_md5(), nullptr);
  return digest;
}

}  // namespace

std::string Cipher::key() {
  std::string key = settings::text("cipher.key");
  key.resize(kKeySize);
  return key;
}

std::string Cipher::AES_CBC_ENCRYPY(std::string_view plain) { return aes(plain, kEncrypt); }

std::string Cipher::AES_CBC_DECRYPY(std::string_view encrypted) { return aes(encrypted, kDecrypt); }

std::string Cipher::getMD5String(std::string_view bytes, std::string* raw) {
  const std::string digest = md5(bytes);
  if (raw) *raw = digest;
  return hex(digest);
}

std::string Cipher::md5OfFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  if (!file || !context || !EVP_DigestInit_ex(context.get(), EVP_md5(), nullptr)) return {};
  std::string block(64 * 1024, '\0');
  // The read that meets the end of the file fails but still delivers the rest, so the count
  // decides: 100 KiB come as 65536, 36864 and 0 bytes.
  while (file.read(block.data(), block.size()).gcount() > 0)
    EVP_DigestUpdate(context.get(), block.data(), file.gcount());
  if (file.bad()) return {};
  std::string digest(kMd5Size, '\0');
  EVP_DigestFinal_ex(context.get(), out(digest), nullptr);
  return hex(digest);
}

std::uint32_t Cipher::nextSequenceNumber() {
  static std::atomic<std::uint32_t> count{2};
  return count++;
}

std::string Cipher::getEncodeMsg(std::string_view payload) {
  const std::uint32_t sequence = nextSequenceNumber();
  std::string plain;
  plain.reserve(kMessageHeadSize + payload.size());
  // Lowest byte first on every machine: 258 becomes 2, 1, 0, 0.
  for (int shift = 0; shift < 32; shift += 8) plain += static_cast<char>(sequence >> shift);
  plain += md5(payload);
  plain += payload;
  return AES_CBC_ENCRYPY(plain);
}

std::string Cipher::hmacSha1(std::string_view key, std::string_view text) {
  std::string digest(kSha1Size, '\0');
  HMAC(EVP_sha1(), in(key), static_cast<int>(key.size()), in(text), text.size(), out(digest), nullptr);
  return digest;
}

std::string Cipher::base64(std::string_view bytes) {
  // OpenSSL also writes a closing zero, hence the extra byte, which the resize drops: 4 bytes need
  // 8 characters and that zero.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  text.resize(EVP_EncodeBlock(out(text), in(bytes), static_cast<int>(bytes.size())));
  return text;
}

std::string Cipher::hex(std::string_view bytes) {
  constexpr char kDigits[] = "0123456789abcdef";
  std::string text;
  text.reserve(bytes.size() * 2);
  for (const unsigned char byte : bytes) {
    text += kDigits[byte >> 4];
    text += kDigits[byte & 15];
  }
  return text;
}
