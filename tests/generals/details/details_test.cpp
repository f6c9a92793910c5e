#include "host/server/reply.h"
#include "protocol/requests/generals.h"
#include "protocol/window_answers.h"
#include "state/generals.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "tests/ui/generals/host_window.h"
#include "ui/generals/info_column.h"
#include "ui/widgets/text_input.h"

using namespace Protocol;

TOUR_WINDOWS("src/generals/details");

namespace {

void showCard(Robot& r) {
  constexpr u32 kPlain = 480;  // an etch and the roc bring the rest
  r.logIn([](practice::Lord& lord) { lord.general(1)->soldierCount = lord.general(1)->soldierMax = kPlain; });
  auto* window = make<HostWindow>();
  window->generals->setInfoPanel(window->add(make<CCGeneralInfoPanelNew>(false, window), {143, 11}, 5));
  r.show(window->listing({1}));
}

void setLimit(Robot& r, const char* troops, const std::string& typed) {
  r.tap(troops).tap(r.find<TextFieldTTFDefaultTest>()->field()).type("\b\b\b" + typed + "\n");
  r.tap("dialog.general.soldierLock4");
}

TEST(SoldierLimit, CutsHisTroopsAndIsLiftedByAskingForAll) {
  Robot r;
  showCard(r);
  setLimit(r, "900/900", "250");
  r.tap("c206_1.png").tap("comfirm").answered().run(0.3);
  EXPECT_FALSE(catalogue::isOpen("CCGeneralLockDialog"));

  setLimit(r, "250/900", "99999999999999");
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.sent<Packet_C2S_GeneralLimitSoldierNum>().limit, 0);
  EXPECT_TRUE(r.answered().run(0.3).sees("900/900"));
}

TEST(SoldierLimit, HoldsAtHisNextLevel) {
  Robot r;
  showCard(r);
  setLimit(r, "900/900", "250");
  r.tap("comfirm").answered();
  Packet_C2S_SuddenFlight::of(1, 0, 0, 1).send();
  r.answered();
  EXPECT_EQ(roster::findGeneral(1)->soldierCount, 250u);
}

TEST(ExtraAttributes, OpenFromAnAttributeLineAndShowTheLatestAnswer) {
  Robot r;
  showCard(r);
  r.tapAt({270, 222}).answered().frame();
  EXPECT_TRUE(r.sees("合计 44"));

  Packet_S2C_GeneralAttrCompositions later;
  later.groups[0] = {-4.75, 2.25};
  r.answer(later);
  EXPECT_TRUE(r.sees("合计 -2"));
  EXPECT_TRUE(r.sees("2.25"));
  EXPECT_FALSE(r.sees("合计 44"));
}

TEST(SoldierLimit, HoldsThoughItsWindowWasClosedBeforeTheAnswer) {
  Robot r;
  showCard(r);
  r.withhold<Packet_C2S_GeneralLimitSoldierNum>();
  setLimit(r, "900/900", "250");
  r.tap("comfirm").run(30.5, 0.5).tap("dialog.general.soldierLock5").run(0.3);
  ASSERT_FALSE(catalogue::isOpen("CCGeneralLockDialog"));
  answersCome<Packet_C2S_GeneralLimitSoldierNum>(r);
  EXPECT_EQ(roster::findGeneral(1)->soldierLimit, 250u);
  EXPECT_TRUE(r.sees("250/900"));
}

TEST(ExtraAttributes, AreThoseOfTheGeneralWhoWasTappedLast) {
  Robot r;
  r.logIn().withhold<Packet_C2S_GeneralExtraAttrCompositions>();
  for (int id : {1, 2}) r.open("CGeneralExtraAttrLayer", {.p = jsonOf({{"generalId", id}})}).tap("c272_1.png");
  r.open("CGeneralExtraAttrLayer", {.p = jsonOf({{"generalId", 3}})});
  for (double sum : {11, 22, 33}) {
    Packet_S2C_GeneralAttrCompositions answer;
    answer.groups[0] = {sum};
    EXPECT_EQ(r.answer(answer).run(0.1).sees(strf("合计 %g", sum)), sum == 33) << sum;
  }
}

}  // namespace
