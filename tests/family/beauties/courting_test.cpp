#include "config/fight_power.h"
#include "family/beauties/beauty_tab.h"
#include "family/beauties/search_screen.h"
#include "family/school/children.h"
#include "family/talk/beauty.h"
#include "family/talk/talk_fees.h"
#include "family/talk/talk_screen.h"
#include "host/server/samples/family_children.h"
#include "host/server/samples/family_home.h"
#include "net/cmd_manager.h"
#include "net/my_thread.h"
#include "protocol/beauties.h"
#include "protocol/formation.h"
#include "protocol/requests/city.h"
#include "protocol/requests/family.h"
#include "protocol/requests/formations.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/going_home.h"
#include "support/last_gold.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/text_input.h"

namespace {

using G = GlobelValue;
using family::Beauty;
using family::Intimacy;

void knowLevels(Robot& r, const std::string& = "") {
  Packet_C2S_BosomFriendSysInfo().send();
  Packet_C2S_BosomFriendNpcInfo().send();
  Packet_C2S_BosomFriendInfo().send();
  r.answered();
}

Robot& visit(Robot& r, const std::function<void(Lord&)>& change = {}) {
  knowLevels(r.logIn(change));
  return r.open("AttributeDialog").answered();
}

// Until her answer and the bubble with her words have gone.
Robot& listen(Robot& r) { return r.answered().run(2.7, 0.05); }

int talksSent(Robot& r) {
  const auto talks = r.allSent<Packet_C2S_BosomFriendTalk>();
  return r.timesSent<Packet_C2S_BosomFriendNpcReward>() +
         std::count_if(talks.begin(), talks.end(), [](const auto& talk) { return talk.kind == 0; });
}

void runFor(Robot& r, const char* talks) {
  r.tap("wifeandson.onekeyfind").tap("comfirm").drag({400, 150}, {400, 400}).run(1, 0.05);
  r.tap(r.find<TextFieldTTFDefaultTest>()->field()).type(talks).type("\n").snapshot("one_key_choice");
  r.forgetSent().tap("dialog.dynamic.text2");
  EXPECT_TRUE(r.until([] { return !CNoTouchProgress::getProgress(); }));
  listen(r);
}

void lookFor(std::vector<int> beauties, std::vector<int> people) {
  G::s_confidantConfig = {.enabled = true, .confidantList = beauties, .npcList = people};
}

Robot& propose(Robot& r) {
  visit(r, [](Lord& lord) { lord.kept<Home>().wifeId = 0; }).tap("woman1.png").tap("wifeandson.talk").answered();
  EXPECT_TRUE(r.sees("wifeandson.wifebeready2"));
  return r.tap("comfirm").answered();
}

void watchDuel(Robot& r) {
  ASSERT_TRUE(r.until([] { return catalogue::isOpen("CChallengeBattleSence"); }));
  ASSERT_TRUE(r.untilSees("d629.png"));
  r.run(2, 0.1).tap("d629.png").run(0.1);
  ASSERT_FALSE(catalogue::isOpen("CChallengeBattleSence"));
}

TEST(Home, AFamousBeautyIsWonInTheDirectoryToo) {
  constexpr int kFamous = 99;
  Robot r;
  knowLevels(r.logIn([](Lord& lord) { lord.kept<Home>().loves[kFamous] = {16, 0}; }));
  r.open("BeautyListDialog").answered().find<family::BeautyTab>()->chooseWoman(kFamous);
  r.run(1).tap("wifeandson.becomebosom").answered();
  EXPECT_TRUE(r.sees("wifeandson.talk"));
}

}  // namespace

TOUR_WINDOWS("src/family/beauties", .prepare = knowLevels);

TEST(Home, FromTheCityHeFindsABeautyAndWinsHer) {
  Robot r;
  goHome(r.logIn()).tap("d857_3.png").answered().tap("商贾").answered();
  EXPECT_TRUE(r.toasted(strf("银币*%d", 100 * r.lord().cityLevel())) && r.sees("9/10"));
  listen(r).tap("wifeandson.findotherplace").tap("comfirm").answered().snapshot("search");
  EXPECT_TRUE(r.sees("Lv15") && r.sees("00 : "));

  listen(r.tap("甄宓").answered().tap("wifeandson.talk"));
  EXPECT_TRUE(r.sees("175/200"));
  r.tap("wifeandson.givegift").answered().tap("famous2.png").snapshot("gifts").tap("wifeandson.givegift");
  listen(r).run(1.5).snapshot("talk");
  EXPECT_TRUE(r.sees("35/210"));
  EXPECT_EQ(G::g_idAndLel["5"], 16);

  const i64 before = player::power();
  r.tap("wifeandson.becomebosom").answered();
  const i64 after = player::power();
  EXPECT_TRUE(after > before && r.sees("5/6"));
  r.run(4.5, 0.1).tap("wifeandson.goodbye").answered();
  EXPECT_EQ(player::power(), after);
  EXPECT_TRUE(r.sees("wifeandson.highfind") && !r.sees("甄宓"));
}

TEST(Home, ACoolDownThatHoldsNothingUpLeavesTheSearchFree) {
  constexpr u32 kHoldsNothingUp = 1u << 31;
  Robot r;
  visit(r).withhold<Packet_C2S_BosomFriendSearch>().tap("wifeandson.findotherplace").tap("comfirm");
  Packet_S2C_BosomFriendInfo found;
  found.searchCooldown = kHoldsNothingUp | 600;
  r.answer(found).run(1);
  EXPECT_NEAR(player::left(Slot::Visit), 600, 2);
  r.forgetSent().tap("wifeandson.findotherplace");
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_BosomFriendSearch>(), 1);
}

TEST(Home, WithANewIntimateHeTalksOn) {
  Robot r;
  visit(r, [](Lord& lord) { lord.kept<Home>().search.found = {5}; });
  listen(r.tap("甄宓").answered().tap("wifeandson.talk")).tap("wifeandson.becomebosom").answered();
  EXPECT_TRUE(r.run(0.6).sees("wifeandson.show"));
  listen(r.forgetSent().tap("wifeandson.talk"));
  EXPECT_EQ(talksSent(r), 1);
}

TEST(Home, AHighSearchGetsDearerUpToTwentyGold) {
  Robot r;
  visit(r, [](Lord& lord) { lord.kept<Home>().search.found.clear(); });
  for (auto [used, price] : {std::pair{0u, 2}, {17u, 19}, {30u, 20}}) {
    r.lord().kept<Home>().search.highSearchesUsed = G::bosomFriendInfo.highSearchesUsed = used;
    const u64 gold = r.lord().character.gold;
    EXPECT_TRUE(r.tap("wifeandson.highfind").sees(gameText("wifeandson.nonoitce2", price))) << used;
    r.tap("comfirm").answered();
    EXPECT_EQ(gold - r.lord().character.gold, price) << used;
    r.lord().kept<Home>().search.found.clear();
    G::bosomFriendInfo.found.clear();
  }
}

TEST(Home, AHighSearchNamesItsPriceAfterTheWarning) {
  Robot r;
  EXPECT_TRUE(visit(r).tap("wifeandson.highfind").sees("wifeandson.hasfindbusiness"));
  EXPECT_TRUE(r.tap("comfirm").sees(gameText("wifeandson.nonoitce2", 2)));
}

TEST(Home, AOneKeyRunMakesJustTheChosenTalksAndLeavesNothingBehind) {
  Robot r;
  visit(r, [](Lord& lord) { lord.kept<Home>().search.talksUsed = 9; });
  lookFor({5}, {24, 39, 93});
  runFor(r, "3");  // the beauty and two of the three who stand with her
  EXPECT_EQ(talksSent(r), 3);
  EXPECT_TRUE(G::oneKeyFindStatus == 0 && G::oneKeyNeedtoTalkids.empty());
  EXPECT_TRUE(r.tap("豪族").asked());
  r.tap("cancel");

  lookFor({5}, {24});
  runFor(r, "2");  // it ends at the beauty, before the merchant beside her
  EXPECT_EQ(talksSent(r), 2);
  r.tap("wifeandson.goodbye").answered().run(1, 0.05);
  EXPECT_EQ(talksSent(r), 2);

  r.tell([](Reply& reply) { reply.lord.character.gold = 12; });
  runFor(r, "99");
  EXPECT_EQ(G::oneKeyFindStatus, 0);
  EXPECT_EQ(talksSent(r), 0);
}

// The screen with the button that stops it is gone.
TEST(Home, AOneKeyRunEndsWithTheLink) {
  Robot r;
  visit(r);
  family::oneKeyRun::start({5}, 99);
  CNoTouchProgress::closeProgress();
  MyThread::reSetData();
  CCCmdManager::login("veteran");
  knowLevels(r.answered());
  r.open("AttributeDialog").answered().forgetSent().tap("商贾").answered().run(10, 0.05);
  EXPECT_EQ(talksSent(r), 1);
}

TEST(Home, HeProposesWatchesTheDuelAndMarries) {
  Robot r;
  watchDuel(propose(r));
  r.run(3, 0.1).snapshot("wedding");
  EXPECT_TRUE(r.sees("SJ010.png"));
  EXPECT_TRUE(r.untilSees("wifeandson.married"));
  EXPECT_FALSE(r.tapAt({400, 240}).sees("SJ010.png"));
  EXPECT_EQ(G::bosomFriendSysInfo.wifeId, 1u);
  EXPECT_TRUE(r.answered().tap("c52_1.png").sees("3/6")) << "she is none of his intimates any more";
  EXPECT_TRUE(r.sees("商贾")) << "whom he has found still waits";
}

TEST(Home, HeIsMarriedThoughHeHasClosedTheWindow) {
  Robot r;
  propose(r.withhold<Packet_C2S_BosomFriendMarry>()).run(2.5, 0.05).tap("c52_1.png");
  ASSERT_FALSE(catalogue::isOpen("AttributeDialog"));
  answersCome<Packet_C2S_BosomFriendMarry>(r);
  EXPECT_EQ(G::bosomFriendSysInfo.wifeId, 1u);
}

TEST(Home, ATreasureCountsThoughHeHasClosedTheWindow) {
  Robot r;
  visit(r).tap("wifeandson.bronzeSparrowTerrace").tapTag(99).answered().tap("famous11.png").run(1);
  r.withhold<Packet_C2S_BosomFriendTalk>().tap("wifeandson.redfamous.send").run(0.1);
  ASSERT_EQ(r.timesSent<Packet_C2S_BosomFriendTalk>(), 1);
  r.lord().kept<Home>().loves[99] = {4, 0};  // the server has it by now
  r.tap("c52_1.png").answered();
  ASSERT_FALSE(catalogue::isOpen("AttributeDialog"));
  EXPECT_EQ(G::g_idAndLel["99"], 4);
}

TEST(Home, ANewIntimateCountsAsPowerThoughHeHasClosedTheWindow) {
  Robot r;
  visit(r);
  FightPower::marryAboutForce(), FightPower::refreshPower();
  const i64 power = player::power();
  r.find<family::WonBeautiesTab>()->chooseWoman(5);
  r.withhold<Packet_C2S_BosomFriendDearWith>().run(1).tap("wifeandson.becomebosom").run(0.1);
  r.lord().kept<Home>().intimates.push_back(5);  // the server has done it by now
  r.tap("c52_1.png").answered();
  ASSERT_FALSE(catalogue::isOpen("AttributeDialog"));
  EXPECT_GT(player::power(), power);
}

TEST(Home, WhoIsDismissedHasGoneThoughHeHasClosedTheWindow) {
  Robot r;
  visit(r);
  FightPower::marryAboutForce(), FightPower::refreshPower();
  r.tap("woman3.png").withhold<Packet_C2S_BosomFriendDearWith>().run(1);
  r.tap("wifeandson.saybaybay").tap("wifeandson.saybaybay").answered().tap("comfirm").run(0.1);
  ASSERT_EQ(r.timesSent<Packet_C2S_BosomFriendDearWith>(), 1);
  r.tap("c52_1.png").answered();
  ASSERT_FALSE(catalogue::isOpen("AttributeDialog"));
  answersCome<Packet_C2S_BosomFriendDearWith>(r).answered();
  EXPECT_FALSE(Beauty(3).isIntimate());
  EXPECT_EQ(G::g_idAndLel["3"], 19);
  EXPECT_EQ(FightPower::bosomFriendAboutForce(), 0) << "his power has fallen by what she gave";
}

TEST(Home, AnOfferOfMarriageIsHersWhoMakesIt) {
  Robot r;
  visit(r, [](Lord& lord) {
    auto& home = lord.kept<Home>();
    home.wifeId = 0;
    home.loves[2] = {39, 438};  // one more talk makes it 40
  });
  r.tap("woman2.png").tap("wifeandson.talk").answered().run(1);
  EXPECT_EQ(G::g_idAndLel["2"], 40);
  EXPECT_TRUE(r.sees("wifeandson.wifebeready2"));

  listen(r.tap("cancel")).answer<Packet_S2C_BosomFriendMarryPromise>(1u, 0u);
  r.tap("woman1.png").withhold<Packet_C2S_BosomFriendTalk>().run(1).tap("wifeandson.talk").run(1);
  EXPECT_FALSE(r.sees("wifeandson.wifebeready2")) << "an earlier offer was another woman's";
}

struct OfferAfter : testing::TestWithParam<double> {};

// The second comes when the run has said farewell already.
INSTANTIATE_TEST_SUITE_P(Home, OfferAfter, testing::Values(0, 0.5));

TEST_P(OfferAfter, EndsAOneKeyRunAndCanBeRead) {
  Robot r;
  visit(r, [](Lord& lord) {
    lord.kept<Home>().wifeId = 0;
    lord.kept<Home>().loves[5] = {40, 0};
  }).withhold<Packet_C2S_BosomFriendTalk>();
  family::oneKeyRun::start({5}, 9);
  auto* talk = make<family::BeatyTalkLayer>(r.scene(), 5, Intimacy{40, 0}, family::kFromSearch);
  r.show(talk, 60);
  talk->talkCallback();
  r.run(0.1).answer<Packet_S2C_BosomFriendTalk>(5u, 1u, 1u, 0u, 0u, u16{0});
  EXPECT_TRUE(r.until([&] { return r.timesSent<Packet_C2S_BosomFriendTalk>() == 2 || !r.waiting(); }, 2));
  r.run(GetParam()).answer<Packet_S2C_BosomFriendMarryPromise>(1u, 0u).run(0.5);
  r.answer<Packet_S2C_BosomFriendTalk>(5u, 0u, 0u, 0u, 0u, u16{0}).answered().run(1);
  EXPECT_TRUE(r.sees("wifeandson.wifebeready2"));
}

TEST(Home, AWifeWhoIsResetCountsNoMore) {
  Robot r;
  r.enterCity();
  Packet_C2S_BosomFriendSysInfo().send(), Packet_C2S_BosomFriendNpcInfo().send(), Packet_C2S_BosomFriendInfo().send();
  r.answered();
  FightPower::marryAboutForce(), FightPower::refreshPower();
  r.open("BeautyResetDialog", {.p = jsonOf({{"id", int(G::bosomFriendSysInfo.wifeId)}})}).answered();
  r.tap("wifeandson.reset").answered();
  EXPECT_EQ(G::bosomFriendSysInfo.wifeId, 0u);
  EXPECT_EQ(FightPower::marryAboutForce(), 0);
}

TEST(Home, ALostDuelIsNoWedding) {
  Robot r;
  propose(r.withhold<Packet_C2S_BosomFriendMarry>()).tell([](Reply& reply) {
    reply.answer<Packet_S2C_BosomFriendMarry>(0u, 1u, reply.challengeReport());
  });
  watchDuel(r);
  r.run(1, 0.1).tapAt({400, 240}).run(5, 0.1);
  EXPECT_FALSE(r.sees("SJ010.png") || catalogue::isOpen("CChallengeBattleSence"));
  EXPECT_EQ(G::bosomFriendSysInfo.wifeId, 0u);
}

TEST(Home, AFarewellThatKeepsHerLevelCosts100Gold) {
  Robot r;
  visit(r);
  auto* tab = r.find<family::WonBeautiesTab>();
  tab->chooseWoman(3);
  EXPECT_TRUE(costs<Packet_C2S_BosomFriendDearWith>(r, 100, [&] { tab->part(family::WonBeautiesTab::kPaid); }));
}

TEST(Home, InHerRoomHeTalksToHisWifeAndGivesHerAGift) {
  Robot r;
  goHome(r.logIn()).tap("d857_1.png").answered().run(0.1).answered();
  const Intimacy before = Beauty(G::bosomFriendSysInfo.wifeId).intimacy();
  r.tap("wifeandson.givegift").answered().tap("famous2.png").tap("wifeandson.givegift");
  listen(r).run(1.5).snapshot("wife_in_her_room");
  EXPECT_GT(Beauty(G::bosomFriendSysInfo.wifeId).intimacy().points, before.points);
  EXPECT_TRUE(listen(r.tap("wifeandson.talk")).sees("wifeandson.lovelevel"));

  r.tap("wifeandson.goodbye").answered();
  EXPECT_TRUE(catalogue::isOpen("IntimateDialog") && !catalogue::isOpen("CellaDialog"));
}

TEST(Home, HeGivesManyGiftsResetsAnIntimateAndCourtsAFamousBeauty) {
  Robot r;
  visit(r).tap("woman3.png").tap("wifeandson.givegift").answered().tap("wifeandson.onekeygivegift");
  r.tap("胭脂").tap("锦缎").snapshot("many_gifts").tap("wifeandson.onekeysendgift.text4").tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_BosomFriendTalk>().count, 5u);
  EXPECT_EQ((listen(r), G::g_idAndLel["3"]), 23);

  r.tap("wifeandson.saybaybay").tap("wifeandson.reset").tap("c235_1.png").answered();
  EXPECT_TRUE(G::g_idAndLel["3"] == 15 && G::g_idAndExp["3"] == 0 && r.sees("3/6"));
  EXPECT_GT(r.lord().owns(practice::stock::kGift, 4), 0) << "the silk that the window names";

  r.tap("wifeandson.bronzeSparrowTerrace").snapshot("terrace").tapTag(99).answered().tap("wifeandson.redfamous.send");
  EXPECT_TRUE(r.toasted("wifeandson.nonoitce4"));
  listen(r.tap("famous11.png").tap("wifeandson.redfamous.send")).run(5, 0.02).snapshot("famous");
  EXPECT_EQ(G::g_idAndLel["99"], 4);  // 360 points, as she likes it best
  r.tap("wifeandson.redfamous.love").snapshot("character").tap("c272_1.png").tapAt({450, 260}).snapshot("full_length");
  EXPECT_TRUE(r.sees("a1239_1.png"));
}

TEST(Home, AHeldFingerGivesNoFurtherTreasureAsItLetsGo) {
  Robot r;
  visit(r).tap("wifeandson.bronzeSparrowTerrace").tapTag(99).answered().tap("famous11.png").run(1).forgetSent();
  r.press({720, 102}).run(1.3, 0.02).lift().answered().run(5, 0.02);
  EXPECT_EQ(r.timesSent<Packet_C2S_BosomFriendTalk>(), 1);
  listen(r.tap("wifeandson.redfamous.send"));
  EXPECT_EQ(r.timesSent<Packet_C2S_BosomFriendTalk>(), 2);
}

TEST(Home, HePartsWithWhomHeIsWith) {
  Robot r;
  visit(r, [](Lord& lord) { lord.kept<Home>().search.found = {2}; });
  r.tap("woman3.png").run(1).tap("wifeandson.goodbye").answered().run(1);
  r.find<family::TalkFindLayer>()->talkWithMan(2);  // her head stands in the list, too
  r.answered().run(1).tap("wifeandson.saybaybay").tap("wifeandson.saybaybay").answered();
  EXPECT_TRUE(r.sees(gameText("wifeandson.saygoodbayNew", Beauty(2).name())));
}

TEST(Home, OnlyIntimatesAreParted) {
  Robot r;
  visit(r).tap("wifeandson.bronzeSparrowTerrace").tapTag(99).answered();
  r.tap("wifeandson.saybaybay").tap("wifeandson.saybaybayExt").answered();
  EXPECT_TRUE(r.toasted("wifeandson.nonoitce5") && !r.asked());
}

TEST(Home, HerPanelFollowsHerHappinessAndNoOthers) {
  Robot r;
  std::string women;
  for (int id : {1, 2}) {
    women += strf(R"(<Woman ident="%d" name="w%d" type="1" iconType="2" attrType="1" icon="x.png"
        effectValue="0|1|2" effectValue2="70|71|72|73|74"/>)",
                  id, id);
  }
  tables::put(XML_NAME::Women, "<T>" + women + "</T>");
  visit(r).withhold<Packet_C2S_BosomFriendTalk>();
  auto* tab = r.find<family::WonBeautiesTab>();
  tab->chooseWoman(1);
  const auto talk = [&](u32 woman, u32 happiness) {
    r.answer<Packet_S2C_BosomFriendTalk>(woman, 1u, 1u, happiness, 0u, u16{0});
  };
  const auto sums = [&r] {
    std::string happy;
    for (const std::string& text : r.texts()) happy += text.starts_with(" (+") ? text : "";
    return happy;
  };
  const std::string before = sums();
  r.run(1).tap("wifeandson.talk");
  talk(1, 3);
  r.run(6, 0.05);
  EXPECT_NE(sums(), before) << "what all of them give";
  EXPECT_TRUE(r.sees("(+73)") && r.sees("(+74)") && !r.sees("(+70)"));
  tab->chooseWoman(2);
  talk(1, 4);
  EXPECT_EQ(r.run(0.3).describe().find("yk_"), std::string::npos);
}

TEST(Home, TheListShowsTheLevelThatATalkHasBrought) {
  Robot r;
  knowLevels(r.logIn([](Lord& lord) { lord.kept<Home>().loves[1] = {40, 449}; }));
  G::g_isShowbosomFriendInfo = 1;
  r.open("AttributeDialog").answered().find<family::BeautyTab>()->chooseWoman(1);
  EXPECT_TRUE(listen(r.run(0.6).tap("wifeandson.talk")).sees("Lv41"));
}

TEST(Home, ANewIntimateGivesNoMorePowerThanHerHappinessDoes) {
  Robot r;
  std::string happy = "0";
  for (int level = 1; level <= 20; ++level) happy += "|7000";
  tables::put(XML_NAME::Women, R"(<T><Woman ident="5" name="w" type="1" iconType="2" attrType="1" icon="x.png"
      effectValue2=")" + happy + R"("/></T>)");
  visit(r, [](Lord& lord) { lord.kept<Home>().loves[5].level = 20; });
  r.find<family::WonBeautiesTab>()->chooseWoman(5);
  r.run(1).tap("wifeandson.becomebosom").answered();
  Packet_C2S_BosomFriendInfo().send();
  r.answered();
  EXPECT_EQ(FightPower::bosomFriendAboutForce(), 0);
}

TEST(Home, AListOfWomenKeepsItsPlaceAndWhomHeHasChosen) {
  Robot r;
  std::string women;
  for (int id = 1; id <= 30; ++id) {
    women += strf(R"(<Woman ident="%d" name="w%d" type="1" iconType="2" attrType="1" icon="x.png"/>)", id, id);
  }
  tables::put(XML_NAME::Women, "<T>" + women + "</T>");
  knowLevels(r.logIn());
  for (int id = 1; id <= 30; ++id) Beauty(id).store({5, id});
  r.open("BeautyListDialog").answered();
  r.find<ListView>()->scrollTo(20);
  r.find<ListView>()->pick(20);
  const float place = scrolled(*r.find<ListView>());
  r.run(1).tap("wifeandson.showinfo.text01").run(0.5);
  EXPECT_GT(place, 0);
  EXPECT_EQ(scrolled(*r.find<ListView>()), place);
  EXPECT_EQ(r.find<ListView>()->chosen(), 20);
}

TEST(Home, HisWifeHasAChildAndTheNewsLeavesHimInHerRoom) {
  Robot r;
  goHome(r.logIn([](Lord& lord) { lord.kept<Children>().all.pop_back(); })).tap("d857_1.png");
  r.answered().run(0.1).answered().tap("wifeandson.talk").answered().run(1);
  EXPECT_TRUE(r.sees("SJ011.png"));
  r.run(7, 0.1);
  EXPECT_FALSE(r.sees("SJ011.png"));
  EXPECT_TRUE(catalogue::isOpen("CellaDialog"));

  const size_t born = family::bornChildren();
  r.tell([](Reply& reply) { reply.kept<Children>().dueAt = reply.now(); });
  Packet_C2S_BosomFriendSysInfo().send();
  r.answered().open("CellaDialog").answered().run(0.1);
  EXPECT_TRUE(r.sees("wifeandson.congratuation"));
  r.tap("c52_1.png").answered();
  EXPECT_EQ(family::bornChildren(), int(born) + 1);
}

TEST(Home, WhoIsMarriedOutForLessGoldHasLostFiveLevels) {
  Robot r;
  knowLevels(r.logIn());
  const Beauty wife(G::bosomFriendSysInfo.wifeId);
  const int level = wife.intimacy().level;
  Packet_C2S_BosomFriendDivorce::of(0).send();
  knowLevels(r);
  EXPECT_EQ(wife.intimacy().level, level - 5);
}

TEST(Home, WhoHasLeftHimStandsInNoFormation) {
  constexpr u32 kFormation = 1, kHer = 1;
  Robot r;
  r.logIn();
  Packet_C2S_BosomFriendDearWith::of(kHer, 0).send();
  Packet_C2S_LoadAllBosomFriendBattle().send();
  Packet_C2S_BosomFriendBindNumInfo().send();
  r.answered();
  const auto& seated = G::s_allBosomFriendBattleMap[kFormation].members;
  EXPECT_FALSE(findBy(seated, &FormationMember::generalId, kHer));
  EXPECT_EQ(G::s_bosomFriendBindGeneral.binds[0].beautyId, 0u);
  Packet_C2S_AutoBosomFriendBattle::of(kFormation).send();
  r.answered();
  EXPECT_FALSE(findBy(seated, &FormationMember::generalId, kHer));
}

TEST(Home, ASecondQuickTapNeitherSearchesOnNorBuysTheWaitOff) {
  Robot r;
  visit(r, [](Lord& lord) { lord.kept<Home>().search.found.clear(); });
  for (int kind : {33, 34, 40, 243}) setDontAskAgain(kind);
  family::TalkFindLayer::noticeHaozu = true;
  const auto tapTwice = [&r](float x) {
    r.run(1).forgetSent();
    for (int tap = 0; tap < 2; ++tap) r.press({x, 107}).lift().run(0.15);
  };
  tapTwice(487);
  EXPECT_EQ(r.timesSent<Packet_C2S_BosomFriendSearch>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_DeleteCDTime>(), 0);
  tapTwice(607);
  EXPECT_EQ(r.timesSent<Packet_C2S_BosomFriendAdvancedSearch>(), 1);
}

TEST(Home, AOneKeyRunMeetsWhomeverItOffers) {
  Robot r;
  visit(r);
  for (int wanted : {1, 6, 105}) {
    wanted == 105 ? lookFor({}, {wanted}) : lookFor({wanted}, {});
    runFor(r, "1");
    EXPECT_EQ(talksSent(r), 1) << wanted;
  }
}
