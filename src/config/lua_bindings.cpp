/*
 * Lets a Lua script fill the game's configuration with records, texts and attributes of generals.
 * bind registers the functions of kFunctions as one tolua++ class; those with arguments read them
 * from the Lua stack through luaInt and luaText and pass them on to CallCppInterface. Records are
 * built from the top down: createXmlData makes the latest record of a depth and files it in
 * currentTable, then addXmlData sets attributes on it. So currentTable has to be set before the
 * first record is created.
 */
#include <lua.hpp>
// tolua++ needs Lua's own headers first.
#include <tolua++.h>

#include "config/entity_manager.h"
#include "config/lua_loader.h"
#include "config/xml_config.h"
#include "platform/log.h"

CallCppInterface* CallCppInterface::m_interface = nullptr;

// Made on first use and then kept, so the current table and the latest records carry over from one
// call of the script to the next.
CallCppInterface* CallCppInterface::getInterface() {
  if (!m_interface) m_interface = new CallCppInterface;
  return m_interface;
}

// Adds as unsigned because overflow of an int is undefined: 2147483647 wraps to -2147483648.
int CallCppInterface::getNum(int n) { return int(unsigned(n) + 1); }
void CallCppInterface::game_log(const char* text) { logDebug("%s", text); }

void CallCppInterface::setGameString(std::string_view key, std::string_view text) {
  CCGameEntityManager::gameEntityManager->gameTexts.set(key, text);
}

void CallCppInterface::setGameStringColor(std::string_view key, std::string_view colour) {
  CCGameEntityManager::gameEntityManager->textColours.set(key, colour);
}

// Still registered in kFunctions, since a script that calls an absent method would stop with an
// error.
void CallCppInterface::setGameDebugString(std::string_view, std::string_view) {}

void CallCppInterface::setGeneralConfig(int generalId, std::string_view attribute, std::string_view value) {
  auto& generals = CCGameEntityManager::gameEntityManager->generals;
  XmlRecord general = generals[generalId];
  // The first attribute of a general creates the record; later ones find it and add to it.
  if (!general) generals.put(generalId, general = CCXMLData::create(""));
  general.set(attribute, value);
}

// Lets the next refused depth be logged again. The latest records stay as they are.
void CallCppInterface::initCallCreateXmlData() { m_depthRefused = false; }

bool CallCppInterface::takesDepth(int depth) {
  // A negative depth turns into a huge unsigned number, so one comparison covers both ends: with
  // ten places, 0 to 9 pass while -1 and 10 do not.
  if (std::size_t(depth) < m_latest.size()) return true;
  // exchange returns the old flag, so only the first refusal is logged and a long table cannot
  // flood the log.
  if (!std::exchange(m_depthRefused, true)) logInfo("table %d: no record can be at depth %d", int(currentTable), depth);
  return false;
}

void CallCppInterface::createXmlData(std::string_view tag, int depth) {
  if (!takesDepth(depth)) return;
  // Neighbours mostly have the same attributes.
  const CCXMLData* neighbour = m_latest[depth];
  m_latest[depth] = CCXMLData::create(tag, neighbour ? neighbour->attributes().size() : 0);
  // The parent is the latest record one depth up, so it must be created before its children.
  // Deeper places keep their old records, so a script has to go down one depth at a time.
  CCGameXmlConfig::xmlConfig->addXmlData(currentTable, m_latest[depth], depth > 0 ? m_latest[depth - 1] : nullptr);
}

void CallCppInterface::addXmlData(std::string_view attribute, std::string_view value, int depth) {
  if (takesDepth(depth)) XmlRecord(m_latest[depth]).set(attribute, value);
}

int config::luaInt(lua_State* lua, int place) {
  using Limits = std::numeric_limits<int>;
  const double number = lua_tonumber(lua, place);
  // NaN would pass through clamp, and converting it to int is undefined. Other numbers are
  // limited, then cut: 1e12 gives 2147483647 and 2.9 gives 2.
  return std::isnan(number) ? 0 : int(std::clamp<double>(number, Limits::min(), Limits::max()));
}

namespace {

using Bridge = CallCppInterface;
using config::luaInt;

constexpr const char* kClassName = "CallCppInterface";

// The view points into Lua's own string and holds only while the value is on the stack. A nil or a
// table gives an empty text, never a null pointer.
std::string_view luaText(lua_State* lua, int place) {
  std::size_t length = 0;
  const char* text = lua_tolstring(lua, place, &length);
  return {text ? text : "", length};
}

// The target is a template argument because Lua takes plain function pointers, which can carry no
// captured state.
template <void (*function)(std::string_view, std::string_view)>
int withTwoTexts(lua_State* lua) {
  function(luaText(lua, 2), luaText(lua, 3));
  return 0;
}

// All are called as methods, so arguments start at place 2. Place 1 is never read: there is one instance, and a
// script could put anything there.
constexpr luaL_Reg kFunctions[] = {
    {"getNum",
     [](lua_State* lua) {
       tolua_pushnumber(lua, Bridge::getNum(luaInt(lua, 2)));
       return 1;
     }},
    {"game_log",
     [](lua_State* lua) {
       // data() suffices, as Lua ends its strings with a zero.
       Bridge::game_log(luaText(lua, 2).data());
       return 0;
     }},
    {"setGameString", withTwoTexts<Bridge::setGameString>},
    {"setGameStringColor", withTwoTexts<Bridge::setGameStringColor>},
    {"setGameDebugString", withTwoTexts<Bridge::setGameDebugString>},
    {"setGeneralConfig",
     [](lua_State* lua) {
       Bridge::setGeneralConfig(luaInt(lua, 2), luaText(lua, 3), luaText(lua, 4));
       return 0;
     }},
    {"getInterface",
     [](lua_State* lua) {
       tolua_pushusertype(lua, Bridge::getInterface(), kClassName);
       return 1;
     }},
    {"initCallCreateXmlData",
     [](lua_State*) {
       Bridge::getInterface()->initCallCreateXmlData();
       return 0;
     }},
    {"createXmlData",
     [](lua_State* lua) {
       Bridge::getInterface()->createXmlData(luaText(lua, 2), luaInt(lua, 3));
       return 0;
     }},
    {"addXmlData",
     [](lua_State* lua) {
       Bridge::getInterface()->addXmlData(luaText(lua, 2), luaText(lua, 3), luaInt(lua, 4));
       return 0;
     }},
};

}  // namespace

// Each beginmodule leaves a table on the stack that its endmodule takes off, so they must pair.
// The functions land in the class because its module is the innermost one open.
void CallCppInterface::bind(lua_State* lua) {
  tolua_open(lua);
  tolua_usertype(lua, kClassName);
  tolua_module(lua, nullptr, 0);
  tolua_beginmodule(lua, nullptr);
  // Without a collector Lua never deletes the instance that getInterface hands it.
  tolua_cclass(lua, kClassName, kClassName, "", nullptr);
  tolua_beginmodule(lua, kClassName);
  for (const auto& [name, function] : kFunctions) tolua_function(lua, name, function);
  tolua_endmodule(lua);
  tolua_endmodule(lua);
}
