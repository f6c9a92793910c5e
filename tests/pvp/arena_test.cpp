#include "protocol/arena.h"

#include "config/blessing_rates.h"
#include "engine/notifications.h"
#include "host/server/sample.h"
#include "platform/clock.h"
#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/arena.h"
#include "protocol/requests/formations.h"
#include "protocol/wishes.h"
#include "pvp/arena/arena.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

TOUR_WINDOWS(
    "src/pvp",
    .prepare =
        [](Robot& r, const std::string& window) {
          r.answered();  // the shops' goods follow the login
          // The arena's pages show what its window has loaded.
          if (!window.starts_with("CCAthletics")) return;
          Packet_C2S_AthleticsGetConfig().send();
          Packet_C2S_EnterAthletics().send();
          Packet_C2S_AthleticsLoadRankPlayerInfo::of(1057, "1", "卧龙传人").send();
          r.answered();
        },
    .except = "cup|mass_field|plunder_war");

namespace {

Packet_S2C_LoadAthleticsInfo& ladder() { return GlobelValue::s_loadAthleticsInfo; }
Robot& enterArena(Robot& r) { return r.logIn().open("CCAthleticsDialog").answered(); }

TEST(Arena, HisOwnCardShowsHisOwnFormation) {
  Robot r;
  enterArena(r);
  Packet_C2S_AthleticsLoadRankPlayerInfo::of(player::myId(), "1", player::name()).send();
  r.answered();
  const auto& members = roster::defaultFormation()->members;
  const auto& shown = GlobelValue::s_loadAthleticsRankPlayerInfo.entries;
  EXPECT_TRUE(std::ranges::equal(shown, members, {}, &AthleticsTipEntry::generalId, &FormationMember::generalId));
}

TEST(Arena, PickAFighterWinAPlaceFindItInTheHistoryAndClaimTheReward) {
  Robot r;
  r.enterCity().tap("f213.png").answered();
  ASSERT_TRUE(r.untilSees("athletics.res.text17"));
  r.answered().tap("athletics.res.text9").tapTag(2).tap("athletics.choose.text4").tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_FormationRemoveGenaral>().generalId, 2u);
  r.tap("c272_1.png").tap("d904.png").tap("comfirm").answered();
  EXPECT_EQ(ladder().fightGeneralId, 2u);

  const u32 rank = ladder().rank, level = ladder().opponents[0].level;
  const Scene* city = r.scene();
  r.tap("athletics.res.text17").answered();
  ASSERT_TRUE(catalogue::isOpen("CChallengeBattleSence"));
  r.run(1).answered();
  EXPECT_TRUE(r.sees(strf("Lv%u", level)) && r.sees(strf("Lv%d", player::cityLevel())));
  notifications::post("CChallengeBattleSence::menuCloseCallback");
  r.settle();
  EXPECT_NE(r.scene(), city);
  EXPECT_EQ(GlobelValue::reportId, reportId(ladder().battles.back().personalReport));
  EXPECT_LT(ladder().rank, rank);
}

TEST(Arena, TheFightersStrengthFollowsHim) {
  Robot r;
  enterArena(r);
  const u32 fighter = ladder().fightGeneralId;
  const i64 former = pvp::arena::duelStrength(fighter, pvp::arena::equipmentBonus());
  ASSERT_TRUE(r.sees(std::to_string(former)));
  roster::findGeneral(fighter)->strength += 321;  // as by a rebirth in the window that the arena's formation leads to
  EXPECT_TRUE(r.run(1.1).sees(std::to_string(former + 321)));

  constexpr u32 kEnlightened = 40;
  SGeneralInfo risen = *roster::findGeneral(fighter);
  risen.generalId = kEnlightened;
  r.answer<Packet_S2C_GeneralEpiphany>(fighter, 0u, risen).run(1.1).tap("d904.png").tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_AthleticsSave>().generalId, kEnlightened);
}

TEST(Arena, AtTheEndOfTheListTheArrowLeavesHisChoice) {
  Robot r;
  enterArena(r).tap("athletics.res.text9").tapTag(3).tap("d724.png").tap("d725.png").tap("athletics.choose.text4");
  r.tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_FormationRemoveGenaral>().generalId, 3u);
}

TEST(Arena, HisRankYieldsWhatTheWindowSays) {
  Robot r;
  enterArena(r);
  ASSERT_TRUE(r.sees("40/小时"));
  const u32 points = ladder().integral;
  for (int hour : {0, 1}) {
    r.run(hour * 3600, 5);
    Packet_C2S_KeepActive().send();
    r.answered();
  }
  Packet_C2S_EnterAthletics().send();
  r.answered();
  EXPECT_EQ(ladder().integral, points + 40);
}

TEST(Arena, HistoryRanksAchievementsAndTheDailyReward) {
  Robot r;
  enterArena(r).tap("c09_1.png");
  EXPECT_TRUE(r.sees("排名下降3位"));
  r.tap("athletics.history.text7");
  EXPECT_TRUE(r.sees("chat.show_athletics_report"));
  r.tap("athletics.history.text7").tap("c316_1.png");

  r.tap("athletics.res.text6").answered();
  EXPECT_TRUE(r.sees("1/13"));
  r.tap("d725.png").answered().tap("d725.png").answered();
  EXPECT_EQ(r.sent<Packet_C2S_LoadAthleticsRank>().page, 2);
  EXPECT_TRUE(r.sees("战力4560"));  // the eleventh
  r.tap("c272_1.png");

  const i64 points = ladder().integral, gold = player::gold();
  r.tap("d1307.png").answered().tapAt({565, 345}).answered().tap("c272_1.png");
  EXPECT_TRUE(r.sees(std::to_string(points + 100)));
  r.tap("athletics.res.text22");
  EXPECT_TRUE(r.sees(strf("银币*%d", 100 * r.lord().cityLevel())));
  r.tap("comfirm").answered();
  EXPECT_EQ(ladder().integral, points + 400);
  EXPECT_EQ(player::gold(), gold + 30);
  EXPECT_FALSE(r.sees("athletics.res.text22"));
}

void beat(Robot& r, u64 rival) {
  Packet_C2S_AthleticsChallengePlayer::of(rival, "", "").send();
  Packet_C2S_EnterAthletics().send();
  r.answered();
}

TEST(Arena, EachEveningRewardsTheRankThatHeHasThen) {
  Robot r;
  enterArena(r).tap("athletics.res.text22").tap("comfirm").answered();
  ASSERT_FALSE(r.sees("athletics.res.text22"));
  beat(r, 1004);
  clocks::advance(24 * 3600);
  ASSERT_TRUE(r.untilSees("athletics.res.text22"));
  beat(r, 1001);
  const i64 gold = player::gold();
  r.tap("athletics.res.text22");
  EXPECT_TRUE(r.sees("第4名") && r.sees("黄金*100"));
  r.tap("comfirm").answered();
  EXPECT_EQ(player::gold(), gold + 100);
}

TEST(Arena, TheBlessingOverItKeepsItsTaps) {
  Robot r;
  enterArena(r).run(1).answered().tapAt({100, 450}).run(0.5).answered().run(1);
  ASSERT_TRUE(r.sees("huyou.title"));
  r.tapAt({345, 197}).run(1);  // above the button of a challenge
  EXPECT_EQ(r.timesSent<Packet_C2S_AthleticsChallengePlayer>(), 0);
  EXPECT_FALSE(r.tapAt({735, 440}).run(0.5).sees("huyou.title"));
}

TEST(Arena, ABlessingThatIsNotToldHoldsNothingUp) {
  Robot r;
  enterArena(r).run(1).answered().withhold<Packet_C2S_Bless_Infos>().tapAt({100, 450}).run(1);
  r.tapAt({345, 197}).run(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_AthleticsChallengePlayer>(), 1);
}

TEST(Arena, AtTheTopHeStillMeetsThreeOthers) {
  Robot r;
  enterArena(r);
  for (u64 rival : {1004, 1001}) {
    beat(r, rival);
    std::set<std::string> names{player::name()};
    for (const auto& opponent : ladder().opponents) names.insert(opponent.playerName);
    EXPECT_EQ(names.size(), 4u) << rival;
  }
}

TEST(Arena, WhomHeHasBeatenChangesPlacesWithHimAndStaysWhoHeIs) {
  const auto& card = GlobelValue::s_loadAthleticsRankPlayerInfo;
  Robot r;
  r.logIn();
  Packet_C2S_EnterAthletics().send();
  r.answered();
  const AthleticsPlayerInfo rival = ladder().opponents[0];
  const u32 before = ladder().rank;
  beat(r, rival.playerId);
  const auto look = [&](u64 id, const std::string& name) {
    Packet_C2S_AthleticsLoadRankPlayerInfo::of(id, "1", name).send();
    r.answered();
  };
  look(rival.playerId, rival.playerName);
  EXPECT_EQ(std::tuple(card.rank, card.power, card.level), std::tuple(before, rival.power, rival.level));
  look(0, GlobelValue::s_athleticsBattleSaveList.results[2].attackerName);
  EXPECT_EQ(card.rank, 3u) << "the list of the top three has no ids";
}

TEST(Arena, AChallengeWaitsForPurchasesAndNeverReplaysAnOldFight) {
  using Challenge = Packet_C2S_AthleticsChallengePlayer;
  Robot r;
  enterArena(r).withhold<Challenge>().withhold<Packet_C2S_AthleticsBuyTimes>();
  GlobelValue::s_isAthleticsNeedSave = false;
  ladder().usedTimes = 5;
  r.tap("athletics.res.text17")
      .tap("comfirm")
      .answer<Packet_S2C_AthleticsBuyTimes>(u8{4}, u32(Robot::kStartTime + 600))
      .run(0.1);
  EXPECT_EQ(r.timesSent<Challenge>(), 0);

  r.tap("athletics.res.text17").tap("comfirm").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_AthleticsCoolDown>(), 1);
  r.answer<Packet_S2C_AthleticsChallengePlayer>(u8{4}, u8{1}, u32{0}).run(0.1);
  EXPECT_TRUE(r.sees("athletics.res.text41"));

  r.tap("cancel")
      .tap("athletics.res.text17")
      .answer<Packet_S2C_AthleticsChallengePlayer>(u8{5}, u8{0}, u32{0})
      .run(0.1);
  EXPECT_EQ(r.timesSent<Challenge>(), 2);
  EXPECT_FALSE(catalogue::isOpen("CChallengeBattleSence"));
  for (bool attacked : {false, true}) {
    r.tell([=](Reply& reply) {
       reply.answer<Packet_S2C_AthleticsBattleData>(
           u32{0},
           AthleticsBattleInfo{
               .attacked = attacked, .challengeReport = reply.challengeReport(), .personalReport = reply.report()});
     }).run(0.1);
    EXPECT_EQ(catalogue::isOpen("CChallengeBattleSence"), attacked) << "who is attacked meanwhile waits for his own";
  }
}

TEST(Arena, WhatHasBecomeFreeUnderTheQuestionIsNotPaid) {
  using Challenge = Packet_C2S_AthleticsChallengePlayer;
  Robot r;
  enterArena(r).withhold<Challenge>();
  GlobelValue::s_isAthleticsNeedSave = false;
  const i64 gold = player::gold();
  ladder().coolDownEnd = now(Clock::Arena) + 3;
  r.tap("athletics.res.text17").run(5, 0.1).tap("comfirm").answered();
  EXPECT_EQ(r.timesSent<Challenge>(), 1);

  r.answer<Packet_S2C_AthleticsChallengePlayer>(u8{0}, u8{1}, u32{0}).run(0.1).tap("cancel");
  ladder().usedTimes = 5;
  r.tap("athletics.res.text17").run(0.6);
  ladder().usedTimes = 0;
  r.tap("comfirm").answered();
  EXPECT_EQ(r.timesSent<Challenge>(), 2);
  EXPECT_EQ(player::gold(), gold);
}

TEST(Arena, ARefusalRightAfterAFightIsTold) {
  Robot r;
  enterArena(r).withhold<Packet_C2S_AthleticsChallengePlayer>();
  GlobelValue::s_isAthleticsNeedSave = false;
  const u8 used = ladder().usedTimes;
  for (u8 refusal : {0, 1}) {
    r.run(0.6).tap("athletics.res.text17");
    r.answer<Packet_S2C_AthleticsChallengePlayer>(u8(used + 1), refusal, u32{0}).run(0.1);
    EXPECT_EQ(r.sees("athletics.res.text41"), refusal == 1) << "the record of the fight is still on its way";
  }
}

static void enterWhileHeMustWait(Robot& r) {
  enterArena(r).withhold<Packet_C2S_AthleticsCoolDown>().withhold<Packet_C2S_AthleticsChallengePlayer>();
  GlobelValue::s_isAthleticsNeedSave = false;
  ladder().coolDownEnd = Robot::kStartTime + 600;
}

TEST(Arena, TheOneIsFoughtForWhomTheWaitWasPaid) {
  using CoolDown = Packet_C2S_AthleticsCoolDown;
  using Challenge = Packet_C2S_AthleticsChallengePlayer;
  Robot r;
  enterWhileHeMustWait(r);
  const u64 chosen = ladder().opponents[0].playerId;
  r.tapAt({345, 197}).tap("comfirm").run(5.5, 0.1).tapAt({523, 197}).run(0.1);
  EXPECT_FALSE(answersCome<CoolDown>(r).asked());
  EXPECT_EQ(r.sent<Challenge>().playerId, chosen);
}

TEST(Arena, AWaitThatIsPaidForLateBeginsNoFightUnderTheNextQuestion) {
  using CoolDown = Packet_C2S_AthleticsCoolDown;
  using Challenge = Packet_C2S_AthleticsChallengePlayer;
  Robot r;
  enterWhileHeMustWait(r);
  r.tapAt({345, 197}).tap("comfirm").run(7.5, 0.1).tapAt({523, 197});
  answersCome<CoolDown>(r);
  EXPECT_EQ(r.timesSent<Challenge>(), 0) << "he has not yet agreed to the other one";
  r.tap("comfirm").run(0.1);
  EXPECT_EQ(r.timesSent<Challenge>(), 1);
  EXPECT_EQ(r.sent<Challenge>().playerId, ladder().opponents[1].playerId);
  EXPECT_EQ(r.timesSent<CoolDown>(), 1) << "that is paid for";
}

TEST(Arena, ADailyRewardThatComesUnderTheQuestionIsNotClaimedAgain) {
  using Claim = Packet_C2S_AthleticsDrawReward;
  Robot r;
  enterArena(r).withhold<Claim>().tap("athletics.res.text22").tap("comfirm").run(7.5, 0.1).tap("athletics.res.text22");
  answersCome<Claim>(r).run(0.6).tap("comfirm");
  EXPECT_EQ(r.timesSent<Claim>(), 1);
}

TEST(Arena, WhoHasMovedUnderHisFingerIsNotChallenged) {
  using Challenge = Packet_C2S_AthleticsChallengePlayer;
  Robot r;
  enterArena(r).withhold<Packet_C2S_EnterAthletics>().withhold<Challenge>();
  GlobelValue::s_isAthleticsNeedSave = false;
  auto news = ladder();
  std::swap(news.opponents[0], news.opponents[1]);
  r.answer<Packet_S2C_AthleticsBattleData>().run(0.6).answer(news);
  ASSERT_TRUE(r.until([&] { return !r.waiting(); }, 3));
  r.tapAt({345, 197}).frame();
  EXPECT_EQ(r.timesSent<Challenge>(), 0);
  r.run(0.6).tapAt({345, 197}).frame();
  EXPECT_EQ(r.sent<Challenge>().playerId, news.opponents[0].playerId);
}

TEST(Arena, KeepsThreeOpponentsAndHidesTheLineUpsOfTheTopFifty) {
  Robot r;
  enterArena(r).press({348, 380});
  const auto sprites = r.all<Sprite>();
  EXPECT_EQ(
      std::count_if(sprites.begin(), sprites.end(), [](Sprite* s) { return s->pictureName() == "UI/suiji001.png"; }),
      9);
  r.lift().press({704, 380});
  EXPECT_TRUE(r.sees("athletics.tips.text4"));
  EXPECT_FALSE(r.sees("UI/suiji001.png"));
  r.lift();
  EXPECT_FALSE(r.sees("athletics.tips.text4"));

  Packet_S2C_AthleticsChangePlayer crowd;
  crowd.players.resize(5);
  r.withhold<Packet_C2S_AthleticsChangePlayer>().tap("athletics.res.text21").answer(crowd).run(0.1).answered();
  EXPECT_EQ(ladder().opponents.size(), 3u);
}

TEST(Arena, ASecondQuickTapSkipsNoOpponentsUnseen) {
  Robot r;
  enterArena(r);
  constexpr Vec kChange{710, 134};
  for (int tap = 0; tap < 2; ++tap) r.press(kChange).lift().answered().run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_AthleticsChangePlayer>(), 1);
  EXPECT_EQ(r.run(1).tapAt(kChange).timesSent<Packet_C2S_AthleticsChangePlayer>(), 2);
}

TEST(Arena, AcrossServersEveryRequestHasItsOwnFormAndReplaysComeFromTheMaster) {
  Robot r;
  r.logIn()
      .answer<Packet_S2C_AthleticsStatus>(u8{1}, u8{1}, Str<60>())
      .answer<Packet_S2C_AthleticsStatus>(u8{0}, u8{0}, Str<60>("127.0.0.2"));
  r.forgetSent().open("CCAthleticsDialog").answered();
  r.tap("athletics.res.text21").answered().tap("d904.png").tap("comfirm").answered();
  r.tap("athletics.res.text22").tap("comfirm").answered();
  r.tap("athletics.res.text6").answered();
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerAthleticsLoadRankPlayerInfo>().server, "桃园结义");
  EXPECT_FALSE(r.sees("athletics.rank.text6")) << "they are all of his own server";
  r.tap("c272_1.png");
  ladder().usedTimes = 5;
  r.tap("athletics.res.text17").tap("comfirm").answered();
  ladder().coolDownEnd = Robot::kStartTime + 600;
  r.tap("athletics.res.text17").tap("comfirm").answered();
  EXPECT_TRUE(catalogue::isOpen("CChallengeBattleSence"));
  EXPECT_TRUE(Replay::announced().host.starts_with("127.0.0.2"));

  constexpr u32 kFromLocalToAcross = 30;
  for (u32 local : {1369, 1370, 1371, 1372, 1373, 1374, 1375, 1376, 1377, 1378, 1380, 1382}) {
    EXPECT_EQ(r.timesSent(local), 0) << local;
    EXPECT_GT(r.timesSent(local + kFromLocalToAcross), 0) << local;
  }
}

TEST(Arena, MoreChallengesCostMoreAndTheirNumberFollowsTheVipLevel) {
  for (auto [bought, gold] : {std::pair{0, 10}, {3, 40}, {4, 50}, {9, 50}})
    EXPECT_EQ(pvp::arena::challengePrice(bought), gold) << bought;
  for (auto [vip, purchases] : {std::pair{0, 0}, {1, 1}, {2, 3}, {3, 3}, {4, 6}, {6, 6}, {7, 10}, {15, 10}})
    EXPECT_EQ(pvp::arena::purchasesAllowed(vip), purchases) << vip;
}

TEST(ArenaShop, ExchangesOnceWhileTheAnswerIsOut) {
  using Exchange = Packet_C2S_AthleticsExchangeItem;
  Robot r;
  r.logIn().withhold<Exchange>().open("CCAthleticsExchangeDialog").answered();
  r.tapAt({480, 67}).tapAt({480, 67});
  EXPECT_EQ(r.timesSent<Exchange>(), 1);
  r.answer<Packet_S2C_AthleticsExchangeItem>(u32{35700}).run(0.1);
  EXPECT_TRUE(r.sees("35700"));
  EXPECT_TRUE(r.sees("1/3"));
}

TEST(Blessing, BothAwardsAreClaimedOnce) {
  Robot r;
  enterArena(r).tap("d1203.png").answered().tapAt({200, 235}).answered();
  EXPECT_TRUE(r.toasted("银币*20000"));
  r.tapAt({185, 150}).answered();
  EXPECT_TRUE(r.toasted("银币*2W"));
  const auto glows = [&] {
    return std::ranges::any_of(r.all<Sprite>(), [](Sprite* s) { return s->pictureName().starts_with("QT221"); });
  };
  r.tap("c52_1.png").run(1.1);
  EXPECT_FALSE(glows());
  GlobelValue::s_BlessInfos = {};  // as after the next login
  r.open("CCAthleticsDialog").answered().run(1.1);
  EXPECT_FALSE(glows());
}

TEST(Blessing, TheRateFollowsCityAndStars) {
  constexpr struct {
    int city, level;
    double rate;
  } kCases[] = {{150, 0, 0.814},   {200, 9, 0.632},  {200, 10, 0.622}, {200, 29, 0.648},
                {200, 30, 0.673},  {200, 39, 0.7},   {200, 40, 0.695}, {200, 70, 0.769},
                {200, 100, 0.856}, {240, 0, 0.6575}, {240, 19, 0.6835}};
  for (const auto& each : kCases)
    EXPECT_NEAR(blessing::calcReduceRate(each.city, each.level), each.rate, 1e-4) << each.city << " " << each.level;
}

TEST(Blessing, TheBonusFollowsTheTotalAndTheWeeklyCapTheLevel) {
  for (auto [total, level, percent] :
       {std::tuple{49, 0, 300}, {50, 0, 500}, {120, 29, 500}, {120, 69, 400}, {350, 0, 1100}, {9999, 0, 1100}})
    EXPECT_EQ(blessing::getKradd(total, level), percent) << total << " " << level;
  for (auto [level, cap] : {std::pair{30, 1000}, {31, 2000}, {70, 2000}, {71, 3000}})
    EXPECT_EQ(blessing::weeklyCap(level), u32(cap)) << level;
}

}  // namespace
