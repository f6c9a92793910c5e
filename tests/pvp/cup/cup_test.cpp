#include "host/server/sample.h"
#include "protocol/challenge_cup.h"
#include "protocol/general.h"
#include "protocol/requests/account.h"
#include "protocol/requests/challenge_cup.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

TOUR_WINDOWS(
    "src/pvp/cup", .prepare = [](Robot& r, const std::string& window) {
      if (window != "CCChallengeBattleDialog") return;
      Packet_C2S_LoadCupBattle::of(0, 0b111000).send();
      r.answered();
    });

namespace {

Robot& enterCup(Robot& r) { return r.open("CCChallengeCupDialog").answered().run(1.1); }

TEST(ChallengeCup, SignUpBetReplayAndCollect) {
  Robot r;
  r.enterCity().run(1.1).tap("f230.png").answered().run(0.3).answered().tap("d1019.png").answered();
  ASSERT_TRUE(r.untilSees("dialog.challenge.text50"));
  r.answered().run(1.1).tap("dialog.challenge.text50").tapTag(2).tap("athletics.choose.text4").answered();
  EXPECT_EQ(GlobelValue::allGeneralInfo.mainGeneralId, 2u);
  r.tap("d704.png").answered();
  EXPECT_TRUE(r.toasted("dialog.challenge.text12"));
  r.run(1.1).snapshot("cup_signed_up");
  EXPECT_TRUE(r.sees("d741.png"));
  r.tap("d706.png");
  EXPECT_TRUE(r.toasted("dialog.challenge.text16"));

  enterCup(r.tap("c52_1.png")).run(3);
  EXPECT_EQ(r.sent<Packet_C2S_LoadCupBattle>().roundMask, 0b111);
  r.tap("d706.png");
  EXPECT_FALSE(r.asked()) << "on whom?";
  const i64 silver = player::silver();
  GlobelValue::charInfo.silver = 4999;
  EXPECT_TRUE(r.tap("虎痴仲康").tap("d706.png").tap("comfirm").sees("dialog.challenge.text19"));
  GlobelValue::charInfo.silver = 5000;
  r.tap("comfirm").tap("d706.png").tap("comfirm").answered().snapshot("cup_bet");
  EXPECT_EQ(r.sent<Packet_C2S_ChipMoney>().position, 16u);
  EXPECT_EQ(player::silver(), silver - 5000);
  r.tap("d706.png");
  EXPECT_TRUE(r.toasted("dialog.challenge.text37"));

  enterCup(r.tap("c52_1.png"));
  EXPECT_EQ(r.sent<Packet_C2S_LoadCupBattle>().roundMask, 0b1000);
  r.tap("d705.png").tap("comfirm").answered().run(1.1);
  EXPECT_TRUE(r.sees("助威获得10000银币2000军功100威望"));
  r.tap("d703.png").tapAt({400, 355});
  EXPECT_TRUE(catalogue::isOpen("CChallengeBattleSence"));
  EXPECT_EQ(GlobelValue::reportId, reportId(GlobelValue::challengeBattles32[0].reportId));
}

Robot& phaseEnds(Robot& r) {
  r.run(1500, 5);
  Packet_C2S_KeepActive().send();
  return r.answered().run(2);
}

TEST(ChallengeCup, AnAutomaticCheerIsPaidOnceAlsoIfHeStaysAway) {
  Robot r;
  enterCup(r.logIn());
  const i64 silver = player::silver();
  Packet_C2S_AUTOCHIPMONEY().send();
  r.answered().tap("c52_1.png");
  phaseEnds(phaseEnds(r));
  for (int look = 0; look < 2; ++look) enterCup(r).tap("c52_1.png");
  EXPECT_EQ(GlobelValue::challengeCupInfo.chippedFlag, 1);
  EXPECT_EQ(player::silver(), silver - 5000);
}

TEST(ChallengeCup, AnAutomaticCheerIsCollectedInTheOpenWindow) {
  Robot r;
  enterCup(r.logIn());
  Packet_C2S_AUTOCHIPMONEY().send();
  r.answered();
  phaseEnds(phaseEnds(r)).answered().tap("d705.png").tap("comfirm").answered().run(1.1);
  EXPECT_TRUE(r.sees("助威获得10000银币2000军功100威望"));
}

TEST(ChallengeCup, MovesOnUnderHisEyesAndPaysABetThatHeHasForgotten) {
  Robot r;
  enterCup(r.logIn());
  EXPECT_TRUE(phaseEnds(r).snapshot("cup_last_eight").sees("江东猛虎"));
  r.tap("常山子龙").tap("d706.png").tap("comfirm").answered();
  const i64 silver = player::silver();
  for (int phase : {4, 5, 255, 0}) {
    phaseEnds(r);
    EXPECT_EQ(GlobelValue::challengeCupInfo.phase, phase);
    EXPECT_EQ(player::silver(), silver + (phase == 255 || phase == 0 ? 40'000 : 0)) << phase;
  }
  EXPECT_TRUE(r.sees("d704.png")) << "he may sign up again";
  phaseEnds(r).tap("江东猛虎").tap("d706.png");
  EXPECT_TRUE(r.asked()) << "and bet again";
  r.tap("comfirm").answered();
  EXPECT_TRUE(phaseEnds(r).sees("您支持的选手止步八强，助威落空"));
  EXPECT_FALSE(r.sees("d705.png"));
}

TEST(ChallengeCup, HisPrizeIsThatOfTheRules) {
  Robot r;
  enterCup(r.logIn()).tap("d704.png").answered().tap("c52_1.png");
  const i64 silver = player::silver();
  for (int phase = 0; phase < 5; ++phase) enterCup(phaseEnds(r)).tap("c52_1.png");
  EXPECT_EQ(player::silver(), silver + 20'000) << "of the last four";
}

TEST(ChallengeCup, AfterTheFinalHeReadsHowFarHeHasCome) {
  Robot r;
  enterCup(r.logIn()).tap("d704.png").answered();
  const std::string former = "dialog.challenge.text8", reached = "dialog.challenge.text5";
  ASSERT_TRUE(r.sees(former) && !r.sees(reached));
  for (int phase = 0; phase < 4; ++phase) phaseEnds(r).answered().run(1.1);
  EXPECT_TRUE(r.sees(reached) && !r.sees(former));
}

TEST(ChallengeCup, WhatAStallHasBetUnderTheQuestionIsPaidOnce) {
  Robot r;
  enterCup(r.logIn()).run(1500, 5);
  Packet_C2S_KeepActive().send();
  r.answered().run(2).withhold<Packet_C2S_ChipMoney>().tap("江东猛虎");
  r.tap("d706.png").tap("comfirm").run(31, 0.5).tap("d706.png").run(0.6);
  EXPECT_TRUE(r.asked());
  answersCome<Packet_C2S_ChipMoney>(r).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_ChipMoney>(), 1);
}

TEST(KingsWar, AFullListIsEnteredByADare) {
  Robot r;
  r.enterCity().run(1.1).tap("f132.png").answered().run(1.1);
  EXPECT_FALSE(r.sees("d706.png") || r.sees("d704.png"));
  const Scene* city = r.scene();
  r.tapAt({370, 280}).snapshot("kings_war").tap("d744.png").answered().run(0.6).settle();
  EXPECT_EQ(r.sent<Packet_C2S_DareChallenger>().position, 5);
  EXPECT_EQ(GlobelValue::challengeKingTop64.myPos, 5);
  EXPECT_NE(r.scene(), city);
}

TEST(ChallengeCup, TheBoardLosesTheBeatenAndSilenceEndsTheWait) {
  Robot r;
  enterCup(r.logIn());
  r.answer<Packet_S2C_ChallengeCupResult>(u8{0}, u8{1}, 0u, 600u, 0u, 0u);
  Packet_S2C_ChallengeName names;
  names.players = {{0, 0, "甲将"}, {1, 0, "乙将"}, {2, 1, "丙将"}};
  r.answer(names).answer<Packet_S2C_ChallengeNameEnd>().run(2);
  EXPECT_TRUE(r.sees("乙将") && r.sees("d721.png") && !r.sees("丙将"));
  Packet_S2C_CupBattleInfo fights;
  fights.battles = {{0, 0, 1, "甲将", 1, 1, "乙将"}};
  r.answer(fights).answer<Packet_S2C_CupBattleInfoEnd>().run(2.5);
  EXPECT_TRUE(r.sees("甲将") && !r.sees("乙将"));

  r.tap("c52_1.png").withhold<Packet_C2S_EnterChallengeCup>().open("CCChallengeCupDialog").run(15.2, 0.1);
  EXPECT_TRUE(r.toasted("notice.socket.error4"));
  EXPECT_FALSE(r.waiting());
}

TEST(KingsWar, HeHoldsThePlaceThatHeDared) {
  Robot r;
  r.logIn().withhold<Packet_C2S_DareChallenger>().open("CCChallengeCupDialog", {.p = jsonOf({{"value", 1}})});
  r.answered().run(1.1).tapAt({370, 280}).tap("d744.png").run(6, 0.1).tapAt({205, 280}).tap("d744.png").run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_DareChallenger>(), 1);
  r.answer<Packet_S2C_DareChallenger>(u8{1}, u8{0}, u8{0}, u64{0}, u32{60});
  EXPECT_EQ(GlobelValue::challengeKingTop64.myPos, 5);
}

TEST(KingsWar, HeDaresOnlyAPlaceThatHeHasChosen) {
  constexpr u8 kLost = 1;
  Robot r;
  r.enterCity().run(1.1).tap("f132.png").answered().run(1.1).tap("d744.png").run(0.6);
  EXPECT_TRUE(r.toasted("dialog.challenge.error7"));
  r.withhold<Packet_C2S_DareChallenger>().tapAt({370, 280}).tap("d744.png").run(0.1);
  r.answer<Packet_S2C_DareChallenger>(u8{1}, u8{0}, u8{0}, u64{0}, u32{0}).run(0.6);
  r.answer<Packet_S2C_DareChallenger>(u8{1}, kLost, kLost, u64{0}, u32{0}).run(1.1).tap("d744.png").run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_DareChallenger>(), 1) << "the place that he has lost isn't marked";
}

Packet_S2C_EnterChallengeCup cupIn(int type, int phase) {
  Packet_S2C_EnterChallengeCup state;
  state.cupType = type;
  state.phase = phase;
  state.untilNextPhase.seconds = 600;
  state.applyTime.seconds = phase == 0 ? 600 : 0;
  return state;
}

TEST(KingsWar, TheCupsLateAnswerIsNotItsOwn) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EnterChallengeCup>().open("CCChallengeCupDialog").run(15.3, 0.1);
  r.tap("c52_1.png").run(0.2).open("CCChallengeCupDialog", {.p = jsonOf({{"value", 1}})}).run(0.2);
  r.answer(cupIn(0, 3)).answered().run(0.3).answer(cupIn(1, 0)).answered().run(1.3);
  EXPECT_TRUE(r.sees("d744.png"));
}

TEST(ChallengeCup, HisFavouriteStandsOutInEachRowAndOnlyWhoHasBetIsRewarded) {
  const auto slotsOf = [](Robot& r, std::string_view look) {
    const auto sprites = r.all<Sprite>();
    return std::count_if(sprites.begin(), sprites.end(),
                         [&](Sprite* s) { return s->visible() && s->pictureName() == look; });
  };
  Robot r;
  r.logIn().withhold<Packet_C2S_EnterChallengeCup>();
  for (const char* favourite : {"常山子龙", ""}) {
    auto state = cupIn(0, 5);
    state.chipName = favourite;
    state.chippedFlag = *favourite != 0;
    r.open("CCChallengeCupDialog").run(0.2).answer(state).answered().run(2.5).snapshot("cup_favourite");
    const bool hasBet = *favourite;
    EXPECT_EQ(slotsOf(r, "c226_2.png"), hasBet) << "among the last four";
    EXPECT_EQ(slotsOf(r, "c227_2.png"), hasBet) << "among the last two";
    EXPECT_EQ(r.sees("d705.png"), hasBet);
    r.tap("c52_1.png").run(0.2);
  }
}

TEST(ChallengeCup, AFightOfHoursAgoIsNotReplayed) {
  Robot r;
  r.logIn();
  Packet_S2C_CupBattleInfo fights;
  fights.battles = {{0, 0, 1, Str<36>(player::name()), 1, 1, "乙将", 77}};
  enterCup(r.answer(fights).run(2));
  EXPECT_FALSE(catalogue::isOpen("CChallengeBattleSence"));
}

// The chat tells of a fight that he has won, and he taps the line.
Robot& followLineOf(Robot& r, u8 cup) {
  r.enterCity().run(1.1).tell([cup](Reply& reply) {
    Packet_S2C_CupBattleInfo fights;
    fights.cupType = cup;
    fights.battles = {{0, 0, 1, reply.lord.name, 1, 1, "乙将",
                       cup ? reply.report({.enemy = "乙将"}) : reply.challengeReport({.enemy = "乙将"})}};
    reply(fights);
  });
  return r.run(0.5).open("CCChatDialog").answered().run(0.5).tapAt({312, 383}).answered().run(1).settle();
}

TEST(ChallengeCup, TheChatsLineOpensHisDuel) {
  Robot r;
  followLineOf(r, 0);
  EXPECT_TRUE(catalogue::isOpen("CChallengeBattleSence"));
}

TEST(ChallengeCup, TheGeneralThatHeHasChosenDuelsForHimAlone) {
  Robot r;
  r.enterCity().tell([](Reply& reply) { reply.lord.mainGeneral = 2; });
  for (const bool his : {true, false}) {
    u64 duel = 0;
    r.tell([&](Reply& reply) {
      duel = reply.challengeReport({.enemy = his ? reply.lord.name : "乙将", .attacker = "甲将"});
    });
    playReport({.id = reportId(duel), .kind = Replay::Challenge});
    ASSERT_TRUE(r.settle().untilSees("甲将 Lv"));
    EXPECT_EQ(r.sees("关羽 Lv"), his);
    r.tapAt({718, 52}).run(0.1);
  }
}

TEST(ChallengeCup, ARivalWithTheSameGeneralHasHisOwnStrength) {
  constexpr u32 kHis = 2, kStrength = 7777;
  Robot r;
  u64 duel = 0;
  r.enterCity().tell([&](Reply& reply) {
    duel = reply.challengeReport({.enemy = "乙将", .general = kHis, .enemyGeneral = kHis, .strength = kStrength});
  });
  playReport({.id = reportId(duel), .kind = Replay::Challenge});
  ASSERT_TRUE(r.settle().untilSees("乙将 Lv"));
  const auto texts = r.texts();
  EXPECT_EQ(std::ranges::count_if(texts, [](const std::string& text) { return text.find("7777") != text.npos; }), 1);
}

TEST(KingsWar, TheChatsLineOpensHisBattle) {
  Robot r;
  followLineOf(r, 1);
  EXPECT_TRUE(runningSceneIs("CCPersonerBattleScene"));
}

TEST(ChallengeCup, EveryFightCountsThoughWinnersHaveNoNames) {
  Robot r;
  r.logIn();
  Packet_S2C_CupBattleInfo fights;
  for (const char* name : {"甲将", "", "", "乙将", "", "丙将", "丁将", "戊将"}) {
    const u8 i = fights.battles.size();
    fights.battles.push_back({2, u8(8 * i), u8(*name != 0), name, u8(8 * i + 4), 1, "败将", 100u + i});
  }
  for (int i = 0; i < 2; ++i) r.answer(fights).answer<Packet_S2C_CupBattleInfoEnd>();  // asked for twice
  EXPECT_EQ(GlobelValue::challengeBattles8.size(), 8u);
}

TEST(ChallengeCup, TheRewardOfTheOtherCupIsNotToldAsItsOwn) {
  Robot r;
  enterCup(r.logIn()).answer<Packet_S2C_GetChallengeCupReward>(u8{1}, u8{0}, u8{0}, u8{0}, 5u, 0u, 5u, 0u, 0u).run(1.1);
  EXPECT_FALSE(r.sees("助威获得"));
}

TEST(KingsWar, ALateDareThrowsHimOutOfNoOtherCup) {
  Robot r;
  r.enterCity().run(1.1).withhold<Packet_C2S_DareChallenger>().tap("f132.png").answered().run(1.1);
  r.tapAt({370, 280}).tap("d744.png").run(0.1).tap("c52_1.png").run(0.6);
  enterCup(r);
  answersCome<Packet_C2S_DareChallenger>(r).run(1).answered().run(2).settle().run(1);
  EXPECT_FALSE(r.sees("战报下载失败"));
}

TEST(KingsWar, ARefusedDareOpensNoReport) {
  Robot r;
  r.enterCity().run(1.1).withhold<Packet_C2S_DareChallenger>().tap("f132.png").answered().run(1.1);
  const Scene* city = r.scene();
  r.tapAt({370, 280}).tap("d744.png");
  r.answer<Packet_S2C_DareChallenger>(u8{1}, u8{0}, u8{1}, u64{0}, u32{0}).run(1).settle();
  EXPECT_EQ(r.scene(), city);
}

}  // namespace
