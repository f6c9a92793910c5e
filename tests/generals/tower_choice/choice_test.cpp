#include "host/server/sample.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "support/tables.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/generals/tower_choice");

using Recruit = Packet_C2S_RecruitTowerGeneral;

namespace {

constexpr Vec kChoose{610, 50};

int closedCards(const Robot& r) {
  const std::string shown = r.describe();
  int count = 0;
  for (size_t at = 0; (at = shown.find("d735.png", at)) != shown.npos; ++at) ++count;
  return count;
}

}  // namespace

TEST(TowerChoice, EachCardHasItsOwnPriceAndFloor) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.generalSoul = 8000; });
  foldIcons(r.enterCity()).tapBuilding(19).run(0.5).tapTag(3).answered();
  EXPECT_FALSE(r.sees("3000"));  // the card of another country
  const int closed = closedCards(r);
  EXPECT_TRUE(r.snapshot("item_card").tapAt(kChoose).answered().sees("6000"));
  EXPECT_EQ(r.sent<Recruit>().cardId, 3u);
  EXPECT_EQ(closedCards(r), closed - 1);
  EXPECT_TRUE(r.tapAt(kChoose).toasted("tower.generalChoose.notice1"));
  EXPECT_EQ(r.timesSent<Recruit>(), 1);
}

TEST(TowerChoice, OnlyTheNextCardCanBeBoughtAndOnlyWithItsSouls) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.generalSoul = 999; }).open("CCGeneralChooseDialog").answered();
  EXPECT_FALSE(r.tap("张郃").tapAt(kChoose).toasted("tower.generalChoose.notice2"));
  EXPECT_TRUE(r.tap("青釭剑").tapAt(kChoose).toasted("tower.generalChoose.notice2"));
  EXPECT_EQ(r.timesSent<Recruit>(), 0);
}

TEST(TowerChoice, AGeneralWhomHeHasPaidForCanBeRecruited) {
  constexpr u32 kCard = 5, kGeneral = 957;
  Robot r;
  r.logIn([](Lord& lord) { lord.character.generalSoul = 8000; });
  const auto isCandidate = [&] {
    Packet_C2S_GetRecruitGeneral_Ids().send();
    r.answered();
    return std::ranges::count(GlobelValue::recruitGeneralList, kGeneral) == 1;
  };
  EXPECT_FALSE(isCandidate());
  Recruit::of(kCard).send();
  r.answered();
  EXPECT_TRUE(isCandidate());
}

TEST(TowerChoice, TheRowOpensAtTheNextCard) {
  Robot r;
  std::string cards;
  for (int i = 1; i <= 12; ++i)
    cards += strf(R"(<GeneralCard ident="%d" generalId="%d" needSoul="%d"/>)", i, i, 70 + i);
  tables::put(XML_NAME::GeneralCardCfg, "<G>" + cards + "</G>");
  Packet_S2C_LoadTowerRecruitInfo progress;
  progress.lastCardId = 9;
  r.logIn().withhold<Packet_C2S_LoadTowerRecruitInfo>().open("CCGeneralChooseDialog").answer(progress).run(0.2);
  EXPECT_TRUE(r.sees("80"));
}
