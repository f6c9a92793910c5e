#include "protocol/new_world.h"
#include "protocol/requests/city.h"
#include "protocol/requests/generals.h"
#include "traveller.h"
#include "world/new_world/legion_map.h"

namespace {

using Journey = Traveller;

TEST_F(Journey, FromTheCityToAFightWithAForeigner) {
  r.logIn([](practice::Lord& lord) { lord.wait(Slot::Fight, 300); }).enterCity().tap(kWorldButton);
  arrive();
  EXPECT_TRUE(audio::currentMusic().ends_with("Sound/fuben.mp3"));
  tap("长安");
  tap("world.enter");
  arrive();
  tap(kNextPage).run(0.3);
  EXPECT_EQ(r.sent<Packet_C2S_AreaPartLoad>().page, 2u);

  const i64 gold = player::gold();
  r.tap(place(5)).answered();
  EXPECT_TRUE(r.sees("area.enemy"));
  tap("area.attack");
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattle_PVP>(), 0);
  r.tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_RequestBattle_PVP>().targetName, "鬼才奉孝");
  watchBattle();
  EXPECT_TRUE(runningSceneIs(kAreaScene));
  EXPECT_FALSE(r.sees("area.title"));
  EXPECT_LT(player::gold(), gold);
}

TEST_F(Journey, MovesHouseAndIsSeenWhereHeHasGone) {
  r.enterCity();
  EXPECT_TRUE(visitArea(kHome).sees(player::name()));
  visitArea(kAbroad);
  tap(kNextPage);
  r.tap(kWorldButton);
  arrive();
  tap("长安");
  tap("world.moveIn");
  EXPECT_TRUE(arrive().sees(player::name()));
  EXPECT_FALSE(visitArea(kHome).sees(player::name()));
}

TEST_F(Journey, TakesAFieldAtHomeAndPlundersOneAbroad) {
  r.enterCity().tap(kResourceButton);
  arrive();
  r.tap(place(3)).answered().tap("resource.occupy");
  watchBattle();
  EXPECT_TRUE(r.toasted("area.battle.win"));
  EXPECT_EQ(place(3)->child<Label>(123)->text(), player::name());

  r.run(1).tap(place(3)).answered().tap("resource.double");
  tap("comfirm");
  EXPECT_TRUE(r.toasted("resource.open.double"));
  tap("resource.patrol").snapshot("own_field");
  EXPECT_FALSE(canTap("resource.patrol") || canTap("resource.double") || canTap("resource.occupy"));
  const u32 gold = std::exchange(GlobelValue::charInfo.gold, 2);
  tap("c233_1.png");
  EXPECT_TRUE(tap("comfirm").sees("resource.notice.text2"));
  EXPECT_EQ(r.timesSent<Packet_C2S_PLunderResTimeAdd>(), 0);
  GlobelValue::charInfo.gold = gold;
  r.tap("comfirm").tap("c233_1.png");
  EXPECT_FALSE(tap("comfirm").answered().sees("c233_1.png"));
  EXPECT_EQ(GlobelValue::resOwnerInfo.extensions, 1u);

  visitArea(kAbroad);
  r.tap("c220_1.png");
  arrive();
  const i64 food = player::food();
  r.tap(place(6)).answered();
  EXPECT_FALSE(canTap("resource.occupy"));
  tap("resource.plunder").run(0.3);
  EXPECT_TRUE(r.toasted("12000"));
  EXPECT_EQ(player::food(), food + 12000);
  r.run(0.5).tap(place(6)).answered();
  EXPECT_TRUE(r.sees("9/10"));
  EXPECT_TRUE(tap("resource.plunder").toasted("resource.cool.plunderTime"));
}

TEST_F(Journey, DrawsSalaryAndTributeAndSetsAVassalFree) {
  r.enterCity().tapBuilding(player::kMainBuilding);
  r.tell([](practice::Reply& reply) { reply.lord.character.silver = 0; });
  tap("官职");
  EXPECT_TRUE(tap("lqfl").toasted("60000"));
  EXPECT_FALSE(canTap("lqfl"));

  tap("属臣");
  EXPECT_TRUE(tap("underlings.text17").toasted("36000"));
  EXPECT_EQ(player::silver(), 96000);
  EXPECT_FALSE(canTap("underlings.text17"));
  r.tapTag(4096 + 556);
  EXPECT_TRUE(tap("comfirm").toasted("dialog.official.text4"));
  EXPECT_TRUE(r.sees("锦马超") && r.sees("underlings.text11"));
  EXPECT_FALSE(r.sees("卧龙岗主") || r.waiting());
}

TEST_F(Journey, LooksAtTheGeneralThatHisPostBrings) {
  r.enterCity().tapBuilding(player::kMainBuilding);
  tap("官职");
  EXPECT_TRUE(r.sees("6%") && r.sees("7%")) << "the next post promises more than his own";
  tap("ckxq").run(0.3).snapshot("post_general");
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralEpiphanyInfo>(), 1);
  EXPECT_FALSE(r.waiting());
}

TEST_F(Journey, TheWorldButtonLeadsToTheNewWorldWhileThatIsOpen) {
  r.enterCity().answer<Packet_S2C_NewWorld_Status>(u32{3});
  tap(kWorldButton);
  arrive().snapshot("new_world");
  auto* map = r.find<world::NewWorldMapBackLayer>();
  ASSERT_TRUE(map);
  EXPECT_EQ(map->mapPosition(), Vec(400 - 1450, 240 - (1720 - 850 + 13)));
  r.tapAt({440, 280});
  EXPECT_TRUE(r.sees("newWorld.city.spy") && r.sees("d1359_2.png"));
  r.tap(kClose).tapAt({700, 390});
  EXPECT_LT((map->mapPosition() - Vec(400 - 1500, 240 - 900)).length(), 1);

  for (int i = 0; i < 5; ++i) r.drag({500, 150}, {150, 400});
  EXPECT_EQ(map->mapPosition(), Vec(-2200, 0));
  Packet_C2S_NewWorld_Get_Cities_List().send();
  EXPECT_EQ((r.answered().run(0.1), map->mapPosition()), Vec(-2200, 0)) << "news leave him where he is";

  EXPECT_TRUE(tap(kGuildButton).snapshot("legions").sees("d1030_1.png"));
  EXPECT_FALSE(r.tap("d725.png").sees("d1030_1.png"));
  EXPECT_FALSE(r.tap("newWorld.legion.info").sees("newWorld.legion.list.join"));
}

}  // namespace
