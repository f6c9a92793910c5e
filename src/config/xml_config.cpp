/*
 * Hands out table roots by id and parses a table the first time it is asked for. Each root sits in
 * an atomic slot of one global registry, which the parser fills through addXmlData.
 */
#include "config/xml_config.h"

#include "config/xml_parser.h"

namespace {
constinit CCGameXmlConfig g_registry;
}

CCGameXmlConfig* CCGameXmlConfig::xmlConfig = &g_registry;
std::atomic<int> CCGameXmlConfig::loadSteps{0};
bool CCGameXmlConfig::s_isDownloadFailed = false;

XmlRecord CCGameXmlConfig::getRootData(XML_NAME table) const {
  return std::size_t(table) < m_roots.size() ? m_roots[std::size_t(table)].load() : nullptr;
}

void CCGameXmlConfig::addXmlData(XML_NAME table, CCXMLData* record, CCXMLData* parent) {
  if (parent) {
    if (record) parent->append(record);
  } else if (std::size_t(table) < m_roots.size()) {
    m_roots[std::size_t(table)] = record;
  }
}

XmlRecord config::loadedTable(XML_NAME id) { return CCGameXmlConfig::xmlConfig->getRootData(id); }

XmlRecord config::table(XML_NAME id, FileCheck check) {
  if (XmlRecord root = loadedTable(id)) return root;
  CCMyXmlParser().initAndBegin(id, check == FileCheck::Set);
  // Asks the registry, not the parser's result, because a file with an error still registers what
  // stood before it.
  return loadedTable(id);
}

XmlRecords config::types(std::string_view category, FileCheck check) {
  return table(XML_NAME::Types, check).section(category, "Type");
}
