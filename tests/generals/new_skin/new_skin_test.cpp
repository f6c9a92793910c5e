#include "protocol/skin.h"
#include "support/window_tour.h"
#include "ui/kit/catalogue.h"

TOUR_WINDOWS("src/generals/new_skin");

TEST(NewSkin, IsShownOnlyTheFirstTimeAndUntilATouch) {
  Robot r;
  r.logIn()
      .answer<Protocol::Packet_S2C_ExtraGeneralSkinActivite>(u32{2}, u8{0})
      .answer<Protocol::Packet_S2C_ExtraGeneralSkinActivite>(u32{999}, u8{1})
      .frame();
  EXPECT_FALSE(catalogue::isOpen("FirstGetLayer"));
  EXPECT_TRUE(r.answer<Protocol::Packet_S2C_ExtraGeneralSkinActivite>(u32{2}, u8{1}).frame().sees("汉中王刘备"));
  EXPECT_TRUE(r.sees("破军"));
  EXPECT_FALSE(r.tapAt({20, 20}).sees("汉中王刘备"));
}
