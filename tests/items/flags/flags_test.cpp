#include "host/server/sample.h"
#include "items/flags/cloth.h"
#include "items/flags/flag_list.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/player.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/items/flags");

namespace {

constexpr Vec kThirdFlag{265, 366};

int timedFlags() {
  return std::ranges::count_if(GlobelValue::getBattleFlags(), [](ItemData* flag) { return flag->getExpireTime() > 0; });
}

TEST(FlagHouse, TakesOutSellsAndComposes) {
  Robot r;
  r.logIn().open("CBattleFlagBase").answered();
  ASSERT_EQ(timedFlags(), 2);
  r.tapAt(kThirdFlag).answered().tap("dialog.achievement.oneKeyGet").answered();
  EXPECT_EQ(timedFlags(), 0);

  const u32 sold = r.find<items::CFlagList>()->getSelectFlag();
  const i64 before = items::clothHeld();
  EXPECT_TRUE(r.tap("lk.mc").sees("可得旗布：20"));
  r.tap("comfirm").answered();
  EXPECT_FALSE(bag::findItem(sold));
  const i64 cloth = items::clothHeld();
  EXPECT_EQ(cloth, before + 20);

  const size_t flags = GlobelValue::getBattleFlags().size();
  r.tap("etch.synthesis.text5").tapAt({400, 60}).snapshot("question").tap("comfirm").answered();
  EXPECT_EQ(GlobelValue::getBattleFlags().size(), flags + 1);
  EXPECT_TRUE(r.sees(std::to_string(cloth - 100)));
}

TEST(FlagHouse, TakesAllOutAlsoAfterASale) {
  Robot r;
  r.logIn().open("CBattleFlagBase").answered().tapAt(kThirdFlag).answered().tap("lk.mc").tap("comfirm").answered();
  r.tap("dialog.achievement.oneKeyGet").answered();
  EXPECT_EQ(timedFlags(), 0);
}

TEST(FlagHouse, StopsTakingOutWhenAFlagStaysIn) {
  Robot r;
  r.logIn().withhold<Packet_C2S_DrawEquipment>().open("CBattleFlagBase").answered().tapAt(kThirdFlag).answered();
  for (u8 result : {1, 0}) {  // a refusal, and a success that names no flag
    r.forgetSent().tap("dialog.achievement.oneKeyGet").answer<Packet_S2C_DrawEquipment>(result, u32{0}).run(0.2);
    EXPECT_EQ(r.timesSent<Packet_C2S_DrawEquipment>(), 1);
  }
}

TEST(FlagHouse, PaysForOneFlagAtATimeAndFollowsTheCloth) {
  Robot r;
  r.logIn().withhold<Packet_C2S_Compose_BattleFlag_Req>().open("CBattleFlagBase").answered();
  r.tap("etch.synthesis.text5").tapAt({400, 60}).tap("comfirm").tapAt({400, 60});
  EXPECT_FALSE(r.asked());
  r.answer<Packet_S2C_CrossBattle_AddPellet>(std::array<u32, 9>{0, 0, 0, 207}).run(0.1);
  EXPECT_TRUE(r.sees("100/207"));
  EXPECT_TRUE(r.run(7.3, 0.1).tapAt({400, 60}).asked()) << "it was refused without a word";
  r.tap("cancel").tap("c52_1.png").run(0.1);
  EXPECT_TRUE(r.sees("207"));
}

TEST(FlagHouse, TurnsPages) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (int i = 0; i < 20; ++i) lord.addItem(1151);
  });
  EXPECT_TRUE(r.open("CBattleFlagBase").answered().sees("1/2"));
  EXPECT_TRUE(r.tap("d359.png").run(0.3).sees("2/2"));
  EXPECT_TRUE(r.tap("d359.png").run(0.3).tap("d358.png").run(0.3).sees("1/2"));
}

}  // namespace
