#pragma once

struct lua_State;

// One Lua state with the standard libraries, less all that starts programs, changes files, or loads native or compiled
// code. `require` reads name + ".lua" through the file layer. Errors are logged and end only the call. One thread at a
// time may use it.
class Script {
 public:
  // `bind` registers the game's tolua++ bindings.
  explicit Script(const std::function<void(lua_State*)>& bind = {});
  ~Script();
  Script(const Script&) = delete;

  bool run(std::string_view source, const std::string& name);
  bool runFile(const std::string& name);
  // Calls a global function. Nothing if it is missing or fails; else its first result if that is a text or a number.
  std::optional<std::string> call(const char* function, const std::vector<std::string>& arguments = {});
  std::string global(const char* name);  // "" unless it is a text or a number

  lua_State* state() const { return state_; }  // for reading tables

 private:
  bool callProtected(int arguments, int results, const std::string& name);
  std::string popText();

  lua_State* state_;
};
