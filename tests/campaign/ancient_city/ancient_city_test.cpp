#include "protocol/requests/ancient_city.h"
#include "campaign/ancient_city/automatic/one_key_settings.h"
#include "campaign/ancient_city/city_window.h"
#include "campaign/ancient_city/shops/shop.h"
#include "host/server/sample.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"

using namespace campaign::ancient;

namespace {

std::string key(int number) { return "dialog.ancientCity.text" + std::to_string(number); }

const std::string kStart = key(1), kAttack = key(6), kDetour = key(66), kGoOn = key(25), kTakeAndLeave = key(23),
                  kExchange = key(33), kLeaveShop = key(34), kChallenge = key(19), kRefuse = key(20), kRepair = key(22),
                  kTake = key(102), kOneKey = key(97), kChest = "a552_13.png", kClosedChest = "d891_4.png";

template <class Answer>
Answer with(const Bag& rewards) {
  Answer answer;
  answer.rewards = rewards;
  return answer;
}

class AncientCity : public testing::Test {
 protected:
  Robot& await(const std::string& word) {
    EXPECT_TRUE(r.untilSees(word, 10)) << word << "\n" << r.describe();
    return r;
  }
  Robot& tapWhenSeen(const std::string& word) { return await(word).tap(word); }
  // The last city is still closed to him.
  Robot& logIn() {
    return r.logIn([](Lord& lord) { lord.levels[0] = 200; });
  }
  Robot& openCities() { return (r.loggedIn() ? r : logIn()).open("CCAncientCityDialog").answered(); }

  void sitThroughReplay() {
    ASSERT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
    goBack();
    r.settle();
  }

  // The player is on his way on that floor, and the test says what he meets.
  void walkOn(u8 floor) {
    openCities().withhold<Packet_C2S_EnterAncientCityScene>().withhold<Packet_C2S_AncientCityMove>();
    r.tap(kStart).tap("comfirm").answer(kFloorEntered, i16{0}, floor).run(0.1);
  }
  void findChest(u8 kind, const Bag& found) {
    auto chest = with<Packet_S2C_AncientCityGetReward>(found);
    chest.kind = kind;
    r.answerLater(kMetTreasure, with<Packet_S2C_AncientCityMeetTreasure>(found)).answerLater(kRewarded, chest);
  }
  void openChest() { await(kClosedChest).tap(kChest); }

  void startOneKey(int runs) {
    openCities();
    YiJianExploreLayer::s_counts = runs;
    r.tap(kOneKey).tap(key(121));
  }
  void useUpRuns() {
    logIn();
    GlobelValue::s_enterAncientCity.usedToday = 4;
  }

  Robot r;
};

void fillRun(Robot&, const std::string&) {
  GlobelValue::s_ancientCityMeetTreasure.rewards = {{1, 0, 1500}, {39, 0, 6}, {40, 0, 4}};
  GlobelValue::s_ancientCityMeetPlayer.playerName = "江东小霸王";
  GlobelValue::s_ancientCityMeetPlayer.generalId = 11;
}

}  // namespace

TOUR_WINDOWS("src/campaign/ancient_city", .prepare = fillRun);

TEST_F(AncientCity, IsWalkedPastATroopAMerchantAndAChestToItsReward) {
  logIn().enterCity().tap("f230_1.png").answered().tap("d1018.png");
  tapWhenSeen("高昌");
  const i64 silver = player::silver();
  r.tap(kStart).tap("comfirm");
  await("高昌马贼").tap("dialog.pvp.text14").answered().snapshot("troop");
  EXPECT_TRUE(r.toasted("cs.battle.text27"));
  const auto entry = r.sent<Packet_C2S_EnterAncientCityScene>();
  EXPECT_EQ(std::tuple(entry.cityId, entry.floor, entry.paidEntry), std::tuple(2, 1, 0));
  r.tap(kAttack);
  sitThroughReplay();

  await(kLeaveShop).answered().tapTag(2).tap(kExchange).tap("-").snapshot("exchange").tap("seatrade.sure").answered();
  EXPECT_TRUE(r.snapshot("shop").sees("1/5"));
  EXPECT_TRUE(r.sees("280"));  // four pearls at 20

  r.tap(kLeaveShop);
  await(kClosedChest).snapshot("chest").tap(kChest);
  await(kGoOn).snapshot("choice").tap(kTakeAndLeave).tap("comfirm");
  EXPECT_TRUE(await(kStart).sees(gameText(key(45), 3)));
  EXPECT_EQ(player::silver(), silver + 500);
  EXPECT_EQ(r.find<CCAncientCityDialog>()->getCurAncientCityId(), 2);
}

TEST_F(AncientCity, PaysItsFirstPassRewardOnceAndSellsARun) {
  openCities();
  const i64 gold = player::gold();
  EXPECT_FALSE(r.sees("龟兹"));
  EXPECT_EQ(r.find<CCAncientCityDialog>()->getCurAncientCityId(), 3);  // the farthest at first
  r.tap("高昌").tap("f127.png").answered().answered();
  EXPECT_EQ(r.find<CCAncientCityDialog>()->getCurAncientCityId(), 2);
  EXPECT_FALSE(r.sees("f127.png"));
  r.tap("c295_1.png").tap("comfirm").answered();
  EXPECT_TRUE(r.sees(gameText(key(45), 5)));
  EXPECT_EQ(player::gold(), gold + 100 - 10);
}

TEST_F(AncientCity, NoRunBeginsWhileAFirstPassRewardIsOut) {
  openCities().withhold<Packet_C2S_GetFirstPassReward>().tap("f127.png").run(6, 0.1).tap(kStart);
  EXPECT_FALSE(r.asked()) << "its answer would end the run";
  EXPECT_FALSE(r.tap("c52").run(0.1).find<CCAncientCityDialog>()) << "but he may close the window";
}

TEST_F(AncientCity, CountsRunsAndPricesByVipLevel) {
  struct Case {
    int vip, used, bought, left, purchases, price;
  };
  for (const Case& c : {Case{4, 2, 0, 1, 13, 10},
                        {5, 0, 4, 8, 11, 10},
                        {0, 8, 5, 0, 0, 15},
                        {12, 0, 9, 14, 20, 15},
                        {14, 20, 10, -4, 23, 20}}) {
    GlobelValue::charInfo.vipLevel = c.vip;
    GlobelValue::s_enterAncientCity.usedToday = c.used;
    GlobelValue::s_enterAncientCity.boughtToday = c.bought;
    EXPECT_EQ(std::tuple(runsLeft(), purchasesLeft(), nextRunPrice()), std::tuple(c.left, c.purchases, c.price));
  }
}

TEST_F(AncientCity, TheListKnowsHowFarHeHasCome) {
  logIn();
  for (u8 floor : {1, 2}) Packet_C2S_EnterAncientCityScene::of(4, floor, 0).send();
  Packet_C2S_AncientCityEscape().send();
  Packet_C2S_AncientCityEnter().send();
  r.answered();
  EXPECT_EQ(findBy(GlobelValue::s_enterAncientCity.cities, &PassCityInfo::cityId, 4u)->floorReached, 2);
}

TEST_F(AncientCity, ASecondQuickTapPaysForNoGradeUnseen) {
  logIn();
  GlobelValue::s_ancientCityMeetTreasure.rewards = {{1, 0, 1500}};
  r.open("CCAncientCityRewardDialog").run(1);
  setDontAskAgain(71);
  EXPECT_TRUE(r.tap("d875.png").asked()) << "it has a price and a tick of its own";
  r.tap("cancel").run(1);
  for (int tap = 0; tap < 2; ++tap) r.press({490, 185}).lift().run(0.15);
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityChangeReward>(), 1);
}

TEST(AncientCityPrices, RiseWithEachDetourAndEachNewAttack) {
  for (auto [before, detour, attack] : {std::tuple{0, 20, 5}, {1, 30, 10}, {3, 50, 20}, {4, 60, 20}}) {
    EXPECT_EQ(kDetourPrice.at(before), detour);
    EXPECT_EQ(kAttackAgainPrice.at(before), attack);
  }
}

TEST(AncientCityPrices, GoodsAreChosenByThePieceOrByTheBatch) {
  const struct {
    Offer offer;
    i64 purse, stock, chosen, price, pieces, asked;
  } cases[] = {{{2, 20, 1}, 99, 25, 4, 80, 4, 4},
               {{2, 20, 1}, 999, 25, 25, 500, 25, 25},
               {{2, 1, 100}, 7, 2000, 7, 7, 700, 7},
               {{4, 1, 100}, 7, 250, 2, 2, 200, 200}};
  for (const auto& [offer, purse, stock, chosen, price, pieces, asked] : cases) {
    EXPECT_EQ(offer.chosenOf(offer.affordable(purse, stock)), chosen);
    EXPECT_EQ(std::tuple(offer.priceOf(chosen), offer.piecesOf(chosen), offer.asked(chosen)),
              std::tuple(price, pieces, asked));
  }
}

TEST(AncientCityBag, AddsUpWhatSeveralRunsBring) {
  Bag bag{{40, 0, 3}};
  addToBag(bag, {{40, 0, 2}, {41, 0, 1}}, 5);
  ASSERT_EQ(bag.size(), 2u);
  EXPECT_EQ(std::pair(bag[0].count, bag[1].count), std::pair(13u, 5u));
}

TEST_F(AncientCity, WithoutFreeRunsTheStartIsPaidOnce) {
  useUpRuns();
  EXPECT_TRUE(openCities().withhold<Packet_C2S_EnterAncientCityScene>().tap(key(68)).sees("花费10黄金"));
  r.tap("comfirm").tap(key(68));
  EXPECT_EQ(r.timesSent<Packet_C2S_EnterAncientCityScene>(), 1);
  EXPECT_EQ(r.sent<Packet_C2S_EnterAncientCityScene>().paidEntry, 1);

  r.withhold<Packet_C2S_AncientCityMove>().answer(kFloorEntered, i16{0}, u8{1}).run(0.1);
  findChest(4, {{40, 0, 1}});
  openChest();
  tapWhenSeen(kGoOn);
  const auto second = r.sent<Packet_C2S_EnterAncientCityScene>();
  EXPECT_EQ(std::tuple(second.floor, second.paidEntry), std::tuple(2, 0));
}

TEST_F(AncientCity, NoChestEndsTheWalk) {
  walkOn(1);
  const std::pair<u8, Bag> chests[] = {{4, {{40, 0, 1}, {1, 0, 9}}}, {2, {{40, 0, 1}}}, {4, {}}};
  for (const auto& [kind, found] : chests) {
    findChest(kind, found);
    openChest();
    tapWhenSeen(kGoOn).answer(kFloorEntered, i16{0}, u8{2}).run(0.1);
  }
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityMove>(), 4);
}

TEST_F(AncientCity, TheLastFloorEndsWithTheGradeOfTheTreasure) {
  walkOn(6);
  r.answerLater(kMetSecretRoom, u8{0});
  findChest(4, {{39, 0, 7}});
  openChest();
  EXPECT_FALSE(await(kTakeAndLeave).sees(kGoOn));
  r.tap(kTakeAndLeave).tap("d875.png").tap("comfirm").answered();
  EXPECT_TRUE(r.snapshot("grade").sees("14"));
  EXPECT_TRUE(r.sees("d875_1.png"));
  r.tap(kTake);
  await(kStart);
}

TEST_F(AncientCity, ALostFightIsTriedAgainForGoldAndAChallengerRobsTheBag) {
  walkOn(2);
  r.withhold<Packet_C2S_AncientCityAttack>().withhold<Packet_C2S_AncientCityChallenge>().answer(kMetTroop, u8{0});
  auto lose = [&](u8 opponent) {
    r.answer(kFought, opponent, u8{0}).run(0.1).tell([](Reply& reply) { reply.battle({.won = false}); });
    sitThroughReplay();
  };
  tapWhenSeen(kAttack);
  lose(0);
  EXPECT_TRUE(r.snapshot("lost").tap(key(5)).sees("花费20黄金"));
  r.tap("cancel");
  EXPECT_TRUE(r.tap(key(89)).sees(gameText(key(90), 5)));
  r.tap("comfirm").tap(key(89));
  EXPECT_FALSE(r.asked());
  r.answer(kMetTroop, u8{200});  // of no table
  tapWhenSeen(kDetour).tap("comfirm").answered().answer(kMetPlayer, Packet_S2C_AncientCityMeetPlayer());

  tapWhenSeen(kChallenge).forgetSent().answer(kRobbed, u16{39});
  lose(1);
  EXPECT_TRUE(r.run(0.1).toasted(gameText(key(64), "珍珠", 1)));
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityMove>(), 1);
}

TEST_F(AncientCity, TheLootOfOnePlayerIsNotCountedForTheNext) {
  walkOn(2);
  r.withhold<Packet_C2S_AncientCityChallenge>();
  for (bool hasLoot : {true, false}) {
    r.answer(kMetPlayer, Packet_S2C_AncientCityMeetPlayer()).run(0.1).tap(kChallenge);
    auto loot = with<Packet_S2C_AncientCityGetReward>({{39, 0, 1}});
    loot.kind = 3;
    if (hasLoot) r.answer(loot).run(0.1);
    r.answer(kFought, u8{1}, u8{1}).run(0.1).tell([](Reply& reply) { reply.battle({}); });
    sitThroughReplay();
    EXPECT_EQ(r.run(0.1).toasted(gameText(key(47), "珍珠", 1)), hasLoot);
    r.run(5, 0.1);
  }
}

TEST_F(AncientCity, BeforeAFightThePlayerSeesToHisGeneralsAndWatchesHowOthersWon) {
  openCities().tap(kStart).tap("comfirm");
  await(kAttack);
  for (auto [sign, window] : {std::pair{"f59.png", "CCGeneralDialog"}, {"f58.png", "CCIntensifyDialog"}}) {
    r.tap(sign).answered();
    ASSERT_TRUE(catalogue::isOpen(window)) << window;
    r.tapAt({769, 449}).answered();
    ASSERT_FALSE(catalogue::isOpen(window)) << window;
  }
  r.tap(key(7)).answered().run(0.2).answered().tap("dialog.campass.text1");
  tapWhenSeen("锦帆游侠");
  sitThroughReplay();
  EXPECT_FALSE(catalogue::isOpen("CCStrategyDialog"));
  EXPECT_TRUE(r.tap(key(8)).asked());
}

TEST_F(AncientCity, ARunWhoseAnswerIsLostCanStillBeQuit) {
  walkOn(1);
  EXPECT_FALSE(r.tap("c52_1.png").asked());
  r.withhold<Packet_C2S_AncientCityQuitScene>().run(31, 0.5).tap("c52_1.png").tap("comfirm").run(6, 0.5);
  EXPECT_FALSE(r.find<CCAncientCityDialog>());
}

TEST_F(AncientCity, AMerchantSellsByTheBatchAndIgnoresAnUnknownGood) {
  r.logIn([](Lord& lord) { lord.character.gold = 7; }).open("CCAncientCityMeetGoldMerchantDialog");
  EXPECT_TRUE(r.tap(kExchange).sees(gameText(key(104), 7, "700军功")));
  r.withhold<Packet_C2S_AncientCityExchange>().tap("-").tap("seatrade.sure");
  EXPECT_EQ(r.sent<Packet_C2S_AncientCityExchange>().count, 600);
  EXPECT_TRUE(r.answer(kExchanged, u32{99}, u32{0}).run(0.1).sees("2000/2000"));
}

TEST_F(AncientCity, BehindTheSecretRoomTheBagKeepsWhatItsFloorBrought) {
  walkOn(6);
  r.answer(with<Packet_S2C_AncientCityMeetTreasure>({{1, 0, 5500}})).answer(kMetSecretRoom, u8{1});
  tapWhenSeen(kRepair).tap("comfirm").answer(kFloorEntered, i16{0}, u8{7}).run(0.1);
  auto chest = with<Packet_S2C_AncientCityGetReward>({{39, 0, 14}});
  chest.kind = 4;
  r.answer(chest);
  EXPECT_TRUE(await(kClosedChest).sees("5500"));
}

TEST_F(AncientCity, AMerchantGetsNoOrderForNothing) {
  r.logIn().open("CCAncientCityMeetMerchantDialog").answered().tapTag(2);
  GlobelValue::clientOrangeNum = 1;  // a pearl costs 20
  r.tap(kExchange).tap("seatrade.sure");
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityExchange>(), 0);
}

TEST_F(AncientCity, TheAutomaticWalkStopsForPeopleAndTheSecretRoom) {
  openCities().answer(kMetSecretRoom, u8{1});  // left over from an earlier run
  r.tap(key(93)).tap(kOneKey).tap("comfirm");
  tapWhenSeen(kLeaveShop);
  await(kRefuse).snapshot("challenger").tap(kChallenge);
  sitThroughReplay();
  tapWhenSeen(key(103)).tap("comfirm").answered();
  EXPECT_TRUE(r.sees("0/2000"));
  r.tap(kLeaveShop);
  await(kRepair).answered().tap(kRepair).tap("comfirm");
  EXPECT_TRUE(await(kTake).run(3).snapshot("automatic").sees(gameText(key(101), 1)));
  EXPECT_EQ(currentFloor(), 7);
  const i64 silver = player::silver();
  r.tap(kTake).answered().answered();
  EXPECT_EQ(player::silver(), silver + 5500);
  EXPECT_TRUE(r.sees(gameText(key(45), 3)));
}

TEST_F(AncientCity, OneKeyPlaysItsRunsAsChosen) {
  openCities().tap(kOneKey);
  for (int option : {YiJianExploreLayer::kInSecret, YiJianExploreLayer::kMustSecret, YiJianExploreLayer::kAcceptChange})
    r.tapTag(option);
  YiJianExploreLayer::bagTag = YiJianExploreLayer::kUntilBestGrade;
  const i64 gold = player::gold();
  r.tapAt({266, 365}).tapAt({266, 365}).tap(key(121));
  EXPECT_TRUE(await("dialog.ancientCity.text124_1").run(3).snapshot("one_key").sees("55000"));  // 2 x 5 x 5500 silver
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCitySweep>(), 2);
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityChangeReward>(), 4);
  EXPECT_EQ(player::gold(), gold - 2 * (5 + 5 + 2 * 100)) << "the run, the secret room and the grades";
  EXPECT_EQ(r.sent<Packet_C2S_AncientCityMove>().secretRoom, 1);
  r.tap("c52_1.png").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityQuitScene>(), 0);
  EXPECT_TRUE(r.sees(gameText(key(45), 2)));
}

TEST_F(AncientCity, OneKeyTakesTheTreasureThoughTheGoldForMoreHasRunOut) {
  struct Way {
    YiJianExploreLayer::openBag choice;
    bool wantsRoom;
    int gold, silver;
  };
  for (const Way& way : {Way{YiJianExploreLayer::kUntilBestGrade, false, kSweepPrice + 100, 3 * 5500},
                         Way{YiJianExploreLayer::kAsItIs, true, kSweepPrice + 1, 5500}}) {
    Robot run;
    run.logIn([&way](Lord& lord) {
      lord.levels[0] = 200;
      lord.character.gold = way.gold;
    });
    run.open("CCAncientCityDialog").answered();
    YiJianExploreLayer::s_counts = 1;
    YiJianExploreLayer::bagTag = way.choice;
    YiJianExploreLayer::s_isInSecret = way.wantsRoom;
    const i64 silver = player::silver();
    EXPECT_TRUE(run.tap(kOneKey).tap(key(121)).untilSees("dialog.ancientCity.text124_1", 10));
    EXPECT_EQ(player::silver(), silver + way.silver);
  }
}

TEST_F(AncientCity, OneKeyAsksBeforeItLeavesATreasureBehind) {
  logIn().withhold<Packet_C2S_AncientCityMove>();
  startOneKey(1);
  r.answered().tap("c52_1.png");
  EXPECT_TRUE(r.sees(key(65)));
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityQuitScene>(), 0);
  r.tap("comfirm").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityQuitScene>(), 1);
}

TEST_F(AncientCity, OneKeyTellsOfNoSecretRoomWhereThereIsNone) {
  logIn().withhold<Packet_C2S_AncientCityMove>();
  YiJianExploreLayer::s_isInSecret = true;
  startOneKey(1);
  r.answered().answerLater(kFloorEntered, i16{0}, u8{kLastFloor}).answerLater(kMetSecretRoom, u8{0});
  findChest(4, {{1, 0, 500}});
  EXPECT_FALSE(await("dialog.ancientCity.text124_1").sees(key(132)));
}

TEST_F(AncientCity, OneKeyStopsAfterTheRunUnderWay) {
  startOneKey(3);
  r.tap(key(122)).run(10);
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCitySweep>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityGetReward>(), 1);
  EXPECT_FALSE(r.sees("dialog.ancientCity.text124_1"));
}

TEST_F(AncientCity, OneKeyBuysNoRunThatItCannotStart) {
  useUpRuns();
  YiJianExploreLayer::s_isBuyCount = true;
  GlobelValue::charInfo.gold = 12;  // the run costs 10, its sweep 5
  startOneKey(1);
  EXPECT_EQ(r.run(1).timesSent<Packet_C2S_AncientCityBuyTimes>(), 0);
}

TEST_F(AncientCity, OneKeyDoesNotSayThatItBoughtWhatHeCouldNotPay) {
  r.logIn([](Lord& lord) {
    lord.levels[0] = 200;
    lord.character.gold = 20;  // the gold merchant's goods cost 195
  });
  GlobelValue::clientOrangeNum = 0;
  YiJianExploreLayer::s_isBuyLong = YiJianExploreLayer::s_isBuyGold = true;
  startOneKey(1);
  EXPECT_TRUE(await(key(135)).sees(key(130)));
}

TEST_F(AncientCity, OneKeyBuysAndStartsARunOnlyOnce) {
  useUpRuns();
  YiJianExploreLayer::s_isBuyCount = true;
  r.withhold<Packet_C2S_AncientCityBuyTimes>().withhold<Packet_C2S_AncientCitySweep>();
  r.answer(Packet_S2C_BuyMilityOrderRes());  // of a military order, long ago
  startOneKey(1);
  EXPECT_EQ(r.run(1).timesSent<Packet_C2S_AncientCitySweep>(), 0);
  r.answerLater(Packet_S2C_BuyMilityOrderRes::kId, Packet_S2C_BuyMilityOrderRes())
      .answerLater(kRunBought, u32{1})
      .run(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityBuyTimes>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCitySweep>(), 1);
}

TEST_F(AncientCity, ARunThatIsRefusedLeavesHimTheChoiceOfTheCity) {
  openCities().withhold<Packet_C2S_EnterAncientCityScene>().tap(kStart).tap("comfirm");
  EXPECT_TRUE(r.tap("c52_1.png").find<CCAncientCityDialog>()) << "he may have paid for it";
  r.run(7.3, 0.1).tap("高昌").tap(kStart).tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_EnterAncientCityScene>().cityId, 2);
}

TEST_F(AncientCity, ARunThatHasBegunUnderTheQuestionIsNotPaidForAgain) {
  openCities().withhold<Packet_C2S_EnterAncientCityScene>().withhold<Packet_C2S_AncientCityMove>();
  r.tap(kStart).tap("comfirm").run(7.3, 0.1).tap(kStart).run(0.6);
  EXPECT_TRUE(r.asked());
  r.answer(kFloorEntered, i16{0}, u8{1}).run(0.1).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_EnterAncientCityScene>(), 1);
}

TEST_F(AncientCity, ATreasureThatIsNotPaidOutCanBeLeft) {
  walkOn(6);
  r.answerLater(kMetSecretRoom, u8{0});
  findChest(4, {{39, 0, 7}});
  openChest();
  r.withhold<Packet_C2S_AncientCityGetReward>().withhold<Packet_C2S_AncientCityQuitScene>();
  tapWhenSeen(kTakeAndLeave).tap(kTake).run(7.3, 0.1).tap("c52_1.png").tap("comfirm").run(6, 0.1);
  EXPECT_FALSE(r.find<CCAncientCityDialog>());
}

TEST_F(AncientCity, WhoLeavesTheAutomaticWalkMeetsNobodyAnyMore) {
  openCities().withhold<Packet_C2S_AncientCityMove>().tap(key(93)).tap(kOneKey).tap("comfirm").run(1);
  r.tap("c52_1.png").answer(kMetPlayer, Packet_S2C_AncientCityMeetPlayer()).run(0.5).tap("comfirm").answered();
  EXPECT_FALSE(r.sees(kChallenge));
}

TEST_F(AncientCity, ARunThatBeginsLateKeepsItsCity) {
  openCities().withhold<Packet_C2S_EnterAncientCityScene>().withhold<Packet_C2S_AncientCityMove>();
  r.tap(kStart).tap("comfirm").run(7.3, 0.1).tap("高昌").answer(kFloorEntered, i16{0}, u8{1}).run(0.1);
  EXPECT_EQ(r.find<CCAncientCityDialog>()->getCurAncientCityId(), r.sent<Packet_C2S_EnterAncientCityScene>().cityId);
}

TEST_F(AncientCity, ATreasureThatIsNotPaidOutKeepsItsGrade) {
  walkOn(6);
  r.answerLater(kMetSecretRoom, u8{0});
  findChest(4, {{39, 0, 7}});
  openChest();
  r.withhold<Packet_C2S_AncientCityGetReward>();
  tapWhenSeen(kTakeAndLeave).tap("d875.png").tap("comfirm").answered().tap(kTake).run(7.3, 0.1);
  r.tap(kTakeAndLeave);
  EXPECT_TRUE(r.sees("d875_1.png") && r.sees("14")) << "he would pay for it again";
}

TEST_F(AncientCity, TheGoldMerchantSellsAllOnceAndForGoldThatIsThere) {
  r.logIn([](Lord& lord) { lord.character.gold = 7; }).open("CCAncientCityMeetGoldMerchantDialog");
  EXPECT_TRUE(r.tap(key(103)).tap("comfirm").toasted("train.auto.train.text4"));
  EXPECT_EQ(r.timesSent<Packet_C2S_AncientCityGoldMerchantBuyAll>(), 0);
  r.tell([](Reply& reply) { reply.lord.gain(cost_type::kGold, 1000); }).run(0.2);
  r.tap(key(103)).tap("comfirm").answered();
  EXPECT_FALSE(r.run(0.6).tap(key(103)).asked());
  EXPECT_TRUE(r.toasted(key(108)));
}
