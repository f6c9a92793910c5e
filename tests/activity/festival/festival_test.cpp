#include "protocol/festival.h"
#include "host/server/sample.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/festival");

TEST(Festival, ABonusIsToldInFullPercents) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LoadFestivalInfo>().open("CCFetisvalDialog").run(0.2);
  Packet_S2C_LoadFestivalInfo info;
  info.bonuses = {0.29, 0, 0.25, 2};
  EXPECT_TRUE(r.answer(info).run(0.3).sees("29%") && r.sees("25%") && r.sees("2个"));
}

TEST(Festival, GiftsAreOpenedOneATapAndTheTargetIsClaimed) {
  Robot r;
  r.logIn().open("CCFetisvalDialog").answered().run(0.2);
  EXPECT_TRUE(r.sees("剩余3天") && !r.sees("%")) << "nothing pays more meanwhile";
  for (int tap = 0; tap < 4; ++tap) r.tapAt({315, 60}).answered().run(0.2);
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawFestivalGift>(), 3);
  EXPECT_TRUE(r.toasted("获得1000银币"));

  r.open("CCFestivalReward").answered().run(0.2);
  EXPECT_TRUE(r.sees(strf("银币*%d", 100 * r.lord().cityLevel())));
  r.tapAt({400, 130});
  EXPECT_EQ(r.sent<Packet_C2S_FestivalActivityDrawReward>().targetValue, 300u);
}

TEST(Festival, HisLeviesBringPointsAndGifts) {
  Robot r;
  r.logIn().open("CCFetisvalDialog").answered().run(0.2);
  for (int tap = 0; tap < 3; ++tap) r.tapAt({315, 60}).answered().run(0.2);
  for (int levy = 0; levy < 4; ++levy) Packet_C2S_ForceCollection().send(), r.answered();
  Packet_C2S_LoadFestivalInfo().send();
  r.answered();
  EXPECT_EQ(GlobelValue::loadFestivalInfo.points, 320u + 80);
  EXPECT_EQ(GlobelValue::loadFestivalInfo.giftsLeft, 1u);
}
