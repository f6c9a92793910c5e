#include "campaign/map/campaign_scene.h"
#include "campaign/map/stage_icon.h"
#include "campaign/map/stage_map.h"
#include "host/server/sample.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "support/tables.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"
#include "ui/widgets/paged_layer.h"

using namespace campaign;
using Map = CampaignSceneKind;

namespace {

Robot& openMap(Robot& r, int id, int kind = Map::kNormal, int stage = kNoStage) {
  const Open how{.p = jsonOf({{"campaignId", id}, {"type", kind}, {"value", stage}})};
  return r.open(kCampaignScene, how).settle().answered().run(1.1);
}

StageIcon* icon(Robot& r, int stage) {
  for (StageIcon* each : r.all<StageIcon>()) {
    if (each->tag() == stage) return each;
  }
  return nullptr;
}

// A digit a stage; "-" for a hidden one.
std::string shownStates(Robot& r) {
  std::string states;
  for (StageIcon* each : r.all<StageIcon>()) states += each->visible() ? each->stage.text("passStatus") : "-";
  return states;
}

std::pair<int, int> arrivedAt(Robot& r) {
  const auto* map = r.settle().answered().run(1.1).find<CCGameCampainLayer>();
  return {map->campaignId, map->kind};
}

}  // namespace

TOUR_WINDOWS("src/campaign/map");

TEST(CampaignMap, ItsStagesStandWhereTheTableSays) {
  Robot r;
  const XmlRecord stage = tables::put(XML_NAME::AncientTrader, R"(<T ident="9" type="1" x="300" y="200"/>)");
  for (auto [campaign, kind, at] : {std::tuple{12, 1, Vec{347, 473.33f}}, {5, 100, Vec{457, 273.33f}}})
    EXPECT_LT((make<StageIcon>(stage, XmlRecord(), campaign, kind)->position() - at).length(), 0.1f) << kind;
}

TEST(CampaignMap, FromTheCityToAStageWhoseDefeatOpensTheNext) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.character.orders = 0;
    lord.character.currentInstanceId = 1;
    lord.passed[1] = {71};
  });
  r.enterCity().tap("f96.png").settle().answered();
  ASSERT_TRUE(r.untilSees("黄巾之乱  20%"));
  EXPECT_EQ(shownStates(r.run(2.1).snapshot("campaign")), "234--");

  r.tap(icon(r, 75)).answered().tap("lk.gj").tap("comfirm");
  ASSERT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 5));
  ASSERT_TRUE(r.untilSees("battle.menuitem.replay", 120));
  r.run(2).tap("battle.menuitem.exit").settle().run(1.1);
  ASSERT_TRUE(runningSceneIs(kCampaignScene));
  EXPECT_EQ(shownStates(r), "2234-");
}

TEST(CampaignMap, TellsTheRewardOnlyForTheLastStageOfItsOwnCampaign) {
  Robot r;
  openMap(r.logIn(), 36);
  for (auto [campaign, stage, told] :
       {std::tuple(36u, 2002u, false), {4u, 2004u, false}, {36u, 77u, false}, {36u, 2004u, true}}) {
    EXPECT_EQ(r.answer<Packet_S2C_AddPassNpcId>(campaign, stage).run(2.5).sees("lk.campass.text1"), told) << stage;
  }
  EXPECT_FALSE(r.snapshot("completed").run(4).sees("lk.campass.text1"));
}

TEST(CampaignMap, LeadsBackToTheHardFormAndOverAFork) {
  Robot r;
  foldIcons(openMap(r.logIn(), 2)).tap("c394_1.png").run(0.1);
  EXPECT_TRUE(r.sees("轻骑兵"));
  EXPECT_FALSE(r.tap("c52_1.png").sees("dialog.campass.text10"));
  EXPECT_EQ(arrivedAt(r.tap("d360.png")), std::pair(1, 1));
  EXPECT_EQ(arrivedAt(r.tap("dialog.campass.text10")), std::pair(10001, 4));
  EXPECT_EQ(arrivedAt(r.tap("dialog.campass.text9")), std::pair(1, 1));
  EXPECT_EQ(arrivedAt(r.tap("d361.png")), std::pair(2, 1));
  EXPECT_EQ(arrivedAt(r.tap("d361.png").tap("陈仓道")), std::pair(36, 1));
  EXPECT_FALSE(r.sees("d361.png"));
}

TEST(CampaignMap, OffersTheHardFormAsSoonAsTheCampaignIsPassed) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.character.openInstanceIds = {1};
    lord.passed[1] = {71};
  });
  EXPECT_FALSE(openMap(r, 1).sees("dialog.campass.text10"));
  Packet_S2C_NewInstance next;
  next.instanceIds = {2};
  EXPECT_TRUE(r.answer(next).run(1.1).sees("dialog.campass.text10"));
}

TEST(CampaignMap, AnEntranceShowsOnceItsPremiseIsBeatenAndLeadsToASideCampaign) {
  Robot r;
  openMap(r.logIn([](Lord& lord) { lord.passed[36] = {}; }), 36);
  EXPECT_EQ(shownStates(r), "-34--");
  r.answer<Packet_S2C_AddPassNpcId>(36u, 2001u).run(2.1).snapshot("entrance");
  EXPECT_EQ(shownStates(r), "3234-");
  EXPECT_FALSE(r.sees("d361.png"));
  EXPECT_EQ(arrivedAt(r.tap(icon(r, 2000))), std::pair(37, 1));
  EXPECT_EQ(arrivedAt(r.snapshot("side").tap("d360.png")), std::pair(36, 1));
}

TEST(CampaignMap, AtSeaShipsShowTheProgressAndAllWaysStayAtSea) {
  Robot r;
  openMap(r.logIn(), 54, Map::kSea).run(1.1).snapshot("sea");
  EXPECT_EQ(shownStates(r), "234-");
  EXPECT_TRUE(r.sees("FBbd10_1.png") && r.sees("FBbd15_1.png") && r.sees("FBbd09_1.png"));
  r.answer<Packet_S2C_AddPassNpcId>(54u, 542u).run(1.1);
  EXPECT_TRUE(r.sees("FBbd13_1.png"));  // no longer the look of one that waits

  r.withhold<Packet_C2S_RequestBattle_PVE>().tap(icon(r, 543)).answered().tap("lk.gj");
  EXPECT_EQ(r.sent<Packet_C2S_RequestBattle_PVE>().battleKind, kSeaBattle);
  r.run(6.5, 0.1);  // the attack is refused without a word
  EXPECT_EQ(arrivedAt(r.tap("c52_1.png").tap("d361.png")), std::pair(55, 3));
  EXPECT_FALSE(r.open("CampaginDialog").run(0.6).sees("黄巾之乱"));
  EXPECT_EQ(arrivedAt(r.tap("江夏水战")), std::pair(54, 3));
}

TEST(CampaignMap, OpensTheStageAskedForIfItHasOne) {
  Robot r;
  openMap(r.logIn(), 2, Map::kNormal, 999);
  EXPECT_FALSE(catalogue::isOpen("CCArmyDialog"));
  EXPECT_TRUE(openMap(r, 2, Map::kNormal, 203).sees("张梁"));
}

TEST(CampaignMap, FollowsOnlyASoundInvitation) {
  Robot r;
  r.logIn();
  for (auto [link, followed] : {std::pair("18,2", false),
                                {"18,x,1,7001,206,1,1,1", false},
                                {"18,2,1,7001,9,1,1,1", false},
                                {"18,2,1,7001,206,1,1,1", true}}) {
    GlobelValue::m_chatAutoJoinTeam = true;
    GlobelValue::m_chatAutoJoinTeamStr = TextTools::mySplit(link, ',');
    openMap(r, 2).answered();
    EXPECT_EQ(catalogue::isOpen("CCArmyGroupFightDialog"), followed) << link;
    EXPECT_FALSE(GlobelValue::m_chatAutoJoinTeam) << link;
  }
}

TEST(CampaignMap, AnActivityStaysMarkedWhenTheMapBeforeItGoes) {
  Robot r;
  openMap(r.logIn(), 1);
  goToCampaign(2, Map::kActivity);
  EXPECT_EQ(arrivedAt(r), std::pair(2, 2));
  EXPECT_TRUE(CCGameCampainSence::isInActivity);
  r.enterCity();
  EXPECT_FALSE(CCGameCampainSence::isInActivity);
}

TEST(CampaignMap, FromEverywhereElseTheCampaignButtonLeadsBackToTheLastOneOnLand) {
  for (auto [id, kind] : {std::pair<int, int>{2, Map::kSuper}, {54, Map::kSea}, {12, Map::kActivity}}) {
    Robot r;
    r.logIn([](Lord& lord) { lord.character.currentInstanceId = 36; });
    openMap(r, id, kind);
    r.enterCity().answered().run(1).tap("f96.png");
    EXPECT_EQ(arrivedAt(r), std::pair(36, 1)) << kind;
  }
}

TEST(CampaignMap, ALoginLeadsToTheLastOneOnLandToo) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.currentInstanceId = 2; });
  EXPECT_EQ(openMap(r, 54, Map::kSea).lord().character.currentInstanceId, 2u);
}

TEST(CampaignList, OpensOnThePageOfTheCurrentCampaignAndListsOneFamily) {
  Robot r;
  r.logIn();
  tables::put(XML_NAME::CampaignCfg,
              R"(<Campaigns><Campaign ident="501" type="2"/><Campaign ident="502" bindObjectId="1"/>
      <Campaign ident="503"/><Campaign ident="4" name="虎牢关" type="0"/></Campaigns>)");
  auto& open = GlobelValue::charInfo.openInstanceIds = {501, 502, 10001, 999};
  open.insert(open.end(), 14, 503);
  open.insert(open.end(), {1, 4});
  open.insert(open.end(), 14, 503);
  GlobelValue::charInfo.currentInstanceId = 4;
  const auto* pages = r.open("CampaginDialog").run(0.6).snapshot("list").find<CCScrollLayer>();
  EXPECT_EQ(std::pair(pages->currentPage(), pages->pageCount()), std::pair(2, 2));
  EXPECT_FALSE(r.tap("d358_1.png").run(0.5).sees("虎牢关"));
  EXPECT_EQ(arrivedAt(r.tap("d359_1.png").run(0.5).tap("虎牢关")), std::pair(4, 1));
}
