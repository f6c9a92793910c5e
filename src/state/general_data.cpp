#include "state/general_data.h"

#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/formation.h"
#include "protocol/general.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"

ForPlayer<std::map<i32, Protocol::Packet_S2C_ExtraGeneralSkinList>> GeneralData::s_extraGeneralSkinList;
ForPlayer<Protocol::Packet_S2C_ExtraGeneralSkinLink> GeneralData::s_extraGeneralSkinLink;
ForPlayer<Protocol::Packet_S2C_ExtraGeneralAllSkinList> GeneralData::s_extraGeneralAllSkinList;
ForPlayer<Protocol::Packet_S2C_ExtraGeneralSkinActivite> GeneralData::s_extraGeneralSkinActive;
ForPlayer<Protocol::Packet_S2C_ExtraGeneralSkinUse> GeneralData::s_extraGeneralSkinUse;

namespace {

constexpr int kDefaultSkin = 1;

XmlRecords skins() { return config::table(XML_NAME::GeneralSkin).children("General"); }

}  // namespace

XmlRecord GeneralData::getGeneralSkinInfo(int skinId) { return skins().byIdent(skinId); }

std::vector<int> GeneralData::getAllSkins(int generalId) {
  return skins().where("generalId", generalId).integers("ident");
}

int GeneralData::getCurSkinId(int generalId) {
  if (const auto* general = roster::findGeneral(generalId); general && general->currentSkinId != 0)
    return general->currentSkinId;
  const int link = GeneralLookups::judegeGenerralIsHaveLinkById(generalId);
  return skins().find("generalId", link, "skinType", kDefaultSkin).ident();
}

int GeneralData::getGeneralSkinCamp(int skinId) {
  const XmlRecord link =
      GeneralLookups::getGeneralLinkCfgByIdent(getGeneralSkinInfo(skinId).integerOr("generalId", -1));
  return StoreLookups::getGeneralInfo(link.integer("general")).integer("camp");  // of the first in the list
}

int GeneralData::getSkinAddValue(int generalId, int attr) {
  const auto known = s_extraGeneralSkinList.find(generalId);
  if (known == s_extraGeneralSkinList.end()) return 0;
  const auto* effect = findBy(known->second.effects, &Protocol::skinEffect::effectType, attr);
  return effect ? effect->effectValue : 0;
}

bool GeneralData::checkHasSkins(int id) { return holds(s_extraGeneralSkinLink.skinIds, id); }

bool GeneralData::checkHasSkin(int id) { return holds(s_extraGeneralAllSkinList.skinIds, id); }

void GeneralData::updateGeneralEquips(int oldId, int newId) { bag::changeWearer(oldId, newId); }

void GeneralData::updateGeneralFormations(int oldId, int newId) {
  for (auto& formation : GlobelValue::allFormationInfo.formationList)
    if (auto* member = findBy(formation.members, &Protocol::FormationMember::generalId, oldId))
      member->generalId = newId;
}
