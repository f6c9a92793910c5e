#include "config/lookups/state_lookups.h"
#include "host/server/sample.h"
#include "protocol/arena.h"
#include "protocol/requests/arena.h"
#include "pvp/arena/arena.h"
#include "state/player.h"
#include "support/window_tour.h"

// ---- A feature has this part in host/server/samples/<feature>.cpp.

namespace {
struct Challenges {
  int bought = 2;
};
}  // namespace

SAMPLE(Packet_C2S_EnterAthletics) {
  Packet_S2C_LoadAthleticsInfo info;
  info.boughtTimes = reply.kept<Challenges>().bought;
  for (const char* name : {"曹孟德", "孙仲谋", "刘玄德"}) info.opponents.emplace_back().playerName = name;
  reply(info);
}

SAMPLE(Packet_C2S_AthleticsBuyTimes) {
  int& bought = reply.kept<Challenges>().bought;
  reply.pay(cost_type::kGold, pvp::arena::challengePrice(bought));
  ++bought;
  reply(Packet_S2C_AthleticsBuyTimes());
}

// ---- And this in tests/<feature>/.

TOUR_WINDOWS("tests/ui/example");

TEST(RivalsWindow, SellsAChallengeAfterAsking) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.gold = 50; });
  EXPECT_TRUE(r.open("RivalsWindow").answered().sees("孙仲谋"));

  EXPECT_TRUE(r.tap("example.buy").sees("30"));
  r.snapshot("question").tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("example.done"));
  EXPECT_EQ(player::gold(), 20);

  r.tap("example.buy").tap("comfirm");  // 40 now
  EXPECT_TRUE(r.toasted("goldNotEnough"));
  EXPECT_EQ(r.timesSent<Packet_C2S_AthleticsBuyTimes>(), 1);
}

TEST(RivalsWindow, WaitsForItsRivals) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EnterAthletics>();
  EXPECT_TRUE(r.open("RivalsWindow").run(1).waiting());
  EXPECT_FALSE(r.answer(Packet_S2C_LoadAthleticsInfo()).run(0.1).waiting());
}
