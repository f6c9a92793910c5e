// A newcomer's first hour.

#include "newcomer.h"

#include "evening.h"
#include "protocol/character.h"
#include "protocol/general.h"
#include "state/bag.h"
#include "state/generals.h"
#include "state/globel_value.h"

namespace {

TEST(Newcomer, PlaysThreeCampaignsByTheGuideAndTheButtonsAlone) {
  constexpr int kThirdCampaign = 3;
  PracticeServer server{paths::build()};
  Evening e{server};
  ASSERT_TRUE(e.reaches(Stage::City));
  const i64 gold = player::gold();
  ASSERT_TRUE(Newcomer{e.r}.playsUntil([] { return player::pass(kThirdCampaign); }));
  EXPECT_LT(player::gold(), gold);
  EXPECT_EQ(player::cityLevel(), 2);
  EXPECT_EQ(GlobelValue::getGeneralItems(GlobelValue::generalList.front()->generalId).size(), 2u);
}

}  // namespace
