/*
 * Runs Lua files in one interpreter, calls their functions and reads their globals back as text.
 * Whatever needs a file goes through executeScript first, so its globals are set before they are
 * read. sharedHD makes the manager on first use and at once has the loader script run; scripts
 * hand their records back through the functions that CallCppInterface::bind registers. Code that
 * reads globals holds a StackGuard, so it leaves the Lua stack at its former height.
 */
#include "config/lua_loader.h"

#include <lua.hpp>

#include "engine/files.h"
#include "engine/script.h"
#include "platform/log.h"

XmlLuaManager* XmlLuaManager::_shared = nullptr;
bool XmlLuaManager::_isFirst = true;

namespace {

// Puts the Lua stack back as it was.
class StackGuard {
 public:
  // Notes the height at once, so the guard must be made before the first push.
  explicit StackGuard(lua_State* lua) : m_lua(lua), m_top(lua_gettop(lua)) {}
  ~StackGuard() { lua_settop(m_lua, m_top); }

 private:
  lua_State* m_lua;
  int m_top;
};

// Raw, since an error in a metamethod would have no protected call to land in.
void pushField(lua_State* lua, int table, const char* name) {
  // The name now lies on top, which shifts places counted from the top. So the table must be given
  // by an absolute place or a pseudo-index.
  lua_pushstring(lua, name);
  lua_rawget(lua, table);
}

std::optional<std::string> textAt(lua_State* lua, int place) {
  // Numbers count as strings here; booleans, tables and nil give nothing.
  if (!lua_isstring(lua, place)) return std::nullopt;
  StackGuard guard(lua);
  lua_pushvalue(lua, place);  // a number is converted in place, which would derail a walk over its table
  // Copied into a std::string before the guard drops the value, after which Lua may free it.
  return lua_tostring(lua, -1);
}

// Called as a plain function, so its argument is at place 1 and not 2.
int cppFunction(lua_State* lua) {
  const int n = config::luaInt(lua, 1);
  logInfo("\xb5\xf7\xd3\xc3\xb2\xce\xca\xfd:%d", n);  // "the call's argument", in GBK
  lua_pushinteger(lua, XmlLuaManager::getNumber(n));
  return 1;
}

}  // namespace

XmlLuaManager* XmlLuaManager::sharedHD() {
  if (_isFirst) {
    _shared = new XmlLuaManager;
    _shared->initXmlLuaManager();
  }
  return _shared;
}

// Only the shared manager resets the statics, after which sharedHD makes a new one.
XmlLuaManager::~XmlLuaManager() {
  if (_shared != this) return;
  _shared = nullptr;
  _isFirst = true;
}

void XmlLuaManager::initXmlLuaManager() {
  // Cleared before the script runs, so that a call of sharedHD from within it does not start a
  // second manager.
  _isFirst = false;
  m_script = std::make_unique<Script>(&CallCppInterface::bind);
  callLuaFunction(kLoaderScript, "initTableData", {xmlPath + "xmlTable", staticDataPath + "xmlTable"});
}

std::optional<std::string> XmlLuaManager::getFileFullPath(const std::string& file) {
  auto text = files::read(file);
  // Set on failure too, so an unreadable file gives 0 and not the length of the one before.
  m_lastScriptLength = text ? text->size() : 0;
  return text;
}

bool XmlLuaManager::executeScript(const std::string& file) {
  logInfo("keplo executeScript:%s", file.c_str());
  const auto text = getFileFullPath(file);
  const bool ran = text && m_script->run(*text, file);
  logInfo("keplo executeScript end");
  return ran;
}

void XmlLuaManager::callLuaFunction(const std::string& file, const char* function,
                                    const std::vector<std::string>& arguments) {
  // The result is not checked: the function is called even if the file did not run.
  executeScript(file);
  m_script->call(function, arguments);
}

void XmlLuaManager::callLuaCreateXmlData(const std::string& file, const char* function, XML_NAME table,
                                         const std::string& argument) {
  // Set before the file runs, since its top-level code may create records too.
  CallCppInterface::getInterface()->currentTable = table;
  callLuaFunction(file, function, {argument});
}

std::optional<std::string> XmlLuaManager::getLuaVarString(const std::string& file, const char* global) {
  executeScript(file);
  lua_State* lua = m_script->state();
  StackGuard guard(lua);
  pushField(lua, LUA_GLOBALSINDEX, global);
  return textAt(lua, -1);
}

std::string XmlLuaManager::getLuaVarTable(const std::string& file, const char* global) {
  if (!executeScript(file)) return "";
  lua_State* lua = m_script->state();
  StackGuard guard(lua);
  pushField(lua, LUA_GLOBALSINDEX, global);
  if (!lua_istable(lua, -1)) return "";

  std::string entries;
  // lua_next needs the previous key on top, so only the value is popped. The order of entries is
  // not fixed, and a nested table leaves its side of the colon empty.
  for (lua_pushnil(lua); lua_next(lua, -2); lua_pop(lua, 1)) {
    entries += textAt(lua, -2).value_or("") + ":" + textAt(lua, -1).value_or("") + "\t";
  }
  return entries;
}

std::optional<std::string> XmlLuaManager::getLuaVarOneOfTable(const std::string& file, const char* global,
                                                              const char* key) {
  executeScript(file);
  lua_State* lua = m_script->state();
  StackGuard guard(lua);
  pushField(lua, LUA_GLOBALSINDEX, global);
  // lua_rawget may only be used on a table.
  if (!lua_istable(lua, -1)) return std::nullopt;
  pushField(lua, lua_gettop(lua), key);
  return textAt(lua, -1);
}

void XmlLuaManager::callCppFunction(const std::string& file) {
  lua_State* lua = m_script->state();
  // Registered before the file runs, so that its top-level code can already call the function.
  lua_pushstring(lua, "cppFunction");
  lua_pushcfunction(lua, cppFunction);
  lua_rawset(lua, LUA_GLOBALSINDEX);
  executeScript(file);
}

int XmlLuaManager::getNumber(int n) { return CallCppInterface::getNum(n); }
