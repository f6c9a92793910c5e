#include "host/server/sample.h"
#include "protocol/military_office.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/military_office.h"
#include "state/generals.h"
#include "support/window_tour.h"
#include "ui/generals/generals_panel.h"

TOUR_WINDOWS("src/generals/pages");

namespace {

constexpr int kGeneralTab = 13, kAwardTab = 53;

TEST(GeneralPage, WaitsForTheEliteForcesAtEachVisit) {
  Robot r;
  r.logIn().enterCity().tapBuilding(6).tapTag(1).answered().snapshot("general_page");
  r.tap("诸葛亮").tapTag(kAwardTab).answered().snapshot("award_page");
  EXPECT_EQ(r.find<CCGeneralsPanel>()->selectGeneralId, 5u);

  r.withhold<Packet_C2S_ExtraEliteForceSoldierList>().tapTag(kGeneralTab).run(1);
  EXPECT_TRUE(r.waiting() && !r.sees("诸葛亮"));
  r.answer(Packet_S2C_ExtraEliteForceSoldierList()).run(0.1).answered();
  EXPECT_TRUE(!r.waiting() && r.sees("诸葛亮"));
}

TEST(GeneralPage, AsksForGeneralsThatHaveNotCome) {
  Robot r;
  r.logIn();
  for (const char* page : {"CCGeneralDialog", "CCAwardDialog"}) {
    roster::dropRoster();
    EXPECT_TRUE(r.open(page).answered().run(0.1).sees("诸葛亮")) << page;
    r.tap("c52_1.png");
  }
}

TEST(GeneralPage, LeadsToTheSkins) {
  Robot r;
  r.logIn([](Lord& lord) { lord.generals.resize(1); });
  EXPECT_TRUE(r.open("CCGeneralDialog").answered().run(0.1).tap("c536_1.png").answered().sees("桃园刘备"));
}

TEST(GeneralPage, ASweepBringsWhatAReinforcementLacks) {
  Robot r;
  r.logIn([](Lord& lord) { lord.generals = {*lord.general(3)}; }).withhold<Packet_C2S_ReinforcedSoldierInfo>();
  r.open("CCGeneralDialog").answered().run(0.1).tap("dialog.general.soldierpanel.streng");
  Packet_S2C_ReinforcedSoldierInfo reinforced;
  reinforced.generalId = 3;
  reinforced.soldiers = "151,152";
  r.answer(reinforced).run(0.1).tap("西凉铁骑");
  r.tap("general.Reinforced.strength").snapshot("lacking").tap("button.sweep").tap("comfirm").answered();
  EXPECT_TRUE(r.sees("8/8"));
  EXPECT_FALSE(r.tap("general.Reinforced.strength").sees("general.Reinforced.tip"));
}

}  // namespace
