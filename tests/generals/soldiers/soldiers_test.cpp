#include "config/fight_power.h"
#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "generals/soldiers/reinforced_kinds.h"
#include "generals/soldiers/reinforcement_panel.h"
#include "generals/soldiers/soldiers_panel.h"
#include "host/server/sample.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/generals.h"
#include "protocol/skin.h"
#include "state/military_office.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/generals/host_window.h"

using namespace generals;

TOUR_WINDOWS("src/generals/soldiers");

namespace {

HostWindow* showSoldiersOf(Robot& r, std::initializer_list<u32> ids) {
  auto* window = make<HostWindow>();
  window->generals->setSoldierPanel(window->add(make<GeneralSoldiersPanel>(window->generals), {301, 255}));
  r.show(window->listing(ids)).answered();
  return window;
}

}  // namespace

TEST(Soldiers, AnUpgradeIsSentOnceAndRefusalsAreTold) {
  Robot r;
  r.logIn([](Lord& lord) { lord.general(2)->level = 39; }).withhold<Packet_C2S_TransferSoldier>();
  showSoldiersOf(r, {2, 1});
  EXPECT_TRUE(r.snapshot("soldiers").tap("dialog.general.upsoldier").sees("dialog.general.error2"));

  r.tap("comfirm").tap("刘备").tap("dialog.general.upsoldier").tap("dialog.general.upsoldier");
  EXPECT_EQ(r.timesSent<Packet_C2S_TransferSoldier>(), 1);
  r.answer<Packet_S2C_TransferRes>(u8{1}, u8{4}, u32{1}, u32{0}, u32{0}).run(0.1);
  EXPECT_TRUE(r.sees("dialog.general.error8"));

  r.withhold<Packet_C2S_TransferSoldier>(false).tap("comfirm").tap("dialog.general.upsoldier").answered();
  EXPECT_TRUE(r.sees("白毦兵"));
  EXPECT_EQ(roster::findGeneral(1)->transferTimes, 1);
  EXPECT_TRUE(r.tap("dialog.general.upsoldier").toasted("dialog.general.error16"));
}

TEST(Soldiers, AnUpgradeCountsThoughTheWindowHasClosed) {
  Robot r;
  r.logIn().withhold<Packet_C2S_TransferSoldier>();
  HostWindow* window = showSoldiersOf(r, {1, 2});
  const i64 before = player::power();
  r.tap("dialog.general.upsoldier").run(0.2);
  window->removeFromParent();
  answersCome<Packet_C2S_TransferSoldier>(r);
  EXPECT_EQ(roster::findGeneral(1)->transferTimes, 1);
  EXPECT_GT(player::power(), before);
}

TEST(Soldiers, AnUpgradeCountsOnHisCard) {
  for (int row : {0, 5}) {
    Robot r;
    r.logIn([](Lord& lord) { std::ranges::for_each(lord.generals, [](auto& general) { general.level = 90; }); });
    CCGeneralsPanel::index_shared = row;
    r.open("CCGeneralDialog").answered().run(0.6);
    const auto force = [row] { return FightPower::getGeneralForce(*GlobelValue::generalList[row]); };
    const int before = force();
    ASSERT_TRUE(r.sees(std::to_string(before)));
    r.tap("dialog.general.upsoldier").answered().run(3, 0.05);
    EXPECT_TRUE(r.sees(std::to_string(force()))) << row;
    EXPECT_GT(force(), before);
  }
}

TEST(Soldiers, AnUpgradeKeepsTheirKind) {
  Robot r;
  r.logIn([](Lord& lord) { lord = Lord::newcomer(lord.character.charId, "刘玄德", 2), lord.generals[0].level = 45; });
  const u32 hanDang = GlobelValue::generalList.front()->generalId;
  const auto kind = [&] {
    return StoreLookups::getSoldierInfo(roster::findGeneral(hanDang)->soldierId1).integer("type");
  };
  const int archers = kind();
  r.open("CCGeneralDialog").answered().tap("dialog.general.upsoldier").answered();
  EXPECT_EQ(roster::findGeneral(hanDang)->transferTimes, 1);
  EXPECT_EQ(kind(), archers);
}

TEST(Soldiers, AnUpgradeBringsWhatHeHasReinforced) {
  constexpr u32 kHorses = 151, kStronger = 152;
  Robot r;
  r.logIn([](Lord& lord) { lord.general(3)->soldierId1 = kHorses; });
  Packet_C2S_ReinforcedSoldier::of(3, kHorses).send();
  r.answered();
  Packet_C2S_RebuildSoldier::of(3).send();
  r.answered();
  Packet_C2S_RebuildSoldier_Res::of(3).send();
  ASSERT_NE((r.answered(), roster::findGeneral(3)->soldierId1), kStronger);
  Packet_C2S_TransferSoldier::of(3).send();
  EXPECT_EQ((r.answered(), roster::findGeneral(3)->soldierId1), kStronger);
}

TEST(Soldiers, StrongerSoldiersComeInTheLookThatHeHasChosenForThem) {
  constexpr u32 kGeneral = 3, kLook = 144;
  Robot r;
  r.logIn();
  Packet_C2S_GeneralExtraSoldierActiveSkin::of(kGeneral, kLook).send();
  for (u32 kind : {141, 142}) Packet_C2S_ReinforcedSoldier::of(kGeneral, kind).send();
  r.answered();
  EXPECT_EQ(roster::findGeneral(kGeneral)->soldierId1, kLook);
  EXPECT_EQ(r.lord().general(kGeneral)->soldierId1, kLook);
}

TEST(Soldiers, ACommanderShowsHisForce) {
  Robot r;
  r.logIn();
  roster::findGeneral(3)->eliteForceId = 1;
  EliteForceSoldier force;
  force.id = 1;
  force.leaderAtkRate = 3.25;
  force.skills[0].level = 2;
  military().soldiers = {force};
  showSoldiersOf(r, {3});
  EXPECT_FALSE(r.sees("dialog.general.upsoldier"));
  EXPECT_TRUE(r.tap("d1323.png").snapshot("elite").sees("3.25"));
  EXPECT_TRUE(r.sees("Lv.2"));
}

TEST(Soldiers, AForceThatHeLooksAtStaysWhileOthersLearn) {
  Robot r;
  r.logIn();
  roster::findGeneral(3)->eliteForceId = 1;
  EliteForceSoldier force;
  force.id = 1;
  force.leaderAtkRate = 3.25;
  military().soldiers = {force};
  showSoldiersOf(r, {3});
  ASSERT_TRUE(r.tap("d1323.png").sees("3.25"));
  EXPECT_TRUE(r.tell([](Reply& reply) { reply.general(1); }).run(0.1).sees("3.25"));
}

TEST(Soldiers, TheRebuildTakesTheWindowsPlace) {
  Robot r;
  r.logIn();
  showSoldiersOf(r, {2});
  r.tap("dialog.general.soldierpanel.rebuild").answered();
  EXPECT_TRUE(catalogue::isOpen("CCRebuildDialog"));
  EXPECT_EQ(GlobelValue::rebuildGeneralId, 2);
  EXPECT_FALSE(r.find<HostWindow>());
}

TEST(Reinforcement, ReadsWhatTheServerListsAsReinforced) {
  Robot r;
  EXPECT_EQ(reinforcedKinds("141,143||151,152|7|x,"), (std::vector{141, 142, 151}));
}

TEST(Reinforcement, WhatHeHasChosenStaysWhileOthersLearn) {
  Robot r;
  r.logIn();
  showSoldiersOf(r, {3});
  r.tap("dialog.general.soldierpanel.streng").answered().tap("白马义从");
  Packet_S2C_GeneralInfo news;
  news.general = *roster::findGeneral(1);
  r.answer(news).run(0.1);
  EXPECT_EQ(r.find<GeneralReinforcedInfo>()->selected, 151);
}

TEST(Reinforcement, NeedsEachMaterialThatIsWonForIt) {
  constexpr int kForSoldiers = 42;
  Robot r;
  std::set<int> needed;
  for (XmlRecord step : config::table(XML_NAME::ReinforcedSoldier).children("Reinforced")) {
    for (int material : step.children("Item").integers("ident")) needed.insert(material);
  }
  for (XmlRecord material : config::table(XML_NAME::Material).children("Material").where("type", kForSoldiers))
    EXPECT_TRUE(needed.contains(material.ident())) << material.text("name");
}

TEST(Reinforcement, TakesOnlyTheAnswerForTheGeneralShown) {
  Robot r;
  r.logIn();
  showSoldiersOf(r, {4, 3});
  r.withhold<Packet_C2S_ReinforcedSoldierInfo>().tap("dialog.general.soldierpanel.streng").tap("张飞");
  Packet_S2C_ReinforcedSoldierInfo info;
  info.generalId = 4, info.soldiers = "141,143";
  r.answer(info).run(0.1);
  EXPECT_TRUE(GlobelValue::generalReinforcedSoliderInfo.empty());

  info.generalId = 3, info.soldiers = "151,152";
  r.answer(info).run(0.1).snapshot("reinforcement");
  EXPECT_EQ(r.find<GeneralReinforcedInfo>()->selected, 141);
  EXPECT_EQ(r.find<GeneralReinforcedList>()->count(), 2);

  r.tap("西凉铁骑").tap("general.Reinforced.strength").answered();
  EXPECT_TRUE(catalogue::isOpen("SoldierMaterialGetPanel") && r.sees("黑曜石"));
}

TEST(Reinforcement, KnowsTheMaterialsThatComeLater) {
  Robot r;
  r.logIn();
  showSoldiersOf(r, {4, 3});
  r.tap("张飞").withhold<Packet_C2S_ReinforcedSoldierInfo>().tap("dialog.general.soldierpanel.streng");
  Packet_S2C_ReinforcedSoldierInfo info;
  info.generalId = 3, info.soldiers = "151,152";
  r.answer(info).run(0.1).tap("西凉铁骑");
  EXPECT_TRUE(r.withhold<Packet_C2S_EliteInstanceAutoAttack>().sees("4/8"));

  r.tap("general.Reinforced.strength").tap("button.sweep").tap("comfirm").tap("c52_1.png");
  EXPECT_TRUE(answersCome<Packet_C2S_EliteInstanceAutoAttack>(r).sees("8/8"));
  EXPECT_TRUE(r.tap("general.Reinforced.strength").asked());
}

TEST(Reinforcement, SoldiersAtTheirBestNeedNoMaterialWhateverComes) {
  Robot r;
  r.logIn();
  showSoldiersOf(r, {3});
  r.withhold<Packet_C2S_ReinforcedSoldierInfo>().tap("dialog.general.soldierpanel.streng");
  Packet_S2C_ReinforcedSoldierInfo info;
  info.generalId = 3, info.soldiers = "141,143";
  r.answer(info).run(0.1).tap("无当飞军");
  const auto before = r.texts();
  r.tell([](Reply& reply) { reply.lord.gain(practice::stock::kMaterial, 1, 41); }).run(0.1);
  EXPECT_EQ(r.texts(), before);
}

TEST(Reinforcement, ClosingTheWindowOverItLeavesNoLock) {
  Robot r;
  r.logIn();
  HostWindow* window = showSoldiersOf(r, {3});
  r.tap("dialog.general.soldierpanel.streng").answered();
  ASSERT_FALSE(GlobelValue::g_reinforcedMenu);
  window->menuCloseCallback();
  r.run(0.1);
  EXPECT_TRUE(GlobelValue::g_reinforcedMenu);
}

TEST(Reinforcement, TheCardBelowItOpensNothing) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.general(1)->soldierId1 = lord.general(3)->soldierId1;
    lord.generals.resize(1);
  });
  r.open("CCGeneralDialog").answered().run(0.1).tap("dialog.general.soldierpanel.streng").answered();
  constexpr Vec kSkinsOfTheGeneral{185, 382};  // where the first row of the reinforcement lies too
  EXPECT_FALSE(r.tapAt(kSkinsOfTheGeneral).answered().sees("桃园刘备"));
  EXPECT_TRUE(r.tap("general.Reinforced.back").tapAt(kSkinsOfTheGeneral).answered().sees("桃园刘备"));
}

TEST(SoldierSkins, AnOwnedOneIsPutOnAndTakenOff) {
  Robot r;
  r.logIn();
  showSoldiersOf(r, {4});
  r.tap("c423_1.png").answered();
  EXPECT_TRUE(r.sees("+0.10"));
  r.tapAt({600, 330}).tap("skin.text7");  // not his
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralExtraSoldierActiveSkin>(), 0);

  r.tapAt({600, 200}).tap("skin.text7").answered().snapshot("skins");
  EXPECT_EQ(roster::findGeneral(4)->activeSoldierId, 144u);
  EXPECT_TRUE(r.sees("c423_1.png")) << "the way back to his skins";
  r.tap("skin.text8").answered();
  EXPECT_EQ(roster::findGeneral(4)->activeSoldierId, 143u);

  EXPECT_TRUE(r.press({364, 330}).sees("旌旗如火"));
  EXPECT_FALSE(r.lift().sees("旌旗如火"));
  EXPECT_TRUE(catalogue::isOpen("CCShowSuperGeneral"));
}

TEST(SoldierSkins, OneFromAChestTakesThePlaceOfAnother) {
  constexpr u32 kChest = 1082, kGeneral = 4, kFormer = 144, kFromTheChest = 145;
  Robot r;
  r.logIn();
  Packet_C2S_GeneralExtraSoldierSkinsInfo::of(kGeneral).send();
  Packet_C2S_GeneralExtraSoldierActiveSkin::of(kGeneral, kFormer).send();
  Packet_C2S_SoldierSkinsChestUse::of(r.lord().itemOfKind(kChest)->dbId, 0, kGeneral).send();
  r.answered();
  EXPECT_EQ(roster::findGeneral(kGeneral)->activeSoldierId, kFromTheChest);
  EXPECT_EQ(GlobelValue::s_generalExtraSoldierSkinsInfo.soldierSkinIds, std::vector{kFromTheChest});
}

TEST(Soldiers, NewsOfAnotherGeneralAreNoAnswer) {
  Robot r;
  r.logIn();
  showSoldiersOf(r, {2});
  r.withhold<Packet_C2S_SetGenaralBattleSoldier>().tap("虎豹骑");
  Packet_S2C_UpdateGeneralInfo news;
  news.updates.push_back({.generalId = 1, .updateKind = 0, .value = 77});
  EXPECT_FALSE(r.answer(news).run(0.2).toasted("soldier.change"));
  EXPECT_TRUE(answersCome<Packet_C2S_SetGenaralBattleSoldier>(r).toasted("soldier.change"));
}

TEST(SoldierSkins, AreThoseOfTheGeneralWhoWasAskedForLast) {
  constexpr u32 kGoldenArmour = 91;
  Robot r;
  r.logIn().withhold<Packet_C2S_GeneralExtraSoldierSkinsInfo>();
  r.open("CCSkinList", {.p = jsonOf({{"generalId", 4}})}).run(0.2);
  Packet_S2C_GeneralExtraSoldierSkinsInfo worn;
  Packet_S2C_GeneralExtraSoldierAllSkinsInfo owned;
  owned.soldierSkinIds = worn.soldierSkinIds = {kGoldenArmour};
  EXPECT_TRUE(r.answer(worn).answer(owned).run(0.1).sees("d1153.png"));
  worn.soldierSkinIds.clear();
  EXPECT_FALSE(r.answer(worn).run(0.1).sees("d1153.png"));
}
