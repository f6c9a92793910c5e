#include "host/server/samples/running_activity.h"
#include "protocol/activity_kinds.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"

namespace {

constexpr u16 kFree = 3, kBaseCost = 20, kCostStep = 10, kCostCap = 50;
constexpr ShakeResult kResults[] = {
    {{{{1, 5000}, {kItem, 1021}}}, 2}, {{{{10, 2000}, {3, 300}}}, 5}, {{{{kItem, 1011}, {1, 8000}}}, 10}};

const RunningActivity kShake{ActivityKind::kShake, "摇摇乐", ""};

struct Shakes {
  u32 used = 0;
};

}  // namespace

SAMPLE(Packet_C2S_LOAD_ACTIVITY_SHAKE_INFO) {
  reply.answer<Packet_S2C_LoadActivityShakeInfo>(kFree, kBaseCost, kCostStep, kCostCap, reply.kept<Shakes>().used,
                                                 RunningActivity::kRunsFor, kResults[2]);
}

SAMPLE(Packet_C2S_ACTIVITY_SHAKE) {
  const u32 before = reply.kept<Shakes>().used;
  if (before >= kFree) reply.pay(kGold, std::min<u32>(kBaseCost + kCostStep * (before - kFree), kCostCap));
  ++reply.kept<Shakes>().used;
  const ShakeResult& result = kResults[before % std::size(kResults)];
  for (auto [type, value] : result.prizes) {
    for (u32 times = 0; times < result.multiple; ++times) reply.grant({{int(type), 0, value}});
  }
  reply.answer<Packet_S2C_ActivityShake>(result);
}
