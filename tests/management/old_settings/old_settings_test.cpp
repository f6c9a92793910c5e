#include "management/old_settings/settings_list.h"
#include "state/sea_cargo.h"
#include "support/window_tour.h"

using namespace management;

TOUR_WINDOWS("src/management/old_settings");

TEST(OldSettings, TheCargoIsStoredAsTheVoyageReadsIt) {
  Robot r;
  auto* list = r.logIn().open("CCAssistantDialog").answered().find<CCAssistantScroll>();
  list->setContentOffset(list->minContainerOffset() + Vec{0, 660});
  r.frame().tapTag(15).snapshot("goods").tap("茶叶").tap("seatrade.sure");
  r.tapTag(19).tap("+").snapshot("amount").tap("seatrade.sure").snapshot("cargo").tap("assistant.save.config");
  EXPECT_EQ(SeaTradeData::storedCargo(kSaved).at(0), std::pair(5, 3));
  EXPECT_TRUE(r.sees("assistant.dialog.savesuccess"));
}

TEST(OldSettings, ChangesThatDidNotGoOutAreNotCalledSaved) {
  Robot r;
  r.logIn().open("CCAssistantDialog").answered().tapTag(2).offline().tap("assistant.save.config");
  EXPECT_FALSE(r.sees("assistant.dialog.savesuccess"));
  EXPECT_TRUE(r.tap("c52_1.png").asked());
}
