#include "host/server/sample.h"
#include "state/generals.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/kit/catalogue.h"

TOUR_WINDOWS("src/generals/demote");

TEST(Demote, APillFromTheBagTakesTheChosenGeneralBackToTheStart) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (u32 id = 13; id <= 17; ++id) lord.addGeneral(id);
    lord.bag.clear();
    lord.addItem(1031, 1);
  });
  r.enterCity().tapBuilding(player::kSmithy).run(0.5).tap("仓库").answered();
  r.tap("Image/Item/item1031.png").answered().tap("useitem").answered();
  EXPECT_TRUE(r.sees("归元丹") && r.tap("d725.png").tap("d725.png").sees("2/2"));
  ASSERT_GT(roster::findGeneral(3)->level, 1);

  r.tap("d724.png").tap("张飞").tap("d724.png");  // there is no page before this one, so he stays chosen
  r.tapAt({665, 70}).answered().snapshot("returns");
  EXPECT_FALSE(catalogue::isOpen("CCGeneralDemoteDialog"));
  EXPECT_TRUE(r.tap("c47_1.png").tap("comfirm").answered().toasted("general.demote.text14"));
  EXPECT_EQ(roster::findGeneral(3)->level, 1);
}

TEST(Demote, DoesNothingWithoutAGeneral) {
  Robot r;
  r.open("CCGeneralDemoteDialog").tapAt({665, 70}).run(0.1);
  EXPECT_FALSE(catalogue::isOpen("CCDecomposeGeneralDialog"));
}
