#include "config/general_lookups.h"

#include "config/texts.h"
#include "config/xml_config.h"

namespace {

XmlRecords links() { return config::table(XML_NAME::GeneralLinkCfg).children("GeneralLink"); }

bool isMember(XmlRecord link, int generalId) {
  const auto members = TextTools::mySplitStr(link.chars("general"), "|");
  return std::any_of(members.begin(), members.end(), [&](auto& id) { return config::toInt(id) == generalId; });
}

}  // namespace

XmlRecord GeneralLookups::getGeneralSuper(int generalId) {
  return config::table(XML_NAME::GeneralSuper).children("General").find("generalId", generalId);
}

XmlRecord GeneralLookups::getGeneralLinkCfgByIdent(int link) { return links().byIdent(link); }

XmlRecords GeneralLookups::getGeneralLinkDataByGeneralID(int link) {
  return config::table(XML_NAME::GeneralLinkData).children("GeneralLink").where("generalId", link);
}

int GeneralLookups::judegeGenerralIsHaveLinkById(int generalId) {
  const auto fits = [&](XmlRecord link) {
    return isMember(link, generalId) && !getGeneralLinkDataByGeneralID(link.ident()).empty();
  };
  return links().findIf(fits).integerOr("ident", -1);
}

XmlRecord GeneralLookups::getGeneralLinkCfg(int generalId) {
  return links().findIf([&](XmlRecord link) { return isMember(link, generalId); });
}

XmlRecord GeneralLookups::getGeneralAppointData(int stageLevel) {
  return config::table(XML_NAME::PointGeneralLvUp).children("Requirement").find("level", stageLevel);
}
