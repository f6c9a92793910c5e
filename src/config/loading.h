#pragma once

#include <atomic>

// How far the start-up tables are. The loading thread sets kXmlLoaded; the loading screen takes it from there.
enum XmlLoadStatus : int { kXmlNotLoaded = 0, kXmlLoaded = 1, kXmlSeenLoaded = 2, kXmlSceneMade = 99 };
extern std::atomic<int> xml_load_status;

namespace config {

// Starts the loader script and takes the texts that are shown before the login.
void loadPreTexts();

// Builds the start-up tables, texts and indexes on the calling thread, then sets xml_load_status.
void loadStartUpTables();

// Runs CCGameXmlConfig::loadSteps up to 100, a step every 100 ms. The loading thread does so before it logs in.
void runProgressToEnd();

}  // namespace config
