#include "protocol/requests/tournament.h"
#include "citywar/tournament/rewards.h"
#include "citywar/tournament/tournament_window.h"
#include "host/server/sample.h"
#include "protocol/requests/activities.h"
#include "protocol/tournament.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/tables.h"
#include "support/window_tour.h"

using citywar::tournament::NewCityBattle;

namespace {

void loadStanding(Robot& r, const std::string&) {
  Packet_C2S_TournamentLoad().send();
  Packet_C2S_TournamentLoadRank().send();
  r.answered();
}

bool plays(Robot& r, std::string_view frames) {
  return std::ranges::any_of(r.all<Sprite>(), [&](Sprite* each) { return each->pictureName().starts_with(frames); });
}

}  // namespace

TOUR_WINDOWS("src/citywar/tournament", .prepare = loadStanding);

TEST(Tournament, FromTheDailyMissionsToAMatchAndItsReward) {
  Robot r;
  r.enterCity().answered().run(1.1).tap("f230.png");
  r.answered().tap("d1058.png").answered().run(0.3);
  EXPECT_TRUE(r.sees("白银") && r.sees("360/") && r.sees("25分前") && r.sees("0天14时59分"));

  r.tap("new.city.battle.text01").tap("d725.png").tap("d725.png");
  EXPECT_TRUE(r.sees("2 / 2") && r.sees("[官渡之战]官渡老兵"));
  r.tap("c52_1.png").frame().tap("c406_3.png").answered().run(0.2);
  EXPECT_TRUE(r.toasted("new.city.battle.text23"));

  r.tap("new.city.battle.text10").run(0.1).tap("d667.png").tap("new.city.battle.history.text10");
  EXPECT_TRUE(r.toasted("new.city.battle.text20") && r.toasted("new.city.battle.text18"));
  r.answered().run(3.5, 0.1).snapshot("match_result");
  EXPECT_TRUE(r.sees("官渡老兵") && plays(r, "QT182_4_"));
  r.run(2.5, 0.1).settle();
  ASSERT_FALSE(r.find<NewCityBattle>()) << "the replay runs";
  goBack();
  r.settle().answered().run(0.3);
  EXPECT_TRUE(r.sees("665"));

  const i64 gold = player::gold();
  r.tap("d1343.png").tapAt({570, 309}).answered().run(0.6);
  EXPECT_EQ(r.sent<Packet_C2S_TournamentReadyNotift>().matchRewardId, 1);
  r.tapAt({570, 309}).answered().run(0.6);
  EXPECT_EQ(r.sent<Packet_C2S_TournamentReadyNotift>().matchRewardId, 2) << "the claimed row has gone to the end";
  r.tap("new.city.battle.award.text02").snapshot("score_rewards").tapAt({570, 214}).answered();
  EXPECT_EQ(r.sent<Packet_C2S_TournamentIntegralNotify>().integralLimit, 1000);
  EXPECT_EQ(player::gold(), gold + 10 + 50 + 20);
}

TEST(Tournament, RewardsAndMarksShowWhatHeCanHave) {
  Robot r;
  r.logIn();
  Packet_C2S_Bless_Week_Award().send();
  Packet_C2S_Bless_Lvl_Award().send();
  r.answered().open("NewCityBattle").answered().run(1.1);
  const auto marks = [](Sprite* each) { return each->pictureName().starts_with("QT221_"); };
  EXPECT_EQ(std::ranges::count_if(r.all<Sprite>(), marks), 1) << "only a match reward waits for him";

  Packet_S2C_TournamentLoad fallen = GlobelValue::s_tournamentLoad;
  fallen.rank = 101;
  r.answer(fallen).run(0.2);
  EXPECT_EQ(std::ranges::count(r.texts(), "银币"), 1) << "this rank pays nothing";
  r.tap("d1343.png").run(0.5).tap("new.city.battle.award.text03").drag({400, 120}, {400, 350}).run(1);
  EXPECT_TRUE(r.sees("第4-10名") && r.sees("第11-100名"));
}

TEST(Tournament, ARewardIsReadyFromItsLimitOn) {
  using namespace citywar::tournament;
  tables::loadSampleWorld();
  const XmlRecord score =
      tables::put(XML_NAME::QxIntegralReward, R"(<T><Rewards ident="7" integralMin="1000" integralLimit="1200"/></T>)")
          .child("Rewards");
  const XmlRecord match =
      tables::put(XML_NAME::QxMatchReward, R"(<T><Rewards ident="3" matchType="1" matchNum="5"/></T>)")
          .child("Rewards");
  auto& standing = GlobelValue::s_tournamentLoad;
  for (const auto& [points, matches, claim] :
       {std::tuple{999, 4, Claim::NotReached}, {1000, 5, Claim::Ready}, {9999, 50, Claim::Ready}}) {
    standing.integral = points, standing.matchCount1 = matches;
    EXPECT_EQ(int(claimOfScoreReward(score)), int(claim)) << points;
    EXPECT_EQ(int(claimOfMatchReward(match)), int(claim)) << matches;
  }
}

TEST(Tournament, TheResultShowsThoseWhomHeHasSent) {
  Robot r;
  r.logIn([](Lord& lord) { lord.formation(1)->members = {{5, 9}}; });
  Packet_C2S_TournamentEnterMatch::of(1).send();
  const auto& sent = (r.answered(), GlobelValue::s_tournamentBattleResult.resultA.generals);
  EXPECT_EQ(std::tuple(sent[0].generalId, sent[0].position, sent[1].generalId), std::tuple(9, 5, 0));
}

TEST(Tournament, ADayBringsNoMoreMeritThanItsLimit) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 81; });
  const i64 merit = player::feats();
  for (int match = 0; match < 2; ++match) Packet_C2S_TournamentEnterMatch::of(1).send(), r.answered();
  r.open("NewCityBattle").answered().run(0.2);
  EXPECT_TRUE(r.sees("410/410"));
  EXPECT_EQ(player::feats(), merit + 50);
}

TEST(Tournament, NoWayOfAMatchLocksHimIn) {
  Robot r;
  r.logIn().withhold<Packet_C2S_TournamentEnterMatch>();
  Packet_S2C_TournamentBattleResult failed;
  failed.resultCode = 1;
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"cancelled",
       [&] {
         r.answer<Packet_S2C_TournamentEnterMatch>(u8{0}, u32{0}).answer<PackeT_S2C_TournamentCancelMatch>(u16{0});
       }},
      {"refused", [&] { r.answer<Packet_S2C_TournamentEnterMatch>(u8{1}, u32{0}); }},
      {"not fought", [&] { r.answer<Packet_S2C_TournamentEnterMatch>(u8{0}, u32{0}).answer(failed); }}};
  for (const auto& [how, end] : ends) {
    r.open("NewCityBattle").answered().run(0.2).tap("new.city.battle.text10").tap("d667.png").run(0.1);
    ASSERT_TRUE(r.find<NewCityBattle>()) << how;
    end();
    r.run(1).forgetSent().tap("new.city.battle.text10");
    EXPECT_EQ(r.timesSent<Packet_C2S_TournamentEnterMatch>(), 1) << how << ": he may try again";
    end();
    ASSERT_FALSE(r.run(0.3).tap("d667.png").run(0.1).find<NewCityBattle>()) << how;
  }

  Packet_S2C_TournamentBattleResult result;
  result.resultA.generals = {{{1, 0, 0}, {2, 0, 10}, {999999, 0, 1}, {3, 999999, 2}}};
  r.open("NewCityBattle").answered().run(0.2).tap("new.city.battle.text10");
  r.answer(Packet_S2C_TournamentMyBattleResultNotify()).run(1).answer(result).run(2.5, 0.1);
  EXPECT_TRUE(plays(r, "QT182_3_")) << "the result came behind its notice";
}

TEST(Tournament, AfterAReplayTheMatchesStandWhereHeLeftThem) {
  Robot r;
  r.logIn();
  for (int match = 0; match < 3; ++match) Packet_C2S_TournamentEnterMatch::of(1).send(), r.answered();
  r.open("NewCityBattle").answered().run(0.3).drag({690, 180}, {690, 340}).run(1);
  const float left = r.find<NewCityBattle>()->viewOffset(0).y;
  r.tap("new.city.battle.history.text10").settle();
  goBack();
  r.settle().answered().run(0.3);
  EXPECT_EQ(r.find<NewCityBattle>()->viewOffset(0).y, left);
}
