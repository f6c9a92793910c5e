#include "host/server/sample.h"
#include "support/empty_windows.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/generals/demote");

TEST(Demote, HandsTheChosenGeneralAndTheItemOver) {
  Robot r;
  EmptyWindows others({"CCGeneralDemoteDialog"});
  r.logIn([](Lord& lord) {
    for (u32 id = 13; id <= 17; ++id) lord.addGeneral(id);
  });
  const u32 item = r.lord().itemOfKind(1031)->dbId;
  r.open("CCGeneralDemoteDialog", {.p = jsonOf({{"epDbId", item}})});
  EXPECT_TRUE(r.sees("归元丹") && r.tap("d725.png").tap("d725.png").sees("2/2"));
  r.tap("d724.png").tap("张飞").tapAt({665, 70}).run(0.1);
  EXPECT_EQ(others.opened(), "CCDecomposeGeneralDialog z60");
  EXPECT_EQ(jsonInt(others.parameters(), "generalId"), 3);
  EXPECT_EQ(jsonInt(others.parameters(), "itemId"), int(item));
  EXPECT_FALSE(catalogue::isOpen("CCGeneralDemoteDialog"));
}

TEST(Demote, DoesNothingWithoutAGeneral) {
  Robot r;
  EmptyWindows others({"CCGeneralDemoteDialog"});
  r.open("CCGeneralDemoteDialog").tapAt({665, 70}).run(0.1);
  EXPECT_EQ(others.opened(), "");
}
