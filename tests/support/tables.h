#pragma once

#include "config/xml_config.h"

// Configuration for a test. A Robot has loaded the sample world already; rules without screens need no robot.
//
//   tables::put(XML_NAME::Horses, R"(<Horses><Horse ident="1" star="5"/></Horses>)");
//   tables::putText("horse.title", "马厩");
namespace tables {

// Loads the sample world's texts and start-up tables here and now; its other tables follow on first use. Where no
// package and storage are set yet, they become the packed world and the test's scratch folder.
void loadSampleWorld();

// Replaces a table, and returns its root. Tables that the store indexes on first use must be put before that use.
// Generals (XML_NAME::General), items, soldiers, skills, campaigns and castle texts join those that the store has.
XmlRecord put(XML_NAME table, std::string_view xml);

void putText(std::string_view key, std::string_view text, std::string_view colour = "");

}  // namespace tables
