#include "generals/draws/draws.h"
#include "generals/draws/ten_draw_window.h"
#include "host/server/sample.h"
#include "protocol/bag.h"
#include "protocol/requests/account.h"
#include "protocol/warehouse.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/own_city.h"
#include "support/tables.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/generals/draws");

namespace {

using generals::CCNew10Choose;
using generals::Draw;
using Sale = Packet_C2S_SaleEquipmentFromWareHouse;

constexpr Vec kSilverOne{83, 200}, kSilverTen{208, 200}, kGoldOne{340, 200}, kGoldTen{465, 200},
    kExclusiveTen{725, 200};

Robot& openDraws(Robot& r) { return r.open("CCNewAppointDialog").answered(); }
Robot& drawTen(Robot& r) { return r.tapAt(kGoldTen).tap("comfirm"); }

Packet_S2C_AppointItem_Result silverResults(int count) {
  Packet_S2C_AppointItem_Result result;
  result.items.assign(count, {1, 0, 500});
  return result;
}

}  // namespace

TEST(DrawPrices, OnlyTheLargerSilverDrawOfAHighCityIsDearer) {
  for (auto [key, price] : {std::pair{"silver", "50000"}, {"silver10", "450000"}, {"gold", "50"}, {"gold10", "450"}})
    tables::putText(std::string("dialog.appoint.") + key + "cost", price);
  const std::tuple<Draw, i64, i64> cases[] = {
      {{Draw::kSilver, false}, 50'000, 50'000}, {{Draw::kSilver, true}, 450'000, 2'250'000},
      {{Draw::kGold, false}, 50, 50},           {{Draw::kGold, true}, 450, 450},
      {{Draw::kExclusive, false}, 200, 200},    {{Draw::kExclusive, true}, 1800, 1800}};
  for (const auto& [draw, before, from200] : cases) {
    setBuildingLevel(player::kMainBuilding, 199);
    EXPECT_EQ(draw.price(), before);
    setBuildingLevel(player::kMainBuilding, 200);
    EXPECT_EQ(draw.price(), from200);
  }
}

TEST(DrawPrices, TheFirstOfADayAreFreeAndPelletsCoverExclusiveOnes) {
  tables::putText("dialog.appoint.freetry", "5");
  const auto free = [] {
    return std::array{Draw{Draw::kSilver}.freeLeft(), Draw{Draw::kGold}.freeLeft(), Draw{Draw::kExclusive}.freeLeft()};
  };
  auto& today = GlobelValue::appointInfo;
  EXPECT_EQ(free(), (std::array<i64, 3>{5, 1, 3}));
  today.silverDrawsUsed = 4, today.goldDrawsUsed = 1, today.exclusiveFreeUsed = 2;
  EXPECT_EQ(free(), (std::array<i64, 3>{1, 0, 1}));

  for (auto [pellets, covered] : {std::pair{8, false}, {9, true}}) {
    GlobelValue::s_AddPelletNum.pelletValues[8] = pellets;
    EXPECT_EQ((Draw{Draw::kExclusive, true}.isCovered()), covered);
  }
  EXPECT_FALSE((Draw{Draw::kSilver, true}.isCovered()));
}

TEST(Draws, TenWithAutomaticSaleThenAgain) {
  Robot r;
  r.enterCity().tapBuilding(player::kSmithy).run(0.5).tap("委派").answered().run(0.5);
  r.tap("dialog.appoint.text11").tapAt({330, 330}).tap("dialog.appoint.autosell.text2").tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_AssistantSetting>(), 1);

  drawTen(r).answered().run(8).snapshot("ten");
  EXPECT_EQ(r.timesSent<Sale>(), 0);
  r.tap("dialog.appoint.text12").tap("comfirm").answered().run(4);
  EXPECT_EQ(r.timesSent<Sale>(), 4);
  r.tap("dialog.appoint.ok").answered();
  EXPECT_EQ(r.timesSent<Sale>(), 8);
  EXPECT_EQ(r.find<CCNew10Choose>(), nullptr);
  EXPECT_EQ(player::gold(), 50'000 - 2 * 450);
  EXPECT_TRUE(r.run(5).tapAt({20, 400}).snapshot("log").sees("明光铠*1"));
}

TEST(Draws, SettingsThatAreTooLongToSendStayAsTheyWere) {
  Robot r;
  const std::string settings = R"({"99":")" + std::string(1780, 'x') + R"("})";
  r.logIn();
  GlobelValue::assistantSetting_sendData = settings;
  r.open("CCNewSellSetting").tapAt({330, 330}).tap("dialog.appoint.autosell.text2");
  EXPECT_TRUE(r.sees("assistant.dialog.config"));
  EXPECT_TRUE(GlobelValue::assistantSetting_sendData == settings);
  EXPECT_EQ(r.timesSent<Packet_C2S_AssistantSetting>(), 0);
}

TEST(Draws, AGoodItemIsNotSoldUnasked) {
  Robot r;
  openDraws(r.logIn()).tapAt(kSilverOne).answered().tapAt(kGoldOne).answered();
  EXPECT_EQ(player::gold(), 50'000);
  const u32 armour = GlobelValue::appointItemsInfo.items.at(0).id;

  // Neither the log nor a multiple draw in between changes what the button sells.
  drawTen(r).answered().run(5).tap("dialog.appoint.ok").tap("cancel");
  EXPECT_TRUE(r.tap("dialog.appoint.text14").asked());
  r.withhold<Sale>()
      .tap("comfirm")
      .answer<Packet_S2C_SaleEquipmentFromWareHouse_Result>(u8{0}, armour, u32{0})
      .run(0.1);
  EXPECT_EQ(r.sent<Sale>().uid, armour);
  EXPECT_TRUE(r.toasted("[明光铠]"));
}

TEST(Draws, ALowerCityPaysLessForTenInSilver) {
  Robot r;
  openDraws(r.logIn([](Lord& lord) { lord.levels[player::kMainBuilding] = 199; }));
  const i64 silver = player::silver(), won = 2 * 8000;
  r.tapAt(kSilverTen).tap("comfirm").answered();
  EXPECT_EQ(player::silver(), silver - 450'000 + won);
}

TEST(Draws, AMultipleDrawNeverLocksTheGame) {
  Robot r;
  openDraws(r.logIn()).withhold<Packet_C2S_AppointItem>();
  drawTen(r).answer(silverResults(3)).run(0.1);
  EXPECT_EQ(r.find<CCNew10Choose>(), nullptr);

  // The bag may be full, and the server says nothing.
  EXPECT_TRUE(drawTen(r).run(7.3, 0.1).tapAt(kGoldTen).asked());
  r.tap("cancel");
  EXPECT_TRUE(r.answer(silverResults(10)).run(1).sees("dialog.appoint.text12"));
}

TEST(Draws, ADrawBeyondTheFreeOnesIsAskedFor) {
  Robot r;
  openDraws(r.logIn([](Lord& lord) { lord.character.gold = 49; }));
  GlobelValue::appointInfo.goldDrawsUsed = 2;
  EXPECT_TRUE(r.tapAt(kGoldOne).tap("comfirm").toasted("dialog.appoint.error2"));
  EXPECT_EQ(r.timesSent<Packet_C2S_AppointItem>(), 0);
}

TEST(Draws, PelletsCoverAnExclusiveTenOnceAGeneralIsChosen) {
  Robot r;
  openDraws(r.logIn([](Lord& lord) {
    lord.character.gold = 0;
    lord.stocks[{practice::stock::kDrawPellet, 0}] = 7;
  }));
  r.tapAt(kExclusiveTen).answered().tap("神吕布").answered().tap("c272_1.png");
  EXPECT_EQ(r.sent<Packet_C2S_ExWeaponAppoint_General>().generalId, 603u);

  GlobelValue::appointInfo.exclusiveDrawCount = 291;
  EXPECT_TRUE(r.tapAt(kExclusiveTen).toasted("exWeapon.text13"));
  GlobelValue::appointInfo.exclusiveDrawCount = 290;
  r.tapAt(kExclusiveTen).answered().run(5).tap("dialog.appoint.ok").snapshot("exclusive");
  EXPECT_EQ(r.sent<Packet_C2S_AppointItem>().drawKind, 3u);
  constexpr int kPieceOfHisHalberd = 29;
  EXPECT_GT(r.lord().owns(practice::stock::kDrawing, kPieceOfHisHalberd), 0);
  EXPECT_TRUE(r.tapAt({780, 390}).run(0.5).snapshot("wins").sees("exWeapon.text40"));
}

TEST(Draws, PelletsCoverTheNextExclusiveTenAsWell) {
  Robot r;
  openDraws(r.logIn([](Lord& lord) {
    lord.character.gold = 0;
    lord.stocks[{practice::stock::kDrawPellet, 0}] = 17;
  }));
  r.tapAt(kExclusiveTen).answered().tap("神吕布").answered().tap("c272_1.png");
  r.tapAt(kExclusiveTen).answered().run(5).tap("dialog.appoint.text12").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_AppointItem>(), 2);
  EXPECT_EQ(r.lord().owns(practice::stock::kDrawPellet), 0);
}

TEST(Draws, PelletsThatCoverATenTickNoQuestionAway) {
  Robot r;
  openDraws(r.logIn([](Lord& lord) { lord.stocks[{practice::stock::kDrawPellet, 0}] = 7; }));
  r.tapAt(kExclusiveTen).answered().tap("神吕布").answered().tap("c272_1.png");
  r.tapAt(kExclusiveTen).answered().run(5).tap("dialog.appoint.ok");
  EXPECT_TRUE(r.tapAt(kExclusiveTen).asked()) << "this one costs 1800";
  EXPECT_EQ(r.timesSent<Packet_C2S_AppointItem>(), 1);
}

TEST(Draws, ASecondQuickTapPaysForNoneBeforeHeHasSeenTheFirst) {
  Robot r;
  openDraws(r.logIn());
  for (int question : {76, 77}) setDontAskAgain(question);
  r.press(kGoldOne).lift().answered().press(kGoldOne).lift().answered();
  EXPECT_EQ(player::gold(), 50'000) << "only the first of the day is free";

  CCNew10Choose::m_bIsSkipAnimal = true;
  r.run(1).tapAt(kGoldTen).answered().run(1);
  constexpr Vec kAgain{580, 70};
  r.press(kAgain).lift().answered().press(kAgain).lift().answered();
  EXPECT_EQ(player::gold(), 50'000 - 2 * 450);
}

TEST(Draws, NothingIsDrawnBeforeItIsKnownWhatIsFree) {
  Robot r;
  openDraws(r.logIn()).tapAt(kGoldOne).answered().tap("c52_1.png").run(0.1).forgetSent();
  GlobelValue::appointInfo = {};  // as after a new start of the game
  r.withhold<Packet_C2S_LoadAppointInfo>().open("CCNewAppointDialog").run(0.3);
  EXPECT_EQ(r.tapAt(kGoldOne).timesSent<Packet_C2S_AppointItem>(), 0);
  EXPECT_TRUE(answersCome<Packet_C2S_LoadAppointInfo>(r).tapAt(kGoldOne).asked());
}
