#include "protocol/requests/mail.h"
#include "host/server/sample.h"
#include "host/server/samples/mail.h"
#include "host/server/samples/seasons.h"
#include "mail/list_panel.h"
#include "mail/reading_panel.h"
#include "mail/reward_rows.h"
#include "protocol/requests/world.h"
#include "protocol/world_city_battle.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "support/late_answers.h"
#include "support/robot.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/mail");

namespace {

using Ids = std::vector<u64>;

Robot& openMail(Robot& r) { return r.open("CCMailAllDialog").answered(); }
Robot& refreshed(Robot& r) { return r.answered().run(0.6).answered(); }
Robot& tick(Robot& r, int row) { return r.tapAt({40, 375 - 67 * row}); }

// Whoever is written to answers at once.
Robot& newMailComes(Robot& r) {
  Packet_C2S_SendMail::of("鲁子敬", "问", "好").send();
  return refreshed(r);
}

Ids mailsLeft() {
  Ids ids;
  for (const MailIdTypes* entry : MailStore::mailIdTypes) ids.push_back(entry->mailId);
  return ids;
}

}  // namespace

TEST(Mail, AClearedBoxHasNoEmptyPages) {
  Robot r;
  r.logIn();
  for (int i = 0; i < 20; ++i) Packet_C2S_SendMail::of("鲁子敬", "问", "好").send(), r.answered();
  refreshed(refreshed(openMail(r).tap("dialog.mail.alldelete").tap("comfirm")));
  EXPECT_EQ(mailsLeft(), (Ids{7, 4, 2}));
  EXPECT_TRUE(r.sees("竞技场奖励"));
}

TEST(Mail, AMorningWithTheLetters) {
  Robot r;
  r.enterCity().tap("f101_1.png").tap("maincity.checkin.text3").answered().snapshot("reward");
  EXPECT_TRUE(r.tap("dialog.mail.delete").toasted("dialog.mail.error4"));

  const i64 gold = player::gold();
  r.withhold<Packet_C2S_MailReward>().tap("dialog.mail.text10").tap("dialog.mail.text10");
  EXPECT_EQ(r.timesSent<Packet_C2S_MailReward>(), 1);
  newMailComes(r).tap("来信已阅").withhold<Packet_C2S_MailReward>(false);
  Packet_C2S_MailReward::of(7).send();
  EXPECT_TRUE(refreshed(r).toasted("*100"));
  EXPECT_EQ(player::gold(), gold + 100);
  EXPECT_EQ(mailsLeft(), (Ids{8, 6, 5, 4, 3, 2, 1}));

  tick(tick(r, 3), 4).tap("dialog.mail.delete");
  refreshed(newMailComes(r).tap("comfirm"));
  EXPECT_EQ(mailsLeft(), (Ids{9, 8, 6, 5, 2, 1}));

  r.tap("结盟之议").tap("dialog.mail.text2").tap("dialog.mail.text3");
  EXPECT_TRUE(r.sees("dialog.mail.error3"));
  r.tap("comfirm").tapAt({600, 200}).type("正合我意\n").snapshot("compose").tap("dialog.mail.text3");
  const auto answer = r.sent<Packet_C2S_SendMail>();
  EXPECT_EQ(answer.recipient, "孙仲谋");
  EXPECT_EQ(answer.title, "回复：结盟之议");
  EXPECT_EQ(answer.content, "正合我意");
}

TEST(Mail, ALetterStaysOpenWhenNewMailPushesItOffThePage) {
  Robot r;
  openMail(r.logIn()).tap("军团招贤").answered();
  EXPECT_TRUE(newMailComes(r).sees("我军团尚有空位"));
  EXPECT_TRUE(r.tap("d361.png").answered().tap("d360.png").answered().sees("来信已阅"));
  EXPECT_FALSE(r.sees("我军团尚有空位"));
}

TEST(Mail, AClaimDeletesItsOwnLetterAndSparesTheTicked) {
  Robot r;
  refreshed(tick(tick(openMail(r.logIn()), 2), 3).tap("dialog.mail.text10"));
  EXPECT_EQ(mailsLeft(), (Ids{6, 5, 4, 3, 2, 1}));
}

TEST(Mail, ALetterThatComesBeforeHisEyesIsNotAnnounced) {
  Robot r;
  r.logIn().open("CCMailSysDialog").answered().run(0.6);
  GlobelValue::isHasNewMail = false;
  r.tell([](Reply& reply) { sendLetter(reply, "军情", "速回"); });
  EXPECT_TRUE(r.answered().run(1.2).sees("[系统] 军情"));
  EXPECT_FALSE(GlobelValue::isHasNewMail);
}

TEST(Mail, ALetterForAnotherPageGoesOnBeingAnnounced) {
  Robot r;
  r.logIn().open("CCMailSysDialog").answered().run(0.6);
  GlobelValue::isHasNewMail = false;
  newMailComes(r).tell([](Reply& reply) { sendLetter(reply, "军情", "速回"); });
  EXPECT_TRUE(r.answered().run(1.2).sees("[系统] 军情"));
  EXPECT_TRUE(GlobelValue::isHasNewMail) << "a friend has written, too";
}

TEST(Mail, TicksEndWithTheirPage) {
  Robot r;
  tick(tick(openMail(r.logIn()), 1), 2).tap("d361.png").answered().tap("欢迎主公").tap("dialog.mail.delete");
  refreshed(r.tap("comfirm"));
  EXPECT_EQ(mailsLeft(), (Ids{7, 6, 5, 4, 3, 2}));
}

TEST(Mail, ALetterStaysInItsFieldsWithoutALink) {
  Robot r;
  openMail(r.logIn()).tap("结盟之议").tap("dialog.mail.text2").tapAt({600, 200}).type("正合我意\n");
  EXPECT_FALSE(r.offline().tap("dialog.mail.text3").sees("dialog.mail.text7"));
  EXPECT_TRUE(r.sees("正合我意"));
}

TEST(Mail, ARewardCountsAsTakenThoughThePlayerHasLeft) {
  Robot r;
  openMail(r.logIn()).withhold<Packet_C2S_MailReward>().tap("dialog.mail.text10").tap("c52_1.png");
  EXPECT_FALSE(openMail(r.answer<Packet_S2C_GetRewardReply>(u64{7}, u8{1})).sees("dialog.mail.text10"));
}

TEST(Mail, EachOfTwoLateClaimsTellsItsOwnRewardAndDeletesItsLetter) {
  Robot r;
  r.logIn().tell([](Reply& reply) {
    sendLetter(reply, "甲", "", R"({"2": 111})");
    sendLetter(reply, "乙", "", R"({"2": 222})");
  });
  refreshed(openMail(r)).withhold<Packet_C2S_MailReward>();
  for (const char* title : {"甲", "乙"}) r.tap(title).run(0.6).tap("dialog.mail.text10").run(7.5, 0.1);
  answersCome<Packet_C2S_MailReward>(r);
  EXPECT_TRUE(r.toasted("111") && r.toasted("222"));
  EXPECT_FALSE(refreshed(r).sees("甲") || r.sees("乙"));
}

TEST(Mail, ClearingATabLeavesOtherMailAndRewards) {
  Robot r;
  refreshed(r.logIn().open("CCMailSysDialog").answered().tap("dialog.mail.alldelete").tap("comfirm"));
  EXPECT_EQ(mailsLeft(), (Ids{7, 6, 5, 4, 3, 2}));
  EXPECT_FALSE(r.waiting());
}

TEST(Mail, ClearingTheBoxSparesWhatLeadsSomewhere) {
  Robot r;
  r.logIn([](Lord& lord) { lord.kept<Seasons>() = {}; }).open("CCMailAllDialog").answered();
  refreshed(r.tap("dialog.mail.alldelete").tap("comfirm"));
  EXPECT_TRUE(r.sees("比武大会"));
  EXPECT_TRUE(r.sees("争夺战召集"));
}

TEST(Mail, ABattleMailLeadsToTheCounterAttack) {
  Robot r;
  r.logIn().open("CCMailBattleDialog").answered().tapAt({620, 260}).snapshot("links");
  EXPECT_TRUE(r.sees("[曹孟德]"));
  r.tap("[反击]").answered().settle();
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattle_PVP>(), 1);
  EXPECT_TRUE(runningSceneIs("CCPersonerBattleScene"));
}

TEST(Mail, ACounterAttackForABoughtOrderGoesOutOnce) {
  Robot r;
  r.logIn([](practice::Lord& lord) { lord.character.orders = 0; }).open("CCMailBattleDialog").answered();
  r.withhold<Packet_C2S_RequestBattle_PVP>().tapAt({620, 260}).tap("[反击]").tap("comfirm").answered();
  ASSERT_EQ(r.timesSent<Packet_C2S_RequestBattle_PVP>(), 1);
  r.run(0.6).tapAt({620, 260}).tap("[反击]").run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattle_PVP>(), 1);
}

TEST(Mail, ShowsAPlayersSignsAsHeWroteThem) {
  Robot r;
  Packet_S2C_MailInfo bodies;
  bodies.mails = {{.mailId = 50, .content = "兵力 < 三万 & 粮草不足"}};
  EXPECT_TRUE(
      openMail(r.logIn().answer<Packet_S2C_NewMail>(u64{50}, u8{0}).answer(bodies)).sees("兵力 < 三万 & 粮草不足"));
}

TEST(Mail, APlayerCannotWriteAnAttack) {
  Robot r;
  Packet_S2C_MailInfo bodies;
  bodies.mails = {{.mailId = 50, .content = "<a href='event:9,曹孟德'>请看</a><a href='event:5,刘玄德'>此人</a>"}};
  openMail(r.logIn().answer<Packet_S2C_NewMail>(u64{50}, u8{0}).answer(bodies)).tapAt({620, 260});
  EXPECT_TRUE(r.sees("[刘玄德]"));
  EXPECT_FALSE(r.sees("[反击]"));
}

TEST(Mail, ALongMailScrollsToItsReward) {
  Robot r;
  Packet_S2C_MailInfo bodies;
  bodies.mails = {{.mailId = 50, .content = std::string(900, 'W'), .reward = R"({"1": 77})"}};
  openMail(r.logIn().answer<Packet_S2C_NewMail>(u64{50}, u8{0}).answer(bodies));
  EXPECT_FALSE(r.sees("x77"));
  for (int i = 0; i < 8; ++i) r.drag({620, 100}, {620, 310}, 0.1);
  EXPECT_TRUE(r.run(1).snapshot("long").sees("x77"));
  EXPECT_FALSE(r.sees("dialog.mail.text2")) << "it would cover the claim button";
}

TEST(Mail, ListsOnlyRewardsThatItKnows) {
  Robot r;
  const std::pair<const char*, size_t> kCases[] = {{R"({"6": [[101, 1], [102, 3], [99999, 1], [101], 7], "1": 5})", 3},
                                                   {R"({"29": [[0, 1, 1]], "32": [[99999, 1]], "777": 1})", 0},
                                                   {"[1]", 0},
                                                   {"{", 0}};
  for (const auto& [reward, rows] : kCases) EXPECT_EQ(mail::attachmentsOf(reward).size(), rows) << reward;
  EXPECT_EQ(mail::attachmentsOf(kCases[0].first).front().count, "5");
  EXPECT_TRUE(r.show(make<mail::RewardListContainerLayer>(Vec{100, 100}, kCases[0].first)).sees("x5"));
}

TEST(Mail, ASecondDeleteTakesNoLetterThatHeHasNotChosen) {
  Robot r;
  openMail(r.logIn()).tap("争夺战召集").tap("主城遭袭").tap("结盟之议").tap("主城遭袭");
  refreshed(r.tap("dialog.mail.delete").tap("comfirm"));
  const Ids left = mailsLeft();
  EXPECT_FALSE(r.tap("dialog.mail.delete").asked());
  refreshed(r);
  EXPECT_EQ(mailsLeft(), left);
}

TEST(Mail, ALongTitleStaysOnThePaper) {
  Robot r;
  Packet_S2C_MailInfo bodies;
  bodies.mails = {{.mailId = 50, .title = "共讨董卓匡扶汉室重整河山再造太平盛世", .content = "好"}};
  openMail(r.logIn().answer<Packet_S2C_NewMail>(u64{50}, u8{0}).answer(bodies)).snapshot("long_title");
  for (Node* node : r.nodes()) {
    const auto* text = dynamic_cast<TextNode*>(node);
    if (text && text->text() == bodies.mails[0].title)
      EXPECT_LT(inDesignPoints(node->toWorld({node->width(), 0})).x, 775);
  }
}

TEST(Mail, ANewcomersFourthLetterIsOneLikeTheOthers) {
  Robot r;
  r.logIn([](Lord& lord) { lord = Lord::newcomer(lord.character.charId, "刘玄德", 2); });
  for (int letter = 0; letter < 4; ++letter) newMailComes(r);
  Packet_C2S_ReadMail::of(4).send();
  EXPECT_FALSE((r.answered(), Answers::isRaised(Packet_S2C_WorldCityStart::kId)));
}
