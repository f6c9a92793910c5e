// The looks of generals.

#include "config/lookups/general_lookups.h"
#include "config/xml_config.h"
#include "host/server/sample.h"
#include "protocol/requests/generals.h"
#include "protocol/skin.h"

namespace {

XmlRecords skins() { return config::table(XML_NAME::GeneralSkin).children("General"); }

}  // namespace

AT_LOGIN {
  Packet_S2C_ExtraGeneralSkinLink withSkins;
  withSkins.skinIds = {1};
  reply(withSkins);
}

FALLBACK(Packet_C2S_ExtraGeneralSkinList) {
  std::map<u32, u32> sums;
  const int link = GeneralLookups::judegeGenerralIsHaveLinkById(request.generalId);
  for (XmlRecord effect : skins().where("generalId", link).children("Effect"))
    sums[effect.ident()] += effect.integer("value");
  Packet_S2C_ExtraGeneralSkinList list;
  list.generalId = request.generalId;
  for (auto [effect, sum] : sums) list.effects.push_back({effect, sum});
  reply.answer<Packet_S2C_ExtraGeneralSkinList>(list);
}

SAMPLE(Packet_C2S_ExtraGeneralSkinUse) {
  if (SGeneralInfo* general = reply.lord.general(request.generalId)) general->currentSkinId = request.skinId;
  reply.general(request.generalId);
  reply.answer<Packet_S2C_ExtraGeneralSkinUse>(request.skinId, request.generalId);
}
