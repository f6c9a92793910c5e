#pragma once

#include <string>

namespace config {

// Is given a file's decrypted text, or "" without a file, and tells whether it was good.
using ParseText = std::function<bool(std::string_view)>;

// Parses the copy of a table that is to be used. A downloaded update comes first, if it parses. Otherwise the copy on
// the storage is read, after it has been renewed from the package if the package is newer or, with `check`, if the Java
// side says so. A stored copy that does not parse is renewed too.
bool parseTableFile(const std::string& path, bool check, const ParseText& parse);
bool parseGivenFile(const std::string& path, const ParseText& parse);

}  // namespace config
