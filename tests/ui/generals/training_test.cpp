#include "config/lookups/store_lookups.h"
#include "host/server/reply.h"
#include "host_window.h"
#include "protocol/character.h"
#include "protocol/requests/generals.h"
#include "state/player.h"
#include "support/own_city.h"
#include "ui/generals/navy_breakthrough.h"
#include "ui/generals/navy_card.h"
#include "ui/generals/training_panels.h"
#include "ui/widgets/general_tools.h"
#include "ui/widgets/text_input.h"

using namespace Protocol;
using practice::Lord;

namespace {

constexpr Vec kOneLevel{559, 61};

void nobodyTrains(Lord& lord) {
  lord.character.trainingCount = lord.character.seaTrainingCount = 0;
  for (auto& general : lord.generals) general.trainLeftSeconds = general.navyTrainLeftSeconds = 0;
}

TrainInfoPanel* showTraining(Robot& r) {
  auto* window = make<HostWindow>(em_GeneralType::Training);
  auto* training = window->add(make<TrainInfoPanel>(), {301, 195});
  window->generals->setTrainInfoPanel(training);
  r.show(window->listing({1, 2, 3})).run(0.1);
  return training;
}

void showNavy(Robot& r) {
  r.logIn([](Lord& lord) {
    nobodyTrains(lord);
    lord.generals.resize(1);
    lord.general(1)->navyLevel = 4;
    lord.general(1)->navyExp = 300;
  });
  auto* window = make<HostWindow>(em_GeneralType::SeaTraining);
  auto* card = window->add(make<CSeaGenInfoPanel>(), {142, 293});
  card->suddenFightPanel = window->add(make<CSeaSuddenFightPanel>(window->generals, nullptr), {479, 11});
  window->generals->setSeaGenInfoPanel(card);
  window->generals->setSeaTrainInfoPanel(window->add(make<CSeaTrainInfoPanel>(), {142, 11}));
  r.show(window->listing()).run(0.1);
}

void typeTarget(Robot& r, const std::string& level) {
  r.tap("train.onetufei.labeltufei").tap(r.find<TextFieldTTFDefaultTest>()->field()).type("\b\b\b" + level);
}

TEST(Training, StartsAndEndsAndOffersAPlaceWhenAllAreTaken) {
  Robot r;
  r.logIn([](Lord& lord) {
    nobodyTrains(lord);
    lord.character.trainSlots = 1;
    lord.character.vipLevel = 0;
    lord.levels[0] = 200;
  });
  int bought = 0;
  showTraining(r)->setTrainDialog(Callback<>::unowned([&] { ++bought; }));
  r.tap("train.start").answered().run(0.1).snapshot("training");
  EXPECT_TRUE(r.sees("主城250级或VIP5开启"));
  r.tap("关羽").tap("train.start").tap("comfirm");
  EXPECT_EQ(bought, 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_AddTrainGeneral>(), 1);

  r.tap("刘备").tap("train.endtrain").tap("comfirm").answered().run(0.1);
  EXPECT_TRUE(r.sees("train.start"));
  EXPECT_EQ(GlobelValue::charInfo.trainingCount, 0);
}

TEST(Training, ItsModeFollowsTheVipLevelOrTheCity) {
  for (auto [vip, city, mode] :
       {std::array{0, 149, 1}, {0, 150, 2}, {3, 200, 3}, {4, 1, 3}, {0, 999, 4}, {5, 1, 4}, {6, 1, 5}}) {
    GlobelValue::charInfo.vipLevel = vip;
    setBuildingLevel(0, city);
    EXPECT_EQ(TrainingPanel::getTrainLevel(), mode) << vip << " " << city;
  }
}

TEST(Training, ARunThatIsOverDoesNotComeBackForThoseItSkipped) {
  Robot r;
  r.logIn([](Lord& lord) {
    nobodyTrains(lord);
    lord.general(2)->level = lord.cityLevel();
  });
  showTraining(r)->initTrainHeroInfo({2, 3, 4}, 1, 1);
  for (int step = 0; step < 3; ++step) r.answered().run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_AddTrainGeneral>(), 2);

  roster::findGeneral(2)->level = 1;
  r.tap("train.start").answered().run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_AddTrainGeneral>(), 3);
  EXPECT_EQ(r.sent<Packet_C2S_AddTrainGeneral>().generalId, 1u);
  EXPECT_EQ(r.sent<Packet_C2S_AddTrainGeneral>().intensity, 0) << "the run's dear ways were for the run";
}

TEST(Navy, TrainsAndBreaksThroughOneLevelAndThenSeveral) {
  Robot r;
  showNavy(r);
  r.snapshot("navy").tapAt(kOneLevel);
  EXPECT_TRUE(r.sees("300/800"));
  EXPECT_TRUE(r.sees("41"));
  EXPECT_TRUE(r.toasted("error.train.error4"));

  const i64 merit = player::merit();
  r.tap("train.start").answered().run(0.1).tapAt(kOneLevel).answered().run(0.1);
  EXPECT_EQ(player::merit(), merit - 41);
  EXPECT_EQ(r.sent<Packet_C2S_AddTrainGeneral>().kind, 1);
  EXPECT_EQ(roster::findGeneral(1)->navyLevel, 5u);

  typeTarget(r, "7");
  EXPECT_TRUE(r.sees("254"));  // (1250 + 1800) / 12
  r.tap("train.onetufei.text06").answered().run(1.1);
  EXPECT_EQ(r.sent<Packet_C2S_SuddenFlight>().levels, 2u);
  EXPECT_EQ(player::merit(), merit - 41 - 254);
  EXPECT_FALSE(catalogue::isOpen("SeaOneSuddenFightPanel"));
}

TEST(Navy, BuysNothingForAGeneralWhoHasPassedTheTargetMeanwhile) {
  Robot r;
  showNavy(r);
  r.tap("train.start").answered().run(0.1);
  typeTarget(r, "5");
  roster::findGeneral(1)->navyLevel = 6;
  r.tap("train.onetufei.text06");
  EXPECT_EQ(r.timesSent<Packet_C2S_SuddenFlight>(), 0);
}

TEST(Navy, HisCardShowsTheLookThatHeWears) {
  constexpr u32 kGardenLook = 101;
  Robot r;
  showNavy(r);
  const auto ordinary = [&r] { return r.sees("Image/" + StoreLookups::getGeneralInfo(1).text("icon")); };
  ASSERT_TRUE(ordinary());
  Packet_C2S_ExtraGeneralSkinUse::of(kGardenLook, 1).send();
  r.answered().run(0.1);
  EXPECT_TRUE(r.sees(GeneralTools::getGeneralHeadIconPath(1)));
  EXPECT_FALSE(ordinary());
}

}  // namespace
