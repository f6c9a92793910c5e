/*
 * Feeds configuration to the game for a test: the whole sample world, single tables from XML that
 * the test holds, or single texts with their colours.
 */
#include "support/tables.h"

#include "config/entity_manager.h"
#include "config/loading.h"
#include "config/lua_loader.h"
#include "config/xml_parser.h"
#include "engine/files.h"
#include "support/paths.h"

void tables::loadSampleWorld() {
  if (files::packageRoot().empty()) files::setPackageRoot(paths::world());
  if (files::storageRoot().empty()) files::setStorageRoot(paths::scratch());
  config::loadPreTexts();
  config::loadStartUpTables();
}

XmlRecord tables::put(XML_NAME table, std::string_view xml) {
  CCMyXmlParser parser;
  // A parse error fails the test but does not stop it; the steps below still run.
  if (!parser.parseTable(table, xml)) ADD_FAILURE() << "line " << parser.error().line << ": " << parser.error().what;

  const XmlRecord root = config::loadedTable(table);
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  if (table == XML_NAME::General) {
    for (XmlRecord general : root.children()) store.generals.put(general.ident(), general);
  } else if (table == XML_NAME::WorldFightMap) {
    store.initWorldFightMapCfg();
  } else if (table <= XML_NAME::Skill) {
    // Goes by the order of XML_NAME: this takes the tables up to Skill that have no branch above.
    store.initGameConfig();
  }
  return root;
}

void tables::putText(std::string_view key, std::string_view text, std::string_view colour) {
  CallCppInterface::setGameString(key, text);
  CallCppInterface::setGameStringColor(key, colour);
}
