/*
 * Runs start-up loading against small Lua scripts and checks what reaches the C++ side. The loader
 * calls functions that the script defines, and these hand records, texts and generals back through
 * CallCppInterface, where the look-up classes find them. A test therefore writes its script and
 * fills updatedFiles before it calls loadStartUpTables. Progress is shared through loadSteps, and
 * the end of loading through xml_load_status, which has to change even when the script fails.
 */
#include "config/loading.h"

#include <thread>

#include "config/lookups/store_lookups.h"
#include "config/lua_loader.h"
#include "config/texts.h"
#include "fixture.h"
#include "platform/clock.h"

namespace {

struct Loading : ConfigTest {
  void useScript(std::string_view source) { files::write(package + "XmlManager.lua", source); }
  XmlLuaManager& lua() { return *XmlLuaManager::sharedHD(); }
};

TEST_F(Loading, CallsTheScriptInOrderAndReportsProgress) {
  useScript(R"(for _, name in ipairs{"initTableData", "getGamePreStrs", "addTableData", "getLuaTableToCppData",
                                     "getGeneralConfig", "getGameStrs"} do
    _G[name] = function(...) CallCppInterface:game_log(">" .. name .. " " .. table.concat({...}, " ")) end
  end)");
  Texts calls;
  logs::setDebug(true);
  // The sink puts the value of loadSteps at the moment of the call before each line, so one
  // comparison covers both the order of the calls and the progress.
  logs::setSink([&](logs::Level, const std::string& line) {
    if (line.starts_with('>')) calls.push_back(std::to_string(CCGameXmlConfig::loadSteps) + line);
  });
  // Only the Lua entries reach addTableData, in sorted order, without their extension and below
  // Update/. The XML entry is left out.
  config::updatedFiles() = {{"Xml/Text.lua", "1"}, {"Xml/Horses.xml", "1"}, {"A/Items.lua", "1"}};

  config::loadPreTexts();
  config::loadStartUpTables();
  // A second load must call nothing again, so the expected list holds one run only.
  config::loadStartUpTables();
  // CastleText is fetched before counting starts. The eight calls from CampaignCfg to getGameStrs
  // then add 11 each, which gives 88.
  EXPECT_EQ(calls, (Texts{"0>initTableData Xml/Xml_zh_CN/xmlTable StaticData/StaticData_zh_CN/xmlTable",
                          "0>getGamePreStrs PreText", "0>addTableData Update/A/Items Update/Xml/Text",
                          "0>getLuaTableToCppData CastleText", "0>getLuaTableToCppData CampaignCfg",
                          "11>getLuaTableToCppData CastleMap", "22>getLuaTableToCppData MainCityDialogConfig",
                          "33>getLuaTableToCppData Soldier", "44>getLuaTableToCppData Items",
                          "55>getLuaTableToCppData Skill", "66>getGeneralConfig ", "77>getGameStrs Text"}));
  EXPECT_EQ(xml_load_status, kXmlLoaded);
  EXPECT_EQ(CCGameXmlConfig::loadSteps, 88);

  // The 12 steps from 88 to 100 are spread over time, about a tenth of a second each.
  const double start = clocks::steady();
  config::runProgressToEnd();
  EXPECT_EQ(CCGameXmlConfig::loadSteps, 100);
  EXPECT_GE(clocks::steady() - start, 1.19);
}

TEST_F(Loading, EndsWhateverTheScriptDoes) {
  // Depth 0 opens the table and depth 1 a record in it. The later calls pass depths out of range
  // and arguments of wrong types, then the function fails, and none of this may stop the load.
  useScript(R"(function getLuaTableToCppData(name)
    local game = CallCppInterface:getInterface()
    game:createXmlData(name, 0)
    game:createXmlData("Item", 1)
    game:addXmlData("ident", 5, 1)
    for _, depth in ipairs{-1, 10, 1e30, -1e30} do game:createXmlData("X", depth) game:addXmlData("a", "b", depth) end
    game:addXmlData("a", "b", 9)
    game.addXmlData(io.stdout, {}, nil, 0/0)
    error("broken")
  end
  function getGameStrs() CallCppInterface:setGameString("last", "still set") CallCppInterface:setGameString(nil, "no key") end)");
  config::loadStartUpTables();
  EXPECT_EQ(xml_load_status, kXmlLoaded);
  EXPECT_TRUE(StoreLookups::getItemInfo(5));
  // The out-of-range depths added nothing beside the one valid record.
  EXPECT_EQ(config::loadedTable(XML_NAME::Items).children().count(), 1);
  EXPECT_EQ(TextTools::getGameString("last"), "still set");
  EXPECT_EQ(TextTools::getGameString(""), "no key");
  // The function runs for seven tables and fails in each, while the complaint about depths is
  // logged just once.
  EXPECT_EQ(timesLogged("broken"), 7);
  EXPECT_EQ(timesLogged("no record can be at depth"), 1);
}

TEST_F(Loading, EndsWithoutAnyFiles) {
  config::loadStartUpTables();
  EXPECT_EQ(xml_load_status, kXmlLoaded);
  EXPECT_FALSE(StoreLookups::getMainCityBack());
}

TEST_F(Loading, KeepsAGeneralsLastValue) {
  // An id is cut to a whole number, so 3.9 writes to general 3, and the later call replaces "old"
  // with 42. Id 0 is not stored.
  useScript(R"(function getGeneralConfig()
    for _, id in ipairs{0, 3.9} do CallCppInterface:setGeneralConfig(id, "name", "old") end
    CallCppInterface:setGeneralConfig(3, "name", CallCppInterface:getNum(41))
  end)");
  config::loadStartUpTables();
  EXPECT_EQ(StoreLookups::getGeneralInfo(3).text("name"), "42");
  EXPECT_FALSE(StoreLookups::getGeneralInfo(0));
}

TEST_F(Loading, ReadsAScriptsGlobals) {
  // The strict metatable raises an error on reading an undefined global, so asking for "unknown"
  // must end in nullopt and not in a failure.
  files::write(package + "a.lua", R"(n = 12 list = {"x", "y"} map = {k = "v"} if cppFunction then m = cppFunction(4) end
    setmetatable(_G, {__index = function() error("strict") end}))");
  lua().callCppFunction("a.lua");
  EXPECT_EQ(lua().getLuaVarString("a.lua", "m"), "5");
  EXPECT_EQ(lua().getLuaVarString("a.lua", "list"), std::nullopt);
  EXPECT_EQ(lua().getLuaVarString("a.lua", "unknown"), std::nullopt);
  EXPECT_EQ(lua().getLuaVarTable("a.lua", "list"), "1:x\t2:y\t");
  EXPECT_EQ(lua().getLuaVarTable("missing.lua", "list"), "");
  EXPECT_EQ(lua().getLuaVarOneOfTable("a.lua", "map", "k"), "v");
  EXPECT_EQ(lua().getLuaVarOneOfTable("a.lua", "n", "k"), std::nullopt);
}

TEST_F(Loading, LetsTheLoadingScreenReadTextsMeanwhile) {
  // Storing 20000 texts keeps the loader writing while this thread reads, so a look-up that isn't
  // guarded against the writer would show up here.
  useScript(R"(function getGameStrs() for i = 1, 20000 do CallCppInterface:setGameString("key" .. i, i) end end)");
  tables::putText("loading", "载入中");
  std::thread loader(config::loadStartUpTables);
  int wrong = 0;
  while (xml_load_status == kXmlNotLoaded) wrong += TextTools::getGameString("loading") != "载入中";
  loader.join();
  EXPECT_EQ(wrong, 0);
  EXPECT_EQ(TextTools::getGameString("key20000"), "20000");
}

TEST_F(Loading, PrefersDownloadedModulesThatWork) {
  files::setPackageRoot(paths::world());
  const std::string texts = "Xml/Xml_zh_CN/xmlTable/Text.lua", items = "StaticData/StaticData_zh_CN/xmlTable/Items.lua";
  files::write(storage + "Update/" + texts, "return {'gold', 'newer', false}");
  // This module breaks off inside a table and can't be compiled, so item 101 has to come from the
  // package, while the intact text module wins over its packaged copy.
  files::write(storage + "Update/" + items, "return {'Items', {");
  config::updatedFiles() = {{texts, "1"}, {items, "1"}};
  config::loadStartUpTables();
  EXPECT_EQ(TextTools::getGameString("gold"), "newer");
  EXPECT_TRUE(StoreLookups::getItemInfo(101));
}

}  // namespace
