#include "config/loading.h"

#include "config/entity_manager.h"
#include "config/lua_loader.h"
#include "config/texts.h"
#include "config/xml_config.h"
#include "platform/clock.h"
#include "platform/log.h"

std::atomic<int> xml_load_status{kXmlNotLoaded};

namespace {

constexpr int kScriptTables = int(XML_NAME::Skill) + 1;
constexpr int kLoadStages = 9;
constexpr double kSecondsPerStep = 0.1;

void reachStage(int stage) { CCGameXmlConfig::loadSteps = stage * 100 / kLoadStages; }
double processorSeconds() { return double(std::clock()) / CLOCKS_PER_SEC; }

void callScript(const char* function, const std::vector<std::string>& arguments = {}) {
  XmlLuaManager::sharedHD()->callLuaFunction(XmlLuaManager::kLoaderScript, function, arguments);
}

std::vector<std::string> updatedModules() {
  std::vector<std::string> modules;
  for (const auto& [path, version] : config::updatedFiles()) {
    if (path.find("lua") != std::string::npos)
      TextTools::replaceStr(modules.emplace_back("Update/" + path), ".lua", "");
  }
  return modules;
}

}  // namespace

void CCGameXmlConfig::LoadGameXmlConfig() {
  reachStage(0);
  const double start = processorSeconds();
  logDebug("%f", start);

  if (const auto modules = updatedModules(); !modules.empty()) callScript("addTableData", modules);
  for (int id = 0; id < kScriptTables; ++id) {
    const std::string name = TextTools::getXmlName(XML_NAME(id));
    XmlLuaManager::sharedHD()->callLuaCreateXmlData(XmlLuaManager::kLoaderScript, "getLuaTableToCppData", XML_NAME(id),
                                                    name);
    reachStage(id);
    logDebug("load %s end", name.c_str());
  }
  callScript("getGeneralConfig");
  reachStage(kScriptTables);
  callScript("getGameStrs", {TextTools::getXmlName(XML_NAME::Text)});
  reachStage(kScriptTables + 1);

  logDebug("%f", processorSeconds() - start);
  logInfo("XML_END");
}

void config::loadPreTexts() { callScript("getGamePreStrs", {TextTools::getXmlName(XML_NAME::PreText)}); }

void config::loadStartUpTables() {
  // A reconnect during the load starts a second loading thread, which must only wait for the first.
  static std::mutex oneLoader;
  std::lock_guard guard(oneLoader);
  if (xml_load_status != kXmlNotLoaded) return;

  logDebug("load game xml config");
  CCGameXmlConfig::LoadGameXmlConfig();
  logDebug("load game xml config End");

  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  store.initGameConfig();
  store.initWorldFightMapCfg();
  store.initOtherXMLCfg();
  logInfo("load game xml config end");

  xml_load_status = kXmlLoaded;
  logDebug("%s", TextTools::getDebugString("xml.load.success").c_str());
}

void config::runProgressToEnd() {
  auto& steps = CCGameXmlConfig::loadSteps;
  for (int step = steps; step < 100; step = steps) {
    steps.compare_exchange_strong(step, step + 1);
    clocks::sleep(kSecondsPerStep);
  }
}
