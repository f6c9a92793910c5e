#include "activity/silk_bag/silk_bag_links.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/silk_bag");

TEST(SilkBag, OpensALinkAsItIsAndThePaymentSigned) {
  Robot r;
  r.logIn().open("NewActivityJinNang").tap("button.goto");
  const std::string payment = r.java().lastTexts("toPay").at(0);
  EXPECT_NE(payment.find("/sign/"), std::string::npos);
  EXPECT_TRUE(payment.ends_with("/hdid/jinnang"));

  r.tap("庆典").tap("button.goto");
  EXPECT_TRUE(r.sees("button.unstart"));
  EXPECT_TRUE(r.sees("敬请期待"));
  EXPECT_EQ(r.java().lastTexts("toPay").at(0), "http://127.0.0.1:18080/jubilee");
  activity::ActivityJinNangData::infos = {{.url = "http://127.0.0.1:18080/other"}};  // told anew meanwhile
  r.tap("button.goto");
  EXPECT_EQ(r.java().lastTexts("toPay").at(0), "http://127.0.0.1:18080/jubilee");
}
