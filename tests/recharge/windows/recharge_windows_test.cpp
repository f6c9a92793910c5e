/*
 * Tests the windows around paying: the VIP page, month cards, investments, renaming and the
 * rewards for money paid. A test opens a window, taps through a Robot and then looks at the texts
 * and toasts shown, the packets sent and the calls to Java. Where the moment of an answer matters,
 * withhold keeps a packet unanswered until the test gives the answer itself, for example after the
 * player has left the window or turned its page. Some expected silver amounts are multiplied by
 * the city's level.
 */
#include "config/lookups/vip_lookups.h"
#include "host/server/sample.h"
#include "protocol/account.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/daily_rewards.h"
#include "protocol/festival.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/tasks.h"
#include "recharge/payment.h"
#include "state/activity_data.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/own_city.h"
#include "support/window_tour.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/flows/charge_days.h"
#include "ui/flows/daily_recharge.h"
#include "ui/kit/activity_list.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace {

void loadRewards(Robot& r, const std::string& window) {
  // Only windows whose names begin with Charge, and ScrollViewMid, get the two reward loads; for
  // others nothing is sent.
  if (!window.starts_with("Charge") && window != "ScrollViewMid") return;
  Packet_C2S_PayActivityLoad().send();
  Packet_C2S_ActivityPayReward().send();
  r.answered();
}

// The window or box that is drawn over all others.
Node* uppermost() {
  Node* top = nullptr;
  for (Node* each : runningScene()->children()) {
    const bool window = dynamic_cast<ModalLayer*>(each) || dynamic_cast<CCOKDialog*>(each);
    // The result stays null when nothing of the kind is open; among equal z values the child met
    // first is kept.
    if (window && (!top || each->z() > top->z())) top = each;
  }
  return top;
}

// A minimal owner for a reward page. It keeps the type passed to getContentInfo, so 0 means that
// no reload was asked for.
struct Centre : Node, ActivityList {
  void getContentInfo(int type) override { reloaded = type; }
  int reloaded = 0;
};

}  // namespace

TOUR_WINDOWS("src/recharge", .prepare = loadRewards, .except = "recharge/pay_");

TEST(Recharge, FromTheVipPageToTheMonthCardsAndAnInvestment) {
  Robot r;
  r.enterCity().tap("f89_1.png");
  const i64 gold = player::gold();
  r.tap("d725.png").tap("d724.png").tap("d724.png").tap("vippay.text05");
  EXPECT_EQ(uppermost(), r.find<CCOKDialog>());
  r.tap("comfirm").run(1.5);
  EXPECT_EQ(r.sent<Packet_C2S_BuyVipRewardGift>().vipLevel, 9u);
  EXPECT_LT(player::gold(), gold);
  EXPECT_TRUE(r.sees("d1060.png"));
  r.tap("vippay.buttontext");
  EXPECT_EQ(r.java().lastTexts("payFromSdk").size(), 6u);
  const Node* page = uppermost();
  r.tap("vippay.buttonChangeName").answered();
  EXPECT_NE(uppermost(), page);
  r.tap("wifeandson.onekeysendgift.text4").snapshot("rename");
  EXPECT_EQ(uppermost(), r.find<CCOKDialog>());
  r.tap("cancel").tap("wifeandson.onekeysendgift.text5").tap("UI/c01_1.png");

  r.tap("f229.png").tapTag(4).tap("comfirm");
  const auto paid = r.java().lastTexts("payFromSdk");
  // The last two texts are the month card and its price.
  EXPECT_EQ(paid.at(4) + " " + paid.at(5), "2 98");
  r.tap("c52_1.png").tell([](Reply& reply) {
    // 170,000 seconds are about 1.97 days, and the window must show 1, the whole days only.
    reply.answer<Packet_S2C_MonthCardInfo>(u32{0}, u32{0}, i32{0}, i32(reply.now() + 170'000));
  });
  EXPECT_TRUE(r.run(0.1).tap("f229.png").sees(gameText("monthcard.text4", 1))) << "whole days are left";
  // The second tap comes before the answer and must not send another claim.
  r.tap("monthcard.text1").tap("monthcard.text1").answered().run(0.3);
  EXPECT_TRUE(r.toasted("黄金*300"));
  EXPECT_EQ(r.timesSent<Packet_C2S_MonthCardDrawReward>(), 1);

  // Cleared here so that a true value at the end can only come from the steps that follow.
  GlobelValue::isHasNewMail = false;
  r.tap("c52_1.png")
      .run(0.1)
      .tap("f141.png")
      .answered()
      .run(0.3)
      .tap("dialog.investment.text2")
      .tap("comfirm")
      .answered();
  EXPECT_EQ(r.sent<Packet_C2S_BuyInvestment>().activityId, 27);
  EXPECT_TRUE(r.sees("dialog.investment.text3"));
  EXPECT_TRUE(GlobelValue::isHasNewMail) << "the first day's return";
}

TEST(Recharge, TheVipPageCountsWhatHeHasJustPaid) {
  Robot r;
  r.logIn().open("CVIPPay");
  // Total paid so far over what the next VIP level asks for, read anew at each call.
  const auto progress = [] {
    const auto& account = GlobelValue::accinfo;
    return strf("%u/%s", account.rechargeTotal, VipLookups::getVipConfig(account.vipLevel + 1).chars("pay"));
  };
  const std::string before = progress();
  ASSERT_TRUE(r.sees(before));
  r.tell([](Reply& reply) { reply.lord.recharge(300), reply.account(); }).answered().run(0.5);
  // Without a change here the next check would have no new text to look for.
  EXPECT_NE(progress(), before);
  EXPECT_TRUE(r.sees(progress()) && !r.sees(before));
}

TEST(Recharge, WhatHePaysCountsForEachRewardThatAsksForIt) {
  Robot r;
  const auto pay = [&](u32 gold, int what) {
    // The gold is booked on the lord before the entry for the purchase runs, so what that entry
    // replies can already include it.
    r.tell([=](Reply& reply) {
       reply.lord.recharge(gold);
       practice::sampleBook().byPurchase.at(what)(reply);
     }).answered();
  };
  r.logIn();
  pay(680, 3);
  pay(300, 0);
  pay(3000, 0);
  // 680 + 300 + 3000 = 3980, on top of the 300 already there. This is checked before the loads
  // below are requested, so the payments alone must have updated it.
  EXPECT_EQ(DailyRecharge::rechargedToday(), 300u + 3980);
  Packet_C2S_PayActivityLoad().send();
  Packet_C2S_ActivityPayReward().send();
  Packet_C2S_ActivityDailyRechargeInfo::of(0).send();
  r.answered();
  EXPECT_EQ(GlobelValue::chargeRewardLoad.totalGold, 1500u + 3980);
  EXPECT_EQ(GlobelValue::g_activityDailyRechargeInfo.rechargeGold, 300u + 3980);
  EXPECT_NE(GlobelValue::chargeRewardLoadByOne.paymentText.find("(300,2)"), std::string::npos);
}

TEST(Recharge, TheFirstGiftTakesAHundredGold) {
  Robot r;
  GlobelValue::s_firstPay.value = 1;
  GlobelValue::accinfo.rechargeTotal = 99;
  EXPECT_TRUE(r.open("FirstRechargeDialog").tap("dialog.maintask.label5").sees("dialog.firstRecharge.text4"));
  GlobelValue::accinfo.rechargeTotal = 100;
  r.tap("comfirm").tap("dialog.maintask.label5");
  // One in all: the tap at 99 was refused without sending anything.
  EXPECT_EQ(r.timesSent<Packet_C2S_OnlineRewardFirstPay>(), 1);
}

TEST(Recharge, BothTiersOfTheSuperFirstRechargeAndNoOtherRewardCounts) {
  Robot r;
  r.enterCity().tap("f143_1.png");
  const u64 gold = r.lord().character.gold;
  r.tap("dialog.maintask.label5").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_OnlineRewardFirstPay>(), 1);
  EXPECT_EQ(r.lord().character.gold, gold) << "the super first recharge was paid, too";
  GlobelValue::s_firstPay.value = 0;  // its icon looks the same as the next one, which comes when the gift is taken
  // The count starts again at zero and the claim stays unanswered, so the two taps that follow
  // happen while it is out.
  r.forgetSent().withhold<Packet_C2S_OnlineRewardFirstPay>().run(2.1).tap("f143_1.png").answered();
  r.tap("dialog.supperFirstRecharge.text5").tap("dialog.supperFirstRecharge.text5");
  EXPECT_EQ(r.timesSent<Packet_C2S_OnlineRewardFirstPay>(), 1);
  // A reward numbered 4 must not count in this window; the answers with 5 below are the ones that
  // bring its toasts.
  r.answer<Packet_S2C_OnlineRewardOK>(u32{4}, i32{0}).run(0.1);
  EXPECT_FALSE(r.sees("d892.png"));
  r.answer<Packet_S2C_OnlineRewardOK>(u32{5}, i32{0x102}).run(0.1);
  EXPECT_TRUE(
      r.toasted(strf("银币*%d", 100 * r.lord().cityLevel())));  // 98 is the first tier, although "500" is the first key
  r.tap("dialog.supperFirstRecharge.text5").answer<Packet_S2C_OnlineRewardOK>(u32{5}, i32{0x302}).run(0.1);
  EXPECT_TRUE(r.toasted("军功*8000"));
  // Both tiers have been paid out by now, so a further tap gives a notice instead of a reward.
  r.tap("dialog.supperFirstRecharge.text5");
  EXPECT_TRUE(r.toasted("dialog.supperFirstRecharge.text10"));
}

TEST(Recharge, AMonthCardsClaimCountsWithoutItsWindowAndLeavesTheOtherCardAlone) {
  Robot r;
  r.logIn().withhold<Packet_C2S_MonthCardDrawReward>();
  const i32 end = Robot::kStartTime + 170'000;
  r.answer<Packet_S2C_MonthCardInfo>(u32{0}, u32{0}, end, end).open("CCMonthCardDialog").tapTag(3).run(6);
  r.tapTag(5);
  EXPECT_EQ(r.sent<Packet_C2S_MonthCardDrawReward>().card, 2u);
  // The window is already closed when the answer for card 2 arrives. The reopened one must still
  // know of the claim and refuse another with error3.
  r.tap("c52_1.png").run(0.1).answer<Packet_S2C_MonthCardDrawReward>(u32{2}).run(0.1);
  EXPECT_TRUE(r.open("CCMonthCardDialog").tapTag(5).toasted("monthcard.error3"));
}

TEST(Recharge, ABoughtMonthCardIsNotSoldAgainInTheSameWindow) {
  Robot r;
  r.logIn().open("CCMonthCardDialog").tapTag(4).tap("comfirm").tapTag(4);
  const i32 end = Robot::kStartTime + 170'000;
  // The news that both cards run arrives while the question for a second purchase is still open.
  // payments is read after that, so the confirm that follows must add nothing.
  r.answer<Packet_S2C_MonthCardInfo>(u32{0}, u32{0}, end, end).run(0.6);
  const int payments = r.java().timesCalled("payFromSdk");
  r.tap("comfirm");
  EXPECT_EQ(r.java().timesCalled("payFromSdk"), payments) << "he had paid under the question";
  EXPECT_FALSE(r.sees("monthcard.text2"));
}

TEST(Recharge, ACardWithoutAPriceStartsNoPayment) {
  Robot r;
  r.logIn();
  // Broken JSON leaves no price to read, so the tap may not even bring up the question.
  GlobelValue::s_activityMonthCardInfo.content = "{";
  r.open("CCMonthCardDialog").tap("monthcard.text2");
  EXPECT_FALSE(r.asked());
}

TEST(Recharge, AMonthCardTravelsWithThePayment) {
  Robot r;
  r.java().answer("getChanelPlatFormPay", std::string("webpay"));
  // The card is added at the end: the page closes with /month_card_type/2, and the text for
  // openPaySdk with the price 98 and then the card 2.
  recharge::launchChannelPayment({.monthCard = 2, .cardPrice = 98});
  EXPECT_TRUE(r.java().lastTexts("toPay").at(0).ends_with("/month_card_type/2"));
  GlobelValue::current_chanel_flag = "360tg";
  recharge::launchChannelPayment({.monthCard = 2, .cardPrice = 98});
  EXPECT_TRUE(r.java().lastTexts("openPaySdk").at(0).ends_with(",98,2"));
}

TEST(Recharge, ANameIsCheckedBeforeItIsSent) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ModifyAccountName>().open("CChangeNameDialog").answered();
  auto* field = r.find<TextFieldTTFDefaultTest>();
  EXPECT_FALSE(field->text().empty());
  // A space, an angle bracket and a double hyphen are each refused, and the notice has to be
  // confirmed before the next name is tried.
  for (const char* name : {"a b", "a<b", "a--b"}) {
    field->setText(name);
    r.tapTag(1);
    EXPECT_TRUE(r.sees("player.role.named.error")) << name;
    r.tap("comfirm");
  }
  field->setText("卧龙");
  // The answer 0 brings a notice about the name, whereas the answer 1 in the next test leads to
  // the login scene.
  r.tapTag(1).tap("comfirm").answer<Packet_S2C_ModifyAccountName>(u8{0}).run(0.1);
  EXPECT_EQ(std::string(r.sent<Packet_C2S_ModifyAccountName>().name), "卧龙");
  EXPECT_TRUE(r.toasted("createAccount.notice.name"));
}

TEST(Recharge, ANewNameIsShownThoughHeHasLeftBeforeTheAnswer) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ModifyAccountName>().open("CChangeNameDialog").answered();
  // Tag 2 leaves the dialog while the order is still unanswered, so the late answer has to work
  // without it.
  r.tapTag(1).tap("comfirm").run(7.5).tapTag(2).answer<Packet_S2C_ModifyAccountName>(u8{1}).run(0.5);
  EXPECT_TRUE(runningSceneIs(kReloginScene));
}

TEST(Recharge, ADrawnNameLeavesWhatHeHasTypedMeanwhile) {
  Robot r;
  r.logIn().withhold<Packet_C2S_RandName>().open("CChangeNameDialog");
  auto* field = r.find<TextFieldTTFDefaultTest>();
  field->setText("卧龙");
  // This late answer to the draw made on opening must not replace the text in the field.
  r.answer<Packet_S2C_RandName>(Str<36>("凤雏")).run(0.1);
  EXPECT_EQ(field->text(), "卧龙");
}

TEST(Recharge, AGiftCanBeBoughtAsSoonAsHisLevelIsHighEnough) {
  Robot r;
  r.logIn().withhold<Packet_C2S_BuyVipRewardGift>().open("CVIPPay").tap("d725.png");
  const u32 level = player::accountVip() + 1;
  // The level rises with the window already open, which has to notice it within 0.3 seconds
  // without being opened again.
  GlobelValue::accinfo.vipLevel = level;
  r.run(0.3).tap("vippay.text05").tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_BuyVipRewardGift>().vipLevel, level);
}

TEST(Recharge, AGiftIsMarkedAsBoughtAlsoWhenHeHasTurnedThePageMeanwhile) {
  Robot r;
  r.logIn().withhold<Packet_C2S_BuyVipRewardGift>().open("CVIPPay").tap("vippay.text05").tap("comfirm");
  // Turned away and back, he is on the page he ordered from, still unmarked because the answer is
  // held.
  r.run(5.1, 0.1).tap("d724.png").tap("d725.png");
  EXPECT_FALSE(r.sees("d1060.png"));
  answersCome<Packet_C2S_BuyVipRewardGift>(r).run(1.5);
  EXPECT_TRUE(r.sees("d1060.png"));
}

TEST(Recharge, TwoPlansAreMarkedThoughTheFirstAnswerComesAfterTheSecondOrder) {
  using Order = Packet_C2S_BuyInvestment;
  Robot r;
  r.logIn().open("CCInvestmentDialog").answered();
  for (int plan : {1, 2}) {
    r.withhold<Order>().tapTag(plan).tap("comfirm").withhold<Order>(false).sampleAnswersTo(r.sentBytes().back());
    r.run(7.5, 0.1);
  }
  // This answer comes after both orders are out and must not leave either plan unmarked, so the
  // text is expected twice.
  r.answer<Packet_S2C_BuyInvestment>(u8{27}, u8{1}).answered().run(0.1);
  EXPECT_EQ(std::ranges::count(r.texts(), gameText("dialog.investment.text3")), 2);
}

TEST(Recharge, AnInvestmentIsToldThoughHeHasLeftBeforeTheAnswer) {
  Robot r;
  r.logIn().withhold<Packet_C2S_BuyInvestment>().open("CCInvestmentDialog").answered();
  r.tapTag(1).tap("comfirm").tap("c52_1.png");
  EXPECT_TRUE(answersCome<Packet_C2S_BuyInvestment>(r).toasted("rich.label.comupter"));
}

TEST(Recharge, TheTenthTierClaimsItsOwnAmount) {
  Packet_S2C_PayActivityLoad load;
  load.totalGold = 9999;
  // Tiers of 100 to 1000. The first nine carry 1 as already taken and the tenth 0, so the only
  // button to claim is the last one's, at 1000.
  for (u32 i = 1; i <= 10; ++i) load.tiers.push_back({i * 100, i < 10, std::string("1x500")});
  load.count = load.tiers.size();
  Robot r;
  r.open("CCChargeRewardLayer").answer(load).run(0.3).drag({400, 100}, {400, 320}).run(1);
  r.tap("c47_1.png").tap("chargereward.getGift");
  EXPECT_EQ(r.sent<Packet_C2S_PayActivityDrawReward>().tierAmount, 1000u);
}

TEST(Recharge, AClaimedTierIsToldAndMarkedWhetherHeGoesBackBeforeOrAfterTheAnswer) {
  Packet_S2C_PayActivityLoad load;
  load.totalGold = 9999;
  load.tiers.push_back({100, 0, std::string("1x500")});
  load.count = 1;
  for (bool before : {true, false}) {
    Robot r;
    r.open("CCChargeRewardLayer").answer(load).run(0.3).tap("c47_1.png").tap("chargereward.getGift");
    if (before) r.tap("chargereward.back");
    r.answer(Packet_S2C_PayActivityDrawReward()).run(0.2);
    if (!before) r.tap("chargereward.back");
    EXPECT_TRUE(r.toasted("chargereward.getsuc")) << before;
    EXPECT_FALSE(r.sees("c47_1.png")) << before;
  }
}

TEST(Recharge, APageOfSinglePaymentsIsLoadedAnewAfterAClaim) {
  Robot r;
  // The last number of an entry is its amount: 6x1021x2 gives two iron, and 1x1x5 gives 5 silver
  // for each city level. Only the silver is multiplied.
  r.logIn().answer<Packet_S2C_ActivityPayReward>(
      u32{0}, u32{0}, std::string(R"({"100": ["6x1021x2", "1x1x5"], "20": []})"), std::string("1:(100,2)"));
  auto* centre = make<Centre>();
  fitToScreen(centre);
  // The page gets its type and its owner here; after a claim it must ask that owner to reload the
  // same 62.
  centre->addChild(makeWindow("ScrollViewMid", {.p = jsonOf({{"type", 62}}), .opener = centre}));
  r.show(centre).tapTag(2).answered().run(0.2);
  EXPECT_EQ(r.sent<Packet_C2S_ActivityPayRewardReceive>().tierAmount, 100u);
  EXPECT_TRUE(r.toasted(strf("银币*%d", 5 * r.lord().cityLevel())));
  EXPECT_TRUE(r.toasted("精铁*2"));
  EXPECT_FALSE(r.toasted("精铁*400"));
  EXPECT_EQ(centre->reloaded, 62);
}

TEST(Recharge, BothRewardsAreClaimedInTheListOfActivities) {
  Robot r;
  r.enterCity().tap("f176_1.png").answered().tap("单笔充值").answered().run(0.2).snapshot("by_one");
  // The label ends in the number of claims left, which goes from 2 to 1 with this claim.
  const std::string claims = gameText("allactivity.getreward") + gameText("allactivity.x");
  EXPECT_TRUE(r.tap(claims + "2").answered().run(0.2).toasted("银币*2000"));
  EXPECT_TRUE(r.answered().run(0.2).sees(claims + "1") && !r.sees(claims + "2"));

  r.run(4.5, 0.1).drag({140, 60}, {140, 400}).run(1).drag({140, 60}, {140, 400}).run(1);
  r.tap("allactivity.payactivity").answered().run(0.2).snapshot("total");
  EXPECT_TRUE(r.tapAt({660, 190}).answered().toasted("精铁*3"));
  EXPECT_EQ(r.sent<Packet_C2S_PayActivityDrawReward>().tierAmount, 500u);
  EXPECT_TRUE(r.answered().run(0.2).sees("allactivity.isget"));
}

TEST(Recharge, ADaysRewardGrowsWithTheCityOnlyWhereItIsWrittenForOne) {
  using Pair = DailyRecharge::LonePair;
  Robot r;
  setBuildingLevel(0, 20);
  // At city level 20, 1000 with a 1 behind it becomes 1000 x 20 = 20,000, with a 2 it stays 1000,
  // and the nested [5, 1] gives 1 x 20. Key 24 is not multiplied; for its pair [1, 3], lonePair
  // decides whether 3 (Id) or 1 (Amount) is the amount.
  for (auto [reward, lonePair, amount] : {std::tuple{R"("1": [1000, 1])", Pair::Id, 20'000},
                                          {R"("1": [1000, 2])", Pair::Id, 1000},
                                          {R"("1": [[5, 1]])", Pair::Id, 20},
                                          {R"("24": [1, 3])", Pair::Id, 3},
                                          {R"("24": [1, 3])", Pair::Amount, 1}}) {
    auto* offer = make<DailyRecharge>(Callback<>{}, 0);
    offer->setRewardInfo(strf(R"({"reward": {%s}})", reward), lonePair);
    ASSERT_EQ(offer->items().size(), 1u) << reward;
    EXPECT_EQ(offer->items()[0].amount, amount) << reward;
  }
}

TEST(Recharge, ABoxIsClaimableOnceItsDayIsCharged) {
  // The low 16 bits count the charged days, 3, and the bits above them mark claims, 0b101 standing
  // for boxes 0 and 2. Box 1 is charged but unclaimed, so it is claimable; box 3 needs a fourth
  // day.
  const i32 threeDaysAndTwoClaims = 0b101 << 16 | 3;
  const ChargeDays days(R"({"rewards": {"1": [], "2": [], "3": [], "4": []}})", threeDaysAndTwoClaims);
  std::vector<int> states;
  for (int box = 0; box < days.count(); ++box) states.push_back(days.getRewardState(box));
  EXPECT_EQ(states, (std::vector<int>{ChargeDays::kClaimed, ChargeDays::kClaimable, ChargeDays::kClaimed,
                                      ChargeDays::kNotDue}));
}

TEST(Recharge, UsedDoubleTiersGoWithTheAccount) {
  Robot r;
  r.logIn().open("NewActivityFirstChargeDoubleDialog");
  EXPECT_TRUE(r.sees(gameText("rmb") + "30")) << "for 300 gold";
  const auto bonuses = [&] {
    const auto texts = r.texts();
    // Counts texts that are exactly 300, so 3000 or a longer label does not add to it.
    return std::count(texts.begin(), texts.end(), "300");
  };
  EXPECT_EQ(bonuses(), 0);
  ActivityData::getInstance()->clearData();
  // The window stays open, so it must take up the cleared data by itself; the bonus of 300 then
  // shows once.
  r.run(1.1);
  EXPECT_EQ(bonuses(), 1);
}
