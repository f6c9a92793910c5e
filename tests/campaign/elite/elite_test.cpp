#include "campaign/elite/elite_pages.h"
#include "campaign/map/stage_icon.h"
#include "host/server/sample.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

using namespace campaign;

namespace {

constexpr int kFireStone = 32;

std::string key(int number) { return "dialog.supercampaign.text" + std::to_string(number); }

void tellFirstMap(Robot&, const std::string&) { GlobelValue::s_eliteInstanceInfo.eliteType = 1; }

Robot& openCards(Robot& r) {
  tellFirstMap(r.logIn(), "");
  return r.open("CCCardDialog").answered();
}

}  // namespace

TOUR_WINDOWS("src/campaign/elite", .prepare = tellFirstMap);

TEST(Elite, SweepsAClearedMapAndAttacksTheNext) {
  Robot r;
  r.logIn().open("CCSuperCampaignDialog").answered().tap(key(2)).tap(key(20)).tap("comfirm").answered();
  EXPECT_TRUE(r.toasted(strf("银币*%d", 3 * 50 * r.lord().cityLevel())));
  EXPECT_TRUE(r.answered().run(4.5).sees(gameText(key(87), 0)));
  EXPECT_FALSE(r.sees(key(2)));
  EXPECT_TRUE(r.sees("*16"));

  EXPECT_TRUE(r.tap("d359_1.png").answered().sees(gameText(key(87), 3)));
  EXPECT_FALSE(r.sees("d359_1.png"));
  r.tap(key(1)).tap("comfirm").settle().answered().run(2.1).snapshot("elite_map");
  const auto stages = r.all<StageIcon>();
  ASSERT_EQ(stages.size(), 3);
  r.tap(stages[1]);
  EXPECT_FALSE(catalogue::isOpen("CCArmyDialog"));
  r.answer<Packet_S2C_EliteInstanceAttack>(u32{2}, u32{0}, u32{1}).run(1.1).tap(stages[1]);
  EXPECT_TRUE(catalogue::isOpen("CCArmyDialog"));
}

TEST(Elite, AMapIsSweptOnceItsLastArmyHasFallen) {
  Robot r;
  r.logIn();
  const i64 merit = player::merit();
  for (int army = 0; army < 3; ++army) {
    Packet_C2S_EliteInstanceAttack::of(2, false).send();
    r.answered();
  }
  EXPECT_GT(player::merit(), merit);
  EXPECT_EQ(GlobelValue::shipMaterialMap[kFireStone], 3u) << "the rules promise them for each victory";
  r.open("CCSuperCampaignDialog", {.p = jsonOf({{"value", 2}})}).answered();
  EXPECT_TRUE(r.sees(gameText(key(87), 2)));
  r.tap(key(2)).tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("火焰石*4") && r.sees("*7"));
}

TEST(Elite, TheHubCountsTheAttacksLeftOnAllMaps) {
  Robot r;
  r.logIn();
  Packet_C2S_EliteInstanceAutoAttack::of(1, 3).send();
  EXPECT_TRUE(r.answered().open("CCDailyMissionIcon").answered().sees("3/6"));
}

TEST(EliteCards, BringWhatTheyOffer) {
  Robot r;
  r.logIn().open("CCSuperCampaignDialog").answered();
  const i64 silver = player::silver();
  EXPECT_TRUE(r.tap("c274_1.png").tap("comfirm").sees("黑曜石*4"));
  r.tap("comfirm").answered().run(1.1);
  EXPECT_EQ(player::silver() - silver, 50 * r.lord().cityLevel());
  EXPECT_TRUE(r.sees("*8"));
}

TEST(EliteCards, AreBoughtForThePageThatIsShown) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.gold = 50'000; }).open("CCSuperCampaignDialog").answered();
  r.withhold<Packet_C2S_EliteInstanceInfo>().tap("d359_1.png").run(31, 0.5);  // its answer is lost
  r.tap("c283_1.png").tap("comfirm").tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_EliteCardBuy>().layerId, 2u);
}

TEST(EliteCards, TakeAsMuchGoldAsTheySay) {
  for (const char* window : {"CCCardDialog", "CCMaxDailog"}) {
    for (auto [percent, gold, bought] : {std::tuple{100, 9, 0}, {100, 10, 1}, {50, 4, 0}, {50, 5, 1}}) {
      Robot r;
      tellFirstMap(r.logIn(), "");
      GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
      GlobelValue::s_activityIdAndDiscount[37] = {true, percent};
      r.withhold<Packet_C2S_EliteCardBuy>().open(window).answered();
      if (r.sees(key(14))) r.tap(key(14));
      r.tap("comfirm");
      GlobelValue::charInfo.gold = gold;
      r.tap("comfirm");
      EXPECT_EQ(r.timesSent<Packet_C2S_EliteCardBuy>(), bought) << window << " " << percent << " " << gold;
    }
  }
}

TEST(EliteCards, AreCountedByPage) {
  EliteStatics::s_mapId = 2;
  for (auto [text, left] :
       {std::pair("", "0"), {"1,5", "0"}, {";;1,5;2,7;2,9", "7"}, {"2;2,9", "0"}, {",;2,,3", "3"}}) {
    EXPECT_EQ(EliteStatics::getLeftNumStr(text), left) << text;
  }
}

TEST(EliteCards, OneIsTurnedAndThenTheTableIsCleared) {
  Robot r;
  openCards(r).tapTag(4).answered();
  EXPECT_TRUE(r.toasted("[黑曜石]*2"));
  EXPECT_TRUE(r.sees(gameText(key(17), 4)));
  EXPECT_TRUE(r.run(4.2).snapshot("turned").sees("[黑曜石]*3"));
  EXPECT_FALSE(r.run(1).sees("[黑曜石]*3"));
}

TEST(EliteCards, ARunUsesAsManyAsAskedForOrAsThereAre) {
  Robot r;
  openCards(r).tap(key(26)).tap("d388.png").tap("comfirm").tap("comfirm").run(8);
  EXPECT_EQ(r.timesSent<Packet_C2S_EliteCardUse>(), 2);
  r.tap("c52_1.png").open("CCCardDialog", {.p = jsonOf({{"autoUse", true}, {"count", 9}})}).run(8);
  EXPECT_EQ(r.timesSent<Packet_C2S_EliteCardUse>(), 5);
}

TEST(Elite, TheFirstWayToTheSixthMapLeadsThere) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 210; }).open("CCSuperCampaignDialog", {.p = jsonOf({{"value", 6}})});
  EXPECT_EQ(r.sent<Packet_C2S_EliteInstanceInfo>().layerId, 6);
}
