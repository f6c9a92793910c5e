// The festival.

#include "host/server/sample.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"

namespace {

constexpr char kGoalRewards[] = "1x100,2x50,3x20,6x1021";

constexpr u32 kReached = 320, kGoal = 300, kNextGoal = 600;

struct Festival {
  u32 gifts = 3, goal = kGoal;
};

}  // namespace

AT_LOGIN { reply.answer<Packet_S2C_FestivalStat>(u8{0}, Str<99>("端午佳节")); }

SAMPLE(Packet_C2S_LoadFestivalInfo) {
  Packet_S2C_LoadFestivalInfo info;
  info.festivalName = "端午佳节";
  info.festivalText = "粽叶飘香，收益更高：";
  info.points = kReached;
  info.giftsLeft = reply.kept<Festival>().gifts;
  info.secondsLeft = 3 * 86400 + 3661;
  info.bonuses = {0, 0.5, 0.25, 2};
  reply(info);
}

SAMPLE(Packet_C2S_DrawFestivalGift) {
  u32& gifts = reply.kept<Festival>().gifts;
  if (gifts == 0) return reply(request, u8{1}, u8{0}, u32{0});
  const u32 silver = 1000 * gifts--;
  reply.lord.character.silver += silver;
  reply(request, u8{0}, u8{kGold}, silver);
}

SAMPLE(Packet_C2S_FestivalActivityLoad) {
  reply(request, kReached, reply.kept<Festival>().goal, Str<1024>(kGoalRewards));
}

SAMPLE(Packet_C2S_FestivalActivityDrawReward) {
  if (std::exchange(reply.kept<Festival>().goal, kNextGoal) > kReached)
    return reply.answer<Packet_S2C_FestivalActivityDrawReward>(u8{1});
  reply.grant(rewards(kGoalRewards), Show::City);
  reply.answer<Packet_S2C_FestivalActivityDrawReward>(u8{0});
}
