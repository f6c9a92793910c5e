#include "host/server/sample.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/info_card.h"
#include "ui/kit/catalogue.h"

TOUR_WINDOWS("src/generals/skins");

namespace {

constexpr Vec kUseButtons[] = {{230, 218}, {400, 218}, {570, 218}};

bool seesExactly(Robot& r, const std::string& text) { return std::ranges::count(r.texts(), text) > 0; }

TEST(Skins, AreComparedAndWorn) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.general(1)->reincarnationTimes = 3;
    lord.general(1)->tavernAttrPoints[2] = 1000;
  });
  r.open("CollectedGeneralDialog").answered();
  EXPECT_TRUE(r.sees("本来的模样") && !r.sees("d1422_1.png"));

  r.tap("桃园刘备").tapAt({570, 323}).snapshot("skin");
  EXPECT_TRUE(seesExactly(r, "1108")) << "82 of his own, 1000 points, 3 x 1.8 grown, 6 of the skins, 15 of his links";
  EXPECT_TRUE(r.sees("+0.3") && r.sees("-0.1"));
  EXPECT_TRUE(r.tap("collected.general.addEffect").snapshot("bonuses").sees("+50"));
  EXPECT_FALSE(r.tapAt({10, 10}).sees("+50"));

  EXPECT_TRUE(r.tapAt(kUseButtons[1]).toasted("金色"));
  EXPECT_EQ(r.timesSent<Packet_C2S_ExtraGeneralSkinUse>(), 0);

  r.tap("d1422.png").tapAt(kUseButtons[0]).answered();
  EXPECT_EQ(roster::findGeneral(1)->currentSkinId, 102u);
  EXPECT_TRUE(r.sees("织席贩履") && r.sees("button.inuse") && !r.sees("d1422.png"));
  r.tap("d1422_1.png").tapAt(kUseButtons[0]);
  EXPECT_EQ(r.sent<Packet_C2S_ExtraGeneralSkinUse>().skinId, 0u);
}

TEST(Skins, ShowOnHisCardWhereverHeStandsInTheList) {
  constexpr Vec kLooks{185, 382};
  Robot r;
  r.logIn();
  const auto& all = GlobelValue::generalList;
  CCGeneralsPanel::index_shared = std::ranges::find(all, roster::findGeneral(1)) - all.begin();
  r.open("CCGeneralDialog").answered().run(0.6).tapAt(kLooks).answered().run(0.5).tap("button.use").answered().run(0.5);
  EXPECT_FALSE(r.sees("破军")) << "the look brings another skill";
}

TEST(Skins, GiveWhatTheirWindowTells) {
  constexpr Vec kLooks{185, 382};
  Robot r;
  r.logIn([](Lord& lord) { lord.generals.resize(1); }).open("CCGeneralDialog").answered().run(0.6);
  r.tapAt(kLooks).answered().run(0.5).tap("button.use").answered().run(0.5);
  EXPECT_EQ(roster::findGeneral(1)->skillId, 2);
  EXPECT_EQ(roster::findGeneral(1)->leader, 133);
  r.scene()->add(make<CCGeneralInfoPanel>(false, nullptr), {})->updateGeneralInfo(1, false, nullptr);
  EXPECT_FALSE(r.frame().sees("破军")) << "his card names the skill that the look has brought";
}

TEST(Skins, OfAGeneralWhoIsNotOwnedShowTheTablesValues) {
  Robot r;
  r.logIn([](Lord& lord) { lord.generals.pop_front(); }).open("CollectedGeneralDialog").answered();
  EXPECT_TRUE(seesExactly(r, "88"));
}

TEST(Skins, GrowthsAddUpToTheTenth) {
  Robot r;
  tables::put(XML_NAME::General, R"(<G><General ident="1" name="刘备" qualityType="3" occupationType="1" skillId="1"
              intellectIncrease="2.3"/></G>)");
  r.logIn([](Lord& lord) { lord.general(1)->reincarnationTimes = 100; }).open("CollectedGeneralDialog").answered();
  EXPECT_TRUE(r.tap("桃园刘备").sees("-0.1"));
  EXPECT_TRUE(seesExactly(r, "230")) << "100 x 2.2 grown, 5 of the skins and 5 of his links";
}

}  // namespace
