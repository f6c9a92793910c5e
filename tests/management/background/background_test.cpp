#include "host/server/sample.h"
#include "management/background/chore_steps.h"
#include "management/background/listener.h"
#include "protocol/character.h"
#include "protocol/guild.h"
#include "protocol/levy.h"
#include "protocol/official.h"
#include "protocol/requests/city.h"
#include "protocol/requests/sea.h"
#include "protocol/workshop.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/own_city.h"
#include "support/window_tour.h"

using management::CAssistantListennerLayer;

TOUR_WINDOWS("src/management/background", .drawn = false);

namespace {

void startWith(Robot& r, const char* settings, u32 gold = 100) {
  r.logIn([gold](Lord& lord) { lord.character.gold = gold; });
  GlobelValue::assistantSetting_sendData = settings;
  r.open("CAssistantListennerLayer").answered();
}

}  // namespace

TEST(ChoreSteps, KeepToThePurseAndTheDaysLimit) {
  Robot r;
  for (auto [chosen, gold, taken] : {std::tuple{1, 0, 0}, {1, 1, 1}, {2, 2, 0}, {2, 3, 2}}) {
    GlobelValue::workShopInfo.critSelect = chosen;
    GlobelValue::charInfo.gold = gold;
    EXPECT_EQ(management::steps::workshopOption(), taken) << chosen << " " << gold;
  }
  setBuildingLevel(player::kMainBuilding, 30);
  for (auto [given, left] : {std::pair{0, 6000}, {5000, 1000}, {7000, 0}}) {
    GlobelValue::perDatContribute.silver = given;
    EXPECT_EQ(management::steps::donationLeft(), left) << given;
  }
}

TEST(BackgroundAssistant, SailsOnceAndWaitsForTheFleet) {
  Robot r;
  startWith(r, R"({"6":{"open":1,"cfg":{"s0":1,"s1":[1,7,2,0,3,2,1,1]}}})", 5);
  r.run(95, 0.25);
  ASSERT_EQ(r.timesSent<Packet_C2S_SeaTradeStart>(), 1);
  std::vector<u32> units;
  for (const auto& goods : r.sent<Packet_C2S_SeaTradeStart>().goods) units.push_back(goods.goodNums);
  EXPECT_EQ(units, (std::vector<u32>{20, 5, 10, 5}));
}

TEST(BackgroundAssistant, SailsAlsoAfterALookAtTheHarboursTrade) {
  Robot r;
  startWith(r, R"({"6":{"open":1,"cfg":{"s1":[1,1,1,1,1,1,1,1]}}})");
  r.open("SeaTradeDialog").answered().run(1).tap("c52_1.png").run(35, 0.25);
  EXPECT_EQ(r.timesSent<Packet_C2S_SeaTradeStart>(), 1);
}

TEST(BackgroundAssistant, SailsAtOnceWhenItIsSwitchedOn) {
  Robot r;
  startWith(r, "{}");
  r.open("AutoSeaTradeLayer").tap("c206_1.png").tap("seatrade.new.autotrade.close").run(3);
  EXPECT_EQ(r.timesSent<Packet_C2S_SeaTradeStart>(), 1);
}

TEST(BackgroundAssistant, StaysInPortWithoutGoldForTheWindOrWithoutGoods) {
  Robot r;
  startWith(r, R"({"6":{"open":1,"cfg":{"s0":1,"s1":[1,1,1,1,1,1,1,1]}}})", 4);
  r.run(35, 0.25);
  GlobelValue::assistantSetting_sendData = R"({"6":{"open":1}})";
  EXPECT_TRUE(r.untilSees("seatrade.nogoods", 35));
  EXPECT_EQ(r.timesSent<Packet_C2S_SeaTradeStart>(), 0);
}

TEST(BackgroundAssistant, ARefusedLevyEventIsKept) {
  Robot r;
  startWith(r, R"({"0":{"open":1}})");
  GlobelValue::collectionInfo.itemIds = {1, 2};
  r.withhold<Packet_C2S_EventSelect>().find<CAssistantListennerLayer>()->schedule(
      &CAssistantListennerLayer::levyProcessEvent);
  r.run(0.1).answer<Packet_S2C_EventSelect>(u8{0}).run(0.1).answer<Packet_S2C_EventSelect>(u8{1}).run(1);
  EXPECT_EQ(GlobelValue::collectionInfo.itemIds, std::vector<u32>{2});
  EXPECT_EQ(r.timesSent<Packet_C2S_EventSelect>(), 2);
}

TEST(BackgroundAssistant, TheSalaryWaitsForRoomAndARefusalIsNotRepeated) {
  Robot r;
  startWith(r, R"({"7":{"open":1,"cfg":{"s0":1}}})");
  GlobelValue::officialPosition.salaryDrawn = 0;
  GlobelValue::charInfo.silver = 1LL << 50;
  r.withhold<Packet_C2S_DrawSalary>().find<CAssistantListennerLayer>()->schedule(&CAssistantListennerLayer::drawSalary);
  EXPECT_EQ(r.run(1).timesSent<Packet_C2S_DrawSalary>(), 0);
  GlobelValue::charInfo.silver = 0;
  r.run(1).answer<Packet_S2C_DrawSalary>(u8{1}).run(2);
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawSalary>(), 1);
}
