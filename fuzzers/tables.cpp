// Table files: two bytes choose the table, the rest is its text. The store's loaders then index whatever was parsed.
#include "config/entity_manager.h"
#include "config/xml_parser.h"
#include "engine/files.h"
#include "fuzzer.h"
#include "platform/cipher.h"

std::vector<std::string> fuzzer::prepare(Robot&) {
  std::vector<std::string> seeds;
  for (int id = 0; id < kTableFileCount; ++id) {
    auto file = files::read(XML_FILE_NAME[id]);
    if (file) seeds.push_back(std::string{char(id), char(id >> 8)} + Cipher::AES_CBC_DECRYPY(*file));
  }
  return seeds;
}

void fuzzer::play(Robot&, std::string_view input) {
  using Store = CCGameEntityManager;
  if (input.size() < 2) return;
  const auto table = XML_NAME((u8(input[0]) | u8(input[1]) << 8) % kTableFileCount);
  input.remove_prefix(2);
  CCMyXmlParser().parseTable(table, Cipher::AES_CBC_DECRYPY(input));
  CCMyXmlParser().parseTable(table, input);

  Store store;
  store.initXMLCfg(table);
  if (table <= XML_NAME::Skill) store.initGameConfig();
  if (table == XML_NAME::WorldFightMap) store.initWorldFightMapCfg();
}
