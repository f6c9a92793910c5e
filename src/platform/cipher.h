#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// The cipher and digests shared with the game server, the web services and the table files.
/// Byte blocks travel as strings. Safe to call from any thread. Part of `CCGameSysTools`.
struct Cipher {
  /// Bytes in front of the payload of an outgoing message: the sequence number and the payload's digest.
  static constexpr size_t kMessageHeadSize = 20;

  /// The AES-256 key: 32 characters from the settings.
  static std::string key();
  /// The initialisation vector of every encryption and decryption.
  static constexpr unsigned char iv[16] = {};

  /// AES-256-CBC with PKCS#7 padding.
  static std::string AES_CBC_ENCRYPY(std::string_view plain);
  /// Never fails: a block with bad padding, or a cut last block, is left out of the result.
  static std::string AES_CBC_DECRYPY(std::string_view encrypted);

  /// The MD5 digest as 32 lower-case digits; `raw`, when given, receives its 16 bytes.
  static std::string getMD5String(std::string_view bytes, std::string* raw = nullptr);
  /// The MD5 digest of a file as 32 lower-case digits; empty when the file cannot be read.
  static std::string md5OfFile(const std::string& path);

  /// The body of the next message to the game server: sequence number, digest and payload, encrypted.
  static std::string getEncodeMsg(std::string_view payload);
  /// Takes the next sequence number: 2 for the first message of the process, never reset.
  static std::uint32_t nextSequenceNumber();

  /// The 20 bytes of the HMAC-SHA1 of `text`.
  static std::string hmacSha1(std::string_view key, std::string_view text);
  /// Base64 on one line.
  static std::string base64(std::string_view bytes);
  /// Two lower-case digits a byte.
  static std::string hex(std::string_view bytes);
};
