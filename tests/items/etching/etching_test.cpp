#include "protocol/etching.h"
#include "config/fight_power.h"
#include "config/lookups/state_lookups.h"
#include "host/server/sample.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/kit/list.h"

TOUR_WINDOWS("src/items/etching");

namespace {

constexpr Vec kFirstPiece{79, 380}, kSecondPiece{176, 380}, kFirstEtch{617, 370}, kFirstNotch{306, 239};
constexpr Vec kPiecePanel{400, 330};

u32 firstPiece() { return GlobelValue::getEtchedHouseItems().front()->dbId; }

int held(int kind, int ident) {
  for (const EtchedInfo& each : GlobelValue::etchedsStorageAll) {
    if (each.etchType == kind && each.etchId == ident) return each.count;
  }
  return 0;
}

TEST(Branding, DraggingAnEtchInAndOutChangesTheWearersPower) {
  Robot r;
  r.logIn([](Lord& lord) { lord.bag.resize(2); }).open("CEtchItemDialog").answered();
  FightPower::refreshPower();  // the practice server's figure is an estimate, which the first change would correct
  const i64 power = player::power();
  r.drag(kFirstEtch, kFirstEtch + Vec{100, 0});
  EXPECT_EQ(r.timesSent<Packet_C2S_EtchedHouseBrand>(), 0) << "it was let go inside the store";

  EXPECT_TRUE(r.drag(kFirstEtch, kPiecePanel).answered().snapshot("branded").sees("+30"));
  EXPECT_EQ(held(29, 3), 2);
  EXPECT_GT(player::power(), power);

  EXPECT_TRUE(r.tap("dialog.etch.text4").toasted("dialog.etch.text7"));
  r.drag(kFirstNotch, kFirstNotch + Vec{60, 0}).answered();
  EXPECT_EQ(held(29, 3), 3);
  EXPECT_EQ(player::power(), power);
}

TEST(Branding, ALateAnswerChangesThePieceThatWasAskedFor) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EtchedHouseBrand>().open("CEtchItemDialog").answered();
  r.tapAt({465, 50}).run(7.2, 0.1).tapAt(kSecondPiece).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_EtchedHouseBrand>(), 1);

  EXPECT_FALSE(r.answer<Packet_S2C_EtchedHouseBrand>(firstPiece(), i32{29}, i32{3}).run(0.1).sees("+30"));
  EXPECT_EQ(bag::findDetail(firstPiece())->etchStamp1, 3u);
  EXPECT_EQ(bag::findDetail(GlobelValue::getEtchedHouseItems()[1]->dbId)->etchStamp1, 0u);
  EXPECT_TRUE(r.tapAt(kFirstPiece).sees("+30"));
}

TEST(Branding, AnEtchIsInThePieceThoughTheWindowHasClosed) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EtchedHouseBrand>().open("CEtchItemDialog").answered();
  r.tapAt({465, 50}).tap("c52_1.png");
  answersCome<Packet_C2S_EtchedHouseBrand>(r);
  EXPECT_TRUE(r.open("CEtchItemDialog").answered().sees("+30"));
}

TEST(EtchStore, BreaksDownAndComposes) {
  Robot r;
  r.logIn().open("CCEtchedsStorageDialog").answered();
  EXPECT_TRUE(r.tapAt({715, 35}).sees("将3级攻击刻印分解为两个2级攻击刻印"));
  EXPECT_TRUE(r.tap("comfirm").answered().toasted("etched.storage.text10"));
  EXPECT_EQ(held(29, 2), 2);

  r.tap("etched.storage.text11").tap("comfirm").answered();
  EXPECT_EQ(held(30, 2), 2);
  EXPECT_EQ(held(29, 17), 2) << "the high quality has a button of its own";
  r.tap("etched.storage.text12").tap("comfirm").answered();
  EXPECT_TRUE(r.tap("etched.storage.text12").toasted("etched.storage.text13"));
}

TEST(EtchStore, StepsAHighEtchDownOnlyForEnoughJade) {
  Robot r;
  r.logIn([](Lord& lord) { lord.stocks[{cost_type::kOrange, 0}] = 34; }).open("CCEtchedsStorageDialog").answered();
  EXPECT_TRUE(r.tapAt({251, 386}).tapAt({715, 35}).sees("花费 35 橙晶"));
  EXPECT_TRUE(r.tap("comfirm").toasted("etched.zhuzao.text12"));
  r.tell([](Reply& reply) { reply.lord.gain(cost_type::kOrange, 1); });
  r.tapAt({715, 35}).tap("comfirm").answered();
  EXPECT_EQ(held(29, 16), 2);
  EXPECT_EQ(GlobelValue::clientOrangeNum, 0);
}

TEST(EtchUpgrade, RaisesEtchesOfTheStoreAndOfPieces) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.item(1)->detail.etchStamp2 = 10;
    lord.item(1)->detail.etchStamp3 = 7;
  });
  EXPECT_TRUE(r.open("CCEtchedsUpgradeDialog").answered().snapshot("upgrade").sees("攻击+160") && r.sees("刘备"));
  r.tap("c207_1.png").tap("c206_1.png").tap("comfirm").answered();
  EXPECT_EQ(held(29, 16), 1);
  EXPECT_FALSE(r.sees("8000")) << "the price of one that is no longer chosen";

  for (int more = 0; more < 3; ++more) {
    r.find<ListView>()->pick(0);  // the chosen one has gone, and none is chosen until he taps
    r.tap("c207_1.png").answered();
  }
  EXPECT_EQ(bag::findDetail(1)->etchStamp2, 18u);
  EXPECT_FALSE(r.sees("刘备"));
}

TEST(EtchUpgrade, OfThreeEqualOnesTheNextIsChosen) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.stocks[{cost_type::kOrange, 0}] = 5000;
    lord.gain(30, 3, 9);
  });
  r.open("CCEtchedsUpgradeDialog").answered().find<ListView>()->pick(2);
  r.tap("c207_1.png").tap("c206_1.png").tap("comfirm").answered().tap("c207_1.png").answered();
  const auto sent = r.allSent<Packet_C2S_EtchedHouseStampUpgrade>();
  ASSERT_EQ(sent.size(), 2u);
  EXPECT_EQ(std::pair(sent[0].etchType, sent[0].etchId), std::pair(sent[1].etchType, sent[1].etchId));
}

TEST(EtchStore, NothingIsBrokenDownWhileTheStoreIsOnItsWay) {
  Robot r;
  r.logIn().open("CCEtchedsStorageDialog").answered().withhold<Packet_C2S_EtchedHouseInfo>();
  r.tap("etched.storage.text11").tap("comfirm").answered();
  EXPECT_FALSE(r.tapAt({715, 35}).asked());
}

}  // namespace
