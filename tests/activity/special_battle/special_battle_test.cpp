#include "engine/label.h"
#include "host/server/sample.h"
#include "protocol/activity_centre.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/special_battle");

using Fight = Packet_C2S_activity_rotary_draw_info;

TEST(SpecialBattle, OrdersAChestAChoiceAndASeriesThatIsHandedOver) {
  Robot r;
  r.logIn().open("CCSpecialBattleActivityDialog").answered();
  const i64 gold = player::gold();
  r.tap("dialog.specialBattle.text4").tap("d388.png").tap("generalsoul.inject3").answered();
  EXPECT_EQ(gold - player::gold(), 20);
  EXPECT_TRUE(r.tapAt({530, 265}).answered().sees("X8"));
  r.tapTag(1003).tapAt({380, 350}).tap("dialog.specialBattle.text8").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ActivityRotaryDrawThirdCfg>().slotChoices[3], 1u);

  r.tapAt({240, 220}).tap("generalsoul.inject3").run(1.5).snapshot("special_battle");
  EXPECT_TRUE(r.toasted("精铁*5") && r.sees("获得银币*500和精铁*5") && r.sees("X7"));
  r.run(1).tap("c52_1.png").run(0.1);
  EXPECT_EQ(r.timesSent<Fight>(), 2);
  EXPECT_TRUE(GlobelValue::s_isAutoOpenSevenBox);
  EXPECT_EQ(GlobelValue::s_autoOpenBoxTimes, 6);
}

TEST(SpecialBattle, LongLinesOfTheLogDoNotCoverEachOther) {
  Robot r;
  r.logIn().open("CCSpecialBattleActivityDialog").answered();
  tables::putText("dialog.specialBattle.text14",
                  "{0}长篇累牍长篇累牍长篇累牍长篇累牍长篇累牍长篇累牍长篇累牍长篇累牍长篇累牍长篇累牍");
  r.tapAt({240, 220}).tap("generalsoul.inject3").run(3.5, 0.1);
  float lowest = 1e9;
  int lines = 0;
  for (const Node* node : r.nodes()) {
    const auto* text = dynamic_cast<const TextNode*>(node);
    if (!text || text->text().find("长篇") == std::string::npos) continue;
    const float middle = r.placeOf(text).y, half = text->height() / 2;
    EXPECT_LE(middle + half, lowest + 0.5f);
    lowest = middle - half;
    ++lines;
  }
  EXPECT_GT(lines, 1);
}

TEST(SpecialBattle, AChestShowsOnceItsBattlesAreFought) {
  Robot r;
  r.logIn().open("CCSpecialBattleActivityDialog").answered().withhold<Packet_C2S_ActivityRotaryDrawLoad>();
  auto state = GlobelValue::g_activityRotaryDrawThirdLoad;
  state.ordersLeft = 1;
  r.answer(state).run(0.1).forgetSent().tapAt({240, 220}).tap("generalsoul.inject3").run(1.5);
  ASSERT_EQ(r.timesSent<Fight>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivityRotaryDrawLoad>(), 1) << "the server alone knows his points";
}

TEST(SpecialBattle, BattlesBringTheNextChestNearer) {
  Robot r;
  ASSERT_TRUE(r.logIn().open("CCSpecialBattleActivityDialog").answered().run(0.1).sees("再讨伐10次"));
  r.tapAt({240, 220}).tap("generalsoul.inject3").run(7, 0.1).answered();
  EXPECT_TRUE(r.run(0.1).sees("再讨伐5次"));
}

TEST(SpecialBattle, AChestsOrdersAreToldOnceTheyHaveCome) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ActivityRotaryOpenChest>().open("CCSpecialBattleActivityDialog").answered();
  EXPECT_FALSE(r.tapAt({530, 265}).run(0.5).toasted("讨伐令*2"));
  EXPECT_TRUE(answersCome<Packet_C2S_ActivityRotaryOpenChest>(r).toasted("讨伐令*2"));
}

TEST(SpecialBattle, NothingIsSaidToLackBeforeItIsKnown) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ActivityRotaryDrawLoad>().open("CCSpecialBattleActivityDialog");
  r.run(0.5, 0.1).tapAt({240, 220});
  EXPECT_FALSE(r.toasted("dialog.specialBattle.text10"));
}

TEST(SpecialBattle, ALostAnswerEndsTheSeriesAndAHugeCountBuysWhatTheGoldAllows) {
  Robot r;
  r.logIn().withhold<Fight>().open("CCSpecialBattleActivityDialog").answered();
  r.tapAt({240, 220}).tap("generalsoul.inject3").run(33, 0.5);
  EXPECT_EQ(r.timesSent<Fight>(), 1);
  EXPECT_FALSE(r.sees("dialog.specialBattle.text15"));

  const i64 gold = player::gold();
  r.tap("dialog.specialBattle.text4").tapAt({300, 300}).type("\b4294967297\n").tap("generalsoul.inject3");
  EXPECT_EQ(r.sent<Packet_C2S_ActivityRotaryDrawTimes>().count, gold / 20);
}
