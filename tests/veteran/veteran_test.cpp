#include "battle/personal/battle_scene.h"
#include "battle/report/personal_report.h"
#include "city/hud/hud.h"
#include "config/fight_power.h"
#include "host/player/player.h"
#include "host/server/samples/seasons.h"
#include "host/window/door_finder.h"
#include "net/command_table.h"
#include "net/web/transfer.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/generals.h"
#include "state/bag.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/robot.h"
#include "ui/kit/replay.h"

namespace {

BARE(Wish, 9001);
BARE(Unheard, 9002);

FALLBACK(Wish) { reply.lord.character.gold = 1; }
SAMPLE(Wish) { reply.lord.character.gold += 10; }
SAMPLE(Wish) { reply.battle(); }
WEB_SAMPLE("/greeting") { return request.param("word") + lord.name; }

TEST(Veteran, OwnsWhatWindowsNeed) {
  Robot r;
  r.logIn();
  EXPECT_GE(player::cityLevel(), 180);
  EXPECT_TRUE(player::hasGuild() && player::hasBuilding(player::kHarbour));
  EXPECT_TRUE(player::pass(1) && player::pass(19));
  EXPECT_GT(player::power(), 0);
  EXPECT_EQ(GlobelValue::generalList.size(), r.lord().generals.size());
  EXPECT_EQ(GlobelValue::itemList.size(), r.lord().bag.size());
  EXPECT_EQ(roster::defaultFormation()->members.size(), kFormationPlaces);
  EXPECT_EQ(player::serverNow(), Robot::kStartTime);
}

std::string unansweredIn(Robot& r) {
  std::string names;
  for (u32 id : r.enterCity().run(70, 0.1).unanswered()) names += strf(" %u %s", id, CCCmdS_2_CProcess::nameOf(id));
  return names;
}

TEST(Veteran, HasEveryRequestOfLoginAndCityAnswered) {
  Robot r;
  EXPECT_EQ(unansweredIn(r), "");
}

TEST(Newcomer, HasEveryRequestOfLoginAndCityAnswered) {
  Robot r;
  r.logIn([](Lord& lord) { lord = Lord::newcomer(1, "玄德", 1); });
  EXPECT_EQ(unansweredIn(r), "");
}

TEST(Newcomer, FightsWithHisOwnGeneralAgainstWhoeverHoldsTheStage) {
  constexpr u32 kCampaign = 1, kScouts = 71;
  Robot r;
  r.logIn([](Lord& lord) { lord = Lord::newcomer(1, "玄德", 1); });
  EXPECT_EQ(player::power(), FightPower::resetFormationPower());
  Packet_C2S_RequestBattle_PVE attack;
  attack.instanceId = kCampaign;
  attack.npcId = kScouts;
  attack.wantReport = attack.paidWithOrders = true;
  attack.send();
  r.answered();
  playReport(Replay::announced());
  ASSERT_TRUE(r.until([] { return Player::isAt(Stage::Battle); }));

  const auto& report = *static_cast<battle::CCPersonerBattleScene*>(runningScene())->battleData;
  EXPECT_EQ(report.defenderName, "黄巾斥候");
  ASSERT_TRUE(report.attackerGenerals.size() == 1 && report.defenderGenerals.size() == 1);
  const auto &own = report.attackerGenerals[0], &scouts = report.defenderGenerals[0];
  EXPECT_EQ(own.generalId, r.lord().generals[0].generalId);
  EXPECT_EQ(own.soldiers, r.lord().generals[0].soldierCount);
  EXPECT_TRUE(report.attackerLevel == 1 && own.level == 1 && scouts.level == 1 && scouts.soldiers == 80);
  EXPECT_EQ(report.result, battle::kBattleWon);
}

TEST(Veteran, FightsInTheLookThatHisGeneralsWear) {
  constexpr u32 kLiuBei = 1, kGardenLook = 101;
  Robot r;
  r.logIn();
  Packet_C2S_ExtraGeneralSkinUse::of(kGardenLook, kLiuBei).send();
  r.answered().tell([](Reply& reply) { reply.battle(); });
  playReport(Replay::announced());
  ASSERT_TRUE(r.until([] { return Player::isAt(Stage::Battle); }));
  const auto& report = *static_cast<battle::CCPersonerBattleScene*>(runningScene())->battleData;
  EXPECT_EQ(report.attackerGenerals.front().skinId, kGardenLook);
  EXPECT_TRUE(r.run(1, 0.1).press({178, 285}).run(0.1).sees("横扫 LV1")) << "the skill of this look";
}

TEST(Veteran, WaitsOnAfterAFightThatAddsNoWait) {
  Robot r;
  r.logIn([](Lord& lord) { lord.wait(Slot::Fight, 120); }).tell([](Reply& reply) { reply.battle(); });
  EXPECT_EQ(player::left(Slot::Fight), 120);
}

size_t iconsOver(Robot& r) {
  const auto& icons = r.run(1).find<city::CCGamePublicWidget>()->iconSlots;
  return std::count_if(icons.begin(), icons.end(), [](const MenuItem* icon) { return icon && icon->visible(); });
}

TEST(Veteran, CallsForMostOfHisActivitiesByReadingALetter) {
  Robot r;
  r.logIn([](Lord& lord) { lord.kept<Seasons>() = {}; }).enterCity();
  EXPECT_LT(iconsOver(r), 10u);
  r.tap("f101_1.png").answered().tap("邮件").answered();
  EXPECT_LT(iconsOver(r), 10u) << "they have begun without him";
  r.tap("比武大会").answered();
  EXPECT_GT(iconsOver(r), 14u);
}

TEST(Doors, AreFoundByAMisspeltPartOfTheirName) { EXPECT_EQ(doorsLike("maincityscene").front(), "CCMainCtiyScene"); }

TEST(Veteran, RaisesABuildingOfTheRealCity) {
  Robot r;
  const int before = r.enterCity().snapshot("city").lord().levels[player::kBarracks];
  r.tapBuilding(player::kBarracks).tap("lvlup").answered();
  EXPECT_EQ(player::buildingLevel(player::kBarracks), before + 1);
  EXPECT_EQ(player::silver(), r.lord().character.silver);
}

TEST(Samples, AllOfTheHighestRankAnswerAndTheirBattlePlays) {
  Robot r;
  const i64 gold = r.logIn().lord().character.gold;
  Wish().send();
  Unheard().send();
  r.answered();
  EXPECT_EQ(player::gold(), gold + 10);
  EXPECT_TRUE(r.unanswered().contains(Unheard::kId));
  playReport(Replay::announced());
  EXPECT_TRUE(r.until([] { return Player::isAt(Stage::Battle); }));
}

TEST(Samples, KeepTheBagInStep) {
  Robot r;
  u32 key = 0;
  r.logIn().tell([&](Reply& reply) { key = reply.give(101).dbId; });
  ASSERT_TRUE(bag::findItem(key));
  r.tell([&](Reply& reply) { reply.take(key); });
  EXPECT_FALSE(bag::findItem(key));
}

TEST(Samples, AnswerTheWeb) {
  Robot r;
  r.logIn();
  std::string answer;
  threads::start([&] { answer = web::perform({.url = settings::text("web.forumHost") + "/greeting?word=hi"}).body; });
  EXPECT_TRUE(r.until([] { return threads::alive() == 0; }));
  EXPECT_EQ(answer, "hi" + r.lord().name);
}

}  // namespace
