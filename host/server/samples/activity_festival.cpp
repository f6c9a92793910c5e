// The festival.

#include "host/server/samples/deeds.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"

namespace {

constexpr char kGoalRewards[] = "1x100,2x50,3x20,6x1021";

constexpr u32 kPointsBefore = 180, kPointsADeed = 20, kPointsAGift = 100, kPointsAGoal = 300;

struct Festival {
  u32 opened = 0, goal = kPointsAGoal;
};

// For what the festival's own words name.
u32 points(Reply& reply) {
  auto& done = reply.kept<Deeds>().done;
  return kPointsBefore + kPointsADeed * (done[Deed::Levy] + done[Deed::Training] + done[Deed::Battle]);
}

u32 giftsLeft(Reply& reply) { return points(reply) / kPointsAGift - reply.kept<Festival>().opened; }

}  // namespace

AT_LOGIN { reply.answer<Packet_S2C_FestivalStat>(u8{0}, Str<99>("端午佳节")); }

SAMPLE(Packet_C2S_LoadFestivalInfo) {
  Packet_S2C_LoadFestivalInfo info;
  info.festivalName = "端午佳节";
  info.festivalText = "粽叶飘香，积分换礼。";
  info.points = points(reply);
  info.giftsLeft = giftsLeft(reply);
  info.secondsLeft = 3 * 86400 + 3661;
  reply(info);
}

SAMPLE(Packet_C2S_DrawFestivalGift) {
  const u32 gifts = giftsLeft(reply);
  if (gifts == 0) return reply(request, u8{1}, u8{0}, u32{0});
  ++reply.kept<Festival>().opened;
  const u32 silver = 1000 * gifts;
  reply.lord.character.silver += silver;
  reply(request, u8{0}, u8{kGold}, silver);
}

SAMPLE(Packet_C2S_FestivalActivityLoad) {
  reply(request, points(reply), reply.kept<Festival>().goal, Str<1024>(kGoalRewards));
}

SAMPLE(Packet_C2S_FestivalActivityDrawReward) {
  u32& goal = reply.kept<Festival>().goal;
  if (goal > points(reply)) return reply.answer<Packet_S2C_FestivalActivityDrawReward>(u8{1});
  goal += kPointsAGoal;
  reply.grant(rewards(kGoalRewards), Show::City);
  reply.answer<Packet_S2C_FestivalActivityDrawReward>(u8{0});
}
