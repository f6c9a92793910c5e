#include "engine/script.h"

#include <lua.hpp>

#include "engine/files.h"
#include "platform/log.h"

namespace {

// What starts programs, loads native or typed-in code, or makes, renames and deletes files.
constexpr std::pair<const char*, const char*> kRemoved[] = {
    {"os", "execute"}, {"io", "popen"},   {"package", "loadlib"}, {"debug", "debug"}, {"os", "remove"},
    {"os", "rename"},  {"os", "tmpname"}, {"io", "tmpfile"},      {"io", "output"},
};

// Compiled chunks are refused: the interpreter trusts them blindly.
int loadText(lua_State* state, std::string_view source, const char* name) {
  if (!source.starts_with(LUA_SIGNATURE[0])) return luaL_loadbuffer(state, source.data(), source.size(), name);
  lua_pushfstring(state, "%s is no script text", name);
  return LUA_ERRSYNTAX;
}

int loadSource(lua_State* state, std::string_view source, const std::string& name) {
  if (source.starts_with("\xEF\xBB\xBF")) source.remove_prefix(3);
  return loadText(state, source, ("@" + name).c_str());
}

int loadNamedFile(lua_State* state, const char* name) {
  if (auto source = files::read(name)) return loadSource(state, *source, name);
  lua_pushfstring(state, "cannot open %s", name);
  return LUA_ERRFILE;
}

// What a load function gives back: the chunk, or nil and the reason.
int chunkOrReason(lua_State* state, int status) {
  if (status == 0) return 1;
  lua_pushnil(state);
  lua_insert(state, -2);
  return 2;
}

int loadString(lua_State* state) {
  size_t length = 0;
  const char* source = luaL_checklstring(state, 1, &length);
  return chunkOrReason(state, loadText(state, {source, length}, luaL_optstring(state, 2, source)));
}

int loadPieces(lua_State* state) {
  luaL_checktype(state, 1, LUA_TFUNCTION);
  const char* name = luaL_optstring(state, 2, "=(load)");
  luaL_Buffer pieces;
  luaL_buffinit(state, &pieces);
  for (;; luaL_addvalue(&pieces)) {
    lua_pushvalue(state, 1);
    if (const int status = lua_pcall(state, 0, 1, 0)) return chunkOrReason(state, status);
    if (!lua_isstring(state, -1) || lua_objlen(state, -1) == 0) break;
  }
  lua_pop(state, 1);
  luaL_pushresult(&pieces);
  size_t length = 0;
  const char* source = lua_tolstring(state, -1, &length);
  return chunkOrReason(state, loadText(state, {source, length}, name));
}

int loadFile(lua_State* state) { return chunkOrReason(state, loadNamedFile(state, luaL_checkstring(state, 1))); }

int doFile(lua_State* state) {
  lua_settop(state, 1);
  if (loadNamedFile(state, luaL_checkstring(state, 1)) != 0) return lua_error(state);
  lua_call(state, 0, LUA_MULTRET);
  return lua_gettop(state) - 1;
}

int openToRead(lua_State* state) {
  const std::string_view mode = luaL_optstring(state, 2, "r");
  // Not called through the interpreter, where a debug hook could get hold of it.
  if (mode == "r" || mode == "rb") return lua_tocfunction(state, lua_upvalueindex(1))(state);
  lua_pushnil(state);
  lua_pushliteral(state, "scripts may only read");
  return 2;
}

void restrictOpening(lua_State* state) {
  lua_getglobal(state, "io");
  lua_getfield(state, -1, "open");
  lua_getfenv(state, -1);  // it tells a file how to close
  lua_insert(state, -2);
  lua_pushcclosure(state, openToRead, 1);
  lua_insert(state, -2);
  lua_setfenv(state, -2);
  lua_setfield(state, -2, "open");
  lua_pop(state, 1);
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
  for (auto [table, field] : kRemoved) removeField(state_, table, field);
  restrictOpening(state_);
  lua_register(state_, "loadstring", loadString);
  lua_register(state_, "load", loadPieces);
  lua_register(state_, "loadfile", loadFile);
  lua_register(state_, "dofile", doFile);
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
