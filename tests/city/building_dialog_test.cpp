#include "city/building_dialog.h"

#include "net/my_thread.h"
#include "protocol/area.h"
#include "protocol/city_defense.h"
#include "protocol/keep_alive.h"
#include "protocol/levy.h"
#include "protocol/requests/city.h"
#include "protocol/requests/world.h"
#include "state/data_utils.h"
#include "state/player.h"
#include "tests/city/town.h"
#include "ui/kit/notices.h"

using namespace city;
using namespace Protocol;
using Ids = std::vector<u32>;

namespace {

Packet_S2C_DeleteCDTime queueRefused() {
  Packet_S2C_DeleteCDTime answer;
  answer.result = 1;
  return answer;
}

struct Building : Town {
  Robot& open(int id, int level) {
    if (auto* old = r.find<CCMainCtiyDialog>()) old->removeFromParent();
    setBuildingLevel(id, level);
    return r.show(make<CCMainCtiyDialog>(id)).forgetSent();
  }
  Robot& raised(int id, int level) {
    return r.answer<Packet_S2C_CityLvlUp>(u8{}, u16(level), u16{}, u32(id), u8{}).frame();
  }
  MenuItem* item(int tag) { return r.find<CCMainCtiyDialog>()->child<MyMenuNotPass>()->child<MenuItem>(tag); }
};

TEST_F(Building, EachFunctionOpensItsWindowInThePopUpsPlace) {
  const std::tuple<int, int, const char*> cases[] = {
      {0, 3, "UnderlingsDialog z50 tab70"},          {4, 1, "CSmeltingDialog z50 tab61"},
      {6, 3, "CCRecruitDialog z50 tab16"},           {15, 1, "CCPatrolDialog z50 tab0"},
      {19, 4, "CCNewGeneralSoulDialog z50"},         {21, 2, "AutoSeaTradeLayer z255"},
      {32, 1, "GeneralAppointStageDialog z50 tab83"}};
  for (auto [id, tag, opens] : cases) {
    open(id, 5).tap(item(tag));
    EXPECT_EQ(windows.opened(), opens);
    EXPECT_FALSE(r.find<CCMainCtiyDialog>());
  }
}

TEST_F(Building, LockedFunctionsLeaveNoGap) {
  tables::put(XML_NAME::MainCityDialogConfig, R"(<C><Dialog id="6"><Item id="1" label="甲" lvlLimit="31"/>
      <Item id="2" label="乙" passcam="2"/><Item id="4" label="丙" default="15"/></Dialog></C>)");
  open(6, 5);
  EXPECT_FALSE(r.sees("甲") || r.sees("乙"));
  r.tapAt({203, 167});
  EXPECT_EQ(windows.opened(), "CCFormationDialog z50 tab15");
}

TEST_F(Building, UnknownIdsShowAFrameThatCloses) {
  for (int id : {-1, 39, 400}) {
    r.show(make<CCMainCtiyDialog>(id)).run(1.1);
    ASSERT_EQ(r.buttons().size(), 1u);
    r.tap(r.buttons()[0]);
  }
}

TEST_F(Building, ShowsTheCostsOfTheNextLevelAndFollowsIt) {
  open(7, 9).snapshot("barracks");
  for (const char* text : {"<9级>", "959", "6748", "00:06:50", "13500"})
    EXPECT_TRUE(r.sees(text)) << text << r.describe();
  r.tap("lvlup");
  EXPECT_EQ(r.sent<Packet_C2S_CityLvlUp>().buildingId, 7u);
  raised(7, 10);
  for (const char* text : {"<10级>", "1140", "16500"}) EXPECT_TRUE(r.sees(text)) << text;

  open(32, 1);
  EXPECT_FALSE(r.sees("lvlup") || r.sees("<1级>"));
  open(0, 9);
  EXPECT_FALSE(r.sees("lvlup5"));
  r.tap("lvlup");
  raised(0, 10);
  EXPECT_TRUE(r.sees("lvlup5"));
}

TEST(TradeLimit, BendsAt100And200AndEndsAt250) {
  for (auto [level, food] : {std::pair{100, 400000}, {101, 420000}, {201, 2600000}, {250, 12400000}, {251, 12400000}}) {
    EXPECT_EQ(CCMainCtiyDialog::getTradeFoodNum(level), food);
  }
}

TEST_F(Building, RefusalsSendNothing) {
  auto refuses = [&](int id, int level, const char* key) {
    open(id, level).tap("lvlup");
    EXPECT_TRUE(r.toasted(key)) << key;
    EXPECT_EQ(r.sentIds(), Ids{}) << key;
  };
  tables::put(XML_NAME::LevelLimit, R"(<L><Limit level="200" campaignId="2" objectId="1"/></L>)");
  refuses(7, 30, "maincity.dialog.error1");
  refuses(0, 100, "maincity.dialog.error8");
  refuses(0, 154, "maincity.dialog.error13");
  refuses(0, 194, "maincity.dialog.error21");
  refuses(0, 195, "需要先击败");
  refuses(0, 200, "maincity.dialog.error3");
  GlobelValue::charInfo.worldAreaId = 1;
  refuses(0, 81, "maincity.dialog.error2");
  GlobelValue::charInfo.silver = 958;
  refuses(7, 9, "maincity.dialog.error5");
  GlobelValue::s_mainCityLock.state = 1;
  refuses(0, 5, "maincity.lock.error.text01");
}

TEST(MainBuilding, TheVeteranCanStillRaiseIt) {
  Robot r;
  r.logIn().show(make<CCMainCtiyDialog>(player::kMainBuilding)).run(1.1).tap("lvlup").answered();
  EXPECT_EQ(player::cityLevel(), 251);
}

TEST_F(Building, FiveLevelsStopAfterFiveOrAtTheFirstRefusal) {
  open(7, 1).tap("lvlup5").run(3);
  EXPECT_EQ(r.timesSent<Packet_C2S_CityLvlUp>(), 5);
  for (int level = 2; level <= 6; ++level) raised(7, level);
  EXPECT_TRUE(r.sees("<6级>"));

  open(7, 29).tap("lvlup5").run(0.35);
  raised(7, 30).run(2);
  EXPECT_EQ(r.timesSent<Packet_C2S_CityLvlUp>(), 1);
  EXPECT_EQ(r.toasts().size(), 1u);
}

TEST_F(Building, TheSilverToldForFiveLevelsIsEnoughForFive) {
  open(7, 1);
  u64& silver = GlobelValue::charInfo.silver;
  silver = upgradeCosts(7).five;
  r.tap("lvlup5");
  int level = 1;
  for (int tick = 0; tick < 40; ++tick) {
    if (r.run(0.05).timesSent<Packet_C2S_CityLvlUp>() < level) continue;
    silver -= upgradeCosts(7).one;
    raised(7, ++level);
  }
  EXPECT_EQ(level, 6);
  EXPECT_EQ(r.toasts().size(), 0u);
}

TEST_F(Building, NothingIsOrderedAgainWhileTheServerStalls) {
  GlobelValue::charInfo.harvestLeft = 2;
  GlobelValue::charInfo.worldAreaId = 1;
  passStage(1);
  const std::tuple<int, std::function<void()>, Ids> cases[] = {
      {7, [&] { r.tap("lvlup"); }, {127}},
      {7, [&] { r.tap("lvlup5").run(0.7).tap("lvlup5").tap("lvlup").run(3); }, Ids(5, 127)},
      {7, [&] { r.tap(item(2)); }, {314}},
      {17, [&] { r.tap(item(1)); }, {353}},
      {0, [&] { r.tapTag(CCMainCtiyDialog::kLockTag); }, {95}},
      {0, [&] { r.tap("lvlup"); }, {107}}};
  for (const auto& [id, order, sent] : cases) {
    for (const Ids& expected : {sent, Ids{}}) {
      open(id, id == 0 ? 20 : 3);
      order();
      if (r.asked()) r.tapTag(FramedBox::kOkTag);
      EXPECT_EQ(r.sentIds(), expected) << sent[0];
      r.run(20, 0.25);
    }
    r.answer(Packet_S2C_KeepActive());
  }
}

TEST_F(Building, ARefusalOrANewLoginFreesTheRaiseButton) {
  open(7, 1).tap("lvlup").answer<Packet_S2C_CityLvlUp>(u8{}, u16{}, u16{}, u32{7}, u8{1}).run(0.1).tap("lvlup");
  EXPECT_EQ(r.timesSent(127), 2);
  r.run(5);
  MyThread::prepareReceiving();
  r.answer<Packet_S2C_CharInfo>(GlobelValue::charInfo).run(0.1).tap("lvlup");
  EXPECT_EQ(r.timesSent(127), 3);
}

TEST_F(Building, ABusyQueueIsPaidForFirst) {
  GlobelValue::buildTime.queues[0].start(3600);
  open(7, 1).tap("lvlup");
  ASSERT_TRUE(r.asked());
  r.tap("c206_1.png").tap("comfirm");
  EXPECT_EQ(r.sentIds(), Ids{339});

  r.tap("lvlup");
  EXPECT_EQ(r.sentIds(), Ids{339}) << "while the payment is not answered";
  r.answer(queueRefused()).run(0.1).forgetSent().tap("lvlup");
  EXPECT_EQ(r.sentIds(), (Ids{339, 127}));
  EXPECT_TRUE(r.toasted("sysset.notice.text10"));

  raised(7, 2).answer(queueRefused());
  GlobelValue::charInfo.gold = 5;  // of 6 for an hour, at ten minutes a piece
  open(7, 1).tap("lvlup");
  EXPECT_EQ(r.sentIds(), Ids{});
  EXPECT_EQ(r.toasts(), std::vector<std::string>{"黄金不足"});
}

TEST_F(Building, ASecondQuickTapPaysForNoQueue) {
  setDontAskAgain(0);
  open(7, 1).run(0.6);
  const auto labels = r.all<Label>();
  const Vec at = r.placeOf(*std::ranges::find(labels, Text("lvlup").str(), &Label::text));
  r.press(at).lift();
  GlobelValue::buildTime.queues[0].start(3600);  // the only one
  raised(7, 2).run(0.1).press(at).lift();
  EXPECT_EQ(r.sentIds(), Ids{127});
  r.run(0.6).press(at).lift();
  EXPECT_EQ(r.sentIds(), (Ids{127, 339, 127}));
}

TEST_F(Building, AQueueThatTakesMoreWorkIsNotPaidFor) {
  GlobelValue::buildTime.queues[0].start(0x80000000 | 600);
  open(7, 1).tap("lvlup");
  EXPECT_EQ(r.sentIds(), Ids{127});
}

TEST_F(Building, AQueueIsPaidForAtThePriceToldAndOnlyWhileItIsNeeded) {
  auto& time = GlobelValue::buildTime;
  GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
  GlobelValue::s_activityIdAndDiscount[1] = {true, 50};
  GlobelValue::charInfo.gold = 3;  // of 6 without the discount
  time.queues[0].start(3600);
  open(7, 1).tap("lvlup").run(0.6).tap("comfirm");
  EXPECT_EQ(r.sentIds(), Ids{339});

  r.answer(queueRefused());
  time.queueCount = 2;
  time.queues[1].start(2);
  open(7, 1).tap("lvlup").run(3).tap("comfirm");
  EXPECT_EQ(r.sentIds(), Ids{}) << "the second queue has become free";
}

TEST_F(Building, ARunThatPaysForItsQueueKnowsEachPrice) {
  setDontAskAgain(0);
  auto& queue = GlobelValue::buildTime.queues[0];
  queue.start(600);
  open(7, 1).tap("lvlup5").run(2);
  EXPECT_EQ(r.sentIds(), (Ids{339, 127})) << "before the answers";
  EXPECT_TRUE(r.toasted("1"));

  r.answer(Packet_S2C_DeleteCDTime());
  queue.start(3600);
  raised(7, 2).run(0.35);
  EXPECT_EQ(r.sentIds(), (Ids{339, 127, 339, 127}));
  EXPECT_TRUE(r.toasted("6"));
}

TEST_F(Building, AtTheAreasMaximumTheCityIsOfferedAMove) {
  GlobelValue::charInfo.worldAreaId = 1;
  open(0, 20).tap("lvlup");
  EXPECT_EQ(windows.opened(), "CCCityMoveGuideDialog z60");

  passStage(1);
  r.tap("lvlup");
  EXPECT_TRUE(r.sees("许昌"));
  r.tapTag(FramedBox::kOkTag);
  EXPECT_EQ(r.sent<Packet_C2S_AreaMoveCity>().targetWorldId, 2u);
  r.answer<Packet_S2C_MoveinRes>(u8{1}, u32{2}, u32{5}, u8{}, u32{}).run(0.1);
  EXPECT_EQ(player::ownArea(), 1);
  EXPECT_FALSE(r.toasted("battelfailed.dialog.text47"));

  r.tap("lvlup").tapTag(FramedBox::kOkTag);
  r.answer<Packet_S2C_MoveinRes>(u8{}, u32{2}, u32{5}, u8{}, u32{}).run(0.1);
  EXPECT_TRUE(r.toasted("battelfailed.dialog.text47"));
  EXPECT_EQ(player::ownArea(), 2);
  EXPECT_EQ(GlobelValue::areaPage, 5);
  r.tap("lvlup");
  EXPECT_EQ(r.timesSent<Packet_C2S_CityLvlUp>(), 1);
}

TEST_F(Building, AnAreaThatAsksForNoCampaignIsOfferedAtOnce) {
  tables::put(XML_NAME::WorldMap, R"(<W><Object ident="1" maxLevel="20"/>
      <Object ident="5" name="襄阳" maxLevel="40" attackable="0" premiseCampaignId="0"/></W>)");
  GlobelValue::charInfo.worldAreaId = 1;
  EXPECT_TRUE(open(0, 20).tap("lvlup").sees("襄阳"));
}

TEST_F(Building, TheLockSwitchesByItselfWhenItsTimeIsUp) {
  open(0, 30).tapTag(CCMainCtiyDialog::kLockTag).tap("comfirm");
  EXPECT_EQ(r.sentIds(), Ids{95});
  r.answer<Packet_S2C_MainCityLock>(u32{0}, u32(player::serverNow() + 3)).frame().snapshot("main_building");
  EXPECT_TRUE(r.sees("即将锁定 00:00:0"));
  r.run(4.1);
  EXPECT_TRUE(r.sees("maincity.lock.text02"));
  EXPECT_TRUE(item(CCMainCtiyDialog::kUnlockTag)->visible());
  EXPECT_FALSE(item(CCMainCtiyDialog::kLockTag)->visible());
}

TEST_F(Building, TheLockIsNotSwitchedByAnAnswerToAnotherQuestion) {
  GlobelValue::s_mainCityLock.switchTime = player::serverNow() + 2;
  open(0, 30).tapTag(CCMainCtiyDialog::kLockTag);
  EXPECT_TRUE(r.sees("maincity.lock.text06"));
  r.run(4).tap("comfirm");  // it has locked itself meanwhile
  EXPECT_EQ(r.sentIds(), Ids{});
  EXPECT_TRUE(r.sees("maincity.lock.text08"));
  r.run(0.6).tap("comfirm");
  EXPECT_EQ(r.sentIds(), Ids{95});
}

TEST_F(Building, TheFarmHarvestsAndThenWaits) {
  GlobelValue::charInfo.harvestLeft = 2;
  open(17, 3).tap(item(1)).answer<Packet_S2C_FramHarvest>(u8{1}, u32{}, u32{}).frame();
  EXPECT_TRUE(r.toasted("build.panel.text9"));
  r.tap(item(1)).answer<Packet_S2C_FramHarvest>(u8{0}, u32{750}, u32{5}).run(1.1);
  EXPECT_TRUE(r.toasted("收获了750粮食"));
  EXPECT_FALSE(item(1)->enabled());
  EXPECT_TRUE(r.sees("00:0"));
  r.run(5);
  EXPECT_TRUE(item(1)->enabled());
}

TEST_F(Building, TheBarracksDraftForFreeOutsideTheCityBattle) {
  GlobelValue::s_cityDefenseBattleStatus.status = 0;
  open(7, 3).tap(item(2));
  EXPECT_TRUE(r.sees("cities.battle.text109"));
  r.tap("comfirm");

  GlobelValue::s_cityDefenseBattleStatus.status = 1;
  r.tap(item(2));
  EXPECT_EQ(r.sent<Packet_C2S_Draft>().count, 300u);
  r.answer<Packet_S2C_DraftFreeSoldierRes>(u8{1}, u32{300}, u32{0x80000002}).run(0.6);
  GlobelValue::charInfo.soldiers = 300;
  r.run(0.6);
  EXPECT_TRUE(r.toasted("征得义兵 300 名"));
  EXPECT_FALSE(item(2)->enabled());
  r.run(2);
  EXPECT_TRUE(item(2)->enabled());

  GlobelValue::charInfo.soldiers = CCDataUitls::getMaxArmyCount(3) - 299;
  r.run(1.1);
  EXPECT_FALSE(item(2)->enabled());
}

}  // namespace
