// The first battle that a newcomer loses, and what he makes of it.

#include "host/server/sample.h"
#include "newcomer.h"
#include "protocol/campaign.h"
#include "protocol/ranking.h"
#include "state/globel_value.h"

namespace {

constexpr char kClose[] = "c52_1.png", kCity[] = "f55.png", kEquipment[] = "f58.png", kGenerals[] = "f59.png";

void train(Robot& r) {
  r.tap(kGenerals).answered().tap("训练").answered().tap("开始训练").answered().tap("突飞").answered();
}

// Nothing may be better than the shop.
void strengthen(Robot& r) {
  constexpr int kShop = 9;
  r.tap(kCity).settle().answered().tapBuilding(kShop).tap("升级").answered().tap(kClose);
  r.tap(kEquipment).answered().tap("强化").answered().tap("韩当").tap("提升一级").answered();
}

void sendASecondGeneral(Robot& r) {
  constexpr Vec kOpenPlace{382, 236};
  r.tap(kGenerals).answered().tap("招募").answered().tap("黄盖").answered().tap("招募").answered();
  r.tap("阵型").answered().tapAt(kOpenPlace).tap("黄盖").tap("上阵").answered();
}

struct Advice {
  const char *name, *text;
  void (*follow)(Robot&);
};
constexpr Advice kAdvice[] = {
    {"Train", "battelfailed.dialog.text6", train},
    {"Strengthen", "battelfailed.dialog.text16", strengthen},
    {"SendMore", "battelfailed.dialog.text36", sendASecondGeneral},
};

struct Defeat : testing::TestWithParam<Advice> {
  Robot r;
  Newcomer newcomer{r};

  bool isAdvised() const { return r.sees("battelfailed.dialog.text1"); }
  void close() {
    while (r.sees(kClose)) r.tap(kClose).settle().answered();
  }
  // As the enemy's window tells it.
  bool hasPowerEnough() {
    EXPECT_TRUE(newcomer.playsUntil([] { return catalogue::isOpen("CCArmyDialog"); }));
    r.answered().tap("lk.gl").answered().snapshot("strategy");
    const u32 least = GlobelValue::s_lowestPowerStrategy.guides.at(0).power;
    EXPECT_TRUE(r.sees(std::to_string(least)));
    r.tap("c272").settle();
    return GlobelValue::rankPowerAtriInfo.power >= int(least);
  }
};

TEST_P(Defeat, ComesAfterFifteenVictoriesAndItsAdviceWinsTheBattle) {
  constexpr int kFourthCampaign = 4;
  r.logIn([](Lord& lord) { lord = Lord::newcomer(lord.character.charId, "刘玄德", 2); }).enterCity();
  const i64 soldiers = player::soldiers();
  ASSERT_TRUE(newcomer.playsUntil([&] { return isAdvised(); }));
  size_t victories = 0;
  for (const auto& [campaign, stages] : r.lord().passed) victories += stages.size();
  EXPECT_EQ(victories, 15u);
  EXPECT_LT(player::soldiers(), soldiers);

  // Each defeat opens a page by chance.
  while (!r.sees(GetParam().text)) {
    close();
    ASSERT_TRUE(newcomer.playsUntil([&] { return isAdvised(); }));
  }
  close();
  EXPECT_FALSE(hasPowerEnough());
  GetParam().follow(r);
  r.snapshot(GetParam().name);
  close();
  EXPECT_TRUE(hasPowerEnough());
  EXPECT_TRUE(newcomer.playsUntil([&] { return player::pass(kFourthCampaign) || isAdvised(); }));
  EXPECT_TRUE(player::pass(kFourthCampaign));
}

INSTANTIATE_TEST_SUITE_P(, Defeat, testing::ValuesIn(kAdvice), [](const auto& advice) { return advice.param.name; });

}  // namespace
