#include "config/lookups/army_lookups.h"

#include "config/texts.h"
#include "config/xml_config.h"

using config::table;

namespace {

constexpr int kLastPlainLevel = 200;
constexpr int kLastSeniorLevel = 300;

XmlRecords seniorLevels() { return table(XML_NAME::SeniorArmiesLevel).children("Level"); }
XmlRecords reinforcements() { return table(XML_NAME::ReinforcedSoldier).children("Reinforced"); }

}  // namespace

std::string ArmyLookups::getSoldierIconPath(XmlRecord soldier) {
  if (!soldier) return "";
  std::string path = "Image/Soldier/" + soldier.text("file") + ".png";
  TextTools::replaceStr(path, "BZ", "bz");
  return path;
}

XmlRecord ArmyLookups::getArmiesLevelXml(int level) {
  return table(XML_NAME::ArmiesLevel).children("Effect").where("level", level).last();
}
XmlRecord ArmyLookups::getSeniorArmiesLevelXml(int level) { return seniorLevels().where("level", level).last(); }

std::vector<int> ArmyLookups::getNewSeniorArmiesLevelXml(int level) {
  std::vector<XmlRecord> reached = seniorLevels();
  reached.resize(std::clamp(level, kLastPlainLevel, kLastSeniorLevel) - kLastPlainLevel);
  const XmlRecords effects = XmlRecords(std::move(reached)).children("Effect");
  const auto total = [&](int type) { return effects.where("effectType", type).sum("value"); };
  return {total(27), total(28), total(29)};
}

XmlRecords ArmyLookups::getReinforcedMaterials(int soldierId) {
  return reinforcements().where("oriId", soldierId).last().children("Item");
}

std::map<int, int> ArmyLookups::getReinforcedSoldierIds() {
  std::map<int, int> next;
  for (XmlRecord upgrade : reinforcements()) next.emplace(upgrade.integer("oriId"), upgrade.integer("toId"));
  return next;
}

XmlRecords ArmyLookups::getEliteforceInfos() { return table(XML_NAME::EliteForce).children("EliteForce"); }
XmlRecord ArmyLookups::getEliteforceInfo(int force) { return getEliteforceInfos().byIdent(force); }
int ArmyLookups::getEliteForceConnectSoldierId(int force) { return getEliteforceInfo(force).integer("connectSoldier"); }
XmlRecords ArmyLookups::getElitePosUnlockInfos(int soldierType) {
  return table(XML_NAME::EliteForcePos).children("Soldier").where("type", soldierType).children("ActivationPos");
}
XmlRecord ArmyLookups::getElitePosUnlockInfo(int soldierType, int position) {
  return getElitePosUnlockInfos(soldierType).find("pos", position);
}
XmlRecord ArmyLookups::getEliteSoldierLevelUpInfo(int force, int level) {
  return table(XML_NAME::EliteForceLvUp).children("Level").find("level", level, "eliteForceId", force);
}
