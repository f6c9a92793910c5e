/*
 * Checks the result dialog and the ways out of it: the draft request, the advice after a defeat,
 * and sharing a report by chat, forum or platform. Each test shapes the report and the player's
 * state first, opens the dialog with showResult(), and then looks at the screen, the packets sent,
 * the requests at a local web server or the calls made to Java. The fixture makes the player the
 * attacker, so changing attackerName turns the report into somebody else's battle.
 */
#include "battle/controls/report_area.h"
#include "battle/controls/share_dialogs.h"
#include "battle/report/group_report.h"
#include "config/lookups/store_lookups.h"
#include "net/my_thread.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/city.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "support/web_server.h"
#include "tests/battle/controls/fixture.h"
#include "ui/kit/door_names.h"
#include "ui/kit/replay.h"

using namespace battle;
using namespace Protocol;
using Result = BattleScreen;

TEST_F(Result, LossesAreStatedInOldReportsAndCountedInNewOnes) {
  report = reports::Script().attacker(1).attacker(2).defender(1).end(kBattleDrawn);
  report.attackerLeft = {{1, 100}, {1, 777}};  // the last record counts, and nobody is left of the second general
  report.defenderLeft = {{1, 359}};
  report.attackerLoss = 4321;
  report.defenderLoss = 8765;
  // With 900 soldiers to a general, version 102 gives 900 - 777 + 900 = 1023 for the attacker and
  // 900 - 359 = 541 for the defender. Version 101 shows the loss fields as they stand.
  for (auto [version, attacker, defender] : {std::tuple{102, "1023", "541"}, {101, "4321", "8765"}}) {
    report.version = version;
    BattleResultDialog* dialog = showResult();
    EXPECT_TRUE(r.sees(attacker) && r.sees(defender)) << version;
    // A draw counts as a failure for the dialog.
    EXPECT_TRUE(r.sees("d344_2.png") && r.sees("battle.resultlabel.failed") && dialog->isFailed);
    dialog->removeFromParent();
  }
}

TEST_F(Result, ShowsTheGradeAndTheFirstRewardIfTheyAreKnown) {
  report.grade = 1;
  report.materials = {{{}, 6, 101, 1}};
  BattleResultDialog* dialog = showResult();
  EXPECT_TRUE(r.run(1).sees("QT003_11.png"));
  EXPECT_TRUE(r.sees(StoreLookups::getItemInfo(101).text("name")));
  dialog->removeFromParent();

  // Neither this grade nor item 60000 is known, and the dialog must then leave out the picture and
  // the reward instead of failing.
  report.grade = 10;
  report.materials = {{{}, 6, 60000, 1}};
  showResult();
  EXPECT_FALSE(r.run(1).sees("a92.png"));
  EXPECT_FALSE(r.sees("QT012_05.png"));
}

TEST_F(Result, DraftsOnlyAfterThePlayersOwnBattle) {
  DraftDialogStatics::isAutoDraft = true;
  GlobelValue::maxDraftNum = 0;  // the barracks were full before the battle
  GlobelValue::charInfo.food = 125;
  setBuildingLevel(player::kBarracks, 10);
  EXPECT_TRUE(showResult()->shareNewItem);
  // The old maximum of 0 must not hold back the request, because the battle itself may have made
  // room.
  EXPECT_EQ(r.sent<Packet_C2S_Draft>().count, 500u);
  // A dialog opened only for looking a report up offers no new share button, even to the attacker.
  EXPECT_FALSE(showResult(true)->shareNewItem);

  report.attackerName = "somebody else";
  // Forgets the draft of the first dialog, so that the count of 0 below speaks for the foreign
  // report alone.
  r.forgetSent();
  EXPECT_FALSE(showResult()->shareNewItem);
  EXPECT_EQ(r.timesSent<Packet_C2S_Draft>(), 0);
}

TEST_F(Result, ADefeatLeadsToAPageOfAdviceThatSuitsTheCity) {
  // Static, because the lambda below captures nothing and could not reach an ordinary local.
  static std::set<int> pages;
  catalogue::remove("CCBattleFailedGuide");
  door("CCBattleFailedGuide", [](const Open& open) -> Node* {
    pages.insert(jsonInt(open.p, "page"));
    return make<Node>();
  });
  setBuildingLevel(0, 8);
  report.result = kBattleLost;
  // The page differs from one defeat to the next, so thirty are gathered: at this level 1, 2 and 4
  // must all turn up, and no other page.
  for (int i = 0; i < 30; ++i) {
    GlobelValue::showBattleFailedGuide = true;
    showResult();
    r.tap("battle.menuitem.exit").run(1, 1);
    // Leaving the dialog has to use up the flag, which is why each round raises it anew.
    ASSERT_FALSE(GlobelValue::showBattleFailedGuide || r.find<BattleResultDialog>());
  }
  EXPECT_EQ(pages, (std::set{1, 2, 4}));
}

TEST_F(Result, AdviceIsOnlyForTheDefeatThatItWasRaisedFor) {
  // Somebody else's defeat leaves the advice due for later, whereas the player's own victory
  // cancels it. In neither case is it shown.
  const struct {
    const char* attacker;
    BattleOutcome result;
    bool stillDue;
  } cases[] = {{"somebody else", kBattleLost, true}, {"刘备", kBattleWon, false}};
  for (const auto& each : cases) {
    GlobelValue::showBattleFailedGuide = true;
    report.attackerName = each.attacker;
    report.result = each.result;
    showResult();
    r.tap("battle.menuitem.exit").settle();
    EXPECT_FALSE(r.sees("battelfailed.dialog.text1")) << each.attacker;
    EXPECT_EQ(GlobelValue::showBattleFailedGuide, each.stillDue) << each.attacker;
  }
}

TEST_F(Result, ABattleThatIsToldOfMeanwhileCanBePlayedAfterwards) {
  // Both ids agree at first, as they do when the dialog belongs to the latest battle.
  report.reportId = GlobelValue::reportId = "262b607700057";
  showResult();
  // A newer battle arrives while the dialog is open; leaving must announce that one and not the
  // one just seen.
  GlobelValue::reportId = "262b607700099";
  r.tap("battle.menuitem.exit");
  EXPECT_EQ(Replay::announced().id, "262b607700099");
}

TEST_F(Result, PostsTheReportToTheChannelsThatThePlayerMayUse) {
  report.reportId = "262b607700057";
  GlobelValue::charInfo.guildState = 2;
  setBuildingLevel(0, 45);
  showResult();
  // Each caption must reach its own channel number, and the panel closes after a post, so it is
  // opened again for every pass.
  for (auto [caption, channel] : {std::pair{"chat.area", 4}, {"chat.crops", 3}, {"chat.all", 1}}) {
    r.tap("chat.showreportitem").snapshot("channels");
    EXPECT_FALSE(r.sees("chat.country"));
    r.tap(caption);
    const auto line = r.sent<Packet_C2S_ChatMsg>();
    EXPECT_EQ(line.channel, channel);
    EXPECT_NE(r.sentBytes().back().find("262b607700057"), std::string::npos);
    EXPECT_NE(r.sentBytes().back().find(",刘备,曹操"), std::string::npos);
    EXPECT_FALSE(r.sees(caption));
  }
}

TEST_F(Result, AnArenaReportHasASecondPanelAndOnlyOneIsOpen) {
  report.reportId = "262b607700057";
  // The entry that maps the report to its arena id is what brings up the second button.
  GlobelValue::s_athleticsReportIdMap[report.reportId] = "262b607700058";
  BattleResultDialog* dialog = showResult();
  // The first tap opens the ordinary panel and the second the arena one, which has to close the
  // first.
  r.tapAt({500, 20}).tap("chat.show_athletics_reportitem");
  EXPECT_FALSE(dialog->reportArea->visible());
  r.tap("chat.area");
  EXPECT_NE(r.sentBytes().back().find("262b607700058"), std::string::npos);
  // If this flag stayed set, the next ordinary report could go out as an arena report.
  EXPECT_FALSE(GlobelValue::s_isAthleticsReportSending);

  // He thinks better of it, and later posts another report.
  r.tap("chat.show_athletics_reportitem");
  // The arena panel was opened again but no channel chosen, and that must not rub off on this
  // report: its own id, ending in 59, has to be sent.
  GroupBattleData group;
  group.reportId = "262b607700059";
  r.show(make<CCItemReportArea>(&group)).tap("chat.area");
  EXPECT_NE(r.sentBytes().back().find("/BattleReport/262b607700059"), std::string::npos);
}

TEST_F(Result, ATeamOfTwoNamesStaysOnePartyInTheChat) {
  GroupBattleDataNew group;
  group.attackTeamName = "桃园,一服";
  group.defenseTeamName = "许昌";
  r.show(make<CCItemReportArea>(&group)).tap("chat.area");
  // Commas separate the fields of the chat line, so the one inside a team name is turned into
  // brackets; otherwise the name would be read as two parties.
  EXPECT_NE(r.sentBytes().back().find(",桃园[一服]的部队,许昌的部队"), std::string::npos) << r.sentBytes().back();
}

TEST_F(Result, PostsToTheForumOnce) {
  WebServer forum;
  // The answer is held back, which leaves time to tap again while the post is still under way.
  forum.answer("/", {"ok"}).hold();
  report.reportId = "262b607700057";
  report.shareFlag = GlobelValue::s_isShare = 1;
  BattleResultDialog* dialog = showResult();
  dialog->shareItem->activate();
  r.frame().tapAt({400, 160}).type("hurrah\n").snapshot("forum");
  // The second tap comes before the answer, and the single request counted below shows that it
  // posted nothing.
  r.tap("battle.menuitem.share").tapAt({340, 70});
  forum.release();
  EXPECT_TRUE(r.until([&] { return r.toasted("report.over"); }));
  ASSERT_EQ(forum.requests().size(), 1u);
  EXPECT_NE(forum.last().target.find("hurrah"), std::string::npos);
  // After the post the forum button stays disabled, but the chat channels can still be opened.
  EXPECT_FALSE(r.find<BattleShareDialog>() || dialog->shareItem->enabled());
  EXPECT_TRUE(r.tap("chat.showreportitem").sees("chat.area"));
}

TEST_F(Result, TheForumGetsTheLineUpWithTheSkillsOfOldReports) {
  report.attackerGenerals = {reports::general(5, 1), reports::general(6)};
  // An old report packs the skill into the upper 16 bits and the general into the lower ones, so
  // this must come out as skill 77 and general 60000.
  report.attackerGenerals[1].generalId = 77 << 16 | 60000;
  // A raw & would end the form field early, so the line-up must carry the name without one and
  // still parse back to the same text.
  GlobelValue::accinfo.roleName = "a&sign=b";
  report.grade = 2;
  EXPECT_EQ(forumPost(report, "")["swordscore"], "大胜");
  const std::string lineUp = forumPost(report, "")["playformation"];
  EXPECT_EQ(lineUp.find('&'), lineUp.npos);
  EXPECT_EQ(jsonText(parseJson(lineUp), "username"), "a&sign=b");
  const Json::Value generals = parseJson(lineUp)["generalInfo"];
  ASSERT_EQ(generals.size(), 2u);
  // Nothing is packed into this general's id, so the skill comes from the general table.
  EXPECT_EQ(jsonInt(generals[0], "skill"), StoreLookups::getGeneralInfo(1).integer("skillId"));
  EXPECT_EQ(jsonInt(generals[0], "pos"), 5);
  EXPECT_EQ(jsonInt(generals[1], "skill"), 77);
  EXPECT_EQ(jsonInt(generals[1], "generalId"), 60000);
}

TEST_F(Result, PlatformsGetALinkWithoutThePort) {
  // The port is part of the configured address but must be missing from the link handed to the
  // platform.
  MyThread::REPORT_SEA_IP = "127.0.0.1:5280";
  report.reportId = "262b607700057";
  BattleResultDialog* dialog = showResult();
  dialog->shareNewItem->activate();
  r.frame().tap("c476_1.png").snapshot("platforms");
  // This choice stays inside the game: it opens the channel panel and makes no call to Java.
  EXPECT_TRUE(dialog->reportArea->visible());
  EXPECT_EQ(r.java().timesCalled("battleShare"), 0);
  r.tap("c478_1.png");
  EXPECT_EQ(r.java().lastTexts("battleShare"), std::vector<std::string>{"3|http://127.0.0.1/h5/?bid=262b607700057"});
  // Once shared, the button must not open the dialog a second time.
  dialog->shareNewItem->activate();
  EXPECT_FALSE(r.find<BattleShareDialogNew>());
}
