#include "protocol/arena.h"
#include "protocol/character.h"
#include "protocol/requests/arena.h"
#include "state/globel_value.h"
#include "support/window_tour.h"

using namespace Protocol;

static Packet_S2C_LoadAthleticsInfo someRivals() {
  Packet_S2C_LoadAthleticsInfo info;
  info.boughtTimes = 2;
  for (const char* name : {"曹孟德", "孙仲谋", "刘玄德"}) info.opponents.emplace_back().playerName = name;
  return info;
}

static void serve(Robot& r, const std::string&) {
  if (r.timesSent<Packet_C2S_EnterAthletics>()) r.answer(3667, someRivals());
}

TOUR_WINDOWS("tests/ui/example", .serve = serve);

TEST(RivalsWindow, SellsAChallengeAfterAsking) {
  Robot r;
  GlobelValue::charInfo.gold = 30;
  EXPECT_TRUE(r.open("RivalsWindow").waiting());
  r.answer(3667, someRivals()).run(0.1);
  EXPECT_TRUE(r.sees("孙仲谋"));

  EXPECT_TRUE(r.tap("example.buy").sees("30"));
  r.snapshot("question").tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_AthleticsBuyTimes>(), 1);
  r.answer(3671, Packet_S2C_AthleticsBuyTimes()).run(0.1);
  EXPECT_TRUE(r.toasted("example.done"));

  r.tap("example.buy").tap("comfirm");  // 40 now
  EXPECT_TRUE(r.toasted("goldNotEnough"));
  EXPECT_EQ(r.timesSent<Packet_C2S_AthleticsBuyTimes>(), 1);
}
