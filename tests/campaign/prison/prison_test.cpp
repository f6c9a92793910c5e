#include "campaign/prison/prison_page.h"
#include "host/server/sample.h"
#include "protocol/account.h"
#include "protocol/chat.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/account.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/towers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/tables.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"
#include "ui/entries/entries.h"
#include "ui/kit/map_layer.h"

using namespace campaign;
using Move = Packet_C2S_KnightTowerTeamPlayerMove;

namespace {

std::string key(const char* name) { return std::string("milleniumprison.") + name; }

Robot& enterPrison(Robot& r) {
  enter(Feature::Prison, r.scene());
  return r.answered().settle().answered();
}

Robot& tapAndWait(Robot& r, const char* name) { return r.tap(key(name)).answered().run(0.3).answered(); }
Robot& enterHall(Robot& r) { return tapAndWait(enterPrison(r.logIn()), "attack"); }
MenuItem* prisonOnWorldMap(Robot& r) { return r.find<MapLayer>()->child<MyMenu>()->child<MenuItem>(34); }
Robot& tapGate(Robot& r) { return r.tapAt({275, 175}); }

void fillFight(Robot&, const std::string&) {
  GlobelValue::knightCurPrisonVec = {{player::name(), "1", 0, 0}};
  GlobelValue::knightTowerRes.result = 2;
  GlobelValue::knightTowerRes.rewards = {{1, 50000}, {2, 20}};
}

}  // namespace

TOUR_WINDOWS("src/campaign/prison", .prepare = fillFight);

TEST(Prison, FoundsATeamPassesAGateAndReturnsWithTheReward) {
  Robot r;
  foldIcons(r.enterCity()).tap("f63.png").settle().answered().run(1);
  r.find<MapLayer>()->focusOn(prisonOnWorldMap(r)->position());
  r.run(1).tap(prisonOnWorldMap(r)).answered().settle().answered();
  r.tap("d724.png").answered();  // it opens on the strongest boss
  tapAndWait(r, "attack").snapshot("hall").tap("d1116.png");
  const i64 gold = player::gold();
  tapAndWait(r, "create").snapshot("own_team").tap(key("invite"));
  EXPECT_EQ(r.sent<Packet_C2S_KnightTowerTeamCreate>().bossLevel, 120);
  EXPECT_TRUE(std::string(r.sent<Packet_C2S_ChatMsg>().content.at(0).text).ends_with("attackLink19,1,1,8100"));
  EXPECT_FALSE(tapAndWait(r.tap("五虎上将"), "kick").sees("五虎上将"));

  tapAndWait(r, "fire").settle();
  ASSERT_TRUE(r.sees("120000/120000"));
  tapGate(tapGate(r));
  EXPECT_EQ(r.timesSent<Move>(), 1);
  EXPECT_EQ(r.sent<Move>().gate, 2);
  EXPECT_TRUE(tapGate(r.run(1)).toasted(key("hasbeeninattack")));
  ASSERT_TRUE(r.untilSees("60000/120000"));
  tapGate(r.run(0.3)).run(2).snapshot("fight");
  ASSERT_TRUE(r.untilSees(key("ok")));
  r.snapshot("reward").tap(key("ok")).settle().answered();
  EXPECT_TRUE(runningSceneIs(kPrisonScene));
  EXPECT_TRUE(r.sees(gameText(key("costpei")) + ":2"));
  EXPECT_EQ(player::gold(), gold + 24);
}

TEST(Prison, NobodySetsOutOnceTheBossHasFallen) {
  Robot r;
  tapAndWait(tapAndWait(enterHall(r), "create"), "fire").settle();
  for (const char* left : {"  50000/100000", "  0/100000"}) ASSERT_TRUE(tapGate(r.run(0.5)).untilSees(left));
  ASSERT_TRUE(r.untilSees(key("ok")));
  const i64 gold = player::gold();
  tapGate(r.run(0.5)).run(9);
  EXPECT_EQ(player::gold(), gold);
}

TEST(Prison, ATeamOfAnotherCountryIsClosedAndAnOversizedOneFitsItsSlots) {
  Robot r;
  enterHall(r).tap("d725.png").tap("dialog.af.join");
  EXPECT_TRUE(r.toasted(key("countrylimit")));
  Packet_S2C_KnightTowerPlayerInfo team;
  for (int i = 0; i < 12; ++i) team.players.push_back({"队员" + std::to_string(i), 100, "1"});
  r.answer(team).run(0.2);
  EXPECT_TRUE(r.sees("队员7") && r.sees(key("leaveteam")));
  EXPECT_FALSE(r.sees("队员8") || r.sees(key("fire")));
}

TEST(Prison, TheLeaderOfATeamThatHeJoinsSetsOut) {
  Robot r;
  enterHall(r).tap("dialog.af.join").answered();
  Packet_C2S_KeepActive().send();
  ASSERT_TRUE(r.until([] { return runningSceneIs(kPrisonFightScene); }, 5));
  EXPECT_TRUE(r.settle().sees("100000/100000"));
}

TEST(Prison, AFightInAnothersTeamTakesItsOrders) {
  Robot r;
  enterHall(r);
  const int orders = player::orders();
  r.tap("dialog.af.join").answered();
  EXPECT_EQ(player::orders(), orders - 1);
  r.run(1).tap(key("leaveteam")).answered();
  EXPECT_EQ(player::orders(), orders);
}

TEST(Prison, WhoeverMovesUpIsNotKickedForTheMemberWhoHasLeft) {
  Robot r;
  enterHall(r);
  Packet_S2C_KnightTowerPlayerInfo team;
  for (const char* name : {player::name().c_str(), "甲", "乙"}) team.players.push_back({name, 100, "1"});
  r.answer(team).run(0.2);
  team.players.erase(team.players.begin() + 1);
  r.answer(team).run(0.2).tap(key("kick"));
  EXPECT_EQ(r.timesSent<Packet_C2S_KnightTowerTeamKick>(), 0);
  r.tap("乙").tap(key("kick"));
  EXPECT_EQ(r.timesSent<Packet_C2S_KnightTowerTeamKick>(), 1);
}

TEST(Prison, FollowsOnlyASoundInvitation) {
  Robot r;
  r.logIn();
  for (auto [link, joins] :
       {std::pair("19,2", 0), {"19,77,1,8002", 0}, {"19,2,1,x", 0}, {"19,2,1,5", 0}, {"19,2,1,8002", 1}}) {
    GlobelValue::m_chatAutoJoinTeam = true;
    GlobelValue::m_chatAutoJoinTeamStr = TextTools::mySplit(link, ',');
    r.open(kPrisonScene).settle().answered().run(0.3).answered();
    EXPECT_EQ(r.timesSent<Packet_C2S_KnightTowerTeamJion>(), joins) << link;
    EXPECT_FALSE(GlobelValue::m_chatAutoJoinTeam || r.waiting()) << link;
  }
  EXPECT_EQ(r.sent<Packet_C2S_KnightTowerTeamJion>().bossId, 2);

  GlobelValue::m_chatAutoJoinTeam = true;
  r.withhold<Packet_C2S_KnightTowerTeamNumInfo>().open(kPrisonScene).settle().run(31, 0.5);
  EXPECT_FALSE((r.tap("milleniumprison.exit"), GlobelValue::m_chatAutoJoinTeam)) << "it would wait for his next visit";
}

TEST(Prison, AReconnectRestoresTheFightAndItsEndLeadsToThePrison) {
  Robot r;
  r.logIn().withhold<Packet_C2S_KnightTowerTeamNum>().withhold<Packet_C2S_KnightTowerTeamPlayerInfo>().withhold<Move>();
  enter(Feature::Prison, r.scene());
  std::vector<KnightMoveInfo> camp{{player::name(), "1", 0, 0}};
  r.run(0.1).answer<Packet_S2C_KnightTowerTeamNum>(u32{2}, u32{1}, u32{0}, u8{1}, u32{160}).run(0.1);
  r.answer<Packet_S2C_KnightTowerReconnect>(u32{0}, u32{125}, i32{10000}, u32{4})
      .answer<Packet_S2C_KnightTowerPlayerMove>(list32(camp))
      .run(0.3)
      .settle();
  ASSERT_TRUE(r.sees("150000/160000") && r.sees("02:0"));

  // A team mate's move that is not yet shown outlasts the player's own.
  EXPECT_TRUE(tapGate(r).sees(gameText(key("costmoney1")) + "10"));
  std::vector<KnightMoveInfo> mate{{"长坂英雄", "1", 3, 1}};
  r.answer<Packet_S2C_KnightTowerPlayerMove>(list32(mate)).run(0.1).tap("comfirm").run(0.3);
  EXPECT_TRUE(r.sees("长坂英雄"));
  EXPECT_EQ(r.run(6).timesSent<Packet_C2S_KnightTowerTeamAttack>(), 0);

  r.answer(Packet_S2C_KnightTowerResult()).run(0.6).tap(key("ok")).settle();
  EXPECT_TRUE(runningSceneIs(kPrisonScene));
}

TEST(Prison, AnAttackThatHasJustEndedCountsForTheNextAndASilentServerIsPaidOnce) {
  Robot r;
  r.logIn().withhold<Packet_C2S_KnightTowerTeamNum>().withhold<Packet_C2S_KnightTowerTeamPlayerInfo>().withhold<Move>();
  r.withhold<Packet_C2S_KnightTowerTeamAttack>();
  enter(Feature::Prison, r.scene());
  std::vector<KnightMoveInfo> camp{{player::name(), "1", 0, 0}}, own{{player::name(), "1", 1, 2}};
  r.run(0.1).answer<Packet_S2C_KnightTowerTeamNum>(u32{2}, u32{1}, u32{0}, u8{1}, u32{160}).run(0.1);
  r.answer<Packet_S2C_KnightTowerReconnect>(u32{0}, u32{125}, i32{10000}, u32{2})
      .answer<Packet_S2C_KnightTowerPlayerMove>(list32(camp))
      .run(0.3)
      .settle();
  tapGate(r).answer<Packet_S2C_KnightTowerPlayerMove>(list32(own)).run(4.1);  // the third, free
  r.answer<Packet_S2C_KnightTowerPlayerAttack>(0u, Str<36>(player::name()), Str<30>("1"), Str<30>("1"), 60000, u64{0});
  for (int i = 0; i < 20 && r.timesSent<Move>() == 1 && !r.asked(); ++i) tapGate(r);
  EXPECT_TRUE(r.asked() && r.sees(gameText(key("costmoney1")) + "5"));
  r.tap("comfirm").run(12, 0.1);
  EXPECT_FALSE(tapGate(r).asked());
  EXPECT_TRUE(tapGate(r.answer(Packet_S2C_KnightTowerPlayerLeaveBattle()).run(5, 0.1)).asked()) << "it was refused";
}

TEST(Prison, EachAttackAfterTheThirdCostsMore) {
  for (auto [ordinal, gold] : {std::pair{1, 0}, {3, 0}, {4, 5}, {5, 10}, {7, 20}, {8, 20}})
    EXPECT_EQ(attackPrice(ordinal), gold) << ordinal;
}

TEST(Prison, TheEndlessBossPaysByLevel) {
  Robot r;
  std::string rewards;
  for (int row = 0; row < 11; ++row) rewards += R"(<Reward costType="1" value="5"/>)";
  tables::put(XML_NAME::KingTower, R"(<Tower><Boss ident="10"><Troop>)" + rewards + "</Troop></Boss></Tower>");
  PrisonStatics::preBossIdent = kEndlessBoss;
  PrisonStatics::m_bossLvl = 240;
  r.open("CCMilleniumPrisonBossGoodsLayer");
  for (const Sprite* cell : r.all<Sprite>()) {
    if (cell->pictureName() == "UI/a/a341.png") EXPECT_GE(cell->position().y, 0) << "out of reach";
  }
  std::vector<std::string> amounts;
  for (const Label* label : r.all<Label>()) {
    if (label->text().starts_with("银币*")) amounts.push_back(label->text().substr(strlen("银币*")));
  }
  EXPECT_EQ(amounts, (std::vector<std::string>{"400W", "9W", "20W", "12", "12", "8", "0", "4", "4", "4", "0"}));
  EXPECT_TRUE(r.open(kPrisonFightScene).settle().sees("400000000/400000000"));
}

TEST(Prison, EachFightRaisesThePriceThatHeReads) {
  Robot r;
  enterPrison(r.logIn());
  for (u32 fights : {1u, 2u}) {
    tapAndWait(tapAndWait(tapAndWait(r, "attack"), "create"), "fire").settle();
    for (const char* left : {"  50000/100000", "  0/100000"}) ASSERT_TRUE(tapGate(r.run(0.5)).untilSees(left));
    ASSERT_TRUE(r.untilSees(key("ok")));
    r.withhold<Packet_C2S_KnightTowerTeamNum>().tap(key("ok")).settle().run(0.2);
    r.answer<Packet_S2C_KnightTowerTeamNum>(u32(PrisonStatics::preBossIdent), u32{4}, fights, u8{0}, u32{0}).run(0.2);
    EXPECT_TRUE(r.sees(gameText(key("costpei")) + ":" + std::to_string(fights + 1)));
    r.withhold<Packet_C2S_KnightTowerTeamNum>(false);
  }
}
