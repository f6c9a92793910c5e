#include "host/server/samples/running_activity.h"
#include "host/server/samples/seasons.h"
#include "platform/log.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/red_envelopes.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/mini_games.h"

namespace {

constexpr u8 kRedEnvelopes = ActivityKind::kRedEnvelopes;
constexpr u32 kShare = 88, kEnvelopes = 100;
// From the login. None is open then, since its button would stand in the middle of the city.
constexpr int kWaveStarts[] = {-7200, -3600, 900, 3600, 7200};

struct Rain {
  u32 since = 0;
  std::vector<RedPacket> taken{{kEnvelopes}, {63}, {}, {}, {}};
  std::vector<RedPacketReward> shares;
};

}  // namespace

// No RunningActivity, whose content is fixed: this one holds times of day.
IN_SEASON(kFestivals) {
  reply.kept<Rain>().since = reply.now();
  reply.answer<Packet_S2C_ActivityDay>(kRedEnvelopes, Str<99>("抢红包"), 0, 0u,
                                       reply.now() + RunningActivity::kRunsFor);
}

SAMPLE(Packet_C2S_ActivityInfo) {
  if (request.activityId != kRedEnvelopes) return;
  const u32 since = reply.kept<Rain>().since;
  std::string waves;
  for (int start : kWaveStarts)
    waves += strf(R"(%s"%u": [%u, 5000, %u])", waves.empty() ? "" : ",", since + start, kGold, kEnvelopes);
  reply.answer<Packet_TEMP_ActivityInfo>(0u, u32{kRedEnvelopes}, u64{since}, u64{since + RunningActivity::kRunsFor},
                                         "{" + waves + "}");
}

SAMPLE(Packet_C2S_RedPacketsInfo) {
  Packet_S2C_RedPacketsRewardInfo shares;
  shares.rewards = reply.kept<Rain>().shares;
  reply(shares);
  Packet_S2C_RedPacketsInfo taken;
  taken.packets = reply.kept<Rain>().taken;
  reply(taken);
}

SAMPLE(Packet_C2S_RedPacketsGrab) {
  Rain& rain = reply.kept<Rain>();
  if (request.waveIndex < rain.taken.size()) ++rain.taken[request.waveIndex].count;
  rain.shares.push_back({request.waveIndex, kShare});
  reply.lord.gain(kGold, kShare);
  reply(request, request.waveIndex, kGold, kShare);
}
