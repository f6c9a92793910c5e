// How far the links of a general are: two conditions of the first, one of each other.

#include "config/lookups/general_lookups.h"
#include "host/server/sample.h"
#include "protocol/requests/generals.h"

SAMPLE(Packet_C2S_SwornConditionInfo) {
  Packet_S2C_SwornConditionInfo info;
  info.generalId = request.generalId;
  const int group = GeneralLookups::judegeGenerralIsHaveLinkById(request.generalId);
  for (XmlRecord link : GeneralLookups::getGeneralLinkDataByGeneralID(group))
    info.links.push_back({u32(link.ident()), info.links.empty() ? 2u : 1u});
  reply(info);
}
