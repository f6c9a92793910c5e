// The links of generals: two conditions of the first are met, one of each other.

#include "host/server/samples/generals_links.h"

#include "config/lookups/general_lookups.h"
#include "host/server/sample.h"
#include "protocol/requests/generals.h"

std::vector<SwornCondition> linksOf(u32 generalId) {
  std::vector<SwornCondition> links;
  const int group = GeneralLookups::judegeGenerralIsHaveLinkById(generalId);
  for (XmlRecord link : GeneralLookups::getGeneralLinkDataByGeneralID(group))
    links.push_back({u32(link.ident()), links.empty() ? 2u : 1u});
  return links;
}

namespace {

void tellLinks(Reply& reply, u32 generalId) {
  Packet_S2C_SwornConditionInfo info;
  info.generalId = generalId;
  info.links = linksOf(generalId);
  reply(info);
}

}  // namespace

AT_EVERY_LOGIN {
  for (const SGeneralInfo& general : reply.lord.generals) tellLinks(reply, general.generalId);
}

SAMPLE(Packet_C2S_SwornConditionInfo) { tellLinks(reply, request.generalId); }
SAMPLE(Packet_C2S_RecruitGeneral) { tellLinks(reply, request.generalId); }
