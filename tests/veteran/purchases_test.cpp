// Whatever the player pays for: while the answer is out, a second tap orders nothing, and an answer that never comes
// leaves neither a waiting layer nor a dead button. And what he pays and gets is what the game says, also when he buys
// again.

#include "host/server/sample.h"
#include "protocol/keep_alive.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/arena.h"
#include "protocol/requests/city.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/sea.h"
#include "protocol/requests/shops.h"
#include "protocol/requests/tasks.h"
#include "protocol/requests/world.h"
#include "sea/ships/ship_prices.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/purse_check.h"
#include "support/robot.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace {

struct Purchase {
  const char* window;
  std::vector<const char*> first;  // what he taps before
  const char* pay;
  u32 request;
};
void PrintTo(const Purchase& purchase, std::ostream* out) { *out << purchase.window << ": " << purchase.pay; }

const Purchase kPurchases[] = {
    {"CCShopDialog", {}, "lk.gm", Packet_C2S_BuyEquipment::kId},
    {"CCNewMallDialog", {}, "dialog.shop.buy", Packet_C2S_ShopItemBuy::kId},
    {"CCRecruitDialog", {"曹操"}, "招募", Packet_C2S_RecruitGeneral::kId},
    {"CCTarvernDialog", {}, "行商", Packet_C2S_TavernTalkWithNpc::kId},
    {"CCTrainDialog", {}, "train.addslot", Packet_C2S_AddTrainSolt::kId},
    {"CCNewGeneralSoulInjectDialog",
     {"generalsoul.inject1"},
     "generalsoul.inject3",
     Packet_C2S_GeneralSoulLevelUp::kId},
    {"CCNewGeneralSoulResetDialog", {}, "generalsoul.reset8", Packet_C2S_GeneralSoulReset::kId},
    {"CCPlayJarDialog", {}, "c241_1.png", Packet_C2S_PlayJarbomb::kId},
    {"CCAthleticsDialog", {}, "athletics.res.text17", Packet_C2S_AthleticsChallengePlayer::kId},
};

class Purchases : public testing::TestWithParam<Purchase> {};

TEST_P(Purchases, GoOutOnceAndAgainWhenTheAnswerIsLost) {
  const Purchase& purchase = GetParam();
  const u32 request = purchase.request;
  Robot r;
  r.logIn().withhold(request).open(purchase.window).answered().run(0.5);
  for (const char* word : purchase.first) r.tap(word).answered();
  const auto order = [&] {
    r.tap(purchase.pay);
    if (r.asked()) r.tap("comfirm");
    r.run(0.2);
  };
  order();
  order();
  EXPECT_EQ(r.timesSent(request), 1);
  EXPECT_FALSE(r.run(31, 0.1).waiting());
  r.answer(Packet_S2C_KeepActive());  // the server has not stalled
  order();
  EXPECT_EQ(r.timesSent(request), 2) << r.describe();
}

INSTANTIATE_TEST_SUITE_P(, Purchases, testing::ValuesIn(kPurchases),
                         [](const auto& each) { return std::string(each.param.window); });

TEST(RepeatedPurchases, WhatAStallHasBroughtUnderTheQuestionIsPaidOnce) {
  const Purchase cases[] = {
      {"CCInvestmentDialog", {}, "dialog.investment.text2", Packet_C2S_BuyInvestment::kId},
      {"CCCityShapeChange", {"锦绣城"}, "city.shape.text9", Packet_C2S_CitySkinCost::kId},
      {"CCBorrowArrow", {}, "d1175.png", Packet_C2S_BorrowArrows_Calcul::kId},
      {"CCEveryStep", {}, "d909.png", Packet_C2S_ActivityDrawReward::kId},
      {"CCDaylyTaskDialog", {}, "dialog.task.finish", Packet_C2S_CompleteTaskImmediately::kId},
      {"CCAncientCityRewardDialog", {}, "d875.png", Packet_C2S_AncientCityChangeReward::kId},
      {"CityEnterScene", {}, "cities.battle.text146", Packet_C2S_CityDefenseBattleDrawRewardOnce::kId},
      {"IntimateDialog", {"woman3.png"}, "wifeandson.saybaybayExt", Packet_C2S_BosomFriendDearWith::kId},
  };
  for (const Purchase& purchase : cases) {
    Robot r;
    r.logIn().withhold(purchase.request).open(purchase.window).answered().run(0.5);
    for (const char* word : purchase.first) r.tap(word).answered();
    r.tap(purchase.pay).run(0.6).tap("comfirm").run(7.5, 0.1).tap(purchase.pay).run(0.6);
    EXPECT_TRUE(r.asked()) << purchase.window;
    answersCome(r, purchase.request).tap("comfirm").run(0.2);
    EXPECT_EQ(r.timesSent(purchase.request), 1) << purchase.window;
  }
}

TEST(RepeatedPurchases, CostALowerLordWhatTheGameAsksOfHim) {
  using Cost = std::pair<i64, i64>;  // gold and silver
  Robot r;
  r.logIn([](Lord& lord) {
    lord.levels[0] = 60;
    lord.levels[sea::kRepairYard] = 20;
    lord.character.vipLevel = 2;
    lord.character.bagCapacity = 199;
  });
  const auto costs = [&](const Packet& request) {
    const i64 gold = player::gold(), silver = player::silver();
    request.send();
    r.answered();
    return Cost(gold - player::gold(), silver - player::silver());
  };
  EXPECT_EQ(costs(Packet_C2S_DoubleResProduct()), Cost(0, 15'000));
  EXPECT_EQ(costs(Packet_C2S_PatrolRes()), Cost(10, 0));
  for (int gold : {10, 20, 30, 40, 50, 50}) EXPECT_EQ(costs(Packet_C2S_AthleticsBuyTimes()), Cost(gold, 0));
  for (int gold : {10, 50}) EXPECT_EQ(costs(Packet_C2S_AddWareHouseNum()), Cost(gold, 0));
  for (int silver : {665, 0}) EXPECT_EQ(costs(Packet_C2S_ShipRepair::of(2)), Cost(0, silver));
  EXPECT_EQ(costs(Packet_C2S_BuyFood::of(3)), Cost(0, 4)) << "3.75";
  EXPECT_EQ(costs(Packet_C2S_BuyEquipment::of(201)), Cost(420, 0)) << "the mall's, which sells for gold";
  constexpr u8 kByGold = 3;
  const u32 sword = r.lord().itemOfKind(151)->dbId;
  EXPECT_EQ(costs(Packet_C2S_RebuildEquip::of(sword, kByGold, 0, 0, 0)), Cost(100, 0)) << "free for higher VIPs";
  EXPECT_EQ(costs(Packet_C2S_NormalRebuildEq_Req::of(sword, 8, 12)), Cost(0, 1'100'000)) << "from 18 to 30";
  costs(Packet_C2S_WorkshopSelectCrit::of(2));
  EXPECT_EQ(costs(Packet_C2S_WorkShopProduce::of(0, 0)), Cost(0, 0)) << "the assistant does without the option";
  r.tell([](Reply& reply) { reply.lord.character.silver = 10; });
  EXPECT_EQ(costs(Packet_C2S_BuyFood::of(100)), Cost(0, 10)) << "the market shows what he can pay";
}

TEST(RepeatedPurchases, CostAndBringWhatTheGameSays) {
  constexpr struct {
    const char *window, *pay;
    int times;
  } kRepeated[] = {{"RCTreatureLayer", "额外挖宝", 3}, {"CCAncientCityMeetGoldMerchantDialog", "全部购买", 2}};
  Robot r;
  r.logIn();
  for (const auto& each : kRepeated) {
    r.open(each.window).answered().run(0.5);
    for (int time = 1; time <= each.times; ++time) {
      SCOPED_TRACE(std::string(each.pay) + " " + std::to_string(time));
      PurseCheck purse(r, each.window);
      purse.beforeTap();
      r.tap(each.pay);
      for (; r.asked(); r.tap("comfirm")) purse.beforeTap(), purse.readBox(nullptr);
      r.answered().run(0.5);
      purse.judge();
    }
  }
}

}  // namespace
