/*
 * Looks up ships, their materials and the goods of the sea trade. A ship's record holds a
 * soldierId, and its picture and name come from the Soldier table through that id, so ship ids and
 * soldier ids must not be mixed up. Materials have two sources: the list under a ship says what it
 * needs, while the Material table describes each material.
 */
#include "config/lookups/ship_lookups.h"

#include "config/xml_config.h"

using config::table;

namespace {

XmlRecords ships() { return table(XML_NAME::Ship).children("Ship"); }
XmlRecord ship(int shipId) { return ships().byIdent(shipId); }
XmlRecords soldiers() { return config::loadedTable(XML_NAME::Soldier).children("Soldier"); }
XmlRecords goods() { return table(XML_NAME::SeaTradeGoods).children("Goods"); }

}  // namespace

int ShipLookups::getShipSkill(int shipId) { return ship(shipId).integerOr("skillId", -1); }
int ShipLookups::getShipSoldierId(int shipId) { return ship(shipId).integerOr("soldierId", -1); }
int ShipLookups::getShipNavyLevel(int shipId) { return ship(shipId).integerOr("navyLevel", -1); }
int ShipLookups::getSeaShipIdent(int shipId) { return ship(shipId).integer("soldierId"); }
int ShipLookups::getShipCostGold(int shipId) { return ship(shipId).integer("gold"); }
int ShipLookups::getShipCost(int shipId) { return ship(shipId).integer("cost"); }

XmlRecords ShipLookups::getShipMaterial(int shipId) { return ship(shipId).section("Materials", "Material"); }
// Ship 1 is of type 1 whatever its materials say.
int ShipLookups::getShipTypeId(int shipId) {
  return shipId == 1 ? 1 : getShipMaterial(shipId).first().integerOr("type", 1);
}

// Where several records share the ident, the last one counts. The path is empty when either the
// ship or its soldier is missing.
std::string ShipLookups::getShipsPath(int shipId) {
  const XmlRecord record = ships().where("ident", shipId).last();
  const XmlRecord soldier = record ? soldiers().byIdent(record.integer("soldierId")) : nullptr;
  return soldier ? "Image/Soldier/" + soldier.text("file") : "";
}

// These ids fit getSeaShipName, but not the lookups that take a ship id.
std::vector<int> ShipLookups::getNavyLevel(int navyLevel) {
  return ships().upTo("navyLevel", navyLevel).integers("soldierId");
}
// Takes a soldier's id; for a ship, pass the result of getSeaShipIdent.
std::string ShipLookups::getSeaShipName(int soldierId) { return soldiers().byIdent(soldierId).text("name"); }
int ShipLookups::getSeaShipIdentByIdent(std::string_view soldierName) {
  return soldiers().find("name", soldierName).integerOr("ident", -1);
}

XmlRecord ShipLookups::getShipMaterialInfo(int material) {
  return table(XML_NAME::Material).children("Material").byIdent(material);
}
std::string ShipLookups::getMaterialName(int material) { return getShipMaterialInfo(material).text("name"); }
// The description is the text inside a child element, not an attribute like the name.
std::string ShipLookups::getMaterialContent(int material) {
  return getShipMaterialInfo(material).child("Content").content();
}

// A missing material gives the word "error" instead of an empty path, so a test for emptiness
// doesn't catch it.
std::string ShipLookups::getShipImagePath(int material) {
  const XmlRecord record = getShipMaterialInfo(material);
  return record ? "Image/" + record.text("icon") : "error";
}

XmlRecord ShipLookups::getSeaTradeGoodInfo(int goodsId) { return goods().byIdent(goodsId); }
std::string ShipLookups::getSeaTradeGoodName(int goodsId) { return getSeaTradeGoodInfo(goodsId).text("name"); }
XmlRecords ShipLookups::getSeaTradeInfo(int level) { return goods().upTo("appearLevel", level); }
