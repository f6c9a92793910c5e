#include "crossserver/raid/team_room.h"
#include "crossserver/raid_battle/drop_pop_ups.h"
#include "crossserver/raid_battle/team_formation.h"
#include "host/server/sample.h"
#include "protocol/account.h"
#include "protocol/keep_alive.h"
#include "protocol/requests/chat.h"
#include "state/chat_lines.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/items/item_popup.h"

using namespace crossserver;

namespace {

constexpr Vec kOwnSeat{52, 390}, kSecondSeat{748, 390}, kMiddleCell{250, 245};

void enterRoom(Robot& r) {
  CBMsg::enterBattleReq(1);
  r.answered().settle().answered();
}

void foundTeam(Robot& r) {
  raidState().m_raidId = 1;
  CBMsg::creatTeamReq(0);
  r.answered();
}

void prepare(Robot&, const std::string&) {
  raidState().reset();
  raidState().m_raidId = 1;
}

// The way out of a team, which the tour meets only when an odd notice has put him into one.
void letHimLeave(Robot& r, const std::string&) {
  if (raidState().hasTeam() && r.timesSent<Packet_C2S_CrossBattle_LeaveTeam_Req>())
    r.answer<Packet_S2C_CrossBattle_LeaveTeam_Ack>(u32{0}, i64{0}, u32{0});
}

struct TeamRaid : testing::Test {
  Robot r;

  Robot& tap(std::string_view word) { return r.tap(word).answered(); }
  Robot& tapEnemy(int index) {
    for (MenuItem* item : r.buttons()) {
      if (item->tag() == index && item->anchor() == kTopLeft) return r.tap(item).answered();
    }
    ADD_FAILURE() << "no enemy " << index;
    return r;
  }
  void startRaid() {
    foundTeam(r.logIn());
    CBMsg::fightUIReq();
    r.answered().settle();
  }
  void watchReplay() {
    ASSERT_TRUE(r.untilSees("battle.menuitem.result"));
    r.run(1).tap("battle.menuitem.result");
    ASSERT_TRUE(r.untilSees("battle.menuitem.exit"));
    r.run(1).tap("battle.menuitem.exit").settle().answered();
  }
  void change(u32 slot, u32 type, u32 value = 0) {
    r.answer<Packet_S2C_CrossBattle_MemberStatusChagne_Ntf>(raidState().m_team.teamId, u16{1}, slot, type, value);
  }
};

}  // namespace

TOUR_WINDOWS("src/crossserver/raid", .prepare = prepare, .serve = letHimLeave);

TEST_F(TeamRaid, ALeaderTakesHisTeamFromTheWorldMapToTheFirstDrops) {
  r.logIn();
  CBMsg::returnToWorld();
  r.settle().answered().run(1);
  GlobelValue::s_keepActive.serverTime = Robot::kStartTime;
  for (MenuItem* gate : r.all<MenuItem>()) {
    if (gate->tag() == 35) gate->activate();
  }
  EXPECT_TRUE(r.answered().sees("陆伯言") && !r.waiting());
  EXPECT_TRUE(tap("crossBattle.text78").toasted("crossBattle.text92"));
  r.tapAt({742, 287}).snapshot("room").tap("milleniumprison.samecountry").tap("a194.png");
  EXPECT_EQ(tap("crossBattle.text6").sent<Packet_C2S_CrossBattle_CreateTeam_Req>().joinLimit, 4u);
  EXPECT_TRUE(
      tap("crossBattle.text8").sent<Packet_C2S_ChatMsg>().content[0].text.ends_with("24,1,桃园结义,8001,0,0,4,1"));
  EXPECT_EQ(r.sent<Packet_C2S_ChatMsg>().channel, chat::kCountry) << "the others may not join";

  change(2, 1, 0);
  tap("crossBattle.text11").tap("comfirm").snapshot("team");
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossBattle_AskMemberReady_Req>(), 1);
  change(2, 1, 1);
  tap("crossBattle.text11").settle().run(3);
  ASSERT_TRUE(runningSceneIs("CBScene"));

  tapEnemy(1);
  EXPECT_TRUE(tapEnemy(2).toasted("秒后才能更换目标"));
  EXPECT_TRUE(tapEnemy(1).tap("c469_1.png").toasted("crossBattle.text99"));
  r.tapAt(kOwnSeat).answered().run(0.5).tap("crossBattle.text93").snapshot("choice");
  tap("comfirm").drag(kOwnSeat, kMiddleCell, 0.5).answered().snapshot("formation");
  EXPECT_EQ(r.sent<Packet_C2S_CrossBattle_MoveGeneral_Req>().targetCell, 5u);

  const size_t things = r.lord().bag.size();
  tap("c469_1.png");
  watchReplay();
  EXPECT_EQ(r.lord().bag.size(), things + 1) << "the flag that he is shown";
  EXPECT_TRUE(r.toasted("*5000") && r.sees("crossBattle.text49") && r.sees("山越势力 1/4"));
  EXPECT_FALSE(r.snapshot("drops").sees("[赤壁烽火]"));
  EXPECT_TRUE(r.press({400, 245}).find<ItemInfoPanel>());
  EXPECT_FALSE(r.lift().find<ItemInfoPanel>());
  tap("milleniumprison.ok").tap("c52_1.png");
  EXPECT_TRUE(tapEnemy(1).sees("[赤壁烽火]"));
  tap("milleniumprison.ok").tap("d667.png").tap("comfirm").answered().settle();
  EXPECT_TRUE(runningSceneIs("CWorldScene") && !raidState().hasTeam());
}

TEST_F(TeamRaid, TheVeteranFollowsAnInvitationAndIsSentHomeDuringAReplay) {
  r.logIn();
  CBMsg::inviteReq(1, 9001);
  r.answered()
      .settle()
      .answered()
      .answer<Packet_S2C_CrossBattle_AskMemberReady_Ntf>()
      .answer<Packet_S2C_CrossBattle_AskMemberReady_Ntf>()
      .frame();
  tap("comfirm").settle();
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossBattle_Ready_Req>(), 1);
  EXPECT_TRUE(tapEnemy(2).toasted("crossBattle.text67"));
  tapEnemy(0).tap("c470_1.png").answered().settle();
  ASSERT_TRUE(runningSceneIs("CCPersonerBattleScene"));
  r.answer<Packet_S2C_CrossBattle_LeaveTeam_Ntf>(i64{9001}, u32{0}).settle();
  EXPECT_TRUE(runningSceneIs("CWorldScene"));

  foundTeam(r.forgetSent());
  CBMsg::fightUIReq();
  r.answered().settle().answered();
  ASSERT_TRUE(runningSceneIs("CBScene"));
  EXPECT_FALSE(r.find<DropDlg>() || r.toasted("*5000"));
}

TEST_F(TeamRaid, TheRoomCopesWithTeamsThatVanish) {
  enterRoom(r.logIn().withhold<Packet_C2S_CrossBattle_TeamInfo_Req>());
  EXPECT_TRUE(r.tapAt({460, 40}).sees("1/2"));
  r.answer<Packet_S2C_CrossBattle_TeamInfo_Ack>(u32{1}).run(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossBattle_TeamInfo_Req>(), 1);
  EXPECT_TRUE(r.sees("1/1") && r.sees("陆伯言"));
}

TEST_F(TeamRaid, APageWhoseRestWasLostIsForgotten) {
  Packet_S2C_CrossBattle_TeamList_Ntf firstPage;
  firstPage.more = 1;
  firstPage.teamIds = {42};
  r.logIn();
  for (bool invited : {false, true}) {
    r.answer(firstPage);
    invited ? CBMsg::inviteReq(1, 9001) : CBMsg::enterBattleReq(1);
    r.answered().settle().answered();
    long long smallestId = 0;
    raidState().getTeam(raidState().teamSize() - 1, smallestId);
    EXPECT_GT(smallestId, 42) << invited;
  }
}

TEST_F(TeamRaid, AnothersTeamFightsWithHisGeneralToo) {
  enterRoom(r.logIn());
  CBMsg::joinTeamReq(9001);
  r.answered();
  CBMsg::selectGeneralReq(11);
  r.answered();
  for (const auto& member : raidState().m_members) EXPECT_NE(member.general.position, 0u) << std::string(member.name);
}

TEST_F(TeamRaid, ARefusedReadinessHoldsNothingUp) {
  enterRoom(r.logIn());
  CBMsg::joinTeamReq(9001);
  r.answered().run(0.3).withhold<Packet_C2S_CrossBattle_Ready_Req>().tap("crossBattle.text18");
  r.answer<Packet_S2C_CrossBattle_Ready_Ack>(5u).run(0.5).tap("crossBattle.text17");
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossBattle_LeaveTeam_Req>(), 1);
}

TEST_F(TeamRaid, TimesAreBoughtOnceWhileTheAnswerIsOut) {
  enterRoom(r.logIn().withhold<Packet_C2S_CrossBattle_Buy_Req>());
  GlobelValue::accinfo.vipLevel = 3;
  EXPECT_FALSE(r.tap("crossBattle.text76").asked());
  GlobelValue::accinfo.vipLevel = 4;
  GlobelValue::charInfo.gold = 999;
  EXPECT_FALSE(r.tap("crossBattle.text76").asked());
  GlobelValue::charInfo.gold = 1000;
  r.tap("crossBattle.text76").tap("comfirm").tap("crossBattle.text76");
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossBattle_Buy_Req>(), 1);
  EXPECT_TRUE(r.answer<Packet_S2C_CrossBattle_Buy_Ack>(u32{1}).run(0.1).tap("crossBattle.text76").asked());
}

TEST_F(TeamRaid, TimesAreSoldOnceADay) {
  enterRoom(r.logIn());
  tap("crossBattle.text76").tap("comfirm").answered().run(0.1);
  EXPECT_FALSE(r.tap("crossBattle.text76").asked());
  EXPECT_TRUE(r.toasted("crossBattle.text89"));
  enterRoom(r);
  EXPECT_FALSE(r.tap("crossBattle.text76").asked()) << "nor after he has come back";
}

TEST_F(TeamRaid, ATeamsVictoriesCountForHisNextAndHeWinsAFlagPerAttack) {
  const auto fights = [&](int count) {
    for (int i = 0; i < count; ++i) {
      CBMsg::startFightReq();
      r.answered();
    }
  };
  startRaid();
  fights(1);
  foundTeam(r);
  EXPECT_EQ(raidState().getSelfPlayer()->firstClearMask, 1u);
  const size_t things = r.lord().bag.size();
  fights(5);
  EXPECT_EQ(r.lord().bag.size(), things + 4) << "nobody fights the beaten";
  for (int team = 0; team < 2; ++team) {
    foundTeam(r);
    fights(1);
  }
  EXPECT_EQ(r.lord().bag.size(), things + 5) << "three attacks a day";
}

TEST_F(TeamRaid, AVictoryDuringTheReplayOfTheLastLeavesBothRewards) {
  startRaid();
  Packet_S2C_CrossBattle_BattleResult_Ntf fight;
  fight.won = 1;
  for (u32 silver : {111, 222}) {
    fight.rewards.resize(1);
    fight.rewards[0].rewardType = 1, fight.rewards[0].rewardIdent = silver;
    r.answer(fight).settle();
  }
  goBack();
  r.settle();
  EXPECT_TRUE(r.run(1).toasted("*111") && r.toasted("*222"));
}

TEST_F(TeamRaid, AFightOfATeamThatHeHasLeftIsNotShown) {
  startRaid();
  tap("d667.png").tap("comfirm").answered().settle();
  Packet_S2C_CrossBattle_BattleResult_Ntf fight;
  fight.won = 1;
  r.answer(fight).run(0.5).settle();
  EXPECT_TRUE(runningSceneIs("CWorldScene"));
}

TEST_F(TeamRaid, TheFormationStandsAgainstWhomTheTeamWillFight) {
  startRaid();
  EXPECT_TRUE(tapEnemy(0).sees("费栈"));
  r.answer<Packet_S2C_CrossBattle_Mark_Ntf>(raidState().m_team.teamId, u32{1}).run(0.1);
  EXPECT_TRUE(r.sees("潘临") && !r.sees("费栈"));
}

TEST_F(TeamRaid, AFormationThatOutlastsTheLastEnemyFightsNobody) {
  startRaid();
  tapEnemy(0);
  raidState().m_team.passMask = 0b1111;
  EXPECT_TRUE(tap("c469_1.png").toasted("crossBattle.text103"));
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossBattle_StartFight_Req>(), 0);
}

TEST(RaidProgress, AVictoryKeepsTheResetAndLowersOnlyAttacksThatAreCounted) {
  CBMgr& raid = raidState();
  raid.m_progress.raids.resize(1);
  auto& progress = raid.m_progress.raids[0];
  progress.raidId = 1, progress.passMask = 3, progress.resetFlag = 1;
  progress.attackCounts = {{.npcIdent = 7, .count = 2}};
  raid.updateProgress(1, 7, 0);
  EXPECT_TRUE(raid.getProgress(1) == 7 && raid.isReset(1));
  raid.updateNpcAttackNum(1, {.npcIdent = 7, .count = 1});
  raid.updateNpcAttackNum(1, {.npcIdent = 8, .count = 5});
  EXPECT_EQ(std::pair(raid.getNpcAttackNum(1, 7), raid.getNpcAttackNum(1, 8)), std::pair(1, 0));
}

TEST_F(TeamRaid, AMemberMayLeaveWhileHisPopUpIsOpenAndSoMayTheLeader) {
  startRaid();
  r.tapAt(kSecondSeat);
  change(1, 2);
  change(9, 2);
  r.answer<Packet_S2C_CrossBattle_Mark_Ntf>(i64{8001}, u32{40});
  EXPECT_TRUE(r.press({360, 270}).sees("general.info.label9"));
  r.lift().tap("crossBattle.text10").tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_CrossBattle_KickMember_Req>().playerId, 501);
  EXPECT_FALSE(r.sees("general.info.label9"));
  EXPECT_EQ(raidState().m_team.markIndex, 0u);
}

TEST_F(TeamRaid, ADismissedTeamsMemberCanGoHome) {
  startRaid();
  r.answer<Packet_S2C_CrossBattle_Dismiss_Ntf>(raidState().m_team.teamId, u32{1});
  tap("d667.png").tap("comfirm").answered().settle();
  EXPECT_TRUE(runningSceneIs("CWorldScene"));
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossBattle_LeaveTeam_Req>(), 0);
}

TEST_F(TeamRaid, AClearedMapGathersAllDropsOnceAndANamesakeIsNotHimself) {
  startRaid();
  raidState().m_team.passMask = 0b1111;
  CBMsg::dropReq(3);
  EXPECT_TRUE(r.answered().answered().find<DropAllDlg>());
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossBattle_Drop_Req>(), 4);

  CBMgr::Drop namesake = raidState().m_drops[0];
  namesake.drops[0].ownerServer = "s9";
  raidHub().m_dropFromResult = true;
  EXPECT_TRUE(r.answer<Packet_S2C_CrossBattle_Drop_Ack>(namesake).sees("d1182.png") && !r.find<DropAllDlg>());
}

TEST_F(TeamRaid, ATeamThatHeIsNoLongerInHoldsHimNowhere) {
  enterRoom(r.logIn());
  tap("crossBattle.text6");
  ASSERT_TRUE(raidState().getSelfPlayer() && !r.sees("c52_1.png"));
  change(raidState().getSelfPlayer()->slot, 3);
  EXPECT_TRUE(r.run(0.1).sees("c52_1.png")) << "who is sent away can leave the room";

  r.withhold<Packet_C2S_CrossBattle_CreateTeam_Req>().tap("crossBattle.text6").tap("c52_1.png").run(0.1);
  Packet_S2C_CrossBattle_CreateTeam_Ack late;
  late.raidId = 1;
  late.players.resize(1);
  r.answer(late).run(0.1);
  EXPECT_FALSE(raidState().hasTeam()) << "he has left the room";
}

TEST_F(TeamRaid, TheRoomPromisesNoLimitThatItDoesNotSend) {
  enterRoom(r.logIn());
  EXPECT_FALSE(r.sees("a194.png") || r.sees("crossBattle.text5"));
  r.tapAt({742, 287}).tap("milleniumprison.samecorps").tap("a194.png");
  EXPECT_TRUE(r.sees("d471.png"));
  r.tapAt({742, 287}).tap("milleniumprison.nolimit");
  EXPECT_FALSE(r.sees("d471.png"));
  EXPECT_EQ(tap("crossBattle.text6").sent<Packet_C2S_CrossBattle_CreateTeam_Req>().joinLimit, 0u);
}

TEST_F(TeamRaid, TheOpenFormationFollowsTheLead) {
  constexpr u32 kMate = 1, kSelf = 9, kLeads = 5;
  startRaid();
  tapEnemy(0);
  change(kMate, kLeads);
  EXPECT_TRUE(r.run(0.1).sees("c470_1.png"));
  change(kSelf, kLeads);
  EXPECT_TRUE(r.run(0.1).sees("c469_1.png"));
}
