#include "host/server/sample.h"
#include "protocol/campaign.h"
#include "protocol/general.h"
#include "protocol/requests/campaign.h"
#include "protocol/window_answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace {

constexpr char kStart[] = "citybattle.hangup.text17";
constexpr int kEquipmentQuestion = 67;

Robot& openWithOrders(Robot& r, int orders) {
  r.logIn([orders](Lord& lord) { lord.character.orders = orders; });
  r.open("CCGameCampainSence", {.p = jsonOf({{"campaignId", 36}, {"type", 1}, {"value", 2002}})});
  setDontAskAgain(kEquipmentQuestion);
  return r.settle().answered().run(2.1).tap("lk.armydialog.lz");
}

}  // namespace

TOUR_WINDOWS("src/campaign/repeat");

TEST(RepeatedBattles, GoOutInFivesAndEachCanBeWatched) {
  Robot r;
  openWithOrders(r, 12).tap("market.max").tap(kStart).answered().snapshot("twelve_battles");
  std::vector<u32> batches;
  for (const auto& request : r.allSent<Packet_C2S_Repeated_Battle_PVE>()) batches.push_back(request.count);
  EXPECT_EQ(batches, (std::vector<u32>{5, 5, 2}));
  EXPECT_TRUE(r.toasted("lk.armydialog.lz.error3"));
  EXPECT_TRUE(r.tap(kStart).toasted("lk.armydialog.lz.error1"));
  r.tap("[" + gameText("seatrade.new.log.report") + "]");
  EXPECT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
}

TEST(RepeatedBattles, AreLimitedByTheOrders) {
  Robot r;
  for (auto [orders, mode, most] : {std::tuple{12, 0, "12"}, {90, 0, "50"}, {12, 4, "4"}, {11, 4, "3"}}) {
    GlobelValue::charInfo.orders = orders;
    r.open("CRepeatePveControlLayer", {.p = jsonOf({{"mode", mode}})}).tap("market.max");
    EXPECT_EQ(r.find<TextFieldTTFDefaultTest>()->text(), most);
    r.tap("c272_1.png");
  }
}

TEST(RepeatedBattles, TakeThreeOrdersEachOnAHardMap) {
  Robot r;
  openWithOrders(r, 12);
  for (auto [mode, left] : {std::pair{0, 10}, {4, 4}}) {
    Packet_C2S_Repeated_Battle_PVE::of(mode, 36, 2002, 2).send();
    r.answered();
    EXPECT_EQ(player::orders(), left) << mode;
  }
}

TEST(RepeatedBattles, OnAHardMapEndWithTheDaysAttacks) {
  Robot r;
  r.logIn();
  for (int batch = 0; batch < 2; ++batch) {
    Packet_C2S_Repeated_Battle_PVE::of(4, 10001, 1000101, 5).send();
    r.answered();
  }
  EXPECT_EQ(player::orders(), 60 - 5 * 3);
}

TEST(RepeatedBattles, AreLostByWhoeverIsTooWeak) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.bag.clear();
    lord.technologies.clear();
    for (SGeneralInfo& general : lord.generals) general.soldierCount = 0;
  });
  const i64 merit = player::merit();
  setDontAskAgain(kEquipmentQuestion);
  r.open("CRepeatePveControlLayer", {.p = jsonOf({{"mode", 0}, {"campaignId", 19}, {"stageId", 893}})});
  r.tap(kStart).answered();
  EXPECT_TRUE(r.sees("lk.armydialog.lz.sb") && r.toasted("lk.armydialog.lz.error5"));
  EXPECT_EQ(r.timesSent<Packet_C2S_Repeated_Battle_PVE>(), 1);
  EXPECT_EQ(player::merit(), merit);
}

TEST(RepeatedBattles, LeaveTheArmysWindowUpToDate) {
  Robot r;
  openWithOrders(r, 12).answer<Packet_S2C_AddPassNpcId>(u32{36}, u32{2002}).run(1.1).tap("c272_1.png").run(0.1);
  EXPECT_TRUE(r.sees("lk.gj") && !r.sees("lk.armydialog.lz"));
}

TEST(RepeatedBattles, OfAWindowThatWasClosedAreNotListedInTheNext) {
  Robot r;
  openWithOrders(r, 12).withhold<Packet_C2S_Repeated_Battle_PVE>().tap(kStart).tap("c272_1.png").run(7.2, 0.1);
  r.tap("lk.armydialog.lz");
  Packet_S2C_RepeatedPveBattleRes batch;
  batch.result = 1;
  batch.runs.resize(5);
  EXPECT_FALSE(r.answer(batch).run(0.1).toasted("lk.armydialog.lz.error3")) << "the server was only slow";
  r.tap(kStart);
  ASSERT_EQ(r.timesSent<Packet_C2S_Repeated_Battle_PVE>(), 2);
  EXPECT_TRUE(r.answer(batch).run(0.1).toasted("lk.armydialog.lz.error3"));
}

TEST(RepeatedBattles, StopAtAnAnswerWithoutRunsAndGoOnBehindAReplay) {
  Robot r;
  openWithOrders(r, 12).withhold<Packet_C2S_Repeated_Battle_PVE>().tap("market.max").tap(kStart);
  Packet_S2C_RepeatedPveBattleRes batch;
  batch.result = 1;
  EXPECT_TRUE(r.answer(batch).run(0.1).toasted("lk.armydialog.lz.error5"));
  EXPECT_EQ(r.timesSent<Packet_C2S_Repeated_Battle_PVE>(), 1);

  r.tap(kStart);
  push(make<Scene>());
  batch.runs.resize(5);
  r.settle().answer(batch);
  EXPECT_EQ(r.timesSent<Packet_C2S_Repeated_Battle_PVE>(), 3);
}
