#include "config/fight_power.h"
#include "host/player/sight.h"
#include "host/server/sample.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/player.h"
#include "state/bag.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/generals/equipment_panels.h"
#include "ui/items/item_popup.h"
#include "ui/kit/catalogue.h"
#include "ui/kit/notices.h"

TOUR_WINDOWS("src/items/equip");

namespace {

constexpr u32 kWornSword = 1, kFirstListed = 12;
constexpr Vec kFirstCell{564, 340}, kSwordSlot{358, 269}, kFlagSlot{358, 347};

void armFirstListed(Lord& lord) {
  for (u32 uid : {kWornSword, kWornSword + 1}) lord.item(uid)->generalId = kFirstListed;
}

TEST(Equipping, DragsOnlyAcrossTheEdgeOfTheSlots) {
  const struct {
    Vec from, to;
    int puts, takes;
  } cases[] = {{kFirstCell, {400, 340}, 1, 0},
               {kFirstCell, {700, 340}, 0, 0},
               {kFirstCell, {564, 150}, 0, 0},
               {kSwordSlot, {420, 150}, 0, 0},
               {kSwordSlot, {358, 470}, 0, 1}};
  Robot r;
  r.logIn(armFirstListed)
      .withhold<Packet_C2S_EquipItem>()
      .withhold<Packet_C2S_UnEquitItem>()
      .open("CCEquipmentDialog")
      .answered();
  for (const auto& [from, to, puts, takes] : cases) {
    r.forgetSent().drag(from, to);
    EXPECT_EQ(r.timesSent<Packet_C2S_EquipItem>(), puts);
    EXPECT_EQ(r.timesSent<Packet_C2S_UnEquitItem>(), takes);
    r.answer(Packet_S2C_ItemChangeRes()).run(1);
  }
}

TEST(Equipping, TheButtonRestsWhileNoPieceIsChosen) {
  Robot r;
  r.logIn().open("CCEquipmentDialog").answered().tap("诸葛亮").answered().tapAt(kFirstCell).answered();
  const auto works = [] { return sight::button("eq.eqitem") != nullptr; };
  EXPECT_TRUE(works());
  r.tap("eq.eqitem").answered().run(0.2);
  EXPECT_FALSE(works()) << "he has put it on";
  EXPECT_TRUE((r.tapAt(kFirstCell).answered(), works()));
}

TEST(Equipping, TwoQuickTapsTakeAPieceOff) {
  Robot r;
  r.logIn(armFirstListed).open("CCEquipmentDialog").answered();
  r.tapAt(kSwordSlot).run(0.35).tapAt(kSwordSlot).answered().run(0.35);
  EXPECT_EQ(bag::findItem(kWornSword)->generalId, kFirstListed);
  r.tapAt(kSwordSlot).tapAt(kSwordSlot).answered();
  EXPECT_EQ(bag::findItem(kWornSword)->generalId, 0);
  EXPECT_TRUE(r.sees("eq.uneqsuc"));

  r.tap("eq.uneqall").answered().run(0.2).forgetSent().tap("eq.uneqall");
  EXPECT_TRUE(GlobelValue::getGeneralItems(kFirstListed).empty());
  EXPECT_EQ(r.timesSent<Packet_C2S_UnEquitItem>(), 0);
}

TEST(Equipping, APieceCountsThoughTheWindowHasClosed) {
  Robot r;
  r.logIn().open("CCEquipmentDialog").answered().tap("诸葛亮").answered();
  FightPower::refreshPower();  // the practice server's figure is an estimate
  const i64 bare = player::power();
  r.withhold<Packet_C2S_EquipItem>().drag(kFirstCell, {400, 340}).tap("c52_1.png");
  EXPECT_GT((answersCome<Packet_C2S_EquipItem>(r), player::power()), bare);
}

TEST(Equipping, WhatAGeneralWearsCounts) {
  constexpr u32 kRebuiltSword = 151, kLeadership = 6;
  Robot r;
  r.logIn();
  const i64 power = player::power();
  Packet_C2S_UnEquitItem::of(1, ~0u).send();
  EXPECT_LT((r.answered(), player::power()), power);
  Packet_C2S_EquipItem::of(1, r.lord().itemOfKind(kRebuiltSword)->dbId).send();
  r.answered();
  EXPECT_EQ(roster::findGeneral(1)->battleAttrs[kLeadership], 18);
}

TEST(Equipping, WhatNamesSoldiersBringsThem) {
  constexpr u32 kJade = 702, kIntensify = 1, kAttackPage = 1, kTroopTalent = 36;
  constexpr int kSoldierEtch = 31, kEightLevel = 8;
  Robot r;
  r.logIn();
  const auto soldiersAfter = [&r](const auto& request) {
    request.send();
    r.answered();
    return i64{roster::findGeneral(1)->soldierMax};
  };
  const u32 jade = r.lord().itemOfKind(kJade)->dbId;
  const i64 bare = soldiersAfter(Packet_C2S_UnEquitItem::of(1, ~0u));
  EXPECT_EQ(soldiersAfter(Packet_C2S_EquipItem::of(1, jade)), bare + 120);
  EXPECT_EQ(soldiersAfter(Packet_C2S_EtchedHouseBrand::of(jade, kSoldierEtch, kEightLevel)), bare + 120 + 80);
  EXPECT_GT(soldiersAfter(Packet_C2S_EquipmentAction::of(jade, kIntensify, 0, 0)), bare + 120 + 80);
  EXPECT_EQ(soldiersAfter(Packet_C2S_UnEquitItem::of(1, jade)), bare);
  EXPECT_EQ(soldiersAfter(Packet_C2S_AllocMasterSkill::of(kAttackPage, kTroopTalent)), bare + 50);
  EXPECT_EQ(soldiersAfter(Packet_C2S_ResetMasterSkill::of(kAttackPage, 0, 0)), bare);
}

TEST(Equipping, AJadeLeavesTheLimitOfHisSoldiers) {
  constexpr u32 kJade = 702, kLimit = 250;
  Robot r;
  r.logIn();
  const u32 jade = r.lord().itemOfKind(kJade)->dbId;
  Packet_C2S_UnEquitItem::of(1, ~0u).send();
  Packet_C2S_GeneralLimitSoldierNum::of(1, kLimit).send();
  for (int times = 0; times < 2; ++times) {
    Packet_C2S_EquipItem::of(1, jade).send();
    EXPECT_EQ((r.answered(), roster::findGeneral(1)->soldierCount), kLimit);
    Packet_C2S_UnEquitItem::of(1, jade).send();
  }
}

TEST(Equipping, TheCardFollowsTheWornPieceThatHeCasts) {
  Robot r;
  r.logIn([](Lord& lord) { lord.generals.resize(1); }).open("CCEquipmentDialog").answered();
  r.tapAt(kSwordSlot).answered().tap("c244_1.png").answered().run(0.6);
  r.tap("etched.zhuzao.text10").answered().run(2.5).tap("c52_1.png").answered().run(0.6);
  EXPECT_EQ(r.find<ItemInfoPanel>()->itemId, r.lord().lastItemKey);
}

TEST(Equipping, ASwordForHigherLevelsIsNotPutOn) {
  constexpr u32 kAncientSword = 152;
  Robot r;
  r.logIn([](Lord& lord) { lord.general(1)->level = 99; });
  const u32 sword = r.lord().itemOfKind(kAncientSword)->dbId;
  Packet_C2S_EquipItem::of(1, sword).send();
  r.answered();
  EXPECT_EQ(bag::findItem(sword)->generalId, 0);
}

TEST(Equipping, AFullBagStaysFull) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.bagCapacity = lord.bagUsed(); });
  const auto worn = GlobelValue::getGeneralItems(1);
  Packet_C2S_UnEquitItem::of(1, ~0u).send();
  r.answered();
  for (const ItemData* piece : worn) Packet_C2S_EquipItem::of(1, piece->dbId).send(), r.answered();
  EXPECT_EQ(player::bagUsed(), player::bagSize());
}

TEST(Equipping, FiltersBattleFlags) {
  Robot r;
  r.logIn().open("CCEquipmentDialog").answered();
  const auto listed = [&] { return r.find<EqItemList>()->container()->child<Menu>()->children().size(); };
  const size_t all = (r.tapAt(kFlagSlot).answered(), listed());
  r.tap("c456_1.png").tap("d1275_2.png").answered().snapshot("filter");
  EXPECT_EQ(listed(), 1u);
  r.tapAt(kSwordSlot).answered().tapAt(kFlagSlot).answered();
  EXPECT_EQ(listed(), 1u) << "also after a look at another place";
  r.tapAt({642, 257});
  EXPECT_EQ(listed(), all);

  r.tap("eq.alleqitem");
  EXPECT_GT(listed(), all);
  EXPECT_FALSE(r.sees("c456_1.png"));
  r.tap("eq.sametypeeqitem");
  EXPECT_EQ(listed(), all);
  EXPECT_TRUE(r.sees("c456_1.png"));
}

TEST(Equipping, AFilterOfFlagsBeginsAtTheTopWithTheFirstChosen) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (int i = 0; i < 30; ++i) lord.addItem(1151, 1), lord.addItem(1152, 1);
  });
  r.open("CCEquipmentDialog").answered().tapAt(kFlagSlot).answered();
  for (int i = 0; i < 2; ++i) r.drag({640, 100}, {640, 360}).run(2);
  r.tapAt({640, 200}).answered().tap("c456_1.png").tap("d1275_2.png").answered().run(1);
  EXPECT_EQ(r.find<EqItemScroll1>()->startIndex, 0);
}

void chooseTwoGenerals(Robot& r) { r.open("CCExchangeEp").run(0.2).tapAt({700, 280}); }

TEST(Exchanging, SwapsTwoOutfits) {
  Robot r;
  r.logIn(armFirstListed).open("CCExchangeEp").run(0.2).tap("eq.eqexchange");
  EXPECT_TRUE(r.toasted("eq.text3"));
  r.tapAt({700, 280}).tap("eq.eqexchange").answered();
  EXPECT_TRUE(r.toasted("eq.text5"));
  EXPECT_EQ(bag::findItem(kWornSword)->generalId, r.sent<Packet_C2S_ExchangeItem>().rightGeneralId);
  EXPECT_FALSE(catalogue::isOpen("CCExchangeEp"));
}

TEST(Exchanging, TheCardFollowsTheChosenPlace) {
  Robot r;
  r.logIn(armFirstListed).open("CCEquipmentDialog").answered().tapAt(kSwordSlot).answered();
  ASSERT_EQ(r.find<ItemInfoPanel>()->itemId, kWornSword);
  r.tap("eq.eqexchange").run(0.6).tapAt({700, 280}).run(0.6).tapAt({445, 48}).answered().run(0.2);
  ASSERT_NE(bag::findItem(kWornSword)->generalId, kFirstListed);
  EXPECT_EQ(r.find<ItemInfoPanel>()->itemId, r.find<MenuLayer>()->selectItemId);
}

TEST(Exchanging, TellsTheChangeOfBoth) {
  Robot r;
  r.logIn();
  for (u32 type = 1; type <= 6; ++type)
    Packet_C2S_EquipItem::of(1, r.lord().itemOfKind(100 * type + 2)->dbId).send(), r.answered();
  r.run(5);
  const i64 power = player::power();
  std::tie(GlobelValue::epGeneralLeft, GlobelValue::epGeneralRight) = std::tuple(1, 2);
  Packet_C2S_ExchangeItem::of(1, 2, 0).send();
  r.answered();
  EXPECT_NEAR(CCNoticeLayer::sharedNoticeLayer()->powerShown, power, 2);  // but for the rounding
}

TEST(Exchanging, SurvivesALostRequestAndOwnsUpToAFailure) {
  Robot r;
  r.logIn(armFirstListed).withhold<Packet_C2S_ExchangeItem>();
  chooseTwoGenerals(r);
  r.tap("eq.eqexchange").tap("eq.text2");
  EXPECT_FALSE(catalogue::isOpen("CCExchangeEp"));
  constexpr u32 kAnyNews = 2888;
  chooseTwoGenerals(r.run(31, 0.5).answer(kAnyNews));
  r.tap("eq.eqexchange");
  EXPECT_EQ(r.timesSent<Packet_C2S_ExchangeItem>(), 2);
  r.answer<Packet_S2C_ExchangeItem>(u8{1});  // for ten seconds it may still be that of the first
  EXPECT_TRUE(r.until([&] { return bool(r.toasted("eq.errored")); }, 11));
  EXPECT_FALSE(r.toasted("eq.text5"));
}

TEST(Equipping, TheCardStaysWithTheWornPieceThatHeEnchants) {
  constexpr u32 kFineSword = 150, kLiuBei = 1;
  constexpr Vec kEnchantButton{538, 40};
  Robot r;
  r.logIn([](Lord& lord) {
    lord.generals.resize(1);
    lord.item(kWornSword)->generalId = 0;
    lord.itemOfKind(kFineSword)->generalId = kLiuBei;
  });
  r.open("CCEquipmentDialog").answered().tapAt(kSwordSlot).answered().tap("c244_1.png").answered().run(0.3);
  r.tapAt(kEnchantButton).answered().run(4.5).tap("c52_1.png").run(0.5);
  EXPECT_TRUE(r.sees("倚天剑") && r.sees("锋锐"));
}

TEST(Equipping, TheListStaysWhereItStandsAndASecondTapPutsNothingOn) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (auto& each : lord.bag) each.generalId = 0;
    for (int i = 0; i < 40; ++i) lord.addItem(101, 1);
  });
  r.open("CCEquipmentDialog").answered().tapAt(kSwordSlot).answered();
  for (int i = 0; i < 2; ++i) r.drag({640, 100}, {640, 360}).run(2);
  r.tapAt({640, 200}).answered();
  auto* list = r.find<EqItemList>();
  const float place = list->contentOffset().y - list->minContainerOffset().y;
  const u32 worn = r.find<EqItemScroll1>()->selectItemId;
  r.tap("eq.eqitem").answered().run(0.15).tap("eq.eqitem").answered().run(0.3);
  EXPECT_NE(bag::findItem(worn)->generalId, 0);
  EXPECT_NEAR(list->contentOffset().y - list->minContainerOffset().y, place, 1);
  EXPECT_EQ(r.find<EqItemScroll1>()->selectItemId, 0u);
}

}  // namespace
