#include "config/activity_lookups.h"

#include "config/xml_config.h"

namespace {

XmlRecords jars() { return config::table(XML_NAME::Jug).children("Range"); }

}  // namespace

std::string ActivityLookups::getActivitiesHyperTextStr(const std::string& ident, int position) {
  const XmlRecord text = config::table(XML_NAME::ActivitiesText).children("HyperText").where("ident", ident).last();
  return text.children("String")[position].content();
}

XmlRecords ActivityLookups::getPlayJarJugs() { return jars().first().children("Reward"); }
XmlRecords ActivityLookups::getPlayJarJugsByType(int state) { return jars().find("state", state).children("Reward"); }

int PassportLevels::getCurlvExpNeed(int level) {
  const XmlRecords levels = config::table(XML_NAME::PassPortData).section("Levels", "Level");
  return levels.find("level", std::min(level, kEvenFrom) + 1).integer("needExp");
}
