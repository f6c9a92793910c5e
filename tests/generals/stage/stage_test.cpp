#include "generals/stage/stage_data.h"
#include "host/server/sample.h"
#include "protocol/appointment_stage.h"
#include "protocol/city.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/kit/list.h"

TOUR_WINDOWS("src/generals/stage");

namespace {

constexpr char kStage[] = "GeneralAppointStageDialog";
constexpr Vec kFirstMainPosition{345, 169}, kLockedMainPosition{345, 79}, kFirstAdviserPosition{610, 169};
constexpr u32 kMaChao = 6;
constexpr int kStageBuilding = 32;

TEST(AppointmentStage, LendsItsLevelUntilTheGeneralIsTakenDown) {
  Robot r;
  r.logIn([](Lord& lord) { lord.general(kMaChao)->level = 40; });
  r.enterCity()
      .tapBuilding(kStageBuilding)
      .tapTag(1)
      .answered()
      .tapAt(kFirstMainPosition)
      .tap("马超")
      .snapshot("choice")
      .tap("button.sure")
      .answered();
  EXPECT_EQ(roster::findListed(kMaChao)->level, 180);

  EXPECT_TRUE(r.snapshot("placed").tapAt(kFirstMainPosition).sees("Lv180") && r.sees("Lv40"));
  EXPECT_TRUE(r.tap("button.sure").answered().run(1).sees("0:29:5"));
  EXPECT_EQ(roster::findListed(kMaChao)->level, 40);

  const i64 gold = player::gold();
  EXPECT_TRUE(r.tapAt(kFirstMainPosition).sees("花费 3 黄金"));
  EXPECT_FALSE(r.tap("comfirm").answered().sees("generalAppoint.cell.cd"));
  EXPECT_EQ(player::gold(), gold - 3);
}

TEST(AppointmentStage, LendsAllThatItListsAndEndsHisTraining) {
  Robot r;
  r.logIn([](Lord& lord) { lord.general(kMaChao)->level = 40; });
  Packet_C2S_AddTrainGeneral::of(kMaChao, 0, 1, 1).send();
  const SGeneralInfo before = *roster::findListed(kMaChao);
  r.open(kStage).answered().tapAt(kFirstMainPosition).tap("马超").tap("button.sure").answered();
  const SGeneralInfo* general = roster::findListed(kMaChao);
  for (i64 lent : {i64{general->leader}, i64{general->soldierMax}, i64{general->skillLevel}})
    EXPECT_TRUE(r.sees(std::to_string(lent))) << lent;
  EXPECT_EQ(general->getTrainLeftTime(), 0);
  EXPECT_EQ(GlobelValue::charInfo.trainingCount, 0);

  r.tapAt(kFirstMainPosition).tap("button.sure").answered();
  general = roster::findListed(kMaChao);
  EXPECT_EQ(std::tuple(general->leader, general->soldierMax, general->skillLevel),
            std::tuple(before.leader, before.soldierMax, before.skillLevel));
}

TEST(AppointmentStage, KeepsWhatHeHasBeenFedMeanwhile) {
  constexpr u32 kBuns = 0;
  Robot r;
  const u32 before = (r.logIn(), roster::findListed(kMaChao)->soldierMax);
  Packet_C2S_GeneralAppointStageUp::of(1, 0, kMaChao).send();
  Packet_C2S_RewardGeneral::of(kMaChao, kBuns).send();
  Packet_C2S_GeneralAppointStageDown::of(1, 0).send();
  r.answered();
  EXPECT_EQ(roster::findListed(kMaChao)->soldierMax, before + 10);
}

TEST(AppointmentStage, WhoeverCannotPayForTheEndOfAWaitIsTold) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.gold = 2; }).open(kStage).answered();
  GlobelValue::s_generalAppointmentStage.inheritCells.front().cdEndTime = player::serverNow() + 1500;
  EXPECT_TRUE(r.tapAt(kFirstMainPosition).tap("comfirm").toasted("goldNotEnough"));
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralAppointStageCd>(), 0);
}

TEST(AppointmentStage, EveryStartedTenMinutesOfAWaitCostAGold) {
  for (auto [seconds, gold] : {std::pair{1, 1}, {600, 1}, {601, 2}, {1800, 3}})
    EXPECT_EQ(generals::GeneralAppointData::getClearCDCost(seconds), gold) << seconds;
}

TEST(AppointmentStage, OffersOnlyFreeGeneralsOfThePositionsKind) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 200; }).open(kStage).answered();
  EXPECT_FALSE(r.tapAt(kLockedMainPosition).sees("generalAppoint.chooseGeneral"));
  EXPECT_TRUE(r.tapAt(kFirstAdviserPosition).sees("庞统") && !r.sees("马超"));
  const auto shown = r.texts();
  EXPECT_EQ(std::count(shown.begin(), shown.end(), "诸葛亮"), 1) << "he is one of the five";
  EXPECT_EQ(r.tap("button.sure").timesSent<Packet_C2S_GeneralAppointStageUp>(), 0);

  GlobelValue::buildings[0]->level = 300;
  EXPECT_TRUE(r.run(1.1).tapAt(kLockedMainPosition).sees("generalAppoint.chooseGeneral")) << "it has opened meanwhile";
}

TEST(AppointmentStage, ADragOverTheGeneralsOnlyScrollsThem) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (u32 id = 21; id < 60; ++id) lord.addGeneral(id);
  });
  r.open(kStage).answered().tapAt(kFirstMainPosition).tap("马超");
  const Vec head = r.placeOf(r.find<ListView>()->cell(7));
  r.drag(head, head + Vec{0, 90}).run(1).tap("button.sure");
  EXPECT_EQ(r.sent<Packet_C2S_GeneralAppointStageUp>().generalId, kMaChao);
}

TEST(AppointmentStage, IsActivatedAndRaisedWhileItsNeedsAreMet) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.appointStage = -1; }).open(kStage).answered();
  EXPECT_TRUE(r.snapshot("inactive").tap("c235_1.png").answered().sees("Lv0"));
  EXPECT_TRUE(r.tap("c333_1.png").sees("*5000,"));

  r.withhold<Packet_C2S_GeneralAppointStageUpgrade>()
      .tap("comfirm")
      .answer<Packet_S2C_GeneralAppointStageUpgrade>(i32{0}, u32{1})
      .run(0.1);
  EXPECT_TRUE(r.toasted("generalAppoint.upgrade.material.notEnough"));
  r.withhold<Packet_C2S_GeneralAppointStageUpgrade>(false).tap("c333_1.png").tap("comfirm").answered();
  EXPECT_TRUE(r.tap("c333_1.png").answered().sees("Lv2") && r.sees("6/8"));
  EXPECT_TRUE(r.tap("c333_1.png").toasted("generalAppoint.lackPurpleNum"));
}

}  // namespace
