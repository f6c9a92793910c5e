#include "protocol/requests/equipment.h"
#include "host/server/reply.h"
#include "host_window.h"
#include "protocol/general.h"
#include "state/bag.h"
#include "state/generals.h"
#include "ui/generals/equipment_panels.h"
#include "ui/items/item_popup.h"

using namespace Protocol;

namespace {

struct EquipmentPanels : testing::Test {
  EquipmentPanels() {
    // Battle flags are still closed to him, and the third general wears nothing.
    r.logIn([](practice::Lord& lord) {
      lord.levels[0] = 200;
      for (practice::Item& piece : lord.bag) piece.generalId = piece.generalId == 3 ? 0 : piece.generalId;
    });
    auto* window = make<HostWindow>(em_GeneralType::Equipment);
    details = window->add(make<ItemInfoPanel>(), {143, 59});
    places = window->add(make<MenuLayer>(), {301, 59});
    grid = window->add(make<EqItemScroll1>(Vec{510, 59}, 0), {510, 59});
    places->setItemInfoPanel(details);
    grid->setItemInfoPanel(details);
    places->setItemScrollPanel(grid);
    window->generals->setEqPanel(places);
    r.show(window->listing({1, 3}));
  }

  Robot r;
  ItemInfoPanel* details;
  MenuLayer* places;
  EqItemScroll1* grid;
};

TEST_F(EquipmentPanels, APlaceShowsItsPieceAndWhatElseFitsIt) {
  r.tap("d354.png").answered().run(0.1).snapshot("equipment");
  ASSERT_TRUE(bag::findItem(places->selectItemId));
  EXPECT_EQ(bag::findItem(places->selectItemId)->itemId, 302);
  EXPECT_EQ(details->itemId, places->selectItemId);
  ASSERT_TRUE(bag::findItem(grid->selectItemId));
  EXPECT_EQ(bag::findItem(grid->selectItemId)->itemId / 100, 3);
  EXPECT_FALSE(r.sees("d357_1.png")) << "no battle flag yet";

  r.tap("张飞").tap("d356.png");
  EXPECT_EQ(places->selectType, 7);
  EXPECT_EQ(places->selectItemId, 0u);
  grid->updateItemList({}, 7);
  EXPECT_EQ(grid->selectItemId, 0u);
}

TEST_F(EquipmentPanels, NewsOfHimLeaveThePlaceChosen) {
  r.tap("d354.png").answered().run(0.1);
  const u32 worn = places->selectItemId;
  Packet_S2C_GeneralInfo news;
  news.general = *roster::findGeneral(1);
  r.answer(news).run(0.1);
  EXPECT_EQ(places->selectItemId, worn);
}

TEST_F(EquipmentPanels, AnAnswerAboutAnotherPieceAsksNothingAgain) {
  r.withhold<Packet_C2S_LoadSingleEquipmentInfo>().tap("d354.png").forgetSent();
  r.answer(Packet_S2C_LoadSingleEquipmentInfo()).run(0.2);
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadSingleEquipmentInfo>(), 0);
}

TEST_F(EquipmentPanels, ALateAnswerAboutTheBagLeavesTheTappedPieceOnShow) {
  r.withhold<Packet_C2S_LoadSingleEquipmentInfo>().tap("d354.png");
  ASSERT_NE(grid->selectItemId, places->selectItemId);
  for (u32 uid : {places->selectItemId, grid->selectItemId}) {
    Packet_S2C_LoadSingleEquipmentInfo detail;
    detail.dbId = uid;
    r.answer(detail).run(0.1);
  }
  EXPECT_EQ(details->itemId, places->selectItemId);
}

}  // namespace
