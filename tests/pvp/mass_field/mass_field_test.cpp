#include "host/server/sample.h"
#include "protocol/guild_war.h"
#include "protocol/requests/account.h"
#include "protocol/requests/guild.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/replay.h"

TOUR_WINDOWS("src/pvp/mass_field");

namespace {

Robot& join(Robot& r) { return r.tap("新野").tap("dialog.pvp.text4").answered().settle(); }

TEST(MassField, JoinLeaveJoinAgainInspireAndWatchTheBattle) {
  Robot r;
  r.enterCity().answered().run(1.1).tap("f110.png");
  join(r).run(0.6).snapshot("mass_field");
  ASSERT_TRUE(runningSceneIs("CCPVPBattleSence"));
  EXPECT_TRUE(r.sees("8/50") && r.sees("虎豹骑") && r.sees(player::name()));
  r.tap("d667.png").settle();
  EXPECT_EQ(r.sent<Packet_C2S_RequestMutiBattleExit>().battleId, GlobelValue::multiBattleId);

  join(r).tap("dialog.pvp.text13").tap("dialog.pvp.text13").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestMutiBattleInspire>(), 1);
  EXPECT_TRUE(r.sees("d393.png"));
  const i64 gold = player::gold();
  r.run(4.1).tap("dialog.pvp.text14").answered();
  EXPECT_EQ(player::gold(), gold - 1);
  EXPECT_EQ(GlobelValue::mutiBattleInfo.defenceBoost, 1) << "as its lamp says";
  for (double wait : {170., 10.}) {
    EXPECT_TRUE(runningSceneIs("CCPVPBattleSence"));
    r.run(wait, 1);
    Packet_C2S_KeepActive().send();
    r.answered().run(0.2).settle();
  }
  EXPECT_TRUE(runningSceneIs("CCGroupBattleSence"));
}

TEST(MassField, ARefusedInspirationLightsNothing) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.gold = 0; }).open("CCPVPBattleDialog");
  join(r).run(0.6).tap("dialog.pvp.text14").answered();
  EXPECT_TRUE(r.toasted("dialog.pvp.text16"));
  r.tap("dialog.pvp.text13").answered();
  EXPECT_EQ(std::ranges::count(GlobelValue::mutiBattleInfo.inspireFlags, 1), 1);
}

TEST(MassField, AGarrisonComesFromTheTables) {
  Robot r;
  r.logIn().open("CCPVPBattleDialog").tap("邺城");
  EXPECT_TRUE(r.sees("[桃园盟]进攻[邺城]"));
  r.tap("dialog.pvp.text4").answered().settle().run(0.6).snapshot("garrison");
  EXPECT_TRUE(r.sees("6/50") && r.sees("邓茂"));
}

TEST(MassField, AWithdrawnCityCannotBeJoinedAndLeavesTheHeaderBlank) {
  Robot r;
  r.logIn().open("CCPVPBattleDialog").tap("新野");
  EXPECT_TRUE(r.sees("[江东会]进攻[桃园盟.VS.虎豹骑 的胜者]"));
  r.answer<Packet_S2C_MutiBattleMsg>(1u, u16{0}).run(0.2).tap("dialog.pvp.text4");
  EXPECT_TRUE(r.toasted("dialog.pvp.text18"));
  GlobelValue::attackTeams.assign(51, {"义士"});
  r.open("CCPVPBattleSence").settle();
  EXPECT_TRUE(r.sees("51/50") && !r.sees("桃园盟"));
  const auto texts = r.texts();
  EXPECT_EQ(std::count(texts.begin(), texts.end(), "义士"), 50);
}

TEST(MassField, TheEighthCityCanBeJoined) {
  Robot r;
  r.logIn().open("CCPVPBattleDialog").run(0.2);
  CropsBattle battle;
  battle.attackName = "甲";
  for (u32 city = 10; city < 18; ++city) {
    battle.battleId = city;
    Packet_S2C_MutiBattleMsg news;
    news.groupId = city;
    news.battles = {battle};
    r.answer(news);
  }
  r.run(0.3).drag({400, 150}, {400, 400}).run(1).drag({400, 150}, {400, 400}).run(1).snapshot("many_cities");
  auto* cities = r.find<ListView>();
  r.tap(cities->cell(cities->count() - 1)).run(0.2).tap("dialog.pvp.text4").frame();
  EXPECT_EQ(r.sent<Packet_C2S_RequestMutiBattleAdd>().battleId, 17u);
}

}  // namespace
