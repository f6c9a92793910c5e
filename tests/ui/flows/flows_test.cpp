#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/battle.h"
#include "protocol/chat.h"
#include "protocol/elite_instance.h"
#include "protocol/ranking.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/wearer.h"
#include "support/tables.h"
#include "support/tour_tools.h"
#include "support/window_tour.h"
#include "ui/flows/battle_gate.h"
#include "ui/flows/buy_count.h"
#include "ui/flows/chat_sending.h"
#include "ui/flows/clear_wait.h"
#include "ui/flows/links.h"
#include "ui/flows/orders.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

TOUR_WINDOWS(
    "src/ui/flows", .prepare = [](Robot&, const std::string&) { GlobelValue::s_eliteInstanceInfo.eliteType = 1; });

namespace {

Node* aWindow(Robot& r) { return r.scene()->add(make<Node>(), {}); }
Robot& typeCount(Robot& r, std::string_view keys) { return r.tapAt({250, 265}).type(keys); }

TEST(PowerChange, RollsFromTheTotalBeforeAndStoresOnce) {
  Robot r;
  GlobelValue::rankPowerAtriInfo.power = 1000;
  addPower(0);
  EXPECT_FALSE(CCNoticeLayer::sharedNoticeLayer()->powerPanel);
  addPower(-30);
  EXPECT_EQ(CCNoticeLayer::sharedNoticeLayer()->powerShown, 1000);
  EXPECT_EQ(CCNoticeLayer::sharedNoticeLayer()->powerKind, CCNoticeLayer::kPowerFalls);
  EXPECT_EQ(player::power(), 970);
}

TEST(CountField, KeepsToLimitsThatMove) {
  Robot r;
  i64 most = 40, taken = 0;
  countDialog(aWindow(r), {.start = 10,
                           .least = 10,
                           .most = [&] { return most; },
                           .hold = true,
                           .line = [](i64 n) { return "共" + std::to_string(n * 3); },
                           .ok = [&](i64 n) { taken = n; }});
  EXPECT_TRUE(r.tap("d386.png").tap("d388.png").sees("共33"));
  EXPECT_TRUE(r.press({480, 270}).run(0.15).lift().sees("共36"));  // a slow tap is one step
  EXPECT_TRUE(r.press({480, 270}).run(0.55).lift().sees("共45"));
  EXPECT_TRUE(typeCount(r, "\b\b2").type("5").sees("共75"));  // the 2 was not raised to the least
  EXPECT_TRUE(r.type("99999999").sees("共120"));
  most = 12;
  r.tap("dialog.appoint.autosell.text2");
  EXPECT_EQ(taken, 12);
  EXPECT_FALSE(r.find<CountDialog>());
}

TEST(CountField, ANumberTypedAfterAZeroIsWhole) {
  Robot r;
  i64 taken = 0;
  countDialog(aWindow(r),
              {.start = 0, .least = 0, .most = [] { return 999; }, .digits = 3, .ok = [&](i64 n) { taken = n; }});
  typeCount(r, "\b").type("\n").run(0.1);
  EXPECT_EQ(r.find<TextFieldTTFDefaultTest>()->text(), "0") << "in place of nothing";
  typeCount(r, "1").run(0.1).type("0").run(0.1).type("0").run(0.1).tap("dialog.appoint.autosell.text2");
  EXPECT_EQ(taken, 100);
}

// He may confirm while the keyboard is open, so closing it changes no price and wakes no button.
TEST(CountField, EveryWindowFollowsWhatHeTypes) {
  Robot r;
  r.logIn();
  for (const char* window :
       {"CCAutoOpenBox", "CCBuyBox", "CCDraftDialog", "CCGoldCropsDonationDialog", "CCMaxDailog",
        "CCNewGeneralSoulInjectDialog", "CCRebuildEqNormal", "CCSpecialBattleActivityBuyOrderDialog",
        "CCSpecialBattleAutoBattleDialog", "CropAutoReceiveDialog", "HandleTimeLayer", "OneSuddenFightPanel",
        "SeaOneSuddenFightPanel", "StorageOneKeyUseDialog"}) {
    tour::clearStage(r);
    r.open(window).answered().run(0.3).tap(r.find<TextFieldTTFDefaultTest>()->field()).type("\b\b\b3").frame();
    const auto texts = r.texts();
    const auto buttons = r.buttons();
    EXPECT_EQ(r.type("\n").frame().texts(), texts) << window;
    EXPECT_EQ(r.buttons(), buttons) << window;
  }
}

TEST(CountField, ItsDialogGoesWithItsOwner) {
  Robot r;
  Node* owner = aWindow(r);
  countDialog(owner, {.most = [owner] { return owner->z() + 5; }});
  owner->removeFromParent();
  EXPECT_FALSE(r.run(0.3).find<CountDialog>());
}

TEST(BuyCount, PassesATypedZeroOnAndBuysCardsOnce) {
  struct : OnBuyOk {
    void buy(int count) override { bought = count; }
    int bought = -1;
  } panel;
  Robot r;
  r.logIn().withhold<Packet_C2S_EliteCardBuy>().show(make<CCMaxDailog>(5, "", &panel, "", CCMaxDailog::kPlain));
  typeCount(r, "\b0\n").tapTag(1);
  EXPECT_EQ(panel.bought, 0);

  GlobelValue::s_eliteInstanceInfo.eliteType = 1;
  tables::put(XML_NAME::EliteCard, R"(<R><EliteCard ident="1" value="10">
      <Reward costType="1" minValue="2" maxValue="5" multiplyLv="1"/></EliteCard></R>)");
  r.open("CCMaxDailog").tap("d388.png").tapTag(1).tap("comfirm").tapTag(1);
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.sent<Packet_C2S_EliteCardBuy>().count, 2u);
  EXPECT_TRUE(r.answer<Packet_S2C_EliteCardBuy>().run(0.1).toasted(strf("*%d", 2 * 3 * r.lord().cityLevel())));
  r.show(make<CCMaxDailog>(0, "", nullptr, "", CCMaxDailog::kBuyCards)).tapTag(1);
  EXPECT_FALSE(r.asked()) << "he can't pay for a single one";
}

TEST(Orders, TheHandlerAsksBuysAndResumesItsOwner) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.ordersBought = 1; });
  MilitoryOrderBuyDioalog buyer;
  int resumed = 0;
  buyer.owner = Callback<>::unowned([&] { ++resumed; });
  buyer.offer();
  r.tap("c206_1.png").tap("comfirm").answered();
  buyer.offer();
  EXPECT_FALSE(r.answered().asked());
  EXPECT_EQ(resumed, 2);
}

TEST(Orders, ADiscountOutlivesALostLink) {
  Robot r;
  r.enterCity().run(1).withhold<Packet_C2S_ActivityInfo>();
  GlobelValue::charInfo.ordersBought = 1;
  const i64 fullPrice = orderPrice();
  for (int login = 0; login < 2; ++login) {
    r.forgetSent().answer<Packet_S2C_ActivityDay>(u8{18}, Str<99>("半价"), i32{1}, 0u, u32(Robot::kStartTime + 9000));
    r.run(1);
    if (r.timesSent<Packet_C2S_ActivityInfo>() > 0) {
      Packet_TEMP_ActivityInfo content;
      content.activityType = 18, content.content = R"({"0": 50})";
      r.answer(content).run(0.2);
    }
    EXPECT_EQ(orderPrice(), fullPrice / 2) << login;
    GlobelValue::charInfo.gold = orderPrice();
    EXPECT_TRUE(canPayOrder());
  }
}

TEST(ClearWait, AWaitThatRunsOutUnderTheQuestionIsNotPaidFor) {
  Robot r;
  bool answered = false;
  const ClearWait wait{.kind = 3, .answered = [&] { answered = true; }};
  EXPECT_FALSE(offerToClear(aWindow(r), wait));
  setCooldown(Slot::Appointment, 1);
  EXPECT_TRUE(offerToClear(aWindow(r), wait));
  r.run(2).tap("comfirm");
  EXPECT_TRUE(answered);
  EXPECT_EQ(r.timesSent<Packet_C2S_DeleteCDTime>(), 0);
}

struct Gate : testing::Test {
  Gate() {
    r.logIn([](Lord& lord) {
      lord.character.orders = lord.character.soldiers = 0;
      lord.character.ordersBought = 1;
      lord.wait(Slot::Fight, 600);
      for (auto& piece : lord.bag) piece.generalId = 0;
    });
  }
  void attack() {
    gate::pass(aWindow(r), {gate::wait(), gate::orders(), gate::soldiers(), gate::equipment()}, [this] { ++attacks; });
    r.frame();
  }
  Robot r;
  int attacks = 0;
};

TEST_F(Gate, GoesOnAfterEveryBox) {
  attack();
  for (const char* asked : {"lk.attack.error1", "lk.attack.error2", "lk.attack.error4"}) {
    EXPECT_TRUE(r.sees(asked)) << asked;
    r.tap("comfirm").answered();
  }
  EXPECT_EQ(attacks, 0);
  r.tap("dialog.af.text11");
  EXPECT_EQ(attacks, 1);
  EXPECT_EQ(player::orders(), 1);
  EXPECT_EQ(player::left(Slot::Fight), 0);
}

TEST_F(Gate, AsksNothingThatIsTickedAwayButStopsWhereTheGoldEnds) {
  for (int kind : {4, 8, 67}) setDontAskAgain(kind);
  GlobelValue::charInfo.soldiers = 1;
  attack();
  EXPECT_EQ(attacks, 1);
  r.answered().forgetSent();

  GlobelValue::charInfo.orders = GlobelValue::charInfo.gold = 0;
  attack();
  EXPECT_TRUE(r.sees("playerinfo.buyorder.error2"));
  EXPECT_EQ(r.timesSent<Packet_C2S_BuyMilitryOrders>(), 0);
  EXPECT_EQ(attacks, 1);
}

TEST_F(Gate, NobodyPaysForAWaitWhoCanGetNoOrderToday) {
  GlobelValue::charInfo.ordersBought = 10'000;
  attack();
  EXPECT_TRUE(r.toasted("playerinfo.buyorder.error4"));
  EXPECT_FALSE(r.asked());
}

TEST_F(Gate, NobodyPaysForAWaitWhoCantPayForTheOrderToo) {
  GlobelValue::charInfo.gold = orderPrice() + gate::waitPrice() - 1;
  attack();
  EXPECT_TRUE(r.sees("playerinfo.buyorder.error2"));
  EXPECT_FALSE(r.asked());
}

TEST_F(Gate, ARefusedOrderEndsTheAttack) {
  r.withhold<Packet_C2S_BuyMilitryOrders>();
  attack();
  r.tap("comfirm").answered().tap("comfirm").answer<Packet_S2C_BuyMilityOrderRes>(u8{1}, u32{0}).run(0.1);
  EXPECT_TRUE(r.sees("playerinfo.buyorder.error3"));
  EXPECT_FALSE(r.waiting() || r.asked());
}

TEST(ChatSending, CleansWhatIsTypedAndKeepsTheChannelsRules) {
  Robot r;
  tables::putText("chat.emoji.text3", "笑");
  EXPECT_FALSE(chat::sendTyped(chat::kArea, " \n"));
  EXPECT_FALSE(chat::sendTyped(chat::kPrivate, "a", " "));
  EXPECT_FALSE(chat::sendTyped(chat::kGuild, "a"));
  EXPECT_FALSE(chat::sendTyped(chat::kAll, "a"));
  EXPECT_TRUE(r.frame().toasted("chat.allTypeDisable"));
  EXPECT_TRUE(chat::sendTyped(chat::kArea, "a *&12[笑]", "Li"));
  EXPECT_EQ(r.sent<Packet_C2S_ChatMsg>().content.at(0).text, "a12&12");
  EXPECT_EQ(r.timesSent<Packet_C2S_ChatMsg>(), 1);

  r.answer<Packet_S2C_Instructor>(u8{1});
  EXPECT_TRUE(chat::sendTyped(chat::kAll, "an instructor speaks at any level"));
}

TEST(ChatSending, AnInvitationKeepsItsLinkWhole) {
  Robot r;
  std::string sentence = "a,";
  for (int i = 0; i < 400; ++i) sentence += "战";
  chat::sendInvitation(chat::kAll, sentence, 19, {"3", "s1", "77"});
  const auto invitation = splitInvitation(r.sent<Packet_C2S_ChatMsg>().content.at(0).text);
  ASSERT_TRUE(invitation);
  EXPECT_EQ(invitation->link, "19,3,s1,77");
  EXPECT_EQ(invitation->sentence, "a " + sentence.substr(2, 147));
}

TEST(Links, OnlyALinkThatFitsItsRowIsFollowed) {
  struct : LinkHost {
    Node* linkNode() override { return nullptr; }
  } host;
  static int city = 0;
  linkRule({.kind = 9325, .fields = 2, .numbers = {1}, .tap = [](const Link& l, LinkHost&) { city = l.integer(1); }});
  for (const char* text : {"", ",", ":", "event:", "event:9325", "event:9325,x", "9325,4", "event:9326,4"})
    EXPECT_FALSE(followLink(text, host)) << text;
  EXPECT_TRUE(followLink("event: 9325,,7", host));
  EXPECT_EQ(city, 7);
  EXPECT_EQ(splitInvitation("hi multibattle.label.attackLinkevent:6,http://h:1/BattleReport/1")->link, "");
}

TEST(Links, AReportNeedsAHostAndAPlainId) {
  for (const char* text : {"http://h:/BattleReport/1", "http://h:1/x?/BattleReport/1", "http://h:1/BattleReport/../a",
                           "ftp://h:1/BattleReport/1", "http://BattleReport/1", "12ab"})
    EXPECT_FALSE(linkedReport(text)) << text;
  const auto report = linkedReport("http://a.b:80/BattleReport/" + std::string(40, '7'));
  EXPECT_EQ(report->host, "a.b:80");
  EXPECT_EQ(report->id.size(), 29u);
  EXPECT_EQ(linkedReport("http://h/BattleReport/1")->host, "h") << "the reports' usual port";
  EXPECT_EQ(linkedReport("12ab", Replay::Challenge, true)->host, "");
}

}  // namespace
