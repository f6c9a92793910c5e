#pragma once

#include <map>
#include <string>

/// The phone's store of small texts: one file, written at every change.
class Preferences {
 public:
  explicit Preferences(std::string path);

  std::string get(const std::string& key, const std::string& otherwise = {}) const;
  void set(const std::string& key, const std::string& value);
  void remove(const std::string& key);

  /// For passwords and tokens, which never reach the disk in the clear.
  std::string getSecret(const std::string& key) const;
  void setSecret(const std::string& key, const std::string& value);

 private:
  void save() const;

  std::string m_path;
  std::map<std::string, std::string> m_values;
};
