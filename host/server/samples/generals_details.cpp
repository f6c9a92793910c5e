// A general's soldier limit and the sources of his extra attributes.

#include "host/server/samples/generals_training.h"
#include "protocol/requests/generals.h"
#include "protocol/window_answers.h"

SAMPLE(Packet_C2S_GeneralLimitSoldierNum) {
  if (SGeneralInfo* general = reply.lord.general(request.generalId)) {
    general->soldierLimit = request.limit;
    fillUp(*general);
    reply.general(request.generalId);
  }
  reply.answer<Packet_S2C_GeneralLimitSoldierNum>(request.generalId, request.limit);
}

SAMPLE(Packet_C2S_GeneralExtraAttrCompositions) {
  Packet_S2C_GeneralAttrCompositions sources;
  sources.groups = {{{12.5, 8, 5, 6.25, 3, 0, 10, 0}, {11, 6, 5, 4.5, 3, 0, 12, 0}, {9.6, 2, 5, 3, 3, 0, 4, 0}}};
  reply(sources);
}
