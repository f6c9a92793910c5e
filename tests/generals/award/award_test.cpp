#include "generals/award/award_panel.h"
#include "generals/award/restructure_panel.h"
#include "host/server/sample.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "support/window_tour.h"
#include "ui/generals/host_window.h"

using namespace generals;

TOUR_WINDOWS("src/generals/award");

namespace {

void showAwardOf(Robot& r, std::initializer_list<u32> ids) {
  auto* window = make<HostWindow>(em_GeneralType::Award);
  window->generals->setGeneralAwardPanel(window->add(make<GeneralAwardPanel>(), {}));
  r.show(window->listing(ids)).answered();
}

}  // namespace

TEST(Award, CostsFollowTheMissingExperience) {
  using P = GeneralAwardPanel;
  for (auto [missing, costs] : std::map<int, std::array<int, 5>>{{0, {}},
                                                                 {10, {4, 2, 1, 400000, 1}},
                                                                 {11, {4, 2, 1, 440001, 2}},
                                                                 {60000, {20000, 6667, 2400, INT32_MAX, 6000}}}) {
    P::updateCostNum(missing);
    const std::array<int, 5> told{P::ms_costBaozi, P::ms_costMeat, P::ms_costWine, P::ms_costSilver, P::ms_costReward};
    EXPECT_EQ(told, costs);
  }
}

TEST(Award, AsksOnceAndThenFeedsWhileHeld) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (auto [food, count] : {std::pair{26, 3000}, {27, 2}, {28, 9}}) lord.stocks[{food, 0}] = count;
  });
  showAwardOf(r, {2});
  EXPECT_TRUE(r.snapshot("normal").tap("allactivity.jiu").sees("9美酒"));
  r.tap("c206_1.png").tap("comfirm").answered();
  EXPECT_TRUE(r.sees("0/235"));

  r.press({210, 130}).run(1.3).lift().answered();
  const int fed = r.timesSent<Packet_C2S_RewardGeneral>();
  EXPECT_GT(fed, 2);
  EXPECT_EQ(r.run(1).timesSent<Packet_C2S_RewardGeneral>(), fed);

  r.tell([](Reply& reply) { reply.lord.character.silver = 0; }).run(5).press({495, 130}).run(1.5).lift();
  EXPECT_EQ(r.toasts(), std::vector<std::string>{"银币不足"});
}

TEST(Award, ATokenIsPaidInTokens) {
  static constexpr int kTokens = 36;
  Robot r;
  r.logIn([](Lord& lord) { lord.stocks[{int(kTokens), 0}] = 30; });
  showAwardOf(r, {2});
  const u64 silver = r.lord().character.silver;
  EXPECT_TRUE(r.tap("dialog.award.reward").sees("21犒赏令"));
  r.tap("comfirm").answered();
  EXPECT_EQ(r.lord().owns(kTokens), 9);
  EXPECT_EQ(r.lord().character.silver, silver);
}

TEST(Award, AFeastBringsTheSoldiersThatItNames) {
  Robot r;
  r.logIn([](Lord& lord) { lord.stocks[{26, 0}] = 100; }).open("CCAwardDialog").answered().tap("关羽").answered();
  const u32 before = roster::findGeneral(2)->soldierMax;
  r.tap("allactivity.baozi").tap("comfirm").answered();
  EXPECT_EQ(roster::findGeneral(2)->soldierMax, before + 10);
}

TEST(Award, SeniorLevelsAreBoughtUpToTheLast) {
  Robot r;
  r.logIn([](Lord& lord) { lord.generals.resize(1); });
  showAwardOf(r, {1});
  u32& materials = GlobelValue::g_RewardGeneralResourceInfo.counts[4];
  materials = 4;
  EXPECT_TRUE(r.snapshot("senior").tap("c281_1.png").toasted("etched.zhuzao.text11"));
  materials = 5;
  r.tap("c281_1.png").tap("comfirm").answered();
  EXPECT_TRUE(r.sees("211"));

  r.withhold<Packet_C2S_LoadRewardGeneralInfo>();
  for (auto [level, fed, bought] :
       {std::tuple{199u, true, false}, {200u, false, true}, {299u, false, true}, {300u, false, false}}) {
    r.find<CCGeneralsPanel>()->updateGeneralInfo();
    r.answer<Packet_S2C_LoadRewardGeneralInfo>(u32{1}, level, u32{0}).run(0.1);
    EXPECT_EQ(r.sees("allactivity.baozi"), fed) << level;
    EXPECT_EQ(r.sees("c281_1.png"), bought) << level;
  }
  EXPECT_TRUE(r.sees("d1141.png"));
}

TEST(Award, WaitsForTheLevelOfTheGeneralShown) {
  Robot r;
  r.logIn();
  showAwardOf(r, {2, 3});
  r.withhold<Packet_C2S_LoadRewardGeneralInfo>()
      .tap("张飞")
      .answer<Packet_S2C_LoadRewardGeneralInfo>(u32{2}, u32{77}, u32{1})
      .run(0.1);
  EXPECT_FALSE(r.sees("1/415"));
  EXPECT_FALSE(r.tap("allactivity.baozi").asked());
  EXPECT_TRUE(r.answer<Packet_S2C_LoadRewardGeneralInfo>(u32{3}, u32{5}, u32{1}).run(0.1).sees("1/55"));
}

TEST(Award, ThePanelsWithoutAWindowFollowTheList) {
  Robot r;
  r.logIn();
  auto* window = make<HostWindow>();
  auto* reduced = window->add(make<GeneralNewAwardPanel>(), {});
  window->generals->setGeneralNewAwardPanel(reduced);
  window->generals->setRestructionPanel(window->add(make<GeneralRestructionPanel>(), {150, 250}));
  roster::findGeneral(1)->rebirthLevel = 65535;
  EXPECT_TRUE(r.show(window->listing({1})).answered().sees("65535"));
  r.tap("c281_1.png").answered().answer<Packet_S2C_ReceiveReward>().answered();
  EXPECT_EQ(reduced->level, 211);
}

TEST(Award, ASeniorStepThatIsNeverAnsweredCanBeTakenAgain) {
  Robot r;
  r.logIn([](Lord& lord) { lord.generals.resize(1); }).withhold<Packet_C2S_StoreReward>();
  showAwardOf(r, {1});
  GlobelValue::g_RewardGeneralResourceInfo.counts[4] = 5;
  r.tap("c281_1.png").tap("comfirm").run(6, 0.1).answered();
  EXPECT_TRUE(r.tap("c281_1.png").asked());
}

TEST(Award, WhatHeHasFedIsGoneEverywhere) {
  Robot r;
  r.logIn([](Lord& lord) { lord.stocks[{28, 0}] = 12; }).withhold<Packet_C2S_RewardGeneral>();
  showAwardOf(r, {2});
  r.tap("allactivity.jiu").tap("comfirm").answer<Packet_S2C_RewardGeneral>(2u, 12u, 0u, 2u, 3u).run(0.1);
  EXPECT_EQ(GlobelValue::g_RewardGeneralResourceInfo.counts[2], 3u);
}
