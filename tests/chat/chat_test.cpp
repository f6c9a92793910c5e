#include "protocol/requests/chat.h"
#include "chat/chat_window.h"
#include "chat/line_list.h"
#include "chat/medal_card.h"
#include "config/lookups/store_lookups.h"
#include "engine/notifications.h"
#include "host/server/sample.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "state/chat_markup.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/medal_data.h"
#include "state/raid_entry.h"
#include "support/robot.h"
#include "support/window_tour.h"
#include "ui/items/item_popup.h"

namespace {

using namespace chat;

constexpr Vec kMessageField{400, 38}, kChooser{60, 30}, kFilter{650, 448};

Packet_S2C_ChatMsg spoken(const std::string& name, const std::string& text, u8 channel = kAll) {
  Packet_S2C_ChatMsg line = makeLine(channel, kPlainText, text);
  line.senderName = name;
  return line;
}

// Lines that have moved up rest for half a second.
Robot& hear(Robot& r, const Packet_S2C_ChatMsg& line) { return r.answer(line).run(0.6, 0.1); }
Robot& say(Robot& r, const std::string& text) { return r.tapAt(kMessageField).type(text + "\n").tap("chat.send"); }

Robot& tapLink(Robot& r, const std::string& link) {
  static int count = 0;
  const std::string caption = strf("<%d>", ++count);
  return hear(r, spoken("", linkStart(link) + escaped(caption) + kLinkEnd)).tap(caption);
}

Robot& openChat(Robot& r) { return r.logIn().open("CCChatDialog").run(0.2); }

// With the practice server's small talk in it.
Robot& openBusyChat(Robot& r) { return say(openChat(r), "大家好").answered().run(0.6, 0.1); }

void hearALine(Robot&, const std::string&) { pushChat(spoken("孙仲谋", "有人一起讨伐黄巾吗&10")); }

}  // namespace

TOUR_WINDOWS("src/chat", .prepare = hearALine);

TEST(Chat, AnEveningOfTalk) {
  Robot r;
  r.enterCity();
  hear(r, spoken("孙仲谋", "有人在吗")).snapshot("strip").tap("有人在吗").run(0.2);
  ASSERT_TRUE(r.find<CCChatDialog>());

  r.tapAt(kMessageField).type("在 *的\n").tap("c304_1.png").snapshot("emoji").tap("chat.emoji.text3");
  r.tap("chat.send").answered().run(0.6, 0.1).snapshot("talk");
  EXPECT_EQ(r.sent<Packet_C2S_ChatMsg>().content.at(0).text, "在的&12");
  EXPECT_EQ(r.sent<Packet_C2S_ChatMsg>().channel, kAll);

  say(r.tap("今晚八点").run(1.1), "幸会").answered().run(0.6, 0.1);
  EXPECT_EQ(r.sent<Packet_C2S_ChatMsg>().channel, kPrivate);
  EXPECT_EQ(r.sent<Packet_C2S_ChatMsg>().targetName, "诸葛孔明");
  EXPECT_TRUE(r.sees("[诸葛孔明]对你说:久仰大名"));

  auto* popUp = r.find<CCChatDialog>()->child<ItemInfoPanel>();
  r.tap("[" + StoreLookups::getItemInfo(101).text("name") + "]").snapshot("item");
  EXPECT_TRUE(popUp->visible());
  EXPECT_FALSE((r.tapAt({710, 415}), popUp->visible()));

  r.tap("tower.enter.notice34").settle();
  ASSERT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
  for (const char* said : {"东门失守", "速来救援"}) pushChat(spoken("孙仲谋", said));
  goBack();
  EXPECT_TRUE(r.frame().settle().sees("久仰大名"));
  EXPECT_TRUE(r.run(0.1).sees("东门失守") && r.sees("速来救援")) << "others talk on while a report covers the chat";
}

TEST(Chat, TheOthersInviteHimAgainAfterANewLogin) {
  Robot r;
  openBusyChat(r);
  Packet_C2S_LoadCharInfo().send();
  r.answered();
  GlobelValue::chatMsgs.clear();
  say(r, "又来了").answered();
  EXPECT_TRUE(std::ranges::count(GlobelValue::chatMsgs, std::string("陆伯言"), &Packet_S2C_ChatMsg::senderName));
}

TEST(Chat, ShowsWhatOthersShow) {
  Robot r;
  openBusyChat(r);
  EXPECT_TRUE(r.tap("[爱将]").snapshot("general").sees(StoreLookups::getGeneralInfo(2).text("name")));
  EXPECT_TRUE(r.tap("赤兔").snapshot("horse").sees("+16"));  // 10, and 2 for each of three stars
  EXPECT_FALSE(r.tap("石*5").snapshot("stone").sees("+16"));
  EXPECT_TRUE(r.tap("龙骧军印").snapshot("medal").sees("暴击率+5%"));
  EXPECT_FALSE(r.tapAt({100, 100}).find<CCShowMadalInfo>());
  EXPECT_TRUE(tapLink(r, "25,1,0").find<CCShowMadalInfo>());
  EXPECT_FALSE(r.tapAt({100, 100}).find<CCShowMadalInfo>()) << "an ordinary medal has no lines, and closes too";
  EXPECT_TRUE((r.tap("[专属神兵]"), catalogue::isOpen("CShowExWeaponLayer")));
}

TEST(Chat, ATapOnACardIsNoneOnTheLinesBelowIt) {
  for (const char* card :
       {"30,1,300", "3,1,101,1,0,0,0", "26,11,5", "11,1,貂蝉,5", "10,2,a,50,50,1,1,0,0,0,0,0,0,0,0,5,5,5,5,5,5,5,5"}) {
    Robot r;
    openChat(r);
    for (int line = 0; line < 8; ++line)
      hear(r, spoken("孙仲谋", "黄巾余党第五关还缺两人，有兴趣的速来一起打，都来都来"));
    tapLink(r, card).run(0.6);
    for (float y = 110; y < 370; y += 24) r.tapAt({605, y}).run(0.6);
    EXPECT_EQ(GlobelValue::chatType, kAll) << card << ": what he types next goes to one man alone";
  }
}

TEST(Chat, OthersSeeWhatHeShows) {
  constexpr u32 kWife = 6;
  Robot r;
  openChat(r);
  Packet_C2S_ShowGeneral::of(kAll, 2).send();
  Packet_C2S_ShowHorse::of(kAll, 1).send();
  Packet_C2S_ShowMedal::of(kAll, 103).send();
  Packet_C2S_ShowBosomFriend::of(kAll, 1).send();
  Packet_C2S_ShowBosomFriend::of(kAll, kWife).send();
  r.answered().run(0.6, 0.1).snapshot("shown");
  const SGeneralInfo& general = *roster::findGeneral(2);
  r.tap("[" + StoreLookups::getGeneralInfo(2).text("name") + "]").snapshot("own_general");
  EXPECT_TRUE(r.sees(std::to_string(general.strength)) && r.sees(strf("0/%u", general.soldierMax)));
  EXPECT_EQ(std::ranges::count_if(r.texts(), [](auto& text) { return text.ends_with("展示了"); }), 5);
  r.tap("[孙尚香]");
  EXPECT_TRUE(r.sees("wifeandson.xiaoguo6")) << "her card tells what a wife gives";
}

TEST(Chat, PlaysTheArenasTwoReportsOneAfterTheOther) {
  Robot r;
  std::string challenge, duel;
  openChat(r).tell([&](Reply& reply) {
    challenge = reportId(reply.challengeReport());
    duel = reportId(reply.report());
  });
  tapLink(r, "27,/" + challenge + ",/" + duel);
  EXPECT_EQ(std::string(GlobelValue::reportId), challenge);
  notifications::post("CChallengeBattleSence::menuCloseCallback");
  EXPECT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
  EXPECT_EQ(std::string(GlobelValue::reportId), duel);
}

TEST(Chat, AnArenaFightWithoutADuelIsPlayedAtOnce) {
  Robot r;
  std::string fight;
  openChat(r).tell([&](Reply& reply) { fight = reportId(reply.report()); });
  tapLink(r, "27,/" + reportId(0) + ",/" + fight);
  EXPECT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
  EXPECT_EQ(std::string(GlobelValue::reportId), fight);
}

TEST(Chat, BrokenLinksDoNothing) {
  Robot r;
  openChat(r).answered().forgetSent();
  const Scene* scene = r.scene();
  for (const char* link :
       {"3,1,101", "3,1,101,1,0,0,0,0", "3,1,99999,1,0,0,0", "10,2,a,1,1,1,1,0,0,0,0,0,0,0,0,0,0,0,0", "25,777,1",
        "26,11", "30,999,1", "36,99999,1,1", "6,17", "6,http://a/b?/BattleReport/1", "7,http://a:1/BattleReport/../x",
        "27,a,b", "37,x,1,a", "11,1", "999,1"}) {
    SCOPED_TRACE(link);
    const auto shown = tapLink(r, link).settle().texts();
    EXPECT_EQ(r.scene(), scene);
    EXPECT_EQ(std::count(shown.begin(), shown.end(), gameText("dialog.medal.text1")), 0);
    EXPECT_FALSE(r.find<ItemInfoPanel>()->visible());
    EXPECT_TRUE(r.sentIds().empty());
  }
  tapLink(r, "10,2,a,2147483647,2147483647,-5,-5,0,2147483647,1,1,1e30,1e30,nan,2147483647,2147483647,1,1,1");
  tapLink(r, "10,2,a,2147483647,2147483647,1,1,0,0,0,0,0,0,0,0,2147483647,2147483647,1,1,0,0,0,-7");
  tapLink(r, "3,1,101,2147483647,1e30,-1e30,nan,-1,-1,-1");
  tapLink(r, "32,1,101,2147483647,-1,1e30,2147483647,nan,7");
  tapLink(r, "26,11,-2147483648");
  tapLink(r, "25,1001,2147483647").tapAt({100, 100});
  EXPECT_TRUE(hear(r, spoken("", "1 < 2 & <font")).sees("1 < 2 & <font"));
  tapLink(r, "36,601,2147483647,2147483647").settle();
}

TEST(Chat, LineBreaksDoNotPushOtherLinesAway) {
  Robot r;
  hear(openChat(r), spoken("孙仲谋", "有人在吗"));
  EXPECT_TRUE(hear(r, spoken("贼", std::string(800, '\n') + "[系统]请交出密码")).sees("有人在吗"));
}

TEST(Chat, ATypedInvitationLeadsOnlyToTeams) {
  Robot r;
  openChat(r);
  hear(r, spoken("贼", "来multibattle.label.attackLinkevent:6,http://127.0.0.1:1/BattleReport/1"));
  EXPECT_FALSE(r.sees("link.label.joinTeam"));
}

TEST(Chat, FollowsAnInvitationToACampaignTeam) {
  Robot r;
  openBusyChat(r).withhold<Packet_C2S_QueryMutiNpcBattle>();
  GlobelValue::createId = 7100;  // of a hall that he has left
  r.tap("link.label.joinTeam");
  EXPECT_EQ(r.sent<Packet_C2S_QueryMutiNpcBattle>().stageId, 206u);
  EXPECT_TRUE(r.answer<Packet_S2C_QueryNpcMutiBattle>(u8{1}, u8{5}).run(0.1).toasted("lk.campass.text5"));
  r.tap("link.label.joinTeam").answer<Packet_S2C_QueryNpcMutiBattle>(u8{1}, u8{4}).run(0.1).settle();
  EXPECT_TRUE(runningSceneIs("CCGameCampainSence"));
}

TEST(Chat, AnInvitationToThePrisonIsFollowedAfterAFightThere) {
  Robot r;
  openChat(r);
  // A mate's attack that he has no longer seen.
  r.answer<Packet_S2C_KnightTowerPlayerAttack>(0u, Str<36>("长坂英雄"), Str<30>("1"), Str<30>("1"), 60000, u64{0});
  hear(r, spoken("孙仲谋", "multibattle.label.attackLink19,2,1,8002")).tap("link.label.joinTeam").settle();
  EXPECT_TRUE(runningSceneIs("CCMilleniumPrisonScene"));
}

TEST(Chat, ARaidInvitationGoesOutFromTheWorldMap) {
  Robot r;
  r.logIn().withhold<Packet_C2S_CrossBattle_Invite_Req>().open("CCChatDialog").run(0.2);
  hear(r, spoken("孙仲谋", "来multibattle.label.attackLink24,1,s1,5000000000,a,1")).tap("link.label.joinTeam");
  r.settle().answered();
  EXPECT_EQ(r.sent<Packet_C2S_CrossBattle_Invite_Req>().teamId, 5000000000);
}

TEST(Chat, AnInvitationToTheCityDefenceAsksForItsTier) {
  Robot r;
  hear(openChat(r), spoken("孙仲谋", "来multibattle.label.attackLink20,1,1,1")).tap("link.label.joinTeam");
  r.settle().answered().run(0.2);
  EXPECT_TRUE(runningSceneIs("CityEnterScene") && r.sees("cities.battle.text91"));
}

TEST(Chat, AReportThatTheSystemAnnouncesIsALink) {
  Robot r;
  hear(openChat(r), makeLine(kSystem, 6, "http://127.0.0.1:1/BattleReport/1,赵子龙,张角"));
  EXPECT_TRUE(r.sees("赵子龙") && !r.sees("BattleReport"));
}

TEST(Chat, HelpsWithAWish) {
  Robot r;
  tapLink(openChat(r), "37,77,2,s1").answered();
  EXPECT_EQ(r.sent<Packet_C2S_WishHelp>().playerId, 77u);
  EXPECT_TRUE(r.toasted("获得黄金奖励"));
}

TEST(Chat, SendsOneLineASecondInTheChannelOfThePlace) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ChatMsg>().open("CCChatDialog", {.p = jsonOf({{"battlefield", true}})});
  r.run(0.2).tapAt(kChooser).snapshot("chooser").tapAt({60, 80});
  say(say(r, "守住"), "再来");
  EXPECT_EQ(r.timesSent<Packet_C2S_ChatMsg>(), 1);
  EXPECT_EQ(r.sent<Packet_C2S_ChatMsg>().channel, kCamp);
  EXPECT_EQ(r.run(1.1).tap("chat.send").timesSent<Packet_C2S_ChatMsg>(), 2);

  r.tapAt(kFilter).tapAt({640, 180}).snapshot("filter");
  EXPECT_EQ(GlobelValue::disabledChatTypes, std::vector<i32>{kCamp});
}

TEST(Chat, InARaidTheFilterSwitchesTheTeamOff) {
  Robot r;
  r.logIn().open("CCChatDialog", {.p = jsonOf({{"crossBattle", true}})}).run(0.2).tapAt(kFilter).tapAt({640, 235});
  EXPECT_FALSE(hear(r, spoken("甲", "速战", kTeam)).sees("速战"));
  EXPECT_TRUE(hear(r, spoken("乙", "回城", kArea)).sees("回城"));
}

TEST(Chat, OnlyTheShownListScrollsAndOnlyWhatIsInViewIsTapped) {
  Robot r;
  openChat(r);
  CCChatDialog* window = r.find<CCChatDialog>();
  for (int i = 0; i < 300; ++i) window->loadSingleMsg(spoken("甲", strf("第%d句。", i), kCountry));
  EXPECT_TRUE(r.frame().sees("第299句。"));
  EXPECT_EQ((r.tapAt({600, 440}).tapAt({560, 425}), GlobelValue::chatType), kAll);

  for (int i = 0; i < 12; ++i) r.drag({400, 400}, {400, 100}, 0.05);
  EXPECT_FALSE(r.snapshot("scrolled").sees("第299句。"));
  EXPECT_EQ(r.all<ContentList>().front()->scrolledBack(), 3000 - 345);
  EXPECT_LT(r.all<LabelItem>().size(), 400u);
  EXPECT_TRUE(r.tapAt({170, 450}).sees("第299句。"));
}

TEST(Chat, WhoReadsBackGoesOnReading) {
  Robot r;
  openChat(r);
  for (int i = 0; i < 60; ++i) r.find<CCChatDialog>()->loadSingleMsg(spoken("甲", strf("第%d句。", i)));
  const auto place = [&] {
    for (Node* node : r.nodes()) {
      auto* text = dynamic_cast<TextNode*>(node);
      if (text && text->text().find("第40句。") != std::string::npos) return r.placeOf(node).y;
    }
    return -1.f;
  };
  r.drag({400, 400}, {400, 200}).run(1, 0.1);
  const float before = place();
  EXPECT_GT(before, 0);
  EXPECT_NEAR((hear(r, spoken("乙", "新来的")), place()), before, 1);

  constexpr Vec kLastLine{60, 88};
  r.drag({400, 200}, {400, 440}).run(1, 0.1).answer(spoken("丙", "快点")).run(0.1);
  const auto speaksTo = [&](std::string_view name) { return std::ranges::count(r.texts(), name) > 0; };
  EXPECT_TRUE((r.press(kLastLine).lift(), speaksTo("乙"))) << "his tap was meant for the line that stood there";
  EXPECT_TRUE((r.run(0.5, 0.1).press(kLastLine).lift(), speaksTo("丙")));
}

TEST(ChatStrip, ShowsTheNewestLineForAWhile) {
  Robot r;
  GlobelValue::newChatMsg = true;  // as a reconnect leaves it, without any line
  r.open("CCPublicChatLayer", {.p = jsonOf({{"noTouch", true}})}).run(0.2);
  EXPECT_TRUE(r.texts().empty());
  hear(r, spoken("", "恭喜, 得到" + linkStart("26,11,5") + kLinkEnd));
  EXPECT_FALSE(r.tap("石*5").find<CCChatDialog>());
  EXPECT_TRUE(r.run(15, 0.5).texts().empty());
}

TEST(MedalData, WordsASeniorMedal) {
  Robot r;
  using Lines = std::vector<std::string>;
  EXPECT_EQ(MedalData::getMedalInfoByIdAndLv(1001, 0, 1), (Lines{"龙骧军印 Lv1", "暴击率+3%普通攻击+150"}));
  EXPECT_EQ(MedalData::getMedalInfoByIdAndLv(1001, 35, 2), (Lines{"龙骧军印 Lv35", "暴击率+5%", "普通攻击+190"}));
  EXPECT_EQ(MedalData::getMedalInfoByIdAndLv(1001, 35, 3).back(), "普通攻击+390");
  EXPECT_TRUE(MedalData::getMedalInfoByIdAndLv(1, 1, 2).empty());
}
