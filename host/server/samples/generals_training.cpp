// Training slots and reincarnations. Training itself and breakthroughs are in ui_generals.cpp.

#include "host/server/samples/generals_training.h"

#include "generals/training/merit.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"

namespace {

void setReincarnations(SGeneralInfo& general, int count) {
  general.reincarnationTimes = count;
  general.rebirthLevel = 5 * count + 60;
  reckon(general);
}

}  // namespace

VETERAN {
  for (SGeneralInfo& general : lord.generals) setReincarnations(general, std::max(0, (general.level - 55) / 5));
}

SAMPLE(Packet_C2S_AddTrainSolt) {
  u8& slots = reply.lord.character.trainSlots;
  reply.pay(kGold, std::max(0, slots * 50 - 100));
  reply(request, u8{0}, ++slots);
}

SAMPLE(Packet_C2S_Reincarnation) {
  constexpr u8 kKeepsLevel = 1;
  SGeneralInfo* general = reply.lord.general(request.generalId);
  if (!general) return;
  if (general->level < general->rebirthLevel) setLevel(*general, general->rebirthLevel);
  setReincarnations(*general, general->reincarnationTimes + 1);
  reply(request, request.generalId, general->reincarnationTimes, general->rebirthLevel, kKeepsLevel);
  reply.general(request.generalId);
}

SAMPLE(Packet_C2S_ONEKEY_Reincarnation) {
  if (SGeneralInfo* general = reply.lord.general(request.generalId)) {
    const int level = std::min(generals::levelAfter(request.targetCount), reply.lord.cityLevel());
    reply.pay(kMerit, i64(generals::reincarnationCost(general->level, general->reincarnationTimes, level,
                                                      request.targetCount)));
    setReincarnations(*general, u8(request.targetCount));
    setLevel(*general, level);
    reply.general(request.generalId);
  }
  reply(request, u32{0});
}
