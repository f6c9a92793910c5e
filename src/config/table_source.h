#pragma once

#include <string>

namespace config {

// The decrypted text of a table's file, or "" without one. A downloaded update comes first. Otherwise the copy on the
// storage is read, after it has been renewed from the package if the package is newer or, with `check`, if the Java
// side says so.
std::string readTableFile(const std::string& path, bool check);

}  // namespace config
