#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "config/table_files.h"

class CCXMLData;
class Script;
struct lua_State;

// Runs the loader script, which makes the start-up tables and the texts. Every call runs the named file first. Errors
// in the script are logged and end only that call. One thread at a time may use it.
class XmlLuaManager {
 public:
  static constexpr const char* kLoaderScript = "XmlManager.lua";

  static XmlLuaManager* sharedHD();
  ~XmlLuaManager();

  void initXmlLuaManager();

  std::optional<std::string> getFileFullPath(const std::string& file);  // the file's whole text
  bool executeScript(const std::string& file);
  void callLuaFunction(const std::string& file, const char* function, const std::vector<std::string>& arguments = {});
  // The records that the function creates become the given table.
  void callLuaCreateXmlData(const std::string& file, const char* function, XML_NAME table, const std::string& argument);

  std::optional<std::string> getLuaVarString(const std::string& file, const char* global);
  std::string getLuaVarTable(const std::string& file, const char* global);  // "key:value" and a tab for each entry
  std::optional<std::string> getLuaVarOneOfTable(const std::string& file, const char* global, const char* key);

  // Runs the file with the global function "cppFunction", by which a script can tell that calls reach the game.
  void callCppFunction(const std::string& file);
  static int getNumber(int n);

  std::size_t lastScriptLength() const { return m_lastScriptLength; }

 private:
  static XmlLuaManager* _shared;
  static bool _isFirst;

  std::unique_ptr<Script> m_script;
  std::size_t m_lastScriptLength = 0;
};

// What the loader script calls to hand over its records and texts.
class CallCppInterface {
 public:
  static CallCppInterface* getInterface();
  static void bind(lua_State* lua);

  static int getNum(int n);
  static void game_log(const char* text);
  static void setGameString(std::string_view key, std::string_view text);
  static void setGameStringColor(std::string_view key, std::string_view colour);
  static void setGameDebugString(std::string_view key, std::string_view text);  // debug texts are not kept
  static void setGeneralConfig(int generalId, std::string_view attribute, std::string_view value);

  void initCallCreateXmlData();
  // Depth 0 starts the current table; any other record goes under the latest one of the depth above.
  void createXmlData(std::string_view tag, int depth);
  // Sets an attribute of the latest record of that depth.
  void addXmlData(std::string_view attribute, std::string_view value, int depth);

  XML_NAME currentTable{};

 private:
  static CallCppInterface* m_interface;

  bool takesDepth(int depth);

  std::array<CCXMLData*, 10> m_latest{};
  bool m_depthRefused = false;
};

namespace config {

// The script's argument at that place of the Lua stack as an int; 0 if it is no number.
int luaInt(lua_State* lua, int place);

}  // namespace config
