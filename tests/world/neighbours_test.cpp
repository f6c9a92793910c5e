#include "protocol/battle.h"
#include "protocol/official.h"
#include "protocol/requests/account.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/secretary.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "support/late_answers.h"
#include "traveller.h"
#include "ui/entries/entries.h"
#include "ui/widgets/text_input.h"

namespace {

constexpr int kCountryman = 9, kForeigner = 1, kOwnCity = 5, kProtected = 7;

struct Neighbours : Traveller {
  void SetUp() override {
    r.logIn();
    visitArea();
  }
  Robot& openCity(int slot) { return open("CAreaDialog", "slot", slot); }
  Robot& answerCity(u16 level) {
    Packet_S2C_AreaZoneInfo city;
    city.cityLevel = level;
    return r.answer(city).run(0.3);
  }
  Robot& cityLeaves(u8 slot) { return r.answer<Packet_S2C_AreaPlayerDel>(u8{kHome}, u32{1}, slot).run(0.3); }
};

TEST_F(Neighbours, TheTappedPlayerIsConqueredThoughThePageChanges) {
  openCity(kCountryman);
  cityLeaves(0).tap("area.conquer");
  EXPECT_EQ(r.sent<Packet_C2S_Conquer>().ownerName, "凤雏先生");
  EXPECT_EQ(r.sent<Packet_C2S_Conquer>().slot, kCountryman);
}

TEST_F(Neighbours, OnlyTheHoldersLeaderKicksAndOnlyWhomHeTapped) {
  GlobelValue::loadCropsPersonInfo.position = 1;
  openCity(kForeigner);
  EXPECT_FALSE(canTap("area.kickPlayer"));
  GlobelValue::loadCropsPersonInfo.position = 0;
  Packet_C2S_WorldAreaInfo::of(kAbroad).send();  // he looks at another area
  tap(kClose);
  openCity(kForeigner);
  cityLeaves(0);
  tap("area.kickPlayer").run(0.3);
  EXPECT_EQ(r.sent<Packet_C2S_KickPlayer>().ownerName, "江东小霸王");
  EXPECT_FALSE(r.sees("江东小霸王"));
}

TEST_F(Neighbours, AConquerStaysAConquerAfterBuyingAnOrderAndTheWarning) {
  r.tell([](practice::Reply& reply) { reply.lord.character.orders = reply.lord.character.soldiers = 0; });
  openCity(kCountryman).withhold<Packet_C2S_Conquer>().tap("area.conquer");
  tap("comfirm");
  tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_Conquer>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattle_PVP>(), 0);
  EXPECT_FALSE(canTap("area.conquer"));
  EXPECT_TRUE(r.answer<Packet_S2C_ConquerRes>(u8{1}).run(0.1).toasted("area.talk.canNotConquer"));
  EXPECT_TRUE(canTap("area.conquer"));
}

TEST_F(Neighbours, AConquerMayBeRepeatedRightAfterARefusal) {
  openCity(kCountryman).withhold<Packet_C2S_Conquer>().tap("area.conquer");
  r.answer<Packet_S2C_ConquerRes>(u8{1}).run(0.6).tap("area.conquer");
  EXPECT_EQ(r.timesSent<Packet_C2S_Conquer>(), 2);
}

TEST_F(Neighbours, AConquerMayBeRefusedInTwoWaysInARow) {
  openCity(kCountryman).withhold<Packet_C2S_Conquer>().tap("area.conquer");
  r.answer<Packet_S2C_BattleFaield>(u8{4}).run(0.2).tap("comfirm").run(0.6).tap("area.conquer");
  EXPECT_TRUE(r.answer<Packet_S2C_ConquerRes>(u8{1}).run(0.2).toasted("area.talk.canNotConquer"));
  EXPECT_TRUE(canTap("area.conquer"));
}

TEST_F(Neighbours, NobodyPaysForAWaitInWinter) {
  GlobelValue::gameTime.season = 3;
  setCooldown(Slot::Fight, 600);
  EXPECT_TRUE(openCity(kForeigner).tap("area.attack").toasted("area.talk.canNotBattle"));
  EXPECT_FALSE(r.asked());
}

TEST_F(Neighbours, WhoIsConqueredFillsAVassalsPlace) {
  constexpr int kFree = 9;
  openCity(kFree).tap("area.conquer").answered();
  r.open("UnderlingsDialog").answered();
  const auto& vassals = GlobelValue::s_followerInfo.followers;  // the map below shows their names, too
  EXPECT_TRUE(findBy(vassals, &FollowerInfo::name, "锦马超") && findBy(vassals, &FollowerInfo::name, "凤雏先生"));
}

TEST_F(Neighbours, AReleasedVassalLeavesTheCardOfHisLord) {
  const auto named = [this](const std::string& name) {  // the map adds the level
    return std::ranges::any_of(r.all<Label>(), [&](Label* each) { return each->text() == name; });
  };
  openCity(kOwnCity);
  ASSERT_TRUE(named("卧龙岗主"));
  tap("area.feudatory");
  r.tapTag(4096 + 556);
  tap("comfirm");
  EXPECT_FALSE(tap(kClose).run(0.5).answered().run(0.5).snapshot("vassal_gone").sees("underlings.text09"));
  EXPECT_FALSE(named("卧龙岗主"));
}

TEST_F(Neighbours, AVassalNamesHisLordAndWithoutAFreePlaceNobodyIsConquered) {
  Packet_C2S_Conquer::of(kHome, 1, 0, "白马义从").send();
  r.answered();
  openCity(6);
  EXPECT_FALSE(canTap("area.conquer"));
  const int orders = player::orders();
  Packet_C2S_Conquer::of(kHome, 1, 9, "凤雏先生").send();
  r.answered();
  EXPECT_EQ(player::orders(), orders);
  EXPECT_EQ(GlobelValue::conquerRes.result, 1);
}

TEST_F(Neighbours, AConquestAfterARefusedOneShowsAtOnce) {
  openCity(kCountryman).withhold<Packet_C2S_Conquer>().tap("area.conquer");
  r.answer<Packet_S2C_ConquerRes>(u8{1}).run(0.6).withhold<Packet_C2S_Conquer>(false).tap("area.conquer").answered();
  EXPECT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
}

TEST_F(Neighbours, AnAttackWaitsForTheShieldAndMayBeRepeatedAfterARefusal) {
  GlobelValue::areaPartInfo.cities[kProtected].protectLeft.start(3);
  openCity(kProtected).withhold<Packet_C2S_RequestBattle_PVP>();
  EXPECT_FALSE(canTap("area.attack"));
  r.run(4).tap("area.attack");
  EXPECT_FALSE(canTap("area.attack"));
  EXPECT_TRUE(r.answer<Packet_S2C_BattleFaield>(u8{6}).run(0.1).sees("battle.failed.text6"));
  r.tap("comfirm");
  EXPECT_TRUE(canTap("area.attack"));
}

TEST_F(Neighbours, AShieldComesOffTheMapWhenItEnds) {
  constexpr int kShieldTag = 100;
  const Node* shield = place(kProtected)->childByTag(kShieldTag);
  ASSERT_TRUE(shield->visible());
  r.run(3600, 60);
  EXPECT_FALSE(shield->visible());
}

TEST_F(Neighbours, EachCityIsToldByItsOwnAnswer) {
  r.withhold<Packet_C2S_AreaCityInfo>();
  openCity(kForeigner).tap(kClose);
  openCity(kCountryman);
  EXPECT_FALSE(answerCity(77).sees("77"));
  EXPECT_TRUE(answerCity(88).sees("88"));
}

TEST_F(Neighbours, AVassalsNameGoesOutWhole) {
  Packet_S2C_AreaZoneInfo city;
  city.vassalNames[0] = "一二三四五六七八九十百千";
  openCity(kForeigner).answer(city).run(0.2);
  EXPECT_TRUE(tap(city.vassalNames[0]).sees("area.armyGroup"));
  EXPECT_EQ(r.sent<Packet_C2S_FollowerInfo>().playerName, city.vassalNames[0]);
}

TEST_F(Neighbours, TheNewFlagGoesOnTheOwnCityAndOutlastsAPageTurn) {
  openCity(kOwnCity).tap("area.changeFlag");
  cityLeaves(0).tap(r.find<TextFieldTTFDefaultTest>()->field()).type("\b龙凤\n");
  tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_ChangePlayerFlag>().text, "龙");
  tap(kNextPage);
  tap(kPreviousPage).run(0.3);
  EXPECT_EQ(place(kOwnCity)->child<Label>(20)->text(), "龙");
  EXPECT_EQ(place(kOwnCity + 1)->child<Label>(20)->text(), "卧");
}

TEST_F(Neighbours, HisCityStandsThereAsItIsNow) {
  r.tell([](practice::Reply& reply) { reply.lord.levels[0] = 100; });
  Packet_C2S_CityLvlUp::of(0).send();
  Packet_C2S_CitySkinSelect::of(1).send();
  r.answered();
  const auto& cities = GlobelValue::areaPartInfo.cities;
  EXPECT_EQ(std::tuple(cities[kOwnCity].level, cities[kOwnCity].skinId, cities[0].skinId), std::tuple(101u, 1u, 0u));
}

TEST_F(Neighbours, HisNewLookIsHisAndNoNeighboursAbroad) {
  const auto look = [] { return GlobelValue::areaPartInfo.cities[kOwnCity].skinId; };
  visitArea(kAbroad);
  Packet_C2S_CitySkinSelect::of(1).send();
  r.answered();
  EXPECT_EQ(look(), 0u);
  visitArea(kHome);
  EXPECT_EQ(look(), 1u);
}

TEST_F(Neighbours, ACardTellsTheLevelOfTheMap) {
  openCity(kCountryman).tap("凤雏先生").answered();
  EXPECT_TRUE(r.sees("凤雏先生 Lv154"));
  EXPECT_EQ(GlobelValue::followerInfo.level, 154);
}

TEST_F(Neighbours, ALatePageIsNotShownAsTheCurrentOneAndOddCitiesAreSkipped) {
  Packet_S2C_AreaPartInfo late;
  late.worldId = kHome;
  late.page = 2;
  late.cities = {{.slot = 200, .name = "界外"},
                 {.slot = 2, .name = "迟到", .pictureSize = 9, .country = 77, .skinId = 999}};
  r.answer(late).run(0.3);
  EXPECT_TRUE(r.sees(player::name()));
  EXPECT_FALSE(r.sees("迟到"));
  EXPECT_TRUE(tap(kNextPage).run(0.3).sees("qycc_77_1_1.png"));
  EXPECT_FALSE(r.sees("界外"));
  tap(kNextPage);
  r.forgetSent().tap(kNextPage);
  EXPECT_EQ(r.timesSent<Packet_C2S_AreaGetMaxSeqNo>(), 0);
}

struct Fields : Traveller {
  void SetUp() override {
    r.logIn();
    visitFields();
  }
};

TEST_F(Fields, APageThatWasSeenComesFromTheCache) {
  tap(kNextPage).run(0.3).forgetSent();
  tap(kNextPage);
  EXPECT_EQ(GlobelValue::resourcePage, 2);
  tap(kPreviousPage).run(0.3);
  EXPECT_EQ(r.timesSent<Packet_C2S_AreaResInfo>(), 0);
  EXPECT_TRUE(place(0)->visible() && !r.waiting());
}

TEST_F(Fields, AnOccupationWaitThatHasRunOutIsNotPaidFor) {
  open("CResDialog", "index", 7)
      .answer<Packet_S2C_OccuppancyInfo>(u32{0}, u32{0}, u32{5})
      .run(6)
      .tap("resource.occupy");
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_OccupyRes>(), 1);
}

TEST_F(Fields, AnOccupationWaitThatRunsOutUnderTheQuestionIsNotPaidFor) {
  open("CResDialog", "index", 7).answer<Packet_S2C_OccuppancyInfo>(u32{0}, u32{0}, u32{5}).tap("resource.occupy");
  r.run(6).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_DeleteCDTime>(), 0);
}

TEST_F(Fields, AWaitIsNotSoldToWhomHasNoRoom) {
  const std::tuple<u32, u32, int, u32> kCases[] = {{0, 125, 2, 0}, {2, 0, 0, 300}};  // full; barred, after a fight
  for (const auto& [barred, wait, held, fought] : kCases) {
    open("CResDialog", "index", 7).answer<Packet_S2C_OccuppancyInfo>(barred, u32{0}, wait);
    GlobelValue::updateResNums.fieldCount = held;
    setCooldown(Slot::Fight, fought);
    EXPECT_TRUE(tap("resource.occupy").toasted("resource.occupyFarmdisable")) << barred;
    EXPECT_FALSE(r.asked());
    r.tap("c52_1.png").run(4);
  }
}

TEST_F(Fields, TheOccupationWaitIsPaidOnceAndALimitStopsTheRest) {
  open("CResDialog", "index", 7).answer<Packet_S2C_OccuppancyInfo>(u32{0}, u32{0}, u32{125}).tap("resource.occupy");
  EXPECT_TRUE(r.sees("02:05"));
  tap("comfirm");
  GlobelValue::updateResNums.fieldCount = 2;
  EXPECT_TRUE(tap("resource.occupy").toasted("resource.occupyFarmdisable"));
  EXPECT_EQ(r.timesSent<Packet_C2S_DeleteCDTime>(), 1);

  GlobelValue::updateResNums.fieldCount = 1;
  EXPECT_TRUE(tap("resource.occupy").toasted("area.battle.win"));
  EXPECT_TRUE(runningSceneIs(kResourceScene));
}

TEST_F(Fields, OnlyTheDoubledOneIsOfferedAPatrol) {
  for (u8 field : {2, 3}) Packet_C2S_OccupyRes::of(kHome, 1, field).send();
  r.answered().withhold<Packet_C2S_DoubleResProduct>();
  open("CResDialog", "index", 2).tap("resource.double").tap("comfirm").tap(kClose);
  open("CResDialog", "index", 3);
  answersCome<Packet_C2S_DoubleResProduct>(r);
  EXPECT_TRUE(canTap("resource.double"));
  EXPECT_FALSE(canTap("resource.patrol"));
}

TEST_F(Fields, BringTheirYieldWhileHeHoldsThem) {
  Packet_C2S_OccupyRes::of(kHome, 1, 7).send();
  r.answered();
  const i64 food = player::food();
  r.run(250, 1);
  Packet_C2S_KeepActive().send();
  r.answered();
  EXPECT_EQ(player::food() - food, 4 * 1500 / 60);
  EXPECT_TRUE(open("CResDialog", "index", 7).sees("2:55:"));
  EXPECT_EQ(GlobelValue::updateResNums.fieldCount, 1);
  r.run(3 * 3600, 60);
  Packet_C2S_KeepActive().send();
  r.answered();
  EXPECT_EQ(player::food() - food, 3 * 1500);
  EXPECT_EQ(GlobelValue::updateResNums.fieldCount, 0);
  EXPECT_TRUE(std::string(GlobelValue::areaResInfo.fields[7].ownerName).empty());
}

TEST_F(Fields, AnOccupationThatEndsLeavesHimNoButtons) {
  Packet_C2S_OccupyRes::of(kHome, 1, 7).send();
  r.answered();
  open("CResDialog", "index", 7);
  ASSERT_TRUE(canTap("resource.abandon"));
  r.run(3 * 3600 + 60, 60).answered().run(1.1).answered().run(0.3);
  EXPECT_FALSE(canTap("resource.abandon"));
  EXPECT_TRUE(canTap("resource.occupy"));
}

TEST_F(Fields, AMineBringsAllOfItsSilver) {
  Packet_C2S_OccupyRes::of(kHome, 1, 14).send();
  r.answered();
  const i64 silver = player::silver();
  for (int minute = 0; minute < 3; ++minute) {
    r.run(60, 1);
    Packet_C2S_KeepActive().send();
    r.answered();
  }
  EXPECT_EQ(player::silver() - silver, 3 * 10000 / 60);
}

TEST_F(Fields, APlunderBringsWhatTheFieldYields) {
  for (const auto& [field, food, silver] : {std::tuple{u8{7}, 12'000, 0}, {u8{14}, 0, 12'000}}) {
    const i64 foodBefore = player::food(), silverBefore = player::silver();
    Packet_C2S_PlunderRes::of(kAbroad, 1, field).send();
    r.answered();
    EXPECT_EQ(player::food() - foodBefore, food);
    EXPECT_EQ(player::silver() - silverBefore, silver);
  }
}

TEST_F(Fields, APlunderIsOfferedAsSoonAsTheProtectionEnds) {
  visitFields(kAbroad);
  open("CResDialog", "index", 6);
  GlobelValue::resOwnerInfo.protectLeft.start(3);
  r.answer(GlobelValue::resOwnerInfo).run(0.2);
  EXPECT_FALSE(canTap("resource.plunder"));
  r.run(4, 0.1);
  EXPECT_TRUE(canTap("resource.plunder"));
}

TEST_F(Fields, ABattleAfterAPlunderWithoutOneShowsAtOnce) {
  visitFields(kAbroad);
  open("CResDialog", "index", 6).tap("resource.plunder").answered().run(0.3);
  visitFields(kHome);
  open("CResDialog", "index", 7).run(0.6).tap("resource.occupy").answered().run(1);
  EXPECT_TRUE(r.toasted("area.battle.win"));
}

TEST_F(Fields, ABattleAfterARefusedGroupFightShowsAtOnce) {
  r.open("CCArmyGroupFightDialog").answered().tap("dialog.af.text1").answered().run(0.6);
  r.withhold<Packet_C2S_StartMutiNpcBattle>().tap("dialog.af.go").answer<Packet_S2C_BattleFaield>(u8{4}).run(0.2);
  r.tap("comfirm").run(0.6).tap("dialog.af.dismiss").answered().run(0.6).tap(kClose).run(0.2);
  open("CResDialog", "index", 7).run(0.6).tap("resource.occupy").answered().run(1);
  EXPECT_TRUE(r.toasted("area.battle.win"));
}

TEST_F(Fields, ARefusedPlunderDoesNotOfferAForeignFieldForOccupation) {
  visitFields(kAbroad).withhold<Packet_C2S_PlunderRes>();
  open("CResDialog", "index", 6).tap("resource.plunder").answer<Packet_S2C_BattleFaield>(u8{5}).run(0.1).tap("comfirm");
  EXPECT_TRUE(canTap("resource.plunder"));
  EXPECT_FALSE(canTap("resource.occupy"));
}

using OfficialPost = Traveller;

TEST_F(OfficialPost, PaysItsSalaryOnceADayAndOnlyIntoATreasuryWithRoom) {
  constexpr i64 kSalary = 60'000;
  r.logIn().open("CCOfficialDialog").answered();
  const i64 silver = player::silver(), cap = CCDataUitls::getMaxCoin(player::buildingLevel(1));
  GlobelValue::charInfo.silver = cap - kSalary + 1;
  EXPECT_TRUE(r.tap("lqfl").toasted("dialog.official.error2"));
  GlobelValue::charInfo.silver = cap - kSalary;
  r.withhold<Packet_C2S_DrawSalary>().tap("lqfl").answer<Packet_S2C_DrawSalary>(u8{1}).run(0.1);
  EXPECT_FALSE(r.toasted("60000"));

  GlobelValue::charInfo.silver = silver;
  EXPECT_TRUE(r.withhold<Packet_C2S_DrawSalary>(false).tap("lqfl").answered().toasted("60000"));
  EXPECT_EQ(player::silver(), silver + kSalary);
  r.tap("lqfl").tap(kClose).run(0.1).open("CCOfficialDialog").answered().tap("lqfl");
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawSalary>(), 2);
}

using Vassals = Traveller;

TEST_F(Vassals, TheChosenOneIsReleasedAndARefusalIsNotCelebrated) {
  r.logIn().withhold<Packet_C2S_GiveUpFollower>().open("UnderlingsDialog", {.z = 60}).answered().tapTag(4096 + 556);
  EXPECT_GE(r.find<CCOKDialog>()->z(), 60);
  auto reordered = GlobelValue::s_followerInfo;
  std::swap(reordered.followers[0], reordered.followers[1]);
  r.answer<Packet_S2C_LoadFollowerInfoById>(reordered).run(0.1).tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_GiveUpFollower>().vassalId, 9002u);

  r.forgetSent().answer<Packet_S2C_GiveUpFollower>(u8{1}).run(0.1);
  EXPECT_FALSE(r.toasted("dialog.official.text4") || r.waiting());
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadFollowerInfoById>(), 1);
}

TEST_F(Vassals, FindTheirPlacesOpenFromLevels120And180And240) {
  r.logIn().open("UnderlingsDialog").answered();
  for (auto [from, free] :
       {std::pair{120, "underlings.text10"}, {180, "underlings.text11"}, {240, "underlings.text12"}}) {
    for (int level : {from - 1, from}) {
      GlobelValue::buildings[player::kMainBuilding]->level = level;
      EXPECT_EQ(r.answer(Packet_S2C_LoadFollowerInfoById()).run(0.1).sees(free), level == from) << level;
    }
  }
}

TEST_F(Neighbours, FromAnotherAreaTheToolBarLeadsHome) {
  for (Feature map : {Feature::AreaMap, Feature::ResourceMap}) {
    map == Feature::AreaMap ? visitArea(kAbroad) : visitFields(kAbroad);
    enter(map, r.scene());
    arrive();
    EXPECT_EQ(GlobelValue::currWorldId, kHome);
  }
}

}  // namespace
