#include "protocol/country.h"

#include "host/server/sample.h"
#include "protocol/plunder_war.h"
#include "protocol/requests/city.h"
#include "protocol/requests/country.h"
#include "protocol/requests/world.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/robot.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"
#include "ui/kit/navigation.h"

namespace {

void hearOfTheCourt(Robot& r, const std::string& = "") {
  Packet_C2S_LoadMainInfo().send();
  r.answered();
}

}  // namespace

TOUR_WINDOWS("src/country", .prepare = hearOfTheCourt);

TEST(Country, TheKingHoldsCourt) {
  Robot r;
  tapTool(r.enterCity(), ToolBar::kPolitics);
  EXPECT_TRUE(r.tap("politics.item.issue").tap("comfirm").answered().toasted("politics.givepoliticssuccess"));
  EXPECT_TRUE(r.tap("politics.item.issue").tap("comfirm").toasted("politics.havegivenpolitcs"));

  EXPECT_TRUE(r.tap("politics.0").answered().tap("politics.devote").toasted(strf("%d", 1000 * r.lord().cityLevel())));
  EXPECT_TRUE(r.drag({120, 60}, {600, 60}).sees("88000000"));
  r.tap("d386.png").tap("d762_2.png").tap("politics.devote").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ContributeAffairs>().typeId, 1);
  EXPECT_EQ(player::silver(), 8'800'000);
  EXPECT_TRUE(r.sees("499200"));

  r.tapAt({177, 455}).answered();
  EXPECT_TRUE(r.sees("1052/-") && r.sees("黄金50") && r.sees("1/2")) << "what he has just given counts";
  EXPECT_TRUE(r.sees("黄金25") && r.sees("黄金10")) << "the king's first officers get more than their grade's salary";
  EXPECT_TRUE(r.tap("d725.png").tap("politics.getmoney").answered().toasted("领到黄金40"));

  r.tapAt({287, 455}).answered().tap("politics.text01").run(1.2);
  EXPECT_TRUE(r.sees("politics.text05"));
  const i64 gold = player::gold();
  EXPECT_TRUE(r.sees("黄金64"));
  EXPECT_FALSE(r.tap("politics.largrasspeople").tap("comfirm").answered().sees("politics.largrasspeople"));
  EXPECT_EQ(player::gold(), gold + 64);
  r.tap("c52_1.png").tap("politics.item.largarss").tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("politics.lackresource"));
  r.tap("politics.exit");
  EXPECT_FALSE(catalogue::isOpen("CCPoliticsBackLayer"));
}

TEST(Country, NobodyGivesMoreThanHeHasLeft) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LoadAffairs>().open("CCCountryPolitics").run(0.1);
  const auto offered = [&] {
    r.drag({120, 60}, {600, 60});
    r.answer(Packet_S2C_LoadAffairs()).run(0.1);  // news leave what he has chosen
    return std::ranges::count(r.texts(), std::to_string(player::silver()));
  };
  EXPECT_EQ(offered(), 1);
  r.tap("d386.png").tap("politics.devote").answered().run(0.1);
  EXPECT_EQ(offered(), 1) << player::silver();
  r.tell([](Reply& reply) { reply.lord.character.silver = 500'000; }).run(0.1).tap("politics.devote").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_ContributeAffairs>(), 1) << "he has been robbed, and sees first what is left";
  r.tap("politics.devote").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ContributeAffairs>().amount, 500'000);
}

TEST(Country, AGiftIsToldAtOnceThoughThePageWasStillLoading) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LoadAffairs>().withhold<Packet_C2S_ContributeAffairs>().open("CCCountryPolitics");
  r.run(0.1).drag({120, 60}, {600, 60}).tap("politics.devote").answer(Packet_S2C_LoadAffairs()).run(0.1);
  EXPECT_TRUE(r.answer(Packet_S2C_ContributeAffairs()).run(0.1).toasted("politics.devotegainfeat"));
}

TEST(Country, AShortRosterLeavesSeatsEmpty) {
  Robot r;
  GlobelValue::loadmainInfo.officer = 5;
  r.open("CCPoliticsBackLayer")
      .tap("politics.item.issue")
      .tap("comfirm")
      .answer<Packet_S2C_OfficerIssueOrder>(u8{0})
      .frame();
  EXPECT_TRUE(r.toasted("politics.givepoliticssuccess"));
}

TEST(Treasury, InjectsOnlyWhileTheFingerIsDownAndGoldIsLeft) {
  Robot r;
  hearOfTheCourt(r.logIn());
  Packet_C2S_AutoLargess().send();
  r.answered();
  GlobelValue::loadTreasury.autoLargess = 0;
  EXPECT_TRUE(r.open("CCCountryTreasury").answered().sees("politics.text05"));
  r.tapAt({562, 51}).tap("c206_1.png").tap("comfirm").answered().forgetSent();

  const std::function<void()> endings[] = {
      [&] { r.lift(); },
      [&] { touches().cancelAll(); },
      [&] {
        push(make<Scene>());
        r.frame().lift();
        goBack();
      },
      [&] { r.tell([](Reply& reply) { reply.lord.character.gold = 1; }); },
  };
  for (const auto& end : endings) {
    r.forgetSent().press({562, 51}).run(0.5);
    end();
    EXPECT_EQ(r.run(1).timesSent<Packet_C2S_InjectFunds>(), 3);
  }
}

TEST(Treasury, TakesNoMoreGoldOnceItIsFull) {
  Robot r;
  r.logIn();
  const i64 gold = player::gold();
  for (int injection = 0; injection < 400; ++injection) Packet_C2S_InjectFunds().send();
  r.answered();
  EXPECT_EQ(GlobelValue::politicsResourceVal, 1000u);
  EXPECT_EQ(player::gold(), gold - 2 * 360);
}

TEST(Treasury, IsHandedOutFromAFifthOfItsGoalOn) {
  Robot r;
  hearOfTheCourt(r.logIn());
  r.open("CCCountryTreasury").answered();
  for (u32 thousandths : {199, 200}) {
    Packet_S2C_LoadTreasury treasury;
    treasury.resourceVal = thousandths;
    EXPECT_EQ(r.answer(treasury).run(0.1).sees("politics.largrasspeople"), thousandths == 200) << thousandths;
  }
}

TEST(Treasury, ACoinThatFillsItToAFifthLetsTheKingHandItOut) {
  Robot r;
  hearOfTheCourt(r.logIn());
  Packet_S2C_LoadTreasury treasury;
  treasury.resourceVal = 199;
  r.open("CCCountryTreasury").answered().answer(treasury).run(0.1);
  EXPECT_TRUE(r.answer<Packet_S2C_InjectFunds>(u8{0}, 200u).run(0.1).sees("politics.largrasspeople"));
}

TEST(WarPage, DismissesTheMarkedMemberOrNobody) {
  Robot r;
  hearOfTheCourt(r.logIn());
  r.open("CCCountryWar").answered();
  const auto refill = [&](std::vector<SuperMember> members) {
    r.answer<Packet_S2C_LoadMilitaryBegin>(u8{1}, u32{0})
        .answer<Packet_S2C_LoadMilitary>(block<1800>(members))
        .answer<Packet_S2C_LoadMilitaryEnd>()
        .frame();
  };
  refill({{7, "甲", 2}, {8, "乙", 3}});
  r.tap("乙").tap("politics.fire");
  refill({{9, "丙", 2}, {7, "甲", 3}});
  EXPECT_EQ(r.tap("comfirm").timesSent<Packet_C2S_FireSuperMember>(), 0);
  EXPECT_FALSE(r.tap("politics.fire").asked()) << "nobody is marked until he taps";

  r.tap("甲").tap("politics.fire");
  refill({{7, "甲", 2}, {9, "丙", 3}});
  EXPECT_EQ(r.tap("comfirm").sent<Packet_C2S_FireSuperMember>().memberId, 7u);

  EXPECT_TRUE(r.answered().tap("politics.join").answered().sees("19/150"));
  EXPECT_TRUE(r.tap("politics.leave").tap("comfirm").answered().sees("politics.joincd"));
  r.tap("politics.des")
      .snapshot("target")
      .tap("politics.country.wei")
      .tap("politics.beat")
      .tapTag(31416)
      .snapshot("start");
  EXPECT_TRUE(r.tap("seatrade.sure").sees("politics.halfofbenifit"));
  EXPECT_TRUE(r.tap("comfirm").answered().run(2).sees("00:59:5"));
}

TEST(WarPage, WarnsThatASecondWarBringsHalf) {
  Robot r;
  hearOfTheCourt(r.logIn([](Lord& lord) { lord.character.country = 1; }));
  r.open("CCCountryWar")
      .answered()
      .answer<Packet_S2C_LoadMilitaryBegin>(u8{1}, 0x02010300u)
      .answer<Packet_S2C_LoadMilitaryEnd>()
      .frame();
  for (auto [country, warning] :
       {std::pair{"politics.country.wei", "politics.startwar"}, {"politics.country.wu", "politics.halfofbenifit"}}) {
    r.tap("politics.des").tap(country).tap("politics.beat").tap("seatrade.sure");
    EXPECT_TRUE(r.sees(warning)) << country;
    r.tap("cancel").tap("seatrade.nosure");
  }
}

TEST(WarPage, WarnsTheKingOfAnotherCountryToo) {
  Robot r;
  hearOfTheCourt(r.logIn([](Lord& lord) { lord.character.country = 2; }));
  r.open("CCCountryWar").answered().tap("politics.des").tap("politics.country.shu").tap("politics.beat");
  EXPECT_TRUE(r.tap("seatrade.sure").sees("politics.startwar"));
}

TEST(WarPage, NamesNoWarOfHisCountryThatWasDeclaredBefore) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.country = 2; });
  r.answer<Packet_S2C_PlunderWarStart>(u8{2}, u8{3}, 0u, 1800u, 1800u);
  EXPECT_FALSE(r.open("CCCountryWar").answered().run(0.2).toasted("politics.lootedstart"));
  r.answer<Packet_S2C_PlunderWarStart>(u8{2}, u8{1}, 600u, 2400u, 2400u);
  EXPECT_TRUE(r.run(0.2).toasted("politics.lootedstart"));
}

TEST(WarPage, ARefusedWarHoldsNothingUp) {
  Robot r;
  hearOfTheCourt(r.logIn());
  r.withhold<Packet_C2S_StartPlunderWar>().open("CCCountryWar").answered();
  r.tap("politics.des").tap("politics.country.wei").tap("politics.beat").tap("seatrade.sure").tap("comfirm").run(0.6);
  r.answer<Packet_S2C_PlunderWarStartRet>(u8{1}, 0u).run(0.6).tap("politics.join");
  EXPECT_EQ(r.timesSent<Packet_C2S_StartPlunderWar>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_JoinSuperMember>(), 1);
}

TEST(PlunderWars, OnlyARunningOneIsEntered) {
  Robot r;
  hearOfTheCourt(r.logIn());
  r.withhold<Packet_C2S_OpenWarWindow>().open("CCPlunderWarDialog");
  EXPECT_TRUE(r.tapAt({400, 250}).sees("dialog.plunder.text7"));
  r.tap("comfirm").tapAt({250, 250}).tapAt({250, 250});
  EXPECT_EQ(r.timesSent<Packet_C2S_OpenWarWindow>(), 1);
  Packet_S2C_OpenWarWindow unknownWar;
  unknownWar.sponsorCountryId = 1;
  EXPECT_TRUE(r.answer(unknownWar).frame().sees("dialog.plunder.text9"));
  EXPECT_EQ(r.sent<Packet_C2S_CloseWarWindow>().sponsorCountryId, 1);
}

TEST(CountryChoice, MovesTheCityIntoTheWorld) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.country = 0; });
  GlobelValue::worldIndex = 7;
  r.open("CSelectCountryDialog").tap("c37_1.png").tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("world.selectCountry.notice4"));
  EXPECT_TRUE(r.until([] { return runningSceneIs("CAreaScene"); }));
  EXPECT_EQ(std::pair(player::country(), player::ownArea()), std::pair(2, 7));
}

TEST(CountryChoice, WhoeverLeavesItToChanceGetsGold) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.country = 0; }).open("CSelectCountryDialog").tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("280"));
}

TEST(Country, WhatComesInMeanwhileCanBeGiven) {
  Robot r;
  r.logIn().open("CCCountryPolitics").answered().tell([](Reply& reply) { reply.lord.gain(kSilver, 1000); }).run(0.1);
  r.drag({120, 60}, {600, 60}).tap("politics.devote");
  EXPECT_EQ(r.sent<Packet_C2S_ContributeAffairs>().amount, player::silver());
}
