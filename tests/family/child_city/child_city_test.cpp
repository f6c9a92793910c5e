#include "../children_play.h"
#include "family/child_city/city_choice.h"
#include "family/child_city/city_scene.h"
#include "family/child_city/target_cards.h"
#include "host/player/sight.h"
#include "protocol/general.h"
#include "protocol/keep_alive.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/kept.h"

namespace {

void settleInCity(Robot& r, const std::string& = {}) {
  Packet_C2S_RedChildCityRefresh::of(2).send();
  Packet_C2S_RedChildCityChoose::of(2, 2).send();
  Packet_C2S_RedChildCityChildInfo::of(2).send();
  Packet_C2S_RedChildCityNextSeason::of(2).send();
  r.answered();
  family::RedChildCityScene::takeCity();
}

Robot& readGuide(Robot& r) {
  EXPECT_TRUE(r.untilSees("1/3"));
  r.settle().run(1).tapAt({450, 90}).snapshot("guide2").tapAt({450, 90}).snapshot("guide3");
  return r.tap("wifeandson.city.instruction.text1");
}

}  // namespace

TOUR_WINDOWS(
    "src/family/child_city", .prepare = settleInCity, .serve = [](Robot& r, const std::string&) {
      // The guide's way out lies on its last page.
      if (r.sees("a990.png")) r.tapAt({450, 90});
    });

TEST(ChildCity, AChildGovernsASeasonAndComesHome) {
  Robot r;
  press(walkHome(r), "d857_2.png").tap("安国").tap("wifeandson.advance");
  const i64 lotus = r.lord().owns(practice::stock::kSnowLotus);
  agree(r, "wifeandson.advance.text8").tap("襄阳").snapshot("cities").tapAt({520, 110});
  readGuide(press(r, "wifeandson.advance.text12"));
  EXPECT_TRUE(r.tap("wifeandson.city.cityinfo14").toasted("wifeandson.city.backhome2"));
  const auto glows = [&r] {
    return std::ranges::any_of(r.nodes(), [](Node* node) { return sight::pictureOf(node).starts_with("QT201_"); });
  };
  EXPECT_TRUE(glows()) << "where to begin";

  agree(r.tap("wifeandson.city.text2"), "屯田");
  EXPECT_TRUE(r.sees("144/575") && r.sees("31/32") && r.toasted("农业提升14点"));
  r.tap("c272_1.png").tap("c412_1.png").snapshot("city").tap("d1111.png");
  EXPECT_FALSE(press(r, "wifeandson.city.explore2").sees("d1111.png"));

  agree(r.tapAt({240, 40}), "wifeandson.city.treature6").snapshot("dug");
  EXPECT_TRUE(r.sees("2/3") && r.sees("火攻"));
  agree(r.tap("c272_1.png").tap("wifeandson.city.text5"), "comfirm");
  ASSERT_TRUE(r.untilSees("wifeandson.city.seasonconclusion2"));
  EXPECT_TRUE(r.tap("wifeandson.city.seasonconclusion2").run(1).sees("第1年  夏"));
  EXPECT_FALSE(glows());

  EXPECT_TRUE(r.tap("wifeandson.city.cityinfo14").sees("雪莲135、灵芝54、何首乌14"));
  press(r, "comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_GeneralSchoolChildReBuildSkill>().childSlot, 3u);
  EXPECT_TRUE(r.untilSees("wifeandson.out222"));
  EXPECT_EQ(r.lord().owns(practice::stock::kSnowLotus), lotus - 750 + 135);
}

TEST(ChildCity, ASecondQuickTapPassesNoCitiesOverUnseen) {
  Robot r;
  Packet_S2C_RedChildCityInfo offer;
  offer.childIndex = 2;
  offer.refreshCharged = 1;
  offer.cityIds = {1, 2};
  r.logIn().answer(offer).open("RedChildChooseCityLayer").withhold<Packet_C2S_RedChildCityRefresh>();
  family::RedChildChooseCityLayer::isShowRefresh = false;
  r.run(1);
  for (int tap = 0; tap < 2; ++tap) r.press({444, 73}).lift().answer(offer).run(0.15);
  EXPECT_EQ(r.timesSent<Packet_C2S_RedChildCityRefresh>(), 1);
  EXPECT_TRUE(r.toasted("花费200黄金")) << "he isn't asked any more";
}

TEST(ChildCity, ASecondQuickTapDigsForNoMoreGold) {
  using Dig = Packet_C2S_RedChildCityTreature;
  Robot r;
  settleInCity(r.logIn());
  readGuide(r.open("RedChildCityScene")).tapAt({240, 40});
  r.tap("wifeandson.city.treature8").tap("c206_1.png").tap("comfirm").answered().run(1).forgetSent();
  for (int tap = 0; tap < 2; ++tap) r.press({560, 70}).lift().answered().run(0.1);
  EXPECT_EQ(r.timesSent<Dig>(), 1);
  EXPECT_TRUE(r.toasted("黄金，挖宝")) << "he isn't asked any more";
}

TEST(ChildCity, WhoIsNotAskedAboutGuidanceIsToldItsPrice) {
  Robot r;
  settleInCity(r.logIn());
  r.open("RCPolicyLayer").run(0.6).tapTag(RedChildData::kGuidanceBase + 1).tap("c206_1.png").tap("comfirm").answered();
  EXPECT_TRUE(r.tapTag(RedChildData::kGuidanceBase + 2).toasted("花费200黄金，指点"));
}

TEST(ChildCity, NothingIsPaidTwiceAndTheLastSeasonEndsInASkill) {
  Robot r;
  settleInCity(r.logIn());
  readGuide(r.open("RedChildCityScene")).withhold<Packet_C2S_RedChildCityTreature>();
  agree(r.tapAt({240, 40}), "wifeandson.city.treature8");
  EXPECT_FALSE(r.tap("wifeandson.city.treature8").asked());
  r.run(31, 0.5).tap("c272_1.png").withhold<Packet_C2S_GeneralSchoolChildReBuildSkill>();
  agree(r, "wifeandson.city.cityinfo14").tap("comfirm").tap("cancel");
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolChildReBuildSkill>(), 1);

  r.withhold<Packet_C2S_RedChildCityChildInfo>().answer<Packet_S2C_RedChildEnterNextSeason>(2u, 8u);
  ASSERT_TRUE(r.untilSees("wifeandson.qinyuanlist"));
  r.settle().run(0.1).answer<Packet_S2C_RedChildInfoReturn>(2u, 4u, 8u, 0u).run(0.1).tap("wifeandson.awaken.text37");
  agree(r, "wifeandson.awaken.text39").run(11);  // until the answer that was kept back counts as lost
  EXPECT_EQ(r.sent<Packet_C2S_RedChildCityChooseSkill>().skillId, 8u);
  EXPECT_EQ(RedChildData::m_rc_achivementsdata[2], std::vector{562});
  EXPECT_TRUE(waveAway(r).snapshot("achievements").sees("wifeandson.achievementget"));
}

TEST(ChildCity, ASeasonThatBeginsUnderTheQuestionIsNotSkipped) {
  using NextSeason = Packet_C2S_RedChildCityNextSeason;
  Robot r;
  settleInCity(r.logIn());
  NextSeason::of(2).send();  // the last free one, so that all others cost the same
  readGuide(r.answered().open("RedChildCityScene")).forgetSent().withhold<NextSeason>();
  const auto change = [&]() -> Robot& { return r.tap("wifeandson.city.text5").run(0.6); };
  change().tap("comfirm").tap("comfirm").run(31, 0.5);
  EXPECT_TRUE(change().asked());
  answersCome<NextSeason>(r).run(0.6);
  for (int box = 0; box < 2 && r.asked(); ++box) r.tap("comfirm").run(0.6);
  EXPECT_EQ(r.timesSent<NextSeason>(), 1);
}

TEST(ChildCity, GuidanceThatHasComeUnderTheQuestionIsNotPaidForAgain) {
  using Guide = Packet_C2S_RedChildCityGuide;
  Robot r;
  settleInCity(r.logIn());
  for (int policy : {1, 2}) Guide::of(2, policy).send();  // all that follow cost the same
  r.answered().open("RCPolicyLayer").run(0.6).forgetSent().withhold<Guide>();
  const auto guide = [&]() -> Robot& { return r.tapTag(RedChildData::kGuidanceBase + 3).run(0.6); };
  guide().tap("comfirm").run(31, 0.5);
  EXPECT_TRUE(guide().asked());
  answersCome<Guide>(r).run(0.6).tap("comfirm");
  EXPECT_EQ(r.timesSent<Guide>(), 1);
}

TEST(ChildCity, ASeasonTakesWhatItsQuestionNames) {
  Robot r;
  settleInCity(r.logIn());  // with the first of two free changes
  for (int price : {0, 200}) {
    const auto purse = [&] {
      return std::array{r.lord().owns(2), r.lord().owns(55), r.lord().owns(56), r.lord().owns(57)};
    };
    auto expected = purse();
    for (int i = 0; int cost : {price, 750, 300, 80}) expected[i++] -= cost;
    Packet_C2S_RedChildCityNextSeason::of(2).send();
    r.answered();
    EXPECT_EQ(purse(), expected) << price;
  }
}

TEST(ChildCity, EightSeasonsRaiseTheGovernorAsTheCityPromises) {
  Robot r;
  settleInCity(r.logIn());
  const family::Child before = child(2);
  for (int drill = 0; drill < 6; ++drill) Packet_C2S_RedChildCityPolicy::of(2, 2).send();  // from 220 to 304
  EXPECT_FALSE(RedChildData::isFinished(2, 2));
  for (u32 season = 1; season < RedChildData::kSeasons; ++season) Packet_C2S_RedChildCityNextSeason::of(2).send();
  r.answered();
  EXPECT_TRUE(RedChildData::isFinished(2, 2)) << "300 were asked for";
  EXPECT_FALSE(RedChildData::isFinished(2, 3));
  EXPECT_DOUBLE_EQ(child(2).leader, before.leader + 1.5);
  EXPECT_NEAR(child(2).leaderIncrease, before.leaderIncrease + 0.03, 1e-6);
}

TEST(ChildCity, TreasuresBonusesAndPricesFollowTheValues) {
  Robot r;
  deliver(Packet_S2C_RedChildInfoReturn::kId, 0u, 1u, 0u, 0u);
  auto& values = RedChildData::m_rc_policydata[0];
  for (auto [sum, plain, golden] : {std::array{240, 0, 0}, {2240, 10, 4}, {2540, 11, 5}}) {
    values[3] = sum;
    EXPECT_EQ(RedChildData::getRedChildTreatureNum(0), plain);
    EXPECT_EQ(RedChildData::getRedChildGoldTreatureNum(0), golden);
  }
  for (const auto& [key, value, quality, bonus] :
       {std::tuple{4, 701, 3, 1.5f}, {4, 801, 3, 2}, {6, 801, 3, 0.05f}, {1, 216, 2, 0.04f}}) {
    values[key] = value;
    EXPECT_FLOAT_EQ(RedChildData::getRedChildAddGenerakAttri(0, key, quality), bonus) << key << ", " << value;
  }
  values = {{1, 65}, {2, 64}, {14, 50}};
  EXPECT_FLOAT_EQ(RedChildData::getRedChildAddGenerakAttri(0, 1, 1), 0.02f);
  EXPECT_EQ(RedChildData::getRedChildAddGenerakAttri(0, 2, 1), 0);
  EXPECT_EQ(RedChildData::getRedChildAddGenerakAttri(0, 1, 4), 0);
  EXPECT_EQ(RedChildData::getRedChildTeachPrice(0), 200);
  EXPECT_EQ(RedChildData::TickOutFontColor("a<b>c</b>d>e<f>g"), "acd>e");
}

TEST(ChildCity, AnIncidentStaysOpenUntilItsOwnAnswer) {
  Robot r;
  settleInCity(r.logIn());
  r.withhold<Packet_C2S_RedChildCityExploreFinish>().answer<Packet_S2C_RedChildEventFinish>(2u, 5u).run(0.1);
  EXPECT_TRUE(r.open("RCExploreLayer").run(0.2).sees("wifeandson.city.explore2"));
  r.tap("wifeandson.city.explore2").answer<Packet_S2C_RedChildEventFinish>(2u, 11u).run(0.1);
  EXPECT_FALSE(r.sees("wifeandson.city.explore2"));
}

TEST(ChildCity, AnAnswerCountsThoughItsPageHasClosed) {
  Robot r;
  settleInCity(r.logIn());
  readGuide(r.open("RedChildCityScene")).answer<Packet_S2C_RedChildExploreReturn>(2u, 11u).run(0.1).forgetSent();
  r.withhold<Packet_C2S_RedChildCityExploreFinish>().tap("d1111.png").tap("wifeandson.city.explore2").tap("c272_1.png");
  EXPECT_FALSE(answersCome<Packet_C2S_RedChildCityExploreFinish>(r).sees("d1111.png"));

  r.withhold<Packet_C2S_RedChildCityTreature>().tapAt({240, 40}).tap("wifeandson.city.treature8");
  r.tap("comfirm").tap("c272_1.png");
  EXPECT_TRUE(answersCome<Packet_C2S_RedChildCityTreature>(r).toasted("wifeandson.city.treature12"));

  r.withhold<Packet_C2S_GeneralSchoolChildReBuildSkill>().tap("wifeandson.city.cityinfo14").tap("comfirm");
  answersCome<Packet_C2S_GeneralSchoolChildReBuildSkill>(r.tap("cancel"));
  EXPECT_TRUE(r.untilSees("wifeandson.out222")) << "he would govern a city that his child has left";
}

TEST(ChildCity, AChildThatIsHomeIsNotCalledHomeAgain) {
  Robot r;
  settleInCity(r.logIn());
  family::childAt(2)->homecoming = 5;
  readGuide(r.open("RedChildCityScene")).withhold<Packet_C2S_GeneralSchoolChildRebuild>();
  press(r.tap("wifeandson.city.cityinfo14"), "wifeandson.city.backhome5").run(31, 0.5);
  r.answer(Packet_S2C_KeepActive()).tap("wifeandson.city.backhome5").run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolChildRebuild>(), 2);
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolChildReBuildSkill>(), 1) << "it would lose its awakening";
}

TEST(ChildCity, WhoNeedsNoQuestionForPointsIsStillAskedForGold) {
  Robot r;
  settleInCity(r.logIn());
  readGuide(r.open("RedChildCityScene")).tap("wifeandson.city.text2").withhold<Packet_C2S_RedChildCityPolicy>();
  const auto leave = [&](u32 points) -> Robot& {
    Packet_S2C_RedChildPolicyInfo values;
    values.childKey = 2;
    values.affairs = {{RedChildData::kActionPoints, points}};
    return r.answer(values).answer<Packet_S2C_RedChildPolicyReturn>(14u, 1u).run(0.2);
  };
  leave(3).tap("屯田").tap("c206_1.png").tap("comfirm");
  leave(2).tap("屯田");
  EXPECT_EQ(r.timesSent<Packet_C2S_RedChildCityPolicy>(), 2);
  EXPECT_TRUE(leave(1).tap("屯田").asked() && r.sees("50黄金"));
}

TEST(ChildCity, WhoCannotPayForAPolicyIsToldSo) {
  Robot r;
  settleInCity(r.logIn([](Lord& lord) { lord.character.gold = 49; }));
  Packet_S2C_RedChildPolicyInfo values;
  values.childKey = 2;
  values.affairs = {{RedChildData::kActionPoints, 1}};
  readGuide(r.open("RedChildCityScene")).answer(values).run(0.1).tap("wifeandson.city.text2");
  agree(r, "屯田");
  EXPECT_TRUE(r.toasted("goldNotEnough"));
  EXPECT_EQ(r.timesSent<Packet_C2S_RedChildCityPolicy>(), 0);
}

TEST(ChildCity, TheSeasonsLastPointWhichNoPolicyTakesHoldsNobodyUp) {
  Robot r;
  settleInCity(r.logIn());
  const auto leave = [&r](u32 points) -> Robot& {
    Packet_S2C_RedChildPolicyInfo values;
    values.childKey = 2;
    values.affairs = {{RedChildData::kActionPoints, points}};
    return r.answer(values).run(0.1).tap("wifeandson.city.text5").tap("comfirm").run(0.6);
  };
  readGuide(r.open("RedChildCityScene"));
  EXPECT_TRUE(leave(2).sees("wifeandson.city.text15"));
  r.tap("cancel");
  EXPECT_FALSE(leave(1).sees("wifeandson.city.text15"));
}

TEST(ChildCity, TheTargetsStayWhereHeReadsThem) {
  Robot r;
  settleInCity(r.logIn());
  std::string table;
  for (int id = 1; id <= 10; ++id) table += strf(R"(<Requirement ident="%d" isSingle="1" name="x" desc="y"/>)", id);
  tables::put(XML_NAME::RequirementIncident, "<Requirements>" + table + "</Requirements>");
  readGuide(r.open("RedChildCityScene")).tap("c412_1.png");
  auto* targets = r.find<family::TargetCards>();
  ASSERT_GT(targets->contentSize().height, targets->viewSize().height + 20);
  scrollTo(*targets, 20);
  Packet_C2S_RedChildCityPolicy::of(2, 1).send();
  r.answered().run(0.1);
  EXPECT_EQ(scrolled(*targets), 20);
}

TEST(ChildCity, AChildThatHasGoneThereIsNotSentAgain) {
  Robot r;
  press(openSchool(r.logIn()), "安国").tap("wifeandson.advance");
  agree(r, "wifeandson.advance.text8").tap("襄阳").tapAt({520, 110}).withhold<Packet_C2S_RedChildCityChildInfo>();
  r.tap("wifeandson.advance.text12").answered().run(31, 0.5).withhold<Packet_C2S_RedChildCityChildInfo>(false);
  EXPECT_TRUE(r.tap("wifeandson.advance.text12").untilSees("1/3")) << "the city's guide";
  EXPECT_EQ(r.timesSent<Packet_C2S_RedChildCityChoose>(), 1);
}

TEST(ChildCity, AChoiceThatIsOutCannotBeLeft) {
  Robot r;
  press(openSchool(r.logIn()), "安国").tap("wifeandson.advance");
  agree(r, "wifeandson.advance.text8").tap("襄阳").tapAt({520, 110});
  r.withhold<Packet_C2S_RedChildCityChoose>().tap("wifeandson.advance.text12").tap("c272_1.png").run(0.1);
  answersCome<Packet_C2S_RedChildCityChoose>(r).answered();
  EXPECT_TRUE(r.untilSees("1/3")) << "the city's guide";
}

TEST(ChildCity, PoliciesAndGuidanceBringWhatTheirQuestionsTell) {
  for (const auto& [city, least, most, guidance] : {std::tuple{1, 8, 10, 50}, {2, 12, 15, 75}, {4, 16, 20, 100}}) {
    Robot r;
    r.logIn();
    const auto value = [&](const Protocol::Packet& request) {
      const int before = RedChildData::getRedChildPolicyValue(2, 1);
      request.send();
      r.answered();
      return RedChildData::getRedChildPolicyValue(2, 1) - before;
    };
    Packet_C2S_RedChildCityChoose::of(2, city).send();
    Packet_C2S_RedChildCityChildInfo::of(2).send();
    r.answered();
    const int gain = value(Packet_C2S_RedChildCityPolicy::of(2, 1));
    EXPECT_TRUE(gain >= least && gain <= most) << gain << " in city " << city;
    EXPECT_EQ(value(Packet_C2S_RedChildCityGuide::of(2, 1)), guidance);
    EXPECT_EQ(RedChildData::getRedChildPolicyValue(2, RedChildData::kGuidanceBase + 1), guidance);
  }
}

TEST(ChildCity, WhatTheChildHasLearntThereIsNotForgotten) {
  Robot r;
  settleInCity(r.logIn());
  Packet_C2S_RedChildCityTreature::of(2, 0).send();
  r.answered().open("CChildSkillItemDialog").tapTag(2).tap("c68_1.png").answered();
  EXPECT_EQ(r.sent<Packet_C2S_RedChildUseItem>().childIndex, 2u);
  RedChildData::m_rc_skilldata.clear();  // as when the game starts anew
  Packet_C2S_RedChildCityChildInfo::of(2).send();
  r.answered();
  EXPECT_EQ(RedChildData::m_rc_skilldata[2], (std::vector{6, 7}));
}

TEST(ChildCity, OneChildGovernsAtATime) {
  Robot r;
  logInWith(r, [](std::vector<family::Child>& all) { all[1].stage = ChildStage::kAwakenedGeneral; });
  settleInCity(r);
  press(openSchool(r), "银屏").tap("wifeandson.advance");
  EXPECT_TRUE(agree(r, "wifeandson.advance.text8").toasted("wifeandson.advance.text20"));
}

TEST(ChildCity, AGovernorWhoServesHimKnowsWhatItHasLearnt) {
  constexpr u32 kSkill = 6;
  Robot r;
  r.logIn();
  const u32 general = child(2).generalId;
  Packet_C2S_RecruitGeneral::of(general).send();
  r.answered();
  settleInCity(r);
  const u16 leader = roster::findGeneral(general)->leader;
  for (u32 season = 1; season < RedChildData::kSeasons; ++season) Packet_C2S_RedChildCityNextSeason::of(2).send();
  Packet_C2S_RedChildCityChooseSkill::of(2, kSkill).send();
  Packet_C2S_AllGeneralInfo().send();
  r.answered();
  EXPECT_GT(roster::findGeneral(general)->leader, leader);
  EXPECT_EQ(roster::findGeneral(general)->skillId, kSkill);
}

TEST(ChildCity, ToTravelAgainGivesBackWhatTheLastCityBrought) {
  Robot r;
  settleInCity(r.logIn());
  const double leader = child(2).leader;
  for (u32 season = 1; season < RedChildData::kSeasons; ++season) Packet_C2S_RedChildCityNextSeason::of(2).send();
  Packet_C2S_RedChildCityChooseSkill::of(2, 8).send();
  r.answered();
  EXPECT_GT(child(2).leader, leader);
  Packet_C2S_GeneralSchoolChildRebuild::of(2, 5).send();
  r.answered();
  EXPECT_EQ(child(2).leader, leader);
}

TEST(ChildCity, EachChildHasItsOwnFreeOffers) {
  Robot r;
  logInWith(r, [](std::vector<family::Child>& all) { all[1].stage = ChildStage::kAwakenedGeneral; });
  const u64 gold = r.lord().character.gold;
  for (u32 child : {2, 2, 1, 1}) Packet_C2S_RedChildCityRefresh::of(child).send();
  r.answered();
  EXPECT_EQ(r.lord().character.gold, gold);
  Packet_C2S_RedChildCityRefresh::of(2).send();
  r.answered();
  EXPECT_EQ(r.lord().character.gold, gold - 200);
}
