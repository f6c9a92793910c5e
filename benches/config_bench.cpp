/*
 * Measures loading the tables: 820 encrypted files, the start-up load through the Lua script, and
 * look-ups by ident. The first two write a package into the scratch folder and set the real loader
 * against a floor that does the unavoidable work and keeps nothing. Loader and floor take turns,
 * so a disturbance hits both. The look-ups compare a large table with a small one instead.
 */
#include <malloc.h>

#include <lua.hpp>

#include "bench.h"
#include "config/loading.h"
#include "config/lookups/store_lookups.h"
#include "config/xml_parser.h"
#include "engine/files.h"
#include "engine/script.h"
#include "host/packer/packer.h"
#include "platform/cipher.h"
#include "platform/log.h"
#include "state/store/device.h"
#include "support/paths.h"

namespace {

constexpr int kFiles = 820;
constexpr size_t kBytesInAll = 60'000'000;

// Must run before a bench writes or reads package files, since it points both roots at the scratch
// folder.
void useScratchPackage() {
  files::setPackageRoot(paths::scratch() + "package/");
  files::setStorageRoot(paths::scratch() + "storage/");
  DeviceStore::s_isNeedCheck = DeviceStore::gameVersionName;  // as on every start but the first
  logs::setSink([](logs::Level, const std::string&) {});
}

std::string row(const char* tag, int ident) {
  return strf(R"(  <%s ident="%d" name="黄巾力士%d" type="%d" level="%d" icon="Image/Npc/npc%d.png" x="%d" y="%d" )"
              R"(premiseObjectId="%d" baseMerit="%d">)"
              "\n"
              R"(    <Reward costType="1" value="%d"/>)"
              "\n"
              R"(    <Content>苍天已死，黄天当立，岁在甲子，天下大吉。</Content>)"
              "\n  </%s>\n",
              tag, ident, ident % 97, ident % 5, ident % 200, ident % 50, ident % 800, ident % 480, ident - 1,
              ident * 3, ident * 100, tag);
}

std::string rows(const char* tag, int count) {
  std::string xml;
  for (int ident = 1; ident <= count; ++ident) xml += row(tag, ident);
  return xml;
}

// Lets the parser go through the whole text while nothing is built from it, which leaves the bare
// cost of parsing.
struct EmptyHandler : SaxHandler {
  void startElement(const char*, const char**) override {}
  void endElement(const char*) override {}
};

size_t heapInUse() { return mallinfo2().uordblks + mallinfo2().hblkhd; }

// The loader script's calls, answered by functions that do nothing.
void bindEmptyFunctions(lua_State* lua) {
  lua_newtable(lua);
  for (const char* name : {"setGameString", "setGameStringColor", "setGeneralConfig", "initCallCreateXmlData",
                           "createXmlData", "addXmlData"}) {
    lua_pushcfunction(lua, [](lua_State*) { return 0; });
    lua_setfield(lua, -2, name);
  }
  // Returning 1 hands back the top of the stack, which is the last argument of the call. Called
  // with the table as its argument, it gives that table back.
  lua_pushcfunction(lua, [](lua_State*) { return 1; });
  lua_setfield(lua, -2, "getInterface");
  lua_setglobal(lua, "CallCppInterface");
}

}  // namespace

BENCH(tables) {
  useScratchPackage();
  // Each file's share is 60,000,000 / 820, or 73,170 bytes. Divided by the length of row 100, it
  // gives the number of rows, so the total comes out only near 60 MB.
  const std::string xml = "<Map>\n" + rows("Object", kBytesInAll / kFiles / row("Object", 100).size()) + "</Map>";
  const std::string encrypted = Cipher::AES_CBC_ENCRYPY(xml);
  std::vector<XML_NAME> ids;
  // Goes down from the last id and passes over those without a file name. At least 820 tables must
  // have one, since nothing else ends the loop.
  for (int id = kTableFileCount - 1; ids.size() < kFiles; --id) {
    if (XML_FILE_NAME[id].empty()) continue;
    files::write(files::packageRoot() + XML_FILE_NAME[id], encrypted);
    ids.push_back(XML_NAME(id));
  }

  // The floor reads, decrypts and parses the same files as the loader, but stores no rows.
  const auto floor = [&] {
    for (XML_NAME id : ids) EmptyHandler().parse(Cipher::AES_CBC_DECRYPY(*files::read(XML_FILE_NAME[int(id)])));
  };
  const auto load = [&] {
    for (XML_NAME id : ids) CCMyXmlParser().initAndBegin(id, false);
  };
  // Memory is taken around the first load, before the timed ones, while the heap does not yet hold
  // these tables. The growth is divided by the plain text of all the files, not by the encrypted
  // one.
  const size_t before = heapInUse();
  load();
  bench::value("memory of 820 tables", double(heapInUse() - before) / (xml.size() * kFiles), "times their text", 3);
  const auto [loading, reading] = bench::inTurns(load, floor, 3);
  bench::ratio("loading 820 tables, 60 MB", loading, reading, 2);
}

BENCH(startUpLoad) {
  useScratchPackage();
  packer::World world;
  world.addTables("bench", "<Tables><Items>" + rows("Item", 4000) + "</Items><Skill>" + rows("Skill", 2000) +
                               "</Skill><General>" + rows("General", 2000) + "</General></Tables>");
  for (int i = 0; i < 12000; ++i) world.addTexts("bench", strf("dialog.bench.text%d = 是否花费{0}黄金？", i), false);
  for (const auto& [path, bytes] : world.pack()) files::write(files::packageRoot() + path, bytes);
  files::write(files::packageRoot() + "XmlManager.lua", *files::read(paths::source() + "sample/XmlManager.lua"));

  // This script runs the real Lua code against empty functions, so the floor is the price of Lua
  // alone.
  Script empty(bindEmptyFunctions);
  const auto call = [&](const char* function, const std::vector<std::string>& arguments) {
    // The file is run again before every call, so each call of the floor pays for that too.
    empty.runFile("XmlManager.lua");
    empty.call(function, arguments);
  };
  // Done once and outside the timing, because the calls in the floor build on it.
  call("initTableData", {xmlPath + "xmlTable", staticDataPath + "xmlTable"});
  const auto floor = [&] {
    for (const char* name :
         {"CastleText", "CampaignCfg", "CastleMap", "MainCityDialogConfig", "Soldier", "Items", "Skill"}) {
      call("getLuaTableToCppData", {name});
    }
    call("getGeneralConfig", {});
    call("getGameStrs", {"Text"});
  };
  const auto load = [] {
    // Set back before every run, so that each one begins as a fresh start does.
    xml_load_status = kXmlNotLoaded;
    config::loadStartUpTables();
  };
  const auto [loading, calling] = bench::inTurns(load, floor, 30);
  bench::ratio("the start-up load", loading, calling, 1.5);
}

// A walk from the start would make the large table a hundred times slower than the small one.
BENCH(lookUps) {
  const auto timeOf = [](XML_NAME table, int count) {
    CCMyXmlParser().parseTable(table, "<R>" + rows("Medal", count) + "</R>");
    return bench::seconds([&] {
      for (int i = 0; i < 100'000; ++i) {
        // The idents go round from 1 to count: with 100 rows, i = 99 asks for 100 and i = 100 for
        // 1 again. A miss aborts the child, which fails the bench.
        if (!StoreLookups::getXMLDataInfoById(i % count + 1, "ident", table)) std::abort();
      }
    });
  };
  bench::ratio("100,000 look-ups in 10,000 rows against 100", timeOf(XML_NAME::Medal, 10'000),
               timeOf(XML_NAME::Jug, 100), 4);
}
