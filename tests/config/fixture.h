#pragma once

#include "config/xml_parser.h"
#include "engine/files.h"
#include "platform/cipher.h"
#include "platform/log.h"
#include "state/store/device.h"
#include "support/paths.h"
#include "support/tables.h"

// An empty package and storage, and a record of the log.
struct ConfigTest : testing::Test {
  const std::string package = paths::scratch() + "package/", storage = paths::scratch() + "storage/";
  std::vector<std::string> log;

  ConfigTest() {
    files::setPackageRoot(package);
    files::setStorageRoot(storage);
    DeviceStore::sdcardPath = storage;
    logs::setSink([this](logs::Level, const std::string& line) { log.push_back(line); });
  }
  ~ConfigTest() override { logs::setSink({}); }

  static std::string pathOf(XML_NAME table) { return CCMyXmlParser::getXmlFileName(table); }

  static void writeTable(const std::string& root, XML_NAME table, std::string_view xml) {
    ASSERT_TRUE(files::write(root + pathOf(table), Cipher::AES_CBC_ENCRYPY(xml)));
  }

  int timesLogged(std::string_view part) const {
    return std::count_if(log.begin(), log.end(), [&](auto& line) { return line.find(part) != line.npos; });
  }
};

using Ints = std::vector<int>;
using Texts = std::vector<std::string>;
