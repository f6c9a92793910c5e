#include "config/fight_power.h"
#include "engine/label.h"
#include "host/server/sample.h"
#include "host/server/samples/generals_recruit.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "support/window_tour.h"

using namespace Protocol;

TOUR_WINDOWS("src/generals/links");

TEST(Links, LightOnlyWhatThisGeneralHasMet) {
  Robot r;
  const auto litTexts = [&] {
    return std::ranges::count_if(r.all<Label>(), [](Label* each) { return each->colour() == Colour{97, 244, 48}; });
  };
  Packet_S2C_SwornConditionInfo met;
  met.generalId = 2;
  met.links = {{1, 3}};
  r.logIn().withhold<Packet_C2S_SwornConditionInfo>();
  GlobelValue::s_sAllGeneralLinkData.clear();
  r.answer(met).open("CCGeneralLinkPanle").run(0.3);
  EXPECT_TRUE(r.sees("品质达到紫色"));
  EXPECT_EQ(litTexts(), 0);

  met.generalId = 1;
  met.links = {{1, 2}, {4, 99}};
  r.answer(met).run(0.3);
  EXPECT_EQ(litTexts(), 2 * (2 + 3));
}

TEST(Links, AddWhatTheyTell) {
  Robot r;
  r.logIn().open("CCGeneralLinkPanle").answered().run(0.3);
  EXPECT_TRUE(r.sees("统率+5"));
  EXPECT_GT(FightPower::getGeneralLinkAddPower(1)[FightPower::kEffect27], 0);
}

TEST(Links, OfARecruitCountFromTheStart) {
  constexpr u32 kGuanYu = 2;
  Robot r;
  r.logIn([](Lord& lord) { leaveService(lord, kGuanYu); });
  Packet_C2S_RecruitGeneral::of(kGuanYu).send();
  r.answered();
  EXPECT_GT(FightPower::getGeneralLinkAddPower(kGuanYu)[FightPower::kEffect28], 0);
}
