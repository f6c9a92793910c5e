#include "host/server/sample.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/chat.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/account.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/chat.h"
#include "state/chat_lines.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/flows/links.h"
#include "ui/kit/kit.h"

TOUR_WINDOWS("src/campaign/group_fight");

namespace {

constexpr char kHall[] = "CCArmyGroupFightDialog";

Robot& foundTeam(Robot& r) { return r.logIn().open(kHall).answered().tap("dialog.af.text1").answered(); }
std::string member(size_t place) { return GlobelValue::battlePlayerInfo.players.at(place).playerName; }

TEST(GroupFight, TheLeaderInvitesOrdersKicksAndWatchesTheBattle) {
  Robot r;
  r.logIn().open("CCArmyDialog", {.p = jsonOf({{"instanceId", 2}, {"armyId", 206}})}).tap("lk.gj").answered();
  r.tapAt({707, 257}).tap("dialog.af.text1").answered().snapshot("own_team");
  EXPECT_FALSE(r.sees("c52_1.png"));
  EXPECT_EQ(r.sent<Packet_C2S_CreateNpcMutiBattle>().teamType, 2u);

  r.tap("dialog.af.info10");
  EXPECT_EQ(splitInvitation(r.sent<Packet_C2S_ChatMsg>().content.at(0).text)->link, "18,2,1,7100,206,0,0,0");

  r.drag({667, 316}, {667, 322}).drag({667, 400}, {667, 300});  // too short, and the leader's own row
  EXPECT_EQ(r.timesSent<Packet_C2S_ChangeMutiNpcBattle>(), 0);
  r.drag({667, 316}, {667, 470}).answered();
  EXPECT_EQ(member(1), "五虎上将");
  r.tap("dialog.af.kick").answered();
  EXPECT_EQ(member(1), "长坂英雄");

  r.tap("dialog.af.go");
  EXPECT_EQ(r.sent<Packet_C2S_StartMutiNpcBattle>().battleKind, 8u);
  EXPECT_TRUE(r.until([] { return runningSceneIs("CCGroupBattleSence"); }));
  EXPECT_EQ(r.timesSent<Packet_C2S_CloseMutiNpcBattle>(), 1);
  EXPECT_TRUE(r.untilSees("黄巾军团") && r.sees("张梁") && r.sees("长坂英雄"));
}

TEST(GroupFight, ARefusedStartCanBeTriedAgainAndASkippedBattleLeavesAWayOut) {
  Robot r;
  GlobelValue::isSeeReport = false;
  foundTeam(r)
      .withhold<Packet_C2S_StartMutiNpcBattle>()
      .tap("dialog.af.go")
      .answer<Packet_S2C_BattleFaield>(u8{4})
      .run(0.1);
  r.tap("comfirm").tap("dialog.af.go");
  EXPECT_EQ(r.timesSent<Packet_C2S_StartMutiNpcBattle>(), 2);
  r.tell([](Reply& reply) { reply.answer<Packet_S2C_BattleRes>(u8{0}, reply.groupReport(), u32{0}, Str<30>()); });
  ASSERT_TRUE(r.untilSees("dialog.af.text10"));
  r.tap("comfirm").answered().tap("c52_1.png");
  EXPECT_FALSE(catalogue::isOpen(kHall));
}

TEST(GroupFight, AnotherTeamsEndDoesNotCostTheFounderHisLead) {
  Robot r;
  r.logIn().open(kHall).answered().withhold<Packet_C2S_CreateNpcMutiBattle>().tap("dialog.af.text1");
  r.answer<Packet_S2C_DismissNpcMutiBattle>(Str<30>("1"), u64{7001}).run(0.1);
  std::vector<NpcMutiBattlePlayerInfo> crowd(12, {"兵", 9, "1"});
  EXPECT_TRUE(r.answer<Packet_S2C_NpcMutiBattlePlayerInfo>(Str<30>("1"), u64{7100}, list32(crowd))
                  .run(0.1)
                  .sees("dialog.af.go"));
}

TEST(GroupFight, WhoeverIsAboutToHaveATeamJoinsNoOther) {
  for (int first : {0, 7002}) {
    Robot r;
    r.logIn([](Lord& lord) { lord.character.orders = 0; }).open(kHall).answered();
    r.withhold<Packet_C2S_CreateNpcMutiBattle>().withhold<Packet_C2S_JionMutiNpcBattle>();
    first ? r.tapTag(first) : r.tap("dialog.af.text1");
    if (r.asked()) r.tap("comfirm").answered().run(0.1);
    r.tapTag(7002);  // the order has been bought, so the request is no tap's
    EXPECT_EQ(r.timesSent<Packet_C2S_JionMutiNpcBattle>(), first != 0) << first;
  }
}

TEST(GroupFight, ARefusedTeamLeavesHimFreeToChooseAnotherAtOnce) {
  Robot r;
  r.logIn().open(kHall).answered().withhold<Packet_C2S_CreateNpcMutiBattle>().withhold<Packet_C2S_JionMutiNpcBattle>();
  for (int expected : {1, 2}) {
    r.tapTag(7002).answer<Packet_S2C_BattleFaield>(u8{4}).run(0.1).tap("comfirm");
    EXPECT_EQ(r.timesSent<Packet_C2S_JionMutiNpcBattle>(), expected);
  }
  r.tap("dialog.af.text1").answer<Packet_S2C_BattleFaield>(u8{4}).run(0.1).tap("comfirm").tapTag(7002);
  EXPECT_EQ(r.timesSent<Packet_C2S_CreateNpcMutiBattle>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_JionMutiNpcBattle>(), 3);
}

TEST(GroupFight, WhoeverHasJustMovedUpIsNotKickedForAnother) {
  Robot r;
  foundTeam(r).run(1);
  auto team = GlobelValue::battlePlayerInfo;
  team.players.erase(team.players.begin() + 1);
  r.answer(team).run(0.1).tap("dialog.af.kick");
  EXPECT_EQ(r.timesSent<Packet_C2S_KickMutiNpcBattlePlayer>(), 0);
  r.run(0.5).tap("dialog.af.kick");
  EXPECT_EQ(r.timesSent<Packet_C2S_KickMutiNpcBattlePlayer>(), 1);
}

TEST(GroupFight, PagesRestrictionsJoiningAndLeaving) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.orders = 0; }).open(kHall).answered();
  EXPECT_TRUE(r.tap(">").tap(">").sees("2/2") && r.sees("汉中太守"));
  EXPECT_TRUE(r.tap("<").tapTag(7003).toasted("dialog.af.error3"));
  EXPECT_FALSE(r.asked());                                         // no order is offered for a team that refuses him
  EXPECT_TRUE(r.tapTag(7002).answered().sees("dialog.af.text2"));  // this one takes no order
  EXPECT_TRUE(r.tapTag(7001).toasted("dialog.af.error1"));
  EXPECT_TRUE(r.tap("dialog.af.text2").answered().sees("dialog.af.text1"));
}

TEST(GroupFight, AnInvitationJoinsItsTeamUnlessItIsBroken) {
  const std::pair<const char*, int> cases[] = {
      {"18,2,1", 0}, {"18,2,1,x,206,2,2,1", 0}, {"18,2,1,7004,206,2,2,1", 7004}};
  Robot r;
  r.logIn();
  for (const auto& [link, team] : cases) {
    GlobelValue::m_chatAutoJoinTeam = true;
    GlobelValue::m_chatAutoJoinTeamStr = parseLink(link)->f;
    r.open(kHall).answered();
    EXPECT_EQ(GlobelValue::createId, team) << link;
    EXPECT_FALSE(GlobelValue::m_chatAutoJoinTeam);
    if (team == 0) r.tap("c52_1.png");
  }
}

TEST(GroupFight, TheLeaderStillLeadsWhenAReplayHasCoveredTheHall) {
  Robot r;
  foundTeam(r);
  push("CTravelScene");
  r.settle().run(0.5);
  goBack();
  r.settle().answered().answer(Packet_S2C_NpcMutiBattlePlayerInfo(GlobelValue::battlePlayerInfo)).run(0.1);
  EXPECT_TRUE(r.sees("dialog.af.go") && !r.sees("dialog.af.text2"));
}

TEST(GroupFight, AnInvitationEndsWithTheHallThatItOpened) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ShowMutiNpcBattle>();
  const auto follow = [](const char* link) {
    GlobelValue::m_chatAutoJoinTeam = true;
    GlobelValue::m_chatAutoJoinTeamStr = parseLink(link)->f;
  };
  follow("18,2,1,7004,206,2,2,1");
  r.open(kHall).answered().tap("c52_1.png").run(0.1);
  EXPECT_FALSE(GlobelValue::m_chatAutoJoinTeam);
  r.open(kHall).answered();
  follow("18,2,1,7002,206,2,2,1");  // in the chat, over the hall
  r.tap("c52_1.png").run(0.1);
  EXPECT_TRUE(GlobelValue::m_chatAutoJoinTeam);
}

TEST(GroupFight, TheSameInvitationLeadsBackToItsTeam) {
  Robot r;
  r.logIn().open("CCChatDialog").run(0.2);
  for (bool again : {false, true}) {
    auto line = chat::makeLine(chat::kAll, chat::kPlainText, "multibattle.label.attackLink18,2,1,7004,206,2,2,0");
    line.senderName = "x";
    r.answer(line).run(0.6, 0.1).tap("link.label.joinTeam").answered().settle().run(1, 0.1).answered();
    EXPECT_EQ(GlobelValue::createId, 7004) << again;
    if (!again) r.tap("dialog.af.text2").answered().run(0.6).tap("dialog.af.chat").run(0.3);
  }
}

TEST(GroupFight, TheArmysWindowNamesTheMeritAndTheChanceOfItsHall) {
  Robot r;
  r.logIn().open("CCArmyDialog", {.p = jsonOf({{"instanceId", 2}, {"armyId", 206}})}).answered();
  EXPECT_TRUE(r.sees("200") && r.sees("较低"));
  EXPECT_TRUE(r.tap("lk.gj").answered().sees("200") && r.sees("较低"));
}

TEST(GroupFight, TakesAnOrderAndOneOfTheDaysAttacksAndBringsWhatItsHallNames) {
  constexpr u32 kCampaign = 2, kArmy = 206, kArtOfWar = 502;
  Robot r;
  r.logIn();
  const int orders = player::orders(), books = GlobelValue::getStorageItemsNumById(kArtOfWar);
  Packet_C2S_ShowMutiNpcBattle::of(kCampaign, kArmy).send();
  Packet_C2S_StartMutiNpcBattle::of(8).send();
  Packet_C2S_ShowMutiNpcBattle::of(kCampaign, kArmy).send();
  r.answered();
  EXPECT_EQ(player::orders(), orders - 1);
  EXPECT_EQ(GlobelValue::npcInfo.attacksLeft, 4);
  EXPECT_EQ(GlobelValue::getStorageItemsNumById(kArtOfWar), books + 1);
}

TEST(GroupFight, AFullTeamSellsNoOrder) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.orders = 0; }).open(kHall).answered();
  r.answer<Packet_S2C_NpcMutiBattlePlayerCount>(Str<30>("1"), u64{7001}, 5u).run(0.1).tapTag(7001);
  EXPECT_TRUE(r.toasted("lk.campass.text5"));
  EXPECT_FALSE(r.asked());
}

TEST(GroupFight, ATeamIsForThoseWhomItsFounderWants) {
  for (const auto& [taps, channel, wanted] : {std::tuple{1, chat::kCountry, "蜀国"}, {2, chat::kGuild, "桃园"}}) {
    Robot r;
    r.logIn([](Lord& lord) { std::erase(lord.passed[2], 206u); }).open(kHall).answered().tapAt({707, 159});
    for (int i = 0; i < taps; ++i) r.tapAt({707, 257});
    r.tap("dialog.af.text1").answered();
    EXPECT_TRUE(r.sees(wanted));
    EXPECT_TRUE(r.sees("常山老将(首战)")) << "the first victory takes no order";
    EXPECT_TRUE(GlobelValue::teamInfoList.front().ownServerOnly);
    EXPECT_EQ(r.tap("dialog.af.info10").sent<Packet_C2S_ChatMsg>().channel, channel);
  }
}

TEST(GroupFight, TheLeaderOfATeamThatHeJoinsSetsOut) {
  Robot r;
  r.logIn().open(kHall).answered().tapTag(7001).answered();
  const i64 merit = player::merit();
  Packet_C2S_KeepActive().send();
  EXPECT_TRUE(r.until([] { return runningSceneIs("CCGroupBattleSence"); }, 5));
  EXPECT_EQ(player::merit(), merit + 200);
}

TEST(GroupFightGift, IsThatOfHisLevelAndClaimedAsOftenAsItWasEarned) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 12; }).open("CCCorpsBattlesGiftDialog");
  const i64 silver = player::silver();
  for (int i = 0; i < 3; ++i) r.tap("c281_1.png").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_AttackMutiNpcReward>(), 2);
  EXPECT_TRUE(r.toasted("银币*1000") && r.toasted("cropsBattlesGift.text7"));
  EXPECT_EQ(player::silver() - silver, 2 * 1000);
  EXPECT_TRUE(r.sees(gameText("cropsBattlesGift.text4", 2, 0)));
}

TEST(GroupFight, AfterTheDaysAttacksHelpingPaysNothing) {
  Robot r;
  r.logIn();
  const auto help = [&r] {
    Packet_C2S_ShowMutiNpcBattle::of(2, 206).send();
    Packet_C2S_JionMutiNpcBattle::of(206, 7001, 2, "1").send();
    Packet_C2S_KeepActive().send();
    r.answered();
    return std::pair(GlobelValue::m_mutiNpcAttackInfo.giftsEarned, r.lord().owns(cost_type::kMerit));
  };
  const auto before = help();
  for (int fight = 2; fight < 5; ++fight) help();
  const auto afterFive = help();
  EXPECT_EQ(afterFive.first, before.first + 4);
  EXPECT_EQ(help(), afterFive);
}

}  // namespace
