#include "citywar/defence/battle_rules.h"
#include "host/server/sample.h"
#include "protocol/city_defense.h"
#include "protocol/requests/account.h"
#include "protocol/requests/city_defense.h"
#include "state/draft.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

using G = GlobelValue;

TOUR_WINDOWS("src/citywar/defence_entry");

namespace {

Robot& enter(Robot& r) { return r.open("CityEnterScene").settle().run(0.1).answered(); }

}  // namespace

TEST(CityDefenceEntry, HeSignsUpBelowHisLevelInvitesComesBackAndCancels) {
  Robot r;
  enter(r.logIn()).tap("d865_1.png");
  EXPECT_TRUE(r.sees("960") && r.sees("7/20"));
  r.tap("cities.battle.text123").snapshot("ranks");
  EXPECT_TRUE(r.sees("24000"));

  r.tap("d865_2.png").tapAt({200, 162});
  EXPECT_TRUE(r.sees("cities.battle.text91"));
  r.tap("comfirm").answered().forgetSent().tap("cities.battle.text128").tap("cities.battle.text128");
  EXPECT_EQ(r.timesSent(84), 1);
  EXPECT_TRUE(r.toasted("cities.battle.text140"));
  const auto invites = [](const std::string& sent) { return sent.find("attackLink20,1,1,1") != sent.npos; };
  EXPECT_TRUE(std::ranges::any_of(r.sentBytes(), invites));

  enter(r).run(0.5);
  EXPECT_TRUE(r.sees("友军5"));
  EXPECT_EQ(r.timesSent<Packet_C2S_CityDefenseBattleAttend>(), 0);
  r.answer<Packet_S2C_CityDefenseBattlePlayerQuitNotice>(u64{9002}, G::s_cityBattleWaitPlayerList.players[2].serverName)
      .run(0.2);
  EXPECT_FALSE(r.sees("敌军5"));

  r.withhold<Packet_C2S_CityDefenseBattleQuit>().tap("cities.battle.text6").run(5.1).tapAt({600, 162});
  EXPECT_TRUE(r.sees("秒才能再次报名"));
  EXPECT_TRUE(G::s_cityBattleWaitPlayerList.players.empty());
  r.tap("comfirm").tap("cities.battle.text7").settle().answered();
  EXPECT_TRUE(runningSceneIs(kCityScene) && r.sees("d1058.png")) << "back at the daily missions";
}

TEST(CityDefenceEntry, ALongRankingScrollsAboveHisOwnPlace) {
  Robot r;
  enter(r.logIn());
  Packet_S2C_CityDefenseBattleWeekCreditRank ranks;
  for (u32 place = 1; place <= 12; ++place) ranks.players.push_back({900 - place, "第" + std::to_string(place), 1});
  r.answer(ranks).tap("d865_1.png").run(0.1);
  EXPECT_TRUE(r.sees("第10") && !r.sees("第11"));
  EXPECT_TRUE(r.drag({660, 150}, {660, 350}).run(1).snapshot("long_ranks").sees("第12"));
  r.tap("cities.battle.text10").answered().run(0.6).tap("c52_1.png").run(0.1);
  EXPECT_TRUE(r.sees("d865_1.png")) << "the shop has closed it, and the arrow opens it again";
}

TEST(CityDefenceEntry, OneKeyBattleCostsGoldAndWorksOnceADay) {
  Robot r;
  enter(r.logIn([](Lord& lord) {
    lord.levels[0] = 120;
    lord.character.vipLevel = 3;
    lord.character.gold = 20;
  }));
  G::charInfo.gold = 19;
  r.tap("cities.battle.text146").tap("comfirm");
  EXPECT_TRUE(r.toasted("rich.label.goldNotEnough"));
  G::charInfo.gold = 20;
  r.tap("cities.battle.text146").tap("comfirm").answered();
  EXPECT_TRUE(r.sees("d778_1.png") && r.sees("2500") && r.sees("120"));
  EXPECT_EQ(r.lord().character.gold, 0u);
  r.tap("cities.battle.text98").tap("cities.battle.text146");
  EXPECT_TRUE(r.toasted("cities.battle.text154"));
  EXPECT_EQ(r.timesSent<Packet_C2S_CityDefenseBattleDrawRewardOnce>(), 1);
}

TEST(CityDefenceEntry, OneKeyBattleIsFreeForHighLevels) {
  for (const auto& [vip, level, price] : {std::array{7, 149, 20}, {8, 1, 0}, {0, 150, 0}}) {
    EXPECT_EQ(citywar::defence::oneKeyPrice(vip, level), price) << vip << ", " << level;
  }
}

TEST(CityDefenceEntry, OnlyALinkToATierOfHisOwnSignsHimUp) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 151; });
  for (const auto& link : {std::vector<std::string>{"20"},
                           {"20", "0"},
                           {"20", "-1"},
                           {"20", "258"},
                           {"20", "3"},
                           {"19", "2"},
                           {"20", "2"}}) {
    EXPECT_FALSE(r.asked() || r.timesSent<Packet_C2S_CityDefenseBattleAttend>() > 0);
    G::m_chatAutoJoinTeam = true;
    G::m_chatAutoJoinTeamStr = link;
    enter(r);
  }
  EXPECT_EQ(r.sent<Packet_C2S_CityDefenseBattleAttend>().tier, 2);
}

TEST(CityDefenceEntry, AnInvitationThatHeCannotFollowSignsHimUpForNothingLater) {
  Robot r;
  enter(r.logIn()).tapAt({600, 162}).answered();
  G::m_chatAutoJoinTeam = true;
  G::m_chatAutoJoinTeamStr = {"20", "3"};
  enter(r).run(0.5).tap("cities.battle.text6").run(61, 0.5).forgetSent();
  enter(r).run(0.5);
  EXPECT_FALSE(r.asked() || r.timesSent<Packet_C2S_CityDefenseBattleAttend>() > 0);
}

TEST(CityDefenceEntry, ABattleThatHePutsOffIsOfferedAgainUntilItIsOver) {
  Robot r;
  r.enterCity().answered().run(1.1);
  enter(r).tapAt({600, 162}).answered();
  ASSERT_TRUE(r.untilSees("cities.battle.text90_1"));
  r.tap("cities.battle.text90_2").run(1).tap("cities.battle.text7").settle().answered().run(3);
  enter(r).run(1);
  EXPECT_TRUE(r.sees("cities.battle.text90_1"));
  EXPECT_TRUE(r.tap("cities.battle.text90_2").run(1).sees("10/20"));
  r.answer(Packet_S2C_CityDefenseBattleFinalResult()).run(0.3);
  EXPECT_FALSE(r.sees("10/20") || r.sees("cities.battle.text6"));
}

TEST(CityDefenceEntry, ABattleThatHeStaysAwayFromEndsInTime) {
  Robot r;
  r.enterCity().answered().run(1.1);
  const i64 men = player::soldiers();
  enter(r).tapAt({600, 162}).answered();
  ASSERT_TRUE(r.untilSees("cities.battle.text90_1"));
  r.tap("cities.battle.text90_2").run(1).tap("cities.battle.text7").settle().answered();
  EXPECT_FALSE(draft::allowed());
  r.run(901, 0.5);
  Packet_C2S_KeepActive().send();
  r.answered().run(1);
  EXPECT_TRUE(r.sees("cities.battle.text98")) << "the result";
  EXPECT_TRUE(draft::allowed());
  EXPECT_EQ(player::soldiers(), men) << "those that the battle has lent him are gone";
}

TEST(CityDefenceEntry, AutomaticPlayIsThereAsSoonAsTheSignUpOpens) {
  Robot r;
  r.logIn().answer<Packet_S2C_CityDefenseBattleStatus>(u8{2}, 60u, 0u, 0u);
  EXPECT_FALSE(enter(r).sees("cities.battle.text147"));
  r.answer<Packet_S2C_CityDefenseBattleStatus>(u8{1}, 0u, 7200u, 0u).run(0.1);
  EXPECT_TRUE(r.sees("cities.battle.text147"));
}
