#include "host/phone/preferences.h"

#include <filesystem>
#include <fstream>
#include <iomanip>
#include <random>

#include "platform/cipher.h"
#include "platform/log.h"

namespace {

/// A random first block, so that equal passwords do not look equal.
constexpr size_t kSaltSize = 16;

std::string fromHex(const std::string& digits) {
  std::string bytes;
  for (size_t at = 0; at + 1 < digits.size(); at += 2)
    bytes += static_cast<char>(std::strtol(digits.substr(at, 2).c_str(), nullptr, 16));
  return bytes;
}

}  // namespace

Preferences::Preferences(std::string path) : m_path(std::move(path)) {
  std::ifstream file(m_path);
  for (std::string key, value; file >> std::quoted(key) >> std::quoted(value);) m_values[key] = value;
}

std::string Preferences::get(const std::string& key, const std::string& otherwise) const {
  const auto found = m_values.find(key);
  return found == m_values.end() ? otherwise : found->second;
}

void Preferences::set(const std::string& key, const std::string& value) {
  m_values[key] = value;
  save();
}

void Preferences::remove(const std::string& key) {
  if (m_values.erase(key)) save();
}

std::string Preferences::getSecret(const std::string& key) const {
  const std::string salted = Cipher::AES_CBC_DECRYPY(fromHex(get(key)));
  return salted.substr(std::min(kSaltSize, salted.size()));
}

void Preferences::setSecret(const std::string& key, const std::string& value) {
  std::random_device random;
  std::string salt(kSaltSize, '\0');
  for (char& byte : salt) byte = static_cast<char>(random());
  set(key, Cipher::hex(Cipher::AES_CBC_ENCRYPY(salt + value)));
}

void Preferences::save() const {
  const std::string aside = m_path + ".new";
  std::ofstream file(aside);
  for (const auto& [key, value] : m_values) file << std::quoted(key) << ' ' << std::quoted(value) << '\n';
  file.close();
  std::error_code error;
  if (file) std::filesystem::rename(aside, m_path, error);
  if (!file || error) logInfo("cannot write %s", m_path.c_str());
}
