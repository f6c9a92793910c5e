// The looks of generals.

#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "host/server/samples/generals_training.h"
#include "protocol/requests/generals.h"
#include "protocol/skin.h"
#include "state/general_data.h"

namespace {

XmlRecords skins() { return config::table(XML_NAME::GeneralSkin).children("General"); }

// What all his looks add, by effect.
std::map<u32, u32> bonusesOf(u32 generalId) {
  std::map<u32, u32> sums;
  const int link = GeneralLookups::judegeGenerralIsHaveLinkById(generalId);
  for (XmlRecord effect : skins().where("generalId", link).children("Effect"))
    sums[effect.ident()] += effect.integer("value");
  return sums;
}

}  // namespace

void reckon(SGeneralInfo& general) {
  const XmlRecord row = StoreLookups::getGeneralInfo(general.generalId),
                  look = GeneralData::getGeneralSkinInfo(general.currentSkinId);
  auto bonuses = bonusesOf(general.generalId);
  const auto sum = [&](const char* base, const char* growth, u32 effect) {
    return u16(row.number(base) + general.reincarnationTimes * (row.number(growth) + look.number(growth)) + 1e-6 +
               bonuses[effect]);
  };
  general.leader = sum("leader", "leaderIncrease", 27);
  general.strength = sum("strength", "strengthIncrease", 28);
  general.intellect = sum("intellect", "intellectIncrease", 29);
  general.skillId = look && look.integer("skinType") == 0 ? look.integer("skillID") : row.integer("skillId");
}

AT_LOGIN {
  Packet_S2C_ExtraGeneralSkinLink withSkins;
  withSkins.skinIds = {1};
  reply(withSkins);
}

FALLBACK(Packet_C2S_ExtraGeneralSkinList) {
  Packet_S2C_ExtraGeneralSkinList list;
  list.generalId = request.generalId;
  for (auto [effect, sum] : bonusesOf(request.generalId)) list.effects.push_back({effect, sum});
  reply.answer<Packet_S2C_ExtraGeneralSkinList>(list);
}

SAMPLE(Packet_C2S_ExtraGeneralSkinUse) {
  if (SGeneralInfo* general = reply.lord.general(request.generalId)) {
    general->currentSkinId = request.skinId;
    reckon(*general);
  }
  reply.general(request.generalId);
  reply.answer<Packet_S2C_ExtraGeneralSkinUse>(request.skinId, request.generalId);
}
