#pragma once

#include "fixture.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"

using Tools = CCDataTools;

// A player with a main building, and only the tables that the test puts.
struct LookupTest : ConfigTest {
  using enum XML_NAME;

  Protocol::Packet_S2C_CharInfo& me = GlobelValue::charInfo;
  Protocol::CityBuilding mainBuilding;

  LookupTest() { GlobelValue::buildings[0] = &mainBuilding; }
  ~LookupTest() override { GlobelValue::buildings[0] = nullptr; }

  static void put(XML_NAME table, const std::string& rows) { tables::put(table, "<R>" + rows + "</R>"); }
  static Ints idents(const XmlRecords& records) { return records.integers("ident"); }

  // Each case is an argument and what the look-up gives for it.
  template <class Result = int, class Argument = int>
  static void expectEach(auto lookUp, std::vector<std::pair<Argument, Result>> cases, int line = __builtin_LINE()) {
    for (const auto& [argument, result] : cases) {
      EXPECT_EQ(lookUp(argument), result) << "line " << line << ", for " << testing::PrintToString(argument);
    }
  }
};
