#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "support/window_tour.h"
#include "ui/kit/notices.h"

TOUR_WINDOWS("src/items/appointment");

namespace {

Robot& appoint(Robot& r, u32 itemId) {
  r.withhold<Packet_C2S_AppointItem>().tapAt({350, 34});
  const auto fetch = [itemId](Reply& reply) {
    Packet_S2C_AppointItem_Result drawn;
    drawn.items.push_back({6, reply.give(itemId).dbId, 1, 0});
    reply(drawn);
  };
  return r.tell(fetch).run(0.1).answered();
}

}  // namespace

TEST(Appointment, SellsByItselfOnlyWhatTheSettingNames) {
  constexpr u32 kPlain = 301, kFine = 302;
  Robot r;
  r.logIn().open("CCAppointDialog");
  r.tap("dialog.appoint.autosell.text1").tapAt({330, 260}).tap("dialog.appoint.autosell.text10");
  EXPECT_EQ(appoint(r, kPlain).timesSent<Packet_C2S_SaleEquipmentFromWareHouse>(), 0);

  r.tap("dialog.appoint.autosell.text1").tapAt({330, 260}).tap("dialog.appoint.autosell.text2");
  EXPECT_EQ(appoint(r, kPlain).timesSent<Packet_C2S_SaleEquipmentFromWareHouse>(), 1);
  EXPECT_TRUE(appoint(r, kFine).snapshot("appointed").tapAt({590, 34}).asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_SaleEquipmentFromWareHouse>(), 1);
}

TEST(Appointment, AWaitThatHeCantPayForStandsInTheWay) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.wait(Slot::Appointment, 600);
    lord.character.gold = 0;
  });
  setDontAskAgain(13);
  EXPECT_TRUE(r.open("CCAppointDialog").tapAt({350, 34}).toasted("lk.appiont.error4"));
  EXPECT_EQ(r.timesSent<Packet_C2S_AppointItem>(), 0);
}

TEST(Appointment, AWaitIsBoughtOffFirst) {
  Robot r;
  r.logIn([](Lord& lord) { lord.wait(Slot::Appointment, 600); }).open("CCAppointDialog");
  r.tapAt({350, 34}).tap("comfirm").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_DeleteCDTime>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_AppointItem>(), 0);
  EXPECT_EQ(r.tapAt({350, 34}).timesSent<Packet_C2S_AppointItem>(), 1);
}

TEST(Appointment, AMerchantCostsTwentyGold) {
  Robot r;
  EXPECT_TRUE(r.open("CCAppointDialog").tap("lk.appiont.text6").sees("20黄金"));
}

TEST(Appointment, AMerchantWhoCostsLessIsToldSo) {
  Robot r;
  r.logIn().open("CCAppointDialog");
  setDontAskAgain(17);
  GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
  GlobelValue::s_activityIdAndDiscount[5] = {true, 60};
  EXPECT_TRUE(r.tap("lk.appiont.text6").toasted("12"));
}

TEST(Appointment, AWaitThatHoldsNothingUpIsOnlyShown) {
  Robot r;
  r.logIn().open("CCAppointDialog");
  setCooldown(Slot::Appointment, 1u << 31 | 600);
  r.run(1);
  EXPECT_TRUE(r.sees("00:09:59"));
  EXPECT_EQ(r.tapAt({350, 34}).timesSent<Packet_C2S_AppointItem>(), 1);
}
