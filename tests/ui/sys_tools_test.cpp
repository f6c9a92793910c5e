#include "ui/sys_tools.h"

#include "engine/label.h"
#include "engine/sprite.h"
#include "support/robot.h"

TEST(SysTools, ButtonsCarryTheirFaceInTheMiddle) {
  Robot r;
  auto* menu = make<Menu>();
  int taps = 0;
  const TapCallback count{menu, [&] { ++taps; }};
  SpriteItem* plain = CCGameSysTools::createItem("c48_1.png", "c48_2.png", count, 200, 200, "Go", menu);
  SpriteItem* third = CCGameSysTools::createItem("c48_1.png", "c48_2.png", count, 500, 200, "No", menu, "c48_3.png", 4);
  Sprite* picture = Sprite::fromFrame("d1049.png");
  SpriteItem* shown = CCGameSysTools::createItemBySprite("c48_1.png", "c48_2.png", count, 200, 400, picture, menu);
  r.show(menu).tap("Go").tap(picture);
  EXPECT_EQ(taps, 2);
  EXPECT_EQ(std::tuple(plain->z(), third->z(), shown->z()), std::tuple(10, 4, 10));
  EXPECT_TRUE(!plain->disabledImage() && third->disabledImage());
  ASSERT_TRUE(plain->childByTag(20180717));
  EXPECT_NEAR(r.placeOf(plain->childByTag(20180717)).x, r.placeOf(plain).x, 0.01);
  EXPECT_NEAR(r.placeOf(picture).y, r.placeOf(shown).y, 0.01);
}

TEST(SysTools, ReachTheRobotsPhone) {
  Robot r;
  EXPECT_EQ(CCGameSysTools::getInfo("getSdCardPath"), r.storage());
  CCGameSysTools::toPay("link");
  EXPECT_EQ(r.java().timesCalled("toPay"), 1);
}
