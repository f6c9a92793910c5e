/*
 * Answers questions about generals from several tables, and for tokens also from the player's
 * country and the tokens already exchanged. A general's links come from an index by member, built
 * from the link table on demand. The effects of links are in a second table, keyed by link, and
 * judegeGenerralIsHaveLinkById joins the two. Nothing but that index is kept between calls.
 */
#include "config/lookups/general_lookups.h"

#include "config/entity_manager.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "config/xml_config.h"
#include "state/containers.h"
#include "state/player.h"
#include "state/store/general_growth.h"

using config::table;
using config::types;

namespace {

// Needs gameEntityManager to be set before the first lookup.
const XmlRecords& allGenerals() { return CCGameEntityManager::gameEntityManager->generals.records(); }
XmlRecords links() { return table(XML_NAME::GeneralLinkCfg).children("GeneralLink"); }
XmlRecords specialGenerals() { return table(XML_NAME::GeneralSuper).children("General"); }

// Every row of a roster asks for this, and the table only lists the members of each link.
XmlRecords linksOf(int generalId) {
  static XmlRecord indexed;
  static std::map<int, std::vector<XmlRecord>> byMember;
  const XmlRecord root = table(XML_NAME::GeneralLinkCfg);
  // The index is rebuilt whenever the table's root differs from the one last indexed. Clearing it
  // first drops the records of the old table.
  if (std::exchange(indexed, root) != root) {
    byMember.clear();
    // A link with "12|15" is filed under both 12 and 15. Links keep their table order under each
    // member, which decides what counts as a general's first link.
    for (XmlRecord link : links()) {
      for (const auto& member : TextTools::mySplitStr(link.chars("general"), "|"))
        byMember[config::toInt(member)].push_back(link);
    }
  }
  const auto found = byMember.find(generalId);
  return found != byMember.end() ? XmlRecords(found->second) : XmlRecords();
}

}  // namespace

int GeneralLookups::getGeneralQualityByGeneralId(int generalId) {
  return StoreLookups::getGeneralInfo(generalId).integerOr("qualityType", -1);
}
XmlRecord GeneralLookups::getGeneralInfoExt(int generalId) { return allGenerals().find("nextId", generalId); }
std::string GeneralLookups::getGeneralIconById(int generalId) {
  return CCGameEntityManager::gameEntityManager->generals[generalId].text("icon");
}
XmlRecords GeneralLookups::getGeneralCardItems() { return table(XML_NAME::GeneralCardCfg).children("GeneralCard"); }
XmlRecord GeneralLookups::getGeneralAppointData(int stageLevel) {
  return table(XML_NAME::PointGeneralLvUp).children("Requirement").find("level", stageLevel);
}
std::string GeneralLookups::getTavernCityNameById(int ident) {
  return types("TavernScene").byIdent(ident).text("name");
}
int GeneralLookups::getExPowerByConfig(int collection) {
  return table(XML_NAME::ExPower).children("item").byIdent(collection).integer("TextValue");
}

int GeneralLookups::getHeadPathIcon(int group, int position) {
  return allGenerals().where("type", group)[position].ident();
}

std::vector<std::string> GeneralLookups::getChooseIconByType(int group) {
  constexpr int kOfferedQuality = 2;
  return allGenerals().where("type", group).where("qualityType", kOfferedQuality).texts("icon");
}

XmlRecord GeneralLookups::getGeneralSuper(int generalId) { return specialGenerals().find("generalId", generalId); }
XmlRecord GeneralLookups::getGeneralSuperIdent(int ident) { return specialGenerals().byIdent(ident); }

XmlRecord GeneralLookups::getGeneralLinkCfg(int generalId) { return linksOf(generalId).first(); }
XmlRecord GeneralLookups::getGeneralLinkCfgByIdent(int link) { return links().byIdent(link); }
// The column generalId is matched with the ident of a link here, not of a general;
// judegeGenerralIsHaveLinkById passes one.
XmlRecords GeneralLookups::getGeneralLinkDataByGeneralID(int link) {
  return table(XML_NAME::GeneralLinkData).children("GeneralLink").where("generalId", link);
}

// Walks the general's links in table order and passes over those without effect rows. If links 4
// and 9 name him and only 9 has such rows, the answer is 9.
int GeneralLookups::judegeGenerralIsHaveLinkById(int generalId) {
  const auto hasEffects = [](XmlRecord link) { return !getGeneralLinkDataByGeneralID(link.ident()).empty(); };
  return linksOf(generalId).findIf(hasEffects).integerOr("ident", -1);
}

// With byQuality, the quality entry of that ident comes first, and the ordinary type of the same
// ident serves when there is none.
std::string GeneralLookups::getGeneralLinkTypeForType(int ident, bool byQuality) {
  const XmlRecord catalogue = table(XML_NAME::Types).child("GeneralLinkType");
  const XmlRecord quality = byQuality ? catalogue.children("qualityType").byIdent(ident) : nullptr;
  return (quality ? quality : catalogue.children("Type").byIdent(ident)).text("name");
}

XmlRecords GeneralLookups::getGeneralDes() { return types("GeneralTag"); }
XmlRecord GeneralLookups::getGeneralDesById(int ident) { return getGeneralDes().byIdent(ident); }

XmlRecord GeneralLookups::getTokenInfo(int token) { return table(XML_NAME::Token).children("Token").byIdent(token); }

bool GeneralLookups::tokenCampAllowed(int token) {
  // Camps and countries are numbered differently: camp 1 is country 3, camp 2 is country 1 and
  // camp 3 is country 2.
  constexpr int kCountryOfCamp[] = {0, 3, 1, 2};
  constexpr int kFreeCamp = 4;
  const XmlRecord general = StoreLookups::getGeneralInfo(getTokenInfo(token).integer("generalId"));
  if (!general) return false;
  const int camp = general.integer("camp");
  // Camp 4 suits every country. Any other camp outside 1 to 3 uses entry 0 and so matches only
  // country 0, which also keeps the index inside the array.
  return camp == kFreeCamp || player::country() == kCountryOfCamp[camp > 0 && camp < kFreeCamp ? camp : 0];
}

bool GeneralLookups::tokenExchanged(int token) {
  return !getTokenInfo(token) || holds(GeneralGrowthStore::s_tokenGenerals, token);
}
