// The tags that players have given to generals.

#include "host/server/sample.h"
#include "protocol/evaluation.h"
#include "protocol/requests/generals.h"

namespace {
struct Votes {
  std::map<i32, i32> tagByGeneral;
};
}  // namespace

AT_EVERY_LOGIN {
  Packet_S2C_GeneralEvaluate tagged;
  for (const auto& [general, tag] : reply.kept<Votes>().tagByGeneral) tagged.generalIds.push_back(general);
  reply.answer<Packet_S2C_GeneralEvaluate>(tagged);
}

SAMPLE(Packet_C2S_GeneralEvaluateInfo) {
  const auto& votes = reply.kept<Votes>().tagByGeneral;
  const auto own = votes.find(request.generalId);
  Packet_S2C_GeneralEvaluateInfo info;
  for (u32 tag = 2; tag <= 8; ++tag) {
    const bool voted = own != votes.end() && u32(own->second) == tag;
    info.tags.push_back({tag, (tag * 17 + u32(request.generalId) * 7) % 40 + voted});
  }
  reply(info);
}

SAMPLE(Packet_C2S_GeneralEvaluateAdd) {
  reply.kept<Votes>().tagByGeneral[request.generalId] = request.evaluateId;
  reply.answer<Packet_S2C_GeneralEvaluateAdd>(request.generalId, request.evaluateId);
}
