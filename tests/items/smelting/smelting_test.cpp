#include "protocol/smelting.h"
#include "host/server/sample.h"
#include "items/smelting/metal_prices.h"
#include "protocol/levy.h"
#include "protocol/master.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/towers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/kit/notices.h"

using namespace items;

TOUR_WINDOWS("src/items/smelting");

TEST(Furnace, PricesFollowQualityLevyAndTalent) {
  Robot r;
  GlobelValue::collectionInfo.scaleValue = 1500;
  EXPECT_NEAR(metalUnitPrice(0), 1300 * 1.0045, 0.01);
  EXPECT_NEAR(metalUnitPrice(kGoldQuality), 131300 * 1.0045, 0.01);
  GlobelValue::collectionInfo.scaleValue = 3000;
  GlobelValue::s_loadMasterInfo.skills = {{0, 22, 10}, {0, 23, 50}};
  EXPECT_EQ(metalOffer(0, 1), 1305 * 3);
}

TEST(Furnace, PricesFollowItsBuildings) {
  const MetalMarket market{.furnaceLevel = 100, .bonusLevel = 20, .levyFactor = 2, .talentFactor = 1.5f};
  EXPECT_NEAR(metalOffer(100, 1, market), 1300 * 1.1 * 51 * 1.09 * 2 * 1.5, 5);
}

TEST(Furnace, SmeltsBuysRunsAndSells) {
  Robot r;
  r.logIn().open("CSmeltingDialog").answered();
  r.tapAt({465, 405}).answered();
  for (int run = 0; run < 3; ++run) r.tap("dialog.smelting.text9").answered();
  EXPECT_TRUE(r.run(1).sees("熟铁：18"));
  r.tap("dialog.smelting.text9").snapshot("buying runs").tap("comfirm").answered();
  EXPECT_TRUE(r.sees("剩余5次"));
  r.tapAt({705, 110}).tap("comfirm").answered();
  EXPECT_TRUE(r.sees("熟铁：0") && r.sees("金锭：2"));
}

TEST(Furnace, ALargeYieldIsShownWithoutAFire) {
  Robot r;
  r.logIn().open("CSmeltingDialog").answered().withhold<Packet_C2S_DoSmelt>().tap("dialog.smelting.text9");
  r.answer<Packet_S2C_DoSmelt>(u8{1}, u32{2}, u32{0}, u32{199}, u16{2}, u32{20}, u32{2}).run(0.05);
  EXPECT_TRUE(r.sees("百炼钢：20") && r.sees("剩余2次"));
}

TEST(SoulMelting, MeltsTenAtATimeInTheModeThatTheVipLevelAllows) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.vipLevel = 1; }).open("CCSmeltDilaog").answered().tapAt({515, 128});
  GlobelValue::charInfo.vipLevel = 3;
  EXPECT_TRUE(r.tapAt({515, 56}).toasted("tower.smelt.notice13"));
  for (int tap = 0; tap < 4; ++tap) r.tapAt({530, 262}).answered();
  const auto melts = r.allSent<Packet_C2S_MeltSoul>();
  ASSERT_EQ(melts.size(), 3u);
  EXPECT_EQ(melts[0].pieces, 10u);
  EXPECT_EQ(melts[2].pieces, 5u);
  EXPECT_EQ(melts[2].mode, 1);
  EXPECT_TRUE(r.sees("80500"));
  EXPECT_EQ(player::soul(), 80500) << "the tower's next tab spends them";
}

TEST(Furnace, RunsThatHeHasBoughtAreNotOfferedAgain) {
  Robot r;
  r.logIn().open("CSmeltingDialog").answered().withhold<Packet_C2S_SmeltBuy_Times>();
  for (int run = 0; run < 3; ++run) r.tap("dialog.smelting.text9").answered().run(1);
  r.tap("dialog.smelting.text9").tap("comfirm").tap("c52_1.png");
  answersCome<Packet_C2S_SmeltBuy_Times>(r).withhold<Packet_C2S_LoadSmeltInfo>().open("CSmeltingDialog").run(1);
  EXPECT_FALSE(r.tap("dialog.smelting.text9").asked());
  answersCome<Packet_C2S_LoadSmeltInfo>(r).tap("dialog.smelting.text9").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_DoSmelt>(), 4);
}

TEST(Furnace, AfterTheLastRunHeSeesThatTheNextTapBuys) {
  constexpr int kBuyQuestion = 63;
  Robot r;
  r.logIn().open("CSmeltingDialog").answered();
  setDontAskAgain(kBuyQuestion);
  for (int run = 0; run < 2; ++run) r.tap("dialog.smelting.text9").answered().run(1);
  const Vec smelt{460, 310};
  r.tapAt(smelt).answered();
  EXPECT_TRUE(r.sees("剩余0次"));
  r.press(smelt).lift().answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_SmeltBuy_Times>(), 0);
}
