#include "generals/decompose/returns.h"
#include "host/server/sample.h"
#include "protocol/exclusive_weapon.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/bag.h"
#include "state/client_records.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

using namespace generals;
using Texts = std::vector<std::string>;

TOUR_WINDOWS("src/generals/decompose");

namespace {

Texts textsOf(const DecomposeReturns& returns) {
  Texts texts;
  for (const auto& line : returns.lines()) texts.push_back(line.text);
  return texts;
}

}  // namespace

TEST(Returns, OfWhatTheGeneralsRecordTells) {
  Robot r;
  SGeneralInfo general;
  general.level = general.navyLevel = 1;
  DecomposeReturns returns(80);
  returns.getReturnExploitsById(general);
  EXPECT_EQ(textsOf(returns), Texts{});

  general.level = 11, general.exp = 150, general.navyLevel = 3, general.navyExp = 70;  // (4000 / 10 + 320) / 12
  general.activeSoldierId = 6;
  general.tavernAttrPoints = {50, 0, 10, 0};
  general.skillId = 1, general.skillLevel = 3;
  returns.getReturnExploitsById(general);
  returns.getReturnAttInfoById(general);
  EXPECT_EQ(textsOf(returns),
            (Texts{"银币*400000", "进阶将魂*4000", "军功*48", "统率点*8", "兵力点*40", "破军残卷*48"}));

  SGeneralInfo reborn;
  reborn.level = 3, reborn.navyLevel = 1, reborn.reincarnationTimes = 1;
  DecomposeReturns earlierLife(0);
  earlierLife.getReturnExploitsById(reborn);
  EXPECT_EQ(textsOf(earlierLife), Texts{"军功*5851"});  // (1 + 4 + the squares up to 59) x 10 / 120
}

TEST(Returns, OfAwardReinforcementAndEarlierStages) {
  Robot r;
  CCDataTools::getGeneralInfo(1).set("jade", "7");
  DecomposeReturns returns(0);
  returns.addAward(202, 5);
  returns.addSoldierMaterials({141, 151, 999});
  EXPECT_EQ(textsOf(returns), (Texts{"犒赏令*10550", "丹药*2", "玄铁*20", "犀甲*5", "马铠*5"}));

  DecomposeReturns stages(0);
  stages.addEpiphany(1, {1, 1, 1, 1, 1});
  EXPECT_EQ(textsOf(stages), Texts{});
  stages.addEpiphany(3201, {0, 0, 0, 0, 2});
  EXPECT_EQ(std::ranges::count(textsOf(stages), "美玉*9"), 1);
}

TEST(Returns, OfAWeaponGoByTheRate) {
  Robot r;
  const auto summary = [](int rate) { return DecomposeReturns(rate).addWeapon({.rank = 2, .stage = 1}); };
  tables::put(XML_NAME::ExclusiveWeaponStruct,
              R"(<W><Rank ident="1" unlockCost="4"><S ident="0" cost="30"/><S ident="9" cost="30"/></Rank>
      <Rank ident="2" unlockCost="6"><S ident="1" cost="40"/><S ident="2" cost="999"/></Rank></W>)");
  EXPECT_EQ(summary(0), "专属武器返还:");
  EXPECT_EQ(summary(60), "专属武器返还:万能残页一*20,淬炼石*47,");
  EXPECT_EQ(summary(80), "专属武器返还:万能残页一*27,淬炼石*70,");
  EXPECT_EQ(summary(100), "专属武器返还:万能图*1,万能残页一*27,淬炼石*84");
}

TEST(Decomposing, ListsNothingOfAnotherGeneral) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LoadRewardGeneralInfo>().open("CCDecomposeGeneralDialog").answered();
  EXPECT_TRUE(r.answer<Packet_S2C_LoadRewardGeneralInfo>(u32{1}, u32{250}, u32{0}).run(0.1).waiting());
  r.answer<Packet_S2C_LoadRewardGeneralInfo>(u32{4}, u32{0}, u32{100}).run(0.1).drag({400, 100}, {400, 260}).run(1);
  EXPECT_TRUE(r.sees("犒赏令*8"));
  EXPECT_FALSE(r.waiting());
}

TEST(Decomposing, IsRefusedToTheAppointedThePoorAndTheThrifty) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.gold = 499; }).open("CCDecomposeGeneralDialog").answered();
  EXPECT_TRUE(r.tap("c47_1.png").tap("comfirm").toasted("horse.error.text01"));
  r.answer<Packet_S2C_RebuildGeneralInfo>(u32{1000}, u32{499}, u16{0});
  EXPECT_TRUE(r.tap("c47_1.png").tap("comfirm").toasted("dialog.decompose.text31"));
  roster::findGeneral(4)->appointmentMark = 1;
  EXPECT_TRUE(r.tap("c47_1.png").toasted("generalAppoint.error.demote"));
  EXPECT_EQ(r.timesSent<Packet_C2S_RebuildGeneral>(), 0);
}

TEST(Decomposing, ByAnItemReturnsAtItsRate) {
  Robot r;
  r.logIn();
  CCDataTools::getItemInfo(1031).set("effectValue", "60");
  const u32 pill = r.lord().itemOfKind(1031)->dbId;
  r.open("CCDecomposeGeneralDialog", {.p = jsonOf({{"generalId", 1}, {"plain", false}, {"itemId", pill}})}).answered();
  EXPECT_TRUE(r.snapshot("by_item").sees("60%"));
  r.tap("c47_1.png").snapshot("by_item_question").tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("general.demote.text14"));
  EXPECT_EQ(roster::findGeneral(1)->level, 1);
}

TEST(Decomposing, FreesHisPlaceOnTheTrainingGround) {
  Robot r;
  r.logIn();
  Packet_C2S_AddTrainGeneral::of(4, 0, 1, 1).send();
  Packet_C2S_RebuildGeneral::of(4).send();
  r.answered();
  EXPECT_EQ(r.lord().character.trainingCount, 0);
}

TEST(Decomposing, BringsBackWhatItsWindowLists) {
  enum Kind { kSilver = 1, kSouls = 12, kMaterial = 24, kAwardTokens = 36, kSkillCards = 53, kQuenchStones = 71 };
  Robot r;
  r.logIn().open("CCDecomposeGeneralDialog").answered();
  Lord before = r.lord();
  r.tap("dialog.decompose.text27").tap("comfirm").answered();
  for (auto [kind, id, count] : {std::tuple{kSilver, 0, 2'800'000},
                                 {kSouls, 0, 44'000},
                                 {kSkillCards, 4, 8},
                                 {kAwardTokens, 0, 56},
                                 {kMaterial, 3, 24},
                                 {kMaterial, 41, 12},
                                 {kMaterial, 42, 4}})
    EXPECT_EQ(r.lord().owns(kind, id), before.owns(kind, id) + count) << kind << " " << id;
  EXPECT_EQ(player::silver(), before.owns(kSilver) + 2'800'000);

  constexpr u32 kArmed = 602;
  Packet_C2S_ExWeaponMeterial().send();
  r.answered();
  before = r.lord();
  Packet_C2S_RebuildGeneralByItem::of(r.lord().itemOfKind(1031)->dbId, kArmed).send();
  Packet_C2S_ExWeaponList().send();
  r.answered();
  EXPECT_GT(r.lord().owns(kQuenchStones), before.owns(kQuenchStones));
  EXPECT_TRUE(GlobelValue::s_exWeaponInfo.weapons.empty());
}

TEST(Decomposing, BringsBackWhatHeHasBeenFedAndIsOfferedOnce) {
  constexpr int kBuns = 26;
  constexpr u32 kGeneral = 4;
  Robot r;
  r.logIn([=](Lord& lord) { lord.stocks[{kBuns, 0}] = 120; });
  Packet_C2S_GeneralEatFood::of(kGeneral, 0).send();
  r.answered();
  const i64 left = r.lord().owns(kBuns);
  ASSERT_LT(left, 120);
  const i64 gold = player::gold();
  for (int times = 0; times < 2; ++times) Packet_C2S_RebuildGeneral::of(kGeneral).send();
  r.answered();
  EXPECT_EQ(r.lord().owns(kBuns), left + (120 - left) * 80 / 100);
  EXPECT_EQ(player::gold(), gold - 500);
  EXPECT_EQ(GlobelValue::s_rebuildGeneralInfo.generalIds, std::vector<u32>{kGeneral});
}

TEST(Decomposing, ByTheTrainingGroundLeavesTheWayBackOpen) {
  Robot r;
  r.enterCity().tapBuilding(6).tapTag(1).answered().tap("训练").answered().run(1.2).tap("赵云").answered();
  r.tap("c356_1.png").answered().tap("dialog.decompose.text27").tap("comfirm").answered().run(0.5);
  r.tap("训练").answered().run(1);
  EXPECT_TRUE(catalogue::isOpen("CCTrainDialog"));
}

TEST(Decomposing, TakesAnEpiphanyBackWithWhatItHasCost) {
  constexpr u32 kFirst = 10, kEnlightened = 3211;
  constexpr int kBuns = 26;
  Robot r;
  r.logIn([](Lord& lord) { lord.itemOfKind(102)->generalId = kFirst; });
  const i64 buns = r.lord().owns(kBuns);
  auto& chosenInTheTavern = GlobelValue::s_autoTavernConfigInfo.generalList;
  chosenInTheTavern = {kFirst};
  Packet_C2S_GeneralEpiphany::of(kFirst).send();
  Packet_C2S_RebuildGeneralByItem::of(r.lord().itemOfKind(1031)->dbId, kEnlightened).send();
  r.answered();
  EXPECT_EQ(r.lord().owns(kBuns), buns + 30);
  EXPECT_FALSE(roster::findGeneral(kEnlightened));
  EXPECT_EQ(GlobelValue::getGeneralItems(kFirst).size(), 1u);
  EXPECT_EQ(r.lord().itemOfKind(102)->generalId, kFirst);
  EXPECT_EQ(chosenInTheTavern, std::vector<i32>{kFirst});
}

TEST(Decomposing, IsNotPaidAgainInAWindowThatWasOpenedBeforeTheAnswer) {
  Robot r;
  r.logIn().withhold<Packet_C2S_RebuildGeneral>().open("CCDecomposeGeneralDialog").answered();
  r.tap("c47_1.png").tap("comfirm").tap("c272_1.png").open("CCDecomposeGeneralDialog").answered();
  answersCome<Packet_C2S_RebuildGeneral>(r).answered();
  EXPECT_FALSE(catalogue::isOpen("CCDecomposeGeneralDialog")) << "it shows what he no longer is";
}

TEST(Decomposing, LeavesTheNextGeneralsWindowOpenThoughItsAnswerComesLate) {
  const Open next{.p = jsonOf({{"generalId", 1}, {"plain", true}})};
  for (bool comesFirst : {true, false}) {
    Robot r;
    r.logIn().withhold<Packet_C2S_RebuildGeneral>().open("CCDecomposeGeneralDialog").answered();
    r.tap("c47_1.png").tap("comfirm").tap("c272_1.png");
    if (comesFirst) answersCome<Packet_C2S_RebuildGeneral>(r);
    r.open("CCDecomposeGeneralDialog", next).answered();
    if (!comesFirst) answersCome<Packet_C2S_RebuildGeneral>(r);
    EXPECT_TRUE(catalogue::isOpen("CCDecomposeGeneralDialog")) << comesFirst;
  }
}

TEST(Journey, AGeneralIsDecomposedAndThePowerFalls) {
  Robot r;
  r.enterCity().tapBuilding(6).tapTag(1).answered().tap("赵云").answered();
  const i64 power = player::power(), gold = player::gold();

  r.tap("c356_1.png").answered().snapshot("returns");
  for (const char* line : {"返还80%", "银币*2800000", "进阶将魂*44000", "箭雨残卷*8", "犒赏令*56"})
    EXPECT_TRUE(r.sees(line)) << line;
  r.drag({400, 100}, {400, 260}).run(1);
  for (const char* line : {"玄铁*24", "犀甲*12", "马铠*4"}) EXPECT_TRUE(r.sees(line)) << line;

  EXPECT_TRUE(r.tap("dialog.decompose.text27").sees("500"));
  r.tap("comfirm").answered().snapshot("decomposed");
  EXPECT_LT(player::power(), power);
  EXPECT_TRUE(CCNoticeLayer::sharedNoticeLayer()->powerPanel);
  EXPECT_EQ(player::gold(), gold - 500);
  EXPECT_EQ(roster::findGeneral(4)->level, 1);
  EXPECT_FALSE(catalogue::isOpen("CCDecomposeGeneralDialog"));
  EXPECT_TRUE(r.run(0.5).sees("dialog.general.upsoldier"));
  EXPECT_FALSE(r.waiting());
}
