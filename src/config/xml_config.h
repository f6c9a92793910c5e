#pragma once

#include <array>
#include <atomic>

#include "config/table_files.h"
#include "config/xml_data.h"

// The registry: the root record of every table that has been loaded. Any thread may use it.
class CCGameXmlConfig {
 public:
  static CCGameXmlConfig* xmlConfig;
  static std::atomic<int> loadSteps;  // the progress of the start-up load, 0 to 100
  static bool s_isDownloadFailed;

  // Builds the tables and texts that come from the loader script.
  static void LoadGameXmlConfig();

  // None while the table is not loaded.
  XmlRecord getRootData(XML_NAME table) const;

  // Links a record under its parent. Without a parent it becomes the table's root; an earlier tree stays readable.
  void addXmlData(XML_NAME table, CCXMLData* record, CCXMLData* parent);

 private:
  std::array<std::atomic<CCXMLData*>, int(XML_NAME::UpdateList) + 1> m_roots{};
};

namespace config {

// Whether the Java side is asked if a table's copy on the storage is to be renewed from the package.
enum class FileCheck { Clear, Set };

// The root of a table, parsed on first use; none when its file can't be read. Look-ups start here.
XmlRecord table(XML_NAME id, FileCheck check = FileCheck::Set);

// The root of a table that is never parsed on demand.
XmlRecord loadedTable(XML_NAME id);

// The members of one catalogue of Types.xml: types("Cost").byIdent(2).
XmlRecords types(std::string_view category, FileCheck check = FileCheck::Set);
inline XmlRecords uncheckedTypes(std::string_view category) { return types(category, FileCheck::Clear); }

}  // namespace config
