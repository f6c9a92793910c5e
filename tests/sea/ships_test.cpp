#include "protocol/ships.h"
#include "harbour.h"
#include "host/player/sight.h"
#include "host/server/sample.h"
#include "protocol/battle.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/sea.h"
#include "sea/ships/ship_prices.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "support/late_answers.h"
#include "support/robot.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/list.h"

namespace {

TEST(Fleet, AShipIsBuiltGivenToAGeneralAndImproved) {
  Robot r;
  atTheHarbour(r).tap("水军训练").answered().run(0.2);
  r.tap("造船").answered().tap("ship.material.repair").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ShipRepair>().shipId, 2u);
  EXPECT_FALSE(r.sees("65%"));
  const i64 planks = sea::materialHeld(1);
  r.tap("ship.material.build").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ShipManufacture>().shipId, 3u);
  EXPECT_EQ(planks - sea::materialHeld(1), 15);
  EXPECT_TRUE(r.toasted("ship.build.suc"));

  r.tap("船阵").answered().run(0.2).answered().tap("赤马").snapshot("ship_choice").tap("先登").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ShipFormationChooseShip>().position, 2);
  EXPECT_TRUE(r.sees("先登") && !r.sees("赤马"));

  r.tap("航海科技").answered().tap("lk.tech.sj").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ShipTechLevelUp>().technologyId, 25);
  EXPECT_TRUE(r.sees("5级") && r.sees("600军功"));
}

TEST(Fleet, InStepWithTheArmyItSailsAsTheArmyStands) {
  const auto open = [](Robot& r) -> Robot& {
    return r.open("CCSeaShipFormationDialog").answered().run(0.2).answered();
  };
  const auto crew = [] {
    std::map<int, u32> generals;
    for (const ShipFormationPosInfo& place : GlobelValue::shipFormationItemInfos)
      generals[place.position] = place.generalId;
    return generals;
  };
  const auto line = [](std::vector<FormationMember> members) {
    return [members](Lord& lord) { lord.formation(lord.formations.defaultFormationId)->members = members; };
  };
  Robot r;
  open(r.logIn(line({{4, 6}, {2, 3}})));
  EXPECT_EQ(crew(), (std::map<int, u32>{{2, 3}, {4, 6}}));
  r.tapAt({52, 123});
  EXPECT_EQ(r.sent<Packet_C2S_ShipFormationSync>().sync, 1);
  r.tell([&](Reply& reply) { line({{5, 1}})(reply.lord); });
  open(r);
  EXPECT_EQ(crew(), (std::map<int, u32>{{2, 3}, {4, 6}}));
  r.tapAt({52, 123}).answered().run(0.2).answered().run(0.2).answered();
  EXPECT_EQ(crew(), (std::map<int, u32>{{5, 1}})) << "back in step";
}

TEST(Fleet, OutOfStepItKeepsWhomHeEnlightensAndLosesWhomHeDismisses) {
  const auto load = [](Robot& r) {
    Packet_C2S_ShipFormationLoadInfo().send();
    r.answered();
  };
  Robot r;
  load(r.logIn());
  Packet_C2S_ShipFormationSync::of(1).send();
  Packet_C2S_GeneralEpiphany::of(4).send();
  Packet_C2S_DismissGeneral::of(3).send();
  load(r);
  for (const ShipFormationPosInfo& place : GlobelValue::shipFormationItemInfos)
    EXPECT_TRUE(place.generalId == 0 || roster::findListed(place.generalId)) << place.generalId;
}

TEST(Fleet, GeneralsOnShipsAboveTheirLevelAreMovedBackOneByOne) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ShipFormationLoadInfo>().open("CCSeaShipFormationDialog").answered();
  Packet_S2C_ShipFormationLoadInfo formation;
  formation.positions = {{2, 1, 9}, {3, 2, 1}, {8, 3, 9}};
  r.answer(formation).frame();
  EXPECT_EQ(r.timesSent<Packet_C2S_ShipFormationChooseShip>(), 1);
  r.answered().run(0.2);
  std::vector<int> moved;
  for (const auto& each : r.allSent<Packet_C2S_ShipFormationChooseShip>()) moved.push_back(each.position);
  EXPECT_EQ(moved, (std::vector{2, 8}));
  EXPECT_EQ(r.timesSent<Packet_C2S_ShipFormationLoadInfo>(), 2);
}

TEST(Fleet, TheGoldPriceFollowsTheMissingMaterials) {
  Robot r;
  // Ship 2 costs 100 gold and takes 10 planks and 6 sails.
  for (auto [planks, sails, price] : {std::array{0, 0, 100}, {2, 9, 55}, {10, 6, 10}}) {
    GlobelValue::shipMaterialMap = {{1, planks}, {2, sails}};
    EXPECT_EQ(sea::goldBuildPrice(2), price);
  }
  EXPECT_EQ(sea::goldBuildPrice(99), 0);
}

TEST(Fleet, ARepairIsCheaperWithABetterYard) {
  tables::loadSampleWorld();
  tables::put(XML_NAME::Ship, R"(<T><Ship ident="2" cost="8000"/></T>)");
  for (const auto& [yard, durability, cost] : {std::tuple{0, 0u, 8000}, {20, 1500, 1900}, {20, 2000, 0}})
    EXPECT_EQ(sea::repairCost(2, durability, yard), cost) << yard << ", " << durability;
}

// With the fleet at sea from the start, the ship list is equally long at each opening.
void setSail(Robot& r, const std::string& window) {
  if (window != "SeaTradeDialog") return;
  Packet_C2S_SeaTradeStart().send();
  r.answered();
}

}  // namespace

TOUR_WINDOWS("src/sea", .prepare = setSail, .except = "src/sea/port/unseen");

TEST(Shipyard, StaysAtTheShipThatIsBuilt) {
  Robot r;
  r.logIn().open("CCSeaShipBuildingDilaog").answered();
  auto* ships = r.find<ListView>();
  const float offset = ships->minContainerOffset().y + 300;
  ships->setContentOffset({0, offset});
  r.frame().tap("ship.build.goldbuild").tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("ship.build.suc"));
  EXPECT_NEAR(ships->contentOffset().y, offset, 131) << "the new one has gone to his own, above the others";
}

TEST(Shipyard, WhoLacksTheSilverForAShipIsTold) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.silver = 1; }).open("CCSeaShipBuildingDilaog").answered();
  EXPECT_TRUE(r.tap("ship.material.build").toasted("seatrade.nomoneyleft"));
}

TEST(Shipyard, AShipThatHasComeUnderTheQuestionIsNotPaidForAgain) {
  using Build = Packet_C2S_ShipManufacture;
  for (const char* first : {"ship.build.goldbuild", "ship.material.build"}) {
    Robot r;
    r.logIn().open("CCSeaShipBuildingDilaog").answered().withhold<Build>().tap(first);
    if (r.asked()) r.tap("comfirm");
    r.run(31, 0.5).tap("ship.build.goldbuild").run(0.6);
    EXPECT_TRUE(r.asked()) << first;
    answersCome<Build>(r).answered().tap("comfirm").run(0.6);
    if (r.asked()) r.tap("comfirm");  // at the new price, for its materials have gone
    EXPECT_EQ(r.timesSent<Build>(), 1) << first;
  }
}

TEST(Fleet, ATechnologyIsChosenWhateverWasChosenAtHome) {
  Robot r;
  r.logIn();
  GlobelValue::techIndex = 11;
  r.open("CCSeaTechDialog").answered().tap("lk.tech.sj").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_ShipTechLevelUp>(), 1);
}

TEST(Shipyard, ABattleAtSeaBringsTheDrawingThatItAsksFor) {
  constexpr int kDrawing = 405;
  Robot r;
  r.logIn();
  ASSERT_EQ(sea::materialHeld(kDrawing), 0);
  Packet_C2S_RequestBattle_PVE attack;
  attack.instanceId = 54, attack.npcId = 541, attack.paidWithOrders = 1;
  attack.send();
  r.answered();
  EXPECT_EQ(sea::materialHeld(kDrawing), 1);
  EXPECT_EQ(GlobelValue::battleDropedInfo.back().materialId, u32{kDrawing});
}

TEST(Shipyard, WhatLowersTheGoldPriceGoesIntoTheShip) {
  Robot r;
  r.logIn().open("CCSeaShipBuildingDilaog").answered();
  const i64 planks = sea::materialHeld(1);
  r.tap("ship.build.goldbuild").tap("comfirm").answered();
  EXPECT_EQ(planks - sea::materialHeld(1), 15);
}

TEST(Fleet, WhoIsTappedOnHisShipCanBeFed) {
  Robot r;
  r.logIn().open("CCSeaShipFormationDialog").answered().run(0.2).answered().run(0.2).answered();
  r.tapAt({380, 350}).run(0.1);
  constexpr Vec kClearOfTheNextButton{8, 0};
  r.tapAt(r.placeOf(sight::button("c242_1.png")) + kClearOfTheNextButton).answered();
  EXPECT_TRUE(r.sees("dialog.epiphqny.text28"));
}
