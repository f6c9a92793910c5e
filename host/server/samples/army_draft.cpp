// The barracks.

#include "host/server/samples/management_chores.h"
#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "state/draft.h"
#include "state/player.h"

namespace {

constexpr u32 kFreeDraftWait = 30, kFreeSoldiersPerLevel = 100;

struct Barracks {
  u8 freeDrafts = 3;
};

}  // namespace

const TodaysCount kFreeDrafts{[](Reply& reply, Packet_S2C_AssistantSetting& today) {
  today.free_soldier_nums = reply.kept<Barracks>().freeDrafts;
}};

SAMPLE(Packet_C2S_DraftInfo) { reply.answer<Packet_S2C_DraftInfo>(reply.kept<Barracks>().freeDrafts, u32{0}); }

SAMPLE(Packet_C2S_Draft) {
  Packet_S2C_CharInfo& purse = reply.lord.character;
  if (request.kind == draft::kForFood) {
    purse.soldiers += request.count;
    purse.food -= std::min<u64>(purse.food, request.count / draft::kSoldiersPerFood);
    return reply.answer<Packet_S2C_DraftRes>(u32(purse.soldiers), u64(purse.food), u8{0});
  }
  u8& left = reply.kept<Barracks>().freeDrafts;
  if (left > 0) --left;
  purse.soldiers += kFreeSoldiersPerLevel * reply.lord.levels[player::kBarracks];
  reply.lord.wait(Slot::FreeDraft, kFreeDraftWait);
  reply.answer<Packet_S2C_DraftFreeSoldierRes>(left, u32(purse.soldiers), kFreeDraftWait);
}
