#include "engine/script.h"

#include <lua.hpp>

#include "engine/files.h"
#include "platform/log.h"

namespace {

// Compiled chunks are refused: the interpreter trusts them blindly.
int loadSource(lua_State* state, std::string_view source, const std::string& name) {
  if (source.starts_with("\xEF\xBB\xBF")) source.remove_prefix(3);
  if (!source.starts_with(LUA_SIGNATURE[0])) {
    return luaL_loadbuffer(state, source.data(), source.size(), ("@" + name).c_str());
  }
  lua_pushfstring(state, "%s is no script text", name.c_str());
  return LUA_ERRSYNTAX;
}

// Leaves the module's chunk, or a text that says why there is none.
int findModule(lua_State* state) {
  const char* module = luaL_checkstring(state, 1);
  std::string name = std::string(module) + ".lua";
  if (auto source = files::read(name)) {
    loadSource(state, *source, name);
  } else {
    lua_pushfstring(state, "\n\tno file '%s'", name.c_str());
  }
  return 1;
}

void removeField(lua_State* state, const char* table, const char* field) {
  lua_getglobal(state, table);
  lua_pushnil(state);
  lua_setfield(state, -2, field);
  lua_pop(state, 1);
}

// Of the standard loaders only the first stays, which serves preloaded modules; two of the others load native code.
void replaceLoaders(lua_State* state) {
  lua_getglobal(state, "package");
  lua_getfield(state, -1, "loaders");
  lua_pushcfunction(state, findModule);
  lua_rawseti(state, -2, 2);
  for (int loader : {4, 3}) {
    lua_pushnil(state);
    lua_rawseti(state, -2, loader);
  }
  lua_pop(state, 2);
}

}  // namespace

Script::Script(const std::function<void(lua_State*)>& bind) : state_(luaL_newstate()) {
  luaL_openlibs(state_);
  removeField(state_, "os", "execute");
  removeField(state_, "io", "popen");
  removeField(state_, "package", "loadlib");
  replaceLoaders(state_);
  if (bind) bind(state_);
  lua_settop(state_, 0);
}

Script::~Script() { lua_close(state_); }

bool Script::run(std::string_view source, const std::string& name) {
  if (loadSource(state_, source, name) == 0) return callProtected(0, 0, name);
  logInfo("script %s: %s", name.c_str(), popText().c_str());
  return false;
}

bool Script::runFile(const std::string& name) {
  auto source = files::read(name);
  if (!source) logInfo("script %s is missing", name.c_str());
  return source && run(*source, name);
}

std::optional<std::string> Script::call(const char* function, const std::vector<std::string>& arguments) {
  lua_checkstack(state_, arguments.size() + 1);
  lua_pushstring(state_, function);
  lua_rawget(state_, LUA_GLOBALSINDEX);
  for (auto& argument : arguments) lua_pushlstring(state_, argument.data(), argument.size());
  if (!callProtected(arguments.size(), 1, function)) return std::nullopt;
  return popText();
}

std::string Script::global(const char* name) {
  lua_pushstring(state_, name);
  lua_rawget(state_, LUA_GLOBALSINDEX);
  return popText();
}

bool Script::callProtected(int arguments, int results, const std::string& name) {
  if (lua_pcall(state_, arguments, results, 0) == 0) return true;
  logInfo("script %s: %s", name.c_str(), popText().c_str());
  return false;
}

std::string Script::popText() {
  size_t length = 0;
  const char* text = lua_tolstring(state_, -1, &length);
  std::string result = text ? std::string(text, length) : "";
  lua_pop(state_, 1);
  return result;
}
